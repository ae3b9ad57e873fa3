import { assignTo } from '../common/assign-to';
import { withEmptyTexts } from '../common/backend/reply-values';
import { lacksIllness, needsIllnessScreen, newIllness } from '../common/medical/medical.rules';
import { isOtherOccupation, occupationInFull } from '../common/people/occupation';
import { bankDetail, withBankDetails } from '../common/quote/bank-details';
import { managerProblems } from '../common/quote/manager-name.form';
import { isSelf } from '../common/record-people/people';
import { SellerService } from '../common/session/seller.service';
import {
  isProposalFinished,
  missingDetailsScreen,
} from '../personalaccident-insurance/shared/accident.rules';
import { REPAYO_HEALTH } from './questions';
import { Borrower, Repayo } from './repayo.model';

export const MIN_SUM = 5000;
export const MAX_SUM = 500000;

export type BorrowerEntries = Record<
  'sumInsured' | 'dateOfBirth' | 'gender' | 'occupation' | 'occupationDesc',
  string
>;

export function occupationOf({ occupation, occupationDesc }: Borrower): string {
  return occupationInFull(occupation, occupationDesc);
}

export function borrowerEntries(
  { insuredDetails, product }: Repayo,
  usualSum: number,
): BorrowerEntries {
  const {
    dateOfBirth,
    gender,
    occupation = '',
    occupationDesc = '',
  } = insuredDetails.find(isSelf)!;
  const sumInsured = String(product.sumInsured ?? usualSum);
  return { sumInsured, dateOfBirth, gender, occupation, occupationDesc };
}

export function enterBorrower(
  record: Repayo,
  { occupationDesc, sumInsured, ...entries }: BorrowerEntries,
): void {
  const sum = Number(sumInsured);
  record.product.sumInsured = sum;
  for (const one of record.insuredDetails) if (one.sumInsured) one.sumInsured = sum;
  assignTo(record.insuredDetails.find(isSelf)!, entries, {
    occupationDesc: isOtherOccupation(entries.occupation) ? occupationDesc.trim() : '',
  });
}

/** What the bank Rozuvu wants to know of a sale, in this order. */
export const BANK_ROWS = ['RM Name', 'RM Location', 'Account No'] as const;

export interface BankEntries {
  manager: { name: string; place: string };
  accountNumber: string;
}

export function bankEntries({ bankinfo }: Repayo): BankEntries {
  const [name, place, accountNumber] = BANK_ROWS.map((row) => bankDetail(bankinfo, row));
  return { manager: { name, place }, accountNumber };
}

export function enterBank(record: Repayo, { accountNumber, manager }: BankEntries): void {
  record.bankinfo = withBankDetails(BANK_ROWS, record.bankinfo, {
    'RM Name': manager.name.trim(),
    'RM Location': manager.place.trim(),
    'Account No': accountNumber.trim(),
  });
}

/** A saved quote may come back without the bank's rows, and without what the borrower has told. */
export function fillSavedGaps(
  record: Repayo,
  seller: SellerService,
  [borrowerBefore]: readonly Borrower[],
): void {
  addBankRows(record, seller);
  const [borrower] = record.insuredDetails;
  if (borrowerBefore?.medicalDetails) {
    borrower.medicalDetails = { ...borrowerBefore.medicalDetails, ...borrower.medicalDetails };
  }
  const savedIllnesses = borrower.addtionalMedicalInfo?.additionMedicalQuestionInfo;
  if (savedIllnesses) {
    const illnesses = savedIllnesses.map((one) => withEmptyTexts(one, newIllness()));
    borrower.addtionalMedicalInfo = { additionMedicalQuestionInfo: illnesses };
    return;
  }
  const { people, sections } = REPAYO_HEALTH;
  const isIll = needsIllnessScreen(sections(record), people(record));
  borrower.addtionalMedicalInfo = isIll ? borrowerBefore?.addtionalMedicalInfo : undefined;
}

function addBankRows(record: Repayo, seller: SellerService): void {
  if (isBankSeller(seller)) record.bankinfo = withBankDetails(BANK_ROWS, record.bankinfo, {});
}

export function isBankSeller(seller: SellerService): boolean {
  return seller.flags().enablerozuvuPolicy;
}

/** What the bank's staff still have to tell. */
export function bankProblems(record: Repayo, seller: SellerService): readonly string[] {
  const { name, place } = bankEntries(record).manager;
  return isBankSeller(seller) ? managerProblems(name, place) : [];
}

/** Whose sale it is. */
export function setSeller(record: Repayo, seller: SellerService): void {
  if (!record.quoteId) record.bankinfo ??= {};
  addBankRows(record, seller);
}

/** The screen at which a proposal goes on; '' when it is complete. */
export function missingScreen(record: Repayo, seller: SellerService): string {
  const isDone = isProposalFinished(record);
  if (!isDone && bankProblems(record, seller).length) return 'policy-selection';
  const screen = missingDetailsScreen(record);
  const { people, sections } = REPAYO_HEALTH;
  const lacksIllnessName = lacksIllness(sections(record), people(record), isDone);
  return lacksIllnessName && screen !== 'insurer-details' ? 'additional-medical' : screen;
}

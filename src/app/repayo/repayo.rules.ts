import { assignTo } from '../common/assign-to';
import { withGaps } from '../common/backend/reply-values';
import { asksIllness, lacksIllness, newIllness } from '../common/medical/medical.rules';
import { isOther, occupationInFull } from '../common/people/occupation';
import { bankRow, withBankRows } from '../common/quote/bank-rows';
import { managerProblems } from '../common/quote/manager-name.form';
import { isSelf } from '../common/record/who';
import { SellerService } from '../common/session/seller.service';
import { isFinished, missingDetails } from '../personalaccident-insurance/shared/accident.rules';
import { REPAYO_HEALTH } from './questions';
import { Borrower, Repayo } from './repayo.model';

export const LEAST_SUM = 5000;
export const MOST_SUM = 500000;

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
    occupationDesc: isOther(entries.occupation) ? occupationDesc.trim() : '',
  });
}

/** What the bank Rozuvu wants to know of a sale, in this order. */
export const BANK_ROWS = ['RM Name', 'RM Location', 'Account No'] as const;

export interface BankEntries {
  manager: { name: string; place: string };
  accountNumber: string;
}

export function bankEntries({ bankinfo }: Repayo): BankEntries {
  const [name, place, accountNumber] = BANK_ROWS.map((row) => bankRow(bankinfo, row));
  return { manager: { name, place }, accountNumber };
}

export function enterBank(record: Repayo, { accountNumber, manager }: BankEntries): void {
  record.bankinfo = withBankRows(BANK_ROWS, record.bankinfo, {
    'RM Name': manager.name.trim(),
    'RM Location': manager.place.trim(),
    'Account No': accountNumber.trim(),
  });
}

/** A saved quote may come back without the bank's rows, and without what the borrower has told. */
export function settleSaved(
  record: Repayo,
  seller: SellerService,
  [known]: readonly Borrower[],
): void {
  settleBank(record, seller);
  const [borrower] = record.insuredDetails;
  if (known?.medicalDetails) {
    borrower.medicalDetails = { ...known.medicalDetails, ...borrower.medicalDetails };
  }
  const told = borrower.addtionalMedicalInfo?.additionMedicalQuestionInfo;
  if (told) {
    const illnesses = told.map((one) => withGaps(one, newIllness()));
    borrower.addtionalMedicalInfo = { additionMedicalQuestionInfo: illnesses };
    return;
  }
  const { people, sections } = REPAYO_HEALTH;
  const isIll = asksIllness(sections(record), people(record));
  borrower.addtionalMedicalInfo = isIll ? known?.addtionalMedicalInfo : undefined;
}

function settleBank(record: Repayo, seller: SellerService): void {
  if (isOfBank(seller)) record.bankinfo = withBankRows(BANK_ROWS, record.bankinfo, {});
}

export function isOfBank(seller: SellerService): boolean {
  return seller.flags().enablerozuvuPolicy;
}

/** What the bank's staff still have to tell. */
export function bankProblems(record: Repayo, seller: SellerService): readonly string[] {
  const { name, place } = bankEntries(record).manager;
  return isOfBank(seller) ? managerProblems(name, place) : [];
}

/** Whose sale it is. */
export function stampSale(record: Repayo, seller: SellerService): void {
  if (!record.quoteId) record.bankinfo ??= {};
  settleBank(record, seller);
}

/** The screen at which a proposal goes on; '' when it is complete. */
export function missingScreen(record: Repayo, seller: SellerService): string {
  const isDone = isFinished(record);
  if (!isDone && bankProblems(record, seller).length) return 'policy-selection';
  const screen = missingDetails(record);
  const { people, sections } = REPAYO_HEALTH;
  const lacks = lacksIllness(sections(record), people(record), isDone);
  return lacks && screen !== 'insurer-details' ? 'additional-medical' : screen;
}

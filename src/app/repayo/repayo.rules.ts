import { assignKnownFields } from '../common/assign-to';
import { withEmptyTextDefaults } from '../common/backend/reply-values';
import { lacksIllness, needsIllnessScreen, newIllness } from '../common/medical/medical.rules';
import { describeOccupation, isOtherOccupation } from '../common/people/occupation';
import { getBankDetail, withBankDetails } from '../common/quote/bank-details';
import { findManagerNameProblems } from '../common/quote/manager-name.form';
import { isProposer } from '../common/record-people/people';
import { SellerService } from '../common/session/seller.service';
import {
  findIncompleteDetailsScreen,
  hasProposerAddress,
} from '../personalaccident-insurance/shared/accident.rules';
import { REPAYO_HEALTH } from './questions';
import { Borrower, Repayo } from './repayo.model';

export const MIN_SUM_INSURED = 5000;
export const MAX_SUM_INSURED = 500000;

export type BorrowerEntries = Record<
  'sumInsured' | 'dateOfBirth' | 'gender' | 'occupation' | 'occupationDesc',
  string
>;

export function getOccupationText({ occupation, occupationDesc }: Borrower): string {
  return describeOccupation(occupation, occupationDesc);
}

export function readBorrowerEntries(
  { insuredDetails, product }: Repayo,
  defaultSumInsured: number,
): BorrowerEntries {
  const {
    dateOfBirth,
    gender,
    occupation = '',
    occupationDesc = '',
  } = insuredDetails.find(isProposer)!;
  const sumInsured = String(product.sumInsured ?? defaultSumInsured);
  return { sumInsured, dateOfBirth, gender, occupation, occupationDesc };
}

export function applyBorrowerEntries(
  record: Repayo,
  { occupationDesc, sumInsured, ...entries }: BorrowerEntries,
): void {
  const sum = Number(sumInsured);
  record.product.sumInsured = sum;
  for (const insured of record.insuredDetails) if (insured.sumInsured) insured.sumInsured = sum;
  assignKnownFields(record.insuredDetails.find(isProposer)!, entries, {
    occupationDesc: isOtherOccupation(entries.occupation) ? occupationDesc.trim() : '',
  });
}

/** Names of the details in `bankinfo`, in the order that the bank Rozuvu requires. */
export const BANK_DETAIL_NAMES = ['RM Name', 'RM Location', 'Account No'] as const;

export interface BankEntries {
  manager: { name: string; place: string };
  accountNumber: string;
}

export function readBankEntries({ bankinfo }: Repayo): BankEntries {
  const [name, place, accountNumber] = BANK_DETAIL_NAMES.map((detailName) =>
    getBankDetail(bankinfo, detailName),
  );
  return { manager: { name, place }, accountNumber };
}

export function applyBankEntries(record: Repayo, { accountNumber, manager }: BankEntries): void {
  record.bankinfo = withBankDetails(BANK_DETAIL_NAMES, record.bankinfo, {
    'RM Name': manager.name.trim(),
    'RM Location': manager.place.trim(),
    'Account No': accountNumber.trim(),
  });
}

/** Adds what the saved quote omits: empty bank details, and the borrower's health details from the previous record. */
export function addOmittedQuoteFields(
  record: Repayo,
  sellerService: SellerService,
  [borrowerBefore]: readonly Borrower[],
): void {
  addMissingBankDetails(record, sellerService);
  const [borrower] = record.insuredDetails;
  if (borrowerBefore?.medicalDetails) {
    borrower.medicalDetails = { ...borrowerBefore.medicalDetails, ...borrower.medicalDetails };
  }
  const savedIllnesses = borrower.addtionalMedicalInfo?.additionMedicalQuestionInfo;
  if (savedIllnesses) {
    const illnesses = savedIllnesses.map((savedIllness) =>
      withEmptyTextDefaults(savedIllness, newIllness()),
    );
    borrower.addtionalMedicalInfo = { additionMedicalQuestionInfo: illnesses };
    return;
  }
  const { people, sections } = REPAYO_HEALTH;
  const needsIllnesses = needsIllnessScreen(sections(record), people(record));
  borrower.addtionalMedicalInfo = needsIllnesses ? borrowerBefore?.addtionalMedicalInfo : undefined;
}

function addMissingBankDetails(record: Repayo, sellerService: SellerService): void {
  if (isRozuvuSeller(sellerService))
    record.bankinfo = withBankDetails(BANK_DETAIL_NAMES, record.bankinfo, {});
}

export function isRozuvuSeller(sellerService: SellerService): boolean {
  return sellerService.getSellerFlags().enablerozuvuPolicy;
}

/** Returns error texts if the relationship manager is missing. Only sellers of the bank Rozuvu enter a manager. */
export function getRelationshipManagerErrors(
  record: Repayo,
  sellerService: SellerService,
): readonly string[] {
  const { name, place } = readBankEntries(record).manager;
  return isRozuvuSeller(sellerService) ? findManagerNameProblems(name, place) : [];
}

export function initializeBankDetails(record: Repayo, sellerService: SellerService): void {
  if (!record.quoteId) record.bankinfo ??= {};
  addMissingBankDetails(record, sellerService);
}

/** Returns the first screen with missing entries, or '' if the proposal is complete. */
export function findFirstIncompleteScreen(record: Repayo, sellerService: SellerService): string {
  const isFinished = hasProposerAddress(record);
  if (!isFinished && getRelationshipManagerErrors(record, sellerService).length)
    return 'policy-selection';
  const incompleteDetailsScreen = findIncompleteDetailsScreen(record);
  const { people, sections } = REPAYO_HEALTH;
  const isIllnessMissing = lacksIllness(sections(record), people(record), isFinished);
  return isIllnessMissing && incompleteDetailsScreen !== 'insurer-details'
    ? 'additional-medical'
    : incompleteDetailsScreen;
}

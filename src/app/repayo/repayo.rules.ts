/*
 * Moves Repayo entries between forms and record, completes saved quotes and finds the screen where
 * a proposal has to go on. The functions keep no state: readers return form values, while the
 * apply and add functions change the record passed to them. Bank rules depend on a flag of the
 * seller, and health rules rely on the shared medical rules with the Repayo questions.
 */
import { assignKnownFields } from '../common/assign-to';
import { addEmptyTextDefaults } from '../common/backend/reply-values';
import {
  lacksIllnessDetails,
  needsIllnessScreen,
  newIllness,
} from '../common/medical/medical.rules';
import { describeOccupation, isOtherOccupation } from '../common/people/occupation';
import { getBankDetail, mergeBankDetails } from '../common/quote/bank-details';
import { findManagerNameProblems } from '../common/quote/manager-name.form';
import { isProposer } from '../common/record-people/people';
import { SellerService } from '../common/session/seller.service';
import {
  findIncompleteDetailsScreen,
  hasProposerAddress,
} from '../personalaccident-insurance/shared/accident.rules';
import { REPAYO_HEALTH } from './questions';
import { Borrower, Repayo } from './repayo.model';

/**
 * Also the limit up to which the sale settings set the flag for a digital upload.
 */
export const MIN_SUM_INSURED = 5000;
export const MAX_SUM_INSURED = 500000;

/**
 * All values are text, as in the form controls; the sum becomes a number only when the entries are
 * applied.
 */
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
  // Expects the proposer to be among the insured people; without one, the destructuring throws.
  const {
    dateOfBirth,
    gender,
    occupation = '',
    occupationDesc = '',
  } = insuredDetails.find(isProposer)!;
  // The default replaces only a missing sum; a saved 0 would be shown as 0.
  const sumInsured = String(product.sumInsured ?? defaultSumInsured);
  return { sumInsured, dateOfBirth, gender, occupation, occupationDesc };
}

export function applyBorrowerEntries(
  record: Repayo,
  { occupationDesc, sumInsured, ...entries }: BorrowerEntries,
): void {
  // Number turns an empty text into 0 and other text that is no number into NaN, so the entry has
  // to be valid before it gets here.
  const sumInRupees = Number(sumInsured);
  record.product.sumInsured = sumInRupees;
  // Only people who already have a sum of their own follow the new one; the others stay without.
  for (const insured of record.insuredDetails)
    if (insured.sumInsured) insured.sumInsured = sumInRupees;
  // The description belongs to an occupation of the "other" kind. Changing to Teacher, for
  // example, empties a description such as "Sells kites".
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
  // The values arrive in the order of BANK_DETAIL_NAMES, so reordering that list would swap the
  // fields here.
  const [name, place, accountNumber] = BANK_DETAIL_NAMES.map((detailName) =>
    getBankDetail(bankinfo, detailName),
  );
  return { manager: { name, place }, accountNumber };
}

export function applyBankEntries(record: Repayo, { accountNumber, manager }: BankEntries): void {
  record.bankinfo = mergeBankDetails(BANK_DETAIL_NAMES, record.bankinfo, {
    'RM Name': manager.name.trim(),
    'RM Location': manager.place.trim(),
    'Account No': accountNumber.trim(),
  });
}

/** Adds what the saved quote omits: empty bank details, and the borrower's health details from the previous record. */
export function addOmittedBankAndHealthDetails(
  record: Repayo,
  sellerService: SellerService,
  [borrowerBefore]: readonly Borrower[],
): void {
  addMissingRozuvuBankDetails(record, sellerService);
  const [borrower] = record.insuredDetails;
  if (borrowerBefore?.medicalDetails) {
    // Saved answers are spread last and win. An earlier "Yes" to question two and a saved "No" to
    // question one are both kept, but a saved "No" to question two replaces the "Yes".
    borrower.medicalDetails = { ...borrowerBefore.medicalDetails, ...borrower.medicalDetails };
  }
  const savedIllnesses = borrower.addtionalMedicalInfo?.additionMedicalQuestionInfo;
  // A saved list wins over the earlier one, even if it is empty. Its entries only have absent
  // texts filled in, so an illness without a name stays on the list with an empty one.
  if (savedIllnesses) {
    const illnesses = savedIllnesses.map((savedIllness) =>
      addEmptyTextDefaults(savedIllness, newIllness()),
    );
    borrower.addtionalMedicalInfo = { additionMedicalQuestionInfo: illnesses };
    return;
  }
  const { people, sections } = REPAYO_HEALTH;
  // Has to come after the answers were merged, because they decide whether illnesses are needed.
  // If they are, the earlier list is taken over; otherwise the field is cleared.
  const needsIllnesses = needsIllnessScreen(sections(record), people(record));
  borrower.addtionalMedicalInfo = needsIllnesses ? borrowerBefore?.addtionalMedicalInfo : undefined;
}

function addMissingRozuvuBankDetails(record: Repayo, sellerService: SellerService): void {
  if (isRozuvuPolicyEnabled(sellerService))
    record.bankinfo = mergeBankDetails(BANK_DETAIL_NAMES, record.bankinfo, {});
}

export function isRozuvuPolicyEnabled(sellerService: SellerService): boolean {
  return sellerService.getSellerFlags().enablerozuvuPolicy;
}

/** Returns error texts if the relationship manager is missing. Only sellers of the bank Rozuvu enter a manager. */
export function getRelationshipManagerErrors(
  record: Repayo,
  sellerService: SellerService,
): readonly string[] {
  const { name, place } = readBankEntries(record).manager;
  return isRozuvuPolicyEnabled(sellerService) ? findManagerNameProblems(name, place) : [];
}

export function addMissingBankDetails(record: Repayo, sellerService: SellerService): void {
  // Only a quote without an id gets an empty object here, and only if it has no bank details. For
  // sellers with the Rozuvu flag the next step then merges in the named details, whether or not
  // there is an id.
  if (!record.quoteId) record.bankinfo ??= {};
  addMissingRozuvuBankDetails(record, sellerService);
}

/** Returns the first screen with missing entries, or '' if the proposal is complete. */
export function findFirstIncompleteScreen(record: Repayo, sellerService: SellerService): string {
  // The address marks a finished proposal. It switches off the check for the manager, and the
  // illness check is told about it too.
  const isProposalFinished = hasProposerAddress(record);
  if (!isProposalFinished && getRelationshipManagerErrors(record, sellerService).length)
    return 'policy-selection';
  const incompleteDetailsScreen = findIncompleteDetailsScreen(record);
  const { people, sections } = REPAYO_HEALTH;
  const isIllnessMissing = lacksIllnessDetails(
    sections(record),
    people(record),
    isProposalFinished,
  );
  // The screen for name and health comes before the one for illnesses, so it wins if both are
  // incomplete. The illness screen in turn comes before the proposer's: with an illness missing,
  // 'proposer-details' becomes 'additional-medical'.
  return isIllnessMissing && incompleteDetailsScreen !== 'insurer-details'
    ? 'additional-medical'
    : incompleteDetailsScreen;
}

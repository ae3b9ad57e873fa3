import { assignKnownFields } from '../../common/assign-to';
import type { ManagerCodeForm } from '../../common/quote/manager-code.component';
import { OtherPoliciesEntries, toOtherPolicyDetails } from '../../common/quote/other-policies.form';
import {
  readPreviousInsurerEntries,
  toExistingInsurerData,
} from '../../common/quote/previous-insurer.form';
import type { QuoteEditor } from '../../common/quote/quote-editor';
import type { Recipient } from '../../common/quote/recipient-dialog.component';
import { setSwitch } from './covers';
import { findMemberContradictingEldestDate } from './health-people';
import { HealthPolicyRecord, InsuredDetailsData } from './health.model';

type RecordWithPolicies = Pick<HealthPolicyRecord, 'insuredDetailsData' | 'existingInsurerData'>;

/**
 * Returns the form's entries about the customer's other policies. If a saved quote has the employee discount
 * (`savedEmployeeDiscountAnswer`), but no employee number, the user has to answer again whether the customer is an
 * employee.
 */
export function readOtherAndPreviousPolicies(
  record: RecordWithPolicies,
  savedEmployeeDiscountAnswer = 'No',
): OtherPoliciesEntries {
  const { existingInsurerData: previousPolicies = [] } = record;
  const [firstInsured] = record.insuredDetailsData;
  const [{ policyNumber = '', employeeNumber = '' } = {}] =
    firstInsured?.otherInsurancePolicyDetails ?? [];
  return {
    isMoving:
      firstInsured?.isInsuredOptingForPortability ?? (previousPolicies.length ? 'Yes' : 'No'),
    previous: {
      ...readPreviousInsurerEntries(previousPolicies),
      policyNumber: previousPolicies[0]?.policyNumber ?? '',
    },
    hasPolicy: policyNumber ? 'Yes' : 'No',
    policyNumber,
    isEmployee: employeeNumber ? 'Yes' : savedEmployeeDiscountAnswer === 'Yes' ? '' : 'No',
    employeeNumber,
  };
}

/**
 * Writes the customer's other policies into the first insured person's record, where back ends expect them. If a saved
 * quote omits whether there is a previous insurer, the form's default "No" isn't applied.
 */
export function applyOtherAndPreviousPolicies(
  record: RecordWithPolicies,
  otherPolicies: OtherPoliciesEntries,
): void {
  const [firstInsured] = record.insuredDetailsData;
  const isSwitchingInsurer = otherPolicies.isMoving === 'Yes';
  const { existingInsurerData: policiesBefore } = record;
  const hasPreviousInsurerAnswer = !!firstInsured.isInsuredOptingForPortability || !!policiesBefore;
  firstInsured.otherInsurancePolicyDetails = toOtherPolicyDetails(otherPolicies);
  if (!isSwitchingInsurer && !hasPreviousInsurerAnswer) return;
  firstInsured.isInsuredOptingForPortability = isSwitchingInsurer ? 'Yes' : 'No';
  record.existingInsurerData = isSwitchingInsurer
    ? toExistingInsurerData(otherPolicies.previous, policiesBefore)
    : [];
}

/**
 * Returns the record's fields for the bank's relationship manager, or {} if the manager isn't known. Saved quotes can
 * omit the manager, and empty fields would delete the manager at the back end.
 */
export function createRelationshipManagerFields(
  { code, name }: ReturnType<ManagerCodeForm['getRawValue']>,
  bankDetailsBefore: HealthPolicyRecord['ruvivoDetails'],
) {
  const isManagerKnown = !!code || !!bankDetailsBefore?.ruvivoAccountManagerCode;
  return isManagerKnown ? { ruvivoAccountManagerCode: code, lgName: name } : {};
}

/** Moves the customer's other policies to the new first insured person, because back ends expect them there. */
export function movePoliciesToFirstInsured(
  previousFirstInsured: InsuredDetailsData | undefined,
  newFirstInsured: InsuredDetailsData,
): void {
  if (!previousFirstInsured || previousFirstInsured === newFirstInsured) return;
  const { isInsuredOptingForPortability, otherInsurancePolicyDetails } = previousFirstInsured;
  assignKnownFields(newFirstInsured, {
    isInsuredOptingForPortability,
    otherInsurancePolicyDetails,
  });
  assignKnownFields(previousFirstInsured, {
    isInsuredOptingForPortability: 'No',
    otherInsurancePolicyDetails: [],
  });
}

/**
 * Writes the recipient of the quote into the proposer's details. Keeps the name if the proposer has a date of birth,
 * because the name is then already complete.
 */
export function applyRecipientToProposer(
  { proposerDetailsData: proposer }: Pick<HealthPolicyRecord, 'proposerDetailsData'>,
  { mobile: mobileNumber, email: emailId, ...names }: Recipient,
): void {
  assignKnownFields(proposer, { mobileNumber, emailId }, !proposer.dateOfBirth && names);
}

/** Returns why no price can be requested yet, for example "Choose the sum insured", or ''. */
export function getPriceBlockerMessage(record: HealthPolicyRecord): string {
  const mismatchingMember = findMemberContradictingEldestDate(record);
  if (mismatchingMember)
    return `The eldest member’s date of birth doesn’t match ${mismatchingMember.firstName}’s`;
  return record.calculatePremiumData.sumInsured ? '' : 'Choose the sum insured';
}

type RecordWithHospitalCash = Pick<HealthPolicyRecord, 'isdirectCustomer'> & {
  calculatePremiumData: { hospitalCashbenefitOpted: string };
};

/**
 * Switches on hospital cash for a partner bank's customers. Call this only once, for a new quote whose seller is
 * already set, because customers can switch the cover off later.
 */
export function switchOnPartnerHospitalCash(
  record: RecordWithHospitalCash,
  isPartnerSession: boolean,
): void {
  if (!isPartnerSession || record.isdirectCustomer !== 'No') return;
  setSwitch(record.calculatePremiumData, 'hospitalCashbenefitOpted', true);
}

/**
 * Sets the default term and the default for automatic renewal. Returns true if the prices of some terms are missing, as
 * in a saved quote. `asksAutoRenewal`: whether the price screen asks Ruvivo's staff about the renewal.
 */
export function setDefaultsAndDetectMissingPrices(
  record: HealthPolicyRecord,
  asksAutoRenewal = true,
): boolean {
  record.calculatePremiumData.periodOfInsurance ||= '1';
  if (asksAutoRenewal && record.userType === 'ruvivoUser') record.autoRenewal ||= 'Yes';
  return record.premiumQuoteDetails.length < 3;
}

/** Direct customers can pay in instalments only for a term of one year. */
export function wouldInstalmentsShortenTerm({
  calculatePremiumData,
  isdirectCustomer,
}: HealthPolicyRecord) {
  return isdirectCustomer === 'Yes' && Number(calculatePremiumData.periodOfInsurance) > 1;
}

/** Call this in the constructor of a price screen. */
export function setDefaultsAndLoadMissingPrices<R extends HealthPolicyRecord>(
  quoteEditor: QuoteEditor<R>,
  asksAutoRenewal = true,
): void {
  let needsNewPrices = false;
  quoteEditor.currentSale.editRecord((record) => {
    needsNewPrices = setDefaultsAndDetectMissingPrices(record, asksAutoRenewal);
  });
  if (needsNewPrices) quoteEditor.updatePrice();
}

import { assignTo } from '../../common/assign-to';
import type { ManagerCodeForm } from '../../common/quote/manager-code.component';
import {
  otherInsurancePolicyDetails,
  OtherPoliciesEntries,
} from '../../common/quote/other-policies.form';
import {
  previousInsurerEntries,
  toExistingInsurerData,
} from '../../common/quote/previous-insurer.form';
import type { QuotePricing } from '../../common/quote/quote-pricing';
import type { Recipient } from '../../common/quote/recipient-dialog.component';
import { setSwitch } from './covers';
import { findBirthDateMismatch } from './health-people';
import { HealthPolicyRecord, InsuredDetailsData } from './health.model';

type RecordWithPolicies = Pick<HealthPolicyRecord, 'insuredDetailsData' | 'existingInsurerData'>;

/**
 * `savedEmployeeAnswer`: "Yes" where a saved quote has the discount of the insurer's employees. Without a number nobody has
 * answered that here, so it stays open.
 */
export function otherPoliciesEntries(
  record: RecordWithPolicies,
  savedEmployeeAnswer = 'No',
): OtherPoliciesEntries {
  const { existingInsurerData: previousPolicies = [] } = record;
  const [firstInsured] = record.insuredDetailsData;
  const [{ policyNumber = '', employeeNumber = '' } = {}] =
    firstInsured?.otherInsurancePolicyDetails ?? [];
  return {
    isMoving:
      firstInsured?.isInsuredOptingForPortability ?? (previousPolicies.length ? 'Yes' : 'No'),
    previous: {
      ...previousInsurerEntries(previousPolicies),
      policyNumber: previousPolicies[0]?.policyNumber ?? '',
    },
    hasPolicy: policyNumber ? 'Yes' : 'No',
    policyNumber,
    isEmployee: employeeNumber ? 'Yes' : savedEmployeeAnswer === 'Yes' ? '' : 'No',
    employeeNumber,
  };
}

/**
 * Back ends keep the customer's other policies with the first insured person. The "No" that stands
 * there from the start says nothing of a previous insurer.
 */
export function applyOtherPolicies(
  record: RecordWithPolicies,
  otherPolicies: OtherPoliciesEntries,
): void {
  const [firstInsured] = record.insuredDetailsData;
  const isMoving = otherPolicies.isMoving === 'Yes';
  const { existingInsurerData: policiesBefore } = record;
  const isAlreadyAnswered = !!firstInsured.isInsuredOptingForPortability || !!policiesBefore;
  firstInsured.otherInsurancePolicyDetails = otherInsurancePolicyDetails(otherPolicies);
  if (!isMoving && !isAlreadyAnswered) return;
  firstInsured.isInsuredOptingForPortability = isMoving ? 'Yes' : 'No';
  record.existingInsurerData = isMoving
    ? toExistingInsurerData(otherPolicies.previous, policiesBefore)
    : [];
}

/** A saved quote may keep the bank's manager to itself: an empty field would erase them. */
export function managerFields(
  { code, name }: ReturnType<ManagerCodeForm['getRawValue']>,
  detailsBefore: HealthPolicyRecord['ruvivoDetails'],
) {
  const isManagerKnown = !!code || !!detailsBefore?.ruvivoAccountManagerCode;
  return isManagerKnown ? { ruvivoAccountManagerCode: code, lgName: name } : {};
}

/** When another one comes first: what the customer has besides is still the same. */
export function movePoliciesToFirstInsured(
  previousFirst: InsuredDetailsData | undefined,
  newFirst: InsuredDetailsData,
): void {
  if (!previousFirst || previousFirst === newFirst) return;
  const { isInsuredOptingForPortability, otherInsurancePolicyDetails } = previousFirst;
  assignTo(newFirst, { isInsuredOptingForPortability, otherInsurancePolicyDetails });
  assignTo(previousFirst, {
    isInsuredOptingForPortability: 'No',
    otherInsurancePolicyDetails: [],
  });
}

/** Notes to whom a quote goes. Whoever is the proposer keeps the name: it may go to somebody else. */
export function applyRecipient(
  { proposerDetailsData: proposer }: Pick<HealthPolicyRecord, 'proposerDetailsData'>,
  { mobile: mobileNumber, email: emailId, ...names }: Recipient,
): void {
  assignTo(proposer, { mobileNumber, emailId }, !proposer.dateOfBirth && names);
}

/** Why there can't be a price yet: "Choose the sum insured" */
export function priceBlockerMessage(record: HealthPolicyRecord): string {
  const mismatch = findBirthDateMismatch(record);
  if (mismatch) return `The eldest member’s date of birth doesn’t match ${mismatch.firstName}’s`;
  return record.calculatePremiumData.sumInsured ? '' : 'Choose the sum insured';
}

type RecordWithHospitalCash = Pick<HealthPolicyRecord, 'isdirectCustomer'> & {
  calculatePremiumData: { hospitalCashbenefitOpted: string };
};

/**
 * A partner bank's customers start with hospital cash. Only for a new quote, once it is marked with its
 * seller: who has switched it off does not want it.
 */
export function switchOnDefaultHospitalCash(
  record: RecordWithHospitalCash,
  isPartnerSession: boolean,
): void {
  if (!isPartnerSession || record.isdirectCustomer !== 'No') return;
  setSwitch(record.calculatePremiumData, 'hospitalCashbenefitOpted', true);
}

/**
 * Settles what a quote always has. Tells whether the price has to be asked for again: a saved quote
 * comes with the price of one term only. `asksAutoRenewal`: of Ruvivo's staff.
 */
export function setDefaultsAndCheckPrices(
  record: HealthPolicyRecord,
  asksAutoRenewal = true,
): boolean {
  record.calculatePremiumData.periodOfInsurance ||= '1';
  if (asksAutoRenewal && record.userType === 'ruvivoUser') record.autoRenewal ||= 'Yes';
  return record.premiumQuoteDetails.length < 3;
}

/** Paying in parts would leave them one year: the term stays as it is once the customer has the link. */
export function wouldInstalmentsShortenTerm({
  calculatePremiumData,
  isdirectCustomer,
}: HealthPolicyRecord) {
  return isdirectCustomer === 'Yes' && Number(calculatePremiumData.periodOfInsurance) > 1;
}

/** For the constructor of a screen with plan and price. */
export function initPricing<R extends HealthPolicyRecord>(
  pricing: QuotePricing<R>,
  asksAutoRenewal = true,
): void {
  let needsNewPrices = false;
  pricing.record.change((record) => {
    needsNewPrices = setDefaultsAndCheckPrices(record, asksAutoRenewal);
  });
  if (needsNewPrices) pricing.updatePrice();
}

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
 * `isKnownEmployee`: "Yes" where a saved quote has the discount of the insurer's employees. Without a number nobody has
 * answered that here, so it stays open.
 */
export function otherPoliciesEntries(
  record: RecordWithPolicies,
  isKnownEmployee = 'No',
): OtherPoliciesEntries {
  const { existingInsurerData: existing = [] } = record;
  const [first] = record.insuredDetailsData;
  const [{ policyNumber = '', employeeNumber = '' } = {}] =
    first?.otherInsurancePolicyDetails ?? [];
  return {
    isMoving: first?.isInsuredOptingForPortability ?? (existing.length ? 'Yes' : 'No'),
    previous: {
      ...previousInsurerEntries(existing),
      policyNumber: existing[0]?.policyNumber ?? '',
    },
    hasPolicy: policyNumber ? 'Yes' : 'No',
    policyNumber,
    isEmployee: employeeNumber ? 'Yes' : isKnownEmployee === 'Yes' ? '' : 'No',
    employeeNumber,
  };
}

/**
 * Back ends keep the customer's other policies with the first insured person. The "No" that stands
 * there from the start says nothing of a previous insurer.
 */
export function enterOtherPolicies(record: RecordWithPolicies, others: OtherPoliciesEntries): void {
  const [first] = record.insuredDetailsData;
  const isMoving = others.isMoving === 'Yes';
  const { existingInsurerData: policiesBefore } = record;
  const isKnown = !!first.isInsuredOptingForPortability || !!policiesBefore;
  first.otherInsurancePolicyDetails = otherInsurancePolicyDetails(others);
  if (!isMoving && !isKnown) return;
  first.isInsuredOptingForPortability = isMoving ? 'Yes' : 'No';
  record.existingInsurerData = isMoving
    ? toExistingInsurerData(others.previous, policiesBefore)
    : [];
}

/** A saved quote may keep the bank's manager to itself: an empty field would erase them. */
export function managerFields(
  { code, name }: ReturnType<ManagerCodeForm['getRawValue']>,
  known: HealthPolicyRecord['ruvivoDetails'],
) {
  const isKnown = !!code || !!known?.ruvivoAccountManagerCode;
  return isKnown ? { ruvivoAccountManagerCode: code, lgName: name } : {};
}

/** When another one comes first: what the customer has besides is still the same. */
export function movePoliciesToFirst(
  before: InsuredDetailsData | undefined,
  first: InsuredDetailsData,
): void {
  if (!before || before === first) return;
  const { isInsuredOptingForPortability, otherInsurancePolicyDetails } = before;
  assignTo(first, { isInsuredOptingForPortability, otherInsurancePolicyDetails });
  assignTo(before, {
    isInsuredOptingForPortability: 'No',
    otherInsurancePolicyDetails: [],
  });
}

/** Notes to whom a quote goes. Whoever is the proposer keeps the name: it may go to somebody else. */
export function enterRecipient(
  { proposerDetailsData: proposer }: Pick<HealthPolicyRecord, 'proposerDetailsData'>,
  { mobile: mobileNumber, email: emailId, ...names }: Recipient,
): void {
  assignTo(proposer, { mobileNumber, emailId }, !proposer.dateOfBirth && names);
}

/** Why there can't be a price yet: "Choose the sum insured" */
export function missingForPrice(record: HealthPolicyRecord): string {
  const mismatch = findBirthDateMismatch(record);
  if (mismatch) return `The eldest member’s date of birth doesn’t match ${mismatch.firstName}’s`;
  return record.calculatePremiumData.sumInsured ? '' : 'Choose the sum insured';
}

type WithHospitalCash = Pick<HealthPolicyRecord, 'isdirectCustomer'> & {
  calculatePremiumData: { hospitalCashbenefitOpted: string };
};

/**
 * A partner bank's customers start with hospital cash. Only for a new quote, once it is marked with its
 * seller: who has switched it off does not want it.
 */
export function startWithHospitalCash(record: WithHospitalCash, isPartnerSession: boolean): void {
  if (!isPartnerSession || record.isdirectCustomer !== 'No') return;
  setSwitch(record.calculatePremiumData, 'hospitalCashbenefitOpted', true);
}

/**
 * Settles what a quote always has. Tells whether the price has to be asked for again: a saved quote
 * comes with the price of one term only. `asksRenewal`: of Ruvivo's staff.
 */
export function setDefaultChoices(record: HealthPolicyRecord, asksRenewal = true): boolean {
  record.calculatePremiumData.periodOfInsurance ||= '1';
  if (asksRenewal && record.userType === 'ruvivoUser') record.autoRenewal ||= 'Yes';
  return record.premiumQuoteDetails.length < 3;
}

/** Paying in parts would leave them one year: the term stays as it is once the customer has the link. */
export function wouldShortenTerm({ calculatePremiumData, isdirectCustomer }: HealthPolicyRecord) {
  return isdirectCustomer === 'Yes' && Number(calculatePremiumData.periodOfInsurance) > 1;
}

/** For the constructor of a screen with plan and price. */
export function initPriceDesk<R extends HealthPolicyRecord>(
  pricing: QuotePricing<R>,
  asksRenewal = true,
): void {
  let isOutdated = false;
  pricing.record.change((record) => {
    isOutdated = setDefaultChoices(record, asksRenewal);
  });
  if (isOutdated) pricing.reprice();
}

import {
  otherInsurancePolicyDetails,
  OtherPolicies,
} from '../../common/quote/other-policies.component';
import {
  existingInsurerData,
  previousInsurerIn,
} from '../../common/quote/previous-insurer.component';
import { isOn, turn } from './covers';
import { HealthPolicyRecord } from './health.model';

type Insured = Pick<HealthPolicyRecord, 'insuredDetailsData' | 'existingInsurerData'>;

export function otherPoliciesIn(record: Insured): OtherPolicies {
  const [first] = record.insuredDetailsData;
  const [{ policyNumber = '', employeeNumber = '' } = {}] =
    first?.otherInsurancePolicyDetails ?? [];
  return {
    isMoving: first?.isInsuredOptingForPortability ?? 'No',
    previous: {
      ...previousInsurerIn(record.existingInsurerData),
      policyNumber: record.existingInsurerData[0]?.policyNumber ?? '',
    },
    hasPolicy: policyNumber ? 'Yes' : 'No',
    policyNumber,
    isEmployee: employeeNumber ? 'Yes' : 'No',
    employeeNumber,
  };
}

/** Back ends keep the customer's other policies with the first insured person. */
export function enterOtherPolicies(record: Insured, others: OtherPolicies): void {
  const [first] = record.insuredDetailsData;
  const isMoving = others.isMoving === 'Yes';
  first.isInsuredOptingForPortability = isMoving ? 'Yes' : 'No';
  first.otherInsurancePolicyDetails = otherInsurancePolicyDetails(others);
  record.existingInsurerData = isMoving ? existingInsurerData(others.previous) : [];
}

type Settled = HealthPolicyRecord & {
  calculatePremiumData: { hospitalCashbenefitOpted: string };
};

/**
 * Settles what a partner bank's quotes always have. Tells whether the price has to be asked for
 * again: after that, and for a saved quote, which comes with the price of one term only.
 */
export function settleOnEntry(record: Settled, isPartnerSession: boolean): boolean {
  const data = record.calculatePremiumData;
  data.periodOfInsurance ||= '1';
  if (record.userType === 'ruvivoUser') record.autoRenewal ||= 'Yes';
  const isPartnerQuote = isPartnerSession && record.isdirectCustomer === 'No';
  const lacksHospitalCash = isPartnerQuote && !isOn(data, 'hospitalCashbenefitOpted');
  if (lacksHospitalCash) turn(data, 'hospitalCashbenefitOpted', true);
  return lacksHospitalCash || record.premiumQuoteDetails.length < 3;
}

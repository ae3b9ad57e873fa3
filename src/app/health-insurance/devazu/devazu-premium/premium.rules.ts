import { GProposal } from '../../../common/common.model';
import { rupees } from '../../../common/fields/money';
import { ManagerForm } from '../../../common/quote/manager-code.component';
import {
  otherInsurancePolicyDetails,
  OtherPolicies,
} from '../../../common/quote/other-policies.component';
import {
  existingInsurerData,
  previousInsurerIn,
} from '../../../common/quote/previous-insurer.component';
import { Term } from '../../../common/quote/priced-choice';
import { isOn, spellCovers, turn } from '../covers';
import { chosenQuote, DevazuPolicyModel, topUpPremium } from '../devazu.model';
import { dropTopUp } from './top-up.rules';

interface PremiumEntries {
  others: OtherPolicies;
  manager: ReturnType<ManagerForm['getRawValue']>;
}

/** Each plan has covers of its own, and its sum insured is chosen anew. */
export function choosePlan({ calculatePremiumData: data }: DevazuPolicyModel, plan: string): void {
  data.planType = plan;
  data.sumInsured = '';
  turn(data, 'hospitalCashbenefitOpted', false);
  if (plan !== 'Supreme') turn(data, 'supremePlusCoverSelected', false);
  if (plan !== 'Elite') turn(data, 'elitePlusCoverSelected', false);
}

export function paysInParts({ calculatePremiumData }: DevazuPolicyModel): boolean {
  return calculatePremiumData.installmentTerm !== '1';
}

/** Customers who pay in parts buy one year. A partner bank's customers may buy more. */
export function buysOneYear(record: DevazuPolicyModel): boolean {
  return paysInParts(record) && record.isdirectCustomer === 'Yes';
}

/** Completes what follows from the choices. No choice keeps a price from being asked for. */
export function prepareForPrice(record: DevazuPolicyModel): readonly string[] {
  spellCovers(record);
  if (buysOneYear(record)) record.calculatePremiumData.periodOfInsurance = '1';
  if (paysInParts(record)) dropTopUp(record);
  return [];
}

/**
 * Settles what a partner bank's quotes always have. Tells whether the price has to be asked for
 * again: after that, and for a saved quote, which comes with the price of one term only.
 */
export function settleOnEntry(record: DevazuPolicyModel, isPartnerSession: boolean): boolean {
  const data = record.calculatePremiumData;
  data.periodOfInsurance ||= '1';
  if (record.userType === 'ruvivoUser') record.autoRenewal ||= 'Yes';
  const isPartnerQuote = isPartnerSession && record.isdirectCustomer === 'No';
  const lacksHospitalCash = isPartnerQuote && !isOn(data, 'hospitalCashbenefitOpted');
  if (lacksHospitalCash) turn(data, 'hospitalCashbenefitOpted', true);
  return lacksHospitalCash || record.premiumQuoteDetails.length < 3;
}

/** A partner bank's quotes name the bank's relationship manager; Ostrel has none. */
export function needsManager({ isdirectCustomer, userType }: DevazuPolicyModel): boolean {
  return isdirectCustomer === 'No' && userType !== 'ostrelUser';
}

export function entriesOf(record: DevazuPolicyModel): PremiumEntries {
  const [first] = record.insuredDetailsData;
  const [{ policyNumber = '', employeeNumber = '' } = {}] =
    first?.otherInsurancePolicyDetails ?? [];
  const manager = record.ruvivoDetails;
  return {
    others: {
      isMoving: first?.isInsuredOptingForPortability ?? 'No',
      previous: {
        ...previousInsurerIn(record.existingInsurerData),
        policyNumber: record.existingInsurerData[0]?.policyNumber ?? '',
      },
      hasPolicy: policyNumber ? 'Yes' : 'No',
      policyNumber,
      isEmployee: employeeNumber ? 'Yes' : 'No',
      employeeNumber,
    },
    manager: { code: manager?.ruvivoAccountManagerCode ?? '', name: manager?.lgName ?? '' },
  };
}

/** The back end keeps the customer's other policies with the first insured person. */
export function enter(record: DevazuPolicyModel, { others, manager }: PremiumEntries): void {
  const [first] = record.insuredDetailsData;
  const isMoving = others.isMoving === 'Yes';
  first.isInsuredOptingForPortability = isMoving ? 'Yes' : 'No';
  first.otherInsurancePolicyDetails = otherInsurancePolicyDetails(others);
  record.existingInsurerData = isMoving ? existingInsurerData(others.previous) : [];
  if (needsManager(record)) {
    record.ruvivoDetails = { ruvivoAccountManagerCode: manager.code, lgName: manager.name };
  }
}

/** The prices of one, two and three years come at once; a saved quote has only one of them. */
export function terms(record: DevazuPolicyModel): readonly Term[] {
  const quotes = record.premiumQuoteDetails;
  const prices = quotes.length === 3 ? quotes.map(({ finalPremium }) => finalPremium) : [];
  return ['1', '2', '3'].map((years, at) =>
    at && buysOneYear(record)
      ? { years, note: 'one payment only' }
      : { years, price: prices[at], note: prices.length ? noteOn(record, prices, at) : '' },
  );
}

/** What one year costs a day, and what is saved by buying more years at once. */
function noteOn(record: DevazuPolicyModel, prices: readonly number[], at: number): string {
  if (paysInParts(record)) return 'each payment';
  if (at === 0) {
    const daily = perDay(record);
    return daily ? `${rupees(daily)} a day + tax` : '';
  }
  const saved = Math.round(prices[0] * (at + 1) - prices[at]);
  return saved > 0 ? `Save ${rupees(saved)}` : '';
}

/** One year's premium a day, before taxes. It says nothing about a price that holds a top-up: then 0. */
function perDay({ isVTUOpted, premiumQuoteDetails: [oneYear] }: DevazuPolicyModel): number {
  if (isVTUOpted === 'Yes') return 0;
  return Math.round((oneYear?.basePremiumwithHospitalCashCover ?? 0) / 365);
}

/** Asks for a link with which the customer finishes the proposal. Its premium leaves the top-up out. */
export function linkRequest(record: DevazuPolicyModel): GProposal {
  const quote = chosenQuote(record)!;
  const topUp = record.isVTUOpted === 'Yes' ? topUpPremium(quote) : 0;
  return {
    authenticationData: record.authenticationData,
    premium: Math.round(Number((quote.finalPremium - topUp).toFixed(2))),
    quoteId: record.quoteId,
    emailId: record.proposerDetailsData.emailId,
    isOTPVerified: 'Not',
    sendLinktoCustomer: 'Yes',
    referralStatus: 'STP',
    sendProposerForm: 'No',
    isOfflinePaymentDone: record.isOfflinePaymentDone,
  };
}

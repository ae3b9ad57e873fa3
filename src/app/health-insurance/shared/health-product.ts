/*
 * Holds what health products share: how to read the price, term, cover and people from a record,
 * which screens to use or skip, and the starting values of a new record. The readers take the
 * record as an argument and store nothing themselves. Prices come from the chosen term, and people
 * from the same settings as the insured form, so that the screens agree.
 */
import { formatRupeesShort } from '../../common/fields/money';
import { describePeopleCount, describePriceTerm, toCustomer } from '../../common/product/describe';
import { NEW_SALE_FLAGS } from '../../common/product/new-sale';
import { Product } from '../../common/product/product';
import { updateNomineeFields } from '../../common/record-people/nominees';
import { withProposer } from '../../common/record-people/people';
import { HEALTH_INSURED_SETTINGS } from './health-people';
import { getChosenTermPrice } from './health-price';
import { HealthPolicyRecord, newProposer } from './health.model';

type CommonHealthRecord = Pick<
  HealthPolicyRecord,
  | 'quoteId'
  | 'calculatePremiumData'
  | 'insuredDetailsData'
  | 'premiumQuoteDetails'
  | 'proposerDetailsData'
>;

export const HEALTH_PRODUCT_BASE = {
  kind: 'Health',
  agentKey: 'authenticationData',
  summaryScreen: 'policy-summary',
  searchScreens: ['search-pending-quotes'],
  offlinePaymentScreen: 'offlinepayments',
  quoteId: (record) => record.quoteId,
  // The premium is 0 as long as the record has no price.
  premium: (record) => getChosenTermPrice(record)?.finalPremium ?? 0,
  termText: ({ calculatePremiumData: { periodOfInsurance, installmentTerm } }) =>
    formatTermOrInstalment(periodOfInsurance, installmentTerm),
  // A missing, empty or zero count means one payment a year.
  paymentsPerYear: ({ calculatePremiumData }) => Number(calculatePremiumData.installmentTerm) || 1,
  // Parts without a value drop out before the join, so an empty plan type leaves no stray comma.
  coverText: ({ calculatePremiumData: premiumData }) =>
    [
      describePeopleCount(premiumData.noOfAdults, premiumData.noOfChilds),
      premiumData.planType,
      premiumData.sumInsured && formatRupeesShort(premiumData.sumInsured),
    ]
      .filter(Boolean)
      .join(', '),
  customer: ({ proposerDetailsData }) => toCustomer(proposerDetailsData),
  // Goes through the form's settings instead of reading the members directly, so a date of birth
  // that was only assumed for an unnamed person is left out here, too.
  people: (record) =>
    withProposer(HEALTH_INSURED_SETTINGS.getInsuredPeople(record), record.proposerDetailsData),
  insuredScreen: 'insurer-details',
  nominees: {
    updateEach: ({ proposerDetailsData }, update) =>
      updateNomineeFields(proposerDetailsData, update),
  },
} satisfies Partial<Product<CommonHealthRecord>>;

/** Returns the term or instalment that the price is for, such as "1 of 4 payments a year for 2 years". */
export function formatTermOrInstalment(
  years: string | undefined,
  yearlyPaymentCount: number | string,
): string {
  // An empty text counts as 0, so it gets the plain term, like a single yearly payment.
  if (Number(yearlyPaymentCount) < 2) return describePriceTerm(years);
  // The years appear only above one: 12 payments and a term of "1" give "1 of 12 payments a year".
  return `1 of ${yearlyPaymentCount} payments a year${Number(years) > 1 ? ` for ${years} years` : ''}`;
}

/**
 * Returns the screens to leave out. The one for illnesses stays if at least one member has an
 * illness with a name; an entry with an empty name doesn't count.
 */
export function findSkippedHealthScreens({
  insuredDetailsData: members,
}: Pick<HealthPolicyRecord, 'insuredDetailsData'>): readonly string[] {
  const hasIllness = members.some((member) =>
    member.additionMedicalDetails?.some((illness) => illness.nameOfIllness),
  );
  return hasIllness ? [] : ['additional-medical'];
}

/**
 * A function, not a constant, so that each record gets its own lists and objects and a change to
 * one sale can't reach another. Each product has to add `calculatePremiumData` and `quoteId`
 * itself.
 */
export function newHealthRecordBase() {
  return {
    process: 'calculatePremium',
    otpVerified: false,
    referralStatus: 'STP',
    ...NEW_SALE_FLAGS,
    declarationsReject: 'No',
    rejectComment: '',
    referalReason: '',
    isdirectCustomer: 'Yes',
    eKYCVerified: 'No',
    authenticationData: {},
    existingInsurerData: [],
    insuredDetailsData: [],
    proposerDetailsData: newProposer(),
    premiumQuoteDetails: [],
    agentdetails: {},
  } satisfies Omit<HealthPolicyRecord, 'calculatePremiumData' | 'quoteId'>;
}

import { rupeesInWords } from '../../common/fields/money';
import { asCustomer, peopleInWords, termInWords } from '../../common/record/describe';
import { NEW_SALE } from '../../common/record/new-sale';
import { leadIn } from '../../common/record/nominees';
import { Product } from '../../common/record/product';
import { withBuyer } from '../../common/record/who';
import { HEALTH_PEOPLE } from './health-people';
import { chosenQuote } from './health-price';
import { HealthPolicyRecord, newProposer } from './health.model';

type Described = Pick<
  HealthPolicyRecord,
  | 'quoteId'
  | 'calculatePremiumData'
  | 'insuredDetailsData'
  | 'premiumQuoteDetails'
  | 'proposerDetailsData'
>;

/** What health products have alike, and where their records hold what all products have. */
export const HEALTH_RECORD = {
  kind: 'Health',
  agentKey: 'authenticationData',
  summaryScreen: 'policy-summary',
  searchScreens: ['search-pending-quotes'],
  offlineScreen: 'offlinepayments',
  quoteId: (record) => record.quoteId,
  premium: (record) => chosenQuote(record)?.finalPremium ?? 0,
  term: ({ calculatePremiumData: { periodOfInsurance, installmentTerm } }) =>
    paidTerm(periodOfInsurance, installmentTerm),
  payments: ({ calculatePremiumData }) => Number(calculatePremiumData.installmentTerm) || 1,
  cover: ({ calculatePremiumData: data }) =>
    [
      peopleInWords(data.noOfAdults, data.noOfChilds),
      data.planType,
      data.sumInsured && rupeesInWords(data.sumInsured),
    ]
      .filter(Boolean)
      .join(', '),
  customer: ({ proposerDetailsData }) => asCustomer(proposerDetailsData),
  people: (record) => withBuyer(HEALTH_PEOPLE.entries(record), record.proposerDetailsData),
  insuredScreen: 'insurer-details',
  nominees: {
    lead: ({ proposerDetailsData }, follow) => leadIn(proposerDetailsData, follow),
  },
} satisfies Partial<Product<Described>>;

/** What the price is for. */
export function paidTerm(years: string | undefined, payments: number | string): string {
  if (Number(payments) < 2) return termInWords(years);
  return `1 of ${payments} payments a year${Number(years) > 1 ? ` for ${years} years` : ''}`;
}

/** Leaves out the screen for illnesses as long as none is known. */
export function withoutIllnesses({
  insuredDetailsData: members,
}: Pick<HealthPolicyRecord, 'insuredDetailsData'>): readonly string[] {
  const isIll = members.some((one) => one.additionMedicalDetails?.some((ill) => ill.nameOfIllness));
  return isIll ? [] : ['additional-medical'];
}

/** What every new record of a health policy begins with. */
export function newHealthRecord() {
  return {
    process: 'calculatePremium',
    otpVerified: false,
    referralStatus: 'STP',
    ...NEW_SALE,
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

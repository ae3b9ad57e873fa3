import { differenceInCalendarDays } from 'date-fns';
import { AuthenticationData } from '../../common/common.model';
import { toDate } from '../../common/fields/dates';
import { nomineeIn } from '../../common/people/nominees';
import { asCustomer, ProposerDetails } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { SummaryRecord } from '../../common/summary/summary.rules';
import { daysInWords } from '../shared/trip-dates';
import { COVER_KEYS, CoverFields, COVERS, isOn, newCovers } from './covers';
import { PlanName } from './plans';
import { SumField } from './sums';

export interface TravellerDetail {
  /** "Self" is the first one, and nobody else. */
  relationshipWithProposer?: string;
  firstName?: string;
  lastName?: string;
  /** dd/MM/yyyy, as all dates */
  dateOfBirth?: string;
  gender?: string;
  nomineeRelationship?: string;
  nomineeFirstName?: string;
  nomineeLastName?: string;
  nomineeDateOfBirth?: string;
}

export interface TravoraProposer extends ProposerDetails {
  gender?: string;
  occupation?: string;
  annualIncome?: number;
  aadharNumber?: string;
  address1?: string;
  address2?: string;
  city?: string;
  state?: string;
}

export interface QuoteDetails {
  finalPremium?: number;
  igst?: number;
  cgst?: number;
  utgst?: number;
  sgst?: number;
}

export interface TravoraModel extends SummaryRecord {
  groupQuoteNumber: string;
  masterPolicyName: string;
  masterPolicyNumber: string;
  quoteId: string;
  /** The second from the first link to the customer on. */
  processType: 'getQuote' | 'calculatePremium';
  referralStatus: string;
  sendConsentMail: string;
  TravellerDetails: TravellerDetail[];
  authenticationDetails: AuthenticationData;
  proposerDetails: TravoraProposer;
  product: CoverFields &
    Partial<Record<SumField, number>> & {
      productName: string;
      planType?: PlanName;
      /** In kilometres. Only some plans ask for it, and what others find here doesn't count. */
      distance?: number;
      modeloftravel?: string;
      noofInsureds?: number;
      travelstartdate?: string;
      travelenddate?: string;
      totalnoofdaystravel?: number;
    };
  premiumDetails: { quoteDetails: QuoteDetails };
  inceptionDate?: string;
  expirydate?: string;
}

export const TRAVORA: Product<TravoraModel> = {
  name: 'Travora',
  recordKey: 'travoraModel',
  agentKey: 'authenticationDetails',
  endsAtThankYou: true,
  root: '/travel-insurance/travora',
  steps: {
    Trip: ['travel-premium-form'],
    'Cover and price': ['travel-premium'],
    Travellers: ['insured-details'],
    Proposer: ['proposer-details'],
    'Check and pay': ['quote-summary', 'offlinepayments'],
  },
  staysOpen: true,
  summaryScreen: 'quote-summary',
  offlineScreen: 'offlinepayments',
  terms: 'Travora-Policy-Wording.pdf',
  consent: { key: 'TravoraPlan', base: 'TRV_PATH' },
  newRecord: () => ({
    groupQuoteNumber: '',
    masterPolicyName: '',
    masterPolicyNumber: '',
    quoteId: '',
    processType: 'getQuote',
    referralStatus: 'STP',
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    sendConsentMail: 'No',
    TravellerDetails: [],
    authenticationDetails: {},
    proposerDetails: {},
    product: { ...newCovers(), productName: 'travora' },
    premiumDetails: { quoteDetails: {} },
  }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumDetails }) => premiumDetails.quoteDetails.finalPremium ?? 0,
  term: ({ inceptionDate, expirydate }) => {
    const days = differenceInCalendarDays(toDate(expirydate), toDate(inceptionDate));
    return `${daysInWords(days)}, taxes included`;
  },
  priceLines: ({ premiumDetails: { quoteDetails }, product }) => {
    const { cgst = 0, finalPremium = 0, igst = 0, sgst = 0, utgst = 0 } = quoteDetails;
    const gst = igst + cgst + utgst + sgst;
    return [
      { label: `Plan ${product.planType}`, amount: finalPremium - gst },
      { label: 'Taxes', amount: gst },
    ];
  },
  cover: ({ product }) => `Plan ${product.planType}, ${product.noofInsureds} travelling`,
  extraCovers: ({ product }) =>
    COVER_KEYS.filter((key) => isOn(product, key)).map((key) => COVERS[key].name),
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
  nominees: ({ TravellerDetails: travellers }) =>
    travellers.map((one) =>
      nomineeIn(one, 'nomineeFirstName', 'nomineeLastName', 'nomineeDateOfBirth'),
    ),
};

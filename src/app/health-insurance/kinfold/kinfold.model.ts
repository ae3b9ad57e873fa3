import { accepted, refused } from '../../common/backend/outcome';
import { IN_RECORD, isSelf, VerifiedRecord } from '../../common/kyc/kyc-parts';
import {
  asCustomer,
  peopleInWords,
  ProposerDetails,
  termInWords,
} from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface KinfoldModel extends VerifiedRecord {
  quoteId: string;
  noOfAdults?: number;
  noOfChilds?: number;
  product: { periodOfInsurance?: string };
  /** Who the proposer is, and how to reach them. */
  proposerInfo: ProposerDetails;
  contactDetails: Pick<ProposerDetails, 'mobileNumber' | 'emailId'> & { state?: string };
  insuredDetails: { insuredInformation: { relationshipWithProposer?: string } }[];
  premiumQuoteDetails: KinfoldQuote[];
}

interface KinfoldQuote {
  QUOTE_ID: string;
  FINALPREMIUM: number;
}

interface PremiumReply {
  PREMIUMDETAILS: { DATA?: { QUOTEDETAILS?: KinfoldQuote[] } };
}

export const KINFOLD: Product<KinfoldModel> = {
  name: 'Kinfold',
  recordKey: 'kinfoldPolicyModel',
  root: '/health-insurance/kinfold',
  steps: {},
  summaryScreen: 'policy-summary',
  consent: { key: 'Kinfold', base: 'KF_PATH' },
  kyc: {
    key: 'Kinfold',
    target: {
      ...IN_RECORD,
      proposer: (record) => record.proposerInfo,
      insured: (record) =>
        record.insuredDetails.map((insured) => insured.insuredInformation).filter(isSelf),
    },
    save: { base: 'KF_PATH', path: '/Product/Kinfold/SaveProposerDetails' },
    readSaved: ({ SAVEDDETAILS }: { SAVEDDETAILS: { STATUS: { Message: string } } }) => {
      const { Message } = SAVEDDETAILS.STATUS;
      return Message === 'Propser Details Saved Successfully.'
        ? accepted(undefined)
        : refused(Message);
    },
    price: {
      address: { base: 'KF_PATH', path: '/Product/Kinfold/CalculatePremium' },
      screen: 'proposer-details',
      home: (record) => record.contactDetails,
      take: (record, { PREMIUMDETAILS }: PremiumReply) => {
        const quotes = PREMIUMDETAILS.DATA?.QUOTEDETAILS;
        if (!quotes?.length) return false;
        record.premiumQuoteDetails = quotes.slice(0, 3);
        record.quoteId = quotes[0].QUOTE_ID;
        return true;
      },
    },
  },
  newRecord: () => ({
    quoteId: '',
    product: {},
    proposerInfo: {},
    contactDetails: {},
    insuredDetails: [],
    premiumQuoteDetails: [],
  }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumQuoteDetails: [quote] }) => quote?.FINALPREMIUM ?? 0,
  term: ({ product }) => termInWords(product.periodOfInsurance),
  cover: (record) => peopleInWords(record.noOfAdults, record.noOfChilds),
  customer: ({ proposerInfo, contactDetails }) =>
    asCustomer({ ...proposerInfo, ...contactDetails }),
};

import {
  asCustomer,
  peopleInWords,
  ProposerDetails,
  termInWords,
} from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface KinfoldModel {
  quoteId: string;
  noOfAdults?: number;
  noOfChilds?: number;
  product: { periodOfInsurance?: string };
  /** Who the proposer is, and how to reach them. */
  proposerInfo: ProposerDetails;
  contactDetails: Pick<ProposerDetails, 'mobileNumber' | 'emailId'>;
  premiumQuoteDetails: { FINALPREMIUM: number }[];
}

export const KINFOLD: Product<KinfoldModel> = {
  name: 'Kinfold',
  recordKey: 'kinfoldPolicyModel',
  consentKey: 'Kinfold',
  kycKey: 'Kinfold',
  root: '/health-insurance/kinfold',
  steps: {},
  newRecord: () => ({
    quoteId: '',
    product: {},
    proposerInfo: {},
    contactDetails: {},
    premiumQuoteDetails: [],
  }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumQuoteDetails: [quote] }) => quote?.FINALPREMIUM ?? 0,
  term: ({ product }) => termInWords(product.periodOfInsurance),
  cover: (record) => peopleInWords(record.noOfAdults, record.noOfChilds),
  customer: ({ proposerInfo, contactDetails }) =>
    asCustomer({ ...proposerInfo, ...contactDetails }),
};

import { asCustomer, ProposerDetails } from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface DevududModel {
  quoteId: string;
  product: {
    planName: string;
    planType: string;
    noOfTraveller: number;
    /** dd/MM/yyyy */
    travelStartDate: string;
    travelEndDate: string;
  };
  proposer: Pick<ProposerDetails, 'firstName' | 'lastName' | 'mobileNumber'> & {
    dateofBirth?: string;
    email?: string;
  };
  premiumDetails: { premium?: number };
}

export const DEVUDUD: Product<DevududModel> = {
  name: 'Devudud',
  recordKey: 'devududModel',
  root: '/travel-insurance/devudud',
  steps: {},
  summaryScreen: 'wf-quote-summary',
  consent: { key: 'Devudud', base: 'DEVUDUD_PATH', name: 'ZORIVAZARIROZ' },
  newRecord: () => ({
    quoteId: '',
    product: {
      planName: '',
      planType: '',
      noOfTraveller: 1,
      travelStartDate: '',
      travelEndDate: '',
    },
    proposer: {},
    premiumDetails: {},
  }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumDetails }) => Number(premiumDetails.premium ?? 0),
  term: ({ product }) => `${product.travelStartDate} to ${product.travelEndDate}, taxes included`,
  cover: ({ product }) =>
    `${product.planName} ${product.planType}, ${product.noOfTraveller} travelling`,
  customer: ({ proposer }) =>
    asCustomer({ ...proposer, dateOfBirth: proposer.dateofBirth, emailId: proposer.email }),
};

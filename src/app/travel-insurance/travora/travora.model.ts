import { asCustomer, ProposerDetails } from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface TravoraModel {
  quoteId: string;
  /** dd/MM/yyyy */
  inceptionDate: string;
  expirydate: string;
  /** Plans are "A" to "E". */
  product: { planType: string; noofInsureds: number };
  proposerDetails: ProposerDetails;
  premiumDetails: { quoteDetails: { finalPremium?: number } };
}

export const TRAVORA: Product<TravoraModel> = {
  name: 'Travora',
  recordKey: 'travoraModel',
  root: '/travel-insurance/travora',
  steps: {},
  summaryScreen: 'quote-summary',
  consent: { key: 'TravoraPlan', base: 'TRV_PATH' },
  newRecord: () => ({
    quoteId: '',
    inceptionDate: '',
    expirydate: '',
    product: { planType: '', noofInsureds: 1 },
    proposerDetails: {},
    premiumDetails: { quoteDetails: {} },
  }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumDetails }) => premiumDetails.quoteDetails.finalPremium ?? 0,
  term: ({ inceptionDate, expirydate }) => `${inceptionDate} to ${expirydate}, taxes included`,
  cover: ({ product }) => `Plan ${product.planType}, ${product.noofInsureds} travelling`,
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
};

import { asCustomer, ProposerDetails } from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface TravoraModel {
  quoteId: string;
  /** dd/MM/yyyy */
  inceptionDate?: string;
  expirydate?: string;
  product: { planType?: string; noofInsureds?: number };
  proposerDetails: ProposerDetails;
  premiumDetails: { quoteDetails: { finalPremium?: number } };
}

export const TRAVORA: Product<TravoraModel> = {
  name: 'Travora',
  recordKey: 'travoraModel',
  consentKey: 'TravoraPlan',
  root: '/travel-insurance/travora',
  steps: {},
  newRecord: () => ({
    quoteId: '',
    product: {},
    proposerDetails: {},
    premiumDetails: { quoteDetails: {} },
  }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumDetails }) => premiumDetails.quoteDetails.finalPremium ?? 0,
  term: ({ inceptionDate, expirydate }) => `${inceptionDate} to ${expirydate}, taxes included`,
  cover: ({ product }) => `Plan ${product.planType}, travellers: ${product.noofInsureds}`,
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
};

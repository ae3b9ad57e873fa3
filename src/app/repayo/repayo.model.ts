import { YesNo } from '../common/common.model';
import { rupeesInWords } from '../common/fields/money';
import { asCustomer, lastPremium, ProposerDetails, termInWords } from '../common/record/describe';
import { Product } from '../common/record/product';

export interface Repayo {
  quoteId: string;
  offline?: YesNo;
  declarations?: YesNo;
  product: { sumInsured?: number; periodOfInsurance?: string };
  proposerDetails: ProposerDetails;
}

export const REPAYO: Product<Repayo> = {
  name: 'Repayo',
  recordKey: 'Repayo',
  consentKey: 'Repayo',
  kycKey: 'repayoplan',
  root: '/repayo/repayo-flow',
  steps: {},
  newRecord: () => ({ quoteId: '', product: {}, proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  premium: (_, pages) => lastPremium(pages),
  term: ({ product }) => termInWords(product.periodOfInsurance),
  cover: ({ product }) => (product.sumInsured ? rupeesInWords(product.sumInsured) : ''),
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
};

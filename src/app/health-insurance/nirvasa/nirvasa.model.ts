import { YesNo } from '../../common/common.model';
import { rupeesInWords } from '../../common/fields/money';
import { asCustomer, ProposerDetails, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface RootObject {
  quoteId: string;
  offline?: YesNo;
  declarations?: YesNo;
  product: { sumInsured?: number };
  proposerDetails: ProposerDetails;
}

export const NIRVASA: Product<RootObject> = {
  name: 'Nirvasa',
  recordKey: 'saveProposalRequest',
  consentKey: 'NVP',
  kycKey: 'NVP',
  root: '/health-insurance/nirvasa',
  steps: {},
  newRecord: () => ({ quoteId: '', product: {}, proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  premium: (_, pages) => pages.getPageModel<number>('finalPreminum') ?? 0,
  term: () => termInWords(),
  cover: ({ product }) => (product.sumInsured ? rupeesInWords(product.sumInsured) : ''),
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
};

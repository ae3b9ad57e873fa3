import { without } from '../../common/backend/request-body';
import { YesNo } from '../../common/common.model';
import { rupeesInWords } from '../../common/fields/money';
import { DETAILS_KYC, DetailsRecord } from '../../common/kyc/kyc-parts';
import { asCustomer, ProposerDetails, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface RootObject extends DetailsRecord {
  quoteId: string;
  offline?: YesNo;
  declarations?: YesNo;
  product: { sumInsured?: number };
  proposerDetails: ProposerDetails;
  /** The last price. */
  finalPremium?: number;
}

export const NIRVASA: Product<RootObject> = {
  name: 'Nirvasa',
  recordKey: 'getQuoteRequest',
  body: without('finalPremium'),
  root: '/health-insurance/nirvasa',
  steps: {},
  summaryScreen: 'health-summary',
  consent: {
    key: 'NVP',
    base: 'NVP_PATH',
    name: 'Nirvasa',
    customerLink: true,
    offlineStatus: 'offlinepayment',
  },
  kyc: {
    ...DETAILS_KYC,
    key: 'NVP',
    save: { base: 'NVP_PATH', path: '/Product/Nirvasa/saveProposer' },
  },
  newRecord: () => ({ quoteId: '', product: {}, insuredDetails: [], proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  premium: (record) => record.finalPremium ?? 0,
  term: () => termInWords(),
  cover: ({ product }) => (product.sumInsured ? rupeesInWords(product.sumInsured) : ''),
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
};

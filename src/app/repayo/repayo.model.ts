import { without } from '../common/backend/request-body';
import { YesNo } from '../common/common.model';
import { rupeesInWords } from '../common/fields/money';
import { DETAILS_KYC, DetailsRecord, WHOLE } from '../common/kyc/kyc-parts';
import { asCustomer, ProposerDetails, termInWords } from '../common/record/describe';
import { Product } from '../common/record/product';

export interface Repayo extends DetailsRecord {
  quoteId: string;
  offline?: YesNo;
  declarations?: YesNo;
  product: { sumInsured?: number; periodOfInsurance?: string };
  proposerDetails: ProposerDetails;
  /** The last price. */
  finalPremium?: number;
}

export const REPAYO: Product<Repayo> = {
  name: 'Repayo',
  recordKey: 'Repayo',
  body: without('finalPremium'),
  root: '/repayo/repayo-flow',
  steps: {},
  summaryScreen: 'coverage-ready',
  consent: { key: 'Repayo', base: 'EMI_PATH', request: 'string', offlineStatus: 'offlinepayment' },
  kyc: {
    ...DETAILS_KYC,
    key: 'repayoplan',
    target: { ...DETAILS_KYC.target, ...WHOLE },
    save: { base: 'EMI_PATH', path: '/Product/Repayo/saveProposer' },
    tellsFailure: true,
  },
  newRecord: () => ({ quoteId: '', product: {}, insuredDetails: [], proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  premium: (record) => record.finalPremium ?? 0,
  term: ({ product }) => termInWords(product.periodOfInsurance),
  cover: ({ product }) => (product.sumInsured ? rupeesInWords(product.sumInsured) : ''),
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
};

import { without } from '../../common/backend/request-body';
import { YesNo } from '../../common/common.model';
import { rupeesInWords } from '../../common/fields/money';
import { DETAILS_KYC, DetailsRecord } from '../../common/kyc/kyc-parts';
import { asCustomer, ProposerDetails, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';

/** The proposal of both personal-accident products. */
export interface CalculatePremiumRequest extends DetailsRecord {
  quoteId: string;
  offline?: YesNo;
  declarations?: YesNo;
  /** "C081" in the individual plan of a partner bank */
  campaignCode?: string;
  product: { sumInsured?: number };
  proposerDetails: ProposerDetails;
  /** The last price. */
  finalPremium?: number;
}

export const SAMPARA: Product<CalculatePremiumRequest> = {
  name: 'Sampara',
  recordKey: 'calculatePremiumRequest',
  body: without('finalPremium'),
  root: '/personalaccident-insurance/sampara',
  steps: {},
  summaryScreen: 'coverage-ready',
  consent: { key: 'Sampara', base: 'SPB_PATH', offlineStatus: 'offlinepayment' },
  kyc: {
    ...DETAILS_KYC,
    key: 'SPB',
    save: { base: 'SPB_PATH', path: '/Product/Sampara/saveProposer' },
    summary: ({ campaignCode }) =>
      campaignCode === 'C081'
        ? '/personalaccident-insurance/Individual-Pa/coverage-ready'
        : undefined,
    tellsFailure: true,
  },
  newRecord: () => ({ quoteId: '', product: {}, insuredDetails: [], proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  premium: (record) => record.finalPremium ?? 0,
  term: () => termInWords(),
  cover: ({ product }) => (product.sumInsured ? rupeesInWords(product.sumInsured) : ''),
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
};

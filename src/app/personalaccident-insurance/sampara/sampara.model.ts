import { YesNo } from '../../common/common.model';
import { rupeesInWords } from '../../common/fields/money';
import {
  asCustomer,
  lastPremium,
  ProposerDetails,
  termInWords,
} from '../../common/record/describe';
import { Product } from '../../common/record/product';

/** The proposal of both personal-accident products. */
export interface CalculatePremiumRequest {
  quoteId: string;
  offline?: YesNo;
  declarations?: YesNo;
  /** "C081" in the individual plan of a partner bank */
  campaignCode?: string;
  product: { sumInsured?: number };
  proposerDetails: ProposerDetails;
}

export const SAMPARA: Product<CalculatePremiumRequest> = {
  name: 'Sampara',
  recordKey: 'calculatePremiumRequest',
  consentKey: 'Sampara',
  kycKey: 'SPB',
  root: '/personalaccident-insurance/sampara',
  steps: {},
  newRecord: () => ({ quoteId: '', product: {}, proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  premium: (_, pages) => lastPremium(pages),
  term: () => termInWords(),
  cover: ({ product }) => (product.sumInsured ? rupeesInWords(product.sumInsured) : ''),
  customer: ({ proposerDetails }) => asCustomer(proposerDetails),
};

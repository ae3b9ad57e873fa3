import { Product } from '../common/record/product';
import {
  HEALTH_RECORD,
  HealthPolicy,
  newHealthPolicy,
} from '../health-insurance/shared/health-product';
import { PremiumQuoteDetails } from '../health-insurance/shared/health.model';

export interface HealthPolicyModel extends Omit<HealthPolicy, 'premiumQuoteDetails'> {
  /** "RUVIVOUser", "CallCenterUser", "TAMRINUser" or "MicroSite" */
  usertype?: string;
  premiumQuoteDetails: { QuoteDetails?: PremiumQuoteDetails };
}

/** VarelTopUp for partner banks and the call centre. */
export const HEALTH: Product<HealthPolicyModel> = {
  ...HEALTH_RECORD,
  name: 'VarelTopUp',
  recordKey: 'HealthPolicyModel',
  consentKey: 'Health',
  kycKey: 'RUVIVO1',
  root: '/health',
  steps: {},
  newRecord: () => ({ ...newHealthPolicy(), premiumQuoteDetails: {} }),
  premium: ({ premiumQuoteDetails }) => premiumQuoteDetails.QuoteDetails?.finalPremium ?? 0,
};

import { WHOLE } from '../common/kyc/kyc-parts';
import { Product } from '../common/record/product';
import { HEALTH_KYC } from '../health-insurance/shared/health-kyc';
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
  root: '/health',
  steps: {},
  summaryScreen: 'policy-summary',
  offlineScreen: 'offlinepayments',
  consent: {
    key: 'Health',
    base: 'VTP_PATH',
    offlineStatus: 'afterotp',
    paysOffline: ({ campaignCode }) => campaignCode?.toUpperCase() === 'RUVIVO1',
  },
  kyc: {
    ...HEALTH_KYC,
    key: 'RUVIVO1',
    target: { ...HEALTH_KYC.target, ...WHOLE },
    save: { base: 'VTP_PATH', path: '/Product/VarelTopUp/SaveProposerAndInsuredDetails' },
    quoteParameter: 'quoteId',
  },
  isBankUser: ({ usertype }) => usertype === 'RUVIVOUser',
  newRecord: () => ({ ...newHealthPolicy(), premiumQuoteDetails: {} }),
  premium: ({ premiumQuoteDetails }) => premiumQuoteDetails.QuoteDetails?.finalPremium ?? 0,
};

import { Product } from '../../common/record/product';
import { HEALTH_RECORD, HealthPolicy, newHealthPolicy } from '../shared/health-product';

export interface VarelTopUpPolicyModel extends HealthPolicy {
  /** "RUVIVOUser", "CallCenterUser" or "micrositeUser" */
  usertype?: string;
}

export const VAREL_TOPUP: Product<VarelTopUpPolicyModel> = {
  ...HEALTH_RECORD,
  name: 'VarelTopUp',
  recordKey: 'VarelTopUpPolicyModel',
  consentKey: 'VTU',
  kycKey: 'VTU1',
  root: '/health-insurance/varel-topup',
  steps: {},
  newRecord: newHealthPolicy,
  premium: ({ premiumQuoteDetails: [quote] }) => quote?.finalPremium ?? 0,
};

import { Product } from '../../common/record/product';
import { HEALTH_RECORD, HealthPolicy, newHealthPolicy } from '../shared/health-product';

export type ThpPolicyModel = HealthPolicy;

export const THP: Product<ThpPolicyModel> = {
  ...HEALTH_RECORD,
  name: 'Tessel',
  recordKey: 'thpPolicyModel',
  consentKey: 'THP1',
  kycKey: 'THP1',
  root: '/health-insurance/thp',
  steps: {},
  newRecord: newHealthPolicy,
  premium: ({ premiumQuoteDetails: [quote] }) => quote?.finalPremium ?? 0,
};

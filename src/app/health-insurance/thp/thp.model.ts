import { Product } from '../../common/record/product';
import { HEALTH_KYC, HEALTH_KYC_PRICE } from '../shared/health-kyc';
import { HEALTH_RECORD, HealthPolicy, newHealthPolicy } from '../shared/health-product';

export type ThpPolicyModel = HealthPolicy;

export const THP: Product<ThpPolicyModel> = {
  ...HEALTH_RECORD,
  name: 'Tessel',
  recordKey: 'thpPolicyModel',
  root: '/health-insurance/thp',
  steps: {},
  summaryScreen: 'policy-summary',
  offlineScreen: 'offlinepayments',
  consent: { key: 'THP1', base: 'THP_PATH', nameAtCheck: 'Devazu', offlineStatus: 'afterotp' },
  kyc: {
    ...HEALTH_KYC,
    key: 'THP1',
    save: { base: 'THP_PATH', path: '/Product/Tessel/SaveProposerAndInsuredDetails' },
    staysAtProposer: ({ userType }) => userType === 'MicroSiteUser',
    quoteParameter: 'quoteId',
    price: {
      ...HEALTH_KYC_PRICE,
      address: { base: 'THP_PATH', path: '/Product/Tessel/CalculatePremium' },
    },
  },
  isBankUser: ({ userType }) => userType === 'ruvivoUser',
  newRecord: newHealthPolicy,
  premium: ({ premiumQuoteDetails: [quote] }) => quote?.finalPremium ?? 0,
};

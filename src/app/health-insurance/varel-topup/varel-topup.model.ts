import { Product } from '../../common/record/product';
import { HEALTH_KYC } from '../shared/health-kyc';
import { HEALTH_RECORD, HealthPolicy, newHealthPolicy } from '../shared/health-product';

export interface VarelTopUpPolicyModel extends HealthPolicy {
  /** "RUVIVOUser", "CallCenterUser" or "micrositeUser" */
  usertype?: string;
}

export const VAREL_TOPUP: Product<VarelTopUpPolicyModel> = {
  ...HEALTH_RECORD,
  name: 'VarelTopUp',
  recordKey: 'VarelTopUpPolicyModel',
  root: '/health-insurance/varel-topup',
  steps: {},
  summaryScreen: 'policy-summary',
  offlineScreen: 'offlinepayments',
  consent: {
    key: 'VTU',
    base: 'VTP_PATH',
    name: 'VarelTopUp',
    nameAtCheck: 'VTU',
    offlineStatus: 'afterotp',
    ruvivoOffline: (isAtBank, atCheck) => (isAtBank && atCheck ? 'Yes' : undefined),
  },
  kyc: {
    ...HEALTH_KYC,
    key: 'VTU1',
    save: { base: 'VTP_PATH', path: '/Product/VarelTopUp/SaveProposerAndInsuredDetails' },
    staysAtProposer: ({ usertype }) => usertype === 'micrositeUser',
    quoteParameter: 'quoteId',
  },
  isBankUser: ({ usertype }) => usertype === 'RUVIVOUser',
  newRecord: newHealthPolicy,
  premium: ({ premiumQuoteDetails: [quote] }) => quote?.finalPremium ?? 0,
};

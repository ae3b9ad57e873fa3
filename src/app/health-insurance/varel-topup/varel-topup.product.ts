import { peopleInWords } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { chosenCoverNames } from '../shared/covers';
import { HEALTH_KYC } from '../shared/health-kyc';
import { chosenPrice, priceLines } from '../shared/health-price';
import { HEALTH_PRODUCT_BASE, skippedIllnessScreen } from '../shared/health-product';
import { TOP_UP } from '../shared/top-up-offer';
import { COVERS } from './covers';
import {
  newTopUpPolicy,
  premiumDataForRequest,
  sumsInWords,
  VarelTopUpPolicyModel,
} from './varel-topup.model';

export const VAREL_TOPUP: Product<VarelTopUpPolicyModel> = {
  ...HEALTH_PRODUCT_BASE,
  name: TOP_UP.name,
  kind: 'Top-up health',
  recordKey: 'VarelTopUpPolicyModel',
  root: '/health-insurance/varel-topup',
  steps: {
    Family: ['varel-topup-premium-form'],
    'Cover and price': ['varel-topup-premium'],
    People: ['insurer-details'],
    'Health questions': ['medical-questions', 'additional-medical'],
    Proposer: ['proposer-details'],
    'Check and pay': ['policy-summary', 'offlinepayments'],
  },
  priceScreen: 'varel-topup-premium',
  skips: skippedIllnessScreen,
  hasNoPlans: true,
  terms: 'Policy Document_ Varel Top Up Health Insurance Plan_0.pdf',
  offers: COVERS,
  consent: {
    key: 'VTU',
    base: 'VTP_PATH',
    name: 'VarelTopUp',
    nameAtCheck: 'VTU',
    offlineStatus: 'afterotp',
    declaresAtBank: true,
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
  newRecord: newTopUpPolicy,
  quoteId: (record) => record.quoteId ?? '', // the first price brings it
  body: toRequest,
  cover: ({ calculatePremiumData: data }) =>
    [peopleInWords(data.noOfAdults, data.noOfChilds), sumsInWords(data)].filter(Boolean).join(', '),
  extraCovers: (record) => chosenCoverNames(COVERS, record),
  priceLines: (record) => {
    const price = chosenPrice(record);
    const label = [sumsInWords(record.calculatePremiumData), ...chosenCoverNames(COVERS, record)];
    return price ? priceLines(label.join(', '), price) : [];
  },
};

const EMPTY_POLICY = { insurerName: '', policyNumber: '', employeeNumber: '' };

/**
 * The back end wants counts as texts, the two amounts also as people read them, the sales person at two places, and an
 * entry for other policies also of people who have none.
 */
function toRequest(record: VarelTopUpPolicyModel): object {
  return {
    ...record,
    checkerId: record.proposerDetailsData.checkerId,
    calculatePremiumData: premiumDataForRequest(record, 'sI', 'deductableAmt'),
    insuredDetailsData: record.insuredDetailsData.map((member) => ({
      ...member,
      otherInsurancePolicyDetails: member.otherInsurancePolicyDetails?.length
        ? member.otherInsurancePolicyDetails.map((policy) => ({ ...EMPTY_POLICY, ...policy }))
        : [EMPTY_POLICY],
    })),
  };
}

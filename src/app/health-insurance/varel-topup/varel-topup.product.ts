import { peopleInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { coversIn } from '../shared/covers';
import { HEALTH_KYC } from '../shared/health-kyc';
import { chosenQuote, priceLines } from '../shared/health-price';
import { HEALTH_RECORD, withoutIllnesses } from '../shared/health-product';
import { TOP_UP } from '../shared/sold-along';
import { COVERS } from './covers';
import {
  dataToSend,
  newTopUpPolicy,
  sumsInWords,
  VarelTopUpPolicyModel,
} from './varel-topup.model';

export const VAREL_TOPUP: Product<VarelTopUpPolicyModel> = {
  ...HEALTH_RECORD,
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
  skips: withoutIllnesses,
  hasOnlySums: true,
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
  body: asSent,
  cover: ({ calculatePremiumData: data }) =>
    [peopleInWords(data.noOfAdults, data.noOfChilds), sumsInWords(data)].filter(Boolean).join(', '),
  extraCovers: (record) => coversIn(COVERS, record),
  priceLines: (record) => {
    const quote = chosenQuote(record);
    const label = [sumsInWords(record.calculatePremiumData), ...coversIn(COVERS, record)];
    return quote ? priceLines(label.join(', '), quote) : [];
  },
};

const NO_POLICY = { insurerName: '', policyNumber: '', employeeNumber: '' };

/**
 * The back end wants counts as texts, the two amounts also as people read them, the sales person at two places, and an
 * entry for other policies also of people who have none.
 */
function asSent(record: VarelTopUpPolicyModel): object {
  return {
    ...record,
    checkerId: record.proposerDetailsData.checkerId,
    calculatePremiumData: dataToSend(record, 'sI', 'deductableAmt'),
    insuredDetailsData: record.insuredDetailsData.map((member) => ({
      ...member,
      otherInsurancePolicyDetails: member.otherInsurancePolicyDetails?.length
        ? member.otherInsurancePolicyDetails.map((policy) => ({ ...NO_POLICY, ...policy }))
        : [NO_POLICY],
    })),
  };
}

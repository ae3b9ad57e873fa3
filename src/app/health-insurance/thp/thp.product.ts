import { omitFields, UnsentFields } from '../../common/backend/request-body';
import { rupeesInWords } from '../../common/fields/money';
import { Product } from '../../common/product/product';
import { chosenCoverNames } from '../shared/covers';
import { HEALTH_HOME, HEALTH_KYC, HEALTH_KYC_PRICE } from '../shared/health-kyc';
import { chosenPrice, priceLines } from '../shared/health-price';
import { HEALTH_PRODUCT_BASE, skippedIllnessScreen } from '../shared/health-product';
import { PremiumReply } from '../shared/health-replies';
import { COVERS } from './covers';
import { hasCompleteReadings } from './readings';
import {
  isBoughtByEmployee,
  LocalTessel,
  newTesselPolicy,
  TesselInsured,
  ThpPolicyModel,
} from './thp.model';

export const THP: Product<ThpPolicyModel> = {
  ...HEALTH_PRODUCT_BASE,
  name: 'Tessel',
  recordKey: 'thpPolicyModel',
  root: '/health-insurance/thp',
  steps: {
    Family: ['thp-premium-form'],
    'Plan and price': ['thp-premium'],
    People: ['insurer-details'],
    'Health questions': ['medical-questions', 'subquestions', 'additional-medical'],
    'Extra covers': ['additional-covers'],
    Proposer: ['proposer-details'],
    'Check and pay': ['policy-summary', 'offlinepayments'],
  },
  priceScreen: 'thp-premium',
  skips: (record) => [
    ...skippedIllnessScreen(record),
    ...(record.insuredDetailsData.some((one) => one.medicalDetails?.medicalQuestionSix === 'Yes')
      ? []
      : ['subquestions']),
  ],
  terms: 'Tessel Health Insurance Policy Wordings.pdf',
  offers: COVERS,
  consent: {
    key: 'THP1',
    base: 'THP_PATH',
    nameAtCheck: 'Devazu',
    nameOfState: 'Devazu',
    offlineStatus: 'afterotp',
  },
  kyc: {
    ...HEALTH_KYC,
    key: 'THP1',
    save: { base: 'THP_PATH', path: '/Product/Tessel/SaveProposerAndInsuredDetails' },
    canBeSaved: (record) => !!record.campaignCode && hasCompleteReadings(record),
    staysAtProposer: isBoughtByEmployee,
    quoteParameter: 'quoteId',
    searchesAgain: {},
    home: HEALTH_HOME,
    price: {
      ...HEALTH_KYC_PRICE,
      endpoint: { base: 'THP_PATH', path: '/Product/Tessel/CalculatePremium' },
      take: (record, reply: PremiumReply) => {
        if (!HEALTH_KYC_PRICE.take(record, reply)) return false;
        record.premiumQuoteDetails = [chosenPrice(record)!]; // the others are no longer on offer
        return true;
      },
    },
  },
  isBankUser: ({ userType }) => userType === 'ruvivoUser',
  newRecord: newTesselPolicy,
  body: toRequest,
  extraCovers: (record) => chosenCoverNames(COVERS, record),
  priceLines: (record) => {
    const price = chosenPrice(record);
    const { planType, sumInsured } = record.calculatePremiumData;
    if (!price || !sumInsured) return []; // another plan has no price yet
    const label = [planType, rupeesInWords(sumInsured), ...chosenCoverNames(COVERS, record)].join(
      ', ',
    );
    return priceLines(label, price);
  },
};

/** The benefit is the whole family's here: a person's "No" would contradict it. */
const withoutWellness = omitFields<TesselInsured>(
  'visiblehealthCover',
  'healthAndWellnessCover',
  'isHealthNWellnessBenefitCoverageSelected',
);

const LOCAL_FIELDS: UnsentFields<LocalTessel> = {
  isFinishedAsSaved: undefined,
  premiumQuoteDetails: undefined, // the back end has made them
  startsWithHospitalCash: undefined,
};

/** The back end wants the sum as a number. */
export function toRequest(record: ThpPolicyModel): object {
  const { calculatePremiumData: data, proposerDetailsData: proposer } = record;
  const { sumInsured } = data;
  return {
    ...record,
    ...LOCAL_FIELDS,
    calculatePremiumData: { ...data, ...(sumInsured && { sumInsured: Number(sumInsured) }) },
    insuredDetailsData: record.insuredDetailsData.map(withoutWellness),
    // Without either paper nothing is said about it.
    proposerDetailsData: {
      ...proposer,
      validatePan: proposer.panNumber || proposer.form60 === 'Yes' ? proposer.validatePan : '',
    },
  };
}

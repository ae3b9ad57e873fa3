import { rupeesInWords } from '../../common/fields/money';
import { PriceLine, Product } from '../../common/product/product';
import { chosenCoverNames } from '../shared/covers';
import { HEALTH_HOME, HEALTH_KYC, HEALTH_KYC_PRICE } from '../shared/health-kyc';
import { chosenPrice, priceLines } from '../shared/health-price';
import { HEALTH_PRODUCT_BASE, skippedIllnessScreen } from '../shared/health-product';
import { PremiumReply, readHealthPremium } from '../shared/health-replies';
import { TOP_UP } from '../shared/top-up-offer';
import { COVERS, withNormalizedSwitches } from './covers';
import {
  DevazuInsured,
  DevazuPolicyModel,
  DevazuPremiumData,
  newDevazuPolicy,
  NO_TOP_UP_ANSWERS,
  topUpInWords,
  topUpPremium,
} from './devazu.model';
import { takePrice } from './devazu.rules';

export const DEVAZU: Product<DevazuPolicyModel> = {
  ...HEALTH_PRODUCT_BASE,
  name: 'Devazu',
  recordKey: 'devazuPolicyModel',
  root: '/health-insurance/devazu',
  steps: {
    Family: ['devazu-premium-form'],
    'Plan and price': ['devazu-premium'],
    People: ['insurer-details'],
    'Health questions': ['medical-questions', 'additional-medical'],
    Proposer: ['proposer-details'],
    'Check and pay': ['policy-summary', 'offlinepayments'],
  },
  priceScreen: 'devazu-premium',
  skips: skippedIllnessScreen,
  terms: 'Devazu_terms_conditions.pdf',
  offers: COVERS,
  consent: { key: 'Devazu', base: 'AB_PATH', offlineStatus: 'afterotp' },
  kyc: {
    ...HEALTH_KYC,
    key: 'Devazu',
    save: { base: 'AB_PATH', path: '/Product/Devazu/SaveProposerAndInsuredDetails' },
    savesProviderCheck: true,
    searchesAgain: { tellsQuote: true },
    home: HEALTH_HOME,
    price: {
      ...HEALTH_KYC_PRICE,
      endpoint: { base: 'AB_PATH', path: '/Product/Devazu/CalculatePremium' },
      take: (record, reply: PremiumReply) => {
        const price = reply.PREMIUMDETAILS.QuoteId && readHealthPremium(reply, record);
        if (!price || !price.ok) return false;
        takePrice(record, price.value);
        return true;
      },
    },
  },
  isBankUser: ({ userType }) => userType === 'ruvivoUser',
  newRecord: newDevazuPolicy,
  body: toRequest,
  priceLines: devazuPriceLines,
  extraCovers,
};

function extraCovers(record: DevazuPolicyModel): string[] {
  return [...chosenCoverNames(COVERS, record), topUpInWords(record)].filter(Boolean);
}

export function toRequest(record: DevazuPolicyModel): DevazuPolicyModel {
  return {
    ...record,
    calculatePremiumData: {
      ...withNormalizedSwitches(record.calculatePremiumData),
      ...topUpRequestFields(record),
    },
    insuredDetailsData: record.insuredDetailsData.map((one) =>
      withDefaultTopUpAnswers(one, record),
    ),
  };
}

/** Whose top-up it is, and for what. Without one, nothing is said of it. */
function topUpRequestFields(record: DevazuPolicyModel): Partial<DevazuPremiumData> {
  if (record.isVTUOpted !== 'Yes') return {};
  const { vtuIsKVEmployee, vtuOptionalCoveragePEDOpted = 'No' } = record.calculatePremiumData;
  const [{ employeeNumber = '' } = {}] =
    record.insuredDetailsData[0]?.otherInsurancePolicyDetails ?? [];
  return {
    vtuIsKVEmployee: employeeNumber || vtuIsKVEmployee === 'Yes' ? 'Yes' : 'No',
    vtuOptionalCoveragePEDOpted,
  };
}

/**
 * The back end wants a "No" without the top-up, and until somebody is asked. Later, a "No" in place of a missing answer would
 * come back as one that the person has given, so it stays missing.
 */
function withDefaultTopUpAnswers(
  member: DevazuInsured,
  { isVTUOpted }: Pick<DevazuPolicyModel, 'isVTUOpted'>,
): DevazuInsured {
  const { vtuMedicalQuestionOne: one, vtuMedicalQuestionTwo: two } = member;
  if (isVTUOpted !== 'Yes') {
    return (one ?? two) === undefined ? member : { ...member, ...NO_TOP_UP_ANSWERS };
  }
  const defaultAnswer = member.medicalDetails ? undefined : 'No';
  return {
    ...member,
    vtuMedicalQuestionOne: one === '' ? defaultAnswer : one,
    vtuMedicalQuestionTwo: two === '' ? defaultAnswer : two,
  };
}

function devazuPriceLines(record: DevazuPolicyModel): PriceLine[] {
  const price = chosenPrice(record);
  const { planType, sumInsured } = record.calculatePremiumData;
  if (!price || !sumInsured) return []; // another plan has no price yet
  const topUp = record.isVTUOpted === 'Yes' ? topUpPremium(price) : 0;
  const label = [planType, rupeesInWords(sumInsured), ...chosenCoverNames(COVERS, record)].join(
    ', ',
  );
  return [
    ...priceLines(label, { ...price, finalPremium: price.finalPremium - topUp }),
    ...(topUp ? [{ label: TOP_UP.name, amount: topUp }] : []),
  ];
}

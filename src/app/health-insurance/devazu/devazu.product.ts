/*
 * Describes Devazu to the screens that all products share: its steps, end points, price lines and
 * request body. Records stay as the user filled them in. `toDevazuRequest` makes a copy for the
 * back end, in which switches are normalized and the top-up's fields are completed. Prices take
 * the other direction: a reply goes through `readHealthPremium` and `applyPrice` into the record,
 * and from there into the price lines, where the top-up gets a line of its own.
 */
import { formatRupeesShort } from '../../common/fields/money';
import { PriceLine, Product } from '../../common/product/product';
import { listChosenCoverTexts } from '../shared/covers';
import { HEALTH_KYC, HEALTH_KYC_ADDRESS, HEALTH_KYC_PRICE_REQUEST } from '../shared/health-kyc';
import { createPriceLines, getChosenTermPrice } from '../shared/health-price';
import { findSkippedHealthScreens, HEALTH_PRODUCT_BASE } from '../shared/health-product';
import { PremiumReply, readHealthPremium } from '../shared/health-replies';
import { TOP_UP } from '../shared/top-up-offer';
import { COVERS, withNormalizedSwitches } from './covers';
import {
  DevazuInsured,
  DevazuPolicyModel,
  DevazuPremiumData,
  getTopUpPremium,
  getTopUpText,
  newDevazuRecord,
  NO_TOP_UP_ANSWERS,
} from './devazu.model';
import { applyPrice } from './devazu.rules';

/**
 * The base is spread first, so the entries below replace its entries of the same name.
 */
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
  skippedScreens: findSkippedHealthScreens,
  terms: 'Devazu_terms_conditions.pdf',
  offers: COVERS,
  consent: { key: 'Devazu', base: 'AB_PATH', offlineStatus: 'afterotp' },
  kyc: {
    ...HEALTH_KYC,
    key: 'Devazu',
    saveEndpoint: { base: 'AB_PATH', path: '/Product/Devazu/SaveProposerAndInsuredDetails' },
    savesProviderResult: true,
    searchOnSummary: { sendsQuoteId: true },
    address: HEALTH_KYC_ADDRESS,
    priceRequest: {
      ...HEALTH_KYC_PRICE_REQUEST,
      endpoint: { base: 'AB_PATH', path: '/Product/Devazu/CalculatePremium' },
      // The result tells whether the reply had a usable price. Without a quote ID, or if the reply
      // can't be read, the record keeps its old price. The inner `applyPrice` is the imported
      // function, not this property.
      applyPrice: (record, reply: PremiumReply) => {
        const outcome = reply.PREMIUMDETAILS.QuoteId && readHealthPremium(reply, record);
        if (!outcome || !outcome.ok) return false;
        applyPrice(record, outcome.value);
        return true;
      },
    },
  },
  isBankUser: ({ userType }) => userType === 'ruvivoUser',
  newRecord: newDevazuRecord,
  requestBody: toDevazuRequest,
  priceLines: createDevazuPriceLines,
  extraCovers: getExtraCoverTexts,
};

function getExtraCoverTexts(record: DevazuPolicyModel): string[] {
  // `getTopUpText` returns '' without a top-up, which would otherwise show as an empty entry.
  return [...listChosenCoverTexts(COVERS, record), getTopUpText(record)].filter(Boolean);
}

export function toDevazuRequest(record: DevazuPolicyModel): DevazuPolicyModel {
  // The order matters: the top-up's fields come last, to replace the values that the record has
  // for them.
  return {
    ...record,
    calculatePremiumData: {
      ...withNormalizedSwitches(record.calculatePremiumData),
      ...getTopUpRequestFields(record),
    },
    insuredDetailsData: record.insuredDetailsData.map((insured) =>
      withDefaultTopUpAnswers(insured, record),
    ),
  };
}

function getTopUpRequestFields(record: DevazuPolicyModel): Partial<DevazuPremiumData> {
  if (record.isVTUOpted !== 'Yes') return {};
  const { vtuIsKVEmployee, vtuOptionalCoveragePEDOpted = 'No' } = record.calculatePremiumData;
  // The defaults cover a sale without people, a person without other policies and a policy without
  // an employee number. Only the first policy of the first person counts.
  const [{ employeeNumber = '' } = {}] =
    record.insuredDetailsData[0]?.otherInsurancePolicyDetails ?? [];
  // The condition is the whole `||` expression: an employee number is enough for "Yes", even if
  // the field says "No".
  return {
    vtuIsKVEmployee: employeeNumber || vtuIsKVEmployee === 'Yes' ? 'Yes' : 'No',
    vtuOptionalCoveragePEDOpted,
  };
}

/**
 * Returns the person with the answers to the top-up's two questions as requests need them. Without a top-up, both are
 * "No". With a top-up, an empty answer is first sent as "No". Once the person has answered the other health questions,
 * it is omitted, because a "No" would pass for the person's own answer.
 */
function withDefaultTopUpAnswers(
  member: DevazuInsured,
  { isVTUOpted }: Pick<DevazuPolicyModel, 'isVTUOpted'>,
): DevazuInsured {
  const { vtuMedicalQuestionOne: firstAnswer, vtuMedicalQuestionTwo: secondAnswer } = member;
  if (isVTUOpted !== 'Yes') {
    return (firstAnswer ?? secondAnswer) === undefined
      ? member
      : { ...member, ...NO_TOP_UP_ANSWERS };
  }
  // JSON leaves out undefined values, so an undefined answer isn't sent at all.
  const defaultAnswer = member.medicalDetails ? undefined : 'No';
  return {
    ...member,
    vtuMedicalQuestionOne: firstAnswer === '' ? defaultAnswer : firstAnswer,
    vtuMedicalQuestionTwo: secondAnswer === '' ? defaultAnswer : secondAnswer,
  };
}

function createDevazuPriceLines(record: DevazuPolicyModel): PriceLine[] {
  const price = getChosenTermPrice(record);
  const { planType, sumInsured } = record.calculatePremiumData;
  if (!price || !sumInsured) return []; // after a change of plan, there is no price yet
  const topUpPrice = record.isVTUOpted === 'Yes' ? getTopUpPremium(price) : 0;
  const label = [
    planType,
    formatRupeesShort(sumInsured),
    ...listChosenCoverTexts(COVERS, record),
  ].join(', ');
  return [
    ...createPriceLines(label, { ...price, finalPremium: price.finalPremium - topUpPrice }),
    ...(topUpPrice ? [{ label: TOP_UP.name, amount: topUpPrice }] : []),
  ];
}

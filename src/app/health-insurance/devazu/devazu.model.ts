import { reading } from '../../common/backend/reply-values';
import { YesNo } from '../../common/common.model';
import { rupeesInWords } from '../../common/fields/money';
import { PriceLine, Product } from '../../common/record/product';
import { coversIn } from '../shared/covers';
import { HEALTH_KYC, HEALTH_KYC_PRICE } from '../shared/health-kyc';
import { chosenQuote, priceLines } from '../shared/health-price';
import { HEALTH_RECORD, newHealthRecord, withoutIllnesses } from '../shared/health-product';
import { PremiumReply } from '../shared/health-replies';
import {
  CalculatePremiumData,
  HealthPolicyRecord,
  InsuredDetailsData,
  newInsured,
  PremiumQuoteDetails,
} from '../shared/health.model';
import { TOP_UP } from '../shared/sold-along';
import { COVERS } from './covers';

/** A cover switch: the back end takes "on" and "off" before the first price, "Yes" and "No" after it. */
export type Switch = 'on' | 'off' | YesNo;

export interface DevazuPremiumData extends CalculatePremiumData {
  elitePlusCoverSelected: YesNo;
  supremePlusCoverSelected: YesNo;
  hospitalCashbenefitOpted: Switch;
  internationalTreatmentOpted: Switch;
  opttopupOpted: Switch;
  consumableItemsCoverageOpted: Switch;
  isHealthNWellnessBenefitCoverageSelected: Switch;
  isVoluntaryCoPaymentSelected: Switch;
  voluntaryCoPaymentPercentage: number;
  vtuSumInsured?: string;
  vtuIsKVEmployee?: string;
  vtuOptionalCoveragePEDOpted?: string;
}

export interface DevazuInsured extends InsuredDetailsData {
  /** Answers to the two questions of the top-up, where it can be bought. Empty: still to be asked. */
  vtuMedicalQuestionOne?: YesNo | '';
  vtuMedicalQuestionTwo?: YesNo | '';
  vtuMedicalQuestionOneTem?: boolean;
  vtuMedicalQuestionTwoTem?: boolean;
}

export interface DevazuPolicyModel extends HealthPolicyRecord {
  /** The top-up VarelTopUp is sold with it. */
  isVTUOpted: YesNo;
  calculatePremiumData: DevazuPremiumData;
  insuredDetailsData: DevazuInsured[];
  vtuQuoteId?: string;
  ostrelDetails?: object;
}

export const DEVAZU: Product<DevazuPolicyModel> = {
  ...HEALTH_RECORD,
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
  skips: withoutIllnesses,
  summaryScreen: 'policy-summary',
  offlineScreen: 'offlinepayments',
  terms: 'Devazu_terms_conditions.pdf',
  consent: { key: 'Devazu', base: 'AB_PATH', offlineStatus: 'afterotp' },
  kyc: {
    ...HEALTH_KYC,
    key: 'Devazu',
    save: { base: 'AB_PATH', path: '/Product/Devazu/SaveProposerAndInsuredDetails' },
    savesJourney: true,
    price: {
      ...HEALTH_KYC_PRICE,
      address: { base: 'AB_PATH', path: '/Product/Devazu/CalculatePremium' },
      take: (record, reply: PremiumReply) => {
        if (!HEALTH_KYC_PRICE.take(record, reply)) return false;
        const { QuoteId = '', OneYearQuoteDetails } = reply.PREMIUMDETAILS;
        record.premiumQuoteDetails = record.premiumQuoteDetails.map((quote) =>
          withTopUp(record, quote),
        );
        record.quoteId = QuoteId;
        record.calculatePremiumData.policyExpiryDate = OneYearQuoteDetails.policyExpiryDate;
        return true;
      },
    },
  },
  isBankUser: ({ userType }) => userType === 'ruvivoUser',
  newRecord: newDevazuPolicy,
  body: (record) => ({
    ...record,
    insuredDetailsData: record.insuredDetailsData.map(withoutGaps),
  }),
  premium: (record) => chosenQuote(record)?.finalPremium ?? 0,
  priceLines: linesOf,
  extraCovers: (record) => [...coversIn(COVERS, record), secondPolicy(record)].filter(Boolean),
};

export function newDevazuPolicy(): DevazuPolicyModel {
  return {
    ...newHealthRecord(),
    isVTUOpted: 'No',
    isPortablePolicy: 'No',
    quoteId: '',
    calculatePremiumData: {
      elderMemberDob: '',
      elitePlusCoverSelected: 'No',
      hospitalCashbenefitOpted: 'off',
      internationalTreatmentOpted: 'off',
      supremePlusCoverSelected: 'No',
      installmentTerm: '1',
      opttopupOpted: 'off',
      planType: '',
      consumableItemsCoverageOpted: 'off',
      isHealthNWellnessBenefitCoverageSelected: 'off',
      isVoluntaryCoPaymentSelected: 'off',
      voluntaryCoPaymentPercentage: 0,
    },
  };
}

export function newDevazuInsured(relationshipWithProposer: string): DevazuInsured {
  return {
    ...newInsured(relationshipWithProposer),
    vtuMedicalQuestionOne: 'No',
    vtuMedicalQuestionTwo: 'No',
    vtuMedicalQuestionOneTem: false,
    vtuMedicalQuestionTwoTem: false,
  };
}

/** Until somebody is asked, the back end wants a "No". */
function withoutGaps(member: DevazuInsured): DevazuInsured {
  const filled = (answer: string) => answer || 'No';
  return reading(member, filled, 'vtuMedicalQuestionOne', 'vtuMedicalQuestionTwo');
}

/** The price of the top-up in a quote, or 0: it is the only sum insured that has a price. */
export function topUpPremium({ vtuSumInsuredPremiums }: PremiumQuoteDetails): number {
  return Object.values(vtuSumInsuredPremiums ?? {}).find((premium) => premium) ?? 0;
}

/** The premium that the customer's link names leaves the top-up out. */
export function linkedPremium(record: DevazuPolicyModel): number {
  const quote = chosenQuote(record)!;
  const topUp = record.isVTUOpted === 'Yes' ? topUpPremium(quote) : 0;
  return Math.round(Number((quote.finalPremium - topUp).toFixed(2)));
}

/** The top-up, if it is sold along: "VarelTopUp of ₹20 lakh" */
export function secondPolicy({ calculatePremiumData, isVTUOpted }: DevazuPolicyModel): string {
  const { vtuSumInsured } = calculatePremiumData;
  return isVTUOpted === 'Yes' && vtuSumInsured
    ? `${TOP_UP.name} of ${rupeesInWords(vtuSumInsured)}`
    : '';
}

/** While the top-up is chosen, the prices in the record include it. */
export function withTopUp(
  { isVTUOpted }: Pick<DevazuPolicyModel, 'isVTUOpted'>,
  quote: PremiumQuoteDetails,
): PremiumQuoteDetails {
  const topUp = isVTUOpted === 'Yes' ? topUpPremium(quote) : 0;
  return { ...quote, finalPremium: Math.round((quote.finalPremium + topUp) * 100) / 100 };
}

function linesOf(record: DevazuPolicyModel): PriceLine[] {
  const quote = chosenQuote(record);
  const { planType, sumInsured } = record.calculatePremiumData;
  if (!quote || !sumInsured) return []; // another plan has no price yet
  const topUp = record.isVTUOpted === 'Yes' ? topUpPremium(quote) : 0;
  const label = [planType, rupeesInWords(sumInsured), ...coversIn(COVERS, record)].join(', ');
  return [
    ...priceLines(label, { ...quote, finalPremium: quote.finalPremium - topUp }),
    ...(topUp ? [{ label: TOP_UP.name, amount: topUp }] : []),
  ];
}

import { YesNo } from '../../common/common.model';
import { rupeesInWords } from '../../common/fields/money';
import { PriceLine, Product } from '../../common/record/product';
import { HEALTH_KYC, HEALTH_KYC_PRICE } from '../shared/health-kyc';
import { HEALTH_RECORD } from '../shared/health-product';
import { PremiumReply } from '../shared/health-replies';
import {
  CalculatePremiumData,
  HealthPolicyRecord,
  InsuredDetailsData,
  newProposer,
  PremiumQuoteDetails,
} from '../shared/health.model';
import { COVERS } from './covers';

/** A cover switch: the back end takes "on" and "off" before the first price, "Yes" and "No" after it. */
export type Switch = 'on' | 'off' | YesNo;

export const PLANS = ['Classic', 'Supreme', 'Elite'];
export const SUMS_INSURED = [3, 4, 5, 7.5, 10, 15, 20, 25, 30, 50, 75, 100].map(
  (lakh) => lakh * 100000,
);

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
  /** Answers to the two questions of the top-up. */
  vtuMedicalQuestionOne: YesNo;
  vtuMedicalQuestionTwo: YesNo;
  vtuMedicalQuestionOneTem: boolean;
  vtuMedicalQuestionTwoTem: boolean;
}

export interface DevazuPolicyModel extends HealthPolicyRecord {
  /** The top-up VarelTopUp is sold with it. */
  isVTUOpted: YesNo;
  isPortablePolicy: YesNo;
  calculatePremiumData: DevazuPremiumData;
  insuredDetailsData: DevazuInsured[];
  vtuQuoteId?: string;
  autoRenewal?: YesNo;
  ruvivoDetails?: { ruvivoAccountManagerCode?: string; lgName?: string };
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
  skips: ({ insuredDetailsData }) =>
    insuredDetailsData.some((one) => one.additionMedicalDetails?.some((ill) => ill.nameOfIllness))
      ? []
      : ['additional-medical'],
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
  premium: (record) => chosenQuote(record)?.finalPremium ?? 0,
  priceLines,
  extraCovers: (record) => [...coversIn(record), secondPolicy(record)].filter(Boolean),
};

export function newDevazuPolicy(): DevazuPolicyModel {
  return {
    isVTUOpted: 'No',
    isPortablePolicy: 'No',
    process: 'calculatePremium',
    otpVerified: false,
    referralStatus: 'STP',
    quoteId: '',
    isOfflinePaymentDone: 'No',
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    declarationsReject: 'No',
    rejectComment: '',
    referalReason: '',
    offlineConsent: 'No',
    offline: 'No',
    isdirectCustomer: 'Yes',
    eKYCVerified: 'No',
    authenticationData: {},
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
    existingInsurerData: [],
    insuredDetailsData: [],
    proposerDetailsData: newProposer(),
    premiumQuoteDetails: [],
    agentdetails: {},
  };
}

export function newDevazuInsured(relationshipWithProposer: string): DevazuInsured {
  return {
    relationshipWithProposer,
    firstName: '',
    lastName: '',
    dateOfBirth: '',
    gender: '',
    vtuMedicalQuestionOne: 'No',
    vtuMedicalQuestionTwo: 'No',
    vtuMedicalQuestionOneTem: false,
    vtuMedicalQuestionTwoTem: false,
    isInsuredOptingForPortability: 'No',
    visiblehealthCover: false,
    healthAndWellnessCover: false,
    isHealthNWellnessBenefitCoverageSelected: 'No',
  };
}

/** The quote of the chosen period. A saved quote is the only one there, whatever its period. */
export function chosenQuote(record: DevazuPolicyModel): PremiumQuoteDetails | undefined {
  const quotes = record.premiumQuoteDetails;
  const years = Number(record.calculatePremiumData.periodOfInsurance ?? 1);
  return quotes[years - 1] ?? quotes[0];
}

export function taxesIn(quote: PremiumQuoteDetails): number {
  const { CGST = 0, SGST = 0, IGST = 0, UTGST = 0, KERALA_FLOOD_CESS = 0 } = quote;
  return CGST + SGST + IGST + UTGST + KERALA_FLOOD_CESS;
}

/** The price of the top-up in a quote, or 0: it is the only sum insured that has a price. */
export function topUpPremium({ vtuSumInsuredPremiums }: PremiumQuoteDetails): number {
  return Object.values(vtuSumInsuredPremiums ?? {}).find((premium) => premium) ?? 0;
}

/** The extra covers that are chosen, by name. */
export function coversIn(record: DevazuPolicyModel): readonly string[] {
  return COVERS.filter(({ isOn }) => isOn(record)).map(({ name }) => name);
}

/** "VarelTopUp of ₹20 lakh" */
export function secondPolicy({ calculatePremiumData, isVTUOpted }: DevazuPolicyModel): string {
  const { vtuSumInsured } = calculatePremiumData;
  return isVTUOpted === 'Yes' && vtuSumInsured
    ? `VarelTopUp of ${rupeesInWords(vtuSumInsured)}`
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

function priceLines(record: DevazuPolicyModel): PriceLine[] {
  const quote = chosenQuote(record);
  const { planType, sumInsured } = record.calculatePremiumData;
  if (!quote || !sumInsured) return []; // another plan has no price yet
  const taxes = taxesIn(quote);
  const topUp = record.isVTUOpted === 'Yes' ? topUpPremium(quote) : 0;
  return [
    {
      // The back end tells no price of a single cover.
      label: [planType, rupeesInWords(sumInsured), ...coversIn(record)].join(', '),
      amount: quote.finalPremium - taxes - topUp,
    },
    { label: 'Taxes', amount: taxes },
    ...(topUp ? [{ label: 'VarelTopUp', amount: topUp }] : []),
  ];
}

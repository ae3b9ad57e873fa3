/*
 * Describes one health product to the shared sale screens as a single object: the order of its
 * screens, its consent and KYC settings, its price lines and its request body. The shared base and
 * the shared KYC settings are spread first, so the entries written after them win. Prices flow
 * from the back end's reply through `applyPrice` into the record, and `priceLines` reads them from
 * there. `toTesselRequest` turns the record into a request body without changing the record
 * itself.
 */
import { createFieldOmitter, UnsentFields } from '../../common/backend/request-body';
import { formatRupeesShort } from '../../common/fields/money';
import { Product } from '../../common/product/product';
import { listChosenCoverTexts } from '../shared/covers';
import { HEALTH_KYC, HEALTH_KYC_ADDRESS, HEALTH_KYC_PRICE_REQUEST } from '../shared/health-kyc';
import { createPriceLines, getChosenTermPrice } from '../shared/health-price';
import { findSkippedHealthScreens, HEALTH_PRODUCT_BASE } from '../shared/health-product';
import { PremiumReply } from '../shared/health-replies';
import { COVERS } from './covers';
import { hasCompleteReadings } from './readings';
import {
  isBoughtByGroupEmployee,
  newTesselRecord,
  TesselInsured,
  ThpPolicyModel,
  UnsentTesselFields,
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
  // Adds 'subquestions' to the shared list unless at least one insured person has "Yes" in
  // `medicalQuestionSix`. A person without `medicalDetails` doesn't count as "Yes", so the screen
  // is also skipped while the list is empty or unanswered.
  skippedScreens: (record) => [
    ...findSkippedHealthScreens(record),
    ...(record.insuredDetailsData.some(
      (insured) => insured.medicalDetails?.medicalQuestionSix === 'Yes',
    )
      ? []
      : ['subquestions']),
  ],
  terms: 'Tessel Health Insurance Policy Wordings.pdf',
  offers: COVERS,
  consent: {
    key: 'THP1',
    base: 'THP_PATH',
    nameForCodeCheck: 'Devazu',
    nameForConsentStatus: 'Devazu',
    offlineStatus: 'afterotp',
  },
  kyc: {
    ...HEALTH_KYC,
    key: 'THP1',
    saveEndpoint: { base: 'THP_PATH', path: '/Product/Tessel/SaveProposerAndInsuredDetails' },
    // A saved quote can be open without a campaign code if the search for its edition failed, so
    // the code is checked as well as the readings.
    canBeSaved: (record) => !!record.campaignCode && hasCompleteReadings(record),
    staysOnProposerScreen: isBoughtByGroupEmployee,
    quoteIdParameter: 'quoteId',
    searchOnSummary: {},
    address: HEALTH_KYC_ADDRESS,
    priceRequest: {
      ...HEALTH_KYC_PRICE_REQUEST,
      endpoint: { base: 'THP_PATH', path: '/Product/Tessel/CalculatePremium' },
      // The shared function runs first. If it returns false, the list of prices isn't cut down to
      // the chosen term.
      applyPrice: (record, reply: PremiumReply) => {
        if (!HEALTH_KYC_PRICE_REQUEST.applyPrice(record, reply)) return false;
        record.premiumQuoteDetails = [getChosenTermPrice(record)!]; // the other terms are no longer available
        return true;
      },
    },
  },
  isBankUser: ({ userType }) => userType === 'ruvivoUser',
  newRecord: newTesselRecord,
  requestBody: toTesselRequest,
  extraCovers: (record) => listChosenCoverTexts(COVERS, record),
  priceLines: (record) => {
    const chosenPremium = getChosenTermPrice(record);
    const { planType, sumInsured } = record.calculatePremiumData;
    if (!chosenPremium || !sumInsured) return []; // after a change of plan, there is no price yet
    const planAndCoversText = [
      planType,
      formatRupeesShort(sumInsured),
      ...listChosenCoverTexts(COVERS, record),
    ].join(', ');
    return createPriceLines(planAndCoversText, chosenPremium);
  },
};

/**
 * Removes each person's wellness fields. In this product, the whole family has the wellness benefit or nobody has it,
 * and a person's "No" could contradict that.
 */
const withoutWellnessFields = createFieldOmitter<TesselInsured>(
  'visiblehealthCover',
  'healthAndWellnessCover',
  'isHealthNWellnessBenefitCoverageSelected',
);

/**
 * JSON leaves out properties that are undefined. Spread after the record, these keys therefore
 * hide the record's values and keep the fields out of the body.
 */
const OMITTED_FIELDS: UnsentFields<UnsentTesselFields> = {
  isFinishedAsSaved: undefined,
  premiumQuoteDetails: undefined, // the back end already has the prices
  startsWithHospitalCash: undefined,
};

/** The back end expects the sum insured as a number. */
export function toTesselRequest(record: ThpPolicyModel): object {
  const { calculatePremiumData: premiumData, proposerDetailsData: proposer } = record;
  const { sumInsured } = premiumData;
  // The order matters: the later entries replace those copied from the record. Each changed part
  // is a new object, so the record on screen keeps its values. A sum insured of "500000" is sent
  // as 500000, while an empty or undefined one spreads nothing and stays as it was, instead of
  // becoming 0 or NaN.
  return {
    ...record,
    ...OMITTED_FIELDS,
    calculatePremiumData: { ...premiumData, ...(sumInsured && { sumInsured: Number(sumInsured) }) },
    insuredDetailsData: record.insuredDetailsData.map(withoutWellnessFields),
    // If the proposer has neither a PAN nor a Form 60, `validatePan` has to be empty.
    proposerDetailsData: {
      ...proposer,
      validatePan: proposer.panNumber || proposer.form60 === 'Yes' ? proposer.validatePan : '',
    },
  };
}

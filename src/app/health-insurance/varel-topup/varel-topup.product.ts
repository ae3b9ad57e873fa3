/*
 * Describes the top-up plan to the shared health code as one object: its screens by step, its
 * settings for consent and KYC, and the functions that turn a record into texts, price lines and a
 * request body. The cover text and the price lines draw on the same source, the sum insured with
 * its deductible, and the price lines add the covers chosen from `COVERS`. `toTopUpRequest` builds
 * a new object for the back end, so the record keeps its own field names and formats.
 */
import { describePeopleCount } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { listChosenCoverTexts } from '../shared/covers';
import { HEALTH_KYC } from '../shared/health-kyc';
import { createPriceLines, getChosenTermPrice } from '../shared/health-price';
import { findSkippedHealthScreens, HEALTH_PRODUCT_BASE } from '../shared/health-product';
import { TOP_UP } from '../shared/top-up-offer';
import { COVERS } from './covers';
import {
  formatSumAndDeductible,
  getPremiumDataForRequest,
  newVarelTopUpRecord,
  VarelTopUpPolicyModel,
} from './varel-topup.model';

/**
 * The spread comes first, so a field below replaces the shared one of the same name.
 * `createTopUpRoutes` takes the first screen of the first step as the family form, so `Family`
 * must stay the first step.
 */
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
  skippedScreens: findSkippedHealthScreens,
  hasNoPlans: true,
  terms: 'Policy Document_ Varel Top Up Health Insurance Plan_0.pdf',
  offers: COVERS,
  consent: {
    key: 'VTU',
    base: 'VTP_PATH',
    name: 'VarelTopUp',
    nameForCodeCheck: 'VTU',
    offlineStatus: 'afterotp',
    acceptsDeclarationsAtBank: true,
    // Gives undefined instead of "No" unless both flags are true: (true, true) gives "Yes", (true,
    // false) gives undefined.
    ruvivoOffline: (isAtBank, atCheck) => (isAtBank && atCheck ? 'Yes' : undefined),
  },
  kyc: {
    ...HEALTH_KYC,
    key: 'VTU1',
    saveEndpoint: { base: 'VTP_PATH', path: '/Product/VarelTopUp/SaveProposerAndInsuredDetails' },
    staysOnProposerScreen: ({ usertype }) => usertype === 'micrositeUser',
    quoteIdParameter: 'quoteId',
  },
  isBankUser: ({ usertype }) => usertype === 'RUVIVOUser',
  newRecord: newVarelTopUpRecord,
  quoteId: (record) => record.quoteId ?? '', // missing until the first price
  requestBody: toTopUpRequest,
  // Without a sum insured the second text is empty. The filter drops it, so no comma is left at
  // the end.
  coverText: ({ calculatePremiumData: premiumData }) =>
    [
      describePeopleCount(premiumData.noOfAdults, premiumData.noOfChilds),
      formatSumAndDeductible(premiumData),
    ]
      .filter(Boolean)
      .join(', '),
  extraCovers: (record) => listChosenCoverTexts(COVERS, record),
  priceLines: (record) => {
    const chosenPremium = getChosenTermPrice(record);
    const coverTexts = [
      formatSumAndDeductible(record.calculatePremiumData),
      ...listChosenCoverTexts(COVERS, record),
    ];
    // Until there is a price for the chosen term, the list is empty and no line shows a missing
    // amount.
    return chosenPremium ? createPriceLines(coverTexts.join(', '), chosenPremium) : [];
  },
};

/**
 * Spread before each policy, so a policy that has only a `policyNumber` is sent with empty text
 * for the other two fields.
 */
const EMPTY_OTHER_POLICY = { insurerName: '', policyNumber: '', employeeNumber: '' };

/**
 * Returns the body of a request. The back end expects some values in a second field or as text, and an empty policy for
 * people who have no other policies.
 */
function toTopUpRequest(record: VarelTopUpPolicyModel): object {
  // The fields after the spread replace those of the record. A sum insured of "1000000" stays in
  // `sumInsured` and is also sent as `sI` "10,00,000"; a missing amount is sent as "0".
  return {
    ...record,
    checkerId: record.proposerDetailsData.checkerId,
    calculatePremiumData: getPremiumDataForRequest(record, 'sI', 'deductableAmt'),
    insuredDetailsData: record.insuredDetailsData.map((member) => ({
      ...member,
      otherInsurancePolicyDetails: member.otherInsurancePolicyDetails?.length
        ? member.otherInsurancePolicyDetails.map((policy) => ({ ...EMPTY_OTHER_POLICY, ...policy }))
        : [EMPTY_OTHER_POLICY],
    })),
  };
}

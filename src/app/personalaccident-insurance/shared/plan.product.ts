/*
 * Builds the settings object that describes one accident plan to the rest of the program. Most
 * record-dependent settings are functions that read the record when called, so the same object can
 * serve a sale whose record turns out to belong to the individual plan. Settings about people
 * include those in `leftOut`, while the price lines and extra covers depend on the covers chosen.
 */
import { DETAILS_RECORD_KYC } from '../../common/kyc/shared-kyc';
import { describePriceTerm } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { withProposer } from '../../common/record-people/people';
import { COVER_PREMIUM_FIELDS, newAccidentRecord } from './accident.model';
import { ACCIDENT_PRODUCT_BASE, getPolicyTermInYears } from './accident.product';
import {
  CalculatePremiumRequest,
  COVER_NAMES,
  getChosenCovers,
  getCoveredAndExcludedPeople,
  INDIVIDUAL_PLAN_NAME,
  INDIVIDUAL_PLAN_ROOT,
  isIndividualPlan,
  SAMPARA_ROOT,
  toPlanRequest,
} from './plan.model';

/** Returns the settings of Sampara or the individual plan. Both use the same back end and the same kind of record. */
export function createAccidentPlanProduct({
  priceScreen,
  offlinePaymentScreen,
  ...plan
}: PlanOptions): Product<CalculatePremiumRequest> {
  // Later entries win: the shared base first, then the plan's own options, then the settings fixed
  // here.
  return {
    ...ACCIDENT_PRODUCT_BASE,
    ...plan,
    kind: 'Accident',
    priceScreen,
    offlinePaymentScreen,
    // A missing period gives NaN and an empty one gives 0, so both fall back to the term taken
    // from the price. A period of "2" gives 2 without a look at the price.
    termText: ({ price, product }) =>
      describePriceTerm(Number(product.periodOfInsurance) || getPolicyTermInYears(price)),
    editionName: (record) => (isIndividualPlan(record) ? INDIVIDUAL_PLAN_NAME : plan.name),
    recordKey: 'calculatePremiumRequest',
    requestBody: toPlanRequest,
    newRecord: () => ({
      ...newAccidentRecord('Sampara'),
      campaignCode: '',
      leftOut: {},
      yearlyIncome: '',
    }),
    // Excluded people are listed too, since they can be included again and their details must stay
    // up to date.
    people: (record) => withProposer(getCoveredAndExcludedPeople(record), record.proposerDetails),
    nominees: {
      ...ACCIDENT_PRODUCT_BASE.nominees,
      // The copied record has a longer list but holds the same person objects. `update` can
      // therefore change excluded people in place, while the real `insuredDetails` keeps only
      // those covered.
      updateEach: (record, update) =>
        ACCIDENT_PRODUCT_BASE.nominees.updateEach(
          { ...record, insuredDetails: getCoveredAndExcludedPeople(record) },
          update,
        ),
    },
    steps: {
      Family: ['get-quote'],
      'Cover and price': [priceScreen],
      People: ['insurer-details'],
      Proposer: ['proposer-details'],
      'Check and pay': ['coverage-ready', ...(offlinePaymentScreen ? [offlinePaymentScreen] : [])],
    },
    terms: 'Accident-Insurance-Online-Terms-and-Conditions.pdf',
    annexFilesByName: () => ({
      'customer information sheet': 'CIS&PWINDIVIDUALPERSONALACCIDENTPOLICY.pdf',
    }),
    paymentReturnPath: `${SAMPARA_ROOT}/thank-you`,
    consent: {
      key: 'Sampara',
      base: 'SPB_PATH',
      offlineStatus: 'offlinepayment',
      expires: 'never',
    },
    kyc: {
      ...DETAILS_RECORD_KYC,
      key: 'SPB',
      saveEndpoint: { base: 'SPB_PATH', path: '/Product/Sampara/saveProposer' },
      summaryAddress: (record) =>
        isIndividualPlan(record)
          ? `${INDIVIDUAL_PLAN_ROOT}/${ACCIDENT_PRODUCT_BASE.summaryScreen}`
          : undefined,
      showsFailureOnSummary: true,
      searchOnSummary: {},
    },
    // The lines add up to `finalPremium`, because the accident cover is what remains after taxes
    // and extra covers. With a final premium of 1180, taxes of 180 and one cover of 100, the lines
    // are 900, 100 and 180.
    priceLines: (record) => {
      const { price } = record;
      if (!price) return [];
      const coverLines = getChosenCovers(record).map((cover) => ({
        label: COVER_NAMES[cover],
        amount: price[COVER_PREMIUM_FIELDS[cover]],
      }));
      const coversAmount = coverLines.reduce((sum, { amount }) => sum + amount, 0);
      return [
        {
          label: 'Accident cover',
          amount: price.finalPremium - price.totalTaxValue - coversAmount,
        },
        ...coverLines,
        { label: 'Taxes', amount: price.totalTaxValue },
      ];
    },
    extraCovers: getExtraCoverNames,
  };
}

/**
 * The names follow the order of `COVER_NAMES`, not the order in which the user chose the covers.
 */
function getExtraCoverNames(record: CalculatePremiumRequest): readonly string[] {
  return getChosenCovers(record).map((cover) => COVER_NAMES[cover]);
}

interface PlanOptions {
  name: string;
  root: string;
  priceScreen: string;
  offlinePaymentScreen?: string;
}

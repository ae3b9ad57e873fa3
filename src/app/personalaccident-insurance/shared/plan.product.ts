import { DETAILS_RECORD_KYC } from '../../common/kyc/shared-kyc';
import { termInWords } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { withProposer } from '../../common/record-people/people';
import { newAccidentRecord, PREMIUM_FIELDS } from './accident.model';
import { ACCIDENT_PRODUCT_BASE, termInYears } from './accident.product';
import {
  allPeople,
  CalculatePremiumRequest,
  chosenCovers,
  COVER_NAMES,
  INDIVIDUAL_NAME,
  INDIVIDUAL_ROOT,
  isIndividual,
  planToRequest,
  SAMPARA_ROOT,
} from './plan.model';

/** What a plan says of itself. All of them share the record and the back end. */
export function accidentPlanProduct({
  priceScreen,
  offlineScreen,
  ...plan
}: PlanOptions): Product<CalculatePremiumRequest> {
  return {
    ...ACCIDENT_PRODUCT_BASE,
    ...plan,
    kind: 'Accident',
    priceScreen,
    offlineScreen,
    term: ({ price, product }) =>
      termInWords(Number(product.periodOfInsurance) || termInYears(price)),
    nameIn: (record) => (isIndividual(record) ? INDIVIDUAL_NAME : plan.name),
    recordKey: 'calculatePremiumRequest',
    body: planToRequest,
    newRecord: () => ({
      ...newAccidentRecord('Sampara'),
      campaignCode: '',
      leftOut: {},
      yearlyIncome: '',
    }),
    people: (record) => withProposer(allPeople(record), record.proposerDetails),
    nominees: {
      ...ACCIDENT_PRODUCT_BASE.nominees,
      updateEach: (record, follow) =>
        ACCIDENT_PRODUCT_BASE.nominees.updateEach(
          { ...record, insuredDetails: allPeople(record) },
          follow,
        ),
    },
    steps: {
      Family: ['get-quote'],
      'Cover and price': [priceScreen],
      People: ['insurer-details'],
      Proposer: ['proposer-details'],
      'Check and pay': ['coverage-ready', ...(offlineScreen ? [offlineScreen] : [])],
    },
    terms: 'Accident-Insurance-Online-Terms-and-Conditions.pdf',
    annexes: () => ({
      'customer information sheet': 'CIS&PWINDIVIDUALPERSONALACCIDENTPOLICY.pdf',
    }),
    paymentReturn: `${SAMPARA_ROOT}/thank-you`,
    consent: {
      key: 'Sampara',
      base: 'SPB_PATH',
      offlineStatus: 'offlinepayment',
      lapses: 'never',
    },
    kyc: {
      ...DETAILS_RECORD_KYC,
      key: 'SPB',
      save: { base: 'SPB_PATH', path: '/Product/Sampara/saveProposer' },
      summary: (record) =>
        isIndividual(record)
          ? `${INDIVIDUAL_ROOT}/${ACCIDENT_PRODUCT_BASE.summaryScreen}`
          : undefined,
      tellsFailure: true,
      searchesAgain: {},
    },
    priceLines: (record) => {
      const { price } = record;
      if (!price) return [];
      const chosen = chosenCovers(record).map((cover) => ({
        label: COVER_NAMES[cover],
        amount: price[PREMIUM_FIELDS[cover]],
      }));
      const extra = chosen.reduce((sum, { amount }) => sum + amount, 0);
      return [
        { label: 'Accident cover', amount: price.finalPremium - price.totalTaxValue - extra },
        ...chosen,
        { label: 'Taxes', amount: price.totalTaxValue },
      ];
    },
    extraCovers: extraCoverNames,
  };
}

function extraCoverNames(record: CalculatePremiumRequest): readonly string[] {
  return chosenCovers(record).map((cover) => COVER_NAMES[cover]);
}

interface PlanOptions {
  name: string;
  root: string;
  /** The screen with the covers and the price. */
  priceScreen: string;
  offlineScreen?: string;
}

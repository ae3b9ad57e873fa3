import { DETAILS_KYC } from '../../common/kyc/kyc-parts';
import { termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { withBuyer } from '../../common/record/who';
import { COVER_PREMIUMS, newAccidentRecord } from './accident.model';
import { ACCIDENT_RECORD, yearsOf } from './accident.product';
import {
  CalculatePremiumRequest,
  chosenCovers,
  COVER_NAMES,
  everybody,
  INDIVIDUAL_NAME,
  INDIVIDUAL_ROOT,
  isIndividual,
  planBody,
  SAMPARA_ROOT,
} from './plan.model';

/** What a plan says of itself. All of them share the record and the back end. */
export function accidentPlan({
  priceScreen,
  offlineScreen,
  ...plan
}: Plan): Product<CalculatePremiumRequest> {
  return {
    ...ACCIDENT_RECORD,
    ...plan,
    kind: 'Accident',
    priceScreen,
    offlineScreen,
    term: ({ price, product }) => termInWords(Number(product.periodOfInsurance) || yearsOf(price)),
    nameIn: (record) => (isIndividual(record) ? INDIVIDUAL_NAME : plan.name),
    recordKey: 'calculatePremiumRequest',
    body: planBody,
    newRecord: () => ({
      ...newAccidentRecord('Sampara'),
      campaignCode: '',
      leftOut: {},
      yearlyIncome: '',
    }),
    people: (record) => withBuyer(everybody(record), record.proposerDetails),
    nominees: {
      ...ACCIDENT_RECORD.nominees,
      lead: (record, follow) =>
        ACCIDENT_RECORD.nominees.lead({ ...record, insuredDetails: everybody(record) }, follow),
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
      ...DETAILS_KYC,
      key: 'SPB',
      save: { base: 'SPB_PATH', path: '/Product/Sampara/saveProposer' },
      summary: (record) =>
        isIndividual(record) ? `${INDIVIDUAL_ROOT}/${ACCIDENT_RECORD.summaryScreen}` : undefined,
      tellsFailure: true,
      searchesAgain: {},
    },
    priceLines: (record) => {
      const { price } = record;
      if (!price) return [];
      const chosen = chosenCovers(record).map((cover) => ({
        label: COVER_NAMES[cover],
        amount: price[COVER_PREMIUMS[cover]],
      }));
      const extra = chosen.reduce((sum, { amount }) => sum + amount, 0);
      return [
        { label: 'Accident cover', amount: price.finalPremium - price.totalTaxValue - extra },
        ...chosen,
        { label: 'Taxes', amount: price.totalTaxValue },
      ];
    },
    extraCovers: coversOf,
  };
}

function coversOf(record: CalculatePremiumRequest): readonly string[] {
  return chosenCovers(record).map((cover) => COVER_NAMES[cover]);
}

interface Plan {
  name: string;
  root: string;
  /** The screen with the covers and the price. */
  priceScreen: string;
  offlineScreen?: string;
}

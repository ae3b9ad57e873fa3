/*
 * Describes the Nirvasa sale to the shared sale code: the order of its screens, the settings for
 * consent and KYC, and functions that derive texts, prices and people from a record. The functions
 * take a RootObject, keep no state and compute their results anew, so they follow each change of
 * the record. The texts and amounts depend on `product.installmentTerm`, which also selects the
 * price in `prices`. Screen names here must equal the paths in nirvasa.routes.ts.
 */
import { formatRupeesShort } from '../../common/fields/money';
import { DETAILS_RECORD_KYC } from '../../common/kyc/shared-kyc';
import { describePeopleAndSum } from '../../common/people/family.rules';
import { toCustomer } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { updateNomineeFields } from '../../common/record-people/nominees';
import { isProposer, withProposer } from '../../common/record-people/people';
import { formatTermOrInstalment } from '../shared/health-product';
import { toNirvasaRequest } from './nirvasa-request';
import { newNirvasaRecord, RootObject } from './nirvasa.model';

export const NIRVASA: Product<RootObject> = {
  name: 'Nirvasa',
  kind: 'Health',
  recordKey: 'getQuoteRequest',
  agentKey: 'authenticationDetails',
  endsAtThankYou: true,
  root: '/health-insurance/nirvasa',
  steps: {
    Family: ['getquote'],
    'Cover and price': ['premium-details'],
    People: ['insured-details'],
    'Health questions': ['medical-questions', 'additional-medical'],
    Proposer: ['proposer-details'],
    'Check and pay': ['health-summary', 'offlinepayments'],
  },
  // One named illness of one insured person is enough to show the screen. Entries without
  // `nameOfIllness` don't count, so a record without health answers skips it too.
  skippedScreens: ({ insuredDetails }) =>
    insuredDetails.some((insured) =>
      insured.additionMedicalDetails?.additionMedicalQuestionInfo?.some(
        (illness) => illness.nameOfIllness,
      ),
    )
      ? []
      : ['additional-medical'],
  isEditableAfterLink: true,
  priceScreen: 'premium-details',
  summaryScreen: 'health-summary',
  searchScreens: ['search-pending-quotes', 'retrieveQuote'],
  offlinePaymentScreen: 'offlinepayments',
  terms: 'Policy-terms-and-conditions-Nirvasa-Policy.pdf',
  offers: [],
  consent: {
    key: 'NVP',
    base: 'NVP_PATH',
    name: 'Nirvasa',
    returnsWithQuoteId: true,
    offlineStatus: 'offlinepayment',
  },
  kyc: {
    ...DETAILS_RECORD_KYC,
    key: 'NVP',
    saveEndpoint: { base: 'NVP_PATH', path: '/Product/Nirvasa/saveProposer' },
    searchOnSummary: {},
  },
  newRecord: newNirvasaRecord,
  requestBody: toNirvasaRequest,
  quoteId: (record) => record.quoteId,
  premium: getChosenPremium,
  termText: ({ product }) => formatTermOrInstalment('1', product.installmentTerm),
  paymentsPerYear: ({ product }) => Number(product.installmentTerm),
  // The tax is rounded to two decimals and the first line gets the rest, so both lines add up to
  // the price: 7000 gives 1067.80 tax and 5932.20 for the cover.
  priceLines: (record) => {
    // The price includes 18% tax, so the tax is 18/118 of the price.
    const gst = Math.round((getChosenPremium(record) * 18 * 100) / 118) / 100;
    return [
      {
        label: formatRupeesShort(record.product.sumInsured),
        amount: getChosenPremium(record) - gst,
      },
      { label: 'Taxes', amount: gst },
    ];
  },
  coverText: ({ insuredDetails, product }) =>
    describePeopleAndSum(
      insuredDetails.map((insured) => insured.relationshipWithProposer),
      product.sumInsured,
    ),
  // Both names come from the same person. Without a first name in the proposer's details, the
  // insured proposer's names replace both, so that a first name isn't combined with another
  // person's last name.
  customer: ({ insuredDetails, proposerDetails }) => {
    const self = insuredDetails?.find((insured) => isProposer(insured));
    const namedPerson = proposerDetails.firstName ? proposerDetails : self;
    return toCustomer({
      ...proposerDetails,
      firstName: namedPerson?.firstName,
      lastName: namedPerson?.lastName,
    });
  },
  people: (record) => withProposer(record.insuredDetails, record.proposerDetails),
  insuredScreen: 'insured-details',
  asksBirthDatesFirst: true,
  nominees: {
    updateEach: ({ proposerDetails }, update) => updateNomineeFields(proposerDetails, update),
  },
};
/**
 * Returns 0 until the price for the chosen number of payments is known: with "12" chosen, `{ 1:
 * 7000 }` gives 0.
 */
export function getChosenPremium({ prices, product }: RootObject): number {
  return prices?.[product.installmentTerm] ?? 0;
}

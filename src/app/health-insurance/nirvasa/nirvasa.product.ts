import { rupeesInWords } from '../../common/fields/money';
import { DETAILS_RECORD_KYC } from '../../common/kyc/shared-kyc';
import { coverInWords } from '../../common/people/family.rules';
import { asCustomer } from '../../common/product/describe';
import { Product } from '../../common/product/product';
import { updateNomineeIn } from '../../common/record-people/nominees';
import { isSelf, withProposer } from '../../common/record-people/people';
import { paidTermInWords } from '../shared/health-product';
import { toRequest } from './nirvasa-request';
import { newNirvasaQuote, RootObject } from './nirvasa.model';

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
  skips: ({ insuredDetails }) =>
    insuredDetails.some((one) =>
      one.additionMedicalDetails?.additionMedicalQuestionInfo?.some((ill) => ill.nameOfIllness),
    )
      ? []
      : ['additional-medical'],
  isEditableAfterLink: true,
  priceScreen: 'premium-details',
  summaryScreen: 'health-summary',
  searchScreens: ['search-pending-quotes', 'retrieveQuote'],
  offlineScreen: 'offlinepayments',
  terms: 'Policy-terms-and-conditions-Nirvasa-Policy.pdf',
  offers: [],
  consent: {
    key: 'NVP',
    base: 'NVP_PATH',
    name: 'Nirvasa',
    customerLink: true,
    offlineStatus: 'offlinepayment',
  },
  kyc: {
    ...DETAILS_RECORD_KYC,
    key: 'NVP',
    save: { base: 'NVP_PATH', path: '/Product/Nirvasa/saveProposer' },
    searchesAgain: {},
  },
  newRecord: newNirvasaQuote,
  body: toRequest,
  quoteId: (record) => record.quoteId,
  premium,
  term: ({ product }) => paidTermInWords('1', product.installmentTerm),
  payments: ({ product }) => Number(product.installmentTerm),
  priceLines: (record) => {
    // Taxes of 18 % are in the price: that is not 18 % of it.
    const gst = Math.round((premium(record) * 18 * 100) / 118) / 100;
    return [
      { label: rupeesInWords(record.product.sumInsured), amount: premium(record) - gst },
      { label: 'Taxes', amount: gst },
    ];
  },
  cover: ({ insuredDetails, product }) =>
    coverInWords(
      insuredDetails.map((one) => one.relationshipWithProposer),
      product.sumInsured,
    ),
  customer: ({ insuredDetails, proposerDetails }) => {
    const self = insuredDetails?.find((one) => isSelf(one));
    const namedPerson = proposerDetails.firstName ? proposerDetails : self;
    return asCustomer({
      ...proposerDetails,
      firstName: namedPerson?.firstName,
      lastName: namedPerson?.lastName,
    });
  },
  people: (record) => withProposer(record.insuredDetails, record.proposerDetails),
  insuredScreen: 'insured-details',
  asksBirthFirst: true,
  nominees: {
    updateEach: ({ proposerDetails }, update) => updateNomineeIn(proposerDetails, update),
  },
};
export function premium({ prices, product }: RootObject): number {
  return prices?.[product.installmentTerm] ?? 0;
}

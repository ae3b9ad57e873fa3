/*
 * Describes Brevola for the code that products share: its screens, the KYC check, the request body
 * and the texts and amounts to show. The functions take the record as an argument and keep nothing
 * between calls. Amounts come from the price reply stored in the record, so they are 0 before the
 * first price.
 */
import { KYC_RECORD_TARGET } from '../common/kyc/shared-kyc';
import { describePeopleAndSum } from '../common/people/family.rules';
import { toCustomer, describePriceTerm } from '../common/product/describe';
import { updateNomineeFields } from '../common/record-people/nominees';
import { Product } from '../common/product/product';
import { withProposer } from '../common/record-people/people';
import { readProposerSaveReply } from './brevola-replies';
import { toBrevolaRequest } from './brevola-request';
import {
  getPremiumBeforeTaxes,
  DevazuBrevola,
  createBrevolaRecord,
  getInsuredPeople,
  getPriceDetails,
  sumTaxes,
} from './brevola.model';

/**
 * One covered person is enough. The price label and the extra covers both ask here, so they can't
 * disagree.
 */
function hasPersonWithAccidentCover({ insuredDetails }: DevazuBrevola): boolean {
  return insuredDetails.some((insured) => insured.isPersonalAccidentOptd === 'Yes');
}

export const BREVOLA: Product<DevazuBrevola> = {
  name: 'Brevola',
  kind: 'Hospital cash',
  recordKey: 'brevolaModel',
  agentKey: 'authenticationData',
  root: '/bv/health-insurance/brevola',
  steps: {
    Family: ['getQuote'],
    'Plans and price': ['calculatepremium'],
    People: ['insureddetails'],
    Proposer: ['proposerdetails'],
    'Check and pay': ['summary', 'offlinepayments'],
  },
  isFamilyEditableAfterLink: true,
  priceScreen: 'calculatepremium',
  summaryScreen: 'summary',
  searchScreens: ['search-pending-quotes'],
  offlinePaymentScreen: 'offlinepayments',
  terms: 'BrevolatermsandConditions.pdf',
  offers: [],
  consent: {
    key: 'Brevola',
    base: 'SVKBV_PATH',
    statusField: 'statusCode',
    offlineStatus: 'afterotp',
  },
  kyc: {
    key: 'BV',
    target: {
      ...KYC_RECORD_TARGET,
      // Returns the record's own object, not a copy, so changes to it are changes to the record.
      proposer: (record) => record.proposerDetails,
      // Empty if the proposer isn't among the insured people.
      insuredProposers: (record) =>
        record.insuredDetails.filter(
          (insured) => insured.insuredRelationshipWithProposer === 'Self',
        ),
    },
    saveEndpoint: { base: 'SVKBV_PATH', path: '/Product/Brevola/saveProposer' },
    readSaveReply: readProposerSaveReply,
    savesProviderResult: true,
  },
  newRecord: createBrevolaRecord,
  requestBody: toBrevolaRequest,
  quoteId: (record) => record.quoteId,
  premium: (record) => getPriceDetails(record)?.finalPremium ?? 0,
  termText: (record) => describePriceTerm(record.periodOfInsurance),
  // The two amounts add up to the premium: a final premium of 121 with taxes of 21 gives lines of
  // 100 and 21.
  priceLines: (record) => [
    {
      label: `Cash for days in hospital${hasPersonWithAccidentCover(record) ? ', accident cover' : ''}`,
      amount: getPremiumBeforeTaxes(record),
    },
    { label: 'Taxes', amount: sumTaxes(record) },
  ],
  coverText: ({ insuredDetails }) =>
    describePeopleAndSum(insuredDetails.map((insured) => insured.insuredRelationshipWithProposer)),
  extraCovers: (record) => (hasPersonWithAccidentCover(record) ? ['Accident cover'] : []),
  // `emailId` is set after the spread, so that a different address for the quote document doesn't
  // appear as the customer's.
  customer: ({ proposerDetails }) =>
    toCustomer({ ...proposerDetails, emailId: proposerDetails.email }),
  people: (record) => withProposer(getInsuredPeople(record), record.proposerDetails),
  insuredScreen: 'insureddetails',
  nominees: {
    // The third argument is needed because this product keeps the nominee's date of birth in
    // `nomineeDob`.
    updateEach: ({ proposerDetails }, update) =>
      updateNomineeFields(proposerDetails, update, { dateOfBirth: 'nomineeDob' }),
  },
};

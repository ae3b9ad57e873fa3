import { IN_RECORD } from '../common/kyc/kyc-parts';
import { coverInWords } from '../common/people/family.rules';
import { asCustomer, termInWords } from '../common/record/describe';
import { leadIn } from '../common/record/nominees';
import { Product } from '../common/record/product';
import { withBuyer } from '../common/record/who';
import { readSavedProposer } from './brevola-replies';
import { asSent } from './brevola-request';
import {
  beforeTaxes,
  DevazuBrevola,
  newBrevolaQuote,
  insuredIn,
  quoteIn,
  taxesIn,
} from './brevola.model';

function hasAccidentCover({ insuredDetails }: DevazuBrevola): boolean {
  return insuredDetails.some((one) => one.isPersonalAccidentOptd === 'Yes');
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
  familyStaysOpen: true,
  priceScreen: 'calculatepremium',
  summaryScreen: 'summary',
  searchScreens: ['search-pending-quotes'],
  offlineScreen: 'offlinepayments',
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
      ...IN_RECORD,
      proposer: (record) => record.proposerDetails,
      insured: (record) =>
        record.insuredDetails.filter((one) => one.insuredRelationshipWithProposer === 'Self'),
    },
    save: { base: 'SVKBV_PATH', path: '/Product/Brevola/saveProposer' },
    readSaved: readSavedProposer,
    savesJourney: true,
  },
  newRecord: newBrevolaQuote,
  body: asSent,
  quoteId: (record) => record.quoteId,
  premium: (record) => quoteIn(record)?.finalPremium ?? 0,
  term: (record) => termInWords(record.periodOfInsurance),
  priceLines: (record) => [
    {
      label: `Cash for days in hospital${hasAccidentCover(record) ? ', accident cover' : ''}`,
      amount: beforeTaxes(record),
    },
    { label: 'Taxes', amount: taxesIn(record) },
  ],
  cover: ({ insuredDetails }) =>
    coverInWords(insuredDetails.map((one) => one.insuredRelationshipWithProposer)),
  extraCovers: (record) => (hasAccidentCover(record) ? ['Accident cover'] : []),
  customer: ({ proposerDetails }) =>
    asCustomer({ ...proposerDetails, emailId: proposerDetails.email }),
  people: (record) => withBuyer(insuredIn(record), record.proposerDetails),
  insuredScreen: 'insureddetails',
  nominees: {
    lead: ({ proposerDetails }, follow) =>
      leadIn(proposerDetails, follow, { dateOfBirth: 'nomineeDob' }),
  },
};

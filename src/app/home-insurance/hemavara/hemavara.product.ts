import { IN_RECORD } from '../../common/kyc/kyc-parts';
import { asCustomer, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { extraCovers } from '../shared/accident';
import { ESCALATION } from '../shared/covers';
import { readHomeProposer } from '../shared/home-replies';
import { pricedPart } from '../shared/home.model';
import { insuredParts } from '../shared/insured-parts';
import { priceLines } from '../shared/price-lines';
import { CONTENTS_COVERS } from './covers';
import { HomePolicyDetails, newHomePolicy } from './hemavara.model';
import { asSent } from './hemavara-request';

export const HEMAVARA: Product<HomePolicyDetails> = {
  name: 'Hemavara',
  recordKey: 'homePolicyDetails',
  agentKey: 'auth',
  endsAtThankYou: true,
  body: asSent,
  root: '/home-insurance/hemavara',
  steps: {
    Home: ['', 'buildingGetQuote', 'contentsGetQuote'],
    'Plan and price': ['selectPlan'],
    Property: ['buildingDetails'],
    Proposer: ['proposerDetails'],
    'Check and pay': ['quoteSummary', 'Offlinepayments'],
  },
  skips: ({ homeProduct: { typeOfPolicy } }) => {
    if (typeOfPolicy === 'Home Building') return ['contentsGetQuote'];
    return typeOfPolicy === 'Home Content' ? ['buildingGetQuote'] : [];
  },
  summaryScreen: 'quoteSummary',
  offlineScreen: 'Offlinepayments',
  terms: 'Policy Document_Vudedev, Hemavara Policy.pdf',
  consent: { key: 'HMV', base: 'HMV_PATH', name: 'Hemavara', offlineStatus: 'afterotp' },
  kyc: {
    key: 'HMV',
    target: {
      ...IN_RECORD,
      proposer: (record) => record.proposer,
    },
    save: { base: 'HMV_PATH', path: '/Product/Hemavara/Proposer' },
    readSaved: readHomeProposer,
  },
  isBankUser: ({ usertype }) => usertype === 'ruvivoUser',
  newRecord: newHomePolicy,
  quoteId: (record) => record.quoteId ?? '',
  premium: (record) => pricedPart(record)?.premium ?? 0,
  term: ({ homeProduct: { homeShield, homeContent } }) =>
    termInWords((homeShield ?? homeContent)?.periodOfInsurance),
  priceLines: (record) => priceLines(record, CONTENTS_COVERS),
  extraCovers: (record) => extraCovers(record, [ESCALATION]),
  cover: insuredParts,
  customer: ({ proposer }) =>
    asCustomer({ ...proposer, dateOfBirth: proposer.dateofBirth, emailId: proposer.email }),
};

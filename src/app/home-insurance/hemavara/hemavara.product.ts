import { IN_RECORD } from '../../common/kyc/kyc-parts';
import { Product } from '../../common/record/product';
import { extraCovers } from '../shared/accident';
import { ESCALATION } from '../shared/covers';
import { readHomeProposer } from '../shared/home-replies';
import { HOME_RECORD } from '../shared/home.product';
import { priceLines } from '../shared/price-lines';
import { CONTENTS_COVERS } from './covers';
import { HomePolicyDetails, newHomePolicy } from './hemavara.model';
import { asSent } from './hemavara-request';

export const HEMAVARA: Product<HomePolicyDetails> = {
  ...HOME_RECORD,
  name: 'Hemavara',
  recordKey: 'homePolicyDetails',
  agentKey: 'auth',
  body: asSent,
  root: '/home-insurance/hemavara',
  terms: 'Policy Document_Vudedev, Hemavara Policy.pdf',
  consent: {
    key: 'HMV',
    base: 'HMV_PATH',
    name: 'Hemavara',
    offlineStatus: 'afterotp',
    saysWhoPaysAtBank: true,
  },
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
  priceLines: (record) => priceLines(record, CONTENTS_COVERS),
  extraCovers: coversOf,
};

function coversOf(record: HomePolicyDetails): readonly string[] {
  return extraCovers(record, [ESCALATION]);
}

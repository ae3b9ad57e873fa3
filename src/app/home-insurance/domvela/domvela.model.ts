import { YesNo } from '../../common/common.model';
import { asCustomer, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { readHomeProposer } from '../shared/home-replies';
import { HomePolicyRecord, HomeProposer, pricedPart } from '../shared/home.model';

export interface Domvela extends Partial<HomePolicyRecord> {
  homeProduct: HomePolicyRecord['homeProduct'];
  proposer: HomeProposer & { kycDone?: YesNo };
}

export const DOMVELA: Product<Domvela> = {
  name: 'Domvela',
  recordKey: 'domvela',
  root: '/home-insurance/domvela',
  steps: {},
  summaryScreen: 'quoteSummary',
  consent: {
    key: 'DM',
    base: 'Domvela_path',
    folder: 'Services',
    name: 'Motor',
    request: 'named',
  },
  kyc: {
    key: 'DM',
    target: {
      isVerified: ({ proposer }) => proposer.kycDone === 'Yes',
      mark: ({ proposer }, verified) => void (proposer.kycDone = verified),
      proposer: (record) => record.proposer,
      inProposer: (details) => ({
        addressLine1: details.address1,
        addressLine2: details.address2,
        addressLine3: details.address3,
        addressLine4: details.address4,
        city: details.city,
        state: details.state,
        panNumber: details.panNumber || null,
        cKycNumber: details.ckycNo,
      }),
    },
    save: { base: 'Domvela_Path', path: '/Proposer' },
    readSaved: readHomeProposer,
    keepsFailure: true,
  },
  newRecord: () => ({
    homeProduct: {
      propertyDetails: { commAddrSame: 'No' },
      homeShield: null,
      homeContent: null,
    },
    proposer: { validatePan: 'No' },
  }),
  quoteId: (record) => record.quoteId ?? '',
  premium: (record) => pricedPart(record)?.premium ?? 0,
  term: ({ homeProduct: { homeShield, homeContent } }) =>
    termInWords((homeShield ?? homeContent)?.periodOfInsurance),
  cover: ({ homeProduct: { typeOfPolicy } }) =>
    typeOfPolicy === 'Both' ? 'Building and contents' : (typeOfPolicy ?? ''),
  customer: ({ proposer }) =>
    asCustomer({ ...proposer, dateOfBirth: proposer.dateofBirth, emailId: proposer.email }),
};

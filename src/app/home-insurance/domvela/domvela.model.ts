import { asCustomer, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { HomePolicyRecord, pricedPart } from '../shared/home.model';

export type Domvela = Pick<HomePolicyRecord, 'quoteId' | 'homeProduct' | 'proposer'> &
  Partial<HomePolicyRecord>;

export const DOMVELA: Product<Domvela> = {
  name: 'Domvela',
  recordKey: 'domvela',
  consentKey: 'DM',
  kycKey: 'DM',
  root: '/home-insurance/domvela',
  steps: {},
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

import { rupeesInWords } from '../common/fields/money';
import { asCustomer, termInWords } from '../common/record/describe';
import { Product } from '../common/record/product';

export interface OlvaneModel {
  quoteId: string;
  premium: string | number;
  suminsured: string;
  strFirstName: string;
  strLastName: string;
  dateOfBirth: string;
  strMobileNo: string;
  strEmail: string;
}

export const OLVANE: Product<OlvaneModel> = {
  name: 'Olvane',
  recordKey: 'Olvane',
  root: '/olvane',
  steps: {},
  summaryScreen: 'policy-summary',
  consent: {
    key: 'PersonalAccident',
    base: 'Domvela_path',
    folder: 'Services',
    name: 'OLVANE',
    request: 'named',
  },
  newRecord: () => ({
    quoteId: '',
    premium: '',
    suminsured: '',
    strFirstName: '',
    strLastName: '',
    dateOfBirth: '',
    strMobileNo: '',
    strEmail: '',
  }),
  quoteId: (record) => record.quoteId,
  premium: (record) => Number(record.premium),
  term: () => termInWords(),
  cover: ({ suminsured }) => (suminsured ? rupeesInWords(suminsured) : ''),
  customer: (record) =>
    asCustomer({
      firstName: record.strFirstName,
      lastName: record.strLastName,
      dateOfBirth: record.dateOfBirth,
      mobileNumber: record.strMobileNo,
      emailId: record.strEmail,
    }),
};

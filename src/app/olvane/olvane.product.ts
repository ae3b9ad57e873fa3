import { formatReplyDate } from '../common/fields/dates';
import { rupeesInWords, toPaise } from '../common/fields/money';
import { Fact } from '../common/look/facts.component';
import { asCustomer } from '../common/product/describe';
import { Product } from '../common/product/product';
import { updateNomineeIn } from '../common/record-people/nominees';
import { termFact } from '../common/summary/facts';
import { OLVANE_BASICS } from './olvane-basics';
import { OlvaneModel } from './olvane.model';

export const OLVANE: Product<OlvaneModel> = {
  ...OLVANE_BASICS,
  kind: 'Student health',
  steps: {
    Student: ['get-quote'],
    'Price and health': ['premium-details'],
    Proposal: ['proposer-details'],
    'Check and pay': ['policy-summary'],
  },
  priceScreen: 'premium-details',
  searchScreens: [],
  foundBy: 'home',
  terms: 'Olvane-terms-and-conditions.pdf',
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
    SGST: '',
    UGST: '',
    CGST: '',
    IGST: '',
    policyStartDate: '',
    policyEndDate: '',
    undergoneInvestigation1: '',
    isOMTreatment1: '',
    consultedDoctor1: '',
    suminsured: '',
    strFirstName: '',
    strLastName: '',
    dateOfBirth: '',
    adult_1Gender: '',
    strMobileNo: '',
    strEmail: '',
    contactAddress1: '',
    contactAddress2: '',
    contactPincode: '',
    contactCity: '',
    adult_1College_Name: '',
    olvaneReferenceNumber: '',
    nomineeFirstName: '',
    nomineeLastName: '',
    nomineeRelationship: '',
    nomineeDob: '',
    nomineeGender: '',
    fileName: '',
    uploadForm: '',
    otpVerified: false,
    isPaymentDone: 'No',
    transactionNumber: '',
  }),
  quoteId: (record) => record.quoteId,
  premium: (record) => Number(record.premium),
  priceLines: ({ premium, CGST, SGST, UGST, IGST }) => {
    const taxes = Object.entries({ CGST, SGST, UGST, IGST }).map(([label, amount]) => ({
      label,
      amount: Number(amount),
    }));
    const paise = taxes.reduce((rest, { amount }) => rest - toPaise(amount), toPaise(premium));
    const cover = { label: 'Health cover', amount: paise / 100 };
    return [cover, ...taxes.filter(({ amount }) => amount)];
  },
  term: () => 'Taxes included', // for how long is told with the policy's dates
  cover: sumInsuredInWords,
  customer: (record) =>
    asCustomer({
      firstName: record.strFirstName,
      lastName: record.strLastName,
      dateOfBirth: record.dateOfBirth,
      mobileNumber: record.strMobileNo,
      emailId: record.strEmail,
    }),
  people: (record) => [
    {
      relationshipWithProposer: 'Self',
      firstName: record.strFirstName,
      lastName: record.strLastName,
      dateOfBirth: record.dateOfBirth,
      gender: record.adult_1Gender,
    },
  ],
  nominees: {
    updateEach: (record, update) => updateNomineeIn(record, update, { dateOfBirth: 'nomineeDob' }),
  },
};

export function coverFacts(record: OlvaneModel): Fact[] {
  const { policyEndDate, policyStartDate } = record;
  return [
    ['Sum insured', sumInsuredInWords(record)],
    termFact(formatReplyDate(policyStartDate), formatReplyDate(policyEndDate)),
  ];
}

function sumInsuredInWords({ suminsured }: OlvaneModel): string {
  return suminsured ? rupeesInWords(suminsured) : '';
}

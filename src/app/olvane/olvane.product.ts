/*
 * Describes the student health product to the shared sale code: the steps, the consent settings,
 * an empty record, and functions that read the price, the customer and the insured person from a
 * record. These functions work from the record they are given and keep no state. Before a price
 * arrives, the amounts are '', which the price functions turn into 0.
 */
import { formatDateFromReply } from '../common/fields/dates';
import { formatRupeesShort, toPaise } from '../common/fields/money';
import { Fact } from '../common/look/facts.component';
import { toCustomer } from '../common/product/describe';
import { Product } from '../common/product/product';
import { updateNomineeFields } from '../common/record-people/nominees';
import { createPolicyPeriodFact } from '../common/summary/facts';
import { OLVANE_BASICS } from './olvane-basics';
import { OlvaneModel } from './olvane.model';

/**
 * The screen names in `steps` and `priceScreen` have to match the paths in `olvane.routes`.
 */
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
    requestFormat: 'named',
  },
  // A function, so that each sale gets its own object. The rules write into records in place, and
  // a shared one would carry entries over to the next sale.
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
    const taxLines = Object.entries({ CGST, SGST, UGST, IGST }).map(([label, amount]) => ({
      label,
      amount: Number(amount),
    }));
    // Subtracts in paise, so that fractions of a rupee leave no floating-point remainder: 11800 -
    // 900 - 900 = 10000, which becomes 100 rupees.
    const coverPaise = taxLines.reduce(
      (remainingPaise, { amount }) => remainingPaise - toPaise(amount),
      toPaise(premium),
    );
    const coverLine = { label: 'Health cover', amount: coverPaise / 100 };
    return [coverLine, ...taxLines.filter(({ amount }) => amount)];
  },
  termText: () => 'Taxes included', // the term is shown with the policy dates
  coverText: formatSumInsured,
  customer: (record) =>
    toCustomer({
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
    updateEach: (record, update) =>
      updateNomineeFields(record, update, { dateOfBirth: 'nomineeDob' }),
  },
};

/**
 * The record keeps the policy dates in the back end's format, so they are converted here for
 * display.
 */
export function getCoverFacts(record: OlvaneModel): Fact[] {
  const { policyEndDate, policyStartDate } = record;
  return [
    ['Sum insured', formatSumInsured(record)],
    createPolicyPeriodFact(
      formatDateFromReply(policyStartDate),
      formatDateFromReply(policyEndDate),
    ),
  ];
}

/**
 * Without a sum, the result is '' and not a formatted zero.
 */
function formatSumInsured({ suminsured }: OlvaneModel): string {
  return suminsured ? formatRupeesShort(suminsured) : '';
}

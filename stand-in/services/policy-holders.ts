import { need, refuse } from '../core';
import { fromTomorrow, writeDate } from '../dates';
import { nameOf } from '../quotes/customer';
import { issuedPolicy } from '../quotes/documents';

interface Holder {
  name: string;
  /** The e-mail address for policy documents, if the bank knows it. */
  emailId?: string;
  known: Record<'dateOfBirth' | 'mobileNo' | 'panNumber' | 'loanAccountNumber', string>;
  policies: readonly string[];
  /** The policy in `policies` whose document isn't ready yet. */
  waiting?: string;
}

export type HolderSearch = Holder['known'] & { policyNo: string };

const expiryDate = writeDate(fromTomorrow(1).expiryDate);

/**
 * Customers of the partner bank Vantra. They have the same date of birth, so a search needs a
 * second detail to tell them apart.
 */
const HOLDERS: readonly Holder[] = [
  {
    name: 'Savitri Rao',
    emailId: 'savitri.rao@example.com',
    known: {
      dateOfBirth: '02/06/1955',
      mobileNo: '9822055017',
      panNumber: 'ASVPR4417L',
      loanAccountNumber: 'VN20440017',
    },
    policies: ['PVN310417', 'PVN310418'],
  },
  {
    name: 'Keshav Pai',
    known: {
      dateOfBirth: '02/06/1955',
      mobileNo: '9822055018',
      panNumber: 'AKVPP4418M',
      loanAccountNumber: 'VN20440018',
    },
    policies: ['PVN310419', 'PVN310420'],
    waiting: 'PVN310420',
  },
];

/** Returns the policies of the customers who match all entries of the search. */
export function policiesOf(asked: HolderSearch) {
  const { dateOfBirth, mobileNo, panNumber, loanAccountNumber, policyNo } = need(
    asked,
    'dateOfBirth',
  );
  const numbers = { mobileNo, panNumber, loanAccountNumber };
  refuse({
    'A field is missing': [...Object.values(numbers), policyNo].includes(undefined!),
    'Give the mobile number, the PAN or the loan account': !Object.values(numbers).some(Boolean),
    'This is no loan account of the bank Vantra':
      loanAccountNumber && !/^VN\d{8}$/.test(loanAccountNumber),
  });
  const entries = Object.entries({ dateOfBirth, ...numbers }).filter(([, entry]) => entry);
  return HOLDERS.filter(({ known }) =>
    entries.every(([name, entry]) => known[name as keyof typeof known] === entry),
  )
    .flatMap(({ policies }) => policies)
    .filter((policyCode) => !policyNo || policyCode === policyNo)
    .map((policyCode) => ({ policyCode, expiryDate }));
}

/**
 * Returns the contents of a policy document, or undefined if the policy number is unknown. `lines`
 * is undefined if the document isn't ready yet.
 */
export function policyOf(code: string) {
  const quote = issuedPolicy(code);
  if (quote) {
    const customer = quote.product.customer(quote.record);
    return {
      title: `${quote.product.name} policy ${code}`,
      expiryDate: writeDate(quote.expiryDate),
      emailId: customer.emailId,
      lines: [
        `Insured: ${nameOf(customer)}`,
        `In force from ${writeDate(quote.startDate)} to ${writeDate(quote.expiryDate)}`,
        `Premium paid: Rs. ${quote.due.toFixed(2)}`,
      ],
    };
  }
  const holder = HOLDERS.find(({ policies }) => policies.includes(code));
  return (
    holder && {
      title: `Policy ${code}`,
      expiryDate,
      emailId: holder.emailId,
      lines: holder.waiting === code ? undefined : [`Insured: ${holder.name}`],
    }
  );
}

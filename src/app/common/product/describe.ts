import { formatRupees } from '../fields/money';
import { Customer, Product } from './product';

/** A proposer's details, with the field names that most back ends use. */
export interface ProposerDetails {
  firstName?: string;
  lastName?: string;
  /** In the format dd/MM/yyyy. */
  dateOfBirth?: string;
  mobileNumber?: string;
  emailId?: string;
  panNumber?: string;
}

export function toCustomer(proposer: ProposerDetails & { middleName?: string }): Customer {
  return {
    firstName: proposer.firstName ?? '',
    middleName: proposer.middleName,
    lastName: withoutDotPlaceholder(proposer.lastName),
    birthDate: proposer.dateOfBirth ?? '',
    mobile: proposer.mobileNumber ?? '',
    email: proposer.emailId ?? '',
    pan: proposer.panNumber ?? '',
  };
}

export function getFullName(
  customer: Pick<Customer, `${'first' | 'middle' | 'last'}Name`>,
): string {
  const { firstName, middleName, lastName } = customer;
  return [firstName, middleName, lastName].filter(Boolean).join(' ');
}

/** Returns the last name, or '' for ".", which back ends store for people without a last name. */
export function withoutDotPlaceholder(lastName = ''): string {
  return lastName.replace(/^\.$/, '');
}

/** Returns a text such as "1 year, taxes included". */
export function describePriceTerm(years: number | string = 1): string {
  return `${years} ${Number(years) === 1 ? 'year' : 'years'}, taxes included`;
}

/** Returns a text such as "1 of 12 payments, ₹13,999.92 a year", or '' if the premium is paid once a year. */
export function describeInstalments<R>(
  { paymentsPerYear, premium }: Product<R>,
  record: R,
): string {
  const paymentCount = paymentsPerYear?.(record) ?? 1;
  const yearlyPremium = premium(record) * paymentCount;
  return yearlyPremium && paymentCount > 1
    ? `1 of ${paymentCount} payments, ${formatRupees(yearlyPremium)} a year`
    : '';
}

/** Returns a text such as "2 adults and 1 child". */
export function describePeopleCount(
  adults: number | string = 0,
  children: number | string = 0,
): string {
  const texts = [
    Number(adults) && `${adults} ${Number(adults) === 1 ? 'adult' : 'adults'}`,
    Number(children) && `${children} ${Number(children) === 1 ? 'child' : 'children'}`,
  ];
  return texts.filter(Boolean).join(' and ');
}

/**
 * Returns the text for comparisons, without capitals, spaces and punctuation, because back ends change these. "1.5"
 * still differs from "15".
 */
export function normalizeForComparison(text?: string): string {
  return String(text ?? '')
    .toLowerCase()
    .replace(/(\d)[^\p{L}\p{N}]+(?=\d)/gu, '$1|')
    .replace(/[^\p{L}\p{N}|]/gu, '');
}

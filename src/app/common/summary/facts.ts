import { maskEmail, maskTail } from '../fields/masks';
import { Fact } from '../look/facts.component';
import { fullNameOf } from '../record/describe';
import { Customer } from '../record/product';

type Parts = readonly (string | number | null | undefined)[];

interface MoreOfProposer {
  aadhaar?: string;
  address: string;
  nominee: string;
  /** Who the nominee is to the proposer. */
  relation?: string;
}

/** The proposer, on a screen that others see too: contacts and numbers are masked. */
export function proposerFacts(
  customer: Customer,
  { aadhaar, address, nominee, relation }: MoreOfProposer,
): Fact[] {
  const { birthDate, mobile, email, pan } = customer;
  return [
    ['Name', fullNameOf(customer)],
    ['Date of birth', birthDate],
    ['Mobile', maskTail(mobile), 'masked'],
    ['E-mail', maskEmail(email), 'masked'],
    ['PAN', maskTail(pan), 'masked'],
    ['Aadhaar', maskTail(aadhaar), 'masked'],
    ['Address', address],
    ['Nominee', joined([nominee, relation?.toLowerCase()])],
  ];
}

/** "24/12/2026 to 23/12/2027", or when it starts as long as no more is known. */
export function termFact(start = '', end = ''): Fact {
  return end ? ['Policy term', `${start} to ${end}`] : ['Starts on', start];
}

export function addressOf(lines: Parts, city: Parts[0], pinCode: Parts[0]): string {
  return joined([...lines, joined([city, pinCode], ' ')]);
}

export function joined(parts: Parts, by = ', '): string {
  return parts.filter(Boolean).join(by);
}

import { maskEmail, maskTail } from '../fields/masks';
import { Fact } from '../look/facts.component';
import { relationInWords } from '../people/relations';
import { fullNameOf } from '../record/describe';
import { Customer } from '../record/product';
import { Nominee } from '../record/product-nominees';
import { nameOf } from '../record/who';

type Parts = readonly (string | number | null | undefined)[];

interface MoreOfProposer {
  aadhaar?: string;
  address: string;
  nominee?: Nominee;
}

/** The proposer, on a screen that others see too: contacts and numbers are masked. */
export function proposerFacts(
  customer: Customer,
  { aadhaar, address, nominee = {} }: MoreOfProposer,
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
    nomineeFact(nominee),
  ];
}

/** "Sunita Mehta, spouse", or nothing as long as nobody is named. */
export function nomineeInWords({ relation = '', ...who }: Nominee): string {
  const name = nameOf(who);
  return name && joined([name, relationInWords(relation).toLowerCase()]);
}

/**
 * "Sunita Mehta, spouse, 02/11/1981": the date comes last. Not every saved quote tells it, so with and without it customers
 * agree to the same.
 */
export function nomineeFact(
  nominee: Nominee,
  label = 'Nominee',
  agreed = nomineeInWords(nominee),
): Fact {
  return [label, joined([agreed, nominee.firstName && nominee.dateOfBirth]), { agreed }];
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

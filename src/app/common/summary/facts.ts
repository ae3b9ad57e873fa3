import { maskEmail, maskNumber } from '../fields/masks';
import { Fact } from '../look/facts.component';
import { formatRelation } from '../people/relations';
import { getFullName } from '../product/describe';
import { Customer } from '../product/product';
import { Nominee } from '../product/product-nominees';
import { getPersonName } from '../record-people/people';

type TextParts = readonly (string | number | null | undefined)[];

interface ProposerExtras {
  aadhaar?: string;
  address: string;
  nominee?: Nominee;
}

/** Returns facts about the proposer. Contacts and ID numbers are masked, because other people may see the screen. */
export function createProposerFacts(
  customer: Customer,
  { aadhaar, address, nominee = {} }: ProposerExtras,
): Fact[] {
  const { birthDate, mobile, email, pan } = customer;
  return [
    ['Name', getFullName(customer)],
    ['Date of birth', birthDate],
    ['Mobile', maskNumber(mobile), 'masked'],
    ['E-mail', maskEmail(email), 'masked'],
    ['PAN', maskNumber(pan), 'masked'],
    ['Aadhaar', maskNumber(aadhaar), 'masked'],
    ['Address', address],
    createNomineeFact(nominee),
  ];
}

/** "Sunita Mehta, spouse", or '' if the nominee has no name. */
export function getNomineeText({ relation = '', ...nameParts }: Nominee): string {
  const name = getPersonName(nameParts);
  return name && joinTexts([name, formatRelation(relation).toLowerCase()]);
}

/**
 * Returns the nominee as a fact: "Sunita Mehta, spouse, 02/11/1981". The customer has to agree again only if
 * `agreedText` changes. By default, it omits the date of birth, because some saved quotes lack that date.
 */
export function createNomineeFact(
  nominee: Nominee,
  label = 'Nominee',
  agreedText = getNomineeText(nominee),
): Fact {
  return [
    label,
    joinTexts([agreedText, nominee.firstName && nominee.dateOfBirth]),
    { agreed: agreedText },
  ];
}

/** Returns the policy term, for example "24/12/2026 to 23/12/2027", or only the start date if the end is unknown. */
export function createPolicyPeriodFact(startDate = '', endDate = ''): Fact {
  return endDate ? ['Policy term', `${startDate} to ${endDate}`] : ['Starts on', startDate];
}

export function formatAddress(
  addressLines: TextParts,
  city: TextParts[0],
  pinCode: TextParts[0],
): string {
  return joinTexts([...addressLines, joinTexts([city, pinCode], ' ')]);
}

export function joinTexts(parts: TextParts, separator = ', '): string {
  return parts.filter(Boolean).join(separator);
}

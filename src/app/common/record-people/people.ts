import { normalizeForComparison, withoutDotPlaceholder } from '../product/describe';
import { PersonDetails } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';

/** Returns the insured people, and adds the proposer at the end if the proposer isn't insured. */
export function withProposer(
  insuredPeople: readonly PolicyPerson[],
  proposer: PersonDetails,
): PolicyPerson[] {
  if (insuredPeople.some(isProposer)) return [...insuredPeople];
  return [...insuredPeople, { ...proposer, relationshipWithProposer: 'Self', isNotInsured: true }];
}

/** The proposer is the person who buys the policy. Their relation is "Self". */
export function isProposer({
  relationshipWithProposer,
}: {
  relationshipWithProposer?: string;
}): boolean {
  return relationshipWithProposer?.toLowerCase() === 'self';
}

export function getPersonName({ firstName, lastName }: PersonDetails): string {
  return [firstName, withoutDotPlaceholder(lastName)].filter(Boolean).join(' ');
}

/** Returns the name and the birth date as one text that identifies the person. '' if the first name is missing. */
export function createPersonKey({
  firstName,
  lastName = '',
  dateOfBirth = '',
}: PersonDetails): string {
  return firstName ? `${normalizeForComparison(`${firstName} ${lastName}`)} ${dateOfBirth}` : '';
}

import { normalizeText, withoutDotPlaceholder } from '../product/describe';
import { PersonDetails } from '../product/product-nominees';
import { PolicyPerson } from '../product/product-people';

/** Returns the insured people, followed by the proposer if not insured. */
export function withProposer(
  insured: readonly PolicyPerson[],
  proposer: PersonDetails,
): PolicyPerson[] {
  if (insured.some(isProposer)) return [...insured];
  return [...insured, { ...proposer, relationshipWithProposer: 'Self', isNotInsured: true }];
}

/** Whether this person buys the policy, insured or not. */
export function isProposer({
  relationshipWithProposer,
}: {
  relationshipWithProposer?: string;
}): boolean {
  return relationshipWithProposer?.toLowerCase() === 'self';
}

/** "Arvind Mehta" */
export function personName({ firstName, lastName }: PersonDetails): string {
  return [firstName, withoutDotPlaceholder(lastName)].filter(Boolean).join(' ');
}

/** The name and the birth date, which identify a person. '' without a first name. */
export function createPersonKey({
  firstName,
  lastName = '',
  dateOfBirth = '',
}: PersonDetails): string {
  return firstName ? `${normalizeText(`${firstName} ${lastName}`)} ${dateOfBirth}` : '';
}

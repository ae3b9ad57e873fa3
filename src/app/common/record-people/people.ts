import { lastNameIn, normalizeText } from '../product/describe';
import { PersonDetails } from '../product/product-nominees';
import { Party } from '../product/product-people';

/** The insured, and whoever buys, who is one of them or comes after them. */
export function withProposer(insured: readonly Party[], buyer: PersonDetails): Party[] {
  if (insured.some(isSelf)) return [...insured];
  return [...insured, { ...buyer, relationshipWithProposer: 'Self', isNotInsured: true }];
}

/** Whoever buys, insured or not. */
export function isSelf({
  relationshipWithProposer,
}: {
  relationshipWithProposer?: string;
}): boolean {
  return relationshipWithProposer?.toLowerCase() === 'self';
}

/** "Arvind Mehta" */
export function nameOf({ firstName, lastName }: PersonDetails): string {
  return [firstName, lastNameIn(lastName)].filter(Boolean).join(' ');
}

/** The name and the birth date tell it. '' for nobody. */
export function personKey({ firstName, lastName = '', dateOfBirth = '' }: PersonDetails): string {
  return firstName ? `${normalizeText(`${firstName} ${lastName}`)} ${dateOfBirth}` : '';
}

import { lastNameIn, lettersIn } from './describe';
import { Told } from './product-nominees';
import { Party } from './product-people';

/** The insured, and whoever buys, who is one of them or comes after them. */
export function withBuyer(insured: readonly Party[], buyer: Told): Party[] {
  if (insured.some(isSelf)) return [...insured];
  return [...insured, { ...buyer, relationshipWithProposer: 'Self', onlyBuys: true }];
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
export function nameOf({ firstName, lastName }: Told): string {
  return [firstName, lastNameIn(lastName)].filter(Boolean).join(' ');
}

/** The name and the birth date tell it. '' for nobody. */
export function whoIs({ firstName, lastName = '', dateOfBirth = '' }: Told): string {
  return firstName ? `${lettersIn(`${firstName} ${lastName}`)} ${dateOfBirth}` : '';
}

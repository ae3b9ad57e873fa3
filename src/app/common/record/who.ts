import { lastNameIn, lettersIn } from './describe';
import { Told } from './product-nominees';
import { Own, Person } from './product-people';

/** Under the names that most back ends have: one of them alone tells nothing. */
const TOGETHER = [
  ['heightInFeet', 'heightInInch', 'height', 'bmi'],
  ['panNumber', 'validatePan', 'form60', 'form49', 'uploadForm', 'fileName'],
];

export function own<P extends object>(
  part: P,
  none: Partial<P>,
  ...names: readonly (keyof P & string)[]
): Own {
  const lists = TOGETHER.map((list) => list.filter((name) => names.includes(name as never)));
  const others = names.filter((name) => !TOGETHER.flat().includes(name)).map((name) => [name]);
  return { part, none, names: [...lists.filter((list) => list.length), ...others] };
}

/** All that the part tells, but for the names: so no new question can be forgotten. */
export function ownBut<P extends object>(
  part: P,
  none: Partial<P>,
  ...names: readonly (keyof P & string)[]
): Own {
  const told = Object.keys({ ...none, ...part }) as (keyof P & string)[];
  return own(part, none, ...told.filter((name) => !names.includes(name)));
}

/** The insured, and whoever buys, who is one of them or comes after them. `all`: what is told of a buyer alone. */
export function withBuyer(
  insured: readonly Person[],
  buyer: Told,
  ...all: readonly Own[]
): Person[] {
  const isInsured = insured.some(isSelf);
  const people = isInsured
    ? insured
    : [...insured, { ...buyer, relationshipWithProposer: 'Self', own: [] }];
  return people.map((one) => (isSelf(one) ? { ...one, own: [...all, ...one.own] } : one));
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

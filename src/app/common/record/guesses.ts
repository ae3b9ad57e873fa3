import { lettersIn } from './describe';
import { Told } from './product-nominees';

/** Some back ends keep a whole name in one text. Nobody is called like somebody without a name. */
export function isNamesake(one: Told, other: Told): boolean {
  const [names, others] = [one, other].map(({ firstName = '', lastName = '' }) =>
    [firstName, firstName && `${firstName}${lastName}`].map(lettersIn),
  );
  return names.some((name, at) => name && name === others[at]);
}

export function isSamePerson(one: Told, other: Told): boolean {
  return !!one.dateOfBirth && one.dateOfBirth === other.dateOfBirth && isNamesake(one, other);
}

/** What only the one before could tell, once somebody else was typed there. '' erases it in the saved quote, too. */
export function forget<P extends object>(part: P, ...names: (keyof P)[]): void {
  const told = names.filter((name) => part[name]);
  for (const name of told) {
    Object.assign(part, { [name]: typeof part[name] === 'number' ? undefined : '' });
  }
}

/** Whether somebody else stands at a place now. A correction leaves the first name or the birth date. */
export function isSomebodyElse(was: Told, is: Told): boolean {
  return (['firstName', 'dateOfBirth'] as const).every(
    (field) => was[field] && is[field] && lettersIn(was[field]) !== lettersIn(is[field]),
  );
}

import { Told } from './product-nominees';
import { lettersIn } from './proofs.service';

/** The name and the birth date tell it. '' for nobody. */
export function whoIs({ firstName, lastName = '', dateOfBirth = '' }: Told): string {
  return firstName ? `${lettersIn(`${firstName} ${lastName}`)} ${dateOfBirth}` : '';
}

/** Whether two places tell of one person. Some back ends keep a whole name in one text. */
export function isSamePerson(one: Told, other: Told): boolean {
  const [first, birth] = (['firstName', 'dateOfBirth'] as const).map(
    (field) => one[field] && lettersIn(one[field]) === lettersIn(other[field]),
  );
  return !!birth && (!!first || whoIs(one) === whoIs(other));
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

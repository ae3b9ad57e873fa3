import { Told } from './product-nominees';
import { lettersIn } from './proofs.service';

/** The name and the birth date tell it. '' for nobody. */
export function whoIs({ firstName, lastName = '', dateOfBirth = '' }: Told): string {
  return firstName ? `${lettersIn(`${firstName} ${lastName}`)} ${dateOfBirth}` : '';
}

/** Whether somebody else stands at a place now. A correction leaves the first name or the birth date. */
export function isSomebodyElse(was: Told, is: Told): boolean {
  return (['firstName', 'dateOfBirth'] as const).every(
    (field) => was[field] && is[field] && lettersIn(was[field]) !== lettersIn(is[field]),
  );
}

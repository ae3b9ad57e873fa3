import { withoutDotPlaceholder } from '../product/describe';

export type Identity = Record<'firstName' | 'lastName' | 'dateOfBirth' | 'gender', string>;
export type Address = Record<`address${1 | 2 | 3 | 4}` | 'pinCode' | 'city' | 'state', string>;

export function toIdentity(person: Partial<Identity> = {}): Identity {
  const { firstName, lastName, dateOfBirth, gender } = person;
  return {
    firstName: firstName ?? '',
    lastName: withoutDotPlaceholder(lastName).trim(),
    dateOfBirth: dateOfBirth ?? '',
    gender: gender ?? '',
  };
}

/** Back ends require a last name, so "." is sent if there is none. */
export function getNamesToSend({ firstName, lastName }: Pick<Identity, 'firstName' | 'lastName'>) {
  return { firstName: firstName.trim(), lastName: lastName.trim() || '.' };
}

/** The last word becomes the last name. */
export function splitFullName(fullName: string) {
  const [firstName, lastName = ''] = fullName.trim().split(/\s+(?=\S+$)/);
  return getNamesToSend({ firstName, lastName });
}

/** Returns the previous number if the entry is still masked, because it wasn't changed then. */
export function getAadhaarToSend(enteredNumber: string, previousNumber = ''): string {
  return enteredNumber.includes('X') ? previousNumber : enteredNumber;
}

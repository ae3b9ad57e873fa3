import { withoutDotPlaceholder } from '../product/describe';

export type Identity = Record<'firstName' | 'lastName' | 'dateOfBirth' | 'gender', string>;
export type Address = Record<`address${1 | 2 | 3 | 4}` | 'pinCode' | 'city' | 'state', string>;

export function identityOf(person: Partial<Identity> = {}): Identity {
  const { firstName, lastName, dateOfBirth, gender } = person;
  return {
    firstName: firstName ?? '',
    lastName: withoutDotPlaceholder(lastName).trim(),
    dateOfBirth: dateOfBirth ?? '',
    gender: gender ?? '',
  };
}

/** The back ends need a last name; "." stands for none. */
export function namesToSend({ firstName, lastName }: Pick<Identity, 'firstName' | 'lastName'>) {
  return { firstName: firstName.trim(), lastName: lastName.trim() || '.' };
}

/** For a name that was typed in one field: its last word is the last name. */
export function splitFullName(fullName: string) {
  const [firstName, lastName = ''] = fullName.trim().split(/\s+(?=\S+$)/);
  return namesToSend({ firstName, lastName });
}

/** A number that is still masked was not changed. */
export function aadhaarToSend(enteredNumber: string, previousNumber = ''): string {
  return enteredNumber.includes('X') ? previousNumber : enteredNumber;
}

import { withoutDotPlaceholder } from '../product/describe';

export type Identity = Record<'firstName' | 'lastName' | 'dateOfBirth' | 'gender', string>;
export type Address = Record<`address${1 | 2 | 3 | 4}` | 'pinCode' | 'city' | 'state', string>;

export function normalizeIdentity(person: Partial<Identity> = {}): Identity {
  const { firstName, lastName, dateOfBirth, gender } = person;
  return {
    firstName: firstName ?? '',
    lastName: withoutDotPlaceholder(lastName).trim(),
    dateOfBirth: dateOfBirth ?? '',
    gender: gender ?? '',
  };
}

/** Returns the names as back ends expect them. A last name is required, so "." is sent if there is none. */
export function getNamesToSend({ firstName, lastName }: Pick<Identity, 'firstName' | 'lastName'>) {
  return { firstName: firstName.trim(), lastName: lastName.trim() || '.' };
}

/**
 * For "Asha Devi Rao", returns the first name "Asha Devi" and the last name "Rao". For "Asha", the last name is ".".
 */
export function splitFullNameToSend(fullName: string) {
  const [firstName, lastName = ''] = fullName.trim().split(/\s+(?=\S+$)/);
  return getNamesToSend({ firstName, lastName });
}

/** Returns the entered Aadhaar number, or the previous one if the user has left the masked number unchanged. */
export function getAadhaarToSend(enteredNumber: string, previousNumber = ''): string {
  return enteredNumber.includes('X') ? previousNumber : enteredNumber;
}

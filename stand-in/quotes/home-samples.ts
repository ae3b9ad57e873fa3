/*
 * Turns a Person into the contact, property and proposer details of a home insurance sample. Both
 * addresses get their area, city, state and PIN code from placeOf, so they agree, and the nominee
 * is the Spouse from familyOf.
 */
import { stateOf } from '../places';
import { emailOf, familyOf, Person } from './people';

/** Returns the details that the proposer enters before the first price. */
export function contactOf(person: Person) {
  const { firstName, mobileNumber } = person;
  return { firstName, mobileNumber, email: emailOf(person) };
}

export function propertyOf(person: Person) {
  return { address1: '14 Lake View Road', ...placeOf(person) };
}

export function proposerOf(person: Person) {
  const { lastName, gender, dateOfBirth } = person;
  const nominee = familyOf(person).Spouse;
  // Keep the spellings dateofBirth and nomineFirstName, because home.ts reads a proposer's details
  // under these keys.
  return {
    lastName,
    gender,
    dateofBirth: dateOfBirth,
    occupation: 'Engineer',
    panNumber: 'ABCPM4321K',
    validatePan: 'Yes' as const,
    addressLine1: '14 Lake View Road',
    ...placeOf(person),
    nomineFirstName: nominee.firstName,
    nomineLastName: nominee.lastName,
    nomineeDOB: nominee.dateOfBirth,
    nomineeGender: nominee.gender,
    nomineeOccupation: 'Teacher',
    nomineeRelationShipWithProposer: 'SPOUSE',
  };
}

function placeOf({ city }: Person) {
  return { area: 'Kothrud', city, district: city, state: stateOf(city), pincode: 411038 };
}

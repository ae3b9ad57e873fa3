/*
 * Builds the records of a sample health proposal in stages, from a first price without names to a
 * complete proposer. Each stage returns only the blocks that it changes, and product-specific
 * fields come from the `newMember`, `premiumData` and `sellerOf` arguments. The family comes from
 * `familyOf`, whose order matters because measures and birth dates are assigned by position.
 */
import {
  InsuredDetailsData,
  newLifestyleDetails,
  newMedicalDetails,
} from '../../src/app/health-insurance/shared/health.model';
import { stateOf } from '../places';
import { emailOf, familyOf, Person } from './people';
import type { Auth } from './samples';

/**
 * The values of a row agree: 5 ft 9 in is about 175 cm, and 74 / 1.75² is about 24. `bmi` is text
 * because `checkMeasures` expects a string by default.
 */
export const MEASURES = [
  { heightInFeet: 5, heightInInch: 9, height: 175, weight: 74, bmi: '24' },
  { heightInFeet: 5, heightInInch: 4, height: 163, weight: 61, bmi: '23' },
  { heightInFeet: 4, heightInInch: 8, height: 142, weight: 38, bmi: '19' },
];

/**
 * Returns the insured family as entered for the first price: without names, and only the proposer
 * has a date of birth.
 */
function pricedFamily<M extends InsuredDetailsData>(
  person: Person,
  newMember: (relation: string) => M,
): M[] {
  // Index 0 must be the proposer, since only that entry keeps a birth date.
  return Object.entries(familyOf(person)).map(([relation, { gender }], index) => ({
    ...newMember(relation),
    gender,
    dateOfBirth: index ? '' : person.dateOfBirth,
  }));
}

export function namedFamily<M extends InsuredDetailsData>(
  person: Person,
  newMember: (relation: string) => M,
): M[] {
  // Later spreads override the defaults from `newMember`. With names and birth dates present,
  // `checkEldest` compares them with `elderMemberDob`, so the proposer must be the eldest.
  return Object.entries(familyOf(person)).map(([relation, identity], index) => ({
    ...newMember(relation),
    ...identity,
    ...MEASURES[index],
    occupation: relation === 'Daughter' ? '' : 'Teacher',
  }));
}

/**
 * Returns the stages of a sample proposal, from the first price to the complete proposal. Most
 * health products use them.
 */
export function healthStages<
  M extends InsuredDetailsData,
  const D extends object,
  S extends object,
>(newMember: (relation: string) => M, premiumData: D, sellerOf: (agentId: string) => S) {
  return {
    // `premiumData` is spread last, so a product can replace defaults such as the one-year period.
    // The head counts must match the family: 2 adults and 1 child make 3.
    quoted: (person: Person, auth: Auth) => ({
      ...sellerOf(auth.agentId),
      authenticationData: auth,
      calculatePremiumData: {
        elderMemberDob: person.dateOfBirth,
        periodOfInsurance: '1',
        noOfPersons: 3,
        noOfAdults: 2,
        noOfChilds: 1,
        city: person.city,
        ...premiumData,
      },
      insuredDetailsData: pricedFamily(person, newMember),
      proposerDetailsData: contactOf(person),
    }),
    insured: (person: Person) => ({ insuredDetailsData: namedFamily(person, newMember) }),
    medical: (person: Person) => ({
      insuredDetailsData: namedFamily(person, newMember).map(withAnswers),
    }),
    /** Adds the proposer's details, which completes the proposal. */
    proposer: (person: Person) => ({ proposerDetailsData: proposerOf(person) }),
  };
}

/** Answers all health questions of an insured person with "No". */
export function withAnswers<M extends InsuredDetailsData>(one: M) {
  return {
    ...one,
    medicalDetails: { ...newMedicalDetails(), medicalQuestionOne: 'No' },
    lifestyleDetails: newLifestyleDetails(),
    additionMedicalDetails: [],
  };
}

export function contactOf(person: Person) {
  return {
    mobileNumber: person.mobileNumber,
    emailId: emailOf(person),
    city: person.city,
    state: stateOf(person.city),
  };
}

export function proposerOf(person: Person) {
  // The PAN fits `isPan`, so no Form 60 is needed, and the PIN code has the six digits that
  // `checkDetails` requires.
  return {
    ...familyOf(person).Self,
    panNumber: 'ABCPM4321K',
    validatePan: 'Yes' as const,
    address1: '14 Lake View Road',
    address2: 'Near the post office',
    pinCode: '411038',
    nomineeRelationship: 'SPOUSE',
    nomineeFirstName: 'Sunita',
    nomineeLastName: person.lastName,
    nomineeDateOfBirth: '02/11/1981',
    nomineeGender: 'Female',
    nomineeAddress1: '14 Lake View Road',
    nomineeCity: person.city,
    nomineeState: stateOf(person.city),
    nomineePincode: '411038',
  };
}

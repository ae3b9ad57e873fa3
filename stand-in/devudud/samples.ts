/*
 * Builds sample trips, from a first quote for a family to a proposer with an address, plus two
 * special cases. The stages are partial records that build on each other: `insured`, for example,
 * adds the proposer's last name but not the first name. Travel dates are counted from today, so
 * that the samples don't expire.
 */
import { addDays, subDays } from 'date-fns';
import {
  createDefaultTraveller,
  DevududModel,
  TravellerDetail,
} from '../../src/app/travel-insurance/devudud/devudud.model';
import { DEVUDUD } from '../../src/app/travel-insurance/devudud/devudud.product';
import { writeDate } from '../dates';
import { stateOf } from '../places';
import { emailOf, familyOf, Person } from '../quotes/people';
import { Samples } from '../quotes/samples';

/** The name that the app sends until the customer's real name is known. */
const NOBODY = { firstName: 'Customer', lastName: 'Customer' };

export const samples = {
  count: 6,
  newRecord: () => DEVUDUD.newRecord(),
  stages: {
    // Holds just enough for a price: only the first traveller has a name, the others only birth
    // dates. `noOfTraveller` must equal the size of the family, or `price` refuses the record.
    quoted: (person, auth) => ({
      authenticationDetails: auth,
      product: {
        planName: 'Leisure Trip',
        planType: 'Classic',
        countryGroup: createDefaultTraveller().countryGroup,
        travelPurpose: 'Holiday',
        sumInsured: 50000,
        noOfTraveller: 3,
        ...trip(new Date()),
      },
      proposer: {
        firstName: person.firstName,
        dateofBirth: person.dateOfBirth,
        mobileNumber: person.mobileNumber,
        email: emailOf(person),
      },
      travellerDetails: named(person).map(({ dateofBirth }, at) => ({
        ...createDefaultTraveller(),
        ...(at === 0 && { firstName: person.firstName, relationshipWithProposer: 'Self' }),
        dateofBirth,
      })),
    }),
    // Replaces the travellers by complete ones, with the passports and nominees that
    // `checkComplete` asks for.
    insured: (person) => ({
      travellerDetails: named(person),
      proposer: { lastName: person.lastName, gender: person.gender, occupation: 'Teacher' },
    }),
    proposer: ({ city }) => ({
      proposer: { addressLine1: '14 Lake View Road', city, state: stateOf(city) },
    }),
  },
  special: {
    // Two days ago is the latest start that `checkDates` refuses. The trip still has 12 days to
    // go, so it isn't over.
    begun: () => ({ product: trip(subDays(new Date(), 2)) }),
    // The placeholder names are enough for a price, but the empty address keeps `checkComplete`
    // from accepting the record.
    student: () => ({
      product: { planName: 'Student', planType: 'Gold', sumInsured: 100000, noOfTraveller: 1 },
      proposer: { ...NOBODY, addressLine1: '' },
      travellerDetails: [{ ...createDefaultTraveller(), ...NOBODY, dateofBirth: '21/06/2010' }],
    }),
  },
} satisfies Samples<DevududModel>;

/**
 * Adding 14 days makes a trip of 15 days, as `price` counts the first day too.
 */
function trip(start: Date) {
  return { travelStartDate: writeDate(start), travelEndDate: writeDate(addDays(start, 14)) };
}

/**
 * Returns a complete traveller for each family member, in the order of `familyOf`. The stage
 * `quoted` relies on "Self" being first.
 */
function named(person: Person): TravellerDetail[] {
  const { Self: self, Spouse: spouse } = familyOf(person);
  return Object.entries(familyOf(person)).map(([relation, { dateOfBirth, ...identity }], at) => {
    // The proposer names the spouse as nominee, and the others name the proposer.
    const nominee = relation === 'Self' ? spouse : self;
    return {
      ...createDefaultTraveller(),
      ...identity,
      dateofBirth: dateOfBirth,
      relationshipWithProposer: relation,
      occupation: relation === 'Daughter' ? 'Student' : 'Teacher',
      passportNo: `N204417${at}`,
      nominee: {
        relationShip: relation === 'Daughter' ? 'Father' : 'Spouse',
        firstName: nominee.firstName,
        lastName: nominee.lastName,
        dateOfBirth: nominee.dateOfBirth,
      },
    };
  });
}

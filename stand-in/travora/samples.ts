/*
 * Builds sample records for trip insurance, where each function returns only the fields that its
 * stage adds. The first stage has enough for a price, and the later ones fill in what
 * `checkComplete` requires. Dates are counted from today, so the trips don't go out of date.
 */
import { addDays, subDays } from 'date-fns';
import {
  TravellerDetail,
  TravoraModel,
} from '../../src/app/travel-insurance/travora/travora.model';
import { TRAVORA } from '../../src/app/travel-insurance/travora/travora.product';
import { writeDate } from '../dates';
import { contactOf } from '../quotes/health-samples';
import { familyOf, Person } from '../quotes/people';
import { Samples } from '../quotes/samples';

export const samples = {
  count: 8,
  newRecord: () => TRAVORA.newRecord(),
  stages: {
    // For a price, only the first traveller needs a name. The two empty ones make the list as long
    // as `noofInsureds`.
    quoted: (person, auth) => {
      const { firstName, lastName, dateOfBirth } = person;
      const self = { firstName, lastName, dateOfBirth };
      return {
        authenticationDetails: auth,
        product: {
          planType: 'E',
          noofInsureds: 3,
          ...trip(new Date(), 9),
          personalAccidentSI: 100000,
          hospitalCashSI: 100000,
          repatriationMortalSI: 20000,
        },
        proposerDetails: { ...self, ...contactOf(person) },
        TravellerDetails: [{ ...self, relationshipWithProposer: 'Self' }, {}, {}],
      };
    },
    insured: (person) => ({
      TravellerDetails: named(person),
      proposerDetails: { gender: person.gender },
    }),
    proposer: () => ({
      proposerDetails: { address1: '14 Lake View Road', occupation: 'Teacher' },
    }),
  },
  special: {
    // Two days ago is the latest start that `checkNotBegun` refuses.
    begun: () => ({ product: trip(subDays(new Date(), 2), 9) }),
    'ten travellers': (person) => ({
      product: { noofInsureds: 10 },
      TravellerDetails: [
        ...named(person),
        ...Array.from({ length: 7 }, (_, at) => ({
          ...named(person)[2],
          firstName: `Friend${at + 1}`,
          relationshipWithProposer: 'Friend',
        })),
      ],
    }),
  },
} satisfies Samples<TravoraModel>;

function trip(start: Date, days: number) {
  return {
    travelstartdate: writeDate(start),
    travelenddate: writeDate(addDays(start, days)),
    totalnoofdaystravel: days,
  };
}

/**
 * The proposer is the nominee of the other travellers, and the spouse is the nominee of the
 * proposer.
 */
function named(person: Person): TravellerDetail[] {
  const { Self: self, Spouse: spouse } = familyOf(person);
  // The travellers keep the order of `familyOf`. "Self" has to come first there, because
  // `checkRecord` compares the first traveller's name with the proposer's.
  return Object.entries(familyOf(person)).map(([relation, identity]) => {
    const nominee = relation === 'Self' ? spouse : self;
    return {
      ...identity,
      relationshipWithProposer: relation,
      nomineeRelationship: relation === 'Daughter' ? 'Father' : 'Spouse',
      nomineeFirstName: nominee.firstName,
      nomineeLastName: nominee.lastName,
      nomineeDateOfBirth: nominee.dateOfBirth,
    };
  });
}

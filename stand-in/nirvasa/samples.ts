/*
 * Provides Nirvasa sample data for a person and the family that `familyOf` returns. The stages
 * `quoted`, `insured` and `medical` each return the whole list of insured people, with more filled
 * in each time: birth dates and genders, then names and measures, then health answers. `answered`
 * therefore builds on `named` instead of adding to an earlier list.
 */
import { getHeightInCentimetres } from '../../src/app/health-insurance/nirvasa/nirvasa-request';
import {
  newNirvasaInsured,
  NirvasaInsured,
  RootObject,
} from '../../src/app/health-insurance/nirvasa/nirvasa.model';
import { NIRVASA } from '../../src/app/health-insurance/nirvasa/nirvasa.product';
import { NIRVASA_HEALTH } from '../../src/app/health-insurance/nirvasa/questions';
import { contactOf, MEASURES, proposerOf } from '../quotes/health-samples';
import { familyOf, Person } from '../quotes/people';
import { Samples } from '../quotes/samples';

export const samples = {
  count: 18,
  newRecord: () => NIRVASA.newRecord(),
  stages: {
    quoted: (person, auth) => ({
      authenticationDetails: auth,
      insuredDetails: Object.entries(familyOf(person)).map(([relation, one]) => ({
        ...newNirvasaInsured(relation),
        dateOfBirth: one.dateOfBirth,
        gender: one.gender,
      })),
      proposerDetails: contactOf(person),
    }),
    insured: (person) => ({ autoRenewal: 'Yes', insuredDetails: named(person) }),
    /** Answers all health questions with "No". */
    medical: (person) => ({ insuredDetails: answered(person) }),
    proposer: (person) => ({
      proposerDetails: { ...proposerOf(person), occupation: 'Teacher' },
    }),
  },
} satisfies Samples<RootObject>;

/**
 * `MEASURES` is read by position, so it needs an entry for each family member. The later spreads
 * win: the identity and the measures replace the defaults of a new insured person. The height is
 * derived from the same feet and inches, so the two can't disagree.
 */
function named(person: Person): NirvasaInsured[] {
  return Object.entries(familyOf(person)).map(([relation, identity], at) => {
    const { heightInFeet, heightInInch } = MEASURES[at];
    const measures = { heightInFeet, heightInInch };
    const height = getHeightInCentimetres(measures);
    return { ...newNirvasaInsured(relation), ...identity, ...measures, height };
  });
}

/**
 * `applyAnswers` works on a whole record and changes it in place, which is why the people are put
 * into a new record first and read back from it.
 */
function answered(person: Person): NirvasaInsured[] {
  const record = { ...NIRVASA.newRecord(), insuredDetails: named(person) };
  NIRVASA_HEALTH.applyAnswers(record, NIRVASA_HEALTH.people(record));
  return record.insuredDetails;
}

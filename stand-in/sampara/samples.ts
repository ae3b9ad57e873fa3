/*
 * Builds the Sampara records for sample quotes, each for the family of one person. `newRecord`
 * gives the blank record, and the stages supply what a sale gathers step by step: the data for a
 * price, then names and nominees, then the proposer's address and contact details. The `insured`
 * stage builds its list of people afresh instead of extending the one from `quoted`, so
 * occupations are set in both.
 */
import { SAMPARA } from '../../src/app/personalaccident-insurance/sampara/sampara.product';
import {
  AccidentInsured,
  newInsuredPerson,
} from '../../src/app/personalaccident-insurance/shared/accident.model';
import {
  CalculatePremiumRequest,
  NO_COVERS,
} from '../../src/app/personalaccident-insurance/shared/plan.model';
import { contactOf, proposerOf } from '../quotes/health-samples';
import { familyOf, Person } from '../quotes/people';
import { Samples } from '../quotes/samples';
import { ROZUVU } from '../users';

export const samples = {
  count: 14,
  shared: [ROZUVU],
  newRecord: () => SAMPARA.newRecord(),
  stages: {
    // Only birth date and gender are taken from the family here; the names come with the `insured`
    // stage.
    quoted: (person, auth) => ({
      authenticationDetails: auth,
      product: { sumInsured: 500000, installmentTerm: 1, ...NO_COVERS },
      insuredDetails: Object.entries(familyOf(person)).map(([relation, { dateOfBirth, gender }]) =>
        withJob({ ...newInsuredPerson(relation), dateOfBirth, gender }),
      ),
    }),
    insured: (person) => ({
      autoRenewal: 'Yes',
      insuredDetails: Object.entries(familyOf(person)).map(([relation, identity]) =>
        withNominee(withJob({ ...newInsuredPerson(relation), ...identity }), person),
      ),
      proposerDetails: familyOf(person).Self,
    }),
    proposer: (person) => {
      const { address1, address2, panNumber, pinCode, validatePan } = proposerOf(person);
      const home = { address1, address2, pinCode };
      // Holds no name or birth date, since the `insured` stage has already supplied the proposer's
      // identity.
      return { proposerDetails: { ...home, ...contactOf(person), panNumber, validatePan } };
    },
  },
} satisfies Samples<CalculatePremiumRequest>;

/**
 * Anyone but a 'Daughter' becomes a teacher, so another kind of child added to the family would
 * need a case here.
 */
function withJob(person: AccidentInsured): AccidentInsured {
  const isGrown = person.relationshipWithProposer !== 'Daughter';
  return { ...person, occupation: isGrown ? 'Teacher' : 'Student' };
}

function withNominee(one: AccidentInsured, person: Person): AccidentInsured {
  const { Self, Spouse } = familyOf(person);
  const isSelf = one.relationshipWithProposer === 'Self';
  // Self names the spouse; the spouse and the daughter both name Self.
  const nominee = isSelf ? Spouse : Self;
  // The daughter's nominee is the main person, so that person's gender decides between 'FATHER'
  // and 'MOTHER'.
  const parent = person.gender === 'Male' ? 'FATHER' : 'MOTHER';
  return {
    ...one,
    nomineeRelationship: one.relationshipWithProposer === 'Daughter' ? parent : 'SPOUSE',
    nomineeFirstName: nominee.firstName,
    nomineeLastName: nominee.lastName,
    nomineeDateOfBirth: nominee.dateOfBirth,
    nomineeGender: nominee.gender,
  };
}

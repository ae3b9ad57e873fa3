/*
 * Makes sample quotes for Brevola in three stages, each returning only the parts of the record
 * that it fills in. A quoted sample has insured persons without names, the next stage replaces
 * them with the named family, and the last one adds the proposer with a nominee.
 */
import {
  createBrevolaInsuredPerson,
  DevazuBrevola,
  InsuredDetail,
} from '../../src/app/sarvik/brevola.model';
import { BREVOLA } from '../../src/app/sarvik/brevola.product';
import { contactOf, proposerOf } from '../quotes/health-samples';
import { familyOf, Person } from '../quotes/people';
import { Samples } from '../quotes/samples';

export const samples = {
  count: 16,
  newRecord: () => BREVOLA.newRecord(),
  stages: {
    quoted: (person, auth) => {
      // The shared samples say `emailId`, but the record's field is `email`.
      const { emailId: email, ...contact } = contactOf(person);
      return {
        authenticationData: auth,
        insuredDetails: family(person).map((one) => ({ ...one, firstName: '', lastName: '' })),
        proposerDetails: { ...contact, email },
      };
    },
    insured: (person) => ({ insuredDetails: family(person) }),
    proposer: (person) => {
      const { nomineeDateOfBirth: nomineeDob, ...proposer } = proposerOf(person);
      return { proposerDetails: { ...proposer, nomineeDob } };
    },
  },
} satisfies Samples<DevazuBrevola>;

/**
 * Later spreads win, so the spouse's plan, benefit and accident cover replace the defaults.
 */
function family(person: Person): InsuredDetail[] {
  return Object.entries(familyOf(person)).map(([relation, identity]) => ({
    ...createBrevolaInsuredPerson(relation),
    ...identity,
    occupation: relation === 'Daughter' ? '' : 'Teacher',
    ...(relation === 'Spouse' && {
      planType: 'Gold',
      dailyBenefit: 1000,
      isPersonalAccidentOptd: 'Yes',
    }),
  }));
}

import { ANSWERS, sixAnswers, TESSEL_HEALTH } from '../../src/app/health-insurance/thp/questions';
import {
  newTesselInsured,
  newTesselPolicy,
  TesselInsured,
  ThpPolicyModel,
} from '../../src/app/health-insurance/thp/thp.model';
import { contactOf, namedFamily, pricedFamily, proposerOf } from '../quotes/health-samples';
import { Person } from '../quotes/people';
import { Samples, SampleState } from '../quotes/samples';
import { GROUP_COMPANIES } from '../users';

export type TesselState = SampleState<typeof samples>;

export const samples = {
  count: 20,
  shared: GROUP_COMPANIES,
  newRecord: newTesselPolicy,
  stages: {
    /** Family, plan and contact details */
    quoted: (person, auth) => ({
      ...seller(auth.agentId),
      authenticationData: auth,
      calculatePremiumData: {
        elderMemberDob: person.dateOfBirth,
        planType: 'Supreme',
        sumInsured: '1000000',
        coverageType: 'Family Floater',
        periodOfInsurance: '1',
        noOfPersons: 3,
        noOfAdults: 2,
        noOfChilds: 1,
        city: person.city,
      },
      insuredDetailsData: pricedFamily(person, newTesselInsured),
      proposerDetailsData: contactOf(person),
    }),
    /** Names, birth dates and measures of the family */
    insured: (person) => ({ insuredDetailsData: namedFamily(person, newTesselInsured) }),
    /** All health questions answered */
    medical: (person) => ({ insuredDetailsData: answered(person, () => false) }),
    /** Complete: the summary opens next */
    proposer: (person) => ({ proposerDetailsData: proposerOf(person) }),
  },
  special: {
    /** The first one has one of the conditions with readings, which are not there yet */
    'no readings': (person) => ({
      insuredDetailsData: answered(person, (at, answer) => !at && answer === 'medicalQuestionSix'),
      proposerDetailsData: { address1: '' },
    }),
  },
} satisfies Samples<ThpPolicyModel>;

function seller(agentId: string) {
  const bank = {
    isdirectCustomer: 'No' as const,
    userType: 'ruvivoUser',
    ruvivoDetails: { ruvivoAccountManagerCode: '1001', lgName: 'Sunil Patwardhan' },
  };
  return /RUVIVO/.test(agentId) ? bank : {};
}

function answered(person: Person, isYes: (at: number, answer: string) => boolean): TesselInsured[] {
  const record = newTesselPolicy();
  record.insuredDetailsData = namedFamily(person, newTesselInsured).map((one) => ({
    ...one,
    medicalDetails: sixAnswers(),
    additionMedicalDetails: [],
  }));
  TESSEL_HEALTH.enterAnswers(
    record,
    TESSEL_HEALTH.people(record).map((one, at) => ({
      ...one,
      answers: Object.fromEntries(ANSWERS.map((name) => [name, { yes: isYes(at, name) }])),
    })),
  );
  return record.insuredDetailsData;
}

/*
 * Builds sample records for the health product in stages. Most stages come from `healthStages`,
 * which gets this product's plan and `sellerOf`, while the health answers come from `answered`.
 * That function lets the app's own question code write the answers, so the samples needn't repeat
 * how a record stores them.
 */
import { newMedicalDetails } from '../../src/app/health-insurance/shared/health.model';
import { ANSWER_FIELDS, TESSEL_HEALTH } from '../../src/app/health-insurance/thp/questions';
import {
  newTesselInsured,
  newTesselRecord,
  TesselInsured,
  ThpPolicyModel,
} from '../../src/app/health-insurance/thp/thp.model';
import { healthStages, namedFamily } from '../quotes/health-samples';
import { Person } from '../quotes/people';
import { Samples } from '../quotes/samples';
import { GROUP_COMPANIES } from '../users';

export const samples = {
  count: 20,
  shared: GROUP_COMPANIES,
  newRecord: newTesselRecord,
  stages: {
    ...healthStages(
      newTesselInsured,
      { planType: 'Supreme', sumInsured: '1000000', coverageType: 'Family Floater' },
      sellerOf,
    ),
    /** Answers all health questions with "No". */
    medical: (person) => ({ insuredDetailsData: answered(person, () => false) }),
  },
  special: {
    /** The proposer has a condition such as diabetes, but hasn't entered yet how severe it is. */
    'no readings': (person) => ({
      insuredDetailsData: answered(person, (at, answer) => !at && answer === 'medicalQuestionSix'),
      proposerDetailsData: { address1: '' },
    }),
  },
} satisfies Samples<ThpPolicyModel>;

function sellerOf(agentId: string) {
  const bank = {
    isdirectCustomer: 'No' as const,
    userType: 'ruvivoUser',
    ruvivoDetails: { ruvivoAccountManagerCode: '1001', lgName: 'Sunil Patwardhan' },
  };
  // Matches the name anywhere in the agent id, as in "RUVIVO0417". Other sellers add no fields.
  return /RUVIVO/.test(agentId) ? bank : {};
}

function answered(person: Person, isYes: (at: number, answer: string) => boolean): TesselInsured[] {
  const record = newTesselRecord();
  record.insuredDetailsData = namedFamily(person, newTesselInsured).map((one) => ({
    ...one,
    medicalDetails: newMedicalDetails(),
    additionMedicalDetails: [],
  }));
  // Writes the answers into `record` itself, which is why the return value isn't used. `isYes`
  // gets the member's position and the question's name, so `no readings` can answer "Yes" to the
  // sixth question for the first member alone.
  TESSEL_HEALTH.applyAnswers(
    record,
    TESSEL_HEALTH.people(record).map((one, at) => ({
      ...one,
      answers: Object.fromEntries(ANSWER_FIELDS.map((name) => [name, { yes: isYes(at, name) }])),
    })),
  );
  return record.insuredDetailsData;
}

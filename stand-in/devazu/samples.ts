import {
  DevazuInsured,
  DevazuPolicyModel,
  newDevazuInsured,
  newDevazuPolicy,
} from '../../src/app/health-insurance/devazu/devazu.model';
import {
  contactOf,
  namedFamily,
  pricedFamily,
  proposerOf,
  withAnswers,
} from '../quotes/health-samples';
import { Person } from '../quotes/people';
import { Samples, SampleState } from '../quotes/samples';

export type DevazuState = SampleState<typeof samples>;

export const samples = {
  count: 34,
  shared: ['RORO', 'RUVIVO'],
  newRecord: newDevazuPolicy,
  stages: {
    /** Family, plan and contact details */
    quoted: (person, auth) => ({
      ...seller(auth.agentId),
      authenticationData: auth,
      calculatePremiumData: {
        elderMemberDob: person.dateOfBirth,
        planType: 'Supreme',
        sumInsured: '1000000',
        periodOfInsurance: '1',
        hospitalCashbenefitOpted: 'on',
        consumableItemsCoverageOpted: 'Yes',
        noOfPersons: 3,
        noOfAdults: 2,
        noOfChilds: 1,
        city: person.city,
      },
      insuredDetailsData: pricedFamily(person, newDevazuInsured),
      proposerDetailsData: contactOf(person),
    }),
    /** Names, birth dates and measures of the family */
    insured: (person) => ({
      insuredDetailsData: namedFamily(person, newDevazuInsured),
    }),
    /** A health question answered "Yes", the illness not yet described */
    illness: (person) => ({ insuredDetailsData: withIllness(person, '') }),
    /** All health questions answered */
    medical: (person) => ({
      insuredDetailsData: namedFamily(person, newDevazuInsured).map(withAnswers),
    }),
    /** Complete: the summary opens next */
    proposer: (person) => ({ proposerDetailsData: proposerOf(person) }),
  },
  special: {
    /** For an underwriter */
    referred: (person) => ({ insuredDetailsData: withIllness(person, 'Heart disease') }),
  },
} satisfies Samples<DevazuPolicyModel>;

function seller(agentId: string) {
  const bank = /RUVIVO|OSTREL/.exec(agentId)?.[0].toLowerCase();
  if (!bank) return { userType: 'ravododUser' };
  return {
    isdirectCustomer: 'No' as const,
    userType: `${bank}User`,
    campaignCode: 'ABZ1',
    ruvivoDetails: { ruvivoAccountManagerCode: '1001', lgName: 'Sunil Patwardhan' },
  };
}

/** The first one has said "Yes" to the second question. */
function withIllness(person: Person, nameOfIllness: string): DevazuInsured[] {
  const [self, ...others] = namedFamily(person, newDevazuInsured).map(withAnswers);
  const illness = {
    nameOfIllness,
    monthOfDiagnosis: '',
    yearOfDiagnosis: '',
    medicationDetail: '',
    treatmentOutCome: '',
  };
  Object.assign(self.medicalDetails, { medicalQuestionTwo: 'Yes', medicalQuestionTwoTem: true });
  return [{ ...self, additionMedicalDetails: [illness] }, ...others];
}

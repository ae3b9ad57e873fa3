import {
  DevazuInsured,
  DevazuPolicyModel,
  newDevazuInsured,
  newDevazuRecord,
} from '../../src/app/health-insurance/devazu/devazu.model';
import { healthStages, namedFamily, withAnswers } from '../quotes/health-samples';
import { Person } from '../quotes/people';
import { Samples } from '../quotes/samples';

const { quoted, insured, medical, proposer } = healthStages(
  newDevazuInsured,
  {
    planType: 'Supreme',
    sumInsured: '1000000',
    hospitalCashbenefitOpted: 'on',
    consumableItemsCoverageOpted: 'Yes',
  },
  sellerOf,
);

export const samples = {
  count: 34,
  shared: ['RORO', 'RUVIVO'],
  newRecord: newDevazuRecord,
  stages: {
    quoted,
    insured,
    /**
     * The proposer has answered a health question with "Yes", but hasn't described the illness yet.
     */
    illness: (person) => ({ insuredDetailsData: withIllness(person, '') }),
    medical,
    proposer,
  },
  special: {
    /** The proposer has a heart disease, so an underwriter has to approve the proposal. */
    referred: (person) => ({ insuredDetailsData: withIllness(person, 'Heart disease') }),
  },
} satisfies Samples<DevazuPolicyModel>;

function sellerOf(agentId: string) {
  const bank = /RUVIVO|OSTREL/.exec(agentId)?.[0].toLowerCase();
  if (!bank) return { userType: 'ravododUser' };
  return {
    isdirectCustomer: 'No' as const,
    userType: `${bank}User`,
    campaignCode: 'ABZ1',
    ruvivoDetails: { ruvivoAccountManagerCode: '1001', lgName: 'Sunil Patwardhan' },
  };
}

/**
 * Returns the insured family. The proposer has this illness, and has answered the second health
 * question with "Yes".
 */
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

import {
  newTopUpInsured,
  newTopUpPolicy,
  VarelTopUpPolicyModel,
} from '../../src/app/health-insurance/varel-topup/varel-topup.model';
import {
  contactOf,
  namedFamily,
  pricedFamily,
  proposerOf,
  withAnswers,
} from '../quotes/health-samples';
import { Samples, SampleState } from '../quotes/samples';
import { GROUP_COMPANIES } from '../users';

export type VarelTopUpState = SampleState<typeof samples>;

export const samples = {
  count: 18,
  shared: GROUP_COMPANIES,
  newRecord: newTopUpPolicy,
  stages: {
    /** Family, sums and contact details */
    quoted: (person, auth) => ({
      ...seller(auth.agentId),
      authenticationData: auth,
      calculatePremiumData: {
        elderMemberDob: person.dateOfBirth,
        sumInsured: '1000000',
        deductibleAmount: '200000',
        coverageType: 'Family Floater',
        periodOfInsurance: '1',
        noOfPersons: 3,
        noOfAdults: 2,
        noOfChilds: 1,
        city: person.city,
      },
      insuredDetailsData: pricedFamily(person, newTopUpInsured),
      proposerDetailsData: contactOf(person),
    }),
    /** Names, birth dates and measures of the family */
    insured: (person) => ({ insuredDetailsData: namedFamily(person, newTopUpInsured) }),
    /** All health questions answered */
    medical: (person) => ({
      insuredDetailsData: namedFamily(person, newTopUpInsured).map(withAnswers),
    }),
    /** Complete: the summary opens next */
    proposer: (person) => ({ proposerDetailsData: proposerOf(person) }),
  },
  special: {
    /** Sold along with another policy, which has not asked two of the health questions */
    'open questions': (person) => ({
      insuredDetailsData: namedFamily(person, newTopUpInsured)
        .map(withAnswers)
        .map((one) => ({ ...one, questionOneAnswer: 'Not', questionTwoAnswer: 'Not' })),
    }),
  },
} satisfies Samples<VarelTopUpPolicyModel>;

function seller(agentId: string) {
  const usertype =
    (/RUVIVO/.test(agentId) && 'RUVIVOUser') ||
    (/^MF/.test(agentId) && 'CallCenterUser') ||
    (GROUP_COMPANIES.includes(agentId) && 'micrositeUser');
  return usertype ? ({ usertype, isdirectCustomer: 'No' } as const) : {};
}

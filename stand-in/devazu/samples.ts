import {
  DevazuInsured,
  DevazuPolicyModel,
  newDevazuInsured,
  newDevazuPolicy,
} from '../../src/app/health-insurance/devazu/devazu.model';
import {
  newLifestyleDetails,
  newMedicalDetails,
} from '../../src/app/health-insurance/shared/health.model';
import { stateOf } from '../places';
import { emailOf, familyOf, Person } from '../quotes/people';
import { Samples, SampleState } from '../quotes/samples';
import { isChild } from './price';

export type DevazuState = SampleState<typeof samples>;

export const samples = {
  count: 34,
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
      insuredDetailsData: membersOf(person).map(({ relationshipWithProposer, gender }, index) => ({
        ...newDevazuInsured(relationshipWithProposer),
        gender,
        dateOfBirth: index ? '' : person.dateOfBirth,
      })),
      proposerDetailsData: {
        mobileNumber: person.mobileNumber,
        emailId: emailOf(person),
        city: person.city,
        state: stateOf(person.city),
      },
    }),
    /** Names, birth dates and measures of the family */
    insured: (person) => ({ insuredDetailsData: membersOf(person) }),
    /** A health question answered "Yes", the illness not yet described */
    illness: (person) => ({ insuredDetailsData: withIllness(person, '') }),
    /** All health questions answered */
    medical: (person) => ({ insuredDetailsData: membersOf(person).map(withAnswers) }),
    /** Complete: the summary opens next */
    proposer: (person) => ({
      proposerDetailsData: {
        ...familyOf(person).Self,
        panNumber: 'ABCPM4321K',
        validatePan: 'Yes',
        address1: '14 Lake View Road',
        address2: 'Near the post office',
        pinCode: '411038',
        nomineeRelationship: 'SPOUSE',
        nomineeFirstName: 'Sunita',
        nomineeLastName: person.lastName,
        nomineeDateOfBirth: '02/11/1981',
        nomineeGender: 'Female',
        nomineeAddress1: '14 Lake View Road',
        nomineeCity: person.city,
        nomineeState: stateOf(person.city),
        nomineePincode: '411038',
      },
    }),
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

const MEASURES = [
  { heightInFeet: '5', heightInInch: '9', height: 175, weight: '74', bmi: '24' },
  { heightInFeet: '5', heightInInch: '4', height: 163, weight: '61', bmi: '23' },
  { heightInFeet: '4', heightInInch: '8', height: 142, weight: '38', bmi: '19' },
];

function membersOf(person: Person): DevazuInsured[] {
  return Object.entries(familyOf(person)).map(([relation, identity], index) => ({
    ...newDevazuInsured(relation),
    ...identity,
    ...MEASURES[index],
    occupation: isChild({ relationshipWithProposer: relation }) ? '' : 'Teacher',
  }));
}

function withAnswers(one: DevazuInsured) {
  return {
    ...one,
    medicalDetails: { ...newMedicalDetails(), medicalQuestionOne: 'No' },
    lifestyleDetails: newLifestyleDetails(),
    additionMedicalDetails: [],
  };
}

/** The first one has said "Yes" to the second question. */
function withIllness(person: Person, nameOfIllness: string): DevazuInsured[] {
  const [self, ...others] = membersOf(person).map(withAnswers);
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

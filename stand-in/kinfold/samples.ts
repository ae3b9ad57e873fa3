/*
 * Builds the sample records for Kinfold quotes, from the first price to the proposer's details.
 * Each stage returns only the fields it adds. The helpers build on each other: `familyIn` creates
 * the people, `measured` adds their measures, `answered` the health answers, and `withIllness`
 * changes one of these answers. Each stage that has people returns the whole list, not just the
 * changed fields.
 */
import {
  InsuredDetail,
  KinfoldModel,
  newKinfoldInsured,
  newKinfoldRecord,
} from '../../src/app/health-insurance/kinfold/kinfold.model';
import { withDefaultHealthAnswers } from '../../src/app/health-insurance/kinfold/questions';
import { stateOf } from '../places';
import { MEASURES } from '../quotes/health-samples';
import { emailOf, familyOf, Person } from '../quotes/people';
import { Samples } from '../quotes/samples';

export const samples = {
  count: 16,
  newRecord: newKinfoldRecord,
  stages: {
    // The city is given twice, as the city of the price and as that of the address, because
    // `checkComplete` refuses a proposal in which they differ. The later stage `proposer` adds an
    // address but no city, so it relies on this one.
    quoted: (person, auth) => ({
      auth,
      insuredDetails: familyIn(person),
      product: { city: person.city, isHospitalCashOpted: 'Yes' },
      proposer: { mobile: person.mobileNumber, email: emailOf(person) },
      contactDetails: { city: person.city, state: stateOf(person.city) },
    }),
    /**
     * Adds heights, weights and occupations. All health questions have the answer "No", because the
     * app sends "No" until the user answers them.
     */
    insured: (person) => ({ insuredDetails: answered(measured(person)) }),
    /**
     * The proposer has answered a health question with "Yes", but hasn't described the illness yet.
     */
    illness: (person) => ({ insuredDetails: withIllness(person) }),
    // Gives the same people as `insured`. Where this list replaces that of `illness`, all health
    // answers are "No" again.
    medical: (person) => ({ insuredDetails: answered(measured(person)) }),
    proposer: (person) => ({
      proposerInfo: {
        ...familyOf(person).Self,
        occupation: 'Teacher',
        panNumber: 'ABCPM4321K',
        validatePan: 'Yes',
        addressCheck: true,
      },
      contactDetails: {
        addressOne: '14 Lake View Road',
        pincode: '411038',
        mobileNumber: person.mobileNumber,
        emailId: emailOf(person),
      },
      generalDetails: {
        nomineeRelationship: 'SPOUSE',
        nomineeFirstname: 'Sunita',
        nomineeLastname: person.lastName,
        nomineeDob: '02/11/1981',
        nomineeGender: 'Female',
        nomineeAddressOne: '14 Lake View Road',
        nomineeCity: person.city,
        nomineeState: stateOf(person.city),
        nomineeAddressPincode: '411038',
      },
    }),
  },
  special: {
    /** The simulated back end treats customers' links to quotes for Shimla as expired. */
    'link expired': () => ({
      product: { city: 'Shimla' },
      contactDetails: { city: 'Shimla', state: 'Himachal Pradesh' },
    }),
  },
} satisfies Samples<KinfoldModel>;

/**
 * Creates one member for each relation in the family. The person's own data is spread last, so it
 * replaces the defaults of a new member.
 */
function familyIn(person: Person): InsuredDetail[] {
  return Object.entries(familyOf(person)).map(([relation, identity]) => {
    const member = newKinfoldInsured(relation);
    return { ...member, insuredInformation: { ...member.insuredInformation, ...identity } };
  });
}

/**
 * Pairs people and `MEASURES` by position, so that list must have an entry for each member of the
 * family. The first two people get an occupation, all others an empty one.
 */
function measured(person: Person): InsuredDetail[] {
  return familyIn(person).map((member, at) => {
    const { weight: weightInKgs, bmi, ...height } = MEASURES[at];
    const measures = { ...height, weightInKgs, bmi: Number(bmi) };
    const occupation = at < 2 ? 'Teacher' : '';
    return {
      ...member,
      insuredInformation: { ...member.insuredInformation, ...measures, occupation },
    };
  });
}

/**
 * The app's function expects a whole record, so the people are put into a new one and taken out
 * again.
 */
function answered(insuredDetails: InsuredDetail[]): InsuredDetail[] {
  return withDefaultHealthAnswers({ ...newKinfoldRecord(), insuredDetails }).insuredDetails;
}

/**
 * Expects the proposer to be the first member. `answered` has to run before, because
 * `Object.assign` throws if there are no `medicalQuestions` to change.
 */
function withIllness(person: Person): InsuredDetail[] {
  const [self, ...others] = answered(measured(person));
  Object.assign(self.medicalQuestions!, {
    medicalQuestionTwo: 'Yes',
    medicalQuestionTwoTem: true,
  });
  return [self, ...others];
}

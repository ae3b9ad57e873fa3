/*
 * Provides sample data for a student's Olvane quote, in the flat fields of the app's record. The
 * stages add up to a record that has the fields `checkProposal` asks for.
 */
import { OlvaneModel } from '../../src/app/olvane/olvane.model';
import { OLVANE } from '../../src/app/olvane/olvane.product';
import { emailOf, familyOf } from '../quotes/people';
import { Samples } from '../quotes/samples';

export const samples = {
  count: 2,
  newRecord: () => OLVANE.newRecord(),
  stages: {
    // The sum insured gives 300 × 6 = 1800 rupees before tax at the age of 18, and 300 × 6.5 =
    // 1950 at 20.
    quoted: (person) => ({
      suminsured: '300000',
      strFirstName: person.firstName,
      strLastName: person.lastName,
      dateOfBirth: person.dateOfBirth,
      adult_1Gender: person.gender,
      strMobileNo: person.mobileNumber,
      strEmail: emailOf(person),
    }),
    medical: () => ({
      undergoneInvestigation1: 'No',
      isOMTreatment1: 'No',
      consultedDoctor1: 'No',
    }),
    // The nominee is the spouse in the person's family, so `familyOf` must return one.
    proposer: (person) => {
      const nominee = familyOf(person).Spouse;
      return {
        contactAddress1: '14 Lake View Road',
        contactPincode: '411038',
        contactCity: person.city,
        adult_1College_Name: 'Fergusson College',
        olvaneReferenceNumber: '2041187',
        nomineeFirstName: nominee.firstName,
        nomineeLastName: nominee.lastName,
        nomineeRelationship: 'SPOUSE',
        nomineeDob: nominee.dateOfBirth,
        nomineeGender: nominee.gender,
      };
    },
  },
} satisfies Samples<OlvaneModel>;

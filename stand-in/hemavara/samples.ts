import {
  HomePolicyDetails,
  newHomePolicy,
} from '../../src/app/home-insurance/hemavara/hemavara.model';
import { stateOf } from '../places';
import { emailOf, familyOf, Person } from '../quotes/people';
import { Samples } from '../quotes/samples';

export const samples = {
  count: 12,
  shared: ['RUVIVO'],
  newRecord: newHomePolicy,
  stages: {
    /** What is insured, and contact details */
    quoted: (person, auth) => ({
      auth,
      usertype: 'ravododUser',
      process: 'ProposerCommunicationDetails',
      homeProduct: {
        typeOfPolicy: 'Home Building',
        agentId: auth.agentId,
        product: 'Hemavara',
        homeShield: {
          planName: 'HV01FHM',
          sqftAreaBuilt: 1000,
          costOfConstruction: 2500,
          buildingSquareMtr: '92.9023',
          costOfConstructionPerSquareMtr: '26910.0000',
          buildingSI: 2500000,
          totalSI: 2500000,
          periodOfInsurance: 1,
          buildingAge: '0-10',
          coverTerrorismRisk: 'Yes',
        },
        homeContent: {
          planName: 'HV01FDP',
          periodOfInsurance: 1,
          contents: 'yes',
          contentsValue: 400000,
          appliances: 'yes',
          appliancesValue: 150000,
        },
      },
      proposer: {
        firstName: person.firstName,
        mobileNumber: person.mobileNumber,
        email: emailOf(person),
      },
    }),
    /** Where it is */
    property: (person) => ({
      homeProduct: {
        propertyDetails: { address1: '14 Lake View Road', floorNumber: 2, ...placeOf(person) },
      },
    }),
    /** Complete: the summary opens next */
    proposer: (person) => {
      const { lastName, gender, dateOfBirth } = person;
      const nominee = familyOf(person).Spouse;
      return {
        proposer: {
          lastName,
          gender,
          dateofBirth: dateOfBirth,
          occupation: 'Engineer',
          panNumber: 'ABCPM4321K',
          validatePan: 'Yes',
          addressLine1: '14 Lake View Road',
          ...placeOf(person),
          nomineFirstName: nominee.firstName,
          nomineLastName: nominee.lastName,
          nomineeDOB: nominee.dateOfBirth,
          nomineeGender: nominee.gender,
          nomineeOccupation: 'Teacher',
          nomineeRelationShipWithProposer: 'SPOUSE',
        },
      };
    },
  },
} satisfies Samples<HomePolicyDetails>;

function placeOf({ city }: Person) {
  return { area: 'Kothrud', city, district: city, state: stateOf(city), pincode: 411038 };
}

import { Domvela, newDomvela } from '../../src/app/home-insurance/domvela/domvela.model';
import { trimmed } from '../../src/app/home-insurance/domvela/request';
import { stateOf } from '../places';
import { emailOf, familyOf, Person } from '../quotes/people';
import { Samples } from '../quotes/samples';
import { ROZUVU } from '../users';

export const samples = {
  count: 4,
  shared: [ROZUVU],
  newRecord: () => trimmed(newDomvela()) as Domvela,
  stages: {
    /** What is insured, and contact details */
    quoted: (person, { agentId, apikey }) => ({
      auth: { agentId, apikey, apiKey: apikey },
      process: 'ProposerCommunicationDetails',
      homeProduct: {
        product: 'Domvela Online',
        homeShield: {
          planName: 'DV01FHM',
          sqftAreaBuilt: 1000,
          costOfConstruction: 2500,
          buildingSI: 2500000,
          totalSI: 2500000,
          periodOfInsurance: 1,
          buildingAge: '0-10',
          coverTerrorismRisk: 'yes',
        },
        homeContent: {
          planName: 'DV01FDP',
          homeContentPlanType: 'Gold',
          periodOfInsurance: 1,
          contentsValue: 400000,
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
      homeProduct: { propertyDetails: { address1: '14 Lake View Road', ...placeOf(person) } },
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
          addressLine3: 'Kothrud',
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
} satisfies Samples<Domvela>;

function placeOf({ city }: Person) {
  return { area: 'Kothrud', city, district: city, state: stateOf(city), pincode: 411038 };
}

/*
 * Builds the sample records for Hemavara quotes in stages. Each stage is a function of the sample
 * person and returns only the fields that it adds; `quoted` also takes the agent's `auth` block.
 * `quoted` and `property` both return a `homeProduct`, and `quoted` and `proposer` both a
 * `proposer`, so a shallow merge of the stages would lose fields.
 */
import {
  HomePolicyDetails,
  newHemavaraRecord,
} from '../../src/app/home-insurance/hemavara/hemavara.model';
import { contactOf, propertyOf, proposerOf } from '../quotes/home-samples';
import { Samples } from '../quotes/samples';

const ZOZEZA_ROWS = Object.entries({
  'Account Number': '104477203318846',
  'Branch Code': '0417',
  'LG Code': '204417',
  'SP Code': 'SP1044772033',
}).map(([propertyName, propertyValue]) => ({ propertyName, propertyValue }));

export const samples = {
  count: 12,
  shared: ['RUVIVO'],
  newRecord: () => ({ ...newHemavaraRecord(), isLoanApplicable: false }),
  stages: {
    // The amounts belong together and have to be changed together: 1000 square feet at 2500 rupees
    // make the 2500000 of `buildingSI`, and the same sum divided by 92.9023 square metres is about
    // 26910.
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
          buildingSquareMtr: 92.9023,
          costOfConstructionPerSquareMtr: 26910,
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
      proposer: contactOf(person),
    }),
    property: (person) => ({
      ruvivoDetails: { ruvivoAccountManagerCode: '1001', lgName: 'Sunil Patwardhan' },
      bankinfo: { bankDetails: ZOZEZA_ROWS },
      homeProduct: { propertyDetails: { ...propertyOf(person), floorNumber: 2 } },
    }),
    proposer: (person) => ({ proposer: proposerOf(person) }),
  },
} satisfies Samples<HomePolicyDetails>;

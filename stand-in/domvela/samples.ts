/*
 * Supplies the data from which sample Domvela quotes are built. Each stage is a function that
 * returns just its own part of a record: first the cover and contact details, then the property,
 * then the full proposer. A stage relies on the ones before it for everything it leaves out.
 */
import { Domvela, newDomvelaRecord } from '../../src/app/home-insurance/domvela/domvela.model';
import { toDomvelaRequest } from '../../src/app/home-insurance/domvela/domvela-request';
import { contactOf, propertyOf, proposerOf } from '../quotes/home-samples';
import { Samples } from '../quotes/samples';
import { ROZUVU } from '../users';

export const samples = {
  count: 4,
  shared: [ROZUVU],
  newRecord: () => toDomvelaRequest(newDomvelaRecord()) as Domvela,
  stages: {
    // The same key goes in under both spellings. The sums agree: 1000 square feet at 2500 each
    // make 2500000.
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
      proposer: contactOf(person),
    }),
    property: (person) => ({
      rmName: 'Asha Menon',
      rmLocation: 'Pune',
      homeProduct: { propertyDetails: propertyOf(person) },
      proposer: { managerCode: '1001', lgName: 'Sunil Patwardhan' },
    }),
    // `addressLine3` follows the spread, so 'Kothrud' wins over a value from `proposerOf`.
    proposer: (person) => ({ proposer: { ...proposerOf(person), addressLine3: 'Kothrud' } }),
  },
} satisfies Samples<Domvela>;

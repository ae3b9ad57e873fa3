/**
 * Simulated back end for two-wheelers.
 *
 * - The price depends on the model, the vehicle's age, the no-claim bonus, the covers and the
 *   accessories.
 * - Luxury models and vehicles older than ten years need an underwriter's approval. The underwriter
 *   decides when the app loads the quote for the second time, and rejects vehicles older than
 *   twenty years. Only luxury models need documents for the approval.
 * - The last digit of the registration number determines the result of an inspection. With 1 and 2,
 *   the vehicle isn't recommended. With 3, there is no report. With 4, the report is dated
 *   tomorrow, with 5 today.
 */
import { TWO_WHEELER_EDITION } from '../../src/app/vehicle-insurance/two-wheeler-insurance/edition';
import { inTexts, withNulls } from '../quotes/writing';
import { TWO_WHEELERS } from './models';
import { motorBackEnd, PRICE } from './motor';
import { motorSamples } from './samples';

export const { product, routes } = motorBackEnd(TWO_WHEELER_EDITION, {
  services: '/api/backend/twowheeler/Services',
  letters: 'TWI',
  covers: ['Comprehensive', 'Bundled', 'StandAlone', 'LiabilityOnly'],
  about: { text: 'covers damage to your two-wheeler and what it does to others', word: 'scooter' },
  savedPrice: ['PREMIUM', 'POLICY_START_DATE', 'POLICY_EXPIRY_DATE', 'POLICY_TERM'],
  foundPrice: ['PREMIUM', 'POLICY_TERM', ...PRICE.values, ...PRICE.taxes],
  tellsNumbers: true,
  writing: [inTexts, withNulls],
});
export const samples = motorSamples(TWO_WHEELERS[2], 'Private');

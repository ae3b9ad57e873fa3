/**
 * Two-wheelers. What decides:
 *
 * - The model's price and the age of the vehicle, the bonus, covers and accessories.
 * - Luxury models and vehicles older than ten years go to an underwriter, who decides once they were looked
 *   at twice: those older than twenty years are rejected. Papers are wanted for the first.
 * - The result of an inspection follows from the last digit of the registration number: 1 is "No", 2 not
 *   recommended, 3 unknown, 4 in the future, 5 of today.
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

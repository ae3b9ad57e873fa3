/**
 * Simulated back end for cars. It has the same rules as the back end for two-wheelers, see
 * two-wheeler.ts.
 */
import { CAR_EDITION } from '../../src/app/vehicle-insurance/car-insurance/edition';
import { withoutGaps } from '../quotes/writing';
import { CARS } from './models';
import { motorBackEnd, PRICE } from './motor';
import { motorSamples } from './samples';

export const { product, routes } = motorBackEnd(CAR_EDITION, {
  services: '/api/backend/privatecarnew/Services',
  consents: '/api/motor/privatecarnew/Services',
  letters: 'PCN',
  covers: ['Comprehensive', 'StandAlone', 'LiabilityOnly'],
  about: { text: 'covers damage to your car and what it does to others', word: 'car' },
  savedPrice: ['PREMIUM', 'VEHICLE_AGE', ...PRICE.taxes],
  foundPrice: ['PREMIUM', 'VEHICLE_AGE', ...PRICE.taxes],
  writing: [(value) => (typeof value === 'boolean' ? Number(value) : value), withoutGaps],
});
export const samples = motorSamples(CARS[0]);

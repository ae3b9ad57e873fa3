/** Cars. The same decides as for two-wheelers. */
import { CAR_EDITION } from '../../src/app/vehicle-insurance/car-insurance/edition';
import { CARS } from './models';
import { motorBackEnd } from './motor';
import { motorSamples } from './samples';

export const { product, routes } = motorBackEnd(CAR_EDITION, {
  services: '/api/backend/privatecarnew/Services',
  letters: 'PCN',
  about: { text: 'covers damage to your car and what it does to others', word: 'car' },
});
export const samples = motorSamples(CARS[0]);

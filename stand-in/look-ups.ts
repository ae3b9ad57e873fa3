/*
 * Answers look-ups of cities and their states; a state is found only if the query names a product
 * as well as a known city.
 */
import { Routes } from './core';
import { CITIES, stateOf } from './places';

export const LOOK_UPS: Routes = {
  'GET /api/duz/common/LookupService/RegistrationCity': () => ({
    data: { registrationCity: CITIES },
  }),

  'GET /api/duz/common/LookupService/SearchState': ({ query }) => {
    const state = query['product'] && stateOf(query['city'] ?? '');
    return state
      ? { code: 'S-0001', data: { state } }
      : { code: 'E-0010', message: 'No state found for this city' };
  },
};

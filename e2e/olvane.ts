/*
 * Describes the student product for the tests: screens, record and services.
 */
import type { Product } from './support/sale';

export const OLVANE: Product = {
  name: 'Olvane',
  screens: '/olvane',
  summary: 'policy-summary',
  record: 'Olvane',
  services: '/api/olvane/Services',
};

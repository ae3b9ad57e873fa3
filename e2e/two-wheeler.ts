/*
 * Constant values that describe one product in the shape the sale helpers define.
 */
import type { Product } from './support/sale';

export const TWO_WHEELER: Product = {
  name: 'TwoWheeler',
  screens: '/vehicle-insurance/two-wheeler-insurance',
  summary: 'quote-summary',
  record: 'twInsuranceModel',
  services: '/api/backend/twowheeler/Services',
};

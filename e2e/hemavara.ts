/*
 * Gives the shared sale helpers the addresses and names for Hemavara.
 */
import type { Product } from './support/sale';

export const HEMAVARA: Product = {
  name: 'Hemavara',
  screens: '/home-insurance/hemavara',
  summary: 'quoteSummary',
  record: 'homePolicyDetails',
  services: '/api/backend/hemavara/Services',
};

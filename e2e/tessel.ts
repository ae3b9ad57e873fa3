/*
 * Plain constants that describe one product, with its screen and service paths.
 */
import type { Product } from './support/sale';

export const TESSEL: Product = {
  name: 'Tessel',
  screens: '/health-insurance/thp',
  summary: 'policy-summary',
  record: 'thpPolicyModel',
  services: '/api/backend/tessel/Services',
};

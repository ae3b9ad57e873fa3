/*
 * Gives the tests the Kinfold paths and the name of its record.
 */
import type { Product } from './support/sale';

export const KINFOLD: Product = {
  name: 'Kinfold',
  screens: '/health-insurance/kinfold',
  summary: 'policy-summary',
  record: 'kinfoldPolicyModel',
  services: '/api/backend/kinfold/Services',
};

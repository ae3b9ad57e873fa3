/*
 * Gives the shared sale helpers Brevola's paths and its record's name.
 */
import type { Product } from './support/sale';

export const BREVOLA: Product = {
  name: 'Brevola',
  screens: '/bv/health-insurance/brevola',
  summary: 'summary',
  record: 'brevolaModel',
  services: '/api/backend/brevola/Services',
};

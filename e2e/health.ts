/*
 * Tells the sale helpers where the health product's screens and services are.
 */
import type { Product } from './support/sale';

export const HEALTH: Product = {
  name: 'Health',
  screens: '/health',
  summary: 'policy-summary',
  record: 'HealthPolicyModel',
  services: '/api/backend/vareltopup/Services',
};

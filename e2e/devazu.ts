import type { Product } from './support/sale';

export const DEVAZU: Product = {
  name: 'Devazu',
  screens: '/health-insurance/devazu',
  summary: 'policy-summary',
  record: 'devazuPolicyModel',
  services: '/api/backend/devazu/Services',
};

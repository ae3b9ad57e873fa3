import type { Product } from './support/sale';

export const DEVAZU: Product = {
  name: 'Devazu',
  screens: '/health-insurance/devazu',
  summary: 'policy-summary',
  record: 'devazuPolicyModel',
  services: '/api/backend/devazu/Services',
};

/** The edition that customers buy by themselves. */
export const DEVAZU_DIRECT: Product = {
  ...DEVAZU,
  screens: '/devazu',
  record: 'devazuTamrinModel',
};

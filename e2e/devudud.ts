import type { Product } from './support/sale';

export const DEVUDUD: Product = {
  name: 'Devudud',
  screens: '/travel-insurance/devudud',
  summary: 'wf-quote-summary',
  record: 'devududModel',
  services: '/api/backend/devudud/Services',
};

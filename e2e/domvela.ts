/*
 * Describes Domvela for the shared test helpers: its screens, summary, record and services.
 */
import type { Product } from './support/sale';

export const DOMVELA: Product = {
  name: 'Domvela',
  screens: '/home-insurance/domvela',
  summary: 'quoteSummary',
  record: 'domvela',
  services: '/api/domvela/Services',
};

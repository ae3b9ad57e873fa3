/*
 * Describes one health product for the tests: its screens, record and services.
 */
import type { Product } from './support/sale';

export const NIRVASA: Product = {
  name: 'Nirvasa',
  screens: '/health-insurance/nirvasa',
  summary: 'health-summary',
  record: 'getQuoteRequest',
  services: '/api/backend/nirvasa/Services',
};

/*
 * Describes car insurance to the test helpers: screens, saved record and back-end services.
 */
import type { Product } from './support/sale';

export const CAR: Product = {
  name: 'Car',
  screens: '/vehicle-insurance/car-insurance',
  summary: 'quote-summary',
  record: 'carInsuranceModel',
  services: '/api/backend/privatecarnew/Services',
};

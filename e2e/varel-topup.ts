/*
 * Constant values for one health product, in the shape the sale helpers define.
 */
import type { Product } from './support/sale';

export const VAREL_TOPUP: Product = {
  name: 'VarelTopUp',
  screens: '/health-insurance/varel-topup',
  summary: 'policy-summary',
  record: 'VarelTopUpPolicyModel',
  services: '/api/backend/vareltopup/Services',
};

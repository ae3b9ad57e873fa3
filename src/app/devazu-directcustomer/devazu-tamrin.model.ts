import { Product } from '../common/record/product';
import { DEVAZU, DevazuPolicyModel } from '../health-insurance/devazu/devazu.model';

export type DevazuTamrinModel = DevazuPolicyModel;

export const DEVAZU_TAMRIN: Product<DevazuTamrinModel> = {
  ...DEVAZU,
  recordKey: 'devazuTamrinModel',
  consentKey: 'DevazuTamrin',
  kycKey: 'DevazuTamrin',
  root: '/devazu',
};

import { Product } from '../common/record/product';
import { DEVAZU, DevazuPolicyModel } from '../health-insurance/devazu/devazu.model';

export type DevazuTamrinModel = DevazuPolicyModel;

export const DEVAZU_TAMRIN: Product<DevazuTamrinModel> = {
  ...DEVAZU,
  recordKey: 'devazuTamrinModel',
  root: '/devazu',
  consent: { ...DEVAZU.consent, key: 'DevazuTamrin' },
  kyc: { ...DEVAZU.kyc!, key: 'DevazuTamrin', price: undefined },
};

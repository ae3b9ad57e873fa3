import { Product } from '../common/record/product';
import {
  DEVAZU,
  DevazuPolicyModel,
  newDevazuPolicy,
} from '../health-insurance/devazu/devazu.model';

export type DevazuTamrinModel = DevazuPolicyModel;

/** Devazu for customers who buy it by themselves. */
export const DEVAZU_TAMRIN: Product<DevazuTamrinModel> = {
  ...DEVAZU,
  recordKey: 'devazuTamrinModel',
  root: '/devazu',
  consent: { ...DEVAZU.consent, key: 'DevazuTamrin' },
  kyc: { ...DEVAZU.kyc!, key: 'DevazuTamrin', price: undefined },
  newRecord: () => {
    const record = newDevazuPolicy();
    delete record.isPortablePolicy;
    return record;
  },
};

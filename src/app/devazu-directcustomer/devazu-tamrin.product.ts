/*
 * Derives the customers' product from DEVAZU: a spread copies the settings, and the entries after
 * it replace the storage key, root, consent, KYC and new record.
 */
import { Product } from '../common/product/product';
import { newDevazuRecord } from '../health-insurance/devazu/devazu.model';
import { DEVAZU } from '../health-insurance/devazu/devazu.product';
import { DevazuTamrinModel } from './devazu-tamrin.model';

/** Devazu for customers who buy it without a seller. */
export const DEVAZU_TAMRIN: Product<DevazuTamrinModel> = {
  ...DEVAZU,
  recordKey: 'devazuTamrinModel',
  root: '/devazu',
  consent: { ...DEVAZU.consent, key: 'DevazuTamrin', nameForConsentStatus: DEVAZU.consent.key },
  kyc: { ...DEVAZU.kyc!, key: 'DevazuTamrin', address: undefined, priceRequest: undefined },
  newRecord: () => {
    const record = newDevazuRecord();
    // Removes the key itself, so that it is absent rather than undefined.
    delete record.isPortablePolicy;
    return record;
  },
};

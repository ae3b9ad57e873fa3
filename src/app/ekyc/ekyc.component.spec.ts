/*
 * Compares the sorted KYC keys of the consent products with those of KYC_PRODUCTS, so that a
 * missing, surplus or repeated key fails the test.
 */
import { KYC_PRODUCTS } from '../common/kyc/kyc-products';
import { CONSENT_PRODUCTS } from '../otp/consent-products';

it('every product that needs a KYC check has a row for it', () => {
  const needed = CONSENT_PRODUCTS.flatMap(({ product }) => product.kycKey ?? []);
  expect(needed.sort()).toEqual(KYC_PRODUCTS.map(({ key }) => key).sort());
});

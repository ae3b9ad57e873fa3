/*
 * Creates the two-wheeler product once, when the module loads. The edition and the first page
 * share this object, so changes affect both.
 */
import { createMotorProduct } from '../shared/motor-product';

export const TWO_WHEELER = createMotorProduct({
  name: 'Two-wheeler',
  kind: 'Two-wheeler',
  recordKey: 'twInsuranceModel',
  root: '/vehicle-insurance/two-wheeler-insurance',
  terms: 'Two-wheeler policy terms.pdf',
  consent: {
    key: 'TwoWheeler',
    base: 'TWINS_PATH',
    name: 'TwoWheelerInsurance',
    expires: 'never',
  },
  plainLinks: true,
  liabilityUse: 'Official',
});

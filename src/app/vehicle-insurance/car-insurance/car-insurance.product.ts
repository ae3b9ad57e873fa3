/*
 * Passes the settings for private cars to the shared motor factory and holds no logic itself.
 */
import { createMotorProduct } from '../shared/motor-product';

export const CAR = createMotorProduct({
  name: 'Private car',
  kind: 'Car',
  recordKey: 'carInsuranceModel',
  root: '/vehicle-insurance/car-insurance',
  terms: 'Private car policy terms.pdf',
  consent: { key: 'CarInsurance', base: 'CAR_OTP_BASE_URL', expires: 'never' },
});

import { motorProduct } from '../shared/motor-product';

export const CAR = motorProduct({
  name: 'Private car',
  kind: 'Car',
  recordKey: 'carInsuranceModel',
  root: '/vehicle-insurance/car-insurance',
  terms: 'Private car policy terms.pdf',
  consent: { key: 'CarInsurance', base: 'CAR_OTP_BASE_URL', lapses: 'never' },
});

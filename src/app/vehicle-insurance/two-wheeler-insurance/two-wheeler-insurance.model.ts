/*
 * Defines the record of a two-wheeler quote, and how its price, cover and customer are read from
 * it. The functions keep no state: each gets what it needs from the record passed in.
 */
import { without } from '../../common/backend/request-body';
import { asCustomer, ProposerDetails, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface TwoWheelerInsuranceModel {
  quoteId: string;
  vehicleDetails: { registrationNumber?: string };
  proposerDetails: ProposerDetails & { mobileNo?: string };
  /** The customer has agreed. */
  otpVerified?: boolean;
  /** The last price. */
  FINALPREMIUM?: { DATA: { PREMIUM: number | string } };
}

export const TWO_WHEELER: Product<TwoWheelerInsuranceModel> = {
  name: 'Two-wheeler',
  recordKey: 'twInsuranceModel',
  body: without('otpVerified', 'FINALPREMIUM'),
  root: '/vehicle-insurance/two-wheeler-insurance',
  steps: {},
  summaryScreen: 'quote-summary',
  consent: { key: 'TwoWheeler', base: 'TW_OTP_BASE_URL', name: 'TwoWheelerInsurance' },
  // Creates new nested objects on each call, so that records don't share their details.
  newRecord: () => ({ quoteId: '', vehicleDetails: {}, proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  // Without a price, the result is 0. The text "1250" becomes 1250, but text that isn't a number
  // becomes NaN.
  premium: ({ FINALPREMIUM }) => Number(FINALPREMIUM?.DATA.PREMIUM ?? 0),
  term: () => termInWords(),
  // An empty registration number is kept, because `??` replaces only null and undefined.
  cover: ({ vehicleDetails }) => vehicleDetails.registrationNumber ?? 'New two-wheeler',
  // `mobileNumber` comes after the spread, so `mobileNo` wins even if it is undefined.
  customer: ({ proposerDetails }) =>
    asCustomer({ ...proposerDetails, mobileNumber: proposerDetails.mobileNo }),
};

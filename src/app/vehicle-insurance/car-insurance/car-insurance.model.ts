/*
 * Tells shared code how to store and read a car record: how to start a blank one, which fields to
 * leave out of the request body, and where to find the quote number, price, cover text and contact
 * details. The functions take the record as an argument and keep no state of their own.
 */
import { without } from '../../common/backend/request-body';
import { asCustomer, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface CarInsuranceModel {
  quoteId: string;
  vehicleDetails: { registrationNumber?: string };
  proposerDetails: { strMobileNo?: string; strEmail?: string };
  /** The customer has agreed. */
  otpVerified?: boolean;
  /** The last price. */
  FINALPREMIUM?: { DATA: { PREMIUM: number | string } };
}

export const CAR: Product<CarInsuranceModel> = {
  name: 'Private car',
  recordKey: 'carInsuranceModel',
  body: without('otpVerified', 'FINALPREMIUM'),
  root: '/vehicle-insurance/car-insurance',
  steps: {},
  summaryScreen: 'quote-summary',
  consent: { key: 'CarInsurance', base: 'CAR_OTP_BASE_URL' },
  newRecord: () => ({ quoteId: '', vehicleDetails: {}, proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  // The price can be a number or a text, so "5200" becomes 5200. A record without a price gives 0.
  premium: ({ FINALPREMIUM }) => Number(FINALPREMIUM?.DATA.PREMIUM ?? 0),
  term: () => termInWords(),
  cover: ({ vehicleDetails }) => vehicleDetails.registrationNumber ?? 'New car',
  customer: ({ proposerDetails: { strMobileNo, strEmail } }) =>
    asCustomer({ mobileNumber: strMobileNo, emailId: strEmail }),
};

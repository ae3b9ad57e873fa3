import { asCustomer, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface CarInsuranceModel {
  quoteId: string;
  vehicleDetails: { registrationNumber?: string };
  proposerDetails: { strMobileNo?: string; strEmail?: string };
}

/** What is known about the quote besides what is sent: page model "carModelOtherInfo". */
export interface CarModelOtherInfo {
  otpVerified?: boolean;
  FINALPREMIUM?: { DATA: { PREMIUM: number | string } };
}

export const CAR: Product<CarInsuranceModel> = {
  name: 'Private car',
  recordKey: 'carInsuranceModel',
  consentKey: 'CarInsurance',
  root: '/vehicle-insurance/car-insurance',
  steps: {},
  newRecord: () => ({ quoteId: '', vehicleDetails: {}, proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  premium: (_, pages) =>
    Number(
      pages.getPageModel<CarModelOtherInfo>('carModelOtherInfo')?.FINALPREMIUM?.DATA.PREMIUM ?? 0,
    ),
  term: () => termInWords(),
  cover: ({ vehicleDetails }) => vehicleDetails.registrationNumber ?? 'New car',
  customer: ({ proposerDetails: { strMobileNo, strEmail } }) =>
    asCustomer({ mobileNumber: strMobileNo, emailId: strEmail }),
};

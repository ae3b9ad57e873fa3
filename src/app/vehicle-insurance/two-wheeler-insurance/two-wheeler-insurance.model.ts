import { asCustomer, ProposerDetails, termInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';

export interface TwoWheelerInsuranceModel {
  quoteId: string;
  vehicleDetails: { registrationNumber?: string };
  proposerDetails: ProposerDetails & { mobileNo?: string };
}

/** What is known about the quote besides what is sent: page model "twModelOtherInfo". */
export interface TwModelOtherInfo {
  otpVerified?: boolean;
  FINALPREMIUM?: { DATA: { PREMIUM: number | string } };
}

export const TWO_WHEELER: Product<TwoWheelerInsuranceModel> = {
  name: 'Two-wheeler',
  recordKey: 'twInsuranceModel',
  consentKey: 'TwoWheeler',
  root: '/vehicle-insurance/two-wheeler-insurance',
  steps: {},
  newRecord: () => ({ quoteId: '', vehicleDetails: {}, proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  premium: (_, pages) =>
    Number(
      pages.getPageModel<TwModelOtherInfo>('twModelOtherInfo')?.FINALPREMIUM?.DATA.PREMIUM ?? 0,
    ),
  term: () => termInWords(),
  cover: ({ vehicleDetails }) => vehicleDetails.registrationNumber ?? 'New two-wheeler',
  customer: ({ proposerDetails }) =>
    asCustomer({ ...proposerDetails, mobileNumber: proposerDetails.mobileNo }),
};

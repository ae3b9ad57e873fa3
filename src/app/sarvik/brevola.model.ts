import { YesNo } from '../common/common.model';
import { asCustomer, peopleInWords, ProposerDetails, termInWords } from '../common/record/describe';
import { Product } from '../common/record/product';

export interface DevazuBrevola {
  quoteId: string;
  offline?: YesNo;
  declarations?: YesNo;
  noOfAdults?: number;
  noOfChilds?: number;
  periodOfInsurance?: number;
  proposerDetails: ProposerDetails & { email?: string };
  premiumResponse?: { data: { premiumDetails: { quoteDetails: { finalPremium: number } } } };
}

export const BREVOLA: Product<DevazuBrevola> = {
  name: 'Brevola',
  recordKey: 'brevolaModel',
  consentKey: 'Brevola',
  kycKey: 'BV',
  root: '/bv/health-insurance/brevola',
  steps: {},
  newRecord: () => ({ quoteId: '', proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumResponse }) =>
    premiumResponse?.data.premiumDetails.quoteDetails.finalPremium ?? 0,
  term: (record) => termInWords(record.periodOfInsurance),
  cover: (record) => peopleInWords(record.noOfAdults, record.noOfChilds),
  customer: ({ proposerDetails }) =>
    asCustomer({ ...proposerDetails, emailId: proposerDetails.email }),
};

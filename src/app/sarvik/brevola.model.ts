import { accepted, refused } from '../common/backend/outcome';
import { YesNo } from '../common/common.model';
import { IN_RECORD, VerifiedRecord } from '../common/kyc/kyc-parts';
import { asCustomer, peopleInWords, ProposerDetails, termInWords } from '../common/record/describe';
import { Product } from '../common/record/product';

export interface DevazuBrevola extends VerifiedRecord {
  quoteId: string;
  offline?: YesNo;
  declarations?: YesNo;
  noOfAdults?: number;
  noOfChilds?: number;
  periodOfInsurance?: number;
  insuredDetails: { insuredRelationshipWithProposer?: string }[];
  proposerDetails: ProposerDetails & { email?: string };
  premiumResponse?: { data: { premiumDetails: { quoteDetails: { finalPremium: number } } } };
}

export const BREVOLA: Product<DevazuBrevola> = {
  name: 'Brevola',
  recordKey: 'brevolaModel',
  root: '/bv/health-insurance/brevola',
  steps: {},
  summaryScreen: 'summary',
  consent: {
    key: 'Brevola',
    base: 'SVKBV_PATH',
    statusField: 'statusCode',
    offlineStatus: 'afterotp',
  },
  kyc: {
    key: 'BV',
    target: {
      ...IN_RECORD,
      proposer: (record) => record.proposerDetails,
      insured: (record) =>
        record.insuredDetails.filter((one) => one.insuredRelationshipWithProposer === 'Self'),
    },
    save: { base: 'SVKBV_PATH', path: '/Product/Brevola/saveProposer' },
    readSaved: ({ status }: { status: { statusCode?: string; message?: string } }) =>
      status.statusCode === 'S-0003'
        ? accepted(undefined)
        : refused(status.message, status.statusCode),
    savesJourney: true,
  },
  newRecord: () => ({ quoteId: '', insuredDetails: [], proposerDetails: {} }),
  quoteId: (record) => record.quoteId,
  premium: ({ premiumResponse }) =>
    premiumResponse?.data.premiumDetails.quoteDetails.finalPremium ?? 0,
  term: (record) => termInWords(record.periodOfInsurance),
  cover: (record) => peopleInWords(record.noOfAdults, record.noOfChilds),
  customer: ({ proposerDetails }) =>
    asCustomer({ ...proposerDetails, emailId: proposerDetails.email }),
};

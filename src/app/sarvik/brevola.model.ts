import { AuthenticationData, YesNo } from '../common/common.model';
import { IN_RECORD, VerifiedRecord } from '../common/kyc/kyc-parts';
import { childrenIn } from '../common/people/family.rules';
import { nomineeIn } from '../common/people/nominees';
import { asCustomer, peopleInWords, termInWords } from '../common/record/describe';
import { Product } from '../common/record/product';
import { SummaryRecord } from '../common/summary/summary.rules';
import { ProposerDetailsData } from '../health-insurance/shared/health.model';
import { readSavedProposer } from './brevola-replies';
import { asSent } from './brevola-request';
import { Chosen } from './plans';

export interface InsuredDetail extends Chosen {
  /** "Son", also when there are several. */
  insuredRelationshipWithProposer: string;
  firstName: string;
  lastName: string;
  gender: string;
  dateOfBirth: string;
  occupation?: string;
}

/** Three fields have other names than in other health records. */
export type BrevolaProposer = Omit<
  Partial<ProposerDetailsData>,
  'emailId' | 'nomineeDateOfBirth' | 'proposerAadharNumber'
> & {
  customerCategory?: '1';
  email?: string;
  nomineeDob?: string;
  aadharNumber?: string;
};

export interface QuoteDetails {
  /** Before taxes */
  grossPremium?: number;
  finalPremium: number;
  igst?: number;
  cgst?: number;
  sgst?: number;
  utgst?: number;
}

export interface DevazuBrevola extends SummaryRecord, VerifiedRecord {
  quoteId: string;
  authenticationData: AuthenticationData;
  insuredDetails: InsuredDetail[];
  proposerDetails: BrevolaProposer;
  /** In years */
  periodOfInsurance: number;
  premiumResponse?: { data: { premiumDetails: { quoteDetails: QuoteDetails } } };
  policyStartDate?: string;
  policyEndDate?: string;
  referralStatus?: string;
  /** Who sells it. Only saved quotes tell: "RUVIVOUser" or "callCenterUser", in any letter case. */
  usertype?: string;
  /** "No" for the customers of a bank and of the call centre. */
  isdirectCustomer: YesNo;
  /** The name of the sales person, whose code is with the proposer. */
  spName?: string;
}

export const BREVOLA: Product<DevazuBrevola> = {
  name: 'Brevola',
  recordKey: 'brevolaModel',
  agentKey: 'authenticationData',
  root: '/bv/health-insurance/brevola',
  steps: {
    Family: ['getQuote'],
    'Plans and price': ['calculatepremium'],
    People: ['insureddetails'],
    Proposer: ['proposerdetails'],
    'Check and pay': ['summary', 'offlinepayments'],
  },
  summaryScreen: 'summary',
  offlineScreen: 'offlinepayments',
  terms: 'BrevolatermsandConditions.pdf',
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
    readSaved: readSavedProposer,
    savesJourney: true,
  },
  newRecord: newBrevolaQuote,
  body: asSent,
  quoteId: (record) => record.quoteId,
  premium: (record) => quoteIn(record)?.finalPremium ?? 0,
  term: (record) => termInWords(record.periodOfInsurance),
  priceLines: (record) => {
    const { finalPremium = 0, igst = 0, cgst = 0, sgst = 0, utgst = 0 } = quoteIn(record) ?? {};
    const taxes = igst + cgst + sgst + utgst;
    return [
      { label: 'Cash for days in hospital', amount: finalPremium - taxes },
      { label: 'Taxes', amount: taxes },
    ];
  },
  cover: ({ insuredDetails }) => {
    const children = childrenIn(insuredDetails.map((one) => one.insuredRelationshipWithProposer));
    return peopleInWords(insuredDetails.length - children, children);
  },
  extraCovers: ({ insuredDetails }) =>
    insuredDetails.some((one) => one.isPersonalAccidentOptd === 'Yes') ? ['Accident cover'] : [],
  customer: ({ proposerDetails }) =>
    asCustomer({ ...proposerDetails, emailId: proposerDetails.email }),
  nominees: ({ proposerDetails: proposer }) => [
    nomineeIn(proposer, 'nomineeFirstName', 'nomineeLastName', 'nomineeDob'),
  ],
};

export function quoteIn({ premiumResponse }: DevazuBrevola): QuoteDetails | undefined {
  return premiumResponse?.data.premiumDetails.quoteDetails;
}

function newBrevolaQuote(): DevazuBrevola {
  return {
    quoteId: '',
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    otpVerified: false,
    isdirectCustomer: 'Yes',
    offlineConsent: 'No',
    offline: 'No',
    isOfflinePaymentDone: 'No',
    eKYCVerified: 'No',
    authenticationData: {},
    insuredDetails: [newBrevolaInsured('Self')],
    proposerDetails: { customerCategory: '1' },
    periodOfInsurance: 1,
  };
}

export function newBrevolaInsured(insuredRelationshipWithProposer: string): InsuredDetail {
  return {
    insuredRelationshipWithProposer,
    firstName: '',
    lastName: '',
    gender: '',
    dateOfBirth: '',
    planType: 'Silver',
    dailyBenefit: 500,
    isPersonalAccidentOptd: 'No',
  };
}

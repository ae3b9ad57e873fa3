import {
  AdditionMedicalDetail,
  AuthenticationData,
  ExistingInsurerData,
  YesNo,
} from '../../common/common.model';
import { rupeesInWords } from '../../common/fields/money';
import { DETAILS_KYC, VerifiedRecord } from '../../common/kyc/kyc-parts';
import { childrenIn } from '../../common/people/family.rules';
import { nomineeIn } from '../../common/people/nominees';
import { Insured } from '../../common/proposal/insured.rules';
import { asCustomer, peopleInWords } from '../../common/record/describe';
import { Product } from '../../common/record/product';
import { SummaryRecord } from '../../common/summary/summary.rules';
import { paidTerm } from '../shared/health-product';
import { LifestyleDetails, MedicalDetails, ProposerDetailsData } from '../shared/health.model';
import { asSent } from './nirvasa-request';

/** How many payments a year. */
export const FREQUENCIES = ['1', '2', '4', '12'] as const;
export type Frequency = (typeof FREQUENCIES)[number];

export interface NirvasaInsured extends Insured {
  /** Missing as long as nobody has answered. */
  medicalDetailsData?: Partial<MedicalDetails>;
  lifestyleDetailsData?: Partial<LifestyleDetails>;
  additionMedicalDetails?: {
    additionMedicalQuestionInfo: (AdditionMedicalDetail & { required1?: 'true' })[];
  };
}

export interface RootObject extends SummaryRecord, VerifiedRecord {
  quoteId: string;
  authenticationDetails: AuthenticationData;
  declarationsReject: string;
  rejectComment: string;
  product: { sumInsured: string; installmentTerm: Frequency };
  insuredDetails: NirvasaInsured[];
  proposerDetails: Partial<ProposerDetailsData>;
  existingInsurerData: ExistingInsurerData[];
  autoRenewal?: YesNo;
  /** "STP": no underwriter has to look at it. */
  source?: string;
  // What follows stays here.
  /** What one payment costs. A saved quote knows only its own. */
  prices: Partial<Record<Frequency, number>>;
  policyStartDate?: string;
}

export const NIRVASA: Product<RootObject> = {
  name: 'Nirvasa',
  recordKey: 'getQuoteRequest',
  agentKey: 'authenticationDetails',
  endsAtThankYou: true,
  root: '/health-insurance/nirvasa',
  steps: {
    Family: ['getquote'],
    'Cover and price': ['premium-details'],
    People: ['insured-details'],
    'Health questions': ['medical-questions', 'additional-medical'],
    Proposer: ['proposer-details'],
    'Check and pay': ['health-summary', 'offlinepayments'],
  },
  skips: ({ insuredDetails }) =>
    insuredDetails.some((one) =>
      one.additionMedicalDetails?.additionMedicalQuestionInfo.some((ill) => ill.nameOfIllness),
    )
      ? []
      : ['additional-medical'],
  staysOpen: true,
  summaryScreen: 'health-summary',
  offlineScreen: 'offlinepayments',
  terms: 'Policy-terms-and-conditions-Nirvasa-Policy.pdf',
  consent: {
    key: 'NVP',
    base: 'NVP_PATH',
    name: 'Nirvasa',
    customerLink: true,
    offlineStatus: 'offlinepayment',
  },
  kyc: {
    ...DETAILS_KYC,
    key: 'NVP',
    save: { base: 'NVP_PATH', path: '/Product/Nirvasa/saveProposer' },
  },
  newRecord: newNirvasaQuote,
  body: asSent,
  quoteId: (record) => record.quoteId,
  premium,
  term: ({ product }) => paidTerm('1', product.installmentTerm),
  payments: ({ product }) => Number(product.installmentTerm),
  priceLines: (record) => {
    const gst = Math.round((premium(record) * 18 * 100) / 118) / 100;
    return [
      { label: rupeesInWords(record.product.sumInsured), amount: premium(record) - gst },
      { label: 'Taxes', amount: gst },
    ];
  },
  cover: ({ insuredDetails, product }) => {
    const family = insuredDetails.map((one) => one.relationshipWithProposer);
    const children = childrenIn(family);
    return [
      peopleInWords(family.length - children, children),
      product.sumInsured && rupeesInWords(product.sumInsured),
    ]
      .filter(Boolean)
      .join(', ');
  },
  customer: ({ insuredDetails, proposerDetails }) => {
    const self = insuredDetails?.find((one) => one.relationshipWithProposer === 'Self');
    const { firstName = self?.firstName, lastName = self?.lastName } = proposerDetails;
    return asCustomer({ ...proposerDetails, firstName, lastName });
  },
  nominees: ({ proposerDetails: proposer }) => [
    nomineeIn(proposer, 'nomineeFirstName', 'nomineeLastName', 'nomineeDateOfBirth'),
  ],
};

function premium({ prices, product }: RootObject): number {
  return prices?.[product.installmentTerm] ?? 0;
}

function newNirvasaQuote(): RootObject {
  return {
    quoteId: '',
    isOfflinePaymentDone: 'No',
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    declarationsReject: 'No',
    rejectComment: '',
    offlineConsent: 'No',
    offline: 'No',
    eKYCVerified: 'No',
    authenticationDetails: {},
    product: { sumInsured: '500000', installmentTerm: '1' },
    insuredDetails: [newNirvasaInsured('Self')],
    proposerDetails: { form60: 'No', form49: 'No' },
    existingInsurerData: [],
    prices: {},
  };
}

export function newNirvasaInsured(relationshipWithProposer: string): NirvasaInsured {
  return { relationshipWithProposer, firstName: '', lastName: '', gender: '', dateOfBirth: '' };
}

import { AdditionMedicalDetail, YesNo } from '../common/common.model';
import { DETAILS_KYC, homeIn } from '../common/kyc/kyc-parts';
import { Product } from '../common/record/product';
import { asSent } from '../personalaccident-insurance/shared/accident-request';
import {
  ACCIDENT_RECORD,
  AccidentInsured,
  AccidentRecord,
  newAccidentRecord,
} from '../personalaccident-insurance/shared/accident.model';

export type HealthAnswers = Record<`medicalQuestion${'One' | 'Two' | 'Three' | 'Four'}`, YesNo>;

export interface Borrower extends AccidentInsured {
  medicalDetails?: HealthAnswers;
  addtionalMedicalInfo?: { additionMedicalQuestionInfo?: AdditionMedicalDetail[] };
}

export interface Repayo extends AccidentRecord {
  campaingnCode: string;
  /** The borrower. Saved quotes of other apps may have more people. */
  insuredDetails: Borrower[];
}

export const REPAYO: Product<Repayo> = {
  ...ACCIDENT_RECORD,
  name: 'Repayo',
  recordKey: 'Repayo',
  body: asSent,
  newRecord: () => ({ ...newAccidentRecord('repayoplan'), campaingnCode: 'EMI1' }),
  root: '/repayo/repayo-flow',
  steps: {
    Borrower: ['get-quote'],
    Price: ['policy-selection'],
    'Name and health': ['insurer-details', 'additional-medical'],
    Proposer: ['proposer-details'],
    'Check and pay': ['coverage-ready', 'offlinepayments'],
  },
  skips: ({ insuredDetails }) =>
    insuredDetails.some((one) => one.addtionalMedicalInfo?.additionMedicalQuestionInfo?.length)
      ? []
      : ['additional-medical'],
  offlineScreen: 'offlinepayments',
  terms: 'Repayo_Policy Wording.pdf',
  consent: { key: 'Repayo', base: 'EMI_PATH', request: 'string', offlineStatus: 'offlinepayment' },
  kyc: {
    ...DETAILS_KYC,
    key: 'repayoplan',
    save: { base: 'EMI_PATH', path: '/Product/Repayo/saveProposer' },
    tellsFailure: true,
    home: homeIn(DETAILS_KYC.target.proposer),
  },
  priceLines: ({ price }) =>
    price
      ? [
          { label: 'Loan cover', amount: price.finalPremium - price.taxes },
          { label: 'Taxes', amount: price.taxes },
        ]
      : [],
};

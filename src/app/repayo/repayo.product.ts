/*
 * Describes Repayo to the shared product code: how a record starts and becomes a request, which
 * screens make up the flow, and how the price is broken down. It builds on the shared accident
 * product, and the entries after the spread replace those of the same name.
 */
import { DETAILS_RECORD_KYC } from '../common/kyc/shared-kyc';
import { Product } from '../common/product/product';
import { toAccidentRequest } from '../personalaccident-insurance/shared/accident-request';
import { newAccidentRecord } from '../personalaccident-insurance/shared/accident.model';
import { ACCIDENT_PRODUCT_BASE } from '../personalaccident-insurance/shared/accident.product';
import { Repayo } from './repayo.model';

export const REPAYO: Product<Repayo> = {
  ...ACCIDENT_PRODUCT_BASE,
  name: 'Repayo',
  kind: 'Loan protection',
  recordKey: 'Repayo',
  requestBody: toAccidentRequest,
  newRecord: () => ({ ...newAccidentRecord('repayoplan'), campaingnCode: 'EMI1' }),
  root: '/repayo/repayo-flow',
  steps: {
    Borrower: ['get-quote'],
    Price: ['policy-selection'],
    'Name and health': ['insurer-details', 'additional-medical'],
    Proposer: ['proposer-details'],
    'Check and pay': ['coverage-ready', 'offlinepayments'],
  },
  priceScreen: 'policy-selection',
  // The illness screen stays in the flow as soon as anyone insured, not just the borrower, has an
  // illness listed. A missing list and an empty one both count as none.
  skippedScreens: ({ insuredDetails }) =>
    insuredDetails.some(
      (insured) => insured.addtionalMedicalInfo?.additionMedicalQuestionInfo?.length,
    )
      ? []
      : ['additional-medical'],
  offlinePaymentScreen: 'offlinepayments',
  terms: 'Repayo_Policy Wording.pdf',
  offers: [],
  consent: {
    key: 'Repayo',
    base: 'EMI_PATH',
    requestFormat: 'string',
    offlineStatus: 'offlinepayment',
    expires: 'never',
  },
  kyc: {
    ...DETAILS_RECORD_KYC,
    key: 'repayoplan',
    saveEndpoint: { base: 'EMI_PATH', path: '/Product/Repayo/saveProposer' },
    isOptional: true,
  },
  // The cover amount is what remains after tax, so the two lines add up to the final premium: 1180
  // with 180 tax gives 1000 and 180. Without a price there are no lines.
  priceLines: ({ price }) =>
    price
      ? [
          { label: 'Loan cover', amount: price.finalPremium - price.totalTaxValue },
          { label: 'Taxes', amount: price.totalTaxValue },
        ]
      : [],
};

import { withUppercaseCity } from '../common/kyc/shared-kyc';
import { Product } from '../common/product/product';
import { isProposer } from '../common/record-people/people';
import { HEALTH_KYC, HEALTH_KYC_ADDRESS } from '../health-insurance/shared/health-kyc';
import { COVERS } from '../health-insurance/varel-topup/covers';
import { getPremiumDataForRequest } from '../health-insurance/varel-topup/varel-topup.model';
import { VAREL_TOPUP } from '../health-insurance/varel-topup/varel-topup.product';
import {
  BankQuote,
  HealthPolicyModel,
  isBoughtByTamrinEmployee,
  isTamrinSale,
  newBankTopUpRecord,
} from './health.model';

/**
 * Defaults for answers that the back end requires in `medicalDetails`, but doesn't use. It reads the real answers from
 * other fields of the insured person.
 */
const UNUSED_ANSWERS = {
  questionOneAnswer: 'No',
  questionTwoAnswer: 'No',
  questionThreeAnswer: 'No',
  questionFourAnswer: 'No',
};
/** Default amounts for employees of Tamrin, who aren't asked how much alcohol they drink. */
const NO_ALCOHOL_AMOUNTS = { alcoholQuantity: '', alcoholNumberOfYears: '' };

export const BANKS_TOP_UP: Product<HealthPolicyModel> = {
  ...VAREL_TOPUP,
  recordKey: 'HealthPolicyModel',
  root: '/health',
  steps: {
    ...VAREL_TOPUP.steps,
    Family: ['health-premium-form'],
    'Cover and price': ['health-premium'],
  },
  priceScreen: 'health-premium',
  offers: COVERS.slice(0, 1),
  terms: 'Annexures_RUVIVO.pdf',
  // Employees of Tamrin can't choose any extra covers.
  termsAndOffers: (record) =>
    isTamrinSale(record) ? { offers: [], terms: 'Annexures_TAMRIN1.pdf' } : {},
  consent: {
    key: 'Health',
    base: 'VTP_PATH',
    offlineStatus: 'afterotp',
    paysOffline: ({ campaignCode }) => campaignCode?.toUpperCase() === 'RUVIVO1',
    expires: 'untold',
  },
  kyc: {
    ...HEALTH_KYC,
    key: 'RUVIVO1',
    saveEndpoint: { base: 'VTP_PATH', path: '/Product/VarelTopUp/SaveProposerAndInsuredDetails' },
    quoteIdParameter: 'quoteId',
    address: {
      ...HEALTH_KYC_ADDRESS,
      applyAddress: (record, home) =>
        HEALTH_KYC_ADDRESS.applyAddress(record, withUppercaseCity(home)),
    },
  },
  newRecord: newBankTopUpRecord,
  requestBody: (record) => {
    const { proposerDetailsData: proposer, premiumQuoteDetails } = record;
    const [priceDetails] = premiumQuoteDetails as readonly BankQuote[];
    return {
      ...record,
      checkerId: proposer.checkerId,
      calculatePremiumData: {
        ...getPremiumDataForRequest(record, 'sumInsuredAmt', 'deductibleAmt'),
        elderMemberDob: getBirthDateForPrice(record),
      },
      insuredDetailsData: record.insuredDetailsData.map((member) => ({
        ...member,
        medicalDetails: member.medicalDetails && { ...UNUSED_ANSWERS, ...member.medicalDetails },
        lifestyleDetails: member.lifestyleDetails && {
          ...NO_ALCOHOL_AMOUNTS,
          ...member.lifestyleDetails,
        },
      })),
      proposerDetailsData: { ...proposer, validatePan: proposer.panNumber ? 'Yes' : '' },
      premiumQuoteDetails: {
        QuoteDetails: priceDetails && { ...priceDetails, OneYearQuoteDetails: undefined },
        OneYearQuoteDetails: priceDetails?.OneYearQuoteDetails,
      },
    };
  },
};

/**
 * Returns the date of birth on which the price depends: the eldest person's or, if an employee of Tamrin buys the
 * policy, the employee's own.
 */
function getBirthDateForPrice(record: HealthPolicyModel): string {
  const { calculatePremiumData: premiumData, insuredDetailsData: insuredPeople } = record;
  const employee = isBoughtByTamrinEmployee(record)
    ? (insuredPeople.find(isProposer) ?? insuredPeople[0])
    : undefined;
  return employee?.dateOfBirth || premiumData.elderMemberDob;
}

/**
 * VarelTopUp for employees of Tamrin, who enter everything on two pages of their own. The forms in `steps` redirect to
 * these two pages.
 */
export const EMPLOYEES_TOP_UP: Product<HealthPolicyModel> = {
  ...BANKS_TOP_UP,
  steps: {
    'Family and health': [
      'health-premium-form',
      'health-premium',
      'insurer-details',
      'medical-questions',
    ],
    'Price and proposer': ['additional-medical', 'proposer-details'],
    'Check and pay': ['policy-summary', 'offlinepayments'],
  },
  priceScreen: 'additional-medical', // redirects to the employees' second page, which shows the price
};

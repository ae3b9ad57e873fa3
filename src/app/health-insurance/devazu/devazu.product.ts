import { rupeesInWords } from '../../common/fields/money';
import { PriceLine, Product } from '../../common/record/product';
import { coversIn } from '../shared/covers';
import { HEALTH_HOME, HEALTH_KYC, HEALTH_KYC_PRICE } from '../shared/health-kyc';
import { chosenQuote, priceLines } from '../shared/health-price';
import { HEALTH_RECORD, withoutIllnesses } from '../shared/health-product';
import { PremiumReply, readHealthPremium } from '../shared/health-replies';
import { TOP_UP } from '../shared/sold-along';
import { COVERS, spelled } from './covers';
import {
  DevazuInsured,
  DevazuPolicyModel,
  DevazuPremiumData,
  newDevazuPolicy,
  secondPolicy,
  topUpPremium,
} from './devazu.model';
import { takePrice } from './devazu.rules';

export const DEVAZU: Product<DevazuPolicyModel> = {
  ...HEALTH_RECORD,
  name: 'Devazu',
  recordKey: 'devazuPolicyModel',
  root: '/health-insurance/devazu',
  steps: {
    Family: ['devazu-premium-form'],
    'Plan and price': ['devazu-premium'],
    People: ['insurer-details'],
    'Health questions': ['medical-questions', 'additional-medical'],
    Proposer: ['proposer-details'],
    'Check and pay': ['policy-summary', 'offlinepayments'],
  },
  priceScreen: 'devazu-premium',
  skips: withoutIllnesses,
  terms: 'Devazu_terms_conditions.pdf',
  offers: COVERS,
  consent: { key: 'Devazu', base: 'AB_PATH', offlineStatus: 'afterotp' },
  kyc: {
    ...HEALTH_KYC,
    key: 'Devazu',
    save: { base: 'AB_PATH', path: '/Product/Devazu/SaveProposerAndInsuredDetails' },
    savesJourney: true,
    searchesAgain: { tellsQuote: true },
    home: HEALTH_HOME,
    price: {
      ...HEALTH_KYC_PRICE,
      address: { base: 'AB_PATH', path: '/Product/Devazu/CalculatePremium' },
      take: (record, reply: PremiumReply) => {
        const price = reply.PREMIUMDETAILS.QuoteId && readHealthPremium(reply, record);
        if (!price || !price.ok) return false;
        takePrice(record, price.value);
        return true;
      },
    },
  },
  isBankUser: ({ userType }) => userType === 'ruvivoUser',
  newRecord: newDevazuPolicy,
  body: asSent,
  priceLines: linesOf,
  extraCovers,
};

function extraCovers(record: DevazuPolicyModel): string[] {
  return [...coversIn(COVERS, record), secondPolicy(record)].filter(Boolean);
}

export function asSent(record: DevazuPolicyModel): DevazuPolicyModel {
  return {
    ...record,
    calculatePremiumData: { ...spelled(record.calculatePremiumData), ...toldForTopUp(record) },
    insuredDetailsData: record.insuredDetailsData.map((one) => withoutGaps(one, record)),
  };
}

/** Whose top-up it is, and for what. Without one, nothing is said of it. */
function toldForTopUp(record: DevazuPolicyModel): Partial<DevazuPremiumData> {
  if (record.isVTUOpted !== 'Yes') return {};
  const { vtuIsKVEmployee, vtuOptionalCoveragePEDOpted = 'No' } = record.calculatePremiumData;
  const [{ employeeNumber = '' } = {}] =
    record.insuredDetailsData[0]?.otherInsurancePolicyDetails ?? [];
  return {
    vtuIsKVEmployee: employeeNumber || vtuIsKVEmployee === 'Yes' ? 'Yes' : 'No',
    vtuOptionalCoveragePEDOpted,
  };
}

/**
 * Until somebody is asked, the back end wants a "No". It would come back as an answer of whoever has answered
 * all else: their gap stays one.
 */
function withoutGaps(
  member: DevazuInsured,
  { isVTUOpted }: Pick<DevazuPolicyModel, 'isVTUOpted'>,
): DevazuInsured {
  const open = isVTUOpted === 'Yes' && member.medicalDetails ? undefined : 'No';
  const { vtuMedicalQuestionOne: one, vtuMedicalQuestionTwo: two } = member;
  return {
    ...member,
    vtuMedicalQuestionOne: one === '' ? open : one,
    vtuMedicalQuestionTwo: two === '' ? open : two,
  };
}

function linesOf(record: DevazuPolicyModel): PriceLine[] {
  const quote = chosenQuote(record);
  const { planType, sumInsured } = record.calculatePremiumData;
  if (!quote || !sumInsured) return []; // another plan has no price yet
  const topUp = record.isVTUOpted === 'Yes' ? topUpPremium(quote) : 0;
  const label = [planType, rupeesInWords(sumInsured), ...coversIn(COVERS, record)].join(', ');
  return [
    ...priceLines(label, { ...quote, finalPremium: quote.finalPremium - topUp }),
    ...(topUp ? [{ label: TOP_UP.name, amount: topUp }] : []),
  ];
}

import { inject } from '@angular/core';
import { assignTo } from '../../common/assign-to';
import { KycService } from '../../common/kyc/kyc.service';
import { PremiumFormEntries } from '../../common/quote/premium-form.component';
import { OpenRecord } from '../../common/record/open-record';
import { summaryAddress } from '../../common/product/screen-addresses';
import { SEND_LINK } from '../../common/record/proposal-request';
import { ProofsService } from '../../common/saved-quote/proofs.service';
import { ModelDataService } from '../../common/session/model-data.service';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { FORM_ONLY } from '../../common/summary/documents.rules';
import {
  ruvivoPaymentRules,
  OfflinePaymentRules,
  PaymentTypeRules,
} from '../../common/summary/offline-payment-rules';
import { FLOATER, INDIVIDUAL } from '../shared/cover-type';
import { countPeople, enterFamily } from '../shared/first-price';
import { groupCompanyOf } from '../shared/group-company';
import { updatePolicyDates, takeHealthPremium } from '../shared/health-price';
import { HealthPremium } from '../shared/health-replies';
import { PRICE_PROCESS } from '../shared/health.model';
import { AGENT_PAYMENT_RULES, callCentrePaymentRules } from '../shared/offline-payment-rules';
import { choiceForField, TERM_CHOICE_WITH_DATES } from '../shared/price-choices';
import { takeSavedQuote } from '../shared/saved-quote-replies';
import { TOP_UP } from '../shared/top-up-offer';
import { deriveWellness, assignPolicyWellness } from '../shared/wellness';
import { COVERS } from './covers';
import { Edition } from './edition';
import { FAMILY } from './family';
import { sectionsOf } from './policy-summary/sections';
import { HealthPartWithCopies, TOP_UP_HEALTH } from './questions';
import {
  DEDUCTIBLES,
  isOfGroupCompany,
  newTopUpInsured,
  VarelTopUpPolicyModel,
} from './varel-topup.model';
import { VAREL_TOPUP } from './varel-topup.product';
import { VarelTopupService } from './varel-topup.service';

/** What the first form asks beside the usual. */
export interface CoverEntries {
  deductible: string;
  coverage: string;
}

/** Marks a quote with who sells it now. A group company's employee stays one, whoever helps. */
export function setSeller(record: VarelTopUpPolicyModel, seller: SellerService): void {
  const { enableCallcenterProducts, enableVarelTopUp } = seller.flags();
  const { agentId } = seller.auth() ?? {};
  const isBankSeller = enableCallcenterProducts || isAgentOf('ruvivo', agentId);
  if (enableVarelTopUp) {
    assignTo(record, {
      usertype: 'micrositeUser',
      isdirectCustomer: 'No',
      groupCompanyName: groupCompanyOf(agentId),
    });
    record.calculatePremiumData.isKVEmployee = 'Yes';
  } else if (isBankSeller && !isOfGroupCompany(record)) {
    record.usertype = enableCallcenterProducts ? 'CallCenterUser' : 'RUVIVOUser';
    record.autoRenewal ??= 'Yes';
  }
}

export function isSoldByBank({ usertype = '' }: VarelTopUpPolicyModel): boolean {
  return ['RUVIVOUser', 'CallCenterUser'].includes(usertype);
}

export function enterFirstPrice(
  record: VarelTopUpPolicyModel,
  entries: PremiumFormEntries & { own?: CoverEntries },
  { newMember }: Pick<Edition, 'newMember'>,
): void {
  const { deductible = '', coverage = FLOATER } = entries.own ?? {};
  enterFamily(record, entries, newMember);
  assignTo(record.calculatePremiumData, {
    sumInsured: entries.sumInsured,
    deductibleAmount: deductible,
    coverageType: entries.family.length > 1 ? coverage : INDIVIDUAL,
  });
}

/** Completes what follows from the choices. */
export function prepareForPrice(record: VarelTopUpPolicyModel): readonly string[] {
  assignTo(record, PRICE_PROCESS);
  record.calculatePremiumData.periodOfInsurance ||= '1';
  return [];
}

export function takePrice(record: VarelTopUpPolicyModel, premium: HealthPremium): void {
  takeHealthPremium(record, premium);
  updatePolicyDates(record);
}

/** A saved quote may leave out how many people there are, and some places of their answers. */
export function takeSavedQuoteWith(
  health: HealthPartWithCopies,
): NonNullable<Edition['takeSavedQuote']> {
  return (record, quote, seller) => {
    health.syncCopies({ ...record, ...quote.parts }); // before an older answer fills a gap at another place
    takeSavedQuote(record, quote, seller);
    assignPolicyWellness(record);
    if (record.insuredDetailsData.length) countPeople(record);
  };
}

const takeQuoteWithCopies = takeSavedQuoteWith(TOP_UP_HEALTH);

function offlinePaymentRulesOf(
  { usertype }: VarelTopUpPolicyModel,
  seller: SellerService,
): OfflinePaymentRules {
  const typeRules: PaymentTypeRules = { asksDeclarations: true };
  const receiptSource = 'PUBLIC_WEB_URL_PREFIX';
  switch (usertype) {
    case 'RUVIVOUser':
      return { ...ruvivoPaymentRules('Health', typeRules), receiptSource };
    case 'CallCenterUser':
      return { ...callCentrePaymentRules(), receiptSource };
    case 'micrositeUser': {
      const { Cheque } = AGENT_PAYMENT_RULES.byType;
      // Employees buy for themselves, in the name of an agent whose receipts are others'. Whoever has only a link pays online.
      if (seller.isCustomer() && seller.auth())
        return { ...AGENT_PAYMENT_RULES, byType: { Cheque }, receiptSource, forCustomers: true };
      return { ...AGENT_PAYMENT_RULES, receiptSource };
    }
    default:
      return { ...AGENT_PAYMENT_RULES, receiptSource };
  }
}

/**
 * After the check: the code, unless the customer has agreed already. The declarations go out before it, and nobody waits for
 * that answer.
 */
function createConsentRedirect({ product, value }: OpenRecord<VarelTopUpPolicyModel>) {
  const topUp = inject(VarelTopupService);
  const pageModels = inject(ModelDataService);
  const proofs = inject(ProofsService);
  return (message: string) => {
    if (message) pageModels.setPageModel('message', message);
    const { offlineConsent, otpVerified, quoteId } = value();
    if (otpVerified) return summaryAddress(product);
    if (offlineConsent !== 'Yes') {
      topUp
        .uploadDocument({
          quoteId,
          hasUploadFile: false,
          isDigitalUpload: true,
          declarations: 'Yes',
        })
        .subscribe({ error: () => undefined });
    }
    proofs.forgetShown(quoteId);
    return `/otp?productName=${product.consent.key}`;
  };
}

/** The edition of agents, banks and group companies. */
export const SELLERS_EDITION: Edition = {
  family: FAMILY,
  asksCoverType: true,
  newMember: newTopUpInsured,
  setSeller,
  sum: choiceForField('sumInsured', TOP_UP.sums),
  deductible: choiceForField('deductibleAmount', DEDUCTIBLES),
  term: TERM_CHOICE_WITH_DATES,
  covers: COVERS,
  brochure: 'Varel Top Up Health Insurance Plan Brochure_2.pdf',
  // Who settled the claims there
  previousInsurer: {
    tpaCode: 'Paramount Health Services (TPA) Pvt Ltd',
    tpaPercent: '0.04',
  },
  needsManager: false,
  sharesOnlyCompleted: true,
  sharing: (record, backEnd) => ({
    document: {
      productName: 'vtu',
      methods: ['message', 'email', 'download'],
      acceptsStaffEmail: true,
    },
    ...(isOfGroupCompany(record) && {
      link: { backEnd, proposalDetails: ({ isOfflinePaymentDone }) => ({ isOfflinePaymentDone }) },
    }),
  }),
  declaresWithProposer: (record) => record.isdirectCustomer === 'No' && !isSoldByBank(record),
  declarations: () => [],
  nextAfterProposer: (record) => {
    const kyc = inject(KycService);
    const onStay = createConsentRedirect(record);
    return () => kyc.check(record, { onStay });
  },
  proposal: ({ referralStatus }, call) => ({
    referralStatus,
    ...(call === 'getconsent' && SEND_LINK),
  }),
  declaredStatuses: ['B'],
  // A consent without a document says nothing of the payment.
  uploadDefaults: ({ fileData }) => (fileData ? { offlinePayment: 'No' } : {}),
  health: TOP_UP_HEALTH,
  deriveFromPeople: deriveWellness,
  takePrice,
  takeSavedQuote: (record, quote, seller) => {
    takeQuoteWithCopies(record, quote, seller);
    delete record.calculatePremiumData.version; // its new quotes have none either
    // Unlike in other health products, a bank's are direct customers.
    const isBanks = isSoldByBank(record) || isAgentOf('ruvivo', quote.agent.agentId);
    if (isBanks && !isOfGroupCompany(record)) record.isdirectCustomer = 'Yes';
  },
  sections: (record) => sectionsOf(record, VAREL_TOPUP, SELLERS_EDITION),
  documents: FORM_ONLY,
  startScreen: (seller) => (seller.auth() ? 'varel-topup-premium-form' : 'insurer-details'),
  offlinePaymentRules: offlinePaymentRulesOf,
  isPaidAtBank: isSoldByBank,
  consentSettings: { offlinepayment: { offlineConsent: 'Yes' } },
};

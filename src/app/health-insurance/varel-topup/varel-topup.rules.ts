import { inject } from '@angular/core';
import { assignTo } from '../../common/assign-to';
import { KycService } from '../../common/kyc/kyc.service';
import { PremiumFormEntries } from '../../common/quote/premium-form.component';
import { OpenRecord } from '../../common/record/open-record';
import { summaryOf } from '../../common/record/place';
import { BY_LINK } from '../../common/record/proposal-request';
import { ProofsService } from '../../common/record/proofs.service';
import { ModelDataService } from '../../common/session/model-data.service';
import { isAgentOf } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { FORM_ONLY } from '../../common/summary/documents.rules';
import { atRuvivo, OfflineWays, WayRules } from '../../common/summary/offline-ways';
import { FLOATER, INDIVIDUAL } from '../shared/cover-type';
import { countPeople, enterFamily } from '../shared/first-price';
import { groupCompanyOf } from '../shared/group-company';
import { takeDates, takeHealthPremium } from '../shared/health-price';
import { HealthPremium } from '../shared/health-replies';
import { TO_PRICE } from '../shared/health.model';
import { AGENTS_WAYS, atCallCentre } from '../shared/offline-ways';
import { choiceOf, TERM_WITH_DATES } from '../shared/price-choices';
import { takeSavedQuote } from '../shared/saved-quote-replies';
import { TOP_UP } from '../shared/sold-along';
import { settleWellness, shareWellness } from '../shared/wellness';
import { COVERS } from './covers';
import { Edition } from './edition';
import { FAMILY } from './family';
import { sectionsOf } from './policy-summary/sections';
import { PartWithCopies, TOP_UP_HEALTH } from './questions';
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
export function stampSeller(record: VarelTopUpPolicyModel, seller: SellerService): void {
  const { enableCallcenterProducts, enableVarelTopUp } = seller.flags();
  const { agentId } = seller.auth() ?? {};
  const isBanks = enableCallcenterProducts || isAgentOf('ruvivo', agentId);
  if (enableVarelTopUp) {
    assignTo(record, {
      usertype: 'micrositeUser',
      isdirectCustomer: 'No',
      groupCompanyName: groupCompanyOf(agentId),
    });
    record.calculatePremiumData.isKVEmployee = 'Yes';
  } else if (isBanks && !isOfGroupCompany(record)) {
    record.usertype = enableCallcenterProducts ? 'CallCenterUser' : 'RUVIVOUser';
    record.autoRenewal ??= 'Yes';
  }
}

export function isOfBank({ usertype = '' }: VarelTopUpPolicyModel): boolean {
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
  assignTo(record, TO_PRICE);
  record.calculatePremiumData.periodOfInsurance ||= '1';
  return [];
}

export function takePrice(record: VarelTopUpPolicyModel, premium: HealthPremium): void {
  takeHealthPremium(record, premium);
  takeDates(record);
}

/** A saved quote may leave out how many people there are, and some places of their answers. */
export function takeQuoteWith(health: PartWithCopies): NonNullable<Edition['takeSavedQuote']> {
  return (record, quote, seller) => {
    health.tellEverywhere({ ...record, ...quote.parts }); // before an older answer fills a gap at another place
    takeSavedQuote(record, quote, seller);
    shareWellness(record);
    if (record.insuredDetailsData.length) countPeople(record);
  };
}

const takeQuote = takeQuoteWith(TOP_UP_HEALTH);

function offlineWaysOf({ usertype }: VarelTopUpPolicyModel, seller: SellerService): OfflineWays {
  const way: WayRules = { asksDeclarations: true };
  const registry = 'PUBLIC_WEB_URL_PREFIX';
  switch (usertype) {
    case 'RUVIVOUser':
      return { ...atRuvivo('Health', way), registry };
    case 'CallCenterUser':
      return { ...atCallCentre(), registry };
    case 'micrositeUser': {
      const { Cheque } = AGENTS_WAYS.rules;
      // Employees buy for themselves, in the name of an agent whose receipts are others'. Whoever has only a link pays online.
      if (seller.isCustomer() && seller.auth())
        return { ...AGENTS_WAYS, rules: { Cheque }, registry, forCustomers: true };
      return { ...AGENTS_WAYS, registry };
    }
    default:
      return { ...AGENTS_WAYS, registry };
  }
}

/**
 * After the check: the code, unless the customer has agreed already. The declarations go out before it, and nobody waits for
 * that answer.
 */
function askToAgree({ product, value }: OpenRecord<VarelTopUpPolicyModel>) {
  const topUp = inject(VarelTopupService);
  const pages = inject(ModelDataService);
  const proofs = inject(ProofsService);
  return (message: string) => {
    if (message) pages.setPageModel('message', message);
    const { offlineConsent, otpVerified, quoteId } = value();
    if (otpVerified) return summaryOf(product);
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
  stampSeller,
  sum: choiceOf('sumInsured', TOP_UP.sums),
  deductible: choiceOf('deductibleAmount', DEDUCTIBLES),
  term: TERM_WITH_DATES,
  covers: COVERS,
  brochure: 'Varel Top Up Health Insurance Plan Brochure_2.pdf',
  // Who settled the claims there
  previousInsurer: {
    tpaCode: 'Paramount Health Services (TPA) Pvt Ltd',
    tpaPercent: '0.04',
  },
  needsManager: false,
  sharesAfterForm: true,
  sharing: (record, backEnd) => ({
    document: { productName: 'vtu', ways: ['message', 'email', 'download'], takesStaff: true },
    ...(isOfGroupCompany(record) && {
      link: { backEnd, proposal: ({ isOfflinePaymentDone }) => ({ isOfflinePaymentDone }) },
    }),
  }),
  declaresEarly: (record) => record.isdirectCustomer === 'No' && !isOfBank(record),
  declarations: () => [],
  afterProposer: (record) => {
    const kyc = inject(KycService);
    const stay = askToAgree(record);
    return () => kyc.check(record, { stay });
  },
  proposal: ({ referralStatus }, call) => ({
    referralStatus,
    ...(call === 'getconsent' && BY_LINK),
  }),
  declaredStatuses: ['B'],
  // A consent without a document says nothing of the payment.
  newUpload: ({ fileData }) => (fileData ? { offlinePayment: 'No' } : {}),
  health: TOP_UP_HEALTH,
  settlePeople: settleWellness,
  takePrice,
  takeSavedQuote: (record, quote, seller) => {
    takeQuote(record, quote, seller);
    delete record.calculatePremiumData.version; // its new quotes have none either
    // Unlike in other health products, a bank's are direct customers.
    const isBanks = isOfBank(record) || isAgentOf('ruvivo', quote.agent.agentId);
    if (isBanks && !isOfGroupCompany(record)) record.isdirectCustomer = 'Yes';
  },
  sections: (record) => sectionsOf(record, VAREL_TOPUP, SELLERS_EDITION),
  documents: FORM_ONLY,
  start: (seller) => (seller.auth() ? 'varel-topup-premium-form' : 'insurer-details'),
  offlineWays: offlineWaysOf,
  isPaidAtBank: isOfBank,
  uploads: { offlinepayment: { offlineConsent: 'Yes' } },
};

import { inject } from '@angular/core';
import { assignKnownFields } from '../../common/assign-to';
import { KycService } from '../../common/kyc/kyc.service';
import { PremiumFormEntries } from '../../common/quote/premium-form.component';
import { CurrentSale } from '../../common/record/current-sale';
import { getSummaryAddress } from '../../common/product/screen-addresses';
import { SEND_LINK_FIELDS } from '../../common/record/proposal-request';
import { ProofsService } from '../../common/saved-quote/proofs.service';
import { ModelDataService } from '../../common/session/model-data.service';
import { isAgentIdOfPartner } from '../../common/session/partners';
import { SellerService } from '../../common/session/seller.service';
import { FORM_ONLY_RULES } from '../../common/summary/documents.rules';
import {
  createRuvivoPaymentRules,
  OfflinePaymentRules,
  PaymentTypeRules,
} from '../../common/summary/offline-payment-rules';
import { FLOATER, INDIVIDUAL } from '../shared/cover-type';
import { updateInsuredPeopleCounts, applyFamilyCityAndContact } from '../shared/first-price';
import { findGroupCompanyByAgent } from '../shared/group-company';
import { applyChosenTermDates, applyHealthPremium } from '../shared/health-price';
import { HealthPremium } from '../shared/health-replies';
import { PRICE_PROCESS_FIELD } from '../shared/health.model';
import { AGENT_PAYMENT_RULES, createCallCentrePaymentRules } from '../shared/offline-payment-rules';
import { createChoiceForField, TERM_CHOICE_WITH_DATES } from '../shared/price-choices';
import { applySavedQuote } from '../shared/saved-quote-replies';
import { TOP_UP } from '../shared/top-up-offer';
import {
  updateWellnessFromInsuredPeople,
  assignUnassignedWellnessBenefit,
} from '../shared/wellness';
import { COVERS } from './covers';
import { TopUpEdition } from './edition';
import { FAMILY_RULES } from './family';
import { createSummarySections } from './policy-summary/sections';
import { HealthPartWithAnswerCopies, TOP_UP_HEALTH } from './questions';
import {
  DEDUCTIBLE_OPTIONS,
  isBoughtByGroupEmployee,
  newTopUpInsured,
  VarelTopUpPolicyModel,
} from './varel-topup.model';
import { VAREL_TOPUP } from './varel-topup.product';
import { VarelTopupService } from './varel-topup.service';

export interface TopUpEntries {
  deductible: string;
  coverage: string;
}

/**
 * Writes the current seller into the record. A quote for an employee of a group company stays marked as such, even if
 * the bank's staff continue it.
 */
export function setSellerFields(record: VarelTopUpPolicyModel, sellerService: SellerService): void {
  const { enableCallcenterProducts, enableVarelTopUp } = sellerService.getSellerFlags();
  const { agentId } = sellerService.getAuthData() ?? {};
  const isBankSeller = enableCallcenterProducts || isAgentIdOfPartner('ruvivo', agentId);
  if (enableVarelTopUp) {
    assignKnownFields(record, {
      usertype: 'micrositeUser',
      isdirectCustomer: 'No',
      groupCompanyName: findGroupCompanyByAgent(agentId),
    });
    record.calculatePremiumData.isKVEmployee = 'Yes';
  } else if (isBankSeller && !isBoughtByGroupEmployee(record)) {
    record.usertype = enableCallcenterProducts ? 'CallCenterUser' : 'RUVIVOUser';
    record.autoRenewal ??= 'Yes';
  }
}

export function isSoldByBank({ usertype = '' }: VarelTopUpPolicyModel): boolean {
  return ['RUVIVOUser', 'CallCenterUser'].includes(usertype);
}

export function applyFirstFormEntries(
  record: VarelTopUpPolicyModel,
  entries: PremiumFormEntries & { own?: TopUpEntries },
  { createInsured }: Pick<TopUpEdition, 'createInsured'>,
): void {
  const { deductible = '', coverage = FLOATER } = entries.own ?? {};
  applyFamilyCityAndContact(record, entries, createInsured);
  assignKnownFields(record.calculatePremiumData, {
    sumInsured: entries.sumInsured,
    deductibleAmount: deductible,
    coverageType: entries.family.length > 1 ? coverage : INDIVIDUAL,
  });
}

export function setPriceRequestDefaults(record: VarelTopUpPolicyModel): void {
  assignKnownFields(record, PRICE_PROCESS_FIELD);
  record.calculatePremiumData.periodOfInsurance ||= '1';
}

export function applyPriceAndDates(record: VarelTopUpPolicyModel, premium: HealthPremium): void {
  applyHealthPremium(record, premium);
  applyChosenTermDates(record);
}

/**
 * Returns a function that writes a saved quote into the record. It also fills in what the saved quote can omit: the
 * number of people, and some copies of an answer.
 */
export function createSavedQuoteApplier(
  healthQuestions: HealthPartWithAnswerCopies,
): NonNullable<TopUpEdition['applySavedQuote']> {
  return (record, savedQuote, sellerService) => {
    healthQuestions.syncAnswerCopies({ ...record, ...savedQuote.parts }); // before older answers fill the gaps
    applySavedQuote(record, savedQuote, sellerService);
    assignUnassignedWellnessBenefit(record);
    if (record.insuredDetailsData.length) updateInsuredPeopleCounts(record);
  };
}

const applySavedQuoteWithCopies = createSavedQuoteApplier(TOP_UP_HEALTH);

function getOfflinePaymentRules(
  { usertype }: VarelTopUpPolicyModel,
  sellerService: SellerService,
): OfflinePaymentRules {
  const ruvivoPaymentTypeRules: PaymentTypeRules = { needsDeclarations: true };
  const receiptSource = 'PUBLIC_WEB_URL_PREFIX';
  switch (usertype) {
    case 'RUVIVOUser':
      return { ...createRuvivoPaymentRules('Health', ruvivoPaymentTypeRules), receiptSource };
    case 'CallCenterUser':
      return { ...createCallCentrePaymentRules(), receiptSource };
    case 'micrositeUser': {
      const { Cheque } = AGENT_PAYMENT_RULES.rulesByType;
      // Signed-in employees of group companies share an agent id. They can't pay by receipt, because the receipts under
      // this id can belong to other customers.
      if (sellerService.isCustomer() && sellerService.getAuthData())
        return {
          ...AGENT_PAYMENT_RULES,
          rulesByType: { Cheque },
          receiptSource,
          allowsCustomers: true,
        };
      return { ...AGENT_PAYMENT_RULES, receiptSource };
    }
    default:
      return { ...AGENT_PAYMENT_RULES, receiptSource };
  }
}

/**
 * Returns a function that chooses the page after the KYC check. This is the summary if the customer has already agreed
 * by entering a code, otherwise the page that asks for the code. The function also sends the declarations if there is
 * no consent yet.
 */
function createConsentHandlerAfterKyc({ product, value }: CurrentSale<VarelTopUpPolicyModel>) {
  const varelTopUpService = inject(VarelTopupService);
  const pageModels = inject(ModelDataService);
  const proofsService = inject(ProofsService);
  return (message: string) => {
    if (message) pageModels.setPageModel('summaryMessage', message);
    const { offlineConsent, otpVerified, quoteId } = value();
    if (otpVerified) return getSummaryAddress(product);
    if (offlineConsent !== 'Yes') {
      varelTopUpService
        .uploadDocument({
          quoteId,
          hasUploadFile: false,
          isDigitalUpload: true,
          declarations: 'Yes',
        })
        .subscribe({ error: () => undefined });
    }
    proofsService.clearShownProposal(quoteId);
    return `/otp?productName=${product.consent.key}`;
  };
}

/** The edition for agents, banks and group companies. */
export const SELLERS_TOP_UP_EDITION: TopUpEdition = {
  familyRules: FAMILY_RULES,
  asksForCoverType: true,
  createInsured: newTopUpInsured,
  setSeller: setSellerFields,
  sumInsuredChoice: createChoiceForField('sumInsured', TOP_UP.sums),
  deductibleChoice: createChoiceForField('deductibleAmount', DEDUCTIBLE_OPTIONS),
  termChoice: TERM_CHOICE_WITH_DATES,
  covers: COVERS,
  brochureFile: 'Varel Top Up Health Insurance Plan Brochure_2.pdf',
  // The back end requires the company that settled claims for the previous insurer. No screen asks for it, so requests
  // always name this one.
  previousInsurerFields: {
    tpaCode: 'Paramount Health Services (TPA) Pvt Ltd',
    tpaPercent: '0.04',
  },
  requiresManagerCode: false,
  sharesOnlyCompleted: true,
  createSharingSettings: (record, backEnd) => ({
    document: {
      productName: 'vtu',
      methods: ['message', 'email', 'download'],
      acceptsStaffEmail: true,
    },
    ...(isBoughtByGroupEmployee(record) && {
      link: {
        backEnd,
        getProposalDetails: ({ isOfflinePaymentDone }) => ({ isOfflinePaymentDone }),
      },
    }),
  }),
  asksDeclarationsWithProposer: (record) =>
    record.isdirectCustomer === 'No' && !isSoldByBank(record),
  getExtraDeclarations: () => [],
  createNextStepAfterProposer: (currentSale) => {
    const kycService = inject(KycService);
    const onStayOnProposerScreen = createConsentHandlerAfterKyc(currentSale);
    return () => kycService.checkKycAndOpenSummary(currentSale, { onStayOnProposerScreen });
  },
  getProposalFields: ({ referralStatus }, call) => ({
    referralStatus,
    ...(call === 'getconsent' && SEND_LINK_FIELDS),
  }),
  statusesWithoutDeclarations: ['B'],
  // The back end expects `offlinePayment` with every uploaded file, but not with declarations, which have no file.
  getDefaultUploadFields: ({ fileData }) => (fileData ? { offlinePayment: 'No' } : {}),
  healthQuestions: TOP_UP_HEALTH,
  updateFieldsFromPeople: updateWellnessFromInsuredPeople,
  applyPrice: applyPriceAndDates,
  applySavedQuote: (record, savedQuote, seller) => {
    applySavedQuoteWithCopies(record, savedQuote, seller);
    delete record.calculatePremiumData.version; // new quotes of this edition have none
    // Customers of a bank are saved as direct customers in this edition, but not in other health products.
    const isBankQuote =
      isSoldByBank(record) || isAgentIdOfPartner('ruvivo', savedQuote.agent.agentId);
    if (isBankQuote && !isBoughtByGroupEmployee(record)) record.isdirectCustomer = 'Yes';
  },
  summarySections: (record) => createSummarySections(record, VAREL_TOPUP, SELLERS_TOP_UP_EDITION),
  documentRules: FORM_ONLY_RULES,
  getStartScreen: (seller) =>
    seller.getAuthData() ? 'varel-topup-premium-form' : 'insurer-details',
  offlinePaymentRules: getOfflinePaymentRules,
  isPaidAtBank: isSoldByBank,
  consentSettings: { declarationsUploadAfterOfflinePayment: { offlineConsent: 'Yes' } },
};

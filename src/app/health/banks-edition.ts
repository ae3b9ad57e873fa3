import { inject } from '@angular/core';
import { tap } from 'rxjs';
import { TAMRIN } from '../../environments/insurer/health';
import { environment } from '../../environments/environment';
import { assignKnownFields } from '../common/assign-to';
import { GProposal } from '../common/common.model';
import { KycService } from '../common/kyc/kyc.service';
import { PricedChoice } from '../common/quote/priced-choice';
import { ProofsService } from '../common/saved-quote/proofs.service';
import { SellerFlags } from '../common/session/seller-flags';
import { isAgentIdOfPartner } from '../common/session/partners';
import { SellerService } from '../common/session/seller.service';
import {
  createRuvivoPaymentRules,
  DECLARE_WITH_PAYMENT_RULES,
  OfflinePaymentRules,
} from '../common/summary/offline-payment-rules';
import { BANK_AGENT, NO_LINK_FIELDS } from '../common/summary/submission.service';
import { createProposalRegistration } from '../health-insurance/shared/proposal-registration';
import { PremiumReply, SavedReply } from '../health-insurance/shared/health-replies';
import { lacksRequiredManagerCode } from '../health-insurance/shared/health-rules';
import { createChoiceForField } from '../health-insurance/shared/price-choices';
import { SavedQuote } from '../health-insurance/shared/saved-quote-replies';
import { TOP_UP } from '../health-insurance/shared/top-up-offer';
import { COVERS } from '../health-insurance/varel-topup/covers';
import { TopUpEdition } from '../health-insurance/varel-topup/edition';
import {
  DEDUCTIBLE_OPTIONS,
  VarelTopUpPolicyModel,
} from '../health-insurance/varel-topup/varel-topup.model';
import { createSummarySections } from '../health-insurance/varel-topup/policy-summary/sections';
import {
  SELLERS_TOP_UP_EDITION,
  createSavedQuoteApplier,
} from '../health-insurance/varel-topup/varel-topup.rules';
import { VarelTopupService } from '../health-insurance/varel-topup/varel-topup.service';
import { getAgeLimits, FAMILY_RULES } from './family';
import {
  BankQuote,
  isBoughtByTamrinEmployee,
  isTamrinSale,
  newBankTopUpInsured,
} from './health.model';
import { BANKS_TOP_UP } from './health.product';
import { BANK_HEALTH } from './questions';

/** The cover for employees of the bank Tamrin, who can't choose other amounts. */
export const TAMRIN_COVER = { sumInsured: '1500000', deductibleAmount: '200000' };

function createChoiceFixedForTamrin(
  field: keyof typeof TAMRIN_COVER,
  options: readonly number[],
): PricedChoice<VarelTopUpPolicyModel, number> {
  return {
    ...createChoiceForField(field, options),
    options: (record) => (isTamrinSale(record) ? [Number(TAMRIN_COVER[field])] : options),
  };
}

/** Returns fields to add to a proposal, so that it is sent in the name of the bank instead of the seller. */
function getBankProposalFields(record: VarelTopUpPolicyModel): Partial<GProposal> {
  return {
    ...NO_LINK_FIELDS,
    ...(isTamrinSale(record)
      ? {
          authenticationData: { ...BANK_AGENT, agentId: environment.TAMRIN_PARTY_CODE },
          referralStatus: '',
        }
      : { authenticationData: BANK_AGENT, referralStatus: record.referralStatus }),
  };
}

function getOfflinePaymentRules(
  record: VarelTopUpPolicyModel,
  sellerService: SellerService,
): OfflinePaymentRules {
  const sharedRules = { subline: 'Health', receiptSource: 'PUBLIC_WEB_URL_PREFIX' } as const;
  if (record.usertype === 'RUVIVOUser')
    return { ...createRuvivoPaymentRules('Health', DECLARE_WITH_PAYMENT_RULES), ...sharedRules };
  const returnToSummaryRules = { returnsToSummary: true } as const;
  return isTamrinSale(record)
    ? // Employees can't pay with receipts, because the agent code they share has receipts of other customers, too.
      {
        ...sharedRules,
        rulesByType: { Cheque: returnToSummaryRules },
        allowsCustomers: sellerService.getSellerFlags().enableTamrinTopUp,
      }
    : {
        ...sharedRules,
        partyCode: environment.CALL_CENTRE_PARTY_CODE,
        rulesByType: {
          Receipt: returnToSummaryRules,
          Cheque: { isRecordedByBank: true },
          FundsTransfer: { isRecordedByBank: true },
          ApprovedReference: { isRecordedByBank: true },
        },
      };
}

type BankReply = PremiumReply & SavedReply;

/**
 * Converts a price reply for banks to the usual format. For banks, the reply has two prices: the payable price, and a
 * one-year price with the policy dates. If a later reply omits the one-year price, the earlier one is kept.
 */
function normalizeBankPriceReply(
  { PREMIUMDETAILS: reply }: BankReply,
  { premiumQuoteDetails: [priceDetailsBefore] }: VarelTopUpPolicyModel,
): BankReply {
  const { QuoteDetails: payablePrice } = reply;
  const oneYearPrice =
    reply.OneYearQuoteDetails ?? (priceDetailsBefore as BankQuote | undefined)?.OneYearQuoteDetails;
  const { policyStartDate, policyExpiryDate } = oneYearPrice ?? {};
  const combinedPrice = {
    ...payablePrice!,
    policyStartDate,
    policyExpiryDate,
    OneYearQuoteDetails: oneYearPrice,
  };
  return {
    PREMIUMDETAILS: {
      ...reply,
      OneYearQuoteDetails: combinedPrice,
      QuoteDetails: payablePrice && combinedPrice,
    },
  };
}

/** Whether the user works for the bank Ruvivo or the call centre, which sell the banks' edition of VarelTopUp. */
export function canSellBanksEdition({
  enableCallcenterProducts,
  enableruvivoProducts,
}: SellerFlags): boolean {
  return !!enableCallcenterProducts || !!enableruvivoProducts;
}

function getBankUserType({ enableCallcenterProducts, enableruvivoProducts }: SellerFlags): string {
  if (enableCallcenterProducts) return 'CallCenterUser';
  return enableruvivoProducts ? 'RUVIVOUser' : '';
}

const applySavedQuoteWithCopies = createSavedQuoteApplier(BANK_HEALTH);

/**
 * Adds Ruvivo's campaign code to a saved quote that lacks a code and a user type, but has an agent of Ruvivo.
 * Otherwise, the record would keep the default code of Tamrin, whose employees get other health questions.
 */
function addMissingRuvivoCampaignCode(
  savedQuote: SavedQuote<VarelTopUpPolicyModel>,
): typeof savedQuote {
  const { agentdetails, campaignCode, usertype } = savedQuote.parts;
  const lacksRuvivoCampaignCode =
    !campaignCode && !usertype && isAgentIdOfPartner('ruvivo', agentdetails?.agentId);
  return lacksRuvivoCampaignCode
    ? { ...savedQuote, parts: { ...savedQuote.parts, campaignCode: 'RUVIVO1' } }
    : savedQuote;
}

/** The edition of VarelTopUp that Ruvivo's staff and the call centre sell, and that employees of Tamrin buy. */
export const BANKS_TOP_UP_EDITION: TopUpEdition = {
  ...SELLERS_TOP_UP_EDITION,
  familyRules: FAMILY_RULES,
  asksForCoverType: undefined,
  createInsured: newBankTopUpInsured,
  setSeller: (record, seller) => {
    const flags = seller.getSellerFlags();
    // Quotes of Tamrin's employees keep their user type and campaign code, even if another seller continues them,
    // because the cover and the health questions depend on these fields.
    if (!canSellBanksEdition(flags) || (record.quoteId && isTamrinSale(record))) return;
    assignKnownFields(record, {
      usertype: getBankUserType(flags),
      campaignCode: 'ruvivo1',
      isdirectCustomer: 'No',
      autoRenewal: record.autoRenewal || 'Yes',
    });
  },
  sumInsuredChoice: createChoiceFixedForTamrin('sumInsured', TOP_UP.sums),
  deductibleChoice: createChoiceFixedForTamrin('deductibleAmount', DEDUCTIBLE_OPTIONS),
  termChoice: {
    options: ({ premiumQuoteDetails: [priceDetails] }) => [
      { years: '1', price: priceDetails?.finalPremium, note: '' },
    ],
    selection: () => '1',
    choose: () => undefined,
  },
  covers: COVERS.slice(0, 1),
  brochureFile: undefined, // the policy terms describe the cover
  normalizePriceReply: normalizeBankPriceReply,
  previousInsurerFields: undefined,
  requiresManagerCode: true,
  sharesOnlyCompleted: false,
  createSharingSettings: (_, backEnd) => ({
    link: {
      backEnd,
      // If the price is for a link, the back end expects a request without a term.
      lookUpPrice: (copy) =>
        backEnd.calculatePremium({
          ...copy,
          calculatePremiumData: { ...copy.calculatePremiumData, periodOfInsurance: '' },
        }),
      getProposalDetails: ({ isOfflinePaymentDone }) => ({ isOfflinePaymentDone }),
    },
  }),
  getRequiredTaxDocument: () => 'none',
  asksDeclarationsWithProposer: isTamrinSale,
  getExtraDeclarations: (record) => (isTamrinSale(record) ? TAMRIN : []),
  createNextStepAfterProposer: (currentSale) => {
    const kycService = inject(KycService);
    // If the signed proposal form was uploaded, the proposal is sent only after the customer's consent.
    const getProposalFields = (copy: VarelTopUpPolicyModel) =>
      copy.documentUpload === 'Yes' ? undefined : getBankProposalFields(copy);
    const proofsService = inject(ProofsService);
    const { proposalRegistrationBackEnd } = inject(VarelTopupService);
    const saveGProposerDetails = (proposal: GProposal) =>
      proposalRegistrationBackEnd
        .saveGProposerDetails(proposal)
        .pipe(
          tap((outcome) =>
            proofsService.trackProposalSubmission(BANKS_TOP_UP, currentSale.value(), true)(outcome),
          ),
        );
    const registerProposal = createProposalRegistration(
      currentSale,
      { ...proposalRegistrationBackEnd, saveGProposerDetails },
      getProposalFields,
    );
    return () =>
      isTamrinSale(currentSale.value())
        ? registerProposal('')
        : kycService.checkKycAndOpenSummary(currentSale);
  },
  getProposalFields: (record, call, seller) => {
    // A changed proposal of a signed-in Tamrin employee is sent in the bank's name, like the first proposal. Employees
    // who open a link submit the proposal as other customers do.
    const isResubmission =
      call === 'submitSummaryDetails' && isTamrinSale(record) && !!seller.getAuthData();
    return call === 'getconsent' || isResubmission
      ? getBankProposalFields(record)
      : { referralStatus: record.referralStatus };
  },

  statusesWithoutDeclarations: ['B', 'O'],
  getDefaultUploadFields: () => ({ offlineConsent: 'No' }),
  healthQuestions: BANK_HEALTH,
  insuredSettings: {
    askedFields: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight'],
    getAgeLimits,
  },
  updateFieldsFromPeople: () => undefined,
  applySavedQuote: (record, savedQuote, seller) => {
    applySavedQuoteWithCopies(
      record,
      record.quoteId === savedQuote.parts.quoteId
        ? savedQuote
        : addMissingRuvivoCampaignCode(savedQuote),
      seller,
    );
    // The saved quote can omit the user type. Without it, Ruvivo's staff would be offered the call centre's receipts.
    const userType = getBankUserType(seller.getSellerFlags());
    if (userType && !record.usertype && !isTamrinSale(record)) record.usertype = userType;
    record.isdirectCustomer = 'No'; // this edition has no direct customers
    if (isBoughtByTamrinEmployee(record)) record.calculatePremiumData.elderMemberDob = '';
    // A permanent address comes from the KYC register, so the proposer is verified unless the quote says otherwise.
    const { eKYCVerified, proposerDetailsData: proposer } = savedQuote.parts;
    if (proposer?.permanentAddress1 && !eKYCVerified) record.eKYCVerified = 'Yes';
  },
  summarySections: (record) => createSummarySections(record, BANKS_TOP_UP, BANKS_TOP_UP_EDITION),
  getCampaignCode: () =>
    inject(SellerService).getSellerFlags().enableTamrinTopUp ? 'TAMRIN1' : 'RUVIVO1',
  getStartScreen: (_, record) =>
    lacksRequiredManagerCode(BANKS_TOP_UP, record) ? 'health-premium-form' : 'insurer-details',
  offlinePaymentRules: getOfflinePaymentRules,
  isPaidAtBank: () => true,
  paymentTypesWithUnpaddedDates: ['FundsTransfer', 'ApprovedReference', 'DirectDebitFromRUVIVO'],
};

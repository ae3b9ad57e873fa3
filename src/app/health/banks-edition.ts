import { inject } from '@angular/core';
import { tap } from 'rxjs';
import { TAMRIN } from '../../environments/insurer/health';
import { environment } from '../../environments/environment';
import { assignTo } from '../common/assign-to';
import { GProposal } from '../common/common.model';
import { KycService } from '../common/kyc/kyc.service';
import { PricedChoice } from '../common/quote/priced-choice';
import { ProofsService } from '../common/saved-quote/proofs.service';
import { SellerFlags } from '../common/session/seller-flags';
import { isAgentOf } from '../common/session/partners';
import { SellerService } from '../common/session/seller.service';
import {
  createRuvivoPaymentRules,
  DECLARE_WITH_PAYMENT_RULES,
  OfflinePaymentRules,
} from '../common/summary/offline-payment-rules';
import { BANK_AGENT, NO_LINK_FIELDS } from '../common/summary/submission.service';
import { createProposalRegistration } from '../health-insurance/shared/proposal-registration';
import { PremiumReply, SavedReply } from '../health-insurance/shared/health-replies';
import { lacksManager } from '../health-insurance/shared/health-rules';
import { createChoiceForField } from '../health-insurance/shared/price-choices';
import { SavedQuote } from '../health-insurance/shared/saved-quote-replies';
import { TOP_UP } from '../health-insurance/shared/top-up-offer';
import { COVERS } from '../health-insurance/varel-topup/covers';
import { TopUpEdition } from '../health-insurance/varel-topup/edition';
import {
  DEDUCTIBLE_OPTIONS,
  VarelTopUpPolicyModel,
} from '../health-insurance/varel-topup/varel-topup.model';
import { summarySectionsOf } from '../health-insurance/varel-topup/policy-summary/sections';
import {
  SELLERS_EDITION,
  createSavedQuoteApplier,
} from '../health-insurance/varel-topup/varel-topup.rules';
import { VarelTopupService } from '../health-insurance/varel-topup/varel-topup.service';
import { ageLimitsOf, FAMILY_RULES } from './family';
import { BankQuote, isBoughtByEmployee, isTamrinSale, newBankInsured } from './health.model';
import { BANKS_TOP_UP } from './health.product';
import { BANK_HEALTH } from './questions';

/** The fixed cover for employees of Tamrin. */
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

/** Additional fields of a proposal that customers get in the bank's name. */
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
  const insurerRules = { returnsToSummary: true } as const;
  return isTamrinSale(record)
    ? // No receipts, because the employees' agent also has receipts of other customers.
      {
        ...sharedRules,
        rulesByType: { Cheque: insurerRules },
        allowsCustomers: sellerService.flags().enableTamrinTopUp,
      }
    : {
        ...sharedRules,
        partyCode: environment.CALL_CENTRE_PARTY_CODE,
        rulesByType: {
          Receipt: insurerRules,
          Cheque: { isRecordedByBank: true },
          FundsTransfer: { isRecordedByBank: true },
          ApprovedReference: { isRecordedByBank: true },
        },
      };
}

type BankReply = PremiumReply & SavedReply;

/**
 * Converts a bank's price reply to the usual format. For banks, the payable price and the one-year price are separate,
 * and only the one-year price has the policy dates. Later replies can omit the one-year price, so the known one is
 * kept.
 */
function normalizeBankReply(
  { PREMIUMDETAILS: reply }: BankReply,
  { premiumQuoteDetails: [priceDetailsBefore] }: VarelTopUpPolicyModel,
): BankReply {
  const { QuoteDetails: payablePrice } = reply;
  const oneYearPrice =
    reply.OneYearQuoteDetails ?? (priceDetailsBefore as BankQuote | undefined)?.OneYearQuoteDetails;
  const { policyStartDate, policyExpiryDate } = oneYearPrice ?? {};
  const price = {
    ...payablePrice!,
    policyStartDate,
    policyExpiryDate,
    OneYearQuoteDetails: oneYearPrice,
  };
  return {
    PREMIUMDETAILS: { ...reply, OneYearQuoteDetails: price, QuoteDetails: payablePrice && price },
  };
}

/** Whether the user is on the staff of Ruvivo or the call centre, the only sellers of this edition. */
export function isTopUpSeller({
  enableCallcenterProducts,
  enableruvivoProducts,
}: SellerFlags): boolean {
  return !!enableCallcenterProducts || !!enableruvivoProducts;
}

/** "CallCenterUser", "RUVIVOUser" or '' */
function userTypeOf({ enableCallcenterProducts, enableruvivoProducts }: SellerFlags): string {
  if (enableCallcenterProducts) return 'CallCenterUser';
  return enableruvivoProducts ? 'RUVIVOUser' : '';
}

const applySavedQuoteWithCopies = createSavedQuoteApplier(BANK_HEALTH);

/**
 * Adds the campaign code if only the agent shows that the quote is Ruvivo's. A new record has Tamrin's code, which
 * leads to other questions.
 */
function withRuvivoCampaignCode(savedQuote: SavedQuote<VarelTopUpPolicyModel>): typeof savedQuote {
  const { agentdetails, campaignCode, usertype } = savedQuote.parts;
  const isRuvivoQuote = !campaignCode && !usertype && isAgentOf('ruvivo', agentdetails?.agentId);
  return isRuvivoQuote
    ? { ...savedQuote, parts: { ...savedQuote.parts, campaignCode: 'RUVIVO1' } }
    : savedQuote;
}

/** VarelTopUp as Ruvivo's staff and the call centre sell it, and as employees of Tamrin buy it. */
export const BANKS_EDITION: TopUpEdition = {
  ...SELLERS_EDITION,
  familyRules: FAMILY_RULES,
  asksForCoverType: undefined,
  newInsured: newBankInsured,
  setSeller: (record, seller) => {
    const flags = seller.flags();
    // Quotes of Tamrin's employees keep their own plan and questions, also if another seller continues them.
    if (!isTopUpSeller(flags) || (record.quoteId && isTamrinSale(record))) return;
    assignTo(record, {
      usertype: userTypeOf(flags),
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
  normalizePriceReply: normalizeBankReply,
  previousInsurerFields: undefined,
  requiresManagerCode: true,
  sharesOnlyCompleted: false,
  sharingSettings: (_, backEnd) => ({
    link: {
      backEnd,
      // The back end expects this request without a term.
      lookUpPrice: (copy) =>
        backEnd.calculatePremium({
          ...copy,
          calculatePremiumData: { ...copy.calculatePremiumData, periodOfInsurance: '' },
        }),
      proposalDetails: ({ isOfflinePaymentDone }) => ({ isOfflinePaymentDone }),
    },
  }),
  requiredPaper: () => 'none',
  asksDeclarationsWithProposer: isTamrinSale,
  extraDeclarations: (record) => (isTamrinSale(record) ? TAMRIN : []),
  createNextAfterProposer: (record) => {
    const kycService = inject(KycService);
    // If the signed form was uploaded, no proposal is sent before the consent code.
    const getProposalFields = (copy: VarelTopUpPolicyModel) =>
      copy.documentUpload === 'Yes' ? undefined : getBankProposalFields(copy);
    const proofsService = inject(ProofsService);
    const { registrationBackEnd } = inject(VarelTopupService);
    const saveGProposerDetails = (proposal: GProposal) =>
      registrationBackEnd
        .saveGProposerDetails(proposal)
        .pipe(
          tap((outcome) =>
            proofsService.noteProposalSent(BANKS_TOP_UP, record.value(), true)(outcome),
          ),
        );
    const registerProposal = createProposalRegistration(
      record,
      { ...registrationBackEnd, saveGProposerDetails },
      getProposalFields,
    );
    return () =>
      isTamrinSale(record.value()) ? registerProposal('') : kycService.checkProposerKyc(record);
  },
  getProposalFields: (record, call, seller) => {
    // Signed-in employees of Tamrin can only resubmit a changed proposal here, in the bank's name like the first one.
    // Employees with a link submit it as other customers do.
    const isResubmission =
      call === 'submitSummaryDetails' && isTamrinSale(record) && !!seller.auth();
    return call === 'getconsent' || isResubmission
      ? getBankProposalFields(record)
      : { referralStatus: record.referralStatus };
  },

  declaredStatuses: ['B', 'O'],
  defaultUploadFields: () => ({ offlineConsent: 'No' }),
  healthQuestions: BANK_HEALTH,
  insuredSettings: {
    askedFields: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight'],
    ageLimits: ageLimitsOf,
  },
  updateFieldsFromPeople: () => undefined,
  applySavedQuote: (record, savedQuote, seller) => {
    applySavedQuoteWithCopies(
      record,
      record.quoteId === savedQuote.parts.quoteId ? savedQuote : withRuvivoCampaignCode(savedQuote),
      seller,
    );
    // The reply can omit the user type. Without it, the bank's staff would get the call centre's receipts.
    const userType = userTypeOf(seller.flags());
    if (userType && !record.usertype && !isTamrinSale(record)) record.usertype = userType;
    record.isdirectCustomer = 'No'; // this edition has no direct customers
    if (isBoughtByEmployee(record)) record.calculatePremiumData.elderMemberDob = '';
    // A proposer with an address from the KYC register is verified, unless the reply says otherwise.
    const { eKYCVerified, proposerDetailsData: proposer } = savedQuote.parts;
    if (proposer?.permanentAddress1 && !eKYCVerified) record.eKYCVerified = 'Yes';
  },
  summarySections: (record) => summarySectionsOf(record, BANKS_TOP_UP, BANKS_EDITION),
  getCampaignCode: () => (inject(SellerService).flags().enableTamrinTopUp ? 'TAMRIN1' : 'RUVIVO1'),
  startScreen: (_, record) =>
    lacksManager(BANKS_TOP_UP, record) ? 'health-premium-form' : 'insurer-details',
  offlinePaymentRules: getOfflinePaymentRules,
  isPaidAtBank: () => true,
  typesWithShortDates: ['FundsTransfer', 'ApprovedReference', 'DirectDebitFromRUVIVO'],
};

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
  ruvivoPaymentRules,
  DECLARE_WITH_PAYMENT_RULES,
  OfflinePaymentRules,
} from '../common/summary/offline-payment-rules';
import { BANK_AGENT, NO_LINK_FIELDS } from '../common/summary/submission.service';
import { createProposalRegistration } from '../health-insurance/shared/proposal-registration';
import { PremiumReply, SavedReply } from '../health-insurance/shared/health-replies';
import { lacksManager } from '../health-insurance/shared/health-rules';
import { choiceForField } from '../health-insurance/shared/price-choices';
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

/** What all employees of Tamrin get. */
export const TAMRIN_COVER = { sumInsured: '1500000', deductibleAmount: '200000' };

function createChoiceFixedForTamrin(
  field: keyof typeof TAMRIN_COVER,
  options: readonly number[],
): PricedChoice<VarelTopUpPolicyModel, number> {
  return {
    ...choiceForField(field, options),
    options: (record) => (isTamrinSale(record) ? [Number(TAMRIN_COVER[field])] : options),
  };
}

/** What goes out to customers in their bank's name. */
function bankProposalFields(record: VarelTopUpPolicyModel): Partial<GProposal> {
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

function offlinePaymentRules(
  record: VarelTopUpPolicyModel,
  sellerService: SellerService,
): OfflinePaymentRules {
  const sharedRules = { subline: 'Health', receiptSource: 'PUBLIC_WEB_URL_PREFIX' } as const;
  if (record.usertype === 'RUVIVOUser')
    return { ...ruvivoPaymentRules('Health', DECLARE_WITH_PAYMENT_RULES), ...sharedRules };
  const insurerRules = { returnsToSummary: true } as const;
  return isTamrinSale(record)
    ? // Its employees buy for themselves, in the name of an agent whose receipts are others'.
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
 * Banks are told apart what is to be paid, with its taxes, and when the year begins and ends. Not every answer tells the
 * year again.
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

/** Only the bank's staff and the call centre sell here. */
export function isTopUpSeller({
  enableCallcenterProducts,
  enableruvivoProducts,
}: SellerFlags): boolean {
  return !!enableCallcenterProducts || !!enableruvivoProducts;
}

/** As the back end calls them. */
function userTypeOf({ enableCallcenterProducts, enableruvivoProducts }: SellerFlags): string {
  if (enableCallcenterProducts) return 'CallCenterUser';
  return enableruvivoProducts ? 'RUVIVOUser' : '';
}

const applySavedQuoteWithCopies = createSavedQuoteApplier(BANK_HEALTH);

/** Where only its agent tells that a quote is Ruvivo's. A new record is one of Tamrin's, who ask other questions. */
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
    // Tamrin's employees have a plan and questions of their own, whoever goes on with their quote.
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
  brochureFile: undefined, // its terms say it
  normalizePriceReply: normalizeBankReply,
  previousInsurerFields: undefined,
  requiresManagerCode: true,
  sharesOnlyCompleted: false,
  sharingSettings: (_, backEnd) => ({
    link: {
      backEnd,
      // The back end wants this price without a term.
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
    // Whoever has signed the form goes on to the code.
    const getProposalFields = (copy: VarelTopUpPolicyModel) =>
      copy.documentUpload === 'Yes' ? undefined : bankProposalFields(copy);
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
      isTamrinSale(record.value()) ? registerProposal('') : kycService.checkProposer(record);
  },
  getProposalFields: (record, call, seller) => {
    // Of Tamrin's employees only a changed one comes from the summary: written over the one before. With a link, they
    // hand it in as all customers do.
    const isResubmission =
      call === 'submitSummaryDetails' && isTamrinSale(record) && !!seller.auth();
    return call === 'getconsent' || isResubmission
      ? bankProposalFields(record)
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
    // Not every reply tells who sells it. The bank's staff must not get the call centre's receipts then.
    const userType = userTypeOf(seller.flags());
    if (userType && !record.usertype && !isTamrinSale(record)) record.usertype = userType;
    record.isdirectCustomer = 'No'; // nobody is one here
    if (isBoughtByEmployee(record)) record.calculatePremiumData.elderMemberDob = '';
    // Whoever has an address from the KYC register is verified, unless the reply says otherwise.
    const { eKYCVerified, proposerDetailsData: proposer } = savedQuote.parts;
    if (proposer?.permanentAddress1 && !eKYCVerified) record.eKYCVerified = 'Yes';
  },
  summarySections: (record) => summarySectionsOf(record, BANKS_TOP_UP, BANKS_EDITION),
  getCampaignCode: () => (inject(SellerService).flags().enableTamrinTopUp ? 'TAMRIN1' : 'RUVIVO1'),
  startScreen: (_, record) =>
    lacksManager(BANKS_TOP_UP, record) ? 'health-premium-form' : 'insurer-details',
  offlinePaymentRules,
  isPaidAtBank: () => true,
  typesWithShortDates: ['FundsTransfer', 'ApprovedReference', 'DirectDebitFromRUVIVO'],
};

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
  DECLARED_AT_PAYMENT,
  OfflinePaymentRules,
} from '../common/summary/offline-payment-rules';
import { BANK, NO_LINK_FIELDS } from '../common/summary/submission.service';
import { createProposalRegistration } from '../health-insurance/shared/proposal-registration';
import { PremiumReply, SavedReply } from '../health-insurance/shared/health-replies';
import { lacksManager } from '../health-insurance/shared/health-rules';
import { choiceForField } from '../health-insurance/shared/price-choices';
import { SavedQuote } from '../health-insurance/shared/saved-quote-replies';
import { TOP_UP } from '../health-insurance/shared/top-up-offer';
import { COVERS } from '../health-insurance/varel-topup/covers';
import { Edition } from '../health-insurance/varel-topup/edition';
import {
  DEDUCTIBLES,
  VarelTopUpPolicyModel,
} from '../health-insurance/varel-topup/varel-topup.model';
import { sectionsOf } from '../health-insurance/varel-topup/policy-summary/sections';
import {
  SELLERS_EDITION,
  takeSavedQuoteWith,
} from '../health-insurance/varel-topup/varel-topup.rules';
import { VarelTopupService } from '../health-insurance/varel-topup/varel-topup.service';
import { ageLimits, FAMILY } from './family';
import { BankQuote, isBoughtByEmployee, isTamrinSale, newBankInsured } from './health.model';
import { BANKS_TOP_UP } from './health.product';
import { BANK_HEALTH } from './questions';

/** What all employees of Tamrin get. */
export const TAMRIN_COVER = { sumInsured: '1500000', deductibleAmount: '200000' };

function choiceFixedForTamrin(
  field: keyof typeof TAMRIN_COVER,
  options: readonly number[],
): PricedChoice<VarelTopUpPolicyModel, number> {
  return {
    ...choiceForField(field, options),
    options: (record) => (isTamrinSale(record) ? [Number(TAMRIN_COVER[field])] : options),
  };
}

/** What goes out to customers in their bank's name. */
function bankProposal(record: VarelTopUpPolicyModel): Partial<GProposal> {
  return {
    ...NO_LINK_FIELDS,
    ...(isTamrinSale(record)
      ? {
          authenticationData: { ...BANK, agentId: environment.TAMRIN_PARTY_CODE },
          referralStatus: '',
        }
      : { authenticationData: BANK, referralStatus: record.referralStatus }),
  };
}

function offlinePaymentRules(
  record: VarelTopUpPolicyModel,
  seller: SellerService,
): OfflinePaymentRules {
  const sharedRules = { subline: 'Health', receiptSource: 'PUBLIC_WEB_URL_PREFIX' } as const;
  if (record.usertype === 'RUVIVOUser')
    return { ...ruvivoPaymentRules('Health', DECLARED_AT_PAYMENT), ...sharedRules };
  const insurerRules = { returnsToSummary: true } as const;
  return isTamrinSale(record)
    ? // Its employees buy for themselves, in the name of an agent whose receipts are others'.
      {
        ...sharedRules,
        byType: { Cheque: insurerRules },
        forCustomers: seller.flags().enableTamrinTopUp,
      }
    : {
        ...sharedRules,
        partyCode: environment.CALL_CENTRE_PARTY_CODE,
        byType: {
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
  { premiumQuoteDetails: [priceBefore] }: VarelTopUpPolicyModel,
): BankReply {
  const { QuoteDetails: payablePrice } = reply;
  const yearPrice =
    reply.OneYearQuoteDetails ?? (priceBefore as BankQuote | undefined)?.OneYearQuoteDetails;
  const { policyStartDate, policyExpiryDate } = yearPrice ?? {};
  const price = {
    ...payablePrice!,
    policyStartDate,
    policyExpiryDate,
    OneYearQuoteDetails: yearPrice,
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

const takeQuoteWithCopies = takeSavedQuoteWith(BANK_HEALTH);

/** Where only its agent tells that a quote is Ruvivo's. A new record is one of Tamrin's, who ask other questions. */
function withRuvivoCampaign(quote: SavedQuote<VarelTopUpPolicyModel>): typeof quote {
  const { agentdetails, campaignCode, usertype } = quote.parts;
  const isRuvivos = !campaignCode && !usertype && isAgentOf('ruvivo', agentdetails?.agentId);
  return isRuvivos ? { ...quote, parts: { ...quote.parts, campaignCode: 'RUVIVO1' } } : quote;
}

/** VarelTopUp as Ruvivo's staff and the call centre sell it, and as employees of Tamrin buy it. */
export const BANKS_EDITION: Edition = {
  ...SELLERS_EDITION,
  family: FAMILY,
  asksCoverType: undefined,
  newMember: newBankInsured,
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
  sum: choiceFixedForTamrin('sumInsured', TOP_UP.sums),
  deductible: choiceFixedForTamrin('deductibleAmount', DEDUCTIBLES),
  term: {
    options: ({ premiumQuoteDetails: [quote] }) => [
      { years: '1', price: quote?.finalPremium, note: '' },
    ],
    selection: () => '1',
    choose: () => undefined,
  },
  covers: COVERS.slice(0, 1),
  brochure: undefined, // its terms say it
  normalizePriceReply: normalizeBankReply,
  previousInsurer: undefined,
  needsManager: true,
  sharesOnlyCompleted: false,
  sharing: (_, backEnd) => ({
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
  declaresWithProposer: isTamrinSale,
  declarations: (record) => (isTamrinSale(record) ? TAMRIN : []),
  nextAfterProposer: (record) => {
    const kyc = inject(KycService);
    // Whoever has signed the form goes on to the code.
    const proposal = (copy: VarelTopUpPolicyModel) =>
      copy.documentUpload === 'Yes' ? undefined : bankProposal(copy);
    const proofs = inject(ProofsService);
    const { registrationBackEnd } = inject(VarelTopupService);
    const saveGProposerDetails = (sent: GProposal) =>
      registrationBackEnd
        .saveGProposerDetails(sent)
        .pipe(tap((outcome) => proofs.noteSent(BANKS_TOP_UP, record.value(), true)(outcome)));
    const registerProposal = createProposalRegistration(
      record,
      { ...registrationBackEnd, saveGProposerDetails },
      proposal,
    );
    return () => (isTamrinSale(record.value()) ? registerProposal('') : kyc.check(record));
  },
  proposal: (record, call, seller) => {
    // Of Tamrin's employees only a changed one comes from the summary: written over the one before. With a link, they
    // hand it in as all customers do.
    const isAgain = call === 'submitSummaryDetails' && isTamrinSale(record) && !!seller.auth();
    return call === 'getconsent' || isAgain
      ? bankProposal(record)
      : { referralStatus: record.referralStatus };
  },

  declaredStatuses: ['B', 'O'],
  uploadDefaults: () => ({ offlineConsent: 'No' }),
  health: BANK_HEALTH,
  insuredSettings: {
    asks: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight'],
    ageLimits,
  },
  deriveFromPeople: () => undefined,
  takeSavedQuote: (record, quote, seller) => {
    takeQuoteWithCopies(
      record,
      record.quoteId === quote.parts.quoteId ? quote : withRuvivoCampaign(quote),
      seller,
    );
    // Not every reply tells who sells it. The bank's staff must not get the call centre's receipts then.
    const userType = userTypeOf(seller.flags());
    if (userType && !record.usertype && !isTamrinSale(record)) record.usertype = userType;
    record.isdirectCustomer = 'No'; // nobody is one here
    if (isBoughtByEmployee(record)) record.calculatePremiumData.elderMemberDob = '';
    // Whoever has an address from the KYC register is verified, unless the reply says otherwise.
    const { eKYCVerified, proposerDetailsData: proposer } = quote.parts;
    if (proposer?.permanentAddress1 && !eKYCVerified) record.eKYCVerified = 'Yes';
  },
  sections: (record) => sectionsOf(record, BANKS_TOP_UP, BANKS_EDITION),
  campaignCode: () => (inject(SellerService).flags().enableTamrinTopUp ? 'TAMRIN1' : 'RUVIVO1'),
  startScreen: (_, record) =>
    lacksManager(BANKS_TOP_UP, record) ? 'health-premium-form' : 'insurer-details',
  offlinePaymentRules,
  isPaidAtBank: () => true,
  typesWithShortDates: ['FundsTransfer', 'ApprovedReference', 'DirectDebitFromRUVIVO'],
};

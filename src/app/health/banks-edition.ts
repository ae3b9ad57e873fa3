import { inject } from '@angular/core';
import { tap } from 'rxjs';
import { TAMRIN } from '../../environments/insurer/health';
import { environment } from '../../environments/environment';
import { assignTo } from '../common/assign-to';
import { GProposal } from '../common/common.model';
import { KycService } from '../common/kyc/kyc.service';
import { PricedChoice } from '../common/quote/priced-choice';
import { ProofsService } from '../common/record/proofs.service';
import { Flags } from '../common/session/flags';
import { isAgentOf } from '../common/session/partners';
import { SellerService } from '../common/session/seller.service';
import { atRuvivo, DECLARED_HERE, OfflineWays } from '../common/summary/offline-ways';
import { BANK, LEFT_OPEN } from '../common/summary/submission.service';
import { handOver } from '../health-insurance/shared/hand-over';
import { PremiumReply, SavedReply } from '../health-insurance/shared/health-replies';
import { lacksManager } from '../health-insurance/shared/health-rules';
import { choiceOf } from '../health-insurance/shared/price-choices';
import { SavedQuote } from '../health-insurance/shared/saved-quote-replies';
import { TOP_UP } from '../health-insurance/shared/sold-along';
import { COVERS } from '../health-insurance/varel-topup/covers';
import { Edition } from '../health-insurance/varel-topup/edition';
import {
  DEDUCTIBLES,
  VarelTopUpPolicyModel,
} from '../health-insurance/varel-topup/varel-topup.model';
import { sectionsOf } from '../health-insurance/varel-topup/policy-summary/sections';
import { SELLERS_EDITION, takeQuoteWith } from '../health-insurance/varel-topup/varel-topup.rules';
import { VarelTopupService } from '../health-insurance/varel-topup/varel-topup.service';
import { ageLimits, FAMILY } from './family';
import { BankQuote, isOfEmployee, isOfTamrin, newBankInsured } from './health.model';
import { HEALTH } from './health.product';
import { BANK_HEALTH } from './questions';

/** What all employees of Tamrin get. */
export const TAMRIN_COVER = { sumInsured: '1500000', deductibleAmount: '200000' };

function fixedForTamrin(
  field: keyof typeof TAMRIN_COVER,
  options: readonly number[],
): PricedChoice<VarelTopUpPolicyModel, number> {
  return {
    ...choiceOf(field, options),
    options: (record) => (isOfTamrin(record) ? [Number(TAMRIN_COVER[field])] : options),
  };
}

/** What goes out to customers in their bank's name. */
function inBanksName(record: VarelTopUpPolicyModel): Partial<GProposal> {
  return {
    ...LEFT_OPEN,
    ...(isOfTamrin(record)
      ? {
          authenticationData: { ...BANK, agentId: environment.TAMRIN_PARTY_CODE },
          referralStatus: '',
        }
      : { authenticationData: BANK, referralStatus: record.referralStatus }),
  };
}

function offlineWays(record: VarelTopUpPolicyModel, seller: SellerService): OfflineWays {
  const usual = { subline: 'Health', registry: 'PUBLIC_WEB_URL_PREFIX' } as const;
  if (record.usertype === 'RUVIVOUser') return { ...atRuvivo('Health', DECLARED_HERE), ...usual };
  const byInsurer = { goesOn: true } as const;
  return isOfTamrin(record)
    ? // Its employees buy for themselves, in the name of an agent whose receipts are others'.
      { ...usual, rules: { Cheque: byInsurer }, forCustomers: seller.flags().enableTamrinTopUp }
    : {
        ...usual,
        partyCode: environment.CALL_CENTRE_PARTY_CODE,
        rules: {
          Receipt: byInsurer,
          Cheque: { byBank: true },
          FundsTransfer: { byBank: true },
          ApprovedReference: { byBank: true },
        },
      };
}

type BankReply = PremiumReply & SavedReply;

/**
 * Banks are told apart what is to be paid, with its taxes, and when the year begins and ends. Not every answer tells the
 * year again.
 */
function priceToPay(
  { PREMIUMDETAILS: reply }: BankReply,
  { premiumQuoteDetails: [known] }: VarelTopUpPolicyModel,
): BankReply {
  const { QuoteDetails: due } = reply;
  const year = reply.OneYearQuoteDetails ?? (known as BankQuote | undefined)?.OneYearQuoteDetails;
  const { policyStartDate, policyExpiryDate } = year ?? {};
  const quote = { ...due!, policyStartDate, policyExpiryDate, OneYearQuoteDetails: year };
  return {
    PREMIUMDETAILS: { ...reply, OneYearQuoteDetails: quote, QuoteDetails: due && quote },
  };
}

/** Only the bank's staff and the call centre sell here. */
export function isSeller({ enableCallcenterProducts, enableruvivoProducts }: Flags): boolean {
  return !!enableCallcenterProducts || !!enableruvivoProducts;
}

/** As the back end calls them. */
function kindOf({ enableCallcenterProducts, enableruvivoProducts }: Flags): string {
  if (enableCallcenterProducts) return 'CallCenterUser';
  return enableruvivoProducts ? 'RUVIVOUser' : '';
}

const takeQuote = takeQuoteWith(BANK_HEALTH);

/** Where only its agent tells that a quote is Ruvivo's. A new record is one of Tamrin's, who ask other questions. */
function withCampaign(quote: SavedQuote<VarelTopUpPolicyModel>): typeof quote {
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
  stampSeller: (record, seller) => {
    const flags = seller.flags();
    // Tamrin's employees have a plan and questions of their own, whoever goes on with their quote.
    if (!isSeller(flags) || (record.quoteId && isOfTamrin(record))) return;
    assignTo(record, {
      usertype: kindOf(flags),
      campaignCode: 'ruvivo1',
      isdirectCustomer: 'No',
      autoRenewal: record.autoRenewal || 'Yes',
    });
  },
  sum: fixedForTamrin('sumInsured', TOP_UP.sums),
  deductible: fixedForTamrin('deductibleAmount', DEDUCTIBLES),
  term: {
    options: ({ premiumQuoteDetails: [quote] }) => [
      { years: '1', price: quote?.finalPremium, note: '' },
    ],
    of: () => '1',
    choose: () => undefined,
  },
  covers: COVERS.slice(0, 1),
  brochure: undefined, // its terms say it
  usualPrice: priceToPay,
  previousInsurer: undefined,
  needsManager: true,
  sharesAfterForm: false,
  sharing: (_, backEnd) => ({
    link: {
      backEnd,
      // The back end wants this price without a term.
      price: (copy) =>
        backEnd.calculatePremium({
          ...copy,
          calculatePremiumData: { ...copy.calculatePremiumData, periodOfInsurance: '' },
        }),
      proposal: ({ isOfflinePaymentDone }) => ({ isOfflinePaymentDone }),
    },
  }),
  neededPaper: () => 'none',
  declaresEarly: isOfTamrin,
  declarations: (record) => (isOfTamrin(record) ? TAMRIN : []),
  afterProposer: (record) => {
    const kyc = inject(KycService);
    // Whoever has signed the form goes on to the code.
    const proposal = (copy: VarelTopUpPolicyModel) =>
      copy.documentUpload === 'Yes' ? undefined : inBanksName(copy);
    const proofs = inject(ProofsService);
    const { forHandOver } = inject(VarelTopupService);
    const saveGProposerDetails = (sent: GProposal) =>
      forHandOver
        .saveGProposerDetails(sent)
        .pipe(tap((outcome) => proofs.noteSent(HEALTH, record.value(), true)(outcome)));
    const register = handOver(record, { ...forHandOver, saveGProposerDetails }, proposal);
    return () => (isOfTamrin(record.value()) ? register('') : kyc.check(record));
  },
  proposal: (record, call, seller) => {
    // Of Tamrin's employees only a changed one comes from the summary: written over the one before. With a link, they
    // hand it in as all customers do.
    const isAgain = call === 'submitSummaryDetails' && isOfTamrin(record) && !!seller.auth();
    return call === 'getconsent' || isAgain
      ? inBanksName(record)
      : { referralStatus: record.referralStatus };
  },

  declaredStatuses: ['B', 'O'],
  newUpload: () => ({ offlineConsent: 'No' }),
  health: BANK_HEALTH,
  people: {
    asks: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight'],
    ageLimits,
  },
  settlePeople: () => undefined,
  takeSavedQuote: (record, quote, seller) => {
    takeQuote(record, record.quoteId === quote.parts.quoteId ? quote : withCampaign(quote), seller);
    // Not every reply tells who sells it. The bank's staff must not get the call centre's receipts then.
    const kind = kindOf(seller.flags());
    if (kind && !record.usertype && !isOfTamrin(record)) record.usertype = kind;
    record.isdirectCustomer = 'No'; // nobody is one here
    if (isOfEmployee(record)) record.calculatePremiumData.elderMemberDob = '';
    // Whoever has an address from the KYC register is verified, unless the reply says otherwise.
    const { eKYCVerified, proposerDetailsData: proposer } = quote.parts;
    if (proposer?.permanentAddress1 && !eKYCVerified) record.eKYCVerified = 'Yes';
  },
  sections: (record) => sectionsOf(record, HEALTH, BANKS_EDITION),
  campaignCode: () => (inject(SellerService).flags().enableTamrinTopUp ? 'TAMRIN1' : 'RUVIVO1'),
  start: (_, record) => (lacksManager(HEALTH, record) ? 'health-premium-form' : 'insurer-details'),
  offlineWays,
  isPaidAtBank: () => true,
  shortDates: ['FundsTransfer', 'ApprovedReference', 'DirectDebitFromRUVIVO'],
};

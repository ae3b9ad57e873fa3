import { accepted, Outcome } from '../common/backend/outcome';
import { refusedProposal, refusedQuote } from '../common/backend/product-replies';
import {
  entriesIn,
  flagsIn,
  FlagsReply,
  listIn,
  needed,
  numberIn,
  reading,
  refusalIn,
  textIn,
  yesNo,
} from '../common/backend/reply-values';
import { AuthenticationData, GProposal, QuoteFlags } from '../common/common.model';
import { Saved } from '../common/record/saved-quote';
import { HealthQuoteReply } from '../health-insurance/shared/saved-quote-replies';
import type { BrevolaProposer, DevazuBrevola, InsuredDetail, QuoteDetails } from './brevola.model';

type Amount = number | string | null;
type QuoteReply = { [K in keyof QuoteDetails]?: Amount } & { quoteId?: string | null };

export interface PremiumReply {
  quoteId?: string | null;
  data?:
    | (FlagsReply & {
        premiumDetails?: { quoteDetails?: QuoteReply | null } | null;
        inceptionDate?: string | null;
        expirydate?: string | null;
      })
    | null;
  result?: { statusCode?: string | null; message?: string | null } | null;
  /** Some replies tell their flags here. */
  PaymentStatus?: string | null;
  SendLinkToCustomer?: string | null;
  declarations?: string | null;
  documentUpload?: string | null;
  /** An older form, which knows no amounts. */
  PREMIUMDETAILS?: {
    STATUS?: { statusCode?: string | null } | null;
    DATA?: { quoteId?: string | null } | null;
    Result?: { message?: string | null } | null;
  } | null;
  code?: string | null;
  fieldErrors?: { message?: string | null }[] | null;
}

export interface BrevolaPrice {
  quoteId: string;
  /** Missing in an answer that tells only that there is a price. */
  quote?: QuoteDetails;
  policyStartDate?: string;
  policyEndDate?: string;
  flags: QuoteFlags;
}

export function readPrice(reply: PremiumReply): Outcome<BrevolaPrice> {
  const { data, PREMIUMDETAILS: older, result } = reply;
  const quote = data?.premiumDetails?.quoteDetails;
  const flags = flagsIn({
    isPaymentDone: reply.PaymentStatus ?? data?.isPaymentDone,
    sendLinkToCustomer: reply.SendLinkToCustomer ?? data?.sendLinkToCustomer,
    declarations: reply.declarations ?? data?.declarations,
    documentUpload: reply.documentUpload ?? data?.documentUpload,
  });
  if (result?.statusCode === 'S-0001' && quote) {
    return accepted({
      quoteId: textIn(needed(reply.quoteId ?? quote.quoteId)),
      quote: readQuote(quote),
      policyStartDate: data.inceptionDate ?? undefined,
      policyEndDate: data.expirydate ?? undefined,
      flags,
    });
  }
  if (older?.STATUS?.statusCode === 'S-001') {
    return accepted({ quoteId: textIn(needed(older.DATA?.quoteId)), flags });
  }
  const messages = listIn(reply.fieldErrors).flatMap(({ message }) => message || []);
  return messages.length
    ? { ok: false, messages }
    : refusalIn(result?.message || older?.Result?.message, result?.statusCode ?? reply.code);
}

/** Amounts may be texts. A quote without its price can't be read. */
function readQuote(quote: QuoteReply): QuoteDetails {
  const amounts = reading(quote, numberIn, 'grossPremium', 'igst', 'cgst', 'sgst', 'utgst');
  return { ...amounts, finalPremium: needed(numberIn(quote.finalPremium)) } as QuoteDetails;
}

export function readSavedProposer({
  status,
  ...flags
}: FlagsReply & { status: { statusCode?: string; message?: string } }): Outcome<QuoteFlags> {
  return status.statusCode === 'S-0003'
    ? accepted(flagsIn(flags))
    : refusalIn(status.message, status.statusCode);
}

interface ProposalReply {
  data?: { statusCode?: string | null; message?: string | null } | null;
  SAVEDDETAILS?: { StatusCode?: string | null; Message?: string | null } | null;
}

/** What a bank hands in without saying what for counts only with the words of the approval. */
export function readProposal(
  { data, SAVEDDETAILS: saved }: ProposalReply,
  { ruvivoPayment, sendLinktoCustomer }: GProposal,
): Outcome<string> {
  const message = data?.message || saved?.Message || '';
  const isAccepted =
    sendLinktoCustomer || ruvivoPayment
      ? [data?.statusCode, saved?.StatusCode].includes('S-001')
      : data?.message === 'Quote Approved,Proceed Buy Policy';
  return isAccepted
    ? accepted(message)
    : refusedProposal(message, saved?.StatusCode ?? data?.statusCode ?? undefined);
}

export type SavedBrevola = Saved<DevazuBrevola>;

type InsuredReply = Omit<InsuredDetail, 'dailyBenefit' | 'isPersonalAccidentOptd'> & {
  dailyBenefit?: Amount;
  isPersonalAccidentOptd?: string;
};

export interface SavedQuoteReply
  extends FlagsReply, Pick<HealthQuoteReply, 'data' | 'errorMessage' | 'result'> {
  proposerDetails?: BrevolaProposer | null;
  insuredDetails?: InsuredReply[] | null;
  quote?: QuoteReply | null;
  status?: string | null;
  periodOfInsurance?: Amount;
  inceptionDate?: string | null;
  expirydate?: string | null;
  usertype?: string | null;
  authenticationData?: AuthenticationData | null;
  eKYCVerified?: string | null;
  isOfflinePaymentDone?: string | null;
  offlineConsent?: string | null;
  offline?: string | null;
}

export function readSavedQuote(reply: SavedQuoteReply): Outcome<SavedBrevola> {
  if (!reply.proposerDetails) return refusedQuote(reply);
  const saved = entriesIn(reply);
  const proposer = needed(saved.proposerDetails);
  const quote = needed(saved.quote);
  return accepted({
    agent: saved.authenticationData ?? {},
    parts: {
      quoteId: textIn(needed(quote.quoteId)),
      premiumResponse: { data: { premiumDetails: { quoteDetails: readQuote(quote) } } },
      quoteStatus: saved.status ?? '',
      periodOfInsurance: numberIn(saved.periodOfInsurance) || 1,
      policyStartDate: saved.inceptionDate ?? undefined,
      policyEndDate: saved.expirydate ?? undefined,
      usertype: saved.usertype ?? undefined,
      // A quote has people from the first price on. A reply without them would delete those on the screen.
      insuredDetails: needed(saved.insuredDetails).map(readPerson),
      proposerDetails: reading(proposer, textIn, 'mobileNumber', 'pinCode', 'nomineePincode'),
      // Who has an address from the KYC register is verified, unless the reply says otherwise.
      eKYCVerified: yesNo(saved.eKYCVerified || (proposer.permanentAddress1 && 'Yes')),
      ...flagsIn(saved),
      isOfflinePaymentDone: yesNo(saved.isOfflinePaymentDone),
      offlineConsent: yesNo(saved.offlineConsent),
      offline: yesNo(saved.offline),
    },
  });
}

function readPerson({ dailyBenefit, isPersonalAccidentOptd, ...one }: InsuredReply): InsuredDetail {
  return {
    ...one,
    dailyBenefit: needed(numberIn(dailyBenefit)),
    isPersonalAccidentOptd: yesNo(isPersonalAccidentOptd),
  };
}

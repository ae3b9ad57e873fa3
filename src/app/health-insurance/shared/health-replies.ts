import { accepted, Outcome, refused } from '../../common/backend/outcome';
import { flagsIn } from '../../common/backend/reply-values';
import { QuoteFlags } from '../../common/common.model';
import { PremiumQuoteDetails } from './health.model';

/** What a health product costs. */
export interface HealthPremium {
  quoteId: string;
  /** For one, two and three years, each without its top-up. */
  quotes: PremiumQuoteDetails[];
  /** "Zone 1" or "Zone 2" */
  referalReason?: string;
  vtuQuoteId?: string;
  flags: Partial<QuoteFlags>;
}

/** The answer to the saved proposer and insured people. */
export interface SavedHealthProposal {
  quoteId: string;
  /** For the chosen period, without its top-up. */
  quote: PremiumQuoteDetails;
  referralStatus: string;
  flags: Partial<QuoteFlags>;
  /** As it came: some screens keep it. */
  reply: object;
}

/** Two of the flags have other names here. */
type HealthFlags = Partial<
  Record<'PaymentStatus' | 'SendLinkToCustomer' | 'declarations' | 'documentUpload', string | null>
>;

export interface PremiumReply {
  PREMIUMDETAILS: HealthFlags & {
    QuoteId?: string;
    OneYearQuoteDetails: PremiumQuoteDetails;
    TwoYearQuoteDetails: PremiumQuoteDetails;
    ThreeYearQuoteDetails: PremiumQuoteDetails;
    referalReason?: string;
    vtuQuoteId?: string;
    Result: { statusCode?: string; message?: string };
  };
}

export interface SavedReply {
  PREMIUMDETAILS: HealthFlags & {
    QuoteId: string;
    QuoteDetails?: PremiumQuoteDetails;
    ReferralStatus: string;
    Result: { statusCode?: string; message?: string };
  };
}

/** Without a quote id there is no price. Reason 'declined': these people can't be insured. */
export function readHealthPremium({ PREMIUMDETAILS: reply }: PremiumReply): Outcome<HealthPremium> {
  if (!reply.QuoteId) {
    const { statusCode, message } = reply.Result;
    const declined = statusCode === 'E-001' && message === 'Premium calculation failed';
    return refused(message, statusCode, declined ? 'declined' : undefined);
  }
  return accepted({
    quoteId: reply.QuoteId,
    quotes: [reply.OneYearQuoteDetails, reply.TwoYearQuoteDetails, reply.ThreeYearQuoteDetails],
    referalReason: reply.referalReason,
    vtuQuoteId: reply.vtuQuoteId,
    flags: flagsOf(reply),
  });
}

export function readSavedProposal(reply: SavedReply): Outcome<SavedHealthProposal> {
  const details = reply.PREMIUMDETAILS;
  if (!details.QuoteDetails) return refused(details.Result.message, details.Result.statusCode);
  return accepted({
    quoteId: details.QuoteId,
    quote: details.QuoteDetails,
    referralStatus: details.ReferralStatus,
    flags: flagsOf(details),
    reply,
  });
}

function flagsOf({ PaymentStatus, SendLinkToCustomer, ...flags }: HealthFlags): QuoteFlags {
  return flagsIn({
    ...flags,
    isPaymentDone: PaymentStatus,
    sendLinkToCustomer: SendLinkToCustomer,
  });
}

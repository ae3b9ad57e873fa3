import { accepted, Outcome, refusalIn, refused } from '../../common/backend/outcome';
import { flagsIn, FlagsReply } from '../../common/backend/quote-flags';
import { named } from '../../common/backend/reply-form';
import { needed } from '../../common/backend/reply-values';
import { QuoteFlags, YesNo } from '../../common/common.model';
import { PremiumQuoteDetails } from './health.model';

export const HEALTH_NUMBERS = named(
  'noOfPersons noOfAdults noOfChilds heightInFeet heightInInch height weight',
  'finalPremium grossPremium basePremiumwithHospitalCashCover CGST SGST IGST UTGST KERALA_FLOOD_CESS',
  'voluntaryCoPaymentPercentage vtuSumInsuredPremiums',
);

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
}

interface Result {
  statusCode?: string;
  message?: string;
}

export interface PremiumReply {
  PREMIUMDETAILS: FlagsReply & {
    QuoteId?: string;
    OneYearQuoteDetails: PremiumQuoteDetails;
    TwoYearQuoteDetails?: PremiumQuoteDetails;
    ThreeYearQuoteDetails?: PremiumQuoteDetails;
    referalReason?: string;
    vtuQuoteId?: string;
    Result: Result;
  };
}

export interface SavedReply {
  PREMIUMDETAILS: FlagsReply & {
    QuoteId: string;
    QuoteDetails?: PremiumQuoteDetails;
    ReferralStatus: string;
    Result: Result;
  };
}

type Priced = {
  calculatePremiumData: { periodOfInsurance?: string };
  sendLinkToCustomer?: YesNo;
};

/**
 * Without a quote id there is no price. Reason 'declined': these people can't be insured. 'other-term': not for as long as the
 * `record` says.
 */
export function readHealthPremium(
  { PREMIUMDETAILS: reply }: PremiumReply,
  record?: Priced,
): Outcome<HealthPremium> {
  if (!reply.QuoteId) {
    const { statusCode, message } = reply.Result;
    const isDeclined = statusCode === 'E-001' && message === 'Premium calculation failed';
    return isDeclined ? refused(message, '', 'declined') : refusalIn(message, statusCode);
  }
  const quotes = quotesIn(reply);
  const { periodOfInsurance: years } = record?.calculatePremiumData ?? {};
  if (!quotes[Number(years || 1) - 1]) {
    const isFixed = record?.sendLinkToCustomer === 'Yes';
    const way = isFixed
      ? 'To choose another term, start a new quote'
      : 'Choose another term, or change the family';
    return refused(`No price is available for a term of ${years} years. ${way}`, '', 'other-term');
  }
  const { QuoteId: quoteId, referalReason, vtuQuoteId } = reply;
  return accepted({ quoteId, quotes, referalReason, vtuQuoteId, flags: flagsIn(reply) });
}

export function quotesIn(reply: PremiumReply['PREMIUMDETAILS']): PremiumQuoteDetails[] {
  const quotes = [readQuote(reply.OneYearQuoteDetails)];
  for (const longer of [reply.TwoYearQuoteDetails, reply.ThreeYearQuoteDetails]) {
    if (!longer?.finalPremium) break; // some quotes are for one year only
    quotes.push(readQuote(longer));
  }
  return quotes;
}

export function readSavedProposal(reply: SavedReply): Outcome<SavedHealthProposal> {
  const details = reply.PREMIUMDETAILS;
  if (!details.QuoteDetails) return refusalIn(details.Result.message, details.Result.statusCode);
  return accepted({
    quoteId: needed(details.QuoteId),
    quote: readQuote(details.QuoteDetails),
    referralStatus: details.ReferralStatus,
    flags: flagsIn(details),
  });
}

/** A quote without its price can't be read. */
export function readQuote<Q extends PremiumQuoteDetails>(quote: Q): Q {
  needed(quote.finalPremium);
  return quote;
}

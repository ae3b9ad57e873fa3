import { createNumberFields } from '../../common/backend/normalize-reply';
import {
  acceptedOutcome,
  Outcome,
  readRefusal,
  refusedOutcome,
} from '../../common/backend/outcome';
import { FlagsReply, readQuoteFlags } from '../../common/backend/quote-flags';
import { requireValue } from '../../common/backend/reply-values';
import { QuoteFlags, YesNo } from '../../common/common.model';
import { PremiumQuoteDetails } from './health.model';

export const HEALTH_NUMBER_FIELDS = createNumberFields(
  'noOfPersons noOfAdults noOfChilds heightInFeet heightInInch height weight',
  'finalPremium grossPremium basePremiumwithHospitalCashCover CGST SGST IGST UTGST KERALA_FLOOD_CESS',
  'voluntaryCoPaymentPercentage vtuSumInsuredPremiums',
);

export interface HealthPremium {
  quoteId: string;
  /** The prices for one, two and three years, without the price of a top-up. */
  prices: PremiumQuoteDetails[];
  /** "Zone 1" or "Zone 2". The documents that the customer has to upload depend on the zone. */
  referalReason?: string;
  vtuQuoteId?: string;
  flags: Partial<QuoteFlags>;
}

/** The reply to the request that saves the proposer and the insured people. */
export interface SavedHealthProposal {
  quoteId: string;
  /** The price for the chosen term, without the price of a top-up. */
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

type RecordWithTerm = {
  calculatePremiumData: { periodOfInsurance?: string };
  sendLinkToCustomer?: YesNo;
};

/**
 * Returns the prices, or a refusal. The refusal's reason is 'declined' if these people can't be insured, and
 * 'other-term' if only other terms have a price.
 */
export function readHealthPremium(
  { PREMIUMDETAILS: reply }: PremiumReply,
  record?: RecordWithTerm,
): Outcome<HealthPremium> {
  if (!reply.QuoteId) {
    const { statusCode, message } = reply.Result;
    const isDeclined = statusCode === 'E-001' && message === 'Premium calculation failed';
    return isDeclined ? refusedOutcome(message, '', 'declined') : readRefusal(message, statusCode);
  }
  const prices = readTermPrices(reply);
  const { periodOfInsurance: years } = record?.calculatePremiumData ?? {};
  if (!prices[Number(years || 1) - 1]) {
    const isTermFixed = record?.sendLinkToCustomer === 'Yes';
    const advice = isTermFixed
      ? 'To choose another term, start a new quote'
      : 'Choose another term, or change the family';
    return refusedOutcome(
      `No price is available for a term of ${years} years. ${advice}`,
      '',
      'other-term',
    );
  }
  const { QuoteId: quoteId, referalReason, vtuQuoteId } = reply;
  return acceptedOutcome({
    quoteId,
    prices,
    referalReason,
    vtuQuoteId,
    flags: readQuoteFlags(reply),
  });
}

export function readTermPrices(reply: PremiumReply['PREMIUMDETAILS']): PremiumQuoteDetails[] {
  const prices = [requirePremium(reply.OneYearQuoteDetails)];
  for (const longerTermPrice of [reply.TwoYearQuoteDetails, reply.ThreeYearQuoteDetails]) {
    if (!longerTermPrice?.finalPremium) break; // some quotes are only for one year
    prices.push(requirePremium(longerTermPrice));
  }
  return prices;
}

export function readSavedProposal(reply: SavedReply): Outcome<SavedHealthProposal> {
  const details = reply.PREMIUMDETAILS;
  if (!details.QuoteDetails) return readRefusal(details.Result.message, details.Result.statusCode);
  return acceptedOutcome({
    quoteId: requireValue(details.QuoteId),
    quote: requirePremium(details.QuoteDetails),
    referralStatus: details.ReferralStatus,
    flags: readQuoteFlags(details),
  });
}

export function requirePremium<Q extends PremiumQuoteDetails>(priceDetails: Q): Q {
  requireValue(priceDetails.finalPremium);
  return priceDetails;
}

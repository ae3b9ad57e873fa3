/*
 * Describes how a product's price for another state is requested and taken over: an address to
 * call, the part of the record with the state, and a `take` step that copies the reply into the
 * record. Each `take` checks the reply before it writes, so a `false` leaves the record untouched.
 * The Devazu entry reuses the THP one and adds its own fields.
 */
import { Address } from '../backend/api-client';

/** How a product gets the price for another state. */
export interface KycPrice<R extends object = object> {
  address: Address;
  /** The part of the record that tells where the customer lives. */
  home(record: R): { state?: string };
  /** Takes the new price into the record; false when there is none. */
  take(record: R, reply: unknown): boolean;
}

interface HealthRecord {
  quoteId: string;
  proposerDetailsData: { state?: string };
  calculatePremiumData: { policyStartDate?: string; policyExpiryDate?: string };
  premiumQuoteDetails: object[];
  referalReason?: string;
}

interface YearQuote {
  policyStartDate?: string;
  policyExpiryDate?: string;
}

interface HealthReply {
  PREMIUMDETAILS: {
    QuoteId?: string;
    OneYearQuoteDetails: YearQuote;
    TwoYearQuoteDetails: YearQuote;
    ThreeYearQuoteDetails: YearQuote;
    referalReason?: string;
  };
}

interface KinfoldRecord {
  quoteId: string;
  contactDetails: { state?: string };
  premiumQuoteDetails: object[];
}

interface KinfoldReply {
  PREMIUMDETAILS: { DATA?: { QUOTEDETAILS?: { QUOTE_ID: string }[] } };
}

export const THP_PRICE: KycPrice<HealthRecord> = {
  address: { base: 'THP_PATH', path: '/Product/Tessel/CalculatePremium' },
  home: (record) => record.proposerDetailsData,
  take: (record, { PREMIUMDETAILS: price }: HealthReply) => {
    if (!price.QuoteId) return false;
    const { OneYearQuoteDetails, TwoYearQuoteDetails, ThreeYearQuoteDetails } = price;
    record.premiumQuoteDetails = [OneYearQuoteDetails, TwoYearQuoteDetails, ThreeYearQuoteDetails];
    record.calculatePremiumData.policyStartDate = OneYearQuoteDetails.policyStartDate;
    // Assigned even when undefined, so the reason from an earlier price doesn't linger.
    record.referalReason = price.referalReason;
    return true;
  },
};

export const DEVAZU_PRICE: KycPrice<HealthRecord> = {
  ...THP_PRICE,
  address: { base: 'AB_PATH', path: '/Product/Devazu/CalculatePremium' },
  take: (record, reply: HealthReply) => {
    const { QuoteId, OneYearQuoteDetails } = reply.PREMIUMDETAILS;
    if (!QuoteId) return false;
    // `THP_PRICE.take` leaves the quote id alone, so it has to be taken over here.
    record.quoteId = QuoteId;
    record.calculatePremiumData.policyExpiryDate = OneYearQuoteDetails.policyExpiryDate;
    // The id was checked above, so this passes the same check and returns true.
    return THP_PRICE.take(record, reply);
  },
};

export const KINFOLD_PRICE: KycPrice<KinfoldRecord> = {
  address: { base: 'KF_PATH', path: '/Product/Kinfold/CalculatePremium' },
  home: (record) => record.contactDetails,
  take: (record, reply: KinfoldReply) => {
    const quotes = reply.PREMIUMDETAILS.DATA?.QUOTEDETAILS;
    // Covers a missing DATA, a missing list and an empty one, so `quotes[0]` exists below.
    if (!quotes?.length) return false;
    // Five quotes leave the first three, two leave both.
    record.premiumQuoteDetails = quotes.slice(0, 3);
    record.quoteId = quotes[0].QUOTE_ID;
    return true;
  },
};

/*
 * Turns replies from the back end into prices and saved quotes that can be put into a record.
 * Refusals are separated first, so that required values are only demanded of successful replies.
 * The reply to a saved proposer is rearranged and then read as an ordinary price reply, and saved
 * quotes share the reading of cover dates and premium. Dates are formatted here, so that the rest
 * of the code needn't know how replies write them.
 */
import { createNumberFields } from '../../common/backend/normalize-reply';
import {
  acceptedOutcome,
  Outcome,
  readRefusalOrFieldErrors,
  ResultReply,
} from '../../common/backend/outcome';
import { readSavedQuoteRefusal } from '../../common/backend/product-replies';
import { FlagsReply, readQuoteFlags, readSavedQuoteFlags } from '../../common/backend/quote-flags';
import { addEmptyTextDefaults, requireValue } from '../../common/backend/reply-values';
import { QuoteFlags } from '../../common/common.model';
import { formatDateFromReply } from '../../common/fields/dates';
import { SavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { COVER_KEYS, setCoverSelectionAndSum } from './covers';
import { QuoteDetails, TravoraModel } from './travora.model';
import { TRAVORA } from './travora.product';

/**
 * Names the fields that hold numbers. `readSavedTravoraQuote` relies on numeric sums, because its
 * comparison with 0 is strict and wouldn't match the text "0".
 */
export const TRAVORA_NUMBER_FIELDS = createNumberFields(
  'finalPremium igst cgst sgst utgst',
  'distance noofInsureds totalnoofdaystravel annualIncome',
  'compassionateAllowanceSI missedFlightConnectionSI lossofCheckedinBaggageSI',
  'tripDelaySI carrierCancellationSI tripcancellationandInterruptionSI',
  'personalAccidentSI hospitalCashSI repatriationMortalSI',
);

type CoverDates = Pick<TravoraModel, 'inceptionDate' | 'expirydate'>;

/**
 * Both cover dates are required here although replies may omit them, because the dates of the trip
 * fill the gap.
 */
export interface TravoraPrice extends Required<CoverDates> {
  quoteId: string;
  premiumDetails: TravoraModel['premiumDetails'];
  referralStatus?: string;
  flags: QuoteFlags;
}

interface PriceReply {
  quoteId?: string;
  result: ResultReply;
  data?: FlagsReply &
    CoverDates & {
      premiumDetails?: { quoteDetails?: QuoteDetails };
      product?: TripDates;
      source?: string;
    };
}

type TripDates = Pick<TravoraModel['product'], 'travelstartdate' | 'travelenddate'>;

/**
 * Needs the record's product as well as the reply, for the trip dates. `referralStatus` is left
 * out if the reply has no source, so that no undefined value is passed on.
 */
export function readTravoraPrice(
  { data = {}, quoteId, result }: PriceReply,
  { product }: Pick<TravoraModel, 'product'>,
): Outcome<TravoraPrice> {
  // Must come before the quote number and premium are read, because a refusal needn't have them.
  if (result.statusCode !== 'S-0001') return readRefusalOrFieldErrors(result);
  return acceptedOutcome({
    quoteId: requireValue(quoteId),
    premiumDetails: readPremiumDetails(data.premiumDetails?.quoteDetails),
    ...readCoverDates(data, product),
    ...(data.source && { referralStatus: data.source }),
    flags: readQuoteFlags(data),
  });
}

/**
 * Reads the reply to `saveProposer`. Instead of the dates of the policy, this reply has those of the trip, which are
 * the same.
 */
export function readPriceFromProposerReply(
  { data, ...reply }: PriceReply,
  record: Pick<TravoraModel, 'product'>,
): Outcome<TravoraPrice> {
  // Renames the trip dates to the names that `readTravoraPrice` expects. If they are missing, they
  // stay undefined and the dates in the record are used.
  const { travelstartdate: inceptionDate, travelenddate: expirydate } = data?.product ?? {};
  return readTravoraPrice({ ...reply, data: { ...data, inceptionDate, expirydate } }, record);
}

/**
 * The fallback works per date: a reply with only `inceptionDate` still gets its `expirydate` from
 * the trip. An empty text isn't replaced, since only null and undefined are.
 */
function readCoverDates(
  { expirydate, inceptionDate }: CoverDates,
  tripDates: TripDates,
): Required<CoverDates> {
  return {
    inceptionDate: formatDateFromReply(inceptionDate ?? tripDates.travelstartdate),
    expirydate: formatDateFromReply(expirydate ?? tripDates.travelenddate),
  };
}

/**
 * Keeps all details of the quote but insists on the final premium, without which there is no price
 * to show.
 */
function readPremiumDetails(quoteDetails?: QuoteDetails): TravoraModel['premiumDetails'] {
  return {
    quoteDetails: { ...quoteDetails, finalPremium: requireValue(quoteDetails?.finalPremium) },
  };
}

export type SavedTravora = SavedQuoteParts<TravoraModel>;

type SavedQuoteReply = FlagsReply &
  Partial<
    Pick<TravoraModel, 'quoteId' | 'TravellerDetails' | 'proposerDetails' | 'authenticationDetails'>
  > &
  CoverDates & {
    product?: Partial<TravoraModel['product']> & { source?: string };
    quote?: QuoteDetails;
  } & Parameters<typeof readSavedQuoteRefusal>[0];

/** Details that the reply omits are left out, so that they don't overwrite those in the record. */
export function readSavedTravoraQuote(reply: SavedQuoteReply): Outcome<SavedTravora> {
  // A reply without a product is treated as a refusal.
  if (!reply.product) return readSavedQuoteRefusal(reply);
  const { productName } = TRAVORA.newRecord().product;
  // The product name of a new record is the default, and one in the reply takes precedence.
  // `source` is taken out because it becomes `referralStatus` and isn't part of the product.
  const { source, ...product } = { productName, ...reply.product };
  // Formats the date only if there is one, so that a missing date stays missing.
  product.travelstartdate &&= formatDateFromReply(product.travelstartdate);
  product.travelenddate &&= formatDateFromReply(product.travelenddate);
  // A saved quote has the sums insured of the extra covers, but doesn't say which covers are selected.
  for (const key of COVER_KEYS) {
    // A sum above 0 means selected, and 0 means that the cover was switched off. Without a sum
    // nothing is known, so the selection is removed and can't overwrite the one in the record.
    const sum = product[`${key}SI`];
    if (sum) product[`${key}Selected`] = 'yes';
    else if (sum === 0) setCoverSelectionAndSum(product, key, false);
    else delete product[`${key}Selected`];
  }
  // An empty list of travellers counts as omitted, so it doesn't replace the travellers in the
  // record. `address2` gets an empty text only if there is an `address1`, because without that no
  // address has been given yet.
  const { proposerDetails = {}, TravellerDetails: travellers = [] } = reply;
  return acceptedOutcome({
    agent: reply.authenticationDetails ?? {},
    parts: {
      quoteId: requireValue(reply.quoteId),
      ...(travellers.length ? { TravellerDetails: travellers } : {}),
      product,
      proposerDetails: proposerDetails.address1
        ? addEmptyTextDefaults(proposerDetails, { address2: '' })
        : proposerDetails,
      premiumDetails: readPremiumDetails(reply.quote),
      ...readCoverDates(reply, product),
      ...(source && { referralStatus: source }),
      ...readSavedQuoteFlags(reply),
      quoteStatus: reply.status,
    },
  });
}

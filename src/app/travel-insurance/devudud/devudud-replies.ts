/*
 * Turns the backend's replies about prices, proposers and saved quotes into outcomes that are
 * either accepted with a value or refused. Each reader checks for success first and only then
 * reads the data. Values that the sale can't do without go through `requireValue`, and other gaps
 * are filled from an empty record or traveller. Saved quotes and search results also lose the
 * placeholders that `devudud-request` puts into requests, so that they don't appear as customer
 * data.
 */
import { createNumberFields } from '../../common/backend/normalize-reply';
import { acceptedOutcome, Outcome, readRefusal } from '../../common/backend/outcome';
import {
  readQuotePage,
  readSavedQuoteRefusal,
  SearchReply,
} from '../../common/backend/product-replies';
import { FlagsReply, readQuoteFlags, readSavedQuoteFlags } from '../../common/backend/quote-flags';
import { addEmptyTextDefaults, requireValue } from '../../common/backend/reply-values';
import { QuoteFlags, QuotePage } from '../../common/common.model';
import { formatDateFromReply } from '../../common/fields/dates';
import { SavedQuoteParts } from '../../common/saved-quote/saved-quote';
import {
  withoutPlaceholdersAndDefaultState,
  withoutQuoteRowPlaceholders,
  withoutTravellerPlaceholders,
} from './devudud-request';
import {
  createDefaultTraveller,
  DevududModel,
  PremiumDetails,
  TravellerDetail,
} from './devudud.model';
import { DEVUDUD } from './devudud.product';

export const DEVUDUD_NUMBER_FIELDS = createNumberFields(
  'premium grossPremium igst cgst sgst utgst',
  'sumInsured noOfTraveller maximumDurationPerTrip',
);

export interface DevududPrice {
  quoteId: string;
  premiumDetails: PremiumDetails;
  flags: QuoteFlags;
}

/**
 * Everything is optional, so a reply without a `code` matches no success code and is read as a
 * refusal.
 */
interface Reply<T> {
  code?: string;
  message?: string;
  data?: T;
}

/**
 * The default for `data` lets an accepted reply without data reach `requireValue`, instead of
 * failing on a property of `undefined`.
 */
export function readDevududPrice({
  code,
  data = {},
  message,
}: Reply<PremiumDetails & FlagsReply>): Outcome<DevududPrice> {
  if (code !== 'S-0001') return readRefusal(message, code);
  return acceptedOutcome({
    quoteId: requireValue(data.quoteId),
    premiumDetails: readPremiumDetails(data),
    flags: readQuoteFlags(data),
  });
}

/**
 * Shared by new prices and saved quotes: both need a gross premium, while the other amounts are
 * passed on as they come.
 */
function readPremiumDetails(premiumDetails: PremiumDetails = {}): PremiumDetails {
  return { ...premiumDetails, grossPremium: requireValue(premiumDetails.grossPremium) };
}

/**
 * Reads the reply to saving the proposer. Only "S-0005" is a success. "S-0001" means that only a price was calculated.
 */
export function readProposerSaveReply({ code, message }: Reply<unknown>): Outcome {
  return code === 'S-0005' ? acceptedOutcome(undefined) : readRefusal(message, code);
}

export type SavedDevudud = SavedQuoteParts<DevududModel>;

/**
 * Unlike in `Reply`, the parts of the quote are at the top level, and `data` holds only the
 * premium.
 */
type SavedQuoteReply = FlagsReply & {
  quoteId?: string;
  travellerDetails?: Partial<TravellerDetail>[];
  product?: Partial<DevududModel['product']>;
  proposer?: Partial<DevududModel['proposer']>;
  authenticationDetails?: DevududModel['authenticationDetails'];
  data?: PremiumDetails & { Message?: string };
  result?: { statusCode?: string };
};

export function readSavedDevududQuote(reply: SavedQuoteReply): Outcome<SavedDevudud> {
  // A reply without a product has no quote to restore, whatever else it contains.
  if (!reply.product) return readSavedQuoteRefusal(reply);
  const emptyRecord = DEVUDUD.newRecord();
  const travellers = reply.travellerDetails?.map(readSavedTraveller) ?? [];
  const product = addEmptyTextDefaults(
    reply.product as DevududModel['product'],
    emptyRecord.product,
  );
  // `&&=` leaves an empty date empty, so only real dates are converted.
  product.travelStartDate &&= formatDateFromReply(product.travelStartDate);
  product.travelEndDate &&= formatDateFromReply(product.travelEndDate);
  // Without saved travellers the key `travellerDetails` is left out, rather than set to an empty
  // list. The proposer's gaps are filled before the placeholders are removed. A saved state of
  // "Telangana" comes back as '', because it may be just the default of the request.
  return acceptedOutcome({
    agent: reply.authenticationDetails ?? {},
    parts: {
      quoteId: requireValue(reply.quoteId),
      ...(travellers.length ? { travellerDetails: travellers } : {}),
      product,
      proposer: withoutPlaceholdersAndDefaultState({ ...emptyRecord.proposer, ...reply.proposer }),
      premiumDetails: readPremiumDetails(reply.data),
      ...readSavedQuoteFlags(reply),
      quoteStatus: reply.status,
    },
  });
}

/**
 * The nominee is merged separately, so that a partly saved one keeps the empty defaults for its
 * other fields. Placeholders go last: with the first name "Customer", the date 01/01/2000 counts
 * as a placeholder, but with another first name it is kept.
 */
function readSavedTraveller(savedTraveller: Partial<TravellerDetail>): TravellerDetail {
  const emptyTraveller = createDefaultTraveller();
  const traveller = addEmptyTextDefaults(savedTraveller as TravellerDetail, emptyTraveller);
  return withoutTravellerPlaceholders({
    ...traveller,
    nominee: { ...emptyTraveller.nominee, ...savedTraveller.nominee },
    student: savedTraveller.student ?? {},
  });
}

/**
 * Only the rows change. A refusal and the other values of the page are passed on as they are.
 */
export function readFoundQuotes(reply: SearchReply): Outcome<QuotePage> {
  const searchOutcome = readQuotePage(reply);
  if (!searchOutcome.ok) return searchOutcome;
  return acceptedOutcome({
    ...searchOutcome.value,
    rows: searchOutcome.value.rows.map(withoutQuoteRowPlaceholders),
  });
}

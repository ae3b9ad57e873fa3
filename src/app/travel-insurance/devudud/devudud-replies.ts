import { accepted, Outcome, refusalIn } from '../../common/backend/outcome';
import { readSearch, refusedQuote, SearchReply } from '../../common/backend/product-replies';
import { flagsIn, FlagsReply, toldFlags } from '../../common/backend/quote-flags';
import { named } from '../../common/backend/reply-form';
import { needed, withGaps } from '../../common/backend/reply-values';
import { QuoteFlags, QuotePage } from '../../common/common.model';
import { dayIn } from '../../common/fields/dates';
import { Saved } from '../../common/record/saved-quote';
import { knownProposer, knownRow, knownTraveller } from './devudud-request';
import { DevududModel, newTraveller, PremiumDetails, TravellerDetail } from './devudud.model';
import { DEVUDUD } from './devudud.product';

export const DEVUDUD_NUMBERS = named(
  'premium grossPremium igst cgst sgst utgst',
  'sumInsured noOfTraveller maximumDurationPerTrip',
);

export interface DevududPrice {
  quoteId: string;
  premiumDetails: PremiumDetails;
  flags: QuoteFlags;
}

interface Reply<T> {
  code?: string;
  message?: string;
  data?: T;
}

export function readPrice({
  code,
  data = {},
  message,
}: Reply<PremiumDetails & FlagsReply>): Outcome<DevududPrice> {
  if (code !== 'S-0001') return refusalIn(message, code);
  return accepted({
    quoteId: needed(data.quoteId),
    premiumDetails: readAmounts(data),
    flags: flagsIn(data),
  });
}

function readAmounts(amounts: PremiumDetails = {}): PremiumDetails {
  return { ...amounts, grossPremium: needed(amounts.grossPremium) };
}

/** "S-0001", which is a price, is no success here. */
export function readSaved({ code, message }: Reply<unknown>): Outcome {
  return code === 'S-0005' ? accepted(undefined) : refusalIn(message, code);
}

export type SavedDevudud = Saved<DevududModel>;

type QuoteReply = FlagsReply & {
  quoteId?: string;
  travellerDetails?: Partial<TravellerDetail>[];
  product?: Partial<DevududModel['product']>;
  proposer?: Partial<DevududModel['proposer']>;
  authenticationDetails?: DevududModel['authenticationDetails'];
  data?: PremiumDetails & { Message?: string };
  result?: { statusCode?: string };
};

export function readSavedQuote(reply: QuoteReply): Outcome<SavedDevudud> {
  if (!reply.product) return refusedQuote(reply);
  const fresh = DEVUDUD.newRecord();
  const travellers = reply.travellerDetails?.map(readTraveller) ?? [];
  const product = withGaps(reply.product as DevududModel['product'], fresh.product);
  product.travelStartDate &&= dayIn(product.travelStartDate);
  product.travelEndDate &&= dayIn(product.travelEndDate);
  return accepted({
    agent: reply.authenticationDetails ?? {},
    parts: {
      quoteId: needed(reply.quoteId),
      ...(travellers.length ? { travellerDetails: travellers } : {}),
      product,
      proposer: knownProposer({ ...fresh.proposer, ...reply.proposer }),
      premiumDetails: readAmounts(reply.data),
      ...toldFlags(reply),
      quoteStatus: reply.status,
    },
  });
}

function readTraveller(told: Partial<TravellerDetail>): TravellerDetail {
  const fresh = newTraveller();
  const traveller = withGaps(told as TravellerDetail, fresh);
  return knownTraveller({
    ...traveller,
    nominee: { ...fresh.nominee, ...told.nominee },
    student: told.student ?? {},
  });
}

export function readFoundQuotes(reply: SearchReply): Outcome<QuotePage> {
  const found = readSearch(reply);
  if (!found.ok) return found;
  return accepted({ ...found.value, rows: found.value.rows.map(knownRow) });
}

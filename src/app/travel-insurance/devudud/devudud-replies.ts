import { accepted, Outcome, refusalIn } from '../../common/backend/outcome';
import { readSearch, refusedQuote, SearchReply } from '../../common/backend/product-replies';
import { flagsIn, FlagsReply } from '../../common/backend/quote-flags';
import { named } from '../../common/backend/reply-form';
import { needed } from '../../common/backend/reply-values';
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
  const product = { ...fresh.product, ...reply.product };
  product.travelStartDate &&= dayIn(product.travelStartDate);
  product.travelEndDate &&= dayIn(product.travelEndDate);
  return accepted({
    agent: reply.authenticationDetails ?? {},
    parts: {
      quoteId: needed(reply.quoteId),
      travellerDetails: travellersIn(reply.travellerDetails, product.noOfTraveller),
      product,
      proposer: knownProposer({ ...fresh.proposer, ...reply.proposer }),
      premiumDetails: readAmounts(reply.data),
      ...flagsIn(reply),
      quoteStatus: reply.status,
    },
  });
}

/** Of those who travel, nothing may have been saved yet. */
function travellersIn(saved: readonly Partial<TravellerDetail>[] = [], count = 1) {
  const travellers = saved.length ? saved : Array.from({ length: count }, () => ({}));
  return travellers.map((one: Partial<TravellerDetail>) => {
    const fresh = newTraveller();
    return knownTraveller({ ...fresh, ...one, nominee: { ...fresh.nominee, ...one.nominee } });
  });
}

export function readFoundQuotes(reply: SearchReply): Outcome<QuotePage> {
  const found = readSearch(reply);
  if (!found.ok) return found;
  return accepted({ ...found.value, rows: found.value.rows.map(knownRow) });
}

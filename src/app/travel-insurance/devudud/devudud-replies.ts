import { accepted, Outcome } from '../../common/backend/outcome';
import { readSearch, refusedQuote, SearchReply } from '../../common/backend/product-replies';
import {
  entriesIn,
  flagsIn,
  FlagsReply,
  needed,
  numberIn,
  reading,
  refusalIn,
  textIn,
} from '../../common/backend/reply-values';
import { QuoteFlags, QuotePage } from '../../common/common.model';
import { Saved } from '../../common/record/saved-quote';
import { knownProposer, knownRow, knownTraveller } from './devudud-request';
import { DevududModel, newTraveller, PremiumDetails, TravellerDetail } from './devudud.model';

export interface DevududPrice {
  quoteId: string;
  premiumDetails: PremiumDetails;
  flags: QuoteFlags;
}

interface Reply<T> {
  code?: string;
  message?: string | null;
  data?: T | null;
}

export function readPrice({
  code,
  data,
  message,
}: Reply<PremiumDetails & FlagsReply>): Outcome<DevududPrice> {
  if (code !== 'S-0001') return refusalIn(message, code);
  const premiumDetails = readAmounts(needed(data));
  const quoteId = textIn(needed(premiumDetails.quoteId));
  return accepted({ quoteId, premiumDetails, flags: flagsIn(data!) });
}

function readAmounts(details: PremiumDetails): PremiumDetails {
  const amounts = ['premium', 'grossPremium', 'igst', 'cgst', 'utgst', 'sgst'] as const;
  const read = reading(details, numberIn, ...amounts);
  needed(read.grossPremium);
  return read;
}

/** "S-0001", which is a price, is no success here. */
export function readSaved({ code, message }: Reply<unknown>): Outcome {
  return code === 'S-0005' ? accepted(undefined) : refusalIn(message, code);
}

export type SavedDevudud = Saved<DevududModel>;

type QuoteReply = FlagsReply &
  Partial<
    Pick<
      DevududModel,
      | 'quoteId'
      | 'quoteStatus'
      | 'travellerDetails'
      | 'product'
      | 'proposer'
      | 'authenticationDetails'
    >
  > & {
    data?: PremiumDetails & { Message?: string };
    result?: { statusCode?: string };
  };

export function readSavedQuote(reply: QuoteReply): Outcome<SavedDevudud> {
  if (!reply.travellerDetails) return refusedQuote(reply);
  const saved = entriesIn(reply);
  const product = reading(
    needed(saved.product),
    numberIn,
    'sumInsured',
    'noOfTraveller',
    'maximumDurationPerTrip',
  );
  const premiumDetails = readAmounts(needed(saved.data));
  return accepted({
    agent: saved.authenticationDetails ?? {},
    parts: {
      quoteId: textIn(needed(saved.quoteId ?? premiumDetails.quoteId)),
      quoteStatus: saved.quoteStatus ?? '',
      travellerDetails: travellersIn(saved.travellerDetails!, product.noOfTraveller),
      product,
      proposer: knownProposer(reading(needed(saved.proposer), textIn, 'mobileNumber')),
      premiumDetails,
      ...flagsIn(saved),
    },
  });
}

/** Of those who travel, nothing may have been saved yet. */
function travellersIn(saved: readonly TravellerDetail[], count = 1): TravellerDetail[] {
  if (!saved.length) return Array.from({ length: count }, newTraveller);
  return saved.map((one) => ({
    ...knownTraveller(one),
    nominee: one.nominee ?? { relationShip: '' },
    student: one.student ?? {},
  }));
}

export function readFoundQuotes(reply: SearchReply): Outcome<QuotePage> {
  const found = readSearch(reply);
  if (!found.ok) return found;
  return accepted({ ...found.value, rows: found.value.rows.map(knownRow) });
}

import { accepted, Outcome, refusalOf, ResultReply } from '../../common/backend/outcome';
import { refusedQuote } from '../../common/backend/product-replies';
import { flagsIn, FlagsReply, toldFlags } from '../../common/backend/quote-flags';
import { named } from '../../common/backend/reply-form';
import { needed, withGaps } from '../../common/backend/reply-values';
import { QuoteFlags } from '../../common/common.model';
import { dayIn } from '../../common/fields/dates';
import { Saved } from '../../common/record/saved-quote';
import { COVER_KEYS, turn } from './covers';
import { QuoteDetails, TravoraModel } from './travora.model';
import { TRAVORA } from './travora.product';

export const TRAVORA_NUMBERS = named(
  'finalPremium igst cgst sgst utgst',
  'distance noofInsureds totalnoofdaystravel annualIncome',
  'compassionateAllowanceSI missedFlightConnectionSI lossofCheckedinBaggageSI',
  'tripDelaySI carrierCancellationSI tripcancellationandInterruptionSI',
  'personalAccidentSI hospitalCashSI repatriationMortalSI',
);

type Dates = Pick<TravoraModel, 'inceptionDate' | 'expirydate'>;

export interface TravoraPrice extends Required<Dates> {
  quoteId: string;
  premiumDetails: TravoraModel['premiumDetails'];
  referralStatus?: string;
  flags: QuoteFlags;
}

interface PriceReply {
  quoteId?: string;
  result: ResultReply;
  data?: FlagsReply &
    Dates & {
      premiumDetails?: { quoteDetails?: QuoteDetails };
      product?: Trip;
      source?: string;
    };
}

type Trip = Pick<TravoraModel['product'], 'travelstartdate' | 'travelenddate'>;

export function readPrice(
  { data = {}, quoteId, result }: PriceReply,
  { product }: Pick<TravoraModel, 'product'>,
): Outcome<TravoraPrice> {
  if (result.statusCode !== 'S-0001') return refusalOf(result);
  return accepted({
    quoteId: needed(quoteId),
    premiumDetails: readAmounts(data.premiumDetails?.quoteDetails),
    ...coveredDays(data, product),
    ...(data.source && { referralStatus: data.source }),
    flags: flagsIn(data),
  });
}

/** Once travellers and proposer are saved, the dates of the trip count. */
export function readSaved(
  { data, ...reply }: PriceReply,
  record: Pick<TravoraModel, 'product'>,
): Outcome<TravoraPrice> {
  const { travelstartdate: inceptionDate, travelenddate: expirydate } = data?.product ?? {};
  return readPrice({ ...reply, data: { ...data, inceptionDate, expirydate } }, record);
}

/** The cover is for the trip, also where a reply tells only one of them. */
function coveredDays({ expirydate, inceptionDate }: Dates, trip: Trip): Required<Dates> {
  return {
    inceptionDate: dayIn(inceptionDate ?? trip.travelstartdate),
    expirydate: dayIn(expirydate ?? trip.travelenddate),
  };
}

function readAmounts(amounts?: QuoteDetails): TravoraModel['premiumDetails'] {
  return { quoteDetails: { ...amounts, finalPremium: needed(amounts?.finalPremium) } };
}

export type SavedTravora = Saved<TravoraModel>;

type QuoteReply = FlagsReply &
  Partial<
    Pick<TravoraModel, 'quoteId' | 'TravellerDetails' | 'proposerDetails' | 'authenticationDetails'>
  > &
  Dates & {
    product?: Partial<TravoraModel['product']> & { source?: string };
    quote?: QuoteDetails;
  } & Parameters<typeof refusedQuote>[0];

/** What the reply leaves out stays in the record as it was. */
export function readSavedQuote(reply: QuoteReply): Outcome<SavedTravora> {
  if (!reply.product) return refusedQuote(reply);
  const { productName } = TRAVORA.newRecord().product;
  const { source, ...product } = { productName, ...reply.product };
  product.travelstartdate &&= dayIn(product.travelstartdate);
  product.travelenddate &&= dayIn(product.travelenddate);
  // Only the sums tell which covers are on.
  for (const key of COVER_KEYS) {
    const sum = product[`${key}SI`];
    if (sum) product[`${key}Selected`] = 'yes';
    else if (sum === 0) turn(product, key, false);
    else delete product[`${key}Selected`];
  }
  const { proposerDetails = {}, TravellerDetails: travellers = [] } = reply;
  return accepted({
    agent: reply.authenticationDetails ?? {},
    parts: {
      quoteId: needed(reply.quoteId),
      ...(travellers.length ? { TravellerDetails: travellers } : {}),
      product,
      proposerDetails: proposerDetails.address1
        ? withGaps(proposerDetails, { address2: '' })
        : proposerDetails,
      premiumDetails: readAmounts(reply.quote),
      ...coveredDays(reply, product),
      ...(source && { referralStatus: source }),
      ...toldFlags(reply),
      quoteStatus: reply.status,
    },
  });
}

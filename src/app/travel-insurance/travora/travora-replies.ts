import { accepted, Outcome, refusalOf, ResultReply } from '../../common/backend/outcome';
import { refusedQuote } from '../../common/backend/product-replies';
import { flagsIn, FlagsReply } from '../../common/backend/quote-flags';
import { named } from '../../common/backend/reply-form';
import { needed, withGaps } from '../../common/backend/reply-values';
import { QuoteFlags } from '../../common/common.model';
import { dayIn } from '../../common/fields/dates';
import { Saved } from '../../common/record/saved-quote';
import { COVER_KEYS, turn } from './covers';
import { QuoteDetails, TravellerDetail, TravoraModel } from './travora.model';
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

export function readSavedQuote(reply: QuoteReply): Outcome<SavedTravora> {
  if (!reply.product) return refusedQuote(reply);
  const { source = 'STP', ...told } = reply.product;
  const product = { ...TRAVORA.newRecord().product, ...told };
  product.travelstartdate &&= dayIn(product.travelstartdate);
  product.travelenddate &&= dayIn(product.travelenddate);
  // Only the sums tell which covers are on.
  for (const key of COVER_KEYS) {
    if (product[`${key}SI`]) product[`${key}Selected`] = 'yes';
    else turn(product, key, false);
  }
  const { proposerDetails = {}, TravellerDetails: saved = [] } = reply;
  const travellers = saved.length ? saved : newTravellers(proposerDetails, product.noofInsureds);
  return accepted({
    agent: reply.authenticationDetails ?? {},
    parts: {
      quoteId: needed(reply.quoteId),
      TravellerDetails: travellers,
      product: { noofInsureds: travellers.length, ...product },
      proposerDetails: proposerDetails.address1
        ? withGaps(proposerDetails, { address2: '' })
        : proposerDetails,
      premiumDetails: readAmounts(reply.quote),
      ...coveredDays(reply, product),
      referralStatus: source,
      ...flagsIn(reply),
      quoteStatus: reply.status,
    },
  });
}

/** Of those who travel, nothing may have been saved yet. The first one is the proposer. */
function newTravellers(
  { firstName, lastName, dateOfBirth }: TravoraModel['proposerDetails'],
  count = 1,
): TravellerDetail[] {
  const self = { relationshipWithProposer: 'Self', firstName, lastName, dateOfBirth };
  return [self, ...Array.from({ length: count - 1 }, () => ({}))];
}

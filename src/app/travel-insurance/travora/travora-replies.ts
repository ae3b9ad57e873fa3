import { accepted, Outcome } from '../../common/backend/outcome';
import { refusedQuote } from '../../common/backend/product-replies';
import {
  entriesIn,
  flagsIn,
  FlagsReply,
  needed,
  numberIn,
  reading,
  refusalOf,
  ResultReply,
  textIn,
} from '../../common/backend/reply-values';
import { AuthenticationData, QuoteFlags } from '../../common/common.model';
import { Saved } from '../../common/record/saved-quote';
import { COVER_KEYS } from './covers';
import { SUM_FIELDS } from './sums';
import type { QuoteDetails, TravellerDetail, TravoraModel } from './travora.model';

export interface TravoraPrice {
  quoteId: string;
  premiumDetails: TravoraModel['premiumDetails'];
  inceptionDate: string;
  expirydate: string;
  referralStatus?: string;
  flags: QuoteFlags;
}

interface PriceReply {
  quoteId?: string | null;
  result: ResultReply;
  data?:
    | (FlagsReply & {
        premiumDetails?: { quoteDetails?: QuoteDetails | null } | null;
        inceptionDate?: string | null;
        expirydate?: string | null;
        product?: { travelstartdate?: string | null; travelenddate?: string | null } | null;
        source?: string | null;
      })
    | null;
}

export function readPrice({ data, quoteId, result }: PriceReply): Outcome<TravoraPrice> {
  if (result.statusCode !== 'S-0001') return refusalOf(result);
  const { expirydate, inceptionDate, premiumDetails, source } = needed(data);
  return accepted({
    quoteId: textIn(needed(quoteId)),
    premiumDetails: { quoteDetails: readAmounts(needed(premiumDetails?.quoteDetails)) },
    inceptionDate: needed(inceptionDate),
    expirydate: needed(expirydate),
    ...(source && { referralStatus: source }),
    flags: flagsIn(data!),
  });
}

/** Once travellers and proposer are saved, the dates of the trip count. */
export function readSaved({ data, ...reply }: PriceReply): Outcome<TravoraPrice> {
  const inceptionDate = data?.product?.travelstartdate ?? data?.inceptionDate;
  const expirydate = data?.product?.travelenddate ?? data?.expirydate;
  return readPrice({ ...reply, data: data && { ...data, inceptionDate, expirydate } });
}

function readAmounts(details: QuoteDetails): QuoteDetails {
  const amounts = ['finalPremium', 'igst', 'cgst', 'utgst', 'sgst'] as const;
  const read = reading(details, numberIn, ...amounts);
  needed(read.finalPremium);
  return read;
}

export type SavedTravora = Saved<TravoraModel>;

type QuoteReply = FlagsReply & {
  quoteId?: string;
  TravellerDetails?: TravellerDetail[] | null;
  product?: TravoraModel['product'] & { source?: string };
  proposerDetails?: TravoraModel['proposerDetails'];
  quote?: QuoteDetails;
  inceptionDate?: string;
  expirydate?: string;
  status?: string;
  authenticationDetails?: AuthenticationData;
} & Parameters<typeof refusedQuote>[0];

export function readSavedQuote(reply: QuoteReply): Outcome<SavedTravora> {
  if (!reply.TravellerDetails) return refusedQuote(reply);
  const saved = entriesIn(reply);
  const { source, ...product } = needed(saved.product);
  const proposer = saved.proposerDetails ?? {};
  const travellers = saved.TravellerDetails!.length
    ? saved.TravellerDetails!
    : newTravellers(proposer, numberIn(product.noofInsureds));
  const flags = flagsIn(saved);
  // Of a payment offline, the status may be all that tells.
  if (saved.status === 'B') flags.isPaymentDone = 'Yes';
  return accepted({
    agent: saved.authenticationDetails ?? {},
    parts: {
      quoteId: textIn(needed(saved.quoteId)),
      TravellerDetails: travellers,
      product: {
        noofInsureds: travellers.length,
        ...reading(product, numberIn, 'distance', 'noofInsureds', ...SUM_FIELDS),
        ...coversIn(product),
      },
      proposerDetails: reading(
        reading(proposer, textIn, 'mobileNumber', 'aadharNumber'),
        numberIn,
        'annualIncome',
      ),
      premiumDetails: { quoteDetails: readAmounts(needed(saved.quote)) },
      inceptionDate: saved.inceptionDate,
      expirydate: saved.expirydate,
      referralStatus: source ?? 'STP',
      quoteStatus: saved.status ?? '',
      processType: flags.sendLinkToCustomer === 'Yes' ? 'calculatePremium' : 'getQuote',
      ...flags,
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

/** Only the sums tell which covers are on. */
function coversIn(product: TravoraModel['product']) {
  return Object.fromEntries(
    COVER_KEYS.flatMap((key) => {
      const sum = numberIn(product[`${key}SI`]) ?? 0;
      return [
        [`${key}SI`, sum],
        [`${key}Selected`, sum ? 'yes' : 'no'],
      ];
    }),
  );
}

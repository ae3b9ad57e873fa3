import { accepted, Outcome, refusalOf, refused, ResultReply } from '../../common/backend/outcome';
import {
  APPROVAL,
  readSearch,
  refusedProposal,
  SearchReply,
} from '../../common/backend/product-replies';
import {
  flagsIn,
  FlagsReply,
  markerIn,
  toldFlags,
  toldMarkers,
} from '../../common/backend/quote-flags';
import { named } from '../../common/backend/reply-form';
import { isYes, needed, withGaps } from '../../common/backend/reply-values';
import { without, withoutPlaceholders } from '../../common/backend/request-body';
import { GProposal, QuoteFlags, QuotePage } from '../../common/common.model';
import { dayIn } from '../../common/fields/dates';
import { Saved } from '../../common/record/saved-quote';
import { knownPerson, knownProposer, NOBODY_FOUND } from './accident-request';
import {
  AccidentInsured,
  AccidentPrice,
  AccidentProduct,
  AccidentRecord,
  COVER_PREMIUMS,
  CoverField,
  newPerson,
  Premiums,
} from './accident.model';

/** The amounts of a price. It has each premium under two names: a saved quote may know only the first. */
const AMOUNTS = named(
  'baseCoverPremium premiumForTTD premiumForHE premiumForEG',
  'baseCoverPremiumAfterInstallmentLoading TTDPremiumAfterInstallmentLoading',
  'HEPremiumAfterInstallmentLoading EGPremiumAfterInstallmentLoading',
  'cgst igst sgst utgst totalTaxValue finalPremium',
);
export const ACCIDENT_NUMBERS = {
  ...AMOUNTS,
  ...named('sumInsured additionalSumInsured deathCoverLimit installmentTerm'),
  ...named('heightInFeet heightInInch height weight'),
};

interface DetailsReply extends Partial<Record<keyof typeof AMOUNTS, number>> {
  /** "23/12/2026", perhaps with a time after a blank */
  policyStartDate?: string;
  policyExpiryDate?: string;
}

/** Of the insured people and of the product, the back end settles these. */
const SUMS = ['sumInsured', 'deathCoverLimit'] as const;
const SETTLED = ['additionalSumInsured', 'sumInsured'] as const;
/** And one of these, by product. */
export type SettledTerm = 'installmentTerm' | 'periodOfInsurance';

interface PersonReply extends Pick<AccidentInsured, (typeof SUMS)[number]> {
  premiumDetails?: { quoteDetails?: DetailsReply };
}

export interface PriceReply {
  quoteId?: string;
  data?: {
    quoteId?: string;
    product?: Pick<AccidentProduct, (typeof SETTLED)[number] | SettledTerm>;
    referalStatus?: string;
    inceptionDate?: string;
    insuredDetails?: PersonReply[];
    premiumDetails?: FlagsReply & { quoteDetails?: DetailsReply };
  };
  result: ResultReply;
}

/** The answer to a saved proposer has no price. */
export interface AccidentQuote {
  quoteId?: string;
  price?: AccidentPrice;
  settled?: Partial<AccidentProduct>;
  referral?: string;
  /** What is told of the insured people, in their order. */
  sums: readonly Partial<AccidentInsured>[];
  flags: QuoteFlags;
}

/** Of a first price, also when its form is sent again, the message alone tells that there is one. */
export function readPrice(
  reply: PriceReply,
  { quoteId: known }: Pick<AccidentRecord, 'quoteId'>,
  term: SettledTerm = 'installmentTerm',
  isFirst = !known,
): Outcome<AccidentQuote> {
  const { data, result } = reply;
  if (result.message !== 'Premium calculated Successfully') return refusalOf(result);
  if (!isFirst && !isYes(result.Success)) return refusalOf({ ...result, message: undefined });
  const { inceptionDate, insuredDetails, premiumDetails, product = {} } = needed(data);
  const details = needed(premiumDetails?.quoteDetails);
  return accepted({
    ...progressIn(reply),
    quoteId: needed(reply.quoteId || data!.quoteId || known),
    price: priceIn(
      { ...details, policyStartDate: details.policyStartDate || inceptionDate },
      insuredDetails,
    ),
    settled: toldOf(product, [...SETTLED, term]),
  });
}

export function readSavedProposer(reply: PriceReply): Outcome<AccidentQuote> {
  const { data, result } = reply;
  return isYes(result.Success) && data ? accepted(progressIn(reply)) : refusalOf(result);
}

function progressIn({ data }: PriceReply) {
  const { insuredDetails = [], premiumDetails = {}, referalStatus } = data!;
  return {
    referral: referalStatus,
    sums: insuredDetails.map((one) => toldOf(one, SUMS)),
    flags: flagsIn(premiumDetails),
  };
}

function priceIn(details: DetailsReply, people: readonly PersonReply[] = []): AccidentPrice {
  return {
    ...premiumsIn(details),
    finalPremium: needed(details.finalPremium),
    totalTaxValue: details.totalTaxValue ?? sumOfTaxes(details) ?? 0,
    people: people.map((one) => premiumsIn(one.premiumDetails?.quoteDetails)),
    startDate: dayIn(details.policyStartDate),
    expiryDate: dayIn(details.policyExpiryDate),
  };
}

/** Undefined where no part of them is told. */
function sumOfTaxes({ cgst, igst, sgst, utgst }: DetailsReply): number | undefined {
  const told = [cgst, igst, sgst, utgst].filter((tax) => tax !== undefined);
  return told.length ? Math.round(told.reduce((sum, tax) => sum + tax) * 100) / 100 : undefined;
}

function premiumsIn(told: DetailsReply = {}): Premiums {
  return {
    baseCoverPremium: told.baseCoverPremiumAfterInstallmentLoading ?? told.baseCoverPremium ?? 0,
    premiumForTTD: told.TTDPremiumAfterInstallmentLoading ?? told.premiumForTTD ?? 0,
    premiumForHE: told.HEPremiumAfterInstallmentLoading ?? told.premiumForHE ?? 0,
    premiumForEG: told.EGPremiumAfterInstallmentLoading ?? told.premiumForEG ?? 0,
  };
}

interface ProposalReply {
  data?: { Message?: string; StatusCode?: string };
  SAVEDDETAILS?: { Message?: string; StatusCode?: string };
  result?: { message?: string; statusCode?: string };
}

export interface AccidentProposal extends GProposal {
  /** The news that a signed form is on file, which travels like a proposal after a consent: only we can tell. */
  isFormNews?: true;
  offlineConsent?: 'Yes';
}

/**
 * A code tells that a link was sent or a signed form taken, and a proposal is accepted in words. Any answer may tell of
 * the form, which can be on file while a proposal is refused: only the news of the form is answered by that.
 */
export function readAccidentProposal(
  { data, result, SAVEDDETAILS: form }: ProposalReply,
  { isFormNews, sendLinktoCustomer }: AccidentProposal,
): Outcome<string> {
  const isTaken = form?.StatusCode === 'S-001';
  const told = isFormNews ? (form ?? data) : (data ?? (isTaken ? undefined : form));
  const message = told?.Message ?? result?.message ?? '';
  const isSent = sendLinktoCustomer !== 'NO' && data?.StatusCode === 'S-001';
  const isDone = isFormNews ? isTaken : isSent;
  return isDone || message === APPROVAL
    ? accepted(message)
    : refusedProposal(message, result?.statusCode);
}

/** Of a link alone, a "yes" in small letters counts, too. */
export function readFoundQuotes(reply: SearchReply = {}): Outcome<QuotePage> {
  const data = reply.data?.map((row) =>
    row.sendLinkToCustomer === 'yes' ? { ...row, sendLinkToCustomer: 'Yes' } : row,
  );
  const found = readSearch({ ...reply, data });
  if (!found.ok) return found;
  const rows = found.value.rows.map((row) => withoutPlaceholders(row, NOBODY_FOUND));
  return accepted({ ...found.value, rows });
}

export type SavedAccident<R extends AccidentRecord> = Saved<R>;

/** They come back as they were sent, if at all. */
const COPIED = [
  'autoRenewal',
  'bankinfo',
  'campaignCode',
  'campaingnCode',
  'existingInsurerData',
] as const;

const COVERS = Object.keys(COVER_PREMIUMS) as CoverField[];

type SavedPerson = AccidentInsured & PersonReply & Pick<AccidentProduct, CoverField>;

export interface SavedReply extends Partial<Omit<AccidentRecord, 'insuredDetails'>> {
  insuredDetails?: SavedPerson[];
  quotedata?: DetailsReply;
  status?: string;
  referralStatus?: string;
  ekycverified?: string;
  ckycnumber?: string;
  autoRenewal?: string;
  campaignCode?: string;
  campaingnCode?: string;
  data?: { Message?: string };
  result?: ResultReply;
}

/** Those entries that a reply has. Nobody is insured for 0, but for what else the insurer settles, that counts. */
function toldOf<T extends object, K extends keyof T>(reply: T, names: readonly K[]) {
  const isTold = (name: K) => reply[name] || (reply[name] === 0 && name !== 'sumInsured');
  const told = names.filter(isTold).map((name) => [name, reply[name]]);
  return Object.fromEntries(told) as Partial<Pick<T, K>>;
}

const personIn = without<SavedPerson>('premiumDetails', ...COVERS);

/** What the reply leaves out stays in the record as it was. */
export function readSavedAccident<R extends AccidentRecord>(
  reply: SavedReply,
): Outcome<SavedAccident<R>> {
  const { data, insuredDetails: people = [], proposerDetails = {}, quoteId, result } = reply;
  if (!quoteId) {
    const code = result?.statusCode;
    const reason = code === 'E-054' ? 'hidden' : undefined;
    return refused(data?.Message ?? result?.message, code, reason);
  }
  const { aadharNumber } = proposerDetails;
  const checked = reply.ekycverified || reply.eKYCVerified;
  const details = needed(reply.quotedata);
  const parts: Partial<AccidentRecord> = {
    quoteId,
    ...(reply.status && { quoteStatus: reply.status }),
    product: { ...needed(reply.product), ...toldOf(people[0] ?? {}, COVERS) },
    ...(people.length && {
      insuredDetails: people.map((one, at) => ({
        ...knownPerson(withGaps(personIn(one) as AccidentInsured, newPerson(''))),
        // Perhaps it is told of the proposer alone, who comes first. An empty one tells nothing, and asks for nothing.
        occupation: one.occupation || (!at && proposerDetails.occupation) || undefined,
      })),
    }),
    proposerDetails: {
      ...knownProposer(proposerDetails),
      ...(aadharNumber !== undefined && { aadharNumber: aadharNumber.replace(/^0$/, '') }),
    },
    // Of a reopened quote, the parts of the tax count.
    price: priceIn(
      { ...details, totalTaxValue: sumOfTaxes(details) ?? details.totalTaxValue },
      people,
    ),
    ...(reply.referralStatus && { referalReason: reply.referralStatus }),
    ...toldFlags(reply),
    ...toldMarkers(reply, ['offline', 'offlineConsent']),
    ...(checked && { eKYCVerified: markerIn(checked) }),
    ...(reply.ckycnumber && { cKYCNumber: reply.ckycnumber }),
    ...toldOf(reply, COPIED),
  };
  return accepted({ agent: reply.authenticationDetails ?? {}, parts: parts as Partial<R> });
}

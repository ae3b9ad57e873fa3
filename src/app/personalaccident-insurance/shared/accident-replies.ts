import { accepted, Outcome, refused } from '../../common/backend/outcome';
import { readSearch, refusedProposal, SearchReply } from '../../common/backend/product-replies';
import {
  entriesIn,
  flagsIn,
  FlagsReply,
  listIn,
  needed,
  numberIn,
  reading,
  refusalOf,
  ResultReply,
  textIn,
  yesNo,
} from '../../common/backend/reply-values';
import { without, withoutPlaceholders } from '../../common/backend/request-body';
import { AuthenticationData, GProposal, QuoteFlags, QuotePage } from '../../common/common.model';
import { Saved } from '../../common/record/saved-quote';
import { knownPerson, knownProposer, NOBODY_FOUND } from './accident-request';
import {
  AccidentInsured,
  AccidentPrice,
  AccidentProduct,
  AccidentProposer,
  AccidentRecord,
  CoverField,
  Premiums,
} from './accident.model';

type Amount = number | string | null;
type Result = ResultReply & { Success?: boolean | string | null };

/** Each premium of a price under its two names: a saved quote may know only the second. */
const PREMIUMS = {
  base: ['baseCoverPremiumAfterInstallmentLoading', 'baseCoverPremium'],
  ttdSelected: ['TTDPremiumAfterInstallmentLoading', 'premiumForTTD'],
  hospitalisationCoverSelected: ['HEPremiumAfterInstallmentLoading', 'premiumForHE'],
  educationGrantSelected: ['EGPremiumAfterInstallmentLoading', 'premiumForEG'],
} as const satisfies Record<'base' | CoverField, readonly string[]>;
const TAXES = ['sgst', 'cgst', 'igst', 'utgst'] as const;

type PremiumField = (typeof PREMIUMS)[keyof typeof PREMIUMS][number];
export type DetailsReply = Partial<
  Record<PremiumField | (typeof TAXES)[number] | 'totalTaxValue' | 'finalPremium', Amount>
> & {
  /** "23/12/2026", perhaps with a time after a blank */
  policyStartDate?: string | null;
  policyExpiryDate?: string | null;
};

interface PersonReply {
  sumInsured?: Amount;
  deathCoverLimit?: Amount;
  premiumDetails?: { quoteDetails?: DetailsReply | null } | null;
}

interface ProgressReply {
  PaymentStatus?: string | null;
  SendLinkToCustomer?: string | null;
  declarations?: string | null;
  documentUpload?: string | null;
}

export interface PriceReply {
  quoteId?: string | null;
  data?: {
    quoteId?: string | null;
    product?: Partial<Record<(typeof SETTLED)[number], unknown>> | null;
    referalStatus?: string | null;
    inceptionDate?: string | null;
    insuredDetails?: PersonReply[] | null;
    premiumDetails?: (ProgressReply & { quoteDetails?: DetailsReply | null }) | null;
  } | null;
  result: Result;
}

/** Of the product, only the back end knows these. */
const SETTLED = ['additionalSumInsured', 'periodOfInsurance'] as const;
/** The same for each insured person. */
const SUMS = ['sumInsured', 'deathCoverLimit'] as const;

/** The answer to a saved proposer has no price. */
export interface AccidentQuote {
  quoteId?: string;
  price?: AccidentPrice;
  settled?: Partial<AccidentProduct>;
  referral?: string;
  /** What is told of the insured people, in their order. */
  sums: readonly Partial<Pick<AccidentInsured, (typeof SUMS)[number]>>[];
  flags: QuoteFlags;
}

function isSuccess({ Success }: Result): boolean {
  return String(Success).toLowerCase() === 'true';
}

export function readPrice(reply: PriceReply): Outcome<AccidentQuote> {
  const { data, result } = reply;
  if (result.message !== 'Premium calculated Successfully' || !isSuccess(result)) {
    return refusalOf(result);
  }
  const { inceptionDate, insuredDetails, premiumDetails, product } = needed(data);
  const details = needed(premiumDetails?.quoteDetails);
  const price = priceIn(
    { ...details, policyStartDate: details.policyStartDate || inceptionDate },
    listIn(insuredDetails),
  );
  const quoteId = needed(textIn(reply.quoteId || data!.quoteId));
  const settled = toldOf(product ?? {}, SETTLED);
  return accepted({ ...progressIn(reply), quoteId, price, settled });
}

export function readSavedProposer(reply: PriceReply): Outcome<AccidentQuote> {
  return isSuccess(reply.result) && reply.data
    ? accepted(progressIn(reply))
    : refusalOf(reply.result);
}

function progressIn({ data }: PriceReply) {
  const { PaymentStatus, SendLinkToCustomer, ...flags } = data!.premiumDetails ?? {};
  return {
    referral: data!.referalStatus || undefined,
    sums: listIn(data!.insuredDetails).map((one) => reading(toldOf(one, SUMS), numberIn, ...SUMS)),
    flags: flagsIn({
      declarations: flags.declarations,
      documentUpload: flags.documentUpload,
      isPaymentDone: PaymentStatus,
      sendLinkToCustomer: SendLinkToCustomer,
    }),
  };
}

function priceIn(details: DetailsReply, people: readonly PersonReply[]): AccidentPrice {
  const parts = TAXES.reduce((sum, tax) => sum + (numberIn(details[tax]) ?? 0), 0);
  return {
    finalPremium: needed(numberIn(details.finalPremium)),
    taxes: numberIn(details.totalTaxValue) ?? Math.round(parts * 100) / 100,
    covers: premiumsIn(details),
    people: people.map((one) => premiumsIn(one.premiumDetails?.quoteDetails ?? {})),
    startDate: dayOf(details.policyStartDate),
    expiryDate: dayOf(details.policyExpiryDate),
  };
}

function premiumsIn(details: DetailsReply): Premiums {
  const premiums = Object.entries(PREMIUMS).map(([cover, [loaded, charged]]) => [
    cover,
    numberIn(details[loaded]) ?? numberIn(details[charged]) ?? 0,
  ]);
  return Object.fromEntries(premiums);
}

function dayOf(date?: string | null): string {
  return textIn(date).split(' ')[0];
}

interface ProposalReply {
  data?: { Message?: string | null; StatusCode?: string | null } | null;
  SAVEDDETAILS?: { Message?: string | null; StatusCode?: string | null } | null;
  result?: { message?: string | null; statusCode?: string | null } | null;
}

/** A signed form is answered in a way of its own. A mere link is sent with "Yes", a proposal with "YES" or "NO". */
export function readAccidentProposal(reply: ProposalReply, request: GProposal): Outcome<string> {
  const { data, result, SAVEDDETAILS: saved } = reply;
  const message = (saved ?? data)?.Message ?? result?.message ?? '';
  const byCode = saved ?? (request.sendLinktoCustomer === 'Yes' ? data : undefined);
  const isDone = byCode
    ? byCode.StatusCode === 'S-001'
    : message === 'Quote Approved,Proceed Buy Policy';
  return isDone ? accepted(message) : refusedProposal(message, result?.statusCode ?? undefined);
}

/** Of a link alone, a "yes" in small letters counts, too. */
export function readFoundQuotes(reply: SearchReply): Outcome<QuotePage> {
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

const COVERS: readonly CoverField[] = [
  'ttdSelected',
  'hospitalisationCoverSelected',
  'educationGrantSelected',
];

type SavedPerson = AccidentInsured &
  Pick<PersonReply, 'premiumDetails'> &
  Pick<AccidentProduct, CoverField>;

export type SavedReply = FlagsReply &
  Partial<Record<(typeof COPIED)[number], unknown>> & {
    quoteId?: string | null;
    status?: string | null;
    authenticationDetails?: AuthenticationData | null;
    product?: (Omit<AccidentProduct, 'sumInsured'> & { sumInsured?: Amount }) | null;
    insuredDetails?: SavedPerson[] | null;
    proposerDetails?: AccidentProposer | null;
    quotedata?: DetailsReply | null;
    referralStatus?: string | null;
    offline?: string | null;
    offlineConsent?: string | null;
    ekycverified?: string | null;
    eKYCVerified?: string | null;
    ckycnumber?: string | null;
    data?: { Message?: string | null } | null;
    result?: Result | null;
  };

/** Those entries that a reply has. */
function toldOf<N extends string>(reply: Partial<Record<N, unknown>>, names: readonly N[]) {
  return Object.fromEntries(names.filter((name) => reply[name]).map((name) => [name, reply[name]]));
}

const personIn = without<SavedPerson>('premiumDetails', ...COVERS);

/** What the reply leaves out stays in the record as it was. */
export function readSavedAccident<R extends AccidentRecord>(
  reply: SavedReply,
): Outcome<SavedAccident<R>> {
  if (!reply.insuredDetails) {
    const { data, result } = reply;
    const code = result?.statusCode;
    const reason = code === 'E-054' ? 'hidden' : undefined;
    return refused(data?.Message ?? result?.message, code, reason);
  }
  const saved = entriesIn(reply);
  const people = saved.insuredDetails!;
  const { aadharNumber, ...proposer } = knownProposer(saved.proposerDetails ?? {});
  const covers = COVERS.filter((cover) => people[0]?.[cover]);
  const checked = saved.ekycverified ?? saved.eKYCVerified;
  const parts: Partial<AccidentRecord> = {
    quoteId: needed(textIn(saved.quoteId)),
    quoteStatus: saved.status ?? '',
    product: {
      ...needed(saved.product)!,
      sumInsured: numberIn(saved.product!.sumInsured),
      ...Object.fromEntries(covers.map((cover) => [cover, yesNo(people[0][cover])])),
    },
    insuredDetails: people.map((person) => knownPerson(personIn(person) as AccidentInsured)),
    proposerDetails: {
      ...reading(proposer, textIn, 'mobileNumber', 'pinCode'),
      aadharNumber: textIn(aadharNumber).replace(/^0$/, ''),
    },
    price: priceIn(needed(saved.quotedata)!, people),
    referalReason: saved.referralStatus || 'No',
    ...flagsIn(saved),
    // Of a payment offline, the status may be all that tells.
    ...(saved.status === 'B' && { isPaymentDone: 'Yes' }),
    offline: yesNo(saved.offline),
    offlineConsent: yesNo(saved.offlineConsent),
    ...(checked && { eKYCVerified: yesNo(checked) }),
    ...(saved.ckycnumber && { cKYCNumber: saved.ckycnumber }),
    ...toldOf(saved, COPIED),
  };
  return accepted({ agent: saved.authenticationDetails ?? {}, parts: parts as Partial<R> });
}

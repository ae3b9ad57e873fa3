import { createNumberFields } from '../../common/backend/normalize-reply';
import {
  acceptedOutcome,
  Outcome,
  readRefusalOrFieldErrors,
  refusedOutcome,
  ResultReply,
} from '../../common/backend/outcome';
import {
  APPROVAL_MESSAGE,
  readProposalFailure,
  readQuotePage,
  SearchReply,
} from '../../common/backend/product-replies';
import {
  FlagsReply,
  readExistingFlags,
  readQuoteFlags,
  readSavedQuoteFlags,
  toYesNoByExactText,
} from '../../common/backend/quote-flags';
import { addEmptyTextDefaults, isYes, requireValue } from '../../common/backend/reply-values';
import { createFieldOmitter, removePlaceholders } from '../../common/backend/request-body';
import { GProposal, QuoteFlags, QuotePage } from '../../common/common.model';
import { formatDateFromReply } from '../../common/fields/dates';
import { SavedQuoteParts } from '../../common/saved-quote/saved-quote';
import { readSavedInsuredPerson, readSavedProposer, ROW_PLACEHOLDERS } from './accident-request';
import {
  AccidentInsured,
  AccidentPrice,
  AccidentProduct,
  AccidentRecord,
  COVER_PREMIUM_FIELDS,
  CoverField,
  newInsuredPerson,
  Premiums,
} from './accident.model';

const AMOUNT_FIELDS = createNumberFields(
  'baseCoverPremium premiumForTTD premiumForHE premiumForEG',
  'baseCoverPremiumAfterInstallmentLoading TTDPremiumAfterInstallmentLoading',
  'HEPremiumAfterInstallmentLoading EGPremiumAfterInstallmentLoading',
  'cgst igst sgst utgst totalTaxValue finalPremium',
);
export const ACCIDENT_NUMBER_FIELDS = {
  ...AMOUNT_FIELDS,
  ...createNumberFields('sumInsured additionalSumInsured deathCoverLimit installmentTerm'),
  ...createNumberFields('heightInFeet heightInInch height weight'),
};

interface DetailsReply extends Partial<Record<keyof typeof AMOUNT_FIELDS, number>> {
  /** In the format "23/12/2026" or "23/12/2026 00:00:00". */
  policyStartDate?: string;
  policyExpiryDate?: string;
}

/** Fields of an insured person that the back end may change when it calculates a price. */
const PERSON_SUM_FIELDS = ['sumInsured', 'deathCoverLimit'] as const;
const PRODUCT_SUM_FIELDS = ['additionalSumInsured', 'sumInsured'] as const;
/** The field of price replies that contains the policy term. Its name depends on the product. */
export type TermField = 'installmentTerm' | 'periodOfInsurance';

interface PersonReply extends Pick<AccidentInsured, (typeof PERSON_SUM_FIELDS)[number]> {
  premiumDetails?: { quoteDetails?: DetailsReply };
}

export interface PriceReply {
  quoteId?: string;
  data?: {
    quoteId?: string;
    product?: Pick<AccidentProduct, (typeof PRODUCT_SUM_FIELDS)[number] | TermField>;
    referalStatus?: string;
    inceptionDate?: string;
    insuredDetails?: PersonReply[];
    premiumDetails?: FlagsReply & { quoteDetails?: DetailsReply };
  };
  result: ResultReply;
}

/** Values from a reply that are written into the record. `price` is undefined after a reply to `saveProposer`. */
export interface AccidentUpdate {
  quoteId?: string;
  price?: AccidentPrice;
  productDetails?: Partial<AccidentProduct>;
  referralReason?: string;
  /** Sum insured and death cover limit of each person, in the order of `insuredDetails`. */
  peopleSums: readonly Partial<AccidentInsured>[];
  flags: QuoteFlags;
}

/** Reads a price. Only the reply to the first form is valid without a "Yes" in `Success`. */
export function readPriceReply(
  reply: PriceReply,
  { quoteId: knownQuoteId }: Pick<AccidentRecord, 'quoteId'>,
  termField: TermField = 'installmentTerm',
  isFirstPrice = !knownQuoteId,
): Outcome<AccidentUpdate> {
  const { data, result } = reply;
  if (result.message !== 'Premium calculated Successfully') return readRefusalOrFieldErrors(result);
  if (!isFirstPrice && !isYes(result.Success))
    return readRefusalOrFieldErrors({ ...result, message: undefined });
  const { inceptionDate, insuredDetails, premiumDetails, product = {} } = requireValue(data);
  const quoteDetails = requireValue(premiumDetails?.quoteDetails);
  return acceptedOutcome({
    ...readUpdateWithoutPrice(reply),
    quoteId: requireValue(reply.quoteId || data!.quoteId || knownQuoteId),
    price: readPriceDetails(
      { ...quoteDetails, policyStartDate: quoteDetails.policyStartDate || inceptionDate },
      insuredDetails,
    ),
    productDetails: pickPresentFields(product, [...PRODUCT_SUM_FIELDS, termField]),
  });
}

export function readProposerSaveReply(reply: PriceReply): Outcome<AccidentUpdate> {
  const { data, result } = reply;
  return isYes(result.Success) && data
    ? acceptedOutcome(readUpdateWithoutPrice(reply))
    : readRefusalOrFieldErrors(result);
}

function readUpdateWithoutPrice({ data }: PriceReply) {
  const { insuredDetails = [], premiumDetails = {}, referalStatus } = data!;
  return {
    referralReason: referalStatus,
    peopleSums: insuredDetails.map((insured) => pickPresentFields(insured, PERSON_SUM_FIELDS)),
    flags: readQuoteFlags(premiumDetails),
  };
}

function readPriceDetails(
  details: DetailsReply,
  people: readonly PersonReply[] = [],
): AccidentPrice {
  return {
    ...readPremiums(details),
    finalPremium: requireValue(details.finalPremium),
    totalTaxValue: details.totalTaxValue ?? sumSeparateTaxes(details) ?? 0,
    people: people.map((person) => readPremiums(person.premiumDetails?.quoteDetails)),
    startDate: formatDateFromReply(details.policyStartDate),
    expiryDate: formatDateFromReply(details.policyExpiryDate),
  };
}

/** Returns the sum of the four taxes, or undefined if the reply has only a total. */
function sumSeparateTaxes({ cgst, igst, sgst, utgst }: DetailsReply): number | undefined {
  const taxes = [cgst, igst, sgst, utgst].filter((tax) => tax !== undefined);
  return taxes.length ? Math.round(taxes.reduce((sum, tax) => sum + tax) * 100) / 100 : undefined;
}

function readPremiums(details: DetailsReply = {}): Premiums {
  return {
    baseCoverPremium:
      details.baseCoverPremiumAfterInstallmentLoading ?? details.baseCoverPremium ?? 0,
    premiumForTTD: details.TTDPremiumAfterInstallmentLoading ?? details.premiumForTTD ?? 0,
    premiumForHE: details.HEPremiumAfterInstallmentLoading ?? details.premiumForHE ?? 0,
    premiumForEG: details.EGPremiumAfterInstallmentLoading ?? details.premiumForEG ?? 0,
  };
}

interface ProposalReply {
  data?: { Message?: string; StatusCode?: string };
  SAVEDDETAILS?: { Message?: string; StatusCode?: string };
  result?: { message?: string; statusCode?: string };
}

export interface AccidentProposal extends GProposal {
  /** Set if the request only reports that the signed form was uploaded. This field itself isn't sent. */
  reportsSignedForm?: true;
  offlineConsent?: 'Yes';
}

/**
 * Reads the reply to a request that sends a link to the customer, reports a signed form or submits the proposal. Links
 * and forms are confirmed by a status code, proposals by a message.
 */
export function readAccidentProposalReply(
  { data, result, SAVEDDETAILS: signedFormReply }: ProposalReply,
  { reportsSignedForm, sendLinktoCustomer }: AccidentProposal,
): Outcome<string> {
  const isSignedFormAccepted = signedFormReply?.StatusCode === 'S-001';
  const replyWithMessage = reportsSignedForm
    ? (signedFormReply ?? data)
    : (data ?? (isSignedFormAccepted ? undefined : signedFormReply));
  const message = replyWithMessage?.Message ?? result?.message ?? '';
  const isLinkSent = sendLinktoCustomer !== 'NO' && data?.StatusCode === 'S-001';
  const isSuccessful = reportsSignedForm ? isSignedFormAccepted : isLinkSent;
  return isSuccessful || message === APPROVAL_MESSAGE
    ? acceptedOutcome(message)
    : readProposalFailure(message, result?.statusCode);
}

/** Reads a page of search results. Some rows have "yes" in `sendLinkToCustomer`, where the app expects "Yes". */
export function readQuoteSearchReply(reply: SearchReply = {}): Outcome<QuotePage> {
  const data = reply.data?.map((row) =>
    row.sendLinkToCustomer === 'yes' ? { ...row, sendLinkToCustomer: 'Yes' } : row,
  );
  const searchOutcome = readQuotePage({ ...reply, data });
  if (!searchOutcome.ok) return searchOutcome;
  const rows = searchOutcome.value.rows.map((row) => removePlaceholders(row, ROW_PLACEHOLDERS));
  return acceptedOutcome({ ...searchOutcome.value, rows });
}

export type SavedAccidentQuote<R extends AccidentRecord> = SavedQuoteParts<R>;

const UNCHANGED_REPLY_FIELDS = [
  'autoRenewal',
  'bankinfo',
  'campaignCode',
  'campaingnCode',
  'existingInsurerData',
] as const;

const COVER_FIELDS = Object.keys(COVER_PREMIUM_FIELDS) as CoverField[];

type SavedPerson = AccidentInsured & PersonReply & Pick<AccidentProduct, CoverField>;

export interface SavedQuoteReply extends Partial<Omit<AccidentRecord, 'insuredDetails'>> {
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

/** Returns the named fields that have a value. A `sumInsured` of 0 is invalid, so it counts as missing. */
function pickPresentFields<T extends object, K extends keyof T>(
  source: T,
  fieldNames: readonly K[],
) {
  const isPresent = (name: K) => source[name] || (source[name] === 0 && name !== 'sumInsured');
  const presentFields = fieldNames.filter(isPresent).map((name) => [name, source[name]]);
  return Object.fromEntries(presentFields) as Partial<Pick<T, K>>;
}

const omitPriceAndCovers = createFieldOmitter<SavedPerson>('premiumDetails', ...COVER_FIELDS);

/**
 * Reads a saved quote. Fields that the reply omits are missing in the result, too, so that they don't overwrite the
 * record's values.
 */
export function readSavedAccidentQuote<R extends AccidentRecord>(
  reply: SavedQuoteReply,
): Outcome<SavedAccidentQuote<R>> {
  const { data, insuredDetails: people = [], proposerDetails = {}, quoteId, result } = reply;
  if (!quoteId) {
    const failureCode = result?.statusCode;
    const refusalReason = failureCode === 'E-054' ? 'hidden' : undefined;
    return refusedOutcome(data?.Message ?? result?.message, failureCode, refusalReason);
  }
  const { aadharNumber } = proposerDetails;
  const kycFlag = reply.ekycverified || reply.eKYCVerified;
  const quoteDetails = requireValue(reply.quotedata);
  const parts: Partial<AccidentRecord> = {
    quoteId,
    ...(reply.status && { quoteStatus: reply.status }),
    product: {
      ...requireValue(reply.product),
      ...pickPresentFields(people[0] ?? {}, COVER_FIELDS),
    },
    ...(people.length && {
      insuredDetails: people.map((person, index) => ({
        ...readSavedInsuredPerson(
          addEmptyTextDefaults(omitPriceAndCovers(person) as AccidentInsured, newInsuredPerson('')),
        ),
        // The first insured person is the proposer, whose occupation may be only in `proposerDetails`.
        occupation: person.occupation || (!index && proposerDetails.occupation) || undefined,
      })),
    }),
    proposerDetails: {
      ...readSavedProposer(proposerDetails),
      ...(aadharNumber !== undefined && { aadharNumber: aadharNumber.replace(/^0$/, '') }),
    },
    // In saved quotes, the separate taxes take precedence over `totalTaxValue`. In price replies, it's the other way
    // round.
    price: readPriceDetails(
      {
        ...quoteDetails,
        totalTaxValue: sumSeparateTaxes(quoteDetails) ?? quoteDetails.totalTaxValue,
      },
      people,
    ),
    ...(reply.referralStatus && { referalReason: reply.referralStatus }),
    ...readSavedQuoteFlags(reply),
    ...readExistingFlags(reply, ['offline', 'offlineConsent']),
    ...(kycFlag && { eKYCVerified: toYesNoByExactText(kycFlag) }),
    ...(reply.ckycnumber && { cKYCNumber: reply.ckycnumber }),
    ...pickPresentFields(reply, UNCHANGED_REPLY_FIELDS),
  };
  return acceptedOutcome({ agent: reply.authenticationDetails ?? {}, parts: parts as Partial<R> });
}

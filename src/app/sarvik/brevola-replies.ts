/*
 * Turns the back end's replies about prices, proposers, proposals and saved quotes into outcomes:
 * an accepted value or a refusal. Each reader compares the status with its own success code,
 * because the codes differ between requests and formats. A price reply and a saved quote both
 * yield a `premiumResponse` of the same shape, so the functions that read amounts from a record
 * work after either. An accepted reply without an indispensable value throws and doesn't become an
 * outcome.
 */
import { createNumberFields } from '../common/backend/normalize-reply';
import { acceptedOutcome, Outcome, readRefusal } from '../common/backend/outcome';
import {
  APPROVAL_MESSAGE,
  readProposalFailure,
  readSavedQuoteRefusal,
} from '../common/backend/product-replies';
import {
  FlagsReply,
  readExistingFlags,
  readQuoteFlags,
  readSavedQuoteFlags,
  toYesNoByExactText,
} from '../common/backend/quote-flags';
import { addEmptyTextDefaults, requireValue, toYesNo } from '../common/backend/reply-values';
import { AuthenticationData, QuoteFlags } from '../common/common.model';
import { SavedQuoteParts } from '../common/saved-quote/saved-quote';
import {
  BrevolaProposer,
  createBrevolaInsuredPerson,
  DevazuBrevola,
  InsuredDetail,
  QuoteDetails,
} from './brevola.model';

export const BREVOLA_NUMBER_FIELDS = createNumberFields(
  'finalPremium grossPremium igst cgst sgst utgst',
  'periodOfInsurance dailyBenefit',
);

/**
 * The amounts with the quote's id. Saved quotes are read with the id from here, whereas in a price
 * reply the id at the top level takes precedence.
 */
type QuoteReply = QuoteDetails & { quoteId?: string };

/** A price reply. The quote's flags are at the top level or in `data`. */
export interface PremiumReply extends FlagsReply {
  quoteId?: string;
  data?: FlagsReply & {
    premiumDetails?: { quoteDetails?: QuoteReply };
    inceptionDate?: string;
    expirydate?: string;
  };
  result?: { statusCode?: string; message?: string };
  /** The reply in an older format, which has no amounts. */
  PREMIUMDETAILS?: {
    STATUS?: { statusCode?: string };
    DATA?: { quoteId?: string };
    Result?: { message?: string };
  };
  code?: string;
  fieldErrors?: { message?: string }[];
}

export interface BrevolaPrice {
  quoteId: string;
  /** The complete reply, which later requests have to contain. Undefined if the reply had no amounts. */
  premiumResponse?: DevazuBrevola['premiumResponse'];
  policyStartDate?: string;
  policyEndDate?: string;
  flags: QuoteFlags;
}

/**
 * Tries the newer format first, then the older one, and treats the rest as refusals. Errors about
 * single fields take precedence over the general message: a reply with `code: 'E-2'` and the field
 * errors "One" and "Two" yields just these two messages.
 */
export function readPriceReply(reply: PremiumReply): Outcome<BrevolaPrice> {
  const { data, fieldErrors = [], PREMIUMDETAILS: replyInOlderFormat, result } = reply;
  const priceDetails = data?.premiumDetails?.quoteDetails;
  // The top level is spread last, so a flag that is in both places keeps its top-level value.
  const flags = readQuoteFlags({ ...data, ...reply });
  // The success code isn't enough. Without amounts the reply falls through to the checks below,
  // since there would be no price to show.
  if (result?.statusCode === 'S-0001' && priceDetails) {
    return acceptedOutcome({
      quoteId: requireValue(reply.quoteId ?? priceDetails.quoteId),
      premiumResponse: {
        ...reply,
        data: { ...data, premiumDetails: { quoteDetails: requireQuoteWithPremium(priceDetails) } },
      },
      policyStartDate: data.inceptionDate,
      policyEndDate: data.expirydate,
      flags,
    });
  }
  // The older format's success code has one zero fewer. Its outcome has an id and flags but
  // neither amounts nor dates, so callers have to cope with their absence.
  if (replyInOlderFormat?.STATUS?.statusCode === 'S-001') {
    return acceptedOutcome({ quoteId: requireValue(replyInOlderFormat.DATA?.quoteId), flags });
  }
  // The empty array makes `flatMap` drop errors whose message is missing or empty. If none is
  // left, the general message is used.
  const messages = fieldErrors.flatMap(({ message }) => message || []);
  return messages.length
    ? { ok: false, messages }
    : readRefusal(
        result?.message || replyInOlderFormat?.Result?.message,
        result?.statusCode ?? reply.code,
      );
}

/** Returns the quote. Throws if the price is missing, so that the reply is treated as unreadable. */
function requireQuoteWithPremium(quote: QuoteReply): QuoteDetails {
  return { ...quote, finalPremium: requireValue(quote.finalPremium) };
}

/**
 * `status` is an object here, unlike in the other replies with flags, so it is split off before
 * the flags are read.
 */
export function readProposerSaveReply({
  status,
  ...flags
}: Omit<FlagsReply, 'status'> & {
  status: { statusCode?: string; message?: string };
}): Outcome<QuoteFlags> {
  return status.statusCode === 'S-0003'
    ? acceptedOutcome(readQuoteFlags(flags))
    : readRefusal(status.message, status.statusCode);
}

/**
 * Either part can hold the result. The field names in `SAVEDDETAILS` begin with capitals.
 */
interface ProposalReply {
  data?: { statusCode?: string; message?: string };
  SAVEDDETAILS?: { StatusCode?: string; Message?: string };
}

/**
 * Accepts the proposal if either part has the success code, or if the message in `data` is exactly
 * the approval message, whatever the codes are. 'S-0001', which means success in a price reply, is
 * no success here. The accepted value is the message and can be ''.
 */
export function readProposalReply({
  data,
  SAVEDDETAILS: savedDetails,
}: ProposalReply): Outcome<string> {
  const message = data?.message || savedDetails?.Message || '';
  const isAccepted =
    [data?.statusCode, savedDetails?.StatusCode].includes('S-001') ||
    data?.message === APPROVAL_MESSAGE;
  return isAccepted
    ? acceptedOutcome(message)
    : readProposalFailure(message, savedDetails?.StatusCode ?? data?.statusCode);
}

export type SavedBrevolaQuote = SavedQuoteParts<DevazuBrevola>;

type PersonReply = InsuredDetail & { isPersonalAccident?: string };

/**
 * Includes the parameter type of `readSavedQuoteRefusal`, so that a reply without a quote can be
 * passed on to it whole.
 */
export type SavedQuoteReply = Parameters<typeof readSavedQuoteRefusal>[0] &
  FlagsReply & {
    /** Missing until the proposer's details are saved. */
    proposerDetails?: BrevolaProposer;
    insuredDetails?: PersonReply[];
    quote?: QuoteReply;
    periodOfInsurance?: number;
    inceptionDate?: string;
    expirydate?: string;
    usertype?: string;
    referalReason?: string;
    /** Some replies have `agentDetails`, others `agentdetails`. */
    agentDetails?: DevazuBrevola['agentdetails'];
    agentdetails?: DevazuBrevola['agentdetails'];
    authenticationData?: AuthenticationData;
    eKYCVerified?: string;
    cKYCNumber?: string;
    offlineConsent?: string;
    offline?: string;
  };

/**
 * Reads a saved quote into the parts of the record that it can replace. An empty list of insured
 * people still counts as present and is passed on. `quoteStatus` and `referalReason` are set even
 * if the reply omits them, so an earlier reason doesn't survive.
 */
export function readSavedBrevolaQuote(reply: SavedQuoteReply): Outcome<SavedBrevolaQuote> {
  const { insuredDetails, proposerDetails, quote } = reply;
  const agentdetails = reply.agentdetails ?? reply.agentDetails;
  if (!quote) return readSavedQuoteRefusal(reply);
  // Only the KYC check enters a permanent address, so a proposer with this address has passed the check.
  const kycFlag = proposerDetails?.permanentAddress1 ? 'Yes' : reply.eKYCVerified;
  return acceptedOutcome({
    agent: reply.authenticationData ?? {},
    parts: {
      quoteId: requireValue(quote.quoteId),
      premiumResponse: {
        data: { premiumDetails: { quoteDetails: requireQuoteWithPremium(quote) } },
      },
      quoteStatus: reply.status ?? '',
      // Fields that the reply omits are left out, so that they don't overwrite the record's values.
      ...(reply.periodOfInsurance && { periodOfInsurance: reply.periodOfInsurance }),
      ...(reply.inceptionDate && { policyStartDate: reply.inceptionDate }),
      ...(reply.expirydate && { policyEndDate: reply.expirydate }),
      ...(reply.usertype && { usertype: reply.usertype }),
      referalReason: reply.referalReason ?? '',
      ...(agentdetails && { agentdetails }),
      ...(insuredDetails && { insuredDetails: insuredDetails.map(readSavedInsuredPerson) }),
      ...(proposerDetails && { proposerDetails: moveEmailIdToEmail(proposerDetails) }),
      ...(kycFlag && { eKYCVerified: toYesNoByExactText(kycFlag) }),
      ...(reply.cKYCNumber && { cKYCNumber: reply.cKYCNumber }),
      ...readSavedQuoteFlags(reply),
      ...readExistingFlags(reply, ['isOfflinePaymentDone', 'offlineConsent', 'offline']),
    },
  });
}

/** Some saved quotes have the e-mail address in `emailId`. */
function moveEmailIdToEmail({ emailId, ...proposer }: BrevolaProposer): BrevolaProposer {
  // An empty `email` gives way to `emailId`, too. The old field is left out of the result, because
  // `toBrevolaRequest` would otherwise send it in preference to an `email` changed later.
  const email = proposer.email || emailId;
  return { ...proposer, ...(email && { email }) };
}

/** Some replies have the accident cover in `isPersonalAccident`. */
function readSavedInsuredPerson(personReply: PersonReply): InsuredDetail {
  // The answer is spread last below, so that it wins over the copied fields. If both fields are
  // missing, nothing is added for it.
  const accidentCover = personReply.isPersonalAccidentOptd ?? personReply.isPersonalAccident;
  return {
    ...addEmptyTextDefaults(personReply, createBrevolaInsuredPerson('')),
    ...(accidentCover !== undefined && { isPersonalAccidentOptd: toYesNo(accidentCover) }),
  };
}

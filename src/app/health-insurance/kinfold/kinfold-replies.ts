import { createNumberFields } from '../../common/backend/normalize-reply';
import { acceptedOutcome, Outcome, readRefusal } from '../../common/backend/outcome';
import {
  APPROVAL_MESSAGE,
  readConfirmedUploadReply,
  readProposalFailure,
  readUploadStatus,
} from '../../common/backend/product-replies';
import {
  FlagsReply,
  readDeclarationRejection,
  readQuoteFlags,
  RejectionReply,
} from '../../common/backend/quote-flags';
import { requireValue } from '../../common/backend/reply-values';
import { GProposal, QuoteFlags, UploadFileData } from '../../common/common.model';
import { formatDateFromReply } from '../../common/fields/dates';
import { ADDRESS_PROOF } from '../../common/summary/documents.rules';
import type { KinfoldModel, KinfoldQuote } from './kinfold.model';

export const KINFOLD_NUMBER_FIELDS = createNumberFields(
  'FINALPREMIUM BASEPREMIUMWITHTPASTAX CGST SGST IGST UTGST',
  'heightInFeet heightInInch height weightInKgs bmi',
  'voluntaryCoPaymentPercentage installmentTerm ifoundryHits',
);

export interface KinfoldPrice {
  quoteId: string;
  /** The prices for one, two and three years, or only the price for the chosen term. */
  prices: KinfoldQuote[];
  flags: QuoteFlags;
  /**
   * Whether the insurer has rejected the customer's declarations, and why. Only replies with a single price have this.
   */
  rejection?: ReturnType<typeof readDeclarationRejection>;
}

/** A reply with prices. The quote's flags are at the top level or, in some replies, in `DATA`. */
export interface PremiumReply extends FlagsReply {
  PREMIUMDETAILS: {
    DATA?: FlagsReply &
      RejectionReply & { QUOTEDETAILS?: KinfoldQuote[]; QUOTEDETAIL?: KinfoldQuote };
    Result?: { message?: string; statusCode?: string };
  };
}

function getTermPrices({ PREMIUMDETAILS: { DATA } }: PremiumReply): readonly KinfoldQuote[] {
  if (DATA?.QUOTEDETAILS?.length) return DATA.QUOTEDETAILS.slice(0, 3);
  return DATA?.QUOTEDETAIL ? [DATA.QUOTEDETAIL] : [];
}

export function hasTermPrices(reply: PremiumReply): boolean {
  return getTermPrices(reply).length > 0;
}

/** Reads the prices of all terms. At least one term must have a price, but not necessarily the chosen one. */
export function readPrices(reply: PremiumReply): Outcome<KinfoldPrice> {
  const { DATA, Result } = reply.PREMIUMDETAILS;
  const termPrices = getTermPrices(reply);
  if (!termPrices.length) return readRefusal(Result?.message, Result?.statusCode);
  const quoteId = requireValue(termPrices.find((termPrice) => termPrice.QUOTE_ID)?.QUOTE_ID);
  const prices = termPrices.map((termPrice) =>
    withFormattedStartDate({ ...termPrice, QUOTE_ID: termPrice.QUOTE_ID || quoteId }),
  );
  requireValue(prices.find((price) => price.FINALPREMIUM));
  return acceptedOutcome({
    quoteId,
    prices,
    flags: readQuoteFlags({ ...DATA, ...reply }),
    ...(DATA?.QUOTEDETAIL && { rejection: readDeclarationRejection(DATA) }),
  });
}

/** Reads the prices of all terms. Throws if the chosen term has none, because the sale continues with this price. */
export function readPricesRequiringChosenTerm(
  reply: PremiumReply,
  record?: Pick<KinfoldModel, 'product'>,
): Outcome<KinfoldPrice> {
  const outcome = readPrices(reply);
  if (!outcome.ok) return outcome;
  const { prices } = outcome.value;
  const chosenIndex = Number(record?.product.periodOfInsurance || 1) - 1;
  requireValue((prices[chosenIndex] ?? prices[0]).FINALPREMIUM);
  return outcome;
}

export function readTermPrice(termPrice: KinfoldQuote): KinfoldQuote {
  requireValue(termPrice.QUOTE_ID);
  requireValue(termPrice.FINALPREMIUM);
  return withFormattedStartDate(termPrice);
}

function withFormattedStartDate(termPrice: KinfoldQuote): KinfoldQuote {
  return { ...termPrice, POLICYSTARTDATE: formatDateFromReply(termPrice.POLICYSTARTDATE) };
}

export interface SavedReply {
  SAVEDDETAILS: FlagsReply & { STATUS: { Message: string } };
}

function readOutcomeFromMessage({ Message }: { Message: string }, successMessage: string): Outcome {
  return Message === successMessage ? acceptedOutcome(undefined) : readRefusal(Message);
}

export function readProposerSaveReply({
  SAVEDDETAILS: savedDetails,
}: SavedReply): Outcome<QuoteFlags> {
  const outcome = readOutcomeFromMessage(
    savedDetails.STATUS,
    'Propser Details Saved Successfully.',
  );
  return outcome.ok ? acceptedOutcome(readQuoteFlags(savedDetails)) : outcome;
}

export function readSavePeopleReply({ SAVEDDETAILS: { STATUS } }: SavedReply): Outcome {
  return readOutcomeFromMessage(STATUS, 'Insured details Saved Successfully');
}

/**
 * Reads the reply to an upload. For an address proof, the reply must contain the text that confirms the upload. For
 * other documents, this text is unknown, so it isn't checked.
 */
export function readKinfoldUploadReply(
  reply: Parameters<typeof readUploadStatus>[0],
  upload: UploadFileData,
): Outcome<string> {
  const readReply = upload.fileType === ADDRESS_PROOF ? readConfirmedUploadReply : readUploadStatus;
  return readReply(reply, upload);
}

interface ProposalResult {
  StatusCode?: string;
  Message?: string;
}

interface ProposalReply {
  SAVEDDETAILS: ProposalResult & { SAVEDDETAILS?: ProposalResult };
}

/**
 * Reads the reply to a proposal. The message of a refusal can be in the inner or the outer `SAVEDDETAILS`. A request
 * for a link or an offline payment has succeeded only if the message says so, whatever the status code is.
 */
export function readKinfoldProposalReply(
  reply: ProposalReply,
  { offline, sendLinktoCustomer }: Pick<GProposal, 'offline' | 'sendLinktoCustomer'>,
): Outcome<string> {
  const needsApprovalMessage = sendLinktoCustomer === 'Yes' || offline === 'Yes';
  const { SAVEDDETAILS: innerResult, ...outerResult } = reply.SAVEDDETAILS;
  const message = innerResult?.Message || outerResult.Message;
  return innerResult?.Message === APPROVAL_MESSAGE ||
    (!needsApprovalMessage && innerResult?.StatusCode === 'S-001')
    ? acceptedOutcome(message ?? '')
    : readProposalFailure(message, innerResult?.StatusCode ?? outerResult.StatusCode);
}

/**
 * Reads the reply to a request that sends the customer a link from the list of quotes. The link was sent if the status
 * code says so, whatever the message is.
 */
export function readQuoteLinkReply(reply: ProposalReply): Outcome<string> {
  return readKinfoldProposalReply(reply, {});
}

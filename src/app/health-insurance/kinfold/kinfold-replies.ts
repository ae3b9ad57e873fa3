import { numberFields } from '../../common/backend/normalize-reply';
import { accepted, Outcome, readRefusal } from '../../common/backend/outcome';
import {
  APPROVAL_MESSAGE,
  readConfirmedUpload,
  readProposalRefusal,
  readUpload,
} from '../../common/backend/product-replies';
import {
  FlagsReply,
  readQuoteFlags,
  readRejection,
  RejectionReply,
} from '../../common/backend/quote-flags';
import { requireValue } from '../../common/backend/reply-values';
import { GProposal, QuoteFlags, UploadFileData } from '../../common/common.model';
import { formatReplyDate } from '../../common/fields/dates';
import { ADDRESS_PROOF } from '../../common/summary/documents.rules';
import type { KinfoldModel, KinfoldQuote } from './kinfold.model';

export const KINFOLD_NUMBERS = numberFields(
  'FINALPREMIUM BASEPREMIUMWITHTPASTAX CGST SGST IGST UTGST',
  'heightInFeet heightInInch height weightInKgs bmi',
  'voluntaryCoPaymentPercentage installmentTerm ifoundryHits',
);

export interface KinfoldPrice {
  quoteId: string;
  /** For one, two and three years, or only for the chosen term. */
  prices: KinfoldQuote[];
  flags: QuoteFlags;
  /** Told along with a price for the chosen term only. */
  rejection?: ReturnType<typeof readRejection>;
}

/** Some replies tell their flags beside the price. */
export interface PremiumReply extends FlagsReply {
  PREMIUMDETAILS: {
    DATA?: FlagsReply &
      RejectionReply & { QUOTEDETAILS?: KinfoldQuote[]; QUOTEDETAIL?: KinfoldQuote };
    Result?: { message?: string; statusCode?: string };
  };
}

function termPricesIn({ PREMIUMDETAILS: { DATA } }: PremiumReply): readonly KinfoldQuote[] {
  if (DATA?.QUOTEDETAILS?.length) return DATA.QUOTEDETAILS.slice(0, 3);
  return DATA?.QUOTEDETAIL ? [DATA.QUOTEDETAIL] : [];
}

export function hasPrice(reply: PremiumReply): boolean {
  return termPricesIn(reply).length > 0;
}

/** A term may have no price, also the chosen one, and only the first one a number. */
export function readPrices(reply: PremiumReply): Outcome<KinfoldPrice> {
  const { DATA, Result } = reply.PREMIUMDETAILS;
  const termPrices = termPricesIn(reply);
  if (!termPrices.length) return readRefusal(Result?.message, Result?.statusCode);
  const quoteId = requireValue(termPrices.find((termPrice) => termPrice.QUOTE_ID)?.QUOTE_ID);
  const prices = termPrices.map((termPrice) =>
    withFormattedStartDate({ ...termPrice, QUOTE_ID: termPrice.QUOTE_ID || quoteId }),
  );
  requireValue(prices.find((price) => price.FINALPREMIUM));
  return accepted({
    quoteId,
    prices,
    flags: readQuoteFlags({ ...DATA, ...reply }),
    ...(DATA?.QUOTEDETAIL && { rejection: readRejection(DATA) }),
  });
}

/** The quote goes on with it, so the chosen term needs its price. */
export function readPriceOfChosenTerm(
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

/** A quote without its price can't be read. */
export function readTermPrice(termPrice: KinfoldQuote): KinfoldQuote {
  requireValue(termPrice.QUOTE_ID);
  requireValue(termPrice.FINALPREMIUM);
  return withFormattedStartDate(termPrice);
}

function withFormattedStartDate(termPrice: KinfoldQuote): KinfoldQuote {
  return { ...termPrice, POLICYSTARTDATE: formatReplyDate(termPrice.POLICYSTARTDATE) };
}

export interface SavedReply {
  SAVEDDETAILS: FlagsReply & { STATUS: { Message: string } };
}

/** A save is accepted by its whole text. */
function readSaveResult({ Message }: { Message: string }, successMessage: string): Outcome {
  return Message === successMessage ? accepted(undefined) : readRefusal(Message);
}

export function readSaveProposerReply({
  SAVEDDETAILS: savedDetails,
}: SavedReply): Outcome<QuoteFlags> {
  const outcome = readSaveResult(savedDetails.STATUS, 'Propser Details Saved Successfully.');
  return outcome.ok ? accepted(readQuoteFlags(savedDetails)) : outcome;
}

export function readSavePeopleReply({ SAVEDDETAILS: { STATUS } }: SavedReply): Outcome {
  return readSaveResult(STATUS, 'Insured details Saved Successfully');
}

/** Only a proof of address is confirmed in words that we know. */
export function readKinfoldUpload(
  reply: Parameters<typeof readUpload>[0],
  upload: UploadFileData,
): Outcome<string> {
  const readReply = upload.fileType === ADDRESS_PROOF ? readConfirmedUpload : readUpload;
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
 * The answer to a proposal lies within itself; a refusal's words may be in either place. Whether the customer gets a link, or is
 * asked to agree to an offline payment, only the words tell.
 */
export function readKinfoldProposalReply(
  reply: ProposalReply,
  { offline, sendLinktoCustomer }: Pick<GProposal, 'offline' | 'sendLinktoCustomer'>,
): Outcome<string> {
  const requestsLink = sendLinktoCustomer === 'Yes' || offline === 'Yes';
  const { SAVEDDETAILS: innerResult, ...outerResult } = reply.SAVEDDETAILS;
  const message = innerResult?.Message || outerResult.Message;
  return innerResult?.Message === APPROVAL_MESSAGE ||
    (!requestsLink && innerResult?.StatusCode === 'S-001')
    ? accepted(message ?? '')
    : readProposalRefusal(message, innerResult?.StatusCode ?? outerResult.StatusCode);
}

/** To a link from the list of quotes, the code says yes, too. */
export function readLinkReply(reply: ProposalReply): Outcome<string> {
  return readKinfoldProposalReply(reply, {});
}

import { numberFields } from '../../common/backend/normalize-reply';
import { accepted, Outcome, readRefusal } from '../../common/backend/outcome';
import {
  APPROVAL_MESSAGE,
  readConfirmedUpload,
  readUpload,
  refusedProposal,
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
    withStartDate({ ...termPrice, QUOTE_ID: termPrice.QUOTE_ID || quoteId }),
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
export function readPrice(
  reply: PremiumReply,
  record?: Pick<KinfoldModel, 'product'>,
): Outcome<KinfoldPrice> {
  const price = readPrices(reply);
  if (!price.ok) return price;
  const { prices } = price.value;
  const chosen = Number(record?.product.periodOfInsurance || 1) - 1;
  requireValue((prices[chosen] ?? prices[0]).FINALPREMIUM);
  return price;
}

/** A quote without its price can't be read. */
export function readTermPrice(termPrice: KinfoldQuote): KinfoldQuote {
  requireValue(termPrice.QUOTE_ID);
  requireValue(termPrice.FINALPREMIUM);
  return withStartDate(termPrice);
}

function withStartDate(termPrice: KinfoldQuote): KinfoldQuote {
  return { ...termPrice, POLICYSTARTDATE: formatReplyDate(termPrice.POLICYSTARTDATE) };
}

export interface SavedReply {
  SAVEDDETAILS: FlagsReply & { STATUS: { Message: string } };
}

/** A save is accepted by its whole text. */
function readSaveResult({ Message }: { Message: string }, successMessage: string): Outcome {
  return Message === successMessage ? accepted(undefined) : readRefusal(Message);
}

export function readSavedProposer({ SAVEDDETAILS: saved }: SavedReply): Outcome<QuoteFlags> {
  const outcome = readSaveResult(saved.STATUS, 'Propser Details Saved Successfully.');
  return outcome.ok ? accepted(readQuoteFlags(saved)) : outcome;
}

export function readSavedPeople({ SAVEDDETAILS: { STATUS } }: SavedReply): Outcome {
  return readSaveResult(STATUS, 'Insured details Saved Successfully');
}

/** Only a proof of address is confirmed in words that we know. */
export function readKinfoldUpload(
  reply: Parameters<typeof readUpload>[0],
  upload: UploadFileData,
): Outcome<string> {
  const read = upload.fileType === ADDRESS_PROOF ? readConfirmedUpload : readUpload;
  return read(reply, upload);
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
export function readKinfoldProposal(
  reply: ProposalReply,
  { offline, sendLinktoCustomer }: Pick<GProposal, 'offline' | 'sendLinktoCustomer'>,
): Outcome<string> {
  const isLink = sendLinktoCustomer === 'Yes' || offline === 'Yes';
  const { SAVEDDETAILS: inner, ...outer } = reply.SAVEDDETAILS;
  const message = inner?.Message || outer.Message;
  return inner?.Message === APPROVAL_MESSAGE || (!isLink && inner?.StatusCode === 'S-001')
    ? accepted(message ?? '')
    : refusedProposal(message, inner?.StatusCode ?? outer.StatusCode);
}

/** To a link from the list of quotes, the code says yes, too. */
export function readListedLink(reply: ProposalReply): Outcome<string> {
  return readKinfoldProposal(reply, {});
}

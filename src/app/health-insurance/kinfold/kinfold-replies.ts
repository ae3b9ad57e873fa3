import { accepted, Outcome, refusalIn } from '../../common/backend/outcome';
import {
  APPROVAL,
  readConfirmedUpload,
  readUpload,
  refusedProposal,
} from '../../common/backend/product-replies';
import { flagsIn, FlagsReply, rejectionIn, RejectionReply } from '../../common/backend/quote-flags';
import { named } from '../../common/backend/reply-form';
import { needed } from '../../common/backend/reply-values';
import { GProposal, QuoteFlags, UploadFileData } from '../../common/common.model';
import { dayIn } from '../../common/fields/dates';
import { ADDRESS_PROOF } from '../../common/summary/documents.rules';
import type { KinfoldModel, KinfoldQuote } from './kinfold.model';

export const KINFOLD_NUMBERS = named(
  'FINALPREMIUM BASEPREMIUMWITHTPASTAX CGST SGST IGST UTGST',
  'heightInFeet heightInInch height weightInKgs bmi',
  'voluntaryCoPaymentPercentage installmentTerm ifoundryHits',
);

export interface KinfoldPrice {
  quoteId: string;
  /** For one, two and three years, or only for the chosen term. */
  quotes: KinfoldQuote[];
  flags: QuoteFlags;
  /** Told along with a price for the chosen term only. */
  rejection?: ReturnType<typeof rejectionIn>;
}

/** Some replies tell their flags beside the price. */
export interface PremiumReply extends FlagsReply {
  PREMIUMDETAILS: {
    DATA?: FlagsReply &
      RejectionReply & { QUOTEDETAILS?: KinfoldQuote[]; QUOTEDETAIL?: KinfoldQuote };
    Result?: { message?: string; statusCode?: string };
  };
}

function linesIn({ PREMIUMDETAILS: { DATA } }: PremiumReply): readonly KinfoldQuote[] {
  if (DATA?.QUOTEDETAILS?.length) return DATA.QUOTEDETAILS.slice(0, 3);
  return DATA?.QUOTEDETAIL ? [DATA.QUOTEDETAIL] : [];
}

export function hasPrice(reply: PremiumReply): boolean {
  return linesIn(reply).length > 0;
}

/** A term may have no price, also the chosen one, and only the first one a number. */
export function readPrices(reply: PremiumReply): Outcome<KinfoldPrice> {
  const { DATA, Result } = reply.PREMIUMDETAILS;
  const lines = linesIn(reply);
  if (!lines.length) return refusalIn(Result?.message, Result?.statusCode);
  const quoteId = needed(lines.find((line) => line.QUOTE_ID)?.QUOTE_ID);
  const quotes = lines.map((line) => datedLine({ ...line, QUOTE_ID: line.QUOTE_ID || quoteId }));
  needed(quotes.find((quote) => quote.FINALPREMIUM));
  return accepted({
    quoteId,
    quotes,
    flags: flagsIn({ ...DATA, ...reply }),
    ...(DATA?.QUOTEDETAIL && { rejection: rejectionIn(DATA) }),
  });
}

/** The quote goes on with it, so the chosen term needs its price. */
export function readPrice(
  reply: PremiumReply,
  record?: Pick<KinfoldModel, 'product'>,
): Outcome<KinfoldPrice> {
  const price = readPrices(reply);
  if (!price.ok) return price;
  const { quotes } = price.value;
  const chosen = Number(record?.product.periodOfInsurance || 1) - 1;
  needed((quotes[chosen] ?? quotes[0]).FINALPREMIUM);
  return price;
}

/** A quote without its price can't be read. */
export function readLine(line: KinfoldQuote): KinfoldQuote {
  needed(line.QUOTE_ID);
  needed(line.FINALPREMIUM);
  return datedLine(line);
}

function datedLine(line: KinfoldQuote): KinfoldQuote {
  return { ...line, POLICYSTARTDATE: dayIn(line.POLICYSTARTDATE) };
}

export interface SavedReply {
  SAVEDDETAILS: FlagsReply & { STATUS: { Message: string } };
}

/** A save is accepted by its whole text. */
function readSaved({ Message }: { Message: string }, yes: string): Outcome {
  return Message === yes ? accepted(undefined) : refusalIn(Message);
}

export function readSavedProposer({ SAVEDDETAILS: saved }: SavedReply): Outcome<QuoteFlags> {
  const outcome = readSaved(saved.STATUS, 'Propser Details Saved Successfully.');
  return outcome.ok ? accepted(flagsIn(saved)) : outcome;
}

export function readSavedPeople({ SAVEDDETAILS: { STATUS } }: SavedReply): Outcome {
  return readSaved(STATUS, 'Insured details Saved Successfully');
}

/** Only a proof of address is confirmed in words that we know. */
export function readKinfoldUpload(
  reply: Parameters<typeof readUpload>[0],
  upload: UploadFileData,
): Outcome<string> {
  const read = upload.fileType === ADDRESS_PROOF ? readConfirmedUpload : readUpload;
  return read(reply, upload);
}

interface Answer {
  StatusCode?: string;
  Message?: string;
}

interface ProposalReply {
  SAVEDDETAILS: Answer & { SAVEDDETAILS?: Answer };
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
  return inner?.Message === APPROVAL || (!isLink && inner?.StatusCode === 'S-001')
    ? accepted(message ?? '')
    : refusedProposal(message, inner?.StatusCode ?? outer.StatusCode);
}

/** To a link from the list of quotes, the code says yes, too. */
export function readListedLink(reply: ProposalReply): Outcome<string> {
  return readKinfoldProposal(reply, {});
}

import {
  PolicyExpiry,
  QuoteFlags,
  QuotePage,
  QuoteRow,
  StoredDocument,
  UploadFileData,
  YesNo,
} from '../common.model';
import { createNumberFields } from './normalize-reply';
import {
  acceptedOutcome,
  NO_REPLY,
  Outcome,
  readRefusal,
  refusedOutcome,
  unreadableReplyOutcome,
} from './outcome';
import { FlagsReply } from './quote-flags';
import { isYes, ReplyFlag, requireValue } from './reply-values';

/** Functions that read replies whose format is the same in most back ends. */

export interface ProposalReply {
  SAVEDDETAILS: { StatusCode?: string; Message?: string };
}

/** Reads the reply to a proposal. Only the code "S-001" means success. The similar "S-0001" is a refusal. */
export function readProposalReply({ SAVEDDETAILS: result }: ProposalReply): Outcome<string> {
  return result.StatusCode === 'S-001'
    ? acceptedOutcome(result.Message ?? '')
    : readProposalFailure(result.Message, result.StatusCode);
}

export const APPROVAL_MESSAGE = 'Quote Approved,Proceed Buy Policy';

/**
 * Reads a reply that lacks the code for an accepted proposal. If its message still says that the proposal is approved,
 * the outcome is unclear, not a refusal.
 */
export function readProposalFailure(message?: string, code?: string): Outcome<never> {
  if (message === APPROVAL_MESSAGE) return unreadableReplyOutcome('the proposal');
  return code === 'E-054'
    ? refusedOutcome('This was not sent because the insurer has no data for this quote')
    : readRefusal(message, code);
}

const QUOTE_CLOSED_TEXT = 'Unable to process data, please try after some time';

export function readSavedQuoteRefusal({
  data,
  errorMessage,
  result,
}: {
  data?: { Message?: string };
  errorMessage?: string;
  result?: { statusCode?: string };
}): Outcome<never> {
  const code = result?.statusCode;
  if (errorMessage || code === 'E-054')
    return refusedOutcome(errorMessage || QUOTE_CLOSED_TEXT, '', 'hidden');
  return readRefusal(data?.Message, code);
}

type RowReply = FlagsReply &
  Partial<
    Record<
      Exclude<keyof QuoteRow, keyof QuoteFlags | 'issued'> | 'businessStatus' | 'vivodStatus',
      string
    >
  >;

export const PAGE_COUNTS = createNumberFields('availablePages totalAvailableRecords');

export interface SearchReply {
  data?: RowReply[];
  availablePages?: number;
  totalAvailableRecords?: number;
  QuoteDetailsForAgent?: { statusCode?: string; message?: string };
}

/** The reply may be empty if the search finds nothing. */
export function readQuotePage(reply: SearchReply = {}): Outcome<QuotePage> {
  const { data, availablePages: pages, totalAvailableRecords: total } = reply;
  if (data) return acceptedOutcome({ rows: data.flatMap(readQuoteRow), pages, total });
  const { statusCode, message } = reply.QuoteDetailsForAgent ?? {};
  return [undefined, 'E-054'].includes(statusCode ?? message)
    ? acceptedOutcome({ rows: [], pages: 0, total: 0 })
    : readRefusal(message, statusCode);
}

/**
 * Reads one row of the search results. A quote without a number is left out, because it can't be opened. A flag is
 * "Yes" only if the reply has exactly "Yes", not "Y" or `true`.
 */
function readQuoteRow({ businessStatus, quoteId, vivodStatus, ...row }: RowReply): QuoteRow | [] {
  if (!quoteId) return [];
  const toExactYesNo = (value?: ReplyFlag): YesNo => (value === 'Yes' ? 'Yes' : 'No');
  return {
    quoteId,
    isPaymentDone: row.status === 'B' ? 'Yes' : toExactYesNo(row.isPaymentDone),
    sendLinkToCustomer: toExactYesNo(row.sendLinkToCustomer),
    declarations: toExactYesNo(row.declarations),
    documentUpload: toExactYesNo(row.documentUpload),
    quoteCreatedOn: row.quoteCreatedOn ?? '',
    proposerName: (row.proposerName ?? '').replace(/ \.$/, ''), // placeholder for a missing last name
    proposerEmailId: row.proposerEmailId ?? '',
    proposerMobileNo: row.proposerMobileNo ?? '',
    status: row.status ?? '',
    policyCode: row.policyCode ?? '',
    expiryDate: row.expiryDate ?? '',
    issued: businessStatus === 'final' || vivodStatus === 'final',
  };
}

type UploadReply = { status?: string } | undefined;

/**
 * Reads the reply to an upload of a document or of the declarations. The reply may be empty only if no document was
 * sent.
 */
export function readUploadStatus(
  reply: UploadReply,
  { fileData }: UploadFileData,
): Outcome<string> {
  return acceptedOutcome((fileData && requireValue(reply).status) || '');
}

/**
 * Reads the reply to an upload from back ends that confirm a document with a fixed text. Any other text is a refusal.
 */
export function readConfirmedUploadReply(
  reply: UploadReply,
  upload: UploadFileData,
): Outcome<string> {
  const outcome = readUploadStatus(reply, upload);
  const isConfirmed = !upload.fileData || reply!.status === 'Details Uploaded Successfully';
  return isConfirmed ? outcome : readRefusal(reply!.status);
}

/** Leaves out documents without a type. Some replies omit the list if there are no documents. */
export function readDocumentList({
  documents = [],
}: { documents?: readonly Partial<StoredDocument>[] } = {}): Outcome<readonly StoredDocument[]> {
  const documentsWithDefaults = documents.map((storedDocument) => ({
    documentId: '',
    documentName: '',
    fileType: '',
    ...storedDocument,
  }));
  return acceptedOutcome(documentsWithDefaults.filter(({ fileType }) => fileType));
}

export function readDocumentContent(reply: {
  document?: string;
  errMsg?: string;
}): Outcome<string> {
  return reply.errMsg
    ? refusedOutcome(reply.errMsg)
    : acceptedOutcome(requireValue(reply.document));
}

interface PaymentReply {
  statusCode?: string;
  message?: string;
  data?: { isPaymentSuccess?: ReplyFlag };
}

/**
 * Creates a function that reads the reply to an offline payment. The outcome's value says whether the premium counts as
 * paid now. `isPaidByDefault` is the default for replies that don't say.
 */
export function createOfflinePaymentReader({
  successCode = 'S-0005',
  refusalCode = 'E-0002',
  isPaid: isPaidByDefault = true,
} = {}) {
  return ({ data, message, statusCode }: PaymentReply): Outcome<boolean> => {
    if (statusCode === successCode)
      return acceptedOutcome(isYes(data?.isPaymentSuccess ?? isPaidByDefault));
    return statusCode === refusalCode
      ? refusedOutcome(message)
      : unreadableReplyOutcome('the payment');
  };
}

/**
 * Reads the reply to a debit by the bank. The debit has succeeded or failed only if both the code and the status say
 * so. Otherwise, it may still be pending.
 */
export function readBankPaymentReply(reply: { errorCode?: string; status?: string }): Outcome {
  const { errorCode, status } = reply;
  if (errorCode === 'S00015' && status === 'Transaction Successful')
    return acceptedOutcome(undefined);
  const hasFailed = errorCode === 'E00015' && status === 'Transaction Failed';
  return hasFailed ? refusedOutcome('Something went wrong') : NO_REPLY;
}

/** The reply may be empty if the policy is unknown. */
export function readPolicyExpiry(reply?: PolicyExpiry): Outcome<PolicyExpiry> {
  return reply?.expiryDate ? acceptedOutcome(reply) : refusedOutcome('', '', 'unknown-policy');
}

/** The reply is empty if the proposal is sent by e-mail. */
export function readProposalDocument({ file = '' }: { file?: string } = {}): Outcome<string> {
  return acceptedOutcome(file);
}

/**
 * How the customer has agreed to the proposal: with a one-time code ('verified'), only with the declarations
 * ('declared'), or not yet ('none'). 'untold' if the reply doesn't say.
 */
export type Consent = 'verified' | 'declared' | 'none' | 'untold';

const CONSENT_BY_CODE: Partial<Record<string, Consent>> = {
  'S-0003': 'verified',
  'S-0005': 'declared',
};

/** An unknown code counts as no consent. Some services return `statusCode` instead of `StatusCode`. */
export function readConsent(reply?: {
  OTPRESULT?: { STATUS?: { StatusCode?: string; statusCode?: string } };
}): Outcome<Consent> {
  const { StatusCode, statusCode } = reply?.OTPRESULT?.STATUS ?? {};
  const code = StatusCode ?? statusCode;
  return acceptedOutcome(code ? (CONSENT_BY_CODE[code] ?? 'none') : 'untold');
}

import {
  PolicyExpiry,
  QuoteFlags,
  QuotePage,
  QuoteRow,
  StoredDocument,
  UploadFileData,
  YesNo,
} from '../common.model';
import { numberFields } from './normalize-reply';
import { accepted, NO_REPLY, Outcome, readRefusal, refused, unreadableReply } from './outcome';
import { FlagsReply } from './quote-flags';
import { isYes, ReplyFlag, requireValue } from './reply-values';

/** Replies that are alike in the back ends of most products. Where none at all is an answer, a reader has a default. */

export interface ProposalReply {
  SAVEDDETAILS: { StatusCode?: string; Message?: string };
}

/** "S-001" has three digits here; "S-0001" is no success. */
export function readProposal({ SAVEDDETAILS: result }: ProposalReply): Outcome<string> {
  return result.StatusCode === 'S-001'
    ? accepted(result.Message ?? '')
    : readProposalRefusal(result.Message, result.StatusCode);
}

/** In these words most back ends approve a proposal. */
export const APPROVAL_MESSAGE = 'Quote Approved,Proceed Buy Policy';

/** Of a proposal or a customer's link, which is asked for in the same way. An approval without its code is no refusal. */
export function readProposalRefusal(message?: string, code?: string): Outcome<never> {
  if (message === APPROVAL_MESSAGE) return unreadableReply('the proposal');
  return code === 'E-054'
    ? refused('This was not sent because the insurer has no data for this quote')
    : readRefusal(message, code);
}

const QUOTE_CLOSED_TEXT = 'Unable to process data, please try after some time';

/** Of a saved quote. Reason 'hidden': there is nothing that could be shown. */
export function readQuoteRefusal({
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
    return refused(errorMessage || QUOTE_CLOSED_TEXT, '', 'hidden');
  return readRefusal(data?.Message, code);
}

type RowReply = FlagsReply &
  Partial<
    Record<
      Exclude<keyof QuoteRow, keyof QuoteFlags | 'issued'> | 'businessStatus' | 'vivodStatus',
      string
    >
  >;

/** How many there are of the quotes that a search finds. */
export const PAGE_COUNTS = numberFields('availablePages totalAvailableRecords');

export interface SearchReply {
  data?: RowReply[];
  availablePages?: number;
  totalAvailableRecords?: number;
  QuoteDetailsForAgent?: { statusCode?: string; message?: string };
}

/** A search may find nothing without a word. */
export function readQuotePage(reply: SearchReply = {}): Outcome<QuotePage> {
  const { data, availablePages: pages, totalAvailableRecords: total } = reply;
  if (data) return accepted({ rows: data.flatMap(readQuoteRow), pages, total });
  const { statusCode, message } = reply.QuoteDetailsForAgent ?? {};
  return [undefined, 'E-054'].includes(statusCode ?? message)
    ? accepted({ rows: [], pages: 0, total: 0 })
    : readRefusal(message, statusCode);
}

/** One without a number can't be opened, and hides no other. Only a whole "Yes" is one here: not "Y", nor `true`. */
function readQuoteRow({ businessStatus, quoteId, vivodStatus, ...row }: RowReply): QuoteRow | [] {
  if (!quoteId) return [];
  const toFlag = (value?: ReplyFlag): YesNo => (value === 'Yes' ? 'Yes' : 'No');
  return {
    quoteId,
    isPaymentDone: row.status === 'B' ? 'Yes' : toFlag(row.isPaymentDone),
    sendLinkToCustomer: toFlag(row.sendLinkToCustomer),
    declarations: toFlag(row.declarations),
    documentUpload: toFlag(row.documentUpload),
    quoteCreatedOn: row.quoteCreatedOn ?? '',
    proposerName: (row.proposerName ?? '').replace(/ \.$/, ''), // saved for people without a last name
    proposerEmailId: row.proposerEmailId ?? '',
    proposerMobileNo: row.proposerMobileNo ?? '',
    status: row.status ?? '',
    policyCode: row.policyCode ?? '',
    expiryDate: row.expiryDate ?? '',
    issued: businessStatus === 'final' || vivodStatus === 'final',
  };
}

type UploadReply = { status?: string } | undefined;

/** Whatever is said about a document, it was taken. What is said about declarations alone tells nothing. */
export function readUpload(reply: UploadReply, { fileData }: UploadFileData): Outcome<string> {
  return accepted((fileData && requireValue(reply).status) || '');
}

/** For back ends that confirm a document, and refuse others in their own words. */
export function readConfirmedUpload(reply: UploadReply, upload: UploadFileData): Outcome<string> {
  const outcome = readUpload(reply, upload);
  const isConfirmed = !upload.fileData || reply!.status === 'Details Uploaded Successfully';
  return isConfirmed ? outcome : readRefusal(reply!.status);
}

/**
 * Back ends have more to say when there are none. That is no refusal. Some tell only of which type a document is;
 * without that, nobody knows what it is.
 */
export function readDocuments({
  documents = [],
}: { documents?: readonly Partial<StoredDocument>[] } = {}): Outcome<readonly StoredDocument[]> {
  const completeDocuments = documents.map((file) => ({
    documentId: '',
    documentName: '',
    fileType: '',
    ...file,
  }));
  return accepted(completeDocuments.filter(({ fileType }) => fileType));
}

export function readDocument(reply: { document?: string; errMsg?: string }): Outcome<string> {
  return reply.errMsg ? refused(reply.errMsg) : accepted(requireValue(reply.document));
}

interface PaymentReply {
  statusCode?: string;
  message?: string;
  data?: { isPaymentSuccess?: ReplyFlag };
}

/**
 * For a payment offline, by the codes for yes and no: with any other it may be recorded, too. The value: whether the
 * premium counts as paid now. `isPaid`: whether what is recorded does, where the reply doesn't tell.
 */
export function createPaymentReader({
  successCode = 'S-0005',
  refusalCode = 'E-0002',
  isPaid = true,
} = {}) {
  return ({ data, message, statusCode }: PaymentReply): Outcome<boolean> => {
    if (statusCode === successCode) return accepted(isYes(data?.isPaymentSuccess ?? isPaid));
    return statusCode === refusalCode ? refused(message) : unreadableReply('the payment');
  };
}

/** Code and status count together: a debit may still be under way, with either code. */
export function readBankPayment(reply: { errorCode?: string; status?: string }): Outcome {
  const { errorCode, status } = reply;
  if (errorCode === 'S00015' && status === 'Transaction Successful') return accepted(undefined);
  const hasFailed = errorCode === 'E00015' && status === 'Transaction Failed';
  return hasFailed ? refused('Something went wrong') : NO_REPLY;
}

/** Of a policy that nobody knows, the reply may be empty. */
export function readExpiry(reply?: PolicyExpiry): Outcome<PolicyExpiry> {
  return reply?.expiryDate ? accepted(reply) : refused('', '', 'unknown-policy');
}

/** The reply to a request by mail is empty. */
export function readProposalDocument({ file = '' }: { file?: string } = {}): Outcome<string> {
  return accepted(file);
}

/** How far a customer has consented: by one-time password, by the declarations alone, or not yet. */
export type Consent = 'verified' | 'declared' | 'none' | 'untold';

const CONSENTS: Partial<Record<string, Consent>> = { 'S-0003': 'verified', 'S-0005': 'declared' };

/** Any other code tells of none. Some services spell its name with a small letter. */
export function readConsent(reply?: {
  OTPRESULT?: { STATUS?: { StatusCode?: string; statusCode?: string } };
}): Outcome<Consent> {
  const { StatusCode, statusCode } = reply?.OTPRESULT?.STATUS ?? {};
  const code = StatusCode ?? statusCode;
  return accepted(code ? (CONSENTS[code] ?? 'none') : 'untold');
}

import { PolicyExpiry, QuoteFlags, QuotePage, QuoteRow, StoredDocument } from '../common.model';
import { accepted, NO_ANSWER, Outcome, refused } from './outcome';
import {
  FLAGS,
  flagsIn,
  FlagsReply,
  listIn,
  needed,
  numberIn,
  refusalIn,
  textIn,
} from './reply-values';

/** Replies that are alike in the back ends of most products. */

export interface ProposalReply {
  SAVEDDETAILS: { StatusCode?: string; Message?: string };
}

/** "S-001" has three digits here; "S-0001" is no success. */
export function readProposal({ SAVEDDETAILS: saved }: ProposalReply): Outcome<string> {
  return saved.StatusCode === 'S-001'
    ? accepted(saved.Message ?? '')
    : refusedProposal(saved.Message, saved.StatusCode);
}

/** Of a proposal or a customer's link, which is asked for in the same way. */
export function refusedProposal(message?: string, code?: string): Outcome<never> {
  return code === 'E-054'
    ? refused('This was not sent: the insurer finds no data for the quote')
    : refusalIn(message, code);
}

const CLOSED = 'Unable to process data, please try after sometime';

/** Of a saved quote. Reason 'hidden': there is nothing that could be shown. */
export function refusedQuote({
  data,
  errorMessage,
  result,
}: {
  data?: { Message?: string };
  errorMessage?: string;
  result?: { statusCode?: string };
}): Outcome<never> {
  const code = result?.statusCode;
  if (errorMessage || code === 'E-054') return refused(errorMessage || CLOSED, '', 'hidden');
  return refusalIn(data?.Message, code);
}

type RowReply = FlagsReply &
  Partial<
    Record<
      Exclude<keyof QuoteRow, keyof QuoteFlags | 'issued'> | 'businessStatus' | 'vivodStatus',
      string | number | null
    >
  >;

export interface SearchReply {
  data?: RowReply[] | null;
  availablePages?: number | string | null;
  totalAvailableRecords?: number | string | null;
  QuoteDetailsForAgent?: { statusCode?: string; message?: string };
}

/** Only a search may find nothing without a word. */
export function readSearch(reply: SearchReply): Outcome<QuotePage> {
  const { data, availablePages, totalAvailableRecords, QuoteDetailsForAgent } = reply;
  if (data) {
    return accepted({
      rows: data.map(readRow),
      pages: numberIn(availablePages) ?? 1,
      total: numberIn(totalAvailableRecords) ?? data.length,
    });
  }
  const { statusCode, message } = needed(QuoteDetailsForAgent);
  return statusCode === 'E-054'
    ? accepted({ rows: [], pages: 0, total: 0 })
    : refusalIn(message, statusCode);
}

function readRow({ businessStatus, vivodStatus, ...row }: RowReply): QuoteRow {
  return {
    ...flagsIn(row),
    quoteId: textIn(needed(row.quoteId)),
    quoteCreatedOn: textIn(row.quoteCreatedOn),
    proposerName: textIn(row.proposerName).replace(/ \.$/, ''), // saved for people without a last name
    proposerEmailId: textIn(row.proposerEmailId),
    proposerMobileNo: textIn(row.proposerMobileNo),
    status: textIn(row.status),
    netPremium: numberIn(row.netPremium) ?? 0,
    policyCode: textIn(row.policyCode),
    expiryDate: textIn(row.expiryDate),
    issued: businessStatus === 'final' || vivodStatus === 'final',
  };
}

/** A file is on record, or the customer's declarations are. */
const UPLOADED = ['Details Uploaded Successfully', 'Payment is pending with customer'];

export function readUpload({ status = '' }: { status?: string }): Outcome<string> {
  return UPLOADED.includes(status) ? accepted(status) : refusalIn(status);
}

/** Back ends have more to say when there are none. That is no refusal. */
export function readDocuments(reply: {
  documents?: Record<keyof StoredDocument, string | number | null>[] | null;
}): Outcome<readonly StoredDocument[]> {
  return accepted(
    listIn(reply.documents).map(({ documentId, documentName, fileType }) => ({
      documentId: textIn(needed(documentId)),
      documentName: textIn(documentName),
      fileType: textIn(needed(fileType)),
    })),
  );
}

export function readDocument(reply: {
  document?: string | null;
  errMsg?: string | null;
}): Outcome<string> {
  return reply.errMsg ? refused(reply.errMsg) : accepted(needed(reply.document));
}

/** The value: whether the premium counts as paid now. Only a refusal tells that nothing is recorded. */
export function readStatusChange(reply: {
  statusCode?: string;
  message?: string;
  data?: { isPaymentSuccess?: string } | null;
}): Outcome<boolean> {
  const { data, message, statusCode } = reply;
  return statusCode === 'S-0005'
    ? accepted(data?.isPaymentSuccess === 'true')
    : refusalIn(message, statusCode);
}

export function readBankPayment(reply: { errorCode?: string; status?: string }): Outcome {
  const { errorCode, status } = reply;
  if (errorCode === 'S00015' && status === 'Transaction Successful') return accepted(undefined);
  return errorCode === 'E00015' ? refused('Some thing went wrong') : NO_ANSWER;
}

export function readExpiry(reply: PolicyExpiry): Outcome<PolicyExpiry> {
  return reply.expiryDate ? accepted(reply) : refused('', '', 'unknown-policy');
}

/** The reply to a request by mail is empty. */
export function readProposalDocument(reply: { file?: string | null } | null): Outcome<string> {
  return accepted(reply?.file ?? '');
}

/** How far a customer has consented: by one-time password, by the declarations alone, or not yet. */
export type Consent = 'verified' | 'declared' | 'none';

export function readConsent(reply: {
  OTPRESULT: { STATUS: { StatusCode: string } };
}): Outcome<Consent> {
  const code = reply.OTPRESULT.STATUS.StatusCode;
  if (code === 'S-0003') return accepted('verified');
  return accepted(code === 'S-0005' ? 'declared' : 'none');
}

/** A reply only ever raises the flags of a quote to "Yes", never back to "No". */
export function raiseFlags(record: QuoteFlags, flags: Partial<QuoteFlags>): void {
  for (const flag of FLAGS) {
    if (flags[flag] === 'Yes') record[flag] = 'Yes';
  }
}

import { PolicyExpiry, QuoteFlags, QuotePage, QuoteRow, StoredDocument } from '../common.model';
import { accepted, NO_ANSWER, Outcome, refused } from './outcome';
import { flagsIn, FlagsReply, listIn, numberIn } from './reply-values';

/** Replies that are alike in the back ends of most products. */

export interface ProposalReply {
  SAVEDDETAILS: { StatusCode?: string; Message?: string };
}

/** "S-001" has three digits here; "S-0001" is no success. */
export function readProposal({ SAVEDDETAILS: saved }: ProposalReply): Outcome<string> {
  return saved.StatusCode === 'S-001'
    ? accepted(saved.Message ?? '')
    : refused(saved.Message, saved.StatusCode);
}

type RowReply = Omit<QuoteRow, keyof QuoteFlags | 'issued'> &
  FlagsReply &
  Partial<Record<'businessStatus' | 'vivodStatus', string>>;

export interface SearchReply {
  data?: RowReply[];
  availablePages?: number | string;
  totalAvailableRecords?: number | string;
  QuoteDetailsForAgent?: { statusCode?: string; message?: string };
}

export function readSearch(reply: SearchReply): Outcome<QuotePage> {
  const { data, availablePages, totalAvailableRecords, QuoteDetailsForAgent } = reply;
  if (data) {
    return accepted({
      rows: data.map(readRow),
      pages: numberIn(availablePages) ?? 0,
      total: numberIn(totalAvailableRecords) ?? 0,
    });
  }
  const { statusCode, message } = QuoteDetailsForAgent!;
  return statusCode === 'E-054'
    ? accepted({ rows: [], pages: 0, total: 0 })
    : refused(message, statusCode);
}

function readRow({ businessStatus, vivodStatus, ...row }: RowReply): QuoteRow {
  return {
    ...row,
    issued: businessStatus === 'final' || vivodStatus === 'final',
    ...flagsIn(row),
  };
}

export function readUpload({ status }: { status: string }): Outcome<string> {
  return status === 'Details Uploaded Successfully' ? accepted(status) : refused(status);
}

export function readDocuments(reply: {
  documents?: StoredDocument[] | null;
  errMsg?: string | null;
}): Outcome<readonly StoredDocument[]> {
  return reply.errMsg ? refused(reply.errMsg) : accepted(listIn(reply.documents));
}

export function readDocument(reply: { document: string; errMsg?: string | null }): Outcome<string> {
  return reply.errMsg ? refused(reply.errMsg) : accepted(reply.document);
}

/** The value: whether the premium counts as paid now. */
export function readStatusChange(reply: {
  statusCode?: string;
  message?: string;
  data?: { isPaymentSuccess?: string } | null;
}): Outcome<boolean> {
  const { data, message, statusCode } = reply;
  if (statusCode === 'S-0005') return accepted(data?.isPaymentSuccess === 'true');
  // Whether the payment is recorded, only a refusal tells.
  return statusCode || message ? refused(message, statusCode) : NO_ANSWER;
}

export function readBankPayment(reply: { errorCode: string; status: string }): Outcome {
  const { errorCode, status } = reply;
  if (errorCode === 'S00015' && status === 'Transaction Successful') return accepted(undefined);
  return errorCode === 'E00015' ? refused('Some thing went wrong') : NO_ANSWER;
}

export function readExpiry(reply: PolicyExpiry): Outcome<PolicyExpiry> {
  return reply.expiryDate ? accepted(reply) : refused('', '', 'unknown-policy');
}

/** The reply to a request by mail is empty. */
export function readProposalDocument(reply: { file?: string } | null): Outcome<string> {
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
  for (const flag of [
    'isPaymentDone',
    'sendLinkToCustomer',
    'declarations',
    'documentUpload',
  ] as const) {
    if (flags[flag] === 'Yes') record[flag] = 'Yes';
  }
}

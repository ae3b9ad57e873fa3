import { ReplyFlag, requireValue } from './reply-values';

/** What a screen can do more about than showing the words of the refusal. */
export type FailureReason =
  | 'declined' // these people can't be insured
  | 'expired' // the password
  | 'hidden' // there is nothing that a summary could show
  | 'not-verified' // by the KYC register
  | 'other-term' // only the policies for other terms have a price
  | 'taken' // another customer has this PAN
  | 'unanswered' // neither yes nor no: the request may have done its work
  | 'unknown-city'
  | 'unknown-policy'
  | 'unknown-user'; // or the password is wrong

/** How a request to a back end ended. A refusal without messages shows nothing. */
export type Outcome<T = void> =
  { ok: true; value: T } | { ok: false; messages: readonly string[]; reason?: FailureReason };

export const NO_REPLY = unclearOutcome(
  'We did not get a reply. Check your connection and try again',
);

const UNEXPLAINED_TEXT = 'Something went wrong. Try again later';
const NO_DATA_TEXT = 'The insurer has no data for this request';

export function accepted<T>(value: T): Outcome<T> {
  return { ok: true, value };
}

/**
 * What the back end says goes to the user as it is, except with "E-054": there is nothing there. With a
 * reason of ours, the screen knows what to say.
 */
export function refused(
  message?: string | null,
  code?: string | null,
  reason?: FailureReason,
): Outcome<never> {
  const text = code === 'E-054' ? NO_DATA_TEXT : message || (reason ? '' : UNEXPLAINED_TEXT);
  return { ok: false, messages: text ? [text] : [], reason };
}

export function unclearOutcome(message: string): Outcome<never> {
  return { ok: false, messages: [message], reason: 'unanswered' };
}

export function isUnclear(outcome: Outcome<unknown>): boolean {
  return !outcome.ok && outcome.reason === 'unanswered';
}

export function unreadableReply(about?: string): Outcome<never> {
  return unclearOutcome(
    `We could not read the insurer's reply${about ? ` about ${about}` : ''}. Try again`,
  );
}

/** For a request that failed. `status`: of the reply, if one came. */
export function httpFailureOutcome(status: number, about?: string): Outcome<never> {
  if (!status) return NO_REPLY;
  if (status < 400) return unreadableReply(about);
  return status === 401 || status === 403
    ? unclearOutcome(
        "The insurer's system denied access. If this keeps happening, sign in again or reopen the link",
      )
    : unclearOutcome("The insurer's system has a problem. Try again in a few minutes");
}

/** A refusal says why, or has at least the code of an error. */
export function readRefusal(message?: string, code?: string): Outcome<never> {
  requireValue(message || code?.replace(/^S.*/, ''));
  return refused(message, code);
}

/** How some back ends tell the result of a request: each wrong entry has a message of its own. */
export interface ResultReply {
  message?: string;
  statusCode?: string;
  Success?: ReplyFlag;
  validationErrors?: Record<string, string>;
}

export function readResultRefusal({
  message,
  statusCode,
  validationErrors = {},
}: ResultReply): Outcome<never> {
  const messages = Object.values(validationErrors);
  return messages.length ? { ok: false, messages } : readRefusal(message, statusCode);
}

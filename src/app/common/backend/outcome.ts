import { ReplyFlag, requireValue } from './reply-values';

/** Reasons for a failure that a screen handles in a special way, instead of only showing the message. */
export type FailureReason =
  | 'declined' // these people can't be insured
  | 'expired' // the password has expired
  | 'hidden' // the reply has no quote that a summary could show
  | 'not-verified' // the KYC register has not confirmed the customer
  | 'other-term' // only policies for other terms have a price
  | 'taken' // another customer has this PAN
  | 'unanswered' // no clear reply, so the request may have worked
  | 'unknown-city'
  | 'unknown-policy'
  | 'unknown-user'; // unknown user name or wrong password

/** The result of a request to a back end. After a failure, `messages` has the texts for the user, if any. */
export type Outcome<T = void> =
  { ok: true; value: T } | { ok: false; messages: readonly string[]; reason?: FailureReason };

export const NO_REPLY = unclearOutcome(
  'We did not get a reply. Check your connection and try again',
);

const UNEXPLAINED_TEXT = 'Something went wrong. Try again later';
const NO_DATA_TEXT = 'The insurer has no data for this request';

export function acceptedOutcome<T>(value: T): Outcome<T> {
  return { ok: true, value };
}

/**
 * Returns a refusal with the back end's message for the user. With a `reason`, the message can be missing, because the
 * screen has a text of its own.
 */
export function refusedOutcome(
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

export function isUnclearOutcome(outcome: Outcome<unknown>): boolean {
  return !outcome.ok && outcome.reason === 'unanswered';
}

export function unreadableReplyOutcome(replyTopic?: string): Outcome<never> {
  return unclearOutcome(
    `We could not read the insurer's reply${replyTopic ? ` about ${replyTopic}` : ''}. Try again`,
  );
}

/** `status` is 0 if there was no reply. */
export function getHttpFailureOutcome(status: number, replyTopic?: string): Outcome<never> {
  if (!status) return NO_REPLY;
  if (status < 400) return unreadableReplyOutcome(replyTopic);
  return status === 401 || status === 403
    ? unclearOutcome(
        "The insurer's system denied access. If this keeps happening, sign in again or reopen the link",
      )
    : unclearOutcome("The insurer's system has a problem. Try again in a few minutes");
}

/** Returns a refusal. Throws if the reply has neither a message nor an error code, because such a reply is unclear. */
export function readRefusal(message?: string, code?: string): Outcome<never> {
  requireValue(message || code?.replace(/^S.*/, ''));
  return refusedOutcome(message, code);
}

/**
 * The format in which some back ends report the result of a request. `validationErrors` has a message for each wrong
 * field.
 */
export interface ResultReply {
  message?: string;
  statusCode?: string;
  Success?: ReplyFlag;
  validationErrors?: Record<string, string>;
}

export function readRefusalOrFieldErrors({
  message,
  statusCode,
  validationErrors = {},
}: ResultReply): Outcome<never> {
  const messages = Object.values(validationErrors);
  return messages.length ? { ok: false, messages } : readRefusal(message, statusCode);
}

import { QuoteFlags, YesNo } from '../common.model';
import { Outcome, refused } from './outcome';

/** What readers of replies are made of. One that throws has a reply that can't be read. */

/** The names of all numbers in a record. One that holds nothing but numbers is named itself. */
export type NumbersIn<T> = T extends object
  ? { [K in keyof T & string]-?: NumberAt<K, NonNullable<T[K]>> }[keyof T & string]
  : never;
type NumberAt<K, V> = V extends number
  ? K
  : V extends readonly (infer One)[]
    ? NumberAt<K, One>
    : string extends keyof V
      ? NumberAt<K, V[keyof V]>
      : NumbersIn<V>;

/** Which entries of a back end's replies are numbers. */
export type Numbers<Name extends string = string> = Readonly<Partial<Record<Name, true>>>;

/** For a table of numbers: `named('premium igst', 'sumInsured')` */
export function named<Names extends string>(...names: Names[]): Record<Word<Names>, true> {
  const all = names.join(' ').split(' ');
  return Object.fromEntries(all.map((name) => [name, true])) as Record<Word<Names>, true>;
}
type Word<Names, Found = never> = Names extends `${infer First} ${infer Others}`
  ? Word<Others, Found | First>
  : Found | Names;

/**
 * Every reply comes in one form: what is null is left out, numbers are numbers, and all else is text, with "Yes" and
 * "No" for an answer. Only what is neither, such as `true`, stays as it is.
 */
export function inOurForm(told: unknown, numbers: Numbers = {}, isNumber = false): unknown {
  if (told === null || told === undefined) return undefined;
  if (Array.isArray(told)) {
    return told.flatMap((one) => inOurForm(one, numbers, isNumber) ?? []);
  }
  if (typeof told === 'object') {
    const entries = Object.entries(told).map(([name, value]) => [
      name,
      inOurForm(value, numbers, isNumber || name in numbers),
    ]);
    return Object.fromEntries(entries.filter(([, value]) => value !== undefined));
  }
  if (typeof told === 'boolean') return told;
  if (isNumber) return numberIn(told as number | string);
  return ANSWERS[told as string] ?? String(told);
}
const ANSWERS: Readonly<Record<string, string>> = { YES: 'Yes', NO: 'No' };

/** Undefined when there is none: a missing amount is not 0. */
function numberIn(value: number | string): number | undefined {
  const number = value === '' ? NaN : Number(value);
  return Number.isNaN(number) ? undefined : number;
}

/** For what a reply must have. */
export function needed<T>(value: T | undefined): T {
  if (value === undefined || value === '') throw new Error('Incomplete reply');
  return value;
}

/** A refusal says why, or has at least the code of an error. */
export function refusalIn(message?: string, code?: string): Outcome<never> {
  needed(message || code?.replace(/^S.*/, ''));
  return refused(message, code);
}

/** How some back ends tell the result of a request: each wrong entry has a message of its own. */
export interface ResultReply {
  message?: string;
  statusCode?: string;
  validationErrors?: Record<string, string>;
}

export function refusalOf({
  message,
  statusCode,
  validationErrors = {},
}: ResultReply): Outcome<never> {
  const messages = Object.values(validationErrors);
  return messages.length ? { ok: false, messages } : refusalIn(message, statusCode);
}

/** Anything but "Yes" and "Y" is a no, and so is nothing at all. */
export function yesNo(flag = ''): YesNo {
  return ['Yes', 'Y'].includes(flag) ? 'Yes' : 'No';
}

export const FLAGS = [
  'isPaymentDone',
  'sendLinkToCustomer',
  'declarations',
  'documentUpload',
] as const satisfies readonly (keyof QuoteFlags)[];

export type FlagsReply = Partial<Record<keyof QuoteFlags | 'isOfflinePaymentDone', string>>;

/** A premium that was paid offline may be told of by that alone. */
export function flagsIn(reply: FlagsReply): QuoteFlags {
  const flags = Object.fromEntries(FLAGS.map((flag) => [flag, yesNo(reply[flag])]));
  if (yesNo(reply.isOfflinePaymentDone) === 'Yes') flags['isPaymentDone'] = 'Yes';
  return flags as unknown as QuoteFlags;
}

export interface RejectionReply {
  declarationsReject?: string;
  rejectComment?: string;
}

/** Whether the insurer has rejected the declarations, and why. "No" stands for no comment, too. */
export function rejectionIn({ declarationsReject, rejectComment }: RejectionReply) {
  return { declarationsReject: yesNo(declarationsReject), rejectComment: rejectComment || 'No' };
}

/** Days come as "2026-12-23T00:00:00" and as "23/12/2026". The first is what we keep of them. */
export function dayIn(value: string): string | undefined {
  const day = value.replace(/^(\d\d)\/(\d\d)\/(\d{4})$/, '$3-$2-$1');
  return /^\d{4}-\d\d-\d\d/.test(day) ? day : undefined;
}

/**
 * What a reply leaves out is an empty text where a new record has one. The choices there don't count: nobody has
 * made them.
 */
export function withGaps<T extends object>(told: T, fresh: Partial<T>): T {
  const gaps = Object.entries(fresh).filter(([, value]) => value === '');
  return { ...Object.fromEntries(gaps), ...told };
}

/** The same entries, with the named ones put in another way. Missing ones stay so. */
export function reading<T extends object, K extends keyof T>(
  entries: T,
  read: (value: never) => unknown,
  ...names: readonly K[]
): T {
  const found = names.filter((name) => name in entries);
  return Object.assign(
    { ...entries },
    Object.fromEntries(found.map((name) => [name, read(entries[name] as never)])),
  );
}

import { YesNo } from '../common.model';

/** Helpers for reading replies. If one of them throws, the reply can't be read. */

/** Returns a value that a reply must have. Throws if it is missing. */
export function requireValue<T>(value: T | undefined): T {
  if (value === undefined || value === '') throw new Error('Incomplete reply');
  return value;
}

/** A yes or no, as back ends and records have it. */
export type ReplyFlag = boolean | string | null;

/** Accepts `true`, 1, "Yes" and "Y", in any letter case. */
export function isYes(flag?: ReplyFlag): boolean {
  return /^(true|1|yes|y)$/i.test(String(flag));
}

export function toYesNo(flag?: ReplyFlag): YesNo {
  return isYes(flag) ? 'Yes' : 'No';
}

/**
 * Adds '' for each text that a new record has, but the reply lacks. Other defaults of a new record are not copied,
 * because they would pass for the customer's choices.
 */
export function withEmptyTexts<T extends object>(replyFields: T, newRecord: Partial<T>): T {
  const emptyFields = Object.entries(newRecord).filter(([, value]) => value === '');
  return { ...Object.fromEntries(emptyFields), ...replyFields };
}

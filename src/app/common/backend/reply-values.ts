import { YesNo } from '../common.model';

/** What readers of replies are made of. One that throws has a reply that can't be read. */

/** For what a reply must have. */
export function requireValue<T>(value: T | undefined): T {
  if (value === undefined || value === '') throw new Error('Incomplete reply');
  return value;
}

/** As back ends tell it, and records keep it. */
export type ReplyFlag = boolean | string | null;

/** A yes is written in many ways. */
export function isYes(flag?: ReplyFlag): boolean {
  return /^(true|1|yes|y)$/i.test(String(flag));
}

/** The same, as records keep it. */
export function toYesNo(flag?: ReplyFlag): YesNo {
  return isYes(flag) ? 'Yes' : 'No';
}

/**
 * What a reply leaves out is an empty text where a new record has one. The choices there don't count: nobody has
 * made them.
 */
export function withEmptyTexts<T extends object>(replyFields: T, newRecord: Partial<T>): T {
  const emptyFields = Object.entries(newRecord).filter(([, value]) => value === '');
  return { ...Object.fromEntries(emptyFields), ...replyFields };
}

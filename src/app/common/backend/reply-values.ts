import { YesNo } from '../common.model';

export function requireValue<T>(value: T | undefined): T {
  if (value === undefined || value === '') throw new Error('Incomplete reply');
  return value;
}

/** A yes or no in a reply or record, for example `true`, "Yes" or "Y". */
export type ReplyFlag = boolean | string | null;

export function isYes(flag?: ReplyFlag): boolean {
  return /^(true|1|yes|y)$/i.test(String(flag));
}

export function toYesNo(flag?: ReplyFlag): YesNo {
  return isYes(flag) ? 'Yes' : 'No';
}

/**
 * Returns the reply's fields, plus those that it lacks and that are '' in a new record. Other defaults of a new record
 * aren't added, because they would pass for the customer's choices.
 */
export function addEmptyTextDefaults<T extends object>(replyFields: T, newRecord: Partial<T>): T {
  const emptyFields = Object.entries(newRecord).filter(([, value]) => value === '');
  return { ...Object.fromEntries(emptyFields), ...replyFields };
}

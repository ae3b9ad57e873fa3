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
 * Adds fields that the reply lacks, but only those that are '' in a new record. Other defaults, such as "No", would
 * pass for the customer's choices.
 */
export function addEmptyTextDefaults<T extends object>(replyFields: T, newRecord: Partial<T>): T {
  const emptyFields = Object.entries(newRecord).filter(([, value]) => value === '');
  return { ...Object.fromEntries(emptyFields), ...replyFields };
}

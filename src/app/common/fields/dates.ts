import {
  addYears,
  differenceInCalendarDays,
  differenceInYears,
  isValid,
  lightFormat,
  parseISO,
} from 'date-fns';

// Not `parse` and `format`: they know the dates of all languages, and each summary would load that.

/** The date of a "dd/MM/yyyy" text; an invalid date for any other text. */
export function parseDate(text: string | null | undefined): Date {
  return /^\d{2}\/\d{2}\/\d{4}$/.test(text ?? '')
    ? parseISO(text!.split('/').reverse().join('-'))
    : new Date(NaN);
}

export function isValidDate(text: string | null | undefined): boolean {
  return isValid(parseDate(text));
}

export const INVALID_DATE_TEXT = 'Enter a valid date, for example 14/03/1978';

/** What to say of a text that is none. */
export function dateErrorText(text: string): string {
  return /^\d\d?\D\d\d?\D\d{1,3}$/.test(text) ? 'Enter the year with 4 digits' : INVALID_DATE_TEXT;
}

export function formatDate(date: Date): string {
  return lightFormat(date, 'dd/MM/yyyy');
}

const INDIA_OFFSET_MS = 5.5 * 60 * 60 * 1000;

/**
 * The day that a reply tells, as "dd/MM/yyyy". It comes as "04/03/2027", "04-03-2027 00:00:00" and
 * "2027-03-04T00:00:00", or in milliseconds: then it begins at midnight in India. What is no day stays as it is told.
 */
export function formatReplyDate(value = ''): string {
  const isTimestamp = /^\d{13}$/.test(value);
  const text = isTimestamp
    ? new Date(Number(value) + INDIA_OFFSET_MS).toISOString().slice(0, 10)
    : value;
  const [, ...dayMonthYear] = /^(\d\d?)[/-](\d\d?)[/-](\d{4})/.exec(text) ?? [];
  const isoDate =
    dayMonthYear
      .map((part) => part.padStart(2, '0'))
      .reverse()
      .join('-') || text;
  const date = [parseISO(isoDate), new Date(text)].find(isValid);
  return date ? formatDate(date) : value;
}

/** Completed years. Somebody born on 29 February is a year older on 1 March. */
export function ageInYears(birthDate: string, today: Date): number {
  return differenceInYears(today, parseDate(birthDate));
}

export function ageInDays(birthDate: string, today: Date): number {
  return differenceInCalendarDays(today, parseDate(birthDate));
}

/** The latest birth date of somebody who is that old today. */
export function latestBirthDate(years: number, today: Date): Date {
  const birthDate = addYears(today, -years);
  // 29 February has no counterpart in most years: the birthday is then 1 March
  return today.getMonth() === 1 && today.getDate() === 29 && birthDate.getDate() === 28
    ? new Date(birthDate.getFullYear(), 2, 1)
    : birthDate;
}

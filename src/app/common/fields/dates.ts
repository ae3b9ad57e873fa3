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
export function toDate(text: string | null | undefined): Date {
  return /^\d{2}\/\d{2}\/\d{4}$/.test(text ?? '')
    ? parseISO(text!.split('/').reverse().join('-'))
    : new Date(NaN);
}

export function isDate(text: string | null | undefined): boolean {
  return isValid(toDate(text));
}

export const INVALID_DATE = 'Enter a valid date, for example 14/03/1978';

/** What to say of a text that is none. */
export function dateProblem(text: string): string {
  return /^\d\d?\D\d\d?\D\d{1,3}$/.test(text) ? 'Enter the year with 4 digits' : INVALID_DATE;
}

export function formatDate(date: Date): string {
  return lightFormat(date, 'dd/MM/yyyy');
}

const INDIA_OFFSET = 5.5 * 60 * 60 * 1000;

/**
 * The day that a reply tells, as "dd/MM/yyyy". It comes as "04/03/2027", "04-03-2027 00:00:00" and
 * "2027-03-04T00:00:00", or in milliseconds: then it begins at midnight in India. What is no day stays as it is told.
 */
export function formatReplyDate(value = ''): string {
  const isTime = /^\d{13}$/.test(value);
  const text = isTime ? new Date(Number(value) + INDIA_OFFSET).toISOString().slice(0, 10) : value;
  const [, ...dayFirst] = /^(\d\d?)[/-](\d\d?)[/-](\d{4})/.exec(text) ?? [];
  const yearFirst =
    dayFirst
      .map((part) => part.padStart(2, '0'))
      .reverse()
      .join('-') || text;
  const day = [parseISO(yearFirst), new Date(text)].find(isValid);
  return day ? formatDate(day) : value;
}

/** Completed years. Somebody born on 29 February is a year older on 1 March. */
export function ageInYears(birthDate: string, today: Date): number {
  return differenceInYears(today, toDate(birthDate));
}

export function ageInDays(birthDate: string, today: Date): number {
  return differenceInCalendarDays(today, toDate(birthDate));
}

/** The latest birth date of somebody who is that old today. */
export function latestBirthDate(years: number, today: Date): Date {
  const day = addYears(today, -years);
  // 29 February has no counterpart in most years: the birthday is then 1 March
  return today.getMonth() === 1 && today.getDate() === 29 && day.getDate() === 28
    ? new Date(day.getFullYear(), 2, 1)
    : day;
}

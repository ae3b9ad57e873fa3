import {
  addYears,
  differenceInCalendarDays,
  differenceInYears,
  isValid,
  lightFormat,
  parseISO,
} from 'date-fns';

// This file avoids `parse` and `format` of date-fns, because their code for all date formats would make the download
// larger.

/** Parses a date in the form "dd/MM/yyyy". For any other text, returns an invalid date. */
export function parseDate(text: string | null | undefined): Date {
  return /^\d{2}\/\d{2}\/\d{4}$/.test(text ?? '')
    ? parseISO(text!.split('/').reverse().join('-'))
    : new Date(NaN);
}

export function isValidDate(text: string | null | undefined): boolean {
  return isValid(parseDate(text));
}

export const INVALID_DATE_TEXT = 'Enter a valid date, for example 14/03/1978';

export function getInvalidDateText(text: string): string {
  return /^\d\d?\D\d\d?\D\d{1,3}$/.test(text) ? 'Enter the year with 4 digits' : INVALID_DATE_TEXT;
}

export function formatDate(date: Date): string {
  return lightFormat(date, 'dd/MM/yyyy');
}

const INDIA_OFFSET_MS = 5.5 * 60 * 60 * 1000;

/**
 * Converts a date from a back end's reply to "dd/MM/yyyy". Replies have "04-03-2027 00:00:00", "2027-03-04T00:00:00" or
 * a timestamp in milliseconds, which stands for midnight in India. A text that isn't a date is returned unchanged.
 */
export function formatDateFromReply(replyDate = ''): string {
  const isTimestamp = /^\d{13}$/.test(replyDate);
  const dateText = isTimestamp
    ? new Date(Number(replyDate) + INDIA_OFFSET_MS).toISOString().slice(0, 10)
    : replyDate;
  const [, ...dayMonthYear] = /^(\d\d?)[/-](\d\d?)[/-](\d{4})/.exec(dateText) ?? [];
  const isoDate =
    dayMonthYear
      .map((part) => part.padStart(2, '0'))
      .reverse()
      .join('-') || dateText;
  const date = [parseISO(isoDate), new Date(dateText)].find(isValid);
  return date ? formatDate(date) : replyDate;
}

/**
 * Returns the age in completed years. In years without a 29 February, people born on that day get a year older on 1
 * March.
 */
export function getAgeInYears(birthDate: string, today: Date): number {
  return differenceInYears(today, parseDate(birthDate));
}

export function getAgeInDays(birthDate: string, today: Date): number {
  return differenceInCalendarDays(today, parseDate(birthDate));
}

export function getLatestBirthDate(minimumAge: number, today: Date): Date {
  const birthDate = addYears(today, -minimumAge);
  // On 29 February, returns 1 March if the year of birth has no 29 February. Age validators still refuse that date.
  return today.getMonth() === 1 && today.getDate() === 29 && birthDate.getDate() === 28
    ? new Date(birthDate.getFullYear(), 2, 1)
    : birthDate;
}

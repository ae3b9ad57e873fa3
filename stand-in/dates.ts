/*
 * Reads and writes dates as day/month/year text, and works out policy periods and ages.
 */
import {
  differenceInYears,
  format,
  isValid,
  parse,
  setYear,
  startOfTomorrow,
  subDays,
} from 'date-fns';

/** The format of most dates in requests and replies. */
const FORM = 'dd/MM/yyyy';

export function readDate(text: string | null | undefined): Date | undefined {
  const date = parse(text ?? '', FORM, new Date());
  // Text is accepted only if it comes back unchanged: '1/2/2020' would return as '01/02/2020' and
  // gives undefined.
  return isValid(date) && writeDate(date) === text ? date : undefined;
}

export function writeDate(date: Date): string {
  return format(date, FORM);
}

export function fromTomorrow(years: number): { startDate: Date; expiryDate: Date } {
  const startDate = startOfTomorrow();
  return { startDate, expiryDate: lastDay(startDate, years) };
}

/**
 * One year from 01/03/2025 ends on 28/02/2026.
 */
export function lastDay(start: Date, years: number): Date {
  return subDays(setYear(start, start.getFullYear() + years), 1);
}

export function ageOf(birth: Date): number {
  return differenceInYears(new Date(), birth);
}

import {
  differenceInYears,
  format,
  isValid,
  parse,
  setYear,
  startOfTomorrow,
  subDays,
} from 'date-fns';

/** Dates travel as text, most of them in this form. */
const FORM = 'dd/MM/yyyy';

export function readDate(text: string | null | undefined): Date | undefined {
  const date = parse(text ?? '', FORM, new Date());
  return isValid(date) && writeDate(date) === text ? date : undefined;
}

export function writeDate(date: Date): string {
  return format(date, FORM);
}

/** The first and the last day of a policy that runs for some years from tomorrow. */
export function fromTomorrow(years: number): { startDate: Date; expiryDate: Date } {
  const startDate = startOfTomorrow();
  return { startDate, expiryDate: lastDay(startDate, years) };
}

export function lastDay(start: Date, years: number): Date {
  return subDays(setYear(start, start.getFullYear() + years), 1);
}

/** Completed years from a birth date to today. */
export function ageOf(birth: Date): number {
  return differenceInYears(new Date(), birth);
}

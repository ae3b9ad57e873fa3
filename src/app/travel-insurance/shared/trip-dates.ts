import { addDays, addMonths, isBefore, startOfToday, subDays } from 'date-fns';
import { isDate, toDate, toText } from '../../common/fields/dates';

/** When a trip can end, by its start. */
export type TripEnd =
  /** It isn't asked. */
  | { follows(start: Date): Date }
  | {
      first(start: Date): Date;
      last?(start: Date): Date;
      /** What an end after the last day is told, where the usual words don't fit. */
      tooLate?: string;
    };

export interface TripEntries {
  /** dd/MM/yyyy */
  start: string;
  end: string;
}

/** When a trip can start. */
export interface StartDates {
  first: Date;
  last: Date | null;
}

/** From yesterday on. */
export function anyStart(): StartDates {
  return { first: subDays(startOfToday(), 1), last: null };
}

export function startWithinMonth(): StartDates {
  return { ...anyStart(), last: addMonths(startOfToday(), 1) };
}

export function startProblem(start: string, { first, last }: StartDates): string {
  if (!isDate(start)) return '';
  const isWithin = toDate(start) >= first && (!last || toDate(start) <= last);
  if (isWithin) return '';
  return `Enter a date from ${toText(first)} ${last ? `to ${toText(last)}` : 'onwards'}`;
}

export function endProblem({ start, end }: TripEntries, ends: TripEnd): string {
  if ('follows' in ends || !isDate(start) || !isDate(end)) return '';
  const first = ends.first(toDate(start));
  const last = ends.last?.(toDate(start));
  if (toDate(end) < first) {
    return isPast(end)
      ? 'End Date should not be less than today’s date'
      : `Enter a date on or after ${toText(first)}`;
  }
  return last && toDate(end) > last
    ? (ends.tooLate ?? `Enter a date no later than ${toText(last)}`)
    : '';
}

/** The end as it was asked, or as it follows from the start. */
export function endOf({ start, end }: TripEntries, ends: TripEnd): string {
  if (!('follows' in ends)) return end;
  return isDate(start) ? toText(ends.follows(toDate(start))) : '';
}

/**
 * What the form begins with, by the saved dates of a trip. An end that followed from the start was chosen by
 * nobody: a plan that asks for it asks anew.
 */
export function knownTrip({ start, end }: Partial<TripEntries>, ends?: TripEnd): TripEntries {
  const today = startOfToday();
  if (!isDate(start)) return { start: toText(today), end: toText(addDays(today, 1)) };
  return { start: start!, end: ends && 'follows' in ends ? '' : (end ?? '') };
}

export function daysInWords(days: number): string {
  return `${days} ${days === 1 ? 'day' : 'days'}`;
}

/** The whole trip is to be paid for, so it can't have begun long ago, or be over. */
export function isTooLate({ start, end }: Partial<TripEntries>): boolean {
  return isBefore(toDate(start), anyStart().first) || isPast(end);
}

function isPast(day: string | undefined): boolean {
  return isBefore(toDate(day), startOfToday());
}

import { addDays, addMonths, isBefore, startOfToday, subDays } from 'date-fns';
import { formatDate, isDate, toDate } from '../../common/fields/dates';

/** When a trip can end, by its start. */
export type EndRule =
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
export interface StartLimits {
  first: Date;
  last: Date | null;
}

/** From yesterday on. */
export function startFromYesterday(): StartLimits {
  return { first: subDays(startOfToday(), 1), last: null };
}

export function startWithinMonth(): StartLimits {
  return { ...startFromYesterday(), last: addMonths(startOfToday(), 1) };
}

export function startProblem(start: string, { first, last }: StartLimits): string {
  if (!isDate(start)) return '';
  const isWithin = toDate(start) >= first && (!last || toDate(start) <= last);
  if (isWithin) return '';
  return last
    ? `Enter a date from ${formatDate(first)} to ${formatDate(last)}`
    : `Enter a date on or after ${formatDate(first)}`;
}

export function endProblem({ start, end }: TripEntries, endRule: EndRule): string {
  if ('follows' in endRule || !isDate(start) || !isDate(end)) return '';
  const first = endRule.first(toDate(start));
  const last = endRule.last?.(toDate(start));
  if (toDate(end) < first) {
    return isPast(end)
      ? 'End Date should not be less than today’s date'
      : `Enter a date on or after ${formatDate(first)}`;
  }
  return last && toDate(end) > last
    ? (endRule.tooLate ?? `Enter a date no later than ${formatDate(last)}`)
    : '';
}

/** The end as it was asked, or as it follows from the start. */
export function lastDayOfTrip({ start, end }: TripEntries, endRule: EndRule): string {
  if (!('follows' in endRule)) return end;
  return isDate(start) ? formatDate(endRule.follows(toDate(start))) : '';
}

/**
 * What the form begins with, by the saved dates of a trip. An end that followed from the start was chosen by
 * nobody: a plan that asks for it asks anew.
 */
export function initialTripDates(
  { start, end }: Partial<TripEntries>,
  endRule?: EndRule,
): TripEntries {
  const today = startOfToday();
  if (!isDate(start)) return { start: formatDate(today), end: formatDate(addDays(today, 1)) };
  return { start: start!, end: endRule && 'follows' in endRule ? '' : (end ?? '') };
}

export function daysInWords(days: number): string {
  return `${days} ${days === 1 ? 'day' : 'days'}`;
}

/** The whole trip is to be paid for, so it can't have begun long ago, or be over. */
export function isTooLateToInsure({ start, end }: Partial<TripEntries>): boolean {
  return isBefore(toDate(start), startFromYesterday().first) || isPast(end);
}

function isPast(day: string | undefined): boolean {
  return isBefore(toDate(day), startOfToday());
}

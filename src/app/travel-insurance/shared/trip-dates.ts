import { addDays, addMonths, isBefore, startOfToday, subDays } from 'date-fns';
import { formatDate, isValidDate, parseDate } from '../../common/fields/dates';

/** When a trip can end, by its start. */
export type EndRule =
  /** It isn't asked. */
  | { fixedEnd(start: Date): Date }
  | {
      earliestEnd(start: Date): Date;
      latestEnd?(start: Date): Date;
      /** What an end after the last day is told, where the usual words don't fit. */
      tooLateMessage?: string;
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
export function startLimitsFromYesterday(): StartLimits {
  return { first: subDays(startOfToday(), 1), last: null };
}

export function startLimitsWithinMonth(): StartLimits {
  return { ...startLimitsFromYesterday(), last: addMonths(startOfToday(), 1) };
}

export function startDateProblem(start: string, { first, last }: StartLimits): string {
  if (!isValidDate(start)) return '';
  const isAllowed = parseDate(start) >= first && (!last || parseDate(start) <= last);
  if (isAllowed) return '';
  return last
    ? `Enter a date from ${formatDate(first)} to ${formatDate(last)}`
    : `Enter a date on or after ${formatDate(first)}`;
}

export function endDateProblem({ start, end }: TripEntries, endRule: EndRule): string {
  if ('fixedEnd' in endRule || !isValidDate(start) || !isValidDate(end)) return '';
  const earliestEnd = endRule.earliestEnd(parseDate(start));
  const latestEnd = endRule.latestEnd?.(parseDate(start));
  if (parseDate(end) < earliestEnd) {
    return isPast(end)
      ? 'End Date should not be less than today’s date'
      : `Enter a date on or after ${formatDate(earliestEnd)}`;
  }
  return latestEnd && parseDate(end) > latestEnd
    ? (endRule.tooLateMessage ?? `Enter a date no later than ${formatDate(latestEnd)}`)
    : '';
}

/** The end as it was asked, or as it follows from the start. */
export function lastDayOfTrip({ start, end }: TripEntries, endRule: EndRule): string {
  if (!('fixedEnd' in endRule)) return end;
  return isValidDate(start) ? formatDate(endRule.fixedEnd(parseDate(start))) : '';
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
  if (!isValidDate(start)) return { start: formatDate(today), end: formatDate(addDays(today, 1)) };
  return { start: start!, end: endRule && 'fixedEnd' in endRule ? '' : (end ?? '') };
}

export function formatDays(days: number): string {
  return `${days} ${days === 1 ? 'day' : 'days'}`;
}

/** The whole trip is to be paid for, so it can't have begun long ago, or be over. */
export function isTooLateToInsure({ start, end }: Partial<TripEntries>): boolean {
  return isBefore(parseDate(start), startLimitsFromYesterday().first) || isPast(end);
}

function isPast(day: string | undefined): boolean {
  return isBefore(parseDate(day), startOfToday());
}

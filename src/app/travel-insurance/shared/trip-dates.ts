import { addDays, addMonths, isBefore, startOfToday, subDays } from 'date-fns';
import { formatDate, isValidDate, parseDate } from '../../common/fields/dates';

/** How the last day of a trip depends on the first. */
export type TripEndRule =
  /** Calculates the last day, so that the form doesn't ask for it. */
  | { fixedEnd(start: Date): Date }
  | {
      earliestEnd(start: Date): Date;
      latestEnd?(start: Date): Date;
      /** Replaces the default message for a last day after `latestEnd`. */
      tooLateMessage?: string;
    };

/** The first and the last day of a trip, as dd/MM/yyyy. */
export interface TripEntries {
  start: string;
  end: string;
}

/** The days on which a trip can start. `last` is null if there is no latest day. */
export interface StartLimits {
  first: Date;
  last: Date | null;
}

export function getStartLimitsFromYesterday(): StartLimits {
  return { first: subDays(startOfToday(), 1), last: null };
}

export function getStartLimitsForOneMonth(): StartLimits {
  return { ...getStartLimitsFromYesterday(), last: addMonths(startOfToday(), 1) };
}

export function getStartDateErrorText(start: string, { first, last }: StartLimits): string {
  if (!isValidDate(start)) return '';
  const isAllowed = parseDate(start) >= first && (!last || parseDate(start) <= last);
  if (isAllowed) return '';
  return last
    ? `Enter a date from ${formatDate(first)} to ${formatDate(last)}`
    : `Enter a date on or after ${formatDate(first)}`;
}

export function getEndDateErrorText({ start, end }: TripEntries, endRule: TripEndRule): string {
  if ('fixedEnd' in endRule || !isValidDate(start) || !isValidDate(end)) return '';
  const earliestEnd = endRule.earliestEnd(parseDate(start));
  const latestEnd = endRule.latestEnd?.(parseDate(start));
  if (parseDate(end) < earliestEnd) {
    return isDayPast(end)
      ? 'End Date should not be less than today’s date'
      : `Enter a date on or after ${formatDate(earliestEnd)}`;
  }
  return latestEnd && parseDate(end) > latestEnd
    ? (endRule.tooLateMessage ?? `Enter a date no later than ${formatDate(latestEnd)}`)
    : '';
}

export function getLastTripDay({ start, end }: TripEntries, endRule: TripEndRule): string {
  if (!('fixedEnd' in endRule)) return end;
  return isValidDate(start) ? formatDate(endRule.fixedEnd(parseDate(start))) : '';
}

/** Leaves out a calculated last day, because the customer hasn't chosen it. */
export function getInitialTripDates(
  { start, end }: Partial<TripEntries>,
  endRule?: TripEndRule,
): TripEntries {
  const today = startOfToday();
  if (!isValidDate(start)) return { start: formatDate(today), end: formatDate(addDays(today, 1)) };
  return { start: start!, end: endRule && 'fixedEnd' in endRule ? '' : (end ?? '') };
}

export function formatDayCount(days: number): string {
  return `${days} ${days === 1 ? 'day' : 'days'}`;
}

/**
 * Whether the trip started before yesterday or is over. Such a trip can't be insured, because the premium is always for
 * the whole trip.
 */
export function isTooLateToInsure({ start, end }: Partial<TripEntries>): boolean {
  return isBefore(parseDate(start), getStartLimitsFromYesterday().first) || isDayPast(end);
}

function isDayPast(day: string | undefined): boolean {
  return isBefore(parseDate(day), startOfToday());
}

import { format, isAfter, isValid, parse } from 'date-fns';
import { AdditionMedicalDetail } from '../common.model';

type Diagnosis = Pick<AdditionMedicalDetail, 'monthOfDiagnosis' | 'yearOfDiagnosis'>;

/** Formats a typed month, such as "6-2023", as "06/2023". Other text stays unchanged, and the validator refuses it. */
export function normalizeMonth(typedMonth: string): string {
  const [, month, year] = /^\s*(0?[1-9]|1[0-2])\D*(\d{4})\s*$/.exec(typedMonth) ?? [];
  return month ? `${month.padStart(2, '0')}/${year}` : typedMonth;
}

/**
 * Whether the form accepts this month of diagnosis. Refuses months in the future, and years more than ten years ago.
 * With `acceptsAnyYear`, only years before 1900 are too early.
 */
export function isAcceptedDiagnosisMonth(
  month: string,
  today: Date,
  acceptsAnyYear = false,
): boolean {
  const date = parseMonth(month);
  return (
    date.getFullYear() >= (acceptsAnyYear ? 1900 : getEarliestDiagnosisYear(today)) &&
    !isAfter(date, today)
  );
}

export function getEarliestDiagnosisYear(today: Date): number {
  return today.getFullYear() - 10;
}

/**
 * Returns the month of diagnosis, such as "June 2023", or '' if it is only a placeholder. If an illness is too old for
 * the back end, users enter the earliest accepted month, and add the real year to the illness's name.
 */
export function formatDiagnosisMonthForSummary(illness: AdditionMedicalDetail): string {
  const { monthOfDiagnosis: month, nameOfIllness, yearOfDiagnosis: year } = illness;
  const [yearInName] = /\b(19|20)\d\d\b/.exec(nameOfIllness) ?? [];
  const isPlaceholderMonth =
    yearInName && yearInName < year && formatDiagnosisMonthForField(illness).startsWith('01');
  return isPlaceholderMonth ? '' : `${month ?? ''} ${year ?? ''}`.trim();
}

/** Returns the month of diagnosis as "06/2023". Saved quotes have the month as a name ("June") or as a number. */
export function formatDiagnosisMonthForField({
  monthOfDiagnosis: month,
  yearOfDiagnosis: year,
}: Diagnosis): string {
  const date = ['LLLL yyyy', 'M yyyy']
    .map((pattern) => parse(`${month} ${year}`, pattern, new Date(0)))
    .find(isValid);
  return date ? format(date, 'MM/yyyy') : '';
}

export function toDiagnosis(month: string): Diagnosis {
  const date = parseMonth(month);
  return {
    monthOfDiagnosis: isValid(date) ? format(date, 'LLLL') : '',
    yearOfDiagnosis: isValid(date) ? format(date, 'yyyy') : '',
  };
}

function parseMonth(month: string): Date {
  return parse(month, 'MM/yyyy', new Date(0));
}

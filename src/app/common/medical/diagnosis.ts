import { format, isAfter, isValid, parse } from 'date-fns';
import { AdditionMedicalDetail } from '../common.model';

type Diagnosis = Pick<AdditionMedicalDetail, 'monthOfDiagnosis' | 'yearOfDiagnosis'>;

/** "06/2023", however it was typed. What can't be read stays as it is, to be refused. */
export function normalizeMonth(typed: string): string {
  const [, month, year] = /^\s*(0?[1-9]|1[0-2])\D*(\d{4})\s*$/.exec(typed) ?? [];
  return month ? `${month.padStart(2, '0')}/${year}` : typed;
}

/** Most back ends take the months of this year, so far, and of the ten before it. `acceptsAnyYear`: of all before it. */
export function isAcceptedMonth(month: string, today: Date, acceptsAnyYear = false): boolean {
  const date = parseMonth(month);
  return (
    date.getFullYear() >= (acceptsAnyYear ? 1900 : earliestYear(today)) && !isAfter(date, today)
  );
}

export function earliestYear(today: Date): number {
  return today.getFullYear() - 10;
}

/** "June 2023"; nothing where the name tells an earlier year, and the month is only the first one that was taken. */
export function diagnosisText(illness: AdditionMedicalDetail): string {
  const { monthOfDiagnosis: month, nameOfIllness, yearOfDiagnosis: year } = illness;
  const [yearInName] = /\b(19|20)\d\d\b/.exec(nameOfIllness) ?? [];
  const isPlaceholder = yearInName && yearInName < year && diagnosisMonth(illness).startsWith('01');
  return isPlaceholder ? '' : `${month ?? ''} ${year ?? ''}`.trim();
}

/** The month was sent by its name; some saved quotes have its number. */
export function diagnosisMonth({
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

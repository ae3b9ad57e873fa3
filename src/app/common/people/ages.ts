import { AbstractControl, ValidatorFn } from '@angular/forms';
import { addDays, differenceInCalendarDays, subDays, subYears } from 'date-fns';
import { ageInDays, ageInYears, isValidDate, latestBirthDate, parseDate } from '../fields/dates';

/** How old an insured person may be, and how that is told. */
export interface AgeLimits {
  /** For small children, whose age is counted in days. */
  fromDays?: number;
  /** In completed years, as all that follows */
  fromYears?: number;
  toYears?: number;
  /** For those who may join until this birthday, and on it. */
  toBirthday?: number;
  /** Told beside the birth date: "18 years or older" */
  hint: string;
  tooYoungText: string;
  /** Left out where the text above tells both limits. */
  tooOldText?: string;
}

export const ADULT_AGES: AgeLimits = {
  fromYears: 18,
  hint: '18 years or older',
  tooYoungText: 'Adults must be at least 18 years old',
};

/** For whoever signs something or receives money. */
export const LEGAL_AGE: AgeLimits = {
  ...ADULT_AGES,
  tooYoungText: 'This person must be at least 18 years old',
};

const FUTURE_BIRTH_DATE = 'Enter a date of birth that is not in the future';

export const ANY_AGE: AgeLimits = { hint: '', tooYoungText: FUTURE_BIRTH_DATE };

/** What is wrong with an age; nothing with a date that can't be read. */
export function ageErrorText(limits: AgeLimits, birthDate: string, today: Date): string {
  if (!isValidDate(birthDate)) return '';
  const { fromDays = 0, fromYears = 0, tooYoungText } = limits;
  const days = ageInDays(birthDate, today);
  if (days < 0) return FUTURE_BIRTH_DATE;
  if (days < fromDays || ageInYears(birthDate, today) < fromYears) return tooYoungText;
  const { first } = birthDateRange(limits, today);
  return first && differenceInCalendarDays(parseDate(birthDate), first) < 0
    ? (limits.tooOldText ?? tooYoungText)
    : '';
}

/** The limits are looked up each time, as they may depend on what else is chosen. */
export function ageValidator(limits: () => AgeLimits): ValidatorFn {
  return ({ value }: AbstractControl<string>) => {
    const errorText = isValidDate(value) && ageErrorText(limits(), value, new Date());
    return errorText ? { age: errorText } : null;
  };
}

/** The birth dates that a calendar offers. */
export function birthDateRange({ fromDays = 0, fromYears, ...limits }: AgeLimits, today: Date) {
  const { toBirthday, toYears } = limits;
  return {
    first: toBirthday
      ? earliestBirthDate(toBirthday, subDays(today, 1))
      : toYears
        ? earliestBirthDate(toYears + 1, today)
        : null,
    last: fromYears ? latestBirthDate(fromYears, today) : subDays(today, fromDays),
  };
}

/** The earliest birth date of somebody who is not that old yet on a day. */
function earliestBirthDate(years: number, date: Date): Date {
  return addDays(subYears(date, years), 1);
}

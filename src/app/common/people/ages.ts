import { AbstractControl, ValidatorFn } from '@angular/forms';
import { addDays, differenceInCalendarDays, subDays, subYears } from 'date-fns';
import {
  getAgeInDays,
  getAgeInYears,
  getLatestBirthDate,
  isValidDate,
  parseDate,
} from '../fields/dates';

export interface AgeLimits {
  /** Minimum age in days, for babies. */
  minAgeInDays?: number;
  minAgeInYears?: number;
  maxAgeInYears?: number;
  /**
   * The last birthday on which people are accepted, for example 65. They are refused from the next day. With a
   * `maxAgeInYears` of 65, they are accepted until the day before they turn 66.
   */
  acceptedUntilBirthday?: number;
  /** The hint below the date of birth, such as "18 years or older". */
  hint: string;
  tooYoungText: string;
  /** The error for people who are too old. By default, it is `tooYoungText`, which should then name both limits. */
  tooOldText?: string;
}

export const ADULT_AGE_LIMITS: AgeLimits = {
  minAgeInYears: 18,
  hint: '18 years or older',
  tooYoungText: 'Adults must be at least 18 years old',
};

/** Age limits for people who sign documents or receive money. */
export const LEGAL_AGE: AgeLimits = {
  ...ADULT_AGE_LIMITS,
  tooYoungText: 'This person must be at least 18 years old',
};

const FUTURE_BIRTH_DATE = 'Enter a date of birth that is not in the future';

export const ANY_AGE: AgeLimits = { hint: '', tooYoungText: FUTURE_BIRTH_DATE };

/** Returns '' for an invalid date, because `dateValidator` reports it. */
export function getAgeErrorText(limits: AgeLimits, birthDate: string, today: Date): string {
  if (!isValidDate(birthDate)) return '';
  const { minAgeInDays = 0, minAgeInYears = 0, tooYoungText } = limits;
  const ageInDays = getAgeInDays(birthDate, today);
  if (ageInDays < 0) return FUTURE_BIRTH_DATE;
  if (ageInDays < minAgeInDays || getAgeInYears(birthDate, today) < minAgeInYears)
    return tooYoungText;
  const { first: earliestBirthDate } = getBirthDateRange(limits, today);
  return earliestBirthDate && differenceInCalendarDays(parseDate(birthDate), earliestBirthDate) < 0
    ? (limits.tooOldText ?? tooYoungText)
    : '';
}

/**
 * Validates a date of birth. The limits are passed as a function, because they may depend on other entries, such as the
 * trip.
 */
export function createAgeValidator(getAgeLimits: () => AgeLimits): ValidatorFn {
  return ({ value }: AbstractControl<string>) => {
    const errorText = isValidDate(value) && getAgeErrorText(getAgeLimits(), value, new Date());
    return errorText ? { age: errorText } : null;
  };
}

export function getBirthDateRange(
  { minAgeInDays = 0, minAgeInYears, ...limits }: AgeLimits,
  today: Date,
) {
  const { acceptedUntilBirthday, maxAgeInYears } = limits;
  return {
    first: acceptedUntilBirthday
      ? getEarliestBirthDateUnder(acceptedUntilBirthday, subDays(today, 1))
      : maxAgeInYears
        ? getEarliestBirthDateUnder(maxAgeInYears + 1, today)
        : null,
    last: minAgeInYears ? getLatestBirthDate(minAgeInYears, today) : subDays(today, minAgeInDays),
  };
}

/** Returns the earliest date of birth of a person who is younger than `age` on `date`. */
function getEarliestBirthDateUnder(age: number, date: Date): Date {
  return addDays(subYears(date, age), 1);
}

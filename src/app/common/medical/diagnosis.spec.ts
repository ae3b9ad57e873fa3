/*
 * Checks how months of diagnosis are read, validated, shown and saved, with one table of examples
 * for each rule.
 */
import {
  formatDiagnosisMonthForField,
  formatDiagnosisMonthForSummary,
  isAcceptedDiagnosisMonth,
  normalizeMonth,
  toDiagnosis,
} from './diagnosis';
import { newIllness } from './medical.rules';

/**
 * Months count from 0, so this is 15 June 2026. The current month, 06/2026, is accepted because it
 * parses as 1 June, and the earliest accepted year is 2026 - 10 = 2016.
 */
const TODAY = new Date(2026, 5, 15);

// "12023" has to become 01/2023, since a 12 would leave only three digits for the year. Entries
// that don't fit, such as "13/2023", come back unchanged and are then refused.
it.each([
  ['062023', '06/2023', true],
  ['6/2023', '06/2023', true],
  ['12023', '01/2023', true],
  [' 12 - 2023', '12/2023', true],
  ['06/2026', '06/2026', true],
  ['07/2026', '07/2026', false],
  ['01/2016', '01/2016', true],
  ['12/2015', '12/2015', false],
  ['13/2023', '13/2023', false],
  ['2023', '2023', false],
])('turns the entry "%s" into "%s" (accepted: %s)', (typed, month, taken) => {
  expect([normalizeMonth(typed), isAcceptedDiagnosisMonth(month, TODAY)]).toEqual([month, taken]);
});

// With any year allowed, the lower limit is 1900, which refuses the year 0998, but future months
// are still refused.
it.each([
  ['03/1998', true],
  ['07/2026', false],
  ['03/0998', false],
])('if the back end takes illnesses of any year, %s is accepted: %s', (month, taken) => {
  expect(isAcceptedDiagnosisMonth(month, TODAY, true)).toBe(taken);
});

// The month is hidden only if it is January and the name contains an earlier year than the saved
// one. 2011 with January 2016 is hidden, 2011 with June 2016 is not, nor is 2016 with January
// 2016.
it.each([
  ['Diabetes', 'January', '2016', 'January 2016'],
  ['Diabetes since 2011', 'January', '2016', ''],
  ['Diabetes since 2011', '1', '2016', ''],
  ['Diabetes since 2011', 'June', '2016', 'June 2016'],
  ['Diabetes since 2016', 'January', '2016', 'January 2016'],
])('shows “%s”, saved with %s %s, as diagnosed in "%s"', (nameOfIllness, month, year, told) => {
  const illness = { ...newIllness(), nameOfIllness, monthOfDiagnosis: month };
  expect(formatDiagnosisMonthForSummary({ ...illness, yearOfDiagnosis: year })).toBe(told);
});

it.each([
  ['June', '2023', '06/2023'],
  ['5', '2020', '05/2020'],
  ['', '', ''],
])('reads the saved month "%s" and year "%s" as "%s"', (monthOfDiagnosis, year, month) => {
  expect(formatDiagnosisMonthForField({ monthOfDiagnosis, yearOfDiagnosis: year })).toBe(month);
});

it('sends the name of the month', () => {
  expect(toDiagnosis('06/2023')).toEqual({ monthOfDiagnosis: 'June', yearOfDiagnosis: '2023' });
});

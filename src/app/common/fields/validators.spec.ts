/*
 * Runs validators on real controls and compares the exact error text. An empty `text` in a row
 * stands for a valid entry, for which null is expected.
 */
import { FormControl } from '@angular/forms';
import { dateValidator, mobileNumberValidator, panValidator } from './validators';

// Ten equal digits are refused, so 5555555555 fails, while 5555555558 passes.
it.each([
  [dateValidator, '5/1/79', 'Enter the year with 4 digits'],
  [dateValidator, '05/01/979', 'Enter the year with 4 digits'],
  [dateValidator, '31/02/1979', 'Enter a valid date, for example 14/03/1978'],
  [dateValidator, '05/01', 'Enter a valid date, for example 14/03/1978'],
  [panValidator, 'ABC1234DEF', 'A PAN has five letters, then four digits, then one letter'],
  [panValidator, 'ABCDE1234', 'Enter all 10 characters of the PAN'],
  [mobileNumberValidator, '5555555555', 'Enter a 10-digit mobile number'],
  [mobileNumberValidator, '5555555558', ''],
])('says what is wrong with an entry (%#: %s)', (check, entry, text) => {
  expect(check(new FormControl(entry))).toEqual(text ? { rule: text } : null);
});

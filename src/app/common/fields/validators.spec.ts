import { FormControl } from '@angular/forms';
import { mobileNumber, pan, realDate } from './validators';

it.each([
  [realDate, '5/1/79', 'Write the year with 4 digits'],
  [realDate, '05/01/979', 'Write the year with 4 digits'],
  [realDate, '31/02/1979', 'Enter a real date, like 14/03/1978'],
  [realDate, '05/01', 'Enter a real date, like 14/03/1978'],
  [pan, 'ABC1234DEF', 'A PAN has five letters, four digits and a letter'],
  [pan, 'ABCDE1234', 'Enter the 10 letters and digits of the PAN'],
  [mobileNumber, '5555555555', 'Enter the 10 digits of a mobile number'],
  [mobileNumber, '5555555558', ''],
])('says what is wrong with an entry (%#: %s)', (check, entry, text) => {
  expect(check(new FormControl(entry))).toEqual(text ? { rule: text } : null);
});

/*
 * Checks that the various date forms in replies become "dd/MM/yyyy", and that other text stays
 * unchanged.
 */
import { formatDateFromReply } from './dates';

// With 5.5 hours added, 18:30 UTC on 3 March is 00:00 on 4 March, but 18:29 is still 23:59 on 3
// March.
it.each([
  ['04/03/2027', '04/03/2027'],
  ['04-03-2027 00:00:00', '04/03/2027'],
  ['4/3/2027', '04/03/2027'],
  ['2027-03-04T09:15:00', '04/03/2027'],
  ['4 Mar 2027', '04/03/2027'],
  [String(Date.UTC(2027, 2, 3, 18, 30)), '04/03/2027'], // midnight in India
  [String(Date.UTC(2027, 2, 3, 18, 29)), '03/03/2027'],
  ['in March', 'in March'],
  [undefined, ''],
])('reads the date %j as "%s"', (told, day) => {
  expect(formatDateFromReply(told)).toBe(day);
});

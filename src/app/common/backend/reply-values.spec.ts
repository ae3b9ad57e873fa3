/*
 * Checks that `toYesNo` ignores case and reads null, undefined and "false" as "No".
 */
import { ReplyFlag, toYesNo } from './reply-values';

it.each<[ReplyFlag | undefined, string]>([
  [true, 'Yes'],
  ['Y', 'Yes'],
  ['yes', 'Yes'],
  ['1', 'Yes'],
  ['false', 'No'],
  [null, 'No'],
  [undefined, 'No'],
])('reads the answer %j as "%s"', (flag, answer) => {
  expect(toYesNo(flag)).toBe(answer);
});

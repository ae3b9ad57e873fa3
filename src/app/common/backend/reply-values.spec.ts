import { answerIn, Flag } from './reply-values';

it.each<[Flag | undefined, string]>([
  [true, 'Yes'],
  ['Y', 'Yes'],
  ['yes', 'Yes'],
  ['1', 'Yes'],
  ['false', 'No'],
  [null, 'No'],
  [undefined, 'No'],
])('reads the answer %j as "%s"', (flag, answer) => {
  expect(answerIn(flag)).toBe(answer);
});

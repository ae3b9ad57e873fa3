import { Flag, isYes, yesNo } from './reply-values';

it.each<[Flag | undefined, boolean, string]>([
  [true, true, 'Yes'],
  ['Y', true, 'Yes'],
  ['yes', true, 'No'], // tells nothing of how far a quote has come
  ['1', true, 'No'],
  ['false', false, 'No'],
  ['No', false, 'No'],
  [null, false, 'No'],
  [undefined, false, 'No'],
])('knows whether %j is a yes: %s, and of a quote: %s', (flag, isOne, progress) => {
  expect([isYes(flag), yesNo(flag)]).toEqual([isOne, progress]);
});

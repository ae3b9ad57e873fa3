/*
 * Checks which price change is reported after a chain of steps, and which step it is put down to.
 * `take` feeds the changes of one step into the next, as a sale does, and some rows then add a
 * price that only the summary has found.
 */
import { Product } from '../product/product';
import { LastStepChanges, LocalQuoteState } from '../session/page-models';
import { getLastStepChanges, withPriceChange } from './last-step';

const PRODUCT = { premium: ({ price }) => price } as Product<{ price: number }>;

/** Takes a step from each price to the next, and returns the last step. 0 is an unknown price. */
function take(isComplete: boolean, ...prices: number[]): LastStepChanges {
  // `slice` shifts the index by one, so `prices[at]` is the price before the step.
  return prices.slice(1).reduce<LocalQuoteState>(
    (localState, price, at) => ({
      isComplete,
      lastStep: getLastStepChanges(
        PRODUCT,
        { price },
        { price: prices[at] },
        { address: `/${at + 1}` },
        localState,
      ),
    }),
    {},
  ).lastStep!;
}

// With 100, 0, 0, 150, the first step loses the price, the second keeps that report, and the third
// completes it: from 100 to 150, still under '/1'.
it.each<[string, LastStepChanges, string, LastStepChanges['price']]>([
  ['after each step', take(false, 100, 120, 150), '/2', { before: 120, now: 150 }],
  ['after steps without a price', take(false, 100, 0, 0, 150), '/1', { before: 100, now: 150 }],
  ['but not the first one', take(false, 0, 0, 150), '/2', undefined],
  [
    'since the last summary, once the sale was complete',
    take(true, 100, 120, 150),
    '/2',
    { before: 100, now: 150 },
  ],
  [
    'also after another step that keeps it',
    take(true, 100, 120, 120),
    '/1',
    { before: 100, now: 120 },
  ],
  ['but not if the old price is back', take(true, 100, 120, 100), '/2', undefined],
  [
    'which only the summary has requested',
    withPriceChange(take(true, 100, 0), 0, 150),
    '/1',
    { before: 100, now: 150 },
  ],
  [
    'which has changed only on the summary',
    withPriceChange(take(true, 100, 100), 100, 150),
    '/1',
    { before: 100, now: 150 },
  ],
])('reports a new price: %s', (_, step, address, price) => {
  expect(step).toMatchObject({ address, price });
});

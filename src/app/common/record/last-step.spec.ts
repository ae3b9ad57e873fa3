import { Product } from '../product/product';
import { LastStepChanges, QuoteNotes } from '../session/page-models';
import { getLastStepChanges, withPriceChange } from './last-step';

const PRODUCT = { premium: ({ price }) => price } as Product<{ price: number }>;

/** A step from each price to the next. 0: it is not known yet. */
function take(isComplete: boolean, ...prices: number[]): LastStepChanges {
  return prices.slice(1).reduce<QuoteNotes>(
    (notes, price, at) => ({
      isComplete,
      lastStep: getLastStepChanges(
        PRODUCT,
        { price },
        { price: prices[at] },
        { address: `/${at + 1}` },
        notes,
      ),
    }),
    {},
  ).lastStep!;
}

it.each<[string, LastStepChanges, string, LastStepChanges['price']]>([
  ['step by step', take(false, 100, 120, 150), '/2', { before: 120, now: 150 }],
  ['once there is one again', take(false, 100, 0, 0, 150), '/1', { before: 100, now: 150 }],
  ['no first price', take(false, 0, 0, 150), '/2', undefined],
  ['from summary to summary', take(true, 100, 120, 150), '/2', { before: 100, now: 150 }],
  ['past a step that keeps it', take(true, 100, 120, 120), '/1', { before: 100, now: 120 }],
  ['no price that was taken back', take(true, 100, 120, 100), '/2', undefined],
  [
    'what only the summary asks for',
    withPriceChange(take(true, 100, 0), 0, 150),
    '/1',
    { before: 100, now: 150 },
  ],
  [
    'what only the summary finds out',
    withPriceChange(take(true, 100, 100), 100, 150),
    '/1',
    { before: 100, now: 150 },
  ],
])('tells a new price: %s', (_, step, address, price) => {
  expect(step).toMatchObject({ address, price });
});

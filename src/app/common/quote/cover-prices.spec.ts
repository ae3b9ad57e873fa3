/*
 * Tests how CoverPrices derives a cover's price from two lists of totals, one total for each term.
 * The tests record switches first and then call deduceCoverPrice, which uses up the recorded
 * changes.
 */
import { CoverPrices } from './cover-prices';

describe('the price of a cover', () => {
  const before = [1000, 1900, 2700];
  const now = [1100, 2090, 2970];
  const added = [100, 190, 270];

  it.each([
    ['is known once it alone was switched on', ['cash'], true, added],
    ['is known once it alone was switched off', ['cash'], false, added.map((price) => -price)],
    ['is not known when another was switched too', ['cash', 'abroad'], true, undefined],
    ['is not known when it was switched on and off again', ['cash', 'cash'], true, undefined],
  ])('%s', (_, switched, isOn, price) => {
    const prices = new CoverPrices();
    // The second 'cash' deletes the first one's entry, so no switch is left to explain the
    // difference.
    switched.forEach((cover) => prices.trackCoverSwitch(cover, isOn));
    prices.deduceCoverPrice(before, now);
    expect(prices.pricesByCover()['cash']).toEqual(price);
  });

  it('stays known after other changes, until the plan changes', () => {
    const prices = new CoverPrices();
    prices.trackCoverSwitch('cash', true);
    prices.deduceCoverPrice(before, now);
    prices.trackCoverSwitch('abroad', true);
    // Without this mark, 'abroad' would be the only switch and would get the same prices as
    // 'cash'.
    prices.markNonCoverChange();
    prices.deduceCoverPrice(before, now);
    expect(prices.pricesByCover()).toEqual({ cash: added });
    prices.clearPrices();
    expect(prices.pricesByCover()).toEqual({});
  });
});

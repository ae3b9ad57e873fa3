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
    switched.forEach((cover) => prices.noteSwitch(cover, isOn));
    prices.updatePrices(before, now);
    expect(prices.prices()['cash']).toEqual(price);
  });

  it('stays known after other changes, until the plan changes', () => {
    const prices = new CoverPrices();
    prices.noteSwitch('cash', true);
    prices.updatePrices(before, now);
    prices.noteSwitch('abroad', true);
    prices.noteOtherChange();
    prices.updatePrices(before, now);
    expect(prices.prices()).toEqual({ cash: added });
    prices.clearPrices();
    expect(prices.prices()).toEqual({});
  });
});

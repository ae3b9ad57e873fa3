import { CoverPrices } from './cover-prices';

describe('the price of a cover', () => {
  const before = [1000, 1900, 2700];
  const now = [1100, 2090, 2970];
  const added = [100, 190, 270];

  it.each([
    ['is known once it alone was switched on', ['cash'], true, added],
    ['is known as well once it was switched off', ['cash'], false, added.map((price) => -price)],
    ['is not known when another was switched too', ['cash', 'abroad'], true, undefined],
    ['is not known when it was switched on and off again', ['cash', 'cash'], true, undefined],
  ])('%s', (_, switched, isOn, price) => {
    const prices = new CoverPrices<string>();
    switched.forEach((cover) => prices.noteSwitch(cover));
    prices.compare(before, now, () => isOn);
    expect(prices.of('cash')).toEqual(price);
  });

  it('stays known when something beside the covers has changed, until the plan does', () => {
    const prices = new CoverPrices<string>();
    prices.noteSwitch('cash');
    prices.compare(before, now, () => true);
    prices.noteSwitch('abroad');
    prices.noteOtherChange();
    prices.compare(before, now, () => true);
    expect([prices.of('cash'), prices.of('abroad')]).toEqual([added, undefined]);
    prices.forget();
    expect(prices.of('cash')).toBeUndefined();
  });
});

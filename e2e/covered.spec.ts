import { BREVOLA, DEVAZU, KINFOLD, NIRVASA, THP, VAREL_TOPUP } from './products';
import { press } from './support/entries';
import { expectAccessible } from './support/page';
import { expect, test } from './support/test';

for (const [product, told] of [
  [BREVOLA, 'GoldUp to ₹15 lakh'],
  [DEVAZU, 'ClassicSharedSupremeSingleEliteAny'],
  [KINFOLD, 'A yearly health check-up'],
  [NIRVASA, 'Up to the sum insured of each year'],
  [THP, 'Hospital cash, if chosen'],
  [VAREL_TOPUP, 'VarelTopUp pays ₹5 lakh'],
] as const) {
  test.describe(product.name, () => {
    test.use({ product });

    test('what is covered stands beside the plans', async ({ page, sale }) => {
      const [, [prices]] = Object.values(product.steps);
      await sale.open(prices, await sale.quote('quoted'));
      await press(page, 'What is covered');
      const covered = page.getByRole('dialog', { name: 'What is covered' });
      await expect(covered).toContainText(told);
      await expectAccessible(page);
      await press(covered, 'Close');
    });
  });
}

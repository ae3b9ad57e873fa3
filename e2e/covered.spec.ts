import { BENEFITS } from '../src/environments/insurer/benefits';
import { COVERS } from '../src/environments/insurer/health';
import { BREVOLA, DEVAZU, KINFOLD, NIRVASA, THP, VAREL_TOPUP } from './products';
import { press } from './support/entries';
import { expectAccessible } from './support/page';
import { expect, test } from './support/test';

for (const [product, extraCover] of [
  [BREVOLA, ''],
  [DEVAZU, ''],
  [KINFOLD, COVERS['Health and wellness']],
  [NIRVASA, ''],
  [THP, COVERS['Hospital cash']],
  [VAREL_TOPUP, ''],
] as const) {
  test.describe(product.name, () => {
    test.use({ product });

    test('what is covered stands beside the plans', async ({ page, sale }) => {
      const [, [prices]] = Object.values(product.steps);
      await sale.open(prices, await sale.quote('quoted'));
      await press(page, 'What is covered');
      const covered = page.getByRole('dialog', { name: 'What is covered' });
      const benefits = BENEFITS[product.name as keyof typeof BENEFITS].covered;
      expect(benefits).not.toHaveLength(0);
      for (const [name, text] of benefits) {
        const told = typeof text === 'string' ? text : Object.entries(text).flat().join('');
        await expect(covered).toContainText(name + told);
      }
      await expect(covered).toContainText(extraCover);
      await expectAccessible(page);
      await press(covered, 'Close');
    });
  });
}

import * as products from './products';
import { expect, test } from './support/test';

// Whatever is sold: a paid quote is only read, and its first form begins the next sale.
const SELLER = { globals: { enableruvivoProducts: true } }; // may begin a sale of each product

for (const [name, product] of Object.entries(products)) {
  test.describe(name, () => {
    test.use({ product });

    test('forms of a paid quote', async ({ page, sale }) => {
      const forms = Object.values(product.steps).slice(0, -1).flat();
      await sale.open(forms.at(-1)!, await sale.quote('paid'), SELLER);
      await expect(page.getByRole('heading', { name: 'The premium is paid' })).toBeVisible();

      await page.goto(sale.at(forms[0]));
      await expect(page.getByRole('heading', { level: 1 })).toContainText('?');
      expect(await sale.record()).toBeNull();
    });
  });
}

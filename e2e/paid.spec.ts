import * as products from './products';
import { expect, test } from './support/test';

for (const [name, product] of Object.entries(products)) {
  test.describe(name, () => {
    test.use({ product });

    test('a paid quote is only read', async ({ page, sale }) => {
      const { steps, summaryScreen } = product;
      const screens = Object.values(steps).flat();
      const quote = await sale.quote('paid');
      const isPaid = page.getByRole('heading', { name: 'The premium is paid' });
      if (name !== 'OLVANE') {
        await page.goto(sale.linkTo(quote.quoteId)); // as the customer
        await expect(isPaid).toBeVisible();
      }
      await sale.open(screens[screens.indexOf(summaryScreen) - 1], quote);
      await expect(page).toHaveURL(sale.at(summaryScreen));
      await expect(isPaid).toBeVisible();
      await page.goto(sale.at(screens[0]));
      await expect.poll(() => sale.record()).toBeNull(); // the next sale
    });
  });
}

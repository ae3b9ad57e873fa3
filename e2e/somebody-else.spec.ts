import { Page } from '@playwright/test';
import { CAR, DEVAZU, HEMAVARA, KINFOLD, TRAVORA } from './products';
import { attach, press } from './support/entries';
import { expect, test } from './support/test';

const title = (page: Page) => page.getByRole('heading', { level: 1 });

/** Types another name over whoever buys, and goes on from form to form. Gives the titles of those that came. */
async function typeOver(page: Page, change: string): Promise<string[]> {
  await press(page, change);
  const panel = page.getByRole('button', { name: /^Arvind/ }).first();
  const name = page.getByLabel('First name').filter({ visible: true }).first();
  await panel.or(name).first().waitFor();
  if (!(await name.isVisible())) await panel.click();
  await name.fill('Vijay');
  await press(page, 'Continue');
  await press(page, 'Somebody else');
  const titles: string[] = [];
  for (;;) {
    const news = page.getByText('This page still says what was told of Arvind');
    await news
      .or(title(page).filter({ hasText: /^Check and/ }))
      .first()
      .waitFor();
    const now = await title(page).innerText();
    if (now.startsWith('Check and')) return titles;
    titles.push(now);
    await page.getByRole('button', { name: /^(Continue|See (the )?prices?)$/ }).click();
    await expect(title(page)).not.toHaveText(now);
  }
}

for (const [product, change, forms] of [
  [DEVAZU, 'Change: People', 5],
  [KINFOLD, 'Change: People', 5],
  [TRAVORA, 'Change: Proposer', 4],
  [HEMAVARA, 'Change: Proposer', 5],
  [CAR, 'Change: Proposer', 4],
] as const) {
  test.describe(product.name, () => {
    test.use({ product });

    test('all forms open once more for somebody else, and lead back', async ({ page, sale }) => {
      await sale.open(product.summaryScreen, await sale.quote('proposer'));
      expect(await typeOver(page, change)).toHaveLength(forms);
      await expect(page.getByText('Vijay').first()).toBeVisible();
    });
  });
}

test.describe('a proof of address', () => {
  test.use({ product: DEVAZU });

  test('counts for nobody who buys later', async ({ page, sale }) => {
    const changes = {
      calculatePremiumData: { city: 'New Delhi' },
      proposerDetailsData: { city: 'New Delhi', state: 'Delhi' },
    };
    const isMissing = page.getByText('Add the address proof before the payment');
    await sale.open(DEVAZU.summaryScreen, await sale.quote('proposer', { changes }));
    await expect(isMissing).toBeVisible();
    await attach(page, 'Address proof');
    await expect(isMissing).toBeHidden();
    await typeOver(page, 'Change: People');
    await expect(page.getByText('Added before the proposer was changed')).toBeVisible();
    await expect(isMissing).toBeVisible();
    await attach(page, 'Address proof');
    await expect(isMissing).toBeHidden();
  });
});

/*
 * Checks where a sale offers the buttons for covers and policy terms, and that the lists they open
 * hold the benefit texts of the app itself. Each test makes a quote, opens one step of the sale
 * with it and then looks at the price bar, the page or the dialog. Where a block sets a product
 * with test.use, the sale fixture works with that product; the two tests that loop over products
 * build their own Sale for each one. Expected cover texts come from BENEFITS and COVERS, so new
 * wording there needs no change here, while button names are written out.
 */
import { BENEFITS } from '../src/environments/insurer/benefits';
import { COVERS } from '../src/environments/insurer/health';
import {
  BREVOLA,
  CAR,
  DEVAZU,
  DEVUDUD,
  HEMAVARA,
  KINFOLD,
  NIRVASA,
  OLVANE,
  REPAYO,
  SAMPARA,
  THP,
  TRAVORA,
  TWO_WHEELER,
  VAREL_TOPUP,
} from './products';
import { press } from './support/entries';
import { expectAccessible } from './support/page';
import { bar, Sale } from './support/sale';
import { expect, test } from './support/test';

test.describe('the price at the bottom of a page', () => {
  test.use({ product: HEMAVARA });

  test('has links to what is covered and to the policy terms', async ({ page, sale, isMobile }) => {
    await sale.open('proposerDetails', await sale.quote('quoted'));
    const price = bar(page).getByRole('button', { name: '₹' });
    // On a phone, the links are part of the price details, which this key press opens; on a
    // desktop they are there from the start.
    if (isMobile) await price.press('Enter');
    await expectAccessible(page);
    const covered = bar(page).getByRole('button', { name: 'What is covered' });
    if (isMobile) {
      await price.focus();
      await page.keyboard.press('Tab');
      await expect(covered).toBeFocused();
    }
    await covered.press('Enter');
    await expect(page.getByRole('dialog')).toContainText(BENEFITS.Hemavara.notCovered);
    await page.keyboard.press('Escape');
    // Closing the dialog has to give the focus back to the button that opened it, because the next
    // Tab counts on starting there to reach the policy terms.
    await expect(covered).toBeFocused();
    await page.keyboard.press('Tab');
    // The wait begins before the key press and is awaited after it, since a popup that opened
    // earlier would be missed.
    const terms = page.waitForEvent('popup'); // only the event, because a PDF has no address in the test browser
    await page.keyboard.press('Enter');
    await terms;
    await bar(page).getByRole('button', { name: 'Continue' }).focus();
    await page.keyboard.press('Tab'); // past the last element of the page
    // On a phone, the details of the price close when a field gets the focus, so that they don't
    // hide it.
    await page.getByLabel('First name').first().focus();
    await expect(covered).toBeVisible({ visible: !isMobile });
  });

  test('is fully readable on a small phone with large letters', async ({
    page,
    sale,
    isMobile,
  }) => {
    test.skip(!isMobile, 'A desktop shows it beside the page');
    await page.setViewportSize({ width: 360, height: 640 });
    await sale.open('proposerDetails', await sale.quote('quoted'));
    // Set after the page has loaded, because loading a page would discard this inline style.
    await page.evaluate(() => (document.documentElement.style.fontSize = '200%'));
    await bar(page).getByRole('button', { name: '₹' }).press('Enter');
    const heading = bar(page).getByRole('heading', { name: 'Your price' });
    // A ratio of 1 asks for the whole heading, where the default accepts any visible part. The
    // heading has to be in view without scrolling, the terms below only after it.
    await expect(heading).toBeInViewport({ ratio: 1 });
    const terms = bar(page).getByRole('button', { name: 'Policy terms' });
    await terms.scrollIntoViewIfNeeded();
    await expect(terms).toBeInViewport({ ratio: 1 });
  });
});

test('first forms without a price have their own link to the policy terms', async ({
  page,
  standIn,
}) => {
  for (const product of [CAR, DEVUDUD, OLVANE, REPAYO, SAMPARA, TRAVORA, TWO_WHEELER]) {
    const sale = new Sale(page, standIn, product);
    // Takes the first page of the first group of steps: { a: ['x', 'y'], b: ['z'] } would give
    // 'x'.
    const [[first]] = Object.values(product.steps);
    // Only the login data of the quote is passed on, not the quote, so the form opens without a
    // price.
    await sale.open(`${first}?status=new`, { auth: (await sale.quote('quoted')).auth });
    await expect(page.getByRole('button', { name: 'Policy terms and conditions' })).toBeVisible();
    const covered = page.getByRole('button', { name: 'What is covered' });
    await expect(covered).toBeVisible({ visible: product === REPAYO });
  }
});

test('first forms with a price show the links to covers and terms only once', async ({
  page,
  standIn,
  isMobile,
}) => {
  for (const product of [
    DEVAZU,
    DEVUDUD,
    HEMAVARA,
    OLVANE,
    REPAYO,
    SAMPARA,
    TRAVORA,
    TWO_WHEELER,
  ]) {
    const sale = new Sale(page, standIn, product);
    const [[first]] = Object.values(product.steps);
    await sale.open(first, await sale.quote('quoted'));
    await expect(bar(page), product.name).toContainText('₹');
    const links = page.getByRole('button', { name: /What is covered|Policy terms and conditions/ });
    const names = await links.allInnerTexts();
    // On a phone the list may be empty, as the links can be hidden in the closed price details.
    if (!isMobile) expect(names, product.name).not.toEqual([]);
    // A Set drops repeated names, so two buttons named “What is covered” would be compared with
    // one and fail.
    expect(names, product.name).toEqual([...new Set(names)]);
  }
});

test.describe("“What is covered” beside a person's extra cover", () => {
  test.use({ product: DEVAZU });

  test('opens the list at this cover', async ({ page, sale }) => {
    await sale.open('insurer-details', await sale.quote('quoted'));
    await page.getByRole('main').getByRole('button', { name: 'What is covered' }).first().click();
    const text = page.getByRole('dialog').getByText(COVERS['Health and wellness']);
    // Checking the text alone would also pass if the list opened at its top; being fully in view
    // shows that it was scrolled to this cover.
    await expect(text).toBeInViewport({ ratio: 1 });
  });
});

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

    test('“What is covered” beside the plans lists all covers', async ({ page, sale }) => {
      // Skips the first group of steps and takes the first page of the second, which shows the
      // plans.
      const [, [prices]] = Object.values(product.steps);
      await sale.open(prices, await sale.quote('quoted'));
      await press(page, 'What is covered'); // fails if there is a second such link beside the price
      const covered = page.getByRole('dialog', { name: 'What is covered' });
      const benefits = BENEFITS[product.name as keyof typeof BENEFITS].covered;
      // With an empty list, the loop below would pass without having compared anything.
      expect(benefits).not.toHaveLength(0);
      for (const [name, text] of benefits) {
        // A benefit is one text or an object of named parts. The parts are joined without spaces,
        // as in the dialog's text content: { Room: 'Any', ICU: 'Full' } becomes “RoomAnyICUFull”.
        const told = typeof text === 'string' ? text : Object.entries(text).flat().join('');
        await expect(covered).toContainText(name + told);
      }
      await expect(covered).toContainText(extraCover);
      await expectAccessible(page);
      await press(covered, 'Close');
    });
  });
}

test.describe('without a price', () => {
  test.use({ product: THP });

  test('the policy terms can still be opened', async ({ page, sale }) => {
    await sale.open('thp-premium', await sale.quote('quoted'));
    await page.getByRole('radio', { name: 'Elite' }).check();
    // Also waits until the bar has reacted to the new plan, so that the next check doesn't look at
    // the page as it was before.
    await expect(bar(page)).toContainText('Choose the sum insured');
    await expect(page.getByRole('button', { name: 'Policy terms and conditions' })).toBeVisible();
  });
});

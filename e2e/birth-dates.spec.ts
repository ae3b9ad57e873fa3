/*
 * Checks that correcting a child's date of birth on the first form keeps what was already entered
 * for that child further on. Each test opens a prepared quote beyond that form, enters something
 * for the child, goes back, changes the date, asks for prices again and walks forward to look for
 * the entry. Three products share a test that follows a first name; the fourth product follows an
 * answer to a health question.
 */
import { BREVOLA, KINFOLD, NIRVASA, SAMPARA } from './products';
import { fill, press } from './support/entries';
import { expect, test } from './support/test';

test.skip(({ isMobile }) => !isMobile, 'The rules are the same at each width');

for (const [product, insuredScreen, changes] of [
  [BREVOLA, 'insureddetails', {}],
  [NIRVASA, 'insured-details', { autoRenewal: 'No' }],
  [SAMPARA, 'insurer-details', { autoRenewal: 'No' }],
] as const) {
  test.describe(product.name, () => {
    test.use({ product });

    test("keeps a child's name when the child's date of birth is corrected", async ({
      page,
      sale,
    }) => {
      await sale.open(insuredScreen, await sale.quote('quoted', { changes }));
      const title = page.locator('h1');
      // Playwright looks a locator up anew at each use, so this one still finds the child's panel
      // after the way back and forth.
      const child = page.locator('mat-expansion-panel').last();
      await child.getByRole('button').first().click();
      await child.getByLabel('First name').first().fill('Asha');
      await press(page, 'Back');
      await expect(title).toHaveText(/^Choose the/);
      await press(page, 'Back');
      await fill(page, { Daughter: { 'Date of birth': '14/03/2015' } });
      await press(page, 'See prices');
      await expect(title).toHaveText(/^Choose the/);
      await press(page, 'Continue');
      await expect(child).toContainText('Asha');
    });
  });
}

test.describe(KINFOLD.name, () => {
  test.use({ product: KINFOLD });

  test('keeps a child\'s "Yes" to a health question when the date of birth is corrected', async ({
    page,
    sale,
  }) => {
    await sale.open('medical-questions', await sale.quote('insured'));
    const title = page.locator('h1');
    const hospital = page.locator('ui-question', { hasText: 'stayed in hospital' });
    await fill(hospital, { Yes: true, Isha: true });
    // The headings come in the order of going back; waiting for each one keeps the next “Back”
    // from hitting the same screen twice.
    for (const before of ['Who are the insured people?', /^Choose/, 'Who should be covered?']) {
      await press(page, 'Back');
      await expect(title).toHaveText(before);
    }
    await fill(page, { Daughter: { 'Date of birth': '14/03/2015' } });
    await press(page, 'See prices');
    for (const next of [/^Choose/, 'Who are the insured people?']) {
      await expect(title).toHaveText(next);
      await press(page, 'Continue');
    }
    await expect(title).toHaveText('Health questions');
    await expect(hospital.getByRole('checkbox', { name: 'Isha' })).toBeChecked();
  });
});

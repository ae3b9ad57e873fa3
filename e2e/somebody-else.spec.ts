/*
 * Changes the proposer's first name from the summary and checks whether the app takes it for a
 * correction or for another person. `typeOver` makes the round trip from the summary to the form
 * and back, and the tests then read the messages on the summary. "Arvind" to "Arwind" passes as a
 * slip, while "Vijay" is announced as somebody else.
 */
import { Page } from '@playwright/test';
import { CAR, DEVAZU, HEMAVARA, KINFOLD, NIRVASA, TRAVORA } from './products';
import { attach, press } from './support/entries';
import { expect, test } from './support/test';

const told = (page: Page) => page.getByText('All other details are the same as before');

/** Replaces the proposer's first name, and continues to the summary. */
async function typeOver(page: Page, change: string, typed: string): Promise<void> {
  await press(page, change);
  const panel = page.getByRole('button', { name: /^(Ar[vw]ind|Vijay)/ }).first();
  const name = page.getByLabel('First name').filter({ visible: true }).first();
  // The field is either open already or inside a closed panel. `isVisible` doesn't wait, so one of
  // the two has to be there before it is asked.
  await panel.or(name).first().waitFor();
  if (!(await name.isVisible())) await panel.click();
  await name.fill(typed);
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(/^Check and/);
  // Waits until the summary is ready, because callers go on with `toBeHidden`, which would pass
  // too early on a page that is still loading.
  await expect(page.getByRole('button', { name: /consent|Agree by code/ })).toBeEnabled();
}

for (const [product, change] of [
  [DEVAZU, 'Change: People'],
  [KINFOLD, 'Change: People'],
  [TRAVORA, 'Change: Proposer'],
  [HEMAVARA, 'Change: Proposer'],
  [CAR, 'Change: Proposer'],
] as const) {
  test.describe(product.name, () => {
    test.use({ product });

    test('saves a new name, and says which name it replaced', async ({ page, sale }) => {
      await sale.open(product.summaryScreen, await sale.quote('proposer'));
      await typeOver(page, change, 'Vijay');
      await expect(told(page)).toContainText('Arvind Mehta is now Vijay Mehta.');
      // The message has to show on the form, too, and outlast both Back and a reload, so it can't
      // live only in the memory of the page.
      await press(page, change);
      await expect(told(page)).toBeVisible();
      await press(page, 'Back');
      await page.reload();
      await expect(told(page)).toBeVisible();
    });
  });
}

for (const product of [KINFOLD, NIRVASA]) {
  test.describe(`${product.name}: a customer who can't change dates of birth`, () => {
    test.use({ product });

    test('can correct a name, and learns who can insure another person', async ({ page, sale }) => {
      const { quoteId } = await sale.quote('proposer');
      await page.goto(sale.linkTo(quoteId));
      await typeOver(page, 'Change: People', 'Arwind');
      await expect(told(page)).toBeHidden();
      // The name is compared with the last saved one, so the message says "Arwind" and not the
      // earlier "Arvind".
      await typeOver(page, 'Change: People', 'Vijay');
      await expect(told(page)).toContainText('Arwind Mehta is now Vijay Mehta.');
      await expect(
        page.getByText(
          'You can’t change dates of birth here. To insure another person, ask your agent',
        ),
      ).toBeVisible();
    });
  });
}

test.describe('a proof of address', () => {
  test.use({ product: DEVAZU });

  test('is valid only for the proposer at the time of the upload', async ({ page, sale }) => {
    const changes = {
      calculatePremiumData: { city: 'New Delhi' },
      proposerDetailsData: { city: 'New Delhi', state: 'Delhi' },
    };
    const isMissing = page.getByText('Add the address proof before the payment');
    await sale.open(DEVAZU.summaryScreen, await sale.quote('proposer', { changes }));
    await expect(isMissing).toBeVisible();
    await attach(page, 'Address proof');
    await expect(isMissing).toBeHidden();
    for (const slip of ['Arwind', 'Arvind']) {
      await typeOver(page, 'Change: People', slip);
      await expect(isMissing).toBeHidden();
    }
    await typeOver(page, 'Change: People', 'Vijay');
    await expect(
      page.getByText('This document was added before the proposer was changed'),
    ).toBeVisible();
    await expect(isMissing).toBeVisible();
    // The proof stays tied to the person it was uploaded for: going back to Arvind makes it valid
    // again without a new upload, while Vijay needs one of his own.
    await typeOver(page, 'Change: People', 'Arvind');
    await expect(isMissing).toBeHidden();
    await typeOver(page, 'Change: People', 'Vijay');
    await attach(page, 'Address proof');
    await expect(isMissing).toBeHidden();
  });
});

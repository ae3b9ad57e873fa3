import { Page } from '@playwright/test';
import { DEVAZU, HEMAVARA, KINFOLD, SAMPARA, TRAVORA, VAREL_TOPUP } from './products';
import { fill, press } from './support/entries';
import { agree, pay } from './support/sale';
import { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

/** How often a quote was priced or saved. */
const writes = async (standIn: StandIn) =>
  (await standIn.requests()).filter(({ path }) => /save|calculate|proposer/i.test(path)).length;
const title = (page: Page) => page.getByRole('heading', { level: 1 });

test.skip(({ isMobile }) => !isMobile, 'The rules are the same at each width');

// The agent's summary stays open while the customer, at another phone, goes on from the link. Then the agent goes
// through a form, or names who has sold it at the bank.
for (const [product, customers, agents] of [
  [DEVAZU, 'Proposer', 'People'],
  [KINFOLD, 'Proposer', 'People'],
  [TRAVORA, 'Proposer', 'Sunita'],
  [SAMPARA, 'Proposer', 'People'],
  [HEMAVARA, 'Insured home', 'Proposer'],
  [VAREL_TOPUP, 'Proposer', ''],
] as const) {
  test.describe(`two people at one sale of ${product.name}`, () => {
    test.use({ product });

    test('see what the other has changed', async ({
      page: agent,
      sale,
      standIn,
      browser,
      baseURL,
    }) => {
      const quote = await sale.quote('link sent', { loginId: agents ? undefined : 'ruvivo' });
      await sale.open(product.summaryScreen, quote);
      await expect(agent.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();

      const change = async () => {
        if (agents) return press(agent, `Change: ${agents}`);
        await fill(agent, { 'Name or employee code': 'Meena Rao (SF30114)' });
        await press(agent, 'Save the sales person');
      };

      const phone = await browser.newContext({ baseURL, reducedMotion: 'reduce' });
      const customer = await phone.newPage();
      await customer.goto(sale.linkTo(quote.quoteId));
      await press(customer, `Change: ${customers}`);
      await customer.getByLabel('House and street').first().fill('15 Hill Road');
      await press(customer, 'Continue');
      await agree(customer);
      await expect(customer.getByRole('button', { name: 'Pay now' })).toBeEnabled();

      await change();
      if (agents) await press(agent, 'Continue');
      await expect(agent.getByText('15 Hill Road').first()).toBeVisible();
      await expect(agent.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();

      await pay(customer);
      await expect(customer.getByText(/is covered|premium is paid/).first()).toBeVisible();
      const written = await writes(standIn);
      await change();
      await expect(title(agent)).toHaveText('The premium is paid');
      expect(await writes(standIn)).toBe(written);
      await phone.close();
    });
  });
}

test.describe('a summary that was left open', () => {
  test.use({ product: DEVAZU });

  test('is up to date when the agent comes back to it', async ({ page, sale }) => {
    const comeBack = () =>
      page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    const quote = await sale.quote('link sent');
    await sale.open(DEVAZU.summaryScreen, quote);
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    await sale.consent(quote.quoteId);
    await comeBack();
    await expect(page.getByText('agreed with a code')).toBeVisible();
  });
});

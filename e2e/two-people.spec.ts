import { Page } from '@playwright/test';
import { DEVAZU, HEMAVARA, KINFOLD, SAMPARA, TRAVORA, VAREL_TOPUP } from './products';
import { fill, press } from './support/entries';
import { agree, pay, Sale } from './support/sale';
import { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

/** How often a quote was priced or saved. */
const writes = async (standIn: StandIn) =>
  (await standIn.requests()).filter(({ path }) => /save|calculate|proposer/i.test(path)).length;
const title = (page: Page) => page.getByRole('heading', { level: 1 });

test.skip(({ isMobile }) => !isMobile, 'The rules are the same at each width');

// The agent's summary stays open while somebody else goes on at another phone: the customer, from the link, or a second
// seller, from the list. Then the agent goes through a form, or names who has sold it at the bank.
for (const [product, other, theirs, agents] of [
  [DEVAZU, 'customer', 'Proposer', 'People'],
  [DEVAZU, 'seller', 'Proposer', 'People'],
  [KINFOLD, 'customer', 'Proposer', 'People'],
  [TRAVORA, 'customer', 'Proposer', 'Sunita'],
  [SAMPARA, 'customer', 'Proposer', 'People'],
  [HEMAVARA, 'customer', 'Insured home', 'Proposer'],
  [VAREL_TOPUP, 'customer', 'Proposer', ''],
] as const) {
  test.describe(`agent and ${other} at one sale of ${product.name}`, () => {
    test.use({ product });

    test('see what the other has changed', async ({
      page: agent,
      sale,
      standIn,
      browser,
      baseURL,
    }) => {
      const isLinked = other === 'customer';
      const loginId = agents ? undefined : 'ruvivo';
      const quote = await sale.quote(isLinked ? 'link sent' : 'proposer', { loginId });
      await sale.open(product.summaryScreen, quote);
      await expect(agent.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();

      const change = async () => {
        if (agents) return press(agent, `Change: ${agents}`);
        await fill(agent, { 'Name or employee code': 'Meena Rao (SF30114)' });
        await press(agent, 'Save the sales person');
      };

      const phone = await browser.newContext({ baseURL, reducedMotion: 'reduce' });
      const theirPage = await phone.newPage();
      if (isLinked) await theirPage.goto(sale.linkTo(quote.quoteId));
      else await new Sale(theirPage, standIn, product).reopen(quote);
      await press(theirPage, `Change: ${theirs}`);
      await theirPage.getByLabel('House and street').first().fill('15 Hill Road');
      await press(theirPage, 'Continue');
      await agree(theirPage);
      await expect(theirPage.getByRole('button', { name: 'Pay now' })).toBeEnabled();

      await change();
      if (agents) await press(agent, 'Continue');
      await expect(agent.getByText('15 Hill Road').first()).toBeVisible();
      await expect(agent.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();

      await pay(theirPage);
      await expect(theirPage.getByText(/is covered|premium is paid/).first()).toBeVisible();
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

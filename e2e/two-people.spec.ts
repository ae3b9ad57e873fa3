import { Page } from '@playwright/test';
import { DEVAZU, KINFOLD, TRAVORA } from './products';
import { fill, press, section } from './support/entries';
import { agree, pay } from './support/sale';
import { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

/** How often a quote was priced or saved. */
const writes = async (standIn: StandIn) =>
  (await standIn.requests()).filter(({ path }) => /save|calculate/i.test(path)).length;
const title = (page: Page) => page.getByRole('heading', { level: 1 });

// The agent's summary stays open while the customer, at another phone, goes on from the link.
for (const [product, form] of [
  [DEVAZU, 'People'],
  [KINFOLD, 'People'],
  [TRAVORA, 'Sunita'],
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
      const quote = await sale.quote('link sent');
      await sale.open(product.summaryScreen, quote);
      await expect(agent.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();

      const phone = await browser.newContext({ baseURL, reducedMotion: 'reduce' });
      const customer = await phone.newPage();
      await customer.goto(sale.linkTo(quote.quoteId));
      await press(customer, 'Change: Proposer');
      await fill(section(customer, 'Address'), { 'House and street': '15 Hill Road' });
      await press(customer, 'Continue');
      await agree(customer);
      await expect(customer.getByRole('button', { name: 'Pay now' })).toBeEnabled();

      await press(agent, `Change: ${form}`);
      await press(agent, 'Continue');
      await expect(agent.getByText('15 Hill Road').first()).toBeVisible();
      await expect(agent.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();

      await pay(customer);
      await expect(customer.getByText(/is covered|premium is paid/).first()).toBeVisible();
      const written = await writes(standIn);
      await press(agent, `Change: ${form}`);
      await expect(title(agent)).toHaveText('The premium is paid');
      expect(await writes(standIn)).toBe(written);
      await phone.close();
    });
  });
}

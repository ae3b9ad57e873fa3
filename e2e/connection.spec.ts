/*
 * Interrupts the loading of scripts and the upload of a document, and checks that “Try again”
 * recovers from it. Playwright routes block the scripts, and `sale.fail` withholds the reply to an
 * upload. The tests with a second browser page, `phone`, also check that it keeps the customer's
 * link or shows the latest saved data after the retry.
 */
import { DEVAZU } from './products';
import { attach, press } from './support/entries';
import { Sale } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: DEVAZU });

// The main script starts the app, and the chunks hold parts that it loads later. They fail at
// different moments, but the customer has to get the same way out.
for (const [lost, script] of [
  ['app', '**/main*.js'],
  ['screen', '**/chunk-*.js'],
] as const) {
  test(`a customer's link can be retried when the connection drops while the ${lost} loads`, async ({
    sale,
    other: phone,
  }) => {
    const { quoteId } = await sale.quote('link sent');
    const link = sale.linkTo(quoteId);
    await phone.route(script, (route) => route.abort());
    await phone.goto(link);
    await expect(phone.getByRole('alert')).toContainText('The page did not load');
    await expect(phone).toHaveURL(link);

    await phone.context().setOffline(true);
    await press(phone, 'Try again');
    await press(phone, 'There is no connection yet. Try again');
    await expect(phone.getByRole('alert')).toContainText('no connection yet');
    // Two things block the page by now: the aborted script and the offline mode. Both have to end
    // before the last retry can succeed.
    await phone.unroute(script);
    await phone.context().setOffline(false);
    await press(phone, 'There is no connection yet. Try again');
    await expect(phone.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
    await expect(phone.getByText('Opening…')).toBeHidden();
  });
}

test("a page that did not load can be retried, and then shows the customer's latest changes", async ({
  page: customer,
  sale,
  standIn,
  other: phone,
}) => {
  const quote = await sale.quote('link sent');
  // The file names don't tell which chunk holds the summary, so each one is fetched and searched
  // for its element name. The others are passed on, because the proposer's form needs them.
  await phone.route('**/chunk-*.js', async (route) => {
    const response = await route.fetch();
    const isSummary = (await response.text()).includes('app-policy-summary');
    return isSummary ? route.abort() : route.fulfill({ response });
  });
  // The phone opens the quote before the customer changes it, so it still holds the old street
  // when its summary fails to load.
  await new Sale(phone, standIn, DEVAZU).open('proposer-details', quote);
  await expect(phone.getByRole('button', { name: 'Continue' })).toBeEnabled();
  await customer.goto(sale.linkTo(quote.quoteId));
  await press(customer, 'Change: Proposer');
  await customer.getByLabel('House and street').first().fill('15 Hill Road');
  await press(customer, 'Continue');
  await expect(customer.getByText('15 Hill Road').first()).toBeVisible();

  await press(phone, 'Continue');
  await expect(phone.getByRole('alert')).toContainText('The page did not load');
  await phone.unrouteAll({ behavior: 'wait' }); // other files may still be loading
  await press(phone, 'Try again');
  await expect(phone.getByText('15 Hill Road').first()).toBeVisible();
});

test('a document can be sent again when its upload got no reply', async ({ page, sale }) => {
  const city = { city: 'New Delhi', state: 'Delhi' };
  const changes = { calculatePremiumData: city, proposerDetailsData: city };
  await sale.open('policy-summary', await sale.quote('proposer', { changes }));
  await sale.fail('DocumentUpload', { how: 'no answer' });
  await attach(page, 'Address proof', 'bill.pdf');
  await expect(page.getByText('We did not get a reply')).toBeVisible();
  // The retry has to send the file that was already chosen, because the test doesn't attach it
  // again.
  await press(page, 'Try again: Address proof');
  await expect(page.getByText('bill.pdf')).toBeVisible();
  await expect(page.getByText('We did not get a reply')).toBeHidden();
});

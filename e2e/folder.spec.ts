import { DEVAZU } from './products';
import { press } from './support/entries';
import { agree, pay } from './support/sale';
import { expect, test } from './support/test';

// Deployments can serve the app from a folder. The test server has nothing outside this folder, so
// requests fail if the app leaves out its name.
test.use({ product: DEVAZU, folder: '/Ravodod' });

test('a customer with a link passes the KYC check, pays and reaches the thank-you page', async ({
  page,
  sale,
  baseURL,
}) => {
  const { quoteId } = await sale.quote('link sent', { changes: { eKYCVerified: 'No' } });
  await page.goto(`${baseURL}${sale.linkTo(quoteId)}`);
  await press(page, 'Confirm your identity');
  await press(page, 'Verified');
  await expect(page.getByText('The identity has been confirmed')).toBeVisible();
  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  expect(page.url()).toContain(`${baseURL}${sale.at('thank-you')}`);
});

import type { Page } from '@playwright/test';
import { expectAccessible, noSidewaysScroll, openWith, signIn } from './support/page';
import { expect, test } from './support/test';

const HEMAVARA = '/home-insurance/hemavara';
const SEARCH = `${HEMAVARA}/search-pending-quotes`;
const PROPOSAL = '/api/backend/hemavara/Services/Product/Hemavara/GProposalService';

const button = (page: Page, name: string) => page.getByRole('button', { name });
const rows = (page: Page) => page.getByRole('region', { name: 'Results' }).getByRole('listitem');

async function storedRecord(page: Page): Promise<object> {
  const stored = await page.evaluate(() => sessionStorage.getItem('homePolicyDetails'));
  return JSON.parse(stored!) as object;
}

test('a seller finds home quotes again', async ({ page }) => {
  await signIn(page);
  await page.getByRole('link', { name: 'Hemavara quotes' }).click();
  await expect(page.getByText('12 quotes, latest first')).toBeVisible();
  await button(page, 'Next page').click();
  await expect(rows(page)).toHaveCount(2);

  await page.getByRole('combobox', { name: 'Status' }).click();
  await page.getByRole('option', { name: 'Payment Made' }).click();
  await button(page, 'Search').click();
  await expect(rows(page).filter({ hasNotText: 'Payment Made' })).toHaveCount(0);
  await expect(rows(page)).not.toHaveCount(0);
  await button(page, 'Search').scrollIntoViewIfNeeded();
  await expectAccessible(page);
});

for (const [state, typeOfPolicy, screen] of [
  ['quoted', 'Home Building', 'buildingDetails'],
  ['property', 'Both', 'proposerDetails'],
  ['proposer', 'Home Content', 'quoteSummary'],
] as const) {
  test(`a quote left as "${state}" goes on at ${screen}`, async ({ page, standIn }) => {
    const changes = { homeProduct: { typeOfPolicy } };
    const { quoteId, record, auth } = await standIn.quote({
      product: 'Hemavara',
      state,
      changes,
    });
    await openWith(page, SEARCH, { auth });
    await button(page, `Open quote ${quoteId}`).click();
    await expect(page).toHaveURL(`${HEMAVARA}/${screen}`);
    expect(await storedRecord(page)).toMatchObject(record);
  });
}

test('a customer of a partner bank who has agreed pays there', async ({ page, standIn }) => {
  const { quoteId, auth } = await standIn.quote({
    product: 'Hemavara',
    state: 'proposer',
    loginId: 'ruvivo',
    changes: { usertype: 'ruvivoUser' },
  });
  const agreed = { quoteId, mobileNo: '9822014321', product: 'Hemavara', requestType: 'string' };
  for (const [call, more] of [
    ['Generate', { type: 'generateOtp' }],
    ['Validate', { message: '123456' }],
  ] as const) {
    const data = { ...agreed, ...more };
    await page.request.post(`/api/backend/hemavara/Services/OTP/${call}`, { data });
  }
  await openWith(page, SEARCH, { auth });
  await button(page, `Open quote ${quoteId}`).click();
  await expect(page).toHaveURL(`${HEMAVARA}/Offlinepayments`);
});

test('a quote is opened by its number', async ({ page, standIn }) => {
  const complete = await standIn.quote({ product: 'Hemavara', state: 'proposer' });
  const begun = await standIn.quote({ product: 'Hemavara', state: 'property' });
  await openWith(page, HEMAVARA, { auth: begun.auth });
  await page.getByRole('link', { name: 'Find a quote' }).click();
  await button(page, 'Open the quote').click();
  await expect(page.getByText('Please correct 1 entry')).toBeVisible();
  await expectAccessible(page);
  await noSidewaysScroll(page);

  await page.getByLabel('Quote number').fill('HMV-0');
  await button(page, 'Open the quote').click();
  await expect(page.getByText('There is no quote HMV-0')).toBeVisible();
  await page.getByLabel('Quote number').fill(complete.quoteId);
  await button(page, 'Open the quote').click();
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  expect(await storedRecord(page)).toMatchObject(complete.record);

  await page.goto(`${HEMAVARA}/retrieveQuote`);
  await page.getByLabel('Quote number').fill(begun.quoteId);
  await page.keyboard.press('Enter');
  await button(page, 'Complete the details').click();
  await expect(page).toHaveURL(`${HEMAVARA}/proposerDetails`);
  expect(await storedRecord(page)).toMatchObject(begun.record);
});

test('the customer gets a link from the list', async ({ page, standIn }) => {
  const { quoteId, auth } = await standIn.quote({ product: 'Hemavara', state: 'proposer' });
  await openWith(page, SEARCH, { auth });
  await button(page, `Send link for quote ${quoteId}`).click();
  await button(page, 'Send the link').click();
  await expect(page).toHaveURL(`${HEMAVARA}/thank-you?status=sendLinkFromSearchScreen`);
  await expect(page.getByRole('article')).toContainText('arXXXXXXXXXX@example.com');
  const [{ body }] = await standIn.requests(PROPOSAL, quoteId);
  expect(JSON.parse(body)).toMatchObject({
    auth,
    strEmail: 'arvind.mehta@example.com',
    sendLinktoCustomer: 'Yes',
    referralStatus: 'STP',
  });
});

test('proposals and policies are opened and mailed', async ({ page, standIn }) => {
  const open = await standIn.quote({ product: 'Hemavara', state: 'proposer' });
  const { quoteId, auth } = await standIn.quote({ product: 'Hemavara', state: 'paid' });
  const policy = `P${quoteId.replace('-', '')}`;
  const status = page.getByRole('main').getByRole('status');
  await openWith(page, SEARCH, { auth });

  const proposal = button(page, `Proposal of quote ${open.quoteId}`);
  await proposal.click();
  let document = page.waitForEvent('popup');
  await page.getByRole('menuitem', { name: 'Open the proposal' }).click();
  await (await document).close();
  await proposal.click();
  await page.getByRole('menuitem', { name: 'E-mail the proposal' }).click();
  await expect(status).toContainText('arXXXXXXXXXX@example.com');

  document = page.waitForEvent('popup');
  await button(page, `Open policy ${policy}`).click();
  await (await document).close();
  await button(page, `E-mail policy ${policy}`).click();
  await expect(status).toHaveText('The policy document has been sent by e-mail');
});

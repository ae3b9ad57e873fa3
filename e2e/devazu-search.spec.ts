import type { Page } from '@playwright/test';
import type { DevazuState } from '../stand-in/devazu/samples';
import { expectAccessible, noSidewaysScroll, openWith, signIn } from './support/page';
import type { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

const DEVAZU = '/health-insurance/devazu';
const SEARCH = `${DEVAZU}/search-pending-quotes`;
const BACKEND = '/api/backend/devazu/Services/Product/Devazu';

const button = (page: Page, name: string) => page.getByRole('button', { name });
const rows = (page: Page) => page.getByRole('region', { name: 'Results' }).getByRole('listitem');

async function search(page: Page, criteria: Record<string, string>, status = 'Any') {
  for (const label of ['Mobile number', 'Quote number', 'Policy number']) {
    await page.getByLabel(label).fill(criteria[label] ?? '');
  }
  await page.getByRole('combobox', { name: 'Status' }).click();
  await page.getByRole('option', { name: status }).click();
  await button(page, 'Search').click();
}

/** A quote that has come so far, and the search in front of its seller. */
async function openSearch(page: Page, standIn: StandIn, state: DevazuState, loginId = 'agent') {
  const quote = await standIn.quote({ product: 'Devazu', state, loginId });
  await openWith(page, SEARCH, { auth: quote.auth });
  return quote;
}

test('a seller finds quotes again', async ({ page }) => {
  await signIn(page);
  await page.getByRole('link', { name: 'Devazu quotes' }).click();
  await expect(page.getByText('34 quotes, latest first')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Find a quote' })).toBeFocused();
  await expect(rows(page)).toHaveCount(10);
  await expect(rows(page).first()).toContainText('Arvind Mehta');
  await expect(rows(page).first()).toContainText('XXXXXX4321');
  await expectAccessible(page);
  await noSidewaysScroll(page);

  for (const next of [2, 3, 4]) {
    await button(page, 'Next page').click();
    await expect(page.getByText(`Page ${next} of 4`)).toBeVisible();
  }
  await expect(rows(page)).toHaveCount(4);
  await expect(page.getByText('34 quotes, latest first')).toBeFocused();

  await search(page, {}, 'Draft');
  await expect(rows(page).filter({ hasText: 'Draft' })).toHaveCount(10);
  await expect(page.getByText('Page 1 of 2')).toBeVisible();

  await search(page, { 'Mobile number': '98220' });
  await expect(page.getByRole('alert')).toContainText('Mobile number');
  await search(page, { 'Mobile number': '9822014321' });
  await expect(rows(page)).toHaveText(/Arvind Mehta/);

  await search(page, { 'Quote number': 'DVZ-999999' });
  await expect(page.getByRole('heading', { name: 'No quote found' })).toBeFocused();
  await expect(rows(page)).toHaveCount(0);
  await expectAccessible(page);
  await button(page, 'Clear the search').click();
  await expect(rows(page)).toHaveCount(10);
});

for (const [state, screen] of [
  ['quoted', 'devazu-premium-form'],
  ['insured', 'medical-questions'],
  ['illness', 'additional-medical'],
  ['medical', 'proposer-details'],
  ['proposer', 'policy-summary'],
] as const) {
  test(`a quote left as "${state}" goes on at ${screen}`, async ({ page, standIn }) => {
    const { quoteId, record } = await openSearch(page, standIn, state);
    await button(page, `Open quote ${quoteId}`).click();
    await expect(page).toHaveURL(`${DEVAZU}/${screen}`);
    const opened = await page.evaluate(() => sessionStorage.getItem('devazuPolicyModel'));
    const { calculatePremiumData, insuredDetailsData, proposerDetailsData } = record as Record<
      string,
      object
    >;
    expect(JSON.parse(opened!)).toMatchObject({
      quoteId,
      calculatePremiumData: { ...calculatePremiumData, version: 'V2' },
      insuredDetailsData,
      proposerDetailsData,
    });
  });
}

test('a customer of a partner bank who has agreed pays there', async ({ page, standIn }) => {
  const { quoteId, auth } = await standIn.quote({
    product: 'Devazu',
    state: 'proposer',
    loginId: 'ruvivo',
    changes: { userType: 'ruvivoUser' },
  });
  const agreed = { quoteId, mobileNo: '9822014321', product: 'Devazu', requestType: 'string' };
  for (const [call, more] of [
    ['Generate', { type: 'generateOtp' }],
    ['Validate', { message: '123456' }],
  ] as const) {
    const data = { ...agreed, ...more };
    await page.request.post(`/api/backend/devazu/Services/OTP/${call}`, { data });
  }
  await openWith(page, SEARCH, { auth });
  await button(page, `Open quote ${quoteId}`).click();
  await expect(page).toHaveURL(`${DEVAZU}/offlinepayments`);
});

test('a refused quote stays closed', async ({ page, standIn }) => {
  const { quoteId } = await openSearch(page, standIn, 'proposer');
  await standIn.fail({ path: `${BACKEND}/RetreiveQuoteDeatils`, how: 'no answer' });
  await button(page, `Open quote ${quoteId}`).click();
  await expect(page.getByRole('alert')).toContainText('No answer came');
  await expect(page).toHaveURL(SEARCH);
  expect(await page.evaluate(() => sessionStorage.getItem('devazuPolicyModel'))).toBeNull();
});

test('the customer gets a link from the list', async ({ page, standIn }) => {
  const { quoteId } = await openSearch(page, standIn, 'medical');
  const sendLink = button(page, `Send link for quote ${quoteId}`);
  await sendLink.click();
  await expect(page.getByRole('dialog')).toContainText('Arvind Mehta');
  await expect(page.getByRole('dialog')).toContainText('XXXXXX4321');
  await expectAccessible(page);
  await button(page, 'Cancel').click();
  expect(await standIn.requests(`${BACKEND}/GProposal`, quoteId)).toEqual([]);
  await sendLink.click();
  await button(page, 'Send the link').click();
  await expect(page).toHaveURL(`${DEVAZU}/thank-you?status=sendLinkFromSearchScreen`);
  await expect(page.getByRole('article')).toContainText('arXXXXXXXXXX@example.com');
  const [{ body }] = await standIn.requests(`${BACKEND}/GProposal`, quoteId);
  expect(JSON.parse(body)).toMatchObject({ sendLinktoCustomer: 'Yes', referralStatus: 'STP' });
});

test('proposals and policies are opened and mailed', async ({ page, standIn }) => {
  const open = await standIn.quote({ product: 'Devazu', state: 'proposer' });
  const { quoteId } = await openSearch(page, standIn, 'paid');
  const policy = `P${quoteId.replace('-', '')}`;
  const status = page.getByRole('main').getByRole('status');

  const popup = async (name: string | RegExp, role: 'button' | 'menuitem' = 'button') => {
    const document = page.waitForEvent('popup');
    await page.getByRole(role, { name }).click();
    await (await document).close();
  };
  await button(page, `Proposal of quote ${open.quoteId}`).click();
  await expectAccessible(page);
  await popup('Open the proposal', 'menuitem');
  await button(page, `Proposal of quote ${open.quoteId}`).click();
  await page.getByRole('menuitem', { name: 'E-mail the proposal' }).click();
  await expect(status).toContainText('arXXXXXXXXXX@example.com');

  await popup(`Open policy ${policy}`);
  await button(page, `E-mail policy ${policy}`).click();
  await expect(status).toHaveText('The policy document has been sent by e-mail');

  await search(page, {}, 'Documents');
  await expect(page.getByRole('alert')).toContainText('Enter a mobile, quote or policy number');
  await search(page, { 'Mobile number': '9822014321', 'Policy number': policy }, 'Documents');
  await expect(page.getByLabel('Mobile number')).toHaveValue('');
  await expect(rows(page)).toContainText(`Policy ${policy}`);
  await popup(`Open policy ${policy}`);

  await search(page, { 'Mobile number': '9822014321' }, 'Documents');
  await expect(rows(page)).toHaveCount(1);
  await search(page, { 'Mobile number': '9999999998' }, 'Documents');
  await expect(page.getByText('There are no eligible policies to Download')).toBeVisible();
  await expect(rows(page)).toHaveCount(0);
});

import type { Page } from '@playwright/test';
import type { DevazuState } from '../stand-in/devazu/samples';
import { expectAccessible, noSidewaysScroll, openWith } from './support/page';
import type { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

const DEVAZU = '/health-insurance/devazu';
const SERVICES = '/api/backend/devazu/Services';
const STATUS_CHANGE = `${SERVICES}/Admin/Devazu/StatusChange`;

const alert = (page: Page) => page.getByRole('main').getByRole('alert');
const bar = (page: Page) => page.getByRole('region', { name: 'Price and next step' });
const receipt = (page: Page, number: string) => page.getByRole('checkbox', { name: number });
const record = (page: Page) => page.getByRole('button', { name: 'Record payment' }).click();
const isPaid = (page: Page) =>
  expect(page.getByRole('heading', { name: 'The premium is paid' })).toBeVisible();

interface Start {
  state?: DevazuState;
  loginId?: string;
  screen?: string;
}

async function open(page: Page, standIn: StandIn, start: Start = {}): Promise<string> {
  const { state = 'submitted', loginId = 'agent', screen = 'offlinepayments' } = start;
  const { quoteId, ...sale } = await standIn.quote({ product: 'Devazu', state, loginId });
  await openWith(page, `${DEVAZU}/${screen}`, { devazuPolicyModel: sale.record, auth: sale.auth });
  return quoteId;
}

async function fillCheque(page: Page, number: string): Promise<void> {
  await page.getByLabel('Cheque number').fill(number);
  await page.getByLabel('Date on the cheque').fill(new Date().toLocaleDateString('en-GB'));
  await page.getByLabel('Bank').fill('nilgiri');
  await page.getByLabel('Branch').fill('Ooty');
}

/** What was sent with the address, or in the body. */
async function sent(standIn: StandIn, path: string): Promise<object[]> {
  return (await standIn.requests(path)).map(({ query, body }) => ({
    ...Object.fromEntries(new URLSearchParams(query)),
    ...JSON.parse(body),
  }));
}

test('a cheque that the bank refuses is mended', async ({ page, standIn }) => {
  await open(page, standIn, { screen: 'policy-summary' });
  await page.getByRole('radio', { name: 'Cheque or receipt' }).check();
  await page.getByRole('button', { name: 'Pay offline' }).click();

  await expect(bar(page)).toContainText('Choose how to pay');
  await page.getByRole('radio', { name: 'Cheque' }).check();
  await record(page);
  await expect(alert(page)).toContainText('Please correct 4 entries');
  await page.getByLabel('Branch').focus(); // the price bar must not cover half a field
  await expectAccessible(page);
  await noSidewaysScroll(page);
  await fillCheque(page, '000000');
  await record(page);
  await expect(alert(page)).toHaveText('The bank refuses this cheque');
  await page.getByLabel('Cheque number').fill('204417');
  await record(page);
  await isPaid(page);
  expect(await sent(standIn, STATUS_CHANGE)).toMatchObject([
    {},
    { strPaymentType: 'Cheque', chequeNumber: '204417', bankName: 'Nilgiri Bank' },
  ]);
});

test('one receipt pays the premium in three steps', async ({ page, standIn }) => {
  await open(page, standIn);
  await page.getByRole('radio', { name: 'Receipts' }).check();
  await receipt(page, 'RC2604110').check();
  await record(page);
  await isPaid(page);
});

test('two receipts pay together, from different pages', async ({ page, standIn }) => {
  await open(page, standIn);
  await page.getByRole('radio', { name: 'Receipts' }).check();
  await expect(bar(page)).toContainText('₹16,834.01 still missing');
  await record(page);
  await expect(alert(page)).toHaveText('Choose a receipt');

  await receipt(page, 'RC2604161').check();
  await expect(bar(page)).toContainText('₹8,584.01 still missing');
  await page.getByRole('button', { name: 'Next page' }).click();
  await receipt(page, 'RC2604297').check();
  await expect(bar(page)).toContainText('1 year, taxes included');
  await receipt(page, 'RC2604280').click();
  await expect(page.getByText('please select only 2 receipts')).toBeVisible();
  await expect(receipt(page, 'RC2604280')).not.toBeChecked();
  await expectAccessible(page);
  await noSidewaysScroll(page);

  const amount = page.getByRole('listitem').filter({ hasText: 'RC2604161' }).getByLabel('Amount');
  await amount.fill('8000');
  await record(page);
  await expect(alert(page).first()).toHaveText('Total amount not matching');
  await amount.fill('8250.01');
  await record(page);
  await expect(page.getByText('please give less then balance amount')).toBeVisible();
  await amount.fill('8200');
  await page.getByLabel('Find by receipt number').fill('nothing');
  await expect(page.getByText('no Results Found')).toBeVisible();
  await record(page);
  await isPaid(page);
  expect(await sent(standIn, STATUS_CHANGE)).toMatchObject([
    { receiptNo1: 'RC2604161', amount1: '8200', receiptNo2: 'RC2604297', amount2: '8584.01' },
  ]);
});

test('a payment without an answer is not sent again', async ({ page, standIn }) => {
  await open(page, standIn);
  await page.getByRole('radio', { name: 'Cheque' }).check();
  await fillCheque(page, '204417');
  await standIn.fail({ path: STATUS_CHANGE, how: 'no answer' });
  await record(page);
  await expect(alert(page)).toContainText('the premium may be paid already');
  await page.getByRole('button', { name: 'See the proposal' }).click();
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();

  await page.goto(`${DEVAZU}/offlinepayments`);
  await page.getByRole('radio', { name: 'Cheque' }).check();
  await expect(page.getByLabel('Cheque number')).toHaveValue('204417');
  await record(page);
  await isPaid(page);
});

test("a bank's seller takes the payment there", async ({ page, standIn }) => {
  const quoteId = await open(page, standIn, { state: 'consented', loginId: 'ruvivo' });
  await page.getByRole('radio', { name: 'Fund transfer' }).check();
  await page.getByLabel('Transfer reference').fill('000000');
  await record(page);
  await expect(alert(page)).toHaveText('Please agree to our declaration, terms & conditions');
  await page.getByRole('checkbox', { name: 'All details and answers' }).check();
  await page.getByRole('checkbox', { name: 'The customer has read' }).check();
  await expectAccessible(page);
  await noSidewaysScroll(page);
  await record(page);
  await expect(alert(page)).toHaveText('Some thing went wrong');
  await page.getByLabel('Transfer reference').fill('NEFT77');
  await record(page);

  await expect(page).toHaveURL(`${DEVAZU}/thank-you?status=offlinepayment&quoteId=${quoteId}`);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  expect(await sent(standIn, `${SERVICES}/Product/Devazu/RUVIVOPaymentService`)).toMatchObject([
    {},
    { paymentType: 'FundsTransfer', paymentTransactionNumber: 'NEFT77', amount: 16834.01 },
  ]);
  expect(await sent(standIn, `${SERVICES}/Product/Devazu/DocumentUpload`)).toMatchObject([
    { quoteId, declarations: 'Yes' },
  ]);
  expect(await sent(standIn, `${SERVICES}/Product/Devazu/GProposal`)).toMatchObject([
    { quoteId, ruvivoPayment: 'Yes', isOfflinePaymentDone: 'Yes' },
  ]);
});

test('the customer can be asked to pay by a link', async ({ page, standIn }) => {
  const quoteId = await open(page, standIn);
  await page.getByRole('radio', { name: 'Send a payment link' }).check();
  await page.getByRole('button', { name: 'Send the link' }).click();
  await expect(page).toHaveURL(`${DEVAZU}/thank-you?status=preofflinepayment&quoteId=${quoteId}`);
});

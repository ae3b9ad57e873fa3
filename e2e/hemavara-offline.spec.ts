import type { Page } from '@playwright/test';
import type { SampleOrder } from '../stand-in/test-calls';
import { expectAccessible, noSidewaysScroll, openWith } from './support/page';
import type { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

const HEMAVARA = '/home-insurance/hemavara';
const SERVICES = '/api/backend/hemavara/Services';
const STATUS_CHANGE = `${SERVICES}/Admin/Hemavara/StatusChange`;
const PROPOSAL = `${SERVICES}/Product/Hemavara/GProposalService`;
const TODAY = new Date().toLocaleDateString('en-GB', { timeZone: 'Asia/Kolkata' });

const alert = (page: Page) => page.getByRole('main').getByRole('alert');
const way = (page: Page, name: string) => page.getByRole('radio', { name });
const receipt = (page: Page, number: string) => page.getByRole('checkbox', { name: number });
const record = (page: Page) => page.getByRole('button', { name: 'Record payment' }).click();

async function open(
  page: Page,
  standIn: StandIn,
  order: Pick<SampleOrder, 'changes' | 'loginId'> = {},
  screen = 'Offlinepayments',
): Promise<string> {
  const sale = await standIn.quote({ product: 'Hemavara', state: 'consented', ...order });
  await openWith(page, `${HEMAVARA}/${screen}`, {
    homePolicyDetails: sale.record,
    auth: sale.auth,
  });
  return sale.quoteId;
}

async function isPaid(page: Page, quoteId: string): Promise<void> {
  await expect(page).toHaveURL(`${HEMAVARA}/thank-you?status=offlinepayment&quoteId=${quoteId}`);
  await expect(page.getByRole('heading', { name: "Arvind's home is covered" })).toBeVisible();
}

/** What was sent with the address, or in the body. */
async function sent(standIn: StandIn, path: string): Promise<object[]> {
  return (await standIn.requests(path)).map(({ query, body }) => ({
    ...Object.fromEntries(new URLSearchParams(query)),
    ...JSON.parse(body),
  }));
}

test('a cheque that the bank refuses is mended', async ({ page, standIn }) => {
  const quoteId = await open(page, standIn, {}, 'quoteSummary');
  await way(page, 'Cheque or receipt You enter').check();
  await page.getByRole('button', { name: 'Pay offline' }).click();
  await way(page, 'Cheque').check();
  await page.getByLabel('Cheque number').fill('000000');
  await page.getByLabel('Date on the cheque').fill('01/01/2099');
  await page.getByLabel('Bank').fill('nilgiri');
  await page.getByLabel('Branch').fill('Ooty');
  await record(page);
  await expect(page.getByText('ChequeDate is before or policy start Date (')).toBeVisible();
  await page.getByLabel('Date on the cheque').fill(TODAY);
  await record(page);
  await expect(alert(page)).toHaveText('The bank refuses this cheque');
  await page.getByLabel('Cheque number').fill('204417');
  await record(page);
  await isPaid(page, quoteId);
  expect(await sent(standIn, PROPOSAL)).toMatchObject([
    { quoteId, sendLinktoCustomer: 'NO', ruvivoPayment: 'Yes', isOfflinePaymentDone: 'Yes' },
  ]);

  await page.goto(`${HEMAVARA}/Offlinepayments`);
  await isPaid(page, quoteId);
});

test('one receipt pays for building and contents', async ({ page, standIn }) => {
  const changes = { homeProduct: { typeOfPolicy: 'Both' } };
  const quoteId = await open(page, standIn, { changes });
  await way(page, 'Receipts').check();
  await receipt(page, 'RC2604110').check();
  await receipt(page, 'RC2604127').click();
  await expect(page.getByText('please select only 1 receipts')).toBeVisible();
  await record(page);
  await isPaid(page, quoteId);
  expect(await sent(standIn, PROPOSAL)).toEqual([]);
});

test("a receipt of Zozeza's sellers needs its date, which the policy starts with", async ({
  page,
  standIn,
}) => {
  const changes = { usertype: 'zozezaUser', zozezaAgent: 'ZA2041' };
  const quoteId = await open(page, standIn, { loginId: 'zozeza', changes });
  await way(page, 'Receipts').check();
  await receipt(page, 'RC2604110').check();
  await record(page);
  await expect(alert(page)).toContainText('Date on the receipt');
  await expectAccessible(page);
  await noSidewaysScroll(page);
  await page.getByLabel('Date on the receipt').fill(TODAY);
  await record(page);
  await isPaid(page, quoteId);
  expect(await sent(standIn, STATUS_CHANGE)).toMatchObject([
    { receiptNo1: 'RC2604110', strInceptionDate: TODAY },
  ]);
});

for (const [kind, date, details] of [
  ['Receipts', TODAY, { receiptCheck: 'Yes', receiptExpiaryDate: TODAY }],
  ['Fund transfer', TODAY.replace(/\b0/g, ''), { paymentTransactionNumber: 'NEFT77' }],
] as const) {
  test(`Ruvivo's sellers take the payment at their bank: ${kind}`, async ({ page, standIn }) => {
    const changes = { usertype: 'ruvivoUser' };
    const quoteId = await open(page, standIn, { loginId: 'ruvivo', changes });
    await way(page, kind).check();
    if (kind === 'Receipts') {
      await receipt(page, 'RC2604110').check();
      await page.getByLabel('Date on the receipt (optional)').fill(TODAY);
    } else {
      await page.getByLabel('Transfer reference').fill('NEFT77');
    }
    await page.getByRole('checkbox', { name: 'All details and answers' }).check();
    await page.getByRole('checkbox', { name: 'The customer has read' }).check();
    await record(page);
    await isPaid(page, quoteId);
    const payments = await sent(standIn, `${SERVICES}/Product/Hemavara/RUVIVOPaymentService`);
    expect(payments).toMatchObject([{ quoteid: quoteId, date, ...details }]);
    expect(await sent(standIn, `${SERVICES}/Product/Hemavara/DocumentUpload`)).toMatchObject([
      { quoteId, declarations: 'Yes' },
    ]);
    expect(await sent(standIn, PROPOSAL)).toHaveLength(kind === 'Receipts' ? 0 : 1);
  });
}

test('the customer can be asked to pay by a link', async ({ page, standIn }) => {
  const quoteId = await open(page, standIn);
  await way(page, 'Send a payment link').check();
  await page.getByRole('button', { name: 'Send the link' }).click();
  await expect(page).toHaveURL(`${HEMAVARA}/thank-you?status=preofflinepayment&quoteId=${quoteId}`);
  expect(await sent(standIn, PROPOSAL)).toMatchObject([
    { quoteId, referralStatus: 'STP', sendLinktoCustomer: 'Yes', sendProposerForm: 'No' },
  ]);
});

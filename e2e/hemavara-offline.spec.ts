/*
 * Records payments for home policies that are made outside the app: by cheque, receipt or fund
 * transfer, with a payment link as the alternative. The tests start from a quote whose consent is
 * given, open the payment screen as a certain seller, and check both the thank-you page and the
 * requests. The seller decides what is sent: Ruvivo's and Zozeza's payments go to services of
 * their own, and a receipt needs no proposal where the tests look for one. One test keeps the
 * insurer from answering properly to see what happens to details that could not be delivered.
 */
import type { Page } from '@playwright/test';
import { HEMAVARA } from './products';
import { fill, press } from './support/entries';
import { expectAccessible } from './support/page';
import { CHEQUE, declare, message, payOffline, Sale, TODAY } from './support/sale';
import { expect, test } from './support/test';

const SCREEN = 'Offlinepayments';

/**
 * The address is compared with its query, so the page must belong to this very quote and carry the
 * status of a finished offline payment. The heading expects Arvind as the proposer.
 */
async function isPaid(page: Page, sale: Sale, quoteId: string): Promise<void> {
  await expect(page).toHaveURL(sale.at(`thank-you?status=offlinepayment&quoteId=${quoteId}`));
  await expect(page.getByRole('heading', { name: "Arvind's home is covered" })).toBeVisible();
}

test.use({ product: HEMAVARA });

test('a cheque that the bank refuses can be corrected', async ({ page, sale }) => {
  const quote = await sale.quote('consented');
  const { quoteId } = quote;
  await sale.open('quoteSummary', quote);
  await fill(page, { 'Cheque or receipt': true });
  await payOffline(page);
  // Later keys win: the number and the date replace those from `CHEQUE`, which leaves a cheque
  // with two mistakes. The date is reported first, and the bank's refusal appears only after the
  // date has been corrected.
  await fill(page, {
    Cheque: true,
    ...CHEQUE,
    'Cheque number': '000000',
    'Date on the cheque': '01/01/2099',
  });
  await press(page, 'Record payment');
  await expect(
    page.getByText('Cheque Date should be on or before policy start Date ('),
  ).toBeVisible();
  await fill(page, { 'Date on the cheque': TODAY });
  await press(page, 'Record payment');
  await expect(message(page)).toHaveText('The bank refuses this cheque');
  await fill(page, { 'Cheque number': '204417' });
  await press(page, 'Record payment');
  await isPaid(page, sale, quoteId);
  // The payment was submitted three times, but a single proposal is expected. The two failed
  // attempts must not send one.
  expect(await sale.sent('GProposalService')).toMatchObject([
    { quoteId, sendLinktoCustomer: 'NO', ruvivoPayment: 'Yes', isOfflinePaymentDone: 'Yes' },
  ]);

  // Opening the payment screen again after the sale leads back to the thank-you page, so the quote
  // cannot be paid twice there.
  await page.goto(sale.at(SCREEN));
  await isPaid(page, sale, quoteId);
});

test('a single receipt pays for building and contents', async ({ page, sale }) => {
  const changes = { homeProduct: { typeOfPolicy: 'Both' } };
  const quote = await sale.quote('consented', { changes });
  await sale.open(SCREEN, quote);
  await fill(page, { Receipts: true, RC2604110: true });
  // `check` would fail here, because it insists that the box is ticked afterwards, and the page
  // refuses a second receipt. `click` only presses it.
  await page.getByRole('checkbox', { name: 'RC2604127' }).click();
  await expect(page.getByText('please select only 1 receipts')).toBeVisible();
  await press(page, 'Record payment');
  await isPaid(page, sale, quote.quoteId);
  expect(await sale.sent('GProposalService')).toEqual([]);
});

test("Zozeza's sellers need a cheque over the full amount, or a receipt with the start date of the policy", async ({
  page,
  sale,
}) => {
  const changes = { usertype: 'zozezaUser', zozezaAgent: 'ZA2041' };
  const quote = await sale.quote('consented', { loginId: 'zozeza', changes });
  await sale.open(SCREEN, quote);
  await fill(page, { Cheque: true, ...CHEQUE });
  const amount = page.getByLabel('Amount, ₹');
  // One rupee less than the full amount, for example 5000.00 becomes '4999.00'. The field has to
  // hold a plain number, since `Number` gives NaN for a text with separators.
  await amount.fill((Number(await amount.inputValue()) - 1).toFixed(2));
  await press(page, 'Record payment');
  await expect(message(page).first()).toHaveText('Total amount not matching');
  await fill(page, { Receipts: true, RC2604110: true });
  await press(page, 'Record payment');
  await expect(message(page)).toContainText('Date on the receipt');
  await expectAccessible(page);
  await fill(page, { 'Date on the receipt': TODAY });
  await press(page, 'Record payment');
  await isPaid(page, sale, quote.quoteId);
  expect(await sale.sent('Admin/Hemavara/StatusChange')).toMatchObject([
    { receiptNo1: 'RC2604110', strInceptionDate: TODAY },
  ]);
});

// Each row holds the payment method, its entries, what the payment request must contain and how
// many proposals follow. The receipt sends the date as entered, while the transfer drops leading
// zeros: 05/04/2030 becomes 5/4/2030, and the zero in 10 stays because no word boundary precedes
// it.
for (const [kind, entries, sent, proposals] of [
  [
    'Receipts',
    { RC2604110: true, 'Date on the receipt (optional)': TODAY },
    { date: TODAY, receiptCheck: 'Yes', receiptExpiaryDate: TODAY },
    0,
  ],
  [
    'Fund transfer',
    { 'Transfer reference': 'NEFT77' },
    { date: TODAY.replace(/\b0/g, ''), paymentTransactionNumber: 'NEFT77' },
    1,
  ],
] as const) {
  test(`Ruvivo's sellers record a payment at their bank: ${kind}`, async ({ page, sale }) => {
    const changes = { usertype: 'ruvivoUser' };
    const quote = await sale.quote('consented', { loginId: 'ruvivo', changes });
    const { quoteId } = quote;
    await sale.open(SCREEN, quote);
    await fill(page, { [kind]: true, ...entries });
    await declare(page);
    await press(page, 'Record payment');
    await isPaid(page, sale, quoteId);
    expect(await sale.sent('RUVIVOPaymentService')).toMatchObject([{ quoteid: quoteId, ...sent }]);
    expect(await sale.sent('DocumentUpload')).toMatchObject([{ quoteId, declarations: 'Yes' }]);
    expect(await sale.sent('GProposalService')).toHaveLength(proposals);
  });
}

test('a payment method stays in view when it is chosen by keyboard', async ({ page, sale }) => {
  const changes = { usertype: 'ruvivoUser' };
  await sale.open(SCREEN, await sale.quote('consented', { loginId: 'ruvivo', changes }));
  await page.getByRole('radio', { name: 'Receipts' }).focus();
  // In a group of radio buttons, the arrow key moves the focus and also selects the next method.
  // Its fields then appear, and the page must show them without pushing the chosen button out of
  // view.
  await page.keyboard.press('ArrowDown');
  await expect(page.getByLabel('Cheque number')).toBeInViewport();
  await expect(page.getByRole('radio', { name: 'Cheque' })).toBeInViewport();
});

test('the logout warns about unsent payment details, which are sent with the next sale', async ({
  page,
  sale,
}) => {
  const staff = { loginId: 'ruvivo', changes: { usertype: 'ruvivoUser' } };
  const { quoteId, ...quote } = await sale.quote('consented', staff);
  const next = await sale.quote('proposer', staff);
  const reports = /DocumentUpload|GProposalService/;
  const logOut = async () => {
    await press(page, 'Your account');
    await press(page, 'Log out');
  };
  await sale.open(SCREEN, { quoteId, ...quote }, { globals: { enableHomeSearch: true } });
  let isInsurerDown = true;
  // The handler reads the variable at each request, so changing it later is enough to let the
  // requests through. Until then they get a successful response with an unusable text. The payment
  // request does not match the pattern and goes through, so the sale is paid while its reports are
  // missing.
  await page.route(reports, (route) =>
    isInsurerDown ? route.fulfill({ body: 'no clear answer' }) : route.continue(),
  );
  await fill(page, { 'Fund transfer': true, 'Transfer reference': 'NEFT77' });
  await declare(page);
  await press(page, 'Record payment');
  await expect(page.getByText('has not reached the insurer yet')).toBeVisible();
  await press(page, 'Start a new sale');
  const home = page.getByRole('heading', { name: /^Good/ });
  await expect(home).toBeVisible();

  await logOut();
  const isSure = page.getByRole('dialog', { name: 'Log out now?' });
  await expect(isSure).toContainText(`Part of quote ${quoteId} has not reached the insurer yet`);
  await expectAccessible(page);
  await press(isSure, 'Cancel');
  await page.goto('/logout'); // entered in the address bar
  // The address must ask the same question as the menu, and Cancel must leave the seller signed
  // in.
  await press(isSure, 'Cancel');
  await expect(home).toBeVisible();

  isInsurerDown = false; // `unroute` would sometimes lose the files of the next screen, which are still loading
  await press(page, 'Hemavara quotes');
  await press(page, `Open quote ${next.quoteId}`);
  for (const call of ['DocumentUpload', 'GProposalService']) {
    // The reports go out in the background once the next quote is opened, hence the polling. They
    // must carry the number of the paid quote, not of the one on the screen.
    await expect.poll(() => sale.sent(call)).toMatchObject([{ quoteId }]);
  }
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  // Nothing is left to deliver, so this time the logout reaches the sign-in page without a
  // question.
  await logOut();
  await expect(page.getByRole('heading', { name: 'Sign in' })).toBeVisible();
});

test('the seller can send a payment link instead of recording a payment', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('consented');
  const { quoteId } = quote;
  await sale.open(SCREEN, quote);
  await fill(page, { 'Send a payment link': true });
  await press(page, 'Send the link');
  await expect(page).toHaveURL(sale.at(`thank-you?status=preofflinepayment&quoteId=${quoteId}`));
  // The link also goes out with a proposal, but as 'Yes' where a recorded cheque sends 'NO'. The
  // status in the address differs too, because nothing has been paid yet.
  expect(await sale.sent('GProposalService')).toMatchObject([
    { quoteId, referralStatus: 'STP', sendLinktoCustomer: 'Yes', sendProposerForm: 'No' },
  ]);
});

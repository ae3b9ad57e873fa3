/*
 * Records premiums that are not paid online: by cheque, by one or two receipts or, for a bank's
 * seller, by fund transfer or direct debit. Tests open the payment page with a quote at a given
 * stage, fill in a method and record it, then check the screen and often the requests sent. The
 * customer's consent has to come first, and a later change of the details cancels it. Several
 * tests cut off or spoil the reply to a payment, because the app must then not let the same
 * premium be paid twice unnoticed.
 */
import type { Page } from '@playwright/test';
import { DEVAZU } from './products';
import { fill, press } from './support/entries';
import { expectAccessible, hold } from './support/page';
import { bar, CHEQUE, declare, enterCode, message, payOffline } from './support/sale';
import { expect, test } from './support/test';

/**
 * The request that records cheques and receipts. Fund transfers of a bank's seller go out as
 * RUVIVOPaymentService instead.
 */
const STATUS_CHANGE = 'Admin/Devazu/StatusChange';

/**
 * The name is matched by a part of it, since the checkbox also tells what is left of the receipt,
 * as in “RC2604161 ₹0 left”.
 */
const receipt = (page: Page, number: string) => page.getByRole('checkbox', { name: number });
const isPaid = (page: Page) =>
  expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();

test.use({ product: DEVAZU });

test('a cheque that the bank refuses can be corrected', async ({ page, sale }) => {
  await sale.open('policy-summary', await sale.quote('submitted'));
  await fill(page, { 'Cheque or receipt': true });
  await press(page, 'Pay offline');

  await expect(bar(page)).toContainText('Choose how to pay');
  await fill(page, { Cheque: true });
  await press(page, 'Record payment');
  await expect(message(page)).toContainText('Please correct 4 entries');
  await page.getByLabel('Branch').focus(); // the price bar must not cover half a field
  await expectAccessible(page);
  // The bank refuses the cheque number 000000, so this attempt is sent but fails, and the seller
  // can correct the number in place.
  await fill(page, { ...CHEQUE, 'Cheque number': '000000' });
  await page.getByLabel('Bank').fill('nilgiri'); // only one bank matches
  await press(page, 'Record payment');
  await expect(message(page)).toHaveText('The bank refuses this cheque');
  await fill(page, { 'Cheque number': '204417' });
  await press(page, 'Record payment');
  await isPaid(page);
  // Two requests: the refused cheque, which {} accepts whatever it holds, and the corrected one.
  // The attempt with four missing entries sent nothing, or there would be three. The bank's full
  // name is sent although only “nilgiri” was typed.
  expect(await sale.sent(STATUS_CHANGE)).toMatchObject([
    {},
    { strPaymentType: 'Cheque', chequeNumber: '204417', bankName: 'Nilgiri Bank' },
  ]);
});

test('a single receipt can pay the premium', async ({ page, sale }) => {
  await sale.open('offlinepayments', await sale.quote('submitted'));
  await fill(page, { Receipts: true, RC2604110: true });
  await press(page, 'Record payment');
  await isPaid(page);
});

test('payment methods that load late are still offered, and a link can be chosen meanwhile', async ({
  page,
  sale,
}) => {
  // Set up before the page opens, so that the list of payment methods is held back from its first
  // request until answer is called.
  const answer = await hold(page, '**/getPayementModes');
  await sale.open('offlinepayments', await sale.quote('submitted'));
  await expect(page.getByText('receipts and cheques are not available')).toBeVisible();
  await fill(page, { 'Send a payment link': true });
  answer();
  // The link chosen in the meantime doesn't bind the seller: once the methods have arrived, a
  // cheque can still be picked.
  await fill(page, { Cheque: true });
  await expect(page.getByText('receipts and cheques are not available')).toBeHidden();
});

test('two receipts from different pages of the list pay together', async ({ page, sale }) => {
  await sale.open('offlinepayments', await sale.quote('submitted'));
  await fill(page, { Receipts: true });
  // No receipt is chosen yet, so the whole premium of ₹16,834.01 is missing.
  await expect(bar(page)).toContainText('₹16,834.01 still missing');
  await press(page, 'Record payment');
  await expect(message(page)).toHaveText('Choose a receipt');

  await receipt(page, 'RC2604161').check();
  // The receipt contributes its balance of ₹8,250: 16,834.01 - 8,250 = 8,584.01.
  await expect(bar(page)).toContainText('₹8,584.01 still missing');
  await press(page, 'Next page');
  await receipt(page, 'RC2604297').check();
  // The receipt on the first page stays chosen, and the second one covers the remaining ₹8,584.01.
  // With nothing missing, the bar shows the term again.
  await expect(bar(page)).toContainText('1 year, taxes included');
  // Uses click because check would fail here: it demands that the box is checked afterwards, and a
  // third receipt is refused.
  await receipt(page, 'RC2604280').click();
  await expect(page.getByText('please select only 2 receipts')).toBeVisible();
  await expect(receipt(page, 'RC2604280')).not.toBeChecked();
  await expectAccessible(page);

  const amount = page.getByRole('listitem').filter({ hasText: 'RC2604161' }).getByLabel('Amount');
  // Now 8,000 + 8,584.01 = 16,584.01, which is ₹250 below the premium and too little.
  await amount.fill('8000');
  await press(page, 'Record payment');
  await expect(message(page).first()).toHaveText('Total amount not matching');
  // One paisa more than the ₹8,250 that this receipt holds.
  await amount.fill('8250.01');
  await press(page, 'Record payment');
  await expect(page.getByText('please give less than balance amount')).toBeVisible();
  // 8,200 + 8,584.01 = 16,784.01 is ₹50 below the premium, and this small gap is accepted.
  await amount.fill('8200');
  // Hides both chosen receipts from the list. They must still count when the payment is recorded.
  await page.getByLabel('Search by receipt number').fill('nothing');
  await expect(page.getByText('no Results Found')).toBeVisible();
  await press(page, 'Record payment');
  await isPaid(page);
  // A single request: the attempts without a receipt and with wrong amounts were stopped before
  // anything was sent.
  expect(await sale.sent(STATUS_CHANGE)).toMatchObject([
    { receiptNo1: 'RC2604161', amount1: '8200', receiptNo2: 'RC2604297', amount2: '8584.01' },
  ]);
});

test("a used-up receipt can't be chosen", async ({ page, sale }) => {
  await sale.open('offlinepayments', await sale.quote('submitted'));
  // The first receipt is used up completely and the second pays the rest, which leaves ₹0 on
  // RC2604161 for the next sale.
  await fill(page, { Receipts: true, RC2604161: true, RC2604110: true });
  await press(page, 'Record payment');
  await isPaid(page);
  await sale.open('offlinepayments', await sale.quote('submitted'));
  await fill(page, { Receipts: true });
  await expect(page.getByRole('checkbox', { name: 'RC2604161 ₹0 left' })).toBeDisabled();
  await expectAccessible(page);
});

test('a cheque can be slightly below a yearly premium, but not below one of twelve payments', async ({
  page,
  sale,
}) => {
  // The yearly case has to come last, because the steps after the loop go on with the page that it
  // leaves open.
  for (const [installmentTerm, answer] of [
    ['12', 'still missing'],
    ['1', 'less than the premium'],
  ]) {
    const changes = { calculatePremiumData: { installmentTerm } };
    const quote = await sale.quote('submitted', { changes });
    await sale.reopen(quote);
    await fill(page, { 'Cheque or receipt': true });
    await payOffline(page);
    await fill(page, { Cheque: true, ...CHEQUE });
    const amount = page.getByLabel('Amount');
    // The field already holds the amount due, so ₹60 less works for a twelfth of the premium as
    // well as for the whole.
    await amount.fill(String(Number(await amount.inputValue()) - 60));
    await expect(bar(page)).toContainText(`₹60 ${answer}`);
  }
  // A yearly premium may be up to ₹100 short: 16,834.01 - 60 = 16,774.01 lies within the range, so
  // the cheque is accepted. The receipt then shows this amount and not the premium.
  await expect(page.getByText('₹16,734.01 to ₹16,834.01')).toBeVisible();
  await press(page, 'Record payment');
  await isPaid(page);
  await press(page, 'See the receipt');
  await expect(page.getByRole('article')).toContainText('₹16,774.01');
});

test('a cheque is not sent again when the reply to it was unclear', async ({ page, sale }) => {
  await sale.open('offlinepayments', await sale.quote('submitted'));
  await fill(page, { Cheque: true, 'Cheque number': '204417' });
  await page.reload();
  // Entries that were not yet recorded survive a reload.
  await expect(page.getByLabel('Cheque number')).toHaveValue('204417');
  await fill(page, CHEQUE);
  // The request is really carried out by route.fetch, but the page gets an empty object as the
  // reply. The payment is thus recorded while the app can't tell.
  await page.route(/StatusChange/, async (route) => {
    await route.fetch();
    await route.fulfill({ json: {} });
  });
  await press(page, 'Record payment');
  await expect(message(page)).toContainText('the premium may already have been paid');
  // The bar leads to the proposal, where the seller can see whether the premium has arrived.
  await expect(bar(page).getByRole('button', { name: 'See the proposal' })).toBeVisible();

  await page.reload();
  // The exact match keeps longer texts that contain these words from matching too.
  await expect(page.getByText('The premium has been paid', { exact: true })).toBeVisible();
  await press(page, 'See the proposal');
  await isPaid(page);
  // Neither the reload nor the way to the proposal may send the cheque a second time.
  expect(await sale.sent(STATUS_CHANGE)).toHaveLength(1);
});

test('warns about the first cheque before a second one is sent', async ({ page, sale }) => {
  // Kept in a variable, because the same quote is reopened after its sale has ended.
  const quote = await sale.quote('submitted');
  await sale.open('offlinepayments', quote);
  await fill(page, { Cheque: true, ...CHEQUE });
  // Here the premium doesn't arrive, unlike in the test before, where only the reply was spoiled.
  // To the seller, both look the same at first.
  await sale.fail(STATUS_CHANGE, { how: 'no answer' });
  await press(page, 'Record payment');
  await expect(message(page)).toContainText('the premium may already have been paid');
  await press(page, 'See the proposal');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();

  await page.goto('/'); // ends the sale
  // Waits for the start page, so that the sale has ended before the quote is reopened.
  await page.getByRole('heading', { name: /^Good/ }).waitFor();
  await sale.reopen(quote);
  await fill(page, { 'Cheque or receipt': true });
  await press(page, 'Pay offline');
  // The number of the first cheque is remembered beyond the end of the sale. Together with the
  // news that the premium is still missing, it lets the seller decide about another cheque.
  await expect(message(page)).toContainText('Cheque 204417 was already sent for this quote');
  await expect(message(page)).toContainText('The insurer has not received the premium');
  await fill(page, { Cheque: true, ...CHEQUE, 'Cheque number': '204418' });
  await press(page, 'Record payment');
  await isPaid(page);
});

test("a payment can't be recorded before the customer's consent", async ({ page, sale }) => {
  // Unlike a submitted quote, this one has no consent yet, so opening the payment page by its
  // address leads to the request for it.
  await sale.open('offlinepayments', await sale.quote('proposer'));
  await expect(bar(page)).toContainText('Ask for consent');
});

test('a change before the payment at the bank needs a new consent', async ({ page, sale }) => {
  await sale.open('policy-summary', await sale.quote('proposer', { loginId: 'ruvivo' }));
  await declare(page);
  await fill(page, { 'Pay at the bank Receipts': true });
  await press(page, 'Ask for consent');
  await enterCode(page);
  await expect(page.getByText('How will the premium be paid?')).toBeVisible();

  await page.goto(sale.at('proposer-details'));
  await fill(page, { 'Mobile number': '9822014322' });
  await press(page, 'Continue');
  // The consent was given for the old mobile number, so the new one makes it void.
  await expect(bar(page)).toContainText('Ask for consent');
  // The consent alone doesn't submit the proposal of a bank's seller; that waits for the payment.
  expect(await sale.sent('GProposal')).toEqual([]);
});

test("a bank's seller records a fund transfer", async ({ page, sale }) => {
  const quote = await sale.quote('consented', { loginId: 'ruvivo' });
  await sale.open('offlinepayments', quote);
  await fill(page, { 'Fund transfer': true, 'Transfer reference': '000000' });
  // Without the declarations, this attempt stops at the alert and sends nothing.
  await press(page, 'Record payment');
  await expect(page.getByRole('alert')).toHaveText(
    'Please agree to our declaration, terms & conditions',
  );
  await declare(page);
  await expectAccessible(page);
  await press(page, 'Record payment');
  await expect(message(page)).toHaveText('Something went wrong');
  await fill(page, { 'Transfer reference': 'NEFT77' });
  // Arranged only now, so that it hits the attempt with the corrected reference and not the one
  // refused before.
  await sale.fail('RUVIVOPaymentService', { how: 'status 500' });
  await press(page, 'Record payment');
  await expect(message(page)).toContainText('the premium may already have been paid');
  await page.reload();
  await fill(page, { 'Fund transfer': true }); // the reload has kept the other entries
  await press(page, 'Record payment');

  const { quoteId } = quote;
  await expect(page).toHaveURL(sale.at(`thank-you?status=offlinepayment&quoteId=${quoteId}`));
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  // Three attempts reached the bank's service: the refused reference 000000, the one that ended
  // with status 500, and the last, which carries the corrected reference and the full premium.
  expect(await sale.sent('RUVIVOPaymentService')).toMatchObject([
    {},
    {},
    { paymentType: 'FundsTransfer', paymentTransactionNumber: 'NEFT77', amount: 16834.01 },
  ]);
  expect(await sale.sent('DocumentUpload')).toMatchObject([{ quoteId, declarations: 'Yes' }]);
  // Despite the repeated attempts, the proposal is submitted once, marked as paid.
  expect(await sale.sent('GProposal')).toMatchObject([
    { quoteId, ruvivoPayment: 'Yes', isOfflinePaymentDone: 'Yes' },
  ]);
});

test('a direct debit is recorded without declarations', async ({ page, sale }) => {
  await sale.open('policy-summary', await sale.quote('proposer', { loginId: 'ruvivo' }));
  await fill(page, { 'Pay at the bank Receipts': true });
  await press(page, 'Ask for consent');
  await enterCode(page);
  await fill(page, { 'Direct debit': true });
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  // Polls because the second request can follow after the page has appeared. The order counts:
  // first the proposal with the payment, then the one that sends the form.
  await expect
    .poll(() => sale.sent('GProposal'))
    .toMatchObject([{ ruvivoPayment: 'Yes' }, { sendProposerForm: 'Yes' }]);
  // The test never agrees to declarations, and none are uploaded, in contrast to the fund
  // transfer.
  expect(await sale.sent('DocumentUpload')).toEqual([]);
});

test('the seller can send a payment link instead of recording a payment', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('submitted');
  await sale.open('offlinepayments', quote);
  await fill(page, { 'Send a payment link': true });
  await press(page, 'Send the link');
  // The status differs from that of a recorded payment: nothing has been paid yet, so the page
  // speaks of the link and not of a cover.
  await expect(page).toHaveURL(
    sale.at(`thank-you?status=preofflinepayment&quoteId=${quote.quoteId}`),
  );
  await expect(page.getByRole('heading', { name: 'The link is on its way' })).toBeVisible();
});

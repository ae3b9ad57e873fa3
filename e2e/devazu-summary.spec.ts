/*
 * Takes a Devazu sale from the policy summary through documents, consent and payment to the
 * thank-you page. The state passed to sale.quote() sets the starting point; most tests then enter
 * as the seller with sale.open() or as the customer with the address from sale.linkTo(). Consent
 * comes before the payment, given by agree() or a code, or replaced by a signed form. Several
 * tests count the GProposal requests, since a repeated payment or a changed choice must not submit
 * the proposal more often than expected.
 */
import { APIRequestContext } from '@playwright/test';
import { DECLARATIONS } from '../src/environments/insurer/declarations';
import { DEVAZU } from './products';
import { attach, fill, press } from './support/entries';
import { expectAccessible, hold } from './support/page';
import { ADDRESS } from './support/people';
import { agree, declare, enterCode, message, pay } from './support/sale';
import { SampleQuote } from './support/stand-in';
import { expect, test } from './support/test';

const SUMMARY = 'policy-summary';
/** Moves the proposer to Delhi, where the back end needs a proof of address. */
const IN_DELHI = {
  calculatePremiumData: { city: 'New Delhi' },
  proposerDetailsData: { city: 'New Delhi', state: 'Delhi' },
};

/** Sends the same request as the agent's button "Send the link". */
async function sendLink(request: APIRequestContext, { quoteId, record, auth }: SampleQuote) {
  const { premiumQuoteDetails } = record as { premiumQuoteDetails: { finalPremium: number }[] };
  // Calls the service directly, without the agent's page, so the browser that opens the link later
  // holds no seller's session.
  const reply = await request.post(`${DEVAZU.services}/Product/Devazu/GProposal`, {
    data: {
      quoteId,
      authenticationData: auth,
      premium: premiumQuoteDetails[0].finalPremium,
      emailId: 'arvind.mehta@example.com',
      isOTPVerified: 'Not',
      referralStatus: 'STP',
      sendLinktoCustomer: 'Yes',
    },
  });
  // Checks the status inside the body, so a link that wasn't sent shows up here and not later as a
  // puzzling page.
  expect(await reply.json()).toMatchObject({ SAVEDDETAILS: { StatusCode: 'S-001' } });
}

test.use({ product: DEVAZU });

test('an agent sells a policy after a proof of address, an unanswered proposal and a failed payment', async ({
  page,
  sale,
}) => {
  await sale.open(SUMMARY, await sale.quote('proposer', { changes: IN_DELHI }));
  await expect(page.getByText('XXXXXX4321')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await expectAccessible(page);

  await attach(page, 'Address proof', 'bill.pdf');
  await expect(page.getByText('bill.pdf')).toBeVisible();
  await expect(page.getByText('Details Uploaded Successfully')).toBeVisible();

  await press(page, 'Ask for consent');
  await expect(page.getByText('Please agree to our declaration')).toBeInViewport();
  // Loses the reply to the first proposal after the consent. The sale must go on to the payment
  // all the same.
  await sale.fail('GProposal', { how: 'no answer' });
  await agree(page);

  await expect(page.getByText('We did not get a reply')).toBeVisible();
  await pay(page, 'Fail');
  await expect(page.getByText('not been confirmed')).toBeVisible();
  await press(page, 'Try to pay again');
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  // Two requests, the unanswered one included: the failed payment and the second attempt together
  // may add one at most.
  expect(await sale.sent('GProposal')).toHaveLength(2);
});

test('the sale continues when the result of a KYC check could not be saved', async ({
  page,
  sale,
}) => {
  const save = 'SaveProposerAndInsuredDetails';
  await sale.open('proposer-details', await sale.quote('proposer'));
  await press(page, 'Continue');
  await press(page, 'Change: People');
  await page.getByRole('button', { name: 'Arvind' }).click();
  await page.getByLabel('First name').first().fill('Arvindh');
  // The failures are used up in the order in which they are set. The delay is spent on the first
  // save, so 'no answer' falls on the second, which carries the result of the KYC check. The sale
  // stays open, and the check is offered again.
  await sale.fail(save, { late: 1 }); // the first request, which saves the name, succeeds
  await sale.fail(save, { how: 'no answer' });
  await press(page, 'Continue');
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await expect(page.getByRole('button', { name: 'Check the identity' })).toBeVisible();
});

test('a customer finishes the purchase from a link, after the KYC check', async ({
  page,
  sale,
}) => {
  const { quoteId } = await sale.quote('link sent');
  const confirm = page.getByRole('button', { name: 'Confirm your identity' });
  await page.goto(sale.linkTo(quoteId));
  await expect(page.getByRole('link', { name: 'Change: People' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Change: Cover' })).toBeHidden();
  await expectAccessible(page);

  // Ticked before the customer leaves for the identity check, to prove that the declaration is
  // still ticked on the return.
  await fill(page, { [DECLARATIONS.truth]: true });
  await confirm.click();
  await press(page, 'Verified');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(page.getByRole('checkbox', { name: DECLARATIONS.truth })).toBeChecked();
  await expect(confirm).toBeHidden();

  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  expect(await sale.sent('GProposal', quoteId)).toHaveLength(1);
});

test("a bank's staff send a payment link, or record a payment at the bank", async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('proposer', { loginId: 'ruvivo' });
  await sale.open(SUMMARY, quote, { globals: { enableDevazuandhmv: true } });
  await fill(page, { 'Send a payment link': true });
  await press(page, 'Send the link');
  await expect(page.getByText('The link is on its way')).toBeVisible();
  // Given an array, toMatchObject() also compares the length, so exactly one proposal may have
  // gone out.
  expect(await sale.sent('GProposal')).toMatchObject([
    { authenticationData: quote.auth, sendLinktoCustomer: 'YES', sendProposerForm: 'No' },
  ]);

  // Starts again with the same quote to take the other way: consent by code, then the transfer
  // reference and the declaration, and last the record of the payment.
  await page.goto(sale.at(SUMMARY));
  await fill(page, { 'Pay at the bank Receipts': true });
  await press(page, 'Ask for consent');
  await enterCode(page);
  await fill(page, { 'Fund transfer': true, 'Transfer reference': 'NEFT77' });
  await declare(page);
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

test("a bank's customer agrees by link to pay at the bank", async ({ page, sale }) => {
  const quote = await sale.quote('proposer', { loginId: 'ruvivo' });
  await sale.open(SUMMARY, quote);
  await page.getByRole('radio', { name: 'agree by link' }).check();
  await press(page, 'Send the link');
  await expect(page.getByText('We have asked the customer to agree')).toBeVisible();

  // Removes what the seller's session has stored in the tab; the link must work for a customer who
  // has none of it.
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quote.quoteId));
  await agree(page);
  await expect(page.getByText('Thank you for your consent')).toBeVisible();
  await press(page, 'Back to the proposal');
  await expect(page.getByRole('button', { name: 'Finish' })).toBeEnabled();
  await expect(page.getByText('You pay at the bank')).toBeVisible();
});

test('a signed form replaces the consent code', async ({ page, sale }) => {
  await sale.open(SUMMARY, await sale.quote('proposer'));
  await fill(page, { 'Cheque or receipt': true });
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  // The signed form takes the place of the consent, for the offline and for the online payment.
  // Switching between them must not submit the proposal again, hence the single request.
  await attach(page, 'Signed proposal form');
  await expect(page.getByText('The proposal form has been signed')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pay offline' })).toBeEnabled();
  await fill(page, { 'Pay online now': true });
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
  expect(await sale.sent('GProposal')).toHaveLength(1);

  // A changed address makes the signature outdated, so a new form has to be attached before the
  // payment.
  await press(page, 'Change: Proposer');
  await fill(page, { Address: { 'House and street': '15 Hill Road' } });
  await press(page, 'Continue');
  await expect(
    page.getByText('This form was signed before the proposal was changed'),
  ).toBeVisible();
  await attach(page, 'Signed proposal form');
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
});

test('a proposal that was paid offline is complete after the consent', async ({ page, sale }) => {
  await sale.open(SUMMARY, await sale.quote('paid offline'));
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await expect(page.getByText('Pay online now')).toBeHidden();
  await press(page, 'Ask for consent');
  await enterCode(page);
  // No payment step lies between: the code completes the proposal, because the premium has already
  // been paid.
  await expect(page).toHaveURL(/thank-you\?status=quotefinalize/);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

test('a customer completes an unfinished proposal from a link, and pays', async ({
  page,
  request,
  sale,
}) => {
  const quote = await sale.quote('insured');
  const complete = page.getByRole('button', { name: 'Complete the details' });
  await sendLink(request, quote);
  await page.goto(sale.linkTo(quote.quoteId));
  await expect(complete).toBeEnabled();
  await expect(page.getByText('starting with “Health questions”')).toBeVisible();
  await expect(page.getByText('Declarations')).toBeHidden();
  await complete.click();
  await expect(page).toHaveURL(/medical-questions$/);

  await press(page, 'Back');
  await expect(page).toHaveURL(/insurer-details$/);
  const birthDate = page.getByRole('textbox', { name: 'Date of birth' }).first();
  await press(page, 'Arvind Mehta Self Complete'); // the saved height counts as complete
  // A date one day before the one in the quote is already refused. The customer can't settle such
  // a change alone, so the message points to the sender of the link.
  await birthDate.fill('13/03/1978');
  await press(page, 'Continue');
  await expect(message(page)).toContainText(
    'or ask the person who sent you the link to correct it',
  );
  await birthDate.fill('14/03/1978');
  await press(page, 'Back'); // to the summary, because only the agent can change family and plan
  await complete.click();
  await press(page, 'Continue');

  await fill(page, { ...ADDRESS, PAN: 'ABCPM4321K', 'Relationship to you': 'Spouse' });
  await press(page, 'Continue');

  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

test('a paid proposal names the missing document, and leads to it', async ({ page, sale }) => {
  const quote = await sale.quote('paid', { changes: IN_DELHI });
  // Holds back the answer about the documents until answer() is called, so the page can be seen
  // while it doesn't yet know what is missing. This has to be in place before the page opens.
  const answer = await hold(page, '**/DocumentDetails*');
  await sale.open(`thank-you?quoteId=${quote.quoteId}`, quote);
  await expect(page.getByRole('button', { name: 'Check again' })).toBeVisible();
  answer();
  await press(page, 'Add the address proof');
  await expect(page.getByRole('heading', { level: 2 }).first()).toHaveText('Documents');
  await attach(page, 'Address proof');
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

test('a customer who returns from the bank in another tab finds the proposal', async ({
  page,
  sale,
}) => {
  const { quoteId } = await sale.quote('paid');
  // No sale was opened in this tab, and status=Success in the URL isn't taken as proof of payment,
  // so the page sends the customer to the proposal.
  await page.goto(sale.at(`thank-you?status=Success&quoteId=${quoteId}`));
  await expect(page.getByText('Open the proposal to see whether the payment')).toBeVisible();
  await press(page, 'Back to the proposal');
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});

test('an incomplete or unknown link shows a message and no proposal', async ({ page, sale }) => {
  // The cases run from no query at all to a plain quote number and a value that breaks off inside
  // a percent escape: '%3' lacks its second digit, and decodeURIComponent() throws on that. The
  // customer must get a message in each case.
  for (const cutOff of ['', '?', '?quo', '?quoteid=DVZ-204418', '?quoteid=RFZaLTIwNDQxOA%3']) {
    await page.goto(sale.at(SUMMARY + cutOff));
    await expect(message(page)).toContainText('This link is incomplete');
    await expect(message(page)).toContainText('Open the complete link from your message');
  }
  // This link is complete but names an unknown quote, so the first message differs; the advice
  // stays the same.
  await page.goto(sale.linkTo('DVZ-1'));
  await expect(message(page)).toContainText('Unable to process data');
  await expect(message(page)).toContainText('Open the complete link from your message');
  await expect(page.getByText('Cover')).toBeHidden();
});

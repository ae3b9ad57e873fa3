import { APIRequestContext, Page } from '@playwright/test';
import { expectAccessible, noSidewaysScroll, openWith } from './support/page';
import { SampleQuote } from './support/stand-in';
import { expect, test } from './support/test';

const BACK_END = '/api/backend/devazu/Services/Product/Devazu';
const SUMMARY = '/health-insurance/devazu/policy-summary';
const PROPOSAL = `${BACK_END}/GProposal`;
const BILL = { name: 'bill.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
/** Where the back end wants a proof of address. */
const IN_DELHI = {
  calculatePremiumData: { city: 'New Delhi' },
  proposerDetailsData: { city: 'New Delhi', state: 'Delhi' },
};

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** As an agent who comes from the proposer's details. */
async function openAsSeller(page: Page, { record, auth }: SampleQuote, more = {}): Promise<void> {
  const models = { devazuPolicyModel: record, auth, currentVMUser: 'key', ...more };
  await openWith(page, SUMMARY, models);
}

const linkTo = (quoteId: string) => `${SUMMARY}?quoteid=${encodeURIComponent(btoa(quoteId))}`;

/** What the agent's app sends for "Send the link". */
async function sendLink(request: APIRequestContext, { quoteId, record, auth }: SampleQuote) {
  const { premiumQuoteDetails } = record as { premiumQuoteDetails: { finalPremium: number }[] };
  const reply = await request.post(PROPOSAL, {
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
  expect(await reply.json()).toMatchObject({ SAVEDDETAILS: { StatusCode: 'S-001' } });
}

async function agree(page: Page): Promise<void> {
  await page.getByLabel('All details and answers').check();
  await page.getByLabel('policy terms').check();
  await page.getByRole('button', { name: /consent|Agree by code/ }).click();
  await enterCode(page);
}

async function enterCode(page: Page): Promise<void> {
  await page.getByLabel('Digit 1 of 6').click();
  await page.keyboard.type('123456');
  await button(page, 'I agree').click();
}

test('an agent sells a policy, with a proof of address, a refused proposal and a failed payment', async ({
  page,
  standIn,
}) => {
  const quote = await standIn.quote({ product: 'Devazu', state: 'proposer', changes: IN_DELHI });
  await openAsSeller(page, quote);
  await expect(page.getByText('XXXXXX4321')).toBeVisible();
  await expect(button(page, 'Get the consent')).toBeEnabled();
  await expectAccessible(page);
  await noSidewaysScroll(page);

  await page.getByLabel('Address proof', { exact: true }).setInputFiles(BILL);
  await expect(page.getByText('bill.pdf')).toBeVisible();
  await expect(page.getByText('Details Uploaded Successfully')).toBeVisible();

  await button(page, 'Get the consent').click();
  await expect(page.getByText('Please agree to our declaration')).toBeInViewport();
  await standIn.fail({ path: PROPOSAL, how: 'no answer' });
  await agree(page);

  await expect(page.getByText('No answer came')).toBeVisible();
  await button(page, 'Submit the proposal').click();
  await button(page, 'Pay now').click();
  await button(page, 'Fail').click();
  await expect(page.getByText('not confirmed')).toBeVisible();
  await button(page, 'Back to the proposal').click();
  await button(page, 'Pay now').click();
  await button(page, 'Pay').click();
  await expect(page.getByText('is covered')).toBeVisible();
  expect(await standIn.requests(PROPOSAL)).toHaveLength(2);
});

test('a customer finishes the purchase from a link, after the KYC check', async ({
  page,
  standIn,
}) => {
  const { quoteId } = await standIn.quote({ product: 'Devazu', state: 'link sent' });
  await page.goto(linkTo(quoteId));
  await expect(page.getByRole('link', { name: 'Change: People' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Change: Cover' })).toBeHidden();
  await expectAccessible(page);
  await noSidewaysScroll(page);

  await button(page, 'Confirm your identity').click();
  await button(page, 'Verified').click();
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(button(page, 'Confirm your identity')).toBeHidden();

  await agree(page);
  await button(page, 'Pay now').click();
  await button(page, 'Pay').click();
  await expect(page.getByText('is covered')).toBeVisible();
  expect(await standIn.requests(PROPOSAL, quoteId)).toHaveLength(1);
});

test("a bank's staff send a link, or take the payment there", async ({ page, standIn }) => {
  const quote = await standIn.quote({ product: 'Devazu', state: 'proposer', loginId: 'ruvivo' });
  await openAsSeller(page, quote, { globals: { enableDevazuandhmv: true } });
  await page.getByRole('radio', { name: 'Send a payment link' }).check();
  await button(page, 'Send the link').click();
  await expect(page.getByText('The link is on its way')).toBeVisible();
  const [link] = await standIn.requests(PROPOSAL);
  expect(JSON.parse(link.body)).toMatchObject({ authenticationData: { agentId: 'RUVIVO' } });
  expect(link.body).not.toContain('sendLinktoCustomer');

  await page.goto(SUMMARY);
  await page.getByRole('radio', { name: 'Pay at the bank You enter' }).check();
  await button(page, 'Pay offline').click();
  await enterCode(page);
  await page.getByRole('radio', { name: 'Fund transfer' }).check();
  await page.getByLabel('Transfer reference').fill('NEFT77');
  await page.getByLabel('All details and answers').check();
  await page.getByLabel('policy terms').check();
  await button(page, 'Record payment').click();
  await expect(page.getByText('is covered')).toBeVisible();
});

test('the customer of a bank agrees by link to pay there', async ({ page, standIn }) => {
  const quote = await standIn.quote({ product: 'Devazu', state: 'proposer', loginId: 'ruvivo' });
  await openAsSeller(page, quote);
  await page.getByRole('radio', { name: 'agree by link' }).check();
  await button(page, 'Send the link').click();
  await expect(page.getByText('We have asked the customer')).toBeVisible();

  await page.evaluate(() => sessionStorage.clear());
  await page.goto(linkTo(quote.quoteId));
  await agree(page);
  await expect(page.getByText('Thank you for agreeing')).toBeVisible();
  await button(page, 'Back to the proposal').click();
  await expect(button(page, 'Finish')).toBeEnabled();
  await expect(page.getByText('You pay at the bank')).toBeVisible();
});

test('a signed form stands in for the code', async ({ page, standIn }) => {
  const quote = await standIn.quote({ product: 'Devazu', state: 'proposer' });
  await openAsSeller(page, quote);
  await page.getByRole('radio', { name: 'Cheque or receipt' }).check();
  await button(page, 'Pay offline').click();
  await expect(page.getByText('Please upload the Proposal Form')).toBeVisible();
  await page.getByLabel('Signed proposal form', { exact: true }).setInputFiles(BILL);
  await expect(page.getByText('The proposal form is signed')).toBeVisible();
  await page.getByRole('radio', { name: 'Pay online now' }).check();
  await expect(button(page, 'Pay now')).toBeEnabled();
  expect(await standIn.requests(PROPOSAL)).toHaveLength(1);
});

test('a proposal that is paid already ends with the consent', async ({ page, standIn }) => {
  const quote = await standIn.quote({ product: 'Devazu', state: 'paid offline' });
  await openAsSeller(page, quote);
  await expect(page.getByText('Pay online now')).toBeHidden();
  await button(page, 'Get the consent').click();
  await enterCode(page);
  await expect(page).toHaveURL(/thank-you\?status=quotefinalize/);
  await expect(page.getByText('is covered')).toBeVisible();
});

test('a customer completes an unfinished proposal where it stopped, and pays', async ({
  page,
  request,
  standIn,
}) => {
  const quote = await standIn.quote({ product: 'Devazu', state: 'insured' });
  await sendLink(request, quote);
  await page.goto(linkTo(quote.quoteId));
  await expect(button(page, 'Complete the details')).toBeEnabled();
  await expect(page.getByText('Still missing: Health questions, Proposer')).toBeVisible();
  await expect(page.getByText('Declarations')).toBeHidden();
  await button(page, 'Complete the details').click();
  await expect(page).toHaveURL(/medical-questions$/);

  const back = page.getByRole('link', { name: 'Back', exact: true });
  await back.click();
  await expect(page).toHaveURL(/insurer-details$/);
  await back.click(); // family and plan are the agent's
  await button(page, 'Complete the details').click();
  await button(page, 'Continue').click();

  await page.getByLabel('House and street').fill('14 Lake View Road');
  await page.getByLabel('PIN code').fill('411038');
  await page.getByRole('textbox', { name: 'PAN' }).fill('ABCPM4321K');
  await page.getByLabel('Relation to the proposer').fill('Spouse');
  await page.getByRole('option', { name: 'Spouse', exact: true }).click();
  await button(page, 'Continue').click();

  await agree(page);
  await button(page, 'Pay now').click();
  await button(page, 'Pay').click();
  await expect(page.getByText('is covered')).toBeVisible();
});

test('a customer whom the bank sends back to another tab finds the proposal', async ({
  page,
  standIn,
}) => {
  const { quoteId } = await standIn.quote({ product: 'Devazu', state: 'paid' });
  await page.goto(`/health-insurance/devazu/thank-you?status=Success&quoteId=${quoteId}`);
  await button(page, 'Back to the proposal').click();
  await expect(page.getByRole('heading', { name: 'The premium is paid' })).toBeVisible();
});

test('a link that cannot be read shows a message and no proposal', async ({ page }) => {
  for (const cutOff of ['DVZ-204418', 'RFZaLTIwNDQxOA%3']) {
    await page.goto(`${SUMMARY}?quoteid=${cutOff}`);
    await expect(page.getByText('This link is not complete')).toBeVisible();
  }
  await page.goto(linkTo('DVZ-1'));
  await expect(page.getByText('Unable to process data')).toBeVisible();
  await expect(page.getByText('Cover')).toBeHidden();
});

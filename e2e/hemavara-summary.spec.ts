import { Page } from '@playwright/test';
import { expectAccessible, noSidewaysScroll, openWith } from './support/page';
import { SampleQuote, StandIn } from './support/stand-in';
import { expect, test } from './support/test';

const SERVICES = '/api/backend/hemavara/Services/Product/Hemavara';
const PROPOSAL = `${SERVICES}/GProposalService`;
const MODES = '/api/portal/orvexpolicyservices/getPayementModes';
const SUMMARY = '/home-insurance/hemavara/quoteSummary';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const linkTo = (quoteId: string) => `${SUMMARY}?quoteid=${encodeURIComponent(btoa(quoteId))}`;

async function openAsSeller(page: Page, { record, auth }: SampleQuote): Promise<void> {
  await openWith(page, SUMMARY, { homePolicyDetails: record, auth });
}

async function agree(page: Page): Promise<void> {
  await page.getByLabel('All details and answers').check();
  await page.getByLabel('policy terms').check();
  await page.getByRole('button', { name: /consent|Agree by code/ }).click();
  await page.getByLabel('Digit 1 of 6').click();
  await page.keyboard.type('123456');
  await button(page, 'I agree').click();
}

async function sent(standIn: StandIn, path: string): Promise<object[]> {
  return (await standIn.requests(path)).map(({ body }) => JSON.parse(body) as object);
}

test('an agent sells a policy for building and contents, after a failed payment', async ({
  page,
  standIn,
}) => {
  const quote = await standIn.quote({
    product: 'Hemavara',
    state: 'proposer',
    changes: { homeProduct: { typeOfPolicy: 'Both' } },
  });
  await openAsSeller(page, quote);
  await expect(page.getByText('₹5.5 lakh', { exact: true })).toBeVisible();
  await expect(page.getByText('XXXXXX4321')).toBeVisible();
  await expect(button(page, 'Get the consent')).toBeEnabled();
  await expectAccessible(page);
  await noSidewaysScroll(page);

  await agree(page);
  await button(page, 'Pay now').click();
  await button(page, 'Fail').click();
  await expect(page.getByText('not confirmed')).toBeVisible();
  await page.goto(SUMMARY);
  await expect(page).toHaveURL(/thank-you/);
  await button(page, 'Back to the proposal').click();
  await button(page, 'Pay now').click();
  await button(page, 'Pay').click();
  await expect(page.getByText("Arvind's home is covered")).toBeVisible();

  const [proposal, ...others] = await sent(standIn, PROPOSAL);
  expect(others).toEqual([]);
  expect(proposal).toEqual({
    auth: quote.auth,
    premium: expect.any(Number),
    quoteId: quote.quoteId,
    strEmail: 'arvind.mehta@example.com',
    isOTPVerified: 'Not',
    sendLinktoCustomer: 'NO',
    sendProposerForm: 'Yes',
    isOfflinePaymentDone: 'No',
  });
});

test('a customer finishes the purchase from a link, after the KYC check', async ({
  page,
  standIn,
}) => {
  const { quoteId } = await standIn.quote({ product: 'Hemavara', state: 'link sent' });
  await page.goto(linkTo(quoteId));
  await expect(page.getByText('goes to the insurer')).toBeHidden();
  await button(page, 'Confirm your identity').click();
  await button(page, 'Verified').click();
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(button(page, 'Confirm your identity')).toBeHidden();

  await agree(page);
  await button(page, 'Pay now').click();
  await button(page, 'Pay').click();
  await expect(page.getByText("Arvind's home is covered")).toBeVisible();
  expect(await sent(standIn, PROPOSAL)).toMatchObject([{ isOTPVerified: 'Yes' }]);
  expect(await sent(standIn, MODES)).toEqual([]);

  const next = await standIn.quote({ product: 'Hemavara', state: 'link sent' });
  await page.goto(linkTo(next.quoteId));
  await agree(page);
  await expect(button(page, 'Pay now')).toBeEnabled();
});

for (const [loginId, usertype, partyCode] of [
  ['ruvivo', 'ruvivoUser', 'VM204142'],
  ['zozeza', 'zozezaUser', 'ZA2041'],
]) {
  test(`${loginId}'s seller hands the proposal in, and the bank knows who gets a link`, async ({
    page,
    standIn,
  }) => {
    const changes = { usertype, zozezaAgent: 'ZA2041' };
    const quote = await standIn.quote({ product: 'Hemavara', state: 'proposer', loginId, changes });
    await openAsSeller(page, quote);
    await agree(page);
    await button(page, 'Submit the proposal').click();
    await button(page, 'Pay now').click();
    await button(page, 'Pay').click();
    await expect(page.getByText("Arvind's home is covered")).toBeVisible();

    const [proposal, ...others] = await sent(standIn, PROPOSAL);
    expect(others).toEqual([]);
    expect(Object.keys(proposal)).not.toContain('sendLinktoCustomer');
    expect(await sent(standIn, MODES)).toContainEqual(expect.objectContaining({ partyCode }));
  });
}

test("a form signed on paper goes to the insurer's operations", async ({ page, standIn }) => {
  const quote = await standIn.quote({ product: 'Hemavara', state: 'proposer' });
  await openAsSeller(page, quote);
  await page.getByLabel("goes to the insurer's operations").check();
  await page.getByRole('radio', { name: 'Cheque or receipt You enter' }).check();
  await button(page, 'Pay offline').click();
  await expect(page.getByText('Please upload proposal document or check')).toBeVisible();

  await standIn.fail({ path: `${SERVICES}/Proposer`, how: 'no answer' });
  const isSigned = page.getByLabel('It is filled in and signed');
  await isSigned.click();
  await expect(page.getByText('No answer came')).toBeVisible();
  await expect(isSigned).not.toBeChecked();
  await isSigned.click();
  await expect(page.getByText('The proposal form is signed')).toBeVisible();
  await expectAccessible(page);

  await page.getByRole('radio', { name: 'Pay online now' }).check();
  await button(page, 'Submit the proposal').click();
  await expect(button(page, 'Pay now')).toBeEnabled();
  await page.reload();
  await expect(isSigned).toBeChecked();
});

test('a quote without a real customer is completed first', async ({ page, standIn }) => {
  const nobody = {
    firstName: 'Customer',
    mobileNumber: 1111111111,
    email: 'nobody@vudedev.example',
  };
  const { quoteId, auth } = await standIn.quote({
    product: 'Hemavara',
    state: 'proposer',
    changes: { proposer: nobody },
  });
  await openWith(page, linkTo(quoteId), { auth });
  await expect(page.getByText('Some details are missing')).toBeVisible();
  await expect(page.getByText('Send a payment link')).toBeHidden();
  await button(page, 'Complete the details').click();
  await expect(page).toHaveURL(/proposerDetails$/);
  await expect(page.getByLabel('Mobile')).toHaveValue('');
});

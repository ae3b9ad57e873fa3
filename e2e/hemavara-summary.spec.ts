/*
 * Drives the summary screen of a home insurance quote through consent and payment, and checks both
 * what the screen shows and which requests went out. A test asks the `sale` fixture for a saved
 * quote in a given state, adjusted by `changes`, and opens it as a seller with `sale.open` or as a
 * customer with the address from `sale.linkTo`. Where a policy is sold, `agree` runs before `pay`.
 * Requests are read back through `sale.sent` after the steps that cause them, by service name or
 * by path.
 */
import type { Page } from '@playwright/test';
import { HEMAVARA } from './products';
import { fill, press } from './support/entries';
import { expectAccessible } from './support/page';
import { agree, bar, message, pay } from './support/sale';
import { expect, test } from './support/test';

const MODES = '/api/portal/orvexpolicyservices/getPayementModes';
const SUMMARY = 'quoteSummary';

const isCovered = (page: Page) => expect(page.getByText("Arvind's home is covered")).toBeVisible();

test.use({ product: HEMAVARA });

test('an agent sells a policy for building and contents, after a failed payment', async ({
  page,
  sale,
}) => {
  // With `Both` the quote insures building and contents together.
  const changes = { homeProduct: { typeOfPolicy: 'Both' } };
  const quote = await sale.quote('proposer', { changes });
  await sale.open(SUMMARY, quote);
  // ₹5.5 lakh is 550,000 rupees. The exact match keeps a longer text that merely contains the
  // amount from counting.
  await expect(page.getByText('₹5.5 lakh', { exact: true })).toBeVisible();
  await expect(page.getByText('XXXXXX4321')).toBeVisible();
  // Waiting for the enabled button first means that the accessibility check sees the loaded
  // summary, not a half-built one.
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await expectAccessible(page);

  await agree(page);
  await pay(page, 'Fail');
  await expect(page.getByText('not been confirmed')).toBeVisible();
  // After a failed payment the summary must not open again. Its address has to lead to the
  // thank-you page, where the payment is retried.
  await page.goto(sale.at(SUMMARY));
  await expect(page).toHaveURL(/thank-you/);
  await press(page, 'Try to pay again');
  await pay(page);
  await isCovered(page);

  // `toEqual` compares the whole list, so two attempts to pay must have led to exactly one
  // proposal. The premium may be any number, while the other values have to match as written.
  expect(await sale.sent('GProposalService')).toEqual([
    {
      auth: quote.auth,
      premium: expect.any(Number),
      quoteId: quote.quoteId,
      strEmail: 'arvind.mehta@example.com',
      isOTPVerified: 'Not',
      sendLinktoCustomer: 'NO',
      sendProposerForm: 'Yes',
      isOfflinePaymentDone: 'No',
    },
  ]);
});

test('a customer finishes the purchase from a link, after the KYC check', async ({
  page,
  sale,
}) => {
  const { quoteId } = await sale.quote('link sent');
  const confirm = page.getByRole('button', { name: 'Confirm your identity' });
  // The customer comes with nothing but the link, so the page is opened directly and no `auth` is
  // handed over.
  await page.goto(sale.linkTo(quoteId));
  // `toBeHidden` also passes on a page that has not rendered yet. The check below means something
  // only once this button is there.
  await confirm.waitFor();
  await expect(page.getByText('will be sent to the insurer')).toBeHidden();
  await confirm.click();
  await press(page, 'Verified');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(confirm).toBeHidden();

  await agree(page);
  await pay(page);
  await isCovered(page);
  // The customer's own consent is reported as `Yes`, where the agent's sale in the first test
  // sends `Not`.
  expect(await sale.sent('GProposalService')).toMatchObject([{ isOTPVerified: 'Yes' }]);
  // On the customer's way the payment methods must not be requested at all, unlike in the sellers'
  // test below.
  expect(await sale.sent(MODES)).toEqual([]);

  // With the second link no identity step is clicked: consent alone has to make the payment
  // available in the same browser.
  const next = await sale.quote('link sent');
  await page.goto(sale.linkTo(next.quoteId));
  await agree(page);
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
});

// Each row holds the login, the user type stored in the quote, and the party code that the request
// for payment methods must carry.
for (const [loginId, usertype, partyCode] of [
  ['ruvivo', 'ruvivoUser', 'VM204142'],
  ['zozeza', 'zozezaUser', 'ZA2041'],
]) {
  test(`a seller of ${loginId} submits the proposal once, with the payment methods of the bank`, async ({
    page,
    sale,
  }) => {
    const loan = { isLoanApplicable: true, zozezaDetails: { loanNumber: 'HL-204411' } };
    // Both sellers get the same `zozezaAgent`, but only the second may use it as party code:
    // `zozeza` sends ZA2041, while `ruvivo` has to send VM204142.
    const changes = { usertype, zozezaAgent: 'ZA2041', ...loan };
    await sale.open(SUMMARY, await sale.quote('proposer', { loginId, changes }));
    await expect(page.getByText('HL-204411')).toBeVisible();
    await agree(page);
    await pay(page);
    await isCovered(page);

    // Taking the list apart makes a double submission visible, because a second proposal would end
    // up in `others`.
    const [proposal, ...others] = await sale.sent('GProposalService');
    expect(others).toEqual([]);
    expect(proposal).not.toHaveProperty('sendLinktoCustomer');
    // One matching request is enough here. The methods may be requested more than once, and
    // further fields are ignored.
    expect(await sale.sent(MODES)).toContainEqual(
      expect.objectContaining({ partyCode, subline: 'Health' }),
    );
  });
}

test("a proposal can't be paid before an underwriter has reviewed it", async ({ page, sale }) => {
  // The age band and the exact age are changed together so that they agree: 40 years lie in `above
  // 30`.
  const homeProduct = {
    homeShield: { buildingAge: 'above 30' },
    propertyDetails: { actualYears: 40 },
  };
  await sale.open(SUMMARY, await sale.quote('proposer', { changes: { homeProduct } }));
  await agree(page);
  await expect(message(page)).toContainText('An underwriter has to look at this proposal');
  await expect(bar(page)).toContainText('The proposal has not been accepted yet');
  // The button can be pressed, but the sale must not move on: the message stays, the button
  // remains enabled and the address is still that of the summary.
  await press(page, 'Pay now');
  await expect(message(page)).toContainText('An underwriter has to look at this proposal');
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
  await expect(page).toHaveURL(sale.at(SUMMARY));
});

test('the summary shows the old and the new price after a change to a longer term', async ({
  page,
  sale,
}) => {
  // `innerText` reads the bar once and does not wait for a new value. Both reads therefore follow
  // a wait for the enabled consent button, as the bar could otherwise still show an outdated
  // price.
  const price = () => bar(page).locator('.sum').innerText();
  const consent = page.getByRole('button', { name: 'Ask for consent' });
  const changes = { homeProduct: { typeOfPolicy: 'Both' } };
  await sale.open(SUMMARY, await sale.quote('proposer', { changes }));
  await expect(consent).toBeEnabled();
  const before = await price();
  await press(page, 'Change: Building');
  await fill(page, { 'For how many years should the building be insured?': '10' });
  await press(page, 'Continue');
  await expect(consent).toBeEnabled();
  // The new price is read while this text is put together, and the old one was stored before the
  // change. Swapped amounts would fail the test.
  const told = `The price has changed because of your entries under “Home”: ${await price()}, not ${before}`;
  await expect(page.getByText(told)).toBeVisible();
});

test('a form signed on paper replaces the consent code until the proposal changes', async ({
  page,
  sale,
}) => {
  const isSigned = page.getByLabel('The form has been filled in and signed');
  await sale.open(SUMMARY, await sale.quote('proposer'));
  await page.getByLabel("will be sent to the insurer's operations").check();
  await fill(page, { 'Cheque or receipt Enter': true });
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  // The failure has to be arranged before the click, because the click sends the request.
  await sale.fail('Proposer', { how: 'no answer' });
  // `click` is used because `check` would throw when the box does not end up checked, which is the
  // expected result after the lost reply.
  await isSigned.click();
  await expect(page.getByText('We did not get a reply')).toBeVisible();
  await expect(isSigned).not.toBeChecked();
  await isSigned.click();
  await expect(page.getByText('The proposal form has been signed')).toBeVisible();
  await expectAccessible(page);
  await press(page, 'Send the proposal');
  await expect(page.getByRole('button', { name: 'Pay offline' })).toBeEnabled();

  // Switching to an online payment must keep the signature, so payment is possible without a
  // consent code.
  await fill(page, { 'Pay online now': true });
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
  // The reload proves that the signature outlives the state held in the page's memory.
  await page.reload();
  await expect(isSigned).toBeChecked();
  await press(page, 'Change: Proposer');
  // A new mobile number changes the proposal, so the signature no longer counts: the code is
  // requested again and the checkbox is gone.
  await fill(page, { 'Mobile number': '9812044322' });
  await press(page, 'Continue');
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await expect(isSigned).toHaveCount(0);
});

test('a quote with a placeholder customer has to be completed first', async ({ page, sale }) => {
  // These values stand for a customer who is not known yet. The form must not offer them as real
  // entries, so the number 1111111111 has to appear as an empty field.
  const proposer = {
    firstName: 'Customer',
    mobileNumber: 1111111111,
    email: 'nobody@vudedev.example',
  };
  const { quoteId, auth } = await sale.quote('proposer', { changes: { proposer } });
  // A seller opens the customer's address here, as `auth` is passed along with the link.
  await sale.open(sale.linkTo(quoteId), { auth });
  await expect(page.getByText('Some details are missing')).toBeVisible();
  await expect(page.getByText('Send a payment link')).toBeHidden();
  await press(page, 'Complete the details');
  await expect(page).toHaveURL(/proposerDetails$/);
  await expect(page.getByLabel('Mobile')).toHaveValue('');
});

test('contents can be added to an insured building, and the building can be removed then', async ({
  page,
  sale,
}) => {
  const consent = page.getByRole('button', { name: 'Ask for consent' });
  // Opens a section from the summary, goes back one screen to where the kind of cover is chosen,
  // and continues with the new choice. The caller handles whatever screen follows.
  const change = async (section: string, choice: string) => {
    await press(page, `Change: ${section}`);
    // Without this wait, `Back` could be pressed while the summary is still shown.
    await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeHidden();
    await press(page, 'Back');
    await fill(page, { [choice]: true });
    await press(page, 'Continue');
  };
  await sale.open(SUMMARY, await sale.quote('proposer'));
  await change('Building', 'Both');
  await fill(page, { 'Household goods: sum insured': '300000' });
  await press(page, 'Continue');
  await expect(consent).toBeEnabled();
  // 300000 rupees appear as ₹3 lakh. `first` is needed because a locator that matches several
  // elements would fail the assertion.
  await expect(page.getByText('₹3 lakh').first()).toBeVisible();

  await change('Building', 'The contents');
  // The bar shows the sum insured, because the price for building and contents no longer applies.
  await expect(bar(page)).toContainText('Contents ₹3 lakh');
  await press(page, 'Continue');
  await expect(consent).toBeEnabled();
  await expect(page.getByRole('link', { name: 'Change: Building' })).toHaveCount(0);
  // The last two price requests belong to the two changes above, in that order: first building and
  // contents, then contents alone. The second must clear `homeShield` with null, so that nothing
  // of the building is left in the price.
  const [both, contents] = (await sale.sent('CalculatePremium')).slice(-2);
  expect(both.homeProduct).toMatchObject({
    isCombo: true,
    homeShield: { twentyPersentageOfSI: 'yes' },
  });
  expect(contents.homeProduct).toMatchObject({ isCombo: false, homeShield: null });
});

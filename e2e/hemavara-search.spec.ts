/*
 * Covers the ways back to an existing quote: the list with its pages and filter, the search by
 * number, and the links, proposals and policies offered in the list. A test usually creates its
 * quotes first and then signs in with the `auth` of one of them, so that the list belongs to the
 * same seller. How far a quote has got decides which screen it opens at. Where a link is sent, the
 * recorded requests show whether it really went out, and how often.
 */
import { HEMAVARA } from './products';
import { fill, press } from './support/entries';
import { expectAccessible, signIn } from './support/page';
import { openDocument, results, share } from './support/sale';
import { expect, test } from './support/test';

const SEARCH = 'search-pending-quotes';
/** A seller without quotes in the stand-in's sample data. */
const SELLER = { loginId: 'callcentre' };

test.use({ product: HEMAVARA });

test('a seller pages through home quotes, and filters them by status', async ({ page }) => {
  await signIn(page);
  await page.getByRole('link', { name: 'Hemavara quotes' }).click();
  // The number of pages isn't shown, because the back end doesn't send the number of quotes.
  await expect(page.getByText('Page 1', { exact: true })).toBeVisible();
  await press(page, 'Next page');
  await expect(results(page)).toHaveCount(2);

  await fill(page, { Status: 'Payment Made' });
  await press(page, 'Search');
  // Has to come before the next check, which an empty list would pass as well.
  await expect(results(page)).not.toHaveCount(0);
  await expect(results(page).filter({ hasNotText: 'Payment Made' })).toHaveCount(0);
  await page.getByRole('button', { name: 'Search' }).scrollIntoViewIfNeeded();
  await expectAccessible(page);
});

test('the number of pages is unknown until the last page is reached', async ({ page, sale }) => {
  // A function rather than a list, because the test needs ten more quotes later. The seller must
  // have no others, or the counts below would be wrong.
  const makeTen = () => Promise.all(Array.from({ length: 10 }, () => sale.quote('quoted', SELLER)));
  // All ten belong to the same seller, so the `auth` of the first one is as good as any.
  const [{ auth }] = await makeTen();
  const pages = page.getByRole('navigation', { name: 'Pages' });
  await sale.open(SEARCH, { auth });
  await expect(page.getByText('Page 1', { exact: true })).toBeVisible();
  // Ten quotes fill the first page exactly, so only asking for another page reveals that there is
  // none. The list must then keep its ten rows, and the page navigation disappears.
  await press(page, 'Next page');
  await expect(pages).toHaveCount(0); // also while the next page loads
  await expect(results(page)).toHaveCount(10);
  await expect(pages).toHaveCount(0);

  // Now there are 20 quotes and the second page is full too. Its total stays unknown until a third
  // page turns out to be empty; the seller then remains on page 2 and sees "Page 2 of 2".
  await makeTen();
  await page.reload();
  await press(page, 'Next page');
  // `exact` matters: "Page 2" would otherwise also match "Page 2 of 2", and the test couldn't tell
  // that the total is still unknown.
  await expect(page.getByText('Page 2', { exact: true })).toBeVisible();
  await press(page, 'Next page');
  await expect(page.getByText('Page 2 of 2')).toBeVisible();
  await expect(results(page)).toHaveCount(10);
});

// Each row pairs the last step that was saved with the screen for the step after it, using a
// different type of policy each time.
for (const [state, typeOfPolicy, screen] of [
  ['quoted', 'Home Building', 'buildingDetails'],
  ['property', 'Both', 'proposerDetails'],
  ['proposer', 'Home Content', 'quoteSummary'],
] as const) {
  test(`a quote saved as "${state}" continues at ${screen}`, async ({ page, sale }) => {
    const changes = { homeProduct: { typeOfPolicy } };
    const quote = await sale.quote(state, { changes });
    await sale.reopen(quote);
    await expect(page).toHaveURL(sale.at(screen));
    delete quote.record['isLoanApplicable']; // a default "no", which is no answer because the seller wasn't asked
    // Continuing must not lose or alter what was saved. `toMatchObject` lets the app's record have
    // further fields.
    expect(await sale.record()).toMatchObject(quote.record);
  });
}

test("a quote of a partner bank's customer who has agreed opens at the payment", async ({
  page,
  sale,
}) => {
  const changes = { usertype: 'ruvivoUser' };
  const quote = await sale.quote('proposer', { loginId: 'ruvivo', changes });
  // Consent must be given before the quote is opened, as it decides the screen: in the test above,
  // a quote saved as "proposer" without it opens at the summary.
  await sale.consent(quote.quoteId);
  await sale.reopen(quote);
  await expect(page).toHaveURL(sale.at('Offlinepayments'));
});

test('a seller opens a quote by its number', async ({ page, sale }) => {
  const complete = await sale.quote('proposer');
  const begun = await sale.quote('property');
  // Removes the default "no" for the loan, which would look like an answer although the seller
  // wasn't asked.
  for (const { record } of [complete, begun]) delete record['isLoanApplicable'];
  await sale.open('', { auth: begun.auth });
  await press(page, 'Find a quote');
  await press(page, 'Open the quote');
  await expect(page.getByText('Please correct 1 entry')).toBeVisible();
  await expectAccessible(page);

  await fill(page, { 'Quote number': 'HMV-0' });
  await press(page, 'Open the quote');
  await expect(page.getByText('There is no quote HMV-0')).toBeVisible();
  await fill(page, { 'Quote number': complete.quoteId });
  await press(page, 'Open the quote');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  expect(await sale.record()).toMatchObject(complete.record);

  await page.goto(sale.at('retrieveQuote'));
  // Tries two things at once: a number in lower case, and Enter instead of the button. This quote
  // is incomplete, so the seller first gets a button for completing it, whereas the complete one
  // opened straight away.
  await fill(page, { 'Quote number': begun.quoteId.toLowerCase() });
  await page.keyboard.press('Enter');
  await press(page, 'Complete the details');
  await expect(page).toHaveURL(sale.at('proposerDetails'));
  expect(await sale.record()).toMatchObject(begun.record);
});

test('a seller sends the customer a link from the list', async ({ page, sale }) => {
  const { quoteId, auth } = await sale.quote('proposer');
  await sale.open(SEARCH, { auth });
  await press(page, `Send link for quote ${quoteId}`);
  await press(page, 'Send the link');
  await expect(page).toHaveURL(sale.at('thank-you?status=sendLinkFromSearchScreen'));
  await expect(page.getByRole('article')).toContainText('arXXXXXXXXXX@example.com');
  // The page shows the e-mail address masked, but the request must contain it in full. Exactly one
  // request may have been sent for this quote.
  expect(await sale.sent('GProposalService', quoteId)).toMatchObject([
    {
      auth,
      strEmail: 'arvind.mehta@example.com',
      sendLinktoCustomer: 'Yes',
      referralStatus: 'STP',
    },
  ]);
  await press(page, 'Back to the proposal');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
});

test("a bank's seller has to say whether there is a loan before a link is sent", async ({
  page,
  sale,
}) => {
  // The manager's code is supplied so that the answer about the loan is the one thing that holds
  // the link back.
  const changes = { usertype: 'ruvivoUser', ruvivoDetails: { ruvivoAccountManagerCode: '1001' } };
  const { quoteId, auth } = await sale.quote('quoted', { loginId: 'ruvivo', changes });
  await sale.open(SEARCH, { auth });
  await press(page, `Send link for quote ${quoteId}`);
  await press(page, 'Send the link');
  await expect(results(page).filter({ hasText: quoteId })).toContainText(
    'Is there a loan on the home? We don’t ask the customer',
  );
  // Checked after the refusal is visible. Any earlier, the list could be empty simply because the
  // app hadn't reacted yet.
  expect(await sale.sent('GProposalService', quoteId)).toEqual([]);

  // By keyboard, because the app ignores a second quick click on the same spot.
  await page.getByRole('button', { name: 'Complete the quote' }).press('Enter');
  await fill(page, { 'Is there a loan on the home?': 'No' });
  await share(page, 'Let the customer continue');
  await fill(page, {
    "Customer's name": 'Arvind',
    'Mobile number': '9822014321',
    'E-mail': 'arvind.mehta@example.com',
  });
  await press(page, 'Send the link');
  await expect(page).toHaveURL(/thank-you/);
  // One request in all: the refused attempt sent none, and the completed form sent it once.
  expect(await sale.sent('GProposalService', quoteId)).toHaveLength(1);
});

test('proposals and policies can be opened and mailed', async ({ page, sale }) => {
  const open = await sale.quote('proposer');
  const { quoteId, auth } = await sale.quote('paid');
  // A policy's number is "P" plus the quote's number without its hyphen, so "HMV-12" becomes
  // "PHMV12". Given a string, `replace` removes only the first hyphen.
  const policy = `P${quoteId.replace('-', '')}`;
  // Looks for the status inside the matching row, so an answer shown for another quote or policy
  // can't satisfy the check.
  const answerFor = (what: string) => results(page).filter({ hasText: what }).getByRole('status');
  await sale.open(SEARCH, { auth });

  await press(page, `Proposal of quote ${open.quoteId}`);
  await openDocument(page, press(page, 'Open the proposal'));
  // The proposal's choices are opened a second time, since the first visit was used up by opening
  // the document.
  await press(page, `Proposal of quote ${open.quoteId}`);
  await press(page, 'E-mail the proposal');
  await expect(answerFor(open.quoteId)).toContainText('arXXXXXXXXXX@example.com');

  await openDocument(page, press(page, `Open policy ${policy}`));
  await press(page, `E-mail policy ${policy}`);
  await expect(answerFor(policy)).toContainText(`${policy} (arXXXXXXXXXX@example.com): The policy`);
});

/*
 * Browser tests for people who use the site without a sign-in, and for a customer who arrives from
 * a bank's page. They check that a quote opens only with its own mobile number, that another
 * customer's policy stays hidden, and that proposals keep the agent of the link. Where VISITOR is
 * used, the quotes belong to the same agent id as the visitor's session, so the agent id can't
 * tell one customer from another.
 */
import { DEVAZU, DOMVELA, HEMAVARA } from './products';
import { fill, press } from './support/entries';
import { expectAccessible } from './support/page';
import { agree, message, results } from './support/sale';
import { expect, test } from './support/test';

// Many users without a sign-in share one agent's id. They must not see each other's quotes.
test.use({ product: DEVAZU });

/**
 * Session entries that sale.open receives for a visitor. The agentId must equal the loginId of the
 * quotes below; with different ids, a quote could stay hidden merely because it belongs to another
 * agent.
 */
const VISITOR = {
  partnerAccess: 'true',
  partnerSession: { entry: '/login', agentId: 'RORO', flags: {}, opens: [''] },
};

test('users without a sign-in need both the quote number and the mobile number to find a quote', async ({
  page,
  sale,
}) => {
  const { quoteId, auth } = await sale.quote('paid', { loginId: 'RORO' });
  await sale.open('search-pending-quotes', { auth }, VISITOR);
  await expect(page.getByRole('heading', { name: 'Find a quote' })).toBeFocused();
  await expect(page.getByLabel('Policy number')).toHaveCount(0);
  await press(page, 'Search');
  await expect(message(page)).toHaveText('Enter the quote number and the mobile number');
  // An empty search must be stopped on the page, before any request for the agent's quotes is
  // sent.
  expect(await sale.sent('getAgentPendingQuotes')).toEqual([]);
  await expectAccessible(page);

  // The mobile number ends in 22 and the customer's in 21. One wrong digit must find nothing, even
  // with the right quote number.
  await fill(page, { 'Quote number': quoteId, 'Mobile number': '9822014322' });
  await press(page, 'Search');
  await expect(page.getByRole('heading', { name: 'No quote found' })).toBeVisible();
  await fill(page, { 'Mobile number': '9822014321' });
  await press(page, 'Search');
  await expect(results(page)).toHaveCount(1);
  await expect(results(page)).toContainText('Open policy');
});

test.describe('a quote for a home', () => {
  test.use({ product: HEMAVARA });

  test("can't be opened by the quote number alone", async ({ page, sale }) => {
    const { quoteId, auth } = await sale.quote('proposer', { loginId: 'RORO' });
    await sale.open('retrieveQuote', { auth }, VISITOR);
    await fill(page, { 'Quote number': quoteId, 'Mobile number': '9822014322' });
    await press(page, 'Open the quote');
    // The message doesn't tell which number was wrong, so it doesn't confirm that the quote
    // exists.
    await expect(message(page)).toHaveText('No quote matches both numbers');
    await fill(page, { 'Mobile number': '9822014321' });
    await press(page, 'Open the quote');
    await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  });
});

test.describe('a customer who came from a bank', () => {
  test.use({ product: DOMVELA });

  test('buys from the agent who has sent the link', async ({ page, sale }) => {
    const { quoteId } = await sale.quote('proposer');
    // Visiting the bank's page first gives the browser a different starting point. The link opened
    // afterwards must still decide the agent.
    await page.goto('/rozuvu-dv?from=Rozuvu');
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
    await page.goto(sale.linkTo(quoteId));
    await agree(page);
    await expect(page.getByRole('button', { name: 'Pay now' })).toBeVisible();
    // The filter is a piece of the request's JSON text. The check polls because the request may
    // follow the button's appearance.
    const handedIn = () => sale.sent('GProposalService', '"sendProposerForm":"Yes"');
    await expect.poll(handedIn).toHaveLength(1);
    const proposals = await sale.sent('GProposalService');
    // Takes the agent's data from authenticationDetails, or from auth in requests without that
    // field.
    const agents = proposals.map(({ auth, authenticationDetails = auth }) => authenticationDetails);
    // The expected list is built with the same length, so each proposal must name this agent. The
    // poll above rules out an empty list, which would also pass.
    expect(agents).toEqual(agents.map(() => expect.objectContaining({ agentId: 'VM318204' })));
  });
});

test("users without a sign-in get only their own policy, and can't pay with other customers' receipts", async ({
  page,
  sale,
}) => {
  const other = await sale.quote('paid', { loginId: 'RORO' });
  const own = await sale.quote('consented', { loginId: 'RORO' });
  // The session holds the visitor's own quote, while the address names another customer's paid one
  // and claims success. That must not reveal the policy.
  await sale.open(`thank-you?status=Success&quoteId=${other.quoteId}`, own, VISITOR);
  await expect(page.getByRole('heading', { level: 1 })).toHaveText(
    "We can't check the payment status here",
  );
  await expect(page.getByText('Open the link to the proposal')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Download the policy' })).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Back to the proposal' })).toHaveCount(0);
  expect(await sale.sent('getAgentPendingQuotes')).toEqual([]);

  await page.goto(sale.at('offlinepayments'));
  // Seeing the cheque option shows that the choices have loaded. Without this, the count of 0
  // below could pass on an unfinished page.
  await expect(page.getByRole('radio', { name: /^Cheque/ })).toBeVisible();
  await expect(page.getByRole('radio', { name: /^Receipts/ })).toHaveCount(0);
});

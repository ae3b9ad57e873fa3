/*
 * Searches the list of Devazu quotes and follows what a seller can start from it: opening a quote
 * at the right screen, changing it, sending its link, and opening or mailing its documents.
 * sale.quote() creates the data first; its auth opens the list for that quote's seller, and its
 * record is what a reopened quote is compared with. sale.record() gives the record of the open
 * sale, null when no quote was opened, and sale.sent() the requests that went out. Failures are
 * set after the list is open, so that they meet the action under test.
 */
import type { Page } from '@playwright/test';
import { DEVAZU } from './products';
import { fill, press, section } from './support/entries';
import { expectAccessible, signIn } from './support/page';
import { message, openDocument, results } from './support/sale';
import { expect, test } from './support/test';

const SEARCH = 'search-pending-quotes';

/**
 * Fills in every criterion, the unused ones with '', so that nothing is left over from the search
 * before. After a search by mobile number, { 'Quote number': 'DVZ-999999' } thus looks for the
 * quote number alone, with Status back at 'Any'.
 */
async function search(page: Page, criteria: Record<string, string>, status = 'Any') {
  const empty = { 'Mobile number': '', 'Quote number': '', 'Policy number': '' };
  await fill(page, { ...empty, ...criteria, Status: status });
  await press(page, 'Search');
}

/**
 * Returns the record as it comes back from the back end: without ticked boxes, feet and inches, and
 * the answers for the top-up.
 */
function asSaved(record: object): Record<string, object> {
  // The replacer is called for nested properties too, and returning undefined removes a property
  // at any depth. Inside an array it would leave null instead. The text is parsed into a new
  // object, so the quote's record stays as it was.
  const text = JSON.stringify(record, (name, value) =>
    typeof value === 'boolean' || /^(heightIn|vtuMedical)/.test(name) ? undefined : value,
  );
  return JSON.parse(text) as Record<string, object>;
}

test.use({ product: DEVAZU });

test('a seller pages through the quotes, searches them and opens one', async ({ page }) => {
  const found = results(page);
  await signIn(page);
  await page.getByRole('link', { name: 'Devazu quotes' }).click();
  await expect(page.getByText('34 quotes, latest first')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Find a quote' })).toBeFocused();
  await expect(found).toHaveCount(10);
  await expect(found.first()).toContainText('Arvind Mehta');
  await expect(found.first()).toContainText('XXXXXX4321');
  const email = found.first().getByText('@example.com');
  // A difference of 0 means that the e-mail address fits the width of its box.
  expect(await email.evaluate((text) => text.scrollWidth - text.clientWidth)).toBe(0);
  await expectAccessible(page);

  // 34 quotes at 10 a page make three full pages and a fourth with 4. Waiting for each page number
  // keeps the next press from coming too early.
  for (const next of [2, 3, 4]) {
    await press(page, 'Next page');
    await expect(page.getByText(`Page ${next} of 4`)).toBeVisible();
  }
  await expect(found).toHaveCount(4);
  await expect(page.getByText('34 quotes, latest first')).toBeFocused();
  await found.getByRole('button', { name: 'Open quote' }).first().click();
  await press(page, 'Back to the quotes');
  await expect(page.getByText('Page 4 of 4')).toBeVisible();

  await search(page, {}, 'Draft');
  await expect(found.filter({ hasText: 'Draft' })).toHaveCount(10);
  await expect(page.getByText('Page 1 of 2')).toBeVisible();

  await search(page, { 'Mobile number': '98220' });
  await expect(message(page)).toContainText('Mobile number');
  await search(page, { 'Mobile number': '9822014321' });
  // With a single pattern, toHaveText() fails if the locator finds several elements, so this also
  // proves that there is one result.
  await expect(found).toHaveText(/Arvind Mehta/);

  await search(page, { 'Mobile number': '9822014321', 'Quote number': 'DVZ-204409' });
  await press(page, 'Search only for 9822014321');
  await expect(found).toHaveText(/Arvind Mehta/);

  await search(page, { 'Quote number': 'DVZ-999999' });
  await expect(page.getByRole('heading', { name: 'No quote found' })).toBeFocused();
  await expect(page.getByText('You can find only your own quotes here')).toBeVisible();
  await expect(found).toHaveCount(0);
  await expectAccessible(page);
  await press(page, 'Clear the search');
  await expect(found).toHaveCount(10);
});

test("a long e-mail address doesn't widen the list on a phone", async ({ page, sale }) => {
  const proposerDetailsData = { emailId: 'arvind@personnel.department.of.a.large.company.example' };
  const { auth } = await sale.quote('quoted', { changes: { proposerDetailsData } });
  await sale.open(SEARCH, { auth });
  await expect(results(page).first()).toContainText('@personnel');
  await expectAccessible(page);
});

// The assertion as const keeps the pairs as literal types, so state isn't widened to string when
// it goes to sale.quote(). Each pair becomes a test of its own: a quote saved as 'insured', for
// example, resumes at 'medical-questions'.
for (const [state, screen] of [
  ['quoted', 'devazu-premium-form'],
  ['insured', 'medical-questions'],
  ['illness', 'additional-medical'],
  ['medical', 'proposer-details'],
  ['proposer', 'policy-summary'],
] as const) {
  test(`a quote saved as "${state}" continues at ${screen}`, async ({ page, sale }) => {
    const quote = await sale.quote(state);
    await sale.reopen(quote);
    await expect(page).toHaveURL(sale.at(screen));
    const { calculatePremiumData, insuredDetailsData, proposerDetailsData } = asSaved(quote.record);
    // The comparison goes through asSaved(), because the reopened record lacks what the back end
    // doesn't return. version follows the spread, so 'V2' is expected whatever the saved data
    // says.
    expect(await sale.record()).toMatchObject({
      quoteId: quote.quoteId,
      existingInsurerData: [],
      calculatePremiumData: { ...calculatePremiumData, version: 'V2' },
      insuredDetailsData,
      proposerDetailsData,
    });
  });
}

test('the summary of an incomplete quote leads to the missing names', async ({ page, sale }) => {
  await sale.open('policy-summary', await sale.quote('quoted'));
  await press(page, 'Complete the details');
  await expect(page).toHaveURL(sale.at('insurer-details'));
});

test("a change doesn't overwrite details that the saved quote lacks", async ({ page, sale }) => {
  // Serves as a template: its people and address go into the changes of the second quote, which is
  // the one opened.
  const { record } = await sale.quote('proposer');
  const { insuredDetailsData, proposerDetailsData: proposer } = record as {
    insuredDetailsData: object[];
    proposerDetailsData: Record<string, string>;
  };
  const [self, ...others] = insuredDetailsData;
  // The nominee gets the proposer's second address line and PIN code, so the two share an address.
  // That is why '15 Hill Road', entered for the proposer, is expected as nomineeAddress1 too.
  const quote = await sale.quote('proposer', {
    changes: {
      cKYCNumber: '50012345678901',
      existingInsurerData: [{ insurerName: 'Nilgiri Health', expiryDate: '31/12/2026' }],
      insuredDetailsData: [{ ...self, isInsuredOptingForPortability: 'Yes' }, ...others],
      proposerDetailsData: {
        nomineeAddress2: proposer['address2'],
        nomineePincode: proposer['pinCode'],
      },
    },
  });
  await sale.reopen(quote);
  await expect(page.getByText('Another insurer')).toBeVisible();
  await press(page, 'Change: Proposer');
  await fill(section(page, 'Address'), { 'House and street': '15 Hill Road' });
  await press(page, 'Continue');
  await expect(page.getByText('15 Hill Road')).toBeVisible();
  const [sent] = await sale.sent('SaveProposerAndInsuredDetails');
  expect(sent).toMatchObject({ proposerDetailsData: { nomineeAddress1: '15 Hill Road' } });
  // The keys have to be absent: even an empty value in the request could overwrite what is saved.
  for (const kept of ['cKYCNumber', 'existingInsurerData']) expect(sent).not.toHaveProperty(kept);

  await press(page, 'Change: Cover');
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Previous insurer');
});

test("a quote of a partner bank's customer who has agreed opens at the payment", async ({
  page,
  sale,
}) => {
  const changes = { userType: 'ruvivoUser' };
  const quote = await sale.quote('proposer', { loginId: 'ruvivo', changes });
  // The consent must be recorded before the quote is reopened. In the tests above, the state
  // 'proposer' without a consent leads to the policy summary.
  await sale.consent(quote.quoteId);
  await sale.reopen(quote);
  await expect(page).toHaveURL(sale.at('offlinepayments'));
});

test('the search asks before it discards an illness that is not saved yet', async ({
  page,
  sale,
  isMobile,
}) => {
  const isSure = page.getByRole('dialog', { name: 'Leave this sale?' });
  const isAt = (screen: string) => expect(page).toHaveURL(sale.at(screen));
  const other = await sale.quote('proposer');
  await sale.reopen(await sale.quote('illness'));
  await fill(page, {
    'Name of the illness': 'Asthma',
    'Diagnosed in': '01/2020',
    'Current state of the illness': 'Under control',
  });
  await press(page, 'Continue');
  // Walks back through the sale. Each screen is confirmed before Back is pressed, otherwise a
  // press could still hit the screen before it.
  for (const screen of [
    'proposer-details',
    'additional-medical',
    'medical-questions',
    'insurer-details',
    'devazu-premium',
  ]) {
    await isAt(screen);
    await press(page, 'Back');
  }
  await isAt('devazu-premium-form');
  await press(page, 'Find a quote');
  await press(isSure, 'Cancel');
  await isAt('devazu-premium-form');
  // The record is searched as text, so it doesn't matter where the illness is kept. It must still
  // be there after Cancel; Leave, further down, gives it up.
  expect(JSON.stringify(await sale.record())).toContain('Asthma');

  await press(page, 'Find a quote');
  await press(isSure, 'Leave');
  await press(page, `Open quote ${other.quoteId}`);
  await isAt('policy-summary');
  await press(page, isMobile ? 'Home' : 'Ravodod');
  await expect(page.getByRole('heading', { name: /^Good/ })).toBeVisible();
});

test("a quote that could not be loaded doesn't open", async ({ page, sale }) => {
  const { quoteId, auth } = await sale.quote('proposer');
  await sale.open(SEARCH, { auth });
  // Set after the list has been opened, so the failure meets the opening of the quote. The message
  // then appears in the list, the URL stays, and no partly loaded record remains.
  await sale.fail('RetreiveQuoteDeatils', { how: 'no answer' });
  await press(page, `Open quote ${quoteId}`);
  await expect(results(page).getByRole('alert')).toContainText('We did not get a reply');
  await expect(page).toHaveURL(sale.at(SEARCH));
  expect(await sale.record()).toBeNull();
});

test("a long name without a space doesn't widen its entry in the list", async ({ page, sale }) => {
  const changes = {
    proposerDetailsData: { firstName: 'Thiruvananthapurathammaiyarkkarasivenkat' },
  };
  await sale.open(SEARCH, { auth: (await sale.quote('proposer', { changes })).auth });
  await expect(results(page).first()).toContainText('Thiruvananthapurath');
  await expectAccessible(page);
});

test('a seller sends the customer a link from the list', async ({ page, sale }) => {
  const { quoteId, auth } = await sale.quote('medical');
  const dialog = page.getByRole('dialog');
  await sale.open(SEARCH, { auth });
  await press(page, `Send link for quote ${quoteId}`);
  await expect(dialog).toContainText('Arvind Mehta');
  await expect(dialog).toContainText('XXXXXX4321');
  await expectAccessible(page);
  await press(dialog, 'Cancel');
  // Cancel must not send anything, so the request read further down is the one from 'Send the
  // link'.
  expect(await sale.sent('GProposal', quoteId)).toEqual([]);
  await press(page, `Send link for quote ${quoteId}`);
  await press(dialog, 'Send the link');
  await expect(page).toHaveURL(sale.at('thank-you?status=sendLinkFromSearchScreen'));
  await expect(page.getByRole('article')).toContainText('arXXXXXXXXXX@example.com');
  expect((await sale.sent('GProposal', quoteId))[0]).toMatchObject({
    sendLinktoCustomer: 'Yes',
    referralStatus: 'STP',
  });
});

test('proposals and policies can be opened and mailed', async ({ page, sale }) => {
  const open = await sale.quote('proposer');
  const { quoteId, auth } = await sale.quote('paid');
  // The policy number is derived from the quote number: 'DVZ-204409' would give 'PDVZ204409'.
  const policy = `P${quoteId.replace('-', '')}`;
  const found = results(page);
  // Looks for the answer inside the entry that contains the given number, so a message at another
  // entry doesn't satisfy the test.
  const answerFor = (what: string) => results(page).filter({ hasText: what }).getByRole('status');
  await sale.open(SEARCH, { auth });

  await press(page, `Proposal of quote ${open.quoteId}`);
  await expectAccessible(page);
  await page.keyboard.press('Escape'); // reopened below, because expectAccessible() has changed the layout
  await press(page, `Proposal of quote ${open.quoteId}`);
  // The promise of press() is passed on without await, so openDocument() can start to wait before
  // the press has finished.
  await openDocument(page, press(page, 'Open the proposal'));
  await press(page, `Proposal of quote ${open.quoteId}`);
  await press(page, 'E-mail the proposal');
  await expect(answerFor(open.quoteId)).toContainText('arXXXXXXXXXX@example.com');

  const services = '**/sendprintPolicyDocument';
  const refusal = found.filter({ hasText: policy }).getByRole('alert');
  // Answers the page with a reply that holds no document. After unroute() the same button opens
  // the policy, and the alert must be gone.
  await page.route(services, (route) => route.fulfill({ json: { errorMsg: null } }));
  await press(page, `Open policy ${policy}`);
  await expect(refusal).toHaveText('There is no document for this policy yet');
  await page.unroute(services);
  await openDocument(page, press(page, `Open policy ${policy}`));
  await expect(refusal).toHaveCount(0);
  await press(page, `E-mail policy ${policy}`);
  await expect(answerFor(policy)).toContainText(`${policy} (arXXXXXXXXXX@example.com): The policy`);

  await search(page, {}, 'Documents');
  await expect(message(page)).toContainText('Enter a mobile, quote or policy number');
  // Given both numbers, the page keeps the policy number and empties the mobile number.
  await search(page, { 'Mobile number': '9822014321', 'Policy number': policy }, 'Documents');
  await expect(page.getByLabel('Mobile number')).toHaveValue('');
  await expect(found).toContainText(`Policy ${policy}`);
  await openDocument(page, press(page, `Open policy ${policy}`));

  await search(page, { 'Mobile number': '9822014321' }, 'Documents');
  await expect(found).toHaveCount(1);
  await search(page, { 'Mobile number': '9999999998' }, 'Documents');
  await expect(page.getByText('There are no eligible policies to Download')).toBeVisible();
  await expect(found).toHaveCount(0);
});

/*
 * Follows customers who buy without a seller, from their start page through price, health
 * questions, identity and payment, and back into sales they left. Some tests walk through the
 * screens from the start; others open a later one with a quote that the sale fixture makes. The
 * login decides whose sale it is: RORO stands for customers on their own, ruvivo for a bank's
 * staff, who use the same address. Besides the screens, sale.sent gives the requests that went
 * out, so that the tests can check what was saved and how often.
 */
import { QUESTIONS } from '../src/environments/insurer/health';
import { DEVAZU_TAMRIN } from './products';
import { attach, fill, press, section } from './support/entries';
import { dropThreeYears, expectAccessible, signIn } from './support/page';
import { ADDRESS, ARVIND, CONTACT } from './support/people';
import { agree, bar, CHEQUE, message, openDocument, pay, results, share } from './support/sale';
import { expect, test } from './support/test';

const ENTRY = '/devazu-directcustomer';
/**
 * The keys are the labels of the fields, as fill expects them. Both insured people in the first
 * test get these same measures.
 */
const MEASURES = { 'Height, feet': '5', Inches: '4', 'Weight, kg': '61' };
/**
 * The entries for a first price with one insured person. A test that needs more people spreads
 * this object and adds them, such as Spouse.
 */
const FIRST_PRICE = {
  Self: true,
  "Eldest member's date of birth": ARVIND['Date of birth'],
  City: 'Pune',
  ...CONTACT,
};
/**
 * Read from the app's own list of questions, so that the label used as a key below follows its
 * wording.
 */
const LAST_QUESTION = QUESTIONS.Devazu.medicalQuestionSeven.ask;

test.use({ product: DEVAZU_TAMRIN });

test('a customer gets a price, buys and pays without a seller', async ({ page, sale }) => {
  await page.goto(ENTRY);
  await expectAccessible(page);
  await press(page, 'Get a price');
  // The spouse becomes the second insured person, whose section, health answer and document page
  // the later steps rely on.
  await fill(page, { ...FIRST_PRICE, Spouse: true });
  await press(page, 'See prices');

  await expect(page.getByText('you need the number of this quote')).toBeVisible();
  // A count of 0 would also be true of a page that is still loading, so the visible text above has
  // to be awaited first.
  await expect(page.getByText('VarelTopUp')).toHaveCount(0);
  await fill(page, { '3 years': true, 'Treatment abroad': true });
  // Waits for the price of the new term before going on.
  await expect(bar(page)).toContainText('3 years, taxes included');
  await press(page, 'Continue');

  await fill(page, { ...ARVIND, ...MEASURES });
  await page.goto(ENTRY); // leaves the sale, and then continues it
  // The name is matched by its beginning, because the number after DVZ- differs from quote to
  // quote.
  await page.getByRole('link', { name: 'Continue with quote DVZ-' }).click();
  await press(page, 'Continue');
  // “Continue” was not pressed after these entries were made, so the name shows that they were
  // kept when the page was left.
  await expect(page.getByLabel('First name').first()).toHaveValue('Arvind');
  await press(page, 'Continue');
  const spouse = { 'First name': 'Sunita', 'Date of birth': '02/11/1981', Occupation: 'Teacher' };
  // Both people have fields with the same labels, so the entries are limited to one section. nth
  // counts from 0, which makes 1 the second person.
  await fill(page.locator('[data-of]').nth(1), { ...spouse, ...MEASURES });
  await press(page, 'Continue');

  await fill(page, { [LAST_QUESTION]: 'Yes' });
  await fill(page, { Sunita: true });
  await press(page, 'Continue');
  await fill(page, {
    'Name of the illness': 'Migraine',
    'Diagnosed in': '06/2020',
    'Current state of the illness': 'Under control',
  });
  await press(page, 'Continue');

  await fill(page, { Address: ADDRESS, 'Form 60': true });
  await attach(page, 'Signed Form 60');
  await press(page, 'Sunita, spouse');
  await press(page, 'Continue');
  // The array given to toMatchObject must also have the right length, so the check below demands
  // exactly one save up to this point.
  await press(page, 'Enter the PAN');
  // The proposal was saved with the Form 60, so that it isn't lost while the customer looks for the
  // PAN card.
  expect(await sale.sent('SaveProposerAndInsuredDetails')).toMatchObject([
    { proposerDetailsData: { form60: 'Yes', validatePan: 'No' } },
  ]);
  await fill(page, { 'You have': 'PAN', PAN: 'NOCPM4321K' }); // the KYC register doesn't know this PAN
  await press(page, 'Continue');

  // The month entered as 06/2020 is written out in the summary.
  await expect(page.getByText('Migraine, June 2020')).toBeVisible();
  await page.goto(sale.at('offlinepayments')); // not for customers
  // The address of the offline payments leads a customer back to the summary, from which the sale
  // goes on.
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await press(page, 'Confirm your identity');
  await press(page, 'Verified');
  await agree(page);
  // A failed payment must leave the sale open for a second attempt, which then succeeds.
  await pay(page, 'Fail');
  await press(page, 'Try to pay again');
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
  await expect(page.getByRole('button', { name: 'Download the policy' })).toBeVisible();

  await press(page, 'Get another quote');
  await expect(page.getByRole('button', { name: 'Get a price' })).toBeVisible();
  // The sale is complete, so the start page must not offer to continue it. The empty mobile number
  // further down shows that a new quote doesn't take over the entries of the last one.
  await expect(page.getByRole('link', { name: /^Continue with/ })).toHaveCount(0);
  await press(page, 'Get a price');
  await expect(page.getByLabel('Mobile number')).toHaveValue('');
});

test('a customer whose quote has no price for its term has to choose another term', async ({
  page,
  sale,
}) => {
  // Comes before the sale is opened, so that it already applies when the app asks for prices.
  await dropThreeYears(page);
  const changes = { calculatePremiumData: { periodOfInsurance: '3' } };
  await sale.open('devazu-premium-form', await sale.quote('medical', { changes }));
  // Changing the family makes the customer ask for prices again, while the quote still has its
  // term of 3 years.
  await press(page, 'One less: Daughters');
  await press(page, 'See prices');
  await expect(message(page)).toContainText('No price is available for a term of 3 years');
  await page.goto('/devazu');
  // The quote is not lost with its term: the customer comes back through the start page and picks
  // 2 years instead.
  await page.getByRole('link', { name: 'Continue with quote DVZ-' }).click();
  await fill(page, { '2 years': true });
  await expect(bar(page)).toContainText('2 years, taxes included');
});

test('a customer with a confirmed identity needs no PAN, and answers questions about four habits', async ({
  page,
  sale,
}) => {
  // This proposer has a Form 60 and no PAN, so the sale can go on only if the identity check is
  // enough without one.
  const quote = await sale.quote('proposer', {
    loginId: 'RORO',
    changes: {
      proposerDetailsData: {
        ...{ panNumber: '', validatePan: 'No' },
        ...{ form60: 'Yes', fileName: 'form.pdf', uploadForm: 'JVBERi0=' },
      },
    },
  });
  await sale.open('policy-summary', quote);
  await press(page, 'Change: Health and habits');
  const habits = page.getByRole('group', { name: 'Habits' });
  // Each habit is a question with its own “No”, so four of these radio buttons mean four
  // questions.
  await expect(habits.getByRole('radio', { name: 'No' })).toHaveCount(4);
  await press(page, 'Continue');
  await press(page, 'Check the identity');
  await press(page, 'Verified');
  await press(page, 'Change: Proposer');
  await press(page, 'Continue');
  // Going through the proposer's page again without a change must neither ask for a PAN nor undo
  // the confirmed identity.
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
});

test('a customer who buys without a seller can pay by cheque', async ({ page, sale }) => {
  await page.goto(ENTRY);
  await page.getByRole('button', { name: 'Get a price' }).waitFor(); // by then, the session is in session storage
  // The quote is made outside the browser page and is unknown to it, so the customer has to search
  // for it. The search takes the number together with the mobile number, which is therefore read
  // from the record.
  const { quoteId, record } = await sale.quote('proposer', { loginId: 'RORO' });
  const { mobileNumber } = record['proposerDetailsData'] as { mobileNumber: string };
  await page.goto(sale.at('search-pending-quotes'));
  await fill(page, { 'Quote number': quoteId, 'Mobile number': mobileNumber });
  await press(page, 'Search');
  await press(results(page), `Open quote ${quoteId}`);
  await agree(page);
  await fill(section(page, 'Payment'), { Cheque: true });
  await press(page, 'Pay offline');
  await expect(page.getByRole('heading', { name: 'How will the premium be paid?' })).toBeVisible();
  await expect(page.getByRole('radio')).toHaveCount(1); // no receipts, because they hold other customers' money
  // The only method is already chosen, so the cheque's details can be filled in directly.
  await expect(page.getByRole('radio', { name: 'Cheque' })).toBeChecked();
  await fill(page, CHEQUE);
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});

test('an employee of the bank can enter the employee number', async ({ page }) => {
  await page.goto(ENTRY);
  await fill(page, { 'Employee number': '204410' });
  await press(page, 'Check the number');
  await expect(message(page)).toHaveText('Unknown employee number');
  // After the refusal, the number can be corrected in the same field.
  await fill(page, { 'Employee number': '204417' });
  await press(page, 'Check the number');
  await expect(page.getByText('Thank you, Anil Deshmukh')).toBeVisible();
});

test('a customer finds an unfinished quote again and continues it', async ({ page, sale }) => {
  const { quoteId, record } = await sale.quote('quoted', { loginId: 'RORO' });
  const { mobileNumber } = record['proposerDetailsData'] as { mobileNumber: string };
  await page.goto(ENTRY);
  // By keyboard, because after a click, the app would ignore a quick click on “Search”, which is on
  // the same spot.
  await page.getByRole('link', { name: 'Find my quote' }).press('Enter');
  // The quote number is right and the mobile number is not. The second search changes the mobile
  // number alone, which shows that the number of a quote is not enough to open it.
  await fill(page, { 'Quote number': quoteId, 'Mobile number': '9812044320' });
  await press(page, 'Search');
  await expect(page.getByRole('heading', { name: 'No quote found' })).toBeVisible();
  await fill(page, { 'Mobile number': mobileNumber });
  await press(page, 'Search');
  await press(results(page), `Open quote ${quoteId}`);
  await expect(page.getByRole('heading', { name: 'Who are the insured people?' })).toBeVisible();

  await page.goto(sale.at('devazu-premium'));
  await share(page, 'Send me a link');
  await fill(page.getByRole('dialog'), { 'Your name': 'Arvind' });
  await press(page.getByRole('dialog'), 'Send the link');
  await expect(page.getByText('The link is on its way')).toBeVisible();
  await page.goto(`${ENTRY}${sale.linkTo(quoteId)}`); // the longer address of the same screen
  // The app removes the start page's part of the address, so both forms of the link end at the
  // same one.
  await expect(page).toHaveURL(sale.linkTo(quoteId));
  await expect(page.getByRole('button', { name: 'Complete the details' })).toBeEnabled();
});

test("a bank's staff sell at the same address, and are asked for their manager's code", async ({
  page,
  sale,
}) => {
  await signIn(page, 'ruvivo');
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Good');
  await page.goto('/devazu');
  await press(page, 'Get a price');
  await fill(page, FIRST_PRICE);
  await press(page, 'See prices');
  await press(page, 'Continue');
  // The code is asked for but never entered in this test: the PDF and the link for the customer
  // have to work without it.
  await expect(page.getByText("Enter the manager's code")).toBeVisible();
  await fill(page, { 'Does the proposer hold another policy with us?': 'Yes' });
  await openDocument(page, share(page, 'Download the PDF'));
  await fill(page, { 'Does the proposer hold another policy with us?': 'No' });
  await share(page, 'Let the customer continue');
  await fill(page.getByRole('dialog'), { "Customer's name": 'Arvind' });
  await press(page.getByRole('dialog'), 'Send the link');
  await expect(page.getByText('The link is on its way')).toBeVisible();
  // Downloading the PDF, changing the answer and sending the link together submit the proposal
  // once, not once for each action.
  expect(await sale.sent('GProposal')).toHaveLength(1);
});

test("a change doesn't set the automatic renewal, because the seller wasn't asked about it", async ({
  page,
  sale,
}) => {
  await sale.open('policy-summary', await sale.quote('proposer', { loginId: 'ruvivo' }));
  await press(page, 'Change: Health and habits');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  const saved = () => sale.sent('SaveProposerAndInsuredDetails');
  // The heading can appear before the request has been recorded, so this polls until there is one.
  // Only then does index 0 below exist.
  await expect.poll(async () => (await saved()).length).toBe(1);
  // The property has to be absent altogether; false or an empty value would also fail, as it would
  // count as an answer.
  expect((await saved())[0]).not.toHaveProperty('autoRenewal');
});

test("the customers' start page ends a seller's session, and customers can't open the sellers' screens", async ({
  page,
  sale,
}) => {
  await signIn(page);
  await expect(page.getByRole('link', { name: 'Devazu Family health' })).toBeVisible();
  await page.goto(ENTRY);
  // The reload and the visit to the root address show that the seller's session doesn't come back:
  // both end at the customers' start page.
  await page.reload();
  await page.goto('/');
  await expect(page).toHaveURL(/\/devazu$/);
  await page.goto('/health-insurance/devazu');
  await expect(page).toHaveURL(/\/devazu$/);

  await press(page, 'Get a price');
  await fill(page, FIRST_PRICE);
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the plan' })).toBeVisible();
  // After a reload, the customer must still be able to change the quote and get a new price under
  // the same login.
  await page.reload();
  await fill(page, { 'Treatment abroad': true });
  await expect(bar(page)).toContainText('1 year, taxes included');
  const prices = await sale.sent('CalculatePremium');
  const sellers = prices.map(({ authenticationData }) => authenticationData.agentId);
  // The Set reduces all price requests to their different logins: ['RORO', 'RORO'] passes, while a
  // single request under the seller's login fails. So does an empty list.
  expect(new Set(sellers)).toEqual(new Set(['RORO']));

  await press(page, 'Your account');
  await press(page, 'Log out');
  await press(page, 'Leave'); // the dialog shows the quote number, which the customer needs to return
  await expect(page).toHaveURL(/\/devazu$/);
  // Leaves the tab without stored data, as when the bookmark is opened in a new one. The price
  // page then has no quote to show, and the start page appears instead.
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.at('devazu-premium')); // a bookmark
  await expect(page.getByRole('button', { name: 'Get a price' })).toBeVisible();
});

/*
 * Checks when a customer's consent counts, when it has to be given again, and what the pages
 * around it show. Most tests take a quote from `sale.quote`, open the summary, the customer's link
 * or the code page, and agree with a code that the back end validates. The helpers `sale.fail` and
 * `hold` suppress or delay replies, so that the app has to find out from the back end what really
 * happened. The last tests follow the sale to the thank-you page. Failures, routes and clocks have
 * to be set up before the step that they influence.
 */
import { Locator, Page } from '@playwright/test';
import { TRAVELLERS } from '../src/environments/insurer/travel';
import { BREVOLA, CAR, DEVAZU, DEVUDUD, HEMAVARA, KINFOLD, OLVANE, REPAYO, THP } from './products';
import { fill, press } from './support/entries';
import { expectAccessible, hold } from './support/page';
import { agree, bar, declare, enterCode, inDays, message, pay, Sale } from './support/sale';
import { expect, test } from './support/test';

const COVERED = `Arvind's family is covered from ${inDays(1)}`;
/**
 * Added to a saved record, so that a test can open the code page directly, as if the declarations
 * were accepted and an offline payment chosen.
 */
const PAYS_OFFLINE = { declarations: 'Yes', offline: 'Yes' };

/**
 * The name of the group contains the masked mobile number. The boxes are therefore found only
 * while the page says that a code was sent to that number.
 */
const boxes = (page: Page) =>
  page.getByRole('group', { name: 'Enter the code we sent to XXXXXX4321' }).getByRole('textbox');
const title = (page: Page) => page.getByRole('heading', { level: 1 });

/**
 * Dispatches a paste event in the page, so the test needs no access to the real clipboard. The
 * function runs in the browser and can't see the variables of the test, which is why `text` is
 * passed along. The event bubbles, so a listener on a parent of the box receives it, too.
 */
async function paste(into: Locator, text: string): Promise<void> {
  await into.evaluate((box, text) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text', text);
    box.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true }));
  }, text);
}

test.use({ product: DEVAZU });

test('a customer enters a wrong code, requests a new one and agrees', async ({
  page,
  sale,
  standIn,
}) => {
  const { quoteId, record, auth } = await sale.quote('proposer');
  // The clock has to be installed before the page opens, so that the countdown for a new code runs
  // on the test's time.
  await page.clock.install();
  await sale.open('/otp?productName=Devazu', { record: { ...record, ...PAYS_OFFLINE }, auth });

  // The `s` flag lets `.*` run across line breaks, and `\s` also accepts a no-break space in the
  // amount.
  await expect(page.getByRole('main')).toContainText(/Health: 2 adults and 1 child.*₹10\slakh/s);
  await expect(page.getByText('You can ask for a new code in')).toBeVisible();
  await boxes(page).first().focus();
  // The letter is ignored, so this fills three boxes. The focus then has to be on the fourth,
  // which is `nth(3)`.
  await page.keyboard.type('11x1');
  await press(page, 'I agree');
  await expect(page.getByText('Enter all 6 digits')).toBeVisible();
  await expect(boxes(page).nth(3)).toBeFocused();
  await expectAccessible(page);

  // Three more digits complete the code 111111, which is wrong.
  await page.keyboard.type('111');
  await press(page, 'I agree');
  await expect(page.getByRole('alert')).toHaveText('The code is not correct');
  // A wrong code is reported as an alert, not as the general message that the tests expect when a
  // reply is lost.
  await expect(message(page)).toHaveCount(0);
  await expect(boxes(page).first()).toBeFocused();
  // The wrong digits stay, but the focus returns to the first box. Typing there has to replace the
  // digit and remove the alert.
  await expect(boxes(page).last()).toHaveValue('1');
  await page.keyboard.type('2');
  await expect(boxes(page).first()).toHaveValue('2');
  await expect(page.getByRole('alert')).toHaveCount(0);

  // Runs the timers of 31 seconds without really waiting, which is enough for the countdown to
  // end.
  await page.clock.runFor(31_000);
  await press(page, 'Send a new code');
  await expect(boxes(page).first()).toBeFocused();
  await expect(boxes(page).first()).toHaveValue('');
  await expect(page.getByText('You can ask for a new code in')).toBeVisible();
  // The whole code is pasted into the first box, and the page has to spread it over all six.
  await paste(boxes(page).first(), await standIn.code(quoteId));
  await press(page, 'I agree');

  await expect(page).toHaveURL(sale.at(`thank-you?status=afterotp&quoteId=${quoteId}`));
  await expect(page.getByRole('heading', { name: 'Thank you for your consent' })).toBeFocused();
  const [upload] = await sale.sent('DocumentUpload');
  expect(upload).toMatchObject({ quoteId, declarations: 'Yes' });
});

// After the product and the changes to its quote, each row lists words that the summary has to
// contain.
for (const [product, changes, ...told] of [
  [CAR, { vehicleDetails: { voluntaryDeductible: 3000, tppdLimit: '6000' } }, '₹3,000', '₹6,000'],
  [DEVUDUD, {}, TRAVELLERS, 'Illness'],
  [HEMAVARA, {}, 'Concrete'],
  [OLVANE, {}, 'All answers are “No”'],
] as const) {
  test(`${product.name}: the consent page shows all details from the summary`, async ({
    page,
    standIn,
  }) => {
    const sale = new Sale(page, standIn, product);
    // Keeps the sections that show facts or answers. Sections with nothing but a form differ
    // between the two pages and would spoil the comparison.
    const facts = page.locator('ui-section').filter({ has: page.locator('ui-facts, ui-answers') });
    // Removes the “Change” link below a section's heading, because the consent page has none. For
    // example, “Cover”, “Change”, “Plan” on three lines becomes “Cover”, “Plan”.
    const texts = async () =>
      (await facts.allInnerTexts()).map((text) => text.replace(/^(.*)\n+Change\n/, '$1\n'));
    await sale.open(product.summaryScreen, await sale.quote('proposer', { changes }));
    // `allInnerTexts` doesn't wait for anything, so the summary has to be complete before its
    // texts are read.
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    const summary = await texts();
    // Two empty lists would be equal as well. These words prove that the summary really showed the
    // details before the pages are compared.
    for (const text of told) expect(summary.join()).toContain(text);
    await declare(page);
    await press(page, 'Ask for consent');
    // A ratio of 1 means that the whole box is visible, so the customer can enter the code without
    // scrolling first.
    await expect(boxes(page).first()).toBeInViewport({ ratio: 1 });
    expect(await texts()).toEqual(summary);
  });
}

for (const [then, tryAgain] of [
  ['the customer presses “I agree” again', (page: Page) => press(page, 'I agree')],
  ['the customer reloads the page', (page: Page) => page.reload()],
] as const) {
  test(`a correct code whose reply got lost is accepted when ${then}`, async ({ page, sale }) => {
    const { quoteId } = await sale.quote('link sent');
    await page.goto(sale.linkTo(quoteId));
    await declare(page);
    await press(page, 'Agree by code');
    await expect(page.getByRole('main')).toContainText(/Health and habits\s*All answers are “No”/);
    // Set up after the code was requested and before it is entered, so that just the check of the
    // code loses its reply.
    await sale.fail('OTP/Validate', { how: 'no answer' });
    await enterCode(page);
    await expect(message(page)).toContainText('We did not get a reply');
    await sale.consent(quoteId); // the back end received the code, although its reply got lost
    await tryAgain(page);
    await expect(page.getByText('You agreed with a code')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
    // Recovering the consent is not enough. The proposal also has to be handed in, which would
    // normally follow the reply that got lost.
    expect(await sale.sent('GProposal', quoteId)).not.toEqual([]);
  });
}

for (const product of [HEMAVARA, REPAYO]) {
  test.describe(product.name, () => {
    test.use({ product });

    test('a customer agrees to an offline payment, even if the reply to the code got lost', async ({
      page,
      sale,
    }) => {
      const { quoteId, ...quote } = await sale.quote('proposer');
      await sale.open(product.summaryScreen, { quoteId, ...quote });
      await fill(page, { 'Cheque or receipt, agree by link': true });
      await press(page, 'Send the link');
      await expect(title(page)).toHaveText('We have asked the customer to agree');
      // The seller's session would otherwise still be there. From here on, the browser has to work
      // as the customer's, with nothing but the link.
      await page.evaluate(() => sessionStorage.clear());
      await page.goto(sale.linkTo(quoteId));
      await declare(page);
      await press(page, 'Agree by code');
      await page.getByText('We have sent the code').waitFor();
      await sale.fail('OTP/Validate', { how: 'no answer' });
      await enterCode(page);
      await expect(message(page)).toContainText('We did not get a reply');
      await sale.consent(quoteId);
      await page.reload();
      await expect(title(page)).toHaveText('Thank you for your consent');
      // Collects what each upload said about consent to an offline payment.
      const told = async () =>
        (await sale.sent('DocumentUpload')).map(({ offlineConsent }) => offlineConsent);
      // The upload may arrive later than the heading, so this asks repeatedly. Once “Yes” has
      // arrived, the next line makes sure that no upload said “No”.
      await expect.poll(told).toContain('Yes');
      expect(await told()).not.toContain('No');
    });

    test("consent to pay online doesn't allow an offline payment, even if a link asked for that", async ({
      page,
      sale,
    }) => {
      const quote = await sale.quote('proposer');
      await sale.open(product.summaryScreen, quote);
      await fill(page, { 'Cheque or receipt, agree by link': true });
      await press(page, 'Send the link');
      await press(page, 'Back to the proposal');
      // The seller changes from the offline payment to an online one after the link was sent, so
      // the customer agrees to something else than the link asked for.
      await fill(page, { 'Pay online now': true });
      await agree(page);
      await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
      // The record still says that an offline payment was once requested, but the consent must not
      // be counted for it.
      expect(await sale.record()).toMatchObject({ offline: 'Yes', offlineConsent: 'No' });
    });
  });
}

test('a code is checked only after the app knows that the proposal is unchanged', async ({
  page,
  sale,
}) => {
  await page.goto(sale.linkTo((await sale.quote('link sent')).quoteId));
  await declare(page);
  await press(page, 'Agree by code');
  await page.getByText('We have sent the code').waitFor();
  // This call reads the saved quote. If the app can't compare it with what the customer sees, it
  // must not send the code.
  await sale.fail('RetreiveQuoteDeatils', { how: 'no answer' });
  await enterCode(page);
  await expect(message(page)).toContainText('We did not get a reply');
  // The message above has already appeared, so the attempt is over and a code would have been sent
  // by now.
  expect(await sale.sent('OTP/Validate')).toEqual([]);
  // The digits are still in the boxes, so pressing the button again is enough.
  await press(page, 'I agree');
  await expect(page.getByText('You agreed with a code')).toBeVisible();
});

test("an older consent doesn't cover a later change, even if the reply to a code got lost", async ({
  page,
  sale,
}) => {
  // The back end already holds a consent for this quote. After a lost reply, the app could take
  // that old consent for the new one.
  await sale.open('policy-summary', await sale.quote('consented'));
  await press(page, 'Change: Proposer');
  await fill(page, { Address: { 'House and street': '15 Hill Road' } });
  await press(page, 'Continue');
  await declare(page);
  await press(page, 'Ask for consent');
  await sale.fail('OTP/Validate', { how: 'no answer' });
  await page.getByLabel('Digit 1 of 6').click();
  await page.keyboard.type('111111');
  await press(page, 'I agree');
  await expect(message(page)).toContainText('We did not get a reply');
  // The second press has to have the code checked again. 111111 is wrong, so the alert shows that
  // the older consent was not accepted in its place.
  await press(page, 'I agree');
  await expect(page.getByRole('alert')).toHaveText('The code is not correct');
  await page.getByLabel('Digit 1 of 6').click();
  await page.keyboard.type('123456');
  await press(page, 'I agree');
  await expect(page).toHaveURL(sale.at('policy-summary'));
});

test('a new mobile number needs a new consent', async ({ page, sale }) => {
  await sale.open('policy-summary', await sale.quote('consented'));
  await expect(page.getByText('agreed with a code sent to XXXXXX4321')).toBeVisible();
  await press(page, 'Change: Proposer');
  await fill(page, { 'Mobile number': '9812044322' });
  await press(page, 'Continue');
  // The back end still reports the consent that was given with the old number. The app has to
  // ignore it.
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await expect(page.getByText('agreed with a code')).toHaveCount(0);
  // A change to another way of paying must not bring the old consent back either.
  await fill(page, { 'Send a payment link': true });
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await agree(page);
  // The last digits changed from 4321 to 4322, so this is the consent given with the new number.
  await expect(page.getByText('agreed with a code sent to XXXXXX4322')).toBeVisible();
});

// The products hand in the proposal through differently named calls, so each row names the one to
// look for.
for (const [product, call] of [
  [THP, 'GProposal'],
  [BREVOLA, 'gProposalService'],
  [HEMAVARA, 'GProposalService'],
] as const) {
  test(`${product.name}: a bank's staff can send a payment link before the consent`, async ({
    page,
    standIn,
  }) => {
    const sale = new Sale(page, standIn, product);
    const quote = await sale.quote('proposer', { loginId: 'ruvivo' });
    await sale.open(product.summaryScreen, quote, { globals: { enableDevazuandhmv: true } });
    await fill(page, { 'Send a payment link': true });
    await press(page, 'Send the link');
    await expect(page.getByRole('heading', { name: 'The link is on its way' })).toBeVisible();
    // The expected array has one element, so exactly one proposal may be handed in, and it has to
    // ask for the link.
    expect(await sale.sent(call, quote.quoteId)).toMatchObject([{ sendLinktoCustomer: 'YES' }]);
  });
}

test('every change that the summary shows needs a new consent, and nothing else does', async ({
  page,
  standIn,
}) => {
  const payNow = page.getByRole('button', { name: 'Pay now' });
  const nominee = page.getByText('Sunitha Mehta, spouse');
  // Matches both spellings of the call, “retrieveQuote” and “RetreiveQuote”, because the products
  // don't agree on one.
  const savedQuote = /retr(ie|ei)veQuote/i;
  for (const product of [DEVAZU, KINFOLD, BREVOLA]) {
    const sale = new Sale(page, standIn, product);
    const quote = await sale.quote('proposer');
    await sale.open(product.summaryScreen, quote);
    await agree(page);
    await expect(payNow).toBeEnabled();
    await press(page, 'Change: People');
    await page.getByRole('button', { name: 'Sunita' }).click();
    await page.getByLabel('First name').nth(1).fill('Sunitha');
    await press(page, 'Continue');
    // The full text includes the date of birth here. Further down it is cut from the reply, and
    // the shorter text proves that the cut took effect.
    await expect(nominee).toHaveText('Sunitha Mehta, spouse, 02/11/1981');
    await agree(page);
    await expect(payNow).toBeEnabled();

    // Leaves the sale, so that the quote is read from the back end again when it is reopened. The
    // route has to be in place before that.
    await page.goto('/');
    // Some saved quotes lack the nominee's date of birth.
    await page.route(savedQuote, async (route) => {
      const response = await route.fetch();
      // Cutting the last field of an object leaves a comma behind: {"a":"1","nomineeDob":"x"}
      // becomes {"a":"1",}, which is not valid JSON. The next line removes that comma.
      const reply = (await response.text()).replace(/"nominee(Dob|DateOfBirth)":"[^"]*",?/g, '');
      await route.fulfill({ response, body: reply.replaceAll(',}', '}') });
    });
    await sale.reopen(quote);
    // A detail that the saved quote doesn't return is no change by the customer or the seller, so
    // the consent still holds.
    await expect(payNow).toBeEnabled();
    await expect(nominee).toHaveText('Sunitha Mehta, spouse');
    // The next product uses the same page and needs complete replies at first.
    await page.unroute(savedQuote);
    // One code for the first consent and one after the nominee's new name. Reopening the quote
    // must not need a third.
    expect(await sale.sent('OTP/Validate')).toHaveLength(2);
    const handedIn = await standIn.requests('', '"sendProposerForm":"Yes"');
    // The proposal is handed in once for each consent. The filter leaves out the quotes of the
    // other products in this loop.
    expect(handedIn.filter(({ body }) => body.includes(quote.quoteId))).toHaveLength(2);
  }
});

for (const [what, change, told] of [
  [
    'price',
    async (agent: Page) => {
      await agent.getByRole('switch', { name: 'Supreme Plus' }).click();
      // Waits until the new price is there. Otherwise the customer could press “Pay now” before
      // anything has changed.
      await expect(bar(agent)).not.toContainText('₹16,834.01');
    },
    'You agreed to ₹16,834.01. The price is now ₹',
  ],
  [
    'street',
    async (agent: Page) => {
      await press(agent, 'Change: Proposer');
      await fill(agent, { Address: { 'House and street': '15 Hill Road' } });
      await press(agent, 'Continue');
      await expect(agent.getByText('15 Hill Road')).toBeVisible();
    },
    'The proposal has changed, so consent is needed again',
  ],
] as const) {
  test(`a customer has to agree again before paying when the agent has changed the ${what}`, async ({
    page,
    context,
    sale,
    standIn,
  }) => {
    const quote = await sale.quote('link sent');
    await page.goto(sale.linkTo(quote.quoteId));
    await agree(page);
    await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();

    // The agent works in a second tab while the customer's page stays open, so that page still
    // shows the old proposal.
    const agent = await context.newPage();
    const screen = what === 'price' ? 'devazu-premium' : 'policy-summary';
    await new Sale(agent, standIn, DEVAZU).open(screen, quote);
    await change(agent);
    // The button is still enabled, because the customer's page doesn't know of the change yet.
    // Pressing it has to compare the proposal with the saved one before any payment starts.
    await press(page, 'Pay now');
    await expect(page.getByText(told)).toBeVisible();
    await agree(page);
    await pay(page);
    await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  });
}

test('the thank-you page shows how the sale ended', async ({ page, sale }) => {
  await sale.open('thank-you?status=sendLinktoCustomer', await sale.quote('proposer'));
  await expect(title(page)).toHaveText('The link is on its way');
  await expect(page.getByRole('article')).toContainText('Arvind Mehta');
  for (const [status, words] of [
    ['preQuoteSendLinkToCustomer', 'The link is on its way'],
    ['sendLinkFromSearchScreen', 'The link is on its way'],
    ['preofflinepayment', 'We have asked the customer to agree'],
    ['offlinepayment', 'The offline payment has been recorded'],
    ['quotefinalize', 'We have everything we need'],
    ['Success', 'The payment has not been confirmed'],
  ]) {
    await page.goto(sale.at(`thank-you?status=${status}`));
    await expect(title(page)).toHaveText(words);
  }
  await expect(page.getByRole('article')).toContainText('Success');
  await expect(page.getByRole('button', { name: 'Check again' })).toBeVisible();
  await expectAccessible(page);
});

test('the thank-you page checks the payment again, and shows the result', async ({
  page,
  sale,
}) => {
  await sale.open('thank-you?status=Success', await sale.quote('consented'));
  await press(page, 'Check again');
  // The time in the heading shows that the check really ran again, although its result is the
  // same.
  await expect(title(page)).toHaveText(/^Still not confirmed as of \d\d:\d\d$/);
  await expect(title(page)).toBeFocused();
  await press(page, 'Back to the proposal');
  await expect(page.getByText('An online payment was already sent for this quote')).toBeVisible();

  const quote = await sale.quote('paid');
  // Has to precede the opening of the receipt, which makes this call. The page then knows that the
  // premium is paid, but can't yet say from when the family is covered.
  await sale.fail('getAgentPendingQuotes', { how: 'no answer' });
  await sale.open('policy-summary', quote);
  await press(page, 'See the receipt');
  await expect(message(page)).toContainText('We did not get a reply');
  await expect(title(page)).toHaveText('The premium has been paid');
  await expect(page.getByRole('article')).toContainText('₹16,834.01');
  await press(page, 'Check again');
  await expect(title(page)).toHaveText(COVERED);
  await expect(title(page)).toBeFocused();

  await page.clock.install();
  // Holds the reply back until `answer` is called. The page can then be seen while it waits, after
  // it gave up waiting, and after the late reply.
  const answer = await hold(page, '**/getAgentPendingQuotes');
  await page.reload();
  await expect(title(page)).toHaveText('Checking the payment');
  // After 10 seconds the page has to stop waiting and show what it already knows.
  await page.clock.fastForward(10_000);
  await expect(title(page)).toHaveText('The premium has been paid');
  await expect(message(page)).toContainText('We did not get a reply');
  // A late reply still counts: it has to complete the heading and remove the message about the
  // lost reply.
  answer();
  await expect(title(page)).toHaveText(COVERED);
  await expect(message(page)).toHaveCount(0);
});

test('the thank-you page offers the policy as a download', async ({ page, sale }) => {
  await sale.open('thank-you?status=Success', await sale.quote('paid'));
  await expect(title(page)).toHaveText(COVERED);
  await expect(page.getByRole('article')).toContainText('arXXXXXXXXXX@example.com');
  await expectAccessible(page);
  // The test has to listen for the download before the button is pressed. Waiting afterwards could
  // miss the event.
  const [policy] = await Promise.all([
    page.waitForEvent('download'),
    press(page, 'Download the policy'),
  ]);
  expect(policy.suggestedFilename()).toMatch(/^PDVZ\d+\.pdf$/);
});

test.describe('consent for a home policy', () => {
  // Overrides the product that is set for the rest of the tests above.
  test.use({ product: HEMAVARA });

  test('a new code can be requested when the first one could not be sent', async ({
    page,
    sale,
  }) => {
    const { record, auth } = await sale.quote('proposer');
    // The page requests a code as soon as it opens, so the failure has to be set up before that.
    await sale.fail('OTP/Generate', { how: 'no answer' });
    await sale.open('/otp?productName=HMV', { record: { ...record, ...PAYS_OFFLINE }, auth });
    await expect(message(page)).toContainText('We did not get a reply');
    // The locator finds a part of a text, but `toHaveText` with a string compares all of it. The
    // page must not claim that a code was sent to a number.
    await expect(page.getByText('Enter the code')).toHaveText('Enter the code');
    await press(bar(page), 'Send a new code');
    await expect(page.getByText('You can ask for a new code in')).toBeVisible();
    await boxes(page).first().focus();
    await page.keyboard.type('123456');
    await expect(page.getByRole('button', { name: 'I agree' })).toBeEnabled();
    await page.keyboard.press('Enter');
    await expect(page).toHaveURL(/hemavara\/thank-you\?status=afterotp/);
  });

  test('the consent page names all covers in the price, and “Back” keeps the declarations', async ({
    page,
    sale,
  }) => {
    // Six months here have to appear in the text as “Loss of rent for 6 months”.
    const homeProduct = { homeShield: { lossOfRent: 'yes', noOfMonths: 6 } };
    const { quoteId } = await sale.quote('link sent', { changes: { homeProduct } });
    await page.goto(sale.linkTo(quoteId));
    await declare(page);
    await press(page, 'Agree by code');
    await expect(title(page)).toHaveText('Do you agree?'); // the summary names the covers, too
    await expect(page.getByRole('main')).toContainText('Loss of rent for 6 months, Terrorism');
    await press(page, 'Back');
    // The declarations are not made again here, so this step works only if “Back” has kept them.
    await press(page, 'Agree by code');
    await expect(title(page)).toHaveText('Do you agree?');
  });
});

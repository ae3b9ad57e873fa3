/*
 * Drives the sale of the loan instalment cover in a browser and checks both what the screens show
 * and what was sent to the insurer. A test either signs in and types a quote by hand, or starts
 * from one that sale.quote prepares in a state such as quoted, proposer or consented, which skips
 * the earlier screens. Requests collect in the sale fixture while the pages are used, and
 * sale.sent reads them back by endpoint. Where a test goes on as a later visit or as the customer,
 * it clears the session storage first, so that the screens must be rebuilt from the saved quote.
 */
import { QUESTIONS } from '../src/environments/insurer/accident';
import { REPAYO } from './products';
import { BORROWER, nameBorrower } from './repayo';
import { attach, fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { CONTACT } from './support/people';
import {
  agree,
  bar,
  CHEQUE,
  declare,
  enterCode,
  inDays,
  message,
  openDocument,
  pay,
  payOffline,
  results,
  share,
} from './support/sale';
import { expect, test } from './support/test';

test.use({ product: REPAYO });

const HOME = { 'House and street': '14 Lake View Road', City: 'Pune' };
/**
 * The questions come from the app's own list, so a new wording there reaches the tests without an
 * edit here.
 */
const IN_HOSPITAL = QUESTIONS.medicalQuestionTwo.ask;
const CANCER = QUESTIONS.medicalQuestionFour.ask;
const MOVING = 'Is the borrower switching from another insurer?';

test('an agent sells a policy at the same price on each screen', async ({ page, sale }) => {
  await signIn(page);
  await openTile(page, 'Repayo Loan instalments');
  // Both values are wrong on purpose: someone born in March 1950 is older than 71, and 4000 lies
  // below the minimum of 5,000. That makes the 2 entries in the message.
  await fill(page, { ...BORROWER, 'Date of birth': '14/03/1950', 'Sum in rupees': '4000' });
  await press(page, 'See prices');
  await expect(message(page)).toContainText('Please correct 2 entries');
  await expect(page.getByText('Enter an amount from ₹5,000 to ₹5 lakh')).toBeVisible();
  await expect(page.getByText('Adults must be 71 or younger to be covered')).toBeVisible();
  await expectAccessible(page);
  await fill(page, { 'Date of birth': '14/03/1978', 'Sum in rupees': '300000' });
  await press(page, 'See prices');

  await expect(page.getByRole('heading', { name: 'What the cover costs' })).toBeVisible();
  // The locator looks up the bar again at each use, so it follows the user from screen to screen,
  // while the price below is a fixed string read once. Comparing the two on later screens shows
  // whether the price has drifted.
  const total = bar(page).locator('.sum');
  const price = (await total.textContent())!.trim();
  await expectAccessible(page);
  await press(page, 'Continue');
  await nameBorrower(page);
  // A reload drops what the page holds in memory, so the name just entered and the price have to
  // survive without it.
  await page.reload();
  await expect(total).toContainText(price);
  await expectAccessible(page);
  await press(page, 'Continue');
  // The route must be in place before the address is typed, since it can't answer a request that
  // has already gone out. With this reply the lookup finds no state, and the proposal has to go on
  // regardless.
  await page.route('**/SearchState?*', (look) => look.fulfill({ json: { code: 'E-0010' } }));
  await fill(page, { ...CONTACT, Address: HOME });
  await expect(total).toContainText(price);
  await expectAccessible(page);
  await press(page, 'Continue');
  await expect(section(page, 'Borrower')).toContainText('Mohan, brother');
  await expect(total).toContainText(price);
  await expectAccessible(page);
  await agree(page);
  await pay(page);
  await expect(page.getByText('Arvind is covered')).toBeVisible();
  await expect(page.getByText(price)).toBeVisible();

  // The first price is requested before the borrower has given a name or a phone number, so the
  // request carries the fill-in name “Customer” and the number 1111111111. The field names are
  // spelled as they are sent.
  const [first] = await sale.sent('calculatePremium');
  expect(first).toMatchObject({
    campaingnCode: 'EMI1',
    product: { productName: 'repayoplan', policyType: 'Individual', mobileNumber: 1111111111 },
    insuredDetails: [{ firstName: 'Customer', relationshipWithProposer: 'Self' }],
    bankinfo: {},
  });
  // The period is left out when the price is first requested and appears as '1' only in the saved
  // proposal.
  expect(first.product).not.toHaveProperty('periodOfInsurance');
  const [saved] = await sale.sent('saveProposer');
  expect(saved.product.periodOfInsurance).toBe('1');
  expect(saved.proposerDetails).toMatchObject({ city: 'Pune', state: '' }); // the state could not be looked up
});

/**
 * The illnesses differ only in their names, so the tests can tell by name which one was kept. The
 * month 06/2023 reads “June 2023” in the summary.
 */
const ill = (name: string) => ({
  'Name of the illness': name,
  'Diagnosed in': '06/2023',
  'Current state of the illness': 'Cured',
});

test('asks for the illnesses after a "Yes", and removes them after a "No"', async ({
  page,
  sale,
}) => {
  await sale.open('insurer-details', await sale.quote('quoted'));
  await nameBorrower(page);
  await fill(page, { [IN_HOSPITAL]: 'Yes' });
  await press(page, 'Continue');
  await fill(page, ill('Dengue'));
  await press(page, 'Add another illness');
  // The forms are counted from 0, so this fills the second illness and leaves Dengue in the first
  // form.
  await fill(page.locator('.thing').nth(1), ill('Typhoid'));
  // With Dengue gone, Typhoid moves up to the first place. That is why the next illness is again
  // entered in the form at index 1.
  await press(page, 'Remove illness 1 of Arvind');
  await expectAccessible(page);
  await press(page, 'Continue');
  await fill(page, { ...CONTACT, Address: HOME });
  await press(page, 'Continue');
  await expect(section(page, 'Health')).toContainText('Typhoid, June 2023');
  await press(page, 'Change: Health');
  // A second “Yes” asks for another illness, although Typhoid is already there, and the new form
  // is added after it.
  await fill(page, { [CANCER]: 'Yes' });
  await press(page, 'Continue');
  await fill(page.locator('.thing').nth(1), ill('Ulcer'));
  await press(page, 'Continue');
  await expect(section(page, 'Health')).toContainText('Typhoid, June 2023, now: Cured; Ulcer');
  await press(page, 'Change: Health');
  // One “Yes” remains after this, but there are still two illnesses, so the user comes to the
  // illness screen again.
  await fill(page, { [CANCER]: 'No' });
  await press(page, 'Continue');
  // The user has to remove the illness, because the app doesn't know to which “Yes” it belongs.
  await press(page, 'Remove illness 2 of Arvind');
  await press(page, 'Continue');
  await press(page, 'Change: Borrower'); // no new “Yes”, so the illnesses aren't asked for again
  await fill(section(page, 'Nominee'), { 'First name': 'Mohit' });
  await press(page, 'Continue');
  await expect(section(page, 'Borrower')).toContainText('Mohit, brother');
  await agree(page);
  // The question about the hospital is still answered “Yes”, which is enough to hold up the
  // payment after the consent.
  await expect(message(page)).toContainText('An underwriter has to look at this proposal');

  await press(page, 'Change: Health');
  // With no “Yes” left, the remaining illness must vanish without being removed by hand, and the
  // payment is offered again.
  await fill(page, { [IN_HOSPITAL]: 'No', [CANCER]: 'No' });
  await press(page, 'Continue');
  await expect(section(page, 'Health')).toContainText('All answers are “No”');
  await agree(page);
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeVisible();
  // Turns each saved proposal into the list of its illness names, for the one borrower. Dengue was
  // removed before the first save, so the first list is ['Typhoid']; the last save follows the two
  // “No” answers, so its list is empty.
  const illnesses = (await sale.sent('saveProposer')).map(({ insuredDetails: [borrower] }) =>
    borrower.addtionalMedicalInfo.additionMedicalQuestionInfo.map(
      (one: { nameOfIllness: string }) => one.nameOfIllness,
    ),
  );
  expect([illnesses[0], illnesses.at(-1)]).toEqual([['Typhoid'], []]);
});

test('a reopened quote asks for the missing illness, and a customer can add another one', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('quoted');
  await sale.open('insurer-details', quote);
  await nameBorrower(page);
  await fill(page, { [IN_HOSPITAL]: 'Yes' });
  await press(page, 'Continue');
  // A locator is only a description of the heading, so the same one serves before and after the
  // quote is reopened.
  const asked = page.getByRole('heading', { name: 'Tell us more about the illnesses' });
  await expect(asked).toBeVisible();

  // Without the session storage the app can't remember where the user was. It has to see from the
  // saved quote that a “Yes” still has no illness.
  await page.evaluate(() => sessionStorage.clear());
  await sale.reopen(quote);
  await expect(asked).toBeVisible();
  await fill(page, ill('Dengue'));
  await press(page, 'Continue');
  await fill(page, { ...CONTACT, Address: HOME });
  await press(page, 'Continue');
  await expect(section(page, 'Health')).toContainText('Dengue, June 2023');

  await page.evaluate(() => sessionStorage.clear());
  // This time the quote is opened by the customer's link instead of by the agent, and the customer
  // must be able to change the health answers too.
  await page.goto(sale.linkTo(quote.quoteId));
  await press(page, 'Change: Health');
  await fill(page, { [CANCER]: 'Yes' });
  await press(page, 'Continue');
  await fill(page.locator('.thing').nth(1), ill('Ulcer'));
  await press(page, 'Continue');
  await expect(section(page, 'Health')).toContainText('Dengue, June 2023, now: Cured; Ulcer');
});

test('a switch from another insurer can be taken back', async ({ page, sale }) => {
  await sale.open('policy-selection', await sale.quote('quoted'));
  await fill(page, { [MOVING]: 'Yes' });
  await openDocument(page, share(page, 'Download the PDF')); // possible without the previous insurer
  // The end date is counted from today, so that it still lies ahead whenever the test runs.
  await fill(page, {
    'Previous insurer': 'Sagar Assurance',
    'Previous policy end date': inDays(7),
    'Reason for switching': 'Lower price',
  });
  // The failure must be arranged before Continue sends the request. The second press then succeeds
  // with the same entries, which shows that a missing reply loses nothing the user typed.
  await sale.fail('calculatePremium', { how: 'no answer' });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('We did not get a reply');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is the borrower?' })).toBeVisible();
  // The link is used by keyboard here, so it must react to Enter and not only to a click.
  await page.getByRole('link', { name: 'Back', exact: false }).first().press('Enter');
  await fill(page, { [MOVING]: 'No' });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is the borrower?' })).toBeVisible();
  // Only the last two requests matter, because the one without a reply also asked for a price.
  // After the “No” the list has to be sent empty, so that the insurer named before it is no longer
  // in the request.
  const moved = (await sale.sent('calculatePremium')).map((one) => one.existingInsurerData);
  expect(moved.slice(-2)).toEqual([
    [expect.objectContaining({ insurerName: 'Sagar Assurance' })],
    [],
  ]);
});

test('a change to a reopened quote keeps its previous insurer', async ({ page, sale }) => {
  // The prepared quote names its insurer only in the saved data; nobody enters it on a screen in
  // this test.
  const changes = { existingInsurerData: [{ insurerName: 'Sagar Assurance' }] };
  await sale.reopen(await sale.quote('proposer', { changes }));
  await press(page, 'Previous insurer: Cover');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect.poll(() => sale.sent('saveProposer')).toHaveLength(1); // the summary saves the quote when it opens
  const [saved] = await sale.sent('saveProposer');
  // The field must be absent, not empty: an empty list is what the app sends after the user takes
  // the switch back, as the test above shows.
  expect(saved).not.toHaveProperty('existingInsurerData');
});

// Runs the test twice, once with only the health answers missing and once with the nominee's names
// missing as well. The second run adds its words to the title, so the two titles differ.
for (const missingNames of [[], ['nomineeFirstName', 'nomineeLastName']]) {
  const also = missingNames.length ? ', like the name of the nominee,' : '';
  test(`health answers that the saved quote lacks${also} don't count as “No”`, async ({
    page,
    sale,
  }) => {
    // The quote already has its consent, so nothing but the missing answers gives the app a reason
    // to stop at the health questions.
    const { auth, record } = await sale.quote('consented');
    const { insuredDetails } = record as { insuredDetails: object[] };
    for (const name of ['medicalDetails', ...missingNames]) {
      // The fields are removed entirely, not set to an empty value, because the test is about
      // answers that were never saved. This must precede the opening of the quote.
      Reflect.deleteProperty(insuredDetails[0], name);
    }
    await sale.open('insurer-details', { auth, record });
    await fill(section(page, 'Nominee'), { 'First name': 'Mohini' });
    await press(page, 'Continue');
    // If missing answers were taken for “No”, the app could pass over this screen and the customer
    // would never have answered.
    await expect(page.getByRole('heading', { name: '“No” to every question' })).toBeVisible();
  });
}

test("Rozuvu's staff enter a manager, and can't record a payment at the bank", async ({
  page,
  sale,
}) => {
  await signIn(page, 'rozuvu');
  await openTile(page, 'Repayo Loan instalments');
  await fill(page, BORROWER);
  await press(page, 'See prices');
  await press(page, 'Continue');
  // The price is already known at this point, but the sale can't continue without the manager.
  await expect(page.getByText("Enter the manager's name")).toBeVisible();

  // The quote exists although its manager is missing, so its number can be read from the record
  // and used to find it in the list.
  const { quoteId } = (await sale.record()) as { quoteId: string };
  await page.goto('/');
  await openTile(page, 'Repayo quotes');
  await press(page, `Open quote ${quoteId}`);
  await expectAccessible(page);
  await fill(page, { "Manager's name": 'Sunil Patwardhan', "Manager's location": 'Pune' });
  await press(page, 'Continue');
  await nameBorrower(page);
  await press(page, 'Continue');
  await fill(page, { ...CONTACT, Address: HOME });
  await press(page, 'Continue');
  await expect(section(page, 'Bank')).toContainText('Sunil Patwardhan');
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await expect(page.getByText('Cheque or receipt')).toBeHidden();
  await fill(page, { 'Send a payment link': true });
  await press(page, 'Send the link');
  await expect(page.getByRole('heading', { name: 'The link is on its way' })).toBeVisible();
  // The comparison is exact, in content and in order: the manager's name and location come first,
  // and the account number goes along empty although nobody entered one.
  const [{ bankinfo }] = await sale.sent('saveProposer');
  expect(bankinfo.bankDetails).toEqual([
    { propertyName: 'RM Name', propertyValue: 'Sunil Patwardhan' },
    { propertyName: 'RM Location', propertyValue: 'Pune' },
    { propertyName: 'Account No', propertyValue: '' },
  ]);
});

test('requests the payment methods under both names of the product line', async ({
  page,
  sale,
}) => {
  await sale.open('coverage-ready', await sale.quote('consented'));
  await fill(page, { 'Cheque or receipt Enter': true });
  await press(page, 'Pay offline');
  await expect(page.getByRole('radio', { name: 'Cheque You need' })).toBeVisible(); // not the summary's radio button
  // The full path is given here instead of the short name used for other endpoints.
  const asked = await sale.sent('/api/portal/orvexpolicyservices/getPayementModes');
  // The sets ignore how often and in which order the requests were made; only the two names count.
  // The next line adds that the last request uses PA.
  expect(new Set(asked.map(({ subline }) => subline))).toEqual(new Set(['Health', 'PA']));
  expect(asked.at(-1).subline).toBe('PA');
});

test('a cheque can be up to 25 rupees below the premium', async ({ page, sale }) => {
  const quote = await sale.quote('consented');
  await sale.reopen(quote);
  await fill(page, { 'Cheque or receipt Enter': true });
  await payOffline(page);
  const { finalPremium } = quote.record['price'] as { finalPremium: number };
  // Checks both sides of the limit: with a premium of 1000, an amount of 974.00 is refused and
  // 975.00 is accepted. Rounding to two decimals keeps stray digits of the subtraction out of the
  // field.
  await fill(page, { Cheque: true, ...CHEQUE, Amount: (finalPremium - 26).toFixed(2) });
  await press(page, 'Record payment');
  await expect(message(page)).toContainText('Total amount not matching');
  await fill(page, { Amount: (finalPremium - 25).toFixed(2) });
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
  await expect(page).toHaveURL(sale.at('coverage-ready'));
});

test('two receipts pay together', async ({ page, sale }) => {
  await sale.open('offlinepayments', await sale.quote('consented'));
  await fill(page, { Receipts: true });
  // Each receipt has an amount field with the same label, so the field is found through the list
  // item that shows the receipt's number.
  const amount = (receipt: string) =>
    page.getByRole('listitem').filter({ hasText: receipt }).getByLabel('Amount');
  await page.getByRole('checkbox', { name: 'RC2604161' }).check();
  await amount('RC2604161').fill('500');
  // No amount is typed for the second receipt. The payment can only go through if the page itself
  // adds what the 500 rupees leave open.
  await page.getByRole('checkbox', { name: 'RC2604110' }).check();
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});

test('a signed form is reported to the insurer as consent on paper', async ({ page, sale }) => {
  await sale.open('coverage-ready', await sale.quote('proposer'));
  await attach(page, 'Signed proposal form');
  // The test never ticks a declaration or enters a code, so the uploaded form alone must unlock
  // the payment.
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
  const [form] = await sale.sent('DocumentUpload');
  expect(form).toMatchObject({ hasUploadFile: true, isDigitalUpload: false });
});

test('a customer finishes the proposal from a link', async ({ page, sale }) => {
  const { quoteId, ...quote } = await sale.quote('quoted');
  await sale.open('policy-selection', { quoteId, ...quote });
  await share(page, 'Let the customer continue');
  await fill(page, { "Customer's name": 'Arvind', ...CONTACT });
  await press(page, 'Send the link');
  await expect(page.getByRole('heading', { name: 'The link is on its way' })).toBeVisible();

  await page.evaluate(() => sessionStorage.clear());
  // The link is put together by hand: the quote's number goes into the address in Base64, as the
  // page expects it.
  await page.goto(sale.at(`coverage-ready?quoteId=${btoa(quoteId)}`));
  // Waits until the page has loaded, because the check for hidden text below would also pass on an
  // empty page.
  await page.getByRole('button', { name: 'Complete the details' }).waitFor();
  await expect(page.getByText('All answers are')).toBeHidden(); // the questions are still unanswered
  await press(page, 'Complete the details');
  await expect(page.getByRole('heading', { name: 'Tell us about yourself' })).toBeVisible();
  await expect(page.getByLabel('First name').first()).toHaveValue('Arvind');
  await nameBorrower(page);
  await press(page, 'Continue');
  // The contact details were entered when the link was sent, so only the address is still open.
  await fill(page, { Address: HOME });
  await press(page, 'Continue');
  await agree(page);
  await pay(page);
  await expect(page.getByText('Arvind is covered')).toBeVisible();
});

test('a customer agrees by link to an offline payment', async ({ page, sale }) => {
  const quote = await sale.quote('proposer');
  await sale.open('coverage-ready', quote);
  await fill(page, { 'Cheque or receipt, agree by link': true });
  await press(page, 'Send the link');
  await expect(
    page.getByRole('heading', { name: 'We have asked the customer to agree' }),
  ).toBeVisible();

  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quote.quoteId));
  await declare(page);
  await press(page, 'Agree by code');
  await enterCode(page);
  await expect(page.getByRole('heading', { name: 'Thank you for your consent' })).toBeVisible();
  // The requests may still be under way when the heading appears, so the check repeats until both
  // uploads report the offline consent.
  await expect
    .poll(async () => (await sale.sent('DocumentUpload')).map((one) => one.offlineConsent))
    .toEqual(['Yes', 'Yes']);

  // Back to the saved quote, where the customer's consent must now let the agent record the
  // payment.
  await sale.reopen(quote);
  await expect(bar(page)).toContainText('Pay offline');
});

test('saved quotes and their documents can be found and opened', async ({ page, sale }) => {
  // Pairs the state of a saved quote with the heading of the screen where it should continue.
  await sale.goesOn({
    quoted: 'Who is the borrower?',
    insured: 'Who is buying?',
    proposer: 'Check and pay',
  });
  const open = await sale.quote('proposer');
  const { auth, quoteId } = await sale.quote('paid');
  // The policy number is derived from the quote's number by dropping its first hyphen and adding a
  // P, so 12-345 would become P12345.
  const policy = `P${quoteId.replace('-', '')}`;
  await sale.open('search-pending-quotes', { auth });
  await press(page, `Proposal of quote ${open.quoteId}`);
  // The press is passed on without being awaited, so that openDocument can already wait for the
  // document while the click is running.
  await openDocument(page, press(page, 'Open the proposal'));
  await fill(page, { 'Policy number': policy, Status: 'Documents' });
  await press(page, 'Search');
  await expect(results(page)).toContainText(`Policy ${policy}`);
  await openDocument(page, press(page, `Open policy ${policy}`));
});

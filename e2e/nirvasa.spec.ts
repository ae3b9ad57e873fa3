/*
 * Drives the sale of a family health policy in the browser and checks both what the screens show
 * and what the requests contain. The first test goes through the whole sale; later ones usually
 * start from a prepared quote, which `sale.quote` makes in a given state and `sale.open` shows on
 * a screen. Failures and changed replies are set up before the step that triggers the request.
 * What was sent is read back with `sale.sent` after the screen shows that the step is done.
 */
import type { RootObject } from '../src/app/health-insurance/nirvasa/nirvasa.model';
import { QUESTIONS } from '../src/environments/insurer/health';
import { NIRVASA } from './products';
import { attach, fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ADDRESS, ARVIND } from './support/people';
import {
  agree,
  bar,
  CHEQUE,
  declare,
  enterCode,
  enterProposer,
  message,
  pay,
  payOffline,
  share,
} from './support/sale';
import { expect, test } from './support/test';

test.use({ product: NIRVASA });
/**
 * 5 feet 10 inches are 70 inches, or 177.8 cm. The first test expects a saved height of '177', so
 * the fraction is dropped, not rounded.
 */
const HEIGHT = { 'Height, feet': '5', Inches: '10' };

test('an agent sells a policy that is paid every month', async ({ page, sale }) => {
  await signIn(page);
  await openTile(page, 'Nirvasa Basic health');
  await fill(page, { Spouse: true });
  await press(page, 'One more: Sons');
  await fill(page, {
    Self: { 'Date of birth': ARVIND['Date of birth'] },
    Spouse: { 'Date of birth': '02/11/1981' },
    Son: { 'Date of birth': '21/06/2012' },
    'Gender of the proposer': 'Male',
    'E-mail': 'arvind@ruvivo.example',
  });
  await expectAccessible(page);
  await press(page, 'See prices');

  // The name of this option contains an amount only after its price has loaded; until then it is
  // 'Every month –'. Matching up to the ₹ sign waits for the price without fixing the amount.
  await expect(page.getByRole('radio', { name: /^Every month ₹/ })).toBeVisible();
  await press(page, 'Higher: Sum insured');
  await fill(page, { 'Every month': true });
  await expect(bar(page)).toContainText('1 of 12 payments a year');
  // Pressed while the renewal question is still open: the screen must stay and point to it.
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Renew the policy automatically each year?');
  await expect(page.getByText('Please select if Auto Renewal is Required')).toBeVisible();
  await fill(page, { 'Renew the policy automatically each year?': 'Yes' });
  await expectAccessible(page);
  // Read before leaving the prices, because the bar of the summary must show the same text at the
  // end, after the names and the illness have been added.
  const price = await bar(page).getByText('₹').first().textContent();
  await press(page, 'Continue');

  await fill(page, { 'First name': 'Arvind', 'Last name': 'Mehta', ...HEIGHT });
  await press(page, 'Continue');
  // `nth` counts from 0, so 1 is the spouse and 2 the son. The labels are the same for each
  // person, so the fields are looked up within one person's part of the page.
  await fill(page.locator('[data-of]').nth(1), { 'First name': 'Sunita', ...HEIGHT });
  await press(page, 'Continue');
  await fill(page.locator('[data-of]').nth(2), { 'First name': 'Rohan', ...HEIGHT });
  await press(page, 'Continue');

  // The wording comes from the app's own list, so an edited question doesn't break the test. It is
  // the label to fill in here and the text to find in the summary later.
  const { ask } = QUESTIONS.Nirvasa.medicalQuestionTwo;
  await fill(page, { [ask]: 'Yes' });
  await fill(page, { Rohan: true });
  await press(page, 'Continue');
  await fill(page, {
    'Name of the illness': 'Broken arm',
    'Diagnosed in': '06/2020',
    'Current state of the illness': 'Cured',
  });
  await press(page, 'Continue');
  await fill(page, { 'Mobile number': '9812044321', Occupation: 'Teacher', PAN: 'ABCPM4321K' });
  // Has to be in place before the address is filled in. The reply has a code but no state, and the
  // sale must still go on: the proposal is saved with the city and an empty state.
  await page.route('**/SearchState?*', (look) => look.fulfill({ json: { code: 'E-0010' } }));
  await fill(page, { Address: { ...ADDRESS, City: 'Pune' } });
  await press(page, 'Sunita, spouse');
  await press(page, 'Continue');

  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(page.getByText('Broken arm, June 2020')).toBeVisible();
  await expect(bar(page)).toContainText(price!);
  await declare(page);
  await press(page, 'Ask for consent');
  const health = section(page, 'Health and habits');
  await expect(health).toContainText('Broken arm');
  await expect(health).toContainText(`${ask}Rohan`);
  await enterCode(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
  // The first price was requested before the names and the mobile number were known, so fixed
  // values such as 'Customer' and '1111111111' are expected. `{}` accepts whatever the son's entry
  // holds, but the list must still have three people. The sum and the single payment date from
  // before the seller chose a higher sum and monthly payments.
  const [first] = await sale.sent('calculatePremium');
  expect(first).toMatchObject({
    insuredDetails: [{ firstName: 'Customer' }, { firstName: 'K', lastName: 'T' }, {}],
    proposerDetails: { mobileNumber: '1111111111' },
    product: { noOfInsured: 3, sumInsured: 500000, installmentTerm: 1 },
  });
  const [saved] = await sale.sent('saveProposer');
  expect(saved.insuredDetails[0]).toMatchObject({ firstName: 'Arvind', height: '177' });
  expect(saved.proposerDetails).toMatchObject({ city: 'Pune', state: '' }); // the state could not be looked up
});

test('a new sum insured hides the old prices until the new ones load', async ({ page, sale }) => {
  await sale.open('premium-details', await sale.quote('quoted'));
  await expect(page.getByRole('radio', { name: /^Every month ₹/ })).toBeVisible();
  // Set only after the first prices are visible, so that it hits the request for the new sum
  // insured. That request uses it up, which is why 'Try again' succeeds below.
  await sale.fail('getQuote', { how: 'no answer' });
  await press(page, 'Higher: Sum insured');
  await expect(message(page)).toContainText('We did not get a reply');
  // The dash shows that the price for the old sum is gone although no new one came. Otherwise the
  // seller could choose a price that doesn't belong to this cover.
  await expect(page.getByRole('radio', { name: 'Every month –' })).toBeVisible();
  await press(page, 'Try again');
  await expect(page.getByRole('radio', { name: /^Every month ₹/ })).toBeVisible();
});

test('the known price is enough to continue when the other prices do not load', async ({
  page,
  sale,
}) => {
  await sale.fail('getQuote', { how: 'no answer' });
  await sale.open('premium-details', await sale.quote('quoted'));
  await expect(page.getByRole('radio', { name: 'Every month –' })).toBeVisible();
  await fill(page, { 'Every month': true }); // requests the prices again
  await expect(page.getByRole('radio', { name: /^Every month ₹/ })).toBeVisible();
  // The first failure was used up when the screen opened, and the prices have loaded since, so the
  // reload needs another one.
  await sale.fail('getQuote', { how: 'no answer' });
  await page.reload();
  // The price for one payment a year is already part of the quote. Choosing it again after the
  // monthly option must be enough to leave the screen without the lost reply.
  await fill(page, { 'Once a year': true, 'Renew the policy automatically each year?': 'No' });
  await press(page, 'Continue');
  await expect(page).toHaveURL(/insured-details/);
});

test('the known price is enough to continue when the other prices are refused', async ({
  page,
  sale,
}) => {
  // Here the service answers but refuses, unlike a missing reply. The route stays active for the
  // whole test, so a repeated request can't bring the prices either.
  const result = { Success: false, message: 'Please try after sometime', statusCode: 'E-0500' };
  await page.route('**/getQuote', (route) => route.fulfill({ json: { result } }));
  await sale.open('premium-details', await sale.quote('quoted'));
  await fill(page, { 'Renew the policy automatically each year?': 'No' });
  await press(page, 'Continue');
  await expect(page).toHaveURL(/insured-details/);
});

test('the seller can return to the known price while another frequency has no price yet', async ({
  page,
  sale,
}) => {
  // A minute is longer than the steps below take, so the reply is still open when the seller
  // returns to one payment a year.
  await sale.fail('getQuote', { late: 60_000 });
  await sale.open('premium-details', await sale.quote('quoted'));
  await fill(page, { 'Every month': true });
  await page.waitForTimeout(3500); // longer than the short timeout of the price request
  await fill(page, { 'Once a year': true, 'Renew the policy automatically each year?': 'No' });
  await press(page, 'Continue');
  await expect(page).toHaveURL(/insured-details/);
});

test('another frequency waits for its late price', async ({ page, sale }) => {
  // Four seconds are more than the 3.5 that outlast the short timeout in the test above. The price
  // comes after that timeout, and the screen must still accept it and show no error.
  await sale.fail('getQuote', { late: 4000 });
  await sale.open('premium-details', await sale.quote('quoted'));
  await fill(page, { 'Every month': true });
  await expect(page.getByRole('radio', { name: /^Every month ₹/ })).toBeVisible();
  await expect(message(page)).toHaveCount(0);
});

test("a customer can't agree to a proposal without a price", async ({ page, sale }) => {
  // Lets the request through and changes one field of the reply. `response` keeps the status and
  // headers, and the spreads keep the other data, so the missing price is the only difference.
  await page.route('**/retrievequotedetails', async (route) => {
    const response = await route.fetch();
    const { data, ...reply } = await response.json();
    await route.fulfill({
      response,
      json: { ...reply, data: { ...data, annualFinalPremium: null } },
    });
  });
  const { quoteId } = await sale.quote('proposer');
  await page.goto(sale.linkTo(quoteId));
  await expect(message(page).first()).toContainText('This proposal has no price yet');
  // Checked after the message is visible: a page that is still loading has no buttons either, and
  // a count of 0 would pass too early.
  await expect(page.getByRole('button', { name: /consent|Agree by code/ })).toHaveCount(0);
});

test("sending a link from the prices requires the customer's contact details", async ({
  page,
  sale,
}) => {
  await sale.open(
    'premium-details',
    await sale.quote('quoted', { changes: { proposerDetails: {} } }),
  );
  await share(page, 'Let the customer continue');
  await fill(page, { "Customer's name": 'Arvind Mehta', 'Mobile number': '9822014321' });
  await fill(page, { 'E-mail': 'arvind@example.com' });
  await press(page, 'Send the link');
  await expect(page.getByRole('heading', { level: 1 })).toContainText('link');
  const [link] = await sale.sent('gProposalService');
  expect(link).toMatchObject({ emailId: 'arvind@example.com', referralStatus: '' });
  await page.goto(sale.at('insured-details'));
  await expect(page.getByLabel('Last name').first()).toHaveValue('Mehta');
});

test('a customer completes a quote from a link after its declarations were rejected', async ({
  page,
  sale,
}) => {
  // Both fields must still be in the last saved proposal: completing the quote doesn't remove the
  // rejection from it.
  const rejection = { declarationsReject: 'Yes', rejectComment: 'The signature is missing' };
  const { quoteId } = await sale.quote('insured', { changes: rejection });
  await page.goto(sale.linkTo(quoteId));
  await press(page, 'Complete the details');
  await press(page, 'Continue');
  await fill(page, { 'Form 60': true });
  await attach(page, 'Signed Form 60', 'form60.pdf');
  await enterProposer(page, { Occupation: 'Teacher' });
  // The file was attached before the other details were filled in, and must not get lost through
  // them.
  await expect(page.getByText('form60.pdf')).toBeVisible();
  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  const saved = (await sale.sent('saveProposer')).at(-1);
  expect(saved).toMatchObject({ ...rejection, agentdetails: {} });
});

test('a person who joins a complete quote gets the health questions, also from the link', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('proposer');
  await sale.open('health-summary', quote);
  await press(page, 'Add or remove: People');
  await press(page, 'One more: Sons');
  await fill(page, { Son: { 'Date of birth': '14/03/2015' } });
  await press(page, 'See prices');
  await press(page, 'Continue');
  await fill(page, { 'First name': 'Rohan', ...HEIGHT });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Health questions' })).toBeVisible();

  // With the session storage empty, the link has to load the quote from the service. This proves
  // that the new son was saved, along with the fact that his answers are missing.
  await page.evaluate(() => sessionStorage.clear()); // the agent stops here, and the customer continues
  await page.goto(sale.linkTo(quote.quoteId));
  await press(page, 'Complete the details');
  await expect(page.getByText('Still to answer: Rohan')).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByText('“No” to every question for Rohan?')).toBeVisible();
  await press(page, 'Check the answers');
  await fill(page, { [QUESTIONS.Nirvasa.medicalQuestionFive.ask]: 'Yes' });
  await fill(page, { Arvind: true, Rohan: true }); // the question is for all insured people
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  // The son joined last, so four people are insured. Yes is ticked for the first and the last,
  // which gives Yes, No, No, Yes: the two who were not ticked get an explicit No.
  const told = (medicalQuestionFive: string) => ({ medicalDetailsData: { medicalQuestionFive } });
  expect((await sale.sent('calculatePremium')).at(-1)).toMatchObject({
    insuredDetails: ['Yes', 'No', 'No', 'Yes'].map(told),
  });
});

test('asks which daughter stays covered, and restores a spouse who is added again', async ({
  page,
  sale,
}) => {
  // This quote only supplies a record to copy from. The second daughter takes over the first one's
  // entry except for the name and date of birth, and the quote made next has four people.
  const { record } = await sale.quote('proposer');
  const { insuredDetails } = record as unknown as RootObject;
  const anika = { ...insuredDetails[2], firstName: 'Anika', dateOfBirth: '05/02/2015' };
  const quote = await sale.quote('proposer', {
    changes: { insuredDetails: [...insuredDetails, anika] },
  });
  const people = section(page, 'People');
  await sale.open('health-summary', quote);
  // Both texts are read before the change. In the final summary the spouse's must be back
  // unchanged, and the first daughter's must be gone.
  const isha = await people.getByText('Isha Mehta').innerText();
  const sunita = await people.getByText('Sunita Mehta').innerText();
  await press(page, 'Add or remove: People');
  await fill(page, { Spouse: false });
  // The reload empties the page's memory between removing and adding the spouse, so her details
  // can only return from stored data.
  await page.reload();
  await fill(page, { Spouse: true });
  // Two daughters become one, and the number doesn't say who leaves, so the screen has to ask.
  // Simply dropping the last entry would keep the wrong daughter here.
  await press(page, 'One less: Daughters');
  await press(page, 'See prices');
  await expect(message(page)).toContainText('Who should stay covered?');
  await expectAccessible(page);
  await fill(page, { Anika: true });
  await expect(section(page, 'Daughter').getByRole('textbox')).toHaveValue('05/02/2015');
  await press(page, 'See prices');
  await press(page, 'Continue');
  await expect(people).toContainText('Anika Mehta');
  await expect(people).toContainText(sunita);
  await expect(people).not.toContainText(isha);
});

test('an agent records a cheque, with a signed form instead of the consent code', async ({
  page,
  sale,
}) => {
  await sale.open('health-summary', await sale.quote('proposer'));
  await attach(page, 'Signed proposal form');
  await expect(page.getByText('The proposal form has been signed')).toBeVisible();
  await fill(page, { 'Cheque or receipt Enter': true });
  await payOffline(page);
  // The last key wins over the spread, so this is the usual cheque with the number 000000. Filling
  // in `CHEQUE` again puts the valid number back.
  await fill(page, { Cheque: true, ...CHEQUE, 'Cheque number': '000000' });
  await press(page, 'Record payment');
  await expect(message(page)).toContainText('The bank refuses this cheque');
  await fill(page, CHEQUE);
  await press(page, 'Record payment');
  // Two endings are accepted: an issued policy, or only a payment. `or` still needs a single
  // match, so both at once would fail.
  await expect(
    page
      .getByRole('heading', { name: 'is covered' })
      .or(page.getByText('The premium has been paid')),
  ).toBeVisible();
  // The length of the list counts too: the signed form is uploaded exactly once, and there is no
  // other upload.
  expect(await sale.sent('DocumentUpload')).toMatchObject([
    { fileType: 'ProposalForm', hasUploadFile: true, isDigitalUpload: false },
  ]);
});

// Tests one shortfall on both sides of the rule: with one payment a year 80 rupees may be missing,
// with twelve they may not. `as const` makes each pair a tuple, so `isEnough` is a boolean and not
// a string or boolean.
for (const [installmentTerm, isEnough] of [
  ['1', true],
  ['12', false],
] as const) {
  test(`with ${installmentTerm} payments a year, a cheque 80 rupees short is ${isEnough ? 'enough' : 'rejected'}`, async ({
    page,
    sale,
  }) => {
    const changes = { product: { installmentTerm } };
    await sale.open('offlinepayments', await sale.quote('consented', { changes }));
    await fill(page, { Cheque: true, ...CHEQUE });
    const amount = page.getByLabel('Amount, ₹');
    // An amount of 1000 becomes 920.00. `toFixed(2)` cuts off the stray decimals that a
    // subtraction can leave.
    await amount.fill((Number(await amount.inputValue()) - 80).toFixed(2));
    await press(page, 'Record payment');
    if (isEnough) await expect(page.getByText('The premium has been paid')).toBeVisible();
    else await expect(message(page).first()).toHaveText('Total amount not matching');
  });
}

test('only a code counts as consent to an offline payment, not the address of the thank-you page', async ({
  page,
  sale,
}) => {
  const { record, auth } = await sale.quote('proposer');
  await sale.open('thank-you?status=offlinepayment', { record, auth });
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Thank you for your consent');
  // Read after the heading is visible, when the page has loaded. The empty list shows that opening
  // the address records no consent.
  expect(await sale.sent('DocumentUpload')).toEqual([]);
  const paysOffline = { ...record, declarations: 'Yes', offline: 'Yes' };
  await sale.open('/otp?productName=NVP', { record: paysOffline, auth });
  await enterCode(page);
  await expect(page).toHaveURL(/thank-you\?status=offlinepayment/);
  // Polls because the upload may follow the change of address. Other uploads and further fields
  // are accepted beside the one that records the consent.
  await expect
    .poll(() => sale.sent('DocumentUpload'))
    .toContainEqual(expect.objectContaining({ declarations: 'Yes', offlineConsent: 'Yes' }));
});

test('a signed form is needed again after a change', async ({ page, sale }) => {
  await sale.open('health-summary', await sale.quote('proposer'));
  await attach(page, 'Signed proposal form');
  await expect(page.getByText('The proposal form has been signed')).toBeVisible();
  await page.reload();
  await expect(page.getByText('If this is the wrong picture')).toBeVisible();
  // A reload keeps the signed form, but a new payment frequency changes the proposal that it was
  // signed for.
  await press(page, 'Change: Cover');
  await fill(page, { 'Every month': true });
  await press(page, 'Continue');
  await expect(
    page.getByText('This form was signed before the proposal was changed'),
  ).toBeVisible();
});

test("the product's own address starts a new sale, even if a quote is open", async ({
  page,
  sale,
}) => {
  await sale.open('health-summary', await sale.quote('proposer'));
  await page.goto(sale.at(''));
  await expect(section(page, 'Self').getByRole('textbox', { name: 'Date of birth' })).toHaveValue(
    '',
  );
  await expect(section(page, 'Spouse')).toBeHidden();
});

test('saved quotes continue where they stopped, from the list and by number', async ({
  page,
  sale,
}) => {
  await sale.goesOn({
    quoted: 'Choose the cover',
    insured: 'Health questions',
    medical: 'Health questions',
  });
  const { auth, quoteId } = await sale.quote('proposer');
  // Opened with the sign-in but without a record, so the quote can only be found by its number.
  await sale.open('retrieveQuote', { auth });
  await fill(page, { 'Quote number': quoteId });
  await press(page, 'Open the quote');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(section(page, 'People')).toContainText('Isha Mehta');
});

/*
 * Sells the health top-up plan in a browser the way its different sellers do: a bank's staff, the
 * call centre, a bank's employees who buy for themselves, and customers with a link. Two tests
 * walk the whole way from the sign-in to the payment. The others let `sale.quote` prepare a quote
 * in a given state, open a screen with it and go on from there through the shared helpers. Apart
 * from the page, many tests read the requests back with `sale.sent`, because a wrong user type,
 * agent or payment type would not show on the screen.
 */
import { Page } from '@playwright/test';
import type { HealthPolicyModel } from '../src/app/health/health.model';
import { BANK_HEALTH } from '../src/app/health/questions';
import { TAMRIN } from '../src/environments/insurer/health';
import { HEALTH } from './products';
import { fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ADDRESS, ARVIND, CONTACT, MOHAN } from './support/people';
import {
  agree,
  CHEQUE,
  declare,
  enterCode,
  enterProposer,
  message,
  pay,
  payOffline,
  results,
} from './support/sale';
import { expect, test } from './support/test';

test.use({ product: HEALTH });
/**
 * Shared by Arvind and Sunita. Entries that are spread in later replace these, as the first test
 * does with Sunita's height and weight.
 */
const MEASURES = { 'Height, feet': '5', Inches: '4', 'Weight, kg': '61' };
const SUNITA = { 'First name': 'Sunita', Occupation: 'Teacher', ...MEASURES };
const PRICE = 'Product/VarelTopUp/CalculatePremium';
const PROPOSAL = 'Product/VarelTopUp/GProposal';
const PAYMENT = 'Product/VarelTopUp/RUVIVOPaymentService';

/**
 * Signs an employee in on the start page of the bank and hands back the `auth` entry of the
 * session. Tests pass it to `sale.open` with a quote prepared elsewhere, so that the quote is
 * opened by somebody who came in through this page. The browser has to be on the app's pages when
 * the entry is read, because session storage belongs to one origin.
 */
async function comeInAtTamrin(page: Page) {
  await page.goto('/tamrintopup');
  await fill(page, { 'Employee number': '204417' });
  await press(page, 'Continue');
  // The heading shows that the sign-in is over. If the entry were read too early,
  // `JSON.parse(null)` would return null instead of failing, and the test would break later, far
  // from the cause.
  await page.getByRole('heading', { name: 'Who should be covered?' }).waitFor();
  return page.evaluate(() => JSON.parse(sessionStorage.getItem('auth')!));
}

test("a bank's staff sell the plan and record a direct debit", async ({ page, sale }) => {
  await signIn(page, 'ruvivo');
  await openTile(page, 'VarelTopUp For customers of the bank');
  await fill(page, {
    Self: true,
    Spouse: true,
    "Eldest member's date of birth": ARVIND['Date of birth'],
    City: 'Pune',
    'Sum insured': '₹20 lakh',
    Deductible: '₹3 lakh',
    ...CONTACT,
  });
  await expectAccessible(page);
  await press(page, 'See prices');
  await press(page, 'Continue');
  await expect(page.getByText("Enter the manager's code")).toBeVisible();
  // The back end sends the amounts and the dates in separate objects.
  const quoted = { CGST: expect.any(Number), policyStartDate: expect.any(String) };
  // An array in `toMatchObject` must have the same length, so this asks for exactly one price
  // entry that holds both a tax amount and a start date. It fails if the page keeps just one of
  // the two objects.
  expect(await sale.record()).toMatchObject({ premiumQuoteDetails: [quoted] });
  await fill(page, { 'Existing diseases': true, "Manager's code": '9999' });
  // Leaving the field is enough to get the answer about the code; the test has not pressed
  // Continue yet.
  await page.keyboard.press('Tab');
  await expect(page.getByText('No manager was found with this code')).toBeVisible();
  const bank = { "Manager's code": '1001', 'Does the customer have a loan': 'Yes' };
  await fill(page, { ...bank, 'Loan number': 'HL 4711' });
  await expect(page.getByText('Sunil Patwardhan')).toBeVisible();
  await expectAccessible(page);
  await press(page, 'Continue');
  await fill(page, { ...ARVIND, ...MEASURES });
  await press(page, 'Continue');
  // 4 feet 11 inches are 59 inches or 149.86 cm, which the price request must give as 150. With
  // 45.5 kg the BMI is about 20.2, sent as the text '20'. The half kilogram makes sure that
  // decimals survive.
  const measures = { 'Height, feet': '4', Inches: '11', 'Weight, kg': '45.5' };
  const sunita = { ...SUNITA, ...measures, 'Date of birth': '02/11/1981' };
  // Both people have fields with the same labels, so the entries are limited to one person's
  // block. `nth` counts from 0, which makes this the second person.
  await fill(page.locator('[data-of]').nth(1), sunita);
  await press(page, 'Continue');
  await fill(page, { 'Do you or any of the proposed person take tablets': 'Yes' });
  // The answer “Yes” covers the whole family; the tick says whom it concerns. The illness asked
  // for afterwards is hers.
  await page.getByLabel('Sunita').check();
  await press(page, 'Continue');
  await fill(page, {
    'Name of the illness': 'Asthma',
    'Diagnosed in': '06/2020',
    'Current state of the illness': 'Under control',
  });
  await press(page, 'Continue');
  await enterProposer(page);

  await fill(page, { 'Name or employee code': 'Meena Rao (SF30114)' });
  await press(page, 'Save the sales person');
  await declare(page);
  await fill(page, { 'Pay at the bank Receipts': true });
  await press(page, 'Ask for consent');
  await enterCode(page);
  await fill(page, { 'Direct debit': true });
  await press(page, 'Record payment');
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
  // This also proves that the payment was recorded once, since a second request would make the
  // array longer.
  expect(await sale.sent(PAYMENT)).toMatchObject([{ paymentType: 'DirectDebitFromRUVIVO' }]);
  // Prices are requested more than once during the sale. The last request must know the measures
  // of the second person, while the first one shows what the opening page sent: ₹20 lakh as
  // '20,00,000' and ₹3 lakh as '3,00,000', grouped in the Indian way.
  const sent = await sale.sent(PRICE);
  expect(sent.at(-1).insuredDetailsData[1]).toMatchObject({ height: 150, weight: 45.5, bmi: '20' });
  expect(sent[0]).toMatchObject({
    usertype: 'RUVIVOUser',
    campaignCode: 'ruvivo1',
    ruvivoDetails: {},
    calculatePremiumData: { sumInsuredAmt: '20,00,000', deductibleAmt: '3,00,000' },
  });
});

test('the call centre gets an error for a PAN in use, and records a cheque', async ({
  page,
  sale,
}) => {
  const { auth, record } = await sale.quote('medical', { loginId: 'callcentre' });
  const models = { globals: { enableCallcenterProducts: true } };
  await sale.open('proposer-details', { auth, record }, models);
  await enterProposer(page, { PAN: 'ZZCPM4321K' });
  await expect(message(page)).toBeVisible();
  // Only the PAN is entered again. The sale can go on only if the other entries are still there
  // after the error.
  await fill(page, { PAN: 'ABCPM4321K' });
  await press(page, 'Continue');
  await agree(page);
  await fill(page, { 'Cheque or receipt Enter': true });
  await payOffline(page);
  await fill(page, { Cheque: true, ...CHEQUE });
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  expect(await sale.sent(PAYMENT)).toMatchObject([{ paymentType: 'Cheque' }]);
});

test('the call centre records a fund transfer', async ({ page, sale }) => {
  // The consent has already been given in this state, so the test goes straight to the payment
  // without `agree`.
  await sale.open('policy-summary', await sale.quote('consented', { loginId: 'callcentre' }));
  await fill(page, {
    'Cheque or receipt Enter the details on the next page. Also possible: fund transfer': true,
  });
  await payOffline(page);
  await expectAccessible(page);
  await fill(page, { 'Fund transfer': true, 'Transfer reference': '884213' });
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  expect(await sale.sent(PAYMENT)).toMatchObject([{ paymentType: 'FundsTransfer' }]);
});

test('the call centre can send a payment link before and after the consent', async ({
  page,
  sale,
}) => {
  for (const state of ['proposer', 'consented'] as const) {
    // The quote number is taken out because the check below needs it: it limits the proposals to
    // those of this round. Otherwise the second round would also find the request of the first,
    // and the array would be too long.
    const { quoteId, ...quote } = await sale.quote(state, { loginId: 'callcentre' });
    await sale.open('policy-summary', { quoteId, ...quote });
    await fill(page, { 'Send a payment link': true });
    await press(page, 'Send the link');
    await expect(page.getByRole('heading', { name: 'The link is on its way' })).toBeVisible();
    expect(await sale.sent(PROPOSAL, quoteId)).toMatchObject([
      { authenticationData: quote.auth, sendLinktoCustomer: 'YES', sendProposerForm: 'No' },
    ]);
  }
});

test("the call centre can continue a quote of the bank's staff", async ({ page, sale }) => {
  // The record comes from one seller and the sign-in from another; this mix is the point of the
  // test. The price must be requested as 'CallCenterUser', the person who is signed in now, and
  // not as the 'RUVIVOUser' who began the quote.
  const { record } = await sale.quote('quoted', { loginId: 'ruvivo' });
  const { auth } = await sale.quote('quoted', { loginId: 'callcentre' });
  const models = { globals: { enableCallcenterProducts: true } };
  await sale.open('health-premium-form', { auth, record }, models);
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the cover' })).toBeVisible();
  expect(await sale.sent(PRICE)).toMatchObject([{ usertype: 'CallCenterUser' }]);
});

test("a bank's employee buys on two pages, even if an agent was signed in before", async ({
  page,
  sale,
}) => {
  await signIn(page);
  // Without this wait, the next navigation could interrupt the sign-in, and no agent would have
  // been signed in before the employee.
  await page.getByRole('heading', { name: /^Good/ }).waitFor();
  await page.goto('/tamrin-topup/insured-details'); // redirects to the employees' start page
  await fill(page, { 'Employee number': '204417' });
  await press(page, 'Continue');
  await expect(page.getByRole('checkbox', { name: 'Self' })).toBeChecked();
  await press(page, 'See the price');
  await fill(page, { Spouse: true, City: 'Pune' });
  await fill(page.locator('[data-of]').nth(0), { ...ARVIND, ...MEASURES });
  // Nothing has been submitted with these entries yet, so the reload shows that they are stored
  // while the user is still filling in the page.
  await page.reload();
  await expect(page.getByLabel('First name').first()).toHaveValue('Arvind');
  await press(page, 'See the price');
  // She is born ten years earlier here than in the first test, which makes her older than Arvind.
  // The check of `elderMemberDob` at the end means something only because of this.
  const spouse = { ...SUNITA, 'Date of birth': '02/11/1971' };
  await fill(page.locator('[data-of]').nth(1), spouse);
  await fill(page, { 'Do you suffer from High': 'Yes', 'Do you suffer from any Nervous': 'Yes' });
  // Both questions list the family, so there are two boxes with her name, one for each answer of
  // “Yes”.
  for (const at of [0, 1]) await page.getByRole('checkbox', { name: 'Sunita' }).nth(at).check();
  await expectAccessible(page);
  await press(page, 'See the price');
  await press(page, 'Close');
  await fill(page, {
    'Do you suffer from High': 'No',
    'Do you suffer from any Nervous': 'No',
    'Are there any pre - existing': 'Yes',
  });
  // There is no `nth` here: Playwright refuses to tick when several boxes match. The step
  // therefore also shows that the two questions set back to “No” no longer offer her name.
  await page.getByRole('checkbox', { name: 'Sunita' }).check();
  await press(page, 'See the price');

  await expect(page.getByText('After this page, you can come back with the number')).toBeVisible();
  await press(page, 'Back');
  await press(page, 'Start a new quote');
  await press(page.getByRole('dialog', { name: 'Leave this sale?' }), 'Cancel');
  // Sunita's details are not entered again after this, so they have to outlast the moment in which
  // she is not covered. Otherwise the price below could not be reached.
  for (const isCovered of [false, true]) await fill(page, { Spouse: isCovered }); // unticked by mistake
  await press(page, 'See the price');
  await expect(section(page, 'Your price')).toContainText('1 year, taxes included');
  // The shared entries use the label of another form. The value is taken out and passed on under
  // the label of this page, and the rest stays as it is.
  const { 'Relationship to the proposer': relation, ...mohan } = MOHAN;
  await fill(page, {
    ...CONTACT,
    Address: ADDRESS,
    PAN: 'ABCPM4321K',
    Nominee: { 'Relationship to you': relation, ...mohan },
  });
  await fill(section(page, 'Illnesses of Sunita'), {
    'Name of the illness': 'Asthma',
    'Diagnosed in': '06/2020',
    'Current state of the illness': 'Under control',
  });
  await page.reload();
  await expect(page.getByLabel('Name of the illness')).toHaveValue('Asthma');
  await expectAccessible(page);
  await declare(page);
  // Pressed on purpose while the bank's own declarations are unticked. The page has to scroll to
  // the message and put the focus on the first missing box; ticking that one is not enough, as the
  // second is needed too.
  await press(page, 'Continue');
  await expect(page.getByText('Please agree to our declaration')).toBeInViewport();
  const next = page.getByRole('checkbox', { name: TAMRIN[0] });
  await expect(next).toBeFocused();
  await next.check();
  await page.getByRole('checkbox', { name: TAMRIN[1] }).check();
  await press(page, 'Continue');
  await enterCode(page);
  await expect(page.getByText('3 of 3')).toBeAttached();
  // There is no space before the name because the question and the answer are neighbouring
  // elements, and their texts are joined directly.
  await expect(section(page, 'Health and habits')).toContainText('to disclose?Sunita');
  // After the consent the cover can no longer be changed from the summary, whereas the proposer's
  // page can still be opened.
  await expect(page.getByRole('link', { name: 'Change: Cover' })).toHaveCount(0);
  await press(page, 'Change: Proposer'); // without a change, the consent stays valid
  await press(page, 'Continue');
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
  // The name narrows the price requests to those that contain it, and the first of them is
  // checked. Here the sum of ₹15 lakh travels as '1500000' without separators, unlike in the
  // request of the bank's staff.
  const [first] = await sale.sent(PRICE, 'Arvind');
  expect(first).toMatchObject({
    usertype: 'MicroSite',
    authenticationData: { agentId: 'RORO' },
    bankinfo: { bankDetails: [{ propertyValue: 'Anil Deshmukh' }] },
    // The date of birth of the employee, although his wife is older.
    calculatePremiumData: { elderMemberDob: ARVIND['Date of birth'], sumInsured: '1500000' },
  });
  expect(await sale.sent(PROPOSAL)).toMatchObject([
    { authenticationData: { agentId: 'NH647740' }, referralStatus: '' },
  ]); // once, with the bank's agent id
  const [declared] = await sale.sent('Product/VarelTopUp/DocumentUpload');
  expect(declared).toMatchObject({ declarations: 'Yes', offlineConsent: 'No' });

  await press(page, 'Get another quote');
  // The spouse of the finished sale must not be carried over into the new quote.
  await expect(page.getByLabel('Spouse')).not.toBeChecked();
});

test('an employee of Tamrin can remove an illness after changing a “Yes” to “No”', async ({
  page,
  sale,
}) => {
  const loginId = 'RORO';
  // Serves only as raw material: its record is changed below, and the changed people go into a
  // second quote, which is the one that is opened.
  const first = await sale.quote('proposer', { loginId });
  const record = first.record as unknown as HealthPolicyModel;
  const told = { yes: true };
  const illnesses = ['Asthma', 'Epilepsy'].map((nameOfIllness) => ({
    ...{ nameOfIllness, monthOfDiagnosis: 'June', yearOfDiagnosis: '2020' },
    ...{ medicationDetail: '', treatmentOutCome: 'Cured' },
  }));
  // Only the second person, Sunita, gets the two “Yes” answers and both illnesses; the first is
  // returned unchanged. The illnesses keep their order, so Epilepsy is the one the page calls
  // illness 2.
  const people = BANK_HEALTH.people(record).map((one, at) => {
    const answers = { ...one.answers, medicalQuestionTwo: told, alcohol: told };
    return at === 1 ? { ...one, answers, illnesses } : one;
  });
  // Both calls write into `record`, and their results are not used. The people must be read from
  // it afterwards, or the new quote could miss these changes.
  BANK_HEALTH.applyAnswers(record, people);
  BANK_HEALTH.applyIllnesses(record, people);
  const { insuredDetailsData } = record;
  const quote = await sale.quote('proposer', { loginId, changes: { insuredDetailsData } });
  // `auth` comes after the spread, so the employee's own sign-in replaces the one that belongs to
  // the prepared quote.
  await sale.open('policy-summary', { ...quote, auth: await comeInAtTamrin(page) });
  await press(page, 'Change: Health and habits');
  await fill(page, { 'Do you suffer from any Nervous': 'No' });
  await press(page, 'See the price');
  await expect(page).toHaveURL('/tamrin-topup/proposer-details');
  await page.goto(sale.at('policy-summary')); // as the list of quotes opens it
  // Pressing the button is itself the check: the step fails if the second illness is no longer
  // listed or cannot be removed.
  await press(page, 'Remove illness 2 of Sunita');
});

test('an employee of Tamrin pays by cheque', async ({ page, sale }) => {
  const { record } = await sale.quote('consented', { loginId: 'RORO' });
  await sale.open('policy-summary', { auth: await comeInAtTamrin(page), record });
  await fill(page, { 'Cheque Enter': true });
  // A count of zero would also be met by a page that is still loading. The entry before it makes
  // sure that the payment methods are already there.
  await expect(page.getByRole('radio', { name: /link/ })).toHaveCount(0);
  await payOffline(page);
  await expectAccessible(page);
  await expect(page.getByRole('radio')).toHaveCount(1); // no receipts, because they belong to other customers
  await fill(page, { Cheque: true, ...CHEQUE });
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});

test('customers finish a quote from their link, with the health questions of their bank', async ({
  page,
  sale,
}) => {
  // Each pair holds the seller of the quote and a question that only fits the bank of that seller.
  // The customer signs in nowhere, so the choice has to follow from the quote behind the link.
  for (const [loginId, question] of [
    ['RORO', 'Are there any pre - existing'],
    ['ruvivo', 'Within the last 5 years'],
  ]) {
    const { quoteId } = await sale.quote('insured', { loginId });
    await page.goto(sale.linkTo(quoteId));
    await press(page, 'Complete the details');
    await expect(page.getByRole('group', { name: question })).toBeVisible();
    await press(page, 'Continue');
    await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  }
  // The sale goes on with the quote of the last round, the one made by 'ruvivo'; the first is left
  // at the proposer's page.
  await enterProposer(page, {});
  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

test("users who don't sell this product start a new quote on their own start page", async ({
  page,
  sale,
}) => {
  const { record } = await sale.quote('insured', { loginId: 'RORO' });
  // Puts a quote into the session as if the user had it open. The function runs in the browser and
  // cannot see `record`, so the quote is passed as text. Call it after a page of the app has
  // loaded, because the storage belongs to that page's origin.
  const openQuote = () =>
    page.evaluate(
      (quote) => sessionStorage.setItem('HealthPolicyModel', quote),
      JSON.stringify(record),
    );
  await page.goto('/tamrintopup');
  await fill(page, { 'Employee number': '204417' });
  await press(page, 'Continue');
  await expect(page.getByLabel('Spouse')).not.toBeChecked();
  await openQuote();
  await page.goto('/health/search-pending-quotes');
  await fill(page, { 'Mobile number': '9000000009', 'Quote number': 'VTU-1' });
  await press(page, 'Search');
  await press(page, 'Start a quote');
  await expect(page.getByText('Your sum insured is ₹15 lakh')).toBeVisible();
  // The stored quote must not leak into the new one, which starts without the spouse.
  await expect(page.getByLabel('Spouse')).not.toBeChecked();

  // An agent who has opened a customer's link can continue the quote, but not start a new one.
  await page.evaluate(() => sessionStorage.clear());
  await signIn(page);
  await page.getByRole('heading', { name: /^Good/ }).waitFor();
  await openQuote();
  // The same address gives two results: without a status the open quote is continued, and with
  // `status=new` the agent ends up on the home page.
  await page.goto('/health');
  await expect(page.getByLabel('Self')).toBeChecked();
  await page.goto('/health?status=new');
  await expect(page.getByRole('heading', { name: /^Good/ })).toBeVisible();
});

test('sellers find their own quotes, and agents without this product are redirected home', async ({
  page,
  sale,
}) => {
  const { auth, quoteId } = await sale.quote('medical');
  const globals = { enableruvivoProducts: true };
  // Only the sign-in is passed, without a record, so the quote has to be found through the search.
  await sale.open('search-pending-quotes', { auth }, { globals });
  await expect(results(page).first()).toBeVisible();
  await press(page, `Open quote ${quoteId}`);
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();

  // This agent signs in without the switch that was set above, so the product's address leads back
  // home.
  await signIn(page);
  await page.getByRole('heading', { name: /^Good/ }).waitFor();
  await page.goto('/health');
  await expect(page.getByRole('heading', { name: /^Good/ })).toBeVisible();
});

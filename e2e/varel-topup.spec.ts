/*
 * Browser tests for the sale of a health product, from the family form through health questions
 * and consent to payment. Most of them skip the first forms: sale.quote supplies a quote at a
 * named stage, such as 'proposer' or 'consented', and sale.open or a link shows it in the browser.
 * A test then acts as agent, customer or bank employee, and checks what the page shows and,
 * through sale.sent, what went to the services. The product is set once for all tests here.
 */
import { QUESTIONS } from '../src/environments/insurer/health';
import { VAREL_TOPUP } from './products';
import { fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ADDRESS, ARVIND, CONTACT, MOHAN } from './support/people';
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
  Sale,
} from './support/sale';
import { expect, test } from './support/test';

test.use({ product: VAREL_TOPUP });
const MEASURES = { 'Height, feet': '5', Inches: '4', 'Weight, kg': '61' };
/**
 * The wording comes from the application's own settings, so the tests follow a change of text. The
 * tests below expect a refusal when one person has Yes to both questions, and let the sale go on
 * once one of the answers is No.
 */
const ILL = QUESTIONS.VarelTopUp.medicalQuestionOne.ask;
const SERIOUS = QUESTIONS.VarelTopUp.medicalQuestionTwo.ask;

test('an agent sells a policy, from the first form to the thank-you page', async ({ page }) => {
  await signIn(page);
  await openTile(page, 'VarelTopUp More cover for large bills');
  await fill(page, {
    Self: true,
    Father: true,
    "Eldest member's date of birth": ARVIND['Date of birth'],
    City: 'Pune',
    ...CONTACT,
  });
  await press(page, 'See prices');
  // Self and father can't be insured together here, so the form keeps the user until the next step
  // swaps the father for the spouse.
  await expect(page.getByText('Remove self or father')).toBeVisible();
  await expectAccessible(page);
  await fill(page, { Father: false, Spouse: true });
  await press(page, 'See prices');

  await fill(page, { '2 years': true, 'Existing diseases': true });
  await expect(bar(page)).toContainText('2 years, taxes included');
  await expectAccessible(page);
  await press(page, 'Continue');
  await fill(page, { ...ARVIND, ...MEASURES });
  await press(page, 'Continue');
  const spouse = { 'First name': 'Sunita', 'Date of birth': '02/11/1981', Occupation: 'Teacher' };
  // Positions count from 0, so 1 is the second insured person. Filling inside this element keeps
  // the spouse's entries out of Arvind's fields.
  await fill(page.locator('[data-of]').nth(1), { ...spouse, ...MEASURES });
  await press(page, 'Continue');

  await fill(page, { [ILL]: 'Yes', [SERIOUS]: 'Yes' });
  // Arvind's name stands under each of the two questions, and he is ticked at both.
  for (const at of [0, 1]) await page.getByLabel('Arvind').nth(at).check();
  await press(page, 'Continue');
  const refusal = page.getByRole('dialog', { name: "We can't cover this family" });
  // The dialog can only be closed, and has no link to change the answers.
  await expect(refusal).toHaveText(/this plan is not available with these answers\.\s*Close$/i);
  await press(refusal, 'Close');
  await expect(message(page)).toBeFocused();
  // Taking back one Yes is enough. ILL stays at Yes, which is why details of the illness are asked
  // for next.
  await fill(page, { [SERIOUS]: 'No' });
  await press(page, 'Continue');
  await fill(page, {
    'Name of the illness': 'Diabetes',
    'Diagnosed in': '06/2020',
    'Current state of the illness': 'Under control',
  });
  await press(page, 'Continue');

  // These helpers follow the order of the screens: the proposer's details come before the consent,
  // and the consent before the payment.
  await enterProposer(page);
  await agree(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
});

test("the eldest member's new date of birth has no price until it matches an insured person", async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('proposer');
  await sale.open('policy-summary', quote);
  await press(page, 'Add or remove: People');
  await fill(page, { "Eldest member's date of birth": '14/03/2000' });
  await press(page, 'See prices');
  await expect(message(page)).toContainText('ARVIND dob is greater than Elder Member Dob');
  await press(page, 'Back');
  await expect(bar(page)).toContainText('The eldest member’s date of birth doesn’t match Arvind’s');
  await expect(bar(page).getByRole('button', { name: 'Continue' })).toBeDisabled();
  // The second argument limits the result to requests for this quote. While the dates disagree, no
  // price may be requested at all, in addition to the button being disabled.
  expect(await sale.sent('CalculatePremium', quote.quoteId)).toHaveLength(0);

  await press(page, 'Back');
  await press(page, 'See prices');
  // Arvind's own date changes first, and the eldest member's date follows two screens further
  // back. Once both are 14/03/1980 they match, and a price can be requested.
  await fill(page.locator('mat-expansion-panel').first(), { 'Date of birth': '14/03/1980' });
  await press(page, 'Back');
  await press(page, 'Back');
  await fill(page, { "Eldest member's date of birth": '14/03/1980' });
  await press(page, 'See prices');
  await press(page, 'Continue');
  await expect(page.getByText('Arvind Mehta, 14/03/1980')).toBeVisible();
  const [first] = await sale.sent('CalculatePremium', quote.quoteId);
  // toMatchObject compares arrays by length too. The empty object therefore demands a third entry
  // in the list but leaves its fields unchecked.
  expect(first.insuredDetailsData).toMatchObject([
    { dateOfBirth: '14/03/1980' },
    { dateOfBirth: '02/11/1981' },
    {},
  ]);
});

test('an employee of the insurer sees the lower price before continuing', async ({
  page,
  sale,
}) => {
  const { auth, record } = await sale.quote('quoted');
  await sale.open('varel-topup-premium', { auth, record });
  const price = bar(page).locator('.sum');
  const before = await price.textContent();
  await fill(page, { 'Does the proposer work for Vudedev?': 'Yes' });
  await sale.fail('CalculatePremium', { how: 'status 500' }); // for the first part of the number
  // Typing key by key, as a user does, lets the page react to the unfinished number 30. The price
  // request for it meets the failure set up above.
  await page.getByLabel('Employee number').pressSequentially('30');
  await expect(message(page)).toContainText('problem');
  // End puts the cursor behind the 30, so that typing 114 completes the number to 30114. The page
  // must recover from the failed price without a reload.
  await page.getByLabel('Employee number').press('End');
  await page.keyboard.type('114');
  // This check retries until the price has changed, so the next line reads the new price and not
  // the one from before.
  await expect(price).not.toHaveText(before!);
  const lower = await price.textContent();
  // Both the number and its price must come back from saved data after a reload.
  await page.reload();
  await expect(page.getByLabel('Employee number')).toHaveValue('30114');
  await expect(price).toHaveText(lower!);
  await fill(page, { 'Does the proposer work for Vudedev?': 'No' });
  // Answering No has to restore exactly the first price, with nothing left of the reduction.
  await expect(price).toHaveText(before!);
});

test('a new price without a zone removes the old referral', async ({ page, sale }) => {
  const { auth, record } = await sale.quote('quoted');
  // A copy with a referral from an earlier price. The record of the quote itself stays as it was.
  const referred = { ...record, referalReason: 'Zone 1' };
  await sale.open('varel-topup-premium', { auth, record: referred });
  await fill(page, { 'Existing diseases': true });
  // Polls, because the record changes some time after the option is ticked. The reason has to
  // become an empty string; a missing field would not match.
  await expect.poll(() => sale.record()).toMatchObject({ referalReason: '' });
});

test('two unanswered health questions stop the sale', async ({ page, sale }) => {
  await sale.open('policy-summary', await sale.quote('open questions'));
  await expect(message(page)).toContainText('Two health questions have not been answered yet');
  // While the questions are open, the summary must not offer any way to pay.
  await expect(page.getByRole('group', { name: 'Payment' })).toHaveCount(0);
  await expectAccessible(page);
  const open = section(page, 'Two health questions have not been answered yet');
  await press(page, 'Save the answers'); // without any answer
  await expect(open.getByText('Choose an answer')).toHaveCount(2);
  await fill(open, { [ILL]: 'Yes', [SERIOUS]: 'Yes' });
  for (const at of [0, 1]) await open.getByRole('checkbox', { name: 'Sunita' }).nth(at).check();
  const illness = {
    'Name of the illness': 'Asthma',
    'Diagnosed in': '06/2020',
    'Current state of the illness': 'Under control',
  };
  await fill(open, illness);
  // Tries to save and expects a refusal. Each time the entered illness must stay in the form, and
  // neither consent nor payment may be offered. The calls below go through three causes: a missing
  // entry, answers that rule out the cover, and a service that doesn't reply.
  const refusedWith = async (answer: string) => {
    await press(page, 'Save the answers');
    await expect(message(page).first()).toContainText(answer);
    await expect(open.getByLabel('Name of the illness')).toHaveValue('Asthma');
    await expect(page.getByRole('button', { name: /consent|Pay/ })).toHaveCount(0);
  };
  await refusedWith('medicine');
  // The field can't stay empty, but it accepts a word that says there is no medicine.
  await fill(open, { Medicine: 'None' });
  // The form is complete now. What still stops Sunita is her Yes to both questions.
  await refusedWith('cannot proceed');
  await sale.fail('updateInsuredMedicalInfo', { how: 'no answer' });
  await refusedWith('We did not get a reply');
  // The entries must outlive the reload: one answer is changed after it, and the asthma details
  // are still saved.
  await page.reload();
  await fill(open, { [ILL]: 'No' }); // the illness also belongs to the second answer
  await press(page, 'Save the answers');
  await expect(page.getByText('Asthma, June 2020')).toBeVisible();
  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

test('adding a person leaves the unanswered questions of the others open', async ({
  page,
  sale,
}) => {
  await sale.open('policy-summary', await sale.quote('open questions'));
  await press(page, 'Add or remove: People');
  await press(page, 'One more: Sons');
  await press(page, 'See prices');
  await press(page, 'Continue');
  const rohan = { 'First name': 'Rohan', 'Date of birth': '21/06/2012' };
  // The added son comes last among the insured people, after those the quote already had.
  await fill(page.locator('[data-of]').last(), { ...rohan, ...MEASURES });
  await press(page, 'Continue');
  await expect(page.getByText('Still to answer: Rohan')).toBeVisible();
  await press(page, 'Continue');
  // Continuing without an answer gives one error for each question, so adding a person has not
  // filled in an answer for the others.
  await expect(page.getByText('Choose an answer')).toHaveCount(2);
  await fill(page, { [ILL]: 'No', [SERIOUS]: 'No' });
  await press(page, 'Continue');
  // The page has a Continue button of its own, so the search is limited to the dialog. The button
  // is used by keyboard here.
  await page.getByRole('dialog').getByRole('button', { name: 'Continue' }).press('Enter');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
});

test("answers to open questions don't overwrite another seller's correction", async ({
  page,
  sale,
  standIn,
  other,
}) => {
  const quote = await sale.quote('open questions');
  await sale.open('policy-summary', quote);
  const open = section(page, 'Two health questions have not been answered yet');
  // This page has to load the old name before the other seller corrects it. Otherwise it would
  // start from the corrected record, and the test would prove nothing.
  await expect(open).toBeVisible();

  // A second Sale drives the other seller's page with the same standIn and the same quote.
  await new Sale(other, standIn, VAREL_TOPUP).reopen(quote);
  await press(other, 'Change: People');
  await other.getByRole('button', { name: 'Sunita' }).click();
  await other.getByLabel('First name').nth(1).fill('Sunitha');
  await press(other, 'Continue');
  // The correction must be complete before the first page saves its answers.
  await expect(other.getByText('Sunitha').first()).toBeVisible();

  // With SERIOUS at No, Sunita is ticked under one question alone, so her name is enough as a
  // label.
  await fill(open, { [SERIOUS]: 'No', [ILL]: 'Yes', Sunita: true });
  await fill(open, {
    'Name of the illness': 'Asthma',
    'Diagnosed in': '06/2020',
    'Current state of the illness': 'Under control',
    Medicine: 'None',
  });
  await press(page, 'Save the answers');
  await expect(page.getByText('Asthma, June 2020')).toBeVisible();
  // Both changes must survive: the illness entered on this page and the name corrected on the
  // other.
  await expect(page.getByText('Sunitha Mehta').first()).toBeVisible();
});

test('a customer who is asked to agree to a cheque can pay online instead', async ({
  page,
  sale,
}) => {
  const { quoteId, ...quote } = await sale.quote('proposer');
  await sale.open('policy-summary', { quoteId, ...quote });
  await fill(page, { 'Cheque or receipt, agree by link': true });
  await press(page, 'Send the link');
  await expect(page).toHaveURL(/status=preofflinepayment/);
  // The single proposal asks for the customer's agreement by link and is marked as offline,
  // although the customer pays online in the end.
  expect(await sale.sent('GProposal', quoteId)).toMatchObject([
    { referralStatus: 'STP', sendLinktoCustomer: 'Yes', sendProposerForm: 'No', offline: 'Yes' },
  ]);

  // Drops the seller's session, so that the link opens as it would in a customer's new tab.
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quoteId));
  await agree(page);
  await press(page, 'Back to the proposal');
  // The cheque can still be completed at this point. Choosing online payment next must replace it
  // without a new quote.
  await expect(page.getByRole('button', { name: 'Finish' })).toBeEnabled();
  await fill(page, { 'Pay online now': true });
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

test("a bank's staff enter the sales person and record a fund transfer", async ({ page, sale }) => {
  await sale.open('policy-summary', await sale.quote('consented', { loginId: 'ruvivo' }));
  await fill(page, { 'Pay at the bank Receipts': true });
  // A bare code typed by hand is refused at this field. The name with the code in brackets is
  // accepted below.
  await page.getByLabel('Name or employee code').fill('SF999');
  await press(page, 'Pay offline');
  await expect(message(page)).toContainText('Name or employee code');
  await fill(page, { 'Name or employee code': 'Meena Rao (SF30114)' });
  await payOffline(page);
  await fill(page, { 'Direct debit': true });
  // Direct debit shows no declarations, while the fund transfer chosen next needs them.
  await expect(section(page, 'Declarations')).toHaveCount(0);
  await fill(page, { 'Fund transfer': true, 'Transfer reference': '884213' });
  await declare(page);
  // The wait starts before the press, since a quick upload could be over before a later wait
  // began. Awaiting it afterwards means that the checks for the heading and for no message run
  // once the upload has been answered.
  const declared = page.waitForResponse(/DocumentUpload/);
  await press(page, 'Record payment');
  await declared;
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  await expect(message(page)).toHaveCount(0);
  expect(await sale.sent('RUVIVOPaymentService')).toMatchObject([{ paymentType: 'FundsTransfer' }]);
  // SF30114 is the code in brackets above. Filtering by it counts the saves that name the sales
  // person, and there must be exactly one.
  expect(await sale.sent('SaveProposerAndInsuredDetails', 'SF30114')).toHaveLength(1);
});

test("the call centre records a cheque with the bank's payment service", async ({ page, sale }) => {
  await sale.open('policy-summary', await sale.quote('consented', { loginId: 'callcentre' }));
  await fill(page, { 'Cheque or receipt Enter': true });
  await payOffline(page);
  await fill(page, { Cheque: true, ...CHEQUE });
  await expect(section(page, 'Declarations')).toHaveCount(0); // already accepted with the consent
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  // The service that took the fund transfer in the test before also takes cheques, and paymentType
  // tells them apart.
  expect(await sale.sent('RUVIVOPaymentService')).toMatchObject([{ paymentType: 'Cheque' }]);
});

test('an employee of a group company pays less, and agrees before the summary', async ({
  page,
  sale,
}) => {
  // Kept in a constant because the second quote at the end of this test starts with the same
  // entries.
  const first = {
    Self: true,
    "Eldest member's date of birth": ARVIND['Date of birth'],
    City: 'Pune',
    ...CONTACT,
  };
  await page.goto('/group-partner');
  await press(page, 'See the price');
  await expect(page.getByText('Choose the company')).toBeVisible();
  await expectAccessible(page);
  await fill(page, { Company: 'Vudedev Finance Limited' });
  await press(page, 'See the price');
  await fill(page, first);
  await press(page, 'See prices');
  await expect(page.getByText('Do you hold another policy with us?')).toBeVisible();
  // The company chosen at the start already answers this question, so the form must not ask it
  // again.
  await expect(page.getByText('Do you work for Vudedev?')).toHaveCount(0);
  await press(page, 'Continue');
  await fill(page, { ...ARVIND, ...MEASURES });
  await press(page, 'Continue');
  await press(page, 'Continue');

  // The nominee form has another label for the relationship. Its value is taken out of MOHAN and
  // entered under 'Relationship to you', while the other entries pass on unchanged.
  const { 'Relationship to the proposer': relation, ...mohan } = MOHAN;
  await fill(page, {
    Address: ADDRESS,
    PAN: 'ABCPM4321K',
    Nominee: { 'Relationship to you': relation, ...mohan },
  });
  await press(page, 'Continue');
  // Continuing without the declaration has to bring the missing consent into view.
  await expect(page.getByText('Please agree to our declaration')).toBeInViewport();
  await declare(page);
  await press(page, 'Continue');
  // The code is asked for after the declaration has been sent. Waiting for its first field keeps
  // the next check from reading the requests too early.
  await page.getByLabel('Digit 1 of 6').waitFor();
  expect(await sale.sent('DocumentUpload')).toMatchObject([{ declarations: 'Yes' }]);
  await enterCode(page);
  await expect(page.getByRole('radio', { name: /^Cheque/ })).toBeVisible();
  await pay(page);
  await expect(page.getByText('Arvind is covered')).toBeVisible();

  await press(page, 'Get another quote');
  await openTile(page, 'VarelTopUp More cover for large bills');
  // The contact entries of the finished sale must be gone when a new quote starts.
  await expect(page.getByLabel('Mobile number')).toHaveValue('');
  await fill(page, first);
  await press(page, 'See prices');
  await expect(page.getByText('Do you hold another policy with us?')).toBeVisible();
  // Without a filter this returns the price requests of both quotes. The first belongs to the sale
  // above and the last to the new quote, and both must carry the company and the employee's terms.
  const prices = await sale.sent('CalculatePremium');
  for (const price of [prices[0], prices.at(-1)]) {
    expect(price).toMatchObject({
      authenticationData: { agentId: 'AQQPK983' },
      groupCompanyName: 'Vudedev Finance Limited',
      usertype: 'micrositeUser',
      calculatePremiumData: { isKVEmployee: 'Yes', sI: '10,00,000' },
      insuredDetailsData: [
        { otherInsurancePolicyDetails: [{ policyNumber: '', insurerName: '' }] },
      ],
    });
  }
});

test('a customer finishes a quote from a link', async ({ page, sale }) => {
  // The quote stops after the details of the insured people, so the proposer, the consent and the
  // payment are still to be done.
  const { quoteId } = await sale.quote('insured');
  await page.goto(sale.linkTo(quoteId));
  await press(page, 'Complete the details');
  await press(page, 'Continue');
  await enterProposer(page);
  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

test('an expired link shows a message', async ({ page, sale }) => {
  const changes = { calculatePremiumData: { city: 'Shimla' } };
  const { quoteId } = await sale.quote('proposer', { changes });
  await page.goto(sale.linkTo(quoteId));
  await expect(message(page)).toContainText('This link has expired');
});

test('a saved quote continues where it stopped', async ({ page, sale }) => {
  // Pairs the saved stage with the heading at which the quote must reopen: after the health
  // questions comes the proposer. Going back then leads to those questions.
  await sale.goesOn({ medical: 'Who is buying?' });
  await press(page, 'Back');
  await expect(page.getByRole('heading', { name: 'Health questions' })).toBeVisible();
});

/*
 * Drives sales of a health policy through the browser, from the first price to the payment, and
 * changes saved quotes on the way. A test starts either at a start page or with a sample quote in
 * a given state, moves on with `fill` and `press`, and then compares the screen, and often the
 * requests to the back end, with the entries. `page` and `other` are separate browser sessions, so
 * what one of them does reaches the other through the back end or a link. Consent comes before
 * payment, and most checks at the end rest on entries made many steps earlier.
 */
import { Page } from '@playwright/test';
import { TESSEL } from '../src/environments/insurer/tiles';
import { THP } from './products';
import { attach, Entries, fill, press, section } from './support/entries';
import { dropThreeYears, expectAccessible, openTile, signIn } from './support/page';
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
  results,
  share,
} from './support/sale';
import { expect, test } from './support/test';

// The `sale` fixture is built with this product. Without the option it would get `undefined`, and
// calls such as `sale.quote` would fail when they read the product's name.
test.use({ product: THP });
const MEASURES = { 'Height, feet': '5', Inches: '4', 'Weight, kg': '61' };
/**
 * enterProposer() chooses the nominee by this first name, so the two have to stay the same.
 */
const SPOUSE = { 'First name': 'Sunita', 'Date of birth': '02/11/1981', Occupation: 'Teacher' };
/**
 * The eldest member's date comes from the proposer's own entries, so that the first form agrees
 * with the personal details entered later.
 */
const FIRST_PRICE = {
  Self: true,
  "Eldest member's date of birth": ARVIND['Date of birth'],
  City: 'Pune',
  ...CONTACT,
};
/**
 * These are labels by which the tests find the questions, so they have to follow the wording on
 * the page exactly.
 */
const TESTED = 'Within the last 4 years have you underwent';
const HOSPITAL = 'Within the last 4 years have you been to a hospital';
const ABCD =
  'Have any of the person proposed to be insured ever suffered from or taken treatment, or hospitalized for or have been recommended to take investigations/medication for any';

// Takes the long way through all forms, with a wrong turn at several of them. The parts depend on
// each other: the spouse's illnesses switch on a cover, and that cover is expected in the saved
// request at the end.
test('an agent sells a policy to a family with diabetes', async ({ page, sale }) => {
  await signIn(page);
  await openTile(page, `Tessel ${TESSEL}`);
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Tessel');
  await expectAccessible(page);
  await press(page, 'Start a quote');
  // Self and mother together are refused. The spouse then takes the mother's place without the
  // other entries being made again.
  await fill(page, { ...FIRST_PRICE, Mother: true });
  await press(page, 'See prices');
  await expect(page.getByText('Remove self or mother')).toBeVisible();
  await fill(page, { Mother: false, Spouse: true });
  await press(page, 'See prices');

  // The term chosen here has to last: it is expected in the bar on the summary, and as
  // `periodOfInsurance: '3'` in the saved request.
  await fill(page, { '3 years': true, 'Supreme Plus': true });
  await expect(bar(page)).toContainText('3 years, taxes included');
  await expectAccessible(page);
  // Declares the proposer an employee, moves on, and then comes back to withdraw it. The saved
  // request has to say `isKVEmployee: 'No'`, so an answer left over from the first pass would fail
  // the test.
  await fill(page, { 'The proposer works for the group': true });
  await fill(page, { Employer: 'Vudedev Finance Limited', 'Employee code': 'E 4711' });
  await press(page, 'Continue');
  await press(page, 'Back');
  await fill(page, { 'The proposer works for the group': false });
  await press(page, 'Continue');
  await fill(page, { ...ARVIND, ...MEASURES });
  await press(page, 'Continue');
  // The forms of both people have the same labels, so the spouse's is picked by its position, 1.
  await fill(page.locator('[data-of]').nth(1), { ...SPOUSE, ...MEASURES });
  await press(page, 'Continue');

  await fill(page, { [TESTED]: 'Yes', [ABCD]: 'Yes' });
  // Each question answered “Yes” lists the people. The first box of the proposer belongs to the
  // earlier question and the last box of the spouse to the later one, which gives the confirmation
  // its questions 2 and 6.
  await page.getByLabel('Arvind').first().check();
  await page.getByLabel('Sunita').last().check();
  await expectAccessible(page);
  await press(page, 'Continue');
  await expect(
    page.getByText('Arvind answered “Yes” to question 2, and Sunita answered “Yes” to question 6'),
  ).toBeVisible();
  await press(page, 'Yes, continue');

  await expect(page.getByRole('heading', { name: 'Which illness is it?' })).toBeVisible();
  // Continues without an illness on purpose. The message has to name the spouse, because the
  // question about illnesses was ticked for her.
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Choose at least one illness for Sunita');
  await fill(page, { 'High blood pressure': 'Yes', Diabetes: 'Yes' });
  await fill(page, {
    'Blood Pressure -Diastolic': 'Below 100',
    'Blood Pressure -Systolic': '161 to 180',
    'Diabetes Your Latest': 'Below 8%',
  });
  await expectAccessible(page);
  await press(page, 'Continue');

  const illness = { 'Diagnosed in': '06/2020', 'Current state of the illness': 'Under control' };
  // The chosen illnesses arrive here joined in one field, so the spouse's form needs just the date
  // and the state. The proposer answered a different question, and his illness has to be named by
  // hand.
  await expect(section(page, 'Sunita').getByLabel('Name of the illness')).toHaveValue(
    'High blood pressure, Diabetes',
  );
  await fill(section(page, 'Arvind'), { 'Name of the illness': 'Migraine', ...illness });
  await fill(section(page, 'Sunita'), illness);
  await press(page, 'Continue');

  // The illnesses require this cover, so it has to be on and the seller can't switch it off.
  await expect(page.getByRole('switch', { name: /ABCD cover/ })).toBeDisabled();
  await expect(page.getByRole('switch', { name: /ABCD cover/ })).toBeChecked();
  await expectAccessible(page);
  await press(page, 'Continue');
  await enterProposer(page);

  // Readings and term were entered many screens ago. They show up here only if each later step
  // kept them.
  await expect(page.getByText('Blood Pressure - Systolic: 161 to 180')).toBeVisible();
  await expect(bar(page)).toContainText('3 years, taxes included');
  await agree(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
  // Matching against an array also fixes its length, so exactly two requests may have been sent:
  // one with the premium data and one with the result of the identity check.
  expect(await sale.sent('SaveProposerAndInsuredDetails')).toMatchObject([
    {
      calculatePremiumData: {
        periodOfInsurance: '3',
        isAbcdCoverageSelected: 'Yes',
        isKVEmployee: 'No',
      },
    },
    { eKYCVerified: 'Yes' },
  ]);
});

// Changes the health answers of a finished proposal three times: adds illnesses, swaps one for
// another, and removes the person who has them. The cover that the illnesses force has to come and
// go with them.
test('an illness added from the summary asks for its details, and adds the covers that it requires', async ({
  page,
  sale,
}) => {
  // An enabled consent button serves as the sign that the summary has nothing left to ask for.
  const consent = page.getByRole('button', { name: 'Ask for consent' });
  const forced = page.getByText('ABCD cover, Health and wellness', { exact: true });
  const { quoteId, ...quote } = await sale.quote('proposer');
  await sale.open('policy-summary', { quoteId, ...quote });
  await press(page, 'Change: Health');
  await fill(page, { [HOSPITAL]: 'Yes', [ABCD]: 'Yes' });
  // The spouse has a box under each of the two questions: position 0 is the hospital visit, and
  // position 1 is the illness.
  for (const at of [0, 1]) await page.getByRole('checkbox', { name: 'Sunita' }).nth(at).check();
  await press(page, 'Continue');
  await press(page, 'Yes, continue');
  await fill(page, { Diabetes: 'Yes', 'Diabetes Your Latest': 'Below 8%' });
  await press(page, 'Continue');
  // Illness 1 comes from the diabetes reading and needs no name. Illness 2 stands for the hospital
  // visit and has to be named.
  await fill(section(page, 'Sunita, illness 1'), {
    'Diagnosed in': '06/2020',
    'Current state of the illness': 'Under control',
  });
  await fill(section(page, 'Sunita, illness 2'), {
    'Name of the illness': 'Appendix taken out',
    'Diagnosed in': '07/2023',
    'Current state of the illness': 'Cured',
  });
  await press(page, 'Continue');
  await expect(consent).toBeEnabled();
  await expect(forced).toBeVisible();

  // Goes straight to the readings by address. The quote stays open, because session storage
  // survives a change of page in the same tab.
  await page.goto(sale.at('subquestions'));
  await fill(page, { Asthma: 'Yes', 'Asthma Number': 'Below 6', Diabetes: 'No' });
  await press(page, 'Continue');
  // The asthma is new, so it comes after the hospital visit, which moves up to position 1 when the
  // diabetes goes.
  await fill(section(page, 'Sunita, illness 2'), {
    'Diagnosed in': '03/2021',
    'Current state of the illness': 'Under control',
  });
  await press(page, 'Continue');
  await expect(page.getByText('Asthma, March 2021')).toBeVisible();
  await expect(consent).toBeEnabled();

  // With the spouse gone, no one has an illness that needs the cover, so the forced covers have to
  // vanish from the summary.
  await press(page, 'Add or remove: People');
  await fill(page, { Spouse: false });
  await press(page, 'See prices');
  await press(page, 'Continue');
  await expect(consent).toBeEnabled();
  await expect(forced).toBeHidden();
  const process = 'CalculatePremiumProposerAndInsured';
  // Each change saves once, which makes three requests. The spouse is at position 1, and the empty
  // objects accept whatever the other two people contain. Her years go from 2020 and 2023
  // (diabetes, hospital) to 2023 and 2021 (hospital, asthma), and the last request drops the
  // cover.
  expect(await sale.sent('SaveProposerAndInsuredDetails', quoteId)).toMatchObject([
    {
      process,
      calculatePremiumData: { isAbcdCoverageSelected: 'Yes' },
      insuredDetailsData: [
        {},
        { additionMedicalDetails: [{ yearOfDiagnosis: '2020' }, { yearOfDiagnosis: '2023' }] },
        {},
      ],
    },
    {
      insuredDetailsData: [
        {},
        { additionMedicalDetails: [{ yearOfDiagnosis: '2023' }, { yearOfDiagnosis: '2021' }] },
        {},
      ],
    },
    { process, calculatePremiumData: { isAbcdCoverageSelected: 'No' } },
  ]);
});

test('a family has to choose another term when the current one has no price', async ({
  page,
  sale,
}) => {
  // Has to come before the first screen opens, so that the prices requested later already lack the
  // term.
  await dropThreeYears(page);
  // Gives the saved quote the very term that loses its price.
  const changes = { calculatePremiumData: { periodOfInsurance: '3' } };
  await sale.open('policy-summary', await sale.quote('proposer', { changes }));
  await press(page, 'Add or remove: People');
  await press(page, 'One less: Daughters');
  await press(page, 'See prices');
  await expect(message(page)).toContainText('No price is available for a term of 3 years');
  // After another term is chosen, the summary follows directly. The forms that are already
  // complete aren't shown again.
  await fill(page, { '2 years': true });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(bar(page)).toContainText('2 years, taxes included');
});

test('a new date of birth of the eldest member can also require another term', async ({
  page,
  sale,
}) => {
  // The same date is used here, for the eldest member in the first form, and in that person's own
  // form below.
  await dropThreeYears(page, '14/03/1968');
  const changes = { calculatePremiumData: { periodOfInsurance: '3' } };
  await sale.open('policy-summary', await sale.quote('proposer', { changes }));
  await press(page, 'Add or remove: People');
  await fill(page, { "Eldest member's date of birth": '14/03/1968' });
  await press(page, 'See prices');
  // In this test the message about the term is expected after the personal details, not right
  // after “See prices” as in the test before.
  await fill(page.locator('mat-expansion-panel').first(), { 'Date of birth': '14/03/1968' });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('No price is available for a term of 3 years');
  await fill(page, { '2 years': true });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(bar(page)).toContainText('2 years, taxes included');
});

test('a price that rises above the limit requires a PAN', async ({ page, sale }) => {
  // The proposal starts without a PAN and is accepted that way, so the later demand for one must
  // come from the higher price.
  const proposerDetailsData = { panNumber: '', validatePan: 'No', form60: 'Yes' };
  await sale.open(
    'policy-summary',
    await sale.quote('proposer', { changes: { proposerDetailsData } }),
  );
  await press(page, 'Change: Cover');
  await fill(page, { '2 years': true, Elite: true });
  // The End key moves a slider to its maximum. Together with the longer term and the higher plan,
  // this lifts the premium above the limit.
  await page.getByRole('slider').press('End');
  await press(page, 'Continue');
  await expect(message(page)).toContainText('The premium is above ₹50,000');
  await fill(page, { PAN: 'ABCPM4321K' });
  await press(page, 'Continue');
  // Consent can be given only on a complete summary, so this also shows that the PAN was accepted.
  await agree(page);
});

test('an unknown policy number of the group is still marked when the seller returns', async ({
  page,
  sale,
}) => {
  const unconfirmed = page.getByText('The accuracy of this given information will be checked');
  await sale.open('thp-premium', await sale.quote('quoted'));
  await fill(page, { 'The proposer is a customer of the group': true });
  await fill(page, { Company: 'Vudedev Finance Limited', 'Policy number': 'X 1' });
  await expect(unconfirmed).toBeVisible();
  // An unknown number is marked but doesn't stop the sale. Leaving the screen and coming back
  // shows that the mark is kept with the entry.
  await press(page, 'Continue');
  await press(page, 'Back');
  await expect(unconfirmed).toBeVisible();
});

test('an e-mail address entered to mail a quote is used only for that mail', async ({
  page,
  sale,
}) => {
  await sale.open('thp-premium', await sale.quote('quoted'));
  // A function rather than a value, because session storage has to be read again after the mail
  // was sent.
  const record = async () => (await sale.record()) as { proposerDetailsData: object };
  const { proposerDetailsData: buyer } = await record();
  await share(page, 'Send by e-mail');
  const dialog = page.getByRole('dialog');
  // The dialog may ask for the address and nothing else.
  await expect(dialog.getByRole('textbox')).toHaveCount(1);
  await fill(page, { 'E-mail': 'sunita@example.com' });
  await press(dialog, 'Send the quote');
  await expect(page.getByText('Quote sent to s')).toBeVisible();
  // The address typed for the mail must not end up among the buyer's details, so they have to
  // equal the copy taken before.
  expect((await record()).proposerDetailsData).toEqual(buyer);
  // The path starts with a slash and is used as it is, so it covers all services under it. The
  // text then picks out the mails, and the array of one allows a single mail.
  const mails = await sale.sent('/api/', '"sendPreQuoteEmail":"Yes"');
  expect(mails).toMatchObject([{ emailId: 'sunita@example.com' }]);
});

test("hospital cash that was switched off in a bank's quote stays off", async ({ page }) => {
  await signIn(page, 'ruvivo');
  await openTile(page, `Tessel ${TESSEL}`);
  await press(page, 'Start a quote');
  await fill(page, FIRST_PRICE);
  await press(page, 'See prices');
  const cash = page.getByRole('switch', { name: /^Hospital cash/ });
  await expect(cash).toBeChecked();
  // Waits until the switch also shows its extra price, so that it isn't turned off while prices
  // are still on their way.
  await expect(page.getByRole('switch', { name: /^Hospital cash.*\+ ₹/ })).toBeVisible();
  await fill(page, { 'Hospital cash': false });
  // A new quote has this cover switched on. Asking for prices again must not bring that default
  // back over the seller's choice.
  await press(page, 'Back');
  await press(page, 'See prices');
  await expect(cash).not.toBeChecked();
});

// Changes a bank's quote, opens it again from the list, and checks the values both on the screen
// and in the last request that carries the bank's details.
test("saves the loan number of a bank's customer, and that the renewal is not automatic", async ({
  page,
  sale,
}) => {
  // The account number is already in the quote. Saving the loan number next to it must not erase
  // it.
  const changes = { ruvivoDetails: { ruvivoAccountNumber: '30114' } };
  const quote = await sale.quote('proposer', { loginId: 'ruvivo', changes });
  const isForLoan = page.getByRole('group', { name: 'Is the policy for a loan from the bank?' });
  await sale.reopen(quote);
  await press(page, 'Change: Cover');
  await expect(isForLoan.getByRole('radio', { name: 'No' })).toBeChecked();
  await fill(page, { 'Is the policy for a loan from the bank?': 'Yes', 'Loan number': 'HL 4711' });
  await fill(page, { 'Renew automatically each year': false, 'Health and wellness': true });
  await press(page, 'Continue');
  await expect(page.getByText('Not automatic')).toBeVisible();

  // Opens the quote from the seller's list without a record in session storage, so what appears
  // now was saved by the back end.
  await sale.reopen(quote);
  await expect(page.getByText('Not automatic')).toBeVisible();
  await press(page, 'Change: Cover');
  await expect(page.getByLabel('Loan number')).toHaveValue('HL 4711');
  await expect(page.getByLabel("Customer's account number")).toHaveValue('30114');
  // An empty call stands for all of the product's own services, and the number narrows them to
  // this quote. Not all requests carry the bank's details, so the last one that does is taken.
  const last = (await sale.sent('', quote.quoteId)).findLast((one) => one.ruvivoDetails);
  expect(last).toMatchObject({
    autoRenewal: 'No',
    isLoanApplicable: true,
    ruvivoDetails: { ruvivoAccountNumber: '30114', loanNumber: 'HL 4711' },
    calculatePremiumData: { isHealthNWellnessBenefitCoverageSelected: 'Yes' },
  });
  // The cover is chosen for the whole policy, so it belongs in the premium data and not in the
  // data of a person.
  expect(last.insuredDetailsData[0]).not.toHaveProperty('isHealthNWellnessBenefitCoverageSelected');
});

test("only a bank's quote needs a loan number", async ({ page, sale }) => {
  // The quote claims to be for a loan, but it wasn't made with the bank's login. The missing loan
  // number must not hold it up.
  const quote = await sale.quote('quoted', { changes: { isLoanApplicable: true } });
  await sale.open('thp-premium', quote);
  await press(page, 'Continue');
  await expect(page.getByLabel('First name').first()).toBeVisible();
});

// The edition shows in two places: the campaign code in the quote, and `selectedProduct` in
// session storage. Both are set to the group here.
test('the group edition sells without a PAN, and lists only its own quotes', async ({
  page,
  sale,
}) => {
  const { auth, record, quoteId } = await sale.quote('medical', {
    changes: { campaignCode: 'GHP1' },
  });
  await sale.open('additional-covers', { auth, record }, { selectedProduct: 'thpGroup' });
  await press(page, 'Continue');
  // The empty object replaces the default entries, which would fill in a PAN.
  await enterProposer(page, {});
  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  // Without a PAN, no identity check with the customer's name may be requested.
  expect(await sale.sent('/api/ekyc', 'customerName')).toHaveLength(0);

  // The same quote has to appear once in the list of the group edition, and not at all in the list
  // of the other edition.
  for (const [selectedProduct, found] of [
    ['thpGroup', 1],
    ['thp', 0],
  ]) {
    await sale.open('search-pending-quotes', { auth }, { selectedProduct });
    // Waits for either a result or the note that there is none. Otherwise a count of 0 would pass
    // before the list has loaded.
    await expect(results(page).first().or(page.getByText('No quotes'))).toBeVisible();
    await expect(page.getByText(quoteId)).toHaveCount(found as number);
  }
});

// The app has to find out the edition, because neither a link nor the saved quote contains it.
for (const [campaignCode, way] of [
  ['GHP1', 'link'],
  ['THP1', 'link'],
  ['GHP1', 'KYC check'],
  ['THP1', "group's list"],
] as const) {
  // Each case loses sight of the edition in a different way, then changes the quote and pays. Two
  // cases work against the code: a quote with THP1 is opened from the group's list, and a link
  // gives no hint of the edition at all.
  test(`a quote keeps campaign code ${campaignCode} when the user returns by ${way}`, async ({
    page,
    sale,
  }) => {
    const quote = await sale.quote(way === 'link' ? 'link sent' : 'proposer', {
      changes: { campaignCode },
    });
    if (way === 'link') {
      // The next search gets no reply, so the app has to find the code in spite of one lost
      // answer. The call also puts the path on the list of expected failures, which keeps the
      // browser's error from failing the test.
      await sale.fail('getAgentPendingQuotes', { how: 'no answer' });
      await page.goto(sale.linkTo(quote.quoteId));
      await press(page, 'Change: Proposer'); // the edition matters only in the forms
    } else if (way === "group's list") {
      await sale.open(
        'search-pending-quotes',
        { auth: quote.auth },
        { selectedProduct: 'thpGroup' },
      );
      await press(page, `Open quote ${quote.quoteId}`);
      await press(page, 'Change: Cover');
    } else {
      await sale.open('policy-summary', quote, { selectedProduct: 'thpGroup' });
      // The check leads away from the summary and back, and the edition has to survive the trip.
      await press(page, 'Check the identity');
      await press(page, 'Verified');
      await press(page, 'Change: Cover');
    }
    await press(page, 'Continue');
    await agree(page);
    await pay(page);
    await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();

    // Takes all requests to the product's services that mention this quote, from opening it to
    // paying.
    const sent = await sale.sent('', quote.quoteId);
    const campaigns = sent
      .filter(({ pageNumber }) => pageNumber === undefined) // without searches, which try one code after the other
      .map((one) => one.campaignCode)
      .filter((code) => code);
    // As a set, repeated codes count once: GHP1 sent five times still gives one element. A single
    // request with the other code would add a second element and fail, and so would a sale that
    // sent no code.
    expect(new Set(campaigns)).toEqual(new Set([campaignCode]));
  });
}

// Follows an employee who buys without an agent: identifies the company, leaves the quote and
// finds it again, uploads a proof of address, and then hands over to a second browser that changes
// the address and pays.
test('an employee of the group pays less, agrees to the declarations, and finishes from a link', async ({
  page,
  sale,
  other,
}) => {
  await signIn(page); // the employees' start page ends the agent's session
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Good');
  await page.goto('/thp-employee');
  // Pressed too early on purpose, to see the request for the company.
  await press(page, 'See the price');
  await expect(page.getByText('Choose the company')).toBeVisible();
  await expectAccessible(page);
  await fill(page, { Company: 'Vudedev Finance Limited', 'Employee code': 'E 4711' });
  await press(page, 'See the price');
  // The city goes with the PIN code 800001, which replaces the one in ADDRESS further down.
  await fill(page, { ...FIRST_PRICE, City: 'Patna' });
  await press(page, 'See prices');
  await expect(page.getByText('Vudedev Finance Limited, E 4711')).toBeVisible();
  const { quoteId } = (await sale.record()) as { quoteId: string };
  // An employee finds a quote by mobile number and quote number. Company and employee code must
  // still be attached after it is opened.
  await page.goto(sale.at('search-pending-quotes'));
  await fill(page, { 'Mobile number': CONTACT['Mobile number'], 'Quote number': quoteId });
  await press(page, 'Search');
  await press(page, `Open quote ${quoteId}`);
  await press(page, 'See prices');
  await expect(page.getByText('Vudedev Finance Limited, E 4711')).toBeVisible();
  await press(page, 'Continue');
  await fill(page, { ...ARVIND, ...MEASURES });
  await press(page, 'Continue');
  // The health questions and the covers need no entries here, so they are just confirmed.
  await press(page, 'Continue');
  await press(page, 'Continue');

  // The form speaks to the buyer directly, so one label differs. The value is taken out of the
  // shared entries and put back under the label “Relationship to you”.
  const { 'Relationship to the proposer': relation, ...mohan } = MOHAN;
  await fill(page, {
    Address: { ...ADDRESS, 'PIN code': '800001' },
    PAN: 'ABCPM4321K',
    Nominee: { 'Relationship to you': relation, ...mohan },
  });
  await declare(page);
  // First tried without the proof of address, which has to be refused. The same button works once
  // the file is attached.
  await press(page, 'Agree by code');
  await expect(message(page)).toContainText('Please upload the Address Proof');
  // Leaves the request about the document unanswered. The attached file has to count all the same,
  // because the consent goes on to the code.
  await sale.fail('DocumentDetails', { how: 'no answer' });
  await attach(page, 'Address proof');
  await expect(page.getByRole('group', { name: /Address proof: / })).toBeVisible();
  await press(page, 'Agree by code');
  await expect(page.getByLabel('Digit 1 of 6')).toBeVisible();

  // The second browser has no session of its own, so all it knows of the quote comes from the
  // link.
  await other.goto(sale.linkTo(quoteId));
  await press(other, 'Change: Proposer');
  // The customer changes the address before agreeing, and the new one has to show on the summary
  // after the code is entered.
  await fill(section(other, 'Address'), { 'House and street': '9 Hill Road' });
  await declare(other);
  await press(other, 'Agree by code');
  await enterCode(other);
  await expect(other.getByText('9 Hill Road').first()).toBeVisible();
  await pay(other);
  await expect(other.getByText('Arvind is covered')).toBeVisible();
  const links = await sale.sent('GProposal', '"sendLinktoCustomer":"Yes"');
  // The second request was sent by the customer, who had opened the link in another browser.
  expect(links.map((one) => one.isOTPVerified)).toEqual(['Not', 'Yes']);
  // The first premium request has to carry the employee's session and not that of the agent who
  // was signed in before.
  const [first] = await sale.sent('CalculatePremium');
  expect(first).toMatchObject({
    userType: 'MicroSiteUser',
    ruvivoDetails: {},
    authenticationData: { agentId: 'AQQPK983' },
    calculatePremiumData: { isKVEmployee: 'Yes' },
  });
});

// Consent and payment happen in different browsers here: the customer agrees in one, and the agent
// records the cheque in the other.
test('a customer agrees by link to a cheque, which the agent then records', async ({
  page,
  sale,
  other,
}) => {
  const quote = await sale.quote('proposer');
  await sale.open('policy-summary', quote);
  await page.getByRole('radio', { name: 'agree by link' }).check();
  await press(page, 'Send the link');
  await expect(page.getByText('We have asked the customer to agree')).toBeVisible();

  await other.goto(sale.linkTo(quote.quoteId));
  // The customer agrees but doesn't pay, so the page ends with thanks instead of a payment.
  await agree(other);
  await expect(other.getByText('Thank you for your consent')).toBeVisible();

  // The agent's page was opened before the consent, so it has to learn of it on the way back to
  // the proposal.
  await press(page, 'Back to the proposal');
  await fill(page, { 'Cheque or receipt': true });
  await payOffline(page);
  await fill(page, { Cheque: true, ...CHEQUE });
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});

test('saved quotes continue where details are missing', async ({ sale }) => {
  // Each key is the state of a new sample quote, and each value is the title of the screen where
  // it has to open, which is the first one with something left to enter.
  await sale.goesOn({
    insured: 'Health questions',
    'no readings': 'Which illness is it?',
    medical: 'Who is buying?',
  });
});

test('a customer finishes a quote from a link', async ({ page, sale }) => {
  const { quoteId } = await sale.quote('insured');
  // Nothing was opened in this browser before, so the whole quote has to be loaded by the number
  // in the link.
  await page.goto(sale.linkTo(quoteId));
  await press(page, 'Complete the details');
  // Nobody reports an illness, so the health questions and the covers are confirmed without
  // entries.
  await press(page, 'Continue');
  await press(page, 'Continue');
  await enterProposer(page);
  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

/** Adds diabetes for Sunita, starting from the summary. */
async function tellDiabetes(page: Page, value: string, more: Entries = {}): Promise<void> {
  await press(page, 'Change: Health');
  await fill(page, { [ABCD]: 'Yes' });
  await page.getByRole('checkbox', { name: 'Sunita' }).check();
  await press(page, 'Continue');
  // `more` holds readings for further illnesses, such as asthma.
  await fill(page, { Diabetes: 'Yes', 'Diabetes Your Latest': value, ...more });
  await press(page, 'Continue');
  // With just this one question answered “Yes”, the confirmation comes after the readings. In the
  // tests above, where a second question is answered too, it comes before them.
  await press(page, 'Yes, continue');
  // Illnesses from the readings share one form, so these labels are unique even if `more` adds
  // another illness.
  await fill(page, { 'Diagnosed in': '06/2020', 'Current state of the illness': 'Under control' });
  await press(page, 'Continue');
}

/** Removes the severity of illnesses from saved quotes, as some replies lack it. */
async function leaveOutSeverity(page: Page): Promise<void> {
  await page.route('**/RetreiveQuoteDeatils', async (route) => {
    // Lets the request reach the back end and changes just the reply, so the rest of the quote
    // stays real.
    const response = await route.fetch();
    // Cuts out each `value` with the comma after it: `{"value":"a","id":1}` becomes `{"id":1}`.
    const reply = (await response.text()).replace(/"value":"[^"]*",?/g, '');
    // If `value` came last, the comma before it is left over, as in `{"id":1,}`, which isn't valid
    // JSON. Removing it lets the app read the reply.
    await route.fulfill({ response, body: reply.replaceAll(',}', '}') });
  });
}

// A quote whose loaded copy lacks the severity must still allow consent and payment. The severity
// is asked for again when the customer edits the proposal.
test('a customer enters the severity of an illness again only to change something', async ({
  page,
  sale,
  other,
}) => {
  // Routes belong to one page, so both browsers need their own, set before either loads a quote.
  for (const one of [page, other]) await leaveOutSeverity(one);
  const { quoteId, ...quote } = await sale.quote('proposer');
  await sale.open('policy-summary', { quoteId, ...quote });
  await tellDiabetes(page, '10.1% and above');
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  await other.goto(sale.linkTo(quoteId));
  await expect(other.getByRole('button', { name: 'Agree by code' })).toBeEnabled();

  await agree(page);
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
  // Loads the quote again after the consent, so “Pay now” has to appear although the reply lacks
  // the severity.
  await other.reload();
  await expect(other.getByRole('button', { name: 'Pay now' })).toBeEnabled();
  await press(other, 'Change: Proposer');
  // Changing the proposer leads to the readings first, because the severity is unknown in this
  // browser.
  await fill(other, { 'Diabetes Your Latest': '8.1% to 10%' });
  await press(other, 'Continue');
  await press(other, 'Yes, continue');
  await fill(section(other, 'Address'), { 'House and street': '9 Hill Road' });
  await press(other, 'Continue');
  await expect(section(other, 'Health')).toContainText('Diabetes: 8.1% to 10%');
  await agree(other);
  await pay(other);
  await expect(other.getByRole('heading', { name: 'is covered' })).toBeVisible();
  // Gathers what each request said about the spouse, position 1. Index 5 is question 6, counted
  // from zero, and index 4 is its fifth part. Requests without people add an empty array, which
  // flatMap drops.
  const told = (await sale.sent('', quoteId)).flatMap(({ insuredDetailsData: people }) =>
    people ? people[1].MedicalQuestionAndAnswer[5].medicalQuestionSubQuestions[4].value : [],
  );
  expect(told).not.toContain('');
  // A reply may still be passing through a handler when the pages close. Its error is ignored, so
  // that it doesn't fail a finished test.
  for (const one of [page, other]) await one.unrouteAll({ behavior: 'ignoreErrors' });
});

test('new readings at the same price need a new consent, also on another phone', async ({
  page,
  sale,
  other,
}) => {
  const { quoteId, ...quote } = await sale.quote('proposer');
  await sale.open('policy-summary', { quoteId, ...quote });
  await tellDiabetes(page, 'Below 8%', { Asthma: 'Yes', 'Asthma Number': '7 to 12' });
  // The consent covers the first readings, and both browsers offer the payment until the readings
  // change.
  await agree(page);
  await other.goto(sale.linkTo(quoteId));
  for (const one of [page, other]) {
    await expect(one.getByRole('button', { name: 'Pay now' })).toBeEnabled();
  }

  await press(page, 'Readings: Health');
  await fill(page, { 'Asthma Number': 'Below 6', 'Diabetes Your Latest': '8.1% to 10%' });
  await press(page, 'Continue');
  await press(page, 'Yes, continue');
  // The other phone still shows the earlier state and gets the new one by loading the quote again.
  await other.reload();
  // Both browsers have to withdraw the payment and give the reason, whichever of them made the
  // change.
  for (const one of [page, other]) {
    await expect(one.getByText('so consent is needed again: see “Health”')).toBeVisible();
    await expect(one.getByRole('button', { name: 'Pay now' })).toBeHidden();
  }
});

test('readings can be corrected from the summary', async ({ page, sale }) => {
  await sale.open('policy-summary', await sale.quote('proposer'));
  await tellDiabetes(page, 'Below 8%');
  await expect(page.getByRole('link', { name: 'Illnesses: Health' })).toBeVisible();
  await expectAccessible(page);
  // Leads directly to the readings, without a detour through the health questions. The
  // confirmation is still asked for before the summary returns.
  await press(page, 'Readings: Health');
  await fill(page, { 'Diabetes Your Latest': '8.1% to 10%' });
  await press(page, 'Continue');
  await press(page, 'Yes, continue');
  await expect(section(page, 'Health')).toContainText('Diabetes: 8.1% to 10%');
});

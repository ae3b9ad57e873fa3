/*
 * Drives the sale of personal accident cover in a browser, for families and, in the last block,
 * for the individual plan with its own screens. Tests compare three things: the price in the bar,
 * the texts on the screens and the requests that the sale fixture has collected. Many rules depend
 * on the sum insured, so the prepared quotes are given sums that call for a proof of income or an
 * underwriter. A quote's state decides which screens are already behind it, and changes to it must
 * be made before it is opened.
 */
import { INDIVIDUAL_PA, SAMPARA } from './products';
import { nameInsured } from './sampara';
import { attach, fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ADDRESS, CONTACT } from './support/people';
import {
  agree,
  bar,
  CHEQUE,
  declare,
  enterCode,
  message,
  pay,
  payOffline,
  results,
  share,
} from './support/sale';
import { expect, test } from './support/test';

test.use({ product: SAMPARA });

const WORKS = { Occupation: 'Teacher' };

test('an agent insures a family, after removing one person and adding him again', async ({
  page,
  sale,
}) => {
  await signIn(page);
  await openTile(page, 'Sampara Personal accident');
  await expect(page.getByRole('heading', { name: 'Sampara' })).toBeVisible();
  await expectAccessible(page);
  await press(page, 'Start a quote');
  await press(page, 'Add another relative');
  await fill(page, { 'Father in law': true });
  await press(page, 'Add 1 person');
  // Pressed twice for two sons. The form calls them “Son” and “Son 2”, and the rest of the test
  // has to keep them apart.
  await press(page, 'One more: Sons');
  await press(page, 'One more: Sons');
  // The inner objects are filled in under the heading of their person, because the labels repeat.
  // The sum of 275000 is within the limits but is no multiple of 50,000 (5.5 steps), so it is one
  // of the two wrong entries; the income is the other.
  await fill(page, {
    Self: { 'Date of birth': '14/03/1978', ...WORKS },
    'Father in law': { 'Date of birth': '02/11/1961', Occupation: 'Retired' },
    Son: { 'Date of birth': '21/06/2012', Occupation: 'Student' },
    'Son 2': { 'Date of birth': '21/06/2014', Occupation: 'Student' },
    'Gender of the proposer': 'Male',
    'Sum in rupees': '275000',
    'Yearly income in rupees': '50000',
  });
  await expectAccessible(page);
  await press(page, 'See prices');
  await expect(message(page)).toContainText('Please correct 2 entries');
  await expect(
    page.getByText('Enter an amount of ₹2.5 lakh to ₹1 crore in steps of ₹50,000'),
  ).toBeVisible();
  await fill(page, { 'Sum in rupees': '500000', 'Yearly income in rupees': '100000' });
  await press(page, 'See prices');

  const total = bar(page).locator('.sum');
  // A function, because the price changes on this screen and has to be read afresh each time.
  const price = async () => (await total.textContent())!.trim();
  await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
  const base = await price();
  await fill(page, { 'Income while disabled': true });
  // Waits until the new price has replaced the old one. Read too early, the next line would store
  // the old price as the chosen one.
  await expect(total).not.toContainText(base);
  const chosen = await price();
  // Switches off the older son. The switch of “Son 2” must stay on, which would fail if the app
  // removed the wrong child of the two.
  await fill(page, { 'Son Student': false });
  await expect(total).not.toContainText(chosen);
  await expect(page.getByRole('switch', { name: /^Son 2/ })).toBeChecked();
  const youngest = { relationshipWithProposer: 'Son', dateOfBirth: '21/06/2014' };
  // Leaves out the proposer and the father in law, who come first. Exactly one person may remain,
  // and the birth year 2014 shows that it is the younger son.
  expect((await sale.sent('calculatePremium')).at(-1).insuredDetails.slice(2)).toMatchObject([
    youngest,
  ]);
  // With the older son back, the price must return to exactly what it was before he was removed.
  await fill(page, { 'Son Student': true });
  await expect(total).toContainText(chosen);
  // The renewal question has no answer preset, so the first attempt to continue has to stop at it.
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Renew the policy automatically each year?');
  await expect(page.getByText('Please select if Auto Renewal is Required')).toBeVisible();
  await fill(page, { 'Renew the policy automatically each year?': 'Yes' });
  await expectAccessible(page);
  await press(page, 'Continue');

  await nameInsured(page, 0, 'Arvind');
  await expectAccessible(page);
  await press(page, 'Continue');
  // The relation is seen from the insured person's side: the proposer is Mahesh's son in law, and
  // the father of Rohan and Karan. The first number is the person's place in the list, where the
  // proposer is 0.
  for (const [at, name, relation] of [
    [1, 'Mahesh', 'Son in law'],
    [2, 'Rohan', 'Father'],
    [3, 'Karan', 'Father'],
  ] as const) {
    await nameInsured(page, at, name, relation);
    await press(page, 'Continue');
  }
  await fill(page, { ...CONTACT, 'E-mail': 'arvind@ruvivo.example' });
  await fill(page, { PAN: 'ABCPM4321K', Address: { ...ADDRESS, City: 'Pune' } });
  await expectAccessible(page);
  await press(page, 'Continue');

  await expect(section(page, 'Cover')).toContainText('Income while disabled');
  // Children are covered for a quarter of the sum: of 500000 rupees, that is 125000, or 1.25 lakh.
  // The father in law gets the full 5 lakh.
  await expect(section(page, 'Cover')).toContainText('Father in law ₹5 lakh, Son ₹1.25 lakh');
  await expect(section(page, 'People')).toContainText('nominee: Mohan, brother, 01/01/1980');
  await expect(total).toContainText(chosen);
  await expectAccessible(page);
  await agree(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();

  // The names aren't known when the first price is requested, so fill-ins are sent. Only the
  // proposer's gender was entered, so the father in law's has to follow from the relationship. His
  // relationship is also written differently in the request than on the screen.
  const [first] = await sale.sent('calculatePremium');
  expect(first).toMatchObject({
    campaignCode: '',
    product: { policyType: 'Family Floater', mobileNumber: 1111111111, sumInsured: 500000 },
    insuredDetails: [
      { firstName: 'Customer' },
      { firstName: 'K', relationshipWithProposer: 'Father in Law', gender: 'Male' },
      { relationshipWithProposer: 'Son' },
      { relationshipWithProposer: 'Son' },
    ],
  });
  const [saved] = await sale.sent('saveProposer');
  expect(saved.insuredDetails).toHaveLength(4);
  // The son who was removed and added again must be back in his old place, with the younger one
  // still last.
  expect(saved.insuredDetails[3]).toMatchObject(youngest);
  expect(saved.proposerDetails).toMatchObject({ occupation: 'Teacher', gender: 'Male' });
});

test('a corrected date of birth of the insured proposer also appears under “Proposer”', async ({
  page,
  sale,
}) => {
  await sale.open('coverage-ready', await sale.quote('proposer'));
  await press(page, 'Add or remove: People');
  // Only the insured person is corrected here. The proposer is the same man, so both sections must
  // show the new date.
  await fill(page, { Self: { 'Date of birth': '14/03/1987' } });
  await press(page, 'See prices');
  await expect(section(page, 'Proposer')).toContainText('14/03/1987');
  await expect(section(page, 'People')).toContainText('14/03/1987, male');
  await press(page, 'Change: Proposer');
  // The date can't be changed under “Proposer”; the user is led to the people instead, so there is
  // one place to correct it.
  await press(page, 'Correct it under “People”');
  await expect(page.getByRole('heading', { name: 'Who are the insured people?' })).toBeVisible();
});

test('a lower sum insured removes the referral, even if the new price has no referral status', async ({
  page,
  sale,
}) => {
  // This sum is 1.5 crore, above the 1 crore that the form accepts, and leads to a referral.
  const changes = { product: { sumInsured: 15000000 } };
  const quote = await sale.quote('quoted', { changes });
  // Makes sure that the quote starts out referred. Otherwise the empty reason at the end would
  // prove nothing.
  expect(quote.record).toMatchObject({ referalReason: 'Referred' });
  await sale.open('get-quote', quote);
  // Lets the request through and changes a single field of the reply, so the price stays genuine
  // while the referral status is null. The app must not take the null to mean that the old
  // referral still holds.
  await page.route('**/calculatePremium', async (route) => {
    const response = await route.fetch();
    const { data, ...reply } = (await response.json()) as { data: object };
    await route.fulfill({ response, json: { ...reply, data: { ...data, referalStatus: null } } });
  });
  await fill(page, { 'Sum in rupees': '500000', 'Yearly income in rupees': '100000' });
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
  expect(await sale.record()).toMatchObject({ referalReason: '' });
});

test('a large sum insured needs a proof of income before the consent, except for the finance company', async ({
  page,
  sale,
}) => {
  // The sum is 30 lakh, high enough for the proof of income to be demanded. Both quotes below use
  // it, so only the login makes the difference.
  const changes = { product: { sumInsured: 3000000 } };
  await sale.open('coverage-ready', await sale.quote('proposer', { changes }));
  await expect(page.getByText('Please upload Income Tax Proof document')).toBeVisible();
  // The consent can't be given yet: the declarations stay hidden until the document is there.
  await expect(page.getByText('Declarations')).toBeHidden();
  await expect(bar(page)).toContainText('Document missing');
  await press(page, 'Add the document');
  await expect(page.getByRole('button', { name: 'Add Income tax return' })).toBeInViewport();
  await attach(page, 'Income tax return');
  await agree(page);
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeVisible();

  // The same quote under the finance company's login must show the declarations at once, without
  // any document.
  await sale.open('coverage-ready', await sale.quote('proposer', { changes, loginId: 'finance' }));
  await expect(page.getByText('Declarations')).toBeVisible();
});

test("a signed form doesn't replace the underwriter's review", async ({ page, sale }) => {
  // The sum lies 50,000 rupees above 1 crore, and the insurer then wants an underwriter to look at
  // the proposal.
  const changes = { product: { sumInsured: 10050000 } };
  await sale.open('coverage-ready', await sale.quote('proposer', { changes }));
  await attach(page, 'Income tax return');
  await attach(page, 'Signed proposal form');
  // The summary first still shows the earlier warning that an underwriter may have to review the proposal.
  const review = message(page).filter({ hasText: 'An underwriter has to look at this proposal' });
  await expect(review).toBeVisible();
  // The signed form stands in for the consent, so the button can be pressed, but it must lead back
  // to the message and not to a payment.
  await press(page, 'Pay now');
  await expect(review).toBeVisible();
});

test('a cheque can be up to 25 rupees below the premium', async ({ page, sale }) => {
  const quote = await sale.quote('consented');
  await sale.open('coverage-ready', quote);
  await fill(page, { 'Cheque or receipt Enter': true });
  await payOffline(page);
  const { finalPremium } = quote.record['price'] as { finalPremium: number };
  // One rupee decides: for a premium of 1000, 974.00 is refused and 975.00 is enough.
  await fill(page, { Cheque: true, ...CHEQUE, Amount: (finalPremium - 26).toFixed(2) });
  await press(page, 'Record payment');
  await expect(message(page)).toContainText('Total amount not matching');
  await fill(page, { Amount: (finalPremium - 25).toFixed(2) });
  await press(page, 'Record payment');
  await expect(page.getByText('The premium has been paid')).toBeVisible();
  // The customer's link has to show the payment as well, so that nobody pays a second time.
  await page.goto(sale.linkTo(quote.quoteId));
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

test('a refused proposal is sent again after an offline payment', async ({ page, sale }) => {
  const changes = { product: { sumInsured: 10050000 } };
  await sale.open('coverage-ready', await sale.quote('proposer', { changes }));
  await attach(page, 'Income tax return');
  await agree(page);
  await expect(page.getByText('An underwriter has to look at this proposal')).toBeVisible();
  await fill(page, { 'Cheque or receipt Enter': true });
  await payOffline(page);
  // The bar shows the price as text with a currency sign and commas, but the amount must be a
  // plain number: “₹12,345.50” becomes “12345.50”.
  const price = (await bar(page).locator('.sum').textContent())!.replace(/[^\d.]/g, '');
  await fill(page, { Cheque: true, ...CHEQUE, Amount: price });
  await press(page, 'Record payment');
  await press(page, 'Send the proposal');
  const paid = { referralStatus: 'STP', offlineConsent: 'Yes' };
  // Only the last proposal counts, since the refused one was sent before it. The check repeats
  // because the request may still be on its way after the press.
  await expect.poll(async () => (await sale.sent('gProposalService')).at(-1)).toMatchObject(paid);
});

test('only a code counts as consent to an offline payment, not the address of the thank-you page', async ({
  page,
  sale,
}) => {
  const { record, auth } = await sale.quote('proposer');
  for (const { root } of [SAMPARA, INDIVIDUAL_PA]) {
    // Opens the thank-you page directly, as anyone could by typing its address. The words may
    // appear, but no consent may be reported to the insurer.
    await sale.open(`${root}/thank-you?status=offlinepayment`, { record, auth });
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Thank you for your consent');
    expect(await sale.sent('DocumentUpload')).toEqual([]);
  }
  // The record now looks as if the customer had accepted the declarations for an offline payment,
  // so only the code is still needed.
  const paysOffline = { ...record, declarations: 'Yes', offline: 'Yes' };
  await sale.open('/otp?productName=Sampara', { record: paysOffline, auth });
  await enterCode(page);
  await expect(page).toHaveURL(/thank-you\?status=offlinepayment/);
  // Looks for one matching upload among those sent. None had been sent before the code, so it must
  // stem from entering it.
  await expect
    .poll(() => sale.sent('DocumentUpload'))
    .toContainEqual(expect.objectContaining({ declarations: 'Yes', offlineConsent: 'Yes' }));
});

test('an agent pays with two receipts, which stay chosen after a reload', async ({
  page,
  sale,
}) => {
  await sale.open('offlinepayments', await sale.quote('consented'));
  await fill(page, { Receipts: true });
  const amounts = page.getByLabel('Amount, ₹');
  await page.getByRole('checkbox').nth(0).check();
  // The amount is filled in while there is only one such field. After the second tick the label
  // would match two fields, and Playwright refuses to fill when a locator isn't unique.
  await amounts.fill('600');
  await page.getByRole('checkbox').nth(1).check();
  await expect(amounts).toHaveCount(2);
  await page.reload();
  // The typed 600 has to come back, not just the ticks.
  await expect(amounts.first()).toHaveValue('600');
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});

test('a chosen receipt pays the new price after a change', async ({ page, sale }) => {
  // Takes the place of the imported function of the same name within this test. It stops at the
  // payment page, so that the test itself decides whether anything is chosen there.
  const payOffline = async () => {
    await fill(page, { 'Cheque or receipt Enter': true });
    await press(page, 'Pay offline');
  };
  await sale.open('coverage-ready', await sale.quote('consented'));
  await payOffline();
  await fill(page, { Receipts: true });
  await page.getByRole('checkbox').first().check();
  await press(page, 'Back');
  await press(page, 'Change: Cover');
  // Another cover changes the price after the receipt was chosen, so the amount stored with the
  // receipt no longer fits.
  await fill(page, { 'Income while disabled': true });
  await press(page, 'Continue');
  // The quote began with a consent, but that was for the old cover, so the customer agrees again.
  await agree(page);
  await payOffline();
  // Nothing is ticked again: the receipt must still be chosen, and its amount must follow the new
  // price.
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});

test('a customer finishes the proposal from a link', async ({ page, sale }) => {
  const quote = await sale.quote('quoted');
  await sale.open('policy-selection', quote);
  // The first attempt is meant to fail, because the renewal question is still open.
  await share(page, 'Let the customer continue');
  // The message names the missing entry as something to press, which must bring the question into
  // view.
  await press(message(page), 'Renew the policy automatically each year?');
  await expect(page.getByText('Please select if Auto Renewal is Required')).toBeInViewport();
  await fill(page, { 'Renew the policy automatically each year?': 'Yes' });
  await share(page, 'Let the customer continue');
  await fill(page, { "Customer's name": 'Arvind Mehta', ...CONTACT });
  await press(page, 'Send the link');
  await expect(page.getByRole('heading', { name: 'The link is on its way' })).toBeVisible();

  // From here on the test plays the customer, who has nothing from the agent's session.
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quote.quoteId));
  // The next line checks that a text is absent, which would also hold for a page that hasn't
  // loaded, so the test waits for the button first.
  await page.getByRole('button', { name: 'Complete the details' }).waitFor();
  // “Customer” is the fill-in for a person without a name and must not be shown to the customer.
  // The match is exact, so longer texts that contain the word don't count.
  await expect(page.getByText('Customer', { exact: true })).toBeHidden();
  await press(page, 'Complete the details');
  // The agent entered the full name in one field; the app has to split it and put “Mehta” into the
  // last name.
  await expect(page.getByLabel('Last name').first()).toHaveValue('Mehta');
  await nameInsured(page, 0, 'Arvind');
  await press(page, 'Continue');
  await nameInsured(page, 1, 'Sunita', 'Spouse');
  await press(page, 'Continue');
  await nameInsured(page, 2, 'Isha', 'Father');
  await press(page, 'Continue');
  await fill(page, { PAN: 'ABCPM4321K', Address: { ...ADDRESS, City: 'Pune' } });
  await press(page, 'Continue');
  await declare(page);
  await press(page, 'Agree by code');
  await expect(page.getByText('Self ₹5 lakh, Spouse ₹5 lakh, Daughter ₹1.25 lakh')).toBeVisible();
  await enterCode(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

test('a nominated spouse has the date of birth of the insured spouse, even before the spouse is named', async ({
  page,
  sale,
}) => {
  // The renewal question is answered beforehand, because it would otherwise stop the test when it
  // passes the cover screen again.
  await sale.open(
    'insurer-details',
    await sale.quote('quoted', { changes: { autoRenewal: 'No' } }),
  );
  const nominee = section(page, 'Nominee').first();
  const born = nominee.getByRole('textbox', { name: 'Date of birth' });
  // No date is entered for the nominee. It has to come from the insured spouse, who isn't named
  // yet, so the relationship alone must connect the two.
  await fill(nominee, { 'Relationship to the proposer': 'Spouse', 'First name': 'Sunita' });
  await expect(born).toHaveValue('02/11/1981');
  await press(page, 'Back');
  await press(page, 'Back');
  // Changes the date on the form for the price, two screens back. The nominee's date must follow
  // although it was already filled in.
  await fill(page, { Spouse: { 'Date of birth': '02/11/1985' } });
  await press(page, 'See prices');
  await press(page, 'Continue');
  await expect(born).toHaveValue('02/11/1985');
  await page.getByRole('button', { name: 'Spouse' }).click();
  const spouse = page.locator('ui-insured-person').nth(1);
  // Now the date changes on the same screen as the nominee, and has to follow without any move
  // between screens.
  await fill(spouse, { 'First name': 'Sunita', 'Date of birth': '02/11/1986' });
  await expect(born).toHaveValue('02/11/1986');
});

test('a child without a relationship from another app becomes a son once the gender is entered', async ({
  page,
  sale,
}) => {
  const [parent, child] = [{ occupation: 'Teacher' }, { occupation: 'Student', gender: 'Male' }];
  // The second person has a relationship that names only a child, and neither a name nor a date of
  // birth, so these have to be completed on the screen.
  const insuredDetails = [
    { relationshipWithProposer: 'Self', gender: 'Male', dateOfBirth: '14/03/1978', ...parent },
    { relationshipWithProposer: 'Child1', firstName: '', lastName: '', dateOfBirth: '', ...child },
  ];
  const changes = { autoRenewal: 'No', insuredDetails };
  await sale.reopen(await sale.quote('quoted', { changes }));
  await nameInsured(page, 0, 'Arvind');
  await press(page, 'Continue');
  const panel = page.locator('mat-expansion-panel').nth(1);
  // The age limits for children show that the app treats the person as a child before it knows
  // whether it is a son or a daughter.
  await expect(panel).toContainText('91 days to 26 years old');
  await fill(panel.locator('ui-insured-person'), { Gender: 'Male', 'Date of birth': '21/06/2014' });
  await nameInsured(page, 1, 'Rohan', 'Father');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  // Earlier requests may still carry the old relationship; what counts is that the last price was
  // requested for a son.
  const last = (await sale.sent('calculatePremium')).at(-1);
  expect(last.insuredDetails[1]).toMatchObject({ relationshipWithProposer: 'Son' });
});

test('a new occupation needs the income, which the saved quote lacks', async ({ page, sale }) => {
  await sale.open('get-quote', await sale.quote('proposer'));
  // First shows that the unchanged quote gets a price without an income, so that the later message
  // must be due to the new occupation.
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
  await press(page, 'Back');
  await fill(page, { Self: { Occupation: 'Driver' } });
  await press(page, 'See prices');
  await expect(message(page)).toContainText('Yearly income');
  await fill(page, { 'Yearly income in rupees': '600000' });
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
});

test('saved quotes continue where they stopped', async ({ page, sale }) => {
  for (const [state, heading] of [
    ['quoted', 'Choose the covers'],
    ['insured', 'Who is buying?'],
    ['proposer', 'Check and pay'],
  ] as const) {
    // Each round prepares a quote of its own and opens the list with that quote's login, so the
    // rounds don't depend on each other.
    const { auth, quoteId } = await sale.quote(state);
    await sale.open('search-pending-quotes', { auth });
    await expect(results(page).first()).not.toContainText('Customer');
    await press(page, `Open quote ${quoteId}`);
    await expect(page.getByRole('heading', { name: heading })).toBeVisible();
  }
});

test.describe('the individual plan', () => {
  // Replaces the product set at the top, for the tests in this block only.
  test.use({ product: INDIVIDUAL_PA });

  test("a bank sells the plan entirely on the plan's own screens", async ({ page, sale }) => {
    await signIn(page, 'rozuvu');
    await openTile(page, 'Personal accident Individual plan');
    await press(page, 'Start a quote');
    await fill(page, {
      Self: { 'Date of birth': '14/03/1978', ...WORKS },
      'Gender of the proposer': 'Male',
      'Yearly income in rupees': '600000',
    });
    await press(page, 'See prices');
    await fill(page, { 'Renew the policy automatically each year?': 'No' });
    await press(page, 'Continue');
    // The names run together because the message holds them as separate entries and the text is
    // compared without a space between them.
    await expect(message(page)).toContainText("Manager's nameManager's location");
    await fill(page, { "Manager's name": 'Sunil Patwardhan', "Manager's location": 'Pune' });
    await press(page, 'Continue');

    await nameInsured(page, 0, 'Arvind');
    await press(page, 'Continue');
    await fill(page, { ...CONTACT, PAN: 'ABCPM4321K', Address: { ...ADDRESS, City: 'Pune' } });
    await press(page, 'Continue');

    await expect(page).toHaveURL(/Individual-Pa\/coverage-ready/);
    await expect(bar(page)).toContainText('2 years, taxes included');
    // Raises the sum after the proposal is complete. The app must ask for the proof of income that
    // the earlier sum didn't need, and still return to the summary.
    await press(page, 'Change: Cover');
    await press(page, 'Change: Sum insured');
    await fill(page, { 'Sum in rupees': '3000000' });
    await press(page, 'See prices');
    await press(page, 'Continue');
    await attach(page, 'Income tax return');
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    await expect(page.getByText('Cheque or receipt')).toBeHidden();
    await declare(page);
    await press(page, 'Ask for consent');
    await expect(page.getByRole('banner')).toContainText('Personal accident');
    await enterCode(page);
    // After the code the user has to land on the plan's own summary and not on that of the family
    // product, whose screens are similar.
    await expect(page).toHaveURL(/Individual-Pa\/coverage-ready/);
    await pay(page);
    await expect(page.getByText('Arvind is covered')).toBeVisible();
    await expect(page).toHaveURL(/Individual-Pa\/thank-you/);

    const [first, ...later] = await sale.sent('calculatePremium');
    expect(first).toMatchObject({
      campaignCode: 'C081',
      product: { productName: 'Individual Personal Accident', periodOfInsurance: '2' },
      bankinfo: { bankDetails: [{ propertyName: 'RM Name' }, { propertyName: 'RM Location' }] },
    });
    // The set reduces the later requests to their different periods. It must contain just '2', so
    // a single request with another period, or no later request at all, would fail.
    expect(new Set(later.map(({ product }) => product.periodOfInsurance))).toEqual(new Set(['2']));
  });

  test('a proof of income is not asked for again if the saved quote lacks the file', async ({
    page,
    sale,
  }) => {
    const sum = { productName: 'Individual Personal Accident', sumInsured: 3000000 };
    // This first quote only supplies the insured people; the one that is opened is prepared
    // further down with the changes.
    const { record } = await sale.quote('proposer');
    const proof = { incomeProofFileName: 'return.pdf', disableUploadSubmit: true };
    // The saved data knows the name of the file and that it was uploaded, but doesn't hold the
    // file itself.
    const insuredDetails = (record['insuredDetails'] as object[]).map((one) => ({
      ...one,
      ...proof,
      deathCoverLimit: 3000000,
    }));
    const changes = { product: sum, insuredDetails };
    const quote = await sale.quote('proposer', { changes, loginId: 'rozuvu' });
    await sale.reopen(quote);
    await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
    await press(page, 'Change: People');
    await page.getByRole('button', { name: 'Arvind Mehta' }).click();
    // The name alone must count as proof, so Continue has to work without attaching the file
    // again.
    await expect(page.getByRole('group', { name: 'Income proof: return.pdf' })).toBeVisible();
    await press(page, 'Continue');
    await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  });

  test('offers no offline payment, because the bank takes none', async ({ page, sale }) => {
    const changes = { product: { productName: 'Individual Personal Accident' } };
    const quote = await sale.quote('proposer', { changes, loginId: 'rozuvu' });
    await sale.open('coverage-ready', quote);
    await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    // The number is checked as well as the two names, so that a third way to pay can't appear
    // unnoticed.
    await expect(page.getByRole('radio')).toHaveCount(2);
    await expect(page.getByRole('radio', { name: 'Pay online now' })).toBeVisible();
    await expect(page.getByRole('radio', { name: 'Send a payment link' })).toBeVisible();
  });
});

/*
 * Sells Brevola policies in the browser, from the first form through plans, insured people and
 * proposer to the summary and the payment. Many tests skip the early screens: `sale.quote`
 * prepares a quote at a given stage, and `sale.open` or `sale.reopen` brings it to a screen. The
 * checks read the page as well as the requests that `sale.sent` returns for a service, often just
 * the last one. Where a customer follows a link, the session storage is cleared first, so that the
 * agent's session can't supply what the link has to bring.
 */
import { BREVOLA } from './products';
import { Entries, fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ARVIND, CONTACT } from './support/people';
import { agree, bar, CHEQUE, enterProposer } from './support/sale';
import { inDays, message, pay, payOffline, share } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: BREVOLA });
/**
 * Nested under a person's name, the entry reaches that person's field, although everybody has one
 * with the same label.
 */
const born = (dateOfBirth: string) => ({ 'Date of birth': dateOfBirth });

test('an agent insures five people, each with a plan of their own', async ({ page, sale }) => {
  await signIn(page);
  await openTile(page, 'Brevola Cash for days in hospital');
  await fill(page, { Spouse: true });
  // Each press adds one son, and the form names them “Son” and “Son 2”.
  await press(page, 'One more: Sons');
  await press(page, 'One more: Sons');
  await press(page, 'Add another relative');
  await fill(page, { 'Mother in law': true });
  await press(page, 'Add 1 person');
  await fill(page, {
    Self: born('14/03/1978'),
    Spouse: born('02/11/1981'),
    'Mother in law': born('11/05/1954'),
    Son: born('21/06/2008'),
    'Son 2': born('21/06/2012'),
    City: 'Pune',
    ...CONTACT,
  });
  await expectAccessible(page);
  await press(page, 'See prices');

  // The daily amount and the accident cover are chosen for each person, the term once for all. So
  // the request at the end has a `dailyBenefit` of 1000 and no accident cover for the spouse, but
  // a single `periodOfInsurance` of 2.
  await fill(page, {
    Self: { Gold: true, 'Accident cover': true },
    Spouse: { '₹1,000': true },
    '2 years': true,
  });
  await expect(bar(page)).toContainText('2 years, taxes included');
  await expect(section(page, 'Self')).toContainText('₹15 lakh');
  await expectAccessible(page);
  // The price is kept as text, because the same amount has to be in the bar after the insured
  // people and again after the proposer have been entered.
  const price = await bar(page).getByText('₹').first().textContent();
  await press(page, 'Continue');

  // Arvind gets “Other” with a text of his own below, so the listed occupation from `ARVIND` is
  // used for his wife.
  const { Occupation } = ARVIND;
  await fill(page, { 'First name': 'Arvind', 'Last name': 'Mehta', Gender: 'Male' });
  await fill(page, { Occupation: 'Other', 'Which occupation?': 'Pilot' });
  const others: Entries[] = [
    { 'First name': 'Sunita', Occupation },
    { 'First name': 'Lata', 'Last name': 'Joshi', Occupation: 'Retired' },
    { 'First name': 'Rohan', Occupation: 'Student' }, // an adult, so that the occupation is needed
    { 'First name': 'Nikhil' },
  ];
  for (const [at, person] of others.entries()) {
    await press(page, 'Continue');
    // Block 0 is Arvind's, who is already filled in. Sunita, at index 0 of `others`, therefore
    // goes into block 1, and Nikhil, at index 3, into block 4.
    await fill(page.locator('[data-of]').nth(at + 1), person);
  }
  await expectAccessible(page);
  await press(page, 'Continue');

  await expect(bar(page)).toContainText(price!);
  await expect(page.getByRole('textbox', { name: 'Date of birth' }).first()).toBeDisabled();
  await enterProposer(page);

  await expect(bar(page)).toContainText(price!);
  await expect(section(page, 'Plans')).toContainText(
    'Gold, ₹500 a day in hospital, accident cover ₹15 lakh',
  );
  await expect(section(page, 'People')).toContainText('14/03/1978, male, pilot');
  await expectAccessible(page);
  await agree(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
  // The people are sent in the order Self, spouse, mother-in-law, Son, Son 2, so `slice(3)` leaves
  // the sons. Nobody's gender had been entered when the first price was asked for; theirs has to
  // follow from the relationship.
  const [first] = await sale.sent('calculatePremium');
  expect(first.insuredDetails.slice(3)).toMatchObject([{ gender: 'Male' }, { gender: 'Male' }]);
  const last = (await sale.sent('saveProposer')).at(-1);
  // Both sons count as `noOfChilds`, even the one who is old enough to need an occupation, which
  // leaves three adults. The accident cover is sent twice, as a number and as text with Indian
  // grouping. `toMatchObject` compares the length of arrays, so each `{}` is a person who must be
  // there but whose values don't matter.
  expect(last).toMatchObject({
    ...{ noOfPersons: 5, noOfAdults: 3, noOfChilds: 2, planType: 'Gold', periodOfInsurance: 2 },
    proposerDetails: { occupation: 'Other', otherDescP: 'Pilot' },
    insuredDetails: [
      { personalAccidentSumInsured: 1500000, paSumInsured: '15,00,000', otherDescP: 'Pilot' },
      { personalAccidentSumInsured: 0, dailyBenefit: 1000 },
      ...[{}, { insuredRelationshipWithProposer: 'Son' }, {}],
    ],
  });
});

test("Ruvivo's staff enter the sales person and record a direct debit", async ({ page, sale }) => {
  await sale.open('summary', await sale.quote('proposer', { loginId: 'ruvivo' }));
  // The code is typed key by key, as a person would do it, and in lower case; the sales person is
  // still found as SF30114.
  await page.getByLabel('Name or employee code').pressSequentially('sf30114');
  await page.keyboard.press('Enter'); // saves the sales person and stays on the summary
  await expect(page.getByRole('status').getByText('Meena Rao (SF30114)')).toBeVisible();
  // No list of suggestions may stay open over the summary once the person has been chosen.
  await expect(page.getByRole('listbox')).toHaveCount(0);
  await fill(page, { 'Pay at the bank Receipts': true });
  await agree(page);
  await payOffline(page);
  await fill(page, { 'Direct debit': true });
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  expect(await sale.sent('RUVIVOPaymentService')).toMatchObject([
    { paymentType: 'DirectDebitFromRUVIVO' },
  ]);
  expect((await sale.sent('gProposalService')).at(-1)).toMatchObject({ ruvivoPayment: 'Yes' });
});

test("Ruvivo's staff can pay with only one receipt", async ({ page, sale }) => {
  await sale.open('offlinepayments', await sale.quote('consented', { loginId: 'ruvivo' }));
  await fill(page, { Receipts: true, RC2604110: true });
  // Unlike `check()`, a plain click doesn't demand that the box ends up ticked. The second receipt
  // brings up the message, and the payment below still goes through.
  await page.getByRole('checkbox', { name: 'RC2604127' }).click();
  await expect(page.getByText('please select only 1 receipts')).toBeVisible();
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
});

test("the call centre can't use another customer's PAN, and records a cheque", async ({
  page,
  sale,
}) => {
  const { auth, record } = await sale.quote('insured', { loginId: 'callcentre' });
  const globals = { enableCallcenterProducts: true };
  await sale.open('proposerdetails', { auth, record }, { globals });
  // `enterProposer` also leaves the form, so the PAN is rejected within this call. After the
  // correction the test has to press “Continue” itself.
  await enterProposer(page, { PAN: 'ZZCPM4321K' });
  await expect(page.getByText('Another customer has this PAN')).toBeVisible();
  // The rejected PAN stays in its field, where it can be corrected.
  await expect(page.getByLabel('PAN (optional)')).toHaveValue('ZZCPM4321K');
  await fill(page, { 'PAN (optional)': 'ABCPM4321K' });
  await press(page, 'Continue');
  await fill(page, { 'Cheque or receipt Enter': true });
  await agree(page);
  await payOffline(page);
  await fill(page, { Cheque: true, ...CHEQUE });
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'is covered' })).toBeVisible();
  expect(await sale.sent('RUVIVOPaymentService')).toMatchObject([{ paymentType: 'Cheque' }]);
});

test('saved quotes open at the next missing step, and a cheque must match the premium exactly', async ({
  page,
  sale,
}) => {
  for (const [state, screen] of [
    ['quoted', 'insureddetails'],
    ['insured', 'proposerdetails'],
    ['proposer', 'summary'],
  ] as const) {
    // A priced quote still lacks the people's details, one with the people lacks the proposer, and
    // one with the proposer is ready for the summary. In each state the record in the browser must
    // also contain the spouse's own choices again.
    await sale.reopen(await sale.quote(state));
    await expect(page).toHaveURL(sale.at(screen));
    const spouse = { planType: 'Gold', dailyBenefit: 1000, isPersonalAccidentOptd: 'Yes' };
    expect(await sale.record()).toMatchObject({
      insuredDetails: [{}, spouse, {}],
      proposerDetails: { mobileNumber: '9822014321' }, // from the list of quotes
    });
  }
  // The last state of the loop, 'proposer', is still open here, so the payment goes on from its
  // summary.
  await expect(section(page, 'Agent')).toContainText('VM318204');
  await fill(page, { 'Cheque or receipt Enter': true });
  await agree(page);
  await payOffline(page);
  await fill(page, { Cheque: true, ...CHEQUE });
  const amount = page.getByLabel('Amount, ₹');
  const whole = await amount.inputValue();
  // One rupee too little and one too much are both refused. With 12000 in the field, the loop
  // would try 11999.00 and 12001.00.
  for (const off of [-1, 1]) {
    await amount.fill((Number(whole) + off).toFixed(2));
    await press(page, 'Record payment');
    await expect(message(page).first()).toHaveText('Total amount not matching');
  }
  await amount.fill(whole);
  await press(page, 'Record payment');
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
  // The two refused attempts must not have changed the status, so there is one request and not
  // three.
  expect(await sale.sent('/api/backend/devazu/Services/Admin/Devazu/StatusChange')).toHaveLength(1);
});

test('a saved quote without a proposer can be completed or priced again', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('quoted');
  await sale.reopen(quote);
  await expect(page.locator('[data-of]').first()).toBeVisible(); // the previous page also has a “Back” button
  await press(page, 'Back');
  await fill(page, { City: 'Kochi', ...CONTACT });
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the plans' })).toBeVisible();

  // Reopening starts from the saved quote once more, this time to complete it instead of going
  // back to the first form.
  await sale.reopen(quote);
  for (const [at, name] of ['Arvind', 'Sunita', 'Isha'].entries()) {
    // `at` is 0 for Arvind, so he alone gets a new date of birth; for the other two, the empty
    // object adds nothing to the name.
    const corrected = at ? {} : born('14/03/1958');
    await fill(page.locator('[data-of]').nth(at), { 'First name': name, ...corrected });
    await press(page, 'Continue');
  }
  await enterProposer(page, { City: 'Pune', ...CONTACT });
  // The corrected date of birth and the city lead to a new calculation after the proposer's form,
  // and the seller is told about the new price before anybody agrees to it.
  await expect(page.getByText(/^The price has changed/)).toBeVisible();
  expect((await sale.sent('calculatePremium')).at(-1)).toMatchObject({
    insuredDetails: [{ firstName: 'Arvind', dateOfBirth: '14/03/1958' }, {}, {}],
    proposerDetails: { city: 'Pune' },
  });
  await agree(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
});

test("mailing a quote to somebody else keeps the proposer's contact details", async ({
  page,
  sale,
}) => {
  await sale.open('calculatepremium', await sale.quote('quoted'));
  // This is a function because the record is read again after mailing, to be compared with the
  // `buyer` from before.
  const proposer = async () => (await sale.record()) as { proposerDetails: object };
  const { proposerDetails: buyer } = await proposer();
  await share(page, 'Send by e-mail');
  const dialog = page.getByRole('dialog');
  await expect(dialog.getByRole('textbox')).toHaveCount(2); // name and e-mail address, but no mobile number
  await fill(page, { "Customer's name": 'Sunita Rao', 'E-mail': 'sunita@example.com' });
  await press(dialog, 'Send the quote');
  await expect(page.getByText('Quote sent to s')).toBeVisible();
  // Mailing prices the quote once more. This request has the recipient's address on top of the
  // buyer's details, while the record in the browser must stay as it was.
  const [priced] = (await sale.sent('calculatePremium')).slice(-1);
  expect(priced.proposerDetails).toMatchObject({ ...buyer, emailId: 'sunita@example.com' });
  expect(await proposer()).toMatchObject({ proposerDetails: buyer });
  // `toMatchObject` ignores additional properties, so the line above would pass even if the
  // recipient's address had been left in the record.
  expect((await proposer()).proposerDetails).not.toHaveProperty('emailId');
});

test('a customer completes a quote with the link sent from the price screen', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('quoted');
  await sale.open('calculatepremium', quote);
  await share(page, 'Let the customer continue');
  await fill(page, { "Customer's name": 'Arvind' });
  await press(page.getByRole('dialog'), 'Send the link');
  await expect(page).toHaveURL(/thank-you\?status=preQuoteSendLinkToCustomer/);
  // Once the link is sent, the agent can still look at the plans but no longer change them.
  await page.goto(sale.at('calculatepremium'));
  await expect(page.getByRole('radio', { name: 'Platinum' }).first()).toBeDisabled();

  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quote.quoteId));
  await press(page, 'Complete the details');
  for (const [at, name] of ['Arvind', 'Sunita', 'Isha'].entries()) {
    await fill(page.locator('[data-of]').nth(at), { 'First name': name });
    await press(page, 'Continue');
  }
  await enterProposer(page, {});
  await agree(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
});

test('after a link was sent, a son can still join with accident cover', async ({ page, sale }) => {
  await sale.open('summary', await sale.quote('link sent'));
  await press(page, 'Add or remove: People');
  await expect(page.getByText('Plan and term can no longer be changed')).toBeVisible();
  await press(page, 'One more: Sons');
  await fill(page, { Son: { 'Date of birth': '21/06/2012' } });
  await press(page, 'See prices');
  const son = page.locator('[data-of]').last();
  // The plan is fixed for newcomers too, but the accident cover is still the son's own choice. The
  // last price request has to show that it was taken over.
  await expect(son.getByRole('radio', { name: 'Gold' })).toBeDisabled();
  await fill(son, { 'Accident cover': true });
  await press(page, 'Continue');
  await expect(page).toHaveURL(/insureddetails/);
  const { insuredDetails } = (await sale.sent('calculatePremium')).at(-1);
  expect(insuredDetails.at(-1)).toMatchObject({
    insuredRelationshipWithProposer: 'Son',
    isPersonalAccidentOptd: 'Yes',
  });
});

test('a customer agrees and pays by link', async ({ page, sale }) => {
  const quote = await sale.quote('proposer');
  await sale.open('summary', quote);
  await fill(page, { 'Send a payment link': true });
  await press(page, 'Send the link');
  await expect(page).toHaveURL(/status=sendLinktoCustomer/);
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quote.quoteId));
  await agree(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
});

test('a customer agrees by link, and the agent records the payment', async ({ page, sale }) => {
  const quote = await sale.quote('proposer');
  await sale.open('summary', quote);
  await fill(page, { 'Cheque or receipt, agree by link': true });
  await press(page, 'Send the link');
  await expect(page).toHaveURL(/status=preofflinepayment/);
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quote.quoteId));
  await agree(page);
  await expect(page.getByText('Thank you for your consent')).toBeVisible();
  // The storage is cleared a second time, because now the customer's session has to end before the
  // agent returns.
  await page.evaluate(() => sessionStorage.clear());
  await sale.open('summary', quote);
  // The agent goes straight to the payment without agreeing again, so the consent given through
  // the link has to count.
  await press(page, 'Pay offline');
  await expect(page.getByRole('heading', { name: 'How will the premium be paid?' })).toBeVisible();
});

test('a proposer who is not insured can enter an occupation that is not in the list', async ({
  page,
  sale,
}) => {
  const { auth, record } = await sale.quote('insured');
  const { insuredDetails } = record as {
    insuredDetails: { insuredRelationshipWithProposer: string }[];
  };
  // Without Self among the insured people, the proposer is somebody whose occupation has not been
  // asked for yet.
  const others = insuredDetails.filter((one) => one.insuredRelationshipWithProposer !== 'Self');
  await sale.open('proposerdetails', { auth, record: { ...record, insuredDetails: others } });
  await fill(page, { Proposer: { ...ARVIND, 'Last name': 'Mehta', Occupation: 'Other' } });
  // “Other” alone is not enough: the form stays open until the occupation is written out.
  await press(page, 'Continue');
  await expect(page.getByText('Enter the occupation').first()).toBeVisible();
  await fill(page, { 'Which occupation?': 'Pilot' });
  await enterProposer(page);
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  const [saved] = (await sale.sent('saveProposer')).slice(-1);
  expect(saved.proposerDetails).toMatchObject({ occupation: 'Other', otherDescP: 'Pilot' });
  await press(page, 'Change: Proposer');
  // The written occupation has to come back into its own field when the form is opened from the
  // summary.
  await expect(page.getByRole('textbox', { name: 'Which occupation?' })).toHaveValue('Pilot');
});

test('brothers entered in the older form stay when the newer form opens', async ({
  page,
  sale,
}) => {
  const { auth } = await sale.quote('quoted');
  await sale.open('getquote', { auth });
  // Nobody has been chosen yet, so the first attempt only brings up the request to do so.
  await press(page, 'See prices');
  await expect(page.getByText('Choose who should be covered')).toBeVisible();
  await press(page, 'Add another relative');
  await fill(page, { Brother: true });
  await press(page, 'Add 1 person');
  await press(page, 'One more: Brothers');
  // 3000 days are a little over eight years, so the second brother is a child, whatever day the
  // test runs on.
  await fill(page, { Brother: born('14/03/1978'), 'Brother 2': born(inDays(-3000)) });
  await fill(page, { City: 'Pune', ...CONTACT });
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the plans' })).toBeVisible();
  // The address differs from the one above only in its capital Q, so the two spellings must not be
  // made the same: here the newer form is expected.
  await page.goto(sale.at('getQuote'));
  // Ticking Self and entering his date need two calls, because one object can't have the key
  // `Self` twice.
  await fill(page, { Self: true });
  await fill(page, { Self: born('14/03/1985') });
  await press(page, 'See prices');
  await expect(section(page, 'Brother 2')).toBeVisible();
});

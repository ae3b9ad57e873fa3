/*
 * Follows a family health policy on its less direct ways: quotes resumed from the list, links to
 * customers, changes after consent, payment by cheque or receipt, and requests that fail. A test
 * takes a quote in a given state from `sale.quote`, enters through `sale.open`, `sale.reopen` or a
 * customer's link, and then works through the forms. Altered replies and failures are set up
 * before the request they concern. Many checks read the requests back with `sale.sent`, because a
 * value lost while saving might not show on the screen.
 */
import type { Page } from '@playwright/test';
import { QUESTIONS } from '../src/environments/insurer/health';
import { KINFOLD } from './products';
import { attach, fill, press, section } from './support/entries';
import { expectAccessible } from './support/page';
import { ADDRESS, CONTACT } from './support/people';
import {
  agree,
  bar,
  CHEQUE,
  enterProposer,
  inDays,
  message,
  pay,
  payOffline,
  share,
} from './support/sale';
import { expect, test } from './support/test';

test.use({ product: KINFOLD });

/**
 * Returns the promise of the assertion, so callers have to await it or a failure would go
 * unnoticed.
 */
const isPaid = (page: Page) =>
  expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
const MEASURES = { 'Height, feet': '5', Inches: '4', 'Weight, kg': '61' };
const MOVING = 'Is the family switching from another insurer?';
/**
 * The expiry date is counted from the current day, so the earlier policy is still running whenever
 * the tests run.
 */
const BROUGHT = [
  { insurerName: 'Sagar Assurance', expiryDate: inDays(7), portingReason: ['Better cover'] },
];

/** Removes the customer's contact details from the list of quotes, as some replies lack them. */
const listWithoutContact = (page: Page) =>
  page.route('**/getAgentPendingQuotes', async (route) => {
    // The real reply is fetched and then altered, so the rest of the list stays as the server sent
    // it.
    const reply = await route.fetch();
    const isKept = (name: string) => !/^proposer(MobileNo|EmailId)$/.test(name);
    // A replacer that returns undefined makes `JSON.stringify` leave the property out, at whatever
    // depth it occurs. `proposerMobileNo` and `proposerEmailId` go, while a name such as
    // `proposerName` would stay.
    const body = JSON.stringify(await reply.json(), (name, told) =>
      isKept(name) ? told : undefined,
    );
    // Passing the fetched reply keeps its status and headers, and only the body is replaced.
    await route.fulfill({ response: reply, body });
  });

test('saved quotes continue where they were left', async ({ sale }) => {
  // Each key is the state in which a quote was saved, and its value is the heading of the screen
  // on which it has to continue.
  await sale.goesOn({
    quoted: 'Who are the insured people?',
    insured: 'Health questions',
    illness: 'Tell us more about the illnesses',
    proposer: 'Check and pay',
  });
});

test('asks for contact details first if the list of quotes lacks them', async ({ page, sale }) => {
  await listWithoutContact(page);
  // A row names the state and then the headings that follow, one for each `Continue`. For `quoted`
  // the round ends once the contact details are filled in, while `insured` goes on for two more
  // screens.
  for (const [state, ...headings] of [
    ['quoted'],
    ['insured', 'Health questions', 'Who is buying?'],
    ['illness', 'Health questions', 'Tell us more about the illnesses'],
  ] as const) {
    const quote = await sale.quote(state);
    await sale.reopen(quote);
    // Whatever the state, the quote has to open on the screen with the contact fields and not
    // where it was left.
    await expect(page.getByRole('heading', { name: 'Who are the insured people?' })).toBeVisible();
    expect(await sale.record()).toMatchObject({ quoteId: quote.quoteId });
    // Without the contact details this press must not leave the screen, but has to name what is
    // missing.
    await press(page, 'Continue');
    await expect(message(page)).toContainText('Contact: mobile number');
    await fill(page, CONTACT);
    for (const name of headings) {
      await press(page, 'Continue');
      await expect(page.getByRole('heading', { name })).toBeVisible();
    }
  }
});

test('the first form of a saved quote can also take the missing contact details', async ({
  page,
  sale,
}) => {
  await listWithoutContact(page);
  await sale.reopen(await sale.quote('insured'));
  await expect(page.getByRole('heading', { name: 'Who are the insured people?' })).toBeVisible();
  // Goes back from the people to the first form, which has the contact fields as well.
  await press(page, 'Back');
  await fill(page, CONTACT);
  await press(page, 'See prices');
  // The first press leaves the prices and the second leaves the people. The second succeeds only
  // if the contact details from the first form have been carried over.
  await press(page, 'Continue');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Health questions' })).toBeVisible();
});

test('previous insurer and wellness cover are kept by the next save', async ({ page, sale }) => {
  const changes = { existingInsurerData: BROUGHT };
  const quote = await sale.quote('insured', { changes });
  const { auth, record } = quote;
  const [self, ...others] = record['insuredDetails'] as { insuredInformation: object }[];
  // Writes into the object that `record` already holds, so `quote`, which is reopened further
  // down, carries the wellness cover too.
  Object.assign(self.insuredInformation, {
    visiblehealthCover: true,
    healthAndWellnessCover: true,
    isHealthNWellnessBenefitCoverageSelected: 'Yes',
  });
  await sale.open('kinfold-premium', {
    auth,
    record: { ...record, insuredDetails: [self, ...others] },
  });
  await fill(page, { '2 years': true });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who are the insured people?' })).toBeVisible();
  // `changes` serves as input and as expectation: the previous insurer has to be sent on exactly
  // as it was saved.
  expect((await sale.sent('ProceedPremium')).at(-1)).toMatchObject(changes);
  // The contact details are removed only from here on, so that reopening starts at the people and
  // both screens are saved again.
  await listWithoutContact(page);
  await sale.reopen(quote);
  await expect(page.getByRole('heading', { name: 'Who are the insured people?' })).toBeVisible();
  await fill(page, CONTACT);
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Health questions' })).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  // The last save comes from the health questions, after the one from the people.
  const saved = (await sale.sent('SaveInsuredDetails')).at(-1);
  expect(saved).not.toHaveProperty('existingInsurerData'); // only the back end knows each person's previous insurer
  // The term chosen before reopening and the wellness cover must both have survived, the latter
  // for the whole product and, as checked below, for the first person.
  expect(saved).toMatchObject({
    product: { periodOfInsurance: '2', isHealthNWellnessBenefitCoverageSelected: 'Yes' },
  });
  expect(saved.insurerDetails[0]).toMatchObject({ healthAndWellnessCover: true });
  expect(saved.process).toBeUndefined();
});

test('keeps the previous insurer when a link is sent from the list', async ({ page, sale }) => {
  const changes = { existingInsurerData: BROUGHT };
  const { auth, quoteId } = await sale.quote('proposer', { changes });
  await sale.open('search-pending-quotes', { auth });
  // The link is sent straight from the list, so the proposal is reached without the quote having
  // been opened there first.
  await press(page, `Send link for quote ${quoteId}`);
  await press(page, 'Send the link');
  await press(page, 'Back to the proposal');
  await press(page, 'Change: People');
  await press(page, 'Continue');
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
  const saved = (await sale.sent('SaveInsuredDetails')).at(-1);
  expect(saved).not.toHaveProperty('existingInsurerData'); // an empty list would overwrite the saved one
});

test('a customer completes a quote with the link sent from the price screen', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('quoted');
  await sale.open('kinfold-premium', quote);
  await fill(page, { '2 years': true });
  await share(page, 'Let the customer continue');
  await press(page.getByRole('dialog'), 'Send the link');
  await expect(page).toHaveURL(/thank-you\?status=preQuoteSendLinkToCustomer/);
  // Remembers the premium of the proposal sent with the link. It is compared with the last
  // proposal at the end, as the customer must pay the price that was offered.
  const premium = (await sale.sent('GProposal'))[0].premium;
  expect((await sale.sent('ProceedPremium')).at(-1).sendLinkToCustomer).toBe('Yes');

  // Once the link is out, cover and sum insured are locked, but the number of payments a year can
  // still be chosen.
  await page.goto(sale.at('kinfold-premium'));
  await expect(page.getByText('Plan and term can no longer be changed')).toBeVisible();
  await expect(page.getByRole('switch', { name: /^Consumable items/ })).toBeDisabled();
  await expect(page.getByRole('slider')).toBeDisabled();
  // The order matters: ending with 1 restores the single payment, on which the later checks of the
  // bar and the premium rely.
  for (const payments of ['4', '1']) {
    await section(page, 'Payments a year').getByLabel(payments, { exact: true }).check();
    await expect(bar(page)).toContainText(payments === '1' ? '2 years' : '1 of 4 payments a year');
  }
  await press(page, 'Continue');
  await expect(page).toHaveURL(sale.at('insured-details'));

  // Emptying the storage puts the customer in the place of someone whose browser knows nothing of
  // the seller's session.
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quote.quoteId));
  await press(page, 'Complete the details');
  await expectAccessible(page);
  await fill(page, CONTACT);
  // The people are completed one after the other, and `Continue` leads to the next person or,
  // after the last, to the health questions. The child gets no occupation.
  for (const name of ['Arvind', 'Sunita', 'Isha']) {
    const person = page.locator(`[data-of="${name}"]`);
    if (name !== 'Isha') await fill(person, { Occupation: 'Teacher' });
    await fill(person, MEASURES);
    await press(page, 'Continue');
  }
  await expect(page.getByRole('heading', { name: 'Health questions' })).toBeVisible();
  await press(page, 'Continue');
  await expectAccessible(page);
  await enterProposer(page);
  await expect(bar(page)).toContainText('2 years, taxes included');
  await agree(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
  // If locking the plan failed somewhere along the way, a different premium would show up here.
  expect((await sale.sent('GProposal')).at(-1).premium).toBe(premium);
  const saves = await sale.sent('SaveProposerDetails');
  // Two saves are expected and both are plain ones. A new price would have added a save with
  // another `process`, as in the test with an address in another state.
  expect(saves.map(({ process }) => process)).toEqual(Array(2).fill('SaveProposerDetails'));
});

test('a date of birth can be corrected and a son added after the customer has agreed', async ({
  page,
  sale,
}) => {
  await sale.open('policy-summary', await sale.quote('consented'));
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeVisible();
  // Consent does not freeze the people: they can still be corrected and added, while sum insured,
  // plan and term stay as agreed.
  await press(page, 'Add or remove: People');
  await expect(page.getByText('The sum insured can no longer be changed')).toBeVisible();
  await expect(page.getByRole('combobox', { name: 'Sum insured' })).toBeDisabled();
  await fill(page, { Daughter: { 'Date of birth': '05/09/2016' } });
  await press(page, 'One more: Sons');
  await fill(page, { Son: { 'First name': 'Rohan', 'Date of birth': '21/06/2012' } });
  await press(page, 'See prices');
  await expect(page.getByText('Plan and term can no longer be changed')).toBeVisible();
  await press(page, 'Continue');
  // Only the new son lacks measures. Those of the others have to be kept, or the next press would
  // not get past this screen.
  await fill(page.locator('[data-of="Rohan"]'), MEASURES);
  await press(page, 'Continue');
  await press(page, 'Continue');
  // The search is limited to the dialog, because the screen behind it has a button with the same
  // name.
  await press(page.getByRole('dialog'), 'Continue');
  await expect(page.getByText('Rohan Mehta, 21/06/2012')).toBeVisible();
  await expect(page.getByText('Isha Mehta, 05/09/2016')).toBeVisible();
  // The people have changed since the first consent, so the customer has to agree again before
  // paying.
  await agree(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
});

test('an expired link shows a message, but the seller can still open the quote', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('link expired');
  await page.goto(sale.linkTo(quote.quoteId));
  await expect(message(page)).toContainText('This link has expired');
  // The expiry binds the customer's link only. The seller reaches the same quote through the list.
  await sale.reopen(quote);
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
});

test('a family switches from another insurer, pays four times a year and has no PAN', async ({
  page,
  sale,
}) => {
  // `IN_DELHI` is declared further down. That works because the body of a test runs only after the
  // whole module has been loaded.
  await sale.open('kinfold-premium', await sale.quote('medical', { changes: IN_DELHI }));
  await section(page, 'Payments a year').getByLabel('4', { exact: true }).check();
  await expect(bar(page)).toContainText('1 of 4 payments a year');
  await fill(page, { [MOVING]: 'Yes' });
  // A family that switches must name its previous insurer before it can go on, so this press is
  // refused.
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Previous insurer');
  await share(page, 'Send by e-mail'); // possible without the previous insurer
  // This name belongs to the e-mail alone and differs from the proposer's on purpose, which the
  // check of the price requests below makes use of.
  await fill(page, { "Customer's name": 'Asha Rao' });
  await press(page.getByRole('dialog'), 'Send the quote');
  await expect(page.getByText('Quote sent to')).toBeVisible();
  await page.getByRole('combobox', { name: 'Previous insurer' }).click();
  await page.getByRole('option').first().click();
  await press(page, 'Continue');
  await press(page, 'Continue');
  await press(page, 'Continue');
  // The last two requests are the one for the e-mail, with the name of its recipient, and the one
  // from `Continue`, with the proposer's name again. If the first name stuck, the quote would be
  // saved for the wrong person.
  const priced = (await sale.sent('ProceedPremium')).map(({ proposer }) => proposer.name);
  expect(priced.slice(-2)).toEqual(['Asha Rao', 'Arvind Mehta']);
  // Form 60 is entered in place of a PAN, and its signed copy has to be attached.
  await fill(page, { Address: { ...ADDRESS, 'PIN code': '110001' }, 'Form 60': true });
  await attach(page, 'Signed Form 60');
  await press(page, 'Sunita, spouse');
  await press(page, 'Continue');
  await expect(page.getByText('4 a year, ')).toBeVisible();

  // The proof of address is still missing at this point. It has to be uploaded before the customer
  // agrees and the payment is recorded.
  await expect(message(page)).toContainText('Please upload the Address Proof');
  await press(page, 'Add the documents');
  await attach(page, 'Address proof');
  await agree(page);
  await fill(page, { 'Cheque or receipt Enter': true });
  await payOffline(page);
  await fill(page, { Receipts: true, RC2604110: true });
  await press(page, 'Record payment');
  await isPaid(page);
});

/**
 * The city is changed in the product and in the contact details together, so that both fit the PIN
 * code 110001 entered in the test.
 */
const IN_DELHI = {
  product: { city: 'New Delhi' },
  contactDetails: { city: 'New Delhi', state: 'Delhi' },
};

// The same shortfall is judged by the number of payments: accepted for a single payment, rejected
// for four a year.
for (const [payments, isEnough] of [
  [1, true],
  [4, false],
] as const) {
  test(`with ${payments} payments a year, a receipt 80 rupees short is ${isEnough ? 'enough' : 'rejected'}`, async ({
    page,
    sale,
  }) => {
    const changes = { product: { installmentTerm: payments } };
    const quote = await sale.quote('submitted', { changes });
    await sale.open('offlinepayments', quote);
    await fill(page, { Receipts: true, RC2604110: true });
    const amount = page.getByRole('listitem').filter({ hasText: 'RC2604110' }).getByLabel('Amount');
    // Lowers the suggested amount by 80 and rounds it to whole rupees, so 5000 would become 4920.
    // Reading the field first keeps the test independent of the actual premium.
    await amount.fill(String(Math.round(Number(await amount.inputValue()) - 80)));
    await press(page, 'Record payment');
    if (isEnough) await isPaid(page);
    else await expect(message(page).first()).toHaveText('Total amount not matching');
  });
}

test('a cheque counts before the saved quote shows it, and a signed form replaces the code', async ({
  page,
  sale,
}) => {
  // Imitates a server that lags behind: throughout the test the saved quote claims that nothing
  // was paid offline, even after the payment has been recorded.
  await page.route('**/RetreiveQuoteDeatils', async (route) => {
    const saved = await (await route.fetch()).json();
    await route.fulfill({ json: { ...saved, quoteStatus: 'Q', isOfflinePaymentDone: 'No' } });
  });
  await sale.open('policy-summary', await sale.quote('proposer'));
  await attach(page, 'Signed proposal form');
  await expect(page.getByText('The proposal form has been signed')).toBeVisible();
  await fill(page, { 'Cheque or receipt Enter': true });
  await press(page, 'Pay offline');
  await expect(message(page)).toContainText('Please upload the Address Proof');
  await attach(page, 'Address proof');
  await payOffline(page);
  // The date after the spread replaces the one in `CHEQUE`. It lies one day behind the start of
  // the policy, `inDays(2)` against `inDays(1)`, and must therefore be refused.
  await fill(page, { Cheque: true, ...CHEQUE, 'Date on the cheque': inDays(2) });
  await press(page, 'Record payment');
  await expect(
    page.getByText(`Cheque Date should be on or before policy start Date (${inDays(1)})`).first(),
  ).toBeVisible();
  // Filling in the cheque again brings back its own date, which is accepted.
  await fill(page, CHEQUE);
  await press(page, 'Record payment');
  await isPaid(page);
  const uploads = await sale.sent('DocumentUpload');
  // Exactly two uploads are expected, the signed form and the proof of address.
  expect(uploads.map((one) => one.isDigitalUpload)).toEqual([true, true]);
  // The altered reply still denies the payment, so the page has to remember it across the reload.
  await page.reload();
  await isPaid(page);
  await page.goto(sale.at('policy-summary'));
  // Checked any earlier, the button could be there merely because the contradicting reply had not
  // arrived yet.
  await page.waitForLoadState('networkidle'); // the saved quote has loaded
  await expect(page.getByRole('button', { name: 'See the receipt' })).toBeVisible();
});

test('each failed request can be retried', async ({ page, sale }) => {
  const quote = await sale.quote('medical');
  await sale.open('kinfold-premium-form', quote);
  // The pattern repeats on each screen: arrange the failure, press, see the message, press again.
  // The second press goes through without a new failure being set.
  await sale.fail('CalculatePremium', { how: 'no answer' });
  await press(page, 'See prices');
  await expect(message(page)).toContainText('We did not get a reply');
  // The entries must survive the failure, so that a retry needs no typing.
  await expect(page.getByLabel('First name').first()).toHaveValue('Arvind');
  await press(page, 'See prices');
  await press(page, 'Continue');
  // Both screens save through the same service, so one loop covers them.
  for (const heading of ['Who are the insured people?', 'Health questions']) {
    await expect(page.getByRole('heading', { name: heading })).toBeVisible();
    await sale.fail('SaveInsuredDetails', { how: 'no answer' });
    await press(page, 'Continue');
    await expect(message(page)).toContainText('We did not get a reply');
    await press(page, 'Continue');
  }
  await fill(page, { Address: ADDRESS, PAN: 'ABCPM4321K' });
  await press(page, 'Sunita, spouse');
  await sale.fail('SaveProposerDetails', { how: 'no answer' });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('We did not get a reply');
  await press(page, 'Continue');
  // The failure is set before `agree`, because the message about the lost reply is already
  // expected before `pay`. Paying afterwards has to work without another consent.
  await sale.fail('GProposal', { how: 'no answer' });
  await agree(page);
  await expect(message(page)).toContainText('We did not get a reply');
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
});

test('a new quote keeps its first number when the second one is refused', async ({
  page,
  sale,
}) => {
  const { auth, record } = await sale.quote('quoted');
  // The capital letter matters: the shorthand makes the variable's name the property name in the
  // reply.
  const Result = { message: 'Please try again later' };
  // The first of these requests is refused by the route itself and does not reach the server.
  // `times: 1` then removes the route, so the next one gets a real reply.
  await page.route(
    '**/ProceedPremium',
    (route) => route.fulfill({ json: { PREMIUMDETAILS: { Result } } }),
    {
      times: 1,
    },
  );
  await sale.open('kinfold-premium-form', { auth, record: { ...record, quoteId: '' } });
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the cover' })).toBeVisible();
  // The number is read before `Continue` is pressed, so this is the first one, from the
  // calculation.
  const { quoteId } = (await sale.record()) as { quoteId: string };
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who are the insured people?' })).toBeVisible();
  // The request from `Continue` has to carry that first number. A list with one entry also rules
  // out further requests.
  expect(await sale.sent('ProceedPremium')).toMatchObject([{ quoteId }]);
  // The refusal must not lead to the price being calculated a second time.
  expect(await sale.sent('CalculatePremium')).toHaveLength(1);
});

test('the prices open while the second number of a new quote is still loading', async ({
  page,
  sale,
}) => {
  const { auth, record } = await sale.quote('quoted');
  // This reply is held back while the test goes on, so neither the prices nor the people may wait
  // for it.
  await sale.fail('ProceedPremium', { late: 60_000 });
  await sale.open('kinfold-premium-form', { auth, record: { ...record, quoteId: '' } });
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the cover' })).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who are the insured people?' })).toBeVisible();
});

test('a family has to choose another term when the current one has no price', async ({
  page,
  sale,
}) => {
  await page.route(/(Calculate|Proceed)Premium$/, async (route) => {
    const reply = await (await route.fetch()).json();
    // Entry 2 is the third term in the list, three years, which is also the term of this quote.
    // Its price is removed from the replies of both services.
    delete reply.PREMIUMDETAILS.DATA.QUOTEDETAILS[2].FINALPREMIUM;
    await route.fulfill({ json: reply });
  });
  const changes = { product: { periodOfInsurance: '3' } };
  await sale.open('policy-summary', await sale.quote('proposer', { changes }));
  await press(page, 'Add or remove: People');
  // Removing a person forces a new price, and that is when the missing one comes to light.
  await press(page, 'Remove Daughter');
  await press(page, 'See prices');
  await expect(page.getByText('No price is available for this term')).toBeVisible();
  // Adding a cover asks for prices again, but the term still has none, so the way forward must
  // stay blocked.
  await fill(page, { 'Hospital cash': true });
  await expect(page.getByText('No price is available for this term')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Continue' })).toBeDisabled();
  // Two years still have a price, so choosing them opens the way again and leads straight back to
  // the summary.
  await fill(page, { '2 years': true });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(bar(page)).toContainText('2 years, taxes included');
});

test('a proposer with an address in another state gets a new price for the same three years', async ({
  page,
  sale,
}) => {
  const changes = { product: { periodOfInsurance: '3' } };
  await sale.open('proposer-details', await sale.quote('medical', { changes }));
  await enterProposer(page, { PAN: 'MVCPM4321K' });
  const question = page.getByRole('dialog', { name: 'Where does Arvind live now?' });
  // The address on offer is taken, but with a PIN code from elsewhere. The price request below has
  // to name Kochi as the city for 682001.
  await fill(question, { '27 Station Road': true, 'PIN code': '682001' });
  await press(question, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  // The new calculation must not fall back to another term.
  await expect(bar(page)).toContainText('3 years, taxes included');
  const prices = await sale.sent('CalculatePremium', 'calculatePremium');
  expect(prices.at(-1)).toMatchObject({ process: 'calculatePremium', product: { city: 'Kochi' } });
  const saves = await sale.sent('SaveProposerDetails');
  // The order of the saves is checked as well: two plain ones come first, and the one with
  // `calculatePremium` follows once the address calls for a new price.
  expect(saves.map(({ process }) => process)).toEqual([
    ...['SaveProposerDetails', 'SaveProposerDetails', 'calculatePremium'],
  ]);
});

test('an insured proposer has the name that was corrected last', async ({ page, sale }) => {
  await sale.open('proposer-details', await sale.quote('medical'));
  // The corrected name is not saved before the reload, so it has to come back from a draft in the
  // browser.
  await fill(page, { Proposer: { 'First name': 'Aravind' } });
  await page.reload();
  await enterProposer(page);
  // The screen is passed a second time without any change. The check below expects a single save
  // with the corrected name, so this round must not add another.
  await press(page, 'Change: Proposer');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  const saves = await sale.sent('SaveInsuredDetails'); // not saved again without a correction
  expect(saves.map(({ insuredDetails: [self] }) => self.insuredInformation.firstName)).toEqual([
    'Aravind',
  ]);
});

test('one of two new sons can be removed, and the other one joins a finished quote', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('proposer');
  await sale.open('policy-summary', quote);
  await press(page, 'Add or remove: People');
  // The last name is optional. Once emptied it has to stay empty when the form opens again, and
  // must not be filled in from elsewhere.
  await fill(section(page, 'Daughter'), { 'Last name (optional)': '' });
  await press(page, 'See prices');
  await press(page, 'Add or remove: People');
  await press(page, 'One more: Sons');
  await press(page, 'One more: Sons');
  await fill(page, { Son: { 'First name': 'Rohan', 'Date of birth': '21/06/2004' } });
  await fill(page, { 'Son 2': { 'First name': 'Kabir', 'Date of birth': '05/09/2015' } });
  await expect(section(page, 'Daughter').getByLabel('Last name')).toHaveValue('');
  // The second son moves up when the first is removed, so the section `Son` must now show his own
  // name and not that of the removed one.
  await press(page, 'Remove Son');
  await expect(section(page, 'Son').getByLabel('First name')).toHaveValue('Kabir');
  await press(page, 'See prices');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who are the insured people?' })).toBeVisible();
  // Only the son who joined needs measures, as the others were complete in the saved quote.
  await fill(page.locator('[data-of="Kabir"]'), MEASURES);
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Health questions' })).toBeVisible();

  // The seller stops before the health questions are answered for Kabir.
  await sale.open('search-pending-quotes', quote);
  await press(page, `Open quote ${quote.quoteId}`);
  await press(page, 'Complete the details');
  // His measures are entered once more, because the quote continues from the list and not from the
  // form that was left.
  await fill(page.locator('[data-of="Kabir"]'), MEASURES);
  await press(page, 'Continue');
  // The wording comes from the application's own constants, so a rephrased question does not break
  // the test.
  await fill(page, { [QUESTIONS.Kinfold.medicalQuestionTwo.ask]: 'Yes' });
  // A “Yes” also needs the person it applies to, and the illness form follows for him.
  await fill(page, { Kabir: true });
  await press(page, 'Continue');
  await fill(page, {
    'Name of the illness': 'Broken arm',
    'Diagnosed in': '06/2020',
    'Current state of the illness': 'Cured',
  });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(page.getByText('Kabir Mehta, 05/09/2015')).toBeVisible();
});

test('a proposer who joins the insured people keeps name and date of birth, also with a new city', async ({
  page,
  sale,
}) => {
  await sale.open('policy-summary', await sale.quote('proposer'));
  await press(page, 'Add or remove: People');
  // The proposer leaves the insured people but remains the buyer, so the personal details are
  // still known when he joins again.
  await press(page, 'Remove Self');
  await press(page, 'See prices');
  await press(page, 'Continue');
  await press(page, 'Add or remove: People');
  // Joining and changing the city happen in one step, because the new city must not wipe the
  // details that are carried over.
  await fill(page, { Self: true, City: 'Nagpur' });
  await expect(section(page, 'Self').getByLabel('First name')).toHaveValue('Arvind');
  await expect(section(page, 'Self').getByLabel('Last name')).toHaveValue('Mehta');
  await expect(section(page, 'Self').getByRole('textbox', { name: 'Date of birth' })).toHaveValue(
    '14/03/1978',
  );
  await press(page, 'See prices');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who are the insured people?' })).toBeVisible();
  // The last lookup has to be for the new city, as the state depends on it.
  const states = await sale.sent('/api/duz/common/LookupService/SearchState');
  expect(states.at(-1)).toMatchObject({ city: 'Nagpur', product: 'Kinfold' });
});

test('a customer agrees by link to a payment that the agent records', async ({ page, sale }) => {
  const quote = await sale.quote('proposer');
  await sale.open('policy-summary', quote);
  await fill(page, { 'Cheque or receipt, agree by link': true });
  await press(page, 'Send the link');
  await expect(page).toHaveURL(/thank-you\?status=preofflinepayment/);

  // From here the customer acts, in a browser without the seller's session.
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quote.quoteId));
  // The heading differs from the usual `Check and pay`: the customer only agrees here, and the
  // agent takes care of the payment.
  await expect(page.getByRole('heading', { name: 'Check and agree' })).toBeVisible();
  await agree(page);
  await press(page, 'Finish');
  await expect(page).toHaveURL(/thank-you\?status=afterotp/);

  // The back end can report the consent to an offline payment in a separate field.
  await page.route('**/RetreiveQuoteDeatils', async (route) => {
    // The property is taken out under the spelling the reply uses, so that the consent can be
    // added inside it while everything else is passed on as it came.
    const { calcalulatePremium, ...saved } = await (await route.fetch()).json();
    const told = { ...calcalulatePremium, offlineConsent: true };
    await route.fulfill({ json: { ...saved, calcalulatePremium: told } });
  });
  await sale.open('policy-summary', quote);
  // The way of payment that the seller chose before sending the link has to be selected again.
  await expect(page.getByRole('radio', { name: 'Cheque or receipt Enter' })).toBeChecked();
  // No further consent is requested from the seller. What still holds up the payment is the proof
  // of address.
  await press(page, 'Pay offline');
  await expect(message(page)).toContainText('Please upload the Address Proof');
  await attach(page, 'Address proof');
  await payOffline(page);
  await fill(page, { Receipts: true, RC2604110: true });
  await press(page, 'Record payment');
  await isPaid(page);
});

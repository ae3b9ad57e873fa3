/*
 * Drives a travel insurance sale in the browser, from the trip form through price, travellers and
 * proposer to payment, and checks the result on the page and in the requests that the app sent. A
 * test either fills in the trip form itself or asks `sale.quote` for a quote at a named stage and
 * opens a screen with it. Entries are given by their visible labels, while `changes` and the
 * expected requests use the field names of the services. The tests share only constants, so a test
 * can run without the others. Within a test the order matters, because the later screens build on
 * what the earlier ones have saved.
 */
import { TRAVORA } from './products';
import { attach, fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import {
  agree,
  bar,
  CHEQUE,
  inDays,
  message,
  pay,
  payOffline,
  results,
  share,
} from './support/sale';
import { expect, test } from './support/test';
import { enterTraveller } from './travora';

// Applies to the whole file, so the tests below never name the product themselves.
test.use({ product: TRAVORA });

/**
 * A nominee who isn't one of the travellers, so his details have to be typed in. A nominee who
 * does travel is given as a text instead, such as 'Arvind, spouse'.
 */
const MOHAN = {
  'Relationship to this traveller': 'Brother',
  'First name': 'Mohan',
  'Date of birth': '01/01/1980',
};
/**
 * The keys are labels of the trip form. The app reuses these entries for the first traveller,
 * which is why traveller 0 later needs only a gender and a nominee.
 */
const ARVIND = {
  'First name': 'Arvind',
  'Last name': 'Mehta',
  'Date of birth': '14/03/1978',
  'Mobile number': '9812044321',
  City: 'Pune',
};

test('an agent insures a family for nine days', async ({ page, sale }) => {
  await signIn(page);
  await openTile(page, 'Travora Trips in India');
  // The first day is left at its default, today, as the check of the bar below shows.
  await fill(page, { 'Plan E': true, 'Last day': inDays(9), ...ARVIND });
  await fill(page, { 'E-mail': 'arvind@ruvivo.example' });
  await press(page, 'One more: Other travellers');
  await press(page, 'One more: Other travellers');
  // Three travellers are the proposer plus the two added above. The bar shows dates without the
  // year, so `slice(0, 5)` keeps only day and month: 14/03/1978 would become 14/03.
  await expect(bar(page)).toContainText(
    `Travellers: 3, ${inDays(0).slice(0, 5)} to ${inDays(9).slice(0, 5)}`,
  );
  await expectAccessible(page);
  await press(page, 'See the price');

  // Separate calls, because one object can't hold the same label twice. Trip delay is switched on
  // and off again around another choice, so only the cancellation cover may remain in the summary
  // and in the request.
  await fill(page, { 'Trip delay': true });
  await fill(page, { 'Trip cancelled or cut short': true });
  await fill(page, { 'Trip delay': false });
  // The slider takes a position, not an amount: position 19 stands for ₹20 lakh. The income check
  // further down depends on this amount.
  await page.getByRole('slider', { name: 'Accident cover' }).fill('19');
  await expect(page.getByText('₹20 lakh')).toBeVisible();
  await expectAccessible(page);
  await press(page, 'Continue');

  await enterTraveller(page, 0, { Gender: 'Male', nominee: MOHAN });
  // The nominee's relationship is seen from the traveller: Arvind is the spouse of Sunita, but the
  // father of Rohan below.
  await enterTraveller(page, 1, {
    who: { 'First name': 'Sunita', 'Date of birth': '02/11/1981' },
    'Relationship to the proposer': 'Spouse',
    nominee: 'Arvind, spouse',
  });
  await expectAccessible(page);
  await enterTraveller(page, 2, {
    who: { 'First name': 'Rohan', 'Date of birth': '21/06/2012' },
    'Relationship to the proposer': 'Son',
    nominee: 'Arvind, father',
  });

  await fill(page, { Occupation: 'Teacher' });
  // Five times 300000 is ₹15 lakh, less than the chosen ₹20 lakh, so the form must refuse to
  // continue.
  await fill(page, { 'House and street': '14 Lake View Road', 'Yearly income': '300000' });
  await press(page, 'Continue');
  await expect(page.getByText('cannot be greater than 5 times the Annual income')).toBeVisible();
  await press(page, 'Change the accident cover');
  // One step down gives ₹19 lakh. That is still more than ₹15 lakh, so the income has to rise too:
  // five times 400000 is ₹20 lakh, which is enough.
  await press(page, 'Lower: Accident cover');
  await press(page, 'Continue');
  // The detour to the price screen must not lose what was typed before the form was refused.
  await expect(page.getByLabel('House and street')).toHaveValue('14 Lake View Road');
  await fill(page, { 'Yearly income': '400000' });
  await expectAccessible(page);
  await press(page, 'Continue');

  await expect(
    page.getByText('E: Trip of up to a month, any distance', { exact: true }),
  ).toBeVisible();
  await expect(section(page, 'Cover')).toContainText('₹19 lakh');
  await expect(section(page, 'Cover')).toContainText('Trip cancelled or cut short');
  await expect(section(page, 'Cover')).not.toContainText('Trip delay');
  // The nominee was chosen by first name only, but the summary gives the full name.
  await expect(section(page, 'Sunita')).toContainText('Arvind Mehta, spouse');
  await expectAccessible(page);
  await agree(page);
  // The first payment fails on purpose. The second call passes no outcome and succeeds.
  await pay(page, 'Fail');
  await press(page, 'Try to pay again');
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
  // Must come after the wait for the paid message, because a count of zero would also hold on a
  // page that is still loading.
  await expect(page.getByText('Download')).toHaveCount(0);

  // The first request left when the price was first asked for, before the other travellers had
  // names. They must still be sent, with empty texts, so that their number fits `noofInsureds`.
  // From today to `inDays(9)` counts as 9 days, not 10.
  const [first] = await sale.sent('calculatePremium');
  expect(first).toMatchObject({
    processType: 'getQuote',
    product: { tripDelaySelected: 'NO', noofInsureds: 3, totalnoofdaystravel: 9 },
    TravellerDetails: [
      { relationshipWithProposer: 'Self', firstName: 'Arvind' },
      { relationshipWithProposer: '', firstName: '', lastName: '', dateOfBirth: '' },
      {},
    ],
  });
  // An array matches only if its length is the same, so this also proves that the failed payment
  // didn't lead to a second proposal.
  expect(await sale.sent('gProposalService')).toMatchObject([
    { isOTPVerified: 'Not', referralStatus: 'STP', emailId: 'arvind@ruvivo.example' },
  ]);
});

test('a day trip that is too long for plan A gets plan B, and is paid by cheque', async ({
  page,
  sale,
}) => {
  // Only `auth` is passed on, without the quote's number or record, because this test fills in the
  // trip form itself.
  const { auth } = await sale.quote('quoted');
  await sale.open('travel-premium-form', { auth });
  await fill(page, { 'Plan A': true, 'Distance in km': '120', 'Mode of travel': 'Car', ...ARVIND });
  await press(page, 'See the price');
  // The 120 km are too far for plan A. The message must name the field at fault and offer the plan
  // that fits.
  await expect(message(page)).toContainText('Distance in km');
  await press(page, 'Choose plan B');
  await expect(page.getByText(inDays(1))).toBeVisible();
  await press(page, 'See the price');
  await press(page, 'Continue');
  await enterTraveller(page, 0, { Gender: 'Male', nominee: MOHAN });
  await fill(page, { 'E-mail': 'arvind@example.com', Occupation: 'Teacher' });
  await fill(page, { 'House and street': '14 Lake View Road' });
  await press(page, 'Continue');
  // The signed form takes the place of the customer's consent online, so this test never calls
  // `agree`. The cheque is entered only after the page confirms the signature.
  await attach(page, 'Signed proposal form');
  await expect(page.getByText('The proposal form has been signed')).toBeVisible();
  await fill(page, { 'Cheque or receipt Enter': true });
  await payOffline(page);
  await fill(page, { Cheque: true, ...CHEQUE });
  await press(page, 'Record payment');
  await expect(page.getByText('The premium has been paid')).toBeVisible();
  const [payment] = await sale.sent('Admin/TRV/StatusChange');
  // The service gets the text 'null' for fields that aren't used, not a real null. The match tells
  // the two apart.
  expect(payment).toMatchObject({ receiptNo1: 'null', receiptNo2: 'null', amount2: 'null' });
  // On this way of paying, the proposal carries the address as `strEmail`, while the online
  // payment above sends `emailId`.
  expect(await sale.sent('gProposalService')).toMatchObject([{ strEmail: 'arvind@example.com' }]);
});

test('a payment can be up to five rupees short', async ({ page, sale }) => {
  const quote = await sale.quote('consented');
  await sale.open('offlinepayments', quote);
  // The record has no precise type, so the cast names just the part that is needed here.
  const { quoteDetails } = quote.record['premiumDetails'] as {
    quoteDetails: { finalPremium: number };
  };
  const due = quoteDetails.finalPremium;
  await fill(page, { Receipts: true });
  await page.getByRole('checkbox').first().check();
  // A receipt that is ticked but has no amount gets a message of its own, before any totals are
  // compared.
  await page.getByLabel('Amount, ₹').fill('');
  await press(page, 'Record payment');
  await expect(page.getByText('Please Enter the amount for the selected Receipt')).toBeVisible();
  // Tries both sides of the limit: if 1000 is due, 994 is refused and 996 is accepted.
  await fill(page, { Cheque: true, ...CHEQUE, Amount: String(due - 6) });
  await press(page, 'Record payment');
  await expect(message(page)).toContainText('Total amount does not match with premium amount');
  await fill(page, { Amount: String(due - 4) });
  await press(page, 'Record payment');
  await press(page, 'Back to the proposal');
  await expect(page.getByText('The premium has been paid')).toBeVisible();
  // Opening the quote again shows that the payment was stored and wasn't just a state of the page.
  await sale.reopen(quote);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

test('a shorter trip loses a cover until the trip is longer again, and needs a new consent', async ({
  page,
  sale,
}) => {
  const cancellation = {
    tripcancellationandInterruptionSelected: 'yes',
    tripcancellationandInterruptionSI: 2000,
  };
  // The stored quote has three travellers, Arvind, Sunita and Isha, and the customer has already
  // agreed to it.
  const quote = await sale.quote('submitted', { changes: { product: cancellation } });
  await sale.open('quote-summary', quote);
  await expect(page.getByText('Arvind agreed with a code')).toBeVisible();
  await expect(section(page, 'Cover')).toContainText('Trip cancelled');
  await press(page, 'Change: Trip');
  // "One less" takes away the last traveller, Isha, and "One more" brings her back with her
  // details. Then Sunita is removed by name from the middle, so Arvind and Isha remain.
  await press(page, 'One less: Other travellers');
  await expect(page.getByText('No longer travelling: Isha Mehta')).toBeVisible();
  await press(page, 'One more: Other travellers');
  await press(page, 'Remove Sunita Mehta');
  // Plan D makes the trip end tomorrow, and the cancellation cover disappears with the longer
  // trip.
  await fill(page, { 'Plan D': true });
  await press(page, 'See the price');
  await press(page, 'Continue');
  await expect(section(page, 'Trip')).toContainText(`${inDays(0)} to ${inDays(1)}`);
  await expect(section(page, 'Cover')).not.toContainText('Trip cancelled');
  // Isha must still be a daughter after moving up into Sunita's place, so her details have to move
  // with her.
  await expect(section(page, 'Isha')).toContainText('daughter');
  await expect(section(page, 'Sunita')).toBeHidden();
  // The earlier consent was for other travellers and dates, so the summary has to ask for it
  // again.
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeVisible();

  await press(page, 'Change: Trip');
  // The short trip doesn't suit plan E, so the form asks for a new last day. After that the cover
  // returns without being chosen again.
  await fill(page, { 'Plan E': true });
  await press(page, 'See the price');
  await expect(message(page)).toContainText('Last day');
  await fill(page, { 'Last day': inDays(9) });
  await press(page, 'See the price');
  await press(page, 'Continue');
  await expect(section(page, 'Cover')).toContainText('Trip cancelled');
});

test('a traveller who is added after a reload does not get the details of a removed one', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('submitted');
  await sale.open('quote-summary', quote);
  await press(page, 'Change: Trip');
  await press(page, 'Remove Isha Mehta');
  // The list of removed travellers has to survive the reload. Otherwise the check after adding
  // someone would prove nothing.
  await page.reload();
  await expect(page.getByText('No longer travelling: Isha Mehta')).toBeVisible();
  await press(page, 'One more: Other travellers');
  // Isha must still count as removed, so the new traveller is a blank one and not her. In the test
  // above, without a reload, "One more" does bring her back.
  await expect(page.getByText('No longer travelling: Isha Mehta')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Remove Isha Mehta' })).toBeHidden();
});

test('removing a traveller who is not saved yet keeps the entries of the others', async ({
  page,
  sale,
}) => {
  await sale.open('insured-details', await sale.quote('quoted'));
  await enterTraveller(page, 0, { Gender: 'Male', nominee: MOHAN });
  await enterTraveller(page, 1, {
    who: { 'First name': 'Sunita', 'Date of birth': '02/11/1981' },
    'Relationship to the proposer': 'Spouse',
    nominee: 'Arvind, spouse',
  });
  // Filled in directly and not with `enterTraveller`, because this traveller must stay incomplete
  // and unsaved.
  await fill(page.locator('ui-insured-person').nth(2), { 'First name': 'Rohan' });
  // The first press leads to the price and the second to the trip, where travellers can be
  // removed.
  await press(page, 'Back');
  await press(page, 'Back');
  await press(page, 'Remove Sunita');
  await press(page, 'See the price');
  await press(page, 'Continue');
  // Rohan has moved from index 2 to 1. His first name is left out on purpose, because it must have
  // been kept from before.
  await enterTraveller(page, 1, {
    who: { 'Date of birth': '21/06/2012' },
    'Relationship to the proposer': 'Son',
    nominee: 'Arvind, father',
  });
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  expect((await sale.sent('calculatePremium')).at(-1)).toMatchObject({
    TravellerDetails: [{ nomineeFirstName: 'Mohan' }, { firstName: 'Rohan' }],
  });
});

test('an unsent correction of a traveller is sent when the seller continues later', async ({
  page,
  sale,
}) => {
  await sale.open('insured-details', await sale.quote('insured'));
  // The pattern is tied to the start of the name, so that a button such as "Remove Sunita" doesn't
  // match.
  await page.getByRole('button', { name: /^Sunita/ }).click();
  const sunita = page.locator('mat-expansion-panel').nth(1);
  // A nominee also has a field called "First name", so the traveller's own, which comes first, is
  // picked.
  await sunita.getByLabel('First name').first().fill('Sunitha');
  // Leaves the screen without pressing "Continue" there, so the correction is still unsent. The
  // next two presses pass the price and then the travellers.
  await press(page, 'Back');
  await press(page, 'Continue');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  // The empty objects match any traveller. They keep Sunita in second place and require three
  // travellers in total.
  expect((await sale.sent('calculatePremium')).at(-1)).toMatchObject({
    TravellerDetails: [{}, { firstName: 'Sunitha' }, {}],
  });
});

test('a customer without an income finishes a quote from a link', async ({ page, sale }) => {
  // `noofInsureds` has to fit the length of `TravellerDetails`. By the rule of five times the
  // income, a cover of 10000000 would need an income of 2000000, yet the customer enters none and
  // can still continue.
  const { quoteId } = await sale.quote('quoted', {
    changes: {
      product: { noofInsureds: 1, personalAccidentSI: 10000000 },
      TravellerDetails: [SELF],
    },
  });
  await page.goto(sale.linkTo(quoteId));
  await press(page, 'Complete the details');
  await enterTraveller(page, 0, { Gender: 'Male', nominee: MOHAN });
  await fill(page, { Occupation: 'Teacher', 'House and street': '14 Lake View Road' });
  await press(page, 'Continue');
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

/**
 * The same person as `ARVIND`, but with the field names of the record instead of labels. Tests
 * above may use it, because their functions run only after the whole file has loaded.
 */
const SELF = {
  relationshipWithProposer: 'Self',
  firstName: 'Arvind',
  lastName: 'Mehta',
  dateOfBirth: '14/03/1978',
};

test("a trip that has already started can't be paid until its dates are changed", async ({
  page,
  sale,
}) => {
  // The number is taken out for the customer's link and put back below, where the agent opens the
  // same quote.
  const { quoteId, ...quote } = await sale.quote('begun');
  await page.goto(sale.linkTo(quoteId));
  await expect(page.getByText('This trip has already started')).toBeVisible();
  // The customer can only be stopped here. Changing the dates is done from the summary that the
  // agent opens.
  await expect(page.getByRole('button', { name: 'Continue' })).toBeDisabled();
  await sale.open('quote-summary', { quoteId, ...quote });
  await press(page, 'Change the dates');
  await fill(page, { 'First day': inDays(0), 'Last day': inDays(5) });
  await press(page, 'See the price');
  await press(page, 'Continue');
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeVisible();
});

test('a cheque from before the trip can be recorded during the trip', async ({ page, sale }) => {
  // The trip began three days ago and goes on for six more, so today lies within it.
  const product = { travelstartdate: inDays(-3), travelenddate: inDays(6) };
  await sale.open('quote-summary', await sale.quote('consented', { changes: { product } }));
  await expect(page.getByText('This trip has already started')).toBeVisible();
  await expect(
    page.getByText('You can still enter a cheque that you received earlier'),
  ).toBeVisible();
  await expectAccessible(page);
  await fill(page, { 'Cheque or receipt Enter': true });
  await payOffline(page);
  await fill(page, { Cheque: true, ...CHEQUE });
  await press(page, 'Record payment');
  await expect(page.getByText('Cheque Date should be on or before policy').first()).toBeVisible();
  // The date in `CHEQUE` is too late for this trip. The trip started at -3, so a cheque from -4 is
  // early enough.
  await fill(page, { 'Date on the cheque': inDays(-4) });
  await press(page, 'Record payment');
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

test('saved quotes continue where they stopped, and can be sent to the customer', async ({
  page,
  sale,
}) => {
  // Pairs a stage of a saved quote with the heading of the screen on which it must continue.
  await sale.goesOn({
    quoted: 'Who are the insured people?',
    insured: 'Who is buying?',
    'ten travellers': 'Check and pay',
  });
  const { auth, quoteId } = await sale.quote('quoted');
  await sale.open('search-pending-quotes', { auth });
  await fill(page, { 'Quote number': quoteId });
  await press(page, 'Search');
  await expect(results(page)).toHaveCount(1);
  // A search by quote number must leave the policy number out altogether. Even an empty one would
  // fail here.
  expect((await sale.sent('getAgentPendingQuotes')).at(-1)).not.toHaveProperty('policyNumber');
  await press(page, `Send link for quote ${quoteId}`);
  await press(page, 'Send the link');
  await expect(page.getByRole('heading', { name: 'The link is on its way' })).toBeVisible();
});

test('the price screen can send a link, and opens the summary if the quote was paid', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('quoted');
  await sale.open('travel-premium', quote);
  await share(page, 'Let the customer continue');
  await press(page, 'Send the link');
  await expect(page.getByRole('heading', { name: 'The link is on its way' })).toBeVisible();
  // Sending the link also saves the quote, with another `processType` than the 'getQuote' of a
  // first price.
  expect((await sale.sent('calculatePremium')).at(-1)).toMatchObject({
    processType: 'calculatePremium',
  });
  const paid = await sale.quote('paid');
  // The record handed to the screen still says that nothing was paid, although the quote is at the
  // stage 'paid'. The screen must find out about the payment without relying on this field.
  const record = { ...paid.record, isPaymentDone: 'No', sendLinkToCustomer: 'Yes' };
  await sale.open('travel-premium', { ...paid, record });
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
});

test('the agent sees the details that the customer has entered from the link', async ({
  page,
  sale,
  browser,
  baseURL,
}) => {
  const quote = await sale.quote('quoted', {
    changes: { product: { noofInsureds: 1 }, TravellerDetails: [SELF] },
  });
  await sale.open('travel-premium', quote);
  await share(page, 'Let the customer continue');
  await press(page, 'Send the link');
  await press(page, 'Back to the proposal');
  await expect(page.getByRole('button', { name: 'Complete the details' })).toBeVisible();

  // A page made by the browser itself has its own cookies and storage, so the customer shares
  // nothing with the agent's page except what the services hold.
  const phone = await browser.newPage({ baseURL });
  await phone.goto(sale.linkTo(quote.quoteId));
  await press(phone, 'Complete the details');
  await enterTraveller(phone, 0, { Gender: 'Male', nominee: MOHAN });
  await fill(phone, { Occupation: 'Teacher', 'House and street': '14 Lake View Road' });
  await press(phone, 'Continue');
  // Waits for the summary before closing, so that the customer's entries have been saved when the
  // agent goes on.
  await expect(section(phone, 'Proposer')).toContainText('14 Lake View Road');
  await phone.close();

  // The agent's page was opened before the customer typed anything, so it has to fetch the new
  // details now.
  await press(page, 'Complete the details');
  // Without `exact`, the text would also match "Complete the details".
  await expect(page.getByText('Complete', { exact: true })).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByLabel('House and street')).toHaveValue('14 Lake View Road');
  await press(page, 'Continue');
  await expect(page.getByText('Mohan, brother')).toBeVisible();
  expect((await sale.sent('calculatePremium')).at(-1)).toMatchObject({
    processType: 'calculatePremium',
  });
  // The customer's link must still show the address after the agent has saved the quote again, so
  // the agent's older copy hasn't replaced it.
  await page.goto(sale.linkTo(quote.quoteId));
  await expect(page.getByText('14 Lake View Road')).toBeVisible();
});

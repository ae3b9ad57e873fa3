/*
 * Sells car insurance in the browser through the forms for the car, the covers, the papers and the
 * buyer, then on to consent and payment. Many tests go back to an earlier form and check what has
 * to survive the change, such as the car's value, body type or consent, and what has to be
 * dropped, such as a no-claim bonus. They compare the page with the requests sent:
 * `CalculatePremium` gives prices, and `UpdateVehicleDetails` saves the details of the vehicle.
 * Most dates are counted from today with `inDays`, because the limits for the start of a policy
 * move with the calendar.
 */
import { OWN_SHARE, WAIVER } from '../src/environments/insurer/vehicles';
import { CAR } from './products';
import { attach, fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ARVIND, CONTACT } from './support/people';
import { agree, bar, inDays, message, pay, results, TODAY } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: CAR });

test('an agent insures a car from tomorrow on', async ({ page, sale }) => {
  // The whole sale has to succeed although one lookup gives no answer and the list of branches
  // fails with status 500. Both failures are set up before signing in, so that even the first
  // request meets them.
  await sale.fail('/api/duz/common/LookupService/getCityAndState', { how: 'no answer' });
  const branches = '/api/vivod/vivodservices/getCompanyBranches';
  await sale.fail(branches, { how: 'status 500', times: 9 });
  await signIn(page);
  await openTile(page, 'Car Damage and liability');
  await fill(page, {
    'Damage and liability': true,
    'Policy start date': inDays(12),
    'Date of registration': '12/05/2022',
    'Registration number': 'MH12CD5550',
  });
  await fill(page, {
    Make: 'Halvora',
    Model: 'Ember 1.5 (HE15)',
    'Previous policy end date': TODAY,
  });
  await fill(page, {
    'No-claim bonus (previous policy)': '25 %',
    'Date of birth': ARVIND['Date of birth'],
    'Does the owner have a driving licence?': 'Yes',
    [WAIVER]: 'No',
  });
  await press(page, 'See prices');
  await fill(page, { 'Other accessories': true });
  await fill(page, { Accessory: 'Roof rack', 'Accessory value in rupees': '9000' });
  await press(page, 'Continue');

  await fill(page, { 'House and street': '14 Lake View Road', 'PIN code': '411038' });
  await fill(page, { 'Engine number': 'EN5520184', 'Chassis number': 'CH7730192844' });
  await fill(page, { 'Is there a pollution certificate?': 'No' });
  await fill(page, { Insurer: 'Sagar Assurance', 'Policy number': 'SA204417' });
  // This replaces the start date from the first form, 12 days ahead. The previous policy ends
  // today, so the new one follows without a gap, and the last check expects `inDays(1)`.
  await fill(page, { 'The policy starts tomorrow': true });
  await press(page, 'Add a tyre');
  await fill(page, {
    'Tyre brand': 'Gripwell',
    Variant: 'R16',
    'Tyre identification number': 'X2204',
  });
  // The form has not been left with “Continue” yet, so a reload must bring back entries that were
  // not saved with the vehicle.
  await page.reload();
  await expect(page.getByLabel('Tyre identification number')).toHaveValue('X2204');
  await expectAccessible(page);
  await press(page, 'Continue');

  await fill(page, { 'First name': 'Arvind', 'Last name': 'Mehta' });
  await fill(page, { 'Mobile number': CONTACT['Mobile number'] }); // the e-mail address is optional
  await fill(page, {
    Nominee: {
      'Relationship to the proposer': 'Brother',
      Name: 'Mohan',
      'Date of birth': '01/01/1980',
    },
  });
  await press(page, 'Continue');
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();

  const saves = await sale.sent('PrivateCarNew/UpdateVehicleDetails');
  expect(saves).toHaveLength(2); // once for each form, and not after the consent
  const saved = saves.at(-1)!;
  // The test enters neither the engine's capacity nor the fuel; both have to come with the chosen
  // model.
  expect(saved).toMatchObject({
    proposerDetails: { strMobileNo: CONTACT['Mobile number'], regPinCode: '411038' },
    vehicleDetails: {
      engineCapacity: '1497',
      fuelType: 'Petrol',
      nonElectricalAccesories: {
        nonelectronicAccessoriesDetails: [{ Value: '9000' }],
      },
      previuosPolicyNumber: 'SA204417',
      tyrecoverArray: { tyreCover: [{ makeOfTyre: 'Gripwell' }] },
      validPUCAvailable: 'no',
    },
  });
  expect(saved.vehicleDetails.policySD).toBe(inDays(1));
});

test('sends the values that the car back end expects for a new car', async ({ page, sale }) => {
  const { auth } = await sale.quote('quoted');
  // Only `auth` is taken from the prepared quote, not its record, so the details of that quote
  // don't fill in the form.
  await sale.open('get-quote?status=new', { auth });
  await fill(page, { 'Is the car new?': 'New', 'Damage and liability': true, RTO: 'MH12-PUNE' });
  await fill(page, { Make: 'Halvora', Model: 'Ember 1.5 (HE15)' });
  await fill(page, {
    'Date of birth': ARVIND['Date of birth'],
    'Does the owner have a driving licence?': 'Yes',
    [WAIVER]: 'No',
  });
  await press(page, 'See prices');
  await press(page, 'Continue');
  await fill(page, { 'House and street': '14 Lake View Road', 'PIN code': '411038' });
  await fill(page, { 'Engine number': 'EN5520184', 'Chassis number': 'CH773019284455667' });
  await fill(page, { 'Is there a pollution certificate?': 'No' });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  // A new car has no previous policy, yet the two services expect different values for its number.
  // The pair of checks keeps somebody from using the same value for both.
  const [priced] = await sale.sent('PrivateCarNew/CalculatePremium');
  expect(priced.vehicleDetails).toMatchObject({
    typeOfCover: 'Comprehensive',
    previuosPolicyNumber: 'xxxxx',
  });
  const [saved] = await sale.sent('PrivateCarNew/UpdateVehicleDetails');
  expect(saved.vehicleDetails).toMatchObject({ previuosPolicyNumber: '' });
});

/** Vehicle details with an insured value that the seller chose. */
const VALUED = { vehicleRegDate: inDays(-400), modifiedIdv: 500000 };

test('restores value, covers and price when the seller returns from another kind of cover', async ({
  page,
  sale,
}) => {
  const { auth, record } = await sale.quote('quoted', { changes: { vehicleDetails: VALUED } });
  await sale.open('premium-and-plans', { auth, record: { ...record, quoteId: '' } });
  // The added cover and the chosen car value both go into the amount below, so the amount shows
  // whether they have been restored.
  await fill(page, { 'Engine protector': true });
  await expect(bar(page)).toContainText('₹12,548.12');
  for (const other of ['Damage only', 'Liability only']) {
    // The two loops go to another kind of cover and back, twice: damage only, both, liability
    // only, both.
    for (const kind of [other, 'Damage and liability']) {
      await press(page, 'Back');
      await fill(page, { [kind]: true });
      await press(page, 'See prices');
      await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
      // The price must be a different one in between. Otherwise the check after the inner loop
      // could pass with an amount that had never left the screen.
      if (kind === other) await expect(bar(page)).not.toContainText('₹12,548.12');
    }
    await expect(bar(page)).toContainText('₹12,548.12');
  }
});

test('a quote without a number gets one on “Continue”', async ({ page, sale }) => {
  const { auth, record } = await sale.quote('quoted');
  const unnumbered = { ...record, price: { PREMIUM: 12000 }, quoteId: '' };
  await sale.open('premium-and-plans', { auth, record: unnumbered });
  // “Continue” is the step that saves the quote, so the number can appear only after it.
  await press(page, 'Continue');
  await expect(page.getByText(/^Quote PCN-/)).toBeVisible();
});

test('keeps the chosen car value when the deductible changes', async ({ page, sale }) => {
  await sale.reopen(await sale.quote('proposer', { changes: { vehicleDetails: VALUED } }));
  await press(page, 'Change: Cover');
  await fill(page, { [OWN_SHARE]: '₹1,500' });
  await press(page, 'Continue');
  await expect(section(page, 'Cover')).toContainText('₹1,500');
  // This is the 500000 from `VALUED` with Indian grouping. The new deductible changes the price,
  // but must not bring back a value proposed by the insurer.
  await expect(section(page, 'Cover')).toContainText('₹5,00,000');
});

test("opening the covers saves nothing, and a new discount is sent relative to the insurer's own", async ({
  page,
  sale,
}) => {
  await sale.reopen(await sale.quote('proposer'));
  await press(page, 'Change: Cover');
  await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
  // A request that is still on its way would be missing from the list below, so the network has to
  // be quiet first.
  await page.waitForLoadState('networkidle');
  const asked = await sale.sent('PrivateCarNew/CalculatePremium');
  // `[undefined]` stands for exactly one request without a quote number: the screen may ask for
  // the price, but not write to the saved quote.
  expect(asked.map(({ quoteId }) => quoteId)).toEqual([undefined]);
  await fill(page, {
    'Value in rupees': '400000',
    'Final discount in percent (optional)': '40',
  });
  await press(page, 'Continue');
  await expect(section(page, 'Cover')).toContainText('₹4,00,000');
  const priced = await sale.sent('PrivateCarNew/CalculatePremium');
  // The discount is sent as the distance from the insurer's own, as a fraction. With 35 %, the
  // figure that the next test reads from the page, an entry of 40 gives (35 − 40) / 100 = −0.05,
  // so a larger discount makes the number negative.
  expect(priced.at(-1)!.vehicleDetails).toMatchObject({ modifiedIdv: 400000, addlDiscount: -0.05 });

  await press(page, 'Change: Cover'); // the limits of the value are already known
  await expect(page.getByLabel('Value in rupees')).toHaveAccessibleDescription(/^From ₹/);
  await page.waitForTimeout(600); // a price request would start after half a second
  // `priced` was read before the covers were opened again, so equal lengths mean that this visit
  // asked for no price.
  expect(await sale.sent('PrivateCarNew/CalculatePremium')).toHaveLength(priced.length);
});

test('a reopened draft shows its quote number, car value and discount', async ({ page, sale }) => {
  // The draft is saved without a car value, so the value shown after opening has to come from the
  // insurer.
  const quote = await sale.quote('quoted', { changes: { vehicleDetails: { idv: null } } });
  await sale.open('search-pending-quotes', { auth: quote.auth });
  await expect(results(page).first().locator('strong')).toContainText('PCN-');
  // The length of the list is kept in order to check that the same results are there on the way
  // back from the quote.
  const listed = await results(page).count();
  await press(page, `Open quote ${quote.quoteId}`);
  await expect(page.getByText(`Quote ${quote.quoteId}`)).toBeVisible();
  const value = page.getByLabel('Value in rupees');
  // The amount itself is up to the insurer, so the test only asks for six digits.
  await expect(value).toHaveValue(/^\d{6}$/);
  await expect(value).toHaveAccessibleDescription(/^From ₹/);
  await expect(page.getByLabel('Final discount')).toHaveAccessibleDescription(
    'The insurer now gives a discount of 35 %, in addition to any no-claim bonus',
  );
  await expect(bar(page)).toContainText('value ₹');
  await page.waitForLoadState('networkidle');
  const asked = await sale.sent('PrivateCarNew/CalculatePremium');
  expect(asked.map(({ quoteId }) => quoteId)).toEqual([undefined]); // a request without the number saves nothing
  await press(page, 'Back to the quotes');
  await expect(results(page)).toHaveCount(listed);
  await press(page, `Open quote ${quote.quoteId}`);
  await press(page, 'Lower: Value');
  await press(page, 'Back');
  await fill(page, { 'Liability only': true }); // the kind of cover can change until “Continue” saves the quote
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'More about the car' })).toBeVisible();
  // The last request is the one that “Continue” sent. It now has the quote number, and it must
  // have the new kind of cover as well. The number is put beside the vehicle details below so that
  // one check covers both.
  const [{ quoteId, vehicleDetails }] = (await sale.sent('PrivateCarNew/CalculatePremium')).slice(
    -1,
  );
  expect({ quoteId, ...vehicleDetails }).toMatchObject({
    quoteId: quote.quoteId,
    typeOfCover: 'LiabilityOnly',
  });
  // Two steps back lead to the first form, where the kind of cover is locked now that the quote
  // has been saved.
  for (const title of ['Choose the covers', 'Which car should be insured?']) {
    await press(page, 'Back');
    await expect(page.getByRole('heading', { name: title })).toBeVisible();
  }
  await expect(page.getByText('You cannot change the cover once the quote is saved')).toBeVisible();
});

test('keeps the chosen car value with a new start date, and rejects it once it is too high', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('proposer', { changes: { vehicleDetails: VALUED } });
  await sale.reopen(quote);
  await press(page, 'Change: Vehicle');
  // Both dates are moved, so that the new policy still starts on the day after the previous one
  // ends.
  await fill(page, { 'Policy start date': inDays(2), 'Previous policy end date': inDays(1) });
  await press(page, 'See prices');
  const value = page.getByLabel('Value in rupees');
  await expect(value).toHaveValue('500000');
  await press(page, 'Back');
  // The car was registered 400 days ago and is now made more than eight years old. It is worth
  // less, so 500000 is above the upper limit; the seller is told so and can't continue, instead of
  // getting another value unasked.
  await fill(page, { 'Date of registration': inDays(-3000) });
  await press(page, 'See prices');
  await expect(value).toHaveAccessibleDescription(/Please enter IDV value between/);
  await expect(bar(page).getByRole('button', { name: 'Continue' })).toBeDisabled();

  await sale.reopen(quote); // the saved quote still has the old date and value
  await expect(section(page, 'Cover')).toContainText('₹5,00,000');
  await press(page, 'Change: Vehicle');
  await expect(page.getByRole('textbox', { name: 'Date of registration' })).toHaveValue(
    VALUED.vehicleRegDate,
  );
});

test('the start date can be changed under “Papers”, with the same limits as on the first form', async ({
  page,
  sale,
}) => {
  await sale.reopen(await sale.quote('proposer'));
  await press(page, 'Change: Papers');
  const start = page.getByRole('textbox', { name: 'Policy start date' });
  await expect(start).toHaveValue(inDays(1));
  // Both days are just outside the limits: today is too early, because the insurer doesn't allow
  // two policies at once, and day 91 is one more than the 90 allowed.
  for (const [day, problem] of [
    [TODAY, /Dual Insurance is not allowed/],
    [inDays(91), /cannot be more than 90 days/],
  ] as const) {
    await fill(page, { 'Policy start date': day });
    await press(page, 'Continue');
    // The message belongs to the field itself, which also shows that “Continue” has not left the
    // form.
    await expect(start).toHaveAccessibleDescription(problem);
  }
  await fill(page, { 'Policy start date': inDays(5) });
  await expect(page.getByText('The insurer may want an inspection')).toBeVisible();
  await press(page, 'Continue');
  await expect(section(page, 'Cover')).toContainText(inDays(5));
  const saved = (await sale.sent('PrivateCarNew/UpdateVehicleDetails')).at(-1)!;
  expect(saved.vehicleDetails).toMatchObject({ policySD: inDays(5) });
});

test('asks for the no-claim bonus again when an earlier start date restores it', async ({
  page,
  sale,
}) => {
  // The previous policy ended 40 days ago. A start in 60 days makes a gap of 100 days, which costs
  // the bonus; a start in 5 days makes a gap of only 45, and the bonus applies again.
  const changes = { vehicleDetails: { previousPolicyExpiryDate: inDays(-40) } };
  const quote = await sale.quote('proposer', { changes });
  await sale.reopen(quote);
  await press(page, 'Change: Papers');
  await fill(page, { 'Policy start date': inDays(60) });
  await expect(page.getByText('So no NCB to be given')).toBeVisible();
  await press(page, 'Continue');
  await expect(section(page, 'Cover')).toContainText(inDays(60));
  await sale.reopen(quote); // the saved quote has lost its bonus
  await press(page, 'Change: Papers');
  const start = page.getByRole('textbox', { name: 'Policy start date' });
  await fill(page, { 'Policy start date': inDays(5) });
  await expect(page.getByLabel('The policy starts tomorrow')).toHaveCount(0);
  await press(page, 'Continue');
  // The lost bonus isn't simply put back: the form refuses the earlier date until the seller has
  // stated the bonus again.
  await expect(start).toHaveAccessibleDescription(/the no-claim bonus applies again/);
  // The bonus is asked for on the first form, so the test goes there and enters it together with
  // the new date.
  await page.goto(sale.at('get-quote'));
  await fill(page, { 'Policy start date': inDays(5), 'No-claim bonus': '20 %' });
  await press(page, 'See prices');
  await press(page, 'Continue');
  // The date from the first form has to replace the one that was refused here.
  await expect(start).toHaveValue(inDays(5));
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  const saved = (await sale.sent('PrivateCarNew/UpdateVehicleDetails')).at(-1)!;
  expect(saved.vehicleDetails).toMatchObject({ policySD: inDays(5), ncbprevious: '20' });
});

test('keeps a corrected body type when the first form changes', async ({ page, sale }) => {
  await sale.reopen(await sale.quote('proposer'));
  await press(page, 'Change: Papers');
  await fill(page, { Body: 'Saloon' });
  await press(page, 'Continue');
  await expect(section(page, 'Papers')).toContainText('Saloon');
  await press(page, 'Change: Vehicle');
  // “Saloon” is on the summary too, so without this wait the next check could find it there before
  // the form has opened.
  await page.getByRole('heading', { name: 'Which car should be insured?' }).waitFor();
  await expect(page.getByText('Saloon')).toBeVisible(); // by default, this model is a hatchback
  // A claim has nothing to do with the model, so this change must not set the body type back to
  // the model's default.
  await fill(page, { 'Was there a claim?': 'Yes' });
  await press(page, 'See prices');
  await press(page, 'Continue');
  await expect(page.getByLabel('Body')).toContainText('Saloon');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  const saved = await sale.sent('PrivateCarNew/UpdateVehicleDetails');
  expect(saved.at(-1)!.vehicleDetails).toMatchObject({ typeOfBody: 'Saloon' });
});

test('drops the no-claim bonus when the car has had a new owner', async ({ page, sale }) => {
  await sale.reopen(await sale.quote('proposer'));
  await expect(section(page, 'Previous policy')).toContainText('20 %');
  await press(page, 'Change: Vehicle');
  // Opening and leaving the form must not cost the bonus, which is why the form is opened a second
  // time before anything is changed.
  await press(page, 'Back'); // without a change
  await press(page, 'Change: Vehicle');
  const bonus = page.getByLabel('No-claim bonus');
  // A claim hides the bonus, and taking the claim back brings the 20 % back without a new entry. A
  // new owner hides it too, and that answer is the one that is kept.
  await fill(page, { 'Was there a claim?': 'Yes' });
  await expect(bonus).toHaveCount(0);
  await fill(page, { 'Was there a claim?': 'No' });
  await expect(bonus).toContainText('20 %');
  await fill(page, { 'Has the vehicle had a new owner since the previous policy started?': 'Yes' });
  await expect(bonus).toHaveCount(0);
  await press(page, 'See prices');
  // The three presses pass the covers, the papers and the buyer, and end on the summary.
  await press(page, 'Continue');
  await press(page, 'Continue');
  await press(page, 'Continue');
  await expect(section(page, 'Previous policy')).toContainText(/New owner\s*Yes/);
  await expect(section(page, 'Previous policy')).not.toContainText('20 %');
  const saved = (await sale.sent('PrivateCarNew/UpdateVehicleDetails')).at(-1)!;
  expect(saved.vehicleDetails).toMatchObject({ vechileOwnerShipChanged: 'Yes' });
});

// Each key completes the title of a test, and its value changes the saved vehicle. In both cases
// the forms meet something that the seller never chose, and dealing with it must not count as a
// change that undoes the consent.
for (const [saved, vehicleDetails] of Object.entries({
  'has neither use nor body type': { typeOfBody: '' },
  'has a use that the seller did not choose': {
    typeOfCover: 'LiabilityOnly',
    typeOfUsage: 'Official',
  },
})) {
  test(`visiting the forms without a change keeps the consent if the saved quote ${saved}`, async ({
    page,
    sale,
  }) => {
    await sale.reopen(await sale.quote('consented', { changes: { vehicleDetails } }));
    // The button is checked before the visit as well, so that the check at the end shows a consent
    // that was kept.
    await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
    await expect(section(page, 'Vehicle')).not.toContainText('Use');
    await press(page, 'Change: Vehicle');
    await press(page, 'See prices');
    // Each of these forms has a “Continue” button, so the heading is awaited first; otherwise a
    // press could land on the form before.
    for (const title of ['Choose the covers', 'More about the car', 'Who is buying?']) {
      await expect(page.getByRole('heading', { name: title })).toBeVisible();
      await press(page, 'Continue');
    }
    // The vehicle's use isn't checked, because the saved quote can lack it.
    await expect(section(page, 'Vehicle')).toContainText('Halvora Minto');
    await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
  });
}

test('the list of errors drops fields that are no longer needed', async ({ page, sale }) => {
  const { auth } = await sale.quote('quoted');
  await sale.open('get-quote?status=new', { auth });
  // The form is sent off almost empty, so that the list names the fields that are still needed.
  await press(page, 'See prices');
  const asked = message(page).getByRole('listitem');
  await expect(asked.filter({ hasText: 'Registration number' })).toBeVisible();
  // A new car needs the RTO instead of a registration number. The list has to follow this answer
  // by itself, without another press on “See prices”.
  await fill(page, { 'Is the car new?': 'New' });
  await expect(asked.filter({ hasText: 'Registration number' })).toHaveCount(0);
  await expect(asked.filter({ hasText: 'RTO' })).toBeVisible();
});

test('a car that was inspected today can be insured from tomorrow', async ({ page, sale }) => {
  // The cover ended 20 days ago and the new policy would start today, the same day as the
  // inspection.
  const vehicleDetails = {
    registrationNumber: 'MH12 AB 4325',
    policySD: inDays(0),
    previousPolicyExpiryDate: inDays(-20),
  };
  await sale.open('vehicle-details', await sale.quote('vehicle', { changes: { vehicleDetails } }));
  await fill(page, { 'Was the vehicle inspected?': 'Yes', 'Inspected by': 'Axion service' });
  await press(page, 'Continue');
  // With a start today, the inspection counts as later than the start and is refused. Moving the
  // start to tomorrow puts the two in the right order.
  await expect(page.getByText('should not be greater than Inception date')).toBeVisible();
  await fill(page, { 'The policy starts tomorrow': true });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
});

test('a customer pays for a luxury car that the insurer has approved', async ({ page, sale }) => {
  // This model makes the summary ask for two documents and then wait for the insurer's approval,
  // which an ordinary car in the other tests doesn't need.
  const changes = { vehicleDetails: { vehicleModelCode: 'BS30', modelName: 'Sovran 3.0' } };
  const quote = await sale.quote('proposer', { changes });
  await sale.reopen(quote);
  await expect(message(page)).toContainText('Occupation Proof, Pan Card');
  await attach(page, 'Occupation Proof');
  await attach(page, 'Pan Card');
  await expect(message(page)).toContainText('The insurer has to approve');

  // The customer's browser doesn't know the number that the insurer gave to the proposal.
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.linkTo(quote.quoteId));
  await expect(page.getByText('The insurer has approved this proposal')).toBeVisible();
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
  // One request is expected for both sessions together: opening the link, agreeing and paying must
  // not send the proposal again.
  expect(await sale.sent('PrivateCarNew/saveMotorQuoteDetails')).toHaveLength(1);
});

test("keeps an approval when the browser doesn't know the proposal's number at the insurer", async ({
  page,
  sale,
}) => {
  const vehicleDetails = { vehicleRegDate: '12/05/2012', typeOfCover: 'LiabilityOnly' };
  const quote = await sale.quote('proposer', { changes: { vehicleDetails } });
  await sale.reopen(quote);
  await expect(bar(page)).toContainText('With the insurer');
  await page.evaluate(() => sessionStorage.clear());
  // A route catches only requests made after it is set, so it comes before the next page is
  // loaded. The empty answer leaves the new session without details of the proposal.
  await page.route('**/DocumentAuthentication*', (route) => route.fulfill({ json: {} }));
  await page.goto('/login'); // the new session doesn't know the proposal's number at the insurer
  await sale.reopen(quote);
  await agree(page);
  await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
  // The missing number must not lead the summary to save the vehicle again, as the approval was
  // given for the proposal as it stands.
  expect(await sale.sent('PrivateCarNew/UpdateVehicleDetails')).toHaveLength(0);
});

test('fills in a new quote with the details of a cancelled policy', async ({ page, sale }) => {
  const { auth } = await sale.quote('quoted');
  // The two expiry dates are written differently, one with the year first and one with the day
  // first, but both mean 4 March 2027 and have to appear as 04/03/2027. Capacity, year and PIN
  // code are numbers here, while the saved vehicle has text.
  const car = {
    engineNo: 'EN881',
    chassisNo: 'CH7730',
    engineCapacity: 1499,
    yearOfManufacture: 2021,
    registrationAddressLine1: '14 Lake View Road',
    pinCode: 411038,
    previousInsurer: 'Sagar Assurance',
    previousPolicyNo: 'SA1',
    previousPolicyType: 'Separate OD and TP policy',
    tpPreviousPolicyNo: 'SA2',
    tpPreviousExpiryDate: '2027-03-04T00:00:00',
    isPUC: true,
    pucExpiryDate: '04-03-2027 00:00:00',
    tyreDetails: [{ makeOfTyre: 'Gripwell', variant: 'R16', dotTyreIdentNo: 'X1' }],
  };
  const riskDetails = [{ motorisedVehicle: { privatePassengerCar: car } }];
  const cancelledPolicy = { policyDetail: { riskDetails } };
  await sale.open('get-quote?status=new', { auth }, { cancelledPolicy });
  await fill(page, {
    'Use the details of the cancelled policy?': 'Yes',
    'Damage and liability': true,
    'Policy start date': inDays(12),
    'Date of registration': '12/05/2022',
    'Registration number': 'MH12CD5550',
    'Previous policy end date': inDays(11),
    'No-claim bonus (previous policy)': '0 %',
    'Date of birth': ARVIND['Date of birth'],
    'Does the owner have a driving licence?': 'Yes',
    [WAIVER]: 'No',
  });
  await fill(page, { Make: 'Halvora', Model: 'Ember 1.5 (HE15)' });
  await press(page, 'See prices');
  await press(page, 'Continue');
  await expect(page.getByLabel('Engine number')).toHaveValue('EN881');
  // Details taken over from the cancelled policy are locked, while fields that the seller fills in
  // stay open.
  await expect(page.getByLabel('Engine number')).toBeDisabled();
  await expect(page.getByLabel('Tyre brand')).toHaveValue('Gripwell');
  // The misspelling is corrected after the reload, which shows that the form still knows which
  // entries are the seller's own.
  await fill(page, { 'Area (optional)': 'Kothrdu' });
  await page.reload(); // the seller's own entries can still be corrected after a reload
  await expect(page.getByLabel('Engine number')).toBeDisabled();
  await fill(page, { 'Area (optional)': 'Kothrud' });
  await expect(page.getByRole('textbox', { name: 'Certificate valid until' })).toHaveValue(
    '04/03/2027',
  );
  await expect(page.getByRole('textbox', { name: 'End date of the liability policy' })).toHaveValue(
    '04/03/2027',
  );
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  const [saved] = await sale.sent('PrivateCarNew/UpdateVehicleDetails');
  // The policy's capacity of 1499 wins over that of the model, which is 1497 in the first test.
  // The policy says nothing about the fuel, so that still comes from the model.
  expect(saved.vehicleDetails).toMatchObject({
    engineNumber: 'EN881',
    engineCapacity: '1499',
    fuelType: 'Petrol', // from the model
    yearOfManufacture: '2021',
  });
});

/*
 * Browser tests of selling a vehicle policy, from the first form over covers, papers and proposer
 * to the summary, the consent and the payment. They run for the two-wheeler unless a group sets
 * the car as its product. Many tests let `sale.quote` create a quote at the stage they need, with
 * `changes` to its stored fields, and open it there instead of filling in the earlier forms. They
 * check the page and also the bodies of the requests, which `sale.sent` returns in the order of
 * sending. Failing or delayed replies have to be arranged before the step that sends the request.
 * Many dates are counted from today with `inDays`, since the rules on start and end dates depend
 * on the current day.
 */
import { WAIVER } from '../src/environments/insurer/vehicles';
import { CAR, TWO_WHEELER } from './products';
import { attach, fill, press, section } from './support/entries';
import { expectAccessible, hold, openTile, signIn } from './support/page';
import { ARVIND, CONTACT } from './support/people';
import { agree, bar, declare, inDays, message, pay, results } from './support/sale';
import { expect, test } from './support/test';

// Holds for the whole file. Groups that call `test.use` with another product override it for their
// own tests.
test.use({ product: TWO_WHEELER });

/**
 * What the vehicle form asks of a person who owns the vehicle. For a company the question about
 * the licence is absent, so these entries can't be filled in there.
 */
const OWNER = {
  'Date of birth': ARVIND['Date of birth'],
  'Does the owner have a driving licence?': 'Yes',
};
/**
 * This PIN code fits a vehicle with an MH12 number. The papers are refused if the PIN code lies
 * outside the state of the RTO, so a test with another state can't use it unchanged.
 */
const HOME = { 'House and street': '14 Lake View Road', 'PIN code': '411038' };

test('an agent insures a motorcycle that was inspected', async ({ page, sale }) => {
  // The reply to the check of the RTO arrives two seconds late, while the form is already being
  // filled in. The delay has to be set before the number is typed.
  await sale.fail('/api/duz/common/LookupService/validateRTOName', { late: 2000 });
  await signIn(page);
  await openTile(page, 'Two-wheeler Damage and liability');
  await fill(page, {
    'Damage and liability': true,
    'Date of registration': '12/05/2022',
    'Registration number': 'mh12ab4320',
  });
  // The RTO was not entered: it follows from the first four characters of the number, here “mh12”,
  // which is accepted in small letters. The requests checked below contain the number as “MH12 AB
  // 4320”.
  await expect(page.getByLabel('RTO')).toHaveValue('MH12-PUNE');
  await fill(page, { Make: 'Zorvane', Model: 'Trail 350 (ZT350)' });
  await expect(page.getByText('290 kg')).toBeVisible();
  // The previous policy ended 40 days ago. This gap is why the papers later say that the insurer
  // may want an inspection.
  await fill(page, {
    'Previous policy end date': inDays(-40),
    'No-claim bonus (previous policy)': '20 %',
    ...OWNER,
    [WAIVER]: 'Yes',
  });
  await expectAccessible(page);
  await press(page, 'See prices');

  await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
  // The price is remembered as text, so that the next check can wait until the old amount has gone
  // from the bar. The test needs no knowledge of the premium itself.
  const before = await bar(page).getByText('₹').first().textContent();
  await press(page, 'Lower: Value');
  await expect(bar(page)).not.toContainText(before!);
  await fill(page, { 'Engine protector': true });
  await fill(page, {
    'Where is the vehicle parked?': 'In a basement',
    'Electrical accessories': true,
  });
  // These two fields belong to “Electrical accessories” and are filled in after that cover has
  // been switched on. In the saved request they appear as one entry in the list of accessories.
  await fill(page, { Accessory: 'Fog lamps', 'Accessory value in rupees': '4000' });
  await expectAccessible(page);
  await press(page, 'Continue');

  await expect(page.getByText('The insurer may want an inspection')).toBeVisible();
  // A PIN code from another state comes first, to see that Continue stops with an error. `HOME`
  // then replaces it with one that fits the RTO.
  await fill(page, { 'PIN code': '560038' });
  await press(page, 'Continue');
  await expect(page.getByText('Enter a PIN code in the state of the RTO')).toBeVisible();
  await fill(page, { ...HOME, 'Engine number': 'en5520184', 'Chassis number': 'CH7730192844' });
  await fill(page, {
    'Is there a pollution certificate?': 'No',
    Insurer: 'Narmada General Insurance',
  });
  await fill(page, { 'Branch (optional)': '1-NORTH-WEST', 'Policy number': 'ng204417' });
  // The kind of policy is chosen before the details of the separate liability policy are entered.
  // The answer “false” below says that it was with another insurer, whose name is then filled in.
  await fill(page, { 'Kind of policy': 'Separate OD and TP policy' });
  await fill(page, {
    'The liability policy was with the same insurer': false,
    'Liability insurer': 'Sagar Assurance',
    'Liability policy number': 'SA5501',
    'End date of the liability policy': inDays(-40),
    'Main area of use': 'Highways',
    Ownership: 'Second owner',
  });
  // The seller names just the service. The result “Approved” is not typed in by the test but has
  // to appear in the section by itself.
  await fill(page, { 'Was the vehicle inspected?': 'Yes', 'Inspected by': 'Axion service' });
  await expect(section(page, 'Inspection')).toContainText('Approved');
  await expectAccessible(page);
  await press(page, 'Continue');

  await fill(page, { 'First name': 'Arvind', 'Last name': 'Mehta', ...CONTACT });
  await fill(page, { 'E-mail': 'arvind@ruvivo.example' }); // a bank's staff can also insure themselves
  await fill(page, {
    Nominee: {
      'Relationship to the proposer': 'Brother',
      Name: 'Mohan Mehta',
      'Date of birth': '01/01/1980',
    },
  });
  await expect(section(page, 'Tax details')).not.toContainText('Date of the proposal');
  await expectAccessible(page);
  // From here on the lookup of the state replies without a state. It is arranged before the second
  // address is entered, so that the sale has to go on with a city alone.
  await page.route('**/SearchState?*', (look) => look.fulfill({ json: { code: 'E-0010' } }));
  await fill(page, { 'Lives at the registration address': false });
  await fill(page, { 'House and street': '3 Hill Road', 'PIN code': '403001', City: 'Panaji' });
  await press(page, 'Continue');

  await expect(section(page, 'Cover')).toContainText('Engine protector');
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();

  // The next sale uses the agent's own id again.
  expect(await page.evaluate(() => sessionStorage.getItem('auth'))).toContain('VM318204');
  // The first price is requested before anybody has entered a nominee. The request therefore
  // carries fixed values in these fields, while the real nominee appears in the saved proposal
  // checked below.
  const [first] = await sale.sent('CalculatePremium');
  expect(first).toMatchObject({
    authenticationDetails: { agentId: 'RORO' },
    proposerDetails: { nomineeName: 'xxxxxxxxx', relationshipWithNominee: 'Aunt' },
    vehicleDetails: { registrationNumber: 'MH12 AB 4320', policyTerm: 1, hdnDepreciation: true },
  });
  // The quote can be saved more than once on the way, so the last request is taken: it has to
  // contain the papers as well as the proposer. The policy number typed as “ng204417” must arrive
  // in capitals.
  const saved = (await sale.sent('UpdateVehicleDetails')).at(-1)!;
  expect(saved.vehicleDetails).toMatchObject({
    previousInsurerBranch: '1-NORTH-WEST',
    previousPolicyNo: 'NG204417',
    previousinsurersCorrectAddress: 'NORTH-WEST Road',
    previousPolicyType: 'Separate OD and TP policy',
    previousTPInsurer: 'Sagar Assurance',
    previousTPPolicyNo: 'SA5501',
    vehicleMostlyDrivenOn: 'Highways',
    vehicleOwnership: 'Second owner',
    vIRStatus: 'Approved',
    coveredParkingOrGroundParking: 'Yes',
    electricalAccessories: {
      electronicAccessoriesDetails: [{ NameOfElectronicAccessories: 'Fog lamps', Value: '4000' }],
    },
  });
  expect(saved.proposerDetails).toMatchObject({
    nomineeName: 'Mohan Mehta',
    permanentPincode: '403001',
    permanentCity: 'Panaji',
    permanentState: '', // the state could not be looked up
  });
});

// Follows the start date through its cases. Without other entries it is today; with a previous
// policy that ends in 7 days it is day 8; without a previous policy it is today again. A date
// typed by the seller, here day 2, stays when the answer about the previous policy changes.
test('a policy starts after the previous one, or on the date that the seller enters', async ({
  page,
  sale,
}) => {
  // Just the sign-in of this quote is used. The form itself is opened for a new quote, so the
  // stored vehicle plays no part.
  const { auth } = await sale.quote('quoted');
  await sale.open('get-quote?status=new', { auth });
  const start = page.getByRole('textbox', { name: 'Policy start date' });
  await expect(start).toHaveValue(inDays(0));
  await fill(page, { 'Previous policy end date': inDays(7) });
  await expect(start).toHaveValue(inDays(8));
  // After a reload the form must still know that the date was worked out and not typed. Otherwise
  // day 8 would remain when the previous policy is taken away.
  await page.reload();
  await fill(page, { 'Was the vehicle insured before?': 'No' });
  await expect(start).toHaveValue(inDays(0));

  await fill(page, { 'Policy start date': inDays(2), 'Was the vehicle insured before?': 'Yes' });
  await expect(start).toHaveValue(inDays(2));
  // The previous policy still ends on day 7, after the start on day 2, so the two policies would
  // overlap. Clicking the entry in the message must take the seller to the field concerned.
  await press(page, 'See prices');
  const asked = message(page).getByRole('listitem');
  await asked.getByText('Policy start date').click();
  await expect(start).toBeFocused();
  await expect(start).toHaveAccessibleDescription(/Dual Insurance is not allowed/);
  // The error is at the start date but is solved by another field: with an end on day 1, the start
  // on day 2 is valid. The check of one date has to run again when the other changes.
  await fill(page, { 'Previous policy end date': inDays(1) });
  await expect(start).toHaveAttribute('aria-invalid', 'false');
});

test('without a previous policy, a saved quote keeps its own start date', async ({
  page,
  sale,
}) => {
  await sale.reopen(await sale.quote('proposer'));
  await press(page, 'Change: Vehicle');
  const start = page.getByRole('textbox', { name: 'Policy start date' });
  // Tomorrow is the start date stored in the quote. It has to survive the opening of the form,
  // where a new quote would begin with today.
  await expect(start).toHaveValue(inDays(1));
  const end = page.getByRole('textbox', { name: 'Previous policy end date' });
  await end.clear();
  // Typed key by key, so that the form sees unfinished dates on the way. The result must still be
  // the day after the complete date: day 3 gives day 4.
  await end.pressSequentially(inDays(3));
  await expect(start).toHaveValue(inDays(4));
  // The date returns to the one from the saved quote, day 1, and not to today as in a new quote.
  await fill(page, { 'Was the vehicle insured before?': 'No' });
  await expect(start).toHaveValue(inDays(1));
});

const NEVER_INSURED = { productName: '', registrationNumber: '', previousPolicyExpiryDate: '' };

for (const [age, cover, history] of [
  ['Registered', 'Bundled', {}],
  ['New', 'Comprehensive', NEVER_INSURED],
] as const) {
  // The stored kind of cover is not among those the form offers for such a vehicle. The form shows
  // it all the same and must send it back unchanged.
  test(`a saved quote keeps a kind of cover that is not offered: ${age}, ${cover}`, async ({
    page,
    sale,
  }) => {
    const changes = { vehicleDetails: { typeOfCover: cover, ...history } };
    await sale.reopen(await sale.quote('proposer', { changes }));
    await press(page, 'Change: Vehicle');
    await expect(page.getByText('Damage and liability', { exact: true })).toBeVisible();
    // The date of birth is the one entry that the test changes. The kind of cover in the request
    // can therefore come from nowhere but the saved quote.
    await fill(page, { 'Date of birth': '14/03/1979' });
    await press(page, 'See prices');
    await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
    const [{ vehicleDetails }] = await sale.sent('CalculatePremium');
    expect(vehicleDetails).toMatchObject({ typeOfCover: cover });
  });
}

test('a company insures a new scooter', async ({ page, sale }) => {
  const { auth } = await sale.quote('quoted');
  await sale.open('get-quote?status=new', { auth });
  await fill(page, { 'Is the two-wheeler new?': 'New' });
  // A new vehicle has no registration number from which the RTO could follow, so the seller
  // chooses it directly.
  await fill(page, { 'Damage and liability': true, RTO: 'MH12-PUNE', Make: 'Kestivo' });
  await fill(page, { Model: 'City 125 (KC125)', 'Who owns the vehicle?': 'A company' });
  await expect(section(page, 'Vehicle')).toContainText('124 cc');
  // Checked after the details of the model have appeared, because a missing question proves
  // nothing while the form is still building up. A company has no driving licence, so the question
  // must be gone.
  await expect(page.getByText('Does the owner have a driving licence?')).toHaveCount(0);
  await fill(page, { [WAIVER]: 'No' });
  // The model has no list of uses, so the form offers the usual ones.
  await expect(page.getByRole('combobox', { name: 'Use' })).toContainText('Private');
  await fill(page, { Use: 'Hire or reward' });
  await press(page, 'See prices');
  // Two answers decide which accident covers are offered: the use for hire brings the one for a
  // paid driver, and a company as the owner removes the one for the owner.
  await expect(page.getByText('Accident cover for a paid driver')).toBeVisible();
  await expect(page.getByText('cover for the owner')).toHaveCount(0);
  await press(page, 'Continue');
  // This chassis number has 10 characters and is refused for the new scooter; the one entered next
  // has 17 and passes. The motorcycle in the first test, which is already registered, gets by with
  // 12.
  await fill(page, { ...HOME, 'Engine number': 'EN5520184', 'Chassis number': 'CH77301928' });
  await fill(page, { 'Is there a pollution certificate?': 'No' });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Chassis number');
  await fill(page, { 'Chassis number': 'CH773019284455667' });
  await press(page, 'Continue');

  await expect(page.getByText('Its address is the registration address')).toBeVisible();
  const number = page.getByLabel('GST number');
  await expect(number).toHaveAccessibleDescription(/registered in Maharashtra like the vehicle/);
  await fill(page, { 'Full name of the company': 'Nilgiri Tea', ...CONTACT });
  // A GST number starts with two digits for the state, followed by the ten characters of the PAN.
  // So 27 fits a vehicle in Maharashtra, and 33 belongs to another state. The second number is
  // refused because of the short company name: it is accepted below, once the full name is
  // entered.
  for (const [typed, problem] of [
    ['27RAZUR4821I1Z5', 'Vudedev PAN no. cannot be used'],
    ['27ABCCN4321K1Z5', 'Correct GSTN/Full Corporate Entity name is required'],
    ['33ABCPN4321K1Z5', 'belongs to another state'],
    ['27ABCPN4321K1Z9', 'was cancelled'],
  ]) {
    // The field has to be left for the check to run, hence the `blur` after each number. The error
    // is looked for in the box around this very field, so that a message elsewhere doesn't count.
    await number.fill(typed);
    await number.blur();
    await expect(page.locator('ui-text', { has: number })).toContainText(problem);
  }
  // The name is completed before the number is entered again, since the number is compared with
  // the name. The PAN is then taken from characters 3 to 12: “27ABCCN4321K1Z5” gives “ABCCN4321K”.
  await fill(page, { 'Full name of the company': 'Nilgiri Tea Private Limited' });
  await number.fill('27ABCCN4321K1Z5');
  await expect(page.getByLabel('PAN (optional)')).toHaveValue('ABCCN4321K');
  await press(page, 'Continue');
  await expect(section(page, 'Proposer')).toContainText('Nilgiri Tea Private Limited');

  const saved = (await sale.sent('UpdateVehicleDetails')).at(-1)!;
  // A company is saved with its own form of address and without a date of birth. The field must be
  // missing altogether, and the same holds for the registration number of a new vehicle.
  expect(saved.proposerDetails).toMatchObject({ title: 'M/s', nomineeName: '' });
  expect(saved.proposerDetails).not.toHaveProperty('dateOfBirth');
  expect(saved.vehicleDetails).toMatchObject({
    productName: 'BrandNewTwoWheeler',
    typeOfUsage: 'Hire or reward',
  });
  expect(saved.vehicleDetails).not.toHaveProperty('registrationNumber');
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

// The stored policy is of the kind “Comprehensive”, and it has to stay so: the switch adds the
// details of a liability policy without changing the kind. The insurer of that policy is not
// entered in this test but is expected in the request.
test('a separate liability policy can be entered for any kind of previous policy', async ({
  page,
  sale,
}) => {
  await sale.reopen(await sale.quote('proposer'));
  await press(page, 'Change: Papers');
  await fill(page, { 'Third-party liability was covered by a separate policy': true });
  const policy = {
    'Liability policy number': 'NG55',
    'End date of the liability policy': inDays(0),
  };
  await fill(page, policy);
  await press(page, 'Continue');
  // The papers are opened once more to see that the number was not just sent, but is also read
  // back into the form.
  await press(page, 'Change: Papers');
  await expect(page.getByLabel('Liability policy number')).toHaveValue('NG55');
  const [{ vehicleDetails }] = await sale.sent('UpdateVehicleDetails');
  expect(vehicleDetails).toMatchObject({
    previousPolicyType: 'Comprehensive',
    previousTPInsurer: 'Sagar Assurance',
    previousTPPolicyNo: 'NG55',
  });
});

test('own damage can be insured in addition to a liability policy', async ({ page, sale }) => {
  const address = '/api/public/orvexpolicyservices/getCompanyBranchAddress';
  // Nine failures are enough to outlast repeated attempts. The address of the branch is an extra,
  // so the papers must be accepted without it.
  await sale.fail(address, { how: 'status 500', times: 9 });
  const changes = { vehicleDetails: { typeOfCover: 'StandAlone' } };
  await sale.open('vehicle-details', await sale.quote('quoted', { changes }));
  await fill(page, { ...HOME, 'Engine number': 'EN5520184', 'Chassis number': 'CH7730192844' });
  await fill(page, { 'Is there a pollution certificate?': 'No' });
  await fill(page, { Insurer: 'Narmada General Insurance', 'Policy number': 'NG204417' });
  await fill(page, { 'Branch (optional)': '1-NORTH-WEST' });
  // The start on day 2 lies after the end on day 1, so both dates are wrong and each has to show
  // its own error. The corrected period runs from 300 days ago to 400 days ahead.
  await fill(page, {
    'Liability policy': {
      'Liability insurer': 'Narmada General Insurance',
      'Liability policy number': 'NG55',
      'Start date of the liability policy': inDays(2),
      'End date of the liability policy': inDays(1),
      City: 'Pune',
    },
  });
  await press(page, 'Continue');
  await expect(page.getByText('TP Inception Date should not be greater')).toBeVisible();
  await expect(page.getByText('TP Expiry Date Should not be less')).toBeVisible();
  await fill(page, {
    'Start date of the liability policy': inDays(-300),
    'End date of the liability policy': inDays(400),
  });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  const [{ vehicleDetails }] = await sale.sent('UpdateVehicleDetails');
  expect(vehicleDetails).toMatchObject({ cpaCoverisRequired: 'Yes', cpaSumInsured: '1500000' });
});

test('the insurer has to approve a luxury model before the payment', async ({ page, sale }) => {
  // The model decides that the insurer has to approve the sale, and that two documents are needed
  // before it is asked.
  const changes = { vehicleDetails: { vehicleModelCode: 'ZG1200', modelName: 'Grand 1200' } };
  const quote = await sale.quote('proposer', { changes });
  await sale.open('quote-summary', quote);
  await expect(message(page)).toContainText(
    'Add these documents first: Occupation Proof, Pan Card',
  );
  await attach(page, 'Occupation Proof', 'scan 1.2.PDF');
  // `toHaveText` compares the whole message, so the first document must have left the list while
  // the second is still in it.
  await expect(message(page)).toHaveText('Add these documents first: Pan Card');
  const another = page.getByRole('button', { name: 'Add another file: Occupation Proof' });
  await expect(another).toBeVisible();
  // One kind of document can consist of several files. The second one must be added to the first
  // and not replace it.
  await attach(page, 'Occupation Proof', 'page 2.pdf');
  await expect(page.getByText('scan 1.2.PDF, page 2.pdf')).toBeVisible();
  const told = '/api/public/orvexpolicyservices/updateDocumentUpload';
  // The insurer's notice that the documents are complete fails at the first attempt. The sale
  // still goes to the insurer, and the notice has to be sent again later.
  await sale.fail(told, { how: 'status 500' });
  await attach(page, 'Pan Card', 'Card.DOCX');
  await expect(message(page)).toContainText('The insurer has to approve');
  await expect(bar(page)).toContainText('With the insurer');
  await expect(page.getByText('The model is a luxury model')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toHaveCount(0);
  // Takes the first value in the body of the first upload. The name “scan 1.2.PDF” is sent as
  // “scan 1_2.pdf”: the inner dot becomes an underscore and the ending is in small letters.
  const [[file]] = (await sale.sent('DocumentUpload')).map((sent) => Object.values(sent));
  expect(file).toMatchObject({ fileName: 'scan 1_2.pdf', fileType: 'Occupation Proof' });

  await sale.reopen(quote); // only now is the insurer told that the documents are complete
  await expect(message(page)).toContainText('The insurer has to approve');
  expect(await sale.sent(told)).toHaveLength(2);
  // The quote is also found through the list, with its status for the approval. After the reload
  // the approval has arrived, so the customer can agree and pay.
  await sale.open('search-pending-quotes', { auth: quote.auth });
  await expect(results(page).first()).toContainText('Authorization-Required');
  await press(page, `Open quote ${quote.quoteId}`);
  await expect(bar(page)).toBeVisible();
  await page.reload();
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
  // The quote was opened, reopened and reloaded in this test. None of that may ask the insurer for
  // an approval a second time.
  expect(
    await sale.sent('/api/backend/twowheeler/Services/TwoWheeler/saveMotorQuoteDetails'),
  ).toHaveLength(1);
});

test('opening the covers requests no price until the discount changes', async ({ page, sale }) => {
  await sale.reopen(await sale.quote('proposer'));
  await press(page, 'Change: Cover');
  await expect(page.getByLabel('Value in rupees')).toHaveAccessibleDescription(/^From ₹/);
  // Wait until the network is quiet before counting. A price request that started a little later
  // would otherwise be missed, and the zero would prove nothing.
  await page.waitForLoadState('networkidle');
  expect(await sale.sent('CalculatePremium')).toHaveLength(0);
  await fill(page, { 'Final discount in percent (optional)': '40' });
  await press(page, 'Continue');
  await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeVisible();
  // The 40 percent are not sent as such: the field `addlDiscount` of the last request contains
  // -0.05. Exactly one of the requests goes without an additional discount.
  const priced = await sale.sent('CalculatePremium');
  expect(priced.filter(({ vehicleDetails }) => !vehicleDetails.addlDiscount)).toHaveLength(1);
  expect(priced.at(-1)!.vehicleDetails).toMatchObject({ addlDiscount: -0.05 });
});

test('a customer agrees and pays with a link', async ({ page, sale }) => {
  // The policy starts today and the previous one ended yesterday. A link would therefore have to
  // be paid on the same day, which is what the name of the option must say.
  const vehicleDetails = {
    policyStartDate: `${inDays(0)} 23:59:59`,
    previousPolicyExpiryDate: inDays(-1),
  };
  const { auth, quoteId, record } = await sale.quote('proposer', { changes: { vehicleDetails } });
  await sale.open('quote-summary', { auth, quoteId, record });
  const link = page.getByRole('radio', { name: 'Send a payment link' });
  await expect(link).toHaveAccessibleName(/has to pay today. Or choose a later start/);
  await fill(page, { 'Send a payment link': true });
  await press(page, 'Send the link');
  await expect(page.getByText('The link is on its way')).toBeVisible();
  // Clearing the session storage takes away the agent's sign-in. The same page then opens the
  // quote as a customer, who gets a link for changing the proposer but none for the papers.
  await page.evaluate(() => sessionStorage.clear());
  await page.goto(sale.at(`quote-summary?quoteid=${quoteId}`));
  await expect(page.getByRole('link', { name: 'Change: Proposer' })).toBeVisible();
  await expect(page.getByRole('link', { name: 'Change: Papers' })).toHaveCount(0);
  await page.goto(sale.at('vehicle-details')); // closed to customers, who could waive the inspection there
  await expect(page.getByRole('button', { name: 'Sign in' })).toBeVisible();
  await page.goto(sale.at(`quote-summary?quoteid=${quoteId}`));
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

test('an e-mail address can be added in order to send a payment link', async ({ page, sale }) => {
  const link = page.getByRole('radio', { name: 'Send a payment link' });
  // Without an e-mail address the summary shows a hint in place of the option to send a link.
  // Adding the address has to swap the two.
  const changes = { proposerDetails: { emailId: '' } };
  await sale.open('quote-summary', await sale.quote('proposer', { changes }));
  await expect(page.getByText('To send a payment link, add an e-mail address')).toBeVisible();
  await expect(link).toHaveCount(0);
  await expectAccessible(page);
  await press(page, 'Add e-mail');
  await fill(page, { 'E-mail (optional)': 'arvind@example.com' });
  await press(page, 'Continue');
  await expect(link).toBeVisible();
  await expect(page.getByText('To send a payment link')).toHaveCount(0);
});

test("an optional document is listed as missing, but doesn't stop the sale", async ({
  page,
  sale,
}) => {
  const changes = { vehicleDetails: { ncbprevious: '50' } };
  await sale.reopen(await sale.quote('proposer', { changes }));
  // The text has no space between the name of the document and “Still missing” because both stand
  // in neighbouring elements, whose contents are joined.
  await expect(section(page, 'Documents')).toContainText('Previous Policy CopyStill missing');
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

test('a policy for two years keeps its term', async ({ page, sale }) => {
  // The term of two years exists only in the stored quote. The test doesn't choose it anywhere, so
  // a form that falls back to a usual term would show up in the requests.
  const changes = { vehicleDetails: { policyTerm: 2 } };
  await sale.reopen(await sale.quote('proposer', { changes }));
  await expect(bar(page)).toContainText('2 years');
  await press(page, 'Change: Vehicle');
  await fill(page, { 'Date of birth': '14/03/1979' });
  await press(page, 'See prices');
  // Waiting for the heading before Continue keeps the loop from pressing the button of the
  // previous page twice.
  for (const title of ['Choose the covers', PAPERS, PROPOSER]) {
    await expect(page.getByRole('heading', { name: title })).toBeVisible();
    await press(page, 'Continue');
  }
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
  for (const call of ['CalculatePremium', 'UpdateVehicleDetails']) {
    // A set removes repeated values, so the comparison fails if a single request has another term,
    // and also if no request was sent.
    const terms = (await sale.sent(call)).map(({ vehicleDetails }) => vehicleDetails.policyTerm);
    expect(new Set(terms)).toEqual(new Set([2]));
  }
});

test("a customer can't open the forms that the agent has to complete", async ({ page, sale }) => {
  // The quote has a price, but its papers and its proposer haven't been entered. A customer can't
  // open the form for the papers, so the page has to refer to the agent.
  const { quoteId } = await sale.quote('quoted');
  await page.goto(sale.at(`quote-summary?quoteid=${quoteId}`));
  await expect(page.getByText('Your agent has to complete this proposal')).toBeVisible();
  await expect(bar(page)).toHaveCount(0);
});

test('a customer is told that the agent has to choose a new start date', async ({ page, sale }) => {
  const { quoteId } = await sale.quote('proposer');
  // The stored policy starts tomorrow, so a clock that is three days ahead is past that date. It
  // has to be set before the page opens, as the page compares the date when it loads the quote.
  await page.clock.setSystemTime(Date.now() + 3 * 86_400_000);
  await page.goto(sale.at(`quote-summary?quoteid=${quoteId}`));
  await expect(message(page)).toHaveText('The start date of the policy has passed');
  await expect(page.getByText('Your agent has to complete this proposal')).toBeVisible();
});

for (const product of [TWO_WHEELER, CAR]) {
  test.describe(`${product.name}: a quote that was left after its price`, () => {
    test.use({ product });

    test('is saved before the customer agrees, and not afterwards', async ({
      page,
      sale,
      standIn,
    }) => {
      await sale.reopen(await sale.quote('proposer')); // looks complete
      const refusal = { StatusCode: 'E-0011', Message: 'It has to be inspected' };
      await page.route(
        '**/UpdateVehicleDetails',
        (route) => route.fulfill({ json: { PREMIUMDETAILS: { Status: refusal } } }),
        { times: 1 },
      );
      await declare(page);
      // The button has to save the quote before it asks the customer. So the refusal appears now,
      // and not after the customer has agreed.
      await press(page, 'Ask for consent');
      await expect(message(page)).toContainText('It has to be inspected');
      await press(page, 'Change: Papers');
      await fill(page, { 'Was the vehicle inspected?': 'Yes', 'Inspected by': 'Axion service' });
      await press(page, 'Continue');
      await agree(page);
      await pay(page);
      await expect(page.getByText('The premium has been paid')).toBeVisible();
      const calls = (await standIn.requests()).map(({ path }) => path.split('/').at(-1)!);
      // A position in the list of requests stands for a point in time. `lastIndexOf` takes the
      // final call of each kind, so a save after the consent would get a higher position than
      // `Validate` and fail the test.
      const [saved, agreed, sent] = ['UpdateVehicleDetails', 'Validate', 'GProposalService'].map(
        (call) => calls.lastIndexOf(call),
      );
      expect(saved).toBeLessThan(agreed);
      expect(agreed).toBeLessThan(sent);
    });

    test('shows the customer only what the customer has agreed to', async ({
      isMobile,
      page,
      other: customer,
      sale,
    }) => {
      const quote = await sale.quote('consented');
      await sale.reopen(quote);
      await press(page, 'Change: Vehicle');
      // The new number is used for a price, but the agent stops at the papers. The change is
      // therefore unfinished, and the customer still has to see the old number 4320 and be able to
      // pay for it.
      await fill(page, { 'Registration number': 'MH12 AB 4326' });
      await press(page, 'See prices');
      await press(page, 'Continue');
      await expect(page.getByLabel('Engine number')).toBeVisible();

      await customer.goto(sale.linkTo(quote.quoteId));
      await expect(section(customer, 'Vehicle')).toContainText('MH12 AB 4320');
      await expect(customer.getByRole('button', { name: 'Pay now' })).toBeEnabled();

      // Leaving has to be confirmed now, since there is an unfinished change. After Cancel the
      // sale must go on with the entries intact, down to the new number on the summary.
      await press(page, isMobile ? 'Home' : 'Ravodod');
      await press(page.getByRole('dialog', { name: 'Leave this sale?' }), 'Cancel');
      await press(page, 'Continue');
      await expect(page.getByRole('heading', { name: PROPOSER })).toBeVisible();
      await press(page, 'Continue');
      await expect(section(page, 'Vehicle')).toContainText('MH12 AB 4326');
      await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
    });

    // The counterpart of the test above: going through the forms without another entry doesn't
    // count as a change. If it did, the home button would open the question and the address would
    // not change.
    test('can be left without a warning if nothing was changed', async ({
      isMobile,
      page,
      sale,
    }) => {
      await sale.reopen(await sale.quote('consented'));
      await press(page, 'Change: Vehicle');
      await press(page, 'See prices');
      await press(page, 'Continue');
      await expect(page.getByLabel('Engine number')).toBeVisible();
      await press(page, isMobile ? 'Home' : 'Ravodod'); // without a question whether to leave the sale
      await expect(page).toHaveURL(/\/$/);
    });
  });

  test.describe(`${product.name}: at the same price`, () => {
    test.use({ product });

    test('a consent stays valid when the code service replies with another status', async ({
      page,
      sale,
    }) => {
      await sale.reopen(await sale.quote('consented'));
      await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
      // The reply has a status that differs from the usual one, but no statement that the consent
      // is void. The page must go by the consent it already has.
      const told = { OTPRESULT: { STATUS: { StatusCode: 'E-0001' } } };
      await page.route('**/OTP/Generate', (route) => route.fulfill({ json: told }));
      // The wait is set up before the reload, because a reply that arrives before anybody waits
      // for it is missed. The button is checked again after the reply, when it could have had an
      // effect.
      const asked = page.waitForResponse('**/OTP/Generate');
      await page.reload();
      await asked;
      await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
    });

    test('a new plan and a new sum insured each need a new consent', async ({
      page,
      other: customer,
      sale,
    }) => {
      // The quote starts with Plan A and a sum of 3500000, which the page shows as ₹35 lakh. One
      // step lower gives ₹34 lakh.
      const covers = { hdnFullInvoice: true, fullInvoicePlan1: 'Yes' };
      const changes = { vehicleDetails: { ...covers, enhancedPACoverForCpa: '3500000' } };
      const quote = await sale.quote('consented', { changes });
      await customer.goto(sale.linkTo(quote.quoteId));
      await expect(section(customer, 'Cover')).toContainText('Full invoice (Plan A)');
      await expect(section(customer, 'Cover')).toContainText('for the owner (₹35 lakh)');
      await expect(customer.getByRole('button', { name: 'Pay now' })).toBeEnabled();
      await sale.reopen(quote);
      await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
      // The price is kept in order to show at the end that it is the same. A consent that was
      // compared by price alone would miss both changes.
      const price = await bar(page).getByText('₹').first().textContent();

      await press(page, 'Change: Cover');
      await fill(page, { 'Which plan?': 'Plan B' });
      await press(page, 'Continue');
      await expect(page.getByText('consent is needed again: see “Cover”')).toBeVisible();
      // The customer agrees again after the new plan. Without this, the later request for consent
      // could still be due to the plan and would say nothing about the sum insured.
      await agree(page);
      await press(page, 'Change: Cover');
      await press(page, 'Lower: More accident cover for the owner: sum insured');
      await press(page, 'Continue');
      await expect(section(page, 'Cover')).toContainText('for the owner (₹34 lakh)');
      await expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();
      await expect(bar(page)).toContainText(price!);

      await customer.reload();
      await expect(section(customer, 'Cover')).toContainText('Full invoice (Plan B)');
      await expect(customer.getByRole('button', { name: 'Agree by code' })).toBeEnabled();
    });
  });
}

// The two rounds differ in the stored use. In both of them, choosing “Private” must leave the
// consent valid, so the second value counts as the same use.
for (const typeOfUsage of ['Private', '']) {
  test(`another use than "${typeOfUsage}" needs a new consent, even at the same price`, async ({
    page,
    sale,
  }) => {
    const model = { vehicleModelCode: 'KC125', modelName: 'City 125', idv: 78700 };
    const vehicleDetails = { ...model, vehicleRegDate: inDays(-400), typeOfUsage };
    await sale.reopen(await sale.quote('consented', { changes: { vehicleDetails } }));
    // The order matters: the first choice has to keep “Pay now” enabled, as the loop expects it
    // again before the second choice, which then cancels the consent.
    for (const [use, next] of [
      ['Private', 'Pay now'],
      ['Hire or reward', 'Ask for consent'],
    ]) {
      await expect(page.getByRole('button', { name: 'Pay now' })).toBeEnabled();
      await press(page, 'Change: Vehicle');
      await fill(page, { Use: use });
      await press(page, 'See prices');
      for (const title of ['Choose the covers', PAPERS, PROPOSER]) {
        await expect(page.getByRole('heading', { name: title })).toBeVisible();
        await press(page, 'Continue');
      }
      await expect(section(page, 'Vehicle')).toContainText(use);
      await expect(page.getByRole('button', { name: next })).toBeEnabled();
    }
  });
}

test('the cover “Full invoice” needs a plan', async ({ page, sale }) => {
  await sale.open('premium-and-plans', await sale.quote('quoted'));
  await fill(page, { 'Full invoice': true });
  await expect(bar(page)).toContainText('Choose a plan for “Full invoice”');
  // Without a plan the cover has no price, so the sale is stopped at the button and not with an
  // error after pressing it.
  await expect(bar(page).getByRole('button', { name: 'Continue' })).toBeDisabled();
  await fill(page, { 'Which plan?': 'Plan A' });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: PAPERS })).toBeVisible();
  const sent = (await sale.sent('CalculatePremium')).map(({ vehicleDetails }) => vehicleDetails);
  // Makes sure that the cover was priced at least once. Otherwise the loop below could pass with
  // nothing but requests without the cover.
  expect(sent.filter(({ hdnFullInvoice }) => hdnFullInvoice).length).toBeGreaterThan(0);
  for (const { hdnFullInvoice, fullInvoicePlan1, fullInvoicePlan2 } of sent) {
    // The fields belong together in each request: with the cover, Plan A is “Yes” and Plan B is
    // “No”; without it, both are missing. So no request may contain the cover while the plan is
    // still open.
    const plan = hdnFullInvoice ? ['Yes', 'No'] : [undefined, undefined];
    expect([fullInvoicePlan1, fullInvoicePlan2]).toEqual(plan);
  }
});

// Goes through three vehicles in one quote. The engine number belongs to a vehicle, so it has to
// be empty after each change, whether it came from the saved quote or was typed a moment ago.
test('choosing another vehicle clears the details of the previous one', async ({ page, sale }) => {
  await sale.open('quote-summary', await sale.quote('consented'));
  await press(page, 'Change: Vehicle');
  await expect(page.getByLabel('Model')).toHaveValue('Trail 350 (ZT350)');
  await fill(page, { Make: 'Kestivo' });
  await expect(page.getByLabel('Model')).toHaveValue('');
  await fill(page, { Model: 'Rush 100 (KR100)', 'Registration number': 'MH12 AB 4326' });
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
  await press(page, 'Continue');
  await expect(page.getByLabel('Engine number')).toHaveValue('');
  // An entry for the second vehicle that hasn't been saved yet. Going back and choosing a third
  // one has to drop this as well.
  await fill(page, { 'Engine number': 'EN1' });
  await press(page, 'Back');
  await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
  await press(page, 'Back');
  // The model is that of the saved quote, but the registration number is new. The saved engine
  // number must not return just because the model fits again.
  await fill(page, { Make: 'Zorvane', Model: 'Trail 350 (ZT350)' });
  await fill(page, { 'Registration number': 'MH12 AB 4327' });
  await press(page, 'See prices');
  await press(page, 'Continue');
  await expect(page.getByLabel('Engine number')).toHaveValue('');
  await fill(page, { 'Engine number': 'EN99120', 'Chassis number': 'CH99120' });
  // The papers have to be entered again in full, including the previous insurer, before the
  // proposal can be finished. The old consent is gone too.
  await fill(page, { 'Is there a pollution certificate?': 'No' });
  await fill(page, { Insurer: 'Sagar Assurance', 'Policy number': 'SA204417' });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  await press(page, 'Continue');
  await expect(section(page, 'Vehicle')).toContainText('Zorvane Trail 350');
  await expect(bar(page)).toContainText('Ask for consent');
});

/**
 * The stored fields of an approved inspection. The date includes a time, which the form must not
 * show but has to send back as it was.
 */
const INSPECTED = {
  vehicleInspectionReport: 'true',
  serviceProvider: 'Axion service',
  VIRNumber: 'VIR4320',
  vIRStatus: 'Approved',
  vehicleInspectionDate: `${inDays(-1)} 10:00:00`,
};
/**
 * The liability policy ends in 20 days. That covers a start in the next days, but not one on day
 * 30, which one of the cases below enters.
 */
const LIABILITY = {
  tpInsurer: 'Narmada General Insurance',
  tpPolicyNumber: 'NG55',
  tpInceptionDate: `${inDays(-300)} 00:00:00`,
  tpExpiryDate: inDays(20),
  tpCity: 'Pune',
};

/**
 * Tests further up use these two titles as well. That works because their bodies run after the
 * whole file has been evaluated. Code that runs while the file loads, such as the title of a test
 * above, can't use them.
 */
const PAPERS = 'More about the two-wheeler';
const PROPOSER = 'Who is buying?';

// Each row changes one entry of a finished proposal. `before` adjusts the stored quote, `screen`
// is the form that has to stop the seller, and `asks` lists the fields it has to name.
for (const { changed, before, entries, screen, asks } of [
  {
    changed: 'the owner',
    entries: { 'Who owns the vehicle?': 'A company' },
    screen: PROPOSER,
    asks: ['Full name of the company'],
  },
  {
    changed: 'a company as the owner',
    before: {
      vehicleDetails: { vehicleRegisteredInTheNameOf: 'company', companyNameForCar: 'Nilgiri Tea' },
      proposerDetails: {
        firstName: '',
        lastName: '',
        nomineeName: '',
        nomineeDob: '',
        relationshipWithNominee: '',
      },
    },
    entries: { 'Who owns the vehicle?': 'A person', ...OWNER },
    screen: PROPOSER,
    asks: [
      'First name',
      'Nominee: relationship to the proposer',
      'Nominee: name',
      'Nominee: date of birth',
    ],
  },
  {
    changed: 'the previous policy',
    before: {
      vehicleDetails: {
        ...INSPECTED,
        isPreviousPolicyHolder: 'false',
        previousInsurerName: 'UNKNOWN',
        previousPolicyNo: '',
      },
    },
    entries: {
      'Was the vehicle insured before?': 'Yes',
      'Previous policy end date': inDays(0),
      'No-claim bonus (previous policy)': '20 %',
    },
    screen: PAPERS,
    asks: ['Insurer', 'Policy number'],
  },
  {
    changed: 'the number of an inspected vehicle',
    before: { vehicleDetails: INSPECTED },
    entries: { 'Registration number': 'MH12 AB 4326' },
    screen: PAPERS,
    asks: ['Inspected by'],
  },
  {
    changed: 'the state',
    entries: { 'Registration number': 'TN01 AB 4320' },
    screen: PAPERS,
    asks: ['PIN code'],
  },
  {
    changed: 'the start, past the end of the liability policy',
    before: { vehicleDetails: { typeOfCover: 'StandAlone' }, existingTPPolicyDetails: LIABILITY },
    entries: { 'Policy start date': inDays(30) },
    screen: PAPERS,
    asks: ['End date of the liability policy'],
  },
]) {
  // For “the state”, the number changes to TN01 while the stored PIN code belongs to the old
  // state. The covers let the seller pass, and the papers stop and ask for the PIN code alone.
  test(`a finished proposal is checked again after a change of ${changed}`, async ({
    page,
    sale,
  }) => {
    await sale.open('quote-summary', await sale.quote('proposer', { changes: before }));
    await press(page, 'Change: Vehicle');
    await fill(page, entries);
    await press(page, 'See prices');
    // Continue is also pressed on the form named in `screen`, because that is what brings up the
    // message. The loop ends there, as the next form must not open.
    for (const title of ['Choose the covers', PAPERS, PROPOSER]) {
      await expect(page.getByRole('heading', { name: title })).toBeVisible();
      await press(page, 'Continue');
      if (title === screen) break;
    }
    // With a list, `toHaveText` requires the same number of items in the same order. So the form
    // must not ask for anything beyond the entries that the change has made invalid.
    await expect(message(page).getByRole('listitem')).toHaveText(asks);
  });
}

test("saved papers stay valid while the registers can't be reached", async ({ page, sale }) => {
  const quote = await sale.quote('proposer', { changes: { vehicleDetails: INSPECTED } });
  const registers = '/api/public/orvexpolicyservices';
  // The four calls fail often enough for repeated attempts to fail as well. What was checked when
  // the quote was saved has to be accepted without them.
  for (const call of ['checkPinCodeValidation', 'getRTO', 'getRegRegionZone', 'getAxionInfo']) {
    await sale.fail(`${registers}/${call}`, { how: 'status 500', times: 9 });
  }
  await sale.reopen(quote);
  await press(page, 'Change: Papers');
  await expect(section(page, 'Inspection')).toContainText('VIR4320');
  await expect(section(page, 'Inspection')).not.toContainText('10:00');
  // The saved engine number is read from the form, so that it can be put back exactly. The
  // inspection report is tied to it.
  const engine = await page.getByLabel('Engine number').inputValue();
  await fill(page, { 'PIN code': '411039', 'Engine number': 'EN5520185' });
  await press(page, 'Continue');
  await expect(message(page)).toBeVisible(); // the inspection report was for another engine number
  await expect(page).toHaveURL(sale.at('vehicle-details'));
  await fill(page, { 'Engine number': engine });
  await press(page, 'Continue');
  await expect(section(page, 'Papers')).toContainText('Axion service, Approved');
  // The first save is the one after the number was put back, as the attempt with the other number
  // was stopped in the form. It must contain the inspection unchanged, with the time, and the new
  // PIN code.
  const [saved] = await sale.sent('UpdateVehicleDetails');
  expect(saved.vehicleDetails).toMatchObject({ ...INSPECTED, registrationState: 'MAHARASHTRA' });
  expect(saved.proposerDetails).toMatchObject({ ResidencePinCode: '411039' });
});

// The key becomes part of the title and the value is the reply of the address register. In both
// cases the state of the RTO can't be matched with the state of a PIN code.
for (const [what, dataInfo] of Object.entries({
  'no known city': [],
  'a state with another spelling in the address register': [
    { cityName: 'Bengaluru', stateName: 'Karnataka' },
  ],
})) {
  test(`a vehicle can be registered anywhere if its RTO has ${what}`, async ({ page, sale }) => {
    // Both sources for the place of the RTO are replaced, since the form could otherwise find the
    // state through the other one.
    await page.route('**/getCityAndState?*', (look) => look.fulfill({ json: { dataInfo } }));
    await page.route('**/getRTO', (look) => look.fulfill({ json: { cityList: [] } }));
    await sale.open('get-quote', await sale.quote('quoted'));
    await fill(page, { 'Registration number': 'KA01AB4320' });
    await press(page, 'See prices');
    await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
    await press(page, 'Continue');
    // The vehicle has a KA01 number, and the PIN code belongs to another part of the country. With
    // a known state this would be refused.
    await fill(page, { ...HOME, 'PIN code': '110001' });
    await press(page, 'Continue');
    // First make sure that the message is there, because of the missing engine number. Only then
    // does the absence of the PIN code in it show that the address was accepted.
    await expect(message(page)).toContainText('Engine number');
    await expect(message(page)).not.toContainText('PIN code');
  });
}

test('an inspection can be entered after days without cover', async ({ page, sale }) => {
  await sale.open('quote-summary', await sale.quote('proposer'));
  await press(page, 'Change: Vehicle');
  // The stored policy would have started on day 1. Moving the start to day 3 leaves days without
  // cover, after which the papers offer an inspection.
  await fill(page, { 'Policy start date': inDays(3) });
  await press(page, 'See prices');
  await expect(page.getByRole('heading', { name: 'Choose the covers' })).toBeVisible();
  await press(page, 'Continue');
  // The service has two reports for this vehicle, and KV4320 is shown at first. The other one can
  // be chosen by its number, and that number has to reach the request.
  await fill(page, { 'Was the vehicle inspected?': 'Yes', 'Inspected by': 'RA ZAD Aro' });
  await expect(section(page, 'Inspection')).toContainText('KV4320');
  await fill(page, { 'Report number': 'KV7701' }); // the second of two reports
  await expect(section(page, 'Inspection')).toContainText('KV7701');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  await press(page, 'Continue');
  await expect(section(page, 'Papers')).toContainText('RA ZAD Aro, Approved');
  await expect(section(page, 'Papers')).toContainText('KV7701');
  const saved = (await sale.sent('UpdateVehicleDetails')).at(-1)!;
  expect(saved.vehicleDetails).toMatchObject({ VIRNumber: 'KV7701' });

  await press(page, 'Change: Papers');
  // An inspection of this kind has no report to look up, so the date and the result are entered by
  // hand. They replace the report chosen before.
  const inspected = { 'Inspected by': 'Self Inspection', 'Date of inspection': inDays(0) };
  await fill(page, { ...inspected, Result: 'Approved' });
  await press(page, 'Continue');
  await expect(section(page, 'Papers')).toContainText('Self Inspection, Approved');
});

for (const product of [TWO_WHEELER, CAR]) {
  test.describe(`${product.name}: after days without cover`, () => {
    test.use({ product });

    test('the sale continues even without an inspection', async ({ page, sale }) => {
      // The previous policy ended 20 days ago. The page points out the inspection in two places,
      // but it is advice: Continue has to work without an answer to it.
      const changes = { vehicleDetails: { previousPolicyExpiryDate: inDays(-20) } };
      await sale.open('vehicle-details', await sale.quote('vehicle', { changes }));
      await expect(page.getByText('The insurer may want an inspection')).toBeVisible();
      await expect(section(page, 'Inspection')).toContainText('the insurer may want to inspect it');
      await press(page, 'Continue');
      await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
    });
  });
}

test('liability alone needs no waiver, and wrong dates show an error', async ({ page, sale }) => {
  const { auth } = await sale.quote('quoted');
  await sale.open('', { auth }, { globals: { enableTwoWheelerPolicy: true } });
  await press(page, 'Get a new quote');
  // Three dates are wrong at once: the start on day 91 is beyond the limit of 90 days, the
  // registration lies in the future, and the previous policy ends on day 95, after the new one
  // starts. Each must show its own error.
  await fill(page, { 'Liability only': true, 'Policy start date': inDays(91) });
  await fill(page, { 'Date of registration': inDays(1), 'Previous policy end date': inDays(95) });
  await page.getByRole('textbox', { name: 'Previous policy end date' }).blur();
  await expect(page.getByText('cannot be more than 90 days')).toBeVisible();
  await expect(page.getByText('less than or equal to system date')).toBeVisible();
  await expect(page.getByText('Dual Insurance is not allowed')).toBeVisible();
  // With the start on day 5 and the previous end on day 4, the policies follow each other without
  // a gap or an overlap.
  await fill(page, { 'Policy start date': inDays(5), 'Date of registration': '12/05/2022' });
  await fill(page, { 'Previous policy end date': inDays(4) });
  await expect(page.getByLabel('No-claim bonus')).toHaveCount(0);
  // A number without letters after the district is accepted as well, and the last check expects it
  // in the request just as it was typed.
  await fill(page, { 'Registration number': 'MH12 1234', Make: 'Kestivo', ...OWNER });
  await fill(page, { Model: 'Rush 100 (KR100)' });
  // The entries of an unfinished form have to survive a reload, including the model, whose choices
  // depend on the make.
  await page.reload();
  await expect(page.getByLabel('Model')).toHaveValue('Rush 100 (KR100)');
  await press(page, 'See prices');
  await press(page, 'Higher: Accident cover for the owner: sum insured');
  await fill(page, { "Damage to others' property, up to": '₹6,000' });
  // Switching the cover off and on again must keep the sum that was raised one step before. The
  // request is therefore expected to contain 1600000 and not the sum from the start.
  for (const on of [false, true]) await fill(page, { 'Accident cover for the owner': on });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'More about the two-wheeler' })).toBeVisible();
  const sent = (await sale.sent('CalculatePremium')).at(-1)!;
  expect(sent.vehicleDetails).toMatchObject({
    cpaSumInsured: '1600000',
    tppdLimit: '6000',
    registrationNumber: 'MH12 1234',
    typeOfUsage: 'Official',
  });
});

test('a summary opens even if other requests fail', async ({ page, sale }) => {
  // The age of this vehicle is the reason why the insurer has to approve it. The second quote,
  // with the usual date, needs no approval.
  const changes = { vehicleDetails: { vehicleRegDate: '12/05/2012' } };
  const old = await sale.quote('proposer', { changes });
  const quote = await sale.quote('proposer');
  await sale.fail('DocumentDetails', { how: 'status 500', times: 9 });
  // A single failure: the summary opens and reports that the insurer has not confirmed, and “Try
  // again” then gets through.
  await sale.fail('TwoWheeler/saveMotorQuoteDetails', { how: 'status 500' });
  await sale.reopen(old);
  await expect(page.getByText('has not confirmed yet')).toBeVisible();
  await expect(bar(page)).toContainText('Not confirmed yet');
  await press(bar(page), 'Try again');
  await expect(bar(page)).toContainText('With the insurer');
  // An empty reply takes the place of the details about documents. A quote that needs none must
  // still get as far as the consent.
  await page.route('**/DocumentAuthentication*', (route) => route.fulfill({ json: {} }));
  await sale.reopen(quote);
  await agree(page);
});

test('shows that the documents are being checked while the proposal goes to the insurer', async ({
  page,
  sale,
}) => {
  const changes = { vehicleDetails: { vehicleModelCode: 'ZG1200', modelName: 'Grand 1200' } };
  await sale.reopen(await sale.quote('proposer', { changes }));
  await attach(page, 'Occupation Proof');
  await expect(message(page)).toHaveText('Add these documents first: Pan Card');
  // The request is held until `release` is called. Without that, the text about the check could
  // come and go before the test has looked for it.
  const release = await hold(page, '**/saveMotorQuoteDetails*');
  // The wait is set up before the upload that triggers the request. After it has been seen, the
  // page is certain to be in the state between sending and reply.
  const request = page.waitForRequest('**/saveMotorQuoteDetails*');
  await attach(page, 'Pan Card');
  await request;
  await expect(page.getByText('Checking the documents')).toBeVisible();
  release();
  await expect(bar(page)).toContainText('With the insurer');
  await expect(page.getByText('Checking the documents')).toHaveCount(0);
});

test('the insurer gets a quote with its documents, even if their list loads slowly', async ({
  page,
  sale,
}) => {
  // The list of documents takes 3.5 seconds each time, for the whole test. The files are uploaded
  // in the meantime, so the page can't rely on the list to know that they are complete.
  await sale.fail('DocumentDetails', { late: 3_500, times: 99 });
  await sale.fail('TwoWheeler/saveMotorQuoteDetails', { how: 'status 500' });
  const changes = { vehicleDetails: { vehicleModelCode: 'ZG1200', modelName: 'Grand 1200' } };
  await sale.reopen(await sale.quote('proposer', { changes }));
  for (const document of ['Occupation Proof', 'Pan Card']) await attach(page, document);
  await expect(bar(page)).toContainText('Not confirmed yet');
  await expect(bar(page).getByRole('button', { name: 'Try again' })).toBeEnabled();
  // Exactly one attempt so far, the failed one. When the slow list arrives, the page must not send
  // the quote again by itself.
  expect(await sale.sent('TwoWheeler/saveMotorQuoteDetails')).toHaveLength(1);
  await page.reload(); // after a reload, only the list contains the uploaded documents
  // Now the uploads of this page are forgotten, and the button can be pressed before the list is
  // there. The quote must go out with its documents nevertheless, as the second attempt.
  await press(bar(page), 'Try again');
  await expect(bar(page)).toContainText('With the insurer');
  expect(await sale.sent('TwoWheeler/saveMotorQuoteDetails')).toHaveLength(2);
});

// The customer opens the link first while the decision is still open, and again after it has been
// made. The date of registration, ten years earlier than in the tests with an approval, leads to
// the rejection.
test('a customer sees that the insurer has rejected the proposal', async ({ page, sale }) => {
  const changes = { vehicleDetails: { vehicleRegDate: '12/05/2002' } };
  const { quoteId } = await sale.quote('proposer', { changes });
  await page.goto(sale.at(`quote-summary?quoteid=${quoteId}`));
  await expect(message(page)).toContainText(
    'has to approve this proposal first. The insurer’s reply so far',
  );
  await page.reload();
  // The complete text is compared, so nothing of the earlier message about a pending approval may
  // be left.
  await expect(message(page)).toHaveText('The insurer has rejected this proposal');
  await expect(section(page, 'What the insurer has to check')).toContainText('a luxury model');
});

test("shows the insurer's reply if it is not an approval", async ({ page, sale }) => {
  const changes = { vehicleDetails: { vehicleRegDate: '12/05/2012' } };
  const quote = await sale.quote('proposer', { changes });
  await page.route('**/retrieveQuotes', async (route) => {
    const reply = await route.fetch();
    const told = { quoteStatus: 'Q', VIVOD_STATUS: 'Under review' };
    await route.fulfill({ json: { ...(await reply.json()), ...told } });
  });
  await sale.reopen(quote);
  // A wording that the application doesn't know as an approval has to be shown as it is, and must
  // not be taken for one.
  await expect(page.getByText('The insurer’s reply: Under review')).toBeVisible();
  await expect(page.getByText('has approved')).toHaveCount(0);
});

// The number tells how often the insurer receives the proposal in the whole test. A corrected car
// goes there a second time, while a two-wheeler keeps its approval.
for (const [product, timesInAll] of [
  [TWO_WHEELER, 1],
  [CAR, 2],
] as const) {
  test.describe(`${product.name}: after a correction`, () => {
    test.use({ product });

    test(`the insurer has received the proposal ${timesInAll === 1 ? 'once' : 'twice'}`, async ({
      page,
      sale,
      standIn,
    }) => {
      const vehicleDetails = { vehicleRegDate: '12/05/2012', typeOfCover: 'LiabilityOnly' };
      await sale.reopen(await sale.quote('proposer', { changes: { vehicleDetails } }));
      await expect(bar(page)).toContainText('With the insurer');
      // Saving the papers with the first engine number must not cause another submission. With the
      // second one, the car is expected to count two and to wait for the insurer, and the
      // two-wheeler stays at one and can be agreed to.
      for (const [engineNumber, times] of [
        ['EN5520184', 1],
        ['EN5520185', timesInAll],
      ] as const) {
        // The reload fetches the approval, which the page shows after the quote has been sent.
        // Each round has to start from an approved proposal.
        await page.reload();
        await expect(page.getByText('The insurer has approved this proposal')).toBeVisible();
        await press(page, 'Change: Papers');
        await fill(page, { 'Engine number': engineNumber });
        await press(page, 'Continue');
        await expect(section(page, 'Papers')).toContainText(engineNumber);
        await expect(bar(page)).toContainText(times > 1 ? 'With the insurer' : 'Ask for consent');
        const sent = (await standIn.requests()).map(({ path }) => path.split('/').at(-1));
        expect(sent.filter((call) => call === 'saveMotorQuoteDetails')).toHaveLength(times);
      }
    });
  });
}

test.describe('a car whose details the agent has corrected', () => {
  test.use({ product: CAR });

  test("is reviewed again, even if the summary doesn't show the change", async ({ page, sale }) => {
    const vehicleDetails = { vehicleRegDate: '12/05/2012', typeOfCover: 'LiabilityOnly' };
    await sale.reopen(await sale.quote('proposer', { changes: { vehicleDetails } }));
    await expect(bar(page)).toContainText('With the insurer');
    await page.reload();
    await expect(page.getByText('The insurer has approved this proposal')).toBeVisible();
    await press(page, 'Change: Papers');
    // The summary doesn't show this field, so comparing what is displayed would miss the change.
    // The approval has to depend on the saved details.
    await fill(page, { 'Main area of use': 'Highways' });
    await press(page, 'Continue');
    await expect(bar(page)).toContainText('With the insurer');
  });

  test("can't be sold with the old approval after a visit to the home screen", async ({
    page,
    sale,
  }) => {
    const vehicleDetails = { vehicleRegDate: '12/05/2012', typeOfCover: 'LiabilityOnly' };
    const quote = await sale.quote('proposer', { changes: { vehicleDetails } });
    await sale.reopen(quote);
    await expect(bar(page)).toContainText('With the insurer');
    await page.reload();
    await expect(page.getByText('The insurer has approved this proposal')).toBeVisible();
    // This failure is set after the first approval, so it hits the submission of the corrected
    // proposal. The insurer then still has the old version.
    await sale.fail('PrivateCarNew/saveMotorQuoteDetails', { how: 'status 500' });
    await press(page, 'Change: Papers');
    await fill(page, { 'Engine number': 'EN5520185' });
    await press(page, 'Continue');
    await expect(bar(page)).toContainText('Not confirmed yet');
    // Loading the home screen ends the page that knew of the failed submission. On reopening, the
    // old approval must not be taken as valid for the new engine number.
    await page.goto('/');
    await sale.reopen(quote);
    await expect(bar(page)).toContainText('With the insurer');
    // The three are the first submission, the failed one after the correction, and the one sent
    // when the quote was reopened.
    expect(await sale.sent('PrivateCarNew/saveMotorQuoteDetails')).toHaveLength(3);
  });

  test('is not sent to the insurer again when the customer opens the summary', async ({
    page,
    sale,
    standIn,
    other,
  }) => {
    const vehicleDetails = { vehicleRegDate: '12/05/2012', typeOfCover: 'LiabilityOnly' };
    const quote = await sale.quote('proposer', { changes: { vehicleDetails } });
    await sale.reopen(quote);
    await expect(bar(page)).toContainText('With the insurer');
    // The customer's page is open before the correction, so it has known the proposal in its old
    // form. It must not conclude from the difference that the insurer has to be asked again.
    await other.goto(sale.linkTo(quote.quoteId));
    await expect(section(other, 'Papers')).toBeVisible();
    await press(page, 'Change: Papers');
    await fill(page, { 'Engine number': 'EN5520185' });
    await press(page, 'Continue');
    await expect(section(page, 'Papers')).toContainText('EN5520185');
    // Several reloads, because a submission from the customer's side might happen at any of them.
    // Waiting for the new engine number makes sure that the page has loaded the corrected
    // proposal.
    for (let looks = 0; looks < 3; looks++) {
      await other.reload();
      await expect(section(other, 'Papers')).toContainText('EN5520185');
    }
    await expect(other.getByText('The insurer has approved this proposal')).toBeVisible();
    const sent = (await standIn.requests()).map(({ path }) => path.split('/').at(-1));
    // Two submissions come from the agent's page, one before and one after the correction. A third
    // would come from the customer's page.
    expect(sent.filter((call) => call === 'saveMotorQuoteDetails')).toHaveLength(2);
  });
});

test('an old two-wheeler is approved without documents', async ({ page, sale }) => {
  // The date of registration alone makes the approval necessary here. No document is attached in
  // this test, in contrast to the luxury model.
  const changes = { vehicleDetails: { vehicleRegDate: '12/05/2012' } };
  const quote = await sale.quote('proposer', { changes });
  await sale.open('quote-summary', quote);
  await expect(message(page)).toContainText('The insurer has to approve');
  await page.reload();
  await expect(bar(page)).toContainText('Ask for consent');

  // Ten newer quotes fill the first page of the list, so that the approved one is on the second
  // page.
  for (let quotes = 0; quotes < 10; quotes++) await sale.quote('proposer');
  await sale.open('search-pending-quotes', { auth: quote.auth });
  await fill(page, { Status: 'Approved' });
  await press(page, 'Search');
  // The status filter leaves nothing of the first page, whose places are taken by the newer
  // quotes. The seller must be told that this holds for the page, and still be able to go on to
  // the next one.
  await expect(page.getByRole('heading', { name: 'No results on this page' })).toBeVisible();
  expect(await sale.sent('getAgentPendingQuotes')).toHaveLength(2);
  await press(page, 'Next page');
  await press(page, `Open quote ${quote.quoteId}`);
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

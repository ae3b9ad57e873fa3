/*
 * Drives the Domvela screens in a browser and afterwards checks, through `sale`, which requests
 * the app sent. The first test walks through a whole sale after a sign-in, so each step relies on
 * the one before it. The other tests open one screen directly, with a quote that `sale.quote` has
 * brought to a named state. Fields are found by their visible labels, so a changed label breaks
 * these tests.
 */
import { DOMVELA } from './products';
import { fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ARVIND, CONTACT, MOHAN } from './support/people';
import { agree, bar, message, pay } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: DOMVELA });

test('an agent insures building and contents, from the first form to the thank-you page', async ({
  page,
  sale,
}) => {
  await signIn(page);
  await openTile(page, 'Domvela Building and contents, with extra covers');
  await fill(page, { Both: true, ...CONTACT });
  await press(page, 'Continue');
  await expect(bar(page)).toContainText('Building and contents');
  // The compound wall is one rupee below the amount in the message, so the first Continue has to
  // stay on this form. Only the wall is then corrected, and the other entries have to be still
  // there for the second Continue.
  await fill(page, {
    'Built-up area': '1000',
    'Building cost': '2500',
    'Compound wall': '249999',
    'How many years old is the building?': '0-10',
  });
  await press(page, 'Continue');
  await expect(page.getByText(/compound wall can be insured for ₹2,50,000/)).toBeVisible();
  await fill(page, { 'Compound wall': '250000' });
  await press(page, 'Continue');

  // A cover that has to be switched on comes before its own fields, and the number of employees,
  // 2, before their two dates of birth. Keep this order when adding entries.
  await fill(page, {
    Gold: true,
    'Household goods: sum insured': '400000',
    Jewellery: true,
    'Jewellery: sum insured': '100000',
    'Accident cover for the proposer': true,
    "Proposer's date of birth": '14/08/1984',
    'Accident cover for the spouse': true,
    "Spouse's date of birth": '02/03/1986',
    'Accident cover for employees': true,
    'Number of employees': '2',
    'Employee 1: date of birth': '01/01/1990',
    'Employee 2: date of birth': '01/01/1991',
  });
  await expectAccessible(page);
  await press(page, 'See the price');
  await expect(page.getByRole('heading', { name: 'Your plan and its price' })).toBeVisible();
  await press(page, 'Continue');

  await fill(page, { 'PIN code': '411038' });
  await fill(page, { Area: 'Kothrud', 'House and street': '14 Lake View Road', City: 'Pune' });
  await expectAccessible(page);
  await press(page, 'Continue');
  await fill(page, {
    Proposer: ARVIND,
    PAN: 'ABCPM4321K',
    Spouse: { 'First name': 'Sunita', Occupation: 'Teacher' },
    Nominee: { ...MOHAN, Occupation: 'Teacher' },
  });
  const nominee = section(page, 'Nominee of the spouse');
  await expect(nominee.getByLabel('Relationship to the spouse')).toHaveCount(0); // this relationship isn't saved
  await press(nominee, 'Arvind, spouse');
  const firstName = section(page, 'Proposer').getByLabel('First name');
  // The nominee has to follow the proposer's name after being chosen, not just copy it once.
  // 'Arwind' comes first so that there is a change to follow, and 'Arvind' last so that the sale
  // goes on with the right name.
  for (const name of ['Arwind', 'Arvind']) {
    await firstName.clear();
    await firstName.pressSequentially(name);
    await expect(nominee.getByLabel('First name')).toHaveValue(name);
  }
  await press(page, 'Continue');

  await page.getByText('The policy terms and the annexure').click();
  await expect(page.getByRole('checkbox', { name: 'policy terms' })).toBeChecked();
  await agree(page);
  // The first payment fails on purpose. The second try must work without a new code or another
  // proposal, which the checks of the sent requests at the end confirm.
  await pay(page, 'Fail');
  await press(page, 'Try to pay again');
  await pay(page);
  await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
  await expect(page.getByText('You will not find the policy in this app')).toBeVisible();

  // No request was sent twice.
  expect(await sale.sent('OTP/Generate')).toHaveLength(1);
  const proposals = await sale.sent('GProposalService');
  // Requests with `sendMail` are left out. The rest must be exactly these two in this order,
  // because `toMatchObject` compares the length of an array, though it allows further properties
  // in its elements.
  const submitted = proposals.filter(({ sendMail }) => !sendMail);
  expect(submitted).toMatchObject([
    { isOTPVerified: 'Yes', viewProposal: 'Yes', authenticationDetails: { agentId: 'VM318204' } },
    { sendProposerForm: 'Yes', auth: { agentId: 'VM318204' } },
  ]);
});

test('uses the state of the city if the PIN code has none', async ({ page, sale }) => {
  await sale.open('buildingDetails', await sale.quote('quoted'));
  // The mismatch between PIN code and city is only a notice: Continue still saves, with the state
  // of the PIN code.
  await fill(page, { 'PIN code': '411038', 'House and street': '9 Amber Road', City: 'Jaipur' });
  await expect(
    page.getByText('The PIN code is in Maharashtra, but Jaipur is in Rajasthan'),
  ).toBeVisible();
  await press(page, 'Continue');
  await press(page, 'Back');
  // Only the PIN code changes and Jaipur stays, so the second save has to take Rajasthan from the
  // city.
  await fill(page, { 'PIN code': '643001' });
  await press(page, 'Continue');
  // This heading shows that the second save is done, so both requests can be read below.
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  const states = (await sale.sent('PropertyDetails')).map(
    ({ homeProduct }) => homeProduct.propertyDetails.state,
  );
  expect(states).toEqual(['Maharashtra', 'Rajasthan']);
});

test('a CKYC number fills in the address from the KYC register, which is then saved', async ({
  page,
  sale,
}) => {
  const address = section(page, 'Address');
  await sale.open('proposerDetails', await sale.quote('proposer'));
  await expect(address.getByRole('checkbox')).toBeChecked();
  await press(page, 'Add CKYC number');
  await fill(page, { 'CKYC number': '50012345678901' });
  await press(page, 'Check');
  await expect(message(page)).toContainText(
    'We changed the address to the one in the KYC register',
  );
  await expect(address.getByLabel('House and street')).toHaveValue('27 Station Road');
  await expect(address.getByLabel('PIN code')).toHaveValue('411038');
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  // The last save counts, whatever was sent before it. The PIN code is text in the field but a
  // number in the request, and the second address line is checked only here.
  expect((await sale.sent('Proposer')).at(-1).proposer).toMatchObject({
    addressLine1: '27 Station Road',
    addressLine2: 'Opposite the bank',
    city: 'Pune',
    pincode: 411038,
  });
});

test('a longer term reports terrorism as switched off, but not the changed cover for lost rent', async ({
  page,
  sale,
}) => {
  // The quote starts with 6 months of lost rent, so the 18 entered below is a change to a cover
  // that stays on.
  const changes = { homeProduct: { homeShield: { lossOfRent: 'yes', noOfMonths: 6 } } };
  await sale.open('quoteSummary', await sale.quote('proposer', { changes }));
  await press(page, 'Change: Building');
  await fill(page, {
    'For how many years should the building be insured?': '3',
    'Months of lost rent': '18',
  });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  // `getByText` finds the notice by a part of it, but `toHaveText` with a string compares all of
  // its text. A second cover named after “Terrorism” would therefore fail the test.
  await expect(page.getByText('Switched off')).toHaveText(
    'Switched off because of your entries under “Home”: Terrorism',
  );
});

import type { Page } from '@playwright/test';
import { ILLNESS } from '../src/environments/insurer/travel';
import { DEVUDUD, NIRVASA } from './products';
import { attach, fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { agree, bar, inDays, message, pay, results, share } from './support/sale';
import { expect, test } from './support/test';
import { enterTraveller } from './travora';

test.use({ product: DEVUDUD });

const HEALTHY = { [ILLNESS]: 'No' };
const MOHAN = {
  'Relationship to this traveller': 'Brother',
  'First name': 'Mohan',
  'Date of birth': '01/01/1980',
};
const HOME = { 'House and street': '14 Lake View Road', City: 'Pune' };

test('an agent insures a family for a holiday abroad', async ({ page, sale }) => {
  await signIn(page);
  await openTile(page, 'Devudud Trips abroad');
  await fill(page, { 'Leisure Trip': true, Classic: true, 'What is the destination?': 'Anywhere' });
  await fill(page, { 'What is the purpose of the trip?': 'Holiday' });
  await fill(page, { 'First day': inDays(90), 'Last day': inDays(104) });
  await press(page, 'One more: Travellers');
  await press(page, 'One more: Travellers');
  await fill(page, {
    'Traveller 1': { 'Date of birth': '14/03/1978' },
    'Traveller 2': { 'Date of birth': '02/11/1981' },
    'Traveller 3': { 'Date of birth': '21/06/2012' },
  });
  await expectAccessible(page);
  await press(page, 'See the price');

  await press(page, 'Higher: Sum insured');
  await expect(section(page, 'Sum insured')).toContainText('100,000');
  await expectAccessible(page);
  await share(page, 'Send by e-mail');
  await fill(page, { "Customer's name": 'Arvind', 'Mobile number': '9812044321' });
  await fill(page, { 'E-mail': 'arvind@example.com' });
  await press(page, 'Send the quote');
  await expect(page.getByText('Quote sent to')).toBeVisible();
  await press(page, 'Continue');

  await enterTraveller(page, 0, {
    who: { 'Last name': 'Mehta', Occupation: 'Teacher' },
    Gender: 'Male',
    'Passport number': 'N2044171',
    ...HEALTHY,
    nominee: MOHAN,
  });
  await enterTraveller(page, 1, {
    who: { 'First name': 'Sunita', Occupation: 'Teacher' },
    'Relationship to the proposer': 'Spouse',
    'Passport number': 'N2044172',
    ...HEALTHY,
    nominee: 'Arvind, spouse',
  });
  await enterTraveller(page, 2, {
    who: { 'First name': 'Rohan', Occupation: 'Student' },
    'Relationship to the proposer': 'Son',
    'Passport number': 'N2044172',
    ...HEALTHY,
    nominee: 'Arvind, father',
  });
  await expect(message(page)).toContainText('Two travellers have the same passport number');
  await fill(page.locator('mat-expansion-panel').nth(2), { 'Passport number': 'N2044173' });
  await expectAccessible(page);
  await press(page, 'Continue');

  await expect(section(page, 'Proposer')).toContainText('Arvind Mehta');
  await expect(page.getByLabel('First name')).toBeHidden();
  await fill(page, HOME);
  await expectAccessible(page);
  await press(page, 'Continue');
  await expect(section(page, 'Sunita')).toContainText('Arvind Mehta, spouse');
  // The latest price request has the proposer's own state. Until it was entered, the app sent
  // Telangana as a placeholder.
  expect((await sale.sent('CalculatePremium')).at(-1).proposer.state).toBe('Maharashtra');
  await expectAccessible(page);
  const price = (await bar(page).locator('.sum').textContent())!.replace(/[^\d.]/g, '');
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
  expect(await sale.sent('getAgentPendingQuotes')).toEqual([]);

  const [proposal] = await sale.sent('gProposalService');
  expect(proposal.premium).toBe(Number(price));
  const [first] = await sale.sent('getQuote');
  expect(first).toMatchObject({
    authenticationDetails: { agentId: 'RORO' },
    proposer: { firstName: 'Customer', mobileNumber: '1111111111', state: 'Telangana' },
    travellerDetails: [{ firstName: 'Customer' }, {}, {}],
  });
});

test('a son insures his travelling mother, and later travels too', async ({ page, sale }) => {
  const { auth } = await sale.quote('quoted');
  await sale.open('wf-travel-premium-form', { auth });
  await fill(page, {
    'Senior Citizen': true,
    'What is the destination?': 'America, but not Schengen countries',
    'What is the purpose of the trip?': 'Visit to family or friends',
  });
  await fill(page, { 'Date of birth': '14/03/1980', 'Is the proposer travelling too?': 'No' });
  await fill(page, { 'E-mail': 'arvind@ruvivo.example' });
  await press(page, 'See the price');
  await expect(page.getByText('Age should be between 71 and 99 years')).toBeVisible();
  await fill(page, { 'Date of birth': '14/03/1951' });
  await press(page, 'See the price');
  await press(page, 'Continue');
  await enterTraveller(page, 0, {
    who: { 'First name': 'Kamala', Occupation: 'Retired' },
    'Relationship to the proposer': 'Mother',
    'Passport number': 'N2044171',
    [ILLNESS]: 'Yes',
    nominee: MOHAN,
  });
  await fill(page, { 'First name': 'Arvind', 'Date of birth': '14/03/1978', Gender: 'Male' });
  await fill(page, { 'Mobile number': '9812044321', Occupation: 'Teacher', ...HOME });
  await press(page, 'Continue');

  await press(page, 'Change: Trip');
  await fill(page, {
    'Leisure Trip': true,
    Elite: true,
    'What is the purpose of the trip?': 'Holiday',
  });
  await fill(page, { 'Is the proposer travelling too?': 'Yes' });
  await press(page, 'See the price');
  await expect(message(page)).toContainText('Is the proposer travelling too?');
  await expect(page.getByText('Add the proposer to the travellers, or answer “No”')).toBeVisible();
  await press(page, 'One more: Travellers');
  await fill(page, { 'Traveller 2': { 'Date of birth': '14/03/1978' } });
  await press(page, 'See the price');
  await press(page, 'Continue');
  await expect(page.getByText('Arvind', { exact: true })).toBeVisible();
  await enterTraveller(page, 1, {
    'Passport number': 'N2044172',
    ...HEALTHY,
    nominee: 'Kamala, mother',
  });
  await expect(section(page, 'Proposer')).toContainText('Teacher');
  await press(page, 'Continue');
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

for (const [who, place, change] of [
  ['stays at home', 2, (page: Page) => fill(page, { 'Is the proposer travelling too?': 'No' })],
  [
    'replaces the first traveller',
    0,
    async (page: Page) => {
      await press(page, 'Remove Arvind');
      await press(page, 'Remove Traveller 1');
      await press(page, 'One more: Travellers');
      await fill(section(page, 'Traveller 2'), { 'Date of birth': '02/06/1975' });
    },
  ],
] as const) {
  test(`asks for a relationship again when the new proposer ${who}`, async ({ page, sale }) => {
    await sale.open('wf-insured-details', await sale.quote('quoted'));
    const isha = page.locator('mat-expansion-panel').nth(2);
    await isha.getByRole('button').first().click();
    await fill(isha.locator('ui-insured-person'), { 'First name': 'Isha' });
    await fill(isha, { 'Relationship to the proposer': 'Daughter' });
    await press(page, 'Back');
    await expect(page.getByRole('heading', { name: 'Choose the cover' })).toBeVisible();
    await press(page, 'Back');
    await change(page);
    await press(page, 'See the price');
    await press(page, 'Continue');
    const now = page.locator('mat-expansion-panel').nth(place);
    await expect(now.getByRole('button', { name: 'Isha' }).first()).toBeVisible();
    await expect(now.getByLabel('Relationship to the proposer')).toHaveValue('');
  });
}

for (const [who, date, change] of [
  [
    'her date of birth is corrected on the first form',
    '02/11/1983',
    (page: Page) => fill(page, { 'Traveller 2': { 'Date of birth': '02/11/1983' } }),
  ],
  [
    'she no longer travels',
    '02/11/1981',
    async (page: Page) => {
      await press(page, 'Remove Traveller 3');
      await press(page, 'Remove Traveller 2');
      await press(page, 'One more: Travellers');
      await fill(page, { 'Traveller 2': { 'Date of birth': '05/02/2015' } });
    },
  ],
] as const) {
  test(`the nominated wife has the right date of birth when ${who}`, async ({ page, sale }) => {
    await sale.open('wf-insured-details', await sale.quote('quoted'));
    const arvind = page.locator('mat-expansion-panel').first();
    const sunita = { 'First name': 'Sunita', 'Date of birth': '02/11/1981' };
    await fill(arvind, { Nominee: { 'Relationship to this traveller': 'Spouse', ...sunita } });
    await press(page, 'Back');
    await expect(page.getByRole('heading', { name: 'Choose the cover' })).toBeVisible();
    await press(page, 'Back');
    await change(page);
    await press(page, 'See the price');
    await press(page, 'Continue');
    const nominee = section(arvind, 'Nominee');
    await expect(nominee.getByLabel('First name')).toHaveValue('Sunita');
    await expect(nominee.getByRole('textbox', { name: 'Date of birth' })).toHaveValue(date);
  });
}

test('a father who stays at home insures his daughter, and enters his own details only once', async ({
  page,
  sale,
}) => {
  const { auth } = await sale.quote('quoted');
  await sale.open('wf-travel-premium-form', { auth });
  await fill(page, { Student: true, Gold: true, 'What is the destination?': 'Anywhere' });
  await fill(page, { 'Last day': inDays(180), 'Date of birth': '21/06/2005' });
  await fill(page, {
    'Is the proposer travelling too?': 'No',
    Proposer: { 'First name': 'Arvind', 'Last name': 'Mehta', 'Date of birth': '14/03/1978' },
    City: 'Pune',
  });
  await expectAccessible(page);
  await press(page, 'See the price');
  await press(page, 'Continue');
  const arvind = { firstName: 'Arvind', lastName: 'Mehta', dateofBirth: '14/03/1978' };
  expect(await sale.sent('getQuote')).toMatchObject([
    { proposer: { ...arvind, city: 'Pune', state: 'Maharashtra' } },
  ]);
  await enterTraveller(page, 0, {
    who: { 'First name': 'Isha', Occupation: 'Student' },
    'Relationship to the proposer': 'Daughter',
    'Passport number': 'N2044171',
    ...HEALTHY,
    nominee: MOHAN,
  });
  await press(page, 'Arvind');
  await fill(page, {
    University: { Name: 'Lakeside College', City: 'Toronto', 'State or country': 'Canada' },
    Sponsor: {
      'Relationship to the student': 'Father',
      'Mobile number': '9822014321',
      City: 'Pune',
    },
  });
  await press(page, 'Continue');
  await expect(page.getByRole('textbox', { name: 'Date of birth' })).toHaveValue('14/03/1978');
  await fill(page, {
    Gender: 'Male',
    Occupation: 'Teacher',
    'House and street': '14 Lake View Road',
  });
  await fill(page, { 'Mobile number': '9822014321', 'E-mail': 'arvind@example.com' });
  await press(page, 'Continue');
  await expect(section(page, 'Studies')).toContainText('Arvind Mehta, father');
  expect((await sale.sent('SaveProposerAndInsured')).at(-1).proposer).toMatchObject(arvind);
});

test('a father completes the quote of his 16-year-old daughter from a link', async ({
  page,
  sale,
}) => {
  const { quoteId } = await sale.quote('student');
  await page.goto(sale.linkTo(quoteId));
  await press(page, 'Complete the details');
  await enterTraveller(page, 0, {
    who: { 'First name': 'Isha', Occupation: 'Student' },
    'Relationship to you': 'Daughter',
    'Passport number': 'N2044171',
    ...HEALTHY,
    nominee: {
      'Relationship to this traveller': 'Father',
      'First name': 'Arvind',
      'Last name': 'Mehta',
      'Date of birth': '14/03/1978',
    },
  });
  await press(page, 'Arvind, father');
  await fill(page, {
    University: { Name: 'Lakeside College', City: 'Toronto', 'State or country': 'Canada' },
    Sponsor: { 'Mobile number': '9822014321', City: 'Pune' },
  });
  await expectAccessible(page);
  await press(page, 'Continue');
  await expect(page.getByLabel('First name')).toHaveValue('Arvind');
  await fill(page, { Occupation: 'Teacher', 'House and street': '14 Lake View Road' });
  await press(page, 'Continue');
  await expect(section(page, 'Proposer')).toContainText('Teacher');
  await expect(section(page, 'Studies')).toContainText('Lakeside College, Toronto, Canada');
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

test('a student pays for herself, and can correct her name', async ({ page, sale }) => {
  await sale.open('wf-insured-details', await sale.quote('student'));
  await enterTraveller(page, 0, {
    who: { 'First name': 'Isha', 'Last name': 'Mehta', 'Date of birth': '21/06/2005' },
    'Relationship to the proposer': 'Self',
    Occupation: 'Student',
    Gender: 'Female',
    'Passport number': 'N2044171',
    ...HEALTHY,
    nominee: MOHAN,
  });
  await fill(page, {
    University: { Name: 'Lakeside College', City: 'Toronto', 'State or country': 'Canada' },
    Sponsor: { 'Relationship to the student': 'Self', 'Mobile number': '9822014321', City: 'Pune' },
  });
  await expect(page.getByLabel('First name')).toHaveValue('Isha');
  await expect(page.getByLabel('First name')).toBeDisabled();
  await expectAccessible(page);
  await press(page, 'Continue');
  await fill(page, { ...HOME, 'Mobile number': '9822014321', 'E-mail': 'isha@example.com' });
  await press(page, 'Continue');
  await expect(section(page, 'Studies')).toContainText('Isha Mehta, self');
  await press(page, 'Change: Isha');
  await fill(page.locator('ui-insured-person'), { 'First name': 'Ishita' });
  await press(page, 'Continue');
  await expect(section(page, 'Studies')).toContainText('Ishita Mehta, self');
});

test('a signed form replaces the consent code', async ({ page, sale }) => {
  await sale.open('wf-quote-summary', await sale.quote('proposer'));
  await attach(page, 'Signed proposal form');
  await expect(page.getByText('The proposal form has been signed')).toBeVisible();
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
  expect(await sale.sent('gProposalService')).toMatchObject([
    { strEmail: 'arvind.mehta@example.com', authenticationData: { agentId: 'VM318204' } },
  ]);
});

test('a traveller can be corrected from the summary, which shows the full passport number', async ({
  page,
  sale,
}) => {
  await sale.open('wf-quote-summary', await sale.quote('proposer'));
  await expect(section(page, 'Isha')).toContainText('N2044172');
  await press(page, 'Change: Isha');
  const isha = page.locator('mat-expansion-panel').nth(2);
  await fill(isha, { 'Passport number': 'N20441799' });
  await press(page, 'Continue');
  await expect(isha.getByText('Enter one letter and seven digits')).toBeVisible();
  await fill(isha, { 'Passport number': 'N2044179' });
  await press(page, 'Continue');
  await expect(section(page, 'Isha')).toContainText('N2044179');
});

test('contact details that were removed on the first form are asked for before the summary', async ({
  page,
  sale,
}) => {
  await sale.open('wf-quote-summary', await sale.quote('proposer'));
  await press(page, 'Change: Trip');
  await fill(page, { 'Mobile number': '', 'E-mail': '' });
  await press(page, 'See the price');
  await fill(page, { 'Mobile number': '9812044321', 'E-mail': 'asha@example.com' });
  await press(page, 'Continue');
  await expect(section(page, 'Proposer')).toContainText('asXX@example.com');
});

for (const [product, screen] of [
  [DEVUDUD, 'wf-travel-premium-form'],
  [NIRVASA, 'getquote'],
] as const) {
  test.describe(product.name, () => {
    test.use({ product });

    test("the first form needs contact details if quotes can't be shared", async ({
      page,
      sale,
    }) => {
      const { auth } = await sale.quote('quoted');
      await sale.open(screen, { auth }, { globals: { isothervisible: false } });
      await press(page, product === DEVUDUD ? 'See the price' : 'See prices');
      await expect(message(page)).toContainText('Mobile number');
    });
  });
}

test('another kind of trip keeps the travellers, and sets its own sum insured', async ({
  page,
  sale,
}) => {
  await sale.open('wf-travel-premium-form', await sale.quote('insured'));
  await fill(page, { 'Multi Trip': true, Platinum: true, 'Longest single trip': '45 days' });
  await fill(page, { 'What is the purpose of the trip?': 'Business' });
  await expect(page.getByText('Covered until')).toBeVisible();
  await press(page, 'One less: Travellers');
  await expect(page.getByText('No longer travelling: Isha')).toBeVisible();
  await press(page, 'One more: Travellers');
  await press(page, 'See the price');
  await expect(page.getByText('500,000')).toBeVisible();
  expect((await sale.sent('getQuote')).at(-1)).toMatchObject({
    quoteId: '',
    product: {
      ...{ planName: 'Multi Trip', travelPurpose: 'Business' },
      ...{ sumInsured: 500000, maximumDurationPerTrip: 45 },
    },
    travellerDetails: [{ firstName: 'Arvind' }, { firstName: 'Sunita' }, { firstName: 'Isha' }],
  });

  await press(page, 'Back');
  await fill(page, { 'Leisure Trip': true });
  await expect(page.getByRole('textbox', { name: 'Last day' })).toHaveValue('');
});

test("warns that the customer's link shows the previous trip, if a link was sent", async ({
  page,
  sale,
}) => {
  const told = page.getByText('The customer’s link still shows the previous trip');
  await sale.open('wf-travel-premium-form', await sale.quote('link sent'));
  await fill(page, { 'Multi Trip': true });
  await expect(told).toBeVisible();
  await fill(page, { 'Leisure Trip': true });
  await expect(told).toBeHidden();
  await sale.open('wf-travel-premium-form', await sale.quote('insured'));
  await fill(page, { 'Multi Trip': true });
  await expect(told).toBeHidden();
});

test('an agent at a point of sale can choose the highest sum insured and gets its price', async ({
  page,
  sale,
}) => {
  const supreme = { planType: 'Supreme', sumInsured: 300000 };
  const quote = await sale.quote('insured', {
    loginId: 'pointofsale',
    changes: { product: supreme },
  });
  await sale.open('wf-travel-premium', quote);
  await press(page, 'Higher: Sum insured');
  await expect(section(page, 'Sum insured')).toContainText('500,000');
  await expect(page.getByRole('button', { name: 'Continue' })).toBeEnabled(); // the price has loaded
  await press(page, 'Back');
  await expect(page.getByText(/^\D*200,000 or \D*300,000$/)).toBeVisible();
  await press(page, 'See the price');
  await expect(section(page, 'Sum insured')).toContainText('500,000');
});

test('a yearly policy whose first day has passed can get a new one', async ({ page, sale }) => {
  const year = {
    ...{ planName: 'Multi Trip', planType: 'Gold', sumInsured: 250000 },
    ...{ maximumDurationPerTrip: 30, travelStartDate: inDays(-350), travelEndDate: inDays(14) },
  };
  await sale.open('wf-quote-summary', await sale.quote('proposer', { changes: { product: year } }));
  await expect(page.getByText('this cover would last less than a year')).toBeVisible();
  await press(page, 'Change the dates');
  await press(page, 'See the price');
  await expect(message(page)).toContainText('First day');
  await fill(page, { 'First day': inDays(1) });
  await press(page, 'See the price');
  await expect(section(page, 'Trip')).toContainText(`${inDays(1)} to`);
  await agree(page);
  await pay(page);
  await expect(page.getByText('The premium has been paid')).toBeVisible();
});

test("saved quotes can be found, but a trip that has already started can't be sold", async ({
  page,
  sale,
}) => {
  const begun = await sale.quote('begun');
  await sale.open('wf-quote-summary', begun);
  await expect(page.getByText('This trip has already started')).toBeVisible();
  await press(page, 'Change the dates');
  await expect(page.getByRole('textbox', { name: 'First day' })).toBeVisible();

  for (const [state, heading] of [
    ['quoted', 'Who are the insured people?'],
    ['insured', 'Who is buying?'],
    ['proposer', 'Check and pay'],
  ] as const) {
    const { auth, quoteId } = await sale.quote(state);
    await sale.open('wf-search-pending-quotes', { auth });
    await fill(page, { 'Mobile number': '9822014321', 'Quote number': quoteId });
    await press(page, 'Search');
    await expect(results(page)).toHaveCount(1);
    await press(page, `Open quote ${quoteId}`);
    await expect(page.getByRole('heading', { name: heading })).toBeVisible();
  }
  await sale.open('wf-search-pending-quotes', begun);
  await fill(page, { 'Mobile number': '', 'Quote number': 'DVD-1' });
  await press(page, 'Search');
  await expect(page.getByText('Check the number, or search by mobile number only')).toBeVisible();
  await expect(page.getByText('only your own quotes')).toBeHidden(); // this search finds the quotes of all sellers
});

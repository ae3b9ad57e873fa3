import { DEVAZU } from './devazu';
import { DOMVELA } from './domvela';
import { INDIVIDUAL, nameInsured } from './sampara';
import { fill, press } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ADDRESS, ARVIND, CONTACT, MOHAN } from './support/people';
import { agree, bar, message, pay, results } from './support/sale';
import { expect, test } from './support/test';

// People without a sign-in: what their entry opens, and that they see nobody else's quotes.
test.use({ product: DOMVELA });

const HOUSE = {
  'Built-up area': '1000',
  'Building cost': '2500',
  'How many years old is it?': '0-10',
};
const MANAGER = { "Manager's name": 'Asha Menon', "Manager's place": 'Pune' };
const STAFF = '/health-insurance/ruvivo/devazu';

test('whom Rozuvu sends buys for a home, and then accident cover', async ({ page, sale }) => {
  await page.goto('/rozuvu-dv?from=rozuvu');
  await expect(page).toHaveURL(/\/login$/);

  await page.goto('/rozuvu-dv?from=Rozuvu');
  await expectAccessible(page);
  await fill(page, { 'The building': true, ...CONTACT });
  await press(page, 'Continue');
  await fill(page, HOUSE);
  await press(page, 'See the price');
  await page.reload();
  await expect(bar(page)).toContainText('₹');
  await fill(page, MANAGER);
  await press(page, 'Continue');
  await fill(page, { ...ADDRESS, Area: 'Warje', City: 'Pune' });
  await press(page, 'Continue');
  await fill(page, { Proposer: ARVIND, Nominee: { ...MOHAN, Occupation: 'Teacher' } });
  await press(page, 'Continue');
  await agree(page);
  await pay(page);
  await expect(page.getByRole('heading', { name: 'The premium is paid' })).toBeVisible();
  const [price] = await sale.sent('GetQuote');
  expect(price.auth).toMatchObject({ agentId: 'LL557474' });

  await page.goto('/health-insurance/devazu');
  await expect(page).toHaveURL(/\/$/);
  await openTile(page, 'Personal accident Individual plan');
  await press(page, 'Start a quote');
  await fill(page, {
    Self: { 'Date of birth': '14/03/1978', Occupation: 'Teacher' },
    'Gender of the proposer': 'Male',
    'Yearly income in rupees': '600000',
  });
  await press(page, 'See prices');
  await fill(page, { 'Renew the policy automatically each year?': 'No', ...MANAGER });
  await press(page, 'Continue');
  await nameInsured(page, 0, 'Arvind');
  await press(page, 'Continue');
  await fill(page, { ...CONTACT, PAN: 'ABCPM4321K', Address: { ...ADDRESS, City: 'Pune' } });
  await press(page, 'Continue');
  await agree(page);
  await pay(page);
  await expect(page.getByText('Arvind is covered')).toBeVisible();
});

/*
 * Asks for Devazu prices with different families, sellers and failing lookups, and compares the
 * price request with the entries. Most tests open the form without a quote, fill in ENTRIES with
 * their own variations, press 'See prices' and wait for the price page before lastPriced() reads
 * the latest request. Failures and delays are set with sale.fail() before the action that should
 * meet them. Two tests go on to the proposer's details, where the same failed lookup must not stop
 * the sale.
 */
import type { Page } from '@playwright/test';
import type { DevazuPolicyModel } from '../src/app/health-insurance/devazu/devazu.model';
import { DEVAZU } from './products';
import { fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { ADDRESS, CONTACT, MOHAN } from './support/people';
import { bar, message, Sale } from './support/sale';
import { expect, test } from './support/test';

const STATES = '/api/duz/common/LookupService/SearchState';
const BORN = "Eldest member's date of birth";
const ENTRIES = {
  Self: true,
  [BORN]: '14/03/1978',
  City: 'Pune',
  ...CONTACT,
};

/** Opens a screen for a seller without an open quote. */
async function open(sale: Sale, screen: string, loginId = 'agent') {
  // Creates a quote just to obtain the login of its seller. The quote itself isn't passed to
  // sale.open(), so the form starts without it.
  const { auth } = await sale.quote('quoted', { loginId });
  await sale.open(screen, { auth });
}

async function chooseCity(page: Page, name: string) {
  // Types the first three letters, 'Mum' for 'Mumbai', and then picks the option whose name
  // matches exactly.
  await page.getByRole('combobox', { name: 'City' }).fill(name.slice(0, 3));
  await page.getByRole('option', { name, exact: true }).click();
}

/** Returns the body of the latest price request. */
const lastPriced = async (sale: Sale) => (await sale.sent('CalculatePremium')).at(-1);

test.use({ product: DEVAZU });

test('a family of four gets its first price', async ({ page, sale }) => {
  await signIn(page);
  await openTile(page, 'Devazu Family health');
  await fill(page, ENTRIES);
  await fill(page, { Spouse: true });
  await press(page, 'One more: Sons');
  await press(page, 'One more: Daughters');
  await expect(bar(page)).toContainText('2 adults and 2 children');
  await expectAccessible(page);

  await press(page, 'See prices');
  await expect(page).toHaveURL(/devazu-premium$/);
  await expect(page.getByRole('radio', { name: '3 years' })).toBeVisible();
  // Self and Spouse are the 2 adults, one son and one daughter the 2 children, which makes 4
  // persons. The state was never entered: it follows from the city.
  expect(await lastPriced(sale)).toMatchObject({
    userType: 'ravododUser',
    calculatePremiumData: { noOfPersons: 4, noOfAdults: 2, noOfChilds: 2, city: 'Pune' },
    proposerDetailsData: { city: 'Pune', state: 'Maharashtra', mobileNumber: '9812044321' },
  });

  await press(page, 'Back');
  await expect(bar(page)).toContainText('₹');
  await press(page, 'One less: Sons');
  await expect(bar(page)).toHaveText(/^2 adults and 1 child/);
  await page.goto(sale.at('devazu-premium-form?status=new'));
  await expect(bar(page)).toContainText('Nobody chosen yet');
});

test('other relatives and up to four children can be added', async ({ page, sale }) => {
  await open(sale, 'devazu-premium-form');
  await press(page, 'Add another relative');
  await press(page, 'Cancel');
  await press(page, 'Add another relative');
  await expectAccessible(page);
  await fill(page, { Niece: true, Uncle: true });
  await press(page, 'Add 2 people');
  await fill(page, { Uncle: false });
  // The fourth son uses up the limit for sons and daughters together, so the button for daughters
  // is disabled.
  for (let child = 1; child <= 4; child++) await press(page, 'One more: Sons');
  await expect(page.getByRole('button', { name: 'One more: Daughters' })).toBeDisabled();

  await fill(page, ENTRIES);
  await press(page, 'See prices');
  await expect(page).toHaveURL(/devazu-premium$/);
  const { insuredDetailsData: members } = await lastPriced(sale);
  // The uncle, unticked again, is missing, and Self comes first although ENTRIES is filled in
  // after the relatives. The request carries 'Nice' for the box labelled Niece.
  expect(members.map((one: Record<string, string>) => one['relationshipWithProposer'])).toEqual([
    'Self',
    'Nice',
    ...['Son', 'Son', 'Son', 'Son'],
  ]);
});

test('keeps the entries when a price is refused', async ({ page, sale }) => {
  await open(sale, 'devazu-premium-form?status=new', 'ruvivo');
  await press(page, 'See prices');
  await expect(message(page)).toContainText('Please correct 5 entries');
  await expectAccessible(page);

  await fill(page, { ...ENTRIES, 'E-mail': 'priya@ruvivo.example' });
  const born = page.getByRole('textbox', { name: BORN });
  await born.clear();
  await born.pressSequentially('14031940'); // the field adds the slashes
  await press(page, 'See prices');
  await expect(page.getByText('@ruvivo.example is restricted')).toBeVisible();
  await fill(page, { 'E-mail': 'arvind@example.com' });
  await page.keyboard.press('Enter');
  // Someone born in March 1940 is past 75 from 2016 on, so this refusal doesn't depend on the day
  // of the run.
  await expect(message(page)).toContainText('eldest member is at most 75');

  await page.reload();
  await expect(born).toHaveValue('14/03/1940');
  await fill(page, { [BORN]: '14/03/1978' });
  await press(page, 'See prices');
  await expect(page).toHaveURL(/devazu-premium$/);
  expect(await lastPriced(sale)).toMatchObject({
    userType: 'ruvivoUser',
    campaignCode: 'ABZ1',
    isdirectCustomer: 'No',
  });
});

test("asks for the eldest member's date of birth again when that person is removed", async ({
  page,
  sale,
}) => {
  // Returns the eldest member's date, the first person's date and the number of further people in
  // the latest request. With Father gone and Self left, that is ['14/03/1978', '14/03/1978', 0].
  const priced = async () => {
    const { calculatePremiumData, insuredDetailsData } = await lastPriced(sale);
    const [{ dateOfBirth }, ...others] = insuredDetailsData;
    return [calculatePremiumData.elderMemberDob, dateOfBirth, others.length];
  };
  await open(sale, 'devazu-premium-form');
  await fill(page, { Father: true, ...ENTRIES, [BORN]: '02/06/1955' });
  await press(page, 'See prices');
  await press(page, 'Back');
  // The date 02/06/1955 was entered for a family with the father in it. Once he is removed it may
  // be wrong, so the form must ask before it requests another price.
  await fill(page, { Father: false });
  await press(page, 'See prices');
  await expect(message(page)).toContainText("Is this still the eldest member's date of birth?");
  await fill(page, { [BORN]: '14/03/1978' });
  await press(page, 'See prices');
  await expect(page).toHaveURL(/devazu-premium$/);
  expect(await priced()).toEqual(['14/03/1978', '14/03/1978', 0]);

  const quote = await sale.quote('proposer');
  const record = quote.record as unknown as DevazuPolicyModel;
  const [self, spouse] = record.insuredDetailsData;
  const father = { relationshipWithProposer: 'Father', dateOfBirth: '02/06/1955' };
  // The father takes the spouse's place in the saved record, and elderMemberDob has to change with
  // him to keep the record consistent. record is the same object as quote.record, so sale.open()
  // receives both changes.
  record.insuredDetailsData = [self, { ...spouse, ...father }];
  record.calculatePremiumData.elderMemberDob = father.dateOfBirth;
  await sale.open('devazu-premium-form', quote);
  await fill(page, { Father: false });
  // No date is typed this time. After a lost reply, the second press must send the remaining
  // person's own date and not bring the father back.
  await sale.fail('CalculatePremium', { how: 'no answer' });
  await press(page, 'See prices');
  await expect(message(page)).toContainText('We did not get a reply');
  await press(page, 'See prices');
  await expect(page).toHaveURL(/devazu-premium$/);
  expect(await priced()).toEqual(['14/03/1978', '14/03/1978', 0]);
});

test("a family gets a price and a proposal even if the state of a city can't be looked up", async ({
  page,
  sale,
}) => {
  // The high count keeps the lookup failing through the whole test, the second screen included.
  // The price request then goes out with an empty state and isn't held back.
  await sale.fail(STATES, { how: 'no answer', times: 99 });
  await open(sale, 'devazu-premium-form');
  await fill(page, ENTRIES);
  await press(page, 'See prices');
  await expect(page).toHaveURL(/devazu-premium$/);
  expect((await lastPriced(sale)).proposerDetailsData).toMatchObject({ city: 'Pune', state: '' });

  await sale.open('proposer-details', await sale.quote('medical'));
  await fill(page, { Address: { ...ADDRESS, City: 'Nashik' }, PAN: 'ABCPM4321K', Nominee: MOHAN });
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  await expect(section(page, 'Proposer')).toContainText('Nashik');
});

test("without the list of cities, a price isn't possible, but an address is", async ({
  page,
  sale,
}) => {
  const cities = '/api/duz/common/LookupService/RegistrationCity';
  await sale.fail(cities, { how: 'no answer', times: 99 });
  await open(sale, 'devazu-premium-form');
  // With no list, typed text can't become a chosen city, so no price is possible. The address
  // further down takes the typed 'Nashik' as it stands.
  await page.getByRole('combobox', { name: 'City' }).fill('Pune');
  await press(page, 'See prices');
  await expect(page.getByText('The list of cities did not load')).toBeVisible();

  await sale.open('proposer-details', await sale.quote('medical'));
  await fill(page, { Address: ADDRESS, PAN: 'ABCPM4321K', Nominee: MOHAN });
  await page.getByRole('combobox', { name: 'City' }).fill('Nashik');
  await press(page, 'Continue');
  await expect(section(page, 'Proposer')).toContainText('Nashik');
});

test('uses the state of the city that was chosen last', async ({ page, sale }) => {
  await open(sale, 'devazu-premium-form');
  await fill(page, ENTRIES);
  await sale.fail(STATES, { late: 1000 });
  // Starts to listen before the city is chosen, because the request could otherwise go out
  // unnoticed.
  const overtaken = page.waitForRequest(/SearchState.*mumbai/i);
  await chooseCity(page, 'Mumbai');
  await chooseCity(page, 'Kochi');
  // Waits until the late answer for Mumbai has arrived in full. Without this, the price could be
  // requested before the outdated state had a chance to replace Kerala, and the test would prove
  // nothing.
  await (await (await overtaken).response())?.finished();
  await press(page, 'See prices');
  await expect(page).toHaveURL(/devazu-premium$/);
  const { proposerDetailsData: proposer } = await lastPriced(sale);
  expect(proposer).toMatchObject({ city: 'Kochi', state: 'Kerala' });
});

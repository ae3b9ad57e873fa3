import type { Page } from '@playwright/test';
import { expectAccessible, noSidewaysScroll, openWith, signIn } from './support/page';
import type { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

const FORM = '/health-insurance/devazu/devazu-premium-form';
const PRICES = '/api/backend/devazu/Services/Product/Devazu/CalculatePremium';
const STATES = '/api/duz/common/LookupService/SearchState';

const bar = (page: Page) => page.getByRole('region', { name: 'Price and next step' });
const button = (page: Page, name: string) => page.getByRole('button', { name });
const person = (page: Page, name: string) => page.getByRole('checkbox', { name, exact: true });
const city = (page: Page) => page.getByRole('combobox', { name: 'City' });
const birthDate = (page: Page) => page.getByLabel("Eldest member's date of birth");

/** Opens a screen for a seller, without the way there. */
async function open(page: Page, standIn: StandIn, address: string, seller = 'agent') {
  const { auth } = await standIn.quote({ product: 'Devazu', state: 'quoted', loginId: seller });
  await openWith(page, address, { auth });
}

async function chooseCity(page: Page, name: string) {
  await city(page).fill(name.slice(0, 3));
  await page.getByRole('option', { name, exact: true }).click();
}

async function fillIn(page: Page, born = '14031978') {
  await person(page, 'Self').check();
  await birthDate(page).pressSequentially(born);
  await chooseCity(page, 'Pune');
  await page.getByLabel('Mobile number').fill('9812044321');
  await page.getByLabel('E-mail').fill('arvind@example.com');
}

async function lastPriced(standIn: StandIn) {
  return JSON.parse((await standIn.requests(PRICES)).at(-1)!.body);
}

test('a family of four gets its first price', async ({ page, standIn }) => {
  await signIn(page);
  await page.getByRole('link', { name: 'Devazu Family health' }).click();
  await expect(page.getByRole('link', { name: 'Start a quote' })).toBeVisible();
  await expectAccessible(page);
  await page.getByRole('link', { name: 'Start a quote' }).click();

  await fillIn(page);
  await person(page, 'Spouse').check();
  await button(page, 'One more: Sons').click();
  await button(page, 'One more: Daughters').click();
  await expect(bar(page)).toContainText('2 adults and 2 children');
  await expectAccessible(page);
  await noSidewaysScroll(page);

  await button(page, 'See prices').click();
  await expect(page).toHaveURL(/devazu-premium$/);
  await expect(page.getByRole('radio', { name: '3 years' })).toBeVisible();
  const record = await lastPriced(standIn);
  expect(record).toMatchObject({
    userType: 'ravododUser',
    calculatePremiumData: { noOfPersons: 4, noOfAdults: 2, noOfChilds: 2, city: 'Pune' },
    proposerDetailsData: { city: 'Pune', state: 'Maharashtra', mobileNumber: '9812044321' },
  });

  await page.getByRole('link', { name: 'Back' }).click();
  await expect(bar(page)).toContainText('₹');
  await button(page, 'One less: Sons').click();
  await expect(bar(page)).toHaveText(/^2 adults and 1 child/);
  await page.goto(`${FORM}?status=new`);
  await expect(bar(page)).toContainText('Nobody chosen yet');
});

test('relatives are added on demand, and children up to four', async ({ page, standIn }) => {
  await open(page, standIn, FORM);
  await button(page, 'Add another relative').click();
  await expectAccessible(page);
  await page.getByRole('checkbox', { name: 'Niece' }).check();
  await page.getByRole('checkbox', { name: 'Uncle' }).check();
  await button(page, 'Add 2 people').click();
  await person(page, 'Uncle').uncheck();
  for (let child = 1; child <= 4; child++) await button(page, 'One more: Sons').click();
  await expect(button(page, 'One more: Daughters')).toBeDisabled();

  await fillIn(page);
  await button(page, 'See prices').click();
  await expect(page).toHaveURL(/devazu-premium$/);
  const { insuredDetailsData: members } = await lastPriced(standIn);
  expect(members.map((one: Record<string, string>) => one['relationshipWithProposer'])).toEqual([
    'Self',
    'Nice',
    ...['Son', 'Son', 'Son', 'Son'],
  ]);
});

test('refusals keep what was typed', async ({ page, standIn }) => {
  await open(page, standIn, `${FORM}?status=new`, 'ruvivo');
  await button(page, 'See prices').click();
  await expect(page.getByRole('alert')).toContainText('Please correct 5 entries');
  await expectAccessible(page);

  await fillIn(page, '14031940');
  await page.getByLabel('E-mail').fill('priya@ruvivo.example');
  await button(page, 'See prices').click();
  await expect(page.getByText('@ruvivo.example is restricted')).toBeVisible();
  await page.getByLabel('E-mail').fill('arvind@example.com');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toContainText('eldest member is at most 75');

  await page.reload();
  await expect(birthDate(page)).toHaveValue('14/03/1940');
  await birthDate(page).fill('14/03/1978');
  await button(page, 'See prices').click();
  await expect(page).toHaveURL(/devazu-premium$/);
  expect(await lastPriced(standIn)).toMatchObject({
    userType: 'ruvivoUser',
    campaignCode: 'ABZ1',
    isdirectCustomer: 'No',
  });
});

test('the state is that of the city chosen last', async ({ page, standIn }) => {
  await open(page, standIn, FORM);
  await fillIn(page);
  await standIn.fail({ path: STATES, late: 1000 });
  await chooseCity(page, 'Mumbai');
  await chooseCity(page, 'Kochi');
  await page.waitForTimeout(1200); // for the state of the first one
  await button(page, 'See prices').click();
  await expect(page).toHaveURL(/devazu-premium$/);
  const { proposerDetailsData: proposer } = await lastPriced(standIn);
  expect(proposer).toMatchObject({ city: 'Kochi', state: 'Kerala' });
});

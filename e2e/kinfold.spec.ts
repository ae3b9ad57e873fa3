/*
 * Walks one sale from sign-in to payment for a family of five: a couple, two sons and a
 * grandmother. The steps follow the order of the app's screens, so each relies on what was entered
 * before it, and people chosen at the start are found by first name later on. On the way it
 * provokes two refusals: too few insureds, and a third ticked person.
 */
import { KINFOLD_HABITS, QUESTIONS } from '../src/environments/insurer/health';
import { KINFOLD } from './products';
import { fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { CONTACT } from './support/people';
import { agree, bar, enterProposer, pay } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: KINFOLD });

const SMOKING = KINFOLD_HABITS.smoking;
const MEASURES = { 'Height, feet': '5', Inches: '4', 'Weight, kg': '61' };

test('an agent sells a policy for three generations', async ({ page, sale }) => {
  await signIn(page);
  await openTile(page, 'Kinfold The whole family on one policy');
  await fill(page, { Self: true });
  await press(page, 'See prices');
  await expect(page.getByText('Please select min of 2 insureds')).toBeVisible();
  await fill(page, { Spouse: true });
  // Two presses give the sections Son and Son 2, which are keys in people below.
  await press(page, 'One more: Sons');
  await press(page, 'One more: Sons');
  await press(page, 'Add another relative');
  await page.getByRole('dialog').getByText('Grandmother', { exact: true }).click();
  await page.getByRole('dialog').getByRole('button', { name: /^Add/ }).click();
  const people = {
    Self: { 'First name': 'Arvind', 'Last name': 'Mehta', Gender: 'Male' },
    Spouse: { 'First name': 'Sunita' },
    Son: { 'First name': 'Rohan' },
    'Son 2': { 'First name': 'Kabir' },
    Grandmother: { 'First name': 'Leela', 'Last name': 'Rao' },
  };
  // Dates are matched to people by position, not by name: index 3 gives 05/09/2015 to Son 2.
  // Adding or moving a person means changing both lists.
  const births = ['14/03/1978', '02/11/1981', '21/06/2004', '05/09/2015', '01/02/1946'];
  for (const [at, [name, entries]] of Object.entries(people).entries()) {
    await fill(page, { [name]: { 'Date of birth': births[at], ...entries } });
  }
  for (const name of ['Self', 'Spouse']) {
    await section(page, name).getByRole('checkbox').check();
  }
  // Unlike check, click doesn't demand that the box ends up ticked, so the test can go on to read
  // the refusal.
  await section(page, 'Grandmother').getByRole('checkbox').click();
  await expect(page.getByText('only 2 persons are allowed')).toBeVisible();
  await fill(page, { City: 'Pune', ...CONTACT });
  await expectAccessible(page);
  await press(page, 'See prices');

  await fill(page, { 'Hospital cash': true, '3 years': true });
  await expect(bar(page)).toContainText('3 years, taxes included');
  await expectAccessible(page);
  await press(page, 'Continue');

  for (const name of ['Arvind', 'Sunita', 'Leela', 'Rohan', 'Kabir']) {
    const person = page.locator(`[data-of="${name}"]`);
    if (name !== 'Kabir') await fill(person, { Occupation: 'Teacher' }); // a child has no occupation
    await fill(person, MEASURES);
    await press(page, 'Continue');
  }
  await expect(page.getByRole('heading', { name: 'Health questions' })).toBeVisible();
  await fill(page, { [QUESTIONS.Kinfold.medicalQuestionTwo.ask]: 'Yes', [SMOKING.ask]: 'Yes' });
  // The names are offered under both questions answered with Yes, so position tells them apart:
  // Leela's first match is for the illness, Arvind's second for smoking.
  await page.getByLabel('Leela').first().check();
  await page.getByLabel('Arvind').nth(1).check();
  await fill(page, { [SMOKING.unit]: '5', 'How many years': '20' });
  await press(page, 'Continue');
  await fill(page, {
    'Name of the illness': 'Diabetes',
    'Diagnosed in': '06/2020',
    'Current state of the illness': 'Under control',
  });
  await press(page, 'Continue');

  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  await enterProposer(page);
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
  // A reload drops what the page held in memory; the three-year term must survive it.
  await page.reload();
  await expect(bar(page)).toContainText('3 years, taxes included');
  await agree(page);
  await pay(page);
  await expect(page.getByText("Arvind's family is covered")).toBeVisible();
  const [first] = await sale.sent('CalculatePremium');
  expect(first).toMatchObject({ gaTrackerData: {} });
});

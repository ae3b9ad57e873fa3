import { Locator, Page } from '@playwright/test';
import { HABITS, QUESTIONS } from '../src/environments/insurer/health';
import { DEVAZU } from './products';
import { Entries, fill, press } from './support/entries';
import { expectAccessible } from './support/page';
import { message } from './support/sale';
import { expect, test } from './support/test';

const member = (relationshipWithProposer: string, gender = '', dateOfBirth = '') => ({
  relationshipWithProposer,
  gender,
  dateOfBirth,
  firstName: '',
  lastName: '',
});
const FAMILY_OF_FOUR = {
  process: 'CalculatePremiumProposerAndInsured', // left from an earlier save of the proposer
  calculatePremiumData: { noOfPersons: 4, noOfAdults: 2, noOfChilds: 2 },
  insuredDetailsData: [
    member('Self', '', '14/03/1978'), // date of birth of the eldest member, who could also be the spouse
    member('Spouse'),
    member('Son', 'Male'),
    member('Daughter', 'Female'),
  ],
};

const panel = (page: Page, name: string) =>
  page.locator('mat-expansion-panel').filter({ has: page.getByRole('button', { name }) });

async function fillIn(page: Page, name: string, entries: Entries): Promise<void> {
  const header = panel(page, name).getByRole('button', { name });
  if ((await header.getAttribute('aria-expanded')) === 'false') await header.click();
  await fill(panel(page, name), entries);
}

const question = (page: Page, text: string): Locator =>
  page.locator('ui-question').filter({ hasText: text });

test.use({ product: DEVAZU });

test('a seller enters the people, their health and their illnesses', async ({ page, sale }) => {
  const quote = await sale.quote('quoted', { changes: FAMILY_OF_FOUR });
  await sale.open('insurer-details', quote);

  await test.step('people', async () => {
    const measures = { 'Height, feet': '5', Inches: '9', 'Weight, kg': '74' };
    await expect(panel(page, 'Self').getByRole('textbox', { name: 'Date of birth' })).toHaveValue(
      '',
    );
    await fillIn(page, 'Self', { 'First name': 'Arvind', 'Last name': 'Mehta', ...measures });
    await fillIn(page, 'Arvind', { Occupation: 'Teacher' });
    await press(page, 'Continue');
    await expect(message(page)).toContainText('Arvind: date of birth');
    await expect(message(page).getByRole('button')).toHaveCount(2);
    await expectAccessible(page);
    await fillIn(page, 'Arvind', { 'Date of birth': '14/03/1978', Gender: 'Male' });
    await expect(panel(page, 'Arvind')).toContainText('The eldest member');

    await press(page, 'Continue');
    await expect(message(page)).toHaveCount(0);
    await expect(panel(page, 'Arvind').getByText('Filled in')).toBeVisible();
    await expect(panel(page, 'Spouse').getByLabel('First name')).toBeFocused();
    await expect(panel(page, 'Spouse').getByLabel('Last name')).toHaveValue('Mehta');
    await expect(panel(page, 'Spouse').getByRole('radio', { name: 'Female' })).toBeChecked();
    await fillIn(page, 'Spouse', { 'First name': 'Sunita', ...measures, Inches: '' });
    await fillIn(page, 'Sunita', { 'Date of birth': '02/06/2011', 'Weight, kg': '0' });
    await press(page, 'Continue');
    await expect(message(page)).toContainText('Sunita: date of birth');
    await expect(panel(page, 'Sunita')).toContainText('Adults must be at least 18 years old');
    await panel(page, 'Sunita').getByRole('button', { name: 'Sunita' }).click();
    await expect(panel(page, 'Sunita').getByLabel('First name')).toBeHidden();
    await press(page, 'Sunita: date of birth');
    await expect(page.getByRole('textbox', { name: 'Date of birth' })).toBeFocused();

    await press(page, 'Back');
    await expect(page).toHaveURL(/devazu-premium$/);
    await page.goto(sale.at('insurer-details'));
    await fillIn(page, 'Sunita', {
      'Date of birth': '02/11/1981',
      Occupation: 'Doctor',
      'Weight, kg': '61',
    });
    await fillIn(page, 'Son', {
      'First name': 'Rohan',
      'Date of birth': '21/06/2004',
      ...measures,
    });
    // Rohan is an adult, and his occupation is still missing.
    await expect(panel(page, 'Rohan').getByText('Filled in')).toBeHidden();
    await fillIn(page, 'Rohan', { Occupation: 'Student' });
    await fillIn(page, 'Daughter', {
      'First name': 'Anika',
      'Date of birth': '21/06/2012',
      ...measures,
    });

    const cover = (name: string) => page.getByLabel(`Health and wellness cover for ${name}`);
    await panel(page, 'Arvind').getByRole('button', { name: 'Arvind' }).click();
    await cover('Arvind').check();
    await cover('Sunita').check();
    await cover('Rohan').click();
    await expect(panel(page, 'Rohan')).toContainText(
      'only 2 persons are allowed to obtain addon covers',
    );
    await expect(cover('Rohan')).not.toBeChecked();
    await expect(cover('Anika')).toHaveCount(0);

    await fillIn(page, 'Arvind', { 'Date of birth': '13/03/1978' });
    await press(page, 'Continue');
    await expect(message(page)).toContainText('ARVIND dob is greater than Elder Member Dob');
    await fillIn(page, 'Arvind', { 'Date of birth': '15/03/1978' });
    await press(page, 'Continue');
    await expect(message(page)).toContainText(
      'Elder Member Dob does not match with any of the insureds.',
    );
    await fillIn(page, 'Arvind', { 'Date of birth': '14/03/1978' });
    await press(page, 'Continue');
  });

  await test.step('health and habits', async () => {
    const ill = question(page, QUESTIONS.Devazu.medicalQuestionSix.ask);
    const smoking = question(page, HABITS.smoking.ask);
    await fill(ill, { Yes: true });
    await fill(smoking, { Yes: true, Arvind: true });
    await press(page, 'Continue');
    await expect(message(page)).toContainText('Please correct 3 entries');
    await expectAccessible(page);

    await fill(ill, { Sunita: true });
    await fill(smoking, { [HABITS.smoking.unit]: '3' });
    await press(page, 'Back');
    await expect(panel(page, 'Sunita Mehta').getByText('Complete')).toBeVisible();
    await press(page, 'Continue');
    await fill(smoking, { 'How many years': '8' });
    await page.reload();
    await press(page, 'Continue');
  });

  await test.step('illnesses', async () => {
    await fill(page, { 'Name of the illness': 'Asthma' });
    await press(page, 'Continue');
    await expect(message(page)).toContainText('Sunita, illness 1: diagnosed in');
    await page.getByLabel('Diagnosed in').pressSequentially('061999');
    await expect(page.getByLabel('Diagnosed in')).toHaveValue('06/1999');
    await expect(page.getByText('Enter a month and year no earlier than 01/')).toBeVisible();
    await fill(page, {
      'Diagnosed in': `6.${new Date().getFullYear() - 2}`,
      'Current state of the illness': 'Under control',
    });
    const more = page.getByRole('button', { name: 'Add another illness' });
    for (let row = 2; row <= 4; row++) await more.click();
    await expect(more).toHaveCount(0);
    await expectAccessible(page);

    await page.reload();
    for (let row = 4; row >= 2; row--) await press(page, `Remove illness ${row} of Sunita`);
    await press(page, 'Back');
    await press(page, 'Continue');
    await expect(page.getByLabel('Name of the illness')).toHaveValue('Asthma');
    await press(page, 'Continue');
    await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
    await expect(page.getByRole('group', { name: 'Illnesses' })).toContainText('Asthma, June');
  });

  const last = (await sale.sent('/api/backend/devazu', quote.quoteId)).at(-1);
  expect(last).toMatchObject({
    process: 'calculatePremium',
    calculatePremiumData: { isHealthNWellnessBenefitCoverageSelected: 'Yes' },
  });
  expect(last.insuredDetailsData).toMatchObject([
    { firstName: 'Arvind', height: 175, bmi: '24', insuredType: 'Adult' },
    { firstName: 'Sunita', height: 152, medicalDetails: { medicalQuestionSix: 'Yes' } },
    {
      firstName: 'Rohan',
      occupation: 'Student',
      insuredType: 'Child',
      medicalDetails: { medicalQuestionSix: 'No' },
    },
    { firstName: 'Anika', isHealthNWellnessBenefitCoverageSelected: 'No' },
  ]);
});

test.describe('an unsent "Yes" to a health question', () => {
  const hospital = (page: Page) => question(page, 'stayed in hospital');
  const title = (page: Page) => page.getByRole('heading', { level: 1 });

  test('stays with the right son when the dates of birth of two sons are swapped', async ({
    page,
    sale,
  }) => {
    const { auth, record } = await sale.quote('insured');
    const [self, spouse] = record['insuredDetailsData'] as object[];
    const son = (firstName: string, dateOfBirth: string) => ({
      ...spouse,
      ...{ relationshipWithProposer: 'Son', firstName, dateOfBirth, gender: 'Male' },
    });
    const sons = [son('Rohan', '21/06/2010'), son('Kabir', '21/06/2012')];
    const insuredDetailsData = [self, spouse, ...sons];
    await sale.open('medical-questions', { auth, record: { ...record, insuredDetailsData } });
    await fill(hospital(page), { Yes: true, Kabir: true });
    await press(page, 'Back');
    await fillIn(page, 'Rohan', { 'Date of birth': '21/06/2012' });
    await fillIn(page, 'Kabir', { 'Date of birth': '21/06/2010' });
    await sale.fail('CalculatePremium', { how: 'no answer' });
    await press(page, 'Continue');
    await expect(message(page)).toContainText('We did not get a reply');
    await press(page, 'Continue');
    await expect(hospital(page).getByRole('checkbox', { name: 'Kabir' })).toBeChecked();
    await expect(hospital(page).getByRole('checkbox', { name: 'Rohan' })).not.toBeChecked();
  });

  test('stays when the only insured person gets another date of birth', async ({ page, sale }) => {
    const { auth, record } = await sale.quote('insured');
    const [self] = record['insuredDetailsData'] as object[];
    const insuredDetailsData = [{ ...self, relationshipWithProposer: 'Sister' }];
    await sale.open('medical-questions', { auth, record: { ...record, insuredDetailsData } });
    await fill(hospital(page), { Yes: true });
    for (const before of ['Who are the insured people?', /^Choose/, 'Who should be covered?']) {
      await press(page, 'Back');
      await expect(title(page)).toHaveText(before);
    }
    await fill(page, { "Eldest member's date of birth": '15/03/1978' });
    for (const [action, next] of [
      ['See prices', /^Choose/],
      ['Continue', 'Who are the insured people?'],
      ['Continue', 'Health questions'],
    ] as const) {
      await press(page, action);
      await expect(title(page)).toHaveText(next);
    }
    await expect(hospital(page).getByRole('radio', { name: 'Yes' })).toBeChecked();
  });

  test("doesn't pass to another daughter when a price request fails between removing and adding one", async ({
    page,
    sale,
  }) => {
    const { auth, record } = await sale.quote('insured');
    const [self, spouse] = record['insuredDetailsData'] as object[];
    const daughters = ['Isha', 'Anika'].map((firstName, at) => ({
      ...spouse,
      ...{ relationshipWithProposer: 'Daughter', firstName, dateOfBirth: `21/06/201${at}` },
    }));
    const insuredDetailsData = [self, spouse, ...daughters];
    await sale.open('medical-questions', { auth, record: { ...record, insuredDetailsData } });
    await fill(hospital(page), { Yes: true, Sunita: true, Isha: true });
    for (const before of ['Who are the insured people?', /^Choose/, 'Who should be covered?']) {
      await press(page, 'Back');
      await expect(title(page)).toHaveText(before);
    }
    await press(page, 'One less: Daughters');
    await fill(page, { Anika: true });
    await sale.fail('CalculatePremium', { how: 'no answer' });
    await press(page, 'See prices');
    await expect(message(page)).toContainText('We did not get a reply');
    await press(page, 'One more: Daughters');
    await press(page, 'See prices');
    await expect(title(page)).toHaveText(/^Choose/);
    await page.goto(sale.at('medical-questions'));
    await expect(hospital(page).getByRole('checkbox', { name: 'Anika' })).not.toBeChecked();
  });
});

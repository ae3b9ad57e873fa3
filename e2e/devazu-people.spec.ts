import { Page } from '@playwright/test';
import { expectAccessible, noSidewaysScroll, openWith } from './support/page';
import { expect, test } from './support/test';

const DEVAZU = '/health-insurance/devazu';

const member = (relationshipWithProposer: string, gender = '', dateOfBirth = '') => ({
  relationshipWithProposer,
  gender,
  dateOfBirth,
  firstName: '',
  lastName: '',
});
const FAMILY_OF_FOUR = {
  process: 'CalculatePremiumProposerAndInsured', // left by a proposer that was saved before
  calculatePremiumData: { noOfPersons: 4, noOfAdults: 2, noOfChilds: 2 },
  insuredDetailsData: [
    member('Self', '', '14/03/1978'),
    member('Spouse'),
    member('Son', 'Male'),
    member('Daughter', 'Female'),
  ],
};

const message = (page: Page) => page.locator('main > ui-message');
const goOn = (page: Page) => page.getByRole('button', { name: 'Continue' }).click();
const goBack = (page: Page) => page.getByRole('link', { name: 'Back' }).click();

/** The panel of a person. */
const panel = (page: Page, name: string) =>
  page.locator('mat-expansion-panel').filter({ has: page.getByRole('button', { name }) });

async function fill(page: Page, name: string, entries: Record<string, string>): Promise<void> {
  const header = panel(page, name).getByRole('button', { name });
  if ((await header.getAttribute('aria-expanded')) === 'false') await header.click();
  for (const [label, entry] of Object.entries(entries)) {
    await panel(page, name).getByLabel(label).fill(entry);
  }
}

const question = (page: Page, text: string) =>
  page.locator('ui-question').filter({ hasText: text });

test('a family says who they are, how they are and what they have', async ({ page, standIn }) => {
  const { quoteId, record, auth } = await standIn.quote({
    product: 'Devazu',
    state: 'quoted',
    changes: FAMILY_OF_FOUR,
  });
  await openWith(page, `${DEVAZU}/insurer-details`, { devazuPolicyModel: record, auth });

  await test.step('who they are', async () => {
    const measures = { 'Height, feet': '5', Inches: '9', 'Weight, kg': '74' };
    await fill(page, 'Self', { 'First name': 'Arvind', Occupation: 'Teacher', ...measures });
    await expect(panel(page, 'Arvind')).toContainText('The eldest of the family');
    await panel(page, 'Arvind').getByRole('radio', { name: 'Male', exact: true }).check();
    await expect(panel(page, 'Arvind').getByText('Complete')).toBeVisible();

    await fill(page, 'Spouse', { 'First name': 'Sunita', 'Last name': 'Mehta', ...measures });
    await fill(page, 'Sunita', { 'Date of birth': '02/06/2011', 'Weight, kg': '0' });
    await panel(page, 'Sunita').getByRole('radio', { name: 'Female' }).check();
    await goOn(page);
    await expect(message(page)).toContainText('Sunita: date of birth');
    await expect(message(page).getByRole('button')).toHaveCount(5);
    await expect(message(page)).toContainText('and 8 more');
    await expect(panel(page, 'Sunita')).toContainText('An adult must be at least 18 years old');
    await expect(panel(page, 'Daughter').getByLabel('First name')).toBeVisible();
    await expectAccessible(page);
    await noSidewaysScroll(page);

    await goBack(page);
    await expect(page).toHaveURL(/devazu-premium$/);
    await page.goto(`${DEVAZU}/insurer-details`);
    await fill(page, 'Sunita', {
      'Date of birth': '02/11/1981',
      Occupation: 'Doctor',
      'Weight, kg': '61',
    });
    await fill(page, 'Son', { 'First name': 'Rohan', 'Date of birth': '21/06/2004', ...measures });
    await fill(page, 'Daughter', {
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

    await fill(page, 'Arvind', { 'Date of birth': '13/03/1978' });
    await goOn(page);
    await expect(message(page)).toContainText('ARVIND dob is greater than Elder Member Dob');
    await fill(page, 'Arvind', { 'Date of birth': '15/03/1978' });
    await goOn(page);
    await expect(message(page)).toContainText(
      'Elder Member Dob does not match with any of the insureds.',
    );
    await fill(page, 'Arvind', { 'Date of birth': '14/03/1978' });
    await goOn(page);
  });

  await test.step('how they are', async () => {
    const ill = question(page, 'being treated for an illness');
    const smoking = question(page, 'smoke');
    await ill.getByRole('radio', { name: 'Yes' }).check();
    await smoking.getByRole('radio', { name: 'Yes' }).check();
    await smoking.getByRole('checkbox', { name: 'Arvind' }).check();
    await goOn(page);
    await expect(message(page)).toContainText('Please correct 3 entries');
    await expectAccessible(page);
    await noSidewaysScroll(page);

    await ill.getByRole('checkbox', { name: 'Sunita' }).check();
    await smoking.getByLabel('Arvind: per day').fill('3');
    await goBack(page);
    await expect(panel(page, 'Sunita Mehta').getByText('Complete')).toBeVisible();
    await goOn(page);
    await smoking.getByLabel('For how many years').fill('8');
    await page.reload();
    await goOn(page);
  });

  await test.step('what they have', async () => {
    await page.getByLabel('Name of the illness').fill('Asthma');
    await goOn(page);
    await expect(message(page)).toContainText('Sunita, illness 1: year diagnosed');
    await page.getByLabel('Month diagnosed').click();
    await page.getByRole('option', { name: 'June' }).click();
    await page.getByLabel('Year diagnosed').click();
    await expect(page.getByRole('option')).toHaveCount(11);
    await page.getByRole('option').nth(2).click();
    await page.getByLabel('How is it now?').fill('Under control');
    const more = page.getByRole('button', { name: 'Add another illness' });
    for (let row = 2; row <= 4; row++) await more.click();
    await expect(more).toHaveCount(0);
    await expectAccessible(page);
    await noSidewaysScroll(page);

    await page.reload();
    for (let row = 4; row >= 2; row--) {
      await page.getByRole('button', { name: `Remove illness ${row} of Sunita` }).click();
    }
    await goBack(page);
    await goOn(page);
    await expect(page.getByLabel('Name of the illness')).toHaveValue('Asthma');
    await goOn(page);
    await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
    await expect(page.getByRole('group', { name: 'Illnesses' })).toContainText('Asthma June');
  });

  const [last] = (await standIn.requests('/api/backend/devazu', quoteId)).slice(-1);
  const sent = JSON.parse(last.body) as { process: string; insuredDetailsData: object[] };
  expect(sent.process).toBe('calculatePremium');
  expect(sent.insuredDetailsData).toMatchObject([
    { firstName: 'Arvind', height: 175, bmi: '24', insuredType: 'Adult' },
    { firstName: 'Sunita', medicalDetails: { medicalQuestionOne: 'Yes' } },
    { firstName: 'Rohan', insuredType: 'Child', medicalDetails: { medicalQuestionOne: 'No' } },
    { firstName: 'Anika', isHealthNWellnessBenefitCoverageSelected: 'No' },
  ]);
});

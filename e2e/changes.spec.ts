import { Page } from '@playwright/test';
import { openWith } from './support/page';
import { expect, test } from './support/test';

const DEVAZU = '/health-insurance/devazu';
const HEMAVARA = '/home-insurance/hemavara';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const change = (page: Page, name: string) => page.getByRole('link', { name }).click();
const title = (page: Page) => page.getByRole('heading', { level: 1 });
const fact = (page: Page, name: string) =>
  page.locator('ui-facts div', { has: page.getByText(name, { exact: true }) }).locator('dd');

test.describe('a change from the summary', () => {
  test('comes back there once it is saved, and can be tried again', async ({ page, standIn }) => {
    const { quoteId, record, auth } = await standIn.quote({ product: 'Devazu', state: 'proposer' });
    await openWith(page, `${DEVAZU}/policy-summary`, { devazuPolicyModel: record, auth });
    await change(page, 'Change: People');
    await page.getByRole('button', { name: 'Arvind' }).click();
    await page.getByLabel('First name').first().fill('Arvindkumar');
    const save = '/api/backend/devazu/Services/Product/Devazu/SaveProposerAndInsuredDetails';
    await standIn.fail({ path: save, how: 'no answer' });
    await button(page, 'Continue').click();
    await expect(page.getByText('No answer came')).toBeVisible();
    await expect(button(page, 'Get the consent')).toBeDisabled();
    await button(page, 'Try again').click();
    await expect(button(page, 'Get the consent')).toBeEnabled();
    await expect(fact(page, 'Self')).toContainText('Arvindkumar');
    expect(await standIn.requests(save, quoteId)).toHaveLength(2);
  });

  test('leads first to what it leaves open', async ({ page, standIn }) => {
    const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'proposer' });
    await openWith(page, `${DEVAZU}/policy-summary`, { devazuPolicyModel: record, auth });
    await change(page, 'Change: Health and habits');
    const question = page.locator('ui-question', { hasText: 'stayed in hospital' });
    await question.getByRole('radio', { name: 'Yes' }).check();
    await question.getByRole('checkbox', { name: 'Sunita' }).check();
    await button(page, 'Continue').click();
    await expect(title(page)).toHaveText('Tell us more about the illnesses');

    await openWith(page, `${DEVAZU}/policy-summary`, { devazuPolicyModel: record, auth });
    await change(page, 'Add or remove: People');
    await button(page, 'One more: Sons').click();
    await button(page, 'See prices').click();
    await expect(title(page)).toHaveText('Who are they?');
  });

  test('holds for a home too', async ({ page, standIn }) => {
    const { record, auth } = await standIn.quote({ product: 'Hemavara', state: 'proposer' });
    await openWith(page, `${HEMAVARA}/quoteSummary`, { homePolicyDetails: record, auth });
    await change(page, 'Change: Insured home');
    await page.getByLabel('House and street').fill('15 Lake View Road');
    await button(page, 'Continue').click();
    await expect(title(page)).toHaveText('Check and pay');
    await expect(page.getByText('15 Lake View Road')).toBeVisible();
    await expect(button(page, 'Get the consent')).toBeEnabled();
  });
});

test('the next screen tells that the price has changed, and home asks before it forgets', async ({
  page,
  isMobile,
  standIn,
}) => {
  const home = page.getByRole('link', { name: isMobile ? 'Home' : 'Ravodod', exact: true });
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'medical' });
  const apiKeyDTO = { apikey: 'key' };
  const models = { devazuPolicyModel: record, auth, apiKeyDTO };
  await openWith(page, `${DEVAZU}/medical-questions`, models);
  const question = page.locator('ui-question', { hasText: 'smoke' });
  await question.getByRole('radio', { name: 'Yes' }).check();
  await question.getByRole('checkbox', { name: 'Arvind' }).check();
  await question.getByLabel('per day').fill('3');
  await question.getByLabel('For how many years').fill('8');
  await button(page, 'Continue').click();
  await expect(page.getByText('changed with your entries under “Health questions”')).toBeVisible();

  await page.getByLabel('House and street').fill('14 Lake View Road');
  await home.click();
  await button(page, 'Cancel').click();
  await expect(page.getByLabel('House and street')).toHaveValue('14 Lake View Road');
  await home.click();
  await button(page, 'Leave').click();
  await expect(page).toHaveURL(/\/$/);
});

test('the finished steps are links on a desktop', async ({ page, isMobile, standIn }) => {
  test.skip(isMobile);
  const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'medical' });
  await openWith(page, `${DEVAZU}/proposer-details`, { devazuPolicyModel: record, auth });
  const steps = page.getByRole('navigation', { name: 'Steps' });
  await expect(steps.getByRole('link')).toHaveCount(4);
  await steps.getByRole('link', { name: 'People' }).click();
  await expect(title(page)).toHaveText('Who are they?');
});

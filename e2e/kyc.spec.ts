import { expectAccessible, noSidewaysScroll, openWith } from './support/page';
import { expect, test } from './support/test';

const SUMMARY = '/health-insurance/devazu/policy-summary';
const SAVE = '/api/backend/devazu/Services/Product/Devazu/SaveProposerAndInsuredDetails';

test.describe('a check in the KYC register', () => {
  for (const [name, panNumber, told, saved] of [
    ['finds the proposer', 'ABCPM4321K', '', { eKYCVerified: 'Yes' }],
    ['finds nobody', 'NOCPM4321K', 'Kyc Verification Failed', { eKYCVerified: 'No' }],
    [
      'finds somebody in another state',
      'MVCPM4321K',
      'the price has changed',
      { eKYCVerified: 'Yes', proposerDetailsData: { state: 'Kerala', permanentCity: 'Kochi' } },
    ],
    [
      'finds a city without a state',
      'OCCPM4321K',
      'the price stays as it was',
      { eKYCVerified: 'Yes', proposerDetailsData: { state: 'Maharashtra' } },
    ],
  ] as const) {
    test(name, async ({ page, standIn }) => {
      const { quoteId, record, auth } = await standIn.quote({
        product: 'Devazu',
        state: 'proposer',
        changes: { proposerDetailsData: { panNumber } },
      });
      await openWith(page, '/ekyc?productName=Devazu', { devazuPolicyModel: record, auth });
      await page.getByRole('button', { name: 'Check now' }).click();
      await expect(page).toHaveURL(new RegExp(`${SUMMARY}$`));
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Check and pay');
      if (told) await expect(page.locator('main > ui-message')).toContainText(told);
      else await expect(page.locator('main > ui-message')).toHaveCount(0);

      const [sent] = await standIn.requests(SAVE, quoteId);
      expect(JSON.parse(sent.body)).toMatchObject(saved);
    });
  }

  test('tells first what it is for, and can be repeated', async ({ page, standIn }) => {
    const { record, auth } = await standIn.quote({ product: 'Devazu', state: 'proposer' });
    await openWith(page, '/ekyc?productName=Devazu', { devazuPolicyModel: record, auth });
    await expect(page.getByText('XXXXXX321K')).toBeVisible();
    await expectAccessible(page);
    await noSidewaysScroll(page);
    await page.getByRole('button', { name: 'Read the declaration' }).click();
    await expect(page.getByRole('dialog')).toContainText('Arvind agrees');
    await expectAccessible(page);
    await page.getByRole('button', { name: 'Close' }).click();
    expect(await standIn.requests('/api/ekyc')).toEqual([]);

    await standIn.fail({ path: SAVE, how: 'status 500' });
    await page.getByRole('button', { name: 'Check now' }).click();
    await expect(page.locator('main > ui-message')).toContainText('has a fault');
    await standIn.fail({ path: '/api/ekyc/generateKYCToken', how: 'no answer' });
    await page.getByRole('button', { name: 'Check now' }).click();
    await expect(page.locator('main > ui-message')).toContainText('The KYC check gave no answer');
    await expect(page).toHaveURL(new RegExp(`${SUMMARY}$`));
  });
});

test.describe("the provider's own check", () => {
  for (const [result, told, saved] of [
    ['Verified', '', { eKYCVerified: 'Yes', cKYCNumber: '50012345678901' }],
    ['Not verified', 'Kyc Verification Failed', { eKYCVerified: 'No' }],
  ] as const) {
    test(result, async ({ page, standIn }) => {
      const { quoteId, record, auth } = await standIn.quote({
        product: 'Devazu',
        state: 'proposer',
      });
      await openWith(page, SUMMARY, { devazuPolicyModel: record, auth });
      await page.getByRole('button', { name: 'Check the identity' }).click();
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('KYC check');
      await page.getByRole('button', { name: result, exact: true }).click();

      await expect(page).toHaveURL(/fromKyc=true/);
      await expect(page.getByRole('heading', { level: 1 })).toHaveText('Check and pay');
      const again = page.getByRole('button', { name: 'Check the identity' });
      if (told) {
        await expect(page.locator('main > ui-message')).toContainText(told);
        await expect(again).toBeVisible();
      } else {
        await expect(page.getByRole('button', { name: 'Get the consent' })).toBeEnabled();
        await expect(again).toHaveCount(0);
      }
      const [sent] = await standIn.requests(SAVE, quoteId);
      expect(JSON.parse(sent.body)).toMatchObject(saved);
    });
  }
});

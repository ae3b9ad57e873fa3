import type { Page } from '@playwright/test';
import type { DevazuState } from '../stand-in/devazu/samples';
import { expectAccessible, noSidewaysScroll, openWith } from './support/page';
import type { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

const SERVICES = '/api/backend/devazu/Services/Product/Devazu';
const PRICES = `${SERVICES}/CalculatePremium`;
const DOCUMENTS = '/api/backend/prequote/GeneratePreQuotePdfService';

const bar = (page: Page) => page.getByRole('region', { name: 'Price and next step' });
const button = (page: Page, name: string) => page.getByRole('button', { name });
const cover = (page: Page, name: string) => page.getByRole('switch', { name });
const option = (page: Page, name: string) => page.getByRole('radio', { name });

async function open(page: Page, standIn: StandIn, state: DevazuState = 'quoted', seller = 'agent') {
  const { record, auth } = await standIn.quote({ product: 'Devazu', state, loginId: seller });
  await openWith(page, '/health-insurance/devazu/devazu-premium', {
    devazuPolicyModel: record,
    auth,
    currentVMUser: 'signed in',
  });
  await expect(page.getByRole('heading', { name: 'Choose the plan' })).toBeVisible();
}

async function share(page: Page, way: string) {
  await button(page, 'Share this quote').click();
  await page.getByRole('dialog').getByRole('button', { name: way }).click();
}

/** The bodies of the requests to an address. */
async function sent(standIn: StandIn, path: string) {
  return (await standIn.requests(path)).map(({ body }) => JSON.parse(body));
}

test('prices every change at once, and the newest wins', async ({ page, standIn }) => {
  await open(page, standIn);
  await standIn.fail({ path: PRICES, late: 1500 });
  const overtaken = page.waitForResponse((reply) =>
    `${reply.request().postData()}`.includes('"consumableItemsCoverageOpted":"Yes"'),
  );
  await cover(page, 'Treatment abroad').click();
  await expect(bar(page)).toContainText('Getting the prices');
  await expect(button(page, 'Continue')).toBeDisabled();
  await cover(page, 'Consumable items').click();
  await expect(bar(page)).toContainText('₹18,899.01');
  await overtaken;
  await expect(bar(page)).toContainText('₹18,899.01');

  await option(page, 'Elite').check();
  await expect(bar(page)).toContainText('Choose the sum insured');
  await expect(button(page, 'Continue')).toBeDisabled();
  expect(await standIn.requests(PRICES)).toHaveLength(2);
  await button(page, 'Keep ₹10 lakh').click();
  await cover(page, 'VarelTopUp').click();
  await expect(button(page, 'Continue')).toBeEnabled();
  await option(page, '3 years').check();
  await page.reload();
  await expect(bar(page)).toContainText('3 years, taxes included');

  await button(page, 'Continue').click();
  await expect(page).toHaveURL(/insurer-details/);
  const [last] = (await sent(standIn, PRICES)).slice(-1);
  expect(last).toMatchObject({
    isVTUOpted: 'Yes',
    calculatePremiumData: {
      planType: 'Elite',
      sumInsured: '1000000',
      periodOfInsurance: '3',
      internationalTreatmentOpted: 'on',
      consumableItemsCoverageOpted: 'No',
    },
  });
});

test('a refused price can be asked for again, but not bought', async ({ page, standIn }) => {
  await open(page, standIn, 'paid');
  await cover(page, 'Treatment abroad').click();
  await expect(page.getByRole('alert')).toHaveText('The premium is paid and can no longer change');
  await expect(button(page, 'Share this quote')).toBeDisabled();
  await expect(button(page, 'Continue')).toBeHidden();
  await cover(page, 'Treatment abroad').click();
  await expect(button(page, 'Continue')).toBeEnabled();
  await expect(page.getByRole('alert')).toBeHidden();
});

test('sends a quote only where the user wants it, at a current price', async ({
  context,
  page,
  standIn,
}) => {
  await open(page, standIn);
  await share(page, 'Send by e-mail');
  await button(page, 'Send the quote').click();
  await expect(page.getByText("Enter the customer's name")).toBeVisible();
  await page.getByLabel("Customer's name").fill('Arvind');
  await page.getByLabel('E-mail').fill('mehta@example.com');
  await standIn.fail({ path: PRICES, how: 'no answer' });
  await button(page, 'Send the quote').click();
  await button(page, 'Try again').click();
  await expect(button(page, 'Continue')).toBeEnabled();
  expect(await standIn.requests(DOCUMENTS)).toEqual([]);

  await share(page, 'Send by e-mail');
  await button(page, 'Send the quote').click();
  await expect(page.getByText('Quote sent to meXXX@example.com')).toBeVisible();
  expect(await sent(standIn, DOCUMENTS)).toMatchObject([
    { emailId: 'mehta@example.com', sendPreQuoteEmail: 'Yes', download: '' },
  ]);

  const document = context.waitForEvent('page');
  await share(page, 'Download the PDF');
  await (await document).close();
});

test('lets the customer go on by a link', async ({ page, standIn }) => {
  await open(page, standIn);
  await share(page, 'Let the customer go on');
  await page.getByLabel("Customer's name").fill('Arvind');
  await button(page, 'Send the link').click();
  await expect(page).toHaveURL(/thank-you\?status=preQuoteSendLinkToCustomer/);
  await expect(page.getByText('arXXXXXXXXXX@example.com')).toBeVisible();
  expect(await sent(standIn, `${SERVICES}/GProposal`)).toMatchObject([
    { emailId: 'arvind.mehta@example.com', premium: 16834, sendLinktoCustomer: 'Yes' },
  ]);
});

test("asks a bank's staff for their relationship manager", async ({ page, standIn }) => {
  await open(page, standIn, 'quoted', 'ruvivo');
  await expectAccessible(page);
  await noSidewaysScroll(page);

  const code = page.getByLabel("Manager's code");
  await code.fill('9999');
  await code.blur();
  await expect(page.getByText('Unknown manager code')).toBeVisible();
  await button(page, 'Continue').click();
  await expect(page.getByRole('alert')).toContainText("Manager's code");
  await code.fill('1002');
  await expect(page.getByText('Asha Menon')).toBeVisible();
  await button(page, 'Continue').click();
  await expect(page).toHaveURL(/insurer-details/);
});

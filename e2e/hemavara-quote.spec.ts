import type { Page } from '@playwright/test';
import { expectAccessible, noSidewaysScroll, signIn } from './support/page';
import type { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

const SERVICES = '/api/backend/hemavara/Services/Product/Hemavara';
const DOCUMENTS = '/api/backend/prequote/GeneratePreQuotePdfService';

const bar = (page: Page) => page.getByRole('region', { name: 'Price and next step' });
const button = (page: Page, name: string) => page.getByRole('button', { name });
const cover = (page: Page, name: string) => page.getByRole('switch', { name });
const option = (page: Page, name: string | RegExp) =>
  page.getByRole('radio', { name, exact: true });

/** Signs in and begins a quote for "The building", "The contents" or "Both". */
async function begin(page: Page, what: string, seller = 'agent') {
  await signIn(page, seller);
  await page.getByRole('link', { name: 'Hemavara Building' }).click();
  await option(page, new RegExp(`^${what}`)).check();
}

async function describeBuilding(page: Page, cost: string) {
  await page.getByLabel('Built-up area').fill('1000');
  await page.getByLabel('Building cost').fill(cost);
  await option(page, '0-10').check();
}

/** The body of the last request to an address. */
async function sent(standIn: StandIn, path: string) {
  return JSON.parse((await standIn.requests(path)).at(-1)!.body);
}

test('building and contents get one price, which follows every change', async ({
  page,
  standIn,
}) => {
  await begin(page, 'Both');
  await expectAccessible(page);
  await noSidewaysScroll(page);
  await button(page, 'Continue').click();

  await describeBuilding(page, '1999');
  await option(page, '3').check();
  await cover(page, 'Loss of rent').click();
  await page.getByLabel('Months of lost rent').fill('18');
  await expect(bar(page)).toContainText('Building ₹19.99 lakh');
  await expectAccessible(page);
  await noSidewaysScroll(page);
  await button(page, 'Continue').click();
  await expect(page.getByRole('alert')).toContainText('between 2000-7500');
  await page.getByLabel('Building cost').fill('2500');
  await button(page, 'Continue').click();

  await page.getByLabel('Household goods: sum insured').fill('50000');
  await cover(page, 'Jewellery').click();
  await page.getByLabel('Jewellery: sum insured').fill('150000');
  await cover(page, 'Accident cover for the spouse').click();
  await expectAccessible(page);
  await noSidewaysScroll(page);
  await button(page, 'See the price').click();
  await expect(page.getByRole('alert')).toContainText('insured for up to ₹1 lakh');
  await option(page, 'Yes').check();
  await button(page, 'See the price').click();

  await expect(bar(page)).toContainText('3 years, taxes included');
  await expectAccessible(page);
  await noSidewaysScroll(page);
  expect(await sent(standIn, `${SERVICES}/GetQuote`)).toMatchObject({
    usertype: 'ravododUser',
    proposer: { firstName: 'Customer', mobileNumber: 1111111111 },
    homeProduct: {
      isCombo: true,
      homeShield: { periodOfInsurance: 3, buildingSI: 2500000, esclationBenefits: 'Yes' },
      homeContent: { periodOfInsurance: 3, jewelleryValuablesValue: 150000, perItemLimit: 'yes' },
    },
  });

  await cover(page, 'Accident cover for the proposer').click();
  await expect(bar(page)).toContainText('₹');
  await option(page, '1').check();
  await expect(page.getByRole('alert')).toHaveText('Loss of rent cant be greater than 12');
  await expect(bar(page)).toContainText('1 year, taxes included');
  await expect(button(page, 'Continue')).toBeEnabled();
  await expect(page.locator('#price-lines dt')).toHaveText([
    'Building',
    'Terrorism',
    'Household goods',
    'Jewellery',
    'Accident cover',
    'Taxes',
  ]);
  expect(await sent(standIn, `${SERVICES}/CalculatePremium`)).toMatchObject({
    homeProduct: {
      homeShield: { periodOfInsurance: 1, noOfMonths: null, coverTerrorismRisk: 'Yes' },
      homeContent: {
        periodOfInsurance: 1,
        listPACoverEmployees: [
          { relationshipWithProposer: 'SELF' },
          { relationshipWithProposer: 'SPOUSE' },
        ],
      },
    },
  });

  await page.getByRole('link', { name: 'Back' }).click();
  await page.getByRole('link', { name: 'Back' }).click();
  await page.getByLabel('Building cost').fill('3000');
  await button(page, 'Continue').click();
  await expect(page).toHaveURL(/contentsGetQuote$/);
  await expect(bar(page).getByRole('button')).toHaveCount(1); // no price of the cheaper building
});

for (const [what, screen, other] of [
  ['The building', 'buildingGetQuote', 'contentsGetQuote'],
  ['The contents', 'contentsGetQuote', 'buildingGetQuote'],
]) {
  test(`"${what}" alone: the way back leaves the other out`, async ({ page }) => {
    await begin(page, what);
    await button(page, 'Continue').click();
    await expect(page).toHaveURL(new RegExp(`${screen}$`));
    if (what === 'The building') await describeBuilding(page, '2500');
    else await page.getByLabel('Household goods: sum insured').fill('300000');
    await button(page, 'See the price').click();
    await expect(page).toHaveURL(/selectPlan$/);
    await page.getByRole('link', { name: 'Back' }).click();
    await expect(page).toHaveURL(new RegExp(`${screen}$`));
    await expect(bar(page)).toContainText('₹');
    await page.getByRole('link', { name: 'Back' }).click();
    await expect(option(page, new RegExp(`^${what}`))).toBeChecked();
    await page.goto(`/home-insurance/hemavara/${other}`);
    await expect(option(page, new RegExp(`^${what}`))).toBeChecked();
  });
}

test("the banks' staff sell by their own rules", async ({ page, standIn }) => {
  await begin(page, 'The building', 'zozeza');
  await page.getByLabel('Agent code').fill('ZA9999');
  await button(page, 'Continue').click();
  await expect(page.getByRole('alert')).toHaveText('Unknown agent code');
  await page.getByLabel('Agent code').fill('ZA2041');
  await button(page, 'Continue').click();
  await describeBuilding(page, '900');
  await button(page, 'See the price').click();
  await page.getByLabel('Account Number').fill('123');
  await button(page, 'Share this quote').click();
  await expect(page.getByRole('alert')).toContainText('Please correct 4 entries');
  await expectAccessible(page);
  await page.getByLabel('Account Number').fill('123456789012345');
  await page.getByLabel('Branch Code').fill('2041');
  await page.getByLabel('LG Code').fill('100200');
  await page.getByLabel('SP Code').fill('SP0123456789');
  await button(page, 'Share this quote').click();
  await expect(page.getByRole('dialog')).toBeVisible();
  const { usertype, campaignCode, bankinfo } = await sent(standIn, `${SERVICES}/CalculatePremium`);
  expect({ usertype, campaignCode }).toEqual({ usertype: 'zozezaUser', campaignCode: 'HV05' });
  expect(bankinfo.bankDetails).toContainEqual({
    propertyName: 'Agent Name',
    propertyValue: 'Firoz Shaikh',
  });
  expect(bankinfo.bankDetails[3]).toEqual({
    propertyName: 'SP Code',
    propertyValue: 'SP0123456789',
  });
});

test('a quote goes to the customer as a document and as a link', async ({
  context,
  page,
  standIn,
}) => {
  await begin(page, 'The building', 'ruvivo');
  await button(page, 'Continue').click();
  await describeBuilding(page, '900');
  await button(page, 'See the price').click();
  await page.getByLabel("Manager's code").fill('1002');
  await expect(page.getByText('Asha Menon')).toBeVisible();

  const document = context.waitForEvent('page');
  await button(page, 'Share this quote').click();
  await button(page, 'Download the PDF').click();
  await (await document).close();
  expect(await sent(standIn, DOCUMENTS)).toMatchObject({
    productName: 'HMV',
    download: 'Yes',
    emailId: '',
    mobileNo: '',
  });

  await option(page, '2').check();
  await expect(bar(page)).toContainText('2 years');
  await cover(page, 'Escalation benefit').click();
  await expect(button(page, 'Continue')).toBeEnabled();
  await button(page, 'Share this quote').click();
  await button(page, 'Let the customer go on').click();
  await expect(page.getByLabel("Customer's name")).toHaveValue('');
  await page.getByLabel("Customer's name").fill('Arvind');
  await page.getByLabel('Mobile number').fill('9812044321');
  await page.getByLabel('E-mail').fill('arvind.mehta@example.com');
  await button(page, 'Send the link').click();
  await expect(page.getByRole('alert')).toContainText('Escalation Benefit is mandatory');

  await cover(page, 'Escalation benefit').click();
  await expect(button(page, 'Continue')).toBeEnabled();
  await button(page, 'Share this quote').click();
  await button(page, 'Let the customer go on').click();
  await button(page, 'Send the link').click();
  await expect(page).toHaveURL(/thank-you\?status=preQuoteSendLinkToCustomer$/);
  expect(await sent(standIn, `${SERVICES}/GProposalService`)).toMatchObject({
    auth: { agentId: 'RUVIVO0417' },
    strEmail: 'arvind.mehta@example.com',
    isOTPVerified: 'Not',
    sendLinktoCustomer: 'Yes',
  });
});

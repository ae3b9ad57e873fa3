import { Locator, Page } from '@playwright/test';
import { environment } from '../src/environments/environment';
import { expectAccessible, noSidewaysScroll, openWith } from './support/page';
import type { StandIn } from './support/stand-in';
import { expect, test } from './support/test';

const HEMAVARA = '/home-insurance/hemavara';
const SERVICES = '/api/backend/hemavara/Services/Product/Hemavara';

const message = (page: Page) => page.locator('main > ui-message');
const section = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
const goOn = (page: Page) => page.getByRole('button', { name: 'Continue' }).click();

async function choose(within: Locator, label: string, option: string): Promise<void> {
  await within.getByLabel(label).fill(option);
  await within.page().getByRole('option', { name: option, exact: true }).click();
}

async function fillPerson(within: Locator, firstName: string, born: string, gender = '') {
  await within.getByLabel('First name').fill(firstName);
  await within.getByLabel('Date of birth').fill(born);
  if (gender) await within.getByRole('radio', { name: gender, exact: true }).check();
  await choose(within, 'Occupation', 'Teacher');
}

async function fillNominee(within: Locator): Promise<void> {
  await choose(within, 'Relation to the proposer', 'Brother');
  await fillPerson(within, 'Mohan', '01/01/1980', 'Male');
}

async function goOnToSummary(page: Page): Promise<void> {
  await goOn(page);
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
}

async function sent(standIn: StandIn, call: string, quoteId: string): Promise<object[]> {
  const requests = await standIn.requests(`${SERVICES}/${call}`, quoteId);
  return requests.map(({ body }) => JSON.parse(body) as object);
}

test('a building, and a proposer who is not in the KYC register', async ({ page, standIn }) => {
  const { quoteId, record, auth } = await standIn.quote({ product: 'Hemavara', state: 'quoted' });
  await openWith(page, `${HEMAVARA}/buildingDetails`, { homePolicyDetails: record, auth });

  await page.getByLabel('Floor').fill('0');
  await goOn(page);
  await expect(message(page)).toContainText('Please correct 4 entries');
  await expectAccessible(page);
  await noSidewaysScroll(page);
  await page.getByLabel('House and street').fill('14 Lake View Road');
  await page.getByLabel('Area').fill('Kothrud');
  await page.getByLabel('PIN code').fill('411038');
  await page.getByLabel('Floor').fill('2');
  await page.getByRole('radio', { name: 'No', exact: true }).check();
  await choose(page.locator('main'), 'City', 'Pune');
  await page.reload();
  await expect(page.getByLabel('Area')).toHaveValue('Kothrud');
  await standIn.fail({ path: `${SERVICES}/PropertyDetails`, how: 'status 500' });
  await goOn(page);
  await expect(message(page)).toContainText('has a fault');
  await goOn(page);

  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  await goOn(page);
  await expect(message(page)).toContainText('Nominee: relation to the proposer');
  await expectAccessible(page);
  await noSidewaysScroll(page);
  await fillPerson(section(page, 'Proposer'), 'Arvind', '14/03/1978', 'Male');
  await fillNominee(section(page, 'Nominee'));
  await page.getByRole('textbox', { name: 'PAN' }).fill('nocpm4321k');
  await expect(page.getByLabel('Lives in the insured home')).toBeChecked();

  await page.getByRole('link', { name: 'Back' }).click();
  await expect(page.getByLabel('Floor')).toHaveValue('2');
  await goOn(page);
  await expect(page.getByRole('textbox', { name: 'PAN' })).toHaveValue('nocpm4321k');
  await goOnToSummary(page);

  expect(await sent(standIn, 'PropertyDetails', quoteId)).toMatchObject([
    {},
    {
      homeProduct: {
        propertyDetails: { district: 'Pune', commAddrSame: 'no' },
        homeShield: { proposerOwnerSame: 'No' },
      },
    },
    {},
  ]);
  expect(await sent(standIn, 'Proposer', quoteId)).toMatchObject([
    {
      eKYCVerified: 'No',
      proposer: {
        addressLine1: '14 Lake View Road',
        area: 'Kothrud',
        state: 'Maharashtra',
        panNumber: 'NOCPM4321K',
        validatePan: 'Yes',
        nomineeRelationShipWithProposer: 'BROTHER',
      },
    },
    { eKYCVerified: 'No' },
  ]);
});

test('both, for a couple with accident cover and a Form 60', async ({ page, standIn }) => {
  const { quoteId, record, auth } = await standIn.quote({
    product: 'Hemavara',
    state: 'property',
    changes: {
      homeProduct: {
        typeOfPolicy: 'Both',
        homeContent: {
          paCoverEmployees: 'yes',
          listPACoverEmployees: ['SELF', 'SPOUSE'].map((relationshipWithProposer) => ({
            relationshipWithProposer,
            sumInsured: 500000,
          })),
        },
      },
    },
  });
  await openWith(page, `${HEMAVARA}/proposerDetails`, { homePolicyDetails: record, auth });
  await fillPerson(section(page, 'Proposer'), 'Arvind', '14/03/1978', 'Male');
  await page.getByLabel('Lives in the insured home').uncheck();
  await page.getByLabel('House and street').fill('9 Hill Street');
  await page.getByLabel('PIN code').fill('440001');
  await choose(section(page, 'Address'), 'City', 'Nagpur');
  await page.getByRole('radio', { name: 'Form 60' }).check();
  await page
    .getByLabel('Signed Form 60', { exact: true })
    .setInputFiles({ name: 'form.pdf', buffer: Buffer.from('%PDF'), mimeType: '' });

  await fillPerson(section(page, 'Spouse'), 'Sunita', '02/11/2015');
  await goOn(page);
  await expect(message(page)).toContainText('Spouse: date of birth');
  await expect(message(page)).toContainText('Nominee of the spouse: relation to the spouse');
  await expectAccessible(page);
  await noSidewaysScroll(page);
  await section(page, 'Spouse').getByLabel('Date of birth').fill('02/11/1981');
  await choose(section(page, 'Nominee of the spouse'), 'Relation to the spouse', 'Spouse');
  await choose(section(page, 'Nominee'), 'Relation to the proposer', 'Spouse');
  await expect(section(page, 'Nominee').getByLabel('First name')).toHaveValue('Sunita');

  await page.getByRole('button', { name: 'Add Aadhaar or CKYC number' }).click();
  await page.getByLabel('CKYC number').fill('50012345678901');
  await page.getByRole('button', { name: 'Check' }).click();
  await expect(section(page, 'Proposer')).toContainText('Name verified in the KYC register');
  await page.reload();
  await expect(section(page, 'Proposer').getByLabel('Date of birth')).toHaveValue('14/03/1978');
  await expect(section(page, 'Tax papers')).toContainText('form.pdf');
  await goOnToSummary(page);
  await expect(section(page, 'Spouse')).toContainText('Sunita');

  expect(await sent(standIn, 'Proposer', quoteId)).toMatchObject([
    {
      eKYCVerified: 'Yes',
      proposer: {
        addressLine1: '9 Hill Street',
        city: 'Nagpur',
        form60: 'Yes',
        uploadForm: 'JVBERg==',
      },
      homeProduct: {
        homeContent: {
          listPACoverEmployees: [
            { name: 'Arvind', nomineeName: 'Sunita ', insuredRelationship: 'SPOUSE' },
            { name: 'Sunita', gender: 'Female', nomineeName: 'Arvind ', nomineeGender: 'Male' },
          ],
        },
      },
    },
  ]);
});

test('contents, sold by the call centre', async ({ page, standIn }) => {
  const { quoteId, record, auth } = await standIn.quote({
    product: 'Hemavara',
    state: 'property',
    changes: { homeProduct: { typeOfPolicy: 'Home Content' }, campaignCode: 'HV05' },
  });
  const globals = { enableCallcenterProducts: true };
  await openWith(page, `${HEMAVARA}/proposerDetails`, { homePolicyDetails: record, auth, globals });
  await fillPerson(section(page, 'Proposer'), 'Arvind', '14/03/1978', 'Male');
  await fillNominee(section(page, 'Nominee'));
  const pan = page.getByRole('textbox', { name: 'PAN' });
  await pan.fill('zzcpm4321k');
  await goOn(page);
  await expect(section(page, 'Tax papers')).toContainText('Another customer has this PAN');
  await pan.fill('abcpm4321k');
  await expect(section(page, 'Tax papers')).not.toContainText(/Another customer|Checking/);
  await goOnToSummary(page);

  expect(await sent(standIn, 'Proposer', quoteId)).toMatchObject([
    { eKYCVerified: 'No' },
    { eKYCVerified: 'Yes', proposer: { panNumber: 'ABCPM4321K' } },
  ]);
});

test("a customer of Zozeza may have an address at Ruvivo's", async ({ page, standIn }) => {
  const { record, auth } = await standIn.quote({
    product: 'Hemavara',
    state: 'property',
    loginId: 'zozeza',
    changes: { usertype: 'zozezaUser' },
  });
  await openWith(page, `${HEMAVARA}/proposerDetails`, { homePolicyDetails: record, auth });
  await page.getByLabel('E-mail').fill(`arvind@${environment.RUVIVO_EMAIL_DOMAIN}`);
  await goOn(page);
  await expect(message(page)).toContainText('Gender');
  await expect(message(page)).not.toContainText('E-mail');
});

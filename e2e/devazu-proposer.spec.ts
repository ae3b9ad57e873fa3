import { Locator, Page } from '@playwright/test';
import { expectAccessible, noSidewaysScroll, openWith } from './support/page';
import { expect, test } from './support/test';

const PROPOSER = '/health-insurance/devazu/proposer-details';
const SUMMARY = /\/health-insurance\/devazu\/policy-summary$/;
const SAVE = '/api/backend/devazu/Services/Product/Devazu/SaveProposerAndInsuredDetails';

const message = (page: Page) => page.locator('main > ui-message');
const section = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
const goOn = (page: Page) => page.getByRole('button', { name: 'Continue' }).click();

async function choose(within: Locator, label: string, option: string): Promise<void> {
  await within.getByLabel(label).fill(option);
  await within.page().getByRole('option', { name: option, exact: true }).click();
}

async function fillAddress(within: Locator): Promise<void> {
  await within.getByLabel('House and street').fill('14 Lake View Road');
  await within.getByLabel('PIN code').fill('411038');
}

test('a proposer whose PAN has no KYC record, and a nominee from the family', async ({
  page,
  standIn,
}) => {
  const { quoteId, record, auth } = await standIn.quote({ product: 'Devazu', state: 'medical' });
  await openWith(page, PROPOSER, { devazuPolicyModel: record, auth });
  const proposer = section(page, 'Proposer');
  const nominee = section(page, 'Nominee');

  await expect(proposer.getByLabel('First name')).toHaveValue('Arvind');
  await expect(proposer.getByLabel('Date of birth')).toHaveValue('14/03/1978');
  await goOn(page);
  await expect(message(page)).toContainText('Nominee: relation to the proposer');
  await expect(section(page, 'Tax papers')).toContainText(
    'Please Enter Pan or Upload Form 60 To proceed Further',
  );
  await expectAccessible(page);
  await noSidewaysScroll(page);

  await choose(nominee, 'Relation to the proposer', 'Daughter');
  await expect(nominee.getByLabel('First name')).toHaveValue('Isha');
  await expect(nominee).toContainText('must be at least 18 years old');
  await choose(nominee, 'Relation to the proposer', 'Spouse');
  await expect(nominee.getByLabel('First name')).toHaveValue('Sunita');
  await fillAddress(section(page, 'Address'));
  await page.getByRole('textbox', { name: 'PAN' }).fill('nocpm4321k');

  await page.getByRole('link', { name: 'Back' }).click();
  await expect(page).toHaveURL(/medical-questions$/);
  await page.goto(PROPOSER);
  await expect(page.getByRole('textbox', { name: 'PAN' })).toHaveValue('nocpm4321k');
  await page.reload();
  await expect(nominee.getByLabel('First name')).toHaveValue('Sunita');

  await standIn.fail({ path: SAVE, how: 'status 500' });
  await goOn(page);
  await expect(message(page)).toContainText('has a fault');
  await goOn(page);
  await expect(page).toHaveURL(SUMMARY);
  await expect(message(page)).toContainText('Kyc Verification Failed');

  const sent = (await standIn.requests(SAVE, quoteId)).map(({ body }) => JSON.parse(body));
  expect(sent).toHaveLength(3); // refused, saved, and again with the result of the KYC check
  expect(sent[1]).toMatchObject({
    process: 'CalculatePremiumProposerAndInsured',
    proposerDetailsData: {
      panNumber: 'NOCPM4321K',
      validatePan: 'Yes',
      form60: 'No',
      city: 'Pune',
      nomineeRelationship: 'SPOUSE',
      nomineeLastName: 'Mehta',
      nomineeAddress1: '14 Lake View Road',
      nomineeState: 'Maharashtra',
    },
  });
});

test('a proposer with a Form 60, found by the CKYC number', async ({ page, standIn }) => {
  const { quoteId, record, auth } = await standIn.quote({ product: 'Devazu', state: 'medical' });
  const { insuredDetailsData } = record as { insuredDetailsData: object[] };
  Object.assign(insuredDetailsData[0], { relationshipWithProposer: 'Father' });
  await openWith(page, PROPOSER, { devazuPolicyModel: record, auth });
  const proposer = section(page, 'Proposer');
  const nominee = section(page, 'Nominee');

  await expect(proposer.getByLabel('First name')).toHaveValue('');
  await proposer.getByLabel('First name').fill('Rohan');
  await proposer.getByLabel('Date of birth').fill('21/06/2001');
  await proposer.getByRole('radio', { name: 'Male', exact: true }).check();
  await choose(proposer, 'Occupation', 'Engineer');
  await fillAddress(section(page, 'Address'));
  await standIn.fail({ path: '/api/duz/common/LookupService/SearchState', how: 'status 500' });
  await choose(section(page, 'Address'), 'City', 'Kochi');
  await page.getByLabel('PIN code').focus();
  await expect(section(page, 'Address')).toContainText('has a fault');
  await choose(section(page, 'Address'), 'City', 'Nagpur');

  await page.getByRole('radio', { name: 'Form 60' }).check();
  const form60 = (name: string, buffer: Buffer) =>
    page
      .getByLabel('Signed Form 60', { exact: true })
      .setInputFiles({ name, buffer, mimeType: '' });
  await form60('long.pdf', Buffer.alloc(2 * 1024 * 1024 + 1));
  await expect(section(page, 'Tax papers')).toContainText('at most 2 MB');
  await form60('SCAN.PDF', Buffer.alloc(2 * 1024 * 1024));
  await expect(section(page, 'Tax papers')).toContainText('SCAN.PDF');

  await choose(nominee, 'Relation to the proposer', 'Uncle');
  await nominee.getByLabel('First name').fill('Mohan');
  await nominee.getByLabel('Date of birth').fill('01/01/1960');
  await nominee.getByRole('radio', { name: 'Male', exact: true }).check();
  await nominee.getByLabel('Lives at the same address').uncheck();
  await fillAddress(nominee);
  await choose(nominee, 'City', 'Panaji');

  await page.getByRole('button', { name: 'Add Aadhaar or CKYC number' }).click();
  await page.getByLabel('CKYC number').fill('50012345678901');
  await page.getByRole('button', { name: 'Check' }).click();
  await expect(proposer).toContainText('Name verified in the KYC register');
  await expect(proposer.getByLabel('First name')).toHaveValue('Arvind'); // as it is there
  await expect(proposer.getByLabel('First name')).not.toBeEditable();
  await page.reload();
  await expect(section(page, 'Tax papers')).toContainText('SCAN.PDF');
  await goOn(page);
  await expect(page).toHaveURL(SUMMARY);

  const [sent, ...more] = await standIn.requests(SAVE, quoteId);
  expect(more).toEqual([]);
  expect(JSON.parse(sent.body)).toMatchObject({
    eKYCVerified: 'Yes',
    proposerDetailsData: {
      firstName: 'Arvind',
      state: 'Maharashtra',
      form60: 'Yes',
      fileName: 'SCAN.PDF',
      nomineeCity: 'Panaji',
      nomineeState: 'Goa',
    },
  });
});

/*
 * Drives a home insurance sale in the browser from the building's details to the summary, where
 * payment would follow. A test creates a quote that has already reached some step, opens the
 * matching screen and enters good and bad values. It then compares the requests recorded for that
 * quote with what the forms should have sent. The quote ties these parts together, since its
 * number selects the recorded requests. Those are read only after the summary has appeared, when
 * saving is over.
 */
import type { Page } from '@playwright/test';
import { environment } from '../src/environments/environment';
import { HEMAVARA } from './products';
import { attach, fill, press, section } from './support/entries';
import { expectAccessible } from './support/page';
import { ADDRESS, ARVIND, MOHAN } from './support/people';
import { message } from './support/sale';
import { expect, test } from './support/test';

/**
 * Waits for the heading because callers go on to read the sent requests or the summary, which
 * would be too early right after the click.
 */
async function goOnToSummary(page: Page): Promise<void> {
  await press(page, 'Continue');
  await expect(page.getByRole('heading', { name: 'Check and pay' })).toBeVisible();
}

/**
 * The spread makes a copy, so MOHAN stays as it is for other users, and the occupation given here
 * wins over one in MOHAN.
 */
const NOMINEE = { ...MOHAN, Occupation: 'Teacher' };

test.use({ product: HEMAVARA });

test('saves a building whose proposer is not in the KYC register', async ({ page, sale }) => {
  const quote = await sale.quote('quoted');
  const { quoteId } = quote;
  const pan = page.getByRole('textbox', { name: 'PAN' });
  await sale.open('buildingDetails', quote);

  await fill(page, { Floor: '0' });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Please correct 4 entries');
  await expectAccessible(page);
  // ADDRESS comes first so that the area, floor and city given here replace its own.
  await fill(page, { ...ADDRESS, Area: 'Kothrud', Floor: '2', City: 'Pune' });
  // Without `exact`, Playwright would accept any radio button whose name merely contains "no", in
  // upper or lower case.
  await page.getByRole('radio', { name: 'No', exact: true }).check();
  await page.reload();
  await expect(page.getByLabel('Area')).toHaveValue('Kothrud');
  // The failure hits one request only: nothing cancels it, yet the second "Continue" gets through.
  // The user must be able to try again without entering anything anew.
  await sale.fail('PropertyDetails', { how: 'status 500' });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('has a problem');
  await press(page, 'Continue');

  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Nominee: relationship to the proposer');
  await expectAccessible(page);
  // The PAN is typed in lower case on purpose. It has to come back in capitals after the detour to
  // the building form, and be sent that way.
  await fill(page, { Proposer: ARVIND, Nominee: NOMINEE, PAN: 'nocpm4321k' });
  await expect(page.getByLabel('Lives in the insured home')).toBeChecked();

  await press(page, 'Back');
  await expect(page.getByLabel('Floor')).toHaveValue('2');
  await press(page, 'Continue');
  await expect(pan).toHaveValue('NOCPM4321K');
  await goOnToSummary(page);

  // An empty object matches any request, but the length of the list counts. The three requests are
  // the failed attempt, the retry, and the save after "Back". The earlier attempt with missing
  // entries must not send one.
  expect(await sale.sent('PropertyDetails', quoteId)).toMatchObject([
    {},
    {
      homeProduct: {
        propertyDetails: { district: 'Pune', commAddrSame: 'no' },
        homeShield: { proposerOwnerSame: 'No' },
      },
    },
    {},
  ]);
  // The proposer lives in the insured home, so the area is the one entered for the building. Two
  // requests are expected although "Continue" is pressed only once on the completed form, and
  // neither may claim a verified KYC.
  expect(await sale.sent('Proposer', quoteId)).toMatchObject([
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

test('saves building and contents for a couple with accident cover and a Form 60', async ({
  page,
  sale,
}) => {
  // Gives one entry for the proposer and one for the spouse, each insured for 500000. The spouse's
  // entry is why the form has sections for the spouse and the spouse's nominee.
  const listPACoverEmployees = ['SELF', 'SPOUSE'].map((relationshipWithProposer) => ({
    relationshipWithProposer,
    sumInsured: 500000,
  }));
  const homeContent = { paCoverEmployees: 'yes', listPACoverEmployees };
  const quote = await sale.quote('property', {
    changes: { homeProduct: { typeOfPolicy: 'Both', homeContent } },
  });
  const proposer = section(page, 'Proposer');
  const spouse = section(page, 'Spouse');
  const nominee = section(page, 'Nominee');
  await sale.open('proposerDetails', quote);
  // This address differs from that of the insured home, so the request has to contain "9 Hill
  // Street" and "Nagpur" rather than the building's address.
  await fill(page, {
    Proposer: ARVIND,
    'Lives in the insured home': false,
    'House and street': '9 Hill Street',
    'PIN code': '440001',
    Address: { City: 'Nagpur' },
    'Form 60': true,
  });
  await attach(page, 'Signed Form 60', 'form.pdf', 4);

  // A spouse born in 2015 is a child and must be refused; the date in 1981 further down is
  // accepted.
  await fill(spouse, {
    'First name': 'Sunita',
    'Date of birth': '02/11/2015',
    Occupation: 'Teacher',
  });
  await press(page, 'Continue');
  await expect(message(page)).toContainText('Spouse: date of birth');
  await expect(message(page)).toContainText('Nominee of the spouse: relationship to the spouse');
  await expectAccessible(page);
  await fill(page, {
    Spouse: { 'Date of birth': '02/11/1981' },
    'Nominee of the spouse': { 'Relationship to the spouse': 'Spouse' },
    Nominee: { 'Relationship to the proposer': 'Spouse' },
  });
  // The nominee's name was never typed: choosing "Spouse" as the relationship must copy it from
  // the spouse's section.
  await expect(nominee.getByLabel('First name')).toHaveValue('Sunita');

  await press(page, 'Add CKYC number');
  await fill(page, { 'CKYC number': '50012345678901' });
  await press(page, 'Check');
  await expect(proposer).toContainText('Name verified in the KYC register');
  await page.reload();
  await expect(proposer.getByRole('textbox', { name: 'Date of birth' })).toHaveValue('14/03/1978');
  await expect(section(page, 'Tax details')).toContainText('form.pdf');
  await goOnToSummary(page);
  await expect(section(page, 'Spouse')).toContainText('Sunita');

  // Husband and wife are each other's nominees, so the names cross over. The space after a
  // nominee's name is part of the expected value, because strings are compared exactly.
  expect(await sale.sent('Proposer', quote.quoteId)).toMatchObject([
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

test('the call centre sells a policy for contents, after correcting a PAN in use', async ({
  page,
  sale,
}) => {
  const quote = await sale.quote('property', {
    loginId: 'callcentre',
    changes: { homeProduct: { typeOfPolicy: 'Home Content' } },
  });
  const papers = section(page, 'Tax details');
  await sale.open('proposerDetails', quote, { globals: { enableCallcenterProducts: true } });
  await fill(page, { Proposer: ARVIND, Nominee: NOMINEE, PAN: 'zzcpm4321k' });
  await press(page, 'Continue');
  await expect(papers).toContainText('Another customer has this PAN');
  await fill(page, { PAN: 'abcpm4321k' });
  // Covers the progress text as well as the error, so that "Continue" isn't pressed while the new
  // PAN is still being checked.
  await expect(papers).not.toContainText(/Another customer|Checking/);
  await goOnToSummary(page);

  // Order matters here: the request without verified KYC comes first, and the one with verified
  // KYC carries the corrected PAN in capitals.
  expect(await sale.sent('Proposer', quote.quoteId)).toMatchObject([
    { eKYCVerified: 'No' },
    { eKYCVerified: 'Yes', proposer: { panNumber: 'ABCPM4321K' } },
  ]);
});

test('a customer can have an e-mail address at Ruvivo', async ({ page, sale }) => {
  await sale.open('proposerDetails', await sale.quote('property'));
  await fill(page, { 'E-mail': `arvind@${environment.RUVIVO_EMAIL_DOMAIN}` });
  await press(page, 'Continue');
  // The missing gender shows that the form has been checked. Without this line, the absence of
  // "E-mail" from the message would prove nothing.
  await expect(message(page)).toContainText('Gender');
  await expect(message(page)).not.toContainText('E-mail');
});

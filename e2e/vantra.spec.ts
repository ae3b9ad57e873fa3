/*
 * Browser tests for the page where a bank's customer searches for policies, then opens the
 * documents or has them e-mailed. Each test starts on that page through the beforeEach hook and
 * searches through one helper, which copies the displayed characters into the form. The standIn
 * fixture has two uses: it returns the requests that reached a service, so that a test can check
 * what was sent, and it makes a chosen service fail.
 */
import type { Page } from '@playwright/test';
import { Entries, fill, press, section } from './support/entries';
import { expectAccessible, signIn } from './support/page';
import { message, openDocument } from './support/sale';
import { expect, test } from './support/test';

const SERVICES = '/api/portal/orvexpolicyservices';
const BORN = { 'Date of birth': '02/06/1955' };
const SAVITRI = { ...BORN, 'Mobile number': '9822055017' };
/**
 * Search entries for a customer without an e-mail address. One of this customer's policies has no
 * document yet.
 */
const KESHAV = { ...BORN, 'Mobile number': '9822055018' };

/**
 * Reads the characters afresh in each call, so a value from an earlier search is not used again.
 * The caller's entries are spread last: a caller that gives its own Characters replaces the
 * correct ones.
 */
async function search(page: Page, entries: Entries): Promise<void> {
  const Characters = await section(page, 'Copy these characters').getByRole('status').innerText();
  await fill(page, { Characters, ...entries });
  await press(page, 'Find my policies');
}

test.beforeEach(async ({ page }) => {
  await page.goto('/vantra-bank-login');
});

test('a customer of Vantra opens one policy, and gets the other by e-mail', async ({
  page,
  standIn,
}) => {
  await expect(page.getByRole('heading', { name: 'Get your policy documents' })).toBeFocused();
  await expectAccessible(page);
  // The PAN is typed in small letters and expected in capitals in the request below.
  await search(page, { ...SAVITRI, PAN: 'asvpr4417l' });
  await expect(page.getByRole('heading', { name: 'Your policies' })).toBeFocused();
  await expect(page.getByRole('listitem')).toHaveCount(2);
  await expectAccessible(page);

  // The press is not awaited here. openDocument receives its promise, so the click is already
  // under way when it starts.
  await openDocument(page, press(page, 'Open policy PVN310417'));
  await press(page, 'E-mail policy PVN310418');
  await expect(page.locator('ui-message[role=status]')).toHaveText(
    'Policy PVN310418: The policy document was sent by e-mail',
  );

  const sent = async (call: string) =>
    (await standIn.requests(`${SERVICES}/${call}`)).map(({ body }) => JSON.parse(body));
  // An array of one element also proves that the search was sent once. Entries left blank go out
  // as empty strings.
  expect(await sent('searchPolicyForMail')).toEqual([
    {
      dateOfBirth: '02/06/1955',
      mobileNo: '9822055017',
      panNumber: 'ASVPR4417L',
      loanAccountNumber: '',
      policyNo: '',
    },
  ]);
  // Only the e-mailed policy may appear here, not the one that was opened. The expiry date is
  // checked by its form alone.
  expect(await sent('policyDocumentToMail')).toEqual([
    {
      documentType: 'Policy Document',
      policyNumber: 'PVN310418',
      expiryDate: expect.stringMatching(/^\d\d\/\d\d\/\d{4}$/),
    },
  ]);

  await press(page, 'Find other policies');
  await expect(page.getByRole('textbox', { name: 'Date of birth' })).toHaveValue('');
  // After leaving the results, nothing about the customer may remain in the tab's storage.
  expect(await page.evaluate(() => Object.keys(sessionStorage))).toEqual(['theme']);
});

test('wrong entries show errors at their fields, and no request is sent', async ({
  page,
  standIn,
}) => {
  const characters = section(page, 'Copy these characters');
  await press(page, 'Find my policies');
  await expect(message(page)).toContainText('Please correct 3 entries');
  await expect(page.getByText('Enter this number or one of the two below')).toBeVisible();
  await expectAccessible(page);

  await press(characters, 'Show other characters');
  const shown = await characters.getByRole('status').innerText();
  // Swaps the case of each letter. Capitals sort before 'a', so 'K' becomes 'k' and 'k' becomes
  // 'K', while digits stay as they are.
  const otherCase = shown.replace(/[a-z]/gi, (letter) =>
    letter < 'a' ? letter.toLowerCase() : letter.toUpperCase(),
  );
  // If the current year is 2030, this gives 01/01/2013: a person who is 17 on each day of that
  // year, whenever the test runs.
  const child = `01/01/${new Date().getFullYear() - 17}`;
  // These Characters replace the ones that search reads. The added x keeps them wrong even if
  // there are no letters to swap.
  await search(page, { 'Date of birth': child, PAN: 'ASVPR4417L', Characters: `${otherCase}x` });
  // The PAN alone meets the demand for one of the numbers, so the count falls from 3 to 2.
  await expect(message(page)).toHaveText(/2 entries\s*Date of birth\s*Characters/);
  await expect(page.getByText('You must be 18 or older')).toBeVisible();
  await expect(characters.getByText(/^Enter (small|capital|\d)/)).toBeVisible();
  expect(await standIn.requests(SERVICES)).toEqual([]);
});

test("explains the insurer's refusals and missing replies", async ({ page, standIn }) => {
  await search(page, { ...SAVITRI, PAN: 'AKVPP4418M' });
  await expect(message(page)).toHaveText(/^No policy found/);
  await fill(page, { PAN: '' });
  await press(page, 'Find my policies');
  await expect(message(page)).toContainText('Characters'); // each search needs new characters
  // The date of birth and mobile number are still in the form from the first search.
  await search(page, { 'Loan account number': '20440018' });
  await expect(message(page)).toHaveText('This is no loan account of the bank Vantra');
  await standIn.fail({ path: `${SERVICES}/searchPolicyForMail`, how: 'no answer' });
  await search(page, { ...KESHAV, 'Loan account number': ' VN20440018 ' });
  await expect(message(page)).toContainText('We did not get a reply');

  // Sends the same form again without new characters, which must work after a search that got no
  // reply.
  await press(page, 'Find my policies');
  await press(page, 'E-mail policy PVN310419');
  await expect(page.locator('ui-message[role=status]')).toContainText('No e-mail address is known');
  await press(page, 'Open policy PVN310420');
  await expect(page.getByRole('alert')).toHaveText('There is no document for this policy yet');
  // The same policy was refused with a clear reason above. An empty reply must be reported as a
  // missing one instead.
  await standIn.fail({ path: `${SERVICES}/policyDocumentToMail`, how: 'empty' });
  await press(page, 'E-mail policy PVN310419');
  await expect(page.getByRole('alert').first()).toContainText('We did not get a reply');
});

test('a search by a signed-in user includes the user name for the motor back end', async ({
  page,
  standIn,
}) => {
  await signIn(page);
  // Waiting for the greeting lets the sign-in finish before the test leaves the page.
  await expect(page.getByRole('heading', { level: 1 })).toContainText('Good');
  await page.goto('/vantra-bank-login');
  await search(page, SAVITRI);
  await expect(page.getByRole('heading', { name: 'Your policies' })).toBeVisible();
  const [{ body }] = await standIn.requests(`${SERVICES}/searchPolicyForMail`);
  expect(JSON.parse(body)).toMatchObject({ userName: 'magent' });
});

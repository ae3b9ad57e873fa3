/*
 * Checks that entries about insured people outlast the removal of a person, a reload and a
 * corrected date of birth. Before each test, the opening screens and the first person are filled
 * in, so that a test starts by adding people of its own. Two tests then compare the first premium
 * request with the entries, and the third looks at the form itself.
 */
import { HEALTH } from './products';
import { fill, press, section } from './support/entries';
import { expectAccessible } from './support/page';
import { ARVIND } from './support/people';
import { message } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: HEALTH });
const MEASURES = { 'Height, feet': '5', Inches: '4', 'Weight, kg': '61' };
const CHILD = { 'Height, feet': '4', Inches: '2', 'Weight, kg': '31' };

// The first person takes position 0 of `[data-of]`, so the people whom the tests add start at
// position 1.
test.beforeEach(async ({ page }) => {
  await page.goto('/tamrintopup');
  await fill(page, { 'Employee number': '204417' });
  await press(page, 'Continue');
  await fill(page, { City: 'Pune' });
  await fill(page.locator('[data-of]').first(), { ...ARVIND, ...MEASURES });
});

test('a person unticked by mistake keeps all entries and answers when ticked again', async ({
  page,
  sale,
}) => {
  await fill(page, { Spouse: true });
  const spouse = page.locator('[data-of]').nth(1);
  await fill(spouse, { 'First name': 'Sunita', 'Date of birth': '02/11/1981', ...MEASURES });
  await fill(spouse, { Occupation: 'Teacher' });
  const smoking = { 'Does anyone smoke?': 'Yes' };
  await fill(page, smoking);
  await page.getByRole('checkbox', { name: 'Sunita' }).check();
  await fill(page, { 'Cigarettes a day': '5', 'How many years': '10' });
  await fill(page, { Spouse: false });
  await expect(page.getByRole('checkbox', { name: 'Sunita' })).toHaveCount(0);
  // The reload discards what the page holds in memory, so the entries have to come back from a
  // place that outlasts it.
  await page.reload();
  await fill(page, { Spouse: true });
  await press(page, 'See the price');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  // The call contains a slash, so `sent` doesn't put the product's own name before it. Position 1
  // is the spouse, after the proposer, and “5” is the entry for cigarettes a day.
  const [{ insuredDetailsData }] = await sale.sent('Product/VarelTopUp/CalculatePremium');
  expect(insuredDetailsData[1]).toMatchObject({
    firstName: 'Sunita',
    lifestyleDetails: { smoking: 'Yes', smokingQuantity: '5' },
  });
});

test('asks which daughter leaves, and restores her details when she is added again', async ({
  page,
  sale,
}) => {
  // The counter is both the position of the form and the day of birth: 1 gives 01/01/2012, and 2
  // gives 02/01/2012.
  for (const at of [1, 2]) {
    await press(page, 'One more: Daughters');
    const child = { 'First name': ['Isha', 'Anika'][at - 1], 'Date of birth': `0${at}/01/2012` };
    await fill(page.locator('[data-of]').nth(at), { ...child, ...CHILD });
  }
  // “One less” doesn't tell which daughter leaves, so the form has to ask before it goes on.
  await press(page, 'One less: Daughters');
  await press(page, 'See the price');
  await expect(message(page)).toContainText('Who should stay covered?');
  await expectAccessible(page);
  await fill(page, { Anika: true });
  await page.reload();
  await expect(page.getByRole('button', { name: 'Isha' })).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Anika' })).toBeVisible();
  // Nothing is filled in after this press, so the next screen opens only if the removed daughter's
  // entries return with her.
  await press(page, 'One more: Daughters');
  await press(page, 'See the price');
  await expect(page.getByRole('heading', { name: 'Who is buying?' })).toBeVisible();
  const [{ insuredDetailsData }] = await sale.sent('Product/VarelTopUp/CalculatePremium');
  const names = insuredDetailsData.map(({ firstName }: { firstName: string }) => firstName);
  expect(names.sort()).toEqual(['Anika', 'Arvind', 'Isha']);
});

test("keeps a child's unsent illness when the date of birth is corrected", async ({ page }) => {
  // Locators look up their elements at each use, so these can be defined before the child and the
  // illness exist.
  const illness = section(page, 'Isha, illness 1').getByLabel('Name of the illness');
  const isha = page.locator('[data-of]').nth(1);
  await press(page, 'One more: Daughters');
  await fill(isha, { 'First name': 'Isha', 'Date of birth': '01/01/2012', ...CHILD });
  await fill(page, { 'Do you suffer from any Nervous': 'Yes' });
  await page.getByRole('checkbox', { name: 'Isha' }).check();
  await press(page, 'See the price');
  await illness.fill('Epilepsy');
  await press(page, 'Back');
  await page.getByRole('button', { name: 'Isha' }).click();
  // The name stays while the date moves by a month, so an illness tied to the date of birth would
  // be lost here.
  await fill(isha, { 'Date of birth': '01/02/2012' });
  await press(page, 'See the price');
  await expect(illness).toHaveValue('Epilepsy');
});

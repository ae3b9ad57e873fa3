import { BORROWER, getPrice, nameBorrower, REPAYO } from './repayo';
import { fill, press, section } from './support/entries';
import { expectAccessible, openTile, signIn } from './support/page';
import { CONTACT } from './support/people';
import { agree, bar, message, pay } from './support/sale';
import { expect, test } from './support/test';

test.use({ product: REPAYO });

const HOME = { 'House and street': '14 Lake View Road', City: 'Pune' };

test('an agent sells it, at the same price on each screen', async ({ page, sale }) => {
  await signIn(page);
  await openTile(page, 'Repayo Loan instalments');
  await expect(page.getByRole('heading', { name: 'Repayo' })).toBeVisible();
  await press(page, 'Lower: Sum insured');
  await expectAccessible(page);
  await press(page, 'Start a quote');

  await expect(page.getByRole('status').getByText('₹4.5 lakh')).toBeVisible();
  await fill(page, { ...BORROWER, 'Date of birth': '14/03/1950', 'Sum in rupees': '4000' });
  await press(page, 'See prices');
  await expect(message(page)).toContainText('Please correct 2 entries');
  await expect(page.getByText('Enter ₹5,000 to ₹5 lakh')).toBeVisible();
  await expect(page.getByText('An adult can be at most 71 years old')).toBeVisible();
  await expectAccessible(page);
  await fill(page, { 'Date of birth': '14/03/1978', 'Sum in rupees': '300000' });
  await press(page, 'See prices');

  await expect(page.getByRole('heading', { name: 'What the cover costs' })).toBeVisible();
  const total = bar(page).locator('.sum');
  const price = (await total.textContent())!.trim();
  await expectAccessible(page);
  await press(page, 'Continue');
  await nameBorrower(page);
  await expect(total).toContainText(price);
  await page.reload();
  await expectAccessible(page);
  await press(page, 'Continue');
  await expect(total).toContainText(price);
  await fill(page, { ...CONTACT, Address: HOME });
  await expectAccessible(page);
  await press(page, 'Continue');
  await expect(total).toContainText(price);
  await expectAccessible(page);
  await agree(page);
  await pay(page);
  await expect(page.getByText('Arvind is covered')).toBeVisible();
  await expect(page.getByText(price)).toBeVisible();

  const [first] = await sale.sent('calculatePremium');
  expect(first).toMatchObject({
    campaingnCode: 'EMI1',
    product: { productName: 'repayoplan', policyType: 'Individual', mobileNumber: 1111111111 },
    insuredDetails: [{ firstName: 'Customer', relationshipWithProposer: 'Self' }],
    bankinfo: {},
  });
  expect(first.product).not.toHaveProperty('periodOfInsurance');
  const [saved] = await sale.sent('saveProposer');
  expect(saved.product.periodOfInsurance).toBe('1');
  expect(section).toBeDefined();
  expect(getPrice).toBeDefined();
});

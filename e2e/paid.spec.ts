/*
 * Checks what happens around a payment, across products. A loop over the exports of `products`
 * gives each one the same test: a paid quote leads back to its summary, and the first screen
 * starts a new sale. The other groups cover cases of single products: the start date of vehicle
 * policies, a cheque that is too small and a proposal that needs a review.
 */
import * as products from './products';
import { fill, press } from './support/entries';
import { agree, bar, CHEQUE, pay, payOffline } from './support/sale';
import { expect, test } from './support/test';

// `name` is the name of the export, not `product.name`. Two exports can share a product name, but
// export names are unique and so keep the group titles apart.
for (const [name, product] of Object.entries(products)) {
  test.describe(name, () => {
    test.use({ product });

    test("a paid quote can't be changed", async ({ page, sale }) => {
      const { steps, summaryScreen } = product;
      // Joins the screens of the steps into one list in the order of the sale. The list must not
      // start with the summary, because the test opens the screen just before it.
      const screens = Object.values(steps).flat();
      const quote = await sale.quote('paid');
      const isPaid = page.getByRole('heading', { name: 'The premium has been paid' });
      if (name !== 'OLVANE') {
        await page.goto(sale.linkTo(quote.quoteId)); // as the customer
        await expect(isPaid).toBeVisible();
      }
      // The last screen where details could still be changed must send a paid quote on to the
      // summary.
      await sale.open(screens[screens.indexOf(summaryScreen) - 1], quote);
      await expect(page).toHaveURL(sale.at(summaryScreen));
      await expect(isPaid).toBeVisible();
      await page.goto(sale.at(screens[0]));
      await expect.poll(() => sale.record()).toBeNull(); // starts the next sale
    });
  });
}

for (const product of [products.CAR, products.TWO_WHEELER]) {
  test.describe(product.name, () => {
    test.use({ product });

    test('the thank-you page shows the requested start date of a vehicle policy', async ({
      page,
      sale,
    }) => {
      const quote = await sale.quote('paid');
      const { policyStartDate } = quote.record['vehicleDetails'] as { policyStartDate: string };
      await sale.open(`thank-you?quoteId=${quote.quoteId}&status=Success`, quote);
      // Keeps the first ten characters, the date, and drops what follows.
      const asked = `The requested start date is ${policyStartDate.slice(0, 10)}. The policy will be issued`;
      await expect(page.getByText(asked)).toBeVisible();
    });
  });
}

test.describe('a cheque that is too small', () => {
  test.use({ product: products.DOMVELA });

  test("doesn't reduce the next payment", async ({ page, sale }) => {
    const changes = { homeProduct: { homeContent: null } };
    const quote = await sale.quote('proposer', { changes });
    await sale.open('quoteSummary', quote);
    await fill(page, { 'Cheque or receipt Enter': true });
    await agree(page);
    await payOffline(page);
    // The amount after the spread replaces the one in `CHEQUE`, if it has one.
    await fill(page, { Cheque: true, ...CHEQUE, Amount: '500' });
    await press(page, 'Record payment');
    await expect(page.getByRole('article')).toContainText('Cheque 204417₹500');
    await press(page, 'Back to the proposal');
    await expect(bar(page).getByRole('button', { name: 'Pay now' })).toBeEnabled();
    // Read after the small cheque was recorded. The receipt must show this same sum as paid.
    const premium = (await bar(page).locator('.sum').innerText()).trim();
    await pay(page);
    await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
    await press(page, 'Back to the proposal');
    await press(page, 'See the receipt');
    await expect(page.getByRole('article')).toContainText(`Paid${premium}`);
  });
});

test.describe('a proposal that an underwriter has to review', () => {
  test.use({ product: products.REPAYO });

  test('can be paid, but is not a policy yet', async ({ page, sale }) => {
    const { record } = await sale.quote('proposer');
    const [borrower] = record['insuredDetails'] as { medicalDetails: object }[];
    // The copy keeps the borrower's other answers. One Yes, with an illness to go with it, is
    // enough to make a review likely.
    const medicalDetails = { ...borrower.medicalDetails, medicalQuestionOne: 'Yes' };
    const addtionalMedicalInfo = { additionMedicalQuestionInfo: [{ nameOfIllness: 'Dengue' }] };
    const changes = { insuredDetails: [{ ...borrower, medicalDetails, addtionalMedicalInfo }] };
    await sale.reopen(await sale.quote('consented', { changes }));
    await expect(page.getByText('An underwriter may have to review the proposal')).toBeVisible();
    await expect(page.getByText('Only the payment is left')).toHaveCount(0);
    await fill(page, { 'Cheque or receipt Enter': true });
    await payOffline(page);
    await fill(page, { Cheque: true, ...CHEQUE });
    await press(page, 'Record payment');
    // Paid and insured are separate here: the receipt confirms the money while the review is still
    // to come.
    await expect(page.getByText('An underwriter will review the proposal')).toBeVisible();
    await press(page, 'See the receipt');
    await expect(page.getByRole('heading', { name: 'The premium has been paid' })).toBeVisible();
  });
});

/*
 * For each of three products, this checks what happens when a family with two daughters drops one.
 * The first quote supplies a record to copy a second daughter from, and the second quote, with
 * both girls, is the one opened. The stored record at the end shows whether the choice made on
 * screen decided who was kept.
 */
import { BREVOLA, KINFOLD, SAMPARA } from './products';
import { fill, press } from './support/entries';
import { expectAccessible } from './support/page';
import { message } from './support/sale';
import { expect, test } from './support/test';

interface Known {
  insuredDetails: { dateOfBirth: string; firstName: string }[];
}

for (const product of [BREVOLA, KINFOLD, SAMPARA]) {
  test.describe(product.name, () => {
    test.use({ product });

    test('asks which daughter stays covered', async ({ page, sale }) => {
      const { record } = await sale.quote('proposer');
      const { insuredDetails } = record as unknown as Known;
      const isha = insuredDetails.at(-1)!;
      // Copying through text leaves the first record unchanged and replaces the name and birth
      // date wherever they occur, whatever the last two digits of the year.
      const anika = JSON.parse(
        JSON.stringify(isha)
          .replaceAll('Isha', 'Anika')
          .replaceAll(/21\/06\/20../g, '05/02/2015'),
      );
      const quote = await sale.quote('proposer', {
        changes: { insuredDetails: [...insuredDetails, anika] },
      });
      await sale.open(Object.values(product.steps)[0][0], quote);
      await press(page, 'One less: Daughters');
      await press(page, 'See prices');
      await expect(message(page)).toContainText('Who should stay covered?');
      await expectAccessible(page);
      await fill(page, { Anika: true });
      // A reload clears everything in memory, so the answer has to survive in storage for the next
      // press to pass without the question.
      await page.reload();
      await press(page, 'See prices');
      await expect(page.getByRole('heading', { name: 'Who should be covered?' })).toBeHidden();
      const now = JSON.stringify(((await sale.record()) as Known).insuredDetails);
      expect(now).toContain('Anika');
      expect(now).not.toContain('Isha');
    });
  });
}

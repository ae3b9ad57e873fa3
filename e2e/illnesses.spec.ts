/*
 * Runs one scenario for six health products: two health questions are answered “Yes”, an illness
 * is entered for each, and the answers are then taken back one by one. `answer` starts on the
 * summary and changes the health questions, and `isDone` waits until the summary is ready again.
 * Between them the illness screen appears if answers and illnesses no longer fit together.
 */
import { Page } from '@playwright/test';
import { DEVAZU, HEALTH, KINFOLD, NIRVASA, THP, VAREL_TOPUP } from './products';
import { fill, press, section } from './support/entries';
import { expect, test } from './support/test';

const title = (page: Page) => page.getByRole('heading', { level: 1 });
const ILLNESSES = 'Tell us more about the illnesses';

test.skip(({ isMobile }) => !isMobile, 'The rules are the same at each width');

// `areRight` is the button with which the user confirms the answers. Only Tessel asks for this, if
// one of them is “Yes”.
for (const { product, areRight } of [
  { product: DEVAZU },
  { product: HEALTH },
  { product: KINFOLD },
  { product: NIRVASA },
  { product: THP, areRight: 'Yes, continue' },
  { product: VAREL_TOPUP },
]) {
  test.describe(product.name, () => {
    test.use({ product });

    test('no illness remains when its “Yes” has been changed to “No”', async ({ page, sale }) => {
      // Takes one entry per question: a first name means “Yes” for that person, an empty one means
      // “No”. The index is shifted by one, so the first `ui-question` on the screen is left alone.
      const answer = async (answers: string[]) => {
        await page.getByRole('link', { name: /^Change: Health/ }).click();
        for (const [at, yes] of answers.entries()) {
          const question = page.locator('ui-question').nth(at + 1);
          await fill(question, yes ? { Yes: true, [yes]: true } : { No: true });
        }
        await press(page, 'Continue');
        // With two empty entries no answer is “Yes”, so the additional button is not expected.
        if (areRight && answers.some(Boolean)) await press(page, areRight);
      };
      const isDone = () =>
        expect(page.getByRole('button', { name: 'Ask for consent' })).toBeEnabled();

      await sale.open(product.summaryScreen, await sale.quote('proposer'));
      await answer(['Sunita', 'Sunita']);
      await expect(title(page)).toHaveText(ILLNESSES);
      await press(page, 'Add another illness');
      for (const [at, name] of ['Migraine', 'Broken arm'].entries()) {
        await fill(section(page, `Sunita, illness ${at + 1}`), {
          'Name of the illness': name,
          'Diagnosed in': '06/2023',
          'Current state of the illness': 'Cured',
        });
      }
      await press(page, 'Continue');
      await isDone();

      // One “Yes” now faces two illnesses, so the screen opens again until one is removed.
      await answer(['Sunita', '']);
      await expect(title(page)).toHaveText(ILLNESSES);
      await page.goto(sale.at(product.summaryScreen)); // as the list of quotes opens it
      await expect(title(page)).toHaveText(ILLNESSES);
      await press(page, 'Back');
      await press(page, 'Continue');
      if (areRight) await press(page, areRight);
      await press(page, 'Remove illness 2 of Sunita');
      await press(page, 'Continue');
      await isDone();
      await expect(page.getByText('Broken arm')).toHaveCount(0);

      // One “Yes” and one illness fit together, so the summary follows directly.
      await answer(['Sunita', '']);
      await isDone();
      // Without any “Yes” the last illness has to disappear by itself.
      await answer(['', '']);
      await isDone();
      await expect(page.getByText('Migraine')).toHaveCount(0);
    });
  });
}

/*
 * Checks that the root address loads and sets the title.
 */
import { expect, test } from './support/test';

test('opens', async ({ page }) => {
  await page.goto('/');
  await expect(page).toHaveTitle('Ravodod');
});

import { Locator, Page } from '@playwright/test';
import { Entries, fill, press } from './support/entries';

/**
 * Fills in a traveller's form, and continues. `nominee` is the button that takes over another
 * traveller, such as "Arvind, spouse", or the entries for somebody else.
 */
export async function enterTraveller(
  page: Page,
  at: number,
  { nominee, who = {}, ...more }: { nominee: string | Entries; who?: Entries } & Entries,
): Promise<void> {
  const panel: Locator = page.locator('mat-expansion-panel').nth(at);
  await fill(panel.locator('ui-insured-person'), who);
  await fill(panel, more);
  if (typeof nominee === 'string') await press(panel, nominee);
  else await fill(panel, { Nominee: nominee });
  await press(page, 'Continue');
}

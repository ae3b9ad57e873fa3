import type { Page } from '@playwright/test';
import { fill, press, section } from './support/entries';

/**
 * Fills in the name and the nominee of an insured person. `relation` is the nominee's relationship
 * to this person.
 */
export async function nameInsured(
  page: Page,
  at: number,
  name: string,
  relation = 'Brother',
): Promise<void> {
  const panel = page.locator('mat-expansion-panel').nth(at);
  await fill(panel.locator('ui-insured-person'), { 'First name': name, 'Last name': 'Mehta' });
  const nominee = section(panel, 'Nominee');
  if (at) return press(nominee, `Arvind, ${relation.toLowerCase()}`);
  await fill(nominee, { [`Relationship to ${name}`]: relation });
  await fill(nominee, { 'First name': 'Mohan', 'Date of birth': '01/01/1980' });
}

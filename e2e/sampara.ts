import type { Page } from '@playwright/test';
import { fill, press, section } from './support/entries';
import type { Product } from './support/sale';

export const SAMPARA: Product = {
  name: 'Sampara',
  screens: '/personalaccident-insurance/sampara',
  summary: 'coverage-ready',
  record: 'calculatePremiumRequest',
  services: '/api/backend/sampara/Services',
};

/** Another plan with the same back end. */
export const INDIVIDUAL: Product = {
  ...SAMPARA,
  screens: '/personalaccident-insurance/Individual-Pa',
};

/** Names one of the insured people. The nominee, the proposer or his brother, is their `relation`. */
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
  await fill(nominee, { [`Relation to ${name}`]: relation });
  await fill(nominee, { 'First name': 'Mohan', 'Date of birth': '01/01/1980' });
}

/*
 * Supplies the borrower's entries for the price form and fills in the names on the next screen.
 */
import type { Page } from '@playwright/test';
import { fill, section } from './support/entries';

export const BORROWER = {
  'Date of birth': '14/03/1978',
  Gender: 'Male',
  Occupation: 'Teacher',
};

/** Fills in the borrower's name and a nominee. */
export async function nameBorrower(page: Page): Promise<void> {
  const person = page.locator('ui-insured-person');
  await fill(person, { 'First name': 'Arvind', 'Last name': 'Mehta' });
  // The relationship's label contains the first name, so the borrower must be named first.
  await fill(section(page, 'Nominee'), {
    'First name': 'Mohan',
    'Date of birth': '01/01/1980',
    'Relationship to Arvind': 'Brother',
  });
}

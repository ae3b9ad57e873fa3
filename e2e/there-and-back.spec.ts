import { Locator, Page } from '@playwright/test';
import {
  BREVOLA,
  CAR,
  DEVAZU,
  DEVUDUD,
  DOMVELA,
  HEALTH,
  HEMAVARA,
  KINFOLD,
  NIRVASA,
  OLVANE,
  REPAYO,
  SAMPARA,
  THP,
  TRAVORA,
  TWO_WHEELER,
  VAREL_TOPUP,
} from './products';
import { Entries, fill } from './support/entries';
import { bar, Sale, Sold } from './support/sale';
import { expect, test } from './support/test';

interface Change {
  product: Sold;
  /** What is special about the quote, for the title of the test */
  of?: string;
  quote?: Parameters<Sale['quote']>[1];
  /** The links that lead from the summary to the form */
  by: string[];
  /**
   * Entries that change the quote (`there`) and that undo the change (`back`), one object for each
   * screen
   */
  there: Entries[];
  back: Entries[];
}

const PEOPLE = ['Add or remove: People'];
const ELDEST = "Eldest member's date of birth";
const TEACHER = { 'Date of birth': '14/03/1978', Occupation: 'Teacher' };
const INCOME = { 'Yearly income in rupees': '600000' };
const DRIVER = { 'Date of birth': '14/03/1987', Occupation: 'Driver' };
const MEASURES = { 'Height, feet': '5', Inches: '9', 'Weight, kg': '74' };
const MOTHER = { Family: { Mother: true }, Mother: { 'Date of birth': '01/02/1955' } };
const SUNITA = {
  'Relationship to the proposer': 'Wife',
  Name: 'Sunita',
  'Date of birth': '02/11/1981',
};
const PAPERS = {
  'Engine number': 'EN5520184',
  'Chassis number': 'CH7730192844',
  'Is there a pollution certificate?': 'No',
  'Was the vehicle inspected?': 'No',
};
const PROPOSER_LEAVES: Omit<Change, 'product'> = {
  by: PEOPLE,
  there: [{ Self: false, [ELDEST]: '02/11/1981' }, {}],
  back: [{ Self: true, [ELDEST]: '14/03/1978' }, {}, { ...MEASURES, Occupation: 'Teacher' }, {}],
};

// For each product, the changes that affect the most other entries: to insured people, insured
// things or the plan.
const CHANGES: Change[] = [
  { product: DEVAZU, ...PROPOSER_LEAVES },
  {
    ...{ product: HEALTH, ...PROPOSER_LEAVES },
    there: [PROPOSER_LEAVES.there[0], { "Manager's code": '1001' }],
  },
  {
    product: THP,
    by: PEOPLE,
    there: [{ Elite: true, 'Sum insured': '₹25 lakh', 'Cover type': 'Individual' }, {}],
    back: [{ Supreme: true, 'Sum insured': '₹10 lakh', 'Cover type': 'Family Floater' }, {}],
  },
  {
    product: VAREL_TOPUP,
    by: PEOPLE,
    there: [{ 'Sum insured': '₹20 lakh', Deductible: '₹3 lakh', 'Cover type': 'Individual' }, {}],
    back: [
      { 'Sum insured': '₹10 lakh', Deductible: '₹2 lakh', 'Cover type': 'Family Floater' },
      {},
    ],
  },
  {
    product: KINFOLD,
    by: PEOPLE,
    there: [{ Self: false }, {}],
    back: [{ Self: true }, {}, MEASURES, {}],
  },
  {
    product: NIRVASA,
    by: PEOPLE,
    there: [MOTHER, {}, { 'First name': 'Leela', 'Height, feet': '5', Inches: '4' }, {}],
    back: [{ Mother: false }, {}],
  },
  {
    product: BREVOLA,
    by: PEOPLE,
    there: [MOTHER, {}, { 'First name': 'Leela', Occupation: 'Retired' }],
    back: [{ Mother: false }, {}],
  },
  {
    product: SAMPARA,
    by: PEOPLE,
    there: [{ Self: DRIVER, 'Gender of the proposer': 'Female', ...INCOME }, {}],
    back: [{ Self: TEACHER, 'Gender of the proposer': 'Male' }, {}],
  },
  {
    product: REPAYO,
    by: ['Change: Cover'],
    there: [{ ...DRIVER, 'Sum in rupees': '200000' }, {}],
    back: [{ ...TEACHER, 'Sum in rupees': '300000' }, {}],
  },
  {
    product: OLVANE,
    by: ['Change: Cover'],
    there: [{ 'Date of birth': '14/03/2002', 'Sum insured': '₹5 lakh' }, {}],
    back: [{ 'Date of birth': '14/03/1978', 'Sum insured': '₹3 lakh' }, {}],
  },
  {
    product: HEMAVARA,
    by: ['Change: Building', 'Back'],
    there: [{ Both: true }, { 'Household goods: sum insured': '300000' }],
    back: [{ 'The building': true }, {}],
  },
  {
    product: DOMVELA,
    by: ['Change: Building', 'Back'],
    there: [{ 'The building': true }, {}],
    back: [{ Both: true }, { Gold: true, 'Household goods: sum insured': '400000' }],
  },
  {
    product: HEMAVARA,
    of: 'a rented home with a loan',
    quote: {
      changes: {
        isLoanApplicable: true,
        homeProduct: {
          homeContent: null,
          homeShield: { hypothecatedBankFinance: 'Yes', proposerOwnerSame: 'No' },
        },
      },
    },
    by: ['Change: Cover', 'Back', 'Back'],
    there: [{ 'The contents': true }, { 'Household goods: sum insured': '400000' }],
    back: [{ 'The building': true }, {}],
  },
  {
    product: DOMVELA,
    of: 'a home with a lender',
    quote: {
      loginId: 'ruvivo',
      changes: {
        homeProduct: {
          homeContent: null,
          homeShield: {
            isLoanApplicable: 'Yes',
            hypothecatedBankFinance: 'Yes',
            financialInstituionName: 'Nilgiri Bank',
          },
        },
      },
    },
    by: ['Change: Cover', 'Back', 'Back'],
    there: [{ 'The contents': true }, { Gold: true, 'Household goods: sum insured': '400000' }],
    back: [{ 'The building': true }, {}],
  },
  {
    product: DEVUDUD,
    by: ['Change: Trip'],
    there: [{ Elite: true, 'Traveller 1': { 'Date of birth': '14/03/1950' } }, {}, {}, {}],
    back: [{ Classic: true, 'Traveller 1': { 'Date of birth': '14/03/1978' } }, {}, {}, {}],
  },
  {
    product: TRAVORA,
    by: ['Change: Trip'],
    there: [{ 'First name': 'Arun' }],
    back: [{ 'First name': 'Arvind' }],
  },
  {
    product: CAR,
    quote: { changes: { vehicleDetails: { typeOfUsage: 'Private' } } }, // otherwise the form fills in a default
    by: ['Change: Vehicle'],
    there: [
      { Model: 'Ember 1.5 (HE15)', 'Who owns the vehicle?': 'A company' },
      {},
      PAPERS,
      { 'Full name of the company': 'Nilgiri Tea' },
    ],
    back: [
      {
        Model: 'Minto 1.0 (HM10)',
        'Who owns the vehicle?': 'A person',
        'Date of birth': '14/03/1978',
        'Does the owner have a driving licence?': 'Yes', // needed again, because a company has no licence
      },
      {},
      PAPERS,
      { 'First name': 'Arvind', 'Last name': 'Mehta', Nominee: SUNITA },
    ],
  },
  {
    product: TWO_WHEELER,
    by: ['Change: Cover'],
    there: [{ 'Full invoice': true, 'Which plan?': 'Plan B', 'Value in rupees': '150000' }],
    back: [{ 'Full invoice': false, 'Value in rupees': '' }],
  },
];

test.skip(({ isMobile }) => !isMobile, 'The rules are the same at each width');

for (const { product, of = '', quote, by, there, back } of CHANGES) {
  test.describe(`${product.name} ${of}`.trim(), () => {
    test.use({ product });

    test('undoing a change leads back to the same summary', async ({ page, sale }) => {
      const change = async (way: Entries[]) => {
        for (const name of by) await openLink(page, name);
        for (const entries of way) {
          await fill(page, entries);
          const next = bar(page).getByRole('button', { name: /^(Continue|See )/ });
          // For a new person, a dialog asks the user to confirm “No” to all health questions.
          const answer = page.getByRole('dialog').getByRole('button', { name: 'Continue' });
          await leave(page, next.or(answer));
        }
        return summary(page);
      };
      await sale.open(product.summaryScreen, await sale.quote('proposer', quote));
      const first = await summary(page);
      expect(await change(there)).not.toEqual(first);
      expect(await change(back)).toEqual(first);
    });
  });
}

/**
 * Opens the page that a link leads to. Presses the link only once, because a second press could hit
 * the "Back" link of the next page. Uses the keyboard, because the app ignores a second quick click
 * on the same spot.
 */
async function openLink(page: Page, name: string): Promise<void> {
  const title = page.locator('h1');
  const before = await title.innerText();
  await expect(page.locator('ui-busy')).toHaveCount(0);
  await page.getByRole('link', { name, exact: true }).press('Enter');
  await expect(title).not.toHaveText(before, { timeout: 30_000 });
}

/** Clicks until another screen opens, because the app ignores clicks while a price is loading. */
async function leave(page: Page, way: Locator): Promise<void> {
  const title = page.locator('h1'); // not by role, because a dialog hides the title's role
  const before = await title.innerText();
  await expect(async () => {
    if ((await title.innerText()) === before) await way.click();
    await expect(title).not.toHaveText(before, { timeout: 5000 });
  }).toPass();
}

/** Returns the texts and the price of a complete summary. */
async function summary(page: Page): Promise<string[]> {
  await page.getByRole('button', { name: 'Ask for consent', disabled: false }).waitFor();
  const told = await page.locator('ui-facts, ui-answers').allInnerTexts();
  return [...told, await bar(page).innerText()];
}

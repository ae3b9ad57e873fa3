/*
 * Gives each product a quote with a value the insurer won't accept, opens it on a late screen and
 * checks that the user reads the insurer's own words after pressing Continue. The loop turns each
 * row of the table into one test.
 */
import { NIRVASA, REPAYO, SAMPARA, TRAVORA } from './products';
import { press } from './support/entries';
import { message, Sold } from './support/sale';
import { expect, test } from './support/test';

type Sent = Record<'product' | 'proposerDetails', object> &
  Record<'insuredDetails' | 'TravellerDetails', object[]>;

// Quotes with a wrong number, such as a height of 0, and the message with which the insurer rejects
// them.
const REFUSED: [Sold, string, (record: Sent) => void, string][] = [
  [
    NIRVASA,
    'proposer-details',
    ({ insuredDetails, proposerDetails }) => {
      Object.assign(proposerDetails, { occupation: 'Teacher' });
      Object.assign(insuredDetails[0], { heightInFeet: 0, height: '0' });
    },
    'The height is missing: Arvind',
  ],
  [
    SAMPARA,
    'proposer-details',
    ({ product }) => Object.assign(product, { sumInsured: 100000 }),
    'The sum insured must lie between 2.5 lakh and 5 crore',
  ],
  [
    REPAYO,
    'proposer-details',
    ({ product }) => Object.assign(product, { sumInsured: 600000 }),
    'The sum insured must lie between 5,000 and 5 lakh',
  ],
  [
    TRAVORA,
    'insured-details',
    ({ TravellerDetails: travellers }) =>
      travellers.push(...[...'ABCDEFGHI'].map((firstName) => ({ ...travellers[1], firstName }))),
    'One to ten people can travel',
  ],
];

// Nine added copies exceed the limit of ten as soon as a quote already holds two travellers: 2 + 9
// = 11.
for (const [product, screen, spoil, words] of REFUSED) {
  test.describe(product.name, () => {
    test.use({ product });

    test("shows the insurer's own message about a rejected number", async ({ page, sale }) => {
      const quote = await sale.quote('proposer');
      // The record is changed in place, so this has to happen before the quote is opened.
      spoil(quote.record as unknown as Sent);
      await sale.open(screen, quote);
      await press(page, 'Continue');
      await expect(message(page)).toHaveText(words);
    });
  });
}

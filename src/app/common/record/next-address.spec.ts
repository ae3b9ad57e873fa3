/*
 * Runs chooseNextAddress on a made-up sale of six screens and checks which address opens after a
 * form. The tests vary what is known beside the record: whether it is complete, a draft, an
 * outdated form and an incomplete screen. The last test varies the previous price instead, as only
 * that can hold the user at the price screen.
 */
import { Product } from '../product/product';
import { LocalQuoteState } from '../session/page-models';
import { chooseNextAddress } from './next-address';

const PRODUCT = {
  root: '/sale',
  steps: {
    Family: ['family'],
    Price: ['price'],
    People: ['people', 'health'],
    Proposer: ['proposer'],
    Pay: ['pay'],
  },
  premium: ({ premium }: { premium: number }) => premium,
  priceScreen: 'price',
  summaryScreen: 'pay',
  // Left out whatever the record says, so neither a draft nor an outdated form at health may stop
  // the user.
  skippedScreens: () => ['health'],
} as unknown as Product<{ premium: number }>;

it.each<[string, boolean, string, string, string, string]>([
  ['opens each screen in a new sale', false, 'people', '', '', 'people'],
  ['skips complete screens', true, 'people', '', '', 'pay'],
  ['stops at an incomplete screen', true, 'people', '', 'proposer', 'proposer'],
  ['stops at an earlier draft', true, 'people', 'people', 'proposer', 'people'],
  ['ignores the draft of a screen that this sale leaves out', true, 'people', 'health', '', 'pay'],
  ['goes back to an incomplete screen', true, 'proposer', '', 'people', 'people'],
  ['opens a page outside the forms as planned', true, 'thank-you', '', 'people', 'thank-you'],
])('after a change, %s', (_, isComplete, address, draft, missing, opened) => {
  const drafts = draft ? { [`/sale/${draft} name`]: { name: ['Asha', ''] } } : undefined;
  const localState = { isComplete, drafts } as LocalQuoteState;
  const record = { premium: 28363 };
  const next = chooseNextAddress(PRODUCT, record, localState, `/sale/${address}`, missing, record);
  expect(next).toBe(`/sale/${opened}`);
});

it('stops at an outdated form, unless this sale leaves it out', () => {
  const record = { premium: 28363 };
  const next = ['people', 'health'].map((form) => {
    const localState = { isComplete: true, outdated: `/sale/${form}` };
    return chooseNextAddress(PRODUCT, record, localState, '/sale/people', '', record);
  });
  // The form at people is planned and outdated, so it opens again. The one at health is skipped,
  // which leaves nothing to open before the summary at pay.
  expect(next).toEqual(['/sale/people', '/sale/pay']);
});

// From 7773 to 28363 the price has changed, so a planned price screen opens. A previous price of 0
// counts as unknown, and the search goes on to the incomplete proposer screen.
it.each([
  [7773, 'price', 'price'],
  [7773, 'people', 'proposer'], // the user is past the prices
  [28363, 'price', 'proposer'],
  [0, 'price', 'proposer'],
])('with a previous price of ₹%i, a step to "%s" opens "%s"', (premium, next, opened) => {
  const localState = { isComplete: true };
  const record = { premium: 28363 };
  const address = chooseNextAddress(PRODUCT, record, localState, `/sale/${next}`, 'proposer', {
    premium,
  });
  expect(address).toBe(`/sale/${opened}`);
});

import { Product } from '../product/product';
import { QuoteNotes } from '../session/page-models';
import { nextAddress } from './next-address';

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
  skippedScreens: () => ['health'],
} as unknown as Product<{ premium: number }>;

it.each<[string, boolean, string, string, string, string]>([
  ['opens each screen the first time', false, 'people', '', '', 'people'],
  ['leads past what lacks nothing', true, 'people', '', '', 'pay'],
  ['stops where something is missing', true, 'people', '', 'proposer', 'proposer'],
  ['stops at what was typed before that', true, 'people', 'people', 'proposer', 'people'],
  ['but not on a screen that this sale skips', true, 'people', 'health', '', 'pay'],
  ['goes back to what is missing before it', true, 'proposer', '', 'people', 'people'],
  ['leads elsewhere as it was told', true, 'thank-you', '', 'people', 'thank-you'],
])('a change %s', (_, isComplete, address, draft, missing, opened) => {
  const drafts = draft ? { [`/sale/${draft} name`]: { name: ['Asha', ''] } } : undefined;
  const notes = { isComplete, drafts } as QuoteNotes;
  const record = { premium: 28363 };
  const next = nextAddress(PRODUCT, record, notes, `/sale/${address}`, missing, record);
  expect(next).toBe(`/sale/${opened}`);
});

it('stops at an outdated form, unless this sale skips it', () => {
  const record = { premium: 28363 };
  const next = ['people', 'health'].map((form) => {
    const notes = { isComplete: true, outdated: `/sale/${form}` };
    return nextAddress(PRODUCT, record, notes, '/sale/people', '', record);
  });
  expect(next).toEqual(['/sale/people', '/sale/pay']);
});

it.each([
  [7773, 'price', 'price'],
  [7773, 'people', 'proposer'], // it was seen
  [28363, 'price', 'proposer'],
  [0, 'price', 'proposer'],
])('shows a price that was ₹%i when "%s" comes next: goes on at "%s"', (premium, next, opened) => {
  const notes = { isComplete: true };
  const record = { premium: 28363 };
  const address = nextAddress(PRODUCT, record, notes, `/sale/${next}`, 'proposer', { premium });
  expect(address).toBe(`/sale/${opened}`);
});

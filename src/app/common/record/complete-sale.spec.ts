/*
 * Checks which screen opens after a step of a sale, using a small made-up product. Each row
 * combines a suggested screen with a typed draft and a missing detail, to show which of them wins.
 */
import { QuoteNotes } from '../session/page-models';
import { nextAddress } from './complete-sale';
import { Product } from './product';

const PRODUCT = {
  root: '/sale',
  steps: { Family: ['family'], People: ['people', 'health'], Proposer: ['proposer'], Pay: ['pay'] },
  summaryScreen: 'pay',
  // So a draft on the health screen doesn't stop the way to "pay".
  skips: () => ['health'],
} as unknown as Product<object>;

it.each<[string, boolean, string, string, string, string]>([
  ['opens each screen the first time', false, 'people', '', '', 'people'],
  ['leads past what lacks nothing', true, 'people', '', '', 'pay'],
  ['stops where something is missing', true, 'people', '', 'proposer', 'proposer'],
  ['stops at what was typed before that', true, 'people', 'people', 'proposer', 'people'],
  ['but not on a screen that this sale skips', true, 'people', 'health', '', 'pay'],
  ['goes back to what is missing before it', true, 'proposer', '', 'people', 'people'],
  ['leads elsewhere as it was told', true, 'thank-you', '', 'people', 'thank-you'],
])('a change %s', (_, isComplete, address, draft, missing, opened) => {
  // The key is the screen's address, a space and a name. Without a draft, `drafts` is undefined.
  const drafts = draft ? { [`/sale/${draft} name`]: { name: ['Asha', ''] } } : undefined;
  const notes = { isComplete, drafts } as QuoteNotes;
  expect(nextAddress(PRODUCT, {}, notes, `/sale/${address}`, missing)).toBe(`/sale/${opened}`);
});

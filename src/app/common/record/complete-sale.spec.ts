import { TestBed } from '@angular/core/testing';
import { ModelDataService } from '../session/model-data.service';
import { nextAddress, noteComplete } from './complete-sale';
import { Product } from './product';

const PRODUCT = {
  root: '/sale',
  steps: { Family: ['family'], People: ['people', 'health'], Proposer: ['proposer'], Pay: ['pay'] },
  summaryScreen: 'pay',
  quoteId: () => 'Q-1',
  skips: () => ['health'],
} as unknown as Product<object>;

it.each<[string, string, string, string | undefined, string, string]>([
  ['opens each screen the first time', '', 'people', undefined, '', 'people'],
  ['leads past what lacks nothing', 'Q-1', 'people', undefined, '', 'pay'],
  ['stops where something is missing', 'Q-1', 'people', undefined, 'proposer', 'proposer'],
  ['stops at what was typed before that', 'Q-1', 'people', 'people', 'proposer', 'people'],
  ['but not on a screen that this sale skips', 'Q-1', 'people', 'health', '', 'pay'],
  ['goes on to the summary, which leads back', 'Q-1', 'proposer', undefined, 'people', 'pay'],
  ['leads elsewhere as it was told', 'Q-1', 'thank-you', undefined, '', 'thank-you'],
])('a change %s', (_, complete, address, draft, missing, opened) => {
  sessionStorage.clear();
  const pages = TestBed.inject(ModelDataService);
  if (complete) noteComplete(pages, complete);
  if (draft) pages.setPageModel(`draft Q-1 /sale/${draft} name`, { name: ['Asha', ''] });
  expect(nextAddress(pages, PRODUCT, {}, `/sale/${address}`, missing)).toBe(`/sale/${opened}`);
  expect(pages.getPageModel('changedQuote')).toBe(opened === address ? undefined : 'Q-1');
});

/*
 * Checks which record the summary opens for a given URL: the changed quote from the session, or an
 * empty one. Each row puts the quote, its notes and perhaps an ended sale into sessionStorage,
 * opens the sale with a faked route, then compares the record, the notes and the thank-you state.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Product } from '../product/product';
import { openSaleForSummary } from './linked-quote';

interface Quote {
  quoteId: string;
  street?: string;
}

const PRODUCT = {
  recordKey: 'quote',
  newRecord: () => ({ quoteId: '' }),
  quoteId: ({ quoteId }: Quote) => quoteId,
  premium: () => 500,
} as unknown as Product<Quote>;

const CHANGED = { quoteId: 'Q1', street: 'not saved yet' };

// A plain 'Q1' needs `plainLinks`: atob would turn it into 'C', which counts as another quote. In
// the last row the ids match, but the record isn't kept, because the sale has ended.
it.each<[string, Record<string, string>, Partial<Product<Quote>>, boolean, object?]>([
  ['without a link', {}, {}, true],
  ['from a link to the stored quote', { quoteid: btoa('Q1') }, {}, true],
  ['from a plain link to the stored quote', { quoteid: 'Q1' }, { plainLinks: true }, true],
  ['after the KYC check', { quoteId: btoa('Q1'), fromKyc: 'true' }, {}, true],
  ['from a link to another quote', { quoteid: btoa('Q2') }, {}, false],
  [
    'from a link to the stored quote after its sale',
    { quoteid: btoa('Q1') },
    {},
    false,
    { status: 'quotefinalize' },
  ],
])('opens the right record %s', (_, query, own, isKept, thankyouModel) => {
  sessionStorage.clear();
  sessionStorage.setItem('quote', JSON.stringify(CHANGED));
  sessionStorage.setItem('notes', '{"Q1":{"isUnsaved":true,"isComplete":true}}');
  if (thankyouModel) sessionStorage.setItem('thankyouModel', JSON.stringify(thankyouModel));
  const snapshot = { queryParamMap: convertToParamMap(query) };
  TestBed.configureTestingModule({
    providers: [{ provide: ActivatedRoute, useValue: { snapshot } }],
  });
  const currentSale = TestBed.runInInjectionContext(() =>
    openSaleForSummary({ ...PRODUCT, ...own }),
  );
  expect(currentSale.value()).toEqual(isKept ? CHANGED : { quoteId: '' });
  // Only the unsaved mark may change when the record is replaced; `isComplete` has to survive.
  expect(JSON.parse(sessionStorage.getItem('notes')!)).toMatchObject({
    Q1: { isUnsaved: isKept, isComplete: true },
  });
  expect(sessionStorage.getItem('thankyouModel')).toBeNull();
});

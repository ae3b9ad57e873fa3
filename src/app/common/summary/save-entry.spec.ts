/*
 * Checks that `saveSummaryEntry` adds the entry to the latest saved quote, and that a payment
 * prevents this only if there is a refusal text. The saved quote of each case comes from fake sale
 * rules, which `CurrentSale` uses to load it.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { acceptedOutcome, refusedOutcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { Product } from '../product/product';
import { CurrentSale } from '../record/current-sale';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { saveSummaryEntry } from './save-entry';

type Quote = Partial<QuoteFlags> & { street?: string; answer?: string };

const PRODUCT = {
  recordKey: 'quote',
  newRecord: () => ({ street: '14 Lake View Road' }),
  quoteId: () => 'Q1',
  premium: () => 500,
} as unknown as Product<Quote>;

const PAID: Quote = { isPaymentDone: 'Yes' };
const REFUSAL = 'The premium has been paid';

// An outcome of `{}` stands for a successful save: it has no `ok`, so the test expects the changed
// record instead.
it.each<[string, Quote, string | undefined, object]>([
  ["saves an entry together with another user's changes", { street: '15 Hill Road' }, REFUSAL, {}],
  ['saves an entry after the payment if that is allowed', PAID, undefined, {}],
  [
    'refuses an entry after the payment if there is a text for that',
    PAID,
    REFUSAL,
    refusedOutcome(REFUSAL),
  ],
])('%s', (_, saved, refusalTextWhenPaid, outcome) => {
  sessionStorage.clear();
  const rules: SaleRules<Quote, Quote> = {
    savedQuotes: {
      retrieve: () => of(acceptedOutcome(saved)),
      applySavedQuote: (record, quote) => Object.assign(record, quote),
    },
    findFirstIncompleteScreen: () => '',
  };
  TestBed.configureTestingModule({ providers: [{ provide: SALE_RULES, useValue: rules }] });
  const currentSale = TestBed.runInInjectionContext(() => new CurrentSale(PRODUCT));
  // The reply has no record, so the record in the outcome must be the copy that was passed to
  // `save`.
  const save = vi.fn(() => of(acceptedOutcome('')));
  const ended = vi.fn();
  saveSummaryEntry(currentSale, {
    applyEntry: (copy) => (copy.answer = 'No'),
    save,
    refusalTextWhenPaid,
  }).subscribe(ended);

  // Later values win: 15 Hill Road from the saved quote replaces 14 Lake View Road, and the entry
  // is added last.
  const value = { ...PRODUCT.newRecord(), ...saved, answer: 'No' };
  const isSaved = !('ok' in outcome);
  expect(save.mock.calls).toEqual(isSaved ? [[value]] : []);
  expect(ended).toHaveBeenCalledWith(isSaved ? acceptedOutcome(value) : outcome);
});

/*
 * Checks the rules that `createSaleRules` builds: what a record keeps when a saved quote is loaded
 * into it, and which screen opens next. The loading tests pass a reply straight to
 * `applySavedQuote`, so nothing is retrieved. The screen tests use fixed finders, so that a result
 * shows which function decided it.
 */
import { Injectable } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { ExistingInsurerData, YesNo } from '../common.model';
import { createSaleRules } from './sale-rules';
import { applySavedQuoteParts, SavedQuoteParts } from './saved-quote';

interface Quote {
  quoteId: string;
  isPaymentDone: YesNo;
  existingInsurerData?: ExistingInsurerData[];
  isLoanApplicable?: boolean;
  home?: { street: string; floor?: string };
}
const PRODUCT = { quoteId: ({ quoteId }: Quote) => quoteId };
const SAGAR = [{ insurerName: 'Sagar Assurance' }];
const NOBODY: ExistingInsurerData[] = [];

@Injectable({ providedIn: 'root' })
class BackEnd {
  /**
   * `createSaleRules` injects the back end as soon as `savedQuotes` is set, so a class must exist,
   * although no test calls this method.
   */
  readonly retrievequotedetails = () => NEVER;
}

// Each row has a name, the record's fields before loading, the reply's fields and the expected
// record without its ID.
it.each<[string, Partial<Quote>, Partial<Quote>, Partial<Quote>]>([
  [
    'keeps details of the same quote that the reply omits',
    { quoteId: 'Q1', isPaymentDone: 'Yes', existingInsurerData: SAGAR },
    {},
    { isPaymentDone: 'Yes', existingInsurerData: SAGAR },
  ],
  [
    'keeps an address line of the same quote that the reply omits',
    { quoteId: 'Q1', home: { street: '14 Hill Road', floor: '2' } },
    { home: { street: '15 Hill Road' } },
    { isPaymentDone: 'No', home: { street: '15 Hill Road', floor: '2' } },
  ],
  [
    'drops details of another quote',
    { quoteId: 'Q2', isPaymentDone: 'Yes', existingInsurerData: SAGAR },
    {},
    { isPaymentDone: 'No' },
  ],
  [
    'drops the default answers of a new record',
    { existingInsurerData: NOBODY, isLoanApplicable: false },
    {},
    { isPaymentDone: 'No' },
  ],
  [
    'replaces details that the reply has',
    { quoteId: 'Q1', existingInsurerData: SAGAR },
    { existingInsurerData: NOBODY },
    { isPaymentDone: 'No', existingInsurerData: NOBODY },
  ],
])('when a saved quote is loaded, %s', (_, known, told, expected) => {
  // `createSaleRules` calls `inject`, which throws outside an injection context.
  const rules = TestBed.runInInjectionContext(() =>
    createSaleRules<Quote, SavedQuoteParts<Quote>>(PRODUCT, {
      savedQuotes: {
        backEnd: BackEnd,
        applySavedQuote: (...saved) => applySavedQuoteParts(PRODUCT, ...saved),
      },
      findFirstIncompleteScreen: () => '',
    }),
  );
  // A row without a `quoteId` keeps the empty one, so its record isn't the same quote as the
  // loaded Q1.
  const record: Quote = { quoteId: '', isPaymentDone: 'No', ...known };
  // The reply says 'No' in every row. A paid Q1 still ends as 'Yes', because the ID is the same
  // before and after loading. A paid Q2 becomes Q1 and stays 'No'.
  rules.savedQuotes!.applySavedQuote(record, {
    agent: {},
    parts: { quoteId: 'Q1', isPaymentDone: 'No', ...told },
  });
  // `toEqual` ignores undefined properties, so a dropped field may be either absent or undefined.
  expect(record).toEqual({ quoteId: 'Q1', ...expected });
});

it('takes a paid quote as complete, whatever the reply omits', () => {
  const rules = TestBed.runInInjectionContext(() =>
    createSaleRules<Quote, unknown>(PRODUCT, {
      // The two finders return different screens, which shows that each rule uses its own. For a
      // paid record, neither is called.
      findFirstIncompleteScreen: () => 'medical',
      findResumeScreen: () => 'people',
    }),
  );
  const screensOf = (isPaymentDone: YesNo) => {
    const record = { quoteId: 'Q1', isPaymentDone };
    return [rules.findFirstIncompleteScreen(record), rules.findResumeScreen!(record)];
  };
  expect([screensOf('No'), screensOf('Yes')]).toEqual([
    ['medical', 'people'],
    ['', ''],
  ]);
});

it('opens a finished quote from a list at its summary, which says what is missing', () => {
  const findFirstIncompleteScreen = () => 'medical';
  const rules = TestBed.runInInjectionContext(() =>
    createSaleRules<Quote, unknown>(PRODUCT, {
      findFirstIncompleteScreen,
      // The ID merely serves as a switch here: Q1 counts as filled in and gives '', while an empty
      // ID falls through to the finder.
      isLastFormFilled: ({ quoteId }) => !!quoteId,
    }),
  );
  // Without a `findResumeScreen` of its own, the product falls back to
  // `findFirstIncompleteScreen`, hence 'medical'.
  const screenOf = (quoteId: string) => rules.findResumeScreen!({ quoteId, isPaymentDone: 'No' });
  expect([screenOf(''), screenOf('Q1')]).toEqual(['medical', '']);
});

/*
 * Checks the rules, the search, the paging and the resuming of saved quotes as plain functions,
 * without creating the component or an HTTP client. Back ends are small stubs that answer at once
 * through `of`, and several record the page or search they were asked for, so the tests cover the
 * requests as well as the results. The rows at the top are shared by the tests, which spread them
 * into new objects to vary a field.
 */
import { firstValueFrom, of } from 'rxjs';
import { environment } from '../../../environments/environment';
import { acceptedOutcome, Outcome, refusedOutcome } from '../backend/outcome';
import { PolicyExpiry, QuoteFlags, QuotePage, QuoteRow, QuoteSearch } from '../common.model';
import { Product } from '../product/product';
import { SaleRules } from '../saved-quote/sale-rules';
import {
  findNearestPageWithResults,
  findQuotesOrPolicies,
  otherPagesMayHaveResults,
} from './find-quotes';
import { PendingQuotesSettings } from './pending-quotes-settings';
import {
  createQuoteSearch,
  DOCUMENTS_STATUS,
  getEmptyResultTexts,
  getQuoteProgressText,
  listAvailableActions,
  QuoteAction,
  SearchCriteria,
  SearchResultRow,
  suggestSimplerSearches,
} from './pending-quotes.rules';
import { loadQuoteAndNextScreen } from './resume-quote';

/**
 * The base case: unpaid, not issued, with an e-mail address and no step done. This is the state in
 * which both the link and the proposal are available, so a test can change one field and see its
 * effect.
 */
const QUOTE: QuoteRow = {
  quoteId: 'DVZ-1',
  quoteCreatedOn: '2026-12-22T09:15:00',
  proposerName: 'Arvind Mehta',
  proposerEmailId: 'arvind@example.com',
  status: 'Q',
  issued: false,
  isPaymentDone: 'No',
  sendLinkToCustomer: 'No',
  declarations: 'No',
  documentUpload: 'No',
};
/**
 * Has no `quoteId`, and that absence is how the rules tell a bare policy from a quote.
 */
const POLICY: PolicyExpiry = { policyCode: 'PDVZ1', expiryDate: '22/12/2027' };
/**
 * The new number has to follow the spread of `QUOTE`, or it would be overwritten by 'DVZ-1'.
 */
const ISSUED: QuoteRow = { ...QUOTE, ...POLICY, quoteId: 'DVZ-2', issued: true };

// Payment takes away the link but leaves the proposal. Once a policy is issued, both give way to
// the policy document.
it.each<[string, SearchResultRow, QuoteAction[]]>([
  ['an open quote', QUOTE, ['link', 'proposal']],
  ['a quote without an e-mail address', { ...QUOTE, proposerEmailId: '' }, ['proposal']],
  ['a paid quote', { ...QUOTE, isPaymentDone: 'Yes' }, ['proposal']],
  ['an issued quote', ISSUED, ['policy']],
  ['a policy', POLICY, ['policy']],
])('offers the possible actions for %s', (_, found, offers) => {
  expect(listAvailableActions(found)).toEqual(offers);
});

// An issued quote allows only 'policy', so a product that offers only 'link' leaves it with an
// empty list. The product's list limits the actions and doesn't add any.
it('offers only the actions that the product allows', () => {
  expect([QUOTE, ISSUED].map((found) => listAvailableActions(found, ['link']))).toEqual([
    ['link'],
    [],
  ]);
});

// Only the first letter of the joined text is raised, so the second step stays in lower case.
// Without any step the text is empty and there is no letter to change.
it.each<[Partial<QuoteRow>, string]>([
  [{}, ''],
  [{ sendLinkToCustomer: 'Yes' }, 'Link sent'],
  [{ declarations: 'Yes', documentUpload: 'Yes' }, 'Declarations given, documents uploaded'],
])('describes the progress of a quote with %j as "%s"', (flags, text) => {
  expect(getQuoteProgressText({ ...QUOTE, ...flags })).toBe(text);
});

it.each<[string, Partial<SearchCriteria>, Partial<QuoteSearch>]>([
  ['stays on the page without criteria', {}, { pageNumber: 2 }],
  ['starts on the first page with a status', { status: 'D' }, { pageNumber: 0, status: 'D' }],
  ['converts numbers to upper case', { quoteId: ' dvz-1 ' }, { pageNumber: 0, quoteId: 'DVZ-1' }],
  [
    'for documents uses only the policy number',
    { status: DOCUMENTS_STATUS, mobileNumber: '9822014321', quoteId: 'DVZ-1', policyNumber: 'P1' },
    { mobileNumber: '', quoteId: '', policyNumber: 'P1' },
  ],
  [
    'for documents without a policy number uses only the quote number',
    { status: DOCUMENTS_STATUS, mobileNumber: '9822014321', quoteId: 'DVZ-1' },
    { mobileNumber: '', quoteId: 'DVZ-1' },
  ],
])('a search %s', (_, typed, expected) => {
  // The last search was on page 2, which shows whether a new search keeps that number or goes back
  // to 0.
  const none = { mobileNumber: '', quoteId: '', policyNumber: '', status: '' };
  // `toMatchObject` compares only the keys named in the table, so a case can leave out fields that
  // don't matter to it.
  expect(createQuoteSearch({ ...none, ...typed }, { ...none, pageNumber: 2 })).toMatchObject(
    expected,
  );
});

// A status counts as a further criterion: policy number 'P1' with status 'D' gives one suggestion,
// which replaces the status with the one for documents. Status 'D' alone gives none, because there
// is no number to search for, and so the title is the general one.
it.each<[Partial<SearchCriteria>, string, number]>([
  [{}, 'There are no quotes yet', 0],
  [{ quoteId: 'DVZ-1' }, 'No quote found', 0],
  [{ quoteId: 'DVZ-1', mobileNumber: '9822014321' }, 'No quote matches all of these entries', 2],
  [{ policyNumber: 'P1', status: 'D' }, 'No quote matches all of these entries', 1],
  [{ policyNumber: 'P1', status: DOCUMENTS_STATUS }, 'No policy found', 0],
  [{ status: 'D' }, 'No quote found', 0],
])(
  'if %j finds nothing, says "%s" and offers %i searches for a single number',
  (typed, title, count) => {
    // `policyNumber` is absent unless the case sets it, so this also covers searches in which it
    // is `undefined`.
    const search = { mobileNumber: '', quoteId: '', status: '', pageNumber: 0, ...typed };
    expect(getEmptyResultTexts(search)[0]).toBe(title);
    expect(suggestSimplerSearches(search)).toHaveLength(count);
  },
);

describe('a search', () => {
  // Listed before `ISSUED` in the reply though it is older, so the expected order `[ISSUED,
  // older]` proves that the rows are sorted.
  const older = { ...QUOTE, quoteCreatedOn: '2026-11-01T08:00:00' };
  const page = acceptedOutcome<QuotePage>({ rows: [older, ISSUED], pages: 4, total: 34 });
  const search = { mobileNumber: '', quoteId: '', policyNumber: '', pageNumber: 0 };

  // `undefined` stands for a failed search and `[]` for a successful one without results. The last
  // two cases differ only in the refusal: an unknown policy counts as nothing found, while any
  // other refusal, here "Try later", has to stay a failure. Among searches for documents, one by
  // mobile number keeps only issued quotes, but one by quote number keeps both rows.
  it.each<[Partial<QuoteSearch>, Outcome<PolicyExpiry>, readonly SearchResultRow[] | undefined]>([
    [{ status: 'Q' }, refusedOutcome(), [ISSUED, older]],
    [{ status: DOCUMENTS_STATUS, mobileNumber: '9822014321' }, refusedOutcome(), [ISSUED]],
    [{ status: DOCUMENTS_STATUS, quoteId: 'DVZ-1' }, refusedOutcome(), [ISSUED, older]],
    [{ status: DOCUMENTS_STATUS, policyNumber: 'PDVZ1' }, acceptedOutcome(POLICY), [POLICY]],
    [
      { status: DOCUMENTS_STATUS, policyNumber: 'PDVZ9' },
      refusedOutcome('', '', 'unknown-policy'),
      [],
    ],
    [{ status: DOCUMENTS_STATUS, policyNumber: 'PDVZ9' }, refusedOutcome('Try later'), undefined],
  ])('for %j returns the matching rows', async (criteria, policy, rows) => {
    const asked: QuoteSearch[] = [];
    const backEnd = {
      // The comma expression notes the search and then returns the same page for whatever was
      // asked.
      searchPendingQuotes: (sent: QuoteSearch) => (asked.push(sent), of(page)),
      getexpireyDate: () => of(policy),
    };
    const outcome = await firstValueFrom(
      findQuotesOrPolicies(backEnd, { ...search, status: '', ...criteria }),
    );
    expect(outcome.ok ? outcome.value.rows : undefined).toEqual(rows);
    // The status for documents belongs to the form and must not be sent to the quote search.
    // `every` is also true for an empty list, so a case without such a request passes.
    expect(asked.every(({ status }) => status !== DOCUMENTS_STATUS)).toBe(true);
  });
});

// The policy is on the third page, behind four quotes that aren't issued, so looking at the first
// page alone would miss it.
it('finds a policy behind newer quotes, however the back end counts its pages', async () => {
  const fresh = (at: number) => ({ ...QUOTE, quoteId: `DVZ-1${at}` });
  const listed = [[fresh(1), fresh(2)], [fresh(3), fresh(4)], [ISSUED]];
  const all = { mobileNumber: '9822014321', quoteId: '', status: DOCUMENTS_STATUS, pageNumber: 0 };
  // Three ways to answer: with a page count, without one but with empty pages after the end, and
  // with the whole list whatever page is asked for. The last would never show an empty page, so
  // the search needs another way to notice the end.
  for (const answer of [
    (page: number) => ({ rows: listed[page] ?? [], pages: 3 }),
    (page: number) => ({ rows: listed[page] ?? [] }),
    () => ({ rows: listed.flat() }), // the same rows for every page
  ]) {
    const asked: number[] = [];
    const searchPendingQuotes = ({ pageNumber }: QuoteSearch) => {
      asked.push(pageNumber);
      return of(acceptedOutcome<QuotePage>(answer(pageNumber)));
    };
    const outcome = await firstValueFrom(
      findQuotesOrPolicies(
        { searchPendingQuotes, getexpireyDate: () => of(refusedOutcome()) },
        all,
      ),
    );
    // The matches from all loaded pages are gathered into a single page, hence a `pageCount` of 1.
    expect(outcome).toMatchObject({ ok: true, value: { rows: [ISSUED], pageCount: 1 } });
    // Allows for the three pages and one more request to notice the end. It also fails if a back
    // end that repeats its rows is asked again and again.
    expect(asked.length).toBeLessThan(5);
  }
});

// The link action requires an address that isn't empty. If the placeholder were kept, a link would
// be offered for a quote whose customer can't receive it.
it('treats the placeholder for an unknown e-mail address as no address', async () => {
  const row = { ...QUOTE, proposerEmailId: environment.PLACEHOLDER_EMAIL };
  const backEnd = {
    searchPendingQuotes: () => of(acceptedOutcome({ rows: [row] })),
    getexpireyDate: () => of(refusedOutcome()),
  };
  const search = { mobileNumber: '', quoteId: '', status: '', pageNumber: 0 };
  const found = await firstValueFrom(findQuotesOrPolicies(backEnd, search));
  expect(found.ok && found.value.rows.map((one) => listAvailableActions(one))).toEqual([
    ['proposal'],
  ]);
});

describe('paging through search results', () => {
  const criteria = { mobileNumber: '', quoteId: '', status: '' };

  /** Returns the pages that were requested, and what is shown then. `rowCounts` has one number for each page. */
  async function turnTo(
    pageNumber: number,
    direction: number,
    rowCounts: number[],
    pages?: number,
    hasRemovedRows?: true,
  ) {
    // Keeps the order of the requests as well as their number, so a page that is asked for twice
    // shows up in the comparison.
    const asked: number[] = [];
    const backEnd = {
      searchPendingQuotes: ({ pageNumber }: QuoteSearch) => {
        asked.push(pageNumber);
        // A page beyond the end of `rowCounts` has no rows, like a back end asked for a page after
        // its last.
        const rows = Array.from({ length: rowCounts[pageNumber] ?? 0 }, () => QUOTE);
        return of(acceptedOutcome({ rows, pages, hasRemovedRows }));
      },
      getexpireyDate: () => of(refusedOutcome()),
    };
    const found = await firstValueFrom(
      findNearestPageWithResults(backEnd, { ...criteria, pageNumber }, direction),
    );
    return [
      asked,
      found.ok && [found.value.pageNumber, found.value.rows.length, found.value.pageCount],
    ];
  }

  // `turnTo` runs while the table is built, so the cells hold promises that the test awaits. For
  // example, from page 1 forwards with rows `[9, 0, 0, 2]`, pages 1, 2 and 3 are requested and
  // page 3 is shown with its 2 rows. If one direction has no rows, the search turns round: `[9, 0,
  // 0]` asks for 1, 2 and then 0. `Infinity` means that the end isn't known yet.
  it.each<[string, ReturnType<typeof turnTo>, number[], [at: number, rows: number, pages: number]]>(
    [
      [
        'expects another page after any that is not empty',
        turnTo(0, 1, [3]),
        [0],
        [0, 3, Infinity],
      ],
      ['goes back from an empty page after the last one', turnTo(1, 1, [3]), [1, 0], [0, 3, 1]],
      [
        'goes back from an empty page that reports no pages',
        turnTo(1, 1, [3], 0),
        [1, 0],
        [0, 3, 1],
      ],
      ['requests an empty list only once', turnTo(0, 1, []), [0], [0, 0, 0]],
      ['skips empty pages', turnTo(1, 1, [9, 0, 0, 2], 4), [1, 2, 3], [3, 2, 4]],
      ['skips empty pages on the way back', turnTo(2, -1, [9, 0, 0, 2], 4), [2, 1, 0], [0, 9, 4]],
      [
        'goes back if all following pages are empty',
        turnTo(1, 1, [9, 0, 0], 3),
        [1, 2, 0],
        [0, 9, 1],
      ],
      [
        'goes forward if all previous pages are empty',
        turnTo(1, -1, [0, 0, 2], 3),
        [1, 0, 2],
        [2, 2, 3],
      ],
      [
        'requests each page only once if all are empty',
        turnTo(0, 1, [0, 0, 0], 3),
        [0, 1, 2],
        [2, 0, 3],
      ],
      [
        'shows an empty page if its rows were filtered',
        turnTo(0, 1, [0, 2], 2, true),
        [0],
        [0, 0, 2],
      ],
    ],
  )('%s', async (_, turned, asked, shown) => {
    expect(await turned).toEqual([asked, shown]);
  });
});

// Both conditions are needed: rows were removed by the filter, and there is more than one page.
// Without removed rows, an empty page means that the search has already gone through the others.
it.each<[string, Parameters<typeof otherPagesMayHaveResults>[0], boolean]>([
  ['the rows were filtered', { hasRemovedRows: true, pageCount: 2 }, true],
  ['there is no other page', { hasRemovedRows: true, pageCount: 1 }, false],
  ['all pages were loaded', { pageCount: 3 }, false],
])('knows whether other pages may have results beside an empty one: %s', (_, page, isOpen) => {
  expect(otherPagesMayHaveResults(page)).toBe(isOpen);
});

describe('a saved quote', () => {
  type Saved = QuoteFlags & { bank: boolean };
  // An empty `consent` stands for a back end that refuses to answer. The casts hide what the stubs
  // lack, so if the tested code starts to use another member, the compiler won't report it and the
  // tests fail when they run.
  const settings = (consent: string) =>
    ({
      product: {
        newRecord: () => ({ bank: false, declarations: 'No', isPaymentDone: 'No' }),
        customer: () => ({ mobile: '9822014321' }),
        quoteId: () => 'DVZ-1',
        isBankUser: ({ bank }: Saved) => bank,
        offlinePaymentScreen: 'offlinepayments',
      } as unknown as Product<Saved>,
      backEnd: {
        consentState: () => of(consent ? acceptedOutcome(consent) : refusedOutcome('No answer')),
      },
    }) as unknown as PendingQuotesSettings<Saved>;
  const rules = (saved: Outcome<Partial<Saved>>): SaleRules<Saved, Partial<Saved>> => ({
    savedQuotes: {
      retrieve: () => of(saved),
      // `Object.assign` changes the new record and returns it, so the saved values replace the
      // defaults from `newRecord`.
      applySavedQuote: (record, quote) => Object.assign(record, quote),
    },
    // The answer is fixed, so any other screen in a result must come from the branch for offline
    // payment.
    findFirstIncompleteScreen: () => 'proposer-details',
  });

  // The first case meets all conditions for offline payment: a bank user, verified consent, no
  // declarations, no payment, and a summary that wasn't shown. Each following case changes exactly
  // one of them and has to lead to the first incomplete screen.
  it.each<[Partial<Saved>, string, string, known?: boolean]>([
    [{ bank: true }, 'verified', 'offlinepayments'],
    [{ bank: true }, 'verified', 'proposer-details', true],
    [{ bank: true }, 'declared', 'proposer-details'],
    [{ bank: true }, '', 'proposer-details'],
    [{ bank: true, declarations: 'Yes' }, 'verified', 'proposer-details'],
    [{ bank: true, isPaymentDone: 'Yes' }, 'verified', 'proposer-details'],
    [{ bank: false }, 'verified', 'proposer-details'],
  ])('%j with consent "%s" continues at %s', async (quote, consent, screen, known = false) => {
    const proofs = { wasSummaryShown: () => known };
    const outcome = await firstValueFrom(
      loadQuoteAndNextScreen(settings(consent), rules(acceptedOutcome(quote)), QUOTE, proofs),
    );
    // Spreading `false` adds nothing, so `otpVerified` is expected only where the offline payment
    // screen opens.
    const agreed = screen === 'offlinepayments' && { otpVerified: true };
    expect(outcome).toMatchObject({ ok: true, value: { screen, record: { ...quote, ...agreed } } });
  });

  // The saved quote is empty and a new record says 'No', so the 'Yes' can come only from the row
  // in the list.
  it('counts as paid if the list says so, though the saved quote does not', async () => {
    const row = { ...QUOTE, isPaymentDone: 'Yes' } as const;
    const resumed = loadQuoteAndNextScreen(settings(''), rules(acceptedOutcome({})), row, {
      wasSummaryShown: () => false,
    });
    expect(await firstValueFrom(resumed)).toMatchObject({
      value: { record: { isPaymentDone: 'Yes' } },
    });
  });

  it('opens nothing if the back end refuses it', async () => {
    const refusal = refusedOutcome('Not yours');
    // `toBe` demands the same object, so the refusal has to be passed on as it is, with its text,
    // and not be wrapped or rebuilt.
    expect(
      await firstValueFrom(
        loadQuoteAndNextScreen(settings('verified'), rules(refusal), QUOTE, {
          wasSummaryShown: () => false,
        }),
      ),
    ).toBe(refusal);
  });
});

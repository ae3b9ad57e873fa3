import { map, Observable, of, switchMap } from 'rxjs';
import { environment } from '../../../environments/environment';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { QuoteRow, QuoteSearch } from '../common.model';
import { PendingQuotesSettings } from './pending-quotes-settings';
import { DOCUMENTS_STATUS, SearchResultRow, sortLatestFirst } from './pending-quotes.rules';

export interface SearchResultPage {
  rows: readonly SearchResultRow[];
  /** 0 for the first page. */
  pageNumber: number;
  /** Infinity if the number of pages is unknown. */
  pageCount: number;
  total?: number;
  hasRemovedRows?: true;
}

/**
 * For an empty page: whether other pages may have results. This is so if the app itself has removed the page's rows.
 * The search skips all other empty pages.
 */
export function otherPagesMayHaveResults({
  hasRemovedRows,
  pageCount,
}: Partial<SearchResultPage> = {}): boolean {
  return !!hasRemovedRows && pageCount! > 1;
}

type BackEnd = Pick<
  PendingQuotesSettings<never>['backEnd'],
  'searchPendingQuotes' | 'getexpireyDate'
>;

/**
 * Returns the requested page, or the nearest one that has results. Searches first in `direction` (1 or -1), then in the
 * opposite direction.
 */
export function findNearestPageWithResults(
  backEnd: BackEnd,
  search: QuoteSearch,
  direction: number,
): Observable<Outcome<SearchResultPage>> {
  const startPage = search.pageNumber;
  const searchFrom = (pageNumber: number, step: number): Observable<Outcome<SearchResultPage>> =>
    findQuotesOrPolicies(backEnd, { ...search, pageNumber }).pipe(
      switchMap((outcome) => {
        if (!outcome.ok || outcome.value.rows.length || outcome.value.hasRemovedRows)
          return of(outcome);
        const nextPage = pageNumber + step;
        if (nextPage >= 0 && (step < 0 || nextPage < outcome.value.pageCount))
          return searchFrom(nextPage, step);
        return step === direction && startPage - direction >= 0
          ? searchFrom(startPage - direction, -direction)
          : of(outcome);
      }),
    );
  return searchFrom(startPage, direction).pipe(
    map((outcome) => {
      if (!outcome.ok || direction < 0 || outcome.value.pageNumber >= startPage) return outcome;
      return acceptedOutcome({ ...outcome.value, pageCount: startPage }); // the requested page and all after it are empty
    }),
  );
}

/** Returns one page of quotes. A search for documents returns policies, or the quote whose number was entered. */
export function findQuotesOrPolicies(
  backEnd: BackEnd,
  search: QuoteSearch,
): Observable<Outcome<SearchResultPage>> {
  const hasDocumentsStatus = search.status === DOCUMENTS_STATUS;
  if (hasDocumentsStatus && search.policyNumber)
    return findPolicyByNumber(backEnd, search.policyNumber);
  if (hasDocumentsStatus && !search.quoteId) return findPoliciesOnAllPages(backEnd, search);

  return backEnd.searchPendingQuotes(hasDocumentsStatus ? { ...search, status: '' } : search).pipe(
    map((outcome) => {
      if (!outcome.ok) return outcome;
      const { pageNumber, quoteId } = search;
      const { hasRemovedRows, total } = outcome.value;
      const rows = sortLatestFirst(outcome.value.rows.map(withoutPlaceholderEmail));
      if (quoteId) return acceptedOutcome(toSinglePage(rows));
      // If the reply omits the number of pages, assume that more pages follow until one is empty.
      const { pages: pageCount = rows.length ? Infinity : pageNumber } = outcome.value;
      return acceptedOutcome({
        pageNumber,
        pageCount,
        total,
        rows,
        hasRemovedRows,
      });
    }),
  );
}

/** Removes the placeholder that the app sends while the customer's e-mail address is unknown. */
function withoutPlaceholderEmail(row: QuoteRow): QuoteRow {
  const hasRealEmail =
    row.proposerEmailId?.toLowerCase() !== environment.PLACEHOLDER_EMAIL.toLowerCase();
  return hasRealEmail ? row : { ...row, proposerEmailId: '' };
}

/** Keeps only the quote with the entered quote number and mobile number. The back end may also return other quotes. */
export function filterByQuoteIdAndMobile(
  resultPage: SearchResultPage,
  { quoteId, mobileNumber }: QuoteSearch,
): SearchResultPage {
  const matchesBothNumbers = (row: SearchResultRow) =>
    'quoteId' in row && row.quoteId === quoteId && row.proposerMobileNo === mobileNumber;
  return toSinglePage(resultPage.rows.filter(matchesBothNumbers));
}

/** Returns the quotes that have become policies. Loads all pages, because policies may be on any of them. */
function findPoliciesOnAllPages(
  backEnd: BackEnd,
  search: QuoteSearch,
  previousRows: readonly QuoteRow[] = [],
): Observable<Outcome<SearchResultPage>> {
  return backEnd.searchPendingQuotes({ ...search, status: '' }).pipe(
    switchMap((outcome) => {
      if (!outcome.ok) return of(outcome);
      const { pages = Infinity, rows } = outcome.value;
      const newRows = rows.filter(({ quoteId }) =>
        previousRows.every((previousRow) => previousRow.quoteId !== quoteId),
      );
      const allRows = [...previousRows, ...newRows];
      const pageNumber = search.pageNumber + 1;
      return newRows.length && pageNumber < pages
        ? findPoliciesOnAllPages(backEnd, { ...search, pageNumber }, allRows)
        : of(
            acceptedOutcome(toSinglePage(sortLatestFirst(allRows.filter(({ issued }) => issued)))),
          );
    }),
  );
}

/** Finds a policy by its number. A refusal without a message means that there is no such policy. */
function findPolicyByNumber(
  backEnd: BackEnd,
  policyCode: string,
): Observable<Outcome<SearchResultPage>> {
  return backEnd.getexpireyDate(policyCode).pipe(
    map((outcome) => {
      if (outcome.ok) return acceptedOutcome(toSinglePage([outcome.value]));
      return outcome.messages.length ? outcome : acceptedOutcome(toSinglePage([]));
    }),
  );
}

function toSinglePage(rows: readonly SearchResultRow[]): SearchResultPage {
  return { rows, pageNumber: 0, pageCount: 1, total: rows.length };
}

import { map, Observable } from 'rxjs';
import { accepted, Outcome } from '../backend/outcome';
import { QuoteSearch } from '../common.model';
import { PendingQuotesSettings } from './pending-quotes-settings';
import { DOCUMENTS, Found, latestFirst } from './pending-quotes.rules';

export interface FoundPage {
  rows: readonly Found[];
  pages: number;
  total?: number;
}

/** As many rows make a page. */
const FULL = 10;

type BackEnd = Pick<
  PendingQuotesSettings<never>['backEnd'],
  'searchPendingQuotes' | 'getexpireyDate'
>;

/** A page of quotes; or, for documents, the quote or the policies that have them. */
export function findQuotes(backEnd: BackEnd, search: QuoteSearch): Observable<Outcome<FoundPage>> {
  const forDocuments = search.status === DOCUMENTS;
  if (forDocuments && search.policyNumber) return findPolicy(backEnd, search.policyNumber);

  return backEnd.searchPendingQuotes(forDocuments ? { ...search, status: '' } : search).pipe(
    map((outcome) => {
      if (!outcome.ok) return outcome;
      const { rows, total } = outcome.value;
      // Where nobody tells how many there are, another page may follow a full one.
      const { pages = search.pageNumber + (rows.length < FULL ? 1 : 2) } = outcome.value;
      return forDocuments && !search.quoteId
        ? accepted(onePage(rows.filter(({ issued }) => issued)))
        : accepted({ pages, total, rows: latestFirst(rows) });
    }),
  );
}

/** Whatever the back end finds: only the quote that has both numbers. */
export function withBothNumbers(
  found: FoundPage,
  { quoteId, mobileNumber }: QuoteSearch,
): FoundPage {
  const isOwn = (row: Found) =>
    'quoteId' in row && row.quoteId === quoteId && row.proposerMobileNo === mobileNumber;
  return onePage(found.rows.filter(isOwn));
}

/** Refused without a word, there is no such policy. */
function findPolicy(backEnd: BackEnd, policyCode: string): Observable<Outcome<FoundPage>> {
  return backEnd.getexpireyDate(policyCode).pipe(
    map((outcome) => {
      if (outcome.ok) return accepted(onePage([outcome.value]));
      return outcome.messages.length ? outcome : accepted(onePage([]));
    }),
  );
}

function onePage(rows: readonly Found[]): FoundPage {
  return { rows, pages: 1, total: rows.length };
}

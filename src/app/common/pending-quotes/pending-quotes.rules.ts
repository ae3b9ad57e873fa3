import { PolicyExpiry, QuoteRow, QuoteSearch } from '../common.model';

export const DOCUMENTS_STATUS = 'Document';

export type SearchCriteria = Required<
  Pick<QuoteSearch, 'mobileNumber' | 'quoteId' | 'policyNumber' | 'status'>
>;

/** Creates a search from the form's entries. If the form is empty, the search keeps the page number of `lastSearch`. */
export function createQuoteSearch(
  entries: SearchCriteria,
  lastSearch: QuoteSearch,
): SearchCriteria & QuoteSearch {
  const { mobileNumber, status } = entries;
  const quoteId = entries.quoteId.trim().toUpperCase();
  const policyNumber = entries.policyNumber.trim().toUpperCase();
  const criteria = { mobileNumber, quoteId, policyNumber, status };
  // A search for documents uses only one number: the policy's, the quote's or the mobile number.
  if (status === DOCUMENTS_STATUS && policyNumber) criteria.quoteId = '';
  if (status === DOCUMENTS_STATUS && (policyNumber || quoteId)) criteria.mobileNumber = '';
  return { ...criteria, pageNumber: hasSearchCriteria(criteria) ? 0 : lastSearch.pageNumber };
}

export function hasSearchCriteria(search: Partial<QuoteSearch>): boolean {
  return !!(search.mobileNumber || search.quoteId || search.policyNumber || search.status);
}

export function getEmptyResultTexts(
  search: QuoteSearch,
  findsOwnQuotesOnly = false,
): [title: string, advice: string] {
  const { status, mobileNumber, policyNumber } = search;
  if (!hasSearchCriteria(search)) {
    return ['There are no quotes yet', 'You will find your quotes here.'];
  }
  if (suggestSimplerSearches(search).length) {
    return [
      'No quote matches all of these entries',
      'Some entries may be left over from your last search.',
    ];
  }
  if (policyNumber) {
    const advice = status === DOCUMENTS_STATUS ? '' : ', and choose the status "Documents"';
    return ['No policy found', `Check the number${advice}.`];
  }
  if (status === DOCUMENTS_STATUS && mobileNumber) {
    return [
      'No policy found',
      'There are no eligible policies to Download or send Policy Document',
    ];
  }
  const ownOnlyText = findsOwnQuotesOnly ? ' You can find only your own quotes here.' : '';
  return ['No quote found', `Check the number, or search by mobile number only.${ownOnlyText}`];
}

/**
 * Returns searches to suggest if a search with several criteria finds nothing: one for each entered number. A search
 * for documents can't be simplified, because it has only one number.
 */
export function suggestSimplerSearches(search: QuoteSearch): readonly Partial<SearchCriteria>[] {
  const { status, mobileNumber, quoteId, policyNumber } = search;
  const singleNumberSearches = [
    quoteId && { quoteId },
    mobileNumber && { mobileNumber },
    policyNumber && { policyNumber, status: DOCUMENTS_STATUS },
  ].filter((search) => !!search);
  return status !== DOCUMENTS_STATUS && (status || singleNumberSearches.length > 1)
    ? singleNumberSearches
    : [];
}

/** A quote, or a policy that was found by its number. Of such a policy, only the end date is known. */
export type SearchResultRow = QuoteRow | PolicyExpiry;

/** What the user can do with a quote in the list, apart from opening it. */
export type QuoteAction = 'link' | 'proposal' | 'policy';

const ALL_ACTIONS: readonly QuoteAction[] = ['link', 'proposal', 'policy'];

export function listAvailableActions(
  row: SearchResultRow,
  offeredActions = ALL_ACTIONS,
): readonly QuoteAction[] {
  return offeredActions.filter((action) => isActionAvailable(row, action));
}

function isActionAvailable(row: SearchResultRow, action: QuoteAction): boolean {
  if (!('quoteId' in row) || row.issued) return action === 'policy';
  if (action === 'link') return row.isPaymentDone === 'No' && !!row.proposerEmailId;
  return action === 'proposal';
}

export function sortLatestFirst(rows: readonly QuoteRow[]): readonly QuoteRow[] {
  return [...rows].sort(({ quoteCreatedOn: firstDate }, { quoteCreatedOn: secondDate }) =>
    firstDate === secondDate ? 0 : firstDate > secondDate ? -1 : 1,
  );
}

const PROGRESS_TEXTS = {
  sendLinkToCustomer: 'link sent',
  declarations: 'declarations given',
  documentUpload: 'documents uploaded',
  isPaymentDone: 'paid',
} as const;

/** Returns what has been done for the quote so far: "Link sent, paid" */
export function getQuoteProgressText(quote: QuoteRow): string {
  const progressFlags = Object.keys(PROGRESS_TEXTS) as (keyof typeof PROGRESS_TEXTS)[];
  const completedSteps = progressFlags
    .filter((flag) => quote[flag] === 'Yes')
    .map((flag) => PROGRESS_TEXTS[flag]);
  return completedSteps.join(', ').replace(/^./, (firstLetter) => firstLetter.toUpperCase());
}

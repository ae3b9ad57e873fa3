import { PolicyExpiry, QuoteRow, QuoteSearch } from '../common.model';

/** Stands among the states of quotes, and looks for documents instead. */
export const DOCUMENTS_STATUS = 'Document';

export type SearchCriteria = Required<
  Pick<QuoteSearch, 'mobileNumber' | 'quoteId' | 'policyNumber' | 'status'>
>;

/** What is asked for after `last`. Without any criterion the page stays the same. */
export function toSearch(typed: SearchCriteria, last: QuoteSearch): SearchCriteria & QuoteSearch {
  const { mobileNumber, status } = typed;
  const quoteId = typed.quoteId.trim().toUpperCase();
  const policyNumber = typed.policyNumber.trim().toUpperCase();
  const criteria = { mobileNumber, quoteId, policyNumber, status };
  // Documents are looked up by one number only.
  if (status === DOCUMENTS_STATUS && policyNumber) criteria.quoteId = '';
  if (status === DOCUMENTS_STATUS && (policyNumber || quoteId)) criteria.mobileNumber = '';
  return { ...criteria, pageNumber: hasCriteria(criteria) ? 0 : last.pageNumber };
}

export function hasCriteria(search: Partial<QuoteSearch>): boolean {
  return !!(search.mobileNumber || search.quoteId || search.policyNumber || search.status);
}

/**
 * What to say after a search that found nothing, and what to try. `isOwn`: it has looked only among the quotes
 * of one seller of many.
 */
export function emptyResultTexts(
  search: QuoteSearch,
  isOwn = false,
): [title: string, advice: string] {
  const { status, mobileNumber, policyNumber } = search;
  if (!hasCriteria(search)) {
    return ['There are no quotes yet', 'You will find your quotes here.'];
  }
  if (singleNumberSearches(search).length) {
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
  const limit = isOwn ? ' You can find only your own quotes here.' : '';
  return ['No quote found', `Check the number, or search by mobile number only.${limit}`];
}

/** Each number of a search that has more entries, to look for it alone. Documents are looked up by one anyway. */
export function singleNumberSearches(search: QuoteSearch): readonly Partial<SearchCriteria>[] {
  const { status, mobileNumber, quoteId, policyNumber } = search;
  const numbers = [
    quoteId && { quoteId },
    mobileNumber && { mobileNumber },
    policyNumber && { policyNumber, status: DOCUMENTS_STATUS },
  ].filter((number) => !!number);
  return status !== DOCUMENTS_STATUS && (status || numbers.length > 1) ? numbers : [];
}

/** Of a policy that was found by its number, no more is known than when it ends. */
export type FoundRow = QuoteRow | PolicyExpiry;

/** Beside opening a quote, which can always be done. */
export type QuoteAction = 'link' | 'proposal' | 'policy';

const ALL_ACTIONS: readonly QuoteAction[] = ['link', 'proposal', 'policy'];

/** What can still be done with a quote or a policy, of what the product offers. */
export function availableActions(found: FoundRow, offered = ALL_ACTIONS): readonly QuoteAction[] {
  return offered.filter((offer) => isActionAvailable(found, offer));
}

function isActionAvailable(found: FoundRow, action: QuoteAction): boolean {
  if (!('quoteId' in found) || found.issued) return action === 'policy';
  if (action === 'link') return found.isPaymentDone === 'No' && !!found.proposerEmailId;
  return action === 'proposal';
}

export function sortLatestFirst(rows: readonly QuoteRow[]): readonly QuoteRow[] {
  return [...rows].sort(({ quoteCreatedOn: one }, { quoteCreatedOn: other }) =>
    one === other ? 0 : one > other ? -1 : 1,
  );
}

const PROGRESS_WORDS = {
  sendLinkToCustomer: 'link sent',
  declarations: 'declarations given',
  documentUpload: 'documents uploaded',
  isPaymentDone: 'paid',
} as const;

/** What has happened with a quote, beside its status: "Link sent, paid" */
export function progressInWords(quote: QuoteRow): string {
  const flags = Object.keys(PROGRESS_WORDS) as (keyof typeof PROGRESS_WORDS)[];
  const steps = flags.filter((flag) => quote[flag] === 'Yes').map((flag) => PROGRESS_WORDS[flag]);
  return steps.join(', ').replace(/^./, (first) => first.toUpperCase());
}

import { ModelDataService } from '../session/model-data.service';
import { QuoteNotes } from '../session/page-models';

/** Returns what this browser knows about a quote besides its record, such as drafts. */
export function getQuoteNotes(pageModels: ModelDataService, quoteId: string): QuoteNotes {
  return pageModels.getPageModel('notes')?.[quoteId] ?? {};
}

/** Deletes the quote's notes if `notes` is missing. */
export function setQuoteNotes(
  pageModels: ModelDataService,
  quoteId: string,
  notes?: QuoteNotes,
): void {
  pageModels.setPageModel('notes', { ...pageModels.getPageModel('notes'), [quoteId]: notes });
}

/**
 * Stores that no quote has unsaved changes. Call this when a saved quote replaces the open record. Pass `loadedQuoteId`
 * to create notes for the saved quote if it has none yet.
 */
export function markAllQuotesAsUnchanged(
  pageModels: ModelDataService,
  loadedQuoteId?: string,
): void {
  const notesByQuote = {
    ...(loadedQuoteId && { [loadedQuoteId]: {} }),
    ...pageModels.getPageModel('notes'),
  };
  for (const [quoteId, notes] of Object.entries(notesByQuote)) {
    setQuoteNotes(pageModels, quoteId, {
      ...notes,
      isUnsaved: false,
      base: {},
      foundBy: undefined,
    });
  }
}

import { ModelDataService } from '../session/model-data.service';
import { QuoteNotes } from '../session/page-models';

/** What this browser knows of a quote besides its record. */
export function getQuoteNotes(pageModels: ModelDataService, quoteId: string): QuoteNotes {
  return pageModels.getPageModel('notes')?.[quoteId] ?? {};
}

/** Without `notes`, nothing is known any more. */
export function setQuoteNotes(
  pageModels: ModelDataService,
  quoteId: string,
  notes?: QuoteNotes,
): void {
  pageModels.setPageModel('notes', { ...pageModels.getPageModel('notes'), [quoteId]: notes });
}

/**
 * For a saved quote that takes the place of the record here: the back end knows all of it, and so does the user.
 * `quoteId`: of one that was just read.
 */
export function markQuotesAsSaved(pageModels: ModelDataService, quoteId?: string): void {
  const notesByQuote = { ...(quoteId && { [quoteId]: {} }), ...pageModels.getPageModel('notes') };
  for (const [notedQuoteId, notes] of Object.entries(notesByQuote)) {
    setQuoteNotes(pageModels, notedQuoteId, {
      ...notes,
      isUnsaved: false,
      base: {},
      foundBy: undefined,
    });
  }
}

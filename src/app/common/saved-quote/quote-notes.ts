import { ModelDataService } from '../session/model-data.service';
import { QuoteNotes } from '../session/page-models';

/** What this browser knows of a quote besides its record. */
export function notesOf(pageModels: ModelDataService, quoteId: string): QuoteNotes {
  return pageModels.getPageModel('notes')?.[quoteId] ?? {};
}

/** Without `notes`, nothing is known any more. */
export function keepNotes(pageModels: ModelDataService, quoteId: string, notes?: QuoteNotes): void {
  pageModels.setPageModel('notes', { ...pageModels.getPageModel('notes'), [quoteId]: notes });
}

/**
 * For a saved quote that takes the place of the record here: the back end knows all of it, and so does the user.
 * `quoteId`: of one that was just read.
 */
export function forgetUnsaved(pageModels: ModelDataService, quoteId?: string): void {
  const known = { ...(quoteId && { [quoteId]: {} }), ...pageModels.getPageModel('notes') };
  for (const [id, notes] of Object.entries(known)) {
    keepNotes(pageModels, id, { ...notes, isUnsaved: false, base: {}, foundBy: undefined });
  }
}

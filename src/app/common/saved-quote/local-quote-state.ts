import { ModelDataService } from '../session/model-data.service';
import { LocalQuoteState } from '../session/page-models';

/** Returns what this browser knows about a quote besides its record, such as drafts. */
export function getLocalQuoteState(pageModels: ModelDataService, quoteId: string): LocalQuoteState {
  return pageModels.getPageModel('localQuoteStates')?.[quoteId] ?? {};
}

/** Deletes the quote's local state if `localState` is missing. */
export function setLocalQuoteState(
  pageModels: ModelDataService,
  quoteId: string,
  localState?: LocalQuoteState,
): void {
  pageModels.setPageModel('localQuoteStates', {
    ...pageModels.getPageModel('localQuoteStates'),
    [quoteId]: localState,
  });
}

/**
 * Stores that no quote has unsaved changes. Call this when a saved quote replaces the open record. Pass `loadedQuoteId`
 * to create a local state for the saved quote if it has none yet.
 */
export function markAllQuotesAsUnchanged(
  pageModels: ModelDataService,
  loadedQuoteId?: string,
): void {
  const localStateByQuote = {
    ...(loadedQuoteId && { [loadedQuoteId]: {} }),
    ...pageModels.getPageModel('localQuoteStates'),
  };
  for (const [quoteId, localState] of Object.entries(localStateByQuote)) {
    setLocalQuoteState(pageModels, quoteId, {
      ...localState,
      isUnsaved: false,
      base: {},
      foundBy: undefined,
    });
  }
}

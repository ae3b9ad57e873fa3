import { InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';
import { Outcome } from '../backend/outcome';

/** How a saved quote comes back. */
interface SavedQuotes<R, Q> {
  retrieve(quoteId: string): Observable<Outcome<Q>>;
  /** Puts the saved quote into the record. */
  take(record: R, quote: Q): void;
}

/** What a product says once of its records, for all screens of a sale. */
export interface SaleRules<R, Q = unknown> {
  saved?: SavedQuotes<R, Q>;
  /** The first screen that is not filled in yet; '' when the proposal is complete. */
  missingScreen(record: R): string;
  /**
   * Fills in what follows elsewhere in the record from what was entered; `before`: the record until then.
   * Not for replies: an old quote must not change because it was opened.
   */
  derive?(record: R, before: R): void;
}

/** The route table of a product provides them, so that nobody loads them who shows no screen of it. */
export const SALE_RULES = new InjectionToken<SaleRules<object>>('What holds for a sale');

import { Observable } from 'rxjs';
import { Outcome } from '../../common/backend/outcome';
import { OpenRecord } from '../../common/record/open-record';
import { HomePremium } from './home-replies';

/** How a home product requests the first price of a quote, for the building, the contents or both. */
export interface HomeQuoteSettings<R> {
  /** Checks the record. If it returns messages, they are shown, and no price is requested. */
  getPricingErrors(record: R): readonly string[];
  getQuoteForBuilding(record: R): Observable<Outcome<HomePremium>>;
}

/**
 * Returns "See the price", or "Continue" if the quote was already complete, because the next page may then be the
 * summary.
 */
export function getPriceButtonLabel({ notes }: Pick<OpenRecord<object>, 'notes'>): string {
  return notes.isComplete ? 'Continue' : 'See the price';
}

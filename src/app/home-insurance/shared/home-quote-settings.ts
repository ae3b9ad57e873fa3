import { Observable } from 'rxjs';
import { Outcome } from '../../common/backend/outcome';
import { OpenRecord } from '../../common/record/open-record';
import { HomePremium } from './home-replies';

/** How a home product requests the first price of a quote, for the building, the contents or both. */
export interface HomeQuoteSettings<R> {
  /** Checks the record. If it returns messages, they are shown, and no price is requested. */
  prepare(record: R): readonly string[];
  getQuoteForBuilding(record: R): Observable<Outcome<HomePremium>>;
}

/** "See the price", or "Continue" for a quote that was complete before, because the summary may come next. */
export function priceButtonLabel({ notes }: Pick<OpenRecord<object>, 'notes'>): string {
  return notes.isComplete ? 'Continue' : 'See the price';
}

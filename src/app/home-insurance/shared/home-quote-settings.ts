import { Observable } from 'rxjs';
import { Outcome } from '../../common/backend/outcome';
import { OpenRecord } from '../../common/record/open-record';
import { HomePremium } from './home-replies';

/** How a home product gets the first price, for the building, the contents or both. */
export interface HomeQuoteSettings<R> {
  /**
   * Completes the record for the request. If it returns any text, the screen shows this text and doesn't ask for a
   * price.
   */
  prepare(record: R): readonly string[];
  getQuoteForBuilding(record: R): Observable<Outcome<HomePremium>>;
}

/** After a change to a complete sale, the next screen may be the summary instead of the price. */
export function priceButtonLabel({ notes }: Pick<OpenRecord<object>, 'notes'>): string {
  return notes.isComplete ? 'Continue' : 'See the price';
}

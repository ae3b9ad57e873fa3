import { Observable } from 'rxjs';
import { Outcome } from '../../common/backend/outcome';
import { OpenRecord } from '../../common/record/open-record';
import { HomePremium } from './home-replies';

/** How a home product gives the first price, for building, contents or both. */
export interface HomeQuoteSettings<R> {
  /** Completes the record for the back end. Any text returned is shown, and no price asked for. */
  prepare(record: R): readonly string[];
  getQuoteForBuilding(record: R): Observable<Outcome<HomePremium>>;
}

/** Once a sale was complete, the way leads back to its summary, and past a price that nobody has to see. */
export function priceButtonLabel({ notes }: Pick<OpenRecord<object>, 'notes'>): string {
  return notes.isComplete ? 'Continue' : 'See the price';
}

import { Observable } from 'rxjs';
import { Outcome } from '../../common/backend/outcome';
import { CurrentSale } from '../../common/record/current-sale';
import { HomePremium } from './home-replies';

/** How a home product requests the first price of a quote, for the building, the contents or both. */
export interface HomeQuoteSettings<R> {
  /** Returns the errors that prevent a price request, such as a sum insured that is too high. */
  getPricingErrors(record: R): readonly string[];
  getQuoteForBuilding(record: R): Observable<Outcome<HomePremium>>;
}

/**
 * Returns "See the price", or "Continue" if the quote was already complete, because the next page may then be the
 * summary.
 */
export function getPriceButtonLabel({
  localState,
}: Pick<CurrentSale<object>, 'localState'>): string {
  return localState.isComplete ? 'Continue' : 'See the price';
}

/*
 * Looks up one quote through the back end's quote search and turns the page of rows into a single
 * row, passing a failed search on unchanged.
 */
import { map, Observable } from 'rxjs';
import { QuoteRow, QuoteSearch } from '../common.model';
import { acceptedOutcome, Outcome } from './outcome';
import { ProductService } from './product.service';

type BackEnd = Pick<ProductService<never, unknown, unknown, unknown>, 'searchPendingQuotes'>;

export function findQuoteById(
  backEnd: BackEnd,
  searchCriteria: Pick<QuoteSearch, 'authenticationData' | 'campaignCode' | 'quoteId'>,
): Observable<Outcome<QuoteRow | undefined>> {
  const emptyCriteria = { mobileNumber: '', policyNumber: '', status: '', pageNumber: 0 };
  // If no row has exactly this `quoteId`, the outcome is still accepted, with the value undefined,
  // so callers must check for both.
  return backEnd
    .searchPendingQuotes({ ...searchCriteria, ...emptyCriteria })
    .pipe(
      map((outcome) =>
        outcome.ok
          ? acceptedOutcome(
              outcome.value.rows.find(({ quoteId }) => quoteId === searchCriteria.quoteId),
            )
          : outcome,
      ),
    );
}

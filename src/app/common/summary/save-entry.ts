import { map, Observable, of, switchMap } from 'rxjs';
import { acceptedOutcome, Outcome, refusedOutcome } from '../backend/outcome';
import { isPaid } from '../product/paid';
import { CurrentSale } from '../record/current-sale';

interface SummaryEntry<R> {
  applyEntry(record: R): void;
  save(record: R): Observable<Outcome<unknown>>;
  /** The error text if the quote is already paid. By default, the entry can be saved even then. */
  refusalTextWhenPaid?: string;
}

/**
 * Saves what the user has entered on the summary itself, such as the sales person. Loads the saved quote first, because
 * another user may have changed the quote. The outcome has the record with the new entry.
 */
export function saveSummaryEntry<R extends object>(
  currentSale: CurrentSale<R>,
  { applyEntry, save, refusalTextWhenPaid }: SummaryEntry<R>,
): Observable<Outcome<R>> {
  return currentSale.updateFromSavedQuote().pipe(
    switchMap((latestOutcome) => {
      if (!latestOutcome.ok) return of(latestOutcome);
      if (refusalTextWhenPaid && isPaid(latestOutcome.value))
        return of(refusedOutcome(refusalTextWhenPaid));
      const changedRecord = structuredClone(latestOutcome.value);
      applyEntry(changedRecord);
      return save(changedRecord).pipe(
        map((saveOutcome) => (saveOutcome.ok ? acceptedOutcome(changedRecord) : saveOutcome)),
      );
    }),
  );
}

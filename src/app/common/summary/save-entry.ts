import { map, Observable, of, switchMap } from 'rxjs';
import { acceptedOutcome, Outcome, refusedOutcome } from '../backend/outcome';
import { isPaid } from '../product/paid';
import { OpenRecord } from '../record/open-record';

interface SummaryEntry<R> {
  applyEntry(record: R): void;
  save(record: R): Observable<Outcome<unknown>>;
  /** Why the entry can't be saved after the payment. By default, it can. */
  refusalTextWhenPaid?: string;
}

/**
 * Saves an entry on the summary itself. The saved quote is loaded first, because another user may have changed it while
 * the summary was open. The outcome has the record with the entry.
 */
export function saveSummaryEntry<R extends object>(
  record: OpenRecord<R>,
  { applyEntry, save, refusalTextWhenPaid }: SummaryEntry<R>,
): Observable<Outcome<R>> {
  return record.updateFromSavedQuote().pipe(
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

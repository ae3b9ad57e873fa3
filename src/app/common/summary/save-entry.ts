import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, Outcome, refused } from '../backend/outcome';
import { isPaid } from '../product/paid';
import { OpenRecord } from '../record/open-record';

interface SummaryEntry<R> {
  applyEntry(record: R): void;
  save(record: R): Observable<Outcome<unknown>>;
  /** Why it can't be saved any more once the premium is paid. Without it, it still can. */
  refusalTextWhenPaid?: string;
}

/**
 * Saves what was entered on the summary itself, in the proposal as it stands now: somebody else may have
 * changed that while the summary stood open. The value is what the record has become.
 */
export function saveSummaryEntry<R extends object>(
  record: OpenRecord<R>,
  { applyEntry, save, refusalTextWhenPaid }: SummaryEntry<R>,
): Observable<Outcome<R>> {
  return record.updateFromSavedQuote().pipe(
    switchMap((latestOutcome) => {
      if (!latestOutcome.ok) return of(latestOutcome);
      if (refusalTextWhenPaid && isPaid(latestOutcome.value))
        return of(refused(refusalTextWhenPaid));
      const changedRecord = structuredClone(latestOutcome.value);
      applyEntry(changedRecord);
      return save(changedRecord).pipe(
        map((saveOutcome) => (saveOutcome.ok ? accepted(changedRecord) : saveOutcome)),
      );
    }),
  );
}

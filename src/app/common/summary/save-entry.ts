import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, Outcome, refused } from '../backend/outcome';
import { isPaid } from '../product/paid';
import { OpenRecord } from '../record/open-record';

interface Entry<R> {
  enter(record: R): void;
  save(record: R): Observable<Outcome<unknown>>;
  /** Why it can't be saved any more once the premium is paid. Without it, it still can. */
  refusalWhenPaid?: string;
}

/**
 * Saves what was entered on the summary itself, in the proposal as it stands now: somebody else may have
 * changed that while the summary stood open. The value is what the record has become.
 */
export function saveEntry<R extends object>(
  record: OpenRecord<R>,
  { enter, save, refusalWhenPaid }: Entry<R>,
): Observable<Outcome<R>> {
  return record.updateFromSaved().pipe(
    switchMap((latest) => {
      if (!latest.ok) return of(latest);
      if (refusalWhenPaid && isPaid(latest.value)) return of(refused(refusalWhenPaid));
      const changed = structuredClone(latest.value);
      enter(changed);
      return save(changed).pipe(map((saved) => (saved.ok ? accepted(changed) : saved)));
    }),
  );
}

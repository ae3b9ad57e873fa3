import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, Outcome } from '../backend/outcome';
import { ProductService } from '../backend/product.service';

/**
 * Prices a record that was changed from the summary, and saves its people and proposer, as the screens in
 * between would have done. `prepare` completes what follows from the choices.
 */
export function saveChange<R, P>(
  backEnd: Pick<ProductService<R, P, unknown, unknown>, 'calculatePremium' | 'saveProposer'>,
  { takePrice }: { takePrice(record: R, premium: P): void },
  changed: R,
  prepare?: (record: R) => unknown,
): Observable<Outcome<R>> {
  const record = structuredClone(changed);
  prepare?.(record);
  return backEnd.calculatePremium(record).pipe(
    switchMap((priced) => {
      if (!priced.ok) return of(priced);
      takePrice(record, priced.value);
      return backEnd.saveProposer(record);
    }),
    map((saved) => (saved.ok ? accepted(record) : saved)),
  );
}

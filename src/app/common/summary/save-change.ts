import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, Outcome } from '../backend/outcome';
import { ProductService } from '../backend/product.service';

/**
 * Prices a record that was changed from the summary, and saves its people and proposer, as the screens in
 * between would have done. `prepare` completes what follows from the choices.
 */
export function priceAndSaveRecord<R, P>(
  backEnd: Pick<ProductService<R, P, unknown, unknown>, 'calculatePremium' | 'saveProposer'>,
  { applyPrice }: { applyPrice(record: R, premium: P): void },
  changedRecord: R,
  prepare?: (record: R) => unknown,
): Observable<Outcome<R>> {
  const record = structuredClone(changedRecord);
  prepare?.(record);
  return backEnd.calculatePremium(record).pipe(
    switchMap((priceOutcome) => {
      if (!priceOutcome.ok) return of(priceOutcome);
      applyPrice(record, priceOutcome.value);
      return backEnd.saveProposer(record);
    }),
    map((saveOutcome) => (saveOutcome.ok ? accepted(record) : saveOutcome)),
  );
}

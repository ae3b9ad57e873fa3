import { map, Observable, of, switchMap } from 'rxjs';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { ProductService } from '../backend/product.service';

/**
 * Requests the price of a changed record, then saves the record. Use this if the user skips the screens that usually do
 * so, for example after a change from the summary.
 */
export function requestPriceAndSaveRecord<R, P>(
  backEnd: Pick<ProductService<R, P, unknown, unknown>, 'calculatePremium' | 'saveProposer'>,
  { applyPrice }: { applyPrice(record: R, premium: P): void },
  changedRecord: R,
  updateDependentFields?: (record: R) => unknown,
): Observable<Outcome<R>> {
  const record = structuredClone(changedRecord);
  updateDependentFields?.(record);
  return backEnd.calculatePremium(record).pipe(
    switchMap((priceOutcome) => {
      if (!priceOutcome.ok) return of(priceOutcome);
      applyPrice(record, priceOutcome.value);
      return backEnd.saveProposer(record);
    }),
    map((saveOutcome) => (saveOutcome.ok ? acceptedOutcome(record) : saveOutcome)),
  );
}

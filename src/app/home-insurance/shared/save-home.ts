/*
 * Runs three requests in sequence on one copy of the record, each only if the one before was
 * accepted. The result is either the saved copy or the first refusal.
 */
import { map, Observable, of, switchMap } from 'rxjs';
import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { applyPrice, HomePremium } from './home-replies';
import { HomePolicyRecord } from './home.model';

interface HomeBackEnd<R> {
  calculatePremium(record: R): Observable<Outcome<HomePremium>>;
  saveBuildingDetails(record: R): Observable<Outcome<unknown>>;
  saveProposer(record: R): Observable<Outcome<unknown>>;
}

/** Saves a changed record with the same requests as the forms of the sale: price, insured home and proposer. */
export function priceAndSaveHomePolicy<R extends HomePolicyRecord>(
  backEnd: HomeBackEnd<R>,
  changedRecord: R,
): Observable<Outcome<R>> {
  // The price is written into this copy, so the caller's record stays unchanged even if a later
  // request is refused.
  const recordToSave = structuredClone(changedRecord);
  return backEnd.calculatePremium(recordToSave).pipe(
    switchMap((priceOutcome): Observable<Outcome<unknown>> => {
      if (!priceOutcome.ok) return of(priceOutcome);
      // Has to happen before the save requests, so that they are passed the record with its new
      // price.
      applyPrice(recordToSave, priceOutcome.value);
      return backEnd.saveBuildingDetails(recordToSave);
    }),
    switchMap((saveOutcome) =>
      saveOutcome.ok ? backEnd.saveProposer(recordToSave) : of(saveOutcome),
    ),
    map((saveOutcome) => (saveOutcome.ok ? acceptedOutcome(recordToSave) : saveOutcome)),
  );
}

import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, Outcome } from '../../common/backend/outcome';
import { HomePremium, takePrice } from './home-replies';
import { HomePolicyRecord } from './home.model';

interface HomeBackEnd<R> {
  calculatePremium(record: R): Observable<Outcome<HomePremium>>;
  saveBuildingDetails(record: R): Observable<Outcome<unknown>>;
  saveProposer(record: R): Observable<Outcome<unknown>>;
}

/** Sends a changed record as the screens between the change and the summary would have done. */
export function saveHome<R extends HomePolicyRecord>(
  backEnd: HomeBackEnd<R>,
  changed: R,
): Observable<Outcome<R>> {
  const record = structuredClone(changed);
  return backEnd.calculatePremium(record).pipe(
    switchMap((priced): Observable<Outcome<unknown>> => {
      if (!priced.ok) return of(priced);
      takePrice(record, priced.value);
      return backEnd.saveBuildingDetails(record);
    }),
    switchMap((saved) => (saved.ok ? backEnd.saveProposer(record) : of(saved))),
    map((saved) => (saved.ok ? accepted(record) : saved)),
  );
}

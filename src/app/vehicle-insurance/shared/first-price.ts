import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, isUnanswered, Outcome } from '../../common/backend/outcome';
import { MotorPrice, MotorRecord } from './motor.model';
import { choosesValue, takePrice, valueProblem } from './motor.rules';

export interface FirstPrice {
  /** What the vehicle is worth by the insurer */
  idv?: number;
  price: MotorPrice;
  /** The back end has the quote with all that was chosen. */
  isSaved: boolean;
}

/**
 * The insurer values the vehicle anew. Another value that was chosen is priced next, as far as the insurer allows
 * it: otherwise the page with the covers asks for a new one.
 */
export function firstPrice(
  record: MotorRecord,
  ask: (record: MotorRecord) => Observable<Outcome<MotorPrice>>,
): Observable<Outcome<FirstPrice>> {
  const { proposerDetails, vehicleDetails: vehicle } = record;
  const isChosen = choosesValue(record) && !!vehicle.modifiedIdv;
  const unvalued = {
    ...record,
    // Under its number, the quote would be saved without the chosen value.
    ...(isChosen && { quoteId: '', proposerDetails: { dateOfBirth: proposerDetails.dateOfBirth } }),
    price: { POLICY_TERM: record.price.POLICY_TERM },
    vehicleDetails: { ...vehicle, idv: undefined, modifiedIdv: undefined },
  };
  return ask(unvalued).pipe(
    switchMap((first): Observable<Outcome<FirstPrice>> => {
      if (!first.ok) return of(first);
      const price = { ...unvalued.price, ...first.value };
      const idv = price.IDV;
      const valued = { ...record, price, vehicleDetails: { ...vehicle, idv } };
      if (!isChosen) return of(accepted({ idv, price, isSaved: true }));
      if (valueProblem(valued)) return of(accepted({ idv, price, isSaved: false }));
      return ask(valued).pipe(
        map((chosen) => {
          if (!chosen.ok && isUnanswered(chosen)) return chosen;
          // A refusal is told again on the next page, where the value can be changed.
          if (chosen.ok) takePrice(valued, chosen.value);
          return accepted({ idv, price: valued.price, isSaved: chosen.ok });
        }),
      );
    }),
  );
}

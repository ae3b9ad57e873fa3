import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, isUnanswered, Outcome } from '../../common/backend/outcome';
import { OpenRecord } from '../../common/record/open-record';
import { MotorPrice, MotorRecord } from './motor.model';
import { choosesValue, discountInPercent, takePrice, valueProblem } from './motor.rules';

export interface FirstPrice {
  /** What the vehicle is worth by the insurer */
  idv?: number;
  price: MotorPrice;
  /** The back end has the quote with all that was chosen. */
  isSaved: boolean;
  /** The value that was chosen elsewhere is refused, and nobody could change it here. */
  dropsValue?: boolean;
}

/**
 * The proposal was complete once, so the customer may have agreed to it. Its prices are only asked for then: the forms
 * that follow save what was changed, and lead to another consent.
 */
export function mayBeAgreed({ proposerDetails, quoteId }: MotorRecord): boolean {
  return !!quoteId && !!proposerDetails.permanentAddress1;
}

/** Under its number, a price would save the quote. Nobody's name has to stand in a second one. */
export function onlyAsked({
  proposerDetails: { dateOfBirth },
  ...record
}: MotorRecord): MotorRecord {
  return { ...record, quoteId: '', proposerDetails: { dateOfBirth } };
}

/** Whoever has entered nothing loses nothing by leaving, though the price was only asked for. */
export function noteMereLook(open: OpenRecord<MotorRecord>, hasEntries: boolean): void {
  if (!hasEntries && mayBeAgreed(open.value())) open.note({ isUnsaved: false });
}

function unvalued(record: MotorRecord): MotorRecord {
  return {
    ...record,
    price: { POLICY_TERM: record.price.POLICY_TERM },
    vehicleDetails: { ...record.vehicleDetails, idv: undefined, modifiedIdv: undefined },
  };
}

/**
 * The insurer values the vehicle anew. Another value that was chosen is priced next, as far as the insurer allows
 * it: otherwise the page with the covers asks for a new one.
 */
export function firstPrice(
  quote: MotorRecord,
  ask: (record: MotorRecord) => Observable<Outcome<MotorPrice>>,
): Observable<Outcome<FirstPrice>> {
  const isKept = mayBeAgreed(quote);
  const record = isKept ? onlyAsked(quote) : quote;
  const { vehicleDetails: vehicle } = record;
  const isChosen = vehicle.typeOfCover !== 'LiabilityOnly' && !!vehicle.modifiedIdv;
  const asked = unvalued(isChosen ? onlyAsked(record) : record);
  return ask(asked).pipe(
    switchMap((first): Observable<Outcome<FirstPrice>> => {
      if (!first.ok) return of(first);
      const price = { ...asked.price, ...first.value };
      const idv = price.IDV;
      const valued = { ...record, price, vehicleDetails: { ...vehicle, idv } };
      if (!isChosen) return of(accepted({ idv, price, isSaved: !isKept }));
      if (valueProblem(valued)) return of(accepted({ idv, price, isSaved: false }));
      return ask(valued).pipe(
        map((chosen) => {
          if (!chosen.ok && isUnanswered(chosen)) return chosen;
          // A refusal is told again on the next page, where the value can be changed.
          if (chosen.ok) takePrice(valued, chosen.value);
          const dropsValue = !chosen.ok && !choosesValue(record);
          return accepted({
            idv,
            price: valued.price,
            isSaved: chosen.ok && !isKept,
            dropsValue,
          });
        }),
      );
    }),
  );
}

/**
 * What a saved quote may leave out: what the vehicle is worth, within which bounds that can be changed, and what the
 * insurer takes off by itself. Each time, the insurer gives out a number for a quote that nobody wants.
 */
export function ownTerms(
  record: MotorRecord,
  ask: (record: MotorRecord) => Observable<Outcome<MotorPrice>>,
): Observable<Outcome<MotorPrice>> {
  return ask(unvalued(onlyAsked(record)));
}

/** What the insurer takes off is asked for only once somebody types another discount. */
export function knowsTerms(record: MotorRecord): boolean {
  const { finalDiscount, price, vehicleDetails: vehicle } = record;
  if (vehicle.typeOfCover === 'LiabilityOnly') return true;
  if (!finalDiscount && (vehicle.loading || vehicle.addlDiscount)) return false;
  return !!vehicle.idv && (!choosesValue(record) || !!(price.MINIMUM_IDV && price.MAXIMUM_IDV));
}

/** The quote keeps its price, and what it tells itself. */
export function takeTerms(record: MotorRecord, found: MotorPrice): void {
  const { FINAL_DISCOUNT, IDV, MAXIMUM_IDV, MINIMUM_IDV, TECHNICAL_DISCOUNT = 0 } = found;
  const terms = { FINAL_DISCOUNT, IDV, MAXIMUM_IDV, MINIMUM_IDV, TECHNICAL_DISCOUNT };
  record.price = { ...terms, ...record.price };
  record.vehicleDetails.idv ??= IDV;
  const { addlDiscount, loading } = record.vehicleDetails;
  if (!record.finalDiscount && FINAL_DISCOUNT !== undefined && (loading || addlDiscount)) {
    record.finalDiscount = discountInPercent(FINAL_DISCOUNT);
  }
}

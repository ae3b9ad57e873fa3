import { map, Observable, of, switchMap } from 'rxjs';
import { accepted, isUnclear, Outcome } from '../../common/backend/outcome';
import { OpenRecord } from '../../common/record/open-record';
import { MotorPrice, MotorRecord } from './motor.model';
import {
  applyPrice,
  canChooseInsuredValue,
  formatDiscountPercent,
  insuredValueProblem,
} from './motor.rules';

export interface FirstPrice {
  /** What the vehicle is worth by the insurer */
  idv?: number;
  price: MotorPrice;
  /** The back end has the quote with all that was chosen. */
  isSaved: boolean;
  /** The value that was chosen elsewhere is refused, and nobody could change it here. */
  isChosenValueRefused?: boolean;
}

/**
 * The proposal was complete once, so the customer may have agreed to it. Its prices are only asked for then: the forms
 * that follow save what was changed, and lead to another consent.
 */
export function wasProposalCompleted({ proposerDetails, quoteId }: MotorRecord): boolean {
  return !!quoteId && !!proposerDetails.permanentAddress1;
}

/** Under its number, a price would save the quote. Nobody's name has to stand in a second one. */
export function withoutQuoteIdAndNames({
  proposerDetails: { dateOfBirth },
  ...record
}: MotorRecord): MotorRecord {
  return { ...record, quoteId: '', proposerDetails: { dateOfBirth } };
}

/** Whoever has entered nothing loses nothing by leaving, though the price was only asked for. */
export function clearUnsavedNote(openRecord: OpenRecord<MotorRecord>, hasChanges: boolean): void {
  if (!hasChanges && wasProposalCompleted(openRecord.value()))
    openRecord.updateNotes({ isUnsaved: false });
}

function withoutInsuredValue(record: MotorRecord): MotorRecord {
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
export function calculateFirstPrice(
  originalRecord: MotorRecord,
  requestPrice: (record: MotorRecord) => Observable<Outcome<MotorPrice>>,
): Observable<Outcome<FirstPrice>> {
  const isInquiryOnly = wasProposalCompleted(originalRecord);
  const record = isInquiryOnly ? withoutQuoteIdAndNames(originalRecord) : originalRecord;
  const { vehicleDetails: vehicle } = record;
  const hasChosenValue = vehicle.typeOfCover !== 'LiabilityOnly' && !!vehicle.modifiedIdv;
  const request = withoutInsuredValue(hasChosenValue ? withoutQuoteIdAndNames(record) : record);
  return requestPrice(request).pipe(
    switchMap((firstOutcome): Observable<Outcome<FirstPrice>> => {
      if (!firstOutcome.ok) return of(firstOutcome);
      const price = { ...request.price, ...firstOutcome.value };
      const idv = price.IDV;
      const recordWithValue = { ...record, price, vehicleDetails: { ...vehicle, idv } };
      if (!hasChosenValue) return of(accepted({ idv, price, isSaved: !isInquiryOnly }));
      if (insuredValueProblem(recordWithValue)) return of(accepted({ idv, price, isSaved: false }));
      return requestPrice(recordWithValue).pipe(
        map((chosenOutcome) => {
          if (!chosenOutcome.ok && isUnclear(chosenOutcome)) return chosenOutcome;
          // A refusal is told again on the next page, where the value can be changed.
          if (chosenOutcome.ok) applyPrice(recordWithValue, chosenOutcome.value);
          const isChosenValueRefused = !chosenOutcome.ok && !canChooseInsuredValue(record);
          return accepted<FirstPrice>({
            idv,
            price: recordWithValue.price,
            isSaved: chosenOutcome.ok && !isInquiryOnly,
            isChosenValueRefused,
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
export function loadValuation(
  record: MotorRecord,
  requestPrice: (record: MotorRecord) => Observable<Outcome<MotorPrice>>,
): Observable<Outcome<MotorPrice>> {
  return requestPrice(withoutInsuredValue(withoutQuoteIdAndNames(record)));
}

/** What the insurer takes off is asked for only once somebody types another discount. */
export function hasValuation(record: MotorRecord): boolean {
  const { finalDiscount, price, vehicleDetails: vehicle } = record;
  if (vehicle.typeOfCover === 'LiabilityOnly') return true;
  if (!finalDiscount && (vehicle.loading || vehicle.addlDiscount)) return false;
  return (
    !!vehicle.idv && (!canChooseInsuredValue(record) || !!(price.MINIMUM_IDV && price.MAXIMUM_IDV))
  );
}

/** The quote keeps its price, and what it tells itself. */
export function applyValuation(record: MotorRecord, price: MotorPrice): void {
  const { FINAL_DISCOUNT, IDV, MAXIMUM_IDV, MINIMUM_IDV, TECHNICAL_DISCOUNT = 0 } = price;
  const valuation = { FINAL_DISCOUNT, IDV, MAXIMUM_IDV, MINIMUM_IDV, TECHNICAL_DISCOUNT };
  record.price = { ...valuation, ...record.price };
  record.vehicleDetails.idv ??= IDV;
  const { addlDiscount, loading } = record.vehicleDetails;
  if (!record.finalDiscount && FINAL_DISCOUNT !== undefined && (loading || addlDiscount)) {
    record.finalDiscount = formatDiscountPercent(FINAL_DISCOUNT);
  }
}

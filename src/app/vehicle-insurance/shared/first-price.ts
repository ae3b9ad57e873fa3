import { map, Observable, of, switchMap } from 'rxjs';
import { acceptedOutcome, isUnclearOutcome, Outcome } from '../../common/backend/outcome';
import { CurrentSale } from '../../common/record/current-sale';
import { MotorPrice, MotorRecord } from './motor.model';
import {
  applyPrice,
  canChooseInsuredValue,
  findInsuredValueProblem,
  formatDiscountPercent,
} from './motor.rules';

export interface PriceAndInsuredValue {
  /** The insurer's own value of the vehicle. */
  idv?: number;
  price: MotorPrice;
  /**
   * Whether the back end has saved the quote with this price. False if the price was only looked up, or if the chosen
   * insured value isn't allowed.
   */
  isQuoteSaved: boolean;
  /** Whether the insurer has refused the chosen insured value, and the user can't choose another one in this app. */
  isChosenValueRefused?: boolean;
}

/**
 * Whether the saved proposal was complete. The customer may then have agreed to it already, so a price request must not
 * change it.
 */
export function wasProposalCompleted({ proposerDetails, quoteId }: MotorRecord): boolean {
  return !!quoteId && !!proposerDetails.permanentAddress1;
}

/**
 * Returns the record for a price request that must not change the saved quote. Without a quote ID, the back end creates
 * a separate quote, which needs only the proposer's date of birth.
 */
export function toPriceLookupRecord({
  proposerDetails: { dateOfBirth },
  ...record
}: MotorRecord): MotorRecord {
  return { ...record, quoteId: '', proposerDetails: { dateOfBirth } };
}

/** Marks the record as saved if the user has only looked up the price of a completed proposal. */
export function markUnchangedProposalAsSaved(
  currentSale: CurrentSale<MotorRecord>,
  hasChanges: boolean,
): void {
  if (!hasChanges && wasProposalCompleted(currentSale.value()))
    currentSale.updateLocalState({ isUnsaved: false });
}

function withoutInsuredValueAndPrice(record: MotorRecord): MotorRecord {
  return {
    ...record,
    price: { POLICY_TERM: record.price.POLICY_TERM },
    vehicleDetails: { ...record.vehicleDetails, idv: undefined, modifiedIdv: undefined },
  };
}

/**
 * Requests the price with the insurer's own value of the vehicle. If the user has chosen another value that is still
 * allowed, also requests the price for that value.
 */
export function requestPriceAndInsuredValue(
  originalRecord: MotorRecord,
  requestPrice: (record: MotorRecord) => Observable<Outcome<MotorPrice>>,
): Observable<Outcome<PriceAndInsuredValue>> {
  const isLookupOnly = wasProposalCompleted(originalRecord);
  const record = isLookupOnly ? toPriceLookupRecord(originalRecord) : originalRecord;
  const { vehicleDetails: vehicle } = record;
  const hasChosenValue = vehicle.typeOfCover !== 'LiabilityOnly' && !!vehicle.modifiedIdv;
  const firstRequestRecord = withoutInsuredValueAndPrice(
    hasChosenValue ? toPriceLookupRecord(record) : record,
  );
  return requestPrice(firstRequestRecord).pipe(
    switchMap((firstOutcome): Observable<Outcome<PriceAndInsuredValue>> => {
      if (!firstOutcome.ok) return of(firstOutcome);
      const price = { ...firstRequestRecord.price, ...firstOutcome.value };
      const idv = price.IDV;
      const recordWithValue = { ...record, price, vehicleDetails: { ...vehicle, idv } };
      if (!hasChosenValue) return of(acceptedOutcome({ idv, price, isQuoteSaved: !isLookupOnly }));
      if (findInsuredValueProblem(recordWithValue))
        return of(acceptedOutcome({ idv, price, isQuoteSaved: false }));
      return requestPrice(recordWithValue).pipe(
        map((chosenValueOutcome) => {
          if (!chosenValueOutcome.ok && isUnclearOutcome(chosenValueOutcome))
            return chosenValueOutcome;
          // If the insurer refuses the chosen value, the sale continues with the insurer's own value.
          if (chosenValueOutcome.ok) applyPrice(recordWithValue, chosenValueOutcome.value);
          const isChosenValueRefused = !chosenValueOutcome.ok && !canChooseInsuredValue(record);
          return acceptedOutcome<PriceAndInsuredValue>({
            idv,
            price: recordWithValue.price,
            isQuoteSaved: chosenValueOutcome.ok && !isLookupOnly,
            isChosenValueRefused,
          });
        }),
      );
    }),
  );
}

/**
 * Loads the insured value, its limits and the insurer's own discount. Call this only if they are missing, because each
 * request creates another quote at the insurer.
 */
export function loadValuation(
  record: MotorRecord,
  requestPrice: (record: MotorRecord) => Observable<Outcome<MotorPrice>>,
): Observable<Outcome<MotorPrice>> {
  return requestPrice(withoutInsuredValueAndPrice(toPriceLookupRecord(record)));
}

/**
 * Whether the record has the values that the price screen needs: the insured value, its limits if the user can change
 * it, and the discount in percent if there is a discount.
 */
export function hasRequiredValuation(record: MotorRecord): boolean {
  const { finalDiscount, price, vehicleDetails: vehicle } = record;
  if (vehicle.typeOfCover === 'LiabilityOnly') return true;
  if (!finalDiscount && (vehicle.loading || vehicle.addlDiscount)) return false;
  return (
    !!vehicle.idv && (!canChooseInsuredValue(record) || !!(price.MINIMUM_IDV && price.MAXIMUM_IDV))
  );
}

/** Adds the insured value, its limits and the discount if they are missing. The quote keeps its price. */
export function applyMissingValueAndDiscount(record: MotorRecord, price: MotorPrice): void {
  const { FINAL_DISCOUNT, IDV, MAXIMUM_IDV, MINIMUM_IDV, TECHNICAL_DISCOUNT = 0 } = price;
  const valuation = { FINAL_DISCOUNT, IDV, MAXIMUM_IDV, MINIMUM_IDV, TECHNICAL_DISCOUNT };
  record.price = { ...valuation, ...record.price };
  record.vehicleDetails.idv ??= IDV;
  const { addlDiscount, loading } = record.vehicleDetails;
  if (!record.finalDiscount && FINAL_DISCOUNT !== undefined && (loading || addlDiscount)) {
    record.finalDiscount = formatDiscountPercent(FINAL_DISCOUNT);
  }
}

import { map, Observable, of, switchMap } from 'rxjs';
import { acceptedOutcome, isUnclearOutcome, Outcome } from '../../common/backend/outcome';
import { OpenRecord } from '../../common/record/open-record';
import { MotorPrice, MotorRecord } from './motor.model';
import {
  applyPrice,
  canChooseInsuredValue,
  formatDiscountPercent,
  insuredValueProblem,
} from './motor.rules';

export interface FirstPrice {
  /** The insurer's value of the vehicle. */
  idv?: number;
  price: MotorPrice;
  /** Whether the back end has saved the quote with everything that was chosen. */
  isSaved: boolean;
  /** Set if the insurer refuses a value from another channel that can't be changed here. */
  isChosenValueRefused?: boolean;
}

/**
 * Whether the saved proposal is complete, so that the customer may have agreed to it. Price requests don't change such
 * a proposal. Changes are saved by the later forms, and need a new consent.
 */
export function wasProposalCompleted({ proposerDetails, quoteId }: MotorRecord): boolean {
  return !!quoteId && !!proposerDetails.permanentAddress1;
}

/**
 * Returns the record for a price request that must not change the saved quote. Without a quote ID, the back end creates
 * another quote, which needs no names.
 */
export function withoutQuoteIdAndProposer({
  proposerDetails: { dateOfBirth },
  ...record
}: MotorRecord): MotorRecord {
  return { ...record, quoteId: '', proposerDetails: { dateOfBirth } };
}

/** Clears the note about unsaved changes if the user has only looked up the price of a completed proposal. */
export function clearUnsavedNoteIfUnchanged(
  openRecord: OpenRecord<MotorRecord>,
  hasChanges: boolean,
): void {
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
 * Requests the insurer's valuation first, then the price for a chosen value that is still allowed. If that value
 * isn't allowed, the page with the covers asks for a new one.
 */
export function calculateFirstPrice(
  originalRecord: MotorRecord,
  requestPrice: (record: MotorRecord) => Observable<Outcome<MotorPrice>>,
): Observable<Outcome<FirstPrice>> {
  const isInquiryOnly = wasProposalCompleted(originalRecord);
  const record = isInquiryOnly ? withoutQuoteIdAndProposer(originalRecord) : originalRecord;
  const { vehicleDetails: vehicle } = record;
  const hasChosenValue = vehicle.typeOfCover !== 'LiabilityOnly' && !!vehicle.modifiedIdv;
  const request = withoutInsuredValue(hasChosenValue ? withoutQuoteIdAndProposer(record) : record);
  return requestPrice(request).pipe(
    switchMap((firstOutcome): Observable<Outcome<FirstPrice>> => {
      if (!firstOutcome.ok) return of(firstOutcome);
      const price = { ...request.price, ...firstOutcome.value };
      const idv = price.IDV;
      const recordWithValue = { ...record, price, vehicleDetails: { ...vehicle, idv } };
      if (!hasChosenValue) return of(acceptedOutcome({ idv, price, isSaved: !isInquiryOnly }));
      if (insuredValueProblem(recordWithValue))
        return of(acceptedOutcome({ idv, price, isSaved: false }));
      return requestPrice(recordWithValue).pipe(
        map((chosenOutcome) => {
          if (!chosenOutcome.ok && isUnclearOutcome(chosenOutcome)) return chosenOutcome;
          // The sale continues after a refusal, because the value can be changed on the next page.
          if (chosenOutcome.ok) applyPrice(recordWithValue, chosenOutcome.value);
          const isChosenValueRefused = !chosenOutcome.ok && !canChooseInsuredValue(record);
          return acceptedOutcome<FirstPrice>({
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
 * Loads what a saved quote may omit: the vehicle's value, its limits, and the insurer's own discount. Call this only
 * if needed, because each request creates another quote at the insurer.
 */
export function loadValuation(
  record: MotorRecord,
  requestPrice: (record: MotorRecord) => Observable<Outcome<MotorPrice>>,
): Observable<Outcome<MotorPrice>> {
  return requestPrice(withoutInsuredValue(withoutQuoteIdAndProposer(record)));
}

/**
 * Whether the record has the insured value and its limits, as far as the price screen needs them. The insurer's own
 * discount may be missing, because it is loaded when the user enters another discount.
 */
export function hasValuation(record: MotorRecord): boolean {
  const { finalDiscount, price, vehicleDetails: vehicle } = record;
  if (vehicle.typeOfCover === 'LiabilityOnly') return true;
  if (!finalDiscount && (vehicle.loading || vehicle.addlDiscount)) return false;
  return (
    !!vehicle.idv && (!canChooseInsuredValue(record) || !!(price.MINIMUM_IDV && price.MAXIMUM_IDV))
  );
}

/** Fills in missing values only. The quote keeps its own price. */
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

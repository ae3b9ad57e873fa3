/*
 * Turns the price details of a motor record into text for form fields and writes the edited
 * entries back. `applyPriceEntries` changes the record in place, and `getInsuredValue` supplies
 * the value for both the form and the summary text.
 */
import { assignKnownFields } from '../../common/assign-to';
import { formatRupees } from '../../common/fields/money';
import { describePriceTerm } from '../../common/product/describe';
import { Accessory, MotorRecord } from './motor.model';
import {
  canChooseInsuredValue,
  getDiscountFieldsToSend,
  getPolicyTermInYears,
} from './motor.rules';

/** Returns what the insurer pays after a theft or total loss, or 0 for liability cover. */
export function getInsuredValue(record: MotorRecord): number {
  const { price, vehicleDetails: vehicle } = record;
  // The chosen value wins over the priced one, and that over the vehicle's own. `||` also skips 0:
  // with 0, 74000 and 70000 the result is 74000.
  const value = vehicle.modifiedIdv || price.IDV || vehicle.idv || 0;
  return vehicle.typeOfCover === 'LiabilityOnly' ? 0 : value;
}

/** "1 year, taxes included, value ₹74,000" */
export function formatTermAndInsuredValue(record: MotorRecord): string {
  // An insured value of 0 is filtered out, so liability cover shows the term alone.
  const insuredValue = getInsuredValue(record);
  return [
    describePriceTerm(getPolicyTermInYears(record)),
    insuredValue && `value\u00a0${formatRupees(insuredValue)}`,
  ]
    .filter(Boolean)
    .join(', ');
}

export interface PriceEntries {
  value: string;
  discount: string;
  deductible: string;
  limit: string;
  electrical: Accessory[];
  others: Accessory[];
}

export function toPriceEntries(record: MotorRecord): PriceEntries {
  const { finalDiscount, vehicleDetails } = record;
  const { electricalAccessories, nonElectricalAccesories } = vehicleDetails;
  return {
    value: String(getInsuredValue(record) || ''),
    discount: finalDiscount,
    deductible: String(vehicleDetails.voluntaryDeductible ?? 0),
    limit: vehicleDetails.tppdLimit ?? '',
    electrical: electricalAccessories?.electronicAccessoriesDetails ?? [],
    others: nonElectricalAccesories?.nonelectronicAccessoriesDetails ?? [],
  };
}

export function applyPriceEntries(record: MotorRecord, entries: PriceEntries): void {
  const { price, vehicleDetails: vehicle } = record;
  // Empty or non-numeric text gives 0 or NaN, so the vehicle's own value applies.
  if (canChooseInsuredValue(record)) vehicle.modifiedIdv = Number(entries.value) || vehicle.idv;
  vehicle.voluntaryDeductible = Number(entries.deductible);
  vehicle.tppdLimit = entries.limit;
  // An unchanged discount keeps its saved fields. A cleared one makes both undefined, whereas "0"
  // is still calculated. Compare before `finalDiscount` is overwritten.
  if (entries.discount !== record.finalDiscount) {
    const percent = Number(entries.discount);
    const discount = getDiscountFieldsToSend(percent, price.TECHNICAL_DISCOUNT ?? 0);
    const { loading, addlDiscount } = entries.discount ? discount : {};
    assignKnownFields(vehicle, { loading, addlDiscount });
    record.finalDiscount = entries.discount;
  }
  vehicle.electricalAccessories = entries.electrical.length
    ? { electronicAccessoriesDetails: entries.electrical }
    : undefined;
  vehicle.nonElectricalAccesories = entries.others.length
    ? { nonelectronicAccessoriesDetails: entries.others }
    : undefined;
}

import { assignTo } from '../../common/assign-to';
import { rupees } from '../../common/fields/money';
import { termInWords } from '../../common/record/describe';
import { Accessory, MotorRecord } from './motor.model';
import { choosesValue, discountToSend, termOf } from './motor.rules';

/** What is paid after a theft or total loss; 0 where only liability is insured. */
export function valueOf(record: MotorRecord): number {
  const { price, vehicleDetails: vehicle } = record;
  const value = vehicle.modifiedIdv || price.IDV || vehicle.idv || 0;
  return vehicle.typeOfCover === 'LiabilityOnly' ? 0 : value;
}

/** Stands beside the price, if need be in two lines: "1 year, taxes included, value ₹74,000" */
export function pricedFor(record: MotorRecord): string {
  const value = valueOf(record);
  return [termInWords(termOf(record)), value && `value\u00a0${rupees(value)}`]
    .filter(Boolean)
    .join(', ');
}

/** What is typed with the price in view. */
export interface PriceEntries {
  value: string;
  discount: string;
  deductible: string;
  limit: string;
  electrical: Accessory[];
  others: Accessory[];
}

export function priceEntries(record: MotorRecord): PriceEntries {
  const { finalDiscount, vehicleDetails } = record;
  const { electricalAccessories, nonElectricalAccesories } = vehicleDetails;
  return {
    value: String(valueOf(record) || ''),
    discount: finalDiscount,
    deductible: String(vehicleDetails.voluntaryDeductible ?? 0),
    limit: vehicleDetails.tppdLimit ?? '',
    electrical: electricalAccessories?.electronicAccessoriesDetails ?? [],
    others: nonElectricalAccesories?.nonelectronicAccessoriesDetails ?? [],
  };
}

export function enterPrice(record: MotorRecord, typed: PriceEntries): void {
  const { price, vehicleDetails: vehicle } = record;
  if (choosesValue(record)) vehicle.modifiedIdv = Number(typed.value) || vehicle.idv;
  vehicle.voluntaryDeductible = Number(typed.deductible);
  vehicle.tppdLimit = typed.limit;
  if (typed.discount !== record.finalDiscount) {
    const percent = Number(typed.discount);
    const sent = discountToSend(percent, price.TECHNICAL_DISCOUNT ?? 0);
    const { loading, addlDiscount } = typed.discount ? sent : {};
    assignTo(vehicle, { loading, addlDiscount });
    record.finalDiscount = typed.discount;
  }
  vehicle.electricalAccessories = typed.electrical.length
    ? { electronicAccessoriesDetails: typed.electrical }
    : undefined;
  vehicle.nonElectricalAccesories = typed.others.length
    ? { nonelectronicAccessoriesDetails: typed.others }
    : undefined;
}

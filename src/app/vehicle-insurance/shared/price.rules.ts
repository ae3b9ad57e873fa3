import { Accessory, MotorRecord } from './motor.model';
import { choosesValue, discountToSend } from './motor.rules';

/** What is typed with the price in view. */
export interface PriceEntries {
  value: string;
  discount: string;
  deductible: string;
  limit: string;
  electrical: Accessory[];
  others: Accessory[];
}

export function priceEntries({ finalDiscount, price, vehicleDetails }: MotorRecord): PriceEntries {
  const { electricalAccessories, idv, modifiedIdv, nonElectricalAccesories } = vehicleDetails;
  return {
    value: String(modifiedIdv || price.IDV || idv || ''),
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
    Object.assign(vehicle, { loading, addlDiscount });
    record.finalDiscount = typed.discount;
  }
  vehicle.electricalAccessories = typed.electrical.length
    ? { electronicAccessoriesDetails: typed.electrical }
    : undefined;
  vehicle.nonElectricalAccesories = typed.others.length
    ? { nonelectronicAccessoriesDetails: typed.others }
    : undefined;
}

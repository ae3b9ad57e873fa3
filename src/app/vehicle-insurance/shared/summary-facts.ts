import { formatRupees } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { createTermFact, joinTexts } from '../../common/summary/facts';
import { MotorProduct } from './motor-edition';
import { MotorRecord, Vehicle } from './motor.model';
import { getAllAccessories, getPolicyPeriod } from './motor.rules';
import { getInsuredValue } from './price.rules';
import { coverTypeText } from './quote.rules';

type ProductWithLiabilityUse = Pick<MotorProduct, 'liabilityUse'>;

/**
 * Returns the use that the user has chosen for the vehicle, or '' if it wasn't a choice. In older quotes for cars with
 * liability cover, "Official" was the app's default.
 */
function getChosenVehicleUse(
  { typeOfCover, typeOfUsage = '' }: Vehicle,
  { liabilityUse }: ProductWithLiabilityUse,
): string {
  const isFixed = typeOfCover === 'LiabilityOnly' && (liabilityUse || typeOfUsage === 'Official');
  return isFixed ? '' : typeOfUsage;
}

/** Returns the vehicle's use for the summary, or `defaultUse` if the user hasn't chosen one. */
export function vehicleUseFact(
  vehicle: Vehicle,
  product: ProductWithLiabilityUse,
  defaultUse = '',
): Fact {
  return ['Use', getChosenVehicleUse(vehicle, product) || defaultUse, 'detail'];
}

export function vehicleFacts(
  { isNewUser, vehicleDetails: vehicle }: MotorRecord,
  product: ProductWithLiabilityUse,
): Fact[] {
  return [
    ['Model', joinTexts([vehicle.vehicleManufacturerName, vehicle.modelName], ' ')],
    ['Number', isNewUser === 'Yes' ? 'New vehicle' : (vehicle.registrationNumber ?? '')],
    vehicleUseFact(vehicle, product),
  ];
}

export function coverFacts(record: MotorRecord): Fact[] {
  const value = getInsuredValue(record);
  return [
    ['Cover', coverTypeText(record.vehicleDetails.typeOfCover)],
    createTermFact(...getPolicyPeriod(record)),
    ['Value', value ? formatRupees(value) : ''],
  ];
}

export function accessoriesText(vehicle: Vehicle): string {
  return getAllAccessories(vehicle)
    .filter((accessory) => accessory.NameOfElectronicAccessories)
    .map(
      (accessory) =>
        `${accessory.NameOfElectronicAccessories} for ${formatRupees(accessory.Value)}`,
    )
    .join(', ');
}

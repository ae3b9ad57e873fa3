/*
 * Produces the facts about the vehicle, its cover and its accessories for the summary. Each
 * function reads the record without changing it and gives '' where there is nothing to tell.
 */
import { formatRupees } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { createPolicyPeriodFact, joinTexts } from '../../common/summary/facts';
import { MotorProduct } from './motor-edition';
import { MotorRecord, Vehicle } from './motor.model';
import { getAllAccessories, getPolicyPeriod } from './motor.rules';
import { getInsuredValue } from './price.rules';
import { getCoverTypeName } from './quote.rules';

type ProductWithLiabilityUse = Pick<MotorProduct, 'liabilityUse'>;

/**
 * Returns the use that the user has chosen for the vehicle, or '' if the app has set it. In older quotes for cars with
 * liability cover, "Official" was the app's default.
 */
function getChosenVehicleUse(
  { typeOfCover, typeOfUsage = '' }: Vehicle,
  { liabilityUse }: ProductWithLiabilityUse,
): string {
  // Both conditions need liability-only cover. "Official" under another cover is therefore
  // returned as the user's choice, while under liability-only cover it gives ''.
  const isUseFixed =
    typeOfCover === 'LiabilityOnly' && (liabilityUse || typeOfUsage === 'Official');
  return isUseFixed ? '' : typeOfUsage;
}

export function getVehicleUseFact(
  vehicle: Vehicle,
  product: ProductWithLiabilityUse,
  defaultUse = '',
): Fact {
  // The default replaces an empty result, whether the use is missing or was set by the app.
  return ['Use', getChosenVehicleUse(vehicle, product) || defaultUse, 'detail'];
}

export function getVehicleFacts(
  { isNewUser, vehicleDetails: vehicle }: MotorRecord,
  product: ProductWithLiabilityUse,
): Fact[] {
  // A new vehicle reads "New vehicle" even if the record holds a registration number.
  return [
    ['Model', joinTexts([vehicle.vehicleManufacturerName, vehicle.modelName], ' ')],
    ['Number', isNewUser === 'Yes' ? 'New vehicle' : (vehicle.registrationNumber ?? '')],
    getVehicleUseFact(vehicle, product),
  ];
}

export function getMotorCoverFacts(record: MotorRecord): Fact[] {
  const insuredValue = getInsuredValue(record);
  // The period supplies the arguments of a single fact. A missing or zero insured value gives ''
  // instead of an amount of zero.
  return [
    ['Cover', getCoverTypeName(record.vehicleDetails.typeOfCover)],
    createPolicyPeriodFact(...getPolicyPeriod(record)),
    ['Value', insuredValue ? formatRupees(insuredValue) : ''],
  ];
}

export function formatAccessories(vehicle: Vehicle): string {
  // Entries without a name are dropped before formatting, so they can't produce "undefined for …".
  // No named accessory gives ''.
  return getAllAccessories(vehicle)
    .filter((accessory) => accessory.NameOfElectronicAccessories)
    .map(
      (accessory) =>
        `${accessory.NameOfElectronicAccessories} for ${formatRupees(accessory.Value)}`,
    )
    .join(', ');
}

import { rupees } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { joined, termFact } from '../../common/summary/facts';
import { MotorProduct } from './motor-edition';
import { MotorRecord, Vehicle } from './motor.model';
import { accessoriesOf, periodOf } from './motor.rules';
import { valueOf } from './price.rules';
import { nameOfCover } from './quote.rules';

export function vehicleFacts(
  { isNewUser, vehicleDetails: vehicle }: MotorRecord,
  { liabilityUse }: Pick<MotorProduct, 'liabilityUse'>,
): Fact[] {
  const isUseChosen = !liabilityUse || vehicle.typeOfCover !== 'LiabilityOnly';
  return [
    ['Model', joined([vehicle.vehicleManufacturerName, vehicle.modelName], ' ')],
    ['Number', isNewUser === 'Yes' ? 'New vehicle' : (vehicle.registrationNumber ?? '')],
    ['Use', (isUseChosen && vehicle.typeOfUsage) || ''],
  ];
}

/** The kind of cover, when it holds, and what the vehicle is insured for. */
export function coverFacts(record: MotorRecord): Fact[] {
  const value = valueOf(record);
  return [
    ['Cover', nameOfCover(record.vehicleDetails.typeOfCover)],
    termFact(...periodOf(record)),
    ['Value', value ? rupees(value) : ''],
  ];
}

export function accessoriesInWords(vehicle: Vehicle): string {
  return accessoriesOf(vehicle)
    .filter((one) => one.NameOfElectronicAccessories)
    .map((one) => `${one.NameOfElectronicAccessories} for ${rupees(one.Value)}`)
    .join(', ');
}

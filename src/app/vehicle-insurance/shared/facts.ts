import { rupees } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { joined, termFact } from '../../common/summary/facts';
import { MotorProduct } from './motor-edition';
import { MotorRecord, Vehicle } from './motor.model';
import { accessoriesOf, periodOf } from './motor.rules';
import { valueOf } from './price.rules';
import { nameOfCover } from './quote.rules';

type Uses = Pick<MotorProduct, 'liabilityUse'>;

/** The use of the vehicle, unless nobody has chosen it: cars with liability alone were "Official" once, too. */
function chosenUse({ typeOfCover, typeOfUsage = '' }: Vehicle, { liabilityUse }: Uses): string {
  const isFixed = typeOfCover === 'LiabilityOnly' && (liabilityUse || typeOfUsage === 'Official');
  return isFixed ? '' : typeOfUsage;
}

/** Not every saved quote tells it. `usual`: what the first form fills in then. */
export function useFact(vehicle: Vehicle, uses: Uses, usual = ''): Fact {
  return ['Use', chosenUse(vehicle, uses) || usual, 'detail'];
}

export function vehicleFacts(
  { isNewUser, vehicleDetails: vehicle }: MotorRecord,
  uses: Uses,
): Fact[] {
  return [
    ['Model', joined([vehicle.vehicleManufacturerName, vehicle.modelName], ' ')],
    ['Number', isNewUser === 'Yes' ? 'New vehicle' : (vehicle.registrationNumber ?? '')],
    useFact(vehicle, uses),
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

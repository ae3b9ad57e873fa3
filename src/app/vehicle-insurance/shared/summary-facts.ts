import { rupees } from '../../common/fields/money';
import { Fact } from '../../common/look/facts.component';
import { joinTexts, termFact } from '../../common/summary/facts';
import { MotorProduct } from './motor-edition';
import { MotorRecord, Vehicle } from './motor.model';
import { allAccessories, policyPeriod } from './motor.rules';
import { insuredValue } from './price.rules';
import { coverTypeInWords } from './quote.rules';

type LiabilityUse = Pick<MotorProduct, 'liabilityUse'>;

/** The use of the vehicle, unless nobody has chosen it: cars with liability alone were "Official" once, too. */
function chosenUse(
  { typeOfCover, typeOfUsage = '' }: Vehicle,
  { liabilityUse }: LiabilityUse,
): string {
  const isFixed = typeOfCover === 'LiabilityOnly' && (liabilityUse || typeOfUsage === 'Official');
  return isFixed ? '' : typeOfUsage;
}

/** Not every saved quote tells it. `usual`: what the first form fills in then. */
export function useFact(vehicle: Vehicle, uses: LiabilityUse, usual = ''): Fact {
  return ['Use', chosenUse(vehicle, uses) || usual, 'detail'];
}

export function vehicleFacts(
  { isNewUser, vehicleDetails: vehicle }: MotorRecord,
  uses: LiabilityUse,
): Fact[] {
  return [
    ['Model', joinTexts([vehicle.vehicleManufacturerName, vehicle.modelName], ' ')],
    ['Number', isNewUser === 'Yes' ? 'New vehicle' : (vehicle.registrationNumber ?? '')],
    useFact(vehicle, uses),
  ];
}

/** The kind of cover, when it holds, and what the vehicle is insured for. */
export function coverFacts(record: MotorRecord): Fact[] {
  const value = insuredValue(record);
  return [
    ['Cover', coverTypeInWords(record.vehicleDetails.typeOfCover)],
    termFact(...policyPeriod(record)),
    ['Value', value ? rupees(value) : ''],
  ];
}

export function accessoriesInWords(vehicle: Vehicle): string {
  return allAccessories(vehicle)
    .filter((one) => one.NameOfElectronicAccessories)
    .map((one) => `${one.NameOfElectronicAccessories} for ${rupees(one.Value)}`)
    .join(', ');
}

import { MotorEdition } from '../shared/motor-edition';
import { depreciationWaiverProblem } from '../shared/motor.rules';
import { TWO_WHEELER } from './two-wheeler-insurance.product';

export const TWO_WHEELER_EDITION: MotorEdition = {
  product: TWO_WHEELER,
  vehicleNoun: 'two-wheeler',
  base: 'TWINS_PATH',
  servicePath: '/Product/TwoWheeler',
  referralPath: '/TwoWheeler',
  registryBase: 'PUBLIC_WEB_URL_PREFIX',
  subline: 'motorCycle',
  packageName: 'MotorCyclePackage',
  liabilityName: 'MotorCycleLiabilityOnly',
  newVehicleProduct: 'BrandNewTwoWheeler',
  registeredVehicleProduct: 'RollOverTwoWheeler',
  newVehicleCover: 'Bundled',
  fieldNames: { vehicleDetails: {}, proposerDetails: {} },
  extraVehicleFields: ({ vehicleDetails: { vehicleFittedWithSideCar = 'No' } }) => ({
    vehicleFittedWithSideCar,
    validPUCAvailable: undefined,
  }),
  vehiclePlaceholders: {},
  liabilityPolicyPlaceholders: {},
  resetsPreviousPolicyAnswer: true,
  priceProblem: depreciationWaiverProblem,
};

import { MotorEdition } from '../shared/motor-edition';
import { waiverProblem } from '../shared/motor.rules';
import { TWO_WHEELER } from './two-wheeler-insurance.product';

export const TWO_WHEELER_EDITION: MotorEdition = {
  product: TWO_WHEELER,
  noun: 'two-wheeler',
  base: 'TWINS_PATH',
  servicePath: '/Product/TwoWheeler',
  referralPath: '/TwoWheeler',
  registry: 'PUBLIC_WEB_URL_PREFIX',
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
  resetsLastPolicyAnswer: true,
  priceProblem: waiverProblem,
};

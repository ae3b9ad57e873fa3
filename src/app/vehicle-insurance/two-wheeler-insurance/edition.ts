/*
 * Adapts the shared motor insurance code to two-wheelers through names, paths and two functions.
 * The routes pass this object to `createMotorRoutes`.
 */
import { MotorEdition } from '../shared/motor-edition';
import { findDepreciationWaiverProblem } from '../shared/motor.rules';
import { TWO_WHEELER } from './two-wheeler-insurance.product';

export const TWO_WHEELER_EDITION: MotorEdition = {
  product: TWO_WHEELER,
  vehicleNoun: 'two-wheeler',
  baseAddressKey: 'TWINS_PATH',
  servicePath: '/Product/TwoWheeler',
  referralPath: '/TwoWheeler',
  placesServiceBase: 'PUBLIC_WEB_URL_PREFIX',
  subline: 'motorCycle',
  packageProductName: 'MotorCyclePackage',
  liabilityProductName: 'MotorCycleLiabilityOnly',
  newVehicleProduct: 'BrandNewTwoWheeler',
  registeredVehicleProduct: 'RollOverTwoWheeler',
  newVehicleCoverType: 'Bundled',
  backEndFieldNames: { vehicleDetails: {}, proposerDetails: {} },
  // The default replaces only `undefined`, so null or '' stays as it is. `validPUCAvailable` is
  // present but undefined: spread over another object, it overwrites that value, and JSON omits
  // it.
  getExtraVehicleFields: ({ vehicleDetails: { vehicleFittedWithSideCar = 'No' } }) => ({
    vehicleFittedWithSideCar,
    validPUCAvailable: undefined,
  }),
  vehiclePlaceholders: {},
  liabilityPolicyPlaceholders: {},
  resetsPreviousAddOnAnswer: true,
  getPriceErrorText: findDepreciationWaiverProblem,
};

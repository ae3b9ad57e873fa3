import { MotorEdition } from '../shared/motor-edition';
import { waiverProblem } from '../shared/motor.rules';
import { TWO_WHEELER } from './two-wheeler-insurance.product';

export const TWO_WHEELER_EDITION: MotorEdition = {
  product: TWO_WHEELER,
  noun: 'two-wheeler',
  base: 'TWINS_PATH',
  calls: '/Product/TwoWheeler',
  referrals: '/TwoWheeler',
  registry: 'PUBLIC_WEB_URL_PREFIX',
  subline: 'motorCycle',
  packageName: 'MotorCyclePackage',
  liabilityName: 'MotorCycleLiabilityOnly',
  brandNew: 'BrandNewTwoWheeler',
  rollOver: 'RollOverTwoWheeler',
  newPackage: 'Bundled',
  names: { vehicleDetails: {}, proposerDetails: {} },
  vehicle: ({ vehicleDetails: { vehicleFittedWithSideCar = 'No' } }) => ({
    vehicleFittedWithSideCar,
    validPUCAvailable: undefined,
  }),
  nobody: {},
  nobodyElse: {},
  asksAnew: true,
  problem: waiverProblem,
};

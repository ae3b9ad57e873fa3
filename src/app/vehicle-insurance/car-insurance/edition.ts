import { MotorEdition } from '../shared/motor-edition';
import { carryOver } from './cancelled-policy';
import { CAR } from './car-insurance.product';

/** The insurer has confirmed "VPC_Comprehensive" only; the other names follow the two-wheeler's. */
export const CAR_EDITION: MotorEdition = {
  product: CAR,
  noun: 'car',
  base: 'CARINS_PATH',
  calls: '/PrivateCarNew',
  referrals: '/PrivateCarNew',
  registry: 'VIVOD_URL_PREFIX',
  subline: 'privateCar',
  packageName: 'VPC_Comprehensive',
  liabilityName: 'VPC_LiabilityOnly',
  brandNew: 'BrandNewCar',
  rollOver: 'RollOverCar',
  newPackage: 'Comprehensive',
  names: {
    vehicleDetails: {
      policyStartDate: 'policySD',
      vIRStatus: 'virstatus',
      engineCapacityAmount: 'engineCapacity',
      isTwoWheelerFinancedValue: 'isCarFinancedValue',
      previousPolicyNo: 'previuosPolicyNumber',
      PUCnumber: 'pucnumber',
      PUCValidUpto: 'pucvalidUpto',
    },
    proposerDetails: {
      ResidencePinCode: 'regPinCode',
      ResidenceAddressOne: 'addressOne',
      ResidenceAddressTwo: 'addressTwo',
      emailId: 'strEmail',
      mobileNo: 'strMobileNo',
    },
  },
  vehicle: ({ vehicleDetails: { PUCnumber = '', registrationState, validPUCAvailable } }) => ({
    ...(validPUCAvailable && { PUCnumber }),
    state: registrationState,
  }),
  nobody: { previousInsurerName: 'xxxxx', previousPolicyNo: 'xxxxx' },
  nobodyElse: { tpInsurer: 'xxxx', tpPolicyNumber: 'xxxx' },
  otherPolicy: { tpCity: '', tpInceptionDate: '', tpExpiryDate: '' },
  looksAnew: true,
  savesUnpriced: true,
  certificateMayLackNumber: true,
  correctsBody: true,
  startsByDay: true,
  carryOver,
};

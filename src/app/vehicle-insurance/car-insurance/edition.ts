/*
 * Collects what differs for cars in one object that shared motor code receives as its edition. It
 * names the product and its services, maps the record's field names to the back end's, supplies
 * placeholder texts and switches optional behaviour on.
 */
import { MotorEdition } from '../shared/motor-edition';
import { applyCancelledPolicy } from './cancelled-policy';
import { CAR } from './car-insurance.product';

/**
 * Settings for cars. The insurer has confirmed only the product name "VPC_Comprehensive". The other product names are
 * derived from those of two-wheelers.
 */
export const CAR_EDITION: MotorEdition = {
  product: CAR,
  vehicleNoun: 'car',
  baseAddressKey: 'CARINS_PATH',
  servicePath: '/PrivateCarNew',
  referralPath: '/PrivateCarNew',
  placesServiceBase: 'VIVOD_URL_PREFIX',
  subline: 'privateCar',
  packageProductName: 'VPC_Comprehensive',
  liabilityProductName: 'VPC_LiabilityOnly',
  newVehicleProduct: 'BrandNewCar',
  registeredVehicleProduct: 'RollOverCar',
  newVehicleCoverType: 'Comprehensive',
  backEndFieldNames: {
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
  // Spreading an unset validPUCAvailable adds nothing, so the certificate number stays out of the
  // request until that question has an answer. The text "no" is truthy: it sends the number too,
  // as "" if there is none.
  getExtraVehicleFields: ({
    vehicleDetails: { PUCnumber = '', registrationState, validPUCAvailable },
  }) => ({
    ...(validPUCAvailable && { PUCnumber }),
    state: registrationState,
  }),
  vehiclePlaceholders: { previousInsurerName: 'xxxxx', previousPolicyNo: 'xxxxx' },
  liabilityPolicyPlaceholders: { tpInsurer: 'xxxx', tpPolicyNumber: 'xxxx' },
  emptyLiabilityPolicy: { tpCity: '', tpInceptionDate: '', tpExpiryDate: '' },
  reviewsCorrections: true,
  savesQuotesWithoutPrice: true,
  isCertificateNumberOptional: true,
  canChangeBodyType: true,
  omitsStartTime: true,
  applyCancelledPolicy,
};

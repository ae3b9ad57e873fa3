/*
 * Fills a new car quote with the details of a cancelled policy. The reply is narrowed to one car
 * and normalized, then its values are copied to the vehicle and the proposer under the names that
 * the motor record uses. A quote that was carried over takes only the capacities and the fuel
 * type. The previous insurer's details go through the shared previous-policy rules, which read the
 * vehicle's present entries and write the merged ones back.
 */
import { assignKnownFields } from '../../common/assign-to';
import { normalizeReply } from '../../common/backend/normalize-reply';
import { formatDateFromReply } from '../../common/fields/dates';
import { isFlagSet } from '../shared/motor-replies';
import { MotorRecord, Vehicle } from '../shared/motor.model';
import {
  applyPreviousPolicyEntries,
  SEPARATE_POLICIES,
  toPreviousPolicyEntries,
} from '../shared/previous-policy.rules';

/** The car of a cancelled policy, with the field names of the insurer's system. */
type CancelledCar = Partial<
  Record<
    | 'engineNo'
    | 'chassisNo'
    | 'engineCapacity'
    | 'seatingCapacity'
    | 'fuelType'
    | 'vehicleMostlyDrivenOn'
    | 'vehicleOwnership'
    | 'bodyType'
    | 'pollutionCertificateNumber'
    | 'pucExpiryDate'
    | 'fastagNo'
    | 'yearOfManufacture'
    | 'registrationAddressLine1'
    | 'registrationAddressLine2'
    | 'registrationState'
    | 'pinCode'
    | 'previousInsurer'
    | 'previousInsurerBranch'
    | 'previousPolicyNo'
    | 'previousInsurerAddress'
    | 'previousInsurerAddress2'
    | 'previousInsurerAddress3'
    | 'previousPolicyType'
    | 'tpPreviousPolicyNo'
    | 'tpPreviousExpiryDate',
    string
  > &
    Record<'companyUse' | 'isPUC', boolean | string>
> & { tyreDetails?: Partial<Record<'makeOfTyre' | 'variant' | 'dotTyreIdentNo', string>>[] };

/** A cancelled policy from the insurer's system. A new quote for the same car begins with its details. */
export interface CancelledPolicy {
  /**
   * Each level is optional, so a reply without a private car is valid and leaves the record as it
   * is.
   */
  policyDetail?: { riskDetails?: { motorisedVehicle?: { privatePassengerCar?: CancelledCar } }[] };
}

export function applyCancelledPolicy(
  { isCarriedOver, proposerDetails: proposer, vehicleDetails: vehicle }: MotorRecord,
  { policyDetail }: CancelledPolicy,
): void {
  // Only the first risk is used, even if the policy lists several.
  const cancelledCar = policyDetail?.riskDetails?.[0]?.motorisedVehicle?.privatePassengerCar;
  if (!cancelledCar) return;
  const car = normalizeReply(cancelledCar) as CancelledCar;
  // Replaces the details that the insurer lists for the model, because those of the car itself are more accurate.
  assignKnownFields(vehicle, {
    engineCapacityAmount: car.engineCapacity || vehicle.engineCapacityAmount,
    seatingCapacity: car.seatingCapacity || vehicle.seatingCapacity,
    fuelType: car.fuelType || vehicle.fuelType,
  } satisfies Partial<Vehicle>);
  if (isCarriedOver) return; // the user may have corrected the other fields since
  // Fields with a fallback keep the vehicle's present value if the reply has none or an empty one.
  // The others, such as the engine number, come from the cancelled policy alone.
  assignKnownFields(vehicle, {
    typeOfBody: car.bodyType || vehicle.typeOfBody,
    engineNumber: car.engineNo,
    chassisNumber: car.chassisNo,
    vehicleMostlyDrivenOn: car.vehicleMostlyDrivenOn,
    vehicleOwnership: car.vehicleOwnership,
    companyUse: isFlagSet(car.companyUse) ? 'Yes' : 'No',
    tyrecoverArray: {
      tyreCover: (car.tyreDetails ?? []).map(
        ({ dotTyreIdentNo = '', makeOfTyre = '', variant = '' }) => ({
          makeOfTyre,
          variant,
          dottyreIdentificationNo: dotTyreIdentNo,
        }),
      ),
    },
    fastTagId: car.fastagNo,
    yearOfManufacture: car.yearOfManufacture,
    registrationState: car.registrationState || vehicle.registrationState,
  } satisfies Partial<Vehicle>);
  // This field uses lower-case 'yes' and 'no', unlike companyUse with 'Yes' and 'No'.
  vehicle.validPUCAvailable = isFlagSet(car.isPUC) ? 'yes' : 'no';
  // Without the flag, the certificate's number and date are not touched, even if the reply
  // contains them.
  if (isFlagSet(car.isPUC)) {
    vehicle.PUCnumber = car.pollutionCertificateNumber;
    // A missing or empty date is passed on unformatted.
    vehicle.PUCValidUpto = car.pucExpiryDate && formatDateFromReply(car.pucExpiryDate);
  }
  assignKnownFields(proposer, {
    ResidenceAddressOne: car.registrationAddressLine1,
    ResidenceAddressTwo: car.registrationAddressLine2,
    ResidencePinCode: car.pinCode,
  });
  // Read before the entries are written below, because the present branch, kind, isApart and
  // liability details serve as fallbacks or are kept.
  const previousPolicy = toPreviousPolicyEntries(vehicle);
  const { previousInsurer = '', previousInsurerAddress = '', previousPolicyNo = '' } = car;
  const { tpPreviousExpiryDate = '', tpPreviousPolicyNo = '' } = car;
  // Only this policy type takes the number and expiry date of the liability policy from the reply.
  // For other types the spread adds nothing, and the liability details of the vehicle stay. Its
  // place after the other spread matters, because later properties win.
  const hadSeparatePolicies = car.previousPolicyType === SEPARATE_POLICIES;
  applyPreviousPolicyEntries(vehicle, {
    insurer: {
      name: previousInsurer,
      branch: car.previousInsurerBranch || previousPolicy.insurer.branch,
      address: previousInsurerAddress,
    },
    number: previousPolicyNo,
    kind: car.previousPolicyType || previousPolicy.kind,
    isApart: previousPolicy.isApart,
    liability: {
      ...previousPolicy.liability,
      isSame: true,
      ...(hadSeparatePolicies && {
        number: tpPreviousPolicyNo,
        expiry: formatDateFromReply(tpPreviousExpiryDate),
      }),
    },
  });
  // The numbering shifts by one: the insurer's first address line is part of the entries above, so
  // the second line goes to address 1 and the third to address 2. These assignments have no
  // fallback, so a line that is missing in the reply replaces an earlier value with undefined.
  vehicle.previousinsurersCorrectAddress1 = car.previousInsurerAddress2;
  vehicle.previousinsurersCorrectAddress2 = car.previousInsurerAddress3;
}

import { textIn } from '../../common/backend/reply-values';
import { enterLastPolicy, lastPolicyEntries, SEPARATE_POLICIES } from '../shared/last-policy.rules';
import { MotorRecord } from '../shared/motor.model';

type Text = string | number | null;

/** What the insurer's system knows of a car. Field names are its own. */
type Car = Partial<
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
    Text
  > &
    Record<'companyUse' | 'isPUC', boolean | string | null>
> & { tyreDetails?: Partial<Record<'makeOfTyre' | 'variant' | 'dotTyreIdentNo', Text>>[] | null };

/** A policy that was cancelled, as the insurer's system leaves it for a new quote of the same car. */
export interface CancelledPolicy {
  policyDetail?: { riskDetails?: { motorisedVehicle?: { privatePassengerCar?: Car } }[] };
}

export function carryOver(
  { proposerDetails: proposer, vehicleDetails: vehicle }: MotorRecord,
  { policyDetail }: CancelledPolicy,
): void {
  const car = policyDetail?.riskDetails?.[0]?.motorisedVehicle?.privatePassengerCar;
  if (!car) return;
  const isSet = (flag?: boolean | string | null) => String(flag) === 'true';
  Object.assign(vehicle, {
    engineNumber: textIn(car.engineNo),
    chassisNumber: textIn(car.chassisNo),
    engineCapacityAmount: textIn(car.engineCapacity),
    seatingCapacity: textIn(car.seatingCapacity),
    fuelType: textIn(car.fuelType),
    vehicleMostlyDrivenOn: textIn(car.vehicleMostlyDrivenOn),
    vehicleOwnership: textIn(car.vehicleOwnership),
    typeOfBody: textIn(car.bodyType),
    companyUse: isSet(car.companyUse) ? 'Yes' : 'No',
    tyrecoverArray: {
      tyreCover: (car.tyreDetails ?? []).map((tyre) => ({
        makeOfTyre: textIn(tyre.makeOfTyre),
        variant: textIn(tyre.variant),
        dottyreIdentificationNo: textIn(tyre.dotTyreIdentNo),
      })),
    },
    fastTagId: textIn(car.fastagNo),
    registrationState: textIn(car.registrationState) || vehicle.registrationState,
  });
  if (isSet(car.isPUC)) {
    vehicle.PUCnumber = textIn(car.pollutionCertificateNumber);
    vehicle.PUCValidUpto = textIn(car.pucExpiryDate);
  }
  Object.assign(proposer, {
    ResidenceAddressOne: textIn(car.registrationAddressLine1),
    ResidenceAddressTwo: textIn(car.registrationAddressLine2),
    ResidencePinCode: textIn(car.pinCode),
  });
  const before = lastPolicyEntries(vehicle);
  const areSeparate = car.previousPolicyType === SEPARATE_POLICIES;
  enterLastPolicy(vehicle, {
    insurer: {
      name: textIn(car.previousInsurer),
      branch: textIn(car.previousInsurerBranch) || before.insurer.branch,
      address: textIn(car.previousInsurerAddress),
    },
    number: textIn(car.previousPolicyNo),
    kind: textIn(car.previousPolicyType) || before.kind,
    liability: {
      ...before.liability,
      isSame: true,
      ...(areSeparate && {
        number: textIn(car.tpPreviousPolicyNo),
        expiry: textIn(car.tpPreviousExpiryDate),
      }),
    },
  });
  vehicle.previousinsurersCorrectAddress1 = textIn(car.previousInsurerAddress2);
  vehicle.previousinsurersCorrectAddress2 = textIn(car.previousInsurerAddress3);
}

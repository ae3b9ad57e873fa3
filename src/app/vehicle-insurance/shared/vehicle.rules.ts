/*
 * Translates between the saved motor record and the entries of the vehicle form. toVehicleEntries
 * fills the form, and applyVehicleEntries writes the entries back into the same record object;
 * both leave the previous policy to its own rules. Two further functions work on the record alone:
 * one lists details for comparison, the other copies the registration address. The copy reads
 * address fields that applyVehicleEntries writes, so it has to run afterwards to pick up new
 * entries.
 */
import { assignKnownFields } from '../../common/assign-to';
import { LiabilityPolicy, MotorRecord, Vehicle } from './motor.model';
import { hadPreviousPolicy, withoutTime } from './motor.rules';
import {
  applyPreviousPolicyEntries,
  InsurerEntries,
  PreviousPolicyEntries,
  toPreviousPolicyEntries,
} from './previous-policy.rules';

/** The entries of the form with the vehicle's details, except those about an inspection. */
export interface VehicleEntries {
  address: Record<'address1' | 'address2' | 'pinCode' | 'city' | 'state', string>;
  engineNumber: string;
  chassisNumber: string;
  financierName: string;
  drivenOn: string;
  body: string;
  ownership: string;
  hasCertificate: string;
  certificate: { PUCnumber: string; PUCValidUpto: string };
  previous: PreviousPolicyEntries;
  /**
   * The separate liability policy. Its state is kept with the vehicle as tPState, while the other
   * stored entries go to existingTPPolicyDetails.
   */
  other: {
    insurer: InsurerEntries;
    tpPolicyNumber: string;
    tpInceptionDate: string;
    tpExpiryDate: string;
    city: string;
    state: string;
  };
}

export function toVehicleEntries(record: MotorRecord): VehicleEntries {
  const {
    existingTPPolicyDetails: liabilityPolicy,
    proposerDetails,
    vehicleDetails: vehicle,
  } = record;
  const { PUCnumber = '', PUCValidUpto = '', validPUCAvailable } = vehicle;
  // A number alone is enough proof of a certificate, even if the answer is missing.
  // getDetailsNotInSummary uses the same test, so change both together.
  const hasPollutionCertificate = !!PUCnumber || validPUCAvailable === 'yes';
  // Serves as the sign that the form has been filled in before. Without it, the certificate
  // question stays unanswered ('') instead of showing "No" for a question the user hasn't seen.
  const hasEngineNumber = !!vehicle.engineNumber;
  return {
    address: {
      address1: proposerDetails.ResidenceAddressOne ?? '',
      address2: proposerDetails.ResidenceAddressTwo ?? '',
      pinCode: proposerDetails.ResidencePinCode ?? '',
      city: vehicle.carRegisteredCity ?? '',
      state: vehicle.registrationState ?? '',
    },
    engineNumber: vehicle.engineNumber ?? '',
    chassisNumber: vehicle.chassisNumber ?? '',
    financierName: vehicle.financierName ?? '',
    drivenOn: vehicle.vehicleMostlyDrivenOn ?? '',
    body: vehicle.typeOfBody ?? '',
    ownership: vehicle.vehicleOwnership ?? '',
    hasCertificate: hasEngineNumber ? (hasPollutionCertificate ? 'Yes' : 'No') : '',
    certificate: { PUCnumber, PUCValidUpto },
    previous: toPreviousPolicyEntries(vehicle),
    other: {
      insurer: { name: liabilityPolicy.tpInsurer, branch: '', address: liabilityPolicy.tpAddress1 },
      tpPolicyNumber: liabilityPolicy.tpPolicyNumber,
      tpInceptionDate: withoutTime(liabilityPolicy.tpInceptionDate),
      tpExpiryDate: liabilityPolicy.tpExpiryDate ?? '',
      city: liabilityPolicy.tpCity ?? '',
      state: vehicle.tPState ?? '',
    },
  };
}

/**
 * Changes the record in place. The city and state of the registration address aren't among the
 * fields set here, so a caller that wants them stored has to pass them in additionalVehicleFields.
 */
export function applyVehicleEntries(
  record: MotorRecord,
  entries: VehicleEntries,
  additionalVehicleFields: Partial<Vehicle>,
): void {
  const {
    address,
    certificate,
    hasCertificate,
    other: liabilityPolicyEntries,
    previous: previousPolicyEntries,
  } = entries;
  const { proposerDetails: proposer, vehicleDetails: vehicle } = record;
  assignKnownFields(proposer, {
    ResidenceAddressOne: address.address1,
    ResidenceAddressTwo: address.address2,
    ResidencePinCode: address.pinCode,
  });
  // The form says 'Yes', the record 'yes' or 'no'. Any answer but 'Yes', including '', is recorded
  // as 'no', and the number and date are then passed as undefined.
  const isPollutionCertified = hasCertificate === 'Yes';
  // The additional fields are spread last, so they win over a form entry of the same name. Empty
  // body and ownership entries become undefined rather than ''.
  assignKnownFields(vehicle, {
    engineNumber: entries.engineNumber.toUpperCase(),
    chassisNumber: entries.chassisNumber.toUpperCase(),
    financierName: entries.financierName,
    vehicleMostlyDrivenOn: entries.drivenOn,
    typeOfBody: entries.body || undefined,
    vehicleOwnership: entries.ownership || undefined,
    validPUCAvailable: isPollutionCertified ? 'yes' : 'no',
    PUCnumber: isPollutionCertified ? certificate.PUCnumber : undefined,
    PUCValidUpto: isPollutionCertified ? certificate.PUCValidUpto : undefined,
    tPState: liabilityPolicyEntries.state,
    ...additionalVehicleFields,
  });
  applyPreviousPolicyEntries(vehicle, previousPolicyEntries);
  // These are the old values, read before the assignment so that the entries can be compared with
  // them.
  const { tpAddress1, tpPolicyNumber } = record.existingTPPolicyDetails;
  // A changed policy number drops the term that belonged to the old policy, and a changed insurer
  // address drops its second line and PIN code. Unchanged entries leave these fields alone. The
  // start date gets a time, so '2024-05-01' is stored as '2024-05-01 00:00:00', while an empty
  // date stays empty; the expiry date is stored as entered.
  assignKnownFields(record.existingTPPolicyDetails, {
    ...(tpPolicyNumber !== liabilityPolicyEntries.tpPolicyNumber && { tpPolicyTerm: undefined }),
    ...(tpAddress1 !== liabilityPolicyEntries.insurer.address && { tpAddress2: '', tpPincode: '' }),
    tpInsurer: liabilityPolicyEntries.insurer.name,
    tpAddress1: liabilityPolicyEntries.insurer.address,
    tpPolicyNumber: liabilityPolicyEntries.tpPolicyNumber,
    tpInceptionDate:
      liabilityPolicyEntries.tpInceptionDate &&
      `${liabilityPolicyEntries.tpInceptionDate} 00:00:00`,
    tpExpiryDate: liabilityPolicyEntries.tpExpiryDate,
    tpCity: liabilityPolicyEntries.city,
  } satisfies Partial<LiabilityPolicy>);
}

/**
 * Returns the details that the insurer reviews, but the summary doesn't show. Ignores differences between a saved quote
 * and the unchanged form, such as empty tyres or times after dates.
 */
export function getDetailsNotInSummary(record: MotorRecord): readonly string[] {
  const { existingTPPolicyDetails: liabilityPolicy, vehicleDetails: vehicle } = record;
  // The defaults cover both a missing tyre list and a missing wrapper around it.
  const { tyrecoverArray: { tyreCover: tyres = [] } = {} } = vehicle;
  const hasPollutionCertificate = !!vehicle.PUCnumber || vehicle.validPUCAvailable === 'yes';
  // The order matters, because each position becomes part of the result. A missing previous policy
  // type counts as 'Comprehensive', so filling in that value later makes no difference. Liability
  // details are added only for stand-alone cover.
  const details = [
    vehicle.vehicleMostlyDrivenOn,
    vehicle.vehicleOwnership,
    vehicle.PUCnumber,
    hasPollutionCertificate && vehicle.PUCValidUpto,
    vehicle.fastTagId,
    tyres
      .flatMap((tyre) => [tyre.makeOfTyre, tyre.variant, tyre.dottyreIdentificationNo])
      .filter(Boolean)
      .join(),
    withoutTime(vehicle.vehicleInspectionDate),
    ...(hadPreviousPolicy(record)
      ? [
          vehicle.previousInsurerBranch,
          vehicle.previousPolicyNo,
          vehicle.previousPolicyType || 'Comprehensive',
          vehicle.previousTPPolicyNo,
          vehicle.previousTPExpiryDate,
        ]
      : []),
    ...(vehicle.typeOfCover === 'StandAlone'
      ? [
          liabilityPolicy.tpPolicyNumber,
          withoutTime(liabilityPolicy.tpInceptionDate),
          liabilityPolicy.tpExpiryDate,
          liabilityPolicy.tpCity,
        ]
      : []),
  ];
  // The position keeps equal texts in different fields apart: an ownership of 'A' gives "1 A", a
  // tag of 'A' gives "4 A". Empty details stay as '' and keep their place. The liability policy
  // number is at 12 after a previous policy's five details, and at 7 without them.
  return details.map((text, index) => (text ? `${index} ${text}` : ''));
}

/**
 * If the proposer lives at the vehicle's registration address, copies it to the permanent address once its PIN code is
 * known.
 */
export function updatePermanentAddressIfSame({
  proposerDetails: proposer,
  vehicleDetails: vehicle,
}: MotorRecord): void {
  if (proposer.sameAdressReg !== 'Yes' || !proposer.ResidencePinCode) return;
  // The registration address is split in the record: street lines and PIN code are with the
  // proposer, city and state with the vehicle. Existing permanent address details are replaced.
  assignKnownFields(proposer, {
    permanentAddress1: proposer.ResidenceAddressOne,
    permanentAddress2: proposer.ResidenceAddressTwo,
    permanentPincode: proposer.ResidencePinCode,
    permanentCity: vehicle.carRegisteredCity,
    permanentState: vehicle.registrationState,
  });
}

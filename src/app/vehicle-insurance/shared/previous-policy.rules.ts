import { assignKnownFields } from '../../common/assign-to';
import { Vehicle } from './motor.model';

export const SEPARATE_POLICIES = 'Separate OD and TP policy';

export interface InsurerEntries {
  name: string;
  branch: string;
  address: string;
}

export interface PreviousPolicyEntries {
  insurer: InsurerEntries;
  number: string;
  kind: string;
  /** Whether a ticked checkbox says that there was a separate liability policy. False if `kind` already says so. */
  isApart: boolean;
  /** The separate liability policy. `isSame`: whether its insurer was the same as that of the other policy. */
  liability: { isSame: boolean; insurer: InsurerEntries; number: string; expiry: string };
}

export function toPreviousPolicyEntries(vehicle: Vehicle): PreviousPolicyEntries {
  return {
    insurer: {
      name: (vehicle.previousInsurerName ?? '').replace('UNKNOWN', ''),
      branch: vehicle.previousInsurerBranch ?? '',
      address: vehicle.previousinsurersCorrectAddress ?? '',
    },
    number: vehicle.previousPolicyNo ?? '',
    kind: vehicle.previousPolicyType || 'Comprehensive',
    isApart:
      hadSeparateLiabilityPolicy(vehicle) && vehicle.previousPolicyType !== SEPARATE_POLICIES,
    liability: {
      isSame: !vehicle.previousTPInsurer || vehicle.sameasPreviousODPolicyDetails === 'Yes',
      insurer: {
        name: vehicle.previousTPInsurer ?? '',
        branch: '',
        address: vehicle.previousInsurerAddressLine1 ?? '',
      },
      number: vehicle.previousTPPolicyNo ?? '',
      expiry: vehicle.previousTPExpiryDate ?? '',
    },
  };
}

function hadSeparateLiabilityPolicy({
  previousPolicyType: kind,
  previousTPExpiryDate: liabilityPolicyExpiry,
  previousTPPolicyNo: liabilityPolicyNumber,
}: Vehicle): boolean {
  return kind === SEPARATE_POLICIES || !!(liabilityPolicyNumber || liabilityPolicyExpiry);
}

const NO_SEPARATE_LIABILITY: Partial<Vehicle> = {
  sameasPreviousODPolicyDetails: undefined,
  previousTPInsurer: undefined,
  previousInsurerAddressLine1: undefined,
  previousInsurerAddressLine2: undefined,
  previousInsurerAddressLine3: undefined,
  previousTPPolicyNo: undefined,
  previousTPExpiryDate: undefined,
};

export function applyPreviousPolicyEntries(vehicle: Vehicle, entries: PreviousPolicyEntries): void {
  const {
    insurer,
    isApart: hadSeparateLiability,
    kind,
    liability: liabilityPolicy,
    number,
  } = entries;
  // The form has only the first line of each insurer's address. If that line changes, the other lines are outdated.
  if (insurer.address !== vehicle.previousinsurersCorrectAddress) {
    vehicle.previousinsurersCorrectAddress1 = undefined;
    vehicle.previousinsurersCorrectAddress2 = undefined;
  }
  if (liabilityPolicy.insurer.address !== vehicle.previousInsurerAddressLine1) {
    vehicle.previousInsurerAddressLine2 = undefined;
    vehicle.previousInsurerAddressLine3 = undefined;
  }
  assignKnownFields(vehicle, {
    previousInsurerName: insurer.name,
    previousInsurerBranch: insurer.branch,
    previousinsurersCorrectAddress: insurer.address,
    previousPolicyNo: number,
    previousPolicyType: kind,
    sameasPreviousODPolicyDetails: liabilityPolicy.isSame ? 'Yes' : undefined,
    previousTPInsurer: liabilityPolicy.insurer.name,
    previousInsurerAddressLine1: liabilityPolicy.insurer.address,
    previousTPPolicyNo: liabilityPolicy.number,
    previousTPExpiryDate: liabilityPolicy.expiry,
  } satisfies Partial<Vehicle>);
  if (kind !== SEPARATE_POLICIES && !hadSeparateLiability)
    assignKnownFields(vehicle, NO_SEPARATE_LIABILITY);
}

/**
 * Returns the fields of the previous liability policy that differ between requests and the record. They are empty if
 * there was no separate policy. If both policies had the same insurer, its name and address are copied.
 */
export function getPreviousLiabilityPolicyToSend(
  vehicle: Vehicle,
  hadPreviousPolicy: boolean,
): Partial<Vehicle> {
  const { sameasPreviousODPolicyDetails: sameInsurerAnswer, typeOfCover } = vehicle;
  if (!hadPreviousPolicy || !hadSeparateLiabilityPolicy(vehicle) || typeOfCover === 'StandAlone')
    return NO_SEPARATE_LIABILITY;
  return sameInsurerAnswer === 'Yes'
    ? {
        previousTPInsurer: vehicle.previousInsurerName,
        previousInsurerAddressLine1: vehicle.previousinsurersCorrectAddress,
        previousInsurerAddressLine2: vehicle.previousinsurersCorrectAddress1,
        previousInsurerAddressLine3: vehicle.previousinsurersCorrectAddress2,
      }
    : {};
}

import { assignTo } from '../../common/assign-to';
import { Vehicle } from './motor.model';

export const SEPARATE_POLICIES = 'Separate OD and TP policy';

export interface InsurerEntries {
  name: string;
  branch: string;
  /** Of the branch */
  address: string;
}

/** What is asked about the policy before this one. */
export interface PreviousPolicyEntries {
  insurer: InsurerEntries;
  number: string;
  kind: string;
  /** Liability had a policy of its own, though the last one was of another kind than "separate policies". */
  isApart: boolean;
  /** That policy */
  liability: { isSame: boolean; insurer: InsurerEntries; number: string; expiry: string };
}

export function previousPolicyEntries(vehicle: Vehicle): PreviousPolicyEntries {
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

/** One for damage, and one for liability */
function hadSeparateLiabilityPolicy({
  previousPolicyType: kind,
  previousTPExpiryDate: expiry,
  previousTPPolicyNo: number,
}: Vehicle): boolean {
  return kind === SEPARATE_POLICIES || !!(number || expiry);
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

export function applyPreviousPolicy(vehicle: Vehicle, entries: PreviousPolicyEntries): void {
  const { insurer, isApart: hadSeparateLiability, kind, liability, number } = entries;
  // Further lines are known only where they were carried over: they go with the first one.
  if (insurer.address !== vehicle.previousinsurersCorrectAddress) {
    vehicle.previousinsurersCorrectAddress1 = undefined;
    vehicle.previousinsurersCorrectAddress2 = undefined;
  }
  if (liability.insurer.address !== vehicle.previousInsurerAddressLine1) {
    vehicle.previousInsurerAddressLine2 = undefined;
    vehicle.previousInsurerAddressLine3 = undefined;
  }
  assignTo(vehicle, {
    previousInsurerName: insurer.name,
    previousInsurerBranch: insurer.branch,
    previousinsurersCorrectAddress: insurer.address,
    previousPolicyNo: number,
    previousPolicyType: kind,
    sameasPreviousODPolicyDetails: liability.isSame ? 'Yes' : undefined,
    previousTPInsurer: liability.insurer.name,
    previousInsurerAddressLine1: liability.insurer.address,
    previousTPPolicyNo: liability.number,
    previousTPExpiryDate: liability.expiry,
  } satisfies Partial<Vehicle>);
  if (kind !== SEPARATE_POLICIES && !hadSeparateLiability) assignTo(vehicle, NO_SEPARATE_LIABILITY);
}

/** The last liability policy as it is sent: all of it, or nothing where it was no policy of its own. */
export function previousLiabilityPolicyToSend(
  vehicle: Vehicle,
  hadPreviousPolicy: boolean,
): Partial<Vehicle> {
  const { sameasPreviousODPolicyDetails: isSame, typeOfCover } = vehicle;
  if (!hadPreviousPolicy || !hadSeparateLiabilityPolicy(vehicle) || typeOfCover === 'StandAlone')
    return NO_SEPARATE_LIABILITY;
  return isSame === 'Yes'
    ? {
        previousTPInsurer: vehicle.previousInsurerName,
        previousInsurerAddressLine1: vehicle.previousinsurersCorrectAddress,
        previousInsurerAddressLine2: vehicle.previousinsurersCorrectAddress1,
        previousInsurerAddressLine3: vehicle.previousinsurersCorrectAddress2,
      }
    : {};
}

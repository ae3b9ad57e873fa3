import { assignKnownFields } from '../assign-to';
import { normalizeForComparison } from '../product/describe';
import { KycDetails, KycTarget } from '../product/product-kyc';

type NameParts = Pick<KycDetails, 'firstName' | 'middleName' | 'lastName'>;

/**
 * Writes the result of a KYC check into the record. The policy needs the name from the KYC register, so it replaces the
 * entered name.
 */
export function applyKycDetails<R extends object>(
  record: R,
  kycDetails: KycDetails,
  target: KycTarget<R>,
): void {
  const proposer: NameParts = target.proposer(record);
  // Keep the entered name if the register only splits it differently, for example into a first and a middle name.
  const isSameName =
    normalizeForComparison(joinNameParts(proposer)) ===
    normalizeForComparison(joinNameParts(kycDetails));
  const detailsToApply = isSameName ? { ...kycDetails, ...NO_NAME } : kycDetails;
  const firstName = detailsToApply.firstName || undefined; // an empty name is unknown
  // A person with a single name gets the last name ".". If the register has no first name, the entered name stays.
  const nameToApply = { firstName, lastName: detailsToApply.lastName || (firstName && '.') };
  target.applyVerification(record, 'Yes');
  assignDefinedFields(record, target.toRecordFields?.(detailsToApply));
  assignDefinedFields(proposer, { ...target.toProposerFields(detailsToApply), ...nameToApply });
  target.insuredProposers?.(record).forEach((insured) => assignDefinedFields(insured, nameToApply));
}

const NO_NAME = { firstName: undefined, middleName: undefined, lastName: undefined };

function joinNameParts({ firstName, middleName, lastName }: NameParts): string {
  return [firstName, middleName, lastName].join(' ');
}

/** Copies the values that are defined. Undefined ones don't overwrite what the user has entered. */
function assignDefinedFields(target: object, fields: object = {}): void {
  const definedFields = Object.entries(fields).filter(([, value]) => value !== undefined);
  assignKnownFields(target, Object.fromEntries(definedFields) as object);
}

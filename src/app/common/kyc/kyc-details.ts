import { assignTo } from '../assign-to';
import { normalizeText } from '../product/describe';
import { KycDetails, KycTarget } from '../product/product-kyc';

type NameParts = Pick<KycDetails, 'firstName' | 'middleName' | 'lastName'>;

/** The register's names always win: the policy has to name the proposer as it does. */
export function applyKycDetails<R extends object>(
  record: R,
  kycDetails: KycDetails,
  target: KycTarget<R>,
): void {
  const proposer: NameParts = target.proposer(record);
  // "Arvind Kumar" "Mehta" is no other name than "Arvind" "Kumar" "Mehta".
  const isSameName = normalizeText(joinName(proposer)) === normalizeText(joinName(kycDetails));
  const detailsToApply = isSameName ? { ...kycDetails, ...NO_NAME } : kycDetails;
  const firstName = detailsToApply.firstName || undefined; // an empty one isn't told
  // Whoever has one name only gets a dot. Without any, the register has not told the name.
  const nameToApply = { firstName, lastName: detailsToApply.lastName || (firstName && '.') };
  target.setVerified(record, 'Yes');
  assignDefined(record, target.toRecordFields?.(detailsToApply));
  assignDefined(proposer, { ...target.toProposerFields(detailsToApply), ...nameToApply });
  target.insuredProposers?.(record).forEach((insured) => assignDefined(insured, nameToApply));
}

const NO_NAME = { firstName: undefined, middleName: undefined, lastName: undefined };

function joinName({ firstName, middleName, lastName }: NameParts): string {
  return [firstName, middleName, lastName].join(' ');
}

/** What the register doesn't know stays as it was entered. */
function assignDefined(target: object, entries: object = {}): void {
  const definedEntries = Object.entries(entries).filter(([, value]) => value !== undefined);
  assignTo(target, Object.fromEntries(definedEntries) as object);
}

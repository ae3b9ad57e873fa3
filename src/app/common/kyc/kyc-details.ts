import { assignTo } from '../assign-to';
import { normalizeText } from '../product/describe';
import { KycDetails, KycTarget } from '../product/product-kyc';

type NameParts = Pick<KycDetails, 'firstName' | 'middleName' | 'lastName'>;

/** The register's names always win: the policy has to name the proposer as it does. */
export function applyKycDetails<R extends object>(
  record: R,
  found: KycDetails,
  target: KycTarget<R>,
): void {
  const proposer: NameParts = target.proposer(record);
  // "Arvind Kumar" "Mehta" is no other name than "Arvind" "Kumar" "Mehta".
  const isSameName = normalizeText(joinName(proposer)) === normalizeText(joinName(found));
  const details = isSameName ? { ...found, ...NO_NAME } : found;
  const firstName = details.firstName || undefined; // an empty one isn't told
  // Whoever has one name only gets a dot. Without any, the register has not told the name.
  const name = { firstName, lastName: details.lastName || (firstName && '.') };
  target.setVerified(record, 'Yes');
  assignKnown(record, target.inRecord?.(details));
  assignKnown(proposer, { ...target.inProposer(details), ...name });
  target.insured?.(record).forEach((insured) => assignKnown(insured, name));
}

const NO_NAME = { firstName: undefined, middleName: undefined, lastName: undefined };

function joinName({ firstName, middleName, lastName }: NameParts): string {
  return [firstName, middleName, lastName].join(' ');
}

/** What the register doesn't know stays as it was entered. */
function assignKnown(part: object, entries: object = {}): void {
  const known = Object.entries(entries).filter(([, value]) => value !== undefined);
  assignTo(part, Object.fromEntries(known) as object);
}

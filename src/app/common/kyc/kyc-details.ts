import { assignTo } from '../assign-to';
import { lettersIn } from '../record/describe';
import { KycDetails, KycTarget } from '../record/product-kyc';

type Named = Pick<KycDetails, 'firstName' | 'middleName' | 'lastName'>;

/** The register's names always win: the policy has to name the proposer as it does. */
export function applyKycDetails<R extends object>(
  record: R,
  found: KycDetails,
  target: KycTarget<R>,
): void {
  const proposer: Named = target.proposer(record);
  // "Arvind Kumar" "Mehta" is no other name than "Arvind" "Kumar" "Mehta".
  const isKnown = lettersIn(fullNameIn(proposer)) === lettersIn(fullNameIn(found));
  const details = isKnown ? { ...found, ...NO_NAME } : found;
  const firstName = details.firstName || undefined; // an empty one isn't told
  // Whoever has one name only gets a dot. Without any, the register has not told the name.
  const name = { firstName, lastName: details.lastName || (firstName && '.') };
  target.mark(record, 'Yes');
  fill(record, target.inRecord?.(details));
  fill(proposer, { ...target.inProposer(details), ...name });
  target.insured?.(record).forEach((insured) => fill(insured, name));
}

const NO_NAME = { firstName: undefined, middleName: undefined, lastName: undefined };

function fullNameIn({ firstName, middleName, lastName }: Named): string {
  return [firstName, middleName, lastName].join(' ');
}

/** What the register doesn't know stays as it was entered. */
function fill(part: object, entries: object = {}): void {
  const known = Object.entries(entries).filter(([, value]) => value !== undefined);
  assignTo(part, Object.fromEntries(known) as object);
}

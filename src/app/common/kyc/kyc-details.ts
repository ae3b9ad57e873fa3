import { KycDetails, KycTarget } from '../record/product-kyc';

/** The register's names always win: the policy has to name the proposer as it does. */
export function applyKycDetails<R extends object>(
  record: R,
  details: KycDetails,
  target: KycTarget<R>,
): void {
  const name = { firstName: details.firstName, lastName: details.lastName || '.' };
  target.mark(record, 'Yes');
  fill(record, target.inRecord?.(details));
  fill(target.proposer(record), { ...target.inProposer(details), ...name });
  target.insured?.(record).forEach((insured) => fill(insured, name));
}

/** What the register doesn't know stays as it was entered. */
function fill(part: object, entries: object = {}): void {
  const known = Object.entries(entries).filter(
    ([, value]) => value !== null && value !== undefined,
  );
  Object.assign(part, Object.fromEntries(known));
}

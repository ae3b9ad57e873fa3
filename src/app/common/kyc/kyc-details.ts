import { KycDetails, KycTarget } from '../record/product-kyc';

/** The register's names always win: the policy has to name the proposer as it does. */
export function applyKycDetails<R extends object>(
  record: R,
  details: KycDetails,
  target: KycTarget<R>,
): void {
  const { firstName } = details;
  // Whoever has one name only gets a dot. Without any, the register has not told the name.
  const name = { firstName, lastName: details.lastName || (firstName ? '.' : undefined) };
  target.mark(record, 'Yes');
  fill(record, target.inRecord?.(details));
  fill(target.proposer(record), { ...target.inProposer(details), ...name });
  target.insured?.(record).forEach((insured) => fill(insured, name));
}

/** Where the register says that somebody lives. Nothing stays of another address. */
export function registeredHome({ address1, address2, address3, address4, city }: KycDetails) {
  return {
    address1: address1 ?? '',
    address2: address2 ?? '',
    address3: address3 ?? '',
    address4: address4 ?? '',
    city: city ?? '',
    pinCode: '',
  };
}

/** What the register doesn't know stays as it was entered. */
function fill(part: object, entries: object = {}): void {
  const known = Object.entries(entries).filter(([, value]) => value !== undefined);
  Object.assign(part, Object.fromEntries(known));
}

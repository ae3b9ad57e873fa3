import { YesNo } from '../common.model';

/** A person as the KYC register knows them. What it doesn't know is null. */
export type KycDetails = Partial<
  Record<
    | `address${1 | 2 | 3 | 4}`
    | 'city'
    | 'state'
    | 'firstName'
    | 'middleName'
    | 'lastName'
    | 'panNumber'
    | 'ckycNo',
    string | null
  >
>;

/** Where a record keeps what a KYC check finds out. */
export interface KycTarget<R extends object = object> {
  isVerified(record: R): boolean;
  mark(record: R, verified: YesNo): void;
  proposer(record: R): object;
  /** The insured people who are the proposer. */
  insured?(record: R): readonly object[];
  /** The details under the names that they have in the proposer, and in the record itself. */
  inProposer(details: KycDetails): object;
  inRecord?(details: KycDetails): object;
}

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

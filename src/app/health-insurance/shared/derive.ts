import { isSelf } from '../../common/kyc/kyc-parts';
import { renameNominees } from '../../common/people/nominees';
import { Product } from '../../common/record/product';
import { HealthPolicyRecord } from './health.model';
import { keepAsOne } from './one-person';

/** What follows elsewhere in the record of a health policy from what was entered about its people. */
export function derive<R extends HealthPolicyRecord>(
  { nominees }: Pick<Product<R>, 'nominees'>,
  record: R,
  before: R,
): void {
  const [people, known] = [record.insuredDetailsData, before.insuredDetailsData];
  const self = people.find(isSelf);
  if (self) {
    keepAsOne(
      { now: self, before: known.find(isSelf) },
      { now: record.proposerDetailsData, before: before.proposerDetailsData },
    );
  }
  // Whoever joins or leaves is nobody else, and the form may have named the nominee itself.
  const isAsBefore =
    relationsIn(record) === relationsIn(before) && nameIn(record) === nameIn(before);
  if (isAsBefore) renameNominees(nominees?.(record), known, people);
}

function relationsIn({ insuredDetailsData: people }: HealthPolicyRecord): string {
  return people.map((one) => one.relationshipWithProposer).join();
}

function nameIn({ proposerDetailsData: proposer }: HealthPolicyRecord): string {
  return [proposer.nomineeFirstName, proposer.nomineeLastName].join();
}

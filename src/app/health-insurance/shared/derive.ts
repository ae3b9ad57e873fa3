import { isSelf } from '../../common/record/who';
import { HealthPolicyRecord } from './health.model';
import { keepAsOne } from './one-person';

/** What follows elsewhere in the record of a health policy from what was entered about its people. */
export function derive(record: HealthPolicyRecord, before: HealthPolicyRecord): void {
  const [people, known] = [record.insuredDetailsData, before.insuredDetailsData];
  const self = people.find(isSelf);
  if (!self) return;
  keepAsOne(
    { now: self, before: known.find(isSelf) },
    { now: record.proposerDetailsData, before: before.proposerDetailsData },
  );
}

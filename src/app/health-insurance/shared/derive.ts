import { isProposer } from '../../common/record-people/people';
import { HealthPolicyRecord } from './health.model';
import { syncSelfAndProposerCopies } from './self-and-proposer';

/** Copies changed personal details between the proposer and the insured person "Self", who are the same person. */
export function syncProposerWithSelf(
  record: HealthPolicyRecord,
  recordBefore: HealthPolicyRecord,
): void {
  const [insuredPeople, peopleBefore] = [
    record.insuredDetailsData,
    recordBefore.insuredDetailsData,
  ];
  const self = insuredPeople.find(isProposer);
  if (!self) return;
  syncSelfAndProposerCopies(
    { now: self, before: peopleBefore.find(isProposer) },
    { now: record.proposerDetailsData, before: recordBefore.proposerDetailsData },
  );
}

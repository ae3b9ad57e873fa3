import { HealthPart, lacksIllness } from '../../common/medical/medical.rules';
import { misfitOf } from '../../common/proposal/insured.rules';
import { HealthPolicyRecord } from './health.model';

/** Whether the address is known. It is asked for last, so the proposal was complete once. */
export function isAddressed(record: HealthPolicyRecord): boolean {
  const { address1, pinCode } = record.proposerDetailsData ?? {};
  // Without a PIN code the address is still the one in another city.
  return !!address1 && !!pinCode;
}

/**
 * The first screen that is not filled in; '' when the proposal is complete. Somebody may have joined the
 * family after everything was filled in, or answered a health question anew. `start` is where a quote goes on
 * whose people are not named yet.
 */
export function missingScreen<R extends HealthPolicyRecord>(
  record: R,
  start: string,
  health: HealthPart<R>,
): string {
  const [first] = record.insuredDetailsData;
  const hasAddress = !!record.proposerDetailsData?.address1;
  if (!hasAddress && (!first?.lastName || !first.height)) return start;
  return missingOfPeople(record, health) || (isAddressed(record) ? '' : 'proposer-details');
}

/** What is missing about the people: the screen that asks it, or ''. */
function missingOfPeople<R extends HealthPolicyRecord>(record: R, health: HealthPart<R>): string {
  const { calculatePremiumData, insuredDetailsData: members } = record;
  const { elderMemberDob } = calculatePremiumData;
  if (!members.every(({ height }) => height)) return 'insurer-details';
  if (elderMemberDob && misfitOf(members, elderMemberDob)) return 'insurer-details';
  if (!members.every(({ medicalDetails }) => medicalDetails)) return 'medical-questions';
  const unanswered = health.unanswered?.(record);
  if (unanswered) return unanswered;
  return lacksIllness(health.sections(record), health.people(record)) ? 'additional-medical' : '';
}

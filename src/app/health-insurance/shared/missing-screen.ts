import { HealthPart, lacksIllness } from '../../common/medical/medical.rules';
import { findEldestMismatch } from '../../common/proposal/insured.rules';
import { isMissingForSome } from '../../common/saved-quote/missing-entries';
import { HealthPolicyRecord } from './health.model';

/** Whether the address is known. It is asked for last, so the proposal was complete once. */
export function isFinished({ proposerDetailsData }: HealthPolicyRecord): boolean {
  return !!proposerDetailsData?.address1;
}

/**
 * The first screen that is not filled in; '' when the proposal is complete. Somebody may have joined the
 * family after everything was filled in, or answered a health question anew. `startScreen` is where a quote goes on
 * whose people are not named yet. `isChanged`: see `SaleRules`.
 */
export function missingScreen<R extends HealthPolicyRecord>(
  record: R,
  startScreen: string,
  health: HealthPart<R>,
  isChanged = false,
): string {
  const [first] = record.insuredDetailsData;
  if (!isFinished(record) && (!first?.lastName || !first.height)) return startScreen;
  const missing = missingPeopleScreen(record, health, isFinished(record) && !isChanged);
  if (missing) return missing;
  // It is emptied for another city. A saved quote may only leave it out.
  return isFinished(record) && record.proposerDetailsData.pinCode !== '' ? '' : 'proposer-details';
}

/** What is missing about the people: the screen that asks it, or ''. */
function missingPeopleScreen<R extends HealthPolicyRecord>(
  record: R,
  health: HealthPart<R>,
  isDone: boolean,
): string {
  const { calculatePremiumData, insuredDetailsData: members } = record;
  const { elderMemberDob } = calculatePremiumData;
  const isNamed = members.every(({ firstName, lastName }) => firstName || lastName);
  if (!isNamed || isMissingForSome(members, ({ height }) => height, isDone))
    return 'insurer-details';
  if (elderMemberDob && findEldestMismatch(members, elderMemberDob)) return 'insurer-details';
  // Also where it tells of nobody: whoever has come in place of all others was never asked.
  if (!members.every(({ medicalDetails }) => medicalDetails)) return 'medical-questions';
  const unanswered = health.missingScreen?.(record);
  if (unanswered) return unanswered;
  return lacksIllness(health.sections(record), health.people(record), isDone)
    ? 'additional-medical'
    : '';
}

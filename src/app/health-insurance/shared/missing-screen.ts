import { HealthPart, lacksIllness } from '../../common/medical/medical.rules';
import { findEldestMismatch } from '../../common/proposal/insured.rules';
import { isMissingForSome } from '../../common/saved-quote/missing-entries';
import { HealthPolicyRecord } from './health.model';

/** Whether the address is known. It is asked for last, so the proposal was complete once. */
export function hasProposerAddress({ proposerDetailsData }: HealthPolicyRecord): boolean {
  return !!proposerDetailsData?.address1;
}

/**
 * The first screen that is not filled in; '' when the proposal is complete. Somebody may have joined the
 * family after everything was filled in, or answered a health question anew. `startScreen` is where a quote goes on
 * whose people are not named yet. `isChanged`: see `SaleRules`.
 */
export function firstIncompleteScreen<R extends HealthPolicyRecord>(
  record: R,
  startScreen: string,
  healthQuestions: HealthPart<R>,
  isChanged = false,
): string {
  const [firstInsured] = record.insuredDetailsData;
  if (!hasProposerAddress(record) && (!firstInsured?.lastName || !firstInsured.height))
    return startScreen;
  const incompletePeopleScreen = firstIncompletePeopleScreen(
    record,
    healthQuestions,
    hasProposerAddress(record) && !isChanged,
  );
  if (incompletePeopleScreen) return incompletePeopleScreen;
  // It is emptied for another city. A saved quote may only leave it out.
  return hasProposerAddress(record) && record.proposerDetailsData.pinCode !== ''
    ? ''
    : 'proposer-details';
}

/** What is missing about the people: the screen that asks it, or ''. */
function firstIncompletePeopleScreen<R extends HealthPolicyRecord>(
  record: R,
  healthQuestions: HealthPart<R>,
  wasCompleted: boolean,
): string {
  const { calculatePremiumData, insuredDetailsData: members } = record;
  const { elderMemberDob } = calculatePremiumData;
  const areAllNamed = members.every(({ firstName, lastName }) => firstName || lastName);
  if (!areAllNamed || isMissingForSome(members, ({ height }) => height, wasCompleted))
    return 'insurer-details';
  if (elderMemberDob && findEldestMismatch(members, elderMemberDob)) return 'insurer-details';
  // Also where it tells of nobody: whoever has come in place of all others was never asked.
  if (!members.every(({ medicalDetails }) => medicalDetails)) return 'medical-questions';
  const unansweredScreen = healthQuestions.firstIncompleteScreen?.(record);
  if (unansweredScreen) return unansweredScreen;
  return lacksIllness(
    healthQuestions.sections(record),
    healthQuestions.people(record),
    wasCompleted,
  )
    ? 'additional-medical'
    : '';
}

import { HealthPart, lacksIllness } from '../../common/medical/medical.rules';
import { findEldestMismatch } from '../../common/proposal/insured.rules';
import { isEntryMissingForSome } from '../../common/saved-quote/missing-entries';
import { HealthPolicyRecord } from './health.model';

/** Whether the address is known. It is asked for last, so the proposal was complete once. */
export function hasProposerAddress({ proposerDetailsData }: HealthPolicyRecord): boolean {
  return !!proposerDetailsData?.address1;
}

/**
 * Returns the first screen with missing details, or '' if the proposal is complete. A complete proposal can become
 * incomplete when a person joins the family or an answer changes. `startScreen`: where a quote continues if its people
 * have no names yet. `isChanged`: whether a form has changed the quote. If so, details that saved quotes can omit are
 * required, too.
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
  const incompletePeopleScreen = findIncompletePeopleScreen(
    record,
    healthQuestions,
    hasProposerAddress(record) && !isChanged,
  );
  if (incompletePeopleScreen) return incompletePeopleScreen;
  // The PIN code is '' after a change of city. If it is undefined, the saved quote only omits it.
  return hasProposerAddress(record) && record.proposerDetailsData.pinCode !== ''
    ? ''
    : 'proposer-details';
}

/** Returns the screen that asks for missing details of the insured people, or ''. */
function findIncompletePeopleScreen<R extends HealthPolicyRecord>(
  record: R,
  healthQuestions: HealthPart<R>,
  wasCompleted: boolean,
): string {
  const { calculatePremiumData, insuredDetailsData: members } = record;
  const { elderMemberDob } = calculatePremiumData;
  const areAllNamed = members.every(({ firstName, lastName }) => firstName || lastName);
  if (!areAllNamed || isEntryMissingForSome(members, ({ height }) => height, wasCompleted))
    return 'insurer-details';
  if (elderMemberDob && findEldestMismatch(members, elderMemberDob)) return 'insurer-details';
  // If nobody has answers, they are missing even in a proposal that was complete: new members can have replaced
  // everybody who had answered.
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

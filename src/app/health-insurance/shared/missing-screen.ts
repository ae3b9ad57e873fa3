import { HealthPart, lacksIllnessDetails } from '../../common/medical/medical.rules';
import { findMemberWithBirthDateMismatch } from '../../common/proposal/insured.rules';
import { isEntryMissingForSome } from '../../common/saved-quote/missing-entries';
import { HealthPolicyRecord } from './health.model';

/** Whether the proposal was complete at least once. The app asks for the proposer's address last. */
export function hasProposerAddress({ proposerDetailsData }: HealthPolicyRecord): boolean {
  return !!proposerDetailsData?.address1;
}

/**
 * Returns the first screen with missing details, or '' if the proposal is complete. A complete proposal can become
 * incomplete, for example when a person joins the family. Saved quotes can omit some details, which are required only
 * if the user has changed the quote. `startScreen`: the screen that opens if the insured people have no names yet.
 */
export function findFirstIncompleteScreen<R extends HealthPolicyRecord>(
  record: R,
  startScreen: string,
  healthQuestions: HealthPart<R>,
  isQuoteChanged = false,
): string {
  const [firstInsured] = record.insuredDetailsData;
  if (!hasProposerAddress(record) && (!firstInsured?.lastName || !firstInsured.height))
    return startScreen;
  const incompletePeopleScreen = findIncompletePeopleScreen(
    record,
    healthQuestions,
    hasProposerAddress(record) && !isQuoteChanged,
  );
  if (incompletePeopleScreen) return incompletePeopleScreen;
  // An empty PIN code means that the city has changed, so the user has to enter the new PIN code. If the PIN code is
  // undefined, the saved quote just omits it.
  return hasProposerAddress(record) && record.proposerDetailsData.pinCode !== ''
    ? ''
    : 'proposer-details';
}

function findIncompletePeopleScreen<R extends HealthPolicyRecord>(
  record: R,
  healthQuestions: HealthPart<R>,
  maySavedQuoteOmitEntries: boolean,
): string {
  const { calculatePremiumData, insuredDetailsData: members } = record;
  const { elderMemberDob } = calculatePremiumData;
  const areAllNamed = members.every(({ firstName, lastName }) => firstName || lastName);
  if (
    !areAllNamed ||
    isEntryMissingForSome(members, ({ height }) => height, maySavedQuoteOmitEntries)
  )
    return 'insurer-details';
  if (elderMemberDob && findMemberWithBirthDateMismatch(members, elderMemberDob))
    return 'insurer-details';
  // Health answers can be missing even in a proposal that was complete once, because new members may have joined the
  // family.
  if (!members.every(({ medicalDetails }) => medicalDetails)) return 'medical-questions';
  const unansweredScreen = healthQuestions.findFirstIncompleteScreen?.(record);
  if (unansweredScreen) return unansweredScreen;
  return lacksIllnessDetails(
    healthQuestions.sections(record),
    healthQuestions.people(record),
    maySavedQuoteOmitEntries,
  )
    ? 'additional-medical'
    : '';
}

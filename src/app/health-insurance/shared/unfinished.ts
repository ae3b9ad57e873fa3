import { HealthPart, lacksIllness } from '../../common/medical/medical.rules';
import { misfitOf } from '../../common/proposal/insured.rules';
import { isPaid } from '../../common/record/paid';
import { HealthPolicyRecord } from './health.model';

/**
 * The screen at which a saved quote goes on, the first that is not filled in; 'policy-summary' when it
 * is complete. `start` is where a quote goes on whose people are not named yet.
 */
export function resumeAt<R extends HealthPolicyRecord>(
  record: R,
  start: string,
  health: HealthPart<R>,
): string {
  const [first] = record.insuredDetailsData;
  const { address1, pinCode } = record.proposerDetailsData ?? {};
  // Without a PIN code the address is still the one in another city.
  if (address1 && (pinCode || isPaid(record))) return 'policy-summary';
  if (!address1 && (!first?.lastName || !first.height)) return start;
  return missingOfPeople(record, health) || 'proposer-details';
}

/**
 * What a summary still needs; '' when the proposal is complete. Somebody may have joined the family
 * after everything was filled in, or answered a health question anew.
 */
export function summaryLacks<R extends HealthPolicyRecord>(
  record: R,
  start: string,
  health: HealthPart<R>,
): string {
  const screen = resumeAt(record, start, health);
  return screen === 'policy-summary' ? missingOfPeople(record, health) : screen;
}

/** What is missing about the people: the screen that asks it, or ''. */
function missingOfPeople<R extends HealthPolicyRecord>(record: R, health: HealthPart<R>): string {
  const { calculatePremiumData, insuredDetailsData: members } = record;
  const { elderMemberDob } = calculatePremiumData;
  const isOpen = !isPaid(record);
  if (!members.every(({ height }) => height)) return 'insurer-details';
  if (isOpen && elderMemberDob && misfitOf(members, elderMemberDob)) return 'insurer-details';
  if (!members.every(({ medicalDetails }) => medicalDetails)) return 'medical-questions';
  if (!isOpen) return '';
  const unanswered = health.unanswered?.(record);
  if (unanswered) return unanswered;
  return lacksIllness(health.sections(record), health.people(record)) ? 'additional-medical' : '';
}

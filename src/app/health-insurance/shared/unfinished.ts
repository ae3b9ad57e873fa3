import { HealthPart, lacksIllness } from '../../common/medical/medical.rules';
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
  if (record.proposerDetailsData?.address1) return 'policy-summary';
  if (!first?.lastName || !first.height) return start;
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
  const members = record.insuredDetailsData;
  if (!members.every(({ height }) => height)) return 'insurer-details';
  if (!members.every(({ medicalDetails }) => medicalDetails)) return 'medical-questions';
  if (record.isPaymentDone === 'Yes') return '';
  const unanswered = health.unanswered?.(record);
  if (unanswered) return unanswered;
  return lacksIllness(health.sections(record), health.people(record)) ? 'additional-medical' : '';
}

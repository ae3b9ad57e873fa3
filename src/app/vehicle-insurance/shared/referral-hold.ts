import { ALL_EXTENSIONS } from '../../common/files/document';
import { isPaid } from '../../common/product/paid';
import { DocumentPolicy } from '../../common/summary/documents.rules';
import { ADD_DOCUMENTS, Hold, TRY_AGAIN } from '../../common/summary/summary-settings';
import { MotorEdition } from './motor-edition';
import { MotorRecord } from './motor.model';
import { hasStartPassed } from './motor.rules';
import { isApproved, isRejected, localDocumentType, missingDocuments } from './referral-state';

export const REFERRED_DOCUMENTS: DocumentPolicy<MotorRecord> = {
  extensions: ALL_EXTENSIONS,
  allowsSeveral: true,
  waitingAfterUpload: 'Checking the documents',
  rows: ({ referral }) =>
    referral.documents.map((type) => ({
      fileType: localDocumentType(type),
      label: type,
      hint: 'Still missing. The insurer needs this document',
    })),
  missingMessage: () => '', // what holds a proposal says so
};

/** Why nobody can agree to the proposal yet. `onFile`: the types of the documents that are there. */
export function referralHold(
  record: MotorRecord,
  onFile: readonly string[],
  { reviewsCorrections }: Pick<MotorEdition, 'reviewsCorrections'>,
): Hold | undefined {
  const { referral } = record;
  if (isPaid(record)) return undefined;
  // What it has rejected may be corrected since, and has still to go out.
  if (isRejected(record) && !referral.isUnsent) {
    return { reason: 'The insurer has rejected this proposal', shortReason: 'Rejected' };
  }
  if (hasStartPassed(record, new Date())) {
    const change = { label: 'Choose a new start date', screen: 'get-quote' };
    // The date that the form fills in may have passed, too, by the time the insurer has approved it.
    const needsApproval = reviewsCorrections && isApproved(record);
    return {
      reason: `The start date of the policy has passed${needsApproval ? '. The insurer has to approve the new start date' : ''}`,
      shortReason: 'Start date has passed',
      change,
    };
  }
  // Of what nobody has to look at, the documents may follow. So may those of what the insurer has approved.
  if (!referral.isNeeded || isApproved(record)) return undefined;
  const missing = missingDocuments(referral.documents, onFile);
  if (missing.length) {
    const reason = `Add these documents first: ${missing.join(', ')}`;
    return { reason, shortReason: 'Documents missing', change: ADD_DOCUMENTS };
  }
  if (referral.isUnsent) {
    const reason =
      'The insurer has to approve this proposal first. It has not confirmed yet that it received the proposal';
    return { reason, shortReason: 'Not confirmed yet', change: TRY_AGAIN };
  }
  const answer = referral.answer && ` The insurer’s reply so far: ${referral.answer}.`;
  return {
    reason: `The insurer has to approve this proposal first.${answer} Open the proposal again later`,
    shortReason: 'With the insurer',
  };
}

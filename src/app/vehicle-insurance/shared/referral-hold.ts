import { ALL_EXTENSIONS } from '../../common/files/document';
import { isPaid } from '../../common/product/paid';
import { DocumentRules } from '../../common/summary/documents.rules';
import {
  ADD_DOCUMENTS_LINK,
  SaleHold,
  TRY_AGAIN_LINK,
} from '../../common/summary/summary-settings';
import { MotorEdition } from './motor-edition';
import { MotorRecord } from './motor.model';
import { needsNewStartDate } from './motor.rules';
import {
  findMissingDocumentTypes,
  isReferralApproved,
  isReferralRejected,
  renameProposalFormType,
} from './referral-state';

export const REFERRED_DOCUMENTS: DocumentRules<MotorRecord> = {
  allowedExtensions: ALL_EXTENSIONS,
  allowsSeveralFiles: true,
  busyTextAfterUpload: 'Checking the documents',
  listDocumentRows: ({ referral }) =>
    referral.documents.map((type) => ({
      fileType: renameProposalFormType(type),
      label: type,
      hint: 'Still missing. The insurer needs this document',
    })),
  getMissingDocumentsMessage: () => '', // the hold names the missing documents
};

/** Returns why the customer can't accept the proposal yet, or undefined if nothing prevents it. */
export function findMotorSaleHold(
  record: MotorRecord,
  uploadedDocumentTypes: readonly string[],
  { reviewsCorrections }: Pick<MotorEdition, 'reviewsCorrections'>,
): SaleHold | undefined {
  const { referral } = record;
  if (isPaid(record)) return undefined;
  // A rejection no longer applies if the proposal was corrected and has to be submitted again.
  if (isReferralRejected(record) && !referral.isUnsent) {
    return { reason: 'The insurer has rejected this proposal', shortReason: 'Rejected' };
  }
  if (needsNewStartDate(record, new Date())) {
    const changeLink = { label: 'Choose a new start date', screen: 'get-quote' };
    // Mentions the approval, so that the seller chooses a date that leaves the insurer enough time to approve it.
    const needsApproval = reviewsCorrections && isReferralApproved(record);
    return {
      reason: `The start date of the policy has passed${needsApproval ? '. The insurer has to approve the new start date' : ''}`,
      shortReason: 'Start date has passed',
      changeLink,
    };
  }
  // If no review is needed, or the insurer has approved, missing documents can be added later.
  if (!referral.isNeeded || isReferralApproved(record)) return undefined;
  const missingTypes = findMissingDocumentTypes(referral.documents, uploadedDocumentTypes);
  if (missingTypes.length) {
    const reason = `Add these documents first: ${missingTypes.join(', ')}`;
    return { reason, shortReason: 'Documents missing', changeLink: ADD_DOCUMENTS_LINK };
  }
  if (referral.isUnsent) {
    const reason =
      'The insurer has to approve this proposal first. It has not confirmed yet that it received the proposal';
    return { reason, shortReason: 'Not confirmed yet', changeLink: TRY_AGAIN_LINK };
  }
  const answer = referral.answer && ` The insurer’s reply so far: ${referral.answer}.`;
  return {
    reason: `The insurer has to approve this proposal first.${answer} Open the proposal again later`,
    shortReason: 'With the insurer',
  };
}

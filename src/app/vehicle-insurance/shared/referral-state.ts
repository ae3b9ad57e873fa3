import { isPaid } from '../../common/product/paid';
import { MotorRecord, newMotorRecord, Referral } from './motor.model';
import { findFirstIncompleteScreen } from './motor.rules';

type ReferredQuote = Pick<MotorRecord, 'quoteStatus' | 'referral'>;

export function getInsurerAnswerExceptApproval({ answer }: Referral): string {
  return /^approved/i.test(answer) ? '' : answer;
}

/**
 * Whether the insurer has reviewed and approved the quote. `quoteStatus` "Q" alone doesn't show this, because new
 * quotes have it, too.
 */
export function isReferralApproved({ quoteStatus, referral }: ReferredQuote): boolean {
  const { answer, isNeeded } = referral;
  if (!isNeeded || !answer || isReferralRejected({ quoteStatus, referral })) return false;
  return quoteStatus === 'Q' || !getInsurerAnswerExceptApproval(referral);
}

/** Whether the insurer has rejected the quote. The answer takes precedence over the status, which may be outdated. */
export function isReferralRejected({ quoteStatus, referral: { answer } }: ReferredQuote): boolean {
  return /^rejected/i.test(answer) || (quoteStatus === 'R' && !/^approved/i.test(answer));
}

export const SIGNED_FORM = 'Proposal Form';

/**
 * Renames the document type "Proposal Form". Otherwise, the summary would accept such a document in place of the
 * customer's consent, as it does for other products.
 */
export function renameProposalFormType(type: string): string {
  return type === SIGNED_FORM ? 'Proposal form' : type;
}

export function findMissingDocumentTypes(
  requestedTypes: readonly string[],
  uploadedDocumentTypes: readonly string[],
): readonly string[] {
  return requestedTypes
    .map(renameProposalFormType)
    .filter((type) => !uploadedDocumentTypes.includes(type));
}

export interface ReferralFacts {
  savedQuote: Partial<MotorRecord>;
  localRecord?: MotorRecord;
  /** Whether this browser has changed the quote since the insurer received it. */
  isCorrected: boolean;
  requirements: Partial<Pick<Referral, 'documents' | 'isNeeded'>>;
  typesOnFile: readonly string[];
  /**
   * Whether missing documents can prove a correction, see `isReferralAnswerOutdated`. They can if the insurer reviews
   * corrections and the list of uploaded documents has loaded.
   */
  treatsMissingDocumentsAsCorrection?: boolean;
}

/**
 * The next step for the insurer's review: nothing, add documents, submit the quote, or notify the insurer that the
 * documents of a submitted quote are complete.
 */
export type ReferralStep = 'nothing' | 'documents' | 'submit' | 'notify';

/**
 * Whether the insurer's answer is about an earlier version of the quote. If only some of the required documents are
 * missing, they are required because of a later correction. If all are missing, the insurer has answered without
 * documents, and the answer still applies.
 */
function isReferralAnswerOutdated(
  quote: ReferredQuote,
  uploadedDocumentTypes: readonly string[],
): boolean {
  const { answer, documents, isNeeded } = quote.referral;
  const missingTypes = findMissingDocumentTypes(documents, uploadedDocumentTypes);
  const areOnlySomeMissing = missingTypes.length > 0 && missingTypes.length < documents.length;
  return isNeeded && areOnlySomeMissing && (!!answer || isReferralRejected(quote));
}

export function determineReferralAndNextStep({
  savedQuote,
  localRecord,
  isCorrected: isCorrectedHere,
  requirements,
  typesOnFile: uploadedDocumentTypes,
  treatsMissingDocumentsAsCorrection,
}: ReferralFacts): {
  isCorrected: boolean;
  nextStep: ReferralStep;
  referral: Referral;
} {
  const savedReferral = savedQuote.referral!;
  const referralBefore = localRecord?.referral ?? savedReferral;
  const mergedReferral = {
    ...savedReferral,
    // Status "A" means that the insurer still has to authorise the quote.
    isNeeded: requirements.isNeeded ?? (referralBefore.isNeeded || savedQuote.quoteStatus === 'A'),
    documents: requirements.documents ?? referralBefore.documents,
    policyId: savedReferral.policyId || referralBefore.policyId,
    isReceived: referralBefore.isReceived,
  };
  const answeredQuote = { quoteStatus: savedQuote.quoteStatus, referral: mergedReferral };
  const isCorrected =
    isCorrectedHere ||
    (!!treatsMissingDocumentsAsCorrection &&
      isReferralAnswerOutdated(answeredQuote, uploadedDocumentTypes));
  const isAnswerOutdated = isCorrected && !isPaid(savedQuote);
  const referral = isAnswerOutdated ? { ...mergedReferral, answer: '' } : mergedReferral;
  const needsNextStep = needsReferralStep(savedQuote, referral, isCorrected);
  const isUnsent = needsNextStep && (!referral.policyId || isCorrected);
  const stepIfNeeded = findMissingDocumentTypes(referral.documents, uploadedDocumentTypes).length
    ? 'documents'
    : isUnsent
      ? 'submit'
      : 'notify';
  const nextStep = needsNextStep ? stepIfNeeded : 'nothing';
  return { isCorrected, nextStep, referral: { ...referral, isUnsent } };
}

function needsReferralStep(
  quote: Partial<MotorRecord>,
  referral: Referral,
  isCorrected: boolean,
): boolean {
  if (!referral.isNeeded || isPaid(quote)) return false;
  // An incomplete proposal isn't submitted, because some of its fields still contain placeholders.
  if (findFirstIncompleteScreen({ ...newMotorRecord(), ...quote })) return false;
  if (isCorrected) return true;
  // Once the insurer has the quote, the only step left is a notification, which needs a policy ID.
  const isReceivedWithoutPolicyId =
    !referral.policyId && (!!referral.answer || !!referral.isReceived);
  const referredQuote = { quoteStatus: '', ...quote, referral };
  return (
    !isReceivedWithoutPolicyId &&
    !isReferralRejected(referredQuote) &&
    !isReferralApproved(referredQuote)
  );
}

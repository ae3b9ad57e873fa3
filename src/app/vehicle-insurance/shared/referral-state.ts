import { isPaid } from '../../common/product/paid';
import { MotorRecord, newMotorRecord, Referral } from './motor.model';
import { firstIncompleteScreen } from './motor.rules';

type ReferredQuote = Pick<MotorRecord, 'quoteStatus' | 'referral'>;

/** What the insurer says of a quote, unless that it has approved it. */
export function answerOtherThanApproved({ answer }: Referral): string {
  return /^approved/i.test(answer) ? '' : answer;
}

/** The insurer has looked at the quote, and sells it. That a quote is open to be sold doesn't tell: all are at first. */
export function isReferralApproved({ quoteStatus, referral }: ReferredQuote): boolean {
  const { answer, isNeeded } = referral;
  if (!isNeeded || !answer || isReferralRejected({ quoteStatus, referral })) return false;
  return quoteStatus === 'Q' || !answerOtherThanApproved(referral);
}

/** The answer counts before the status, which may be an old one. */
export function isReferralRejected({ quoteStatus, referral: { answer } }: ReferredQuote): boolean {
  return /^rejected/i.test(answer) || (quoteStatus === 'R' && !/^approved/i.test(answer));
}

export const SIGNED_FORM = 'Proposal Form';

/** Elsewhere a signed form stands in for the customer's consent. Here it is a document like others. */
export function renameSignedFormType(type: string): string {
  return type === SIGNED_FORM ? 'Proposal form' : type;
}

/** The documents that are still to be added. */
export function missingDocumentTypes(
  requestedTypes: readonly string[],
  typesOnFile: readonly string[],
): readonly string[] {
  return requestedTypes.map(renameSignedFormType).filter((type) => !typesOnFile.includes(type));
}

/** What is known of a quote that the insurer may have to approve. */
export interface ReferralFacts {
  /** The saved quote, as the reply tells it. */
  savedQuote: Partial<MotorRecord>;
  /** As this browser knows it. */
  localRecord?: MotorRecord;
  /** It says otherwise than when the insurer got it, as far as this browser knows. */
  isCorrected: boolean;
  /** What the insurer wants, as far as it says. */
  requirements: Partial<Pick<Referral, 'documents' | 'isNeeded'>>;
  /** The types of the documents that are there. */
  typesOnFile: readonly string[];
  /** Set if the insurer reviews corrections, and the list of documents has come: missing ones tell of a correction then. */
  areDocumentsKnown?: boolean;
}

/** "notify": the insurer has the quote, and hears that its documents are there. */
export type ReferralStep = 'nothing' | 'documents' | 'submit' | 'notify';

/**
 * Whether an answer is about an earlier state of the quote. The insurer answers once it has all documents that it wants, so if
 * only some of them are there, the quote was corrected since. If there are none, the insurer has approved it without any.
 */
function isAnswerOutdated(quote: ReferredQuote, onFile: readonly string[]): boolean {
  const { answer, documents, isNeeded } = quote.referral;
  const missing = missingDocumentTypes(documents, onFile);
  const isPartOnFile = missing.length > 0 && missing.length < documents.length;
  return isNeeded && isPartOnFile && (!!answer || isReferralRejected(quote));
}

/** How a quote stands with the insurer, and what has to be done for it. */
export function findNextReferralStep({
  savedQuote,
  localRecord,
  isCorrected: isCorrectedHere,
  requirements,
  typesOnFile,
  areDocumentsKnown,
}: ReferralFacts): {
  isCorrected: boolean;
  nextStep: ReferralStep;
  referral: Referral;
} {
  const savedReferral = savedQuote.referral!;
  const referralBefore = localRecord?.referral ?? savedReferral;
  const referralSoFar = {
    ...savedReferral,
    // Status "A": it still has to authorise it.
    isNeeded: requirements.isNeeded ?? (referralBefore.isNeeded || savedQuote.quoteStatus === 'A'),
    documents: requirements.documents ?? referralBefore.documents,
    policyId: savedReferral.policyId || referralBefore.policyId,
    isReceived: referralBefore.isReceived,
  };
  const answeredQuote = { quoteStatus: savedQuote.quoteStatus, referral: referralSoFar };
  const isCorrected =
    isCorrectedHere || (!!areDocumentsKnown && isAnswerOutdated(answeredQuote, typesOnFile));
  const isOutdated = isCorrected && !isPaid(savedQuote);
  const referral = isOutdated ? { ...referralSoFar, answer: '' } : referralSoFar;
  const needsStep = needsReferralStep(savedQuote, referral, isCorrected);
  const isUnsent = needsStep && (!referral.policyId || isCorrected);
  const step = missingDocumentTypes(referral.documents, typesOnFile).length
    ? 'documents'
    : isUnsent
      ? 'submit'
      : 'notify';
  const nextStep = needsStep ? step : 'nothing';
  return { isCorrected, nextStep, referral: { ...referral, isUnsent } };
}

function needsReferralStep(
  quote: Partial<MotorRecord>,
  referral: Referral,
  isCorrected: boolean,
): boolean {
  if (!referral.isNeeded || isPaid(quote)) return false;
  // Until it is complete, it has made-up entries.
  if (firstIncompleteScreen({ ...newMotorRecord(), ...quote })) return false;
  if (isCorrected) return true;
  // Without a number, nobody can tell the insurer more about the quote that it has.
  const isWithInsurer = !referral.policyId && (!!referral.answer || !!referral.isReceived);
  const referredQuote = { quoteStatus: '', ...quote, referral };
  return !isWithInsurer && !isReferralRejected(referredQuote) && !isReferralApproved(referredQuote);
}

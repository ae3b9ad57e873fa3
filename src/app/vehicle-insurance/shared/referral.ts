import { isPaid } from '../../common/record/paid';
import { MotorRecord, newMotorRecord, Referral } from './motor.model';
import { missingScreen } from './motor.rules';

type Judged = Pick<MotorRecord, 'quoteStatus' | 'referral'>;

/** What the insurer says of a quote, unless that it has approved it. */
export function otherAnswer({ answer }: Referral): string {
  return /^approved/i.test(answer) ? '' : answer;
}

/** The insurer has looked at the quote, and sells it. That a quote is open to be sold doesn't tell: all are at first. */
export function isApproved({ quoteStatus, referral }: Judged): boolean {
  const { answer, isNeeded } = referral;
  if (!isNeeded || !answer || isRejected({ quoteStatus, referral })) return false;
  return quoteStatus === 'Q' || !otherAnswer(referral);
}

/** The answer counts before the status, which may be an old one. */
export function isRejected({ quoteStatus, referral: { answer } }: Judged): boolean {
  return /^rejected/i.test(answer) || (quoteStatus === 'R' && !/^approved/i.test(answer));
}

export const SIGNED_FORM = 'Proposal Form';

/** Elsewhere a signed form stands in for the customer's consent. Here it is a document like others. */
export function ownType(type: string): string {
  return type === SIGNED_FORM ? 'Proposal form' : type;
}

/** The documents that are still to be added. */
export function lacking(wanted: readonly string[], onFile: readonly string[]): readonly string[] {
  return wanted.map(ownType).filter((type) => !onFile.includes(type));
}

/** What is known of a quote that the insurer may have to approve. */
export interface Known {
  /** The saved quote, as the reply tells it. */
  told: Partial<MotorRecord>;
  /** As this browser knows it. */
  here?: MotorRecord;
  /** It says otherwise than when the insurer got it. */
  isCorrected: boolean;
  /** What the insurer wants, as far as it says. */
  wants: Partial<Pick<Referral, 'documents' | 'isNeeded'>>;
  /** The types of the documents that are there. */
  onFile: readonly string[];
}

/** "news": the insurer has the quote, and hears that its documents are there. */
export type Due = 'nothing' | 'documents' | 'hand over' | 'news';

/** How a quote stands with the insurer, and what has to be done for it. */
export function standsAtInsurer({ told, here, isCorrected, wants, onFile }: Known): {
  due: Due;
  referral: Referral;
} {
  const ofQuote = told.referral!;
  const before = here?.referral ?? ofQuote;
  const referral = {
    ...ofQuote,
    // Status "A": it still has to authorise it.
    isNeeded: wants.isNeeded ?? (before.isNeeded || told.quoteStatus === 'A'),
    documents: wants.documents ?? before.documents,
    policyId: ofQuote.policyId || before.policyId,
    answer: isCorrected && !isPaid(told) ? '' : ofQuote.answer, // it was of another one
  };
  const isOpen = isDue(told, referral, isCorrected);
  const isUnsent = isOpen && (!referral.policyId || isCorrected);
  const toDo = lacking(referral.documents, onFile).length
    ? 'documents'
    : isUnsent
      ? 'hand over'
      : 'news';
  return { due: isOpen ? toDo : 'nothing', referral: { ...referral, isUnsent } };
}

function isDue(told: Partial<MotorRecord>, referral: Referral, isCorrected: boolean): boolean {
  if (!referral.isNeeded || isPaid(told)) return false;
  // Until it is complete, it has made-up entries.
  if (missingScreen({ ...newMotorRecord(), ...told })) return false;
  if (isCorrected) return true;
  // An answer without a number: the insurer has the quote, and nobody tells more about it.
  const isInHand = !referral.policyId && !!referral.answer;
  const judged = { quoteStatus: '', ...told, referral };
  return !isInHand && !isRejected(judged) && !isApproved(judged);
}

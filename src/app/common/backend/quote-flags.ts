import { QuoteFlags } from '../common.model';
import { Flag, yesNo } from './reply-values';

/** How back ends tell how far a quote has come: some flags have two names. */
export type FlagsReply = Partial<
  Record<keyof QuoteFlags | 'isOfflinePaymentDone' | 'PaymentStatus' | 'SendLinkToCustomer', Flag> &
    Record<'quoteStatus' | 'status', string>
>;

/** Any sign of a payment counts: its flag, that of a payment offline, or the status "B". */
export function flagsIn(reply: FlagsReply): QuoteFlags {
  const { isOfflinePaymentDone, isPaymentDone, PaymentStatus, quoteStatus, status } = reply;
  const hasStatus = [quoteStatus, status].includes('B');
  const payments = [hasStatus, isOfflinePaymentDone, isPaymentDone, PaymentStatus];
  return {
    isPaymentDone: yesNo(payments.some((flag) => yesNo(flag) === 'Yes')),
    sendLinkToCustomer: yesNo(reply.SendLinkToCustomer ?? reply.sendLinkToCustomer),
    declarations: yesNo(reply.declarations),
    documentUpload: yesNo(reply.documentUpload),
  };
}

export interface RejectionReply {
  declarationsReject?: Flag;
  rejectComment?: string;
}

/** Whether the insurer has rejected the declarations, and why. "No" stands for no comment, too. */
export function rejectionIn({ declarationsReject, rejectComment }: RejectionReply) {
  return { declarationsReject: yesNo(declarationsReject), rejectComment: rejectComment || 'No' };
}

/** A reply only ever raises the flags of a quote to "Yes", never back to "No". */
export function raiseFlags(record: QuoteFlags, flags: Partial<QuoteFlags>): void {
  for (const [flag, state] of Object.entries(flags)) {
    if (state === 'Yes') record[flag as keyof QuoteFlags] = 'Yes';
  }
}

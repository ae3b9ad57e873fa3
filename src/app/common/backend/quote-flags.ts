import { QuoteFlags, YesNo } from '../common.model';
import { Flag } from './reply-values';

/** How back ends tell how far a quote has come: some flags have two names. */
export type FlagsReply = Partial<
  Record<keyof QuoteFlags | 'isOfflinePaymentDone' | 'PaymentStatus' | 'SendLinkToCustomer', Flag> &
    Record<'quoteStatus' | 'status', string>
>;

/** A marker of how far a quote has come. A "yes" in small letters is a no there. */
export function markerIn(flag?: Flag): YesNo {
  return ['Yes', 'Y', 'true'].includes(String(flag)) ? 'Yes' : 'No';
}

/**
 * Any sign of a payment counts: its flag, or the status "B". What is only noted as paid offline, such as a cheque, may
 * still fail: it has a flag of its own.
 */
export function flagsIn(reply: FlagsReply): QuoteFlags & { isOfflinePaymentDone?: 'Yes' } {
  const { isOfflinePaymentDone, isPaymentDone, PaymentStatus, quoteStatus, status } = reply;
  const hasStatus = [quoteStatus, status].includes('B');
  const payments = [hasStatus, isPaymentDone, PaymentStatus];
  return {
    isPaymentDone: markerIn(payments.some((flag) => markerIn(flag) === 'Yes')),
    sendLinkToCustomer: markerIn(reply.SendLinkToCustomer ?? reply.sendLinkToCustomer),
    declarations: markerIn(reply.declarations),
    documentUpload: markerIn(reply.documentUpload),
    ...(markerIn(isOfflinePaymentDone) === 'Yes' && { isOfflinePaymentDone: 'Yes' }),
  };
}

/** The same of a saved quote, as far as it tells them: what it leaves out is no "No". */
export function toldFlags(saved: FlagsReply): Partial<QuoteFlags> {
  const flags = Object.entries(flagsIn(saved));
  return Object.fromEntries(flags.filter(([name, state]) => state === 'Yes' || name in saved));
}

/** Further markers, in the same way. */
export function toldMarkers<Name extends string>(
  saved: Partial<Record<Name, Flag>>,
  names: readonly Name[],
): Partial<Record<Name, YesNo>> {
  const told = names.filter((name) => name in saved).map((name) => [name, markerIn(saved[name])]);
  return Object.fromEntries(told) as Partial<Record<Name, YesNo>>;
}

export interface RejectionReply {
  declarationsReject?: Flag;
  rejectComment?: string;
}

/** Whether the insurer has rejected the declarations, and why. "No" stands for no comment, too. */
export function rejectionIn({ declarationsReject, rejectComment }: RejectionReply) {
  return { declarationsReject: markerIn(declarationsReject), rejectComment: rejectComment || 'No' };
}

/** A reply only ever raises the flags of a quote to "Yes", never back to "No". */
export function raiseFlags(record: QuoteFlags, flags: Partial<QuoteFlags>): void {
  for (const [flag, state] of Object.entries(flags)) {
    if (state === 'Yes') record[flag as keyof QuoteFlags] = 'Yes';
  }
}

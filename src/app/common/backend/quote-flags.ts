import { QuoteFlags, YesNo } from '../common.model';
import { ReplyFlag } from './reply-values';

/** How back ends tell how far a quote has come: some flags have two names. */
export type FlagsReply = Partial<
  Record<
    keyof QuoteFlags | 'isOfflinePaymentDone' | 'PaymentStatus' | 'SendLinkToCustomer',
    ReplyFlag
  > &
    Record<'quoteStatus' | 'status', string>
>;

/** A marker of how far a quote has come. A "yes" in small letters is a no there. */
export function toStrictYesNo(flag?: ReplyFlag): YesNo {
  return ['Yes', 'Y', 'true'].includes(String(flag)) ? 'Yes' : 'No';
}

/**
 * Any sign of a payment counts: its flag, or the status "B". What is only noted as paid offline, such as a cheque, may
 * still fail: it has a flag of its own.
 */
export function readQuoteFlags(reply: FlagsReply): QuoteFlags & { isOfflinePaymentDone?: 'Yes' } {
  const { isOfflinePaymentDone, isPaymentDone, PaymentStatus, quoteStatus, status } = reply;
  const isStatusPaid = [quoteStatus, status].includes('B');
  const payments = [isStatusPaid, isPaymentDone, PaymentStatus];
  return {
    isPaymentDone: toStrictYesNo(payments.some((flag) => toStrictYesNo(flag) === 'Yes')),
    sendLinkToCustomer: toStrictYesNo(reply.SendLinkToCustomer ?? reply.sendLinkToCustomer),
    declarations: toStrictYesNo(reply.declarations),
    documentUpload: toStrictYesNo(reply.documentUpload),
    ...(toStrictYesNo(isOfflinePaymentDone) === 'Yes' && { isOfflinePaymentDone: 'Yes' }),
  };
}

/** The same of a saved quote, as far as it tells them: what it leaves out is no "No". */
export function readSavedFlags(savedQuote: FlagsReply): Partial<QuoteFlags> {
  const flags = Object.entries(readQuoteFlags(savedQuote));
  return Object.fromEntries(flags.filter(([name, value]) => value === 'Yes' || name in savedQuote));
}

/** Further markers, in the same way. */
export function readNamedFlags<Name extends string>(
  savedQuote: Partial<Record<Name, ReplyFlag>>,
  names: readonly Name[],
): Partial<Record<Name, YesNo>> {
  const givenFlags = names
    .filter((name) => name in savedQuote)
    .map((name) => [name, toStrictYesNo(savedQuote[name])]);
  return Object.fromEntries(givenFlags) as Partial<Record<Name, YesNo>>;
}

export interface RejectionReply {
  declarationsReject?: ReplyFlag;
  rejectComment?: string;
}

/** Whether the insurer has rejected the declarations, and why. "No" stands for no comment, too. */
export function readRejection({ declarationsReject, rejectComment }: RejectionReply) {
  return {
    declarationsReject: toStrictYesNo(declarationsReject),
    rejectComment: rejectComment || 'No',
  };
}

/** A reply only ever raises the flags of a quote to "Yes", never back to "No". */
export function raiseFlags(record: QuoteFlags, flags: Partial<QuoteFlags>): void {
  for (const [flag, value] of Object.entries(flags)) {
    if (value === 'Yes') record[flag as keyof QuoteFlags] = 'Yes';
  }
}

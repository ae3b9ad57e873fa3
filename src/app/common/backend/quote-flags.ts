import { QuoteFlags, YesNo } from '../common.model';
import { ReplyFlag } from './reply-values';

/** Flags in a reply that say how far a quote has come. Some have two names. */
export type FlagsReply = Partial<
  Record<
    keyof QuoteFlags | 'isOfflinePaymentDone' | 'PaymentStatus' | 'SendLinkToCustomer',
    ReplyFlag
  > &
    Record<'quoteStatus' | 'status', string>
>;

/** Converts a flag that says how far a quote has come. Unlike for `isYes`, "yes" in lower case means "No". */
export function toStrictYesNo(flag?: ReplyFlag): YesNo {
  return ['Yes', 'Y', 'true'].includes(String(flag)) ? 'Yes' : 'No';
}

/**
 * A quote is paid if one of its flags or the status "B" says so. An offline payment that is only recorded, such as a
 * cheque, has a flag of its own, because it may still fail.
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

/** Returns only the flags that a saved quote has, because a missing flag doesn't mean "No". */
export function readSavedFlags(savedQuote: FlagsReply): Partial<QuoteFlags> {
  const flags = Object.entries(readQuoteFlags(savedQuote));
  return Object.fromEntries(flags.filter(([name, value]) => value === 'Yes' || name in savedQuote));
}

/** Like `readSavedFlags`, but for other flags, by name. */
export function readGivenFlags<Name extends string>(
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

/** Whether the insurer has rejected the declarations, and why. Without a comment, `rejectComment` is "No". */
export function readDeclarationRejection({ declarationsReject, rejectComment }: RejectionReply) {
  return {
    declarationsReject: toStrictYesNo(declarationsReject),
    rejectComment: rejectComment || 'No',
  };
}

/** Sets flags to "Yes", but never back to "No". */
export function copyYesFlags(record: QuoteFlags, flags: Partial<QuoteFlags>): void {
  for (const [flag, value] of Object.entries(flags)) {
    if (value === 'Yes') record[flag as keyof QuoteFlags] = 'Yes';
  }
}

import { QuoteFlags, YesNo } from '../common.model';
import { ReplyFlag } from './reply-values';

/** Flags in a reply that say how far the sale has come. Some replies use another name for the same flag. */
export type FlagsReply = Partial<
  Record<
    keyof QuoteFlags | 'isOfflinePaymentDone' | 'PaymentStatus' | 'SendLinkToCustomer',
    ReplyFlag
  > &
    Record<'quoteStatus' | 'status', string>
>;

/** Converts a flag of a reply to "Yes" or "No". Unlike `toYesNo`, it converts "yes" in lower case to "No". */
export function toYesNoByExactText(flag?: ReplyFlag): YesNo {
  return ['Yes', 'Y', 'true'].includes(String(flag)) ? 'Yes' : 'No';
}

/**
 * Reads a quote's flags. The quote is paid if a flag or the status "B" says so. `isOfflinePaymentDone` only means that
 * a payment, such as a cheque, is recorded. It may still fail.
 */
export function readQuoteFlags(reply: FlagsReply): QuoteFlags & { isOfflinePaymentDone?: 'Yes' } {
  const { isOfflinePaymentDone, isPaymentDone, PaymentStatus, quoteStatus, status } = reply;
  const hasPaidStatus = [quoteStatus, status].includes('B');
  const paymentFlags = [hasPaidStatus, isPaymentDone, PaymentStatus];
  return {
    isPaymentDone: toYesNoByExactText(
      paymentFlags.some((flag) => toYesNoByExactText(flag) === 'Yes'),
    ),
    sendLinkToCustomer: toYesNoByExactText(reply.SendLinkToCustomer ?? reply.sendLinkToCustomer),
    declarations: toYesNoByExactText(reply.declarations),
    documentUpload: toYesNoByExactText(reply.documentUpload),
    ...(toYesNoByExactText(isOfflinePaymentDone) === 'Yes' && { isOfflinePaymentDone: 'Yes' }),
  };
}

/**
 * Reads the flags of a saved quote. Leaves out flags that the quote doesn't have, because a missing flag doesn't mean
 * "No".
 */
export function readSavedQuoteFlags(savedQuote: FlagsReply): Partial<QuoteFlags> {
  const flags = Object.entries(readQuoteFlags(savedQuote));
  return Object.fromEntries(flags.filter(([name, value]) => value === 'Yes' || name in savedQuote));
}

export function readExistingFlags<Name extends string>(
  savedQuote: Partial<Record<Name, ReplyFlag>>,
  names: readonly Name[],
): Partial<Record<Name, YesNo>> {
  const existingFlags = names
    .filter((name) => name in savedQuote)
    .map((name) => [name, toYesNoByExactText(savedQuote[name])]);
  return Object.fromEntries(existingFlags) as Partial<Record<Name, YesNo>>;
}

export interface RejectionReply {
  declarationsReject?: ReplyFlag;
  rejectComment?: string;
}

export function readDeclarationRejection({ declarationsReject, rejectComment }: RejectionReply) {
  return {
    declarationsReject: toYesNoByExactText(declarationsReject),
    rejectComment: rejectComment || 'No',
  };
}

export function copyYesFlags(record: QuoteFlags, flags: Partial<QuoteFlags>): void {
  for (const [flag, value] of Object.entries(flags)) {
    if (value === 'Yes') record[flag as keyof QuoteFlags] = 'Yes';
  }
}

import { QuoteFlags } from '../common.model';
import { yesNo } from './reply-values';

export const FLAGS = [
  'isPaymentDone',
  'sendLinkToCustomer',
  'declarations',
  'documentUpload',
] as const satisfies readonly (keyof QuoteFlags)[];

export type FlagsReply = Partial<Record<keyof QuoteFlags | 'isOfflinePaymentDone', string>>;

/** A premium that was paid offline may be told of by that alone. */
export function flagsIn(reply: FlagsReply): QuoteFlags {
  const flags = Object.fromEntries(FLAGS.map((flag) => [flag, yesNo(reply[flag])]));
  if (yesNo(reply.isOfflinePaymentDone) === 'Yes') flags['isPaymentDone'] = 'Yes';
  return flags as unknown as QuoteFlags;
}

export interface RejectionReply {
  declarationsReject?: string;
  rejectComment?: string;
}

/** Whether the insurer has rejected the declarations, and why. "No" stands for no comment, too. */
export function rejectionIn({ declarationsReject, rejectComment }: RejectionReply) {
  return { declarationsReject: yesNo(declarationsReject), rejectComment: rejectComment || 'No' };
}

/** A reply only ever raises the flags of a quote to "Yes", never back to "No". */
export function raiseFlags(record: QuoteFlags, flags: Partial<QuoteFlags>): void {
  for (const flag of FLAGS) {
    if (flags[flag] === 'Yes') record[flag] = 'Yes';
  }
}

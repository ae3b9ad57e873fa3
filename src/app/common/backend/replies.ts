import { QuoteFlags } from '../common.model';
import { Outcome } from '../record/step';

export function accepted<T>(value: T): Outcome<T> {
  return { ok: true, value };
}

const UNEXPLAINED = 'This could not be done. Try again later';

/**
 * What the back end says goes to the user as it is, except "E-054": there is nothing there. With a
 * reason of ours, the screen knows what to say.
 */
export function refused(message?: string | null, code?: string, reason?: string): Outcome<never> {
  const text = message || (reason ? '' : UNEXPLAINED);
  return { ok: false, messages: text && code !== 'E-054' ? [text] : [], reason };
}

/** A reply only ever raises the flags of a quote to "Yes", never back to "No". */
export function raiseFlags(record: QuoteFlags, flags: Partial<QuoteFlags>): void {
  for (const flag of [
    'isPaymentDone',
    'sendLinkToCustomer',
    'declarations',
    'documentUpload',
  ] as const) {
    if (flags[flag] === 'Yes') record[flag] = 'Yes';
  }
}

import { QuoteFlags } from '../common.model';
import { Outcome } from '../record/step';

export function accepted<T>(value: T): Outcome<T> {
  return { ok: true, value };
}

/** What the back end says goes to the user as it is, except "E-054": there is nothing there. */
export function refused(message?: string | null, code?: string, reason?: string): Outcome<never> {
  return { ok: false, messages: message && code !== 'E-054' ? [message] : [], reason };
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

import { QuoteFlags } from '../common.model';

export const STAYS_AS_PAID = 'The premium is paid, so the proposal stays as it is';

/** A paid quote is only read from then on. */
export function isPaid(record: object): boolean {
  return (record as Partial<QuoteFlags>).isPaymentDone === 'Yes';
}

import { QuoteFlags } from '../common.model';

export const STAYS_AS_PAID = 'The premium has been paid, so the proposal can no longer be changed';

/** A paid quote is only read from then on. */
export function isPaid(record: object): boolean {
  return (record as Partial<QuoteFlags>).isPaymentDone === 'Yes';
}

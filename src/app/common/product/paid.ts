import { QuoteFlags } from '../common.model';

export const ALREADY_PAID_MESSAGE =
  'The premium has been paid, so the proposal can no longer be changed';

/** A paid quote can no longer be changed. */
export function isPaid(record: object): boolean {
  return (record as Partial<QuoteFlags>).isPaymentDone === 'Yes';
}

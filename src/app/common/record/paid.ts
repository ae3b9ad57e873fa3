import { QuoteFlags } from '../common.model';

/** A paid quote is only read from then on. */
export function isPaid(record: object): boolean {
  return (record as Partial<QuoteFlags>).isPaymentDone === 'Yes';
}

import { QuoteFlags } from '../common.model';
import { OpenRecord } from '../record/open-record';

/** A customer who has the link must find the plan that was shown. */
export function isLocked<R extends QuoteFlags>({ product, value }: OpenRecord<R>): boolean {
  return !product.staysOpen && value().sendLinkToCustomer === 'Yes';
}

import { QuoteFlags } from '../common.model';
import { Product } from './product';

interface Sale {
  product: Pick<Product<never>, 'staysOpen'>;
  value(): object;
}

/** A customer who has the link must find the family and the plan that were shown. */
export function isLocked({ product, value }: Sale): boolean {
  return !product.staysOpen && (value() as Partial<QuoteFlags>).sendLinkToCustomer === 'Yes';
}

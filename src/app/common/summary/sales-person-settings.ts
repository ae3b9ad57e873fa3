import { SalesPerson } from '../backend/policy-services-client';
import { ProductService } from '../backend/product.service';

export interface SalesPersonSettings<R> {
  backEnd: Pick<ProductService<R, unknown, unknown, unknown>, 'saveProposer'>;
  /** Returns the saved sales person, or an object without a `code` if there is none. */
  getSalesPerson(record: R): Partial<SalesPerson>;
  applySalesPerson(record: R, person: SalesPerson): void;
}

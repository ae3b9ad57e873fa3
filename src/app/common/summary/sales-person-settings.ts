import { SalesPerson } from '../backend/policy-services-client';
import { ProductService } from '../backend/product.service';

export interface SalesPersonSettings<R> {
  backEnd: Pick<ProductService<R, unknown, unknown, unknown>, 'saveProposer'>;
  /** The saved sales person. Without a `code`, none is saved. */
  salesPerson(record: R): Partial<SalesPerson>;
  applySalesPerson(record: R, person: SalesPerson): void;
}

import { SalesPerson } from '../backend/policy-services-client';
import { ProductService } from '../backend/product.service';

export interface SalesPersonSettings<R> {
  backEnd: Pick<ProductService<R, unknown, unknown, unknown>, 'saveProposer'>;
  /** Who is on record; without a code, nobody. */
  salesPerson(record: R): Partial<SalesPerson>;
  applySalesPerson(record: R, person: SalesPerson): void;
}

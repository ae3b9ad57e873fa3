import { SalesPerson } from '../backend/policy-services-client';
import { ProductService } from '../backend/product.service';

export interface SalesPersonSettings<R> {
  backEnd: Pick<ProductService<R, unknown, unknown, unknown>, 'saveProposer'>;
  /** Who is on record; without a code, nobody. */
  person(record: R): Partial<SalesPerson>;
  enter(record: R, person: SalesPerson): void;
}

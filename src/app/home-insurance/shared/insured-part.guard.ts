import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Product } from '../../common/product/product';
import { ModelDataService } from '../../common/session/model-data.service';
import { HomePolicyRecord } from './home.model';

/** Redirects from the form of a part that isn't insured to the first form, where the user chooses what to insure. */
export function insuredPartGuard<R extends HomePolicyRecord>(
  product: Product<R>,
  part: 'homeShield' | 'homeContent',
): CanActivateFn {
  return () =>
    !!inject(ModelDataService).getRecord(product)?.homeProduct[part] ||
    inject(Router).parseUrl(product.root);
}

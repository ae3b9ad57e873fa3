import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Product } from '../../common/product/product';
import { ModelDataService } from '../../common/session/model-data.service';
import { HomePolicyRecord } from './home.model';

/** A part that is not insured has nothing to ask: the start opens, where it can be chosen. */
export function insuredPartGuard<R extends HomePolicyRecord>(
  product: Product<R>,
  part: 'homeShield' | 'homeContent',
): CanActivateFn {
  return () =>
    !!inject(ModelDataService).getRecord(product)?.homeProduct[part] ||
    inject(Router).parseUrl(product.root);
}

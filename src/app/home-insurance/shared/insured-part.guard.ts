import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Product } from '../../common/product/product';
import { ModelDataService } from '../../common/session/model-data.service';
import { HomePolicyRecord } from './home.model';

/** Opens the first form, where the user can choose what to insure, instead of a form for a part that isn't insured. */
export function insuredPartGuard<R extends HomePolicyRecord>(
  product: Product<R>,
  part: 'homeShield' | 'homeContent',
): CanActivateFn {
  return () =>
    !!inject(ModelDataService).getRecord(product)?.homeProduct[part] ||
    inject(Router).parseUrl(product.root);
}

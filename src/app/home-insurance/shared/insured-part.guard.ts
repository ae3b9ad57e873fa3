import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Product } from '../../common/product/product';
import { ModelDataService } from '../../common/session/model-data.service';
import { HomePolicyRecord } from './home.model';

/**
 * Opens the form for the building or the contents only if they are insured. Otherwise, redirects to the first form,
 * where the user chooses what to insure.
 */
export function createInsuredSectionGuard<R extends HomePolicyRecord>(
  product: Product<R>,
  section: 'homeShield' | 'homeContent',
): CanActivateFn {
  return () =>
    !!inject(ModelDataService).getRecord(product)?.homeProduct[section] ||
    inject(Router).parseUrl(product.root);
}

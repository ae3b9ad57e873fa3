import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Product } from '../../common/product/product';
import { ModelDataService } from '../../common/session/model-data.service';

/**
 * Returns a guard for the price screen. It opens the first form instead if a saved quote omits details that every price
 * request needs.
 */
export function createPriceScreenGuard<R>(
  product: Pick<Product<R>, 'recordKey' | 'root' | 'steps'>,
  hasPriceDetails: (record: R) => boolean,
): CanActivateFn {
  const [[firstScreen]] = Object.values(product.steps);
  return () => {
    const record = inject(ModelDataService).getRecord<R>(product);
    return (
      !record ||
      hasPriceDetails(record) ||
      inject(Router).parseUrl(`${product.root}/${firstScreen}`)
    );
  };
}

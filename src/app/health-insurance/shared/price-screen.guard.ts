import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Product } from '../../common/product/product';
import { ModelDataService } from '../../common/session/model-data.service';

/** For a price screen: a saved quote doesn't always tell what each price needs. The first form asks. */
export function priceScreenGuard<R>(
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

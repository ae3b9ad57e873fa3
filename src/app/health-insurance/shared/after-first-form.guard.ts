import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Product } from '../../common/record/product';
import { ModelDataService } from '../../common/session/model-data.service';

/** For a price screen: a saved quote doesn't always tell what each price needs. The first form asks. */
export function afterFirstForm<R>(
  { recordKey, root, steps }: Pick<Product<R>, 'recordKey' | 'root' | 'steps'>,
  isPriceable: (record: R) => boolean,
): CanActivateFn {
  const [[first]] = Object.values(steps);
  return () => {
    const record = inject(ModelDataService).getPageModel<R>(recordKey);
    return !record || isPriceable(record) || inject(Router).parseUrl(`${root}/${first}`);
  };
}

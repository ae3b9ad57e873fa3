import { inject } from '@angular/core';
import { CanActivateChildFn, Router } from '@angular/router';
import { placeOf } from '../page/place';
import { ModelDataService } from './model-data.service';
import { Product } from './product';

/**
 * Screens after the first step need the record of a sale. Without one (an old bookmark, a new tab)
 * the product's start opens. A customer's link brings the quote along.
 */
export function saleGuard({ recordKey, root, steps }: Product<object>): CanActivateChildFn {
  return ({ queryParamMap }, { url }) => {
    const linked = queryParamMap.has('quoteid') || queryParamMap.has('quoteId');
    const needed = !linked && placeOf(steps, url).step > 1;
    return !needed || !!inject(ModelDataService).getPageModel(recordKey)
      ? true
      : inject(Router).parseUrl(root);
  };
}

import { inject } from '@angular/core';
import { CanActivateChildFn, ParamMap, Router } from '@angular/router';
import { ModelDataService } from '../session/model-data.service';
import { placeOf } from './place';
import { Product } from './product';

/**
 * Screens after the first need the record of a sale. Without one (an old bookmark, a new tab) the
 * product's start opens. A customer's link brings the quote along.
 */
export function saleGuard(product: Product<object>): CanActivateChildFn {
  return ({ queryParamMap }, { url }) => {
    const needed = !isLinked(queryParamMap) && !isFirst(product, url);
    return !needed || !!inject(ModelDataService).getPageModel(product.recordKey)
      ? true
      : inject(Router).parseUrl(product.root);
  };
}

/**
 * Once a sale has ended, its screens lead to its end, until the next sale begins. A customer's link
 * may be about another quote.
 */
export function endedSaleGuard(product: Product<object>): CanActivateChildFn {
  return ({ queryParamMap }, { url }) => {
    const end = inject(ModelDataService).getPageModel('thankyouModel');
    return !end || isLinked(queryParamMap) || isFirst(product, url)
      ? true
      : inject(Router).createUrlTree([product.root, 'thank-you'], { queryParams: end });
  };
}

function isLinked(query: ParamMap): boolean {
  return query.has('quoteid') || query.has('quoteId');
}

/** Also true of the screens beside the steps. */
function isFirst(product: Product<object>, address: string): boolean {
  return placeOf(product, address).back === '/';
}

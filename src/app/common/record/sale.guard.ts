import { inject } from '@angular/core';
import { CanActivateChildFn, ParamMap, Router } from '@angular/router';
import { forgetJourneys } from '../session/journeys';
import { ModelDataService } from '../session/model-data.service';
import { isPaid } from './paid';
import { placeOf, summaryOf } from './place';
import { Product } from './product';

/**
 * Forms after the first need the record of a sale. Without one (an old bookmark, a new tab) the product's
 * start opens. A customer's link brings the quote along. A paid quote is only read: its forms lead to the
 * summary, and the first one begins the next sale, as it does after any sale's end.
 */
export function saleGuard(product: Product<object>): CanActivateChildFn {
  return ({ queryParamMap, routeConfig }, { url }) => {
    // Entries open the product's start at addresses of their own.
    const address = url.startsWith(product.root) ? url : `${product.root}/${routeConfig?.path}`;
    const { step, back } = placeOf(product, address);
    if (!step || isLinked(queryParamMap)) return true;
    const pages = inject(ModelDataService);
    const record = pages.getPageModel<object>(product.recordKey);
    const isOver = !!record && isPaid(record);
    if (back === '/') {
      if (isOver || pages.getPageModel('thankyouModel')) forgetJourneys();
      return true;
    }
    const summary = summaryOf(product);
    if (record && (!isOver || url.split('?')[0] === summary)) return true;
    return inject(Router).parseUrl(record ? summary : product.root);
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

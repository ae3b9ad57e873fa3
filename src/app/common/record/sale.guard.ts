import { inject } from '@angular/core';
import { CanActivateChildFn, ParamMap, Router } from '@angular/router';
import { forgetJourneys } from '../session/journeys';
import { ModelDataService } from '../session/model-data.service';
import { isPaid } from './paid';
import { placeOf, summaryOf } from './place';
import { Product } from './product';

/** No sale begins there. */
const BESIDE_SALE = /thank-you|search-pending-quotes|retrieveQuote/;

/**
 * Screens after the first need the record of a sale. Without one (an old bookmark, a new tab) the
 * product's start opens. A customer's link brings the quote along.
 *
 * Once a sale is over, its forms lead to the summary, and the first one begins the next sale: a paid
 * quote must not be written over.
 */
export function saleGuard(product: Product<object>): CanActivateChildFn {
  return ({ queryParamMap }, { url }) => {
    if (isLinked(queryParamMap)) return true;
    const pages = inject(ModelDataService);
    const record = pages.getPageModel<object>(product.recordKey);
    const isOver = !!pages.getPageModel('thankyouModel') || isPaid(record ?? {});
    if (isFirst(product, url)) {
      if (isOver && !BESIDE_SALE.test(url)) forgetJourneys();
      return true;
    }
    if (!record) return inject(Router).parseUrl(product.root);
    return isOver && isForm(product, url) ? inject(Router).parseUrl(summaryOf(product)) : true;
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

/** The last step is for checking and paying. */
function isForm(product: Product<object>, address: string): boolean {
  const { step, of } = placeOf(product, address);
  return step < of;
}

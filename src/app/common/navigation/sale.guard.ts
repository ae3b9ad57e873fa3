import { inject } from '@angular/core';
import { CanActivateChildFn, ParamMap, Router } from '@angular/router';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { positionOf, summaryAddress } from '../product/screen-addresses';
import { outdatedForm } from '../record/next-address';
import { notesOf } from '../saved-quote/quote-notes';
import { clearLastSale } from '../session/clear-last-sale';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { canOpenForm } from './form.guard';
import { canLeaveForSearch } from './leave';

const END = /thank-you/;

/**
 * Forms after the first need the record of a sale. Without one (an old bookmark, a new tab) the product's
 * start opens. A customer's link brings the quote along. A quote that is paid, or whose sale has ended, is
 * only read: its forms lead to the summary, which knows how it stands, and the first one begins the next sale.
 */
export function saleGuard(product: Product<object>): CanActivateChildFn {
  return ({ queryParamMap }, { url }) => {
    const [path] = url.split('?');
    const summary = summaryAddress(product);
    if (product.searchScreens.some((screen) => path === `${product.root}/${screen}`)) {
      return canLeaveForSearch();
    }
    const pageModels = inject(ModelDataService);
    const record = pageModels.getRecord(product);
    // The mail may have cut the number off. The summary says what to do then.
    const isCutOff = !record && !inject(SellerService).hasHome() && product.foundBy !== 'home';
    if (END.test(path) || (path === summary && (isLinked(queryParamMap) || isCutOff))) return true;
    const isOver = !!pageModels.getPageModel('thankyouModel') || isPaid(record ?? {});
    const isNew = queryParamMap.get('status') === 'new';
    if (isFirst(product, path)) {
      if (isOver) clearLastSale();
      return isOver || isNew || !record ? true : canOpenForm(product, path);
    }
    if (record && !isOver && path === summary) {
      // Whoever has left that form may come from a list of quotes.
      const outdated = outdatedForm(product, record, notesOf(pageModels, product.quoteId(record)));
      if (outdated) return inject(Router).parseUrl(outdated);
    }
    if (record && (!isOver || path === summary)) return canOpenForm(product, path);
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

/** Also true of what lies outside the steps: other ways in, and the screens beside the sale. */
function isFirst(product: Product<object>, address: string): boolean {
  return positionOf(product, address).back === '/';
}

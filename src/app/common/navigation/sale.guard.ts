import { inject } from '@angular/core';
import { CanActivateChildFn, ParamMap, Router } from '@angular/router';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { stepPositionOf, summaryAddress } from '../product/screen-addresses';
import { outdatedFormAddress } from '../record/next-address';
import { getQuoteNotes } from '../saved-quote/quote-notes';
import { clearLastSale } from '../session/clear-last-sale';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { canOpenForm } from './form.guard';
import { canLeaveForSearch } from './leave';

const THANK_YOU_PATH = /thank-you/;

/**
 * Forms after the first need the record of a sale. Without one (an old bookmark, a new tab) the product's
 * start opens. A customer's link brings the quote along. A quote that is paid, or whose sale has ended, is
 * only read: its forms lead to the summary, which knows how it stands, and the first one begins the next sale.
 */
export function saleGuard(product: Product<object>): CanActivateChildFn {
  return ({ queryParamMap }, { url }) => {
    const [path] = url.split('?');
    const summaryPath = summaryAddress(product);
    if (product.searchScreens.some((screen) => path === `${product.root}/${screen}`)) {
      return canLeaveForSearch();
    }
    const pageModels = inject(ModelDataService);
    const record = pageModels.getRecord(product);
    // The mail may have cut the number off. The summary says what to do then.
    const isQuoteIdMissing =
      !record && !inject(SellerService).hasHomeScreen() && product.foundBy !== 'home';
    if (
      THANK_YOU_PATH.test(path) ||
      (path === summaryPath && (hasQuoteId(queryParamMap) || isQuoteIdMissing))
    )
      return true;
    const hasEnded = !!pageModels.getPageModel('reportedEnd') || isPaid(record ?? {});
    const isNew = queryParamMap.get('status') === 'new';
    if (leadsBackHome(product, path)) {
      if (hasEnded) clearLastSale();
      return hasEnded || isNew || !record ? true : canOpenForm(product, path);
    }
    if (record && !hasEnded && path === summaryPath) {
      // Whoever has left that form may come from a list of quotes.
      const outdatedAddress = outdatedFormAddress(
        product,
        record,
        getQuoteNotes(pageModels, product.quoteId(record)),
      );
      if (outdatedAddress) return inject(Router).parseUrl(outdatedAddress);
    }
    if (record && (!hasEnded || path === summaryPath)) return canOpenForm(product, path);
    return inject(Router).parseUrl(record ? summaryPath : product.root);
  };
}

/**
 * Once a sale has ended, its screens lead to its end, until the next sale begins. A customer's link
 * may be about another quote.
 */
export function endedSaleGuard(product: Product<object>): CanActivateChildFn {
  return ({ queryParamMap }, { url }) => {
    const saleEnd = inject(ModelDataService).getPageModel('reportedEnd');
    return !saleEnd || hasQuoteId(queryParamMap) || leadsBackHome(product, url)
      ? true
      : inject(Router).createUrlTree([product.root, 'thank-you'], { queryParams: saleEnd });
  };
}

function hasQuoteId(query: ParamMap): boolean {
  return query.has('quoteid') || query.has('quoteId');
}

/** Also true of what lies outside the steps: other ways in, and the screens beside the sale. */
function leadsBackHome(product: Product<object>, address: string): boolean {
  return stepPositionOf(product, address).backAddress === '/';
}

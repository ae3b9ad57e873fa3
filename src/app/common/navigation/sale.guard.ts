import { inject } from '@angular/core';
import { CanActivateChildFn, ParamMap, Router } from '@angular/router';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { getStepPosition, getSummaryAddress } from '../product/screen-addresses';
import { getOutdatedFormAddress } from '../record/next-address';
import { getQuoteNotes } from '../saved-quote/quote-notes';
import { clearLastSaleStorage } from '../session/clear-last-sale';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { canOpenForm } from './form.guard';
import { canLeaveForSearch } from './leave';

const THANK_YOU_PATH = /thank-you/;

/**
 * Guards the screens of a sale. Without a record, for example from an old bookmark or in a new tab, the first form
 * opens instead. A customer's link contains the quote ID. If a quote is paid or its sale has ended, its forms redirect
 * to the summary, and the first form begins the next sale.
 */
export function saleGuard(product: Product<object>): CanActivateChildFn {
  return ({ queryParamMap }, { url }) => {
    const [path] = url.split('?');
    const summaryPath = getSummaryAddress(product);
    if (product.searchScreens.some((screen) => path === `${product.root}/${screen}`)) {
      return canLeaveForSearch();
    }
    const pageModels = inject(ModelDataService);
    const record = pageModels.getRecord(product);
    // The mail program may have cut the quote ID off the link. The summary then says what to do.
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
      if (hasEnded) clearLastSaleStorage();
      return hasEnded || isNew || !record ? true : canOpenForm(product, path);
    }
    if (record && !hasEnded && path === summaryPath) {
      // A form may still be outdated, because the user has left it and opened the quote again from a list.
      const outdatedAddress = getOutdatedFormAddress(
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
 * After the end of a sale, its screens redirect to the thank-you page until the next sale begins. A customer's link
 * still opens, because it may be about another quote.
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

/**
 * Whether the back arrow leads to the home page: on the first form, and on screens outside the steps, such as other
 * entry pages.
 */
function leadsBackHome(product: Product<object>, address: string): boolean {
  return getStepPosition(product, address).backAddress === '/';
}

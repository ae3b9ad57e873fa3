import { inject } from '@angular/core';
import { CanActivateChildFn, ParamMap, Router } from '@angular/router';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { getStepPosition, getSummaryAddress } from '../product/screen-addresses';
import { getOutdatedFormAddress } from '../record/next-address';
import { getLocalQuoteState } from '../saved-quote/local-quote-state';
import { clearLastSaleStorage } from '../session/clear-last-sale';
import { ModelDataService } from '../session/model-data.service';
import { SellerService } from '../session/seller.service';
import { checkQuoteBeforeOpeningForm } from './form.guard';
import { confirmLeavingForSearch } from './leave';

const THANK_YOU_PATH = /thank-you/;

/**
 * Returns the guard for the screens of a sale. If there is no record, for example in a new tab, the guard opens the
 * first form. A customer's link, which has the quote ID, opens the summary instead. After a payment, the summary opens
 * in place of the forms, except for the first form, which begins the next sale.
 */
export function createSaleGuard(product: Product<object>): CanActivateChildFn {
  return ({ queryParamMap }, { url }) => {
    const [path] = url.split('?');
    const summaryPath = getSummaryAddress(product);
    if (product.searchScreens.some((screen) => path === `${product.root}/${screen}`)) {
      return confirmLeavingForSearch();
    }
    const pageModels = inject(ModelDataService);
    const record = pageModels.getRecord(product);
    // Opens the summary even if a mail program has cut off the quote ID from a customer's link. The summary then tells
    // the customer what to do.
    const mayBeIncompleteLink =
      !record && !inject(SellerService).canOpenHomeScreen() && product.foundBy !== 'home';
    if (
      THANK_YOU_PATH.test(path) ||
      (path === summaryPath && (hasQuoteIdParameter(queryParamMap) || mayBeIncompleteLink))
    )
      return true;
    const hasSaleEnded = !!pageModels.getPageModel('reportedEnd') || isPaid(record ?? {});
    const startsNewSale = queryParamMap.get('status') === 'new';
    if (doesBackArrowOpenHome(product, path)) {
      if (hasSaleEnded) clearLastSaleStorage();
      return hasSaleEnded || startsNewSale || !record
        ? true
        : checkQuoteBeforeOpeningForm(product, path);
    }
    if (record && !hasSaleEnded && path === summaryPath) {
      // Opens a form that the user has to check again because of a change on another screen. Otherwise, users who open
      // the quote from a list could skip it.
      const outdatedAddress = getOutdatedFormAddress(
        product,
        record,
        getLocalQuoteState(pageModels, product.quoteId(record)),
      );
      if (outdatedAddress) return inject(Router).parseUrl(outdatedAddress);
    }
    if (record && (!hasSaleEnded || path === summaryPath))
      return checkQuoteBeforeOpeningForm(product, path);
    return inject(Router).parseUrl(record ? summaryPath : product.root);
  };
}

/**
 * Returns a guard that opens the thank-you page instead of the screens of a sale that has ended. The first form still
 * opens, to begin the next sale, and so does a customer's link, which may be about another quote.
 */
export function createThankYouRedirectGuard(product: Product<object>): CanActivateChildFn {
  return ({ queryParamMap }, { url }) => {
    const thankYouParameters = inject(ModelDataService).getPageModel('reportedEnd');
    return !thankYouParameters ||
      hasQuoteIdParameter(queryParamMap) ||
      doesBackArrowOpenHome(product, url)
      ? true
      : inject(Router).createUrlTree([product.root, 'thank-you'], {
          queryParams: thankYouParameters,
        });
  };
}

function hasQuoteIdParameter(query: ParamMap): boolean {
  return query.has('quoteid') || query.has('quoteId');
}

/**
 * Whether the back arrow on the screen at `screenAddress` leads to the home page. This applies to the first form and to
 * screens outside `Product.steps`.
 */
function doesBackArrowOpenHome(product: Product<object>, screenAddress: string): boolean {
  return getStepPosition(product, screenAddress).backAddress === '/';
}

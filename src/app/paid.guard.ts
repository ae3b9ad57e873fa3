import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { isPaid } from './common/product/paid';
import { Product } from './common/product/product';
import { getSummaryAddress } from './common/product/screen-addresses';
import { ModelDataService } from './common/session/model-data.service';
import { hasCustomerAgreed, SummaryRecord } from './common/summary/summary.rules';

/**
 * Opens the summary instead of the consent page or the KYC check if the quote is already paid, for example when the
 * user opens an old address. The consent page still opens if the customer has paid offline, but hasn't agreed yet.
 */
export function createPaidQuoteRedirectGuard(guardedScreen: 'consent' | 'kyc'): CanActivateFn {
  return async ({ queryParamMap }) => {
    const pageModels = inject(ModelDataService);
    const router = inject(Router);
    const products: readonly Product<object>[] = Object.values(await import('./products'));
    const product = products.find(
      (candidate) => candidate[guardedScreen]?.key === queryParamMap.get('productName'),
    );
    const record = product && (pageModels.getRecord(product) as SummaryRecord | undefined);
    const isScreenNoLongerNeeded =
      !!record && isPaid(record) && (guardedScreen === 'kyc' || hasCustomerAgreed(record));
    return isScreenNoLongerNeeded ? router.parseUrl(getSummaryAddress(product)) : true;
  };
}

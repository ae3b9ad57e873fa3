import { inject } from '@angular/core';
import { CanActivateChildFn, Router, Routes } from '@angular/router';
import { ModelDataService } from '../common/session/model-data.service';
import { SellerService } from '../common/session/seller.service';
import { topUpRoutes } from '../health-insurance/varel-topup/varel-topup.routes';
import { BANKS_EDITION } from './banks-edition';
import { HEALTH } from './health.product';

/**
 * Only the bank's staff and the call centre make quotes here; the employees of Tamrin do it on a page of
 * their own. A quote that is open goes on for everybody.
 */
const sellersGuard: CanActivateChildFn = (_, { url }) => {
  const [path] = url.split('?');
  const { enableCallcenterProducts, enableruvivoProducts, enableTamrinTopUp } =
    inject(SellerService).flags();
  const isOpen = !!inject(ModelDataService).getPageModel(HEALTH.recordKey);
  const isNew = path.endsWith('/health-premium-form') && !isOpen;
  const isSearch = path.endsWith('/search-pending-quotes');
  const mayStart = enableCallcenterProducts || enableruvivoProducts;
  if (mayStart || !(isNew || (isSearch && !enableTamrinTopUp))) return true;
  return inject(Router).parseUrl('/');
};

export default [
  { path: '', canActivateChild: [sellersGuard], children: topUpRoutes(HEALTH, BANKS_EDITION) },
] satisfies Routes;

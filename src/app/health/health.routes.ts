import { inject } from '@angular/core';
import { CanActivateChildFn, Router, Routes } from '@angular/router';
import { isPaid } from '../common/record/paid';
import { ModelDataService } from '../common/session/model-data.service';
import { SellerService } from '../common/session/seller.service';
import { topUpRoutes } from '../health-insurance/varel-topup/varel-topup.routes';
import { BANKS_EDITION } from './banks-edition';
import { HealthPolicyModel } from './health.model';
import { HEALTH } from './health.product';

/**
 * Only the bank's staff and the call centre make quotes here; the employees of Tamrin do it on a page of
 * their own. A quote that is open goes on for everybody.
 */
const sellersGuard: CanActivateChildFn = ({ queryParamMap }, { url }) => {
  const [path] = url.split('?');
  const { enableCallcenterProducts, enableruvivoProducts, enableTamrinTopUp } =
    inject(SellerService).flags();
  if (enableCallcenterProducts || enableruvivoProducts) return true;
  const ownStart = inject(Router).parseUrl(enableTamrinTopUp ? '/tamrin-topup?status=new' : '/');
  if (path.endsWith('/search-pending-quotes')) return enableTamrinTopUp || ownStart;
  const isNew = queryParamMap.get('status') === 'new' || !isOpen(inject(ModelDataService));
  return path.endsWith('/health-premium-form') && isNew ? ownStart : true;
};

/** The first form begins the next sale once one has ended. */
function isOpen(pages: ModelDataService): boolean {
  const record = pages.getPageModel<HealthPolicyModel>(HEALTH.recordKey);
  return !!record && !isPaid(record) && !pages.getPageModel('thankyouModel');
}

export default [
  { path: '', canActivateChild: [sellersGuard], children: topUpRoutes(HEALTH, BANKS_EDITION) },
] satisfies Routes;

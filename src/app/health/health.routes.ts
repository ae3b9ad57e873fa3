/*
 * Decides which pages of the banks' top-up a user can open and which product they belong to. Two
 * paths have a variant for employees of Tamrin, chosen while the router matches the address.
 * Whatever they leave goes to the general routes, where a guard runs for the child pages and lets
 * the user pass or redirects to another page. Both decisions read the seller's flags anew each
 * time.
 */
import { inject } from '@angular/core';
import { CanActivateChildFn, CanMatchFn, Route, Router, Routes } from '@angular/router';
import { isPaid } from '../common/product/paid';
import { ModelDataService } from '../common/session/model-data.service';
import { SellerService } from '../common/session/seller.service';
import { createHealthSaleRoutes } from '../health-insurance/shared/health.routes';
import { createTopUpRoutes } from '../health-insurance/varel-topup/varel-topup.routes';
import { VarelTopupService } from '../health-insurance/varel-topup/varel-topup.service';
import { BANKS_TOP_UP_EDITION, canSellBanksEdition } from './banks-edition';
import { BANKS_TOP_UP, EMPLOYEES_TOP_UP } from './health.product';

/** Forms that employees of Tamrin don't use, each with the page that replaces it. */
const TAMRIN_EMPLOYEE_PAGES = [
  [/health-premium|insurer-details|medical-questions/, '/tamrin-topup/insured-details'],
  [/additional-medical|proposer-details/, '/tamrin-topup/proposer-details'],
] as const;

/**
 * Guards the banks' edition, where only Ruvivo's staff and the call centre can start a quote. Employees of Tamrin are
 * redirected to their own pages. Other users can only continue an open quote.
 */
const banksEditionGuard: CanActivateChildFn = ({ queryParamMap }, { url }) => {
  // The query is cut off, because `endsWith` would fail on an address such as
  // `/health-premium-form?status=new`.
  const [path] = url.split('?');
  const flags = inject(SellerService).getSellerFlags();
  if (canSellBanksEdition(flags)) return true;
  const { enableTamrinTopUp } = flags;
  const startPage = inject(Router).parseUrl(enableTamrinTopUp ? '/tamrin-topup?status=new' : '/');
  if (path.endsWith('/search-pending-quotes')) return enableTamrinTopUp || startPage;
  // With `status=new`, the form counts as a new quote even if a sale is open. Without it, an open
  // sale lets the user return to the form.
  const isNewQuote =
    queryParamMap.get('status') === 'new' || !hasUnfinishedTopUpSale(inject(ModelDataService));
  if (path.endsWith('/health-premium-form') && isNewQuote) return startPage;
  // The first pattern also matches `/health-premium-form`, so an employee with an open quote goes
  // on to `/tamrin-topup/insured-details`. Pages that match neither pattern, such as the policy
  // summary, open normally.
  const employeePage =
    enableTamrinTopUp && TAMRIN_EMPLOYEE_PAGES.find(([formPattern]) => formPattern.test(path))?.[1];
  return employeePage ? inject(Router).parseUrl(employeePage) : true;
};

function hasUnfinishedTopUpSale(pageModels: ModelDataService): boolean {
  const record = pageModels.getRecord(BANKS_TOP_UP);
  return !!record && !isPaid(record) && !pageModels.getPageModel('reportedEnd');
}

/** Employees of Tamrin have their own routes, because their sale has other steps. */
const canMatchTamrinEmployee: CanMatchFn = () => {
  const flags = inject(SellerService).getSellerFlags();
  // If this is false, the router tries the later routes, so other users get the general page at
  // the same path.
  return !!flags.enableTamrinTopUp && !canSellBanksEdition(flags);
};

function createTamrinEmployeeRoute(path: string, loadComponent: Route['loadComponent']): Route {
  // The empty path shows the component at the parent's own address.
  const childRoutes: Routes = [{ path: '', pathMatch: 'full', loadComponent }];
  return {
    path,
    canMatch: [canMatchTamrinEmployee],
    children: createHealthSaleRoutes(
      EMPLOYEES_TOP_UP,
      VarelTopupService,
      BANKS_TOP_UP_EDITION,
      childRoutes,
    ),
  };
}

/**
 * The first matching route wins. The employees' routes must come before the empty path, which
 * would otherwise take their addresses.
 */
export default [
  createTamrinEmployeeRoute(
    'policy-summary',
    () => import('../health-insurance/varel-topup/policy-summary/policy-summary.component'),
  ),
  createTamrinEmployeeRoute(
    'offlinepayments',
    () => import('../health-insurance/shared/screens/offlinepayments.component'),
  ),
  {
    path: '',
    canActivateChild: [banksEditionGuard],
    children: createTopUpRoutes(BANKS_TOP_UP, BANKS_TOP_UP_EDITION),
  },
] satisfies Routes;

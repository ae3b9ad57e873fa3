import { inject } from '@angular/core';
import { CanActivateFn, Router, Routes } from '@angular/router';
import { SellerService } from '../common/session/seller.service';
import { createHealthProductRules } from '../health-insurance/shared/health-rules';
import { createHealthSaleRoutes } from '../health-insurance/shared/health.routes';
import { VarelTopupService } from '../health-insurance/varel-topup/varel-topup.service';
import { BANKS_TOP_UP_EDITION } from '../health/banks-edition';
import { TAMRIN_TOPUP } from './tamrin-topup.product';

/** Redirects users to the page that asks for their employee number, if the bank hasn't confirmed the number yet. */
const employeesGuard: CanActivateFn = () =>
  inject(SellerService).getSellerFlags().enableTamrinTopUp ||
  inject(Router).parseUrl('/tamrintopup');

const SALE_ARGUMENTS = [TAMRIN_TOPUP, VarelTopupService, BANKS_TOP_UP_EDITION] as const;
const saleRules = createHealthProductRules(...SALE_ARGUMENTS);

const screenRoutes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'insured-details' },
  {
    path: 'insured-details',
    loadComponent: () => import('./insured-details/insured-details.component'),
  },
  {
    path: 'proposer-details',
    loadComponent: () =>
      import('../health-insurance/varel-topup/proposer-details/proposer-details.component'),
  },
];

export default [
  {
    path: '',
    canActivate: [employeesGuard],
    children: createHealthSaleRoutes(...SALE_ARGUMENTS, screenRoutes, {
      ...saleRules,
      // Returns one of this edition's two pages. The second page asks for the illnesses and the proposer, the first
      // page for everything else.
      findFirstIncompleteScreen: (...saleArguments) => {
        const screen = saleRules.findFirstIncompleteScreen(...saleArguments);
        const isAskedOnSecondPage = ['additional-medical', 'proposer-details'].includes(screen);
        return (
          screen && `tamrin-topup/${isAskedOnSecondPage ? 'proposer-details' : 'insured-details'}`
        );
      },
    }),
  },
] satisfies Routes;

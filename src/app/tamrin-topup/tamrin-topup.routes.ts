import { inject } from '@angular/core';
import { CanActivateFn, Router, Routes } from '@angular/router';
import { saleGuard } from '../common/record/sale.guard';
import { SellerService } from '../common/session/seller.service';
import { saleProviders } from '../health-insurance/shared/health.routes';
import { VarelTopupService } from '../health-insurance/varel-topup/varel-topup.service';
import { BANKS_EDITION } from '../health/banks-edition';
import { TAMRIN_TOPUP } from './tamrin-topup.model';

/** They come in where their number is checked. */
const employeesOnly: CanActivateFn = () =>
  inject(SellerService).flags().enableTamrinTopUp || inject(Router).parseUrl('/tamrintopup');

export default [
  {
    path: '',
    title: TAMRIN_TOPUP.name,
    canActivate: [employeesOnly],
    canActivateChild: [saleGuard(TAMRIN_TOPUP)],
    providers: saleProviders(TAMRIN_TOPUP, VarelTopupService, BANKS_EDITION),
    children: [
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
    ],
  },
] satisfies Routes;

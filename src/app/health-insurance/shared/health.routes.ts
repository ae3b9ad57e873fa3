import { Type } from '@angular/core';
import { Routes } from '@angular/router';
import { createSaleRoutes } from '../../common/navigation/sale.routes';
import { Product } from '../../common/product/product';
import { createHealthProductRules } from './health-rules';
import {
  BACK_END,
  HealthBackEnd,
  HealthSaleSettings,
  PRODUCT,
  SALE_SETTINGS,
} from './health-sale-settings';
import { HealthPolicyRecord } from './health.model';

/**
 * Returns the routes of a health product, including the screens that all health products share. `productScreens`: the
 * product's own screens. They can replace shared screens with the same path.
 */
export function createRoutesWithSharedScreens<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Type<HealthBackEnd<R>>,
  saleSettings: HealthSaleSettings<R>,
  productScreens: Routes,
): Routes {
  return createHealthSaleRoutes(product, backEnd, saleSettings, [
    ...productScreens,
    ...SHARED_SCREENS,
  ]);
}

/** Returns the routes of a health product. `screens`: all its screens, because this doesn't add the shared ones. */
export function createHealthSaleRoutes<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Type<HealthBackEnd<R>>,
  saleSettings: HealthSaleSettings<R>,
  screens: Routes,
  productRules = createHealthProductRules(product, backEnd, saleSettings),
): Routes {
  return createSaleRoutes(
    product,
    screens,
    productRules,
    { provide: PRODUCT, useValue: product },
    backEnd,
    { provide: BACK_END, useExisting: backEnd },
    { provide: SALE_SETTINGS, useValue: saleSettings },
  );
}

const SHARED_SCREENS: Routes = [
  { path: 'insurer-details', loadComponent: () => import('./screens/insurer-details.component') },
  {
    path: 'medical-questions',
    loadComponent: () => import('./screens/medical-questions.component'),
  },
  {
    path: 'additional-medical',
    loadComponent: () => import('./screens/additional-medical.component'),
  },
  { path: 'offlinepayments', loadComponent: () => import('./screens/offlinepayments.component') },
  { path: 'thank-you', loadComponent: () => import('./screens/thank-you.component') },
  {
    path: 'search-pending-quotes',
    loadComponent: () => import('./screens/search-pending-quotes.component'),
  },
];

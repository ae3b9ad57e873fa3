/*
 * Builds one parent route with an empty path that holds a product's screens, providers and guards.
 * The guards are made once per call and run for the child routes. If a product has both, the
 * thank-you redirect is listed ahead of the sale guard, so its redirect takes precedence.
 */
import { Provider } from '@angular/core';
import { Routes } from '@angular/router';
import { Product } from '../product/product';
import { createSaleRules, ProductRules, SALE_RULES } from '../saved-quote/sale-rules';
import { createSaleGuard, createThankYouRedirectGuard } from './sale.guard';

/** Returns the routes of a product. The root path opens the first form. */
export function createSaleRoutes<R extends object, Q>(
  product: Product<R>,
  screenRoutes: Routes,
  productRules: ProductRules<R, Q>,
  ...providers: readonly Provider[]
): Routes {
  // If the first step has no screens, `firstScreen` is undefined and the redirect is left out.
  const [[firstScreen]] = Object.values(product.steps);
  const saleGuard = createSaleGuard(product);
  return [
    {
      path: '',
      title: product.name,
      providers: [
        { provide: SALE_RULES, useFactory: () => createSaleRules(product, productRules) },
        ...providers,
      ],
      canActivateChild: product.endsAtThankYou
        ? [createThankYouRedirectGuard(product), saleGuard]
        : [saleGuard],
      children: firstScreen
        ? [...screenRoutes, { path: '', pathMatch: 'full', redirectTo: firstScreen }]
        : [...screenRoutes],
    },
  ];
}

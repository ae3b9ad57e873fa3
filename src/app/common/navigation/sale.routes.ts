import { Provider } from '@angular/core';
import { Routes } from '@angular/router';
import { Product } from '../product/product';
import { createSaleRules, ProductRules, SALE_RULES } from '../saved-quote/sale-rules';
import { endedSaleGuard, saleGuard } from './sale.guard';

/** Returns the routes for the screens of a sale. The product's root path redirects to the first form. */
export function saleRoutes<R extends object, Q>(
  product: Product<R>,
  screens: Routes,
  rules: ProductRules<R, Q>,
  ...providers: readonly Provider[]
): Routes {
  const [[firstScreen]] = Object.values(product.steps);
  const guard = saleGuard(product);
  return [
    {
      path: '',
      title: product.name,
      providers: [
        { provide: SALE_RULES, useFactory: () => createSaleRules(product, rules) },
        ...providers,
      ],
      canActivateChild: product.endsAtThankYou ? [endedSaleGuard(product), guard] : [guard],
      children: firstScreen
        ? [...screens, { path: '', pathMatch: 'full', redirectTo: firstScreen }]
        : [...screens],
    },
  ];
}

import { Provider } from '@angular/core';
import { Routes } from '@angular/router';
import { Product } from './product';
import { SALE_RULES, SaleRules } from './sale-rules';
import { endedSaleGuard, saleGuard } from './sale.guard';

/**
 * The route table of a sale. Its first form opens where none of the `screens` is named. `rules` are made where
 * `inject` works.
 */
export function saleRoutes<R extends object, Q>(
  product: Product<R>,
  rules: () => SaleRules<R, Q>,
  screens: Routes,
  ...providers: readonly Provider[]
): Routes {
  const [[start]] = Object.values(product.steps);
  const guard = saleGuard(product);
  return [
    {
      path: '',
      title: product.name,
      providers: [{ provide: SALE_RULES, useFactory: rules }, ...providers],
      canActivateChild: product.endsAtThankYou ? [endedSaleGuard(product), guard] : [guard],
      children: start
        ? [...screens, { path: '', pathMatch: 'full', redirectTo: start }]
        : [...screens],
    },
  ];
}

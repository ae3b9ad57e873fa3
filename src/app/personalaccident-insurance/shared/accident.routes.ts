import { inject, Type } from '@angular/core';
import { CanActivateFn, Route, Router, Routes } from '@angular/router';
import { saleRoutes } from '../../common/record/sale.routes';
import { ModelDataService } from '../../common/session/model-data.service';
import { AccidentBackEnd, AccidentSale, BACK_END, SALE } from './accident-sale';
import { AccidentRecord } from './accident.model';
import { derive, takeSavedQuote } from './accident.rules';

/** A product's first page, which can also stand where a partner's people come in. */
export function landingRoute<R extends AccidentRecord>(sale: AccidentSale<R>): Route {
  return {
    path: '',
    pathMatch: 'full',
    title: sale.product.name,
    providers: [{ provide: SALE, useValue: sale }],
    loadComponent: () => import('./screens/landing.component'),
  };
}

/** The route table of a product. `own`: the screens up to the insured people. */
export function accidentRoutes<R extends AccidentRecord>(
  sale: AccidentSale<R>,
  backEnd: Type<AccidentBackEnd<R>>,
  own: Routes,
): Routes {
  const { product } = sale;
  const canActivate = [editionGuard(sale)];
  return saleRoutes(
    product,
    [
      landingRoute(sale),
      ...own,
      {
        path: 'proposer-details',
        loadComponent: () => import('./screens/proposer-details.component'),
      },
      {
        path: 'coverage-ready',
        canActivate,
        loadComponent: () => import('./screens/coverage-ready.component'),
      },
      ...(product.offlineScreen
        ? [
            {
              path: product.offlineScreen,
              loadComponent: () => import('./screens/offlinepayments.component'),
            },
          ]
        : []),
      {
        path: 'thank-you',
        canActivate,
        loadComponent: () => import('./screens/thank-you.component'),
      },
      {
        path: 'search-pending-quotes',
        loadComponent: () => import('./screens/search-pending-quotes.component'),
      },
    ],
    {
      saved: { backEnd, take: (...saved) => takeSavedQuote(sale, ...saved) },
      missingScreen: sale.missingScreen,
      derive: (record, before) => derive(record, before),
      sections: (record) => Promise.resolve(sale.sections(record)),
    },
    { provide: SALE, useValue: sale },
    { provide: BACK_END, useExisting: backEnd },
  );
}

/**
 * The consent and the payment page know only one edition's addresses. From there the sale that is open
 * goes on in its own edition.
 */
function editionGuard<R extends AccidentRecord>({
  product,
  rootOf,
}: AccidentSale<R>): CanActivateFn {
  return ({ queryParamMap: query }, { url }) => {
    const record = inject(ModelDataService).getRecord(product);
    const root = record && rootOf(record);
    const isOther =
      query.has('quoteid') || (query.get('quoteId') ?? record?.quoteId) !== record?.quoteId;
    return !root || root === product.root || isOther
      ? true
      : inject(Router).parseUrl(url.replace(product.root, root));
  };
}

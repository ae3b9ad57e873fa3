import { inject, Type } from '@angular/core';
import { CanActivateFn, Route, Router, Routes } from '@angular/router';
import { saleRoutes } from '../../common/navigation/sale.routes';
import { ModelDataService } from '../../common/session/model-data.service';
import {
  ACCIDENT_BACK_END,
  AccidentBackEnd,
  AccidentSaleSettings,
  SALE_SETTINGS,
} from './accident-sale-settings';
import { AccidentRecord } from './accident.model';
import { derive, takeSavedQuote } from './accident.rules';

/** A product's first page, which can also stand where a partner's people come in. */
export function landingRoute<R extends AccidentRecord>(settings: AccidentSaleSettings<R>): Route {
  return {
    path: '',
    pathMatch: 'full',
    title: settings.product.name,
    providers: [{ provide: SALE_SETTINGS, useValue: settings }],
    loadComponent: () => import('./screens/landing.component'),
  };
}

/** The route table of a product. `ownScreens`: the screens up to the insured people. */
export function accidentRoutes<R extends AccidentRecord>(
  settings: AccidentSaleSettings<R>,
  backEnd: Type<AccidentBackEnd<R>>,
  ownScreens: Routes,
): Routes {
  const { product } = settings;
  const canActivate = [editionGuard(settings)];
  return saleRoutes(
    product,
    [
      landingRoute(settings),
      ...ownScreens,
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
      saved: { backEnd, take: (...saved) => takeSavedQuote(settings, ...saved) },
      missingScreen: settings.missingScreen,
      derive: (record, before) => derive(record, before),
      sections: (record) => Promise.resolve(settings.sections(record)),
    },
    { provide: SALE_SETTINGS, useValue: settings },
    { provide: ACCIDENT_BACK_END, useExisting: backEnd },
  );
}

/**
 * The consent and the payment page know only one edition's addresses. From there the sale that is open
 * goes on in its own edition.
 */
function editionGuard<R extends AccidentRecord>({
  product,
  rootOf,
}: AccidentSaleSettings<R>): CanActivateFn {
  return ({ queryParamMap: query }, { url }) => {
    const record = inject(ModelDataService).getRecord(product);
    const root = record && rootOf(record);
    const isOtherQuote =
      query.has('quoteid') || (query.get('quoteId') ?? record?.quoteId) !== record?.quoteId;
    return !root || root === product.root || isOtherQuote
      ? true
      : inject(Router).parseUrl(url.replace(product.root, root));
  };
}

import { inject, Type } from '@angular/core';
import { CanActivateFn, Route, Router, Routes } from '@angular/router';
import { createSaleRoutes } from '../../common/navigation/sale.routes';
import { ModelDataService } from '../../common/session/model-data.service';
import {
  ACCIDENT_BACK_END,
  AccidentBackEnd,
  AccidentSaleSettings,
  SALE_SETTINGS,
} from './accident-sale-settings';
import { AccidentRecord } from './accident.model';
import { applySavedAccidentQuote, syncSelfAndProposer } from './accident.rules';

export function createLandingRoute<R extends AccidentRecord>(
  settings: AccidentSaleSettings<R>,
): Route {
  return {
    path: '',
    pathMatch: 'full',
    title: settings.product.name,
    providers: [{ provide: SALE_SETTINGS, useValue: settings }],
    loadComponent: () => import('./screens/landing.component'),
  };
}

/**
 * Returns all routes of a product. `productScreens`: the routes of its own screens, which precede the proposer's form.
 */
export function createAccidentRoutes<R extends AccidentRecord>(
  settings: AccidentSaleSettings<R>,
  backEnd: Type<AccidentBackEnd<R>>,
  productScreens: Routes,
): Routes {
  const { product } = settings;
  const canActivate = [createPlanRedirectGuard(settings)];
  return createSaleRoutes(
    product,
    [
      createLandingRoute(settings),
      ...productScreens,
      {
        path: 'proposer-details',
        loadComponent: () => import('./screens/proposer-details.component'),
      },
      {
        path: 'coverage-ready',
        canActivate,
        loadComponent: () => import('./screens/coverage-ready.component'),
      },
      ...(product.offlinePaymentScreen
        ? [
            {
              path: product.offlinePaymentScreen,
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
      savedQuotes: {
        backEnd,
        applySavedQuote: (...saved) => applySavedAccidentQuote(settings, ...saved),
      },
      findFirstIncompleteScreen: settings.findFirstIncompleteScreen,
      updateDependentFields: (record, previousRecord) =>
        syncSelfAndProposer(record, previousRecord),
      summarySections: (record) => Promise.resolve(settings.summarySections(record)),
    },
    { provide: SALE_SETTINGS, useValue: settings },
    { provide: ACCIDENT_BACK_END, useExisting: backEnd },
  );
}

/**
 * Redirects to the address of the plan that is being sold. The consent and payment pages return to Sampara's address
 * even if they were opened for the individual plan.
 */
function createPlanRedirectGuard<R extends AccidentRecord>({
  product,
  getPlanRoot,
}: AccidentSaleSettings<R>): CanActivateFn {
  return ({ queryParamMap: query }, { url }) => {
    const record = inject(ModelDataService).getRecord(product);
    const planRoot = record && getPlanRoot(record);
    const opensOtherQuote =
      query.has('quoteid') || (query.get('quoteId') ?? record?.quoteId) !== record?.quoteId;
    return !planRoot || planRoot === product.root || opensOtherQuote
      ? true
      : inject(Router).parseUrl(url.replace(product.root, planRoot));
  };
}

/*
 * Declares the pages of this product's sale under health-insurance/brevola, to which the empty
 * path and health-insurance alone redirect. createSaleRoutes gets the pages together with the
 * functions that apply a saved quote, find the first incomplete page and update dependent fields.
 * The page components load on demand.
 */
import { Routes } from '@angular/router';
import { createSaleRoutes } from '../common/navigation/sale.routes';
import { STATE_LOOKUP_PRODUCT } from '../common/people/city.form';
import { createPriceScreenGuard } from '../health-insurance/shared/price-screen.guard';
import { BREVOLA } from './brevola.product';
import {
  applySavedBrevolaQuote,
  findFirstIncompleteScreen,
  hasProposerAddress,
  hasProposerCity,
  syncSelfAndProposer,
} from './brevola.rules';
import { BrevolaService } from './brevola.service';
import { FAMILY_RULES, GROUP_RULES } from './family';

/**
 * Shared by two paths that differ only in case. Angular compares path segments case-sensitively,
 * so getQuote opens the screen with FAMILY_RULES and getquote opens it with GROUP_RULES. Changing
 * the case of a link therefore changes the family rules.
 */
const loadGetQuoteScreen = () => import('./get-quote/get-quote.component');

export default [
  { path: '', pathMatch: 'full', redirectTo: 'health-insurance/brevola' },
  { path: 'health-insurance', pathMatch: 'full', redirectTo: 'health-insurance/brevola' },
  {
    path: 'health-insurance/brevola',
    children: createSaleRoutes(
      BREVOLA,
      [
        { path: 'getQuote', data: { family: FAMILY_RULES }, loadComponent: loadGetQuoteScreen },
        { path: 'getquote', data: { family: GROUP_RULES }, loadComponent: loadGetQuoteScreen },
        {
          path: 'calculatepremium',
          canActivate: [createPriceScreenGuard(BREVOLA, hasProposerCity)],
          // The import needs no further step to pick out the class, because the router accepts a
          // module whose default export is the component. The page components must keep their
          // default exports for this.
          loadComponent: () => import('./calculatepremium/calculatepremium.component'),
        },
        {
          path: 'insureddetails',
          loadComponent: () => import('./insureddetails/insureddetails.component'),
        },
        {
          path: 'proposerdetails',
          loadComponent: () => import('./proposerdetails/proposerdetails.component'),
        },
        { path: 'summary', loadComponent: () => import('./summary/summary.component') },
        {
          path: 'offlinepayments',
          loadComponent: () => import('./offlinepayments/offlinepayments.component'),
        },
        { path: 'thank-you', loadComponent: () => import('./thank-you/thank-you.component') },
        {
          path: 'search-pending-quotes',
          loadComponent: () => import('./search-pending-quotes/search-pending-quotes.component'),
        },
      ],
      {
        savedQuotes: { backEnd: BrevolaService, applySavedQuote: applySavedBrevolaQuote },
        findFirstIncompleteScreen,
        isLastFormFilled: hasProposerAddress,
        updateDependentFields: syncSelfAndProposer,
        // Imports the sections when they are asked for, not with the routes, so the result is a
        // promise.
        summarySections: (record) =>
          import('./summary/sections').then(({ createBrevolaSummarySections }) =>
            createBrevolaSummarySections(record),
          ),
      },
      { provide: STATE_LOOKUP_PRODUCT, useValue: BREVOLA.name },
    ),
  },
] satisfies Routes;

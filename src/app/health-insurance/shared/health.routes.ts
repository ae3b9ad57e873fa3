import { inject, Provider, Type } from '@angular/core';
import { Routes } from '@angular/router';
import { Observable } from 'rxjs';
import { Outcome } from '../../common/backend/outcome';
import { isPaid } from '../../common/record/paid';
import { Product } from '../../common/record/product';
import { SaleRules } from '../../common/record/sale-rules';
import { saleRoutes } from '../../common/record/sale.routes';
import { SellerService } from '../../common/session/seller.service';
import { derive } from './derive';
import { BACK_END, HealthBackEnd, HealthSale, PRODUCT, SALE } from './health-sale';
import { HealthPolicyRecord } from './health.model';
import { missingScreen } from './missing-screen';
import { SavedQuote, takeSavedQuote } from './saved-quote-replies';

/** The route table of a health product. `own`: its first form, price, proposer and summary, and what it has in place of a screen below. */
export function healthRoutes<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Type<HealthBackEnd<R>>,
  sale: HealthSale<R>,
  own: Routes,
): Routes {
  return saleRoutes(
    product,
    () => healthRules(sale),
    [...own, ...ALIKE],
    saleProviders(product, backEnd, sale),
  );
}

/** What holds for the sale of a health product. */
export function healthRules<R extends HealthPolicyRecord>(
  sale: HealthSale<R>,
): SaleRules<R, SavedQuote<R>> {
  const backEnd = inject(BACK_END);
  const seller = inject(SellerService);
  const product = inject(PRODUCT);
  const [[firstForm]] = Object.values(product.steps);
  return {
    saved: {
      retrieve: (quoteId) =>
        backEnd.retrievequotedetails(quoteId) as Observable<Outcome<SavedQuote<R>>>,
      take: (record, quote) => takeSavedQuote(record, quote, seller),
    },
    missingScreen: (record) => {
      if (!record.insuredDetailsData.length && !isPaid(record)) return firstForm;
      return (
        missingScreen(record, sale.start(seller), sale.health) ||
        (sale.missingScreen?.(record) ?? '')
      );
    },
    derive: (record, before) => {
      derive(product, record, before);
      sale.settlePeople(record, before);
    },
  };
}

/** What the screens of a health product find in their route. */
export function saleProviders<R extends HealthPolicyRecord>(
  product: Product<R>,
  backEnd: Type<HealthBackEnd<R>>,
  sale: HealthSale<R>,
): Provider[] {
  return [
    { provide: PRODUCT, useValue: product },
    backEnd,
    { provide: BACK_END, useExisting: backEnd },
    { provide: SALE, useValue: sale },
  ];
}

const ALIKE: Routes = [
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

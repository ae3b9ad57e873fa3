import { inject } from '@angular/core';
import { CanActivateChildFn, Router, Routes } from '@angular/router';
import { FORMS } from '../common/fields/form-providers';
import { summaryOf } from '../common/record/place';
import { saleGuard } from '../common/record/sale.guard';
import { ModelDataService } from '../common/session/model-data.service';
import { OLVANE, OlvaneModel } from './olvane.model';

/** Once the premium is paid, nothing can be changed. Home begins another sale. */
const paidGuard: CanActivateChildFn = ({ queryParamMap }, { url }) => {
  const record = inject(ModelDataService).getPageModel<OlvaneModel>(OLVANE.recordKey);
  const summary = summaryOf(OLVANE);
  const isOpen = record?.isPaymentDone !== 'Yes' || queryParamMap.get('status') === 'new';
  return isOpen || url.startsWith(summary) || inject(Router).parseUrl(summary);
};

export default [
  {
    path: '',
    title: OLVANE.name,
    providers: FORMS,
    canActivateChild: [saleGuard(OLVANE), paidGuard],
    children: [
      { path: '', pathMatch: 'full', redirectTo: 'get-quote' },
      { path: 'get-quote', loadComponent: () => import('./get-quote/get-quote.component') },
      { path: 'medical-questions', redirectTo: 'premium-details' },
      {
        path: 'premium-details',
        loadComponent: () => import('./premium-details/premium-details.component'),
      },
      {
        path: 'proposer-details',
        loadComponent: () => import('./proposer-details/proposer-details.component'),
      },
      {
        path: 'policy-summary',
        loadComponent: () => import('./policy-summary/policy-summary.component'),
      },
    ],
  },
] satisfies Routes;

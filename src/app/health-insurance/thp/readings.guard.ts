import { inject } from '@angular/core';
import { CanActivateChildFn, Router } from '@angular/router';
import { ModelDataService } from '../../common/session/model-data.service';
import { hasCompleteReadings } from './readings';
import { THP } from './thp.product';

/** For forms that request a price or save the quote: opens the screen for missing readings first. */
export const readingsGuard: CanActivateChildFn = ({ queryParamMap, routeConfig }) => {
  const record = inject(ModelDataService).getRecord(THP);
  const isNewQuote = queryParamMap.get('status') === 'new';
  if (isNewQuote || !record || hasCompleteReadings(record)) return true;
  const queryParams = { then: routeConfig!.path };
  return inject(Router).createUrlTree([THP.root, 'subquestions'], { queryParams });
};

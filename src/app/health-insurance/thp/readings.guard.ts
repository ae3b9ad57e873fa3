import { inject } from '@angular/core';
import { CanActivateChildFn, Router } from '@angular/router';
import { ModelDataService } from '../../common/session/model-data.service';
import { hasCompleteReadings } from './readings';
import { THP } from './thp.product';

/**
 * Opens the screen for health readings before a form that requests a price or saves the quote, if the saved quote lacks
 * readings.
 */
export const readingsGuard: CanActivateChildFn = ({ queryParamMap, routeConfig }) => {
  const record = inject(ModelDataService).getRecord(THP);
  const isNewQuote = queryParamMap.get('status') === 'new';
  if (isNewQuote || !record || hasCompleteReadings(record)) return true;
  const queryParams = { then: routeConfig!.path };
  return inject(Router).createUrlTree([THP.root, 'subquestions'], { queryParams });
};

import { inject } from '@angular/core';
import { CanActivateChildFn, Router } from '@angular/router';
import { ModelDataService } from '../../common/session/model-data.service';
import { hasCompleteReadings } from './readings';
import { THP } from './thp.product';

/**
 * Opens the screen for health readings, such as blood pressure, if the saved quote lacks some. Use this guard for forms
 * that request a price or save the quote, because the price depends on the readings.
 */
export const readingsGuard: CanActivateChildFn = ({ queryParamMap, routeConfig }) => {
  const record = inject(ModelDataService).getRecord(THP);
  const isNewQuote = queryParamMap.get('status') === 'new';
  if (isNewQuote || !record || hasCompleteReadings(record)) return true;
  const queryParams = { then: routeConfig!.path };
  return inject(Router).createUrlTree([THP.root, 'subquestions'], { queryParams });
};

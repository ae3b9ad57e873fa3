import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { ModelDataService } from '../../common/session/model-data.service';
import { lacksBand } from './readings';
import { ThpPolicyModel } from './thp.model';
import { THP } from './thp.product';

/**
 * For a form that has the quote priced or saved: without how severe an illness is, the price would fall. Not every saved
 * quote tells that, so it is asked first.
 */
export const afterReadings: CanActivateFn = ({ queryParamMap, routeConfig }) => {
  const record = inject(ModelDataService).getPageModel<ThpPolicyModel>(THP.recordKey);
  const isNew = queryParamMap.get('status') === 'new';
  if (isNew || !record?.insuredDetailsData.some(lacksBand)) return true;
  const queryParams = { then: routeConfig!.path };
  return inject(Router).createUrlTree([THP.root, 'subquestions'], { queryParams });
};

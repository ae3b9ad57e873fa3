import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { accepted, Outcome } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { needed } from '../../common/backend/reply-values';
import { accidentCalls } from './accident-calls';
import { AccidentQuote, SavedAccident } from './accident-replies';
import { CalculatePremiumRequest, planBody } from './plan.model';

const calls = accidentCalls('Sampara', planBody, 'installmentTerm');

/** The back end of all personal accident plans. */
@Injectable({ providedIn: 'root' })
export class PersonalaccidentInsuranceService extends ProductService<
  CalculatePremiumRequest,
  AccidentQuote,
  AccidentQuote,
  SavedAccident<CalculatePremiumRequest>
> {
  protected readonly calls = this.table({
    ...calls,
    base: 'SPB_PATH',
    retrievequotedetails: { ...calls.retrievequotedetails, path: 'sampara/retreiveQuoteDetails' },
    more: {
      ...calls.more,
      getOccupationList: {
        path: '/Product/Sampara/MasterDataService/getOccupations',
        about: 'the occupations',
        isOfNames: true,
        read: (reply: object) => accepted(Object.keys(needed(reply))),
      },
    },
  });

  /** For the first form. */
  firstPrice(record: CalculatePremiumRequest): Observable<Outcome<AccidentQuote>> {
    return this.ask(this.calls.more.firstPrice, record);
  }

  getOccupationList(): Observable<Outcome<readonly string[]>> {
    return this.ask(this.calls.more.getOccupationList, {});
  }
}

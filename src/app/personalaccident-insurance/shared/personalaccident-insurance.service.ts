/*
 * Sends the requests of a personal accident sale. The class lays its own paths and an occupations
 * call over a shared set of calls, and each of its two methods hands one of the additional calls
 * to `sendCall`.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { acceptedOutcome, Outcome } from '../../common/backend/outcome';
import { ProductService } from '../../common/backend/product.service';
import { requireValue } from '../../common/backend/reply-values';
import { createAccidentServiceCalls } from './accident-calls';
import { AccidentUpdate, SavedAccidentQuote } from './accident-replies';
import { CalculatePremiumRequest, toPlanRequest } from './plan.model';

const accidentCalls = createAccidentServiceCalls('Sampara', toPlanRequest, 'installmentTerm');

/** Calls the back end that all personal accident plans share. */
@Injectable({ providedIn: 'root' })
export class PersonalaccidentInsuranceService extends ProductService<
  CalculatePremiumRequest,
  AccidentUpdate,
  AccidentUpdate,
  SavedAccidentQuote<CalculatePremiumRequest>
> {
  /**
   * `accidentCalls` comes first so that the entries after it win. The two nested objects spread
   * the shared ones again, because a bare object would replace the shared settings instead of
   * extending them.
   */
  protected readonly serviceCalls = this.addDefaultCalls({
    ...accidentCalls,
    base: 'SPB_PATH',
    retrievequotedetails: {
      ...accidentCalls.retrievequotedetails,
      path: 'sampara/retreiveQuoteDetails',
    },
    additionalCalls: {
      ...accidentCalls.additionalCalls,
      getOccupationList: {
        path: '/Product/Sampara/MasterDataService/getOccupations',
        about: 'the occupations',
        skipsNormalizing: true,
        // The occupations are the keys of the reply and the values are dropped: `{ Teacher: 1,
        // Nurse: 2 }` becomes `['Teacher', 'Nurse']`.
        read: (reply: object) => acceptedOutcome(Object.keys(requireValue(reply))),
      },
    },
  });

  /** Requests the price for the first form. Only this reply is valid without a "Yes" in `Success`. */
  calculateFirstPrice(record: CalculatePremiumRequest): Observable<Outcome<AccidentUpdate>> {
    return this.sendCall(this.serviceCalls.additionalCalls.firstPrice, record);
  }

  getOccupationList(): Observable<Outcome<readonly string[]>> {
    return this.sendCall(this.serviceCalls.additionalCalls.getOccupationList, {});
  }
}

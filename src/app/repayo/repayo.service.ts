/*
 * Provides the calls for Repayo, whose requests go to two back ends. Calls built from the
 * product's own request body are merged with calls of the accident plans into `serviceCalls`, and
 * `calculateFirstPrice` sends one of the merged calls with the record.
 */
import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { createDefaultCalls } from '../common/backend/calls';
import { Outcome } from '../common/backend/outcome';
import { ProductService } from '../common/backend/product.service';
import { createAccidentServiceCalls } from '../personalaccident-insurance/shared/accident-calls';
import {
  AccidentUpdate,
  SavedAccidentQuote,
} from '../personalaccident-insurance/shared/accident-replies';
import { Repayo } from './repayo.model';
import { REPAYO } from './repayo.product';

const repayoCalls = createAccidentServiceCalls<Repayo>(
  'Repayo',
  REPAYO.requestBody!,
  'periodOfInsurance',
);
/** Calls to the back end of the accident plans, which handles Repayo's payments and documents, too. */
const accidentPlanCalls = createDefaultCalls('Sampara');
const accidentPlanBase = 'SPB_PATH';

@Injectable({ providedIn: 'root' })
export class RepayoService extends ProductService<
  Repayo,
  AccidentUpdate,
  AccidentUpdate,
  SavedAccidentQuote<Repayo>
> {
  /**
   * Later entries win, so each override has to follow the spread that it changes.
   * `getProposaldata` is merged from three layers: the accident plans' defaults, then Repayo's own
   * settings, and last the base, so that Repayo's settings can't redirect the call to another
   * base.
   */
  protected readonly serviceCalls = this.addDefaultCalls({
    ...repayoCalls,
    base: 'EMI_PATH',
    retrievequotedetails: {
      ...repayoCalls.retrievequotedetails,
      path: 'repayoplan/Services/Product/Repayo/retreiveQuoteDetails',
    },
    offlinePayments: { ...accidentPlanCalls.offlinePayments, base: accidentPlanBase },
    getexpireyDate: { ...accidentPlanCalls.getexpireyDate, base: accidentPlanBase },
    getProposaldata: {
      ...accidentPlanCalls.getProposaldata,
      ...repayoCalls.getProposaldata,
      base: accidentPlanBase,
    },
  });

  calculateFirstPrice(record: Repayo): Observable<Outcome<AccidentUpdate>> {
    return this.sendCall(this.serviceCalls.additionalCalls.firstPrice, record);
  }
}

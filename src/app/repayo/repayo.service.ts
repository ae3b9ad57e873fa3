import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { usualCalls } from '../common/backend/calls';
import { Outcome } from '../common/backend/outcome';
import { ProductService } from '../common/backend/product.service';
import { accidentCalls } from '../personalaccident-insurance/shared/accident-calls';
import {
  AccidentQuote,
  SavedAccident,
} from '../personalaccident-insurance/shared/accident-replies';
import { Repayo } from './repayo.model';
import { REPAYO } from './repayo.product';

const calls = accidentCalls<Repayo>('Repayo', REPAYO.body!, 'periodOfInsurance');
/** Payments and documents are left to the back end of the accident plans. */
const lent = usualCalls('Sampara');
const base = 'SPB_PATH';

@Injectable({ providedIn: 'root' })
export class RepayoService extends ProductService<
  Repayo,
  AccidentQuote,
  AccidentQuote,
  SavedAccident<Repayo>
> {
  protected readonly calls = this.table({
    ...calls,
    base: 'EMI_PATH',
    retrievequotedetails: {
      ...calls.retrievequotedetails,
      path: 'repayoplan/Services/Product/Repayo/retreiveQuoteDetails',
    },
    offlinePayments: { ...lent.offlinePayments, base },
    getexpireyDate: { ...lent.getexpireyDate, base },
    getProposaldata: { ...lent.getProposaldata, ...calls.getProposaldata, base },
  });

  /** For the first form. */
  firstPrice(record: Repayo): Observable<Outcome<AccidentQuote>> {
    return this.ask(this.calls.more.firstPrice, record);
  }
}

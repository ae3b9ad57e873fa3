import { inject, Injectable } from '@angular/core';
import { ModelDataService } from '../session/model-data.service';
import { SentPayment } from '../session/page-models';

/** Remembers the last payment for each quote, unless it was refused, so that users are warned before they pay twice. */
@Injectable({ providedIn: 'root' })
export class SentPaymentsService {
  private readonly pageModels = inject(ModelDataService);

  getLastSentPayment(quoteId: string): SentPayment | undefined {
    return this.pageModels.getPageModel('sentPayments')?.[quoteId];
  }

  /**
   * Stores a payment. Call this before the payment is sent, because the reply may get lost. If the payment is refused,
   * call this again with the previous payment, if any.
   */
  storeSentPayment(quoteId: string, payment?: SentPayment): void {
    const storedPayments = this.pageModels.getPageModel('sentPayments');
    this.pageModels.setPageModel('sentPayments', { ...storedPayments, [quoteId]: payment });
  }

  /**
   * Call this when the payment page reports a payment, because the saved quote may show the payment only later. It
   * replaces an earlier payment that didn't cover the premium, such as a cheque.
   */
  storeReportedOnlinePayment(quoteId: string): void {
    const payment: SentPayment = { payment: 'An online payment', missing: 0, isOnline: true };
    const lastPayment = this.getLastSentPayment(quoteId);
    if (!lastPayment || lastPayment.missing > 0) this.storeSentPayment(quoteId, payment);
  }

  /**
   * Call this if the quote is still unpaid after the last payment. That payment was then only a part of the premium.
   */
  markLastPaymentAsPartial(quoteId: string): void {
    const lastPayment = this.getLastSentPayment(quoteId);
    if (lastPayment) this.storeSentPayment(quoteId, { ...lastPayment, isPart: true });
  }
}

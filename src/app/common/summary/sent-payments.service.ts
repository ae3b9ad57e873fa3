import { inject, Injectable } from '@angular/core';
import { ModelDataService } from '../session/model-data.service';
import { SentPayment } from '../session/page-models';

/** By quote, the last payment that went out and was not refused: another one might pay twice. */
@Injectable({ providedIn: 'root' })
export class SentPaymentsService {
  private readonly pages = inject(ModelDataService);

  of(quoteId: string): SentPayment | undefined {
    return this.pages.getPageModel('sentPayments')?.[quoteId];
  }

  /** Before it goes out, as the answer can be lost. After a refusal, the one before it counts again, or none. */
  note(quoteId: string, payment?: SentPayment): void {
    const others = this.pages.getPageModel('sentPayments');
    this.pages.setPageModel('sentPayments', { ...others, [quoteId]: payment });
  }

  /** For one that the payment page reports: the insurer may hear of it later. */
  noteOnline(quoteId: string): void {
    const payment: SentPayment = { payment: 'An online payment', missing: 0, isOnline: true };
    if (!this.of(quoteId)) this.note(quoteId, payment);
  }

  /** The back end has said so since. What pays the premium after that pays all of it. */
  noteUnpaid(quoteId: string): void {
    const sent = this.of(quoteId);
    if (sent) this.note(quoteId, { ...sent, isPart: true });
  }
}

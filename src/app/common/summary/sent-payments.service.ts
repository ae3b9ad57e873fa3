import { inject, Injectable } from '@angular/core';
import { ModelDataService } from '../session/model-data.service';
import { SentPayment } from '../session/page-models';

/** By quote, the last payment that went out and was not refused: another one might pay twice. */
@Injectable({ providedIn: 'root' })
export class SentPaymentsService {
  private readonly pageModels = inject(ModelDataService);

  lastPayment(quoteId: string): SentPayment | undefined {
    return this.pageModels.getPageModel('sentPayments')?.[quoteId];
  }

  /** Before it goes out, as the answer can be lost. After a refusal, the one before it counts again, or none. */
  notePayment(quoteId: string, payment?: SentPayment): void {
    const otherPayments = this.pageModels.getPageModel('sentPayments');
    this.pageModels.setPageModel('sentPayments', { ...otherPayments, [quoteId]: payment });
  }

  /** For one that the payment page reports: the insurer may hear of it later. */
  noteOnlinePayment(quoteId: string): void {
    const payment: SentPayment = { payment: 'An online payment', missing: 0, isOnline: true };
    if (!this.lastPayment(quoteId)) this.notePayment(quoteId, payment);
  }

  /** The back end has said so since. What pays the premium after that pays all of it. */
  markAsPartPayment(quoteId: string): void {
    const lastPayment = this.lastPayment(quoteId);
    if (lastPayment) this.notePayment(quoteId, { ...lastPayment, isPart: true });
  }
}

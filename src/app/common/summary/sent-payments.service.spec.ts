/*
 * Checks which payment is kept for a quote when an online payment is reported after a cheque, and
 * then reported again.
 */
import { TestBed } from '@angular/core/testing';
import { SentPaymentsService } from './sent-payments.service';

it('names the online payment instead of an earlier cheque that was too low', () => {
  const sentPaymentsService = TestBed.inject(SentPaymentsService);
  sentPaymentsService.storeSentPayment('Q1', { payment: 'Cheque 204411', missing: 500 });
  sentPaymentsService.storeReportedOnlinePayment('Q1');
  expect(sentPaymentsService.getLastSentPayment('Q1')?.payment).toBe('An online payment');

  // A reload of the thank-you page reports the same payment again.
  sentPaymentsService.markLastPaymentAsPartial('Q1');
  // The stored online payment has nothing missing, so this report doesn't replace it and `isPart`
  // survives.
  sentPaymentsService.storeReportedOnlinePayment('Q1');
  expect(sentPaymentsService.getLastSentPayment('Q1')?.isPart).toBe(true);
});

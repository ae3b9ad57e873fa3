import { inject, Injectable } from '@angular/core';
import { format } from 'date-fns';
import { map, Observable } from 'rxjs';
import { findQuote } from '../backend/find-quote';
import { accepted, NO_REPLY, Outcome } from '../backend/outcome';
import { OpenRecord } from '../record/open-record';
import { linkRequest, proposalRequest } from '../record/proposal-request';
import { SellerService } from '../session/seller.service';
import { PaymentType } from '../summary/offline-payment-rules';
import { PendingRequestsService, RequestContent } from '../summary/pending-requests.service';
import { OfflineRecord, OfflineSettings } from './offline-settings';
import { chequePayment, PaymentEntries, receiptPayment, transactionNumber } from './offline.rules';

/** Tells the back end how a premium is paid. */
@Injectable({ providedIn: 'root' })
export class OfflinePaymentService {
  private readonly seller = inject(SellerService);
  private readonly pendingRequests = inject(PendingRequestsService);

  /** What the back end knows of the quote. */
  loadIsPaid<R extends object>(
    { product, value }: OpenRecord<R>,
    { backEnd, campaignCode }: OfflineSettings<R>,
  ): Observable<Outcome<boolean>> {
    const authenticationData = this.seller.auth();
    const quoteId = product.quoteId(value());
    return findQuote(backEnd, { authenticationData, campaignCode, quoteId }).pipe(
      map((outcome) => {
        if (!outcome.ok) return outcome;
        const quote = outcome.value;
        return quote ? accepted(quote.issued || quote.isPaymentDone === 'Yes') : NO_REPLY;
      }),
    );
  }

  /** The value: whether the premium counts as paid now. */
  pay<R extends OfflineRecord>(
    record: OpenRecord<R>,
    settings: OfflineSettings<R>,
    type: PaymentType,
    entries: PaymentEntries,
  ): Observable<Outcome<boolean>> {
    const { product, premium, value } = record;
    const { backEnd, offlinePaymentRules, typesWithShortDates, startDate } = settings;
    this.pendingRequests.addForPayment(record, ...paymentReports(record, settings, type));
    const quoteId = product.quoteId(value());
    const { receiptCheck, receiptExpiryDate } = value();
    if (!offlinePaymentRules?.byType[type]?.isRecordedByBank) {
      return backEnd.offlinePayments({
        ...(type === 'Cheque'
          ? chequePayment(entries.Cheque)
          : receiptPayment(entries.Receipt.chosen)),
        apikey: this.seller.auth()?.apiKey,
        premium: premium(),
        strInceptionDate: (type === 'Receipt' && receiptExpiryDate) || startDate(value()),
        strQuoteNumber: quoteId,
      });
    }
    const payment = {
      paymentType: type,
      paymentTransactionNumber: transactionNumber(type, entries, quoteId),
      amount: premium(),
      date: format(new Date(), typesWithShortDates?.includes(type) ? 'd/M/yyyy' : 'dd/MM/yyyy'),
      quoteid: quoteId,
      ...(type === 'Receipt' && { receiptCheck, receiptExpiaryDate: receiptExpiryDate }),
    };
    return backEnd
      .ruvivoOfflinePayments(payment)
      .pipe(map((outcome) => (outcome.ok ? accepted(true) : outcome)));
  }

  /** After a payment. The money is there already, so nobody waits for the answers. */
  sendReports<R extends OfflineRecord>(
    record: OpenRecord<R>,
    { backEnd }: OfflineSettings<R>,
  ): void {
    void this.pendingRequests.sendDue(record, backEnd, { isPaid: true });
  }

  /** After a refusal. */
  dropReports(record: OpenRecord<object>): void {
    this.pendingRequests.dropForPayment(record);
  }

  sendLink<R extends object>(
    record: OpenRecord<R>,
    { backEnd, linkProposal }: OfflineSettings<R>,
  ): Observable<Outcome<string>> {
    return backEnd.saveGProposerDetails({
      ...linkRequest(record),
      ...linkProposal?.(record.value()),
    });
  }
}

/** What the back end has to be told besides, once the premium is paid. */
function paymentReports<R extends OfflineRecord>(
  record: OpenRecord<R>,
  { offlinePaymentRules, needsPaidProposal, paidProposal }: OfflineSettings<R>,
  type: PaymentType,
): readonly RequestContent[] {
  const value = record.value();
  const reports: RequestContent[] = [];
  if (offlinePaymentRules?.byType[type]?.reportsDeclarations) {
    const quoteId = record.product.quoteId(value);
    const upload = { quoteId, hasUploadFile: false, isDigitalUpload: true } as const;
    reports.push({ upload: { ...upload, declarations: 'Yes' } });
  }
  if (needsPaidProposal(type)) {
    const paid = { ruvivoPayment: 'Yes', isOfflinePaymentDone: 'Yes' } as const;
    reports.push({ proposal: { ...proposalRequest(record), ...paidProposal(value), ...paid } });
  }
  return reports;
}

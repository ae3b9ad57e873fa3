import { inject, Injectable } from '@angular/core';
import { format } from 'date-fns';
import { map, Observable } from 'rxjs';
import { findQuote } from '../backend/find-quote';
import { accepted, NO_ANSWER, Outcome } from '../backend/outcome';
import { OpenRecord } from '../record/open-record';
import { linkRequest, proposalRequest } from '../record/proposal-request';
import { SellerService } from '../session/seller.service';
import { PaymentType } from '../summary/offline-ways';
import { OwedRequest, OwedService } from '../summary/owed.service';
import { OfflineRecord, OfflineSettings } from './offline-settings';
import { byCheque, byReceipts, Entries, transactionNumber } from './offline.rules';

/** Tells the back end how a premium is paid. */
@Injectable({ providedIn: 'root' })
export class OfflinePaymentService {
  private readonly seller = inject(SellerService);
  private readonly owed = inject(OwedService);

  /** What the back end knows of the quote. */
  isPaid<R extends object>(
    { product, value }: OpenRecord<R>,
    { backEnd, campaignCode }: OfflineSettings<R>,
  ): Observable<Outcome<boolean>> {
    const authenticationData = this.seller.auth();
    const quoteId = product.quoteId(value());
    return findQuote(backEnd, { authenticationData, campaignCode, quoteId }).pipe(
      map((outcome) => {
        if (!outcome.ok) return outcome;
        const quote = outcome.value;
        return quote ? accepted(quote.issued || quote.isPaymentDone === 'Yes') : NO_ANSWER;
      }),
    );
  }

  /** The value: whether the premium counts as paid now. */
  pay<R extends OfflineRecord>(
    record: OpenRecord<R>,
    settings: OfflineSettings<R>,
    type: PaymentType,
    entries: Entries,
  ): Observable<Outcome<boolean>> {
    const { product, premium, value } = record;
    const { backEnd, offlineWays, shortDates, startDate } = settings;
    this.owed.notePayment(record, ...reportsOf(record, settings, type));
    const quoteId = product.quoteId(value());
    const { receiptCheck, receiptExpiryDate } = value();
    if (!offlineWays?.rules[type]?.byBank) {
      return backEnd.offlinePayments({
        ...(type === 'Cheque' ? byCheque(entries.Cheque) : byReceipts(entries.Receipt.chosen)),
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
      date: format(new Date(), shortDates?.includes(type) ? 'd/M/yyyy' : 'dd/MM/yyyy'),
      quoteid: quoteId,
      ...(type === 'Receipt' && { receiptCheck, receiptExpiaryDate: receiptExpiryDate }),
    };
    return backEnd
      .ruvivoOfflinePayments(payment)
      .pipe(map((outcome) => (outcome.ok ? accepted(true) : outcome)));
  }

  /** After a payment. The money is there already, so nobody waits for the answers. */
  report<R extends OfflineRecord>(record: OpenRecord<R>, { backEnd }: OfflineSettings<R>): void {
    void this.owed.settle(record, backEnd, { isPaid: true });
  }

  /** After a refusal. */
  forget(record: OpenRecord<object>): void {
    this.owed.forgetPayment(record);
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
function reportsOf<R extends OfflineRecord>(
  record: OpenRecord<R>,
  { offlineWays, isReported, paidProposal }: OfflineSettings<R>,
  type: PaymentType,
): readonly OwedRequest[] {
  const value = record.value();
  const reports: OwedRequest[] = [];
  if (offlineWays?.rules[type]?.reportsDeclarations) {
    const quoteId = record.product.quoteId(value);
    const upload = { quoteId, hasUploadFile: false, isDigitalUpload: true } as const;
    reports.push({ upload: { ...upload, declarations: 'Yes' } });
  }
  if (isReported(type)) {
    const paid = { ruvivoPayment: 'Yes', isOfflinePaymentDone: 'Yes' } as const;
    reports.push({ proposal: { ...proposalRequest(record), ...paidProposal(value), ...paid } });
  }
  return reports;
}

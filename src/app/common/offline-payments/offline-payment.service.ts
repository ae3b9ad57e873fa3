import { inject, Injectable } from '@angular/core';
import { format } from 'date-fns';
import { map, Observable } from 'rxjs';
import { findQuoteById } from '../backend/find-quote';
import { acceptedOutcome, NO_REPLY, Outcome } from '../backend/outcome';
import { OpenRecord } from '../record/open-record';
import { createBaseProposalRequest, createProposalLinkRequest } from '../record/proposal-request';
import { SellerService } from '../session/seller.service';
import { PaymentType } from '../summary/offline-payment-rules';
import { PendingRequestsService, RequestContent } from '../summary/pending-requests.service';
import { OfflinePaymentRecord, OfflinePaymentSettings } from './offline-settings';
import {
  createChequePaymentFields,
  createReceiptPaymentFields,
  getOrCreateTransactionNumber,
  PaymentEntries,
} from './offline.rules';

@Injectable({ providedIn: 'root' })
export class OfflinePaymentService {
  private readonly sellerService = inject(SellerService);
  private readonly pendingRequestsService = inject(PendingRequestsService);

  checkQuotePaid<R extends object>(
    { product, value }: OpenRecord<R>,
    { backEnd, campaignCode }: OfflinePaymentSettings<R>,
  ): Observable<Outcome<boolean>> {
    const authenticationData = this.sellerService.getAuthData();
    const quoteId = product.quoteId(value());
    return findQuoteById(backEnd, { authenticationData, campaignCode, quoteId }).pipe(
      map((outcome) => {
        if (!outcome.ok) return outcome;
        const quote = outcome.value;
        return quote ? acceptedOutcome(quote.issued || quote.isPaymentDone === 'Yes') : NO_REPLY;
      }),
    );
  }

  /** Returns whether the premium is now paid. */
  recordPayment<R extends OfflinePaymentRecord>(
    record: OpenRecord<R>,
    paymentSettings: OfflinePaymentSettings<R>,
    type: PaymentType,
    paymentEntries: PaymentEntries,
  ): Observable<Outcome<boolean>> {
    const { product, premium, value } = record;
    const { backEnd, offlinePaymentRules, paymentTypesWithUnpaddedDates, policyStartDate } =
      paymentSettings;
    this.pendingRequestsService.replacePaymentFollowUps(
      record,
      ...createPaymentFollowUps(record, paymentSettings, type),
    );
    const quoteId = product.quoteId(value());
    const { receiptCheck, receiptExpiryDate } = value();
    if (!offlinePaymentRules?.rulesByType[type]?.isRecordedByBank) {
      return backEnd.offlinePayments({
        ...(type === 'Cheque'
          ? createChequePaymentFields(paymentEntries.Cheque)
          : createReceiptPaymentFields(paymentEntries.Receipt.chosen)),
        apikey: this.sellerService.getAuthData()?.apiKey,
        premium: premium(),
        strInceptionDate: (type === 'Receipt' && receiptExpiryDate) || policyStartDate(value()),
        strQuoteNumber: quoteId,
      });
    }
    const bankPayment = {
      paymentType: type,
      paymentTransactionNumber: getOrCreateTransactionNumber(type, paymentEntries, quoteId),
      amount: premium(),
      date: format(
        new Date(),
        paymentTypesWithUnpaddedDates?.includes(type) ? 'd/M/yyyy' : 'dd/MM/yyyy',
      ),
      quoteid: quoteId,
      ...(type === 'Receipt' && { receiptCheck, receiptExpiaryDate: receiptExpiryDate }),
    };
    return backEnd
      .ruvivoOfflinePayments(bankPayment)
      .pipe(map((outcome) => (outcome.ok ? acceptedOutcome(true) : outcome)));
  }

  /**
   * Sends the requests that have to follow a payment, such as the declarations. The user doesn't wait for the replies.
   */
  sendPaymentFollowUps<R extends OfflinePaymentRecord>(
    record: OpenRecord<R>,
    { backEnd }: OfflinePaymentSettings<R>,
  ): void {
    void this.pendingRequestsService.sendDueRequests(record, backEnd, { isPaid: true });
  }

  /** Call this if the payment is refused. */
  removePaymentFollowUps(record: OpenRecord<object>): void {
    this.pendingRequestsService.removePaymentFollowUps(record);
  }

  sendPaymentLink<R extends object>(
    record: OpenRecord<R>,
    { backEnd, linkProposalFields }: OfflinePaymentSettings<R>,
  ): Observable<Outcome<string>> {
    return backEnd.saveGProposerDetails({
      ...createProposalLinkRequest(record),
      ...linkProposalFields?.(record.value()),
    });
  }
}

function createPaymentFollowUps<R extends OfflinePaymentRecord>(
  record: OpenRecord<R>,
  { offlinePaymentRules, needsProposalAfterPayment, paidProposalFields }: OfflinePaymentSettings<R>,
  type: PaymentType,
): readonly RequestContent[] {
  const recordValue = record.value();
  const followUps: RequestContent[] = [];
  if (offlinePaymentRules?.rulesByType[type]?.sendsDeclarationsAtOnce) {
    const quoteId = record.product.quoteId(recordValue);
    const uploadFields = { quoteId, hasUploadFile: false, isDigitalUpload: true } as const;
    followUps.push({ upload: { ...uploadFields, declarations: 'Yes' } });
  }
  if (needsProposalAfterPayment(type)) {
    const paymentFlags = { ruvivoPayment: 'Yes', isOfflinePaymentDone: 'Yes' } as const;
    followUps.push({
      proposal: {
        ...createBaseProposalRequest(record),
        ...paidProposalFields(recordValue),
        ...paymentFlags,
      },
    });
  }
  return followUps;
}

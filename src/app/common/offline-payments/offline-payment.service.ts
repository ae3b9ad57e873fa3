/*
 * Records offline payments with the insurer or the bank and looks after the requests that must
 * follow them. `recordPayment` queues these follow-ups before it returns the payment request. The
 * caller then either sends them after an accepted payment or removes them after a refusal. The
 * service can also ask whether a quote is already paid, and send a payment link.
 */
import { inject, Injectable } from '@angular/core';
import { format } from 'date-fns';
import { map, Observable } from 'rxjs';
import { findQuoteById } from '../backend/find-quote';
import { acceptedOutcome, NO_REPLY, Outcome } from '../backend/outcome';
import { CurrentSale } from '../record/current-sale';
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

  /**
   * Asks the back end instead of relying on the local record, which may not know of a payment
   * whose reply was lost.
   */
  checkQuotePaid<R extends object>(
    { product, value }: CurrentSale<R>,
    { backEnd, campaignCode }: OfflinePaymentSettings<R>,
  ): Observable<Outcome<boolean>> {
    const authenticationData = this.sellerService.getAuthData();
    const quoteId = product.quoteId(value());
    return findQuoteById(backEnd, { authenticationData, campaignCode, quoteId }).pipe(
      map((outcome) => {
        if (!outcome.ok) return outcome;
        const quote = outcome.value;
        // A quote that isn't found counts as no reply, not as unpaid, so the caller can't take it
        // as permission to pay again. An issued quote counts as paid even if `isPaymentDone` isn't
        // "Yes".
        return quote ? acceptedOutcome(quote.issued || quote.isPaymentDone === 'Yes') : NO_REPLY;
      }),
    );
  }

  /** Returns whether the premium is now paid. */
  recordPayment<R extends OfflinePaymentRecord>(
    currentSale: CurrentSale<R>,
    paymentSettings: OfflinePaymentSettings<R>,
    type: PaymentType,
    paymentEntries: PaymentEntries,
  ): Observable<Outcome<boolean>> {
    const { product, premium, value } = currentSale;
    const { backEnd, offlinePaymentRules, paymentTypesWithUnpaddedDates, policyStartDate } =
      paymentSettings;
    // Runs when the method is called, before anyone subscribes to the payment. The follow-ups are
    // therefore queued even if the reply gets lost, and a refused payment has to remove them
    // again.
    this.pendingRequestsService.replacePostPaymentRequests(
      currentSale,
      ...createPostPaymentRequests(currentSale, paymentSettings, type),
    );
    const quoteId = product.quoteId(value());
    const { receiptCheck, receiptExpiryDate } = value();
    // Without rules for the type, the payment goes to the insurer. That branch sends receipt
    // fields for types other than Cheque, so a new type needs `isRecordedByBank` or its own fields
    // here.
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
    // The date is today's. For 5 March 2026 it is "05/03/2026", or "5/3/2026" for the types listed
    // in `paymentTypesWithUnpaddedDates`. The receipt fields are added for receipts alone;
    // spreading `false` adds nothing.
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
    // An accepted reply means that the premium is paid, whatever value it carries. The insurer's
    // reply, in contrast, is passed on with its own true or false.
    return backEnd
      .ruvivoOfflinePayments(bankPayment)
      .pipe(map((outcome) => (outcome.ok ? acceptedOutcome(true) : outcome)));
  }

  /**
   * Sends the requests that have to follow a payment, such as the declarations. The user doesn't wait for the replies.
   */
  sendPostPaymentRequests<R extends OfflinePaymentRecord>(
    currentSale: CurrentSale<R>,
    { backEnd }: OfflinePaymentSettings<R>,
  ): void {
    void this.pendingRequestsService.sendDueRequests(currentSale, backEnd, { isPaid: true });
  }

  /** Call this if the payment is refused. */
  removePostPaymentRequests(currentSale: CurrentSale<object>): void {
    this.pendingRequestsService.removePostPaymentRequests(currentSale);
  }

  sendPaymentLink<R extends object>(
    currentSale: CurrentSale<R>,
    { backEnd, linkProposalFields }: OfflinePaymentSettings<R>,
  ): Observable<Outcome<string>> {
    return backEnd.saveGProposerDetails({
      ...createProposalLinkRequest(currentSale),
      ...linkProposalFields?.(currentSale.value()),
    });
  }
}

/**
 * Returns from zero to two requests, with the upload ahead of the proposal. The two conditions are
 * independent, so a type can need both.
 */
function createPostPaymentRequests<R extends OfflinePaymentRecord>(
  currentSale: CurrentSale<R>,
  { offlinePaymentRules, needsProposalAfterPayment, paidProposalFields }: OfflinePaymentSettings<R>,
  type: PaymentType,
): readonly RequestContent[] {
  const recordValue = currentSale.value();
  const followUps: RequestContent[] = [];
  if (offlinePaymentRules?.rulesByType[type]?.sendsDeclarationsAtOnce) {
    const quoteId = currentSale.product.quoteId(recordValue);
    const uploadFields = { quoteId, hasUploadFile: false, isDigitalUpload: true } as const;
    followUps.push({ upload: { ...uploadFields, declarations: 'Yes' } });
  }
  if (needsProposalAfterPayment(type)) {
    const paymentFlags = { ruvivoPayment: 'Yes', isOfflinePaymentDone: 'Yes' } as const;
    // Later spreads win: the payment flags replace fields of the same name from the product, which
    // in turn replace those of the base request.
    followUps.push({
      proposal: {
        ...createBaseProposalRequest(currentSale),
        ...paidProposalFields(recordValue),
        ...paymentFlags,
      },
    });
  }
  return followUps;
}

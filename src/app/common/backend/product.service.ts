import { inject } from '@angular/core';
import { Observable } from 'rxjs';
import {
  BankPayment,
  GProposal,
  PolicyExpiry,
  PrintProposal,
  QuotePage,
  QuoteSearch,
  StatusChange,
  StoredDocument,
  UploadFileData,
} from '../common.model';
import { SellerService } from '../session/seller.service';
import { ApiClient } from './api-client';
import {
  Call,
  Calls,
  CheckedNumbers,
  CommonCalls,
  createDefaultCalls,
  NoUnknownKeys,
  ProductCalls,
} from './calls';
import { Outcome } from './outcome';
import { Consent, PAGE_COUNTS } from './product-replies';

/**
 * Base class for the back-end services of the products. `R` is the type of the record. `P`, `S` and `Q` are the types
 * of a price, a saved proposer and a saved quote.
 */
export abstract class ProductService<R, P, S, Q> {
  protected abstract readonly serviceCalls: Calls<R, P, S, Q>;

  private readonly apiClient = inject(ApiClient);
  private readonly sellerService = inject(SellerService);

  /**
   * Returns the default calls, overridden by the product's own settings. The types reject mistakes that nobody would
   * notice at run time, such as a misspelled name.
   */
  protected addDefaultCalls<T extends ProductCalls<R, P, S, Q>>(
    productCalls: T &
      NoUnknownKeys<T, ProductCalls<R, P, S, Q>> & {
        numbers: CheckedNumbers<T, [R, P, S, Q]>;
      },
  ): Calls<R, P, S, Q> & { additionalCalls: T['additionalCalls'] } {
    const calls = Object.entries(createDefaultCalls(productCalls.name)).map(
      ([name, defaultCall]) => [
        name,
        { ...defaultCall, ...productCalls[name as keyof CommonCalls] },
      ],
    );
    return {
      ...productCalls,
      ...Object.fromEntries(calls),
      numbers: { ...PAGE_COUNTS, ...productCalls.numbers },
    };
  }

  calculatePremium(record: R): Observable<Outcome<P>> {
    return this.sendCall(this.serviceCalls.calculatePremium, record);
  }

  saveProposer(record: R): Observable<Outcome<S>> {
    return this.sendCall(this.serviceCalls.saveProposer, record);
  }

  /**
   * Submits a proposal, or sends the customer a link or the proposal form. The outcome's value is the back end's
   * message.
   */
  saveGProposerDetails(request: GProposal): Observable<Outcome<string>> {
    return this.sendCall(this.serviceCalls.saveGProposerDetails, request);
  }

  retrievequotedetails(quoteId: string): Observable<Outcome<Q>> {
    const isSendlinkExpiry = !this.sellerService.getAuthData();
    return this.sendCall(this.serviceCalls.retrievequotedetails, { quoteId, isSendlinkExpiry });
  }

  searchPendingQuotes(search: QuoteSearch): Observable<Outcome<QuotePage>> {
    return this.sendCall(this.serviceCalls.searchPendingQuotes, search);
  }

  uploadDocument(upload: UploadFileData): Observable<Outcome<string>> {
    return this.sendCall(this.serviceCalls.uploadDocument, upload);
  }

  getDocumentDetails(quoteId: string): Observable<Outcome<readonly StoredDocument[]>> {
    return this.sendCall(this.serviceCalls.getDocumentDetails, quoteId);
  }

  /** Returns a document as Base64 text. */
  getDocumentById(documentId: string): Observable<Outcome<string>> {
    return this.sendCall(this.serviceCalls.getDocumentById, documentId);
  }

  /** Reports an offline payment to the back end. The outcome's value says whether the premium counts as paid now. */
  offlinePayments(offlinePayment: StatusChange): Observable<Outcome<boolean>> {
    return this.sendCall(this.serviceCalls.offlinePayments, offlinePayment);
  }

  ruvivoOfflinePayments(payment: BankPayment): Observable<Outcome> {
    return this.sendCall(this.serviceCalls.ruvivoOfflinePayments, payment);
  }

  getexpireyDate(policyCode: string): Observable<Outcome<PolicyExpiry>> {
    return this.sendCall(this.serviceCalls.getexpireyDate, policyCode);
  }

  /** Returns the proposal as a PDF in Base64, or '' if it is sent by e-mail. */
  getProposaldata(request: PrintProposal): Observable<Outcome<string>> {
    return this.sendCall(this.serviceCalls.getProposaldata, request);
  }

  consentState(mobileNo: string, quoteId: string): Observable<Outcome<Consent>> {
    return this.sendCall(this.serviceCalls.consentState, { mobileNo, quoteId });
  }

  protected sendCall<In, Out>(call: Call<In, Out>, request: In): Observable<Outcome<Out>> {
    const {
      base = this.serviceCalls.base,
      path,
      about,
      method,
      query,
      body = (unchangedRequest: In) => unchangedRequest,
    } = call;
    const { numbers } = this.serviceCalls;
    const { skipsNormalizing } = call;
    const endpoint = { base, path, about, query: query?.(request), numbers, skipsNormalizing };
    const readReply = (reply: unknown) => call.read(reply, request);
    return method === 'GET'
      ? this.apiClient.get(endpoint, readReply)
      : this.apiClient.post(endpoint, body(request), readReply);
  }
}

import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { isUnclearOutcome, Outcome } from '../backend/outcome';
import { ProductService } from '../backend/product.service';
import { FlagsReply } from '../backend/quote-flags';
import { isYes } from '../backend/reply-values';
import { isPaid } from '../product/paid';
import { CurrentSale } from '../record/current-sale';
import { ModelDataService } from '../session/model-data.service';
import { getQuoteIdOfRequest, PendingRequest } from '../session/page-models';

export type RequestContent = Pick<PendingRequest, 'proposal' | 'upload'>;
type BackEnd = Pick<
  ProductService<never, unknown, unknown, unknown>,
  'saveGProposerDetails' | 'uploadDocument'
>;

/**
 * Sends the requests that have to follow a payment or a submitted proposal, such as the declarations. These requests
 * stay in session storage until they have arrived, even after a reload or during the next sale.
 */
@Injectable({ providedIn: 'root' })
export class PendingRequestsService {
  private readonly pageModels = inject(ModelDataService);
  private readonly runningRequests = new Map<string, Promise<Outcome<string>>>();

  addPendingRequests(
    currentSale: CurrentSale<object>,
    ...requests: readonly RequestContent[]
  ): void {
    this.storeNewRequests(currentSale, requests);
  }

  /**
   * Stores requests to send after a payment. They replace the requests that were stored for an earlier payment. Call
   * this before the payment is sent, because the reply to the payment may get lost.
   */
  replacePostPaymentRequests(
    currentSale: CurrentSale<object>,
    ...requests: readonly RequestContent[]
  ): void {
    this.removePostPaymentRequests(currentSale);
    const { isOfflinePaymentDone } = currentSale.value() as FlagsReply;
    const paymentFields = { ifPaid: true, isSecond: isYes(isOfflinePaymentDone) } as const;
    this.storeNewRequests(
      currentSale,
      requests.map((request) => ({ ...request, ...paymentFields })),
    );
  }

  removePostPaymentRequests(currentSale: CurrentSale<object>): void {
    this.removeRequests((request) => waitsForPaymentOfQuote(request, currentSale));
  }

  /**
   * Sends the pending requests for all quotes of this product. Set `isPaid` or `hasOfflinePayment` to include requests
   * that wait for a payment of the current quote. Returns whether a request for the current quote has to be sent again,
   * because the back end hasn't replied, or has refused the report of a payment.
   */
  async sendDueRequests(
    currentSale: CurrentSale<object>,
    backEnd: BackEnd,
    { isPaid, hasOfflinePayment = false }: { isPaid: boolean; hasOfflinePayment?: boolean },
  ): Promise<boolean> {
    if (isPaid || hasOfflinePayment)
      this.makePostPaymentRequestsDue(currentSale, { isPaymentConfirmed: isPaid });
    const unansweredQuoteIds = new Set<string>(); // quotes with an unanswered request; their other requests wait
    const isDue = (request: PendingRequest) =>
      isRequestOfProduct(currentSale, request) &&
      !request.ifPaid &&
      !request.refusal &&
      !unansweredQuoteIds.has(getQuoteIdOfRequest(request));
    for (let dueRequests; (dueRequests = this.getStoredRequests().filter(isDue)).length;) {
      const sendableRequests = dueRequests.filter(
        (request, index) =>
          !dueRequests
            .slice(0, index)
            .some((earlierRequest) => mustPrecede(earlierRequest, request)),
      );
      const outcomes = await Promise.all(
        sendableRequests.map((request) => this.sendRequestUnlessRunning(request, backEnd)),
      );
      for (const [outcomeIndex, outcome] of outcomes.entries())
        if (isUnclearOutcome(outcome))
          unansweredQuoteIds.add(getQuoteIdOfRequest(sendableRequests[outcomeIndex]));
    }
    return (
      unansweredQuoteIds.has(currentSale.product.quoteId(currentSale.value())) ||
      this.getStoredRequests().some(
        (request) =>
          isRequestOfQuote(currentSale, request) && !!request.refusal && isPaymentReport(request),
      )
    );
  }

  /**
   * Returns the back end's messages about refused requests, each only once. Refused reports of a payment are sent again
   * later, so messages about them are returned only for the current quote.
   */
  consumeRefusalMessages(currentSale: CurrentSale<object>): readonly string[] {
    const isRefused = (request: PendingRequest) =>
      isRequestOfProduct(currentSale, request) && !!request.refusal;
    const refusedRequests = this.getStoredRequests().filter(isRefused);
    const remainingRequests = this.getStoredRequests().filter(
      (request) => !isRefused(request) || isPaymentReport(request),
    );
    this.storeRequests(
      remainingRequests.map((request) =>
        isRefused(request) ? { ...request, refusal: undefined } : request,
      ),
    );
    return refusedRequests.flatMap((request) => {
      if (isRequestOfQuote(currentSale, request)) return request.refusal!;
      return isPaymentReport(request)
        ? []
        : request.refusal!.map((text) => `Quote ${getQuoteIdOfRequest(request)}: ${text}`);
    });
  }

  /** Sends the request. If the same request is already running, waits for its reply instead. */
  private sendRequestUnlessRunning(
    request: PendingRequest,
    backEnd: BackEnd,
  ): Promise<Outcome<string>> {
    const key = getRequestKey(request);
    const handleOutcome = (outcome: Outcome<string>) => {
      if (!isUnclearOutcome(outcome)) this.updatePendingRequestsAfterReply(request, outcome);
      return outcome;
    };
    const pendingOutcome =
      this.runningRequests.get(key) ??
      sendRequest(request, backEnd)
        .then(handleOutcome)
        .finally(() => this.runningRequests.delete(key));
    this.runningRequests.set(key, pendingOutcome);
    return pendingOutcome;
  }

  /**
   * Removes an accepted request, or stores why the request was refused. After a refused proposal, the later requests
   * for the same quote are removed, too. After a refused report of a payment, they stay.
   */
  private updatePendingRequestsAfterReply(
    sentRequest: PendingRequest,
    outcome: Outcome<string>,
  ): void {
    const sentIndex = this.getStoredRequests().findIndex((request) =>
      isSameRequest(request, sentRequest),
    );
    const isRefusalExpected = sentRequest.isOnlyNoted && isPaymentReport(sentRequest);
    const refusal = outcome.ok || isRefusalExpected ? undefined : outcome.messages;
    const keepsLaterRequests = outcome.ok || isPaymentReport(sentRequest);
    const remainingRequests = this.getStoredRequests().filter(
      (request, index) =>
        keepsLaterRequests ||
        index <= sentIndex ||
        !!request.refusal ||
        !mustPrecede(sentRequest, request),
    );
    this.storeRequests(
      remainingRequests.flatMap((request, index) =>
        index !== sentIndex ? request : refusal ? { ...request, refusal } : [],
      ),
    );
  }

  private makePostPaymentRequestsDue(
    currentSale: CurrentSale<object>,
    { isPaymentConfirmed }: { isPaymentConfirmed: boolean },
  ): void {
    const dueRequestFields = { ifPaid: undefined, isOnlyNoted: !isPaid(currentSale.value()) };
    const becomesDue = (request: PendingRequest) =>
      waitsForPaymentOfQuote(request, currentSale) && (isPaymentConfirmed || !request.isSecond);
    this.storeRequests(
      this.getStoredRequests().map((request) =>
        becomesDue(request) ? { ...request, ...dueRequestFields } : request,
      ),
    );
  }

  private storeNewRequests(
    { product }: CurrentSale<object>,
    requests: readonly Omit<PendingRequest, 'product'>[],
  ): void {
    const newRequests = requests.map((request) => ({ product: product.consent.key, ...request }));
    const otherRequests = this.getStoredRequests().filter(
      (request) => !newRequests.some((newRequest) => isSameRequest(newRequest, request)),
    );
    this.storeRequests([...otherRequests, ...newRequests]);
  }

  private getStoredRequests(): readonly PendingRequest[] {
    return this.pageModels.getPageModel('pendingRequests') ?? [];
  }

  private removeRequests(shouldRemove: (request: PendingRequest, index: number) => boolean): void {
    this.storeRequests(
      this.getStoredRequests().filter((request, index) => !shouldRemove(request, index)),
    );
  }

  private storeRequests(requests: readonly PendingRequest[]): void {
    if (requests.length) this.pageModels.setPageModel('pendingRequests', requests);
    else this.pageModels.removeModel('pendingRequests');
  }
}

function sendRequest(
  { proposal, upload }: PendingRequest,
  backEnd: BackEnd,
): Promise<Outcome<string>> {
  return firstValueFrom(
    proposal ? backEnd.saveGProposerDetails(proposal) : backEnd.uploadDocument(upload!),
  );
}

function isRequestOfProduct({ product }: CurrentSale<object>, request: PendingRequest): boolean {
  return request.product === product.consent.key;
}

function isRequestOfQuote(currentSale: CurrentSale<object>, request: PendingRequest): boolean {
  return (
    isRequestOfProduct(currentSale, request) &&
    getQuoteIdOfRequest(request) === currentSale.product.quoteId(currentSale.value())
  );
}

/** Whether the request tells the insurer of a payment that a bank has recorded. */
function isPaymentReport({ proposal }: PendingRequest): boolean {
  return !!proposal?.ruvivoPayment;
}

/**
 * Whether `laterRequest` has to wait for the reply to `request`, because `request` sends the proposal of the same
 * quote.
 */
function mustPrecede(request: PendingRequest, laterRequest: PendingRequest): boolean {
  return !!request.proposal && getQuoteIdOfRequest(request) === getQuoteIdOfRequest(laterRequest);
}

function waitsForPaymentOfQuote(
  request: PendingRequest,
  { product, value }: CurrentSale<object>,
): boolean {
  return !!request.ifPaid && getQuoteIdOfRequest(request) === product.quoteId(value());
}

function isSameRequest(request: PendingRequest, otherRequest: PendingRequest): boolean {
  return getRequestKey(request) === getRequestKey(otherRequest);
}

function getRequestKey({ proposal, upload }: PendingRequest): string {
  return JSON.stringify({ proposal, upload });
}

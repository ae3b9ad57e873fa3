import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { isUnclear, Outcome } from '../backend/outcome';
import { ProductService } from '../backend/product.service';
import { FlagsReply } from '../backend/quote-flags';
import { isYes } from '../backend/reply-values';
import { isPaid } from '../product/paid';
import { OpenRecord } from '../record/open-record';
import { ModelDataService } from '../session/model-data.service';
import { PendingRequest, quoteIdOf } from '../session/page-models';

export type RequestContent = Pick<PendingRequest, 'proposal' | 'upload'>;
type BackEnd = Pick<
  ProductService<never, unknown, unknown, unknown>,
  'saveGProposerDetails' | 'uploadDocument'
>;

/**
 * Sends what follows from a payment or a submission. Nobody asks for it again, so it is remembered
 * until it has arrived: by the browser session, over reloads and further sales.
 */
@Injectable({ providedIn: 'root' })
export class PendingRequestsService {
  private readonly pageModels = inject(ModelDataService);
  private readonly runningRequests = new Map<string, Promise<Outcome<string>>>();

  addRequests(record: OpenRecord<object>, ...requests: readonly RequestContent[]): void {
    this.storeNewRequests(record, requests);
  }

  /** Before the payment goes out: no answer may come. Another payment takes the place of this one. */
  addPaymentFollowUps(record: OpenRecord<object>, ...requests: readonly RequestContent[]): void {
    this.dropPaymentFollowUps(record);
    const { isOfflinePaymentDone } = record.value() as FlagsReply;
    const paymentFields = { ifPaid: true, isSecond: isYes(isOfflinePaymentDone) } as const;
    this.storeNewRequests(
      record,
      requests.map((request) => ({ ...request, ...paymentFields })),
    );
  }

  dropPaymentFollowUps(record: OpenRecord<object>): void {
    this.removeRequests((request) => waitsForPayment(request, record));
  }

  /**
   * Sends the pending requests of all quotes of this product, also those that waited until the record's quote `isPaid`, or
   * until the insurer knew of an offline payment for it. Returns whether a request of the record's own quote got no reply,
   * or the report of its payment was refused: both are sent again the next time.
   */
  async sendDueRequests(
    record: OpenRecord<object>,
    backEnd: BackEnd,
    { isPaid, hasOfflinePayment = false }: { isPaid: boolean; hasOfflinePayment?: boolean },
  ): Promise<boolean> {
    if (isPaid || hasOfflinePayment) this.releasePaymentFollowUps(record, { isConfirmed: isPaid });
    const unansweredQuotes = new Set<string>(); // their other requests wait for the next time
    const isDue = (request: PendingRequest) =>
      isOfProduct(record, request) &&
      !request.ifPaid &&
      !request.refusal &&
      !unansweredQuotes.has(quoteIdOf(request));
    for (let dueRequests; (dueRequests = this.storedRequests().filter(isDue)).length;) {
      const sendableRequests = dueRequests.filter(
        (request, index) =>
          !dueRequests
            .slice(0, index)
            .some((earlierRequest) => mustPrecede(earlierRequest, request)),
      );
      const outcomes = await Promise.all(
        sendableRequests.map((request) => this.sendOnce(request, backEnd)),
      );
      for (const [at, outcome] of outcomes.entries())
        if (isUnclear(outcome)) unansweredQuotes.add(quoteIdOf(sendableRequests[at]));
    }
    return (
      unansweredQuotes.has(record.product.quoteId(record.value())) ||
      this.storedRequests().some(
        (request) => isOfQuote(record, request) && !!request.refusal && reportsPayment(request),
      )
    );
  }

  /**
   * What the back end has refused, in its own words. For a page that tells it: then it is over, or due again. The news of
   * a payment goes out with each later sale, too: only the pages of its own quote tell what came of it.
   */
  consumeRefusals(record: OpenRecord<object>): readonly string[] {
    const isRefused = (request: PendingRequest) =>
      isOfProduct(record, request) && !!request.refusal;
    const refusedRequests = this.storedRequests().filter(isRefused);
    const remainingRequests = this.storedRequests().filter(
      (request) => !isRefused(request) || reportsPayment(request),
    );
    this.storeRequests(
      remainingRequests.map((request) =>
        isRefused(request) ? { ...request, refusal: undefined } : request,
      ),
    );
    return refusedRequests.flatMap((request) => {
      if (isOfQuote(record, request)) return request.refusal!;
      return reportsPayment(request)
        ? []
        : request.refusal!.map((text) => `Quote ${quoteIdOf(request)}: ${text}`);
    });
  }

  /** What is under way must not be sent again: whoever comes meanwhile waits for the same answer. */
  private sendOnce(request: PendingRequest, backEnd: BackEnd): Promise<Outcome<string>> {
    const key = requestKey(request);
    const handleOutcome = (outcome: Outcome<string>) => {
      if (!isUnclear(outcome)) this.applyOutcome(request, outcome);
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

  /** What was to follow a proposal is not wanted when it is refused. The news of a payment is none. */
  private applyOutcome(sentRequest: PendingRequest, outcome: Outcome<string>): void {
    const sentIndex = this.storedRequests().findIndex((request) =>
      isSameRequest(request, sentRequest),
    );
    const isRefusalExpected = sentRequest.isOnlyNoted && reportsPayment(sentRequest);
    const refusal = outcome.ok || isRefusalExpected ? undefined : outcome.messages;
    const keepsDependents = outcome.ok || reportsPayment(sentRequest);
    const remainingRequests = this.storedRequests().filter(
      (request, index) =>
        keepsDependents ||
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

  private releasePaymentFollowUps(
    record: OpenRecord<object>,
    { isConfirmed }: { isConfirmed: boolean },
  ): void {
    const releasedFields = { ifPaid: undefined, isOnlyNoted: !isPaid(record.value()) };
    const isDue = (request: PendingRequest) =>
      waitsForPayment(request, record) && (isConfirmed || !request.isSecond);
    this.storeRequests(
      this.storedRequests().map((request) =>
        isDue(request) ? { ...request, ...releasedFields } : request,
      ),
    );
  }

  private storeNewRequests(
    { product }: OpenRecord<object>,
    requests: readonly Omit<PendingRequest, 'product'>[],
  ): void {
    const newRequests = requests.map((request) => ({ product: product.consent.key, ...request }));
    const otherRequests = this.storedRequests().filter(
      (request) => !newRequests.some((newRequest) => isSameRequest(newRequest, request)),
    );
    this.storeRequests([...otherRequests, ...newRequests]);
  }

  private storedRequests(): readonly PendingRequest[] {
    return this.pageModels.getPageModel('pendingRequests') ?? [];
  }

  private removeRequests(isRemoved: (request: PendingRequest, index: number) => boolean): void {
    this.storeRequests(
      this.storedRequests().filter((request, index) => !isRemoved(request, index)),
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

function isOfProduct({ product }: OpenRecord<object>, request: PendingRequest): boolean {
  return request.product === product.consent.key;
}

function isOfQuote(record: OpenRecord<object>, request: PendingRequest): boolean {
  return (
    isOfProduct(record, request) && quoteIdOf(request) === record.product.quoteId(record.value())
  );
}

/** The insurer has to hear of a payment, though the bank has taken it. */
function reportsPayment({ proposal }: PendingRequest): boolean {
  return !!proposal?.ruvivoPayment;
}

/** What is noted after a proposal waits for its answer. */
function mustPrecede(request: PendingRequest, laterRequest: PendingRequest): boolean {
  return !!request.proposal && quoteIdOf(request) === quoteIdOf(laterRequest);
}

function waitsForPayment(request: PendingRequest, { product, value }: OpenRecord<object>): boolean {
  return !!request.ifPaid && quoteIdOf(request) === product.quoteId(value());
}

function isSameRequest(request: PendingRequest, otherRequest: PendingRequest): boolean {
  return requestKey(request) === requestKey(otherRequest);
}

function requestKey({ proposal, upload }: PendingRequest): string {
  return JSON.stringify({ proposal, upload });
}

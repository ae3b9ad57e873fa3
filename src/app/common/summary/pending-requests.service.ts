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

  add(record: OpenRecord<object>, ...requests: readonly RequestContent[]): void {
    this.addRequests(record, requests);
  }

  /** Before the payment goes out: no answer may come. Another payment takes the place of this one. */
  addForPayment(record: OpenRecord<object>, ...requests: readonly RequestContent[]): void {
    this.dropForPayment(record);
    const { isOfflinePaymentDone } = record.value() as FlagsReply;
    const payment = { ifPaid: true, isSecond: isYes(isOfflinePaymentDone) } as const;
    this.addRequests(
      record,
      requests.map((request) => ({ ...request, ...payment })),
    );
  }

  dropForPayment(record: OpenRecord<object>): void {
    this.removeRequests((one) => waitsForPayment(one, record));
  }

  /**
   * Sends the pending requests of all quotes of this product, also those that waited until the record's quote `isPaid`, or
   * until the insurer knew of an offline payment for it. Returns whether a request of the record's own quote got no reply,
   * or the report of its payment was refused: both are sent again the next time.
   */
  async sendDue(
    record: OpenRecord<object>,
    backEnd: BackEnd,
    { isPaid, hasOfflinePayment = false }: { isPaid: boolean; hasOfflinePayment?: boolean },
  ): Promise<boolean> {
    if (isPaid || hasOfflinePayment) this.releaseForPayment(record, { isConfirmed: isPaid });
    const unansweredQuotes = new Set<string>(); // their other requests wait for the next time
    const isDue = (one: PendingRequest) =>
      isOfProduct(record, one) &&
      !one.ifPaid &&
      !one.refusal &&
      !unansweredQuotes.has(quoteIdOf(one));
    for (let due; (due = this.storedRequests().filter(isDue)).length;) {
      const sendable = due.filter(
        (one, at) => !due.slice(0, at).some((before) => mustPrecede(before, one)),
      );
      const outcomes = await Promise.all(sendable.map((one) => this.sendOnce(one, backEnd)));
      for (const [at, outcome] of outcomes.entries())
        if (isUnclear(outcome)) unansweredQuotes.add(quoteIdOf(sendable[at]));
    }
    return (
      unansweredQuotes.has(record.product.quoteId(record.value())) ||
      this.storedRequests().some(
        (one) => isOfQuote(record, one) && !!one.refusal && reportsPayment(one),
      )
    );
  }

  /**
   * What the back end has refused, in its own words. For a page that tells it: then it is over, or due again. The news of
   * a payment goes out with each later sale, too: only the pages of its own quote tell what came of it.
   */
  consumeRefusals(record: OpenRecord<object>): readonly string[] {
    const isRefused = (one: PendingRequest) => isOfProduct(record, one) && !!one.refusal;
    const refused = this.storedRequests().filter(isRefused);
    const due = this.storedRequests().filter((one) => !isRefused(one) || reportsPayment(one));
    this.storeRequests(due.map((one) => (isRefused(one) ? { ...one, refusal: undefined } : one)));
    return refused.flatMap((one) => {
      if (isOfQuote(record, one)) return one.refusal!;
      return reportsPayment(one)
        ? []
        : one.refusal!.map((text) => `Quote ${quoteIdOf(one)}: ${text}`);
    });
  }

  /** What is under way must not be sent again: whoever comes meanwhile waits for the same answer. */
  private sendOnce(one: PendingRequest, backEnd: BackEnd): Promise<Outcome<string>> {
    const request = requestKey(one);
    const finish = (outcome: Outcome<string>) => {
      if (!isUnclear(outcome)) this.applyOutcome(one, outcome);
      return outcome;
    };
    const answer =
      this.runningRequests.get(request) ??
      send(one, backEnd)
        .then(finish)
        .finally(() => this.runningRequests.delete(request));
    this.runningRequests.set(request, answer);
    return answer;
  }

  /** What was to follow a proposal is not wanted when it is refused. The news of a payment is none. */
  private applyOutcome(sent: PendingRequest, outcome: Outcome<string>): void {
    const at = this.storedRequests().findIndex((one) => isSameRequest(one, sent));
    const isExpected = sent.isOnlyNoted && reportsPayment(sent);
    const refusal = outcome.ok || isExpected ? undefined : outcome.messages;
    const keepsDependents = outcome.ok || reportsPayment(sent);
    const left = this.storedRequests().filter(
      (one, n) => keepsDependents || n <= at || !!one.refusal || !mustPrecede(sent, one),
    );
    this.storeRequests(
      left.flatMap((one, n) => (n !== at ? one : refusal ? { ...one, refusal } : [])),
    );
  }

  private releaseForPayment(
    record: OpenRecord<object>,
    { isConfirmed }: { isConfirmed: boolean },
  ): void {
    const paid = { ifPaid: undefined, isOnlyNoted: !isPaid(record.value()) };
    const isDue = (one: PendingRequest) =>
      waitsForPayment(one, record) && (isConfirmed || !one.isSecond);
    this.storeRequests(
      this.storedRequests().map((one) => (isDue(one) ? { ...one, ...paid } : one)),
    );
  }

  private addRequests(
    { product }: OpenRecord<object>,
    requests: readonly Omit<PendingRequest, 'product'>[],
  ): void {
    const newRequests = requests.map((request) => ({ product: product.consent.key, ...request }));
    const others = this.storedRequests().filter(
      (one) => !newRequests.some((now) => isSameRequest(now, one)),
    );
    this.storeRequests([...others, ...newRequests]);
  }

  private storedRequests(): readonly PendingRequest[] {
    return this.pageModels.getPageModel('owed') ?? [];
  }

  private removeRequests(isDone: (one: PendingRequest, at: number) => boolean): void {
    this.storeRequests(this.storedRequests().filter((one, at) => !isDone(one, at)));
  }

  private storeRequests(requests: readonly PendingRequest[]): void {
    if (requests.length) this.pageModels.setPageModel('owed', requests);
    else this.pageModels.removeModel('owed');
  }
}

function send({ proposal, upload }: PendingRequest, backEnd: BackEnd): Promise<Outcome<string>> {
  return firstValueFrom(
    proposal ? backEnd.saveGProposerDetails(proposal) : backEnd.uploadDocument(upload!),
  );
}

function isOfProduct({ product }: OpenRecord<object>, one: PendingRequest): boolean {
  return one.product === product.consent.key;
}

function isOfQuote(record: OpenRecord<object>, one: PendingRequest): boolean {
  return isOfProduct(record, one) && quoteIdOf(one) === record.product.quoteId(record.value());
}

/** The insurer has to hear of a payment, though the bank has taken it. */
function reportsPayment({ proposal }: PendingRequest): boolean {
  return !!proposal?.ruvivoPayment;
}

/** What is noted after a proposal waits for its answer. */
function mustPrecede(one: PendingRequest, later: PendingRequest): boolean {
  return !!one.proposal && quoteIdOf(one) === quoteIdOf(later);
}

function waitsForPayment(one: PendingRequest, { product, value }: OpenRecord<object>): boolean {
  return !!one.ifPaid && quoteIdOf(one) === product.quoteId(value());
}

function isSameRequest(one: PendingRequest, other: PendingRequest): boolean {
  return requestKey(one) === requestKey(other);
}

function requestKey({ proposal, upload }: PendingRequest): string {
  return JSON.stringify({ proposal, upload });
}

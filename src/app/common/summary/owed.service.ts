import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { isUnanswered, Outcome } from '../backend/outcome';
import { ProductService } from '../backend/product.service';
import { FlagsReply } from '../backend/quote-flags';
import { isYes } from '../backend/reply-values';
import { OpenRecord } from '../record/open-record';
import { isPaid } from '../record/paid';
import { ModelDataService } from '../session/model-data.service';
import { Owed, quoteOf } from '../session/page-models';

export type OwedRequest = Pick<Owed, 'proposal' | 'upload'>;
type BackEnd = Pick<
  ProductService<never, unknown, unknown, unknown>,
  'saveGProposerDetails' | 'uploadDocument'
>;

/**
 * Sends what follows from a payment or a submission. Nobody asks for it again, so it is remembered
 * until it has arrived: by the browser session, over reloads and further sales.
 */
@Injectable({ providedIn: 'root' })
export class OwedService {
  private readonly pages = inject(ModelDataService);
  private readonly underWay = new Map<string, Promise<Outcome<string>>>();

  note(record: OpenRecord<object>, ...requests: readonly OwedRequest[]): void {
    this.keep(record, requests);
  }

  /** Before the payment goes out: no answer may come. Another payment takes the place of this one. */
  notePayment(record: OpenRecord<object>, ...requests: readonly OwedRequest[]): void {
    this.forgetPayment(record);
    const { isOfflinePaymentDone } = record.value() as FlagsReply;
    const payment = { ifPaid: true, isSecond: isYes(isOfflinePaymentDone) } as const;
    this.keep(
      record,
      requests.map((request) => ({ ...request, ...payment })),
    );
  }

  forgetPayment(record: OpenRecord<object>): void {
    this.drop((one) => followsPayment(one, record));
  }

  /**
   * `isPaid`: the quote of this record. What follows the payment is due from then on, whatever is open. `isNoted`: the
   * insurer knows of a payment. True: something has not arrived, or the news of its payment was refused, and goes out again
   * at the next chance.
   */
  async settle(
    record: OpenRecord<object>,
    backEnd: BackEnd,
    { isPaid, isNoted = false }: { isPaid: boolean; isNoted?: boolean },
  ): Promise<boolean> {
    if (isPaid || isNoted) this.notePaid(record, { isSure: isPaid });
    const isDue = (one: Owed) => isOf(record, one) && !one.ifPaid && !one.refusal;
    for (let due; (due = this.owed().filter(isDue)).length;) {
      const now = due.filter((one, at) => !due.slice(0, at).some((before) => leads(before, one)));
      const outcomes = await Promise.all(now.map((one) => this.sendOnce(one, backEnd)));
      if (outcomes.some(isUnanswered)) return true;
    }
    return this.owed().some((one) => isAbout(record, one) && !!one.refusal && isNews(one));
  }

  /**
   * What the back end has refused, in its own words. For a page that tells it: then it is over, or due again. The news of
   * a payment goes out with each later sale, too: only the pages of its own quote tell what came of it.
   */
  takeRefusals(record: OpenRecord<object>): readonly string[] {
    const isRefused = (one: Owed) => isOf(record, one) && !!one.refusal;
    const refused = this.owed().filter(isRefused);
    const due = this.owed().filter((one) => !isRefused(one) || isNews(one));
    this.write(due.map((one) => (isRefused(one) ? { ...one, refusal: undefined } : one)));
    return refused.flatMap((one) => {
      if (isAbout(record, one)) return one.refusal!;
      return isNews(one) ? [] : one.refusal!.map((text) => `Quote ${quoteOf(one)}: ${text}`);
    });
  }

  /** What is under way must not be sent again: whoever comes meanwhile waits for the same answer. */
  private sendOnce(one: Owed, backEnd: BackEnd): Promise<Outcome<string>> {
    const request = requestOf(one);
    const finish = (outcome: Outcome<string>) => {
      if (!isUnanswered(outcome)) this.finish(one, outcome);
      return outcome;
    };
    const answer =
      this.underWay.get(request) ??
      send(one, backEnd)
        .then(finish)
        .finally(() => this.underWay.delete(request));
    this.underWay.set(request, answer);
    return answer;
  }

  /** What was to follow a proposal is not wanted when it is refused. The news of a payment is none. */
  private finish(sent: Owed, outcome: Outcome<string>): void {
    const at = this.owed().findIndex((one) => isSame(one, sent));
    const isExpected = sent.isOnlyNoted && isNews(sent);
    const refusal = outcome.ok || isExpected ? undefined : outcome.messages;
    const goesOn = outcome.ok || isNews(sent);
    const left = this.owed().filter(
      (one, n) => goesOn || n <= at || !!one.refusal || !leads(sent, one),
    );
    this.write(left.flatMap((one, n) => (n !== at ? one : refusal ? { ...one, refusal } : [])));
  }

  private notePaid(record: OpenRecord<object>, { isSure }: { isSure: boolean }): void {
    const paid = { ifPaid: undefined, isOnlyNoted: !isPaid(record.value()) };
    const isDue = (one: Owed) => followsPayment(one, record) && (isSure || !one.isSecond);
    this.write(this.owed().map((one) => (isDue(one) ? { ...one, ...paid } : one)));
  }

  private keep({ product }: OpenRecord<object>, requests: readonly Omit<Owed, 'product'>[]): void {
    const owed = requests.map((request) => ({ product: product.consent.key, ...request }));
    const others = this.owed().filter((one) => !owed.some((now) => isSame(now, one)));
    this.write([...others, ...owed]);
  }

  private owed(): readonly Owed[] {
    return this.pages.getPageModel('owed') ?? [];
  }

  private drop(isDone: (one: Owed, at: number) => boolean): void {
    this.write(this.owed().filter((one, at) => !isDone(one, at)));
  }

  private write(owed: readonly Owed[]): void {
    if (owed.length) this.pages.setPageModel('owed', owed);
    else this.pages.removeModel('owed');
  }
}

function send({ proposal, upload }: Owed, backEnd: BackEnd): Promise<Outcome<string>> {
  return firstValueFrom(
    proposal ? backEnd.saveGProposerDetails(proposal) : backEnd.uploadDocument(upload!),
  );
}

function isOf({ product }: OpenRecord<object>, one: Owed): boolean {
  return one.product === product.consent.key;
}

function isAbout(record: OpenRecord<object>, one: Owed): boolean {
  return isOf(record, one) && quoteOf(one) === record.product.quoteId(record.value());
}

/** The insurer has to hear of a payment, though the bank has taken it. */
function isNews({ proposal }: Owed): boolean {
  return !!proposal?.ruvivoPayment;
}

/** What is noted after a proposal waits for its answer. */
function leads(one: Owed, later: Owed): boolean {
  return !!one.proposal && quoteOf(one) === quoteOf(later);
}

function followsPayment(one: Owed, { product, value }: OpenRecord<object>): boolean {
  return !!one.ifPaid && quoteOf(one) === product.quoteId(value());
}

function isSame(one: Owed, other: Owed): boolean {
  return requestOf(one) === requestOf(other);
}

function requestOf({ proposal, upload }: Owed): string {
  return JSON.stringify({ proposal, upload });
}

import { inject } from '@angular/core';
import { map, Observable } from 'rxjs';
import { accepted, Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { QuoteNotes } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { changesInWords } from './changed-sections';
import { applied, Change, inBrief, isGroup, isSame, merge, Merged } from './merge';
import { Product } from './product';
import { SALE_RULES, SaleRules } from './sale-rules';

/** How far a quote has come, which its back end knows best. */
const PROGRESS: readonly string[] = [
  ...['isPaymentDone', 'quoteStatus', 'isOfflinePaymentDone', 'sendLinkToCustomer'],
  ...['declarations', 'otpVerified', 'documentUpload', 'submitproposaltoOperations'],
  ...['offline', 'offlineConsent', 'ruvivoOffline'],
];

/** The saved quote: as it was at the `base`, and as it is now. */
export interface Theirs<R> extends Change<R> {
  /** In the terms of a record here, with what only that knows. */
  into(record: R): R;
  /** Nothing has gone out since it was asked for. */
  isCurrent(): boolean;
}

/** How often something has gone out, from whatever page. */
let saves = 0;

/** The record here and the saved quote, each as it was when they last said the same. */
interface Base<R> {
  mine?: R;
  theirs?: R;
  /** What somebody else has changed, and neither the open form nor the stored record shows. */
  unseen?: Change<R>;
}

/**
 * The quote as its back end has it. The seller and the customer may work at it at the same time, and each save takes
 * the whole record along. What is otherwise in the record than in the `base` was changed here, and what is otherwise
 * in the saved quote by somebody else.
 */
export class SharedQuote<R extends object> {
  /** Pages beside the sale, such as the consent, have none. */
  private readonly rules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  private readonly seller = inject(SellerService);

  constructor(
    private readonly product: Product<R>,
    private readonly notes: { get(): QuoteNotes; set(changes: QuoteNotes): void },
  ) {}

  private get base(): Base<R> {
    return (this.notes.get().base ?? {}) as Base<R>;
  }

  private set base(base: Base<R>) {
    this.notes.set({ base: inBrief(base) });
  }

  get isKnown(): boolean {
    return !!this.rules?.saved;
  }

  /** Whether somebody else may be at it, too. Not all back ends tell whether a customer has the link. */
  isShared(record: R): boolean {
    const { sendLinkToCustomer } = record as Partial<QuoteFlags>;
    const { isPerhapsSent } = this.notes.get();
    const isLinked = !this.seller.auth() || sendLinkToCustomer !== 'No' || !!isPerhapsSent;
    return isLinked && this.isKnown && !!this.product.quoteId(record);
  }

  read(record: R): Observable<Outcome<Theirs<R>>> {
    const since = saves;
    return this.rules!.saved!.retrieve(this.product.quoteId(record)).pipe(
      map((quote) => (quote.ok ? accepted(this.theirsIn(quote.value, since)) : quote)),
    );
  }

  theirsIn(quote: unknown, since = saves): Theirs<R> {
    const into = (record: R) => {
      const copy = structuredClone(record);
      this.rules!.saved!.take(copy, structuredClone(quote));
      return copy;
    };
    const is = this.told(into(this.product.newRecord())); // a reply leaves out what was taken back
    const isCurrent = () => since === saves;
    return { was: this.base.theirs ?? this.asSeen(is), is, into, isCurrent };
  }

  /** A reply without a whole part, such as the proposer, is only incomplete. */
  private told(saved: R): R {
    const empty = this.product.newRecord() as Record<string, unknown>;
    const { theirs } = this.base;
    const untold = Object.entries(theirs ?? {}).filter(
      ([name]) => isGroup(empty[name]) && isSame(saved[name as keyof R], empty[name]),
    );
    return { ...saved, ...Object.fromEntries(untold) };
  }

  /** The saved quote without what the open form doesn't show: that is still to come in. */
  private asSeen(saved: R): R {
    const { unseen } = this.base;
    return unseen ? applied({ was: unseen.is, is: saved }, unseen.was) : saved;
  }

  /** The saved quote, in place of the record. */
  inPlaceOf(record: R, theirs: Theirs<R>): R {
    const told = theirs.into(record);
    return merge({ was: told, is: told }, theirs, told).value;
  }

  /** The record, with what somebody else has changed. */
  mergeInto(record: R, theirs: Theirs<R>): Merged<R> {
    const told = theirs.into(record);
    if (!this.isShared(record)) {
      const progress = Object.entries(told).filter(([name]) => PROGRESS.includes(name));
      return { value: { ...record, ...Object.fromEntries(progress) }, conflicts: [] };
    }
    const { value, conflicts } = merge({ was: this.base.mine ?? record, is: record }, theirs, told);
    return { value, conflicts: conflicts.filter((name) => !PROGRESS.includes(name)) };
  }

  /** Whether the record has something that the saved quote never had. */
  isChanged(record: R): boolean {
    return !isSame(this.base.mine ?? record, record);
  }

  /** For a form that opens. After a step, nobody knows yet what the back end has made of it. */
  begin(record: R, theirs: Theirs<R>): void {
    this.base = { mine: record, theirs: theirs.was, ...this.base };
  }

  /** The record says the same now as the saved quote. */
  settle(mine: R, theirs?: Theirs<R>): void {
    this.base = { mine, theirs: theirs?.is };
  }

  /**
   * The record has what somebody else has changed, and changes of its own that are still to be saved. `isSent`: perhaps
   * not all of them.
   */
  catchUp(theirs: Theirs<R>, isSent = false): void {
    const { mine } = this.base;
    this.base = {
      mine: mine && this.mergeInto(mine, theirs).value,
      theirs: isSent ? undefined : theirs.is,
    };
  }

  /** A merged record goes out, while the form doesn't show yet what somebody else has changed. */
  send({ was, is }: Theirs<R>): void {
    this.goesOut(isSame(was, is) ? undefined : { was, is });
  }

  /** Until it is read again, nobody knows what the back end has made of the record. */
  goesOut(unseen?: Change<R>): void {
    saves++;
    this.base = { mine: this.base.mine, unseen };
  }

  /**
   * After a step that was sent and leaves its form open. `entered`: what that knows. `sent`: with what somebody else had
   * changed. `now`: with the answer, if there is one.
   */
  stay(entered: R, sent: R, now?: R): void {
    const { unseen } = this.base;
    const mine = now && unseen ? applied({ was: sent, is: now }, entered) : now;
    this.base = { mine: mine ?? this.base.mine, unseen };
    this.look(now ?? sent);
  }

  /** Notes what the back end has made of what was sent. */
  look(record: R): void {
    this.read(record).subscribe({
      next: (theirs) => {
        if (theirs.ok && theirs.value.isCurrent()) {
          this.base = { ...this.base, theirs: this.asSeen(theirs.value.is) };
        }
      },
      error: () => undefined, // the next step reads it again
    });
  }

  /** "The customer has changed “People” meanwhile", or nothing where no summary would show a difference. */
  async newsIn(before: R, now: R): Promise<string> {
    const sections = async (record: R) => this.rules?.sections?.(record);
    // They may have to be loaded, and the sale goes on without.
    const [was, is] = await Promise.all([before, now].map(sections)).catch(() => []);
    const changes = was && is ? changesInWords(was, is) : 'the proposal';
    return changes && `${this.other(now)} has changed ${changes} meanwhile`;
  }

  private other(record: R): string {
    if (!this.seller.hasHome()) return 'Your agent';
    const { sendLinkToCustomer } = record as Partial<QuoteFlags>;
    return sendLinkToCustomer === 'Yes' && !this.seller.isCustomer()
      ? 'The customer'
      : 'Somebody else';
  }
}

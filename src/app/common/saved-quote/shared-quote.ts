import { inject } from '@angular/core';
import { map, Observable, of, tap } from 'rxjs';
import { accepted, Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { QuoteNotes } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { changesInWords } from './changed-sections';
import {
  Change,
  isEqual,
  isPlainObject,
  merge,
  Merged,
  withoutFiles,
  withOwnChanges,
} from './merge';
import { ProofsService } from './proofs.service';
import { SALE_RULES, SaleRules } from './sale-rules';

/** How far a quote has come, which its back end knows best. */
const PROGRESS_FLAGS: readonly string[] = [
  ...['isPaymentDone', 'quoteStatus', 'isOfflinePaymentDone', 'sendLinkToCustomer'],
  ...['declarations', 'otpVerified', 'documentUpload', 'submitproposaltoOperations'],
  ...['offline', 'offlineConsent', 'ruvivoOffline'],
];

/** The saved quote. What it `is` otherwise than it `was` has been changed by somebody else. */
export interface Theirs<R> extends Change<R> {
  /** In the terms of a record here, with what only that knows. */
  into(record: R): R;
}

/** What is known of the saved quote. */
interface MergeBase<R> {
  /** The record here and the saved quote, each as it was when they last said the same. */
  mine?: R;
  theirs?: R;
  /** What has gone out since. Nobody knows whether it has arrived until the quote is read again. */
  sent?: R;
  /** When the page was loaded that was answered: what it reads at once after that is what the back end has made of it. */
  answeredIn?: number;
}

/**
 * The quote as its back end has it. The seller and the customer may work at it at the same time, and each save takes
 * the whole record along. So it is `read` before each save, and what is neither as it was read last nor as it was `sent`
 * from here since was changed by somebody else. A lost answer changes nothing about that.
 */
export class SharedQuote<R extends object> {
  /** Pages beside the sale, such as the consent, have none. */
  private readonly rules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  private readonly seller = inject(SellerService);
  private readonly proofs = inject(ProofsService);

  /** Tells this load of the page from others. Safari works out the time anew whenever it is read. */
  static loadedAt = performance.timeOrigin;

  constructor(
    private readonly product: Product<R>,
    private readonly notes: { get(): QuoteNotes; set(changes: QuoteNotes): void },
    stored?: R,
  ) {
    const { base } = this.notes.get();
    if (stored && base && !Object.keys(base).length) this.base = { mine: stored, theirs: stored };
  }

  private get base(): MergeBase<R> {
    return (this.notes.get().base ?? {}) as MergeBase<R>;
  }

  private set base(known: MergeBase<R>) {
    this.notes.set({ base: withoutFiles(known) });
  }

  get canBeRead(): boolean {
    return !!this.rules?.saved;
  }

  /**
   * Whether somebody else may be at it, too. Not all back ends tell whether a customer has the link.
   * `isGoingOut`: the link is.
   */
  isShared(record: R, isGoingOut = false): boolean {
    const { sendLinkToCustomer } = record as Partial<QuoteFlags>;
    const { isPerhapsSent } = this.notes.get();
    const isLinked = !this.seller.auth() || sendLinkToCustomer !== 'No' || !!isPerhapsSent;
    return (isLinked || isGoingOut) && this.canBeRead && !!this.product.quoteId(record);
  }

  /** The first time, it counts as the same as the `record` here. `isNext`: it follows the last step at once. */
  read(record: R, { isNext } = { isNext: false }): Observable<Outcome<Theirs<R>>> {
    return this.rules!.saved!.retrieve(this.product.quoteId(record)).pipe(
      map((quote) => (quote.ok ? accepted(this.readTheirs(quote.value, isNext)) : quote)),
      tap((theirs) => {
        const { mine = record, ...known } = this.base;
        const was = theirs.ok ? theirs.value.was : known.theirs;
        this.base = { ...known, mine, theirs: was, answeredIn: undefined };
        // A KYC check that it tells of is for whom it names, and not for whoever was typed here since.
        if (theirs.ok) this.proofs.dropOutdated(this.product, this.replace(record, theirs.value));
      }),
    );
  }

  /**
   * For a form that opens, or stays open: notes what the saved quote is like now, and tells whether it is paid.
   * `isGoingOut`: the customer is about to get the link.
   */
  readBase(record: R, isGoingOut = false): Observable<Outcome<boolean>> {
    if (!this.isShared(record, isGoingOut)) return of(accepted(false));
    return this.read(record, { isNext: true }).pipe(
      map((theirs) => (theirs.ok ? accepted(isPaid(theirs.value.is)) : theirs)),
    );
  }

  readTheirs(quote: unknown, isNext = false): Theirs<R> {
    const take = (record: R) => {
      const copy = structuredClone(record);
      this.rules!.saved!.take(copy, structuredClone(quote));
      return copy;
    };
    const { theirs, sent, answeredIn } = this.base;
    const is = this.withMissingParts(take(this.product.newRecord())); // a reply leaves out what was taken back
    const isKnown = !theirs || (isNext && answeredIn === SharedQuote.loadedAt);
    const was = isKnown ? is : withOwnChanges(sent, { was: theirs, is });
    // What was taken back fills no gap.
    const left = (record: R) => merge({ was: record, is: record }, { was, is }, record).value;
    return { was, is, into: (record) => take(left(record)) };
  }

  /** A reply without a whole part, such as the proposer, is only incomplete. */
  private withMissingParts(saved: R): R {
    const empty = this.product.newRecord() as Record<string, unknown>;
    const untold = Object.entries(this.base.theirs ?? {}).filter(
      ([name]) => isPlainObject(empty[name]) && isEqual(saved[name as keyof R], empty[name]),
    );
    return { ...saved, ...Object.fromEntries(untold) };
  }

  /** The saved quote, in place of the record. */
  replace(record: R, theirs: Theirs<R>): R {
    const told = theirs.into(record);
    return merge({ was: told, is: told }, theirs, told).value;
  }

  /** The record, with what somebody else has changed. */
  mergeInto(record: R, theirs: Theirs<R>): Merged<R> {
    const told = theirs.into(record);
    if (!this.isShared(record)) {
      const progress = Object.entries(told).filter(([name]) => PROGRESS_FLAGS.includes(name));
      return { value: { ...record, ...Object.fromEntries(progress) }, conflicts: [] };
    }
    const { value, conflicts } = merge({ was: this.base.mine ?? record, is: record }, theirs, told);
    return { value, conflicts: conflicts.filter((name) => !PROGRESS_FLAGS.includes(name)) };
  }

  /** Whether the record has something that the saved quote never had. */
  hasOwnChanges(record: R): boolean {
    return !isEqual(this.base.mine ?? record, record);
  }

  /** The record has what somebody else has changed. `same`: nor has it anything else that the saved quote lacks. */
  noteMerged(theirs: Theirs<R>, same?: R): void {
    const { mine } = this.base;
    this.base = { mine: same ?? (mine && this.mergeInto(mine, theirs).value), theirs: theirs.is };
  }

  noteSent(sent: R): void {
    this.base = { ...this.base, sent };
  }

  /** After the answer. `isAll`: all that was changed here has gone out. */
  noteAccepted(record: R, isAll: boolean): void {
    const { mine, theirs } = this.base;
    this.base = {
      mine: isAll ? record : mine,
      theirs,
      sent: record,
      answeredIn: SharedQuote.loadedAt,
    };
  }

  /** "The proposal has changed: “People”", or nothing where no summary would show a difference. */
  async newsIn(before: R, now: R): Promise<string> {
    const sections = async (record: R) => this.rules?.sections?.(record);
    // They may have to be loaded, and the sale goes on without.
    const [was, is] = await Promise.all([before, now].map(sections)).catch(() => []);
    const news = 'The proposal has changed';
    if (!was || !is) return news;
    const changes = changesInWords(was, is);
    return changes && `${news}: ${changes}`;
  }
}

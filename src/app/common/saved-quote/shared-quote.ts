import { inject } from '@angular/core';
import { map, Observable, of, tap } from 'rxjs';
import { accepted, Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { QuoteNotes } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { changedSectionsText } from './changed-sections';
import {
  Change,
  isEqual,
  isPlainObject,
  merge,
  Merged,
  withSentChanges,
  withShortenedTexts,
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
export interface SavedQuoteVersions<R> extends Change<R> {
  /** In the terms of a record here, with what only that knows. */
  applyTo(record: R): R;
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
 * the whole record along. So it is `readSavedQuote` before each save, and what is neither as it was read last nor as it was `sentRecord`
 * from here since was changed by somebody else. A lost answer changes nothing about that.
 */
export class SharedQuote<R extends object> {
  /** Pages beside the sale, such as the consent, have none. */
  private readonly rules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  private readonly sellerService = inject(SellerService);
  private readonly proofsService = inject(ProofsService);

  /** Tells this load of the page from others. Safari works out the time anew whenever it is read. */
  static pageLoadTime = performance.timeOrigin;

  constructor(
    private readonly product: Product<R>,
    private readonly notes: { get(): QuoteNotes; set(changes: QuoteNotes): void },
    storedRecord?: R,
  ) {
    const { base: mergeBase } = this.notes.get();
    if (storedRecord && mergeBase && !Object.keys(mergeBase).length)
      this.mergeBase = { mine: storedRecord, theirs: storedRecord };
  }

  private get mergeBase(): MergeBase<R> {
    return (this.notes.get().base ?? {}) as MergeBase<R>;
  }

  private set mergeBase(newBase: MergeBase<R>) {
    this.notes.set({ base: withShortenedTexts(newBase) });
  }

  get canReadSavedQuote(): boolean {
    return !!this.rules?.saved;
  }

  /**
   * Whether somebody else may be at it, too. Not all back ends tell whether a customer has the link.
   * `isSendingLink`: the link is.
   */
  isShared(record: R, isSendingLink = false): boolean {
    const { sendLinkToCustomer } = record as Partial<QuoteFlags>;
    const { isPerhapsSent } = this.notes.get();
    const mayHaveLink =
      !this.sellerService.auth() || sendLinkToCustomer !== 'No' || !!isPerhapsSent;
    return (
      (mayHaveLink || isSendingLink) && this.canReadSavedQuote && !!this.product.quoteId(record)
    );
  }

  /** The first time, it counts as the same as the `record` here. `isRightAfterStep`: it follows the last step at once. */
  readSavedQuote(
    record: R,
    { isNext: isRightAfterStep } = { isNext: false },
  ): Observable<Outcome<SavedQuoteVersions<R>>> {
    return this.rules!.saved!.retrieve(this.product.quoteId(record)).pipe(
      map((outcome) =>
        outcome.ok ? accepted(this.compareWithMergeBase(outcome.value, isRightAfterStep)) : outcome,
      ),
      tap((outcome) => {
        const { mine: ownRecord = record, ...otherParts } = this.mergeBase;
        const previousRecord = outcome.ok ? outcome.value.previous : otherParts.theirs;
        this.mergeBase = {
          ...otherParts,
          mine: ownRecord,
          theirs: previousRecord,
          answeredIn: undefined,
        };
        // A KYC check that it tells of is for whom it names, and not for whoever was typed here since.
        if (outcome.ok)
          this.proofsService.dropOutdatedProofs(
            this.product,
            this.getSavedRecord(record, outcome.value),
          );
      }),
    );
  }

  /**
   * For a form that opens, or stays open: notes what the saved quote is like now, and tells whether it is paid.
   * `isSendingLink`: the customer is about to get the link.
   */
  refreshMergeBase(record: R, isSendingLink = false): Observable<Outcome<boolean>> {
    if (!this.isShared(record, isSendingLink)) return of(accepted(false));
    return this.readSavedQuote(record, { isNext: true }).pipe(
      map((outcome) => (outcome.ok ? accepted(isPaid(outcome.value.current)) : outcome)),
    );
  }

  compareWithMergeBase(reply: unknown, isRightAfterStep = false): SavedQuoteVersions<R> {
    const withReply = (record: R) => {
      const copy = structuredClone(record);
      this.rules!.saved!.applySavedQuote(copy, structuredClone(reply));
      return copy;
    };
    const { theirs: lastSavedRecord, sent: sentRecord, answeredIn } = this.mergeBase;
    const currentRecord = this.withOmittedParts(withReply(this.product.newRecord())); // a reply leaves out what was taken back
    const isUnchanged =
      !lastSavedRecord || (isRightAfterStep && answeredIn === SharedQuote.pageLoadTime);
    const previousRecord = isUnchanged
      ? currentRecord
      : withSentChanges(sentRecord, { previous: lastSavedRecord, current: currentRecord });
    // What was taken back fills no gap.
    const withoutRemovedParts = (record: R) =>
      merge(
        { previous: record, current: record },
        { previous: previousRecord, current: currentRecord },
        record,
      ).value;
    return {
      previous: previousRecord,
      current: currentRecord,
      applyTo: (record) => withReply(withoutRemovedParts(record)),
    };
  }

  /** A reply without a whole part, such as the proposer, is only incomplete. */
  private withOmittedParts(savedRecord: R): R {
    const newRecord = this.product.newRecord() as Record<string, unknown>;
    const omittedParts = Object.entries(this.mergeBase.theirs ?? {}).filter(
      ([key]) =>
        isPlainObject(newRecord[key]) && isEqual(savedRecord[key as keyof R], newRecord[key]),
    );
    return { ...savedRecord, ...Object.fromEntries(omittedParts) };
  }

  /** The saved quote, in place of the record. */
  getSavedRecord(record: R, savedQuote: SavedQuoteVersions<R>): R {
    const savedRecord = savedQuote.applyTo(record);
    return merge({ previous: savedRecord, current: savedRecord }, savedQuote, savedRecord).value;
  }

  /** The record, with what somebody else has changed. */
  mergeInto(record: R, savedQuote: SavedQuoteVersions<R>): Merged<R> {
    const savedRecord = savedQuote.applyTo(record);
    if (!this.isShared(record)) {
      const progressFlags = Object.entries(savedRecord).filter(([key]) =>
        PROGRESS_FLAGS.includes(key),
      );
      return { value: { ...record, ...Object.fromEntries(progressFlags) }, conflicts: [] };
    }
    const { value, conflicts } = merge(
      { previous: this.mergeBase.mine ?? record, current: record },
      savedQuote,
      savedRecord,
    );
    return { value, conflicts: conflicts.filter((key) => !PROGRESS_FLAGS.includes(key)) };
  }

  /** Whether the record has something that the saved quote never had. */
  hasUnsavedChanges(record: R): boolean {
    return !isEqual(this.mergeBase.mine ?? record, record);
  }

  /** The record has what somebody else has changed. `sameRecord`: nor has it anything else that the saved quote lacks. */
  noteMergedQuote(savedQuote: SavedQuoteVersions<R>, sameRecord?: R): void {
    const { mine: ownRecord } = this.mergeBase;
    this.mergeBase = {
      mine: sameRecord ?? (ownRecord && this.mergeInto(ownRecord, savedQuote).value),
      theirs: savedQuote.current,
    };
  }

  noteSentRecord(record: R): void {
    this.mergeBase = { ...this.mergeBase, sent: record };
  }

  /** After the answer. `isFullySaved`: all that was changed here has gone out. */
  noteAcceptedRecord(record: R, isFullySaved: boolean): void {
    const { mine: ownRecord, theirs: savedRecord } = this.mergeBase;
    this.mergeBase = {
      mine: isFullySaved ? record : ownRecord,
      theirs: savedRecord,
      sent: record,
      answeredIn: SharedQuote.pageLoadTime,
    };
  }

  /** "The proposal has changed: “People”", or nothing where no summary would show a difference. */
  async describeChanges(previousRecord: R, currentRecord: R): Promise<string> {
    const getSections = async (record: R) => this.rules?.summarySections?.(record);
    // They may have to be loaded, and the sale goes on without.
    const [previousSections, currentSections] = await Promise.all(
      [previousRecord, currentRecord].map(getSections),
    ).catch(() => []);
    const message = 'The proposal has changed';
    if (!previousSections || !currentSections) return message;
    const sectionsText = changedSectionsText(previousSections, currentSections);
    return sectionsText && `${message}: ${sectionsText}`;
  }
}

import { inject } from '@angular/core';
import { map, Observable, of, tap } from 'rxjs';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { LocalQuoteState } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { describeChangedSections } from './changed-sections';
import {
  Change,
  getQuoteWithoutOthersChanges,
  isEqualIgnoringEmpty,
  isPlainObject,
  mergeChanges,
  MergeResult,
  withHashedLongTexts,
} from './merge';
import { ProofsService } from './proofs.service';
import { SALE_RULES, SaleRules } from './sale-rules';

/**
 * Flags for the progress of a sale, such as a payment. The back end also sets them, so different values are no conflict
 * between users.
 */
const PROGRESS_FLAGS: readonly string[] = [
  ...['isPaymentDone', 'quoteStatus', 'isOfflinePaymentDone', 'sendLinkToCustomer'],
  ...['declarations', 'otpVerified', 'documentUpload', 'submitproposaltoOperations'],
  ...['offline', 'offlineConsent', 'ruvivoOffline'],
];

/** The saved quote before and after other users' changes. Without such changes, both versions are equal. */
export interface SavedQuoteVersions<R> extends Change<R> {
  /** Returns a copy of `record` with the saved quote written into it. */
  applyTo(record: R): R;
}

/**
 * The last common version of the record and the saved quote. The next merge compares both with it, to find out who has
 * changed what.
 */
interface MergeBase<R> {
  /** This browser's record when it last had the same content as the saved quote. */
  mine?: R;
  /** The saved quote at that time, with the changes that this browser has saved since. */
  theirs?: R;
  /** The record that was last sent to the back end. The next load of the saved quote shows whether it was saved. */
  sent?: R;
  /**
   * The `pageLoadTime` of the page that got the reply to `sent`. If the same page loads the saved quote right after the
   * reply, any changes in the quote come from the back end itself, and not from another user.
   */
  answeredIn?: number;
}

/**
 * Finds other users' changes in the saved quote and merges them into the record. The seller and the customer may work
 * on a quote at the same time, and each save replaces the whole quote. So the saved quote is loaded before each save.
 * Any difference from the last load that this browser hasn't sent is another user's change.
 */
export class SharedQuote<R extends object> {
  private readonly saleRules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  private readonly sellerService = inject(SellerService);
  private readonly proofsService = inject(ProofsService);

  /**
   * Identifies the page until it is reloaded. Read only once, because Safari calculates the time again at each access.
   */
  static pageLoadTime = performance.timeOrigin;

  constructor(
    private readonly product: Product<R>,
    private readonly localQuoteState: {
      get(): LocalQuoteState;
      set(changes: LocalQuoteState): void;
    },
    storedRecord?: R,
  ) {
    const { base: mergeBase } = this.localQuoteState.get();
    if (storedRecord && mergeBase && !Object.keys(mergeBase).length)
      this.mergeBase = { mine: storedRecord, theirs: storedRecord };
  }

  private get mergeBase(): MergeBase<R> {
    return (this.localQuoteState.get().base ?? {}) as MergeBase<R>;
  }

  private set mergeBase(newBase: MergeBase<R>) {
    this.localQuoteState.set({ base: withHashedLongTexts(newBase) });
  }

  get canLoadSavedQuotes(): boolean {
    return !!this.saleRules?.savedQuotes;
  }

  /**
   * Whether another user may be changing the quote at the same time, because the customer has a link to the quote or
   * may have one. Set `isSendingLink` if the customer is about to get a link.
   */
  canOthersChangeQuote(record: R, isSendingLink = false): boolean {
    const { sendLinkToCustomer } = record as Partial<QuoteFlags>;
    const { isPerhapsSent: isLinkPerhapsSent } = this.localQuoteState.get();
    const couldCustomerHaveLink =
      !this.sellerService.getAuthData() || sendLinkToCustomer !== 'No' || !!isLinkPerhapsSent;
    return (
      (couldCustomerHaveLink || isSendingLink) &&
      this.canLoadSavedQuotes &&
      !!this.product.quoteId(record)
    );
  }

  /**
   * Loads the saved quote and compares it with the version from the last load. At the first load, the saved quote is
   * assumed to have the same content as `record`.
   */
  loadAndCompareSavedQuote(
    record: R,
    { mayFollowSave: isRightAfterSave } = { mayFollowSave: false },
  ): Observable<Outcome<SavedQuoteVersions<R>>> {
    return this.saleRules!.savedQuotes!.retrieve(this.product.quoteId(record)).pipe(
      map((outcome) =>
        outcome.ok
          ? acceptedOutcome(this.compareWithMergeBase(outcome.value, isRightAfterSave))
          : outcome,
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
        // Check the proofs against the proposer in the saved quote, because this user may have entered another proposer
        // who isn't saved yet.
        if (outcome.ok)
          this.proofsService.dropOutdatedKycAndAcceptance(
            this.product,
            this.createRecordFromSavedQuote(record, outcome.value),
          );
      }),
    );
  }

  /**
   * Loads the saved quote as the base for later merges, and returns whether it is paid. Does nothing and returns false
   * if the quote isn't shared.
   */
  refreshMergeBaseAndCheckPaid(record: R, isSendingLink = false): Observable<Outcome<boolean>> {
    if (!this.canOthersChangeQuote(record, isSendingLink)) return of(acceptedOutcome(false));
    return this.loadAndCompareSavedQuote(record, { mayFollowSave: true }).pipe(
      map((outcome) => (outcome.ok ? acceptedOutcome(isPaid(outcome.value.current)) : outcome)),
    );
  }

  compareWithMergeBase(reply: unknown, isRightAfterSave = false): SavedQuoteVersions<R> {
    const applyReplyToCopy = (record: R) => {
      const copy = structuredClone(record);
      this.saleRules!.savedQuotes!.applySavedQuote(copy, structuredClone(reply));
      return copy;
    };
    const { theirs: lastSavedRecord, sent: sentRecord, answeredIn } = this.mergeBase;
    const currentRecord = this.restoreOmittedParts(applyReplyToCopy(this.product.newRecord())); // a new record, because a reply omits what was removed
    const isUnchangedByOthers =
      !lastSavedRecord || (isRightAfterSave && answeredIn === SharedQuote.pageLoadTime);
    const previousRecord = isUnchangedByOthers
      ? currentRecord
      : getQuoteWithoutOthersChanges(sentRecord, {
          previous: lastSavedRecord,
          current: currentRecord,
        });
    // Removes the values that another user has removed. `applyReplyToCopy` keeps them, because replies may omit values.
    const withoutRemovedParts = (record: R) =>
      mergeChanges(
        { previous: record, current: record },
        { previous: previousRecord, current: currentRecord },
        record,
      ).value;
    return {
      previous: previousRecord,
      current: currentRecord,
      applyTo: (record) => applyReplyToCopy(withoutRemovedParts(record)),
    };
  }

  /** Restores whole objects that the reply omits, such as the proposer. Another user can't have removed them. */
  private restoreOmittedParts(savedRecord: R): R {
    const newRecord = this.product.newRecord() as Record<string, unknown>;
    const omittedParts = Object.entries(this.mergeBase.theirs ?? {}).filter(
      ([key]) =>
        isPlainObject(newRecord[key]) &&
        isEqualIgnoringEmpty(savedRecord[key as keyof R], newRecord[key]),
    );
    return { ...savedRecord, ...Object.fromEntries(omittedParts) };
  }

  /**
   * Returns the saved quote as a record, without this user's unsaved changes. Details that the saved quote omits are
   * taken from `record`.
   */
  createRecordFromSavedQuote(record: R, savedQuote: SavedQuoteVersions<R>): R {
    const savedRecord = savedQuote.applyTo(record);
    return mergeChanges({ previous: savedRecord, current: savedRecord }, savedQuote, savedRecord)
      .value;
  }

  /** Returns the record with other users' changes. If the quote isn't shared, updates only the progress flags. */
  mergeRecordWithSavedQuote(record: R, savedQuote: SavedQuoteVersions<R>): MergeResult<R> {
    const savedRecord = savedQuote.applyTo(record);
    if (!this.canOthersChangeQuote(record)) {
      const progressFlags = Object.entries(savedRecord).filter(([key]) =>
        PROGRESS_FLAGS.includes(key),
      );
      return { value: { ...record, ...Object.fromEntries(progressFlags) }, conflicts: [] };
    }
    const { value, conflicts } = mergeChanges(
      { previous: this.mergeBase.mine ?? record, current: record },
      savedQuote,
      savedRecord,
    );
    return { value, conflicts: conflicts.filter((key) => !PROGRESS_FLAGS.includes(key)) };
  }

  hasUnsavedChanges(record: R): boolean {
    return !isEqualIgnoringEmpty(this.mergeBase.mine ?? record, record);
  }

  /**
   * Stores `savedQuote` as the base for the next merge. Call this after merging it into the record. If the record has
   * no unsaved changes, pass it as `fullySavedRecord`.
   */
  storeAsMergeBase(savedQuote: SavedQuoteVersions<R>, fullySavedRecord?: R): void {
    const { mine: ownRecord } = this.mergeBase;
    this.mergeBase = {
      mine:
        fullySavedRecord ??
        (ownRecord && this.mergeRecordWithSavedQuote(ownRecord, savedQuote).value),
      theirs: savedQuote.current,
    };
  }

  storeSentRecord(record: R): void {
    this.mergeBase = { ...this.mergeBase, sent: record };
  }

  /** Stores the record that the back end has accepted. Set `isFullySaved` if the record has no unsent changes. */
  storeMergeBaseAfterSave(record: R, isFullySaved: boolean): void {
    const { mine: ownRecord, theirs: savedRecord } = this.mergeBase;
    this.mergeBase = {
      mine: isFullySaved ? record : ownRecord,
      theirs: savedRecord,
      sent: record,
      answeredIn: SharedQuote.pageLoadTime,
    };
  }

  /** Returns, for example, "The proposal has changed: “People”", or '' if the summary shows no difference. */
  async describeProposalChanges(previousRecord: R, currentRecord: R): Promise<string> {
    const getSections = async (record: R) => this.saleRules?.summarySections?.(record);
    // The code for the sections may fail to load. The message then doesn't name the sections.
    const [previousSections, currentSections] = await Promise.all(
      [previousRecord, currentRecord].map(getSections),
    ).catch(() => []);
    const message = 'The proposal has changed';
    if (!previousSections || !currentSections) return message;
    const sectionsText = describeChangedSections(previousSections, currentSections);
    return sectionsText && `${message}: ${sectionsText}`;
  }
}

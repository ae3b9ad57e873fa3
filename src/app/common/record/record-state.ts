import { computed, DestroyRef, inject, signal, WritableSignal } from '@angular/core';
import { Router } from '@angular/router';
import { ALREADY_PAID_MESSAGE } from '../product/paid';
import { Product } from '../product/product';
import { PolicyPerson } from '../product/product-people';
import { createNomineeUpdater } from '../record-people/nominees';
import { getPersonName, isProposer } from '../record-people/people';
import { findPossiblyReplacedPeople, PossiblyReplacedPerson } from '../record-people/renamed';
import { getLocalQuoteState, setLocalQuoteState } from '../saved-quote/local-quote-state';
import { isEqualIgnoringEmpty } from '../saved-quote/merge';
import { ProofsService } from '../saved-quote/proofs.service';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { SavedQuoteVersions, SharedQuote } from '../saved-quote/shared-quote';
import { ModelDataService } from '../session/model-data.service';
import { LocalQuoteState } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { getDraftKeysAt, pickPersonalDetails } from './drafts';
import { MessageService } from './message.service';
import { PageDrafts } from './page-drafts';
import { wasPageJustReloaded } from './reloaded';
import { SaleNavigation } from './sale-navigation';

export function getConflictMessage(changeMessage = ''): string {
  return `${changeMessage || 'The proposal has changed'}. Check it with your entries, then continue`;
}

/**
 * Holds what `CurrentSale` and `StepRun` know about the open sale: the record and its earlier versions, its local state and
 * the saved quote. Screens use `CurrentSale` instead.
 */
export class RecordState<R extends object> {
  readonly messageService = inject(MessageService);
  /** The product's functions for checking and loading records. Null outside the sale, for example on the consent page. */
  readonly saleRules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  readonly sellerService = inject(SellerService);
  readonly destroyRef = inject(DestroyRef);
  private readonly pageModels = inject(ModelDataService);
  private readonly proofsService = inject(ProofsService);
  private readonly router = inject(Router);

  private readonly currentRecord: WritableSignal<R>;
  readonly value = computed(() => this.currentRecord());
  readonly wasRestoredFromStorage: boolean;
  readonly busyText = signal('');
  readonly isPriceCurrent = signal(true);
  readonly pageDrafts: PageDrafts<R>;
  readonly sharedQuote: SharedQuote<R>;
  readonly navigation = new SaleNavigation<R>(this);

  /** The record in session storage. It lacks entries that the user hasn't submitted yet. */
  storedRecord?: R;
  /** The record from when the page's forms opened. A comparison with it shows which people were renamed since. */
  recordBeforeNewEntries: R;
  /**
   * The record as the page's forms show it. Set only if other users' changes were merged into the record after the
   * forms opened, because the forms lack these changes.
   */
  recordShownInForms?: R;
  /** Set until a screen has shown the message. */
  otherUserChangeMessage?: Promise<string>;
  /** Identifies the user's latest action, so that replies to earlier actions can be ignored. */
  latestActionToken?: object;
  /**
   * The record from before the current step. Set only while this step starts another one, which then reports the
   * changes of both steps.
   */
  recordBeforeChainedSteps?: R;
  hasStepSentRecord = false;
  /** The quote ID of the stored record. The local state is stored under this ID. */
  private quoteId: string;

  constructor(
    readonly product: Product<R>,
    isNew: boolean,
  ) {
    if (isNew) {
      this.pageModels.removeRecord(product);
      // Deletes the local state of an earlier sale. But after a reload, it is from this sale, and has its drafts.
      if (!wasPageJustReloaded(this.router)) setLocalQuoteState(this.pageModels, '');
    }
    this.storedRecord = this.pageModels.getRecord(product);
    this.wasRestoredFromStorage = !!this.storedRecord;
    this.currentRecord = signal(
      this.dropOutdatedKycAndAcceptance(this.storedRecord ?? product.newRecord()),
    );
    this.recordBeforeNewEntries = this.currentRecord();
    this.quoteId = product.quoteId(this.currentRecord());
    const localState = {
      get: () => this.localState,
      set: (changes: LocalQuoteState) => this.updateLocalState(changes),
    };
    this.sharedQuote = new SharedQuote(product, localState, this.storedRecord);
    this.pageDrafts = new PageDrafts(this);
  }

  get localState(): LocalQuoteState {
    return getLocalQuoteState(this.pageModels, this.quoteId);
  }

  updateLocalState(changes: LocalQuoteState): void {
    setLocalQuoteState(this.pageModels, this.quoteId, { ...this.localState, ...changes });
  }

  setRecord(record: R): void {
    this.currentRecord.set(this.dropOutdatedKycAndAcceptance(record));
  }

  /** Removes approvals from the record that are no longer valid, such as a KYC check for another PAN. */
  private dropOutdatedKycAndAcceptance(record: R): R {
    this.proofsService.dropOutdatedKycAndAcceptance(this.product, record);
    return record;
  }

  editRecord(edit: (copy: R) => void): void {
    const previousRecord = this.currentRecord();
    this.replaceWithEditedCopy(edit);
    const { formers: previousPeople } = this.localState;
    if (!previousPeople) return;
    // Corrects the previous people in the local state, too. Otherwise, if the KYC register has corrected a name, the app
    // would warn that the person was replaced.
    const updateNominee = createNomineeUpdater(
      this.getPeople(previousRecord),
      this.getPeople(this.currentRecord()),
    );
    this.updateLocalState({
      formers: (previousPeople as PolicyPerson[]).map((person) => ({
        ...person,
        ...updateNominee(person),
      })),
    });
  }

  applyEntries(writeEntries: (copy: R) => void): void {
    const previousRecord = this.currentRecord();
    this.replaceWithEditedCopy((copy) => {
      writeEntries(copy);
      this.updateDependentFields(copy, previousRecord);
    });
    this.trackReplacedPeople();
  }

  private replaceWithEditedCopy(edit: (copy: R) => void): void {
    const copy = structuredClone(this.currentRecord()); // a signal doesn't notice changes inside an object
    edit(copy);
    this.setRecord(copy);
  }

  /** Updates the fields of `record` that depend on new entries. `previousRecord` is the record before these entries. */
  updateDependentFields(record: R, previousRecord: R): void {
    this.saleRules?.updateDependentFields?.(record, previousRecord, this.recordBeforeNewEntries);
    // Compares with `previousRecord`, because `recordBeforeNewEntries` may have an earlier proposer. The details that the KYC
    // register has filled in for the new proposer would then be cleared.
    const [currentPeople, previousPeople] = [record, previousRecord].map((version) =>
      this.getPeople(version),
    );
    const isProposerCleared =
      !currentPeople.find(isProposer)?.firstName && !!previousPeople.find(isProposer)?.firstName; // the KYC register will fill in the name
    const isProposerReplaced =
      isProposerCleared ||
      findPossiblyReplacedPeople(currentPeople, previousPeople).some(({ current }) =>
        isProposer(current),
      );
    if (isProposerReplaced) this.product.clearHiddenDetails?.(record);
  }

  getPeople(record: R): readonly PolicyPerson[] {
    return this.product.people?.(record) ?? [];
  }

  getPossiblyReplacedPeople(): PossiblyReplacedPerson[] {
    return findPossiblyReplacedPeople(
      this.getPeople(this.currentRecord()),
      (this.localState.formers ?? []) as readonly PolicyPerson[],
    );
  }

  /**
   * If a name was replaced, stores the previous people, because other details and documents may still be about them.
   */
  trackReplacedPeople(): void {
    const [initialPeople, currentPeople] = [this.recordBeforeNewEntries, this.currentRecord()].map(
      (version) => this.getPeople(version),
    );
    const [initialProposer, currentProposer] = [initialPeople, currentPeople].map((people) =>
      people.find(isProposer),
    );
    const replacedPeople = findPossiblyReplacedPeople(currentPeople, initialPeople);
    const isProposerCleared = !!initialProposer?.firstName && !currentProposer?.firstName;
    if (replacedPeople.length || isProposerCleared) {
      this.updateLocalState({
        formers: this.localState.formers ?? initialPeople.map(pickPersonalDetails),
      });
    }
    if (!this.localState.formers || !currentProposer) return;
    const previousProposer =
      replacedPeople.find((replacedPerson) => replacedPerson.current === currentProposer)
        ?.previous ?? currentProposer;
    this.proofsService.markDocumentsOfFormerProposer(
      this.quoteId,
      getPersonName(previousProposer),
      getPersonName(currentProposer),
    );
  }

  /** Stores the record in session storage. Returns false if the storage is full. */
  storeRecord(record: R): boolean {
    if (!this.pageModels.setRecord(this.product, record)) return false;
    this.storedRecord = record;
    this.quoteId = this.product.quoteId(record);
    return true;
  }

  /** Stores the record after a reply. If the reply has given the quote a new ID, the local state moves to that ID. */
  storeRecordAfterReply(sentRecord: R): boolean {
    const { quoteId: previousQuoteId } = this;
    if (!this.storeRecord(this.currentRecord())) return false;
    if (previousQuoteId !== this.quoteId)
      this.moveLocalStateAndProofsFrom(previousQuoteId, !!this.product.quoteId(sentRecord));
    return true;
  }

  /**
   * Moves local state and proofs from the old quote ID to the current one. `isSameQuote` is false if the back end has just
   * created the quote. The proposal then counts as incomplete, so that the user goes through all screens.
   */
  private moveLocalStateAndProofsFrom(oldQuoteId: string, isSameQuote: boolean): void {
    const localState = getLocalQuoteState(this.pageModels, oldQuoteId);
    setLocalQuoteState(this.pageModels, oldQuoteId);
    setLocalQuoteState(this.pageModels, this.quoteId, {
      ...localState,
      isComplete: isSameQuote && localState.isComplete,
    });
    this.proofsService.moveProofsToQuote(oldQuoteId, this.quoteId);
  }

  /**
   * Remembers the record that is being sent. Otherwise, this user's changes would look like another user's when the
   * saved quote is loaded again.
   */
  markRecordAsSent(record: R): void {
    this.hasStepSentRecord = true;
    this.sharedQuote.storeSentRecord(record);
  }

  /**
   * Updates the record from the saved quote. Set `keepsUnsavedChanges` to keep this user's unsaved changes, except for
   * entries that another user has changed, too. Returns whether there were such entries.
   */
  applySavedQuote(
    savedQuote: SavedQuoteVersions<R>,
    { keepsUnsavedChanges }: { keepsUnsavedChanges: boolean },
    edit?: (record: R) => void,
  ): boolean {
    const previousRecord = this.currentRecord();
    const mergeResult = keepsUnsavedChanges
      ? this.sharedQuote.mergeRecordWithSavedQuote(previousRecord, savedQuote)
      : undefined;
    const record =
      mergeResult?.value ?? this.sharedQuote.createRecordFromSavedQuote(previousRecord, savedQuote);
    edit?.(record);
    this.setRecord(record);
    if (!isEqualIgnoringEmpty(previousRecord, record)) this.recordShownInForms ??= previousRecord;
    this.recordBeforeNewEntries = keepsUnsavedChanges
      ? this.sharedQuote.mergeRecordWithSavedQuote(this.recordBeforeNewEntries, savedQuote).value
      : record;
    if (!this.destroyRef.destroyed && this.storeRecord(record)) {
      this.sharedQuote.storeAsMergeBase(savedQuote, keepsUnsavedChanges ? undefined : record);
    }
    return !!mergeResult?.conflicts.length;
  }

  openPaidSummary(savedQuote: SavedQuoteVersions<R>): void {
    this.applySavedQuote(savedQuote, { keepsUnsavedChanges: false });
    void this.navigation.openSummary().then(() => this.messageService.show(ALREADY_PAID_MESSAGE));
  }

  /**
   * Reloads the form instead of sending it. The form then shows another user's changes together with this user's draft.
   * Set `address` to open an earlier form that has to be completed first.
   */
  reopenFormAfterConflict(
    savedQuote: SavedQuoteVersions<R>,
    address = this.navigation.currentAddress,
  ): void {
    const { otherUserChangeMessage } = this;
    this.applySavedQuote(savedQuote, { keepsUnsavedChanges: true });
    this.updateLocalState({
      contested: getDraftKeysAt(this.localState, this.navigation.currentAddress),
    });
    void this.router
      .navigateByUrl(address)
      .then(async () => this.messageService.show(getConflictMessage(await otherUserChangeMessage)));
  }
}

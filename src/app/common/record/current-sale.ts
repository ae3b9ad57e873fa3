import { computed, DestroyRef, inject, Signal, WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { first, map, Observable, of, switchMap, takeUntil } from 'rxjs';
import { acceptedOutcome, Outcome, refusedOutcome } from '../backend/outcome';
import { FormFor } from '../fields/form-for';
import { revalidateFieldsNeedingRecheck } from '../fields/repeat-checks';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { PossiblyReplacedPerson } from '../record-people/renamed';
import { isEqualIgnoringEmpty } from '../saved-quote/merge';
import { SavedQuoteVersions } from '../saved-quote/shared-quote';
import { LocalQuoteState } from '../session/page-models';
import { withPriceChange } from './last-step';
import { MessageService } from './message.service';
import { getConflictMessage, RecordState } from './record-state';
import { Step } from './step';
import { StepKind, StepRun } from './step-run';

/**
 * The sale on the open screen. Screens read its record here, and run the steps that change, price or send it. Create this
 * in a field initializer, because it calls `inject`.
 */
export class CurrentSale<R extends object> {
  private readonly messageService = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly recordState: RecordState<R>;
  private repeatPriceRequest?: () => void;

  readonly value: Signal<R>;
  readonly wasRestoredFromStorage: boolean;
  /** Tells the user what the page is waiting for, such as "Getting the prices". '' if the page isn't busy. */
  readonly busyText: WritableSignal<string>;
  readonly isPriceCurrent: WritableSignal<boolean>;
  /** Whether a form has changes by the user that aren't in the record yet. */
  readonly hasFormChanges: WritableSignal<boolean>;
  readonly premium = computed(() => this.product.premium(this.value()));
  readonly isBankUser = computed(() => !!this.product.isBankUser?.(this.value()));
  /** The product's name, policy terms and extra covers. The terms and covers may depend on the record. */
  readonly productWithTermsAndOffers = computed(
    (): Pick<Product<R>, 'name' | 'offers' | 'terms'> => ({
      ...this.product,
      ...this.product.termsAndOffers?.(this.value()),
    }),
  );

  constructor(
    readonly product: Product<R>,
    isNew = false,
  ) {
    this.recordState = new RecordState(product, isNew);
    ({ value: this.value, wasRestoredFromStorage: this.wasRestoredFromStorage } = this.recordState);
    ({ busyText: this.busyText, isPriceCurrent: this.isPriceCurrent } = this.recordState);
    this.hasFormChanges = this.recordState.pageDrafts.hasFormChanges;
  }

  editRecord(edit: (copy: R) => void): void {
    this.recordState.editRecord(edit);
  }

  /** Writes a form's entries into the record without sending them, for example because a KYC check needs them. */
  applyEntries(writeEntries: (copy: R) => void): void {
    this.recordState.applyEntries(writeEntries);
  }

  /** Stores the record in session storage. If the storage is full, returns false and keeps the last stored record. */
  storeRecord(): boolean {
    return this.recordState.storeRecord(this.value());
  }

  /** What this browser remembers about the quote in addition to its record, such as the drafts of forms. */
  get localState(): LocalQuoteState {
    return this.recordState.localState;
  }

  updateLocalState(changes: LocalQuoteState): void {
    this.recordState.updateLocalState(changes);
  }

  /**
   * Returns the people who may be different people now, because their name was replaced. The list is empty again after
   * the customer has accepted the proposal.
   */
  findPossiblyReplacedPeople(): PossiblyReplacedPerson[] {
    return this.recordState.getPossiblyReplacedPeople();
  }

  /**
   * Returns the form's entries with the changes from its stored draft. Stores the user's later changes as a new draft.
   */
  restoreAndTrackDraft<E extends object>(entries: E, form: FormFor<NoInfer<E>>): E {
    return this.recordState.pageDrafts.restoreAndTrackDraft(entries, form);
  }

  /** Writes a form's entries into the record, merges other users' changes, and sends the record to the back end. */
  submit<T>(step: Step<R, T>, form?: AbstractControl): void {
    this.runStep('submit', step, form);
  }

  /**
   * Sends a request about the saved quote, for example for a consent code or a document. Unlike `submit`, this doesn't
   * merge other users' changes, and it also works for a paid quote.
   */
  sendRequest<T>(step: Step<R, T>, form?: AbstractControl): void {
    this.runStep('request', step, form);
  }

  /**
   * Runs the step if the form is valid. Ignores clicks while another step is running or the price is outdated, so that
   * nobody buys twice or at an old price.
   */
  private runStep<T>(stepKind: StepKind, step: Step<R, T>, form?: AbstractControl): void {
    if (this.busyText() || !this.isPriceCurrent()) return;
    this.messageService.clear();
    const runOrShowErrors = () => {
      if (form?.invalid) this.showErrorsAndCheckSavedQuote(form);
      else new StepRun(this.recordState, step, stepKind, form).run();
    };
    if (form) revalidateFieldsNeedingRecheck(form);
    if (form?.pending) this.runAfterValidation(form, runOrShowErrors);
    else runOrShowErrors();
  }

  /** Waits for the form's asynchronous validators, for example while a back end looks up the state of a city. */
  private runAfterValidation(form: AbstractControl, onValidated: () => void): void {
    this.busyText.set('One moment');
    // Uses `events`, because `statusChanges` emits nothing if Angular restarts a validator while it renders the field.
    form.events
      .pipe(
        first(() => !form.pending),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => {
        this.busyText.set('');
        onValidated();
      });
  }

  /**
   * Shows the form's errors, and loads the saved quote, because another user may already have entered the missing
   * details. If so, the form reloads with these details.
   */
  private showErrorsAndCheckSavedQuote(form: AbstractControl): void {
    const { sharedQuote } = this.recordState;
    this.messageService.showFormErrors(form);
    const record = this.value();
    if (!sharedQuote.canOthersChangeQuote(record) || !this.isOpenFormIncomplete(record)) return;
    const currentAction = (this.recordState.latestActionToken = {});
    const reopenIfCompleted = (outcome: Outcome<SavedQuoteVersions<R>>) => {
      if (
        !outcome.ok ||
        this.recordState.latestActionToken !== currentAction ||
        this.destroyRef.destroyed
      )
        return;
      if (isPaid(outcome.value.current)) return this.recordState.openPaidSummary(outcome.value);
      const mergedRecord = sharedQuote.mergeRecordWithSavedQuote(record, outcome.value).value;
      if (this.isOpenFormIncomplete(mergedRecord)) return;
      this.recordState.otherUserChangeMessage = sharedQuote.describeProposalChanges(
        record,
        mergedRecord,
      );
      this.recordState.reopenFormAfterConflict(outcome.value);
    };
    sharedQuote
      .loadAndCompareSavedQuote(record)
      .pipe(takeUntil(form.valueChanges)) // a form isn't reloaded while the user is typing
      .subscribe({ next: reopenIfCompleted, error: () => undefined });
  }

  private isOpenFormIncomplete(record: R): boolean {
    const { saleRules, navigation } = this.recordState;
    const incompleteScreen = saleRules?.findFirstIncompleteScreen(record);
    return (
      !!incompleteScreen && `${this.product.root}/${incompleteScreen}` === navigation.currentAddress
    );
  }

  /** Requests the price again, for example after a cover was changed. Only the reply to the latest request is used. */
  reprice<T>(step: Step<R, T>): void {
    this.repeatPriceRequest = () => this.reprice({ ...step, next: undefined });
    this.messageService.clear();
    this.isPriceCurrent.set(false);
    new StepRun(this.recordState, step, 'reprice').run();
  }

  retryPriceRequest(): void {
    this.repeatPriceRequest?.();
  }

  /**
   * Whether another user, such as the customer, may be changing the quote at the same time. Throws an error on pages
   * outside the sale, because saving there would overwrite the other user's changes.
   */
  canOthersChangeQuote(): boolean {
    if (!this.recordState.saleRules) throw new Error('Only the pages of a sale can save its quote');
    return this.recordState.sharedQuote.canOthersChangeQuote(this.value());
  }

  /**
   * Loads the saved quote, so that the app can detect other users' later changes. Returns whether the quote is paid.
   * Call this when a form opens, or when it stays open after a step. Set `isSendingLink` if the customer is about to
   * get a link to the quote.
   */
  refreshMergeBaseAndCheckPaid(isSendingLink = false): Observable<Outcome<boolean>> {
    return this.recordState.sharedQuote.refreshMergeBaseAndCheckPaid(this.value(), isSendingLink);
  }

  /** Returns the saved quote as a record, for example to check whether it is paid. The open record doesn't change. */
  loadSavedRecord(): Observable<Outcome<R>> {
    return this.loadAndConvertSavedQuote((savedQuote) =>
      this.recordState.sharedQuote.createRecordFromSavedQuote(this.value(), savedQuote),
    );
  }

  /** Updates the record from the saved quote, but keeps this user's unsaved changes. */
  updateFromSavedQuote(): Observable<Outcome<R>> {
    return this.loadAndConvertSavedQuote((savedQuote) => {
      const previousRecord = this.value();
      const keepsUnsavedChanges =
        !!this.localState.isUnsaved || this.hasUnsavedKyc(savedQuote.current);
      this.recordState.applySavedQuote(savedQuote, { keepsUnsavedChanges });
      this.updateLocalState({ lastStep: undefined }); // the summary has already shown these changes
      const updatedRecord = this.value();
      if (!isEqualIgnoringEmpty(savedQuote.previous, savedQuote.current))
        this.recordState.otherUserChangeMessage =
          this.recordState.sharedQuote.describeProposalChanges(previousRecord, updatedRecord);
      return updatedRecord;
    });
  }

  /** Whether a passed KYC check isn't in the saved quote yet. Some products save the check only with the next form. */
  private hasUnsavedKyc(savedRecord: R): boolean {
    const kycTarget = this.product.kyc?.target;
    return !!kycTarget?.isVerified(this.value()) && !kycTarget.isVerified(savedRecord);
  }

  /**
   * Stores the message about another user's changes and the new price, so that the next screen shows them.
   * `shownRecord` is the record before these changes.
   */
  async storeOtherUserChangeMessage(shownRecord: R): Promise<void> {
    const changeMessage = await this.recordState.otherUserChangeMessage;
    if (!changeMessage) return;
    const stepChanges = {
      address: this.recordState.navigation.currentAddress,
      news: changeMessage,
      dropped: [],
    };
    const [previousPremium, currentPremium] = [shownRecord, this.value()].map((record) =>
      this.product.premium(record),
    );
    this.updateLocalState({
      lastStep: withPriceChange(stepChanges, previousPremium, currentPremium, {
        isCausedByOtherUser: true,
      }),
    });
  }

  private loadAndConvertSavedQuote(
    convertToRecord: (savedQuote: SavedQuoteVersions<R>) => R,
  ): Observable<Outcome<R>> {
    const { sharedQuote } = this.recordState;
    if (!sharedQuote.canLoadSavedQuotes) return of(acceptedOutcome(this.value()));
    return sharedQuote
      .loadAndCompareSavedQuote(this.value())
      .pipe(
        map((outcome) => (outcome.ok ? acceptedOutcome(convertToRecord(outcome.value)) : outcome)),
      );
  }

  /** Replaces the record with the saved quote from a reply. `edit` can change the new record before it is shown. */
  replaceWithSavedQuote(savedQuoteReply: unknown, edit: (record: R) => void): void {
    this.recordState.applySavedQuote(
      this.recordState.sharedQuote.compareWithMergeBase(savedQuoteReply),
      { keepsUnsavedChanges: false },
      edit,
    );
  }

  /**
   * Returns the record to save, merged with other users' changes. If another user has changed an entry that this user
   * has changed, too, returns a refusal instead, so that this user can check the entry first.
   */
  mergeSavedQuoteBeforeSaving(): Observable<Outcome<R>> {
    const { sharedQuote } = this.recordState;
    return sharedQuote.loadAndCompareSavedQuote(this.value()).pipe(
      switchMap((outcome) => {
        if (!outcome.ok) return of(outcome);
        const previousRecord = this.value();
        if (isPaid(outcome.value.current))
          return of(
            acceptedOutcome(sharedQuote.createRecordFromSavedQuote(previousRecord, outcome.value)),
          );
        const hasConflicts = this.recordState.applySavedQuote(outcome.value, {
          keepsUnsavedChanges: true,
        });
        const mergedRecord = this.value();
        if (hasConflicts)
          return sharedQuote
            .describeProposalChanges(previousRecord, mergedRecord)
            .then((changeMessage) => refusedOutcome(getConflictMessage(changeMessage)));
        this.recordState.markRecordAsSent(mergedRecord);
        return of(acceptedOutcome(mergedRecord));
      }),
    );
  }
}

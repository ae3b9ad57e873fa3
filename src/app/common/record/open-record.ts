import { computed, DestroyRef, inject, Signal, WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { first, map, Observable, of, switchMap, takeUntil } from 'rxjs';
import { acceptedOutcome, Outcome, refusedOutcome } from '../backend/outcome';
import { FormFor } from '../fields/form-for';
import { revalidateUncheckedFields } from '../fields/repeat-checks';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { RenamedPerson } from '../record-people/renamed';
import { isEqual } from '../saved-quote/merge';
import { SavedQuoteVersions } from '../saved-quote/shared-quote';
import { QuoteNotes } from '../session/page-models';
import { withPriceChange } from './last-step';
import { MessageService } from './message.service';
import { getConflictMessage, RecordState } from './record-state';
import { Step } from './step';
import { StepKind, StepRun } from './step-run';

/** The record of a sale, for the screen that is open. Create it in a field of the screen's component. */
export class OpenRecord<R extends object> {
  private readonly messageService = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly recordState: RecordState<R>;
  private repeatPricing?: () => void;

  readonly value: Signal<R>;
  readonly wasStored: boolean;
  /** What the user is waiting for, such as "Getting the prices", or ''. */
  readonly busyText: WritableSignal<string>;
  readonly isPriceCurrent: WritableSignal<boolean>;
  /** Whether a form has entries that the record doesn't have yet. */
  readonly isEdited: WritableSignal<boolean>;
  readonly premium = computed(() => this.product.premium(this.value()));
  readonly isBankUser = computed(() => !!this.product.isBankUser?.(this.value()));
  /** The product's policy terms and extra covers, which may depend on the record. */
  readonly termsAndOffers = computed((): Pick<Product<R>, 'name' | 'offers' | 'terms'> => ({
    ...this.product,
    ...this.product.termsAndOffers?.(this.value()),
  }));

  constructor(
    readonly product: Product<R>,
    isNew = false,
  ) {
    this.recordState = new RecordState(product, isNew);
    ({ value: this.value, wasStored: this.wasStored } = this.recordState);
    ({ busyText: this.busyText, isPriceCurrent: this.isPriceCurrent } = this.recordState);
    this.isEdited = this.recordState.pageDrafts.isFormEdited;
  }

  change(edit: (copy: R) => void): void {
    this.recordState.change(edit);
  }

  /** Call this when the record needs a form's entries before the form is sent, for example for a KYC check. */
  applyEntries(edit: (copy: R) => void): void {
    this.recordState.applyEntries(edit);
  }

  /**
   * Stores the record in session storage. Returns false if that is full: then the record that was stored before stays.
   */
  store(): boolean {
    return this.recordState.storeRecord(this.value());
  }

  /** What this browser knows about the quote beyond its record, such as drafts. */
  get notes(): QuoteNotes {
    return this.recordState.notes;
  }

  updateNotes(changes: QuoteNotes): void {
    this.recordState.updateNotes(changes);
  }

  /** Returns people whose name was replaced since the customer last agreed. They may be different people now. */
  renamedPeople(): RenamedPerson[] {
    return this.recordState.getRenamedPeople();
  }

  /** Returns a form's entries with the changes from the user's earlier draft, and stores later changes as its draft. */
  withDraft<E extends object>(entries: E, form: FormFor<NoInfer<E>>): E {
    return this.recordState.pageDrafts.withDraft(entries, form);
  }

  /** Sends the record with a form's entries, after merging the changes of other users. */
  submit<T>(step: Step<R, T>, form?: AbstractControl): void {
    this.runStep('take', step, form);
  }

  /**
   * Sends a request about the saved quote, for example for a consent code or a document. Unlike `submit`, this doesn't
   * merge the changes of other users, and also works for a paid quote.
   */
  sendRequest<T>(step: Step<R, T>, form?: AbstractControl): void {
    this.runStep('request', step, form);
  }

  /**
   * Runs a step. Clicks are ignored while another step is running or the price is outdated, so that nobody buys twice
   * or at an old price.
   */
  private runStep<T>(kind: StepKind, step: Step<R, T>, form?: AbstractControl): void {
    if (this.busyText() || !this.isPriceCurrent()) return;
    this.messageService.clear();
    const runIfValid = () => {
      if (form?.invalid) this.showFormErrors(form);
      else new StepRun(this.recordState, step, kind, form).run();
    };
    if (form) revalidateUncheckedFields(form);
    if (form?.pending) this.afterValidation(form, runIfValid);
    else runIfValid();
  }

  /** Waits for the form's asynchronous validators, for example while a back end looks up the state of a city. */
  private afterValidation(form: AbstractControl, onValidated: () => void): void {
    this.busyText.set('One moment');
    // `statusChanges` doesn't emit for a validator that Angular restarted when it rendered the field.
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

  /** Shows the form's errors. If another user has just entered what is missing, the form reloads with that. */
  private showFormErrors(form: AbstractControl): void {
    const { sharedQuote } = this.recordState;
    this.messageService.showFormErrors(form);
    const record = this.value();
    if (!sharedQuote.isQuoteShared(record) || !this.isOpenFormIncomplete(record)) return;
    const action = (this.recordState.latestAction = {});
    const reopenIfCompleted = (outcome: Outcome<SavedQuoteVersions<R>>) => {
      if (!outcome.ok || this.recordState.latestAction !== action || this.destroyRef.destroyed)
        return;
      if (isPaid(outcome.value.current)) return this.recordState.openPaidSummary(outcome.value);
      const mergedRecord = sharedQuote.mergeSavedQuoteInto(record, outcome.value).value;
      if (this.isOpenFormIncomplete(mergedRecord)) return;
      this.recordState.changeMessage = sharedQuote.describeChanges(record, mergedRecord);
      this.recordState.reopenFormAfterConflict(outcome.value);
    };
    sharedQuote
      .readSavedQuote(record)
      .pipe(takeUntil(form.valueChanges)) // a form isn't reloaded while the user is typing
      .subscribe({ next: reopenIfCompleted, error: () => undefined });
  }

  private isOpenFormIncomplete(record: R): boolean {
    const { rules, navigation } = this.recordState;
    const incompleteScreen = rules?.firstIncompleteScreen(record);
    return (
      !!incompleteScreen && `${this.product.root}/${incompleteScreen}` === navigation.currentAddress
    );
  }

  /** Gets the price again, for example after a changed cover. Only the reply to the latest request is used. */
  reprice<T>(step: Step<R, T>): void {
    this.repeatPricing = () => this.reprice({ ...step, next: undefined });
    this.messageService.clear();
    this.isPriceCurrent.set(false);
    new StepRun(this.recordState, step, 'reprice').run();
  }

  /** Repeats the last `reprice`, after a refusal or if no reply came. */
  retryPricing(): void {
    this.repeatPricing?.();
  }

  /**
   * Whether another user may be changing the quote, too. Throws an error on pages outside the sale: they can't load the
   * saved quote, so that saving there would overwrite the other user's changes.
   */
  isShared(): boolean {
    if (!this.recordState.rules) throw new Error('Only the pages of a sale can save its quote');
    return this.recordState.sharedQuote.isQuoteShared(this.value());
  }

  /**
   * Call this when a form opens, or stays open after a step. Notes the current saved quote as the base for later
   * merges, and returns whether it is paid. Set `isSendingLink` if the customer is about to get the link.
   */
  refreshMergeBase(isSendingLink = false): Observable<Outcome<boolean>> {
    return this.recordState.sharedQuote.refreshMergeBase(this.value(), isSendingLink);
  }

  /** Loads the saved quote without changing the record here, for example to check whether another user has paid. */
  readSavedRecord(): Observable<Outcome<R>> {
    return this.readSavedQuote((savedQuote) =>
      this.recordState.sharedQuote.getSavedRecord(this.value(), savedQuote),
    );
  }

  /** Updates the record from the saved quote, but keeps changes that aren't saved yet. */
  updateFromSavedQuote(): Observable<Outcome<R>> {
    return this.readSavedQuote((savedQuote) => {
      const previousRecord = this.value();
      const keepsUnsaved = !!this.notes.isUnsaved || this.hasUnsavedKyc(savedQuote.current);
      this.recordState.applySavedQuote(savedQuote, { keepsUnsaved });
      this.updateNotes({ lastStep: undefined }); // the summary has reported it
      const updatedRecord = this.value();
      if (!isEqual(savedQuote.previous, savedQuote.current))
        this.recordState.changeMessage = this.recordState.sharedQuote.describeChanges(
          previousRecord,
          updatedRecord,
        );
      return updatedRecord;
    });
  }

  /** Whether the record has a passed KYC check that isn't saved yet. Some products save it only with the next form. */
  private hasUnsavedKyc(savedRecord: R): boolean {
    const kycTarget = this.product.kyc?.target;
    return !!kycTarget?.isVerified(this.value()) && !kycTarget.isVerified(savedRecord);
  }

  /**
   * Notes the message about another user's changes, so that the next screen shows it. `shownRecord` is the record
   * before these changes.
   */
  async noteChangeMessage(shownRecord: R): Promise<void> {
    const changeMessage = await this.recordState.changeMessage;
    if (!changeMessage) return;
    const step = {
      address: this.recordState.navigation.currentAddress,
      news: changeMessage,
      dropped: [],
    };
    const [previousPremium, currentPremium] = [shownRecord, this.value()].map((record) =>
      this.product.premium(record),
    );
    this.updateNotes({
      lastStep: withPriceChange(step, previousPremium, currentPremium, { isShared: true }),
    });
  }

  private readSavedQuote(
    toRecord: (savedQuote: SavedQuoteVersions<R>) => R,
  ): Observable<Outcome<R>> {
    const { sharedQuote } = this.recordState;
    if (!sharedQuote.canReadSavedQuote) return of(acceptedOutcome(this.value()));
    return sharedQuote
      .readSavedQuote(this.value())
      .pipe(map((outcome) => (outcome.ok ? acceptedOutcome(toRecord(outcome.value)) : outcome)));
  }

  /** Replaces the record with the saved quote from a reply. `edit` can adjust the new record before it is shown. */
  replaceWithSavedQuote(reply: unknown, edit: (record: R) => void): void {
    this.recordState.applySavedQuote(
      this.recordState.sharedQuote.compareWithMergeBase(reply),
      { keepsUnsaved: false },
      edit,
    );
  }

  /**
   * Returns the record to save, merged with the changes of other users. After a conflict, it returns a refusal, so that
   * the user checks the other user's change first.
   */
  mergeForSaving(): Observable<Outcome<R>> {
    const { sharedQuote } = this.recordState;
    return sharedQuote.readSavedQuote(this.value()).pipe(
      switchMap((outcome) => {
        if (!outcome.ok) return of(outcome);
        const previousRecord = this.value();
        if (isPaid(outcome.value.current))
          return of(acceptedOutcome(sharedQuote.getSavedRecord(previousRecord, outcome.value)));
        const hasConflicts = this.recordState.applySavedQuote(outcome.value, {
          keepsUnsaved: true,
        });
        const mergedRecord = this.value();
        if (hasConflicts)
          return sharedQuote
            .describeChanges(previousRecord, mergedRecord)
            .then((changeMessage) => refusedOutcome(getConflictMessage(changeMessage)));
        this.recordState.noteRecordSent(mergedRecord);
        return of(acceptedOutcome(mergedRecord));
      }),
    );
  }
}

import { computed, DestroyRef, inject, Signal, WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { first, map, Observable, of, switchMap, takeUntil } from 'rxjs';
import { accepted, Outcome, refused } from '../backend/outcome';
import { FormFor } from '../fields/form-for';
import { repeatOpenChecks } from '../fields/repeat-checks';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { RenamedPerson } from '../record-people/renamed';
import { isEqual } from '../saved-quote/merge';
import { SavedQuoteVersions } from '../saved-quote/shared-quote';
import { QuoteNotes } from '../session/page-models';
import { withPriceChange } from './last-step';
import { MessageService } from './message.service';
import { conflictMessage, RecordState } from './record-state';
import { Step } from './step';
import { StepKind, StepRun } from './step-run';

/** A product's record while one screen works on it. Create it in a field of the screen. */
export class OpenRecord<R extends object> {
  private readonly messageService = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly recordState: RecordState<R>;
  private repeatPricing?: () => void;

  readonly value: Signal<R>;
  readonly wasStored: boolean;
  /** What the user waits for. */
  readonly busyText: WritableSignal<string>;
  /** Whether the price shown is current. */
  readonly isPriceCurrent: WritableSignal<boolean>;
  /** Whether a form holds what the record doesn't have yet. */
  readonly isEdited: WritableSignal<boolean>;
  readonly premium = computed(() => this.product.premium(this.value()));
  readonly isBankUser = computed(() => !!this.product.isBankUser?.(this.value()));
  /** The policy terms, and what is covered. */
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
    this.isEdited = this.recordState.drafts.isEdited;
  }

  change(edit: (copy: R) => void): void {
    this.recordState.change(edit);
  }

  /** For entries that the record needs before their form is sent, such as for a KYC check. */
  applyEntries(edit: (copy: R) => void): void {
    this.recordState.applyEntries(edit);
  }

  /** False when the session store is full; what was stored before stays. */
  store(): boolean {
    return this.recordState.storeRecord(this.value());
  }

  /** What this browser knows of the quote besides. */
  get notes(): QuoteNotes {
    return this.recordState.notes;
  }

  updateNotes(changes: QuoteNotes): void {
    this.recordState.updateNotes(changes);
  }

  /** Whose name was typed over another one since somebody has last agreed. */
  renamedPeople(): RenamedPerson[] {
    return this.recordState.renamedPeople();
  }

  /** The entries of a form, and over them what was typed here before and not accepted. */
  withDraft<E extends object>(entries: E, form: FormFor<NoInfer<E>>): E {
    return this.recordState.drafts.withDraft(entries, form);
  }

  /** Saves the quote, with the entries of a form: over nothing that somebody else has changed. */
  submit<T>(step: Step<R, T>, form?: AbstractControl): void {
    this.runStep('take', step, form);
  }

  /**
   * For what is about the quote as it is saved, such as a code, a cheque or a document: nothing is joined for it, and that
   * it is paid doesn't stop it.
   */
  sendRequest<T>(step: Step<R, T>, form?: AbstractControl): void {
    this.runStep('request', step, form);
  }

  /** For a button: a second click must not buy twice, nor at an old price. */
  private runStep<T>(kind: StepKind, step: Step<R, T>, form?: AbstractControl): void {
    if (this.busyText() || !this.isPriceCurrent()) return;
    this.messageService.clear();
    const runIfValid = () => {
      if (form?.invalid) this.showFormErrors(form);
      else new StepRun(this.recordState, step, kind, form).run();
    };
    if (form) repeatOpenChecks(form);
    if (form?.pending) this.afterValidation(form, runIfValid);
    else runIfValid();
  }

  /** A back end is still looking something up, such as the state of a city. */
  private afterValidation(form: AbstractControl, onValidated: () => void): void {
    this.busyText.set('One moment');
    // Not `statusChanges`, which miss a check that was begun anew when its field was drawn.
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

  /** Somebody else may just have told what is missing here: then the form opens anew. Nobody waits for that. */
  private showFormErrors(form: AbstractControl): void {
    const { sharedQuote } = this.recordState;
    this.messageService.showFormErrors(form);
    const record = this.value();
    if (!sharedQuote.isShared(record) || !this.isOpenFormIncomplete(record)) return;
    const action = (this.recordState.latestAction = {});
    const reopenIfCompleted = (outcome: Outcome<SavedQuoteVersions<R>>) => {
      if (!outcome.ok || this.recordState.latestAction !== action || this.destroyRef.destroyed)
        return;
      if (isPaid(outcome.value.current)) return this.recordState.openPaidSummary(outcome.value);
      const mergedRecord = sharedQuote.mergeInto(record, outcome.value).value;
      if (this.isOpenFormIncomplete(mergedRecord)) return;
      this.recordState.changeMessage = sharedQuote.describeChanges(record, mergedRecord);
      this.recordState.reopenForm(outcome.value);
    };
    sharedQuote
      .readSavedQuote(record)
      .pipe(takeUntil(form.valueChanges)) // whoever goes on typing is asked at the next press
      .subscribe({ next: reopenIfCompleted, error: () => undefined });
  }

  private isOpenFormIncomplete(record: R): boolean {
    const { rules, navigation } = this.recordState;
    const incompleteScreen = rules?.firstIncompleteScreen(record);
    return (
      !!incompleteScreen && `${this.product.root}/${incompleteScreen}` === navigation.currentAddress
    );
  }

  /** For a changed cover: the newest request wins. */
  reprice<T>(step: Step<R, T>): void {
    this.repeatPricing = () => this.reprice({ ...step, next: undefined });
    this.messageService.clear();
    this.isPriceCurrent.set(false);
    new StepRun(this.recordState, step, 'reprice').run();
  }

  /** Asks for the price once more, after a refusal or when no answer came. */
  retryPricing(): void {
    this.repeatPricing?.();
  }

  /**
   * Whether somebody else may be at the quote, too. Pages beside the sale can't read what has changed there, so whoever is
   * about to save it finds out here that they would write over that.
   */
  isShared(): boolean {
    if (!this.recordState.rules) throw new Error('Only the pages of a sale can save its quote');
    return this.recordState.sharedQuote.isShared(this.value());
  }

  /**
   * For a form that opens, or stays open: notes what the saved quote is like now, and tells whether it is paid.
   * `isSendingLink`: the customer is about to get the link.
   */
  refreshMergeBase(isSendingLink = false): Observable<Outcome<boolean>> {
    return this.recordState.sharedQuote.refreshMergeBase(this.value(), isSendingLink);
  }

  /** The saved quote as a record, for a look only: somebody else may have changed it, or paid. */
  readSavedRecord(): Observable<Outcome<R>> {
    return this.readSavedQuote((savedQuote) =>
      this.recordState.sharedQuote.getSavedRecord(this.value(), savedQuote),
    );
  }

  /** The record takes over the saved quote, but for what is still to be saved. */
  updateFromSavedQuote(): Observable<Outcome<R>> {
    return this.readSavedQuote((savedQuote) => {
      const previousRecord = this.value();
      const keepsUnsaved = !!this.notes.isUnsaved || this.hasUnsavedKyc(savedQuote.current);
      this.recordState.applySavedQuote(savedQuote, { keepsUnsaved });
      this.updateNotes({ lastStep: undefined }); // it was told on the summary
      const updatedRecord = this.value();
      if (!isEqual(savedQuote.previous, savedQuote.current))
        this.recordState.changeMessage = this.recordState.sharedQuote.describeChanges(
          previousRecord,
          updatedRecord,
        );
      return updatedRecord;
    });
  }

  /** What the provider's own check has found about the proposer may only go out with the next form. */
  private hasUnsavedKyc(savedRecord: R): boolean {
    const kycTarget = this.product.kyc?.target;
    return !!kycTarget?.isVerified(this.value()) && !kycTarget.isVerified(savedRecord);
  }

  /** Lets the next screen say what somebody else has changed. `shownRecord`: the record before. */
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
    if (!sharedQuote.canReadSavedQuote) return of(accepted(this.value()));
    return sharedQuote
      .readSavedQuote(this.value())
      .pipe(map((outcome) => (outcome.ok ? accepted(toRecord(outcome.value)) : outcome)));
  }

  /** A saved quote that was just read. `edit`: what the user sees of it otherwise. */
  replaceWithSavedQuote(reply: unknown, edit: (record: R) => void): void {
    this.recordState.applySavedQuote(
      this.recordState.sharedQuote.compareWithMergeBase(reply),
      { keepsUnsaved: false },
      edit,
    );
  }

  /**
   * The record as it has to be saved: with what somebody else has changed. When both have changed the same, the record
   * takes theirs, and the user looks at it first.
   */
  mergeForSaving(): Observable<Outcome<R>> {
    const { sharedQuote } = this.recordState;
    return sharedQuote.readSavedQuote(this.value()).pipe(
      switchMap((outcome) => {
        if (!outcome.ok) return of(outcome);
        const previousRecord = this.value();
        if (isPaid(outcome.value.current))
          return of(accepted(sharedQuote.getSavedRecord(previousRecord, outcome.value)));
        const hasConflicts = this.recordState.applySavedQuote(outcome.value, {
          keepsUnsaved: true,
        });
        const mergedRecord = this.value();
        if (hasConflicts)
          return sharedQuote
            .describeChanges(previousRecord, mergedRecord)
            .then((changeMessage) => refused(conflictMessage(changeMessage)));
        this.recordState.noteRecordSent(mergedRecord);
        return of(accepted(mergedRecord));
      }),
    );
  }
}

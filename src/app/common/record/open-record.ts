import { computed, DestroyRef, inject, Signal, WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { first, map, Observable, of, switchMap, takeUntil } from 'rxjs';
import { accepted, Outcome, refused } from '../backend/outcome';
import { FormFor } from '../fields/form-for';
import { repeatChecks } from '../fields/repeat-checks';
import { isPaid } from '../product/paid';
import { Product } from '../product/product';
import { Renamed } from '../record-people/renamed';
import { isEqual } from '../saved-quote/merge';
import { Theirs } from '../saved-quote/shared-quote';
import { QuoteNotes } from '../session/page-models';
import { withPriceChange } from './last-step';
import { MessageService } from './message.service';
import { conflictMessage, RecordState } from './record-state';
import { Step } from './step';
import { StepKind, StepRun } from './step-run';

/** A product's record while one screen works on it. Create it in a field of the screen. */
export class OpenRecord<R extends object> {
  private readonly messages = inject(MessageService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly state: RecordState<R>;
  private repeatPricing?: () => void;

  readonly value: Signal<R>;
  readonly wasStored: boolean;
  /** What the user waits for. */
  readonly busy: WritableSignal<string>;
  /** Whether the price shown is current. */
  readonly isPriceCurrent: WritableSignal<boolean>;
  /** Whether a form holds what the record doesn't have yet. */
  readonly edited: WritableSignal<boolean>;
  readonly premium = computed(() => this.product.premium(this.value()));
  readonly isBankUser = computed(() => !!this.product.isBankUser?.(this.value()));
  /** The policy terms, and what is covered. */
  readonly termsAndOffers = computed((): Pick<Product<R>, 'name' | 'offers' | 'terms'> => ({
    ...this.product,
    ...this.product.termsAndOffers?.(this.value()),
  }));

  constructor(
    readonly product: Product<R>,
    afresh = false,
  ) {
    this.state = new RecordState(product, afresh);
    ({ value: this.value, wasStored: this.wasStored } = this.state);
    ({ busy: this.busy, isPriceCurrent: this.isPriceCurrent } = this.state);
    this.edited = this.state.drafts.edited;
  }

  change(edit: (copy: R) => void): void {
    this.state.change(edit);
  }

  /** For entries that the record needs before their form is sent, such as for a KYC check. */
  enter(edit: (copy: R) => void): void {
    this.state.enter(edit);
  }

  /** False when the session store is full; what was stored before stays. */
  store(): boolean {
    return this.state.store(this.value());
  }

  /** What this browser knows of the quote besides. */
  get notes(): QuoteNotes {
    return this.state.notes;
  }

  note(changes: QuoteNotes): void {
    this.state.note(changes);
  }

  /** Whose name was typed over another one since somebody has last agreed. */
  renamedPeople(): Renamed[] {
    return this.state.renamedPeople();
  }

  /** The entries of a form, and over them what was typed here before and not accepted. */
  withDraft<E extends object>(entries: E, form: FormFor<NoInfer<E>>): E {
    return this.state.drafts.withDraft(entries, form);
  }

  /** Saves the quote, with the entries of a form: over nothing that somebody else has changed. */
  submit<T>(step: Step<R, T>, form?: AbstractControl): void {
    this.run('take', step, form);
  }

  /**
   * For what is about the quote as it is saved, such as a code, a cheque or a document: nothing is joined for it, and that
   * it is paid doesn't stop it.
   */
  request<T>(step: Step<R, T>, form?: AbstractControl): void {
    this.run('request', step, form);
  }

  /** For a button: a second click must not buy twice, nor at an old price. */
  private run<T>(kind: StepKind, step: Step<R, T>, form?: AbstractControl): void {
    if (this.busy() || !this.isPriceCurrent()) return;
    this.messages.clear();
    const go = () => {
      if (form?.invalid) this.showErrors(form);
      else new StepRun(this.state, step, kind, form).run();
    };
    if (form) repeatChecks(form);
    if (form?.pending) this.afterValidation(form, go);
    else go();
  }

  /** A back end is still looking something up, such as the state of a city. */
  private afterValidation(form: AbstractControl, go: () => void): void {
    this.busy.set('One moment');
    // Not `statusChanges`, which miss a check that was begun anew when its field was drawn.
    form.events
      .pipe(
        first(() => !form.pending),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => {
        this.busy.set('');
        go();
      });
  }

  /** Somebody else may just have told what is missing here: then the form opens anew. Nobody waits for that. */
  private showErrors(form: AbstractControl): void {
    const { quote } = this.state;
    this.messages.showFormErrors(form);
    const here = this.value();
    if (!quote.isShared(here) || !this.isIncompleteHere(here)) return;
    const look = (this.state.latestAction = {});
    const use = (theirs: Outcome<Theirs<R>>) => {
      if (!theirs.ok || this.state.latestAction !== look || this.destroyRef.destroyed) return;
      if (isPaid(theirs.value.is)) return this.state.openPaid(theirs.value);
      const merged = quote.mergeInto(here, theirs.value).value;
      if (this.isIncompleteHere(merged)) return;
      this.state.news = quote.newsIn(here, merged);
      this.state.reopenForm(theirs.value);
    };
    quote
      .read(here)
      .pipe(takeUntil(form.valueChanges)) // whoever goes on typing is asked at the next press
      .subscribe({ next: use, error: () => undefined });
  }

  private isIncompleteHere(record: R): boolean {
    const { rules, navigation } = this.state;
    const missing = rules?.missingScreen(record);
    return !!missing && `${this.product.root}/${missing}` === navigation.currentAddress;
  }

  /** For a changed cover: the newest request wins. */
  reprice<T>(step: Step<R, T>): void {
    this.repeatPricing = () => this.reprice({ ...step, next: undefined });
    this.messages.clear();
    this.isPriceCurrent.set(false);
    new StepRun(this.state, step, 'reprice').run();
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
    if (!this.state.rules) throw new Error('Only the pages of a sale can save its quote');
    return this.state.quote.isShared(this.value());
  }

  /**
   * For a form that opens, or stays open: notes what the saved quote is like now, and tells whether it is paid.
   * `isGoingOut`: the customer is about to get the link.
   */
  readBase(isGoingOut = false): Observable<Outcome<boolean>> {
    return this.state.quote.readBase(this.value(), isGoingOut);
  }

  /** The saved quote as a record, for a look only: somebody else may have changed it, or paid. */
  readSaved(): Observable<Outcome<R>> {
    return this.read((theirs) => this.state.quote.replace(this.value(), theirs));
  }

  /** The record takes over the saved quote, but for what is still to be saved. */
  updateFromSaved(): Observable<Outcome<R>> {
    return this.read((theirs) => {
      const here = this.value();
      const keepsUnsaved = !!this.notes.isUnsaved || this.hasUnsavedKyc(theirs.is);
      this.state.applySaved(theirs, { keepsUnsaved });
      this.note({ lastStep: undefined }); // it was told on the summary
      const now = this.value();
      if (!isEqual(theirs.was, theirs.is)) this.state.news = this.state.quote.newsIn(here, now);
      return now;
    });
  }

  /** What the provider's own check has found about the proposer may only go out with the next form. */
  private hasUnsavedKyc(saved: R): boolean {
    const target = this.product.kyc?.target;
    return !!target?.isVerified(this.value()) && !target.isVerified(saved);
  }

  /** Lets the next screen say what somebody else has changed. `shown`: the record before. */
  async keepNews(shown: R): Promise<void> {
    const news = await this.state.news;
    if (!news) return;
    const step = { address: this.state.navigation.currentAddress, news, dropped: [] };
    const [before, now] = [shown, this.value()].map((one) => this.product.premium(one));
    this.note({ lastStep: withPriceChange(step, before, now, { isShared: true }) });
  }

  private read(use: (theirs: Theirs<R>) => R): Observable<Outcome<R>> {
    const { quote } = this.state;
    if (!quote.canBeRead) return of(accepted(this.value()));
    return quote
      .read(this.value())
      .pipe(map((theirs) => (theirs.ok ? accepted(use(theirs.value)) : theirs)));
  }

  /** A saved quote that was just read. `edit`: what the user sees of it otherwise. */
  replaceWithSaved(quote: unknown, edit: (record: R) => void): void {
    this.state.applySaved(this.state.quote.readTheirs(quote), { keepsUnsaved: false }, edit);
  }

  /**
   * The record as it has to be saved: with what somebody else has changed. When both have changed the same, the record
   * takes theirs, and the user looks at it first.
   */
  mergeForSaving(): Observable<Outcome<R>> {
    const { quote } = this.state;
    return quote.read(this.value()).pipe(
      switchMap((theirs) => {
        if (!theirs.ok) return of(theirs);
        const here = this.value();
        if (isPaid(theirs.value.is)) return of(accepted(quote.replace(here, theirs.value)));
        const hasLost = this.state.applySaved(theirs.value, { keepsUnsaved: true });
        const merged = this.value();
        if (hasLost)
          return quote.newsIn(here, merged).then((news) => refused(conflictMessage(news)));
        this.state.noteSent(merged);
        return of(accepted(merged));
      }),
    );
  }
}

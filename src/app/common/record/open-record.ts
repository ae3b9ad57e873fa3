import { computed, DestroyRef, inject, Signal, WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { first, map, Observable, of, switchMap, takeUntil } from 'rxjs';
import { accepted, Outcome, refused } from '../backend/outcome';
import { FormFor } from '../fields/form-for';
import { checkAgain } from '../fields/unanswered';
import { QuoteNotes } from '../session/page-models';
import { KeptRecord, toCheck } from './kept-record';
import { atPrice } from './last-step';
import { isSame } from './merge';
import { MessageService } from './message.service';
import { isPaid } from './paid';
import { Press, PressKind } from './press';
import { Product } from './product';
import { Renamed } from './renamed';
import { Theirs } from './shared-quote';
import { Step } from './step';

/** A product's record while one screen works on it. Create it in a field of the screen. */
export class OpenRecord<R extends object> {
  private readonly messages = inject(MessageService);
  private readonly screen = inject(DestroyRef);
  private readonly kept: KeptRecord<R>;
  private lastPrice?: () => void;

  readonly value: Signal<R>;
  readonly wasStored: boolean;
  /** What the user waits for. */
  readonly busy: WritableSignal<string>;
  /** Whether the price shown is current. */
  readonly priced: WritableSignal<boolean>;
  /** Whether a form holds what the record doesn't have yet. */
  readonly edited: WritableSignal<boolean>;
  readonly premium = computed(() => this.product.premium(this.value()));
  readonly isBankUser = computed(() => !!this.product.isBankUser?.(this.value()));
  /** The policy terms, and what is covered. */
  readonly toRead = computed((): Pick<Product<R>, 'name' | 'offers' | 'terms'> => ({
    ...this.product,
    ...this.product.toRead?.(this.value()),
  }));

  constructor(
    readonly product: Product<R>,
    afresh = false,
  ) {
    this.kept = new KeptRecord(product, afresh);
    ({ value: this.value, wasStored: this.wasStored } = this.kept);
    ({ busy: this.busy, priced: this.priced } = this.kept);
    this.edited = this.kept.drafts.edited;
  }

  change(edit: (copy: R) => void): void {
    this.kept.change(edit);
  }

  /** For entries that the record needs before their form is sent, such as for a KYC check. */
  enter(edit: (copy: R) => void): void {
    this.kept.enter(edit);
  }

  /** False when the session store is full; what was stored before stays. */
  save(): boolean {
    return this.kept.store(this.value());
  }

  /** What this browser knows of the quote besides. */
  get notes(): QuoteNotes {
    return this.kept.notes;
  }

  note(changes: QuoteNotes): void {
    this.kept.note(changes);
  }

  /** Whose name was typed over another one since somebody has last agreed. */
  renamed(): Renamed[] {
    return this.kept.renamed();
  }

  /** The entries of a form, and over them what was typed here before and not accepted. */
  draft<E extends object>(entries: E, form: FormFor<NoInfer<E>>): E {
    return this.kept.drafts.draft(entries, form);
  }

  /** Saves the quote, with the entries of a form: over nothing that somebody else has changed. */
  take<T>(step: Step<R, T>, form?: AbstractControl): void {
    this.press('take', step, form);
  }

  /**
   * For what is about the quote as it is saved, such as a code, a cheque or a document: nothing is joined for it, and that
   * it is paid doesn't stop it.
   */
  request<T>(step: Step<R, T>, form?: AbstractControl): void {
    this.press('request', step, form);
  }

  /** For a button: a second click must not buy twice, nor at an old price. */
  private press<T>(kind: PressKind, step: Step<R, T>, form?: AbstractControl): void {
    if (this.busy() || !this.priced()) return;
    this.messages.clear();
    const go = () => {
      if (form?.invalid) this.refuse(form);
      else new Press(this.kept, step, kind, form).go();
    };
    if (form) checkAgain(form);
    if (form?.pending) this.onceChecked(form, go);
    else go();
  }

  /** A back end is still looking something up, such as the state of a city. */
  private onceChecked(form: AbstractControl, go: () => void): void {
    this.busy.set('One moment');
    // Not `statusChanges`, which miss a check that was begun anew when its field was drawn.
    form.events
      .pipe(
        first(() => !form.pending),
        takeUntilDestroyed(this.screen),
      )
      .subscribe(() => {
        this.busy.set('');
        go();
      });
  }

  /** Somebody else may just have told what is missing here: then the form opens anew. Nobody waits for that. */
  private refuse(form: AbstractControl): void {
    const { quote } = this.kept;
    this.messages.refuse(form);
    const here = this.value();
    if (!quote.isShared(here) || !this.isMissingHere(here)) return;
    const look = (this.kept.newest = {});
    const use = (theirs: Outcome<Theirs<R>>) => {
      if (!theirs.ok || this.kept.newest !== look || this.screen.destroyed) return;
      if (isPaid(theirs.value.is)) return this.kept.openPaid(theirs.value);
      const merged = quote.mergeInto(here, theirs.value).value;
      if (this.isMissingHere(merged)) return;
      this.kept.news = quote.newsIn(here, merged);
      this.kept.openWithTheirs(theirs.value);
    };
    quote
      .read(here)
      .pipe(takeUntil(form.valueChanges)) // whoever goes on typing is asked at the next press
      .subscribe({ next: use, error: () => undefined });
  }

  private isMissingHere(record: R): boolean {
    const { rules, way } = this.kept;
    const missing = rules?.missingScreen(record);
    return !!missing && `${this.product.root}/${missing}` === way.here;
  }

  /** For a changed cover: the newest request wins. */
  reprice<T>(step: Step<R, T>): void {
    this.lastPrice = () => this.reprice({ ...step, next: undefined });
    this.messages.clear();
    this.priced.set(false);
    new Press(this.kept, step, 'reprice').go();
  }

  /** Asks for the price once more, after a refusal or when no answer came. */
  askAgain(): void {
    this.lastPrice?.();
  }

  /**
   * Whether somebody else may be at the quote, too. Pages beside the sale can't read what has changed there, so whoever is
   * about to save it finds out here that they would write over that.
   */
  isShared(): boolean {
    if (!this.kept.rules) throw new Error('Only the pages of a sale can save its quote');
    return this.kept.quote.isShared(this.value());
  }

  /**
   * For a form that opens, or stays open: notes what the saved quote is like now, and tells whether it is paid.
   * `isGoingOut`: the customer is about to get the link.
   */
  begin(isGoingOut = false): Observable<Outcome<boolean>> {
    return this.kept.quote.begin(this.value(), isGoingOut);
  }

  /** The saved quote as a record, for a look only: somebody else may have changed it, or paid. */
  latest(): Observable<Outcome<R>> {
    return this.read((theirs) => this.kept.quote.inPlaceOf(this.value(), theirs));
  }

  /** The record takes over the saved quote, but for what is still to be saved. */
  catchUp(): Observable<Outcome<R>> {
    return this.read((theirs) => {
      const here = this.value();
      const keeps = !!this.notes.isUnsaved || this.hasUnsavedCheck(theirs.is);
      this.kept.takeOver(theirs, { keeps });
      this.note({ lastStep: undefined }); // it was told on the summary
      const now = this.value();
      if (!isSame(theirs.was, theirs.is)) this.kept.news = this.kept.quote.newsIn(here, now);
      return now;
    });
  }

  /** What the provider's own check has found about the proposer may only go out with the next form. */
  private hasUnsavedCheck(saved: R): boolean {
    const target = this.product.kyc?.target;
    return !!target?.isVerified(this.value()) && !target.isVerified(saved);
  }

  /** Lets the next screen say what somebody else has changed. `shown`: the record before. */
  async passNews(shown: R): Promise<void> {
    const news = await this.kept.news;
    if (!news) return;
    const step = { address: this.kept.way.here, news, dropped: [] };
    const [before, now] = [shown, this.value()].map((one) => this.product.premium(one));
    this.note({ lastStep: atPrice(step, before, now, { isShared: true }) });
  }

  private read(use: (theirs: Theirs<R>) => R): Observable<Outcome<R>> {
    const { quote } = this.kept;
    if (!quote.canBeRead) return of(accepted(this.value()));
    return quote
      .read(this.value())
      .pipe(map((theirs) => (theirs.ok ? accepted(use(theirs.value)) : theirs)));
  }

  /** A saved quote that was just read. `edit`: what the user sees of it otherwise. */
  takeSaved(quote: unknown, edit: (record: R) => void): void {
    this.kept.takeOver(this.kept.quote.theirsIn(quote), { keeps: false }, edit);
  }

  /**
   * The record as it has to be saved: with what somebody else has changed. When both have changed the same, the record
   * takes theirs, and the user looks at it first.
   */
  merged(): Observable<Outcome<R>> {
    const { quote } = this.kept;
    return quote.read(this.value()).pipe(
      switchMap((theirs) => {
        if (!theirs.ok) return of(theirs);
        const here = this.value();
        if (isPaid(theirs.value.is)) return of(accepted(quote.inPlaceOf(here, theirs.value)));
        const hasLost = this.kept.takeOver(theirs.value, { keeps: true });
        const merged = this.value();
        if (hasLost) return quote.newsIn(here, merged).then((news) => refused(toCheck(news)));
        this.kept.goesOut(merged);
        return of(accepted(merged));
      }),
    );
  }
}

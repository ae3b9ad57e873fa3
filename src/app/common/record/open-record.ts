import { computed, DestroyRef, inject, signal, untracked, WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { Router } from '@angular/router';
import { defer, first, map, Observable, of, tap } from 'rxjs';
import { accepted, Outcome } from '../backend/outcome';
import { checkAgain } from '../fields/unanswered';
import { ModelDataService } from '../session/model-data.service';
import { QuoteFlags } from '../common.model';
import { Changes, QuoteNotes } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { nextAddress } from './complete-sale';
import { changesFrom, draftKey, draftsBeside, STORE_FULL, withChanges } from './drafts';
import { eitherOf, isSame, joined, saysOther } from './joined';
import { besides } from './last-step';
import { MessageService } from './message.service';
import { isPaid, STAYS_AS_PAID } from './paid';
import { formsOf, skippedIn, summaryOf } from './place';
import { Product } from './product';
import { ProofsService } from './proofs.service';
import { keepNotes, notesOf } from './quote-notes';
import { isReloaded } from './reloaded';
import { SALE_RULES, SaleRules } from './sale-rules';
import { Step } from './step';

/** A step that is under way. */
interface Attempt<R, T> {
  step: Step<R, T>;
  form?: AbstractControl;
  /** Others are about a quote as it stands, such as a request for its document. */
  sendsRecord: boolean;
  isOver(): boolean;
  /** The record with the entries of the form. */
  entered: R;
  /** The saved quote, where somebody else may have changed it. */
  saved?: R;
}

/** A product's record while one screen works on it. Create it in a field of the screen. */
export class OpenRecord<R extends object> {
  private readonly pages = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly proofs = inject(ProofsService);
  /** Pages beside the sale, such as the consent, have none. */
  private readonly rules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  private readonly seller = inject(SellerService);
  private readonly router = inject(Router);
  private readonly screen = inject(DestroyRef);
  private readonly dropDraft = new Map<unknown, () => void>();
  private readonly copy: WritableSignal<R>;
  private newest = 0;
  private lastPrice?: () => void;
  /** As it is in the store: what the user has seen, without entries that are not accepted yet. */
  private stored?: R;
  /** The same, before a step whose `next` takes another one. */
  private before?: R;
  /** As the back end told it or took it last. What is otherwise here was changed since. */
  private known: R;
  /** Somebody else has changed it, and the user is still to be told. */
  private hasNews = false;
  /** The number under which it is stored. What is known of it besides is kept under it, too. */
  private quoteId: string;

  readonly value = computed(() => this.copy());
  readonly wasStored: boolean;
  /** What the user waits for. */
  readonly busy = signal('');
  /** Whether the price shown is current. */
  readonly priced = signal(true);
  /** Whether a form holds what the record doesn't have yet. */
  readonly edited = signal(false);
  readonly premium = computed(() => this.product.premium(this.copy()));
  readonly isBankUser = computed(() => !!this.product.isBankUser?.(this.copy()));

  constructor(
    readonly product: Product<R>,
    afresh = false,
  ) {
    if (afresh) {
      this.pages.removeModel(product.recordKey);
      // Nothing else is left of a new quote after a reload. Otherwise, somebody else may have typed them.
      if (!isReloaded(this.router)) keepNotes(this.pages, '');
    }
    this.stored = this.pages.getPageModel<R>(product.recordKey);
    this.wasStored = !!this.stored;
    this.copy = signal(this.reviewed(this.stored ?? product.newRecord()));
    this.quoteId = product.quoteId(this.copy());
    this.known = (this.notes.known as R | undefined) ?? this.copy();
  }

  change(edit: (copy: R) => void): void {
    const copy = structuredClone(this.copy()); // a signal does not notice changes inside an object
    edit(copy);
    this.copy.set(this.reviewed(copy));
  }

  /** What this browser knows of the quote besides. */
  get notes(): QuoteNotes {
    return notesOf(this.pages, this.quoteId);
  }

  note(changes: QuoteNotes): void {
    keepNotes(this.pages, this.quoteId, { ...this.notes, ...changes });
  }

  /** For entries that the record needs before their form is sent, such as for a KYC check. */
  enter(edit: (copy: R) => void): void {
    const before = this.copy();
    this.change((copy) => {
      edit(copy);
      this.rules?.derive?.(copy, before);
    });
  }

  private reviewed(record: R): R {
    this.proofs.review(this.product, record);
    return record;
  }

  /** The record with the saved quote in it, which somebody else may have changed meanwhile, or paid. */
  latest(): Observable<Outcome<R>> {
    return this.saved().pipe(map((saved) => (saved.ok ? accepted(this.with(saved.value)) : saved)));
  }

  /** Takes over the saved quote. */
  catchUp(): Observable<Outcome<R>> {
    return this.saved().pipe(
      map((saved) => {
        if (!saved.ok) return saved;
        this.copy.set(this.reviewed(this.with(saved.value)));
        this.known = saved.value;
        if (!this.screen.destroyed) this.save();
        this.note({ lastStep: undefined }); // it was told on the summary
        return accepted(this.copy());
      }),
    );
  }

  /** The saved quote, as a record. */
  private saved(): Observable<Outcome<R>> {
    const saved = this.rules?.saved;
    if (!saved) return of(accepted(this.copy()));
    return saved.retrieve(this.product.quoteId(this.copy())).pipe(
      map((quote) => {
        if (!quote.ok) return quote;
        const record = structuredClone(this.copy());
        saved.take(record, quote.value);
        return accepted(record);
      }),
    );
  }

  /** The saved quote, and over it only what is still to be saved. */
  private with(saved: R): R {
    return joined(this.notes.isAhead ? this.known : this.copy(), this.copy(), saved);
  }

  /** False when the session store is full; what was stored before stays. */
  save(): boolean {
    const record = this.copy();
    if (!this.pages.setPageModel(this.product.recordKey, record)) return false;
    this.stored = record;
    this.quoteId = this.product.quoteId(record);
    this.know(this.known);
    return true;
  }

  /** In the store only as long as the record there is otherwise. */
  private know(known: R): void {
    this.known = known;
    this.note({ known: isSame(known, this.stored) ? undefined : known });
  }

  /** For a button: a second click must not buy twice, nor at an old price. */
  take<T>(step: Step<R, T>, form?: AbstractControl): void {
    if (this.busy() || !this.priced()) return;
    this.messages.clear();
    if (form) checkAgain(form);
    if (form?.pending) return this.takeOnceChecked(step, form);
    if (form?.invalid) return this.messages.refuse(form);
    this.run(step, form);
  }

  /** A back end is still looking something up, such as the state of a city. */
  private takeOnceChecked<T>(step: Step<R, T>, form: AbstractControl): void {
    this.busy.set('One moment');
    // Not `statusChanges`, which miss a check that was begun anew when its field was drawn.
    form.events
      .pipe(
        first(() => !form.pending),
        takeUntilDestroyed(this.screen),
      )
      .subscribe(() => {
        this.busy.set('');
        if (form.invalid) this.messages.refuse(form);
        else this.run(step, form);
      });
  }

  /** For a changed cover: the newest request wins. */
  reprice<T>(step: Step<R, T>): void {
    this.lastPrice = () => this.reprice({ ...step, next: undefined });
    this.messages.clear();
    this.priced.set(false);
    this.run(step, undefined, true);
  }

  /** Asks for the price once more, after a refusal or when no answer came. */
  askAgain(): void {
    this.lastPrice?.();
  }

  private run<T>(step: Step<R, T>, form?: AbstractControl, sendsRecord = !!form): void {
    const request = ++this.newest;
    const isOver = () => request !== this.newest || this.screen.destroyed;
    this.busy.set('');
    const entered = structuredClone(this.copy());
    if (form) step.enter?.(entered, form.getRawValue());
    const attempt = { step, form, sendsRecord, isOver, entered };
    if (!sendsRecord || !this.isShared()) return this.check(attempt);

    this.busy.set(step.waiting ?? 'One moment');
    const use = (saved: Outcome<R>) => {
      if (isOver()) return;
      this.busy.set('');
      if (!saved.ok) this.messages.show(...saved.messages);
      else if (isPaid(saved.value)) this.openPaid(saved.value);
      else this.check({ ...attempt, saved: saved.value });
    };
    this.saved()
      .pipe(tap(use))
      .subscribe({ error: this.failure(isOver) });
  }

  /** Whether somebody else may be at it, too. Not all back ends tell whether a customer has the link. */
  private isShared(): boolean {
    const { sendLinkToCustomer } = this.copy() as Partial<QuoteFlags>;
    const isLinked = !this.seller.auth() || sendLinkToCustomer !== 'No';
    return isLinked && !!this.rules?.saved && !!this.product.quoteId(this.copy());
  }

  private openPaid(saved: R): void {
    this.copy.set(this.reviewed(saved));
    this.save();
    const tell = () => this.messages.show(STAYS_AS_PAID);
    void this.router.navigateByUrl(summaryOf(this.product)).then(tell);
  }

  private check<T>(attempt: Attempt<R, T>): void {
    const { entered, form, isOver, saved, step } = attempt;
    const here = this.copy();
    const before = saved ? joined(this.known, here, saved) : here;
    const copy = saved ? joined(here, entered, before) : entered; // also what was changed back
    if (form) this.rules?.derive?.(copy, before);
    const problems = step.prepare?.(copy) ?? [];
    this.messages.show(...problems);
    if (form?.invalid) this.messages.refuse(form); // what was found stands at its field
    if (problems.length || form?.invalid) return;

    this.hasNews ||= !!saved && saysOther(here, before);
    if (!step.confirm) return this.send(attempt, copy);
    void step.confirm(copy).then((goesOn) => {
      if (goesOn && !isOver()) this.send(attempt, copy);
    });
  }

  private send<T>(attempt: Attempt<R, T>, copy: R): void {
    const { entered, form, isOver, saved, sendsRecord, step } = attempt;
    const here = this.copy();
    this.copy.set(this.reviewed(copy));
    const { product } = this;
    const before = this.before ?? this.stored;
    this.busy.set(step.waiting ?? 'One moment');
    let isSent = true;
    const request = () => {
      const sent = step.send(copy);
      isSent = !!sent;
      return sent ?? of(accepted(undefined as T));
    };
    const isKept = () => sendsRecord && isSent;
    const use = (outcome: Outcome<T>) => {
      if (isOver()) return;
      this.busy.set('');
      if (!outcome.ok) {
        if (saved) this.stay(here, entered);
        if (isKept()) this.known = eitherOf(this.known, entered);
        this.messages.show(...outcome.messages);
        return step.refused?.(outcome.reason);
      }
      this.change((record) => step.accept?.(record, outcome.value));
      this.priced.set(true);
      const { quoteId } = this;
      if (!this.save()) return this.messages.show(STORE_FULL);
      if (quoteId !== this.quoteId) this.takeAlong(quoteId, !!product.quoteId(copy));
      this.dropDraft.get(form?.root)?.(); // perhaps only a part of it was sent
      // Once a sale was complete, forms send only their part, and its summary saves the rest.
      const { isAhead, isComplete } = this.notes;
      if (form) this.note({ isAhead: !isSent || (isComplete && isAhead) });
      const taken = this.copy();
      const address = this.nextOf(step, outcome.value, before);
      const knowsAll = form && !this.notes.isAhead && !this.notes.isComplete;
      const last = saved ?? this.known;
      this.know(knowsAll ? taken : isKept() ? eitherOf(last, taken) : last);
      if (address) this.goOn(address, step, before);
    };
    defer(request)
      .pipe(tap(use))
      .subscribe({ error: this.failure(isOver) });
  }

  /** The form still shows what stood here, so what somebody else has changed comes in only with an accepted step. */
  private stay(before: R, entered: R): void {
    this.rules?.derive?.(entered, before);
    this.copy.set(this.reviewed(entered));
  }

  private failure(isOver: () => boolean) {
    return (problem: unknown): void => {
      if (isOver()) return;
      this.busy.set('');
      this.messages.tellUnusable(problem);
    };
  }

  /** `before`: what the user has seen before the step. */
  private goOn(address: string, { asksCovers }: Pick<Step<R, unknown>, 'asksCovers'>, before?: R) {
    const way = this.wayTo(address, before);
    const { notes, product } = this;
    const step = { address: this.address(), asksCovers };
    const isForm = formsOf(product).includes(way);
    // Until then, somebody may still be about to tell what brings a screen back.
    const skipped = way === summaryOf(product) ? skippedIn(product, this.copy()) : [];
    this.note({
      drafts: draftsBeside(notes, ...skipped),
      isAhead: notes.isAhead || way !== address || (notes.isComplete && isForm),
      foundBy: product.foundBy ?? (this.seller.visitor() && 'number'),
      lastStep: {
        ...besides(product, this.copy(), before, step, notes),
        hasNews: this.hasNews || undefined, // not what the step before has told
      },
    });
    this.hasNews = false;
    void this.router.navigateByUrl(way);
  }

  private address(): string {
    return this.router.url.split('?')[0];
  }

  private wayTo(address: string, before?: R): string {
    const missing = this.rules?.missingScreen(this.value()) ?? '';
    // Where a customer can't enter it, the summary says that the agent has to.
    const mayEnter = this.seller.mayOpen(`${this.product.root}/${missing}`);
    const due = mayEnter ? missing : '';
    return nextAddress(this.product, this.value(), this.notes, address, due, before);
  }

  private nextOf<T>(step: Step<R, T>, value: T, before?: R): string | void {
    this.before = before;
    try {
      return step.next?.(this.value(), value);
    } finally {
      this.before = undefined;
    }
  }

  /**
   * What is known of the quote under its last number goes on under the new one. `isSame`: it was sent with its
   * number; without, it is another one, of which each screen opens.
   */
  private takeAlong(from: string, isSame: boolean): void {
    const notes = notesOf(this.pages, from);
    keepNotes(this.pages, from);
    keepNotes(this.pages, this.quoteId, { ...notes, isComplete: isSame && notes.isComplete });
    this.proofs.move(from, this.quoteId);
  }

  /** The entries of a form, and over them what was typed here before and not accepted. */
  draft<E extends object>(entries: E, form: AbstractControl): E {
    const address = this.address();
    const key = draftKey(address, entries);
    const keep = (changes?: Changes) =>
      this.note({ drafts: { ...this.notes.drafts, [key]: changes } });
    this.dropDraft.set(form.root, () => keep());
    const known: object[] = [entries];
    let last = { record: untracked(this.copy), typed: entries as object };
    form.valueChanges.pipe(takeUntilDestroyed(this.screen)).subscribe(() => {
      const now = { record: untracked(this.copy), typed: form.getRawValue() as object };
      // Then what stood here may be in there, as a KYC check needs it.
      if (now.record !== last.record) known.push(last.typed);
      last = now;
      const changes = changesFrom(known, now.typed);
      const isEdited = Object.keys(changes).length > 0;
      this.edited.set(isEdited);
      keep(isEdited ? changes : undefined);
    });
    return withChanges(entries, this.notes.drafts?.[key]);
  }
}

import { computed, DestroyRef, inject, signal, untracked, WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { Router } from '@angular/router';
import { defer, first, map, Observable, of, tap } from 'rxjs';
import { accepted, Outcome } from '../backend/outcome';
import { checkAgain } from '../fields/unanswered';
import { ModelDataService } from '../session/model-data.service';
import { Changes, QuoteNotes } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { nextAddress } from './complete-sale';
import { changesFrom, draftKey, draftsBeside, STORE_FULL, withChanges } from './drafts';
import { besides } from './last-step';
import { MessageService } from './message.service';
import { skippedIn, summaryOf } from './place';
import { Product } from './product';
import { ProofsService } from './proofs.service';
import { keepNotes, notesOf } from './quote-notes';
import { isReloaded } from './reloaded';
import { SALE_RULES, SaleRules } from './sale-rules';
import { Step } from './step';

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
    const known = this.copy();
    const saved = this.rules?.saved;
    if (!saved) return of(accepted(known));
    return saved.retrieve(this.product.quoteId(known)).pipe(
      map((quote) => {
        if (!quote.ok) return quote;
        const record = structuredClone(this.copy());
        saved.take(record, quote.value);
        return accepted(record);
      }),
    );
  }

  /** Takes over the saved quote. A change here that is still to be saved is newer. */
  catchUp(): Observable<Outcome<R>> {
    if (this.notes.isAhead) return of(accepted(this.copy()));
    return this.latest().pipe(
      tap((latest) => {
        if (!latest.ok) return;
        this.copy.set(this.reviewed(latest.value));
        if (!this.screen.destroyed) this.save();
        this.note({ lastStep: undefined }); // it was told on the summary
      }),
    );
  }

  /** False when the session store is full; what was stored before stays. */
  save(): boolean {
    const record = this.copy();
    if (!this.pages.setPageModel(this.product.recordKey, record)) return false;
    this.stored = record;
    this.quoteId = this.product.quoteId(record);
    return true;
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
    this.run(step);
  }

  /** Asks for the price once more, after a refusal or when no answer came. */
  askAgain(): void {
    this.lastPrice?.();
  }

  private run<T>(step: Step<R, T>, form?: AbstractControl): void {
    const request = ++this.newest;
    this.busy.set('');
    const copy = structuredClone(this.copy());
    if (form) {
      step.enter?.(copy, form.getRawValue());
      this.rules?.derive?.(copy, this.copy());
    }
    const problems = step.prepare?.(copy) ?? [];
    if (problems.length) return this.messages.show(...problems);

    const isOver = () => request !== this.newest || this.screen.destroyed;
    if (!step.confirm) return this.send(step, copy, isOver, form);
    void step.confirm(copy).then((goesOn) => {
      if (goesOn && !isOver()) this.send(step, copy, isOver, form);
    });
  }

  private send<T>(step: Step<R, T>, copy: R, isOver: () => boolean, form?: AbstractControl): void {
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
    const use = (outcome: Outcome<T>) => {
      if (isOver()) return;
      this.busy.set('');
      if (!outcome.ok) {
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
      const address = this.nextOf(step, outcome.value, before);
      if (address) this.goOn(address, step, before);
    };
    const fail = (problem: unknown) => {
      if (isOver()) return;
      this.busy.set('');
      this.messages.tellUnusable(problem);
    };
    defer(request).pipe(tap(use)).subscribe({ error: fail });
  }

  /** `before`: what the user has seen before the step. */
  private goOn(address: string, { asksCovers }: Pick<Step<R, unknown>, 'asksCovers'>, before?: R) {
    const way = this.wayTo(address);
    const { notes, product } = this;
    const step = { address: this.address(), asksCovers };
    // Until then, somebody may still be about to tell what brings a screen back.
    const skipped = way === summaryOf(product) ? skippedIn(product, this.copy()) : [];
    this.note({
      drafts: draftsBeside(notes, ...skipped),
      isAhead: notes.isAhead || way !== address,
      foundBy: product.foundBy ?? (this.seller.visitor() && 'number'),
      lastStep: besides(product, this.copy(), before, step, notes),
    });
    void this.router.navigateByUrl(way);
  }

  private address(): string {
    return this.router.url.split('?')[0];
  }

  private wayTo(address: string): string {
    const missing = this.rules?.missingScreen(this.value()) ?? '';
    // Where a customer can't enter it, the summary says that the agent has to.
    const mayEnter = this.seller.mayOpen(`${this.product.root}/${missing}`);
    return nextAddress(this.product, this.value(), this.notes, address, mayEnter ? missing : '');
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

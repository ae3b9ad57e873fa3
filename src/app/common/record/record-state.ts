import { computed, DestroyRef, inject, signal, WritableSignal } from '@angular/core';
import { Router } from '@angular/router';
import { STAYS_AS_PAID } from '../product/paid';
import { Product } from '../product/product';
import { Party } from '../product/product-people';
import { nomineeUpdater } from '../record-people/nominees';
import { isSelf, nameOf } from '../record-people/people';
import { Renamed, renamedIn } from '../record-people/renamed';
import { isEqual } from '../saved-quote/merge';
import { ProofsService } from '../saved-quote/proofs.service';
import { keepNotes, notesOf } from '../saved-quote/quote-notes';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { SharedQuote, Theirs } from '../saved-quote/shared-quote';
import { ModelDataService } from '../session/model-data.service';
import { QuoteNotes } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { draftKeysAt, personalDetails } from './drafts';
import { MessageService } from './message.service';
import { PageDrafts } from './page-drafts';
import { isReloaded } from './reloaded';
import { SaleNavigation } from './sale-navigation';

/** For what both have changed, each in another way. */
export function conflictMessage(news = ''): string {
  return `${news || 'The proposal has changed'}. Check it with your entries, then continue`;
}

/**
 * What is known of a record while a page is open: the record at the moments that count, its notes, and the saved quote. Where
 * that says something else meanwhile, it also leads to the form or the summary that shows it. `OpenRecord` lets screens at it,
 * and each `StepRun` there takes its entries into it.
 */
export class RecordState<R extends object> {
  readonly messages = inject(MessageService);
  /** Pages beside the sale, such as the consent, have none. */
  readonly rules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  readonly seller = inject(SellerService);
  readonly destroyRef = inject(DestroyRef);
  private readonly pageModels = inject(ModelDataService);
  private readonly proofs = inject(ProofsService);
  private readonly router = inject(Router);

  private readonly current: WritableSignal<R>;
  /** As the page shows it. */
  readonly value = computed(() => this.current());
  readonly wasStored: boolean;
  /** What the user waits for. */
  readonly busy = signal('');
  /** Whether the price shown is current. */
  readonly isPriceCurrent = signal(true);
  readonly drafts: PageDrafts<R>;
  readonly quote: SharedQuote<R>;
  readonly navigation = new SaleNavigation<R>(this);

  /** As it is in the store: what the user has seen, without entries that are not accepted yet. */
  stored?: R;
  /** As the forms of this page have found it: whoever has another name since then was typed over somebody. */
  initial: R;
  /** As the forms of this page last entered it, where somebody else has changed it since: they don't show that. */
  lastEntered?: R;
  /** What somebody else has changed, until the user is told. A press may lead to another one before that. */
  news?: Promise<string>;
  /** What the user has begun last: whatever was begun before is over. */
  latestAction?: object;
  /** What the user has seen before a press that is just leading to another one. */
  seenBefore?: R;
  /** It goes out with the press that is under way. */
  isRecordSent = false;
  /** The number under which it is stored. What is known of it besides is kept under it, too. */
  private quoteId: string;

  constructor(
    readonly product: Product<R>,
    afresh: boolean,
  ) {
    if (afresh) {
      this.pageModels.removeRecord(product);
      // Nothing else is left of a new quote after a reload. Otherwise, somebody else may have typed them.
      if (!isReloaded(this.router)) keepNotes(this.pageModels, '');
    }
    this.stored = this.pageModels.getRecord(product);
    this.wasStored = !!this.stored;
    this.current = signal(this.withValidProofs(this.stored ?? product.newRecord()));
    this.initial = this.current();
    this.quoteId = product.quoteId(this.current());
    const notes = { get: () => this.notes, set: (changes: QuoteNotes) => this.note(changes) };
    this.quote = new SharedQuote(product, notes, this.stored);
    this.drafts = new PageDrafts(this);
  }

  /** What this browser knows of the quote besides. */
  get notes(): QuoteNotes {
    return notesOf(this.pageModels, this.quoteId);
  }

  note(changes: QuoteNotes): void {
    keepNotes(this.pageModels, this.quoteId, { ...this.notes, ...changes });
  }

  set(record: R): void {
    this.current.set(this.withValidProofs(record));
  }

  /** Proofs count for what they were given for. */
  private withValidProofs(record: R): R {
    this.proofs.dropOutdated(this.product, record);
    return record;
  }

  change(edit: (copy: R) => void): void {
    const before = this.current();
    this.edit(edit);
    const { formers } = this.notes;
    if (!formers) return;
    // Nobody has typed that, such as a name that the KYC register has otherwise.
    const update = nomineeUpdater(this.peopleIn(before), this.peopleIn(this.current()));
    this.note({ formers: (formers as Party[]).map((one) => ({ ...one, ...update(one) })) });
  }

  enter(edit: (copy: R) => void): void {
    const before = this.current();
    this.edit((copy) => {
      edit(copy);
      this.derive(copy, before);
    });
    this.noteRenamed();
  }

  private edit(edit: (copy: R) => void): void {
    const copy = structuredClone(this.current()); // a signal does not notice changes inside an object
    edit(copy);
    this.set(copy);
  }

  /** What follows from the entries that were typed into a `record`, which was as `before`. */
  derive(record: R, before: R): void {
    this.rules?.derive?.(record, before, this.initial);
    // Only at the change itself: what the KYC register has told since then is of whoever buys now.
    const [now, known] = [record, before].map((one) => this.peopleIn(one));
    const isEmptied = !now.find(isSelf)?.firstName && !!known.find(isSelf)?.firstName; // for the register to name them
    const isOther = isEmptied || renamedIn(now, known).some(({ is }) => isSelf(is));
    if (isOther) this.product.clearHiddenDetails?.(record);
  }

  peopleIn(record: R): readonly Party[] {
    return this.product.people?.(record) ?? [];
  }

  /** Whose name was typed over another one since somebody has last agreed. */
  renamedPeople(): Renamed[] {
    return renamedIn(this.peopleIn(this.current()), (this.notes.formers ?? []) as readonly Party[]);
  }

  /** Whoever stands there now has another name than when the page was opened, so its forms were filled in for somebody else. */
  noteRenamed(): void {
    const [before, now] = [this.initial, this.current()].map((one) => this.peopleIn(one));
    const [was, is] = [before, now].map((people) => people.find(isSelf));
    const renamed = renamedIn(now, before);
    const isNamedLater = !!was?.firstName && !is?.firstName;
    if (renamed.length || isNamedLater) {
      this.note({ formers: this.notes.formers ?? before.map(personalDetails) });
    }
    if (!this.notes.formers || !is) return;
    const last = renamed.find((one) => one.is === is)?.was ?? is;
    this.proofs.noteNewProposer(this.quoteId, nameOf(last), nameOf(is));
  }

  /** False when the session store is full; what was stored before stays. */
  store(record: R): boolean {
    if (!this.pageModels.setRecord(this.product, record)) return false;
    this.stored = record;
    this.quoteId = this.product.quoteId(record);
    return true;
  }

  /** The same, with an answer that may have given the quote another number than it was `sent` with. */
  storeAnswer(sent: R): boolean {
    const { quoteId } = this;
    if (!this.store(this.current())) return false;
    if (quoteId !== this.quoteId) this.moveNotes(quoteId, !!this.product.quoteId(sent));
    return true;
  }

  /**
   * What is known of the quote under its last number goes on under the new one. `isSame`: it was sent with its
   * number; without, it is another one, of which each screen opens.
   */
  private moveNotes(from: string, isSame: boolean): void {
    const notes = notesOf(this.pageModels, from);
    keepNotes(this.pageModels, from);
    keepNotes(this.pageModels, this.quoteId, { ...notes, isComplete: isSame && notes.isComplete });
    this.proofs.moveToQuote(from, this.quoteId);
  }

  /** It is on its way to the back end. */
  noteSent(record: R): void {
    this.isRecordSent = true;
    this.quote.noteSent(record);
  }

  /** `keepsUnsaved`: what is still to be saved stays. True: but somebody else has changed the same, which wins. */
  applySaved(
    theirs: Theirs<R>,
    { keepsUnsaved }: { keepsUnsaved: boolean },
    edit?: (record: R) => void,
  ): boolean {
    const here = this.current();
    const merged = keepsUnsaved ? this.quote.mergeInto(here, theirs) : undefined;
    const record = merged?.value ?? this.quote.replace(here, theirs);
    edit?.(record);
    this.set(record);
    if (!isEqual(here, record)) this.lastEntered ??= here;
    this.initial = keepsUnsaved ? this.quote.mergeInto(this.initial, theirs).value : record;
    if (!this.destroyRef.destroyed && this.store(record)) {
      this.quote.noteMerged(theirs, keepsUnsaved ? undefined : record);
    }
    return !!merged?.conflicts.length;
  }

  openPaid(theirs: Theirs<R>): void {
    this.applySaved(theirs, { keepsUnsaved: false });
    void this.navigation.openSummary().then(() => this.messages.show(STAYS_AS_PAID));
  }

  /**
   * Both have changed the same, so nothing goes out. The record takes what somebody else has changed, and what was
   * typed here is laid over that in the form. `address`: of an earlier one that has to be completed first.
   */
  reopenForm(theirs: Theirs<R>, address = this.navigation.currentAddress): void {
    const { news } = this;
    this.applySaved(theirs, { keepsUnsaved: true });
    this.note({ contested: draftKeysAt(this.notes, this.navigation.currentAddress) });
    void this.router
      .navigateByUrl(address)
      .then(async () => this.messages.show(conflictMessage(await news)));
  }
}

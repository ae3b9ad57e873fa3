import { computed, DestroyRef, inject, signal, WritableSignal } from '@angular/core';
import { Router } from '@angular/router';
import { ALREADY_PAID_MESSAGE } from '../product/paid';
import { Product } from '../product/product';
import { PolicyPerson } from '../product/product-people';
import { createNomineeUpdater } from '../record-people/nominees';
import { isProposer, personName } from '../record-people/people';
import { findRenamedPeople, RenamedPerson } from '../record-people/renamed';
import { isEqual } from '../saved-quote/merge';
import { ProofsService } from '../saved-quote/proofs.service';
import { getQuoteNotes, setQuoteNotes } from '../saved-quote/quote-notes';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { SavedQuoteVersions, SharedQuote } from '../saved-quote/shared-quote';
import { ModelDataService } from '../session/model-data.service';
import { QuoteNotes } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { draftKeysAt, personalDetails } from './drafts';
import { MessageService } from './message.service';
import { PageDrafts } from './page-drafts';
import { isReloaded } from './reloaded';
import { SaleNavigation } from './sale-navigation';

/** For what both have changed, each in another way. */
export function conflictMessage(changeMessage = ''): string {
  return `${changeMessage || 'The proposal has changed'}. Check it with your entries, then continue`;
}

/**
 * What is known of a record while a page is open: the record at the moments that count, its notes, and the saved quote. Where
 * that says something else meanwhile, it also leads to the form or the summary that shows it. `OpenRecord` lets screens at it,
 * and each `StepRun` there takes its entries into it.
 */
export class RecordState<R extends object> {
  readonly messageService = inject(MessageService);
  /** Pages beside the sale, such as the consent, have none. */
  readonly rules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  readonly sellerService = inject(SellerService);
  readonly destroyRef = inject(DestroyRef);
  private readonly pageModels = inject(ModelDataService);
  private readonly proofsService = inject(ProofsService);
  private readonly router = inject(Router);

  private readonly currentRecord: WritableSignal<R>;
  /** As the page shows it. */
  readonly value = computed(() => this.currentRecord());
  readonly wasStored: boolean;
  /** What the user waits for. */
  readonly busyText = signal('');
  /** Whether the price shown is current. */
  readonly isPriceCurrent = signal(true);
  readonly drafts: PageDrafts<R>;
  readonly sharedQuote: SharedQuote<R>;
  readonly navigation = new SaleNavigation<R>(this);

  /** As it is in the store: what the user has seen, without entries that are not accepted yet. */
  storedRecord?: R;
  /** As the forms of this page have found it: whoever has another name since then was typed over somebody. */
  initialRecord: R;
  /** As the forms of this page last entered it, where somebody else has changed it since: they don't show that. */
  lastEnteredRecord?: R;
  /** What somebody else has changed, until the user is told. A press may lead to another one before that. */
  changeMessage?: Promise<string>;
  /** What the user has begun last: whatever was begun before is over. */
  latestAction?: object;
  /** What the user has seen before a press that is just leading to another one. */
  previouslySeenRecord?: R;
  /** It goes out with the press that is under way. */
  isRecordSent = false;
  /** The number under which it is stored. What is known of it besides is kept under it, too. */
  private quoteId: string;

  constructor(
    readonly product: Product<R>,
    isNew: boolean,
  ) {
    if (isNew) {
      this.pageModels.removeRecord(product);
      // Nothing else is left of a new quote after a reload. Otherwise, somebody else may have typed them.
      if (!isReloaded(this.router)) setQuoteNotes(this.pageModels, '');
    }
    this.storedRecord = this.pageModels.getRecord(product);
    this.wasStored = !!this.storedRecord;
    this.currentRecord = signal(this.withValidProofs(this.storedRecord ?? product.newRecord()));
    this.initialRecord = this.currentRecord();
    this.quoteId = product.quoteId(this.currentRecord());
    const notes = {
      get: () => this.notes,
      set: (changes: QuoteNotes) => this.updateNotes(changes),
    };
    this.sharedQuote = new SharedQuote(product, notes, this.storedRecord);
    this.drafts = new PageDrafts(this);
  }

  /** What this browser knows of the quote besides. */
  get notes(): QuoteNotes {
    return getQuoteNotes(this.pageModels, this.quoteId);
  }

  updateNotes(changes: QuoteNotes): void {
    setQuoteNotes(this.pageModels, this.quoteId, { ...this.notes, ...changes });
  }

  setRecord(record: R): void {
    this.currentRecord.set(this.withValidProofs(record));
  }

  /** Proofs count for what they were given for. */
  private withValidProofs(record: R): R {
    this.proofsService.dropOutdatedProofs(this.product, record);
    return record;
  }

  change(edit: (copy: R) => void): void {
    const previousRecord = this.currentRecord();
    this.editCopy(edit);
    const { formers: previousPeople } = this.notes;
    if (!previousPeople) return;
    // Nobody has typed that, such as a name that the KYC register has otherwise.
    const updateNominee = createNomineeUpdater(
      this.peopleIn(previousRecord),
      this.peopleIn(this.currentRecord()),
    );
    this.updateNotes({
      formers: (previousPeople as PolicyPerson[]).map((person) => ({
        ...person,
        ...updateNominee(person),
      })),
    });
  }

  applyEntries(edit: (copy: R) => void): void {
    const previousRecord = this.currentRecord();
    this.editCopy((copy) => {
      edit(copy);
      this.updateDependentFields(copy, previousRecord);
    });
    this.noteRenamedPeople();
  }

  private editCopy(edit: (copy: R) => void): void {
    const copy = structuredClone(this.currentRecord()); // a signal does not notice changes inside an object
    edit(copy);
    this.setRecord(copy);
  }

  /** What follows from the entries that were typed into a `record`, which was as `previousRecord`. */
  updateDependentFields(record: R, previousRecord: R): void {
    this.rules?.updateDependentFields?.(record, previousRecord, this.initialRecord);
    // Only at the change itself: what the KYC register has told since then is of whoever buys now.
    const [currentPeople, previousPeople] = [record, previousRecord].map((version) =>
      this.peopleIn(version),
    );
    const isProposerCleared =
      !currentPeople.find(isProposer)?.firstName && !!previousPeople.find(isProposer)?.firstName; // for the register to name them
    const isOtherProposer =
      isProposerCleared ||
      findRenamedPeople(currentPeople, previousPeople).some(({ current }) => isProposer(current));
    if (isOtherProposer) this.product.clearHiddenDetails?.(record);
  }

  peopleIn(record: R): readonly PolicyPerson[] {
    return this.product.people?.(record) ?? [];
  }

  /** Whose name was typed over another one since somebody has last agreed. */
  renamedPeople(): RenamedPerson[] {
    return findRenamedPeople(
      this.peopleIn(this.currentRecord()),
      (this.notes.formers ?? []) as readonly PolicyPerson[],
    );
  }

  /** Whoever stands there now has another name than when the page was opened, so its forms were filled in for somebody else. */
  noteRenamedPeople(): void {
    const [initialPeople, currentPeople] = [this.initialRecord, this.currentRecord()].map(
      (version) => this.peopleIn(version),
    );
    const [initialProposer, currentProposer] = [initialPeople, currentPeople].map((people) =>
      people.find(isProposer),
    );
    const renamedPeople = findRenamedPeople(currentPeople, initialPeople);
    const isProposerCleared = !!initialProposer?.firstName && !currentProposer?.firstName;
    if (renamedPeople.length || isProposerCleared) {
      this.updateNotes({ formers: this.notes.formers ?? initialPeople.map(personalDetails) });
    }
    if (!this.notes.formers || !currentProposer) return;
    const previousProposer =
      renamedPeople.find((renamedPerson) => renamedPerson.current === currentProposer)?.previous ??
      currentProposer;
    this.proofsService.noteNewProposer(
      this.quoteId,
      personName(previousProposer),
      personName(currentProposer),
    );
  }

  /** False when the session store is full; what was stored before stays. */
  storeRecord(record: R): boolean {
    if (!this.pageModels.setRecord(this.product, record)) return false;
    this.storedRecord = record;
    this.quoteId = this.product.quoteId(record);
    return true;
  }

  /** The same, with an answer that may have given the quote another number than it was `sentRecord` with. */
  storeReply(sentRecord: R): boolean {
    const { quoteId: previousQuoteId } = this;
    if (!this.storeRecord(this.currentRecord())) return false;
    if (previousQuoteId !== this.quoteId)
      this.moveNotesFrom(previousQuoteId, !!this.product.quoteId(sentRecord));
    return true;
  }

  /**
   * What is known of the quote under its last number goes on under the new one. `isSameQuote`: it was sent with its
   * number; without, it is another one, of which each screen opens.
   */
  private moveNotesFrom(oldQuoteId: string, isSameQuote: boolean): void {
    const notes = getQuoteNotes(this.pageModels, oldQuoteId);
    setQuoteNotes(this.pageModels, oldQuoteId);
    setQuoteNotes(this.pageModels, this.quoteId, {
      ...notes,
      isComplete: isSameQuote && notes.isComplete,
    });
    this.proofsService.moveToQuote(oldQuoteId, this.quoteId);
  }

  /** It is on its way to the back end. */
  noteRecordSent(record: R): void {
    this.isRecordSent = true;
    this.sharedQuote.noteSentRecord(record);
  }

  /** `keepsUnsaved`: what is still to be saved stays. True: but somebody else has changed the same, which wins. */
  applySavedQuote(
    savedQuote: SavedQuoteVersions<R>,
    { keepsUnsaved }: { keepsUnsaved: boolean },
    edit?: (record: R) => void,
  ): boolean {
    const previousRecord = this.currentRecord();
    const mergeResult = keepsUnsaved
      ? this.sharedQuote.mergeInto(previousRecord, savedQuote)
      : undefined;
    const record =
      mergeResult?.value ?? this.sharedQuote.getSavedRecord(previousRecord, savedQuote);
    edit?.(record);
    this.setRecord(record);
    if (!isEqual(previousRecord, record)) this.lastEnteredRecord ??= previousRecord;
    this.initialRecord = keepsUnsaved
      ? this.sharedQuote.mergeInto(this.initialRecord, savedQuote).value
      : record;
    if (!this.destroyRef.destroyed && this.storeRecord(record)) {
      this.sharedQuote.noteMergedQuote(savedQuote, keepsUnsaved ? undefined : record);
    }
    return !!mergeResult?.conflicts.length;
  }

  openPaidSummary(savedQuote: SavedQuoteVersions<R>): void {
    this.applySavedQuote(savedQuote, { keepsUnsaved: false });
    void this.navigation.openSummary().then(() => this.messageService.show(ALREADY_PAID_MESSAGE));
  }

  /**
   * Both have changed the same, so nothing goes out. The record takes what somebody else has changed, and what was
   * typed here is laid over that in the form. `address`: of an earlier one that has to be completed first.
   */
  reopenForm(savedQuote: SavedQuoteVersions<R>, address = this.navigation.currentAddress): void {
    const { changeMessage } = this;
    this.applySavedQuote(savedQuote, { keepsUnsaved: true });
    this.updateNotes({ contested: draftKeysAt(this.notes, this.navigation.currentAddress) });
    void this.router
      .navigateByUrl(address)
      .then(async () => this.messageService.show(conflictMessage(await changeMessage)));
  }
}

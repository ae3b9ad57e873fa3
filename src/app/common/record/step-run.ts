import { AbstractControl } from '@angular/forms';
import { defer, EMPTY, filter, from, map, mergeMap, Observable, of, tap } from 'rxjs';
import { accepted } from '../backend/outcome';
import { isPaid } from '../product/paid';
import { findDuplicatePeople } from '../record-people/duplicate-people';
import { applyChange, isEqual } from '../saved-quote/merge';
import { Theirs } from '../saved-quote/shared-quote';
import { STORE_FULL } from './drafts';
import { RecordState } from './record-state';
import { postpone, Step } from './step';

const SAVED_LATER = 'Your entries will be saved when this page is complete';
const LEFT_TO_SELLER =
  'Your agent has to complete the proposal first. Your entries stay on this page, so you can continue after that';

/**
 * "take": the record goes out with its entries, so what somebody else has changed is joined first. "reprice": so does the
 * record as it stands, for its price. "request": it is about the saved quote, such as a code, a cheque or a document.
 */
export type StepKind = 'take' | 'reprice' | 'request';

/**
 * One press on a button, from the entries to the next page. It is made at the click, and over once the next page opens or
 * something has stopped it; what it leaves is in the `page`.
 */
export class StepRun<R extends object, T> {
  /** The record with the entries of the form, as they stand there. */
  private readonly typed: R;
  /** The record as it was, with what somebody else has changed. */
  private before: R;
  /** The saved quote, where somebody else may have changed it. */
  private theirs?: Theirs<R>;
  /** What the user has seen before it, and the same with what somebody else has changed. */
  private shown?: R;
  private seen?: R;
  /** A step without a request leaves its entries to a later one. */
  private hasRequest = false;
  /** Whether an error now comes from a reply that can't be read. Otherwise it is an error in the app. */
  private failsAtBackEnd = false;

  constructor(
    private readonly page: RecordState<R>,
    private step: Step<R, T>,
    private readonly kind: StepKind,
    private readonly form?: AbstractControl,
  ) {
    page.latestAction = this;
    page.busy.set('');
    this.shown = page.seenBefore; // a question may come first
    this.before = page.value();
    this.typed = structuredClone(this.before);
  }

  /** What a step knows by itself is entered, too. A request may have a form of its own, such as for a cheque. */
  private get hasEntries(): boolean {
    return this.kind === 'take' || !!this.form;
  }

  /** Another one was begun since, or the screen has closed. */
  private isObsolete(): boolean {
    return this.page.latestAction !== this || this.page.destroyRef.destroyed;
  }

  /**
   * Each of these may end it. An answer that comes at once counts at once: the page has to be busy, or closed, before
   * another click. Nothing is cancelled once it is over, as a request may do its work all the same.
   */
  run(): void {
    defer(() => this.mergeSaved())
      .pipe(
        mergeMap((entered) => this.check(entered)),
        mergeMap((checked) => this.confirm(checked)),
        mergeMap((confirmed) => this.send(confirmed)),
        mergeMap((answer) => this.accept(answer)),
        tap((answer) => this.openNext(answer)),
      )
      .subscribe({ error: (problem) => this.fail(problem) });
  }

  /** The entries, with what somebody else has changed since the form was opened. */
  private mergeSaved(): Observable<R> {
    const { before, form, page, typed, step } = this;
    const { lastEntered } = page;
    if (this.hasEntries) step.enter?.(typed, form?.getRawValue() ?? {});
    const entered = lastEntered ? applyChange({ was: lastEntered, is: before }, typed) : typed;
    if (this.kind === 'request' || !page.quote.isShared(before)) return of(entered);

    page.busy.set(step.waiting ?? 'One moment');
    this.failsAtBackEnd = true;
    return page.quote.read(before).pipe(
      filter(() => !this.isObsolete()),
      mergeMap((theirs) => {
        page.busy.set('');
        if (theirs.ok && !isPaid(theirs.value.is)) return this.mergeWith(entered, theirs.value);
        if (theirs.ok) page.openPaid(theirs.value);
        else page.messages.show(...theirs.messages);
        return EMPTY;
      }),
    );
  }

  private mergeWith(entered: R, theirs: Theirs<R>): Observable<R> {
    const { page } = this;
    const { quote, navigation } = page;
    const here = page.value();
    this.before = quote.mergeInto(here, theirs).value;
    const { value, conflicts } = quote.mergeInto(entered, theirs);
    if (!isEqual(theirs.was, theirs.is)) {
      const news = quote.newsIn(here, this.before);
      page.news = page.news?.then((untold) => untold || news) ?? news;
    }
    // A form writes in its own way, also what nobody has typed: that yields.
    const isTyped = page.drafts.edited() || !!this.form?.dirty || quote.hasOwnChanges(here);
    const open = navigation.incompleteForm(entered, value);
    if (open && !page.seller.mayOpen(open)) {
      page.messages.show(LEFT_TO_SELLER);
      this.showNews();
      return EMPTY;
    }
    if ((conflicts.length && isTyped) || open === navigation.currentAddress) {
      page.reopenForm(theirs, open || undefined);
      return EMPTY;
    }
    if (open) page.news = page.news?.then((text) => text && `${text}. ${SAVED_LATER}`);
    if (open) this.step = postpone(this.step, open);
    page.initial = quote.mergeInto(page.initial, theirs).value;
    this.theirs = theirs;
    this.failsAtBackEnd = false;
    return of(value);
  }

  /** What follows from the entries, and what is wrong with them. */
  private check(copy: R): Observable<R> {
    const { form, page } = this;
    if (this.hasEntries) page.derive(copy, this.before);
    const problems = [
      ...(this.hasEntries ? this.findDuplicates(copy) : []),
      ...(this.step.prepare?.(copy) ?? []),
    ];
    page.messages.show(...problems);
    if (form?.invalid) page.messages.showFormErrors(form); // what was found stands at its field
    return problems.length || form?.invalid ? EMPTY : of(copy);
  }

  /** Who can't stand where this form names them. */
  private findDuplicates(record: R): string[] {
    const { product, navigation } = this.page;
    const clashes = findDuplicatePeople(product, record);
    return clashes
      .filter(({ address }) => address === navigation.currentAddress)
      .map(({ text }) => text);
  }

  private confirm(copy: R): Observable<R> {
    if (!this.step.confirm) return of(copy);
    return from(this.step.confirm(copy)).pipe(
      filter((goesOn) => goesOn && !this.isObsolete()),
      map(() => copy),
    );
  }

  private send(copy: R): Observable<T> {
    const { page, step } = this;
    this.updateStored();
    page.set(copy);
    page.busy.set(step.waiting ?? 'One moment');
    page.isRecordSent = false;
    const sent = step.send(copy);
    this.hasRequest = !!sent;
    if (sent && (this.hasEntries || this.kind === 'reprice')) page.noteSent(copy);
    this.failsAtBackEnd = true;
    return (sent ?? of(accepted(undefined as T))).pipe(
      filter(() => !this.isObsolete()),
      mergeMap((outcome) => {
        this.failsAtBackEnd = false;
        page.busy.set('');
        if (outcome.ok) return of(outcome.value);
        page.messages.show(...outcome.messages);
        this.showNews();
        step.refused?.(outcome.reason);
        return EMPTY;
      }),
    );
  }

  /** What is kept of the record follows what somebody else has changed. */
  private updateStored(): void {
    const { page, typed, theirs } = this;
    const { quote } = page;
    this.shown ??= page.stored;
    this.seen = theirs && this.shown ? quote.mergeInto(this.shown, theirs).value : this.shown;
    const isBehind = !!page.lastEntered || (!!theirs && !isEqual(theirs.was, theirs.is));
    // A step without entries says nothing new for the forms.
    if (this.hasEntries && isBehind) {
      page.lastEntered = this.step.enter ? typed : (page.lastEntered ?? typed);
    }
    if (!theirs) return;
    if (page.stored) page.store(quote.mergeInto(page.stored, theirs).value);
    quote.noteMerged(theirs);
  }

  /** Takes the answer into the record and its notes. */
  private accept(answer: T): Observable<T> {
    const { form, hasRequest, page, step } = this;
    const sent = page.value();
    page.change((record) => step.accept?.(record, answer));
    const now = page.value();
    if (this.hasEntries) page.noteRenamed();
    page.initial = this.hasEntries ? now : applyChange({ was: sent, is: now }, page.initial);
    page.isPriceCurrent.set(true);
    if (!page.storeAnswer(sent)) {
      page.messages.show(STORE_FULL);
      return EMPTY;
    }
    page.drafts.clearDraft(form);
    // Once a sale was complete, forms send only their part, and its summary saves the rest.
    const { isComplete, isUnsaved } = page.notes;
    const hasAsked = hasRequest && !!step.onlyAsks?.(answer);
    if (this.hasEntries || hasAsked) {
      page.note({ isUnsaved: !hasRequest || hasAsked || (isComplete && isUnsaved) });
    }
    if (page.isRecordSent && !hasAsked)
      page.quote.noteAccepted(page.value(), !page.notes.isUnsaved);
    return of(answer);
  }

  /** The next page, if another one follows. */
  private openNext(answer: T): void {
    const { page, seen, step } = this;
    const address = this.startNext(answer);
    if (!address) {
      if (this.theirs && this.hasRequest)
        page.quote.readBase(page.value()).subscribe({ error: () => undefined }); // no door does so
      // Beside a new price, a form that the page has besides would still show what stood there before.
      return this.showNews(!this.hasEntries && page.drafts.hasForms);
    }
    const { news } = page; // unless another press, to which this one has led, has told it
    page.news = undefined;
    if (news) page.busy.set('One moment'); // a second press would send it again
    const isHere = address === page.navigation.currentAddress;
    void page.navigation
      .openNext(address, step, seen, news, this.shown)
      .finally(() => news && page.busy.set('')) // also when the page can't be opened
      .then(async () => isHere && news && page.messages.show(await news));
  }

  /** It may lead to another press, before which the user has seen the same. */
  private startNext(answer: T): string | void {
    this.page.seenBefore = this.seen;
    try {
      return this.step.next?.(this.page.value(), answer);
    } finally {
      this.page.seenBefore = undefined;
    }
  }

  /** On the page that stays open, unless another press is under way: that tells it. */
  private showNews(opensAnew = false): void {
    const { page } = this;
    void page.news?.then(async (text) => {
      if (this.isObsolete()) return;
      page.news = undefined;
      if (text && opensAnew) await page.navigation.reload();
      page.messages.show(text);
    });
  }

  private fail(problem: unknown): void {
    const { busy, messages } = this.page;
    if (this.isObsolete()) return console.error(problem);
    busy.set('');
    if (this.failsAtBackEnd) return messages.showUnusableAnswer(problem);
    // Asking for a price once more does no harm.
    messages.showAppError(problem, this.hasRequest && this.kind !== 'reprice');
  }
}

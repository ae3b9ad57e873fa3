import { AbstractControl } from '@angular/forms';
import { EMPTY, filter, from, map, mergeMap, Observable, of, tap } from 'rxjs';
import { accepted } from '../backend/outcome';
import { clashesIn } from './clashes';
import { STORE_FULL } from './drafts';
import { KeptRecord } from './kept-record';
import { applied, isSame } from './merge';
import { isPaid } from './paid';
import { Theirs } from './shared-quote';
import { laterBy, Step } from './step';

const SAVED_LATER = 'Your entries will be saved when this page is complete';
const LEFT_TO_SELLER =
  'Your agent has to complete the proposal first. Your entries stay on this page, so you can continue after that';

/**
 * "take": the record goes out with its entries, so what somebody else has changed is joined first. "reprice": so does the
 * record as it stands, for its price. "request": it is about the saved quote, such as a code, a cheque or a document.
 */
export type PressKind = 'take' | 'reprice' | 'request';

/**
 * One press on a button, from the entries to the next page. It is made at the click, and over once the next page opens or
 * something has stopped it; what it leaves is in the `page`.
 */
export class Press<R extends object, T> {
  /** The record with the entries of the form, as they stand there. */
  private readonly says: R;
  /** The record as it was, with what somebody else has changed. */
  private before: R;
  /** The saved quote, where somebody else may have changed it. */
  private theirs?: Theirs<R>;
  /** What the user has seen before it, and the same with what somebody else has changed. */
  private shown?: R;
  private seen?: R;
  /** A step without a request leaves its entries to a later one. */
  private isSent = false;
  /** What fails now is the back end's answer, which can't be used. Else it is our own fault. */
  private failsAtBackEnd = false;

  constructor(
    private readonly page: KeptRecord<R>,
    private step: Step<R, T>,
    private readonly kind: PressKind,
    private readonly form?: AbstractControl,
  ) {
    page.newest = this;
    page.busy.set('');
    this.shown = page.leftFrom; // a question may come first
    this.before = page.value();
    this.says = structuredClone(this.before);
    if (this.enters) step.enter?.(this.says, form?.getRawValue() ?? {});
  }

  /** What a step knows by itself is entered, too. A request may have a form of its own, such as for a cheque. */
  private get enters(): boolean {
    return this.kind === 'take' || !!this.form;
  }

  /** Another one was begun since, or the screen has closed. */
  private isOver(): boolean {
    return this.page.newest !== this || this.page.screen.destroyed;
  }

  /**
   * Each of these may end it. An answer that comes at once counts at once: the page has to be busy, or closed, before
   * another click. Nothing is cancelled once it is over, as a request may do its work all the same.
   */
  go(): void {
    this.join()
      .pipe(
        mergeMap((entered) => this.check(entered)),
        mergeMap((checked) => this.confirm(checked)),
        mergeMap((confirmed) => this.send(confirmed)),
        mergeMap((answer) => this.accept(answer)),
        tap((answer) => this.open(answer)),
      )
      .subscribe({ error: (problem) => this.fail(problem) });
  }

  /** The entries, with what somebody else has changed since the form was opened. */
  private join(): Observable<R> {
    const { before, page, says, step } = this;
    const { lastEntered } = page;
    const entered = lastEntered ? applied({ was: lastEntered, is: before }, says) : says;
    if (this.kind === 'request' || !page.quote.isShared(before)) return of(entered);

    page.busy.set(step.waiting ?? 'One moment');
    this.failsAtBackEnd = true;
    return page.quote.read(before).pipe(
      filter(() => !this.isOver()),
      mergeMap((theirs) => {
        page.busy.set('');
        if (theirs.ok && !isPaid(theirs.value.is)) return this.merge(entered, theirs.value);
        if (theirs.ok) page.openPaid(theirs.value);
        else page.messages.show(...theirs.messages);
        return EMPTY;
      }),
    );
  }

  private merge(entered: R, theirs: Theirs<R>): Observable<R> {
    const { page } = this;
    const { quote, way } = page;
    const here = page.value();
    this.before = quote.mergeInto(here, theirs).value;
    const { value, conflicts } = quote.mergeInto(entered, theirs);
    if (!isSame(theirs.was, theirs.is)) {
      const news = quote.newsIn(here, this.before);
      page.news = page.news?.then((untold) => untold || news) ?? news;
    }
    // A form writes in its own way, also what nobody has typed: that yields.
    const isTyped = page.drafts.edited() || !!this.form?.dirty || quote.isChanged(here);
    const open = way.leftOpen(entered, value);
    if (open && !page.seller.mayOpen(open)) {
      page.messages.show(LEFT_TO_SELLER);
      this.tellNews();
      return EMPTY;
    }
    if ((conflicts.length && isTyped) || open === way.here) {
      page.openWithTheirs(theirs, open || undefined);
      return EMPTY;
    }
    if (open) page.news = page.news?.then((text) => text && `${text}. ${SAVED_LATER}`);
    if (open) this.step = laterBy(this.step, open);
    page.opened = quote.mergeInto(page.opened, theirs).value;
    this.theirs = theirs;
    this.failsAtBackEnd = false;
    return of(value);
  }

  /** What follows from the entries, and what is wrong with them. */
  private check(copy: R): Observable<R> {
    const { form, page } = this;
    if (this.enters) page.derive(copy, this.before);
    const problems = [
      ...(this.enters ? this.findClashes(copy) : []),
      ...(this.step.prepare?.(copy) ?? []),
    ];
    page.messages.show(...problems);
    if (form?.invalid) page.messages.refuse(form); // what was found stands at its field
    return problems.length || form?.invalid ? EMPTY : of(copy);
  }

  /** Who can't stand where this form names them. */
  private findClashes(record: R): string[] {
    const { product, way } = this.page;
    const clashes = clashesIn(product, record);
    return clashes.filter(({ address }) => address === way.here).map(({ text }) => text);
  }

  private confirm(copy: R): Observable<R> {
    if (!this.step.confirm) return of(copy);
    return from(this.step.confirm(copy)).pipe(
      filter((goesOn) => goesOn && !this.isOver()),
      map(() => copy),
    );
  }

  private send(copy: R): Observable<T> {
    const { page, step } = this;
    this.follow();
    page.set(copy);
    page.busy.set(step.waiting ?? 'One moment');
    page.isOut = false;
    this.failsAtBackEnd = true;
    const sent = step.send(copy);
    this.isSent = !!sent;
    if (sent && (this.enters || this.kind === 'reprice')) page.goesOut(copy);
    return (sent ?? of(accepted(undefined as T))).pipe(
      filter(() => !this.isOver()),
      mergeMap((outcome) => {
        page.busy.set('');
        if (outcome.ok) return of(outcome.value);
        page.messages.show(...outcome.messages);
        this.tellNews();
        step.refused?.(outcome.reason);
        return EMPTY;
      }),
    );
  }

  /** What is kept of the record follows what somebody else has changed. */
  private follow(): void {
    const { page, says, theirs } = this;
    const { quote } = page;
    this.shown ??= page.stored;
    this.seen = theirs && this.shown ? quote.mergeInto(this.shown, theirs).value : this.shown;
    const isBehind = !!page.lastEntered || (!!theirs && !isSame(theirs.was, theirs.is));
    // A step without entries says nothing new for the forms.
    if (this.enters && isBehind) {
      page.lastEntered = this.step.enter ? says : (page.lastEntered ?? says);
    }
    if (!theirs) return;
    if (page.stored) page.store(quote.mergeInto(page.stored, theirs).value);
    quote.merged(theirs);
  }

  /** Takes the answer into the record and its notes. */
  private accept(answer: T): Observable<T> {
    const { form, isSent, page, step } = this;
    const sent = page.value();
    page.change((record) => step.accept?.(record, answer));
    const now = page.value();
    if (this.enters) page.noteFormers();
    page.opened = this.enters ? now : applied({ was: sent, is: now }, page.opened);
    page.priced.set(true);
    if (!page.storeAnswered(sent)) {
      page.messages.show(STORE_FULL);
      return EMPTY;
    }
    page.drafts.drop(form);
    // Once a sale was complete, forms send only their part, and its summary saves the rest.
    const { isComplete, isUnsaved } = page.notes;
    const hasAsked = isSent && !!step.onlyAsks?.(answer);
    if (this.enters || hasAsked) {
      page.note({ isUnsaved: !isSent || hasAsked || (isComplete && isUnsaved) });
    }
    if (page.isOut && !hasAsked) page.quote.taken(page.value(), !page.notes.isUnsaved);
    return of(answer);
  }

  /** The next page, if another one follows. */
  private open(answer: T): void {
    const { page, seen, step } = this;
    const address = this.next(answer);
    if (!address) {
      if (this.theirs && this.isSent)
        page.quote.begin(page.value()).subscribe({ error: () => undefined }); // no door does so
      // Beside a new price, a form that the page has besides would still show what stood there before.
      return this.tellNews(!this.enters && page.drafts.hasForms);
    }
    const { news } = page; // unless another press, to which this one has led, has told it
    page.news = undefined;
    if (news) page.busy.set('One moment'); // a second press would send it again
    const isHere = address === page.way.here;
    void page.way
      .take(address, step, seen, news, this.shown)
      .finally(() => news && page.busy.set('')) // also when the page can't be opened
      .then(async () => isHere && news && page.messages.show(await news));
  }

  /** It may lead to another press, before which the user has seen the same. */
  private next(answer: T): string | void {
    this.page.leftFrom = this.seen;
    try {
      return this.step.next?.(this.page.value(), answer);
    } finally {
      this.page.leftFrom = undefined;
    }
  }

  /** On the page that stays open, unless another press is under way: that tells it. */
  private tellNews(opensAnew = false): void {
    const { page } = this;
    void page.news?.then(async (text) => {
      if (this.isOver()) return;
      page.news = undefined;
      if (text && opensAnew) await page.way.openAnew();
      page.messages.show(text);
    });
  }

  private fail(problem: unknown): void {
    if (!this.failsAtBackEnd) throw problem;
    if (this.isOver()) return;
    this.page.busy.set('');
    this.page.messages.tellUnusable(problem);
  }
}

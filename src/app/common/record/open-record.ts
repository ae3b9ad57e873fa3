import { computed, DestroyRef, inject, signal, untracked, WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { Router } from '@angular/router';
import {
  EMPTY,
  filter,
  first,
  from,
  map,
  mergeMap,
  Observable,
  of,
  switchMap,
  takeUntil,
  tap,
} from 'rxjs';
import { accepted, Outcome, refused } from '../backend/outcome';
import { checkAgain } from '../fields/unanswered';
import { ModelDataService } from '../session/model-data.service';
import { Changes, QuoteNotes } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { draftKey, draftsAt, inStep, namedOf, STORE_FULL, typedInto, withChanges } from './drafts';
import { clashesIn } from './clashes';
import { atPrice } from './last-step';
import { applied, isSame } from './merge';
import { MessageService } from './message.service';
import { followerOf } from './nominees';
import { isPaid, STAYS_AS_PAID } from './paid';
import { Product } from './product';
import { Party } from './product-people';
import { ProofsService } from './proofs.service';
import { keepNotes, notesOf } from './quote-notes';
import { isReloaded } from './reloaded';
import { Renamed, renamedIn } from './renamed';
import { SALE_RULES, SaleRules } from './sale-rules';
import { SharedQuote, Theirs } from './shared-quote';
import { laterBy, Step } from './step';
import { WayOn } from './way-on';
import { isSelf, nameOf } from './who';

/** A press on a button, from the entries to the next page. */
interface Press<R, T> {
  step: Step<R, T>;
  form?: AbstractControl;
  /** Others are about a quote as it stands, such as a request for its document. */
  sendsRecord: boolean;
  isOver(): boolean;
  /** The record with the entries of the form, as they stand there. */
  says: R;
  /** The record before this step, with what somebody else has changed. */
  before: R;
  /** The saved quote, where somebody else may have changed it. */
  theirs?: Theirs<R>;
  /** The record before the step whose `next` has taken this one. */
  beforeStep?: R;
  /** When the request went out. */
  seen: Seen<R>;
  /** A step without a request leaves its entries to a later one. */
  isSent: boolean;
  /** What fails then is the insurer's answer: it can't be used. What fails before is our own fault. */
  isAnswered: boolean;
}

/** What the user has seen before a step: with what somebody else has changed meanwhile, and as it was `shown`. */
interface Seen<R> {
  before?: R;
  shown?: R;
}

/** For what both have changed, each in another way. */
function toCheck(news = ''): string {
  return `${news || 'The proposal has changed meanwhile'}. Check it with your entries, and go on`;
}

const SAVED_LATER = 'What you have entered is saved once this is complete';
const LEFT_TO_SELLER =
  'Your agent has to complete the proposal first. What you have entered stays here: go on after that';

/** A product's record while one screen works on it. Create it in a field of the screen. */
export class OpenRecord<R extends object> {
  private readonly pages = inject(ModelDataService);
  private readonly messages = inject(MessageService);
  private readonly proofs = inject(ProofsService);
  /** Pages beside the sale, such as the consent, have none. */
  private readonly rules = inject<SaleRules<R>>(SALE_RULES, { optional: true });
  private readonly router = inject(Router);
  private readonly seller = inject(SellerService);
  private readonly screen = inject(DestroyRef);
  private readonly dropDraft = new Map<unknown, (sent?: AbstractControl) => void>();
  private readonly copy: WritableSignal<R>;
  private newest = 0;
  private lastPrice?: () => void;
  /** As it is in the store: what the user has seen, without entries that are not accepted yet. */
  private stored?: R;
  /** The same, before a step whose `next` takes another one. */
  private beforeStep?: R;
  /** What somebody else has changed, until the user is told. A step may take another one before that. */
  private news?: Promise<string>;
  /** As the forms of this page last entered it, where somebody else has changed it since: they don't show that. */
  private lastEntered?: R;
  /** As the forms of this page have found it: whoever has another name since then was typed over somebody. */
  private opened: R;
  /** The record goes out with the step that is under way. */
  private isOut = false;
  private readonly quote: SharedQuote<R>;
  private readonly way = new WayOn<R>(this);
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
  /** The policy terms, and what is covered. */
  readonly toRead = computed((): Pick<Product<R>, 'name' | 'offers' | 'terms'> => ({
    ...this.product,
    ...this.product.toRead?.(this.copy()),
  }));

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
    this.opened = this.copy();
    this.quoteId = product.quoteId(this.copy());
    const notes = { get: () => this.notes, set: (changes: QuoteNotes) => this.note(changes) };
    this.quote = new SharedQuote(product, notes, this.stored);
  }

  change(edit: (copy: R) => void): void {
    const before = this.copy();
    this.edit(edit);
    const { formers } = this.notes;
    if (!formers) return;
    // Nobody has typed that, such as a name that the KYC register has otherwise.
    const follow = followerOf(this.peopleIn(before), this.peopleIn(this.copy()));
    this.note({ formers: (formers as Party[]).map((one) => ({ ...one, ...follow(one) })) });
  }

  private edit(edit: (copy: R) => void): void {
    const copy = structuredClone(this.copy()); // a signal does not notice changes inside an object
    edit(copy);
    this.copy.set(this.reviewed(copy));
  }

  private peopleIn(record: R): readonly Party[] {
    return this.product.people?.(record) ?? [];
  }

  /** What this browser knows of the quote besides. */
  get notes(): QuoteNotes {
    return notesOf(this.pages, this.quoteId);
  }

  note(changes: QuoteNotes): void {
    keepNotes(this.pages, this.quoteId, { ...this.notes, ...changes });
  }

  /** Whose name was typed over another one since somebody has last agreed. */
  renamed(): Renamed[] {
    return renamedIn(this.peopleIn(this.copy()), (this.notes.formers ?? []) as readonly Party[]);
  }

  /** For entries that the record needs before their form is sent, such as for a KYC check. */
  enter(edit: (copy: R) => void): void {
    const before = this.copy();
    this.edit((copy) => {
      edit(copy);
      this.rules?.derive?.(copy, before, this.opened);
      this.forgetUnasked(copy, before);
    });
    this.noteFormers();
  }

  /**
   * Whether somebody else may be at the quote, too. Pages beside the sale can't read what has changed there, so whoever is
   * about to save it finds out here that they would write over that.
   */
  isShared(): boolean {
    if (!this.rules) throw new Error('Only the pages of a sale can save its quote');
    return this.quote.isShared(this.copy());
  }

  private reviewed(record: R): R {
    this.proofs.review(this.product, record);
    return record;
  }

  /** The saved quote as a record, for a look only: somebody else may have changed it, or paid. */
  latest(): Observable<Outcome<R>> {
    return this.read((theirs) => this.quote.inPlaceOf(this.copy(), theirs));
  }

  /** The record takes over the saved quote, but for what is still to be saved. */
  catchUp(): Observable<Outcome<R>> {
    return this.read((theirs) => {
      const here = this.copy();
      this.takeOver(theirs, { keeps: !!this.notes.isUnsaved || this.hasUnsavedCheck(theirs.is) });
      this.note({ lastStep: undefined }); // it was told on the summary
      if (!isSame(theirs.was, theirs.is)) this.news = this.quote.newsIn(here, this.copy());
      return this.copy();
    });
  }

  /** What the provider's own check has found about the proposer may only go out with the next form. */
  private hasUnsavedCheck(saved: R): boolean {
    const target = this.product.kyc?.target;
    return !!target?.isVerified(this.copy()) && !target.isVerified(saved);
  }

  /** Lets the next screen say what somebody else has changed. `shown`: the record before. */
  async passNews(shown: R): Promise<void> {
    const news = await this.news;
    if (!news) return;
    const step = { address: this.way.here, news, dropped: [] };
    const [before, now] = [shown, this.copy()].map((one) => this.product.premium(one));
    this.note({ lastStep: atPrice(step, before, now, { isShared: true }) });
  }

  private read(use: (theirs: Theirs<R>) => R): Observable<Outcome<R>> {
    if (!this.quote.canBeRead) return of(accepted(this.copy()));
    return this.quote
      .read(this.copy())
      .pipe(map((theirs) => (theirs.ok ? accepted(use(theirs.value)) : theirs)));
  }

  /** A saved quote that was just read. `edit`: what the user sees of it otherwise. */
  takeSaved(quote: unknown, edit: (record: R) => void): void {
    this.takeOver(this.quote.theirsIn(quote), { keeps: false }, edit);
  }

  /** `keeps`: what is still to be saved stays. True: but somebody else has changed the same, which wins. */
  private takeOver(
    theirs: Theirs<R>,
    { keeps }: { keeps: boolean },
    edit?: (record: R) => void,
  ): boolean {
    const here = this.copy();
    const merged = keeps ? this.quote.mergeInto(here, theirs) : undefined;
    const record = merged?.value ?? this.quote.inPlaceOf(here, theirs);
    edit?.(record);
    this.copy.set(this.reviewed(record));
    if (!isSame(here, record)) this.lastEntered ??= here;
    this.opened = keeps ? this.quote.mergeInto(this.opened, theirs).value : record;
    if (!this.screen.destroyed && this.save()) {
      this.quote.merged(theirs, keeps ? undefined : record);
    }
    return !!merged?.conflicts.length;
  }

  /**
   * For a form that opens, or stays open: notes what the saved quote is like now, and tells whether it is paid.
   * `isGoingOut`: the customer is about to get the link.
   */
  begin(isGoingOut = false): Observable<Outcome<boolean>> {
    const record = this.copy();
    if (!this.quote.isShared(record, isGoingOut)) return of(accepted(false));
    return this.quote
      .read(record, { isNext: true })
      .pipe(map((theirs) => (theirs.ok ? accepted(isPaid(theirs.value.is)) : theirs)));
  }

  /**
   * The record as it has to be saved: with what somebody else has changed. When both have changed the same, the record
   * takes theirs, and the user looks at it first.
   */
  merged(): Observable<Outcome<R>> {
    return this.quote.read(this.copy()).pipe(
      switchMap((theirs) => {
        if (!theirs.ok) return of(theirs);
        const here = this.copy();
        if (isPaid(theirs.value.is)) return of(accepted(this.quote.inPlaceOf(here, theirs.value)));
        const hasLost = this.takeOver(theirs.value, { keeps: true });
        const merged = this.copy();
        if (hasLost) return this.quote.newsIn(here, merged).then((news) => refused(toCheck(news)));
        this.goesOut(merged);
        return of(accepted(merged));
      }),
    );
  }

  /** False when the session store is full; what was stored before stays. */
  save(): boolean {
    return this.store(this.copy());
  }

  private store(record: R): boolean {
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
    if (form?.invalid) return this.refuse(form);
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
        if (form.invalid) this.refuse(form);
        else this.run(step, form);
      });
  }

  /** Somebody else may just have told what is missing here: then the form opens anew. Nobody waits for that. */
  private refuse(form: AbstractControl): void {
    this.messages.refuse(form);
    const here = this.copy();
    if (!this.quote.isShared(here) || !this.isMissingHere(here)) return;
    const request = ++this.newest;
    const use = (theirs: Outcome<Theirs<R>>) => {
      if (!theirs.ok || request !== this.newest || this.screen.destroyed) return;
      if (isPaid(theirs.value.is)) return this.openPaid(theirs.value);
      const merged = this.quote.mergeInto(here, theirs.value).value;
      if (this.isMissingHere(merged)) return;
      this.news = this.quote.newsIn(here, merged);
      this.openAnew(theirs.value);
    };
    this.quote
      .read(here)
      .pipe(takeUntil(form.valueChanges)) // whoever goes on typing is asked at the next press
      .subscribe({ next: use, error: () => undefined });
  }

  private isMissingHere(record: R): boolean {
    const missing = this.rules?.missingScreen(record);
    return !!missing && `${this.product.root}/${missing}` === this.way.here;
  }

  /** For a changed cover: the newest request wins. */
  reprice<T>(step: Step<R, T>): void {
    this.lastPrice = () => this.reprice({ ...step, next: undefined });
    this.messages.clear();
    this.priced.set(false);
    this.run(step, undefined, { sendsRecord: true });
  }

  /** Asks for the price once more, after a refusal or when no answer came. */
  askAgain(): void {
    this.lastPrice?.();
  }

  /**
   * A press goes through these in turn, and each of them may end it. Answers that come at once count at once: what
   * follows a click must find the page busy. A request is never cancelled, as it may do its work all the same.
   */
  private run<T>(
    step: Step<R, T>,
    form?: AbstractControl,
    { sendsRecord } = { sendsRecord: !!form },
  ): void {
    const press = this.begun(step, form, sendsRecord);
    this.join(press)
      .pipe(
        mergeMap((entered) => this.check(press, entered)),
        mergeMap((checked) => this.confirm(press, checked)),
        mergeMap((confirmed) => this.send(press, confirmed)),
        mergeMap((answer) => this.accept(press, answer)),
        tap((answer) => this.open(press, answer)),
      )
      .subscribe({ error: (problem) => this.fail(press, problem) });
  }

  private begun<T>(
    step: Step<R, T>,
    form: AbstractControl | undefined,
    sendsRecord: boolean,
  ): Press<R, T> {
    const request = ++this.newest;
    const isOver = () => request !== this.newest || this.screen.destroyed;
    this.busy.set('');
    const before = this.copy();
    const says = structuredClone(before);
    if (form) step.enter?.(says, form.getRawValue());
    const { beforeStep } = this; // a question may come first
    const sofar = { seen: {}, isSent: false, isAnswered: false };
    return { step, form, sendsRecord, isOver, says, before, beforeStep, ...sofar };
  }

  /** The entries, with what somebody else has changed since the form was opened. */
  private join<T>(press: Press<R, T>): Observable<R> {
    const { before, isOver, says, sendsRecord, step } = press;
    const entered = this.lastEntered ? applied({ was: this.lastEntered, is: before }, says) : says;
    if (!sendsRecord || step.isAboutSaved || !this.quote.isShared(before)) return of(entered);

    this.busy.set(step.waiting ?? 'One moment');
    press.isAnswered = true;
    return this.quote.read(before).pipe(
      filter(() => !isOver()),
      mergeMap((theirs) => {
        this.busy.set('');
        if (theirs.ok && !isPaid(theirs.value.is)) return this.merge(press, entered, theirs.value);
        if (theirs.ok) this.openPaid(theirs.value);
        else this.messages.show(...theirs.messages);
        return EMPTY;
      }),
    );
  }

  private openPaid(theirs: Theirs<R>): void {
    this.takeOver(theirs, { keeps: false });
    void this.way.openSummary().then(() => this.messages.show(STAYS_AS_PAID));
  }

  private merge<T>(press: Press<R, T>, entered: R, theirs: Theirs<R>): Observable<R> {
    const { form } = press;
    const here = this.copy();
    const before = this.quote.mergeInto(here, theirs).value;
    const { value, conflicts } = this.quote.mergeInto(entered, theirs);
    if (!isSame(theirs.was, theirs.is)) {
      const news = this.quote.newsIn(here, before);
      this.news = this.news?.then((untold) => untold || news) ?? news;
    }
    // A form writes in its own way, also what nobody has typed: that yields.
    const isTyped = this.edited() || !!form?.dirty || this.quote.isChanged(here);
    const open = this.way.leftOpen(entered, value);
    if (open && !this.seller.mayOpen(open)) {
      this.messages.show(LEFT_TO_SELLER);
      this.tellNews(press.isOver);
      return EMPTY;
    }
    if ((conflicts.length && isTyped) || open === this.way.here) {
      this.openAnew(theirs, open || undefined);
      return EMPTY;
    }
    if (open) this.news = this.news?.then((text) => text && `${text}. ${SAVED_LATER}`);
    if (open) press.step = laterBy(press.step, open);
    this.opened = this.quote.mergeInto(this.opened, theirs).value;
    press.before = before;
    press.theirs = theirs;
    press.isAnswered = false;
    return of(value);
  }

  /**
   * Both have changed the same, so nothing goes out. The record takes what somebody else has changed, and what was
   * typed here is laid over that in the form. `address`: of an earlier one that has to be completed first.
   */
  private openAnew(theirs: Theirs<R>, address = this.way.here): void {
    const { news } = this;
    this.takeOver(theirs, { keeps: true });
    this.note({ contested: draftsAt(this.notes, this.way.here) });
    void this.router
      .navigateByUrl(address)
      .then(async () => this.messages.show(toCheck(await news)));
  }

  /** What follows from the entries, and what is wrong with them. */
  private check<T>({ before, form, step }: Press<R, T>, copy: R): Observable<R> {
    if (form) this.rules?.derive?.(copy, before, this.opened);
    if (form) this.forgetUnasked(copy, before);
    const problems = [...(form ? this.findClashes(copy) : []), ...(step.prepare?.(copy) ?? [])];
    this.messages.show(...problems);
    if (form?.invalid) this.messages.refuse(form); // what was found stands at its field
    return problems.length || form?.invalid ? EMPTY : of(copy);
  }

  /** Only at the change itself: what the KYC register has told since then is of whoever buys now. */
  private forgetUnasked(record: R, before: R): void {
    const [now, known] = [record, before].map((one) => this.peopleIn(one));
    const isEmptied = !now.find(isSelf)?.firstName && !!known.find(isSelf)?.firstName; // for the register to name them
    const isOther = isEmptied || renamedIn(now, known).some(({ is }) => isSelf(is));
    if (isOther) this.product.forgetUnasked?.(record);
  }

  /** Who can't stand where this form names them. */
  private findClashes(record: R): string[] {
    const clashes = clashesIn(this.product, record);
    return clashes.filter(({ address }) => address === this.way.here).map(({ text }) => text);
  }

  private confirm<T>({ isOver, step }: Press<R, T>, copy: R): Observable<R> {
    if (!step.confirm) return of(copy);
    return from(step.confirm(copy)).pipe(
      filter((goesOn) => goesOn && !isOver()),
      map(() => copy),
    );
  }

  private send<T>(press: Press<R, T>, copy: R): Observable<T> {
    const { isOver, sendsRecord, step } = press;
    press.seen = this.follow(press);
    this.copy.set(this.reviewed(copy));
    this.busy.set(step.waiting ?? 'One moment');
    this.isOut = false;
    press.isAnswered = true;
    const sent = step.send(copy);
    press.isSent = !!sent;
    if (sent && sendsRecord) this.goesOut(copy);
    return (sent ?? of(accepted(undefined as T))).pipe(
      filter(() => !isOver()),
      mergeMap((outcome) => {
        this.busy.set('');
        if (outcome.ok) return of(outcome.value);
        this.messages.show(...outcome.messages);
        this.tellNews(isOver);
        step.refused?.(outcome.reason);
        return EMPTY;
      }),
    );
  }

  /** What is kept of the record follows what somebody else has changed. Gives what the user has seen, with that and without. */
  private follow<T>({ beforeStep, form, says, step, theirs }: Press<R, T>): Seen<R> {
    const shown = beforeStep ?? this.stored;
    const before = theirs && shown ? this.quote.mergeInto(shown, theirs).value : shown;
    const isBehind = !!this.lastEntered || (!!theirs && !isSame(theirs.was, theirs.is));
    // A step without entries says nothing new for the forms.
    if (form && isBehind) this.lastEntered = step.enter ? says : (this.lastEntered ?? says);
    if (theirs) {
      if (this.stored) this.store(this.quote.mergeInto(this.stored, theirs).value);
      this.quote.merged(theirs);
    }
    return { before, shown };
  }

  /** Whoever stands there now has another name than when the page was opened, so its forms were filled in for somebody else. */
  private noteFormers(): void {
    const [before, now] = [this.opened, this.copy()].map((one) => this.peopleIn(one));
    const [was, is] = [before, now].map((people) => people.find(isSelf));
    const renamed = renamedIn(now, before);
    const isNamedLater = !!was?.firstName && !is?.firstName;
    if (renamed.length || isNamedLater) {
      this.note({ formers: this.notes.formers ?? before.map(namedOf) });
    }
    if (!this.notes.formers || !is) return;
    const last = renamed.find((one) => one.is === is)?.was ?? is;
    this.proofs.leaveDocuments(this.quoteId, nameOf(last), nameOf(is));
  }

  /** Takes an answer into the record and its notes. */
  private accept<T>({ form, isSent, step }: Press<R, T>, value: T): Observable<T> {
    const sent = this.copy();
    this.change((record) => step.accept?.(record, value));
    const now = this.copy();
    if (form) this.noteFormers();
    this.opened = form ? now : applied({ was: sent, is: now }, this.opened);
    this.priced.set(true);
    const { quoteId } = this;
    if (!this.save()) {
      this.messages.show(STORE_FULL);
      return EMPTY;
    }
    if (quoteId !== this.quoteId) this.takeAlong(quoteId, !!this.product.quoteId(sent));
    this.dropDraft.get(form?.root)?.(form); // perhaps only a part of it was sent
    // Once a sale was complete, forms send only their part, and its summary saves the rest.
    const { isComplete, isUnsaved } = this.notes;
    const hasAsked = isSent && !!step.onlyAsks?.(value);
    if (form || hasAsked) {
      this.note({ isUnsaved: !isSent || hasAsked || (isComplete && isUnsaved) });
    }
    if (this.isOut && !hasAsked) this.quote.taken(this.copy(), !this.notes.isUnsaved);
    return of(value);
  }

  /** The next page, if another one follows. */
  private open<T>({ form, isOver, isSent, seen, step, theirs }: Press<R, T>, value: T): void {
    const { before, shown } = seen;
    const address = this.nextOf(step, value, before);
    if (!address) {
      if (theirs && isSent) this.begin().subscribe({ error: () => undefined }); // no door does so
      // Beside a new price, a form that the page has besides would still show what stood there before.
      return this.tellNews(isOver, !form && this.dropDraft.size > 0);
    }
    const { news } = this; // the step may have taken another one, which tells it
    this.news = undefined;
    if (news) this.busy.set('One moment'); // a second press would send it again
    const isHere = address === this.way.here;
    void this.way.take(address, step, before, news, shown).then(async () => {
      if (!news) return;
      this.busy.set('');
      if (isHere) this.messages.show(await news);
    });
  }

  private goesOut(record: R): void {
    this.isOut = true;
    this.quote.sent(record);
  }

  /** On the page that stays open, unless another step is under way: that tells it. */
  private tellNews(isOver: () => boolean, opensAnew = false): void {
    void this.news?.then(async (text) => {
      if (isOver()) return;
      this.news = undefined;
      if (text && opensAnew) await this.way.openAnew();
      this.messages.show(text);
    });
  }

  private fail<T>({ isAnswered, isOver }: Press<R, T>, problem: unknown): void {
    if (!isAnswered) throw problem;
    if (isOver()) return;
    this.busy.set('');
    this.messages.tellUnusable(problem);
  }

  private nextOf<T>(step: Step<R, T>, value: T, before?: R): string | void {
    this.beforeStep = before;
    try {
      return step.next?.(this.value(), value);
    } finally {
      this.beforeStep = undefined;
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
    const { product } = this;
    const record = untracked(this.copy);
    if (product.nominees) this.note(inStep(this.notes, product.people?.(record) ?? []));
    const key = draftKey(this.way.here, entries);
    const { contested = [], drafts } = this.notes;
    const isContested = contested.includes(key);
    // From now on it is what was typed over their entries.
    if (isContested) this.note({ contested: contested.filter((one) => one !== key) });
    const keep = (changes?: Changes) =>
      this.note({ drafts: { ...this.notes.drafts, [key]: changes } });
    const known: object[] = [entries];
    this.dropDraft.set(form.root, (sent) => {
      if (sent === form) known.splice(0, known.length, form.getRawValue() as object);
      keep();
    });
    const typed = typedInto(form, known, () => untracked(this.copy));
    typed.pipe(takeUntilDestroyed(this.screen)).subscribe((changes) => {
      const isEdited = Object.keys(changes).length > 0;
      this.edited.set(isEdited);
      keep(isEdited ? changes : undefined);
    });
    return withChanges(entries, drafts?.[key], isContested);
  }
}

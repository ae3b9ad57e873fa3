/*
 * Plays random sessions of one or two users on one quote and checks that each user's last text
 * gets saved. All users share one in-memory back end, which may refuse a request or lose a reply,
 * while each has a copy of session storage that is swapped in for a single action. After 20 random
 * actions the back end turns reliable, and users with unsent text submit until they reach the
 * summary. The saved fields must then match what was typed.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { provideRouter, Router } from '@angular/router';
import { of } from 'rxjs';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { Product } from '../product/product';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { CurrentSale } from './current-sale';
import { MessageService } from './message.service';

// Each user edits another field of the same form. They type, continue and reload at random, while some replies get
// lost.
vi.setConfig({ testTimeout: 60_000 }); // 40 runs of each kind take long on a busy machine

interface Quote {
  quoteId: string;
  city: string;
  name: string;
}
type Field = 'city' | 'name';

const QUOTE = {
  root: '/sale',
  recordKey: 'quote',
  steps: { People: ['form'] },
  summaryScreen: 'summary',
  newRecord: () => ({ quoteId: '', city: '', name: '' }),
  quoteId: ({ quoteId }: Quote) => quoteId,
  premium: () => 0,
  customer: ({ name }: Quote) => ({ firstName: name }),
} as unknown as Product<Quote>;

/**
 * With this outcome the user can't know whether the data was saved: `save` returns it both before
 * and after storing the record.
 */
const UNANSWERED: Outcome<never> = { ok: false, messages: [], reason: 'unanswered' };
const REFUSED: Outcome<never> = { ok: false, messages: [] };

/** A back end that saves texts in capitals, and omits empty values. */
class BackEnd {
  saved: Quote = { quoteId: 'A', city: 'PUNE', name: 'ASHA' };
  isCalm = false;

  constructor(readonly random: () => number) {}

  /**
   * Each call draws its own number, so the chances in `save` build on each other: 0.9 × 0.9 ×
   * 0.85, or about 69% of saves, succeed visibly.
   */
  private has(trouble: string): boolean {
    const often = { 'no look': 0.15, refusal: 0.1, 'lost on the way': 0.1, 'no answer': 0.15 };
    return !this.isCalm && this.random() < often[trouble as keyof typeof often];
  }

  read(): Outcome<Partial<Quote>> {
    if (this.has('no look')) return UNANSWERED;
    const told = Object.entries(this.saved).filter(([, text]) => text);
    return acceptedOutcome(Object.fromEntries(told));
  }

  save({ quoteId, city, name }: Quote): Outcome<void> {
    if (this.has('refusal')) return REFUSED;
    if (this.has('lost on the way')) return UNANSWERED;
    // Overwrites both fields, so a record with an outdated value in the other user's field would
    // undo that user's save.
    this.saved = { quoteId, city: city.toUpperCase(), name: name.toUpperCase() };
    return this.has('no answer') ? UNANSWERED : acceptedOutcome(undefined);
  }
}

/** A user with a separate browser. */
class Person {
  /** Session storage after the user has opened the quote from a list. */
  private store: Record<string, string> = {
    quote: JSON.stringify({ quoteId: 'A', city: 'PUNE', name: 'ASHA' }),
    notes: JSON.stringify({ A: { base: {} } }),
  };
  private currentSale!: CurrentSale<Quote>;
  private form!: FormGroup<Record<Field, FormControl<string>>>;
  /** The text that the user has entered last, and whether it has been saved. */
  typed = '';
  isThrough = true;
  readonly news: string[] = [];

  constructor(
    readonly field: Field,
    private readonly backEnd: BackEnd,
  ) {}

  /**
   * Works like switching to this user's browser. The first action must be `open`, because the
   * later lines read `currentSale`.
   */
  async act(work: () => void): Promise<void> {
    sessionStorage.clear();
    Object.assign(sessionStorage, this.store);
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    navigate.mockClear();
    work();
    // Lets pending promise callbacks finish, since messages and navigation may come from them.
    await new Promise((done) => setTimeout(done));
    this.news.push(
      ...TestBed.inject(MessageService).messages(),
      this.currentSale.localState.lastStep?.news ?? '',
    );
    // Comes after the news is collected, because `open` replaces `currentSale`. The storage is
    // copied last, to keep what `open` writes.
    const address = navigate.mock.lastCall?.[0];
    if (address === '/sale/summary') this.isThrough = true;
    if (address) this.open();
    this.store = { ...sessionStorage } as Record<string, string>;
  }

  /**
   * Also serves as a reload: the sale and the form are new, so unsent text can only come back from
   * session storage.
   */
  open(): void {
    const applySavedQuote = (record: Quote, quote: Quote) => void Object.assign(record, quote);
    const summarySections = ({ city, name }: Quote) =>
      Promise.resolve([{ heading: 'Sale', facts: [['All', (city + name).toUpperCase()]] }]);
    const saved = { retrieve: () => of(this.backEnd.read()), applySavedQuote };
    const rules = {
      provide: SALE_RULES,
      useValue: { savedQuotes: saved, summarySections, findFirstIncompleteScreen: () => '' },
    };
    const page = createEnvironmentInjector([rules], TestBed.inject(EnvironmentInjector));
    this.currentSale = page.runInContext(() => new CurrentSale(QUOTE));
    this.currentSale.refreshMergeBaseAndCheckPaid().subscribe();
    const text = () => new FormControl('', { nonNullable: true });
    this.form = new FormGroup({ city: text(), name: text() });
    const { city, name } = this.currentSale.value();
    this.form.setValue(this.currentSale.restoreAndTrackDraft({ city, name }, this.form));
  }

  type(text: string): void {
    this.form.patchValue({ [this.field]: text });
    // `patchValue` doesn't mark the form as dirty, but a step checks this to tell typed entries
    // from reformatted ones.
    this.form.markAsDirty();
    this.typed = text;
    this.isThrough = false;
  }

  goOn(): void {
    const applyEntries = (record: Quote, entries: unknown) => void Object.assign(record, entries);
    const send = (record: Quote) => of(this.backEnd.save(record));
    this.currentSale.submit({ applyEntries, send, next: () => '/sale/summary' }, this.form);
  }
}

/** Returns random numbers, which are always the same for a seed. */
function dice(seed: number): () => number {
  let state = seed;
  // The products stay below 2^53, so they are exact. Seed 7919 gives 382258049 first, which
  // returns about 0.178. A nonzero start never reaches 0 or 1, so the indexes below stay in range.
  return () => (state = (state * 48_271) % 2_147_483_647) / 2_147_483_647;
}

it.each([
  ['one user, who gets no messages about other users', ['city']],
  ['two users', ['city', 'name']],
] as [string, Field[]][])('saves all entries: %s', async (_, fields) => {
  window.scrollTo = () => undefined;
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  for (let seed = 1; seed <= 40; seed++) {
    const random = dice(seed * 7919);
    const backEnd = new BackEnd(random);
    const people = fields.map((field) => new Person(field, backEnd));
    for (const one of people) await one.act(() => one.open());
    for (let step = 0; step < 20; step++) {
      const one = people[Math.floor(random() * people.length)];
      const acts = [() => one.type(`${one.field} ${step}`), () => one.goOn(), () => one.open()];
      await one.act(acts[Math.floor(random() * acts.length)]);
    }
    backEnd.isCalm = true;
    // One submit may not be enough, as a conflict can reopen the form instead of opening the
    // summary.
    for (const one of people) while (!one.isThrough) await one.act(() => one.goOn());
    for (const { field, typed } of people) {
      if (typed) expect([seed, backEnd.saved[field]]).toEqual([seed, typed.toUpperCase()]);
    }
    // A lone user's own saves, returned in capitals or after a lost reply, must not count as
    // someone else's changes.
    if (people.length === 1) expect([seed, people[0].news.join('')]).toEqual([seed, '']);
  }
});

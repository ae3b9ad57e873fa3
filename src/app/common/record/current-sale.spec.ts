/*
 * Drives `CurrentSale` with a tiny product, Angular forms and the router, and checks what it
 * sends, stores, reports and opens next. Many tests hand a `Step` to `submit` or `reprice`, keep
 * its reply open in a `Subject` and answer it by index, so they decide the order in which replies
 * arrive. The state that has to outlive a screen or a page load passes through the `quote` and
 * `notes` keys of session storage, so a second `CurrentSale` shows what the first one left behind.
 * The last large group plays the back end with shared variables that `openForm` reads at the time
 * of each call, so the point at which a test changes them decides whose change it is.
 */
import {
  ChangeDetectionStrategy,
  Component,
  createEnvironmentInjector,
  EnvironmentInjector,
  inject,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { ActivatedRoute, provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Observable, of, Subject, throwError } from 'rxjs';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { setEnabled } from '../fields/set-enabled';
import { LocalQuoteState } from '../session/page-models';
import { SellerService } from '../session/seller.service';
import { Section } from '../session/page-models';
import { MessageService } from './message.service';
import { CurrentSale } from './current-sale';
import { Product } from '../product/product';
import { ProofsService } from '../saved-quote/proofs.service';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { fillGapsIfSameQuote } from '../saved-quote/saved-quote';
import { SharedQuote } from '../saved-quote/shared-quote';
import { Step } from './step';

/**
 * Makes both directions between record and form mandatory: `entries` reads the form value out of a
 * record, and `applyEntries` writes it back. A plain `Step` can do without them, as `price` below
 * does.
 */
interface FormStep<R, T, E> extends Step<R, T> {
  entries(record: R): E;
  applyEntries(record: R, entries: E): void;
}

interface Quote {
  quoteId: string;
  cover: string;
  price: number;
  name: string;
  city: string;
}
/**
 * `recordKey` is the session storage key that `stored` reads, and the one entry in `steps` names
 * the route `quote` set up by `load`. Tests that need more, such as a summary or people, spread
 * this object and override members, so a change here reaches nearly the whole spec.
 */
const QUOTE: Product<Quote> = {
  name: 'Quote',
  kind: '',
  root: '',
  recordKey: 'quote',
  steps: { People: ['quote'] },
  priceScreen: '',
  summaryScreen: '',
  searchScreens: [],
  consent: { key: '', base: 'AB_PATH' },
  // Builds a new object at each call, so a sale that edits its record cannot change the starting
  // values of the next one.
  newRecord: () => ({ quoteId: '', cover: 'no', price: 0, name: '', city: '' }),
  quoteId: (r) => r.quoteId,
  premium: (r) => r.price,
  termText: () => '',
  coverText: (r) => r.cover,
  // The cover `no` stands for no extra cover and gives an empty list. Going from `Hospital cash`
  // to `Wellness` therefore compares two lists of one, which yields one dropped and one added
  // cover.
  extraCovers: ({ cover }) => (cover === 'no' ? [] : [cover]),
  customer: (r) => ({
    firstName: r.name,
    lastName: '',
    birthDate: '',
    mobile: '',
    email: '',
    pan: '',
  }),
};

@Component({ selector: 'ui-quote', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class QuoteComponent {
  /**
   * Created in a field initializer because `inject` works only in an injection context. With
   * `?status=new` the second argument is true, which starts an empty record instead of the stored
   * one, as the last test of the spec shows.
   */
  readonly currentSale = new CurrentSale(
    QUOTE,
    inject(ActivatedRoute).snapshot.queryParamMap.get('status') === 'new',
  );
  /**
   * The required `name` makes the untouched form invalid. Tests rely on this to see a step held
   * back, and have to fill in a name before they expect a request.
   */
  readonly form = new FormGroup({
    name: new FormControl('', { nonNullable: true, validators: [Validators.required] }),
    city: new FormControl('', { nonNullable: true }),
  });
  /**
   * Requests in the order in which they were sent. Their position is the number that `answer`
   * takes, and the length shows whether a press of the button led to a request at all.
   */
  readonly sent: { record: Quote; reply: Subject<Outcome<number>> }[] = [];
  readonly shared: string[] = [];
  readonly price: Step<Quote, number> = {
    busyText: 'Getting the prices',
    // Each request gets a `Subject` of its own that stays silent, so the step remains busy until
    // the test calls `answer`. This is what lets a test act, navigate or send again in between.
    send: (record) => {
      const reply = new Subject<Outcome<number>>();
      this.sent.push({ record, reply });
      return reply;
    },
    applyReply: (record, price) => {
      record.price = price;
    },
  };
  /**
   * Takes over the busy text, the request and the reply handling of `price`, so its requests land
   * in the same `sent` list. It adds the entries and the address of the next page.
   */
  readonly save: FormStep<Quote, number, { name: string; city: string }> = {
    ...this.price,
    entries: ({ name, city }) => ({ name, city }),
    applyEntries: (record, entries) => Object.assign(record, entries),
    next: () => '/next',
  };
  /**
   * Emits one outcome and then completes, as an HTTP request does. A `Subject` calls its observers
   * synchronously, so whatever the sale does without a promise can be checked right after this
   * call; navigation still needs `whenStable`.
   */
  answer(n: number, outcome: Outcome<number>) {
    this.sent[n].reply.next(outcome);
    this.sent[n].reply.complete();
  }
}
@Component({ selector: 'ui-next', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class NextComponent {}

/**
 * A function that only throws has the return type `never`, so it fits in place of differently
 * typed members of a step.
 */
const fail = () => {
  throw new Error('odd');
};
const stored = () => JSON.parse(sessionStorage.getItem('quote') ?? 'null') as Quote | null;
/**
 * The notes of different quotes share one storage entry, keyed by quote ID. A quote without notes
 * gives `undefined` here although the type does not say so, hence the `?.` in `drafts`.
 */
const localState = (quoteId = '') =>
  (JSON.parse(sessionStorage.getItem('notes') ?? '{}') as Record<string, LocalQuoteState>)[quoteId];
const drafts = () => Object.keys(localState()?.drafts ?? {});

describe('the current sale', () => {
  let h: RouterTestingHarness;
  const open = (url = '/quote') => h.navigateByUrl(url, QuoteComponent);
  const text = () => TestBed.inject(MessageService).messages().join();

  // Also imitates a page load: the test module and its services are built anew while session
  // storage stays as it is. `/later` shows the same component as `/quote`, so a test can open one
  // form at two addresses.
  const load = async () => {
    TestBed.resetTestingModule();
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'quote', component: QuoteComponent },
          { path: 'later', component: QuoteComponent },
          { path: 'next', component: NextComponent },
        ]),
      ],
    });
    h = await RouterTestingHarness.create();
  };

  beforeEach(async () => {
    // Has to come before `load`: a spy left over on session storage or on the page's navigation
    // type would otherwise still act while the new services start.
    vi.restoreAllMocks();
    window.scrollTo = () => undefined;
    await load();
  });

  it('runs one step at a time, then stores the record and opens the next page', async () => {
    const s = await open();
    s.currentSale.submit(s.price);
    // This press comes while the first request is open and is dropped, not queued: the request of
    // the later third press has index 1.
    s.currentSale.submit(s.price);
    expect(s.sent.length).toBe(1);
    expect(s.currentSale.busyText()).toBe('Getting the prices');
    s.answer(0, { ok: false, messages: ['No'], reason: 'declined' });
    expect(text()).toBe('No');
    expect(stored()).toBeNull();
    s.currentSale.submit({ ...s.price, next: () => '/next' });
    s.answer(1, { ok: true, value: 5 });
    // The record is stored and the page opened in the course of the reply, but the router
    // navigates asynchronously, so the address can be checked only after this wait.
    await h.fixture.whenStable();
    expect(stored()?.price).toBe(5);
    expect(TestBed.inject(Router).url).toBe('/next');
  });

  it('applies the entries of a step without a form', async () => {
    const { price, currentSale, sent } = await open();
    currentSale.submit({ ...price, applyEntries: (copy) => void (copy.city = 'Pune') });
    expect(sent[0].record.city).toBe('Pune');
  });

  it('waits for asynchronous validators, and repeats those that got no reply', async () => {
    const s = await open();
    const answers: Subject<object | null>[] = [];
    s.form.setValue({ name: 'Asha', city: 'Pune' });
    // Every run of the validator adds a subject, so the length of `answers` counts the runs and
    // the last element belongs to the current one.
    s.form.controls.city.addAsyncValidators(() => {
      answers.push(new Subject());
      return answers.at(-1)!;
    });
    const answer = (error: object | null) => {
      answers.at(-1)!.next(error);
      answers.at(-1)!.complete();
    };
    // Adding a validator does not run it. This check starts the first run and leaves the form
    // pending, which is the state in which both presses below find it.
    s.form.controls.city.updateValueAndValidity();
    s.currentSale.submit(s.save, s.form);
    s.currentSale.submit(s.save, s.form);
    expect([s.sent.length, s.currentSale.busyText()]).toEqual([0, 'One moment']);
    // An error under the key `unanswered` means that the check got no reply, not that the city is
    // wrong. The step ends and the form is marked as touched. The next press runs the validator
    // again although the field has not changed, which makes two runs for one request.
    answer({ unanswered: 'We did not get a reply' });
    expect([s.sent.length, s.currentSale.busyText(), s.form.touched]).toEqual([0, '', true]);
    s.currentSale.submit(s.save, s.form);
    answer(null);
    expect([s.sent.length, answers.length]).toEqual([1, 2]);
  });

  it('sends the form as soon as a field that was just enabled is valid', async () => {
    const s = await open();
    // One subject serves both runs of the validator, the one started by `setEnabled` and the one
    // started by the later check. A single answer therefore reaches whichever run the control is
    // listening to.
    const answer = new Subject<null>();
    const { city } = s.form.controls;
    s.form.setValue({ name: 'Asha', city: 'Pune' });
    city.disable();
    city.addAsyncValidators(() => answer);
    setEnabled(city, true);
    s.currentSale.submit(s.save, s.form);
    // The control starts its check anew without announcing a status change, while the step is
    // already waiting for it. The step still has to notice the answer and go on, so it cannot
    // depend on an event at this point.
    city.updateValueAndValidity({ emitEvent: false }); // as Angular does when it renders the field
    expect(s.currentSale.busyText()).toBe('One moment');
    answer.next(null);
    answer.complete();
    expect([s.sent.length, s.currentSale.busyText()]).toEqual([1, 'Getting the prices']);
  });

  it('notes a new price and new covers, compared with what the user saw before the step', async () => {
    let s = await open();
    s.currentSale.editRecord((r) =>
      Object.assign(r, { quoteId: 'A', price: 1000, cover: 'Hospital cash' }),
    );
    s.currentSale.storeRecord();
    s.form.setValue({ name: 'Asha', city: 'Pune' });
    const check = { send: () => of({ ok: true, value: 0 } as const), next: () => '/later' };
    // The entries set the price to 900 and the reply sets it to 1200, yet the expected comparison
    // is 1000 to 1200: 1000 is what the user last saw. The refused first attempt must not shift
    // that starting point to 900. The covers work alike, with `Hospital cash` dropped and
    // `Wellness` added.
    const step: Step<Quote, number> = {
      ...s.price,
      applyEntries: (record) => Object.assign(record, { price: 900, cover: 'Wellness' }),
      applyReply: (record, price) => Object.assign(record, { price, quoteId: 'B' }),
      // Starts a second step instead of giving an address. The page changes only after `check`, so
      // the noted change has to survive from the first step to the second, and it ends up under
      // the new ID `B`.
      next: () => s.currentSale.submit(check),
    };
    s.currentSale.submit(step, s.form);
    s.answer(0, { ok: false, messages: [] });
    s.currentSale.submit(step, s.form);
    s.answer(1, { ok: true, value: 1200 });
    await h.fixture.whenStable();
    const price = { before: 1000, now: 1200 };
    const covers = { added: ['Wellness'], dropped: ['Hospital cash'] };
    const change = { address: '/quote', price, ...covers };
    expect(localState('B').lastStep).toEqual(change);

    s = await open('/later');
    // Replaces the reply handler that would set the price, so nothing but the ID changes. The
    // notes have to move from `B` to `C`, and a step that stays on its page must leave the noted
    // change alone.
    s.currentSale.submit({ ...s.price, applyReply: (record) => void (record.quoteId = 'C') });
    s.answer(0, { ok: true, value: 1 });
    expect(localState('C').lastStep).toEqual(change);
  });

  it('passes on the reason for a refusal, and can start another step from `next`', async () => {
    const s = await open();
    const seen: unknown[] = [];
    s.currentSale.submit({ ...s.price, onRefusal: (reason) => seen.push(reason) });
    s.answer(0, { ok: false, messages: [], reason: 'declined' });
    expect(seen).toEqual(['declined']);
    // `next` starts a request while the outer step is still finishing. That end must not clear the
    // busy state of the inner step, whose request, the third, is still open.
    s.currentSale.submit({ ...s.price, next: () => s.currentSale.submit(s.price) });
    s.answer(1, { ok: true, value: 1 });
    expect(s.sent.length).toBe(3);
    expect(s.currentSale.busyText()).not.toBe('');
  });

  // Each row breaks one phase of an otherwise working step. The expected text depends on whether
  // the back end may already have acted: before a request the user can simply try again,
  // afterwards the page should be reloaded. The last row fails in `next` too, but nothing was
  // sent, so trying again is right.
  it.each<[string, Partial<Step<Quote, number>>, string]>([
    ['the entries are copied', { applyEntries: fail }, 'in the app. Try again'],
    ['the entries are checked', { prepareAndValidate: fail }, 'in the app. Try again'],
    ['the request is built', { send: () => fail() }, 'in the app. Try again'],
    ['the reply is read', { send: () => throwError(() => new Error('odd')) }, 'could not read'],
    ['the reply is applied', { applyReply: fail }, 'after your request was sent. Reload'],
    ['the next page is opened', { next: fail }, 'after your request was sent. Reload'],
    [
      'the next page is opened after a step without a request',
      { send: () => undefined, next: fail },
      'in the app. Try again',
    ],
  ])('says what to do when an error occurs while %s', async (_, step, expected) => {
    vi.spyOn(console, 'warn').mockReturnValue();
    vi.spyOn(console, 'error').mockReturnValue();
    const s = await open();
    s.currentSale.submit({ send: () => of({ ok: true, value: 1 }), ...step });
    expect([text(), s.currentSale.busyText()]).toEqual([expect.stringContaining(expected), '']);
    // The failed step must also release the lock. Only `s.price` writes to `s.sent`, so one entry
    // proves that this later step got through.
    s.currentSale.submit(s.price);
    expect(s.sent.length).toBe(1);
  });

  it('asks the user to confirm, and changes nothing after a "No"', async () => {
    const s = await open();
    s.form.setValue({ name: 'Asha', city: 'Pune' });
    // Refuses first and agrees second on the same screen, so the "No" must leave the sale able to
    // start again. After it the record still has its initial name, which means that entries reach
    // the record only once the user has agreed.
    for (const goesOn of [false, true]) {
      s.currentSale.submit({ ...s.save, confirm: () => Promise.resolve(goesOn) }, s.form);
      // The promise of `confirm` is already resolved, so one turn of the microtask queue is enough
      // for the sale to continue.
      await Promise.resolve();
      expect([s.sent.length, s.currentSale.value().name]).toEqual(goesOn ? [1, 'Asha'] : [0, '']);
    }
  });

  it('uses only the reply to the latest price request', async () => {
    const s = await open();
    s.currentSale.editRecord((r) => {
      r.cover = 'a';
    });
    // This request is overtaken by the next one, so its `next` must not run either; `shared` is
    // still empty at the end.
    s.currentSale.reprice({
      ...s.price,
      next: () => {
        s.shared.push('a');
      },
    });
    s.currentSale.editRecord((r) => {
      r.cover = 'b';
    });
    s.currentSale.reprice(s.price);
    expect(s.sent.map(({ record }) => record.cover)).toEqual(['a', 'b']);
    // The older reply arrives first. Its price 1 must not be taken, the price does not count as
    // current, and nothing is stored. Only the second reply, with price 2 for cover `b`, has these
    // effects.
    s.answer(0, { ok: true, value: 1 });
    expect([s.currentSale.isPriceCurrent(), s.currentSale.value().price, stored()]).toEqual([
      false,
      0,
      null,
    ]);
    s.currentSale.submit(s.save, s.form);
    expect(s.sent.length).toBe(2);
    s.answer(1, { ok: true, value: 2 });
    expect([s.currentSale.isPriceCurrent(), s.currentSale.value().price, stored()?.cover]).toEqual([
      true,
      2,
      'b',
    ]);
    expect(s.shared).toEqual([]);
  });

  it('ignores an earlier price request also after a refusal, which blocks the next step', async () => {
    const s = await open();
    s.currentSale.reprice(s.price);
    s.currentSale.reprice({
      ...s.price,
      next: () => {
        s.shared.push('x');
      },
    });
    // The latest request is refused before the older one succeeds. The refusal does not bring the
    // older request back into play: its price 1 belongs to an outdated choice, so the price stays
    // 0 and not current.
    s.answer(1, { ok: false, messages: ['too old'] });
    s.answer(0, { ok: true, value: 1 });
    expect([
      s.currentSale.isPriceCurrent(),
      s.currentSale.busyText(),
      s.currentSale.value().price,
    ]).toEqual([false, '', 0]);
    expect(s.shared).toEqual([]);
    // Has no form and nothing else to hold it back: the price that is not current is what blocks
    // it.
    s.currentSale.submit(s.price);
    expect(s.sent.length).toBe(2);
    // Messages from `prepareAndValidate` are shown and stop the step before the request. That is
    // why the request of the following `reprice` has index 2.
    s.currentSale.reprice({ ...s.price, prepareAndValidate: () => ['choose a city'] });
    expect(text()).toBe('choose a city');
    s.currentSale.reprice(s.price);
    // Fails its own check and sends nothing, but still makes the request just before it outdated.
    // The late price 9 is ignored, and the busy state ends without waiting for it.
    s.currentSale.reprice({ ...s.price, prepareAndValidate: () => ['no'] });
    s.answer(2, { ok: true, value: 9 });
    expect([s.currentSale.isPriceCurrent(), s.currentSale.busyText()]).toEqual([false, '']);
  });

  it('ignores a reply that comes after its screen has closed, without cancelling the request', async () => {
    const s = await open();
    s.currentSale.submit({ ...s.price, next: () => '/quote' });
    await h.navigateByUrl('/next');
    // Shows that the sale stays subscribed after the screen has gone. Unsubscribing would abort an
    // HTTP request, and the back end might then not finish the work.
    expect(s.sent[0].reply.observed).toBe(true);
    s.answer(0, { ok: true, value: 1 });
    await h.fixture.whenStable();
    expect(stored()).toBeNull();
    expect(TestBed.inject(Router).url).toBe('/next');
  });

  it('says that session storage is full, and keeps the stored record', async () => {
    const s = await open();
    s.form.setValue(
      s.currentSale.restoreAndTrackDraft(s.save.entries(s.currentSale.value()), s.form),
    );
    s.form.patchValue({ name: 'Asha' });
    s.currentSale.storeRecord();
    s.currentSale.submit(s.save, s.form);
    // Installed after the record with price 0 was stored, so there is an older version to keep.
    // When the reply with price 7 cannot be written, the stored price, the draft and the page all
    // stay as they are, and `storeRecord` reports the failure with `false`.
    vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
      throw new DOMException('full', 'QuotaExceededError');
    });
    s.answer(0, { ok: true, value: 7 });
    expect(text()).toContain('no space');
    expect(stored()?.price).toBe(0);
    expect(drafts().length).toBe(1);
    expect(s.currentSale.storeRecord()).toBe(false);
    await h.fixture.whenStable();
    expect(TestBed.inject(Router).url).toBe('/quote');
  });

  it('keeps a draft until its entries are accepted', async () => {
    let s = await open();
    s.form.setValue(
      s.currentSale.restoreAndTrackDraft(s.save.entries(s.currentSale.value()), s.form),
    );
    s.currentSale.submit(s.save, s.form);
    expect([s.sent.length, s.form.touched]).toEqual([0, true]);
    s.form.patchValue({ name: 'Asha' });
    await h.navigateByUrl('/next'); // and back, or a reload: a new screen in either case
    sessionStorage.setItem('quote', JSON.stringify({ ...QUOTE.newRecord(), city: 'Pune' })); // another screen has set the city
    // The query parameter differs from the first visit, so this also checks that a draft belongs
    // to the path alone. The name comes from the draft, but the city comes from the record,
    // because the user had not changed it in the form.
    s = await open('/quote?x=1');
    const entries = s.currentSale.restoreAndTrackDraft(
      s.save.entries(s.currentSale.value()),
      s.form,
    );
    expect(entries).toEqual({ name: 'Asha', city: 'Pune' });
    s.form.setValue(entries);
    s.currentSale.submit(s.save, s.form);
    s.answer(0, { ok: false, messages: [] });
    // A refusal keeps the draft, since the record has not taken over the entries. It goes only
    // with the accepted reply below, when the stored record holds the name itself.
    expect(drafts().length).toBe(1);
    s.currentSale.submit(s.save, s.form);
    expect(s.sent[1].record.name).toBe('Asha');
    s.answer(1, { ok: true, value: 1 });
    expect(drafts()).toEqual([]);
    expect(stored()?.name).toBe('Asha');
  });

  it('drops only the drafts that no form of the page can open after an update of the app', async () => {
    // A draft keeps a pair for each changed field: first the entry, then the value that it
    // replaced. The second one decides later whether the entry may be restored.
    const draft = { name: ['Asha', ''] };
    const atOtherPage = '/later name';
    // A key is made of the path, a space and the names of the form's fields. `name,town` fits no
    // form of this page any more and is dropped, while the draft of `/later` stays, because this
    // page cannot tell which forms that one has.
    const all = { '/quote name,town': draft, '/quote name,city': draft, [atOtherPage]: draft };
    sessionStorage.setItem('notes', JSON.stringify({ '': { drafts: all } }));
    const s = await open();
    expect(
      s.currentSale.restoreAndTrackDraft(s.save.entries(s.currentSale.value()), s.form).name,
    ).toBe('Asha');
    await h.fixture.whenStable();
    expect(drafts()).toEqual(['/quote name,city', atOtherPage]);
  });

  describe('keeps the draft of a later screen', () => {
    const store = (quoteId: string) =>
      sessionStorage.setItem('quote', JSON.stringify({ ...QUOTE.newRecord(), quoteId }));
    // The browser reports the kind of page load as the `type` of its navigation entry. The spy is
    // set before `load`, so services that ask while they start already get this type.
    const loadAgain = async (type: NavigationTimingType) => {
      const loads = [{ type } as unknown as PerformanceEntry];
      vi.spyOn(performance, 'getEntriesByType').mockReturnValue(loads);
      await load();
    };
    const reload = () => loadAgain('reload');
    const comeBack = () => loadAgain('back_forward');
    /** Clears the quote ID before a request that is refused, and then gets a new ID. */
    const getNewNumber = async () => {
      const s = await open();
      const step: Step<Quote, number> = {
        ...s.price,
        // Clears the ID before both attempts, and the empty list means that there is no objection.
        // After the refusal the drafts noted under `A` must still be found, so that they can move
        // on to `B`.
        prepareAndValidate: (record) => {
          record.quoteId = '';
          return [];
        },
        applyReply: (record) => {
          record.quoteId = 'B';
        },
      };
      s.currentSale.submit(step);
      s.answer(0, { ok: false, messages: [] });
      s.currentSale.submit(step);
      s.answer(1, { ok: true, value: 1 });
    };

    // The navigation type stays `reload` for as long as the page lives, also after the user has
    // moved on inside the app. Opening a new quote then must not bring back the draft, so the type
    // alone is not enough: here the reload belonged to an earlier screen.
    const begin = async () => {
      await reload(); // of the previous screen
      await h.navigateByUrl('/next');
    };

    // The columns are the test name, the stored quote ID, the event, the address opened afterwards
    // and the expected name. `Asha` means that the draft was restored. The last two rows are the
    // counterparts: the same address must start without the draft when it serves a different
    // quote.
    it.each<[string, string, () => unknown, string, string]>([
      ['when the quote gets a new ID', 'A', getNewNumber, '/later', 'Asha'],
      ['after a reload of a new quote', '', reload, '/later?status=new', 'Asha'],
      ['after the phone has unloaded the page', '', comeBack, '/later?status=new', 'Asha'],
      ['but not for a new quote', '', begin, '/later?status=new', ''],
      ['but not for another quote', 'A', () => store('B'), '/later', ''],
    ])('%s', async (_, quoteId, happens, address, name) => {
      store(quoteId);
      let s = await open('/later');
      s.form.setValue(
        s.currentSale.restoreAndTrackDraft(s.save.entries(s.currentSale.value()), s.form),
      );
      s.form.patchValue({ name: 'Asha' });
      await h.navigateByUrl('/next');
      await happens();
      s = await open(address);
      expect(
        s.currentSale.restoreAndTrackDraft(s.save.entries(s.currentSale.value()), s.form).name,
      ).toBe(name);
    });
  });

  const nothing: Partial<Step<Quote, void>> = { send: () => undefined };
  const asks: Partial<Step<Quote, void>> = { isLookupOnly: () => true };
  // `{}` is an ordinary form that is sent, while `nothing` and `asks` leave the back end without
  // the entries. Before the sale was complete, a later sent form clears the note. Once it was
  // complete, postponed entries stay unsaved even after such a form, but a single form that is
  // sent leaves no note.
  it.each<[string, boolean, Partial<Step<Quote, void>>[], boolean]>([
    ['yes after a step without a request', false, [nothing], true],
    ['yes after a step that only asks for a price', false, [asks], true],
    ['no after a later form is sent', false, [asks, {}], false],
    ['yes until the summary has saved them, once the sale was complete', true, [nothing, {}], true],
    ['no after a form that is sent', true, [{}], false],
  ])(
    'notes whether the record has unsaved entries: %s',
    async (_, isComplete, steps, isUnsaved) => {
      const s = await open();
      s.currentSale.updateLocalState({ isComplete });
      for (const step of steps) {
        // The row's members come last, so `nothing` replaces the default request by none.
        s.currentSale.submit({ send: () => of(acceptedOutcome(undefined)), ...step });
      }
      expect(s.currentSale.localState.isUnsaved ?? false).toBe(isUnsaved);
    },
  );

  it.each([
    ['/later', true],
    ['/next', false],
  ])(
    'on the way to %s, keeps the draft of a screen that the sale leaves out: %s',
    async (way, isKept) => {
      await open();
      const product = { ...QUOTE, summaryScreen: 'next', skippedScreens: () => ['ill'] };
      const currentSale = TestBed.runInInjectionContext(() => new CurrentSale(product));
      // Plants a draft for the screen `ill`, which the product lists as skipped. It may go only
      // when the sale reaches the summary, here `/next`; on the way to `/later` it stays, so it
      // would still be there if the sale came to include that screen again.
      currentSale.updateLocalState({ drafts: { '/ill name': { name: ['Asthma', ''] } } });
      currentSale.submit({ send: () => undefined, next: () => way });
      expect(drafts().length).toBe(isKept ? 1 : 0);
    },
  );

  it('restores added rows from the draft', async () => {
    await open();
    const rows = TestBed.runInInjectionContext(() => new CurrentSale(QUOTE));
    const step: FormStep<Quote, void, { rows: string[] }> = {
      entries: () => ({ rows: [] }),
      applyEntries: () => undefined,
      send: () => new Subject(),
    };
    // The draft has to be read first because it decides how many rows the form needs. One control
    // is added for each row before `setValue`, which throws if the form array lacks a control for
    // a value.
    const build = () => {
      const form = new FormGroup({ rows: new FormArray<FormControl<string>>([]) });
      const entries = rows.restoreAndTrackDraft(step.entries(rows.value()), form);
      entries.rows.forEach(() =>
        form.controls.rows.push(new FormControl('', { nonNullable: true })),
      );
      form.setValue(entries);
      return form;
    };
    const first = build();
    // Added after `build` began to track the form, so the row goes into the draft. The entries of
    // the step always have no rows, which leaves the draft as the only source of `asthma` in the
    // second build.
    first.controls.rows.push(new FormControl('asthma', { nonNullable: true }));
    expect(build().getRawValue()).toEqual({ rows: ['asthma'] });
  });

  describe('restores a draft only over the value that it replaced', () => {
    type People = Record<string, { name: string; city: string }>;
    const rohan = { name: '', city: 'Pune' };
    const kabir = { name: '', city: 'Agra' };

    // The last two columns are the entries at the time of restoring and the result. The draft
    // changed the name of `rohan` to `Rohan` and his city from `Pune` to `Goa`. `PUNE` and a lone
    // dot count as unchanged, so both fields are restored. With `Surat` each field is decided
    // separately: the name is restored, the newer city stays. A person who is no longer in the
    // entries is not added again.
    it.each<[string, People, People]>([
      ['which is unchanged', { rohan, kabir }, { rohan: { name: 'Rohan', city: 'Goa' }, kabir }],
      [
        'which the back end spells differently',
        { rohan: { name: '.', city: 'PUNE' } },
        { rohan: { name: 'Rohan', city: 'Goa' } },
      ],
      [
        'but not over a newer value',
        { rohan: { name: '', city: 'Surat' } },
        { rohan: { name: 'Rohan', city: 'Surat' } },
      ],
      ['but not for a person who has left', { kabir }, { kabir }],
    ])('%s', async (_, now, expected) => {
      await open();
      const currentSale = TestBed.runInInjectionContext(() => new CurrentSale(QUOTE));
      const personForm = () =>
        new FormGroup({ name: new FormControl(''), city: new FormControl('') });
      const people = new FormGroup({ rohan: personForm(), kabir: personForm() });
      const form = new FormGroup({ people });
      form.patchValue(currentSale.restoreAndTrackDraft({ people: { rohan, kabir } }, form));
      people.patchValue({ rohan: { name: 'Rohan', city: 'Goa' } });
      expect(currentSale.restoreAndTrackDraft({ people: now }, form)).toEqual({ people: expected });
    });

    it('or over an earlier draft that the record has taken over', async () => {
      const s = await open();
      const entries = () => s.save.entries(s.currentSale.value());
      s.form.setValue(s.currentSale.restoreAndTrackDraft(entries(), s.form));
      s.form.patchValue({ name: 'Asja' });
      // The record now holds `Asja`, which is not the value that the draft first replaced. It must
      // be recognised as an earlier state of the same draft, or the corrected `Asha` would lose to
      // the typing mistake.
      s.currentSale.editRecord((r) => void (r.name = 'Asja')); // for a KYC check
      s.form.patchValue({ name: 'Asha' });
      expect(s.currentSale.restoreAndTrackDraft(entries(), s.form).name).toBe('Asha');
    });
  });

  it('updates dependent fields after an entry, but not after a reply', () => {
    // Receives the record after and before the change. The city goes to `Agra` and the cover
    // follows. The entry `Pune` then gives `in Pune`, but the reply `Delhi` changes the city
    // alone: values from the back end are taken as they come, so the cover still says `in Pune`.
    const derive = (record: Quote, before: Quote) => {
      if (record.city !== before.city) record.cover = `in ${record.city}`;
    };
    const rules = {
      provide: SALE_RULES,
      useValue: { findFirstIncompleteScreen: () => '', updateDependentFields: derive },
    };
    const injector = createEnvironmentInjector([rules], TestBed.inject(EnvironmentInjector));
    const currentSale = injector.runInContext(() => new CurrentSale(QUOTE));
    const moveTo = (city: string) => (copy: Quote) => void (copy.city = city);
    currentSale.applyEntries(moveTo('Agra'));
    expect(currentSale.value().cover).toBe('in Agra');
    const save = { send: () => of(acceptedOutcome('Delhi')), applyReply: moveTo('Delhi') };
    currentSale.submit({ ...save, applyEntries: moveTo('Pune') }, new FormGroup({}));
    expect(currentSale.value()).toMatchObject({ city: 'Delhi', cover: 'in Pune' });
  });

  describe('when a name has replaced another one', () => {
    const PEOPLE: Product<Quote> = {
      ...QUOTE,
      steps: { Family: ['family'], People: ['quote'], Proposer: ['proposer'], Check: ['summary'] },
      priceScreen: 'quote',
      summaryScreen: 'summary',
      insuredScreen: 'quote',
      // In this group `cover` holds the name of the father and `name` that of the proposer, who is
      // not insured. Changing one of the two fields therefore renames one person.
      people: (r) => [
        { relationshipWithProposer: 'Father', firstName: r.cover },
        { relationshipWithProposer: 'Self', firstName: r.name, isNotInsured: true },
      ],
      // Emptying the city leaves a visible trace: a test can tell from the sent city whether the
      // sale took the proposer for another person.
      clearHiddenDetails: (r) => void (r.city = ''),
    };
    let sent: Quote[];

    // Starts each scenario from the same stored quote, with Asha buying and Mohan as father. It
    // also empties `sent`, so a second call within one test counts from zero. The address is faked
    // because the sale is used here without a screen of its own.
    const openPeopleQuote = (here = '/quote', own: Partial<Product<Quote>> = {}) => {
      sent = [];
      vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue(here);
      const quote = { ...QUOTE.newRecord(), name: 'Asha', city: 'Pune', cover: 'Mohan' };
      sessionStorage.setItem('quote', JSON.stringify(quote));
      const currentSale = TestBed.runInInjectionContext(
        () => new CurrentSale({ ...PEOPLE, ...own }),
      );
      currentSale.updateLocalState({ isComplete: true });
      const press = (entries: Partial<Quote>) =>
        currentSale.submit(
          {
            applyEntries: (r) => void Object.assign(r, entries),
            // Clones the record so that later steps cannot change what was noted as sent.
            send: (r) => {
              sent.push(structuredClone(r));
              return of(acceptedOutcome(undefined));
            },
            next: () => '/proposer',
          },
          new FormGroup({}),
        );
      // Changes the name through a reply, as a search in the KYC register does. The sale has to
      // treat this differently from a name that the user typed through `press`.
      const find = (name: string) =>
        currentSale.sendRequest({
          send: () => of(acceptedOutcome(name)),
          applyReply: (r, is) => void (r.name = is),
        });
      const told = () =>
        currentSale
          .findPossiblyReplacedPeople()
          .map(({ previous, current }) => `${previous.firstName}: ${current.firstName}`);
      return { find, press, record: currentSale, told };
    };

    beforeEach(async () => {
      await open();
      vi.spyOn(TestBed.inject(SellerService), 'canOpenHomeScreen').mockReturnValue(true);
    });

    // `Asha` to `Ahsa` swaps two letters and passes as a correction, so nothing is reported.
    // `Usha` is another person and is compared with `Ahsa`, the last name that was accepted.
    // Entering `Asha` again removes this report but not the one about the father.
    it('sends the new name, and reports the change until the old name is back', () => {
      const { press, told } = openPeopleQuote();
      press({ name: 'Ahsa' }); // a typing mistake
      expect(told()).toEqual([]);
      press({ name: 'Usha', city: 'Agra' });
      press({ cover: 'Kabir' });
      expect(sent.at(-1)).toMatchObject({ name: 'Usha', cover: 'Kabir' });
      expect(told()).toEqual(['Mohan: Kabir', 'Ahsa: Usha']);
      press({ name: 'Asha' });
      expect(told()).toEqual(['Mohan: Kabir']);
    });

    // The columns are the situation, the typed entries with an optional reply, and the city
    // expected in the request. `Pune` means that the old details were kept, and an empty city that
    // they were cleared. In the last row `Agra` comes from the search for the new proposer and
    // must not be cleared along with the old details.
    it.each<[string, Partial<Quote>[], string]>([
      ['another person is renamed', [{ cover: 'Kabir' }], 'Pune'],
      ['a wrong letter is corrected', [{ name: 'Asma' }], 'Pune'],
      ['another person buys', [{ name: 'Usha' }], ''],
      ['the KYC register corrects the new name', [{ name: 'Usha' }, { name: 'Usha Devi' }], ''],
      ['the KYC register fills in the new name', [{ name: '' }, { name: 'Usha' }], ''],
      [
        'the KYC register has found the details of the new proposer',
        [{ name: 'Usha' }, { city: 'Agra' }],
        'Agra',
      ],
    ])(
      'keeps details that no form shows only for the same proposer: %s',
      (_, [typed, found], city) => {
        const { press, record: currentSale } = openPeopleQuote();
        if (found) {
          // With a search, the typed name enters the record before the form is sent. The sale must
          // still remember at `press` that the proposer was replaced, although the name no longer
          // changes then.
          currentSale.applyEntries((r) => void Object.assign(r, typed)); // for a KYC search
          currentSale.sendRequest({
            send: () => of(acceptedOutcome(found)),
            applyReply: Object.assign,
          });
        }
        press({ ...typed, ...found });
        expect(sent.at(-1)!.city).toBe(city);
      },
    );

    // The empty name is accepted in between, yet the report has to name `Asha`, the last real
    // person, as the previous one.
    it('reports the former proposer also if a form in between has left the name empty', () => {
      const { press, told } = openPeopleQuote();
      press({ name: '' });
      press({ name: 'Usha' });
      expect(told()).toEqual(['Asha: Usha']);
    });

    it('accepts the documents of a proposer again when the name is back after a KYC search', () => {
      const { find, press, record: currentSale } = openPeopleQuote();
      const proofs = TestBed.inject(ProofsService);
      // The document belongs to Asha, who is the proposer at this point. It counts as someone
      // else's while the name is `Usha`, and also the register's own spelling `Usha Rao` must not
      // stop it from being accepted again once `Asha` is back.
      proofs.storeProposerDocumentTypes('', ['AddressProof']);
      currentSale.applyEntries((r) => void (r.name = 'Usha'));
      expect(proofs.isDocumentOfFormerProposer('', 'AddressProof')).toBe(true);
      find('Usha Rao');
      press({ name: 'Asha' });
      expect(proofs.isDocumentOfFormerProposer('', 'AddressProof')).toBe(false);
    });

    // `Usha` and `Leela` come from replies and are not reported, even when the form repeats them.
    // `Vimala` is typed by the user, so the change is reported, from the last known name `Leela`
    // to the register's spelling `Vimala Devi`. The search in between must not hide it.
    it('does not report names that come from the KYC register', () => {
      const { find, press, record: currentSale, told } = openPeopleQuote();
      find('Usha');
      press({ name: 'Usha' });
      press({ cover: 'Kabir' });
      find('Leela');
      expect(told()).toEqual(['Mohan: Kabir']);
      currentSale.applyEntries((r) => void (r.name = 'Vimala')); // for a KYC search
      find('Vimala Devi');
      press({ name: 'Vimala Devi' });
      expect(told()).toEqual(['Mohan: Kabir', 'Leela: Vimala Devi']);
    });

    it('opens the form that can correct it when the proposer is also entered as the father', async () => {
      const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
      // The same contradiction has two outcomes, depending on the page. On `/quote` the entries
      // are sent and the sale moves on to `/proposer`, where the buyer can be corrected. On
      // `/proposer` itself the form can be corrected at once, so nothing is sent and the message
      // asks who is buying.
      openPeopleQuote().press({ cover: 'Asha' });
      await vi.waitFor(() => expect(text()).toContain('Asha is insured as Father'));
      expect(sent).toHaveLength(1);
      expect(navigate).toHaveBeenLastCalledWith('/proposer');
      openPeopleQuote('/proposer').press({ name: 'Mohan' });
      expect(sent).toEqual([]);
      expect(text()).toContain('Mohan is insured as Father. Enter who is buying');
    });
  });

  describe('while a customer has the link to the quote', () => {
    type Shared = Quote & { sendLinkToCustomer?: string; isPaymentDone?: string };
    // The state that both users start from. Tests tell the two sides apart by field: by default
    // the form has the city alone, so a new name in `saved` can come only from the other user.
    const AGREED: Shared = { ...QUOTE.newRecord(), quoteId: 'A', name: 'Asha', city: 'Pune' };
    let saved: Shared;
    let answer: () => Outcome<Shared>;
    let sent: Quote[];
    let outcome: Outcome<void>;
    let navigate: unknown;
    const summarySections = vi.fn<(record: Quote) => Promise<Section[]>>();
    const findFirstIncompleteScreen = vi.fn<(record: Quote) => string>();
    /** Updates the fields that depend on a saved quote. */
    const deriveFields = vi.fn<(record: Quote) => void>();

    /** Opens a form of the seller, which has only the city. */
    function openForm(stored: Shared = AGREED, first?: Observable<Outcome<Shared>>) {
      // The record in session storage is this user's copy, while `saved` is the quote at the back
      // end. They are separate on purpose, so that a test can let them drift apart.
      sessionStorage.setItem('quote', JSON.stringify(stored));
      const retrieve = vi.fn((): Observable<Outcome<Shared>> => of(answer()));
      // Replaces the first load only. A `Subject` passed here gives a sale whose first look at the
      // saved quote is late or never ends.
      if (first) retrieve.mockReturnValueOnce(first);
      // Fills what the saved quote omits from the current record before it copies the result over
      // it. The dependent fields come last because they have to be derived from the merged values.
      const take = (record: Quote, quote: Quote) => {
        deriveFields(Object.assign(record, fillGapsIfSameQuote(record, quote)));
      };
      const rules = {
        findFirstIncompleteScreen,
        savedQuotes: { retrieve, applySavedQuote: take },
        summarySections,
      };
      const injector = createEnvironmentInjector(
        [{ provide: SALE_RULES, useValue: rules }],
        TestBed.inject(EnvironmentInjector),
      );
      const currentSale = injector.runInContext(() => new CurrentSale(QUOTE));
      // Loads the saved quote as the base for later comparisons. What a test changes in `saved`
      // before `openForm` belongs to this base; what it changes afterwards looks like the work of
      // another user.
      currentSale.refreshMergeBaseAndCheckPaid().subscribe();
      const form = new FormGroup({ city: new FormControl(currentSale.value().city) });
      const applyEntries = (copy: Quote, entries: unknown) => void Object.assign(copy, entries);
      const step = (next?: string): Step<Quote, void> => ({
        applyEntries,
        send: (copy) => {
          sent.push(structuredClone(copy));
          // Like a real back end, it changes the capitals.
          if (outcome.ok || outcome.reason === 'unanswered') {
            saved = { ...saved, ...copy, name: copy.name.toUpperCase() };
          }
          return of(outcome);
        },
        next: () => next,
      });
      const type = (city: string) => {
        form.setValue({ city });
        // Setting a value from code does not mark a control as dirty, as typing into a field
        // would, so this has to be done by hand.
        form.markAsDirty();
      };
      return {
        ...{ record: currentSale, form, retrieve, step, type },
        goOn: () => currentSale.submit(step('/next'), form),
        stay: () => currentSale.submit(step(), form),
        // Takes the entries into the record without a request, as a step does that postpones
        // saving.
        later: () => currentSale.submit({ applyEntries, send: () => undefined }, form),
      };
    }
    // A timeout runs after the promise callbacks that are already queued, and after those which
    // they queue in turn. That covers the loading of the summary sections and the steps that wait
    // for it.
    const settled = () => new Promise((done) => setTimeout(done));

    beforeEach(() => {
      sent = [];
      outcome = acceptedOutcome(undefined);
      // A clone, because tests assign to fields of `saved` and even delete them, which must not
      // reach `AGREED`.
      saved = structuredClone(AGREED);
      findFirstIncompleteScreen.mockReturnValue('');
      deriveFields.mockReset();
      // Gives each field a section of its own, so the message shows which field was found to
      // differ: a new city gives “Home” and a new name “People”.
      summarySections.mockImplementation(({ city, name }) =>
        Promise.resolve([
          { heading: 'Home', facts: [['City', city]] },
          { heading: 'People', facts: [['Name', name]] },
        ]),
      );
      // Reads `saved` at the time of the call, so a change made just before a step is part of the
      // reply. The clone keeps the sale from editing the quote of the back end.
      answer = () => acceptedOutcome(structuredClone(saved));
      // Only records the call: the address stays the same, and a test that needs a reloaded form
      // has to call `openForm` again.
      navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    });

    // The base has Asha and `Pune`, the other user has entered `Usha` and this user `Agra`.
    // Different fields do not conflict, so one request carries both changes. The report mentions
    // the name alone, since the city is this user's own work.
    it('sends the changes of both users, and reports those of the other user', async () => {
      const { goOn, record: currentSale, type } = openForm();
      saved.name = 'Usha';
      type('Agra');
      goOn();
      await settled();
      expect(sent).toEqual([expect.objectContaining({ name: 'Usha', city: 'Agra' })]);
      expect(currentSale.value()).toEqual(sent[0]);
      expect(currentSale.localState.lastStep?.news).toBe(
        'The proposal has changed: “People” (Usha)',
      );
    });

    it('notes the sections of the summary for a customer who agrees without seeing it', async () => {
      const health = { heading: 'Health', facts: [], answers: [{ ask: 'Asthma?', who: 'Asha' }] };
      const home: Section = { heading: 'Home', facts: [['City', 'Pune']] };
      const unknown: Section['facts'] = [['Illnesses', '']];
      summarySections.mockResolvedValue([
        home,
        { ...health, facts: unknown },
        { ...home, facts: unknown },
      ]);
      // The sale goes on to `/otp` and not to the summary, so the sections are noted at this
      // point. A fact without a value is left out, and a section that consists of nothing else
      // disappears. The sections noted earlier are replaced, which brings in the answer about
      // asthma.
      const { form, record: currentSale, step } = openForm();
      currentSale.updateLocalState({ sections: [{ ...health, answers: [] }] });
      currentSale.submit(step('/otp?productName=x'), form);
      await settled();
      expect(navigate).toHaveBeenCalledWith('/otp?productName=x');
      expect(currentSale.localState.sections).toEqual([home, health]);
    });

    it('keeps a whole part of the record that a single reply omits', () => {
      const empty = { ...QUOTE.newRecord(), proposer: {} };
      // Gives the empty record a `proposer`, so that the reply lacks a part which the record is
      // known to have. The spy changes the shared `QUOTE` and is undone before the next test.
      vi.spyOn(QUOTE, 'newRecord').mockImplementation(() => structuredClone(empty));
      const proposer = { street: '14 Hill Road' };
      saved = { ...AGREED, proposer } as Shared;
      const { goOn } = openForm(saved);
      saved = AGREED;
      goOn();
      expect(sent).toEqual([expect.objectContaining({ proposer })]);
    });

    // Differs from the test above in what the reply lacks. There the whole part was absent, which
    // counts as an omission. Here `covers` is present without `insured`, which counts as removed:
    // the list becomes empty, and `isCovered` follows because the dependent fields are derived
    // after the merge.
    it('removes what the saved quote no longer has, and updates dependent fields', () => {
      type Home = { covers: { insured?: object[]; isCovered?: boolean } };
      deriveFields.mockImplementation((record) => {
        const { covers } = record as Quote & Partial<Home>;
        if (covers) covers.isCovered = !!covers.insured?.length;
      });
      const insured = [{ relationshipWithProposer: 'Self', firstName: 'Asha' }];
      saved = { ...AGREED, covers: { insured, isCovered: true } } as Shared;
      const { goOn } = openForm(saved);
      saved = { ...AGREED, covers: {} } as Shared;
      goOn();
      expect(sent).toEqual([
        expect.objectContaining({ covers: { insured: [], isCovered: false } }),
      ]);
    });

    // The second reply has no city at all. That must not count as a removal by another user, so
    // the accepted `Agra` is sent again.
    it('keeps a change that the next reply omits', () => {
      const { goOn, type } = openForm();
      type('Agra');
      goOn();
      delete (saved as Partial<Shared>).city;
      goOn();
      expect(sent.map(({ city }) => city)).toEqual(['Agra', 'Agra']);
    });

    // The form still holds `Pune` and writes it into the record. Since this equals the value the
    // form opened with, it is no entry of the user, and the other user's `Agra` wins without a
    // conflict.
    it('sends the change of another user if the user has entered nothing', () => {
      const { goOn } = openForm();
      saved.city = 'Agra';
      goOn();
      expect(sent.map(({ city }) => city)).toEqual(['Agra']);
    });

    it('reports a conflict with an entry that was only sent for its price', async () => {
      const { form, goOn, record: currentSale, step, type } = openForm();
      type('Agra');
      // Asks for a price with `Agra` but saves nothing, so the base must stay at `Pune`. With
      // `Goa` from the other user there are then three different values, which is a conflict.
      // Taking the lookup for a saved step would hide it.
      currentSale.submit(
        { ...step(), send: () => of(acceptedOutcome(undefined)), isLookupOnly: () => true },
        form,
      );
      saved.city = 'Goa';
      goOn();
      await settled();
      expect(sent).toEqual([]);
      expect(text()).toContain('“Home” (Goa). Check it');
    });

    // The base is `Pune`, the other user has `Goa` and this user `Agra`. Nothing is sent at first:
    // the record takes `Goa`, a message names it and the form reloads. `Goa` is then known to the
    // user, so entering `Agra` again is a deliberate choice and is sent.
    it('shows the change of the other user once after a conflict, before it sends the entry', async () => {
      const { goOn, record: currentSale, type } = openForm();
      saved.city = 'Goa';
      type('Agra');
      goOn();
      await settled();
      expect([sent, currentSale.value().city]).toEqual([[], 'Goa']);
      expect(text()).toContain('The proposal has changed: “Home” (Goa). Check it');
      expect(navigate).toHaveBeenCalledTimes(1);
      const again = openForm(currentSale.value()); // the form reloads
      again.type('Agra');
      again.goOn();
      expect(sent.map(({ city }) => city)).toEqual(['Agra']);
    });

    it.each<[string, Outcome<void>]>([
      ['a refusal', { ok: false, messages: [] }],
      ['a missing reply', { ok: false, messages: [], reason: 'unanswered' }],
      ['a step that stays on the page', acceptedOutcome(undefined)],
    ])(
      'keeps changes of another user that the open form does not show, after %s',
      async (_, first) => {
        const { goOn, record: currentSale, stay, type } = openForm();
        outcome = first;
        saved = { ...saved, city: 'Goa', name: 'Usha' };
        // The first step merges `Goa` into the record, but the open form goes on showing `Pune`.
        // The second step must not read this outdated value as an entry that undoes the change,
        // whether the first one was refused, unanswered or accepted.
        stay();
        outcome = acceptedOutcome(undefined);
        goOn();
        await settled();
        expect(sent.map(({ city, name }) => [city, name.toLowerCase()])).toEqual([
          ['Goa', 'usha'],
          ['Goa', 'usha'],
        ]);
        // Changes the form alone. The record takes over entries in a step, so it still has the
        // other user's city.
        type('Pune');
        expect(currentSale.value().city).toBe('Goa');
      },
    );

    it('keeps changes of another user that the open form does not show, while the record is unsaved', async () => {
      const { goOn, record: currentSale, stay } = openForm();
      currentSale.updateLocalState({ isComplete: true, isUnsaved: true });
      saved = { ...saved, city: 'Goa' };
      stay();
      await settled();
      goOn();
      await settled();
      expect(sent.map(({ city }) => city)).toEqual(['Goa', 'Goa']);
    });

    // The first request got no reply, yet `saved` has `Agra`. `Pune` is the value the form opened
    // with, but compared with what may have been saved it is a change. If the base had stayed at
    // `Pune`, the undo would be lost.
    it('lets the user undo a change that the back end has perhaps saved', () => {
      const { goOn, stay, type } = openForm();
      outcome = { ok: false, messages: [], reason: 'unanswered' };
      type('Agra');
      stay();
      outcome = acceptedOutcome(undefined);
      type('Pune');
      goOn();
      expect(sent.map(({ city }) => city)).toEqual(['Agra', 'Pune']);
    });

    it('lets the user undo a postponed change to an entry that the saved quote omits', () => {
      // Deleted before the form opens, so the base has no city to compare with. The postponed
      // `Agra` is then known from the record alone, and going back to `Pune` must still count as
      // an entry.
      delete (saved as Partial<Shared>).city;
      const { goOn, later, type } = openForm();
      type('Agra');
      later();
      type('Pune');
      goOn();
      expect(sent.at(-1)?.city).toBe('Pune');
    });

    // Between the steps the saved quote changes from `Pune` to `Agra` to `Goa`, and the name
    // changes to capitals. All of this comes from the user's own requests, so the base has to move
    // along with them: three requests, no message and no news.
    it('never reports changes of the user as those of another user', async () => {
      const { goOn, record: currentSale, stay, type } = openForm();
      type('Agra');
      stay();
      type('Goa');
      stay();
      currentSale.updateLocalState({ isComplete: true });
      goOn();
      await settled();
      expect([sent.length, text(), currentSale.localState.lastStep?.news]).toEqual([
        3,
        '',
        undefined,
      ]);
    });

    it('reloads a form with its draft after a conflict', async () => {
      const first = openForm();
      first.record.restoreAndTrackDraft({ city: 'Pune' }, first.form);
      saved.city = 'Goa';
      first.type('Agra');
      first.goOn();
      await settled();
      const open = () => {
        const { form, record: currentSale } = openForm(first.record.value());
        const entries = currentSale.restoreAndTrackDraft({ city: saved.city }, form);
        form.setValue(entries);
        return entries.city;
      };
      // Opens the form twice, because restoring the draft must not use it up. The draft `Agra`
      // replaced `Pune`, yet it is also restored over `Goa`, which the user has seen in the
      // conflict. `Delhi` is newer than both, so it wins.
      expect([open(), open()]).toEqual(['Agra', 'Agra']);
      saved.city = 'Delhi'; // another user has changed the city since
      expect(open()).toBe('Delhi');
    });

    it('asks the customer to wait for what only the seller can complete', async () => {
      const { goOn, type } = openForm();
      saved.name = 'A child';
      // The quote counts as incomplete for as long as the merged record has this name. The entry
      // `Agra` is held back meanwhile. When the other user enters `Kavya`, the same form can be
      // sent without being filled in again.
      findFirstIncompleteScreen.mockImplementation(({ name }) =>
        name === 'A child' ? 'quote' : '',
      );
      type('Agra');
      goOn();
      await settled();
      expect(sent).toEqual([]);
      expect(navigate).not.toHaveBeenCalled();
      expect(text()).toContain('Your agent has to complete the proposal first');
      expect(text()).toContain('“People” (A child)');
      saved.name = 'Kavya';
      goOn();
      await settled();
      expect(sent).toEqual([expect.objectContaining({ name: 'Kavya', city: 'Agra' })]);
    });

    it('sends the entries only after a form that another user has made incomplete', async () => {
      // This entry makes the sale act for the seller, who can complete the quote without help. The
      // entries are therefore kept in the record and noted as unsaved, and the sale opens the
      // incomplete form, where the customer of the previous test is told to wait.
      sessionStorage.setItem('currentVMUser', 'seller');
      const { goOn, record: currentSale, type } = openForm();
      saved.name = 'A child';
      findFirstIncompleteScreen.mockImplementation(({ name }) =>
        name === 'A child' ? 'quote' : '',
      );
      type('Agra');
      goOn();
      await settled();
      expect([sent, currentSale.value().city, currentSale.localState.isUnsaved]).toEqual([
        [],
        'Agra',
        true,
      ]);
      expect(navigate).toHaveBeenCalledWith('/quote');
      expect(currentSale.localState.lastStep?.news).toContain('“People” (A child)');
    });

    it('reloads an invalid form when another user has just entered what is missing', async () => {
      vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/quote');
      findFirstIncompleteScreen.mockImplementation(({ name }) => (name ? '' : 'quote'));
      saved.name = '';
      const { form, goOn, record: currentSale, retrieve, type } = openForm(saved);
      // The validator never passes, so no step of this form can send anything. What is left to
      // observe is whether the form reloads once the other user has supplied the name.
      form.addValidators(() => ({ lacks: 'the name' }));
      form.updateValueAndValidity();
      goOn(); // no other user has changed anything yet
      await settled();
      const late = new Subject<Outcome<Shared>>();
      retrieve.mockReturnValueOnce(late);
      saved.name = 'Kavya';
      goOn();
      // The user types while the saved quote is still loading. A reload at that moment would
      // disturb the input, so the late reply leads to neither a message nor a navigation; only the
      // next press reloads the form.
      type('Agra');
      late.next(acceptedOutcome(saved));
      await settled();
      expect(text()).toBe('');
      expect(navigate).not.toHaveBeenCalled();
      goOn();
      await settled();
      expect([sent, currentSale.value().name]).toEqual([[], 'Kavya']);
      expect(navigate).toHaveBeenCalledWith('/quote');
      expect(text()).toContain('“People” (Kavya)');
    });

    it('opens an incomplete form first also after a conflict, and keeps the draft', async () => {
      sessionStorage.setItem('currentVMUser', 'seller');
      const { form, goOn, record: currentSale, type } = openForm();
      currentSale.restoreAndTrackDraft({ city: 'Pune' }, form);
      saved = { ...saved, city: 'Goa', name: 'A child' };
      // Two things happen at once: the cities conflict, and the new name makes another form
      // incomplete. The incomplete form comes first. The draft `Agra` has to last through a step
      // on that form and is restored over `Goa` when the first form opens again.
      findFirstIncompleteScreen.mockImplementation(({ name }) =>
        name === 'A child' ? 'quote' : '',
      );
      type('Agra');
      goOn();
      await settled();
      expect(sent).toEqual([]);
      expect(navigate).toHaveBeenCalledWith('/quote');
      const url = vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/quote');
      openForm(currentSale.value()).stay();
      url.mockReturnValue('/');
      const again = openForm(currentSale.value());
      expect(again.record.restoreAndTrackDraft({ city: 'Goa' }, again.form)).toEqual({
        city: 'Agra',
      });
    });

    it('reports on the summary what another user has changed since the form opened', async () => {
      const { goOn, record: currentSale } = openForm();
      // An older report for another address is already noted. The new change must replace it, text
      // and address alike, and not be taken as already told.
      const lastStep = { address: '/summary', news: 'Told', dropped: [] };
      currentSale.updateLocalState({ isComplete: true, lastStep });
      saved.name = 'Usha';
      goOn();
      await settled();
      expect(currentSale.localState.lastStep?.address).toBe('/');
      expect(currentSale.localState.lastStep?.news).toContain('“People” (Usha)');
    });

    it('still finds changes of another user after an automatic price request', async () => {
      const { record: currentSale, step, type, goOn } = openForm();
      currentSale.updateLocalState({ isUnsaved: true });
      // Sends the record for a price without any action of the user. If this moved the base in the
      // wrong way, the name entered afterwards by the other user would be overlooked or
      // overwritten.
      currentSale.reprice(step());
      await settled();
      saved.name = 'Usha';
      type('Agra');
      goOn();
      await settled();
      expect(sent.at(-1)).toMatchObject({ name: 'Usha', city: 'Agra' });
    });

    it('notes whether another user has changed the price, too', async () => {
      const { record: currentSale, step, form, type } = openForm({ ...AGREED, price: 1000 });
      const price = (now: number) => {
        // Puts the price into the city field, so each call also has a new entry of the user.
        type(`${now}`);
        currentSale.submit(
          { ...step('/next'), applyReply: (copy) => void (copy.price = now) },
          form,
        );
      };
      // The other user raises the price from 1000 to 1200, and the reply then gives 1500. The
      // report goes from 1000, which this user saw, to 1500 and is marked as shared. In the second
      // round only the name changes at the back end, so the step from 1500 to 1800 is the user's
      // own and has no mark.
      saved = { ...saved, name: 'Usha', price: 1200 };
      price(1500);
      await settled();
      const shown = { before: 1000, now: 1500, isShared: true };
      expect(currentSale.localState.lastStep?.price).toEqual(shown);
      saved.name = 'Asha';
      price(1800);
      await settled();
      expect(currentSale.localState.lastStep?.price).toEqual({ before: 1500, now: 1800 });
    });

    it('reports on a form what another user has changed since the summary was shown', async () => {
      const { record: currentSale } = openForm();
      saved.name = 'Usha';
      currentSale.updateFromSavedQuote().subscribe();
      // `AGREED` is the record as the summary showed it, and the message describes how the updated
      // record differs from it. The second update below finds nothing new and removes the message.
      await currentSale.storeOtherUserChangeMessage(AGREED);
      expect(currentSale.localState.lastStep?.news).toContain('“People” (Usha)');
      currentSale.updateFromSavedQuote().subscribe();
      expect(currentSale.localState.lastStep).toBeUndefined();
    });

    it('sends nothing if the saved quote does not load', () => {
      const { goOn, record: currentSale } = openForm();
      // Set after `openForm`, so the base was loaded and only the look before saving fails.
      // Without it the sale cannot know whether it would overwrite another user's change, so it
      // sends nothing and passes on the message.
      answer = () => ({ ok: false, messages: ['We did not get a reply'], reason: 'unanswered' });
      goOn();
      expect([sent, text(), currentSale.busyText()]).toEqual([[], 'We did not get a reply', '']);
    });

    it('opens the summary instead of saving a paid quote, but still sends requests about it', async () => {
      const { form, goOn, record: currentSale } = openForm();
      saved.isPaymentDone = 'Yes';
      // `sendRequest` goes through although the quote is paid, whereas `goOn` looks at the saved
      // quote first and stops. The two calls share the `sent` list, so the count stays at one.
      currentSale.sendRequest({ send: () => void sent.push(AGREED) }, form);
      expect(sent.length).toBe(1);
      goOn();
      await Promise.resolve();
      expect([sent.length, text()]).toEqual([1, expect.stringContaining('paid')]);
      expect(navigate).toHaveBeenCalledWith('/');
    });

    it('keeps changes of another user after a reload in the middle of a step', () => {
      const { form, record: currentSale, step, type } = openForm();
      saved.name = 'Usha';
      type('Agra');
      // The back end saves the merged record, but the reply never arrives. What the reloaded page
      // knows must therefore have been stored before the request. It then finds `Usha` in its
      // record and takes `Agra` for the user's own work, so `Goa` causes no conflict.
      const send = (copy: Quote) => {
        saved = { ...copy };
        return new Subject<Outcome<void>>();
      };
      currentSale.submit({ ...step(), send }, form);
      const again = openForm(stored()!);
      again.type('Goa');
      again.goOn();
      expect(sent).toEqual([expect.objectContaining({ name: 'Usha', city: 'Goa' })]);
    });

    it('keeps changes of another user after a reload right after a step', () => {
      const { retrieve, stay, type } = openForm();
      type('Agra');
      // The first of these replies serves the look before saving. The second, for the load after
      // the step, never comes, so the reload happens before the sale has seen the saved quote
      // again.
      retrieve.mockReturnValueOnce(of(answer())).mockReturnValueOnce(new Subject());
      stay();
      saved.name = 'Usha';
      SharedQuote.pageLoadTime++;
      const again = openForm(stored()!);
      again.type('Goa');
      again.goOn();
      expect(sent.at(-1)).toMatchObject({ name: 'Usha', city: 'Goa' });
    });

    it('keeps changes of another user that the form does not show, also after steps without entries', async () => {
      const { goOn, record: currentSale } = openForm();
      saved.city = 'Agra';
      for (let times = 0; times < 2; times++) {
        // Has neither a form nor entries, but still merges the other user's `Agra` into the
        // record. The open form shows `Pune` throughout, and even after two such steps this must
        // not be taken for an entry.
        currentSale.submit({ send: () => of(acceptedOutcome(undefined)) });
        await settled();
      }
      goOn();
      await settled();
      expect(sent.at(-1)).toMatchObject({ city: 'Agra' });
    });

    it('finds no conflict when the back end has perhaps saved the record in other capitals', async () => {
      const { later, record: currentSale, type } = openForm();
      type('Agra');
      later();
      saved.name = 'Usha';
      const outcomes: Outcome<Quote>[] = [];
      for (let time = 0; time < 2; time++) {
        // Merges twice without saving in between, as happens when a first attempt got no reply.
        // The second time the back end has the user's city as `AGRA`. That equals the entry apart
        // from capitals, so the result keeps `Agra` and reports no conflict.
        currentSale.mergeSavedQuoteBeforeSaving().subscribe((merged) => outcomes.push(merged));
        await settled();
        saved = { ...saved, city: 'AGRA' };
      }
      const both = expect.objectContaining({ city: 'Agra', name: 'Usha' });
      expect(outcomes).toEqual([acceptedOutcome(both), acceptedOutcome(both)]);
    });

    it('lets the user undo a change of another user on a price page', async () => {
      const { record: currentSale, step } = openForm();
      // A price page edits the record directly and has no form whose entries could be compared.
      // `Pune` is the original city, but the record shows `Goa` by then, so choosing it is a real
      // change and has to be sent.
      const choose = (changes: Partial<Quote>) => {
        currentSale.editRecord((copy) => void Object.assign(copy, changes));
        currentSale.reprice(step());
      };
      saved.city = 'Goa';
      choose({ cover: 'a' });
      await settled();
      expect(currentSale.value().city).toBe('Goa');
      choose({ city: 'Pune' });
      expect([sent.at(-1)?.city, currentSale.value().city]).toEqual(['Pune', 'Pune']);
    });

    it('never takes changes of the user for those of another user, however late the replies are', () => {
      const late = new Subject<Outcome<Shared>>();
      const { record: currentSale } = openForm(AGREED, late);
      const send = (copy: Quote) => {
        sent.push(copy);
        saved = structuredClone(copy);
        return new Subject<Outcome<void>>();
      };
      const choose = (cover: string) => {
        currentSale.editRecord((copy) => void (copy.cover = cover));
        currentSale.reprice({ send });
      };
      choose('a');
      // The base arrives after cover `a` was sent and saved, but shows the quote as it was before.
      // Used as it is, it would make the saved `a` look like another user's change that conflicts
      // with `b`. Both choices have to be sent.
      late.next(acceptedOutcome(structuredClone(AGREED)));
      choose('b');
      expect(sent.map(({ cover }) => cover)).toEqual(['a', 'b']);
    });

    it('finds a conflict also if the saved quote did not load before the first step', async () => {
      // The first load never ends, so the base has to come from the look before the first step.
      // The refused step does not discard it, and the later `Goa` is recognised as a change
      // against it.
      const { goOn, stay, type } = openForm(AGREED, new Subject());
      outcome = { ok: false, messages: [] };
      type('Agra');
      stay();
      saved.city = 'Goa';
      goOn();
      await settled();
      expect(sent.length).toBe(1);
      expect(text()).toContain('Check it');
    });

    it('stores a file only once, and still notices another one', () => {
      const file = 'JVBERi0x'.repeat(1000);
      saved.cover = file;
      const { goOn } = openForm({ ...AGREED, cover: file });
      // Splitting at the file gives two pieces exactly if it occurs once. Record and base both
      // need the file, and a second copy would use up the small space of session storage. The base
      // must still reveal a file that differs by a single added character, as the next lines
      // check.
      expect(JSON.stringify(sessionStorage).split(file).length).toBe(2);
      saved.cover = `${file}A`;
      goOn();
      expect(sent.map(({ cover }) => cover)).toEqual([`${file}A`]);
    });

    it('reports changes of another user also after a step that starts another one', async () => {
      const { goOn, form, record: currentSale, step } = openForm();
      saved.name = 'Usha';
      // The first step merges the new name, and its `next` starts the second step, which opens the
      // page. By then the name is no longer new, so the report has to be carried over from the
      // first step.
      currentSale.submit({ ...step(), next: () => goOn() }, form);
      await settled();
      expect(currentSale.localState.lastStep?.news).toContain('“People”');
    });

    it('reports changes of another user after a new price, and reloads a page with a form', async () => {
      const { form, record: currentSale, step } = openForm();
      // Tracking a draft tells the sale that this page has a form, which still shows the old city.
      // It has to be reloaded once after the change; the second price request finds nothing new
      // and must not reload it again.
      currentSale.restoreAndTrackDraft({ city: 'Pune' }, form);
      saved.city = 'Goa';
      currentSale.reprice(step());
      await settled();
      expect(text()).toContain('“Home”');
      expect(navigate).toHaveBeenCalledTimes(1);
      currentSale.reprice(step());
      await settled();
      expect(navigate).toHaveBeenCalledTimes(1);
    });

    it('reports a change without its section if the sections of the summary do not load', async () => {
      const { goOn, record: currentSale } = openForm();
      summarySections.mockRejectedValue(new Error('not loaded'));
      saved.name = 'Usha';
      goOn();
      // Comes while the first step is still loading the sections, and is ignored. Their failure
      // must not stop the sale: the step ends, one page is opened and the news does without the
      // section.
      goOn();
      await settled();
      expect([sent.length, currentSale.busyText()]).toEqual([1, '']);
      expect(navigate).toHaveBeenCalledTimes(1);
      expect(currentSale.localState.lastStep?.news).toBe('The proposal has changed');
    });

    // The last column is the number of loads, counted over opening the form and saving. With the
    // link marked as `No` and no further note there are none. The note that the link may have been
    // sent is added after opening, so its single load belongs to the look before saving.
    it.each<[string, LocalQuoteState, number]>([
      ['nothing if no other user can change it', {}, 0],
      ['the saved quote if the customer has perhaps got the link', { isPerhapsSent: true }, 1],
    ])('before it saves a quote, loads %s', (_, localState, looks) => {
      sessionStorage.setItem('auth', '{}');
      const {
        goOn,
        record: currentSale,
        retrieve,
      } = openForm({ ...AGREED, sendLinkToCustomer: 'No' });
      currentSale.updateLocalState(localState);
      goOn();
      expect([sent.length, retrieve.mock.calls.length]).toEqual([1, looks]);
    });
  });

  it('knows whether a record was stored, and can start with an empty one', () => {
    TestBed.runInInjectionContext(() => {
      const first = new CurrentSale(QUOTE);
      expect(first.wasRestoredFromStorage).toBe(false);
      first.editRecord((r) => {
        r.quoteId = 'A';
      });
      first.storeRecord();
      expect(new CurrentSale(QUOTE).wasRestoredFromStorage).toBe(true);
      // Starting empty also deletes the stored record, so a later sale cannot pick up quote `A` by
      // accident.
      const fresh = new CurrentSale(QUOTE, true);
      expect([fresh.wasRestoredFromStorage, fresh.value().quoteId, stored()]).toEqual([
        false,
        '',
        null,
      ]);
    });
  });
});

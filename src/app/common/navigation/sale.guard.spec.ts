/*
 * Opens addresses in a router with the guards attached, and checks which address the user ends up
 * at and what remains in the session storage. Most tests use `open`, which fills the storage first
 * and then goes to a single address. The last group uses `go`, which opens one screen, stores a
 * record, and moves to another screen while the reply of the back end is held back. That shows
 * whether a guard waits for the reply or lets the screen open at once.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { Subject } from 'rxjs';
import { acceptedOutcome, NO_REPLY, Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { Product } from '../product/product';
import { MessageService } from '../record/message.service';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { GuardProgressService } from './form.guard';
import { createSaleGuard, createThankYouRedirectGuard } from './sale.guard';

const PRODUCT = {
  recordKey: 'quote',
  root: '/sale',
  summaryScreen: 'summary',
  searchScreens: ['search'],
  steps: { Family: [''], Price: ['price'], Pay: ['summary'] },
  newRecord: () => ({}),
  // The same number for any record, so notes stored under 'Q-1' belong to the open quote, and
  // notes under 'Q-2' belong to another one.
  quoteId: () => 'Q-1',
} as unknown as Product<object>;

/**
 * 'other-start' and 'thank-you' are routes of the sale, but they aren't among the steps of
 * `PRODUCT`.
 */
const SCREENS = ['', 'other-start', 'price', 'summary', 'thank-you'];

/**
 * Returns the address at which the router stops after all redirects. The values in `stored` are
 * written as JSON under their own keys. A test can pass other guards to see how one works without
 * the other.
 */
async function open(
  address: string,
  stored: Record<string, unknown>,
  canActivateChild = [createThankYouRedirectGuard(PRODUCT), createSaleGuard(PRODUCT)],
): Promise<string> {
  sessionStorage.clear();
  for (const key in stored) sessionStorage.setItem(key, JSON.stringify(stored[key]));
  // The empty `children` list makes a route valid without a component, as only the address matters
  // here.
  const children = SCREENS.map((path) => ({ path, pathMatch: 'full' as const, children: [] }));
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        { path: 'sale', canActivateChild, children },
        { path: 'entry', canActivateChild, children: [{ path: '', children: [] }] },
      ]),
    ],
  });
  const harness = await RouterTestingHarness.create();
  await harness.navigateByUrl(address);
  return TestBed.inject(Router).url;
}

// A record counts even if its quote number is still empty. Without a record, a `quoteid` in the
// address is enough to open the summary, but not to open a later form.
it.each([
  ['/sale', false, '/sale'],
  ['/sale/price', false, '/sale'],
  ['/sale/price', true, '/sale/price'],
  ['/sale/summary?quoteid=RFZa', false, '/sale/summary?quoteid=RFZa'],
  ['/sale/price?quoteid=RFZa', false, '/sale'],
  ['/sale/thank-you', false, '/sale/thank-you'],
])('%s, with a record: %s, opens %s', async (address, hasRecord, opened) => {
  expect(await open(address, hasRecord ? { quote: { quoteId: '' } } : {})).toBe(opened);
});

// Both rows open the same address without a record. Only the stored `currentVMUser` differs, and
// it decides whether the user is sent to the start of the sale.
it.each([
  ['a customer whose link was cut off', {}, '/sale/summary'],
  ['a seller with an old bookmark', { currentVMUser: 'K1' }, '/sale'],
])(
  'when the summary opens without a record, %s, with %o, gets to %s',
  async (_, stored, opened) => {
    expect(await open('/sale/summary', stored)).toBe(opened);
  },
);

// The note names the form that must be seen again before the summary. Once the quote is paid, the
// note has no effect.
it.each([
  ['once more', {}, '/sale/price'],
  ['not after the payment', { isPaymentDone: 'Yes' }, '/sale/summary'],
])('an outdated form opens before the summary: %s', async (_, quote, opened) => {
  const notes = { 'Q-1': { outdated: '/sale/price' } };
  expect(await open('/sale/summary', { quote, notes })).toBe(opened);
});

// The last column tells whether the paid quote is still stored afterwards. The pages where a new
// sale can start remove it, while the other pages keep it, and `auth` stays in both cases.
it.each([
  ['/sale', '/sale', false],
  ['/sale/other-start', '/sale/other-start', false],
  ['/sale/price', '/sale/summary', true],
  ['/sale/summary', '/sale/summary', true],
  ['/sale/thank-you', '/sale/thank-you', true],
  ['/entry', '/entry', false],
])('with a paid quote, %s opens %s', async (address, opened, isKept) => {
  expect(await open(address, { quote: { isPaymentDone: 'Yes' }, auth: {} })).toBe(opened);
  expect(Object.keys(sessionStorage)).toEqual(isKept ? ['quote', 'auth'] : ['auth']);
});

// The fields of `thankyouModel` become the query of the thank-you address. The start of a sale and
// a summary address with a `quoteid` open as usual, because they lead to a different sale or
// quote.
it.each([
  ['/sale/price', '/sale/thank-you?quoteId=Q-1&status=Success'],
  ['/sale', '/sale'],
  ['/sale/summary?quoteid=RFZa', '/sale/summary?quoteid=RFZa'],
])('after the end of a sale, %s opens %s', async (address, opened) => {
  const thankyouModel = { quoteId: 'Q-1', status: 'Success' };
  expect(await open(address, { quote: { quoteId: 'Q-1' }, thankyouModel })).toBe(opened);
});

it('redirects to the summary after the end of a sale, if no other guard redirects to the thank-you page', async () => {
  const stored = { quote: { quoteId: 'Q-1' }, thankyouModel: { status: 'Success' } };
  expect(await open('/sale/price', stored, [createSaleGuard(PRODUCT)])).toBe('/sale/summary');
});

describe('while another user may change the quote', () => {
  type Quote = Partial<QuoteFlags> & { name?: string };
  // Holds one subject for each request for the saved quote, so that the test decides when the
  // reply arrives.
  let saved: Subject<Outcome<Quote>>[];

  /** Goes from one screen to the next, while the back end replies with a quote. */
  async function go(from: string, to: string, answer: Outcome<Quote>, stored: object = {}) {
    sessionStorage.clear();
    // The first screen needs a record, too. Without one, '/sale/price' would redirect to '/sale'
    // before the actual test begins.
    sessionStorage.setItem('quote', '{}');
    saved = [];
    const rules: SaleRules<Quote, Quote> = {
      savedQuotes: {
        retrieve: () => {
          saved.push(new Subject());
          return saved.at(-1)!;
        },
        // Copies only the fields that the reply contains. `CHANGED` therefore replaces the name,
        // while `PAID` has no name and leaves 'Arvind' in place.
        applySavedQuote: (record, quote) => Object.assign(record, quote),
      },
      findFirstIncompleteScreen: () => '',
    };
    const children = SCREENS.map((path) => ({ path, pathMatch: 'full' as const, children: [] }));
    const canActivateChild = [createSaleGuard(PRODUCT)];
    TestBed.configureTestingModule({
      providers: [
        provideRouter([{ path: 'sale', canActivateChild, children }]),
        { provide: SALE_RULES, useValue: rules },
      ],
    });
    const harness = await RouterTestingHarness.create(from);
    // Written only after the first screen is open, so that the second navigation finds these
    // values. A `quote` in `stored` replaces the default one.
    for (const [key, value] of Object.entries({ quote: { name: 'Arvind' }, ...stored })) {
      sessionStorage.setItem(key, JSON.stringify(value));
    }
    // Not awaited here, because a guard that waits for the reply would keep this promise open, and
    // the reply is sent only further below.
    const arrival = harness.navigateByUrl(to);
    // Gives the router time to run the guard and send its request before the busy text is read.
    await new Promise((done) => setTimeout(done));
    const { busyText } = TestBed.inject(GuardProgressService);
    const waits = !!busyText();
    // Answers background requests as well as those that a guard waits for.
    for (const one of saved) {
      one.next(answer);
      one.complete();
    }
    await arrival.catch(() => undefined); // the guard may keep the screen closed
    // A background check may start another navigation after the reply, such as the one to the
    // summary of a paid quote. The address is read only after that has settled.
    await harness.fixture.whenStable();
    expect(busyText()).toBe('');
    const { name } = JSON.parse(sessionStorage.getItem('quote')!) as Quote;
    return [waits, TestBed.inject(Router).url, name];
  }

  const CHANGED = acceptedOutcome<Quote>({ name: 'Sunita' });
  const PAID = acceptedOutcome<Quote>({ isPaymentDone: 'Yes' });

  // The last array holds whether the guard waited, the final screen and the stored name. In the
  // row with an unsaved change, the user changed 'A' to 'Arvind', while the saved name still
  // equals `theirs`, 'Sunita'. Only the user's side has changed, so 'Arvind' stays. The same kind
  // of note under 'Q-2' doesn't concern this quote, so the saved name wins.
  it.each<[string, string, string, Outcome<Quote>, object, unknown[]]>([
    [
      'updates the record from the saved quote',
      'summary',
      'price',
      CHANGED,
      {},
      [true, 'price', 'Sunita'],
    ],
    ['does so also for the first form', 'summary', '', CHANGED, {}, [true, '', 'Sunita']],
    [
      'returns to the summary if the quote is paid',
      'summary',
      'price',
      PAID,
      {},
      [true, 'summary', 'Arvind'],
    ],
    [
      'stays on the summary without a reply',
      'summary',
      'price',
      NO_REPLY,
      {},
      [true, 'summary', 'Arvind'],
    ],
    ['does not wait if it follows another form', 'price', '', CHANGED, {}, [false, '', 'Arvind']],
    [
      'does not wait if it follows another page',
      'thank-you',
      'price',
      CHANGED,
      {},
      [false, 'price', 'Arvind'],
    ],
    [
      'does not wait after a link was sent, and keeps the record',
      'price',
      '',
      CHANGED,
      { quote: { name: 'Arvind', sendLinkToCustomer: 'Yes' } },
      [false, '', 'Arvind'],
    ],
    [
      'opens the summary as soon as a payment by link is known',
      'thank-you',
      'price',
      PAID,
      { quote: { name: 'Arvind', sendLinkToCustomer: 'Yes' } },
      [false, 'summary', 'Arvind'],
    ],
    [
      'keeps an unsaved change',
      'summary',
      'price',
      CHANGED,
      {
        notes: {
          'Q-1': { isUnsaved: true, base: { mine: { name: 'A' }, theirs: { name: 'Sunita' } } },
        },
      },
      [true, 'price', 'Arvind'],
    ],
    [
      'does not keep an unsaved change of another quote',
      'summary',
      'price',
      CHANGED,
      { notes: { 'Q-2': { isUnsaved: true, base: { mine: { name: 'A' } } } } },
      [true, 'price', 'Sunita'],
    ],
  ])('opening a form %s', async (_, from, to, answer, stored, [waits, at, name]) => {
    // Turns '' into '/sale' and 'price' into '/sale/price', without a slash at the end for the
    // first form.
    const address = (screen: unknown) => `/sale${screen ? `/${screen as string}` : ''}`;
    expect(await go(address(from), address(to), answer, stored)).toEqual([
      waits,
      address(at),
      name,
    ]);
    // The user gets a message only if the reply is missing. An update from the saved quote and a
    // return to a paid summary happen without one in these cases.
    const told = TestBed.inject(MessageService).messages().length > 0;
    expect(told).toBe(answer === NO_REPLY);
  });
});

/*
 * Runs the summary page in a test module against a back end made of plain functions, and checks
 * what it sends and shows. The tests first set shared variables and `sessionStorage` entries, then
 * call `open`, which builds the component with `PRODUCT`, sale rules and settings whose functions
 * read those variables. A click on the `.next` button usually reloads the saved quote before the
 * step runs, so the order of the entries in `quotes` decides what has changed at which moment. The
 * results are read from the page text, the stored entries and the call counts of two mocks.
 */
import { provideHttpClient } from '@angular/common/http';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { delay, identity, of } from 'rxjs';
import { acceptedOutcome, NO_REPLY, Outcome, refusedOutcome } from '../backend/outcome';
import { Consent } from '../backend/product-replies';
import { Product } from '../product/product';
import { CurrentSale } from '../record/current-sale';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { QuoteProofs } from '../session/page-models';
import { FORM_ONLY_RULES } from './documents.rules';
import { SummaryComponent } from './summary.component';
import { SummaryRecord } from './summary.rules';

/**
 * Both fields are optional, so `{}` is a complete saved quote. `PRODUCT` then fills in a premium
 * of 500 and an e-mail address.
 */
interface Quote extends SummaryRecord {
  price?: number;
  email?: string;
}

/**
 * The quote id is fixed at "Q1", so stored entries that name "Q2" belong to a different quote. The
 * cast through `unknown` lets the object leave out members that `Product` requires.
 */
const PRODUCT = {
  name: 'Quote',
  recordKey: 'quote',
  root: '/quote',
  steps: {},
  summaryScreen: 'summary',
  terms: 'terms.pdf',
  consent: { key: 'Q' },
  newRecord: () => ({}),
  quoteId: () => 'Q1',
  // The default replaces a missing price: `{}` costs 500, `{ price: 600 }` costs 600.
  premium: ({ price = 500 }: Quote) => price,
  termText: () => '1 year',
  customer: ({ email = 'arvind@example.com' }: Quote) => ({
    firstName: 'Arvind',
    mobile: '9822014321',
    email,
  }),
} as unknown as Product<Quote>;

const HOLD = {
  reason: 'Add the income proof',
  changeLink: { label: 'Change the sum', screen: 'sum' },
};

describe('SummaryComponent', () => {
  /**
   * The saved quotes that the back end returns, one for each request. The last one is returned for all further
   * requests.
   */
  let quotes: (Partial<Quote> | undefined)[];
  // Read at the moment of each request, like `consent` and `onFile`, so a test can change the
  // answer between two loads of the page.
  let proposal: Outcome<string>;
  // `undefined` makes the consent request end without a reply, which differs from the answer
  // "none".
  let consent: Consent | undefined;
  let onFile: string[];
  // Delay of the document list in milliseconds. With 0, `identity` leaves the reply synchronous.
  let listTakes: number;
  // `open` copies this value into the settings, so a change after `open` has no effect on the
  // page.
  let needsInsurerApproval: true | undefined;
  let screen: ComponentFixture<SummaryComponent<Quote>>;
  // Created once for the whole suite, so its call count runs on when a test rebuilds the page.
  // Tests that count calls across reloads depend on this.
  const saveGProposerDetails = vi.fn(() => of(proposal));
  const openPayment = vi.fn();

  // Gives `undefined` if no element matches. It searches again on each call, so it sees the page
  // after the latest rendering.
  const text = (selector: string) =>
    (screen.nativeElement as HTMLElement).querySelector(selector)?.textContent;

  beforeEach(() => {
    sessionStorage.setItem('currentVMUser', 'key');
    sessionStorage.setItem('auth', '{"agentId":"A1"}');
    sessionStorage.setItem('quote', '{"otpVerified":true,"isPaymentDone":"No"}');
    // The payment page is opened by submitting a form. The mock keeps the test page in place and
    // leaves the form in the document, where its fields can be read.
    vi.spyOn(HTMLFormElement.prototype, 'submit').mockImplementation(openPayment);
    // Forgets the recorded calls but keeps the implementations, so the form mock set just before
    // still works.
    vi.clearAllMocks();
    [quotes, proposal, consent, onFile] = [[{}], acceptedOutcome(''), 'verified', ['Income proof']];
    [needsInsurerApproval, listTakes] = [undefined, 0];
  });

  // Call this after the variables and the `sessionStorage` entries are set, because the component
  // consumes stored entries while it is constructed and initialized. A second call within a test
  // needs `TestBed.resetTestingModule()` first.
  const open = async () => {
    const rules: SaleRules<Quote, Partial<Quote>> = {
      savedQuotes: {
        // Takes entries from the front until one is left. With `[{}, { price: 600 }]`, the first
        // request gets the price 500 and the later ones 600. An `undefined` entry becomes a
        // request without a reply.
        retrieve: () => {
          const quote = quotes.length > 1 ? quotes.shift() : quotes[0];
          return of(quote ? acceptedOutcome(quote) : NO_REPLY);
        },
        // Changes the record in place. Fields that the saved quote lacks keep the value they had.
        applySavedQuote: (record, quote) => Object.assign(record, quote),
      },
      findFirstIncompleteScreen: () => '',
    };
    await TestBed.configureTestingModule({
      imports: [SummaryComponent],
      providers: [
        provideHttpClient(),
        provideRouter([{ path: '**', children: [] }]),
        { provide: SALE_RULES, useValue: rules },
      ],
    }).compileComponents(); // the documents component is loaded on demand
    screen = TestBed.createComponent(SummaryComponent<Quote>);
    // Both inputs are required and `ngOnInit` reads them, so they are set before the first wait
    // for rendering. The injection context lets `CurrentSale` get its services from the test
    // module.
    screen.componentRef.setInput(
      'currentSale',
      TestBed.runInInjectionContext(() => new CurrentSale(PRODUCT)),
    );
    screen.componentRef.setInput('summarySettings', {
      backEnd: {
        saveGProposerDetails,
        consentState: () => of(consent ? acceptedOutcome(consent) : NO_REPLY),
        getDocumentDetails: () =>
          of(acceptedOutcome(onFile.map((fileType) => ({ fileType, documentId: '1' })))).pipe(
            listTakes ? delay(listTakes) : identity,
          ),
        uploadDocument: () => of(acceptedOutcome('')),
      },
      // Without sections, a difference in the proposal hash can come only from the product and the
      // record, for example from another price.
      summarySections: () => [],
      findSaleHold: (_: Quote, types: readonly string[]) =>
        types.includes('Income proof') ? undefined : HOLD,
      documentRules: FORM_ONLY_RULES,
      statusesWithoutDeclarations: [],
      needsInsurerApproval,
      getProposalFields: () => ({}),
      // Makes `submitIfNewlyAgreed` send the proposal after a fresh consent, provided that the
      // quote's paid state is unchanged and no hold applies.
      submitsAfterConsent: () => true,
      canAskConsentByLink: () => false,
    });
    await screen.whenStable();
  };

  // The columns are title, agreed quote id, documents on file, saved quote, expected submissions
  // and button text. In the last case the agreement is noted while the stored record says unpaid.
  // The refresh then loads `isPaymentDone: 'Yes'`, the two paid states differ, and nothing is
  // sent.
  it.each<[string, string, string[], Partial<Quote>, number, string]>([
    ['waits for a document', 'Q1', [], {}, 0, 'Change the sum'],
    ['is sent if nothing is missing', 'Q1', ['Income proof'], {}, 1, 'Pay now'],
    ['is not sent if the consent was for another quote', 'Q2', ['Income proof'], {}, 0, 'Pay now'],
    [
      'is not sent again if it was paid on another device',
      'Q1',
      ['Income proof'],
      { isPaymentDone: 'Yes' },
      0,
      'See the receipt',
    ],
  ])('after the consent, a proposal %s', async (_, agreed, types, saved, sent, next) => {
    sessionStorage.setItem('sendProposalForm', JSON.stringify(agreed));
    [onFile, quotes] = [types, [saved]];
    await open();
    expect(saveGProposerDetails).toHaveBeenCalledTimes(sent);
    expect(text('main')!.includes(HOLD.reason)).toBe(!types.length);
    expect(text('.next')).toContain(next);
  });

  // The obstacles are functions because the table is built before `beforeEach` runs, which would
  // overwrite values set here.
  it.each<[string, () => void, Partial<Quote>, number]>([
    ['the saved quote did not load', () => (quotes = [undefined]), {}, 1],
    [
      'it was unclear whether the code was right',
      () => {
        // Without a reply and without `otpVerified` in the stored record, the consent stays
        // unknown. The component therefore keeps its note of the agreement for the next load.
        consent = undefined;
        sessionStorage.setItem('quote', '{"isPaymentDone":"No"}');
      },
      {},
      1,
    ],
    ['a document was missing', () => (onFile = []), {}, 1],
    [
      'a document was missing, but not if it was paid on another device',
      () => (onFile = []),
      { isPaymentDone: 'Yes' },
      0,
    ],
  ])('sends the proposal after a reload if before that %s', async (_, hinder, saved, sent) => {
    sessionStorage.setItem('sendProposalForm', '"Q1"');
    hinder();
    await open();
    expect(saveGProposerDetails).not.toHaveBeenCalled();
    [consent, onFile, quotes] = ['verified', ['Income proof'], [saved]];
    // The first reload should send the proposal, the second must not send it again. A total of 1
    // over both proves this.
    for (let reloads = 0; reloads < 2; reloads++) {
      // Discards the component and its services, so what the next page knows of the agreement
      // comes from `sessionStorage`.
      TestBed.resetTestingModule();
      await open();
    }
    expect(saveGProposerDetails).toHaveBeenCalledTimes(sent);
  });

  it('sends the proposal when a late list of documents shows that nothing is missing', async () => {
    sessionStorage.setItem('sendProposalForm', '"Q1"');
    listTakes = 3300; // longer than the summary waits
    await open();
    expect(text('main')).toContain(HOLD.reason);
    // The list arrives after 3300 ms and triggers `onLateSummaryReplies`. The limit of 6000 ms
    // covers that delay, and the 10 seconds for the test exceed Vitest's default, which would end
    // it too early.
    await vi.waitFor(() => expect(saveGProposerDetails).toHaveBeenCalledOnce(), 6000);
  }, 10_000);

  it('warns of a payment that was sent, and says that it has not arrived only if the saved quote has loaded', async () => {
    const sent = { payment: 'Cheque 204411', missing: 0 };
    sessionStorage.setItem('sentPayments', JSON.stringify({ Q1: sent }));
    // With `undefined` there is no latest quote, so the component skips
    // `markLastPaymentAsPartial`. With `{}` it runs. The payment is stored once before the loop
    // and has to survive the first load.
    for (const quote of [undefined, {}]) {
      TestBed.resetTestingModule();
      quotes = [quote];
      await open();
      expect(text('main')).toContain('Cheque 204411 was already sent for this quote');
      expect(text('main')!.includes('has not received the premium')).toBe(!!quote);
    }
  });

  /** A pending request that reports an offline payment. The payment itself got no clear reply. */
  const NEWS = { product: 'Q', proposal: { quoteId: 'Q1', ruvivoPayment: 'Yes' }, ifPaid: true };

  it.each<[Partial<Quote>, number]>([
    [{}, 0],
    [{ isOfflinePaymentDone: 'Yes' }, 1],
  ])(
    'reports a payment without a clear reply only once the insurer knows of one: %j',
    async (quote, sent) => {
      sessionStorage.setItem('owed', JSON.stringify([NEWS]));
      quotes = [quote];
      await open();
      expect(saveGProposerDetails).toHaveBeenCalledTimes(sent);
      expect(text('.next')).toContain('Pay now');
    },
  );

  // The premium equals the default of 500, so a comparison with the current proposal differs in
  // `facts` and not in the price.
  const OTHER = { facts: 1, premium: 500 };

  // The third column holds what the browser remembers about quote "Q1". Only the last case has
  // another premium, 400 against 500, and so gets the message about the price.
  it.each<[string, Consent, QuoteProofs, string]>([
    [
      'the back end has none',
      'none',
      { agreed: OTHER },
      'There is no consent for the saved proposal',
    ],
    [
      'the proposal has changed',
      'verified',
      { given: { code: OTHER } },
      'The proposal has changed',
    ],
    [
      'the price has changed',
      'none',
      { agreed: { facts: 1, premium: 400 } },
      'Arvind agreed to ₹400. The price is now ₹500',
    ],
  ])('says why consent is needed again: %s', async (_, reported, known, reason) => {
    consent = reported;
    sessionStorage.setItem('proofs', JSON.stringify({ Q1: known }));
    await open();
    expect(text('main')).toContain(`${reason}, so consent is needed again`);
  });

  // The hint needs both a verified consent and a link that was sent. Each of the other two cases
  // lacks one of them.
  it.each<[Consent, Partial<Quote>, boolean]>([
    ['verified', { sendLinkToCustomer: 'Yes' }, true],
    ['verified', { sendLinkToCustomer: 'No' }, false],
    ['none', { sendLinkToCustomer: 'Yes' }, false],
  ])(
    'says that the customer may have agreed again by link: consent "%s", %o',
    async (reported, quote, isSaid) => {
      [consent, quotes] = [reported, [quote]];
      const known: QuoteProofs = { given: { code: OTHER }, agreed: OTHER };
      sessionStorage.setItem('proofs', JSON.stringify({ Q1: known }));
      await open();
      expect(text('main')).toContain('consent is needed again');
      expect(text('main')!.includes('If Arvind has already agreed by link')).toBe(isSaid);
    },
  );

  // The stored option counts only if the stored ticks name the same quote. For "Q2" it is dropped
  // and the choice falls back to "online".
  it.each([
    ['Q1', 'Send the link'],
    ['Q2', 'Pay now'],
  ])('after a KYC check of quote %s with the option "link", offers "%s"', async (quoteId, next) => {
    sessionStorage.setItem('paymentWay', '"link"');
    sessionStorage.setItem('ticked', JSON.stringify({ quoteId, ticks: [] }));
    await open();
    expect(text('.next')).toContain(next);
  });

  it('sends no link if the e-mail address of the customer was removed meanwhile', async () => {
    const page = () => screen.nativeElement as HTMLElement;
    // The first quote is used when the page opens, the second by the refresh after the click. The
    // option then changes from "link" to "online", so the next step is no longer the one that was
    // clicked, and its action is dropped.
    quotes = [{}, { email: '' }];
    sessionStorage.setItem('paymentWay', '"link"');
    sessionStorage.setItem('ticked', '{"quoteId":"Q1","ticks":[]}');
    await open();
    expect(text('main')).toContain('Send a payment link');
    page().querySelector<HTMLElement>('.next')!.click();
    await screen.whenStable();
    expect(text('main')).not.toContain('Send a payment link');
    expect(saveGProposerDetails).not.toHaveBeenCalled();
    expect(page().querySelector('ui-choice-list input:checked + span')!.textContent).toContain(
      'Pay online',
    );
    expect(text('.next')).toContain('Pay now');
  });

  it('shows the paid premium and the terms', async () => {
    quotes = [{ isPaymentDone: 'Yes' }];
    await open();
    // `textContent` joins the label and the amount without a space.
    expect(text('main')).toContain('Total₹500');
    expect(text('ui-terms-to-read')).toContain('Read the policy terms');
  });

  it('resets the ticked declarations if another user has changed the proposal', async () => {
    // The click on the button loads the second quote. Its price changes the proposal hash, which
    // empties the ticks and stops the step before the consent page opens.
    [consent, quotes] = ['none', [{}, { price: 600 }]];
    await open();
    const page = screen.nativeElement as HTMLElement;
    const ticked = () => page.querySelectorAll('ui-declarations input:checked').length;
    page.querySelectorAll<HTMLElement>('ui-declarations input').forEach((box) => box.click());
    await screen.whenStable();
    expect(ticked()).toBe(2);
    page.querySelector<HTMLElement>('.next')!.click();
    await screen.whenStable();
    expect([ticked(), text('.next')]).toEqual([0, expect.stringContaining('Ask for consent')]);
  });

  // The saved quotes are used in this order: opening the page, the refresh before the submission,
  // the refresh after it. A change in second place therefore gives 0 submissions, a change in
  // third place gives 1.
  it.each<[string, Partial<Quote>[], Outcome<string>, number, boolean, string?]>([
    ['opens the payment page once the proposal is accepted', [{}], acceptedOutcome(''), 1, true],
    ['stops after a refusal', [{}], refusedOutcome('Too risky'), 1, false, 'Too risky'],
    [
      'sends nothing if the price has changed',
      [{}, { price: 600 }],
      acceptedOutcome(''),
      0,
      false,
      'now ₹600',
    ],
    [
      'stops if the price changes after the proposal was sent',
      [{}, {}, { price: 600 }],
      acceptedOutcome(''),
      1,
      false,
      'now ₹600',
    ],
    [
      'stops if the KYC check has to be repeated',
      [{}, {}, { eKYCVerified: 'No' }],
      acceptedOutcome(''),
      1,
      false,
      'has changed',
    ],
  ])(
    '"Pay now" %s',
    async (_, saved, answer, sent, isOpened, told = 'Only the payment is left') => {
      [quotes, proposal] = [saved, answer];
      sessionStorage.setItem('owed', JSON.stringify([NEWS]));
      await open();
      expect(text('main')).not.toContain('Only the payment is left'); // the proposal hasn't been sent yet
      (screen.nativeElement as HTMLElement).querySelector<HTMLElement>('.next')!.click();
      // The click starts several requests and renderings in a row, so the checks are repeated
      // until the expected text and call count appear together.
      await vi.waitFor(async () => {
        await screen.whenStable();
        expect(text('main')).toContain(told);
        expect(openPayment).toHaveBeenCalledTimes(isOpened ? 1 : 0);
      });
      expect(saveGProposerDetails).toHaveBeenCalledTimes(sent);
      if (!isOpened) return;
      // The online payment replaces the offline payment, so the offline payment isn't reported.
      expect(sessionStorage.getItem('owed') ?? '').not.toContain('ruvivoPayment');
      // Takes the last form in the document, because the page may contain others before it.
      const payment = new FormData([...document.forms].at(-1));
      expect(Object.fromEntries(payment)).toMatchObject({
        quoteId: 'Q1',
        premium: '500',
        firstName: 'Arvind',
        mobileNumber: '9822014321',
      });
    },
  );

  // The first click never opens the payment page here, as the proposal was not yet known to be
  // unanswered. After a second missing reply, payment may go on unless approval is required. A
  // refusal is a reply, so it doesn't allow this.
  it.each<[string, Outcome<string>, true | undefined, boolean]>([
    ['after a missing reply, then opens the payment page', NO_REPLY, undefined, true],
    [
      'after a missing reply, but opens no payment page if the insurer has to approve it',
      NO_REPLY,
      true,
      false,
    ],
    ['after a refusal, and opens no payment page', refusedOutcome('Too risky'), undefined, false],
  ])('"Pay now" sends the proposal a second time %s', async (_, answer, needed, goesOn) => {
    [proposal, needsInsurerApproval] = [answer, needed];
    await open();
    for (const payments of [0, goesOn ? 1 : 0]) {
      // Cleared for each click, so 1 means one submission per click. `openPayment` isn't cleared
      // and counts over both clicks.
      saveGProposerDetails.mockClear();
      (screen.nativeElement as HTMLElement).querySelector<HTMLElement>('.next')!.click();
      await vi.waitFor(() => expect(saveGProposerDetails).toHaveBeenCalledTimes(1));
      // Waits until the button is back, because `continueSale` ignores clicks while a request is
      // busy.
      await vi.waitFor(() => expect(text('.next')).toContain('Pay now'));
      await screen.whenStable();
      expect(openPayment).toHaveBeenCalledTimes(payments);
    }
  });

  it('a payment link replaces an offline payment that was noted before', async () => {
    sessionStorage.setItem('owed', JSON.stringify([NEWS]));
    await open();
    const page = screen.nativeElement as HTMLElement;
    // The second radio button is the payment link, as the button text confirms below.
    page.querySelectorAll<HTMLInputElement>('input[type=radio]')[1].click();
    await screen.whenStable();
    expect(text('.next')).toContain('Send the link');
    page.querySelector<HTMLElement>('.next')!.click();
    await vi.waitFor(() => expect(saveGProposerDetails).toHaveBeenCalledTimes(1));
    // The accepted link request removes the noted payment. `getItem` returns null if the whole
    // entry is gone, hence the fallback.
    expect(sessionStorage.getItem('owed') ?? '').not.toContain('ruvivoPayment');
  });
});

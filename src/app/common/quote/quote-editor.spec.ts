/*
 * Tests the quote editor against a small made-up product whose price replies are sent by hand.
 * Each price request adds a subject to `replies`, so a test can look at the state before a reply,
 * send the reply with `answer`, and count the requests. What the editor has saved is read back
 * from session storage. The later tests go through the share sheet and the recipient dialog,
 * either as rendered in the document or with mocks in their place.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { FormGroup, Validators } from '@angular/forms';
import { MatBottomSheet, MatBottomSheetRef } from '@angular/material/bottom-sheet';
import { MATERIAL_ANIMATIONS } from '@angular/material/core';
import { MatDialog, MatDialogRef } from '@angular/material/dialog';
import { of, Subject } from 'rxjs';
import { environment } from '../../../environments/environment';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { QuoteFlags } from '../common.model';
import { STEP_ERROR } from '../fields/repeat-checks';
import { textControl } from '../fields/text-control';
import { toCustomer } from '../product/describe';
import { Product } from '../product/product';
import { CurrentSale } from '../record/current-sale';
import { MessageService } from '../record/message.service';
import { SALE_RULES } from '../saved-quote/sale-rules';
import { SellerFlags } from '../session/seller-flags';
import { SellerService } from '../session/seller.service';
import { DocumentClient } from './document-client';
import { Cover, PricedChoice } from './priced-choice';
import { QuoteEditor, QuoteEditorSettings } from './quote-editor';

interface Quote extends QuoteFlags {
  plan: string;
  years: string;
  cash: boolean;
  /**
   * One price for each term, in the order of the terms. Empty until the first reply.
   */
  prices: number[];
}
const QUOTE: Product<Quote> = {
  name: 'Quote',
  kind: '',
  recordKey: 'quote',
  consent: { key: '', base: 'AB_PATH' },
  priceScreen: '',
  summaryScreen: '',
  searchScreens: [],
  root: '',
  steps: {},
  newRecord: () => ({
    isPaymentDone: 'No',
    sendLinkToCustomer: 'No',
    declarations: 'No',
    documentUpload: 'No',
    plan: 'Gold',
    years: '1',
    cash: false,
    prices: [],
  }),
  quoteId: () => 'Q-1',
  // The price of the first term, whichever term is chosen. It is undefined while `prices` is
  // empty.
  premium: ({ prices }) => prices[0],
  termText: () => '',
  coverText: () => '',
  customer: () => toCustomer({ mobileNumber: '9822014321' }),
};

const CASH: Cover<Quote> = {
  name: 'Hospital cash',
  getHint: () => '',
  isOn: ({ cash }) => cash,
  setOn: (record, on) => {
    record.cash = on;
  },
};
const PLAN: PricedChoice<Quote> = {
  options: () => ['Gold', 'Silver'],
  selection: ({ plan }) => plan,
  choose: (record, plan) => {
    record.plan = plan;
    // The editor is expected to show this text as a message, which the first test checks.
    return [`${plan} has no cover abroad`];
  },
};

describe('the quote on a price screen', () => {
  // One subject for each price request, oldest first, so the length is the number of requests so
  // far.
  let replies: Subject<Outcome<number[]>>[];
  // Replies to the latest request only. Earlier ones stay unanswered unless a test answered them
  // before.
  const answer = (...prices: number[]) => replies.at(-1)!.next(acceptedOutcome(prices));
  const stored = () => JSON.parse(sessionStorage.getItem('quote') ?? 'null') as Quote | null;
  // Each call creates a new sale and a new editor over the same session storage, so a second call
  // acts like a return to the screen. The given settings are spread last and replace the defaults;
  // `termChoice: undefined` gives a product without terms.
  const open = (settings: Partial<QuoteEditorSettings<Quote, number[]>> = {}) =>
    TestBed.runInInjectionContext(
      () =>
        new QuoteEditor(new CurrentSale(QUOTE), {
          priceStep: {
            send: () => {
              replies.push(new Subject());
              return replies.at(-1)!;
            },
            applyReply: (record, prices) => {
              record.prices = prices;
            },
          },
          termChoice: {
            // A term beyond the end of the reply has no price: after `answer(1000)`, the second
            // one is undefined.
            options: ({ prices }) =>
              ['1', '2'].map((years, at) => ({ years, price: prices[at], note: '' })),
            selection: ({ years }) => years,
            choose: (record, years) => {
              record.years = years;
            },
          },
          next: '/next',
          ...settings,
        }),
    );

  // The providers are set up without creating an editor, so a test can still override a provider
  // or mock a service first.
  beforeEach(() => {
    replies = [];
    window.scrollTo = () => undefined;
    const documents = { getDocumentdata: () => of(acceptedOutcome({ pdf: '' })) };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        { provide: MATERIAL_ANIMATIONS, useValue: { animationsDisabled: true } },
        { provide: DocumentClient, useValue: documents },
      ],
    });
  });

  // The price of a cover is the difference between two replies, taken for each term: 1100 − 1000 =
  // 100 for one year and 2090 − 1900 = 190 for two.
  it('shows the price of a cover for the chosen term, until the plan changes', () => {
    const quoteEditor = open();
    quoteEditor.switchCover(CASH, true);
    answer(1100, 2090);
    expect(quoteEditor.formatCoverPrice(CASH)).toBe(''); // there is no price without the cover yet
    quoteEditor.switchCover(CASH, false);
    answer(1000, 1900);
    expect(quoteEditor.formatCoverPrice(CASH)).toBe('+ ₹100');
    quoteEditor.chooseTerm('2');
    expect(quoteEditor.formatCoverPrice(CASH)).toBe('+ ₹190');
    // The price for two years was in the last reply, so choosing that term sends no third request
    // and is saved at once.
    expect(replies).toHaveLength(2);
    expect(stored()?.years).toBe('2');

    quoteEditor.chooseOption(PLAN, 'Silver');
    // The difference was worked out for Gold and may not hold for Silver, so it is dropped before
    // any reply arrives.
    expect(quoteEditor.formatCoverPrice(CASH)).toBe('');
    expect(TestBed.inject(MessageService).messages()).toEqual(['Silver has no cover abroad']);
  });

  // Without terms, the totals themselves are compared: 1100 − 1000 = 100. A change other than
  // switching a cover drops the result.
  it('shows the price of a cover if there are no terms, until something else changes', () => {
    const quoteEditor = open({ termChoice: undefined });
    quoteEditor.updatePrice();
    answer(1000);
    quoteEditor.switchCover(CASH, true);
    answer(1100);
    expect(quoteEditor.formatCoverPrice(CASH)).toBe('+ ₹100');
    quoteEditor.changeAndReprice((record) => void (record.plan = 'Silver'));
    expect(quoteEditor.formatCoverPrice(CASH)).toBe('');
  });

  it('restores the prices of covers when the user returns, unless the premium has changed', () => {
    const quoteEditor = open();
    quoteEditor.updatePrice();
    answer(1000, 1900);
    quoteEditor.switchCover(CASH, true);
    answer(1100, 2090);
    // Runs pending effects before a second editor opens on the same storage.
    TestBed.tick();
    expect(open().formatCoverPrice(CASH)).toBe('+ ₹100');
    // The cover prices were kept for a premium of 1100. The stored premium is now 1500, so they no
    // longer belong to this quote.
    sessionStorage.setItem('quote', JSON.stringify({ ...stored(), prices: [1500, 2800] }));
    expect(open().formatCoverPrice(CASH)).toBe('');
  });

  it('stores a choice only with its price', () => {
    const quoteEditor = open();
    quoteEditor.updatePrice();
    answer(1000, 1900);
    quoteEditor.switchCover(CASH, true);
    quoteEditor.chooseTerm('2');
    // The price for two years is known, but it was worked out without the cover. As the request
    // for the cover is still open, the term has to wait for its reply, too.
    expect(stored()).toMatchObject({ cash: false, years: '1' });
    answer(1100, 2090);
    expect(stored()).toMatchObject({ cash: true, years: '2', prices: [1100, 2090] });
  });

  it('requests no price while a choice is missing', () => {
    const quoteEditor = open({
      getMissingChoiceMessage: ({ plan }) => (plan ? '' : 'Choose a plan'),
    });
    quoteEditor.chooseOption(PLAN, '');
    quoteEditor.continueSale();
    // Neither choosing the empty plan nor trying to continue has sent a request.
    expect(replies).toHaveLength(0);
    expect(quoteEditor.missingChoiceMessage()).toBe('Choose a plan');
    quoteEditor.chooseOption(PLAN, 'Gold');
    expect(replies).toHaveLength(1);
  });

  it('requires some fields only to continue, not to share the quote', () => {
    const renewal = textControl();
    const form = new FormGroup({ renewal });
    const quoteEditor = open({ form, fieldsRequiredToContinue: [[renewal, 'Renew it?']] });
    quoteEditor.continueSale();
    // The control has no validator of its own. The error comes from the attempt to continue, which
    // stops before the price is requested.
    expect([renewal.errors, replies.length]).toMatchObject([{ [STEP_ERROR]: 'Renew it?' }, 0]);
    quoteEditor.shareQuote();
    // Sharing removes that error again, as it would otherwise keep the form invalid, and then
    // requests the price.
    expect([renewal.errors, replies.length]).toEqual([null, 1]);
    // Completes the request made for sharing, so that the next one can only come from continuing.
    answer(1000);
    renewal.setValue('Yes');
    quoteEditor.continueSale();
    expect(replies).toHaveLength(2);
  });

  // Here a reply holds a single price, which belongs to the selected term. The other term has none
  // until it is chosen.
  it('requests the price of a term that is priced on request', () => {
    const termChoice: QuoteEditorSettings<Quote, number[]>['termChoice'] = {
      options: ({ years, prices }) =>
        ['1', '2'].map((one) => ({
          years: one,
          price: one === years ? prices[0] : undefined,
          isPricedOnRequest: true,
          note: '',
        })),
      selection: ({ years }) => years,
      choose: (record, years) => {
        record.years = years;
      },
    };
    const quoteEditor = open({ termChoice });
    quoteEditor.updatePrice();
    answer(1000);
    quoteEditor.chooseTerm('2');
    // The last price, 1000, is for one year. Saving the new term now would pair two years with
    // that price.
    expect(stored()?.years).toBe('1');
    answer(1900);
    expect(stored()).toMatchObject({ years: '2', prices: [1900] });
  });

  // Shares the quote, answers the price request and returns the buttons of the share sheet. Until
  // the sheet is rendered, `sheet!` is null and reading from it throws, which makes waitFor try
  // again.
  const sharedIn = async (quoteEditor: QuoteEditor<Quote, number[]>) => {
    quoteEditor.shareQuote();
    answer(1000, 1900);
    return vi.waitFor(() => {
      TestBed.tick();
      const sheet = document.querySelector('ui-share-sheet');
      return [...sheet!.querySelectorAll<HTMLElement>('li button')];
    });
  };

  it('offers sellers only the product’s ways to share', async () => {
    sessionStorage.setItem('auth', '{"agentId":"VM1"}');
    const quoteEditor = open({
      sharing: {
        // This product has no document to share, so the link is the only way left.
        applyRecipient: () => undefined,
        link: { backEnd: { saveGProposerDetails: () => new Subject() } },
      },
    });
    const ways = await sharedIn(quoteEditor);
    expect(ways.map((way) => way.querySelector('strong')!.textContent)).toEqual([
      'Let the customer continue',
    ]);
  });

  it('offers the link even if the seller may not share documents', async () => {
    // Sets just this flag by hand and leaves the others at their defaults.
    vi.spyOn(TestBed.inject(SellerService), 'getSellerFlags').mockReturnValue({
      ...new SellerFlags(),
      isothervisible: false,
    });
    const document = { productName: 'quote', methods: ['download'] } as const;
    const link = { backEnd: { saveGProposerDetails: () => new Subject<never>() } };
    const ways = await sharedIn(
      open({ sharing: { applyRecipient: () => undefined, document, link } }),
    );
    expect(ways).toHaveLength(1);
    const onPaper = open({ sharing: { applyRecipient: () => undefined, document } });
    // With the document ruled out by the flag and no link, nothing is left to share.
    expect(onPaper.canShareQuote).toBe(false);
  });

  // The columns are the test's name, the position of the button in the share sheet (0 for the
  // e-mail, 1 for the link), extra settings for the document, and whether the address is accepted.
  it.each([
    ['refuses a staff address for an e-mail', 0, {}, false],
    [
      'accepts a staff address for an e-mail if the product allows it',
      0,
      { acceptsStaffEmail: true } as const,
      true,
    ],
    ['accepts a staff address for a link', 1, {}, true],
  ])('%s', async (_, at, settings, isTaken) => {
    sessionStorage.setItem('auth', '{"agentId":"VM1"}');
    const paper = { productName: 'quote', methods: ['email'], ...settings } as const;
    const link = { backEnd: { saveGProposerDetails: () => new Subject<never>() } };
    const ways = await sharedIn(open({ sharing: { document: paper, link } }));
    ways[at].click();
    const question = await vi.waitFor(() => {
      TestBed.tick();
      return document.querySelector('ui-recipient-dialog')!.querySelector('form')!;
    });
    // Angular's form controls read a text field on its `input` event, so setting the value alone
    // would leave the control empty.
    const type = (field: string, text: string) => {
      const input = question.querySelector<HTMLInputElement>(`[data-label="${field}"] input`)!;
      input.value = text;
      input.dispatchEvent(new Event('input', { bubbles: true }));
    };
    type("Customer's name", 'Asha Rao');
    type('E-mail', `meera@${environment.RUVIVO_EMAIL_DOMAIN}`);
    question.dispatchEvent(new Event('submit'));
    TestBed.tick();
    // The notice must appear exactly when the address is refused.
    expect(question.textContent.includes('is restricted')).toBe(!isTaken);
  });

  it('shares the price before the form is complete, but no link', async () => {
    const form = new FormGroup({ account: textControl(Validators.required) });
    const sent: object[] = [];
    const quoteEditor = open({
      form,
      sharing: {
        // The comma expression records the request and returns a reply that never comes.
        applyRecipient: () => undefined,
        document: { productName: 'quote', methods: ['download'] },
        link: { backEnd: { saveGProposerDetails: (link) => (sent.push(link), new Subject()) } },
      },
    });
    quoteEditor.shareQuote();
    // The sheet opens without a price request while the form is incomplete.
    expect(replies).toHaveLength(0);
    const link = await vi.waitFor(() => {
      TestBed.tick();
      return [...document.querySelectorAll<HTMLElement>('ui-share-sheet li button')][1];
    });
    link.click();
    // Choosing the link is what checks the form. It is reported as invalid, no recipient is asked
    // for and no link is requested.
    await vi.waitFor(() => expect(TestBed.inject(MessageService).invalidForm()).toBe(form));
    expect(document.querySelector('ui-recipient-dialog')).toBeNull();
    expect(sent).toEqual([]);
  });

  it('shares no price before the form is complete if the product requires that', () => {
    const manager = textControl();
    const form = new FormGroup({ manager });
    const quoteEditor = open({
      form,
      requiresCompleteFormToShare: true,
      sharing: {},
      fieldsRequiredToContinue: [[manager]],
    });
    quoteEditor.shareQuote();
    expect(TestBed.inject(MessageService).invalidForm()).toBe(form);
    form.setValue({ manager: '1001' });
    quoteEditor.shareQuote();
    // The single request comes from the second attempt, so the refused one sent none.
    expect(replies).toHaveLength(1);
  });

  // `saved` plays the back end's copy of the quote, which the customer can change through the
  // link. Each price request overwrites it with the seller's record, so a customer's change
  // survives only if the editor takes over the saved quote first.
  it('keeps the changes of a customer who has the link, even without a reply to the link request', async () => {
    sessionStorage.setItem('auth', '{"agentId":"VM1"}');
    let saved = QUOTE.newRecord();
    const noAnswer: Outcome<never> = { ok: false, messages: [], reason: 'unanswered' };
    let isAnswered = false;
    // Returns a copy, so that later changes to `saved` can't reach the seller's record except
    // through another retrieval.
    const retrieve = () => of(isAnswered ? acceptedOutcome(structuredClone(saved)) : noAnswer);
    const take = (record: Quote, quote: Quote) => void Object.assign(record, quote);
    const rules = {
      findFirstIncompleteScreen: () => '',
      savedQuotes: { retrieve, applySavedQuote: take },
    };
    // TestBed accepts overrides only until the first injection, so this has to come before `open`.
    TestBed.overrideProvider(SALE_RULES, { useValue: rules });
    const send = (record: Quote) => {
      saved = structuredClone(record);
      return of(acceptedOutcome([1000, 1900]));
    };
    const saveGProposerDetails = vi.fn(() => of<Outcome<string>>(noAnswer));
    const link = { backEnd: { saveGProposerDetails } };
    const quoteEditor = open({
      priceStep: { send },
      sharing: { applyRecipient: () => undefined, link },
    });

    const asked = vi.spyOn(TestBed.inject(MatDialog), 'open');
    const chosen = { afterDismissed: () => of('link') } as MatBottomSheetRef;
    vi.spyOn(TestBed.inject(MatBottomSheet), 'open').mockReturnValue(chosen);
    // Runs `change` at the moment the recipient dialog opens, as if the customer edited the quote
    // while the seller fills it in.
    const shareWhile = async (change: () => void) => {
      asked.mockImplementationOnce(() => {
        change();
        return { afterClosed: () => of({}) } as MatDialogRef<unknown>;
      });
      // Forgets the calls of earlier shares, so that the wait below ends only with a call from
      // this one.
      saveGProposerDetails.mockClear();
      quoteEditor.shareQuote();
      await vi.waitFor(() => expect(saveGProposerDetails).toHaveBeenCalled());
    };
    asked.mockReturnValueOnce({ afterClosed: () => of({}) } as MatDialogRef<unknown>);
    quoteEditor.shareQuote();
    const { messages } = TestBed.inject(MessageService);
    await vi.waitFor(() => expect(messages()).toEqual(['The link was not sent']));
    // While the saved quote can't be retrieved, no link is requested.
    expect(saveGProposerDetails).not.toHaveBeenCalled();
    isAnswered = true;
    // This link request goes out but gets no answer, so the customer may have the link all the
    // same.
    await shareWhile(() => undefined);
    // One change is made before the quote is shared again, and the other while the dialog is open.
    // Both must survive.
    saved.years = '2';
    await shareWhile(() => (saved.plan = 'Silver'));
    expect(saved).toMatchObject({ years: '2', plan: 'Silver' });
  });

  it('opens the messaging app with the country code in the number', async () => {
    const opened = vi.spyOn(window, 'open').mockReturnValue(window);
    const paper = { productName: 'quote', methods: ['message'] } as const;
    const quoteEditor = open({ sharing: { applyRecipient: () => undefined, document: paper } });
    (await sharedIn(quoteEditor)).at(-1)!.click();
    // The first request was for opening the sheet. Choosing the messaging app requests the price
    // again before anything is sent.
    await vi.waitFor(() => expect(replies).toHaveLength(2));
    answer(1000, 1900);
    // The product's customer has a ten-digit number without a country code, so the 91 in front
    // must have been added on the way.
    expect(opened).toHaveBeenCalledWith(expect.stringMatching(/send\?phone=919822014321$/));
  });
});

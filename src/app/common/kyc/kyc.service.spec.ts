/*
 * Runs the KYC service against a fake HTTP back end, router and dialog, and checks which requests
 * go out, what the sale's record holds afterwards and which page opens. A test builds a sale with
 * `open`, starts a check, then plays the back end with `answer`, which has to follow the order of
 * the service's requests: token, search, sometimes the state, then the save. The fakes read shared
 * variables such as `rules`, `pan` and `homeAnswer`, so a test sets these before the step that
 * reads them. Where a test ends its requests with `http.verify()`, it proves that nothing else was
 * sent.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { Router } from '@angular/router';
import { of } from 'rxjs';
import { acceptedOutcome, Outcome } from '../backend/outcome';
import { createFieldOmitter } from '../backend/request-body';
import { ProductKyc } from '../product/product-kyc';
import { CurrentSale } from '../record/current-sale';
import { MessageService } from '../record/message.service';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { HomeAnswer, HomeQuestionData } from './home-question.component';
import './home-question.component'; // otherwise the first question would wait for this import
import { KycService } from './kyc.service';
import { DETAILS_RECORD_KYC, DetailsRecord } from './shared-kyc';

interface Proposal extends DetailsRecord {
  quoteId: string;
  price: number;
  proposerDetails: {
    address1?: string;
    city?: string;
    state?: string;
    pinCode?: string;
    panNumber?: string;
  };
  note?: string;
}

const ARVIND = {
  firstName: 'Arvind',
  lastName: 'Rao',
  birthDate: '14/03/1978',
  mobile: '9812044321',
  email: 'a@b.in',
  pan: 'ABCPM4321K',
};
/**
 * Has no PAN of its own, so `customer` falls back to the `pan` variable. Tests make variants by
 * spreading this object and compare records with it, so it must not be changed in place.
 */
const PROPOSAL: Proposal = {
  quoteId: 'Q1',
  price: 500,
  proposerDetails: { city: 'Pune', state: 'Maharashtra' },
  insuredDetails: [],
};
const KYC: ProductKyc<Proposal> = {
  ...DETAILS_RECORD_KYC,
  key: '',
  saveEndpoint: { base: 'EKYC_PATH', path: '/save' },
};
/**
 * With `address` set, the service keeps the register's home after a search and may ask where the
 * proposer lives. Without a `priceRequest`, it looks up the state only if the two towns differ.
 */
const ASKED: Partial<ProductKyc<Proposal>> = {
  address: {
    readAddress: ({ proposerDetails }) => proposerDetails,
    applyAddress: ({ proposerDetails }, home) => void Object.assign(proposerDetails, home),
  },
};
/**
 * With `priceRequest` set, a new address needs a price before it is saved, and the state is
 * settled for any town that the register returns, because the price depends on it.
 */
const PRICED: Partial<ProductKyc<Proposal>> = {
  ...ASKED,
  priceRequest: {
    endpoint: { base: 'EKYC_PATH', path: '/price' },
    numberFields: { price: true },
    // The return value decides whether the address is accepted. `{ price: 600 }` sets 600 and
    // returns true. An empty reply counts as 0, so the record keeps its 500 and the service
    // refuses the address.
    applyPrice: (record, { price = 0 }: { price?: number }) => {
      record.price = price || record.price;
      return !!price;
    },
  },
};
/**
 * Has no state, so the service has to look one up before it can ask about this town.
 */
const IN_KOCHI = { address1: '27 Station Road', city: 'KOCHI' };
const FOUND = { kycStatus: true, kycDetails: IN_KOCHI };
const NOT_FOUND = { kycStatus: false };

const SAVED = { result: { Success: true }, data: {} };
const KERALA = { code: 'S-0001', data: { state: 'Kerala' } };

/**
 * `answer` looks for these texts anywhere in the URL, query included. The city in `STATE` is in
 * capitals because the service converts it before the lookup.
 */
const TOKEN = '/generateKYCToken';
const SEARCH = '/v1/searchDownloadKYCDetails';
const STATUS = '/v1/getKycStatusResults';
const STATE = '/LookupService/SearchState?city=KOCHI';
const SAVE = '/save';
const PRICE = '/price';

describe('KycService', () => {
  let kyc: KycService;
  let http: HttpTestingController;
  let opened: string[];
  // `customer` reads this at each call, so assigning it in the middle of a test acts like entering
  // another PAN.
  let pan: string;
  /** The questions that were asked, and the answer to them. */
  let asked: HomeQuestionData[];
  // Not reset before each test, so a test that reaches the question has to set its own answer
  // first.
  let homeAnswer: HomeAnswer;
  let rules: SaleRules<Proposal, Proposal> | undefined;

  beforeEach(() => {
    window.scrollTo = () => undefined;
    opened = [];
    pan = ARVIND.pan;
    asked = [];
    rules = { findFirstIncompleteScreen: () => '' };
    // Answers at once with the value that `homeAnswer` has when the dialog opens, and keeps the
    // question's data for the assertions.
    const dialogs = {
      open: (_: unknown, { data }: { data: HomeQuestionData }) => {
        asked.push(data);
        return { afterClosed: () => of(homeAnswer) };
      },
    };
    // The old query is there to show that the return address for the provider's page is built from
    // the path alone.
    const router = {
      url: '/summary?quoteId=old',
      // `push` returns the new length, which is at least 1, so the promise resolves to a truthy
      // value like a successful navigation.
      navigateByUrl: (address: string) => Promise.resolve(opened.push(address)),
    };
    // The factory reads `rules` when the token is first injected, not here. A test can therefore
    // assign other rules, as long as it does so before it calls `open`.
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: Router, useValue: router },
        { provide: MatDialog, useValue: dialogs },
        { provide: SALE_RULES, useFactory: () => rules },
      ],
    });
    kyc = TestBed.inject(KycService);
    http = TestBed.inject(HttpTestingController);
    sessionStorage.setItem('auth', JSON.stringify({ userName: 'agent' }));
  });

  // Builds a sale whose KYC settings are the defaults with `own` spread over them, so a test names
  // only the settings it is about.
  const open = (own: Partial<ProductKyc<Proposal>> = {}, newRecord = PROPOSAL) =>
    TestBed.runInInjectionContext(
      () =>
        new CurrentSale<Proposal>({
          name: '',
          kind: '',
          recordKey: 'record',
          requestBody: createFieldOmitter('note'),
          root: '/sale',
          steps: {},
          priceScreen: '',
          summaryScreen: 'summary',
          searchScreens: [],
          consent: { key: '', base: 'EKYC_PATH' },
          kyc: { ...KYC, ...own },
          newRecord: () => newRecord,
          quoteId: (record) => record.quoteId,
          premium: ({ price }) => price,
          termText: () => '',
          coverText: () => '',
          // The entered details are spread last, so a name in the record replaces Arvind's. An
          // empty `panNumber` stays empty, because `??` falls back to `pan` only for a missing
          // value.
          customer: ({ proposerDetails }) => ({
            ...ARVIND,
            pan: proposerDetails.panNumber ?? pan,
            ...proposerDetails,
          }),
        }),
    );

  /** Answers the requests in turn, and returns their bodies. Without a reply, a request fails. */
  const answer = (...replies: [string, object | undefined][]) =>
    replies.map(([address, reply]) => {
      // Throws unless exactly one open request matches. As each reply is delivered before the next
      // entry is looked up, a later entry can match a request that the former reply has caused.
      const call = http.expectOne(({ urlWithParams }) => urlWithParams.includes(address));
      if (reply) call.flush(reply);
      else call.error(new ProgressEvent('error'));
      return call.request.body as Proposal;
    });
  // For requests that follow the home question. The service imports the dialog and waits for the
  // busy overlay first, so the request isn't there yet, and `answer` is retried until it stops
  // throwing.
  const later = (address: string, reply: object) =>
    vi.waitFor(() => answer([address, reply])[0], 4000);
  // Returns the raw JSON, so an expected text has quotation marks inside the string. Null means
  // that no message was stored.
  const storedMessage = () => sessionStorage.getItem('message');
  const stored = () => JSON.parse(sessionStorage.getItem('record')!) as Proposal;

  it('searches the register for the proposer with a token', () => {
    kyc.checkKycAndOpenSummary(open());
    const [token, search] = answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND]);
    const asked = { appId: 'Ravodod', appKey: 'Zorvmek', customerName: 'ArvindRao' };
    expect(token).toEqual({ ...asked, dob: '14/03/1978' });
    // Compares the body as it looks after serialization, where fields with the value undefined are
    // gone.
    expect(JSON.parse(JSON.stringify(search))).toEqual({
      ...asked,
      mobileNo: '9812044321',
      emailId: 'a@b.in',
      panNumber: 'ABCPM4321K',
      dob_doi: '14/03/1978',
      userName: 'agent',
      quoteNo: 'Q1',
      customerType: 'Individual',
      returnURL: '',
      token: 'T',
      appName: 'Ravodod',
      policyNo: 'Q1',
      uniqueId: 'Q1',
    });
  });

  it('searches for a customer in the name of the agent who made the quote', () => {
    // Without the agent's own login, the name has to come from the other entry.
    sessionStorage.removeItem('auth');
    sessionStorage.setItem('userLoginAuth', '{"userName":"lender"}');
    kyc.checkKycAndOpenSummary(open());
    const [, search] = answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND]);
    expect(search).toMatchObject({ userName: 'lender' });
  });

  // A reply that the proposer wasn't found is a conclusive failure. It always goes into the record
  // as “No”, but the summary mentions it only if the product sets `showsFailureOnSummary`.
  it.each([
    ['', {}, null],
    [', and shows this', { showsFailureOnSummary: true }, '"Kyc Verification Failed"'],
  ] as const)('saves that a check has failed%s', (_, own, message) => {
    // `requestBody` removes `note`, so it must be missing from the request and still be in the
    // stored record. This shows that the service stores its own record and not the body it sent.
    kyc.checkKycAndOpenSummary(open(own, { ...PROPOSAL, note: 'only here' }));
    const [, , sent] = answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND], [SAVE, SAVED]);
    expect(sent).toEqual({ ...PROPOSAL, eKYCVerified: 'No' });
    expect(stored()).toEqual({ ...sent, note: 'only here' });
    expect(storedMessage()).toBe(message);
    expect(opened).toEqual(['/sale/summary']);
  });

  // Names are normalized before they are compared, so “ARVIND Rao” equals “Arvind Rao”, while
  // “Arvind K Rao” counts as replaced.
  it.each([
    ['ARVIND', null],
    ['Arvind K', '"We changed the name to the one in the KYC register"'],
  ])('reports a name from the register only if it differs: %s', (firstName, message) => {
    kyc.checkKycAndOpenSummary(open());
    const kycDetails = { firstName, lastName: 'Rao' };
    answer([TOKEN, { token: 'T' }], [SEARCH, { kycStatus: true, kycDetails }], [SAVE, SAVED]);
    expect(storedMessage()).toBe(message);
  });

  // The service compares first name, last name and PAN before and after the merge. A new PIN code
  // isn't part of that key and is merged into the save. Another first name changes the key, so the
  // service refuses to go on.
  it.each<[string, Proposal['proposerDetails'] & { firstName?: string }, boolean]>([
    ['saves another PIN code', { pinCode: '411038' }, true],
    ['saves nothing for another proposer', { firstName: 'Sunita' }, false],
  ])('%s that another user has entered during the search', (_, changes, isSaved) => {
    // `retrieve` reads this variable at each call, so assigning it later acts like a save by
    // another user.
    let saved = PROPOSAL;
    const applySavedQuote = (record: Proposal, quote: Proposal) =>
      void Object.assign(record, quote);
    rules = {
      savedQuotes: { retrieve: () => of(acceptedOutcome(saved)), applySavedQuote },
      findFirstIncompleteScreen: () => '',
    };
    const currentSale = open();
    // Loads the quote before it changes, so that the later merge can tell the other user's entry
    // from what was there before.
    currentSale.refreshMergeBaseAndCheckPaid().subscribe();
    kyc.checkKycAndOpenSummary(currentSale);
    answer([TOKEN, { token: 'T' }]);
    // The order matters: the search is still open here, so the change falls between its start and
    // the merge that precedes the save.
    saved = { ...PROPOSAL, proposerDetails: { ...PROPOSAL.proposerDetails, ...changes } };
    answer([SEARCH, { kycStatus: true, kycDetails: {} }]);
    if (isSaved) expect(answer([SAVE, SAVED])[0].proposerDetails).toMatchObject(changes);
    http.verify();
    const text = TestBed.inject(MessageService).messages().join();
    expect(text).toBe(isSaved ? '' : 'The proposer has changed. Check the proposal, then continue');
  });

  // The merge before the save brings in the payment. The service then takes over the merged record
  // as it is, without the register's details or a verification flag, and still opens the summary.
  it('saves nothing over a quote that was paid during the search', () => {
    let saved: Proposal & { isPaymentDone?: string } = PROPOSAL;
    const applySavedQuote = (record: Proposal, quote: Proposal) =>
      void Object.assign(record, quote);
    rules = {
      savedQuotes: { retrieve: () => of(acceptedOutcome(saved)), applySavedQuote },
      findFirstIncompleteScreen: () => '',
    };
    kyc.checkKycAndOpenSummary(open());
    answer([TOKEN, { token: 'T' }]);
    saved = { ...PROPOSAL, isPaymentDone: 'Yes' };
    answer([SEARCH, FOUND]);
    http.verify();
    expect(stored()).toEqual(saved);
    expect(storedMessage()).toContain('The premium has been paid');
    expect(opened).toEqual(['/sale/summary']);
  });

  it('saves nothing on a page that cannot load the saved quote', () => {
    // Without rules the latest quote can't be merged, and the service saves only after a
    // successful merge. The refusal also keeps the summary from opening.
    rules = undefined;
    kyc.checkKycAndOpenSummary(open());
    answer([TOKEN, { token: 'T' }], [SEARCH, FOUND]);
    http.verify();
    expect(opened).toEqual([]);
  });

  // The missing PAN is tested before `showsFailureOnSummary`, so the message stays empty although
  // the product wants one. The failure itself is still saved.
  it('does not report a failed check of a proposer without a PAN', () => {
    pan = '';
    kyc.checkKycAndOpenSummary(open({ showsFailureOnSummary: true }));
    answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND], [SAVE, SAVED]);
    expect(storedMessage()).toBeNull();
    expect(opened).toEqual(['/sale/summary']);
  });

  // For a failure that stays local, the service skips both the merge and the save, and only writes
  // “No” into the record in the browser.
  it('does not send a failed check to a back end that does not need it', () => {
    kyc.checkKycAndOpenSummary(open({ keepsFailureLocal: true }));
    answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND]);
    http.verify();
    expect(stored()).toEqual({ ...PROPOSAL, eKYCVerified: 'No' });
    expect(opened).toEqual(['/sale/summary']);
  });

  describe('when the register has another town', () => {
    // The state is deliberately different from the one that goes with the town, so a test can tell
    // whether a state came from the entry or from the register.
    const TYPED = { address1: '14 Lake View Road', city: 'Pune', state: 'Goa', pinCode: '411038' };
    const lines = { address1: '27 Station Road', address2: '', address3: '', address4: '' };
    // The register's home as the dialog gets it: “KOCHI” becomes “Kochi”, the state comes from the
    // lookup, and parts that the register didn't send are empty strings.
    const THERE = { ...lines, city: 'Kochi', state: 'Kerala', pinCode: '' };
    // Plays a successful search up to the first save. That save must still contain the typed
    // address, because the register's home replaces it only after the user has agreed.
    const find = (own: Partial<ProductKyc<Proposal>>, kycDetails: object, state?: object) => {
      const currentSale = open(own, { ...PROPOSAL, cKYCNumber: 'typed', proposerDetails: TYPED });
      kyc.checkKycAndOpenSummary(currentSale);
      answer([TOKEN, { token: 'T' }], [SEARCH, { kycStatus: true, kycDetails }]);
      // Pass `state` only if a lookup is expected. An unexpected lookup would hold back the save,
      // and the next `answer` would fail.
      if (state) answer([STATE, state]);
      const [{ proposerDetails }] = answer([SAVE, SAVED]);
      expect(proposerDetails).toMatchObject(TYPED);
      return currentSale;
    };
    const isOpen = (count = 1) => vi.waitFor(() => expect(opened).toHaveLength(count), 4000);

    // For “PUNE” the entered state “Goa” replaces the register's “GA” without a lookup, because
    // the towns are equal after normalization. For Kochi, the lookup's “Kerala” replaces “KL”. If
    // the lookup finds nothing, there is no state, so the service keeps no registered home and has
    // nothing to ask about.
    it.each<[string, object, object, object?]>([
      [
        'the same town',
        { address1: '27 Station Road', city: 'PUNE', state: 'GA' },
        { permanentState: 'Goa' },
      ],
      ['no town', { address1: '27 Station Road' }, {}],
      [
        'a town without a street',
        { city: 'Kochi', state: 'KL' },
        { permanentState: 'Kerala' },
        KERALA,
      ],
      ['a town without a known state', IN_KOCHI, {}, { code: 'E-0010' }],
    ])('does not ask about %s', (_, details, told, state) => {
      const currentSale = find(PRICED, details, state);
      expect(currentSale.value().proposerDetails).toMatchObject({ ...TYPED, ...told });
      // The search found the proposer but returned no KYC number, so the typed number must be
      // wrong and is removed.
      expect(stored().cKYCNumber).toBe('');
      expect(storedMessage()).toBeNull();
      expect(opened).toEqual(['/sale/summary']);
    });

    // The answer is remembered as town and PIN code. Another street leaves both as they were, so
    // the summary's address is returned at once. Another PIN code or town no longer matches, and
    // the question is asked again.
    it('keeps the entered address, and asks again only after another town or PIN code', async () => {
      homeAnswer = 'as entered';
      const currentSale = find(PRICED, IN_KOCHI, KERALA);
      await isOpen();
      expect(asked).toMatchObject([
        { firstName: 'Arvind', enteredHome: TYPED, registeredHome: THERE },
      ]);
      expect(stored().proposerDetails).toMatchObject({ ...TYPED, permanentCity: 'KOCHI' });
      expect(storedMessage()).toBeNull();
      currentSale.editRecord((copy) => void (copy.proposerDetails.address1 = '9 Hill Street'));
      // This address is returned and not navigated to, so it adds nothing to `opened`.
      expect(kyc.checkKycAndOpenSummary(currentSale)).toBe('/sale/summary');
      // One page and one question are already counted, so the first change brings both counts to 2
      // and the second to 3. The call returns undefined because the page opens only after the
      // answer.
      for (const [at, change] of [{ pinCode: '682011' }, { city: 'Mumbai' }].entries()) {
        currentSale.editRecord((copy) => void Object.assign(copy.proposerDetails, change));
        expect(kyc.checkKycAndOpenSummary(currentSale)).toBeUndefined();
        await isOpen(at + 2);
        expect(asked).toHaveLength(at + 2);
      }
      // The proposer is verified by now, and “as entered” changes nothing in the record, so there
      // is neither a new search nor another save.
      http.verify();
    });

    // The order is price first, then save, so that the saved quote never has the new address with
    // the old price. The difference between 500 and 600 also causes the message and the flag for
    // the changed zone.
    it("takes the register's address, with its price", async () => {
      homeAnswer = { ...THERE, pinCode: '682001' };
      find(PRICED, IN_KOCHI, KERALA);
      const priced = await later(PRICE, { price: 600 });
      expect(priced).toMatchObject({ process: 'calculatePremium', proposerDetails: homeAnswer });
      expect(priced).not.toHaveProperty('note');
      const [saved] = answer([SAVE, SAVED]);
      expect(saved).toMatchObject({ price: 600, eKYCVerified: 'Yes', proposerDetails: homeAnswer });
      expect(stored()).toMatchObject({ price: 600, proposerDetails: homeAnswer });
      // `process` is added only to the bodies of the price and save requests. The record that the
      // service stores is the copy without it.
      expect(stored()).not.toHaveProperty('process');
      expect(storedMessage()).toBe('"In Kochi, the price is now ₹600 instead of ₹500"');
      expect(sessionStorage.getItem('iszoneChanged')).toBe('"true"');
      expect(opened).toEqual(['/sale/summary']);
    });

    // Before it uses the answer, the service merges the saved quote again. A changed note is kept
    // and the move goes on. A payment ends the move before a price is requested, but the summary
    // still opens.
    it.each<[string, Partial<Proposal & { isPaymentDone: string }>, boolean]>([
      ['keeps what another user has changed while the question was open', { note: 'new' }, true],
      [
        'does not change the address of a quote that was paid meanwhile',
        { isPaymentDone: 'Yes' },
        false,
      ],
    ])('%s', async (_, changes, isMoved) => {
      homeAnswer = { ...THERE, pinCode: '682001' };
      let saved: Proposal = { ...PROPOSAL, proposerDetails: TYPED };
      const applySavedQuote = (record: Proposal, quote: Proposal) =>
        void Object.assign(record, quote);
      rules = {
        savedQuotes: { retrieve: () => of(acceptedOutcome(saved)), applySavedQuote },
        findFirstIncompleteScreen: () => '',
      };
      const currentSale = find(PRICED, IN_KOCHI, KERALA);
      // Set after the first save and before the dialog appears, because the dialog is loaded
      // asynchronously. The change therefore reaches the second merge, not the first.
      saved = { ...currentSale.value(), ...changes };
      if (isMoved) {
        await later(PRICE, { price: 600 });
        answer([SAVE, SAVED]);
      }
      await isOpen();
      http.verify();
      const { city } = isMoved ? homeAnswer : TYPED;
      expect(stored()).toMatchObject({ ...changes, proposerDetails: { city } });
    });

    // The new address is written to a clone first. When the price is refused, nothing is saved,
    // the record keeps its address and its 500, and the user stays on the page.
    it('refuses an address without a price', async () => {
      homeAnswer = { ...THERE, pinCode: '682001' };
      const currentSale = find(PRICED, IN_KOCHI, KERALA);
      await later(PRICE, {});
      http.verify();
      expect(TestBed.inject(MessageService).messages()[0]).toContain('No price is available');
      expect(currentSale.value()).toMatchObject({ price: 500, proposerDetails: TYPED });
      expect(opened).toEqual([]);
    });

    // An undefined answer ends the request without a value, so neither the reply nor the next step
    // is processed.
    it('opens no page if the user leaves instead of answering', async () => {
      homeAnswer = undefined;
      find(ASKED, IN_KOCHI, KERALA);
      // Waits for the question, because `opened` stays empty and gives nothing to wait for.
      await vi.waitFor(() => expect(asked).toHaveLength(1), 4000);
      http.verify();
      expect(opened).toEqual([]);
    });
  });

  // An empty token ends the check before the search. In both cases the outcome isn't a definite
  // failure, so the message differs from the one for a proposer who wasn't found, but the record
  // is still saved and the sale continues.
  it.each<[string, ...[string, object | undefined][]]>([
    ['no token', [TOKEN, { token: '' }]],
    ['no reply to the search', [TOKEN, { token: 'T' }], [SEARCH, undefined]],
  ])('continues after %s, and says so', (_, ...replies) => {
    kyc.checkKycAndOpenSummary(open());
    answer(...replies, [SAVE, SAVED]);
    expect(storedMessage()).toContain('The KYC check gave no result');
    expect(opened).toEqual(['/sale/summary']);
  });

  it.each([
    ['continues without the result of an automatic search', false, 1],
    ['keeps waiting if the user has started the search', true, 0],
  ])('%s, after 20 seconds without a reply', (_, waitsWithoutTimeLimit, saves) => {
    // Has to come before the check starts, or the time limit would run on the real clock.
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    // `match` also takes the requests it finds off the open list, so each call counts only
    // requests that are new since the last one.
    const saved = () => http.match(({ url }) => url.endsWith(SAVE)).length;
    kyc.checkKycAndOpenSummary(open(), { waitsWithoutTimeLimit });
    answer([TOKEN, { token: 'T' }]);
    // The limit is 20,000 ms: nothing may be saved at 19,000, and the last 1,000 reach it exactly.
    // With `waitsWithoutTimeLimit`, no timeout is added at all.
    vi.advanceTimersByTime(19_000);
    expect(saved()).toBe(0);
    vi.advanceTimersByTime(1000);
    expect(saved()).toBe(saves);
  });

  // If a positive result can't be saved, the service drops the register's details and marks the
  // record “No”, so that the check can be repeated. It shows a refusal's text, but stays silent
  // after a lost reply, because the save may have worked. After a failed check, there is no result
  // worth reporting as lost.
  it.each<[string, object, object | undefined, string | null]>([
    ['refused', FOUND, { result: { message: 'Too long a name' } }, 'Too long a name'],
    ['saved without a reply', FOUND, undefined, null], // the summary checks again
    ['a failed check, and refused', NOT_FOUND, { result: { message: 'No' } }, null],
  ])('continues with the saved record when the result is %s', (_, found, reply, told) => {
    const currentSale = open();
    kyc.checkKycAndOpenSummary(currentSale);
    answer([TOKEN, { token: 'T' }], [SEARCH, found], [SAVE, reply]);
    expect(currentSale.value()).toEqual({ ...PROPOSAL, eKYCVerified: 'No' });
    if (told) expect(storedMessage()).toContain(`save the result of the KYC check. ${told}`);
    else expect(storedMessage()).toBeNull();
    expect(opened).toEqual(['/sale/summary']);
  });

  // An incomplete proposal can't be saved. If name and PAN match, the service keeps only the
  // verification and the KYC number, not the address. “Sunita” would change the proposer, so the
  // result is dropped and the reason is shown.
  it.each([
    ['Arvind', 'Yes', null],
    [
      'Sunita',
      'No',
      expect.stringContaining(
        'save the result of the KYC check. Some details of this proposal did not load',
      ),
    ],
  ])(
    'saves no result with an incomplete proposal, when the register finds %s',
    (firstName, ...result) => {
      const currentSale = open({ canBeSaved: () => false });
      kyc.checkKycAndOpenSummary(currentSale);
      const kycDetails = { ...IN_KOCHI, firstName, lastName: 'Rao' };
      answer([TOKEN, { token: 'T' }], [SEARCH, { ...FOUND, kycDetails }]);
      http.verify();
      const { eKYCVerified, ...others } = currentSale.value();
      expect([eKYCVerified, storedMessage()]).toEqual(result);
      expect(others).toEqual(PROPOSAL);
      expect(opened).toEqual(['/sale/summary']);
    },
  );

  it('skips the check of verified proposers, and keeps micro-site customers on the screen', () => {
    const verified = { ...PROPOSAL, eKYCVerified: 'Yes' };
    expect(kyc.checkKycAndOpenSummary(open({}, verified))).toBe('/sale/summary');
    // For a customer who stays, the callback's return value replaces the summary's address, and
    // without a callback there is none. A `returnURL` means that the check began on the summary,
    // so this setting is then ignored.
    const customer = open({ staysOnProposerScreen: () => true }, verified);
    expect(kyc.checkKycAndOpenSummary(customer)).toBeUndefined();
    expect(kyc.checkKycAndOpenSummary(customer, { onStayOnProposerScreen: () => '/otp' })).toBe(
      '/otp',
    );
    expect(kyc.checkKycAndOpenSummary(customer, { returnURL: 'http://app/summary' })).toBe(
      '/sale/summary',
    );
    const elsewhere = open({ summaryAddress: () => '/other/summary' }, verified);
    expect(kyc.checkKycAndOpenSummary(elsewhere)).toBe('/other/summary');
  });

  it('searches for a KYC number, and applies the result', () => {
    const currentSale = open();
    let shown = 0;
    const verify = (reply: object) => {
      kyc.verifyekyc(currentSale, '5001', () => shown++);
      return answer([TOKEN, { token: 'T' }], [SEARCH, reply]);
    };
    const [token, search] = verify(NOT_FOUND);
    expect(token).toMatchObject({ redirectedUrl: '', token: 'string' });
    expect(search).toMatchObject({ ckycNo: '5001', panNumber: '', token: 'T' });
    // A search without a result is a refusal here, so the record isn't even marked “No”. The check
    // for the summary does mark it.
    expect(currentSale.value()).toEqual(PROPOSAL);

    // A PAN in the reply also sets `validatePan`, because it comes from the register and not from
    // the form.
    verify({ kycStatus: true, kycDetails: { ckycNo: '5001', panNumber: 'ABCPM4321K' } });
    expect(currentSale.value()).toMatchObject({
      eKYCVerified: 'Yes',
      cKYCNumber: '5001',
      proposerDetails: { panNumber: 'ABCPM4321K', validatePan: 'Yes' },
    });
    expect(shown).toBe(1);
  });

  it('clears the details that the register had of a former proposer', () => {
    const told = { middleName: 'K', permanentAddress3: 'Near the temple', permanentCity: 'Kochi' };
    const proposerDetails = { ...PROPOSAL.proposerDetails, ...told };
    const currentSale = open({}, { ...PROPOSAL, eKYCVerified: 'Yes', proposerDetails });
    // An edit that changes nothing keeps the details while the PAN is the same. After the change
    // of `pan` below, the same empty edit clears them and withdraws the verification. The typed
    // city stays, because it didn't come from the register.
    currentSale.editRecord(() => undefined);
    expect(currentSale.value().proposerDetails).toMatchObject(told);
    pan = 'ABCPR9999K';
    currentSale.editRecord(() => undefined);
    const nothing = { middleName: '', permanentAddress3: '', permanentCity: '', city: 'Pune' };
    expect(currentSale.value()).toMatchObject({ eKYCVerified: 'No', proposerDetails: nothing });
  });

  it("opens the provider's own check only at a web address", () => {
    const currentSale = open({ quoteIdParameter: 'quoteId' });
    // A missing address and a script address are both answered with a message instead of a
    // navigation.
    for (const reply of [{}, { url: 'javascript:alert(1)' }]) {
      kyc.openKycProviderPage(currentSale);
      expect(answer(['/v1/generateLink', reply])).toEqual([
        {
          customerType: 'I',
          returnURL: new URL('./summary?quoteId=UTE%3D&fromKyc=true', document.baseURI).href,
          dateOfBirth: '14/03/1978',
          panNumber: 'ABCPM4321K',
          uniqueId: 'Q1',
        },
      ]);
      expect(TestBed.inject(MessageService).messages()[0]).toContain("can't open");
    }
  });

  let outcome: Outcome<unknown> | undefined;
  /** Applies the result of the provider's own check. */
  const enter = (
    currentSale: CurrentSale<Proposal>,
    how: 'getAndSaveKycResult' | 'getAndSaveEarlierResult',
    agent = {},
  ) => {
    // Reset so that a call which emits nothing can't pass with the outcome of an earlier one.
    outcome = undefined;
    kyc[how](currentSale, agent).subscribe((found) => {
      outcome = found;
      // Every outcome can be passed on, because this method ignores one that is neither a pass nor
      // a definite failure.
      kyc.applyAndStoreKycOutcome(currentSale, found);
    });
  };

  const PASSED = { applicationStatus: 'Success', pan: 'ABCPM4321K', lastName: 'Rao' };
  it.each([
    ['Success', PASSED, { eKYCVerified: 'Yes', proposerDetails: { panNumber: 'ABCPM4321K' } }],
    ['Failure', { applicationStatus: 'Failure' }, { eKYCVerified: 'No' }],
  ])(
    "applies the result %s of the provider's own check, and saves it in the agent's name",
    (status, reply, expected) => {
      // With this setting a failure is saved, too. `ok` tells whether the check was passed, not
      // whether the save worked.
      const currentSale = open({ savesProviderResult: true });
      const agent = { agentId: 'A1' };
      enter(currentSale, 'getAndSaveKycResult', agent);
      const [, sent] = answer([STATUS, reply], [SAVE, SAVED]);
      // The agent's data goes only into the request, so it must not turn up in the stored record.
      expect(sent).toMatchObject({ ...expected, authenticationData: agent });
      expect(stored()).toMatchObject(expected);
      expect(stored()).not.toHaveProperty('authenticationData');
      expect(outcome?.ok).toBe(status === 'Success');
    },
  );

  // Each row has the entered name, whether the quote is paid, what the provider reports, and the
  // effect. The same PAN allows another spelling such as “Aravind”, but not “Sunita”. A changed
  // full name has to be saved, or the next load would undo it: “Arvind Rao” becomes “Arvind Kumar
  // Rao”, while “Arvind Kumar” plus “Rao” is already equal. A paid quote is never saved again
  // here.
  it.each<[string, string, object, 'is saved' | 'counts' | 'is somebody else']>([
    ['Arvind|Rao', 'No', { middleName: 'Kumar' }, 'is saved'],
    ['Arvind|Rao', 'Yes', { middleName: 'Kumar' }, 'counts'],
    ['Arvind Kumar|Rao', 'No', { middleName: 'Kumar' }, 'counts'],
    ['Arvind Rao|', 'No', { middleName: 'Kumar' }, 'is saved'],
    ['Aravind|Rao', 'No', { firstName: 'Arvind' }, 'is saved'],
    ['Arvind|Rao', 'No', { firstName: 'Sunita' }, 'is somebody else'],
    ['Aravind|Rao', 'No', { pan: 'ABCPR9999K' }, 'is somebody else'],
    ['Arvind|Rao|Form 60', 'No', { pan: 'ABCPR9999K' }, 'is saved'],
    ['Arvind|Rao|Form 60', 'Yes', { pan: 'ABCPR9999K' }, 'counts'],
    ['Sunita|Rao|Form 60', 'No', { pan: 'ABCPR9999K' }, 'is somebody else'],
  ])(
    "%s, paid: %s, does not return from the provider's own check: its result %o %s",
    (name, isPaymentDone, told, result) => {
      const [firstName, lastName, paper] = name.split('|');
      // A third part in the name stands for a proposer without a PAN. The service then compares
      // only the names and may take over the provider's PAN.
      const panNumber = paper ? '' : ARVIND.pan;
      const proposerDetails = { ...PROPOSAL.proposerDetails, firstName, lastName, panNumber };
      const currentSale = open({}, { ...PROPOSAL, proposerDetails, isPaymentDone } as Proposal);
      enter(currentSale, 'getAndSaveEarlierResult');
      answer([STATUS, { ...PASSED, firstName: 'Arvind', ...told }]);
      if (result === 'is saved') {
        // Only the differences have to be in the saved proposer. If the row gives no other PAN,
        // the usual one is expected.
        const { pan: panNumber = ARVIND.pan, ...name } = told as { pan?: string };
        expect(answer([SAVE, SAVED])[0].proposerDetails).toMatchObject({ ...name, panNumber });
      }
      http.verify();
      if (result === 'counts') {
        // Puts the old entries back, including an empty PAN. The check has to survive this, which
        // is why the service leaves a new PAN out of a result that it doesn't save.
        currentSale.editRecord((copy) => void Object.assign(copy.proposerDetails, proposerDetails)); // as the next load of the saved quote does
      }
      expect(outcome?.ok).toBe(result !== 'is somebody else');
      // Somebody else's result is reported as not finished, so the record isn't marked at all, not
      // even with “No”.
      expect(currentSale.value().eKYCVerified).toBe(outcome?.ok ? 'Yes' : undefined);
    },
  );

  // The new middle name makes a save necessary, and a save sends the whole record. The merge
  // therefore comes first, or the other user's PIN code would be overwritten. The middle name
  // isn't part of the key that identifies the proposer.
  it("saves a name from the provider's own check together with changes of another user", () => {
    let saved = PROPOSAL;
    const applySavedQuote = (record: Proposal, quote: Proposal) =>
      void Object.assign(record, quote);
    rules = {
      savedQuotes: { retrieve: () => of(acceptedOutcome(saved)), applySavedQuote },
      findFirstIncompleteScreen: () => '',
    };
    const currentSale = open();
    currentSale.refreshMergeBaseAndCheckPaid().subscribe();
    saved = { ...PROPOSAL, proposerDetails: { ...PROPOSAL.proposerDetails, pinCode: '411038' } };
    enter(currentSale, 'getAndSaveEarlierResult');
    const [, sent] = answer([STATUS, { ...PASSED, middleName: 'Kumar' }], [SAVE, SAVED]);
    expect(sent.proposerDetails).toMatchObject({ middleName: 'Kumar', pinCode: '411038' });
  });

  // An unpaid, incomplete quote keeps only the verification if the proposer is the same, and
  // refuses “Sunita”. For a paid quote, the whole result is kept in the browser, including the
  // other first name.
  it.each([
    ['No', { middleName: 'Kumar' }, 'Yes', 'Arvind'],
    ['No', { firstName: 'Sunita' }, undefined, 'Arvind'],
    ['Yes', { firstName: 'Sunita' }, 'Yes', 'Sunita'],
  ])('saves no incomplete quote, paid: %s, for %o', (isPaymentDone, told, ...result) => {
    const named = { ...PROPOSAL.proposerDetails, firstName: 'Arvind', lastName: 'Rao' };
    const proposal = { ...PROPOSAL, proposerDetails: named, isPaymentDone } as Proposal;
    const currentSale = open({ canBeSaved: () => false }, proposal);
    enter(currentSale, 'getAndSaveKycResult');
    answer([STATUS, { ...PASSED, ...told }]);
    http.verify();
    const { eKYCVerified, proposerDetails } = currentSale.value();
    expect([eKYCVerified, (proposerDetails as typeof named).firstName]).toEqual(result);
  });

  // A pending check is neither a pass nor a failure, so the service skips the save and leaves the
  // record as it was.
  it("changes nothing before the provider's own check is finished", () => {
    const currentSale = open();
    enter(currentSale, 'getAndSaveKycResult');
    answer([STATUS, { applicationStatus: 'Pending' }]);
    http.verify();
    expect(outcome).toMatchObject({ ok: false, messages: ['The KYC check is not complete yet'] });
    expect(currentSale.value()).toEqual(PROPOSAL);
  });
});

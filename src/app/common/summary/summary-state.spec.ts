/*
 * Drives SummaryState through the replies that make up a summary: the saved quote, the documents,
 * the consent, the agent's key and an earlier KYC result. beforeEach starts one refresh and leaves
 * its quote unanswered, so the first answer() completes that refresh unless the test starts
 * another. The documents and the consent are requested as soon as refresh() is called, so lists
 * and consent have to be set before it. The tests then check what ends up in the record, whether
 * the summary is ready and whether a retry is offered.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Observable, of, Subject } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { acceptedOutcome, NO_REPLY, Outcome, refusedOutcome } from '../backend/outcome';
import { Consent } from '../backend/product-replies';
import { AuthenticationData, StoredDocument } from '../common.model';
import { KycService } from '../kyc/kyc.service';
import { Product } from '../product/product';
import { CurrentSale } from '../record/current-sale';
import { SALE_RULES, SaleRules } from '../saved-quote/sale-rules';
import { FORM_ONLY_RULES, PROPOSAL_FORM } from './documents.rules';
import { SummarySettings } from './summary-settings';
import { SummaryState } from './summary-state';
import { SummaryRecord } from './summary.rules';

const PRODUCT = {
  recordKey: 'quote',
  agentKey: 'auth',
  newRecord: () => ({}),
  quoteId: () => 'Q1',
  premium: () => 500,
  // The default gives a record without a mobile number one all the same, so the consent can be
  // requested before the quote has loaded.
  customer: ({ mobile = '9822014321' }: { mobile?: string }) => ({ mobile }),
} as unknown as Product<SummaryRecord>;

const BILL = { fileType: 'AddressProof', documentName: 'bill.pdf', documentId: '7' };

describe('SummaryState', () => {
  // One subject for each retrieval, the latest last. Earlier ones stay in reach, so a test can let
  // them reply late.
  let quotes: Subject<Outcome<Partial<SummaryRecord>>>[];
  // Replies to the requests for documents, used up from the front. Once none are left, a request
  // gets an empty list.
  let lists: Observable<Outcome<StoredDocument[]>>[];
  let consent: Outcome<Consent>;
  let asked: string[];
  let currentSale: CurrentSale<SummaryRecord>;
  let summary: SummaryState<SummaryRecord>;

  const settings = {
    documentRules: FORM_ONLY_RULES,
    backEnd: {
      consentState: (mobile: string) => (asked.push(mobile), of(consent)),
      getDocumentDetails: () => lists.shift() ?? of(acceptedOutcome([])),
    },
    // The status is the single fact on this summary, so a test changes the proposal that the
    // customer agreed to by answering with another status, such as 'D' after 'Q'.
    summarySections: ({ quoteStatus }: SummaryRecord) => [
      { heading: 'Quote', screen: '', facts: [['Status', quoteStatus]] },
    ],
  } as unknown as SummarySettings<SummaryRecord>;

  const rules: SaleRules<SummaryRecord, Partial<SummaryRecord>> = {
    savedQuotes: {
      retrieve: () => {
        quotes.push(new Subject());
        return quotes.at(-1)!;
      },
      // Fields that the reply lacks keep their value in the record, so a code entered earlier
      // survives answer({}) unless SummaryState removes it.
      applySavedQuote: (copy, quote) => Object.assign(copy, quote),
    },
    findFirstIncompleteScreen: () => '',
  };

  beforeEach(() => {
    // Has to be stored before the sale is created, which takes it up as its record. So each test
    // starts with a customer who has entered a code.
    sessionStorage.setItem('quote', '{"otpVerified":true}');
    [quotes, lists, consent, asked] = [[], [], acceptedOutcome('verified'), []];
    const snapshot = { queryParamMap: convertToParamMap({}) };
    TestBed.configureTestingModule({
      providers: [
        SummaryState,
        { provide: ActivatedRoute, useValue: { snapshot } },
        { provide: SALE_RULES, useValue: rules },
      ],
    });
    vi.spyOn(TestBed.inject(LookupClient), 'getAgentDetails').mockReturnValue(of(NO_REPLY));
    summary = TestBed.inject(SummaryState) as typeof summary;
    currentSale = TestBed.runInInjectionContext(() => new CurrentSale(PRODUCT));
    summary.initializeOrReportIncompleteLink(currentSale, settings);
    summary.refresh();
  });

  const answer = (quote: Partial<SummaryRecord>) => {
    quotes.at(-1)!.next(acceptedOutcome(quote));
  };

  it.each<[Partial<SummaryRecord> & { mobile?: string }, string[]]>([
    [{}, ['9822014321']],
    [{ mobile: '9000000001' }, ['9822014321', '9000000001']],
  ])(
    'requests the consent while the quote loads, and again only for another mobile number: %j',
    (quote, mobiles) => {
      expect(asked).toEqual(['9822014321']);
      answer(quote);
      expect([asked, summary.isSummaryReady()]).toEqual([mobiles, true]);
    },
  );

  it('shows the quote of a link when it has loaded, but unsaved changes at once', () => {
    const { snapshot } = TestBed.inject(ActivatedRoute);
    Object.assign(snapshot, { queryParamMap: convertToParamMap({ quoteid: btoa('Q1') }) });
    for (const isUnsaved of [false, true]) {
      currentSale.updateLocalState({ isUnsaved });
      summary.initializeOrReportIncompleteLink(currentSale, settings);
      expect(summary.isProposalShown()).toBe(isUnsaved);
    }
  });

  // Both refusals leave the proposal hidden. They differ in the retry: 'hidden' as the third
  // argument rules it out, while a refusal with just a text allows it.
  it.each([
    [refusedOutcome('Closed', '', 'hidden'), false],
    [refusedOutcome('Too busy'), true],
  ])('after the refusal %j of a linked quote, offers to try again: %s', (refusal, isOffered) => {
    const { snapshot } = TestBed.inject(ActivatedRoute);
    Object.assign(snapshot, { queryParamMap: convertToParamMap({ quoteid: btoa('Q1') }) });
    summary.initializeOrReportIncompleteLink(currentSale, settings);
    summary.refresh();
    quotes.at(-1)!.next(refusal);
    expect([summary.isProposalShown(), summary.canRetryRefresh()]).toEqual([false, isOffered]);
  });

  it('offers to try again if the quote is unreadable or the documents did not load', () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    summary.isProposalShown.set(false);
    summary.refresh();
    expect(summary.busyText()).toBe('Getting the proposal');
    quotes.at(-1)!.error(new Error('odd'));
    expect([summary.busyText(), summary.canRetryRefresh()]).toEqual(['', true]);

    lists = [of(NO_REPLY)];
    summary.refresh();
    answer({});
    expect([summary.canRetryRefresh(), summary.isSummaryReady()]).toEqual([true, true]);
  });

  it('reloads the quote if the record has changed meanwhile', () => {
    currentSale.editRecord((copy) => {
      copy.documentUpload = 'Yes';
    });
    // The record was edited after the retrieval began, so applying this reply would replace 'Yes'
    // by 'No'. The state drops it and retrieves the quote again by itself, so the next answer()
    // needs no refresh() in the test.
    answer({ documentUpload: 'No' });
    expect([currentSale.value().documentUpload, summary.isSummaryReady()]).toEqual(['Yes', false]);
    answer({ documentUpload: 'Yes' });
    expect([currentSale.value().documentUpload, summary.isSummaryReady()]).toEqual(['Yes', true]);
  });

  it('changes nothing if a refresh in the background gets no reply', () => {
    answer({});
    const then = vi.fn();
    summary.reloadProposalInBackground(then);
    quotes.at(-1)!.next(NO_REPLY);
    expect([summary.isSummaryReady(), summary.canRetryRefresh(), then.mock.calls.length]).toEqual([
      true,
      false,
      0,
    ]);
    summary.reloadProposalInBackground(then);
    answer({ documentUpload: 'Yes' });
    expect([currentSale.value().documentUpload, then.mock.calls.length]).toEqual(['Yes', 1]);
  });

  it('cancels a refresh in the background when the user asks for one', () => {
    answer({});
    const [unasked, asked] = [vi.fn(), vi.fn()];
    summary.reloadProposalInBackground(unasked);
    // Kept because answer() reaches just the latest subject, and this one has to reply after the
    // user's refresh has replaced it.
    const late = quotes.at(-1)!;
    const documents = new Subject<Outcome<StoredDocument[]>>();
    lists = [documents];
    summary.refresh(asked);
    answer({});
    // The user's refresh still waits for its documents here, so the stale reply arrives while that
    // refresh is open. It must not trigger the callback of the cancelled one.
    late.next(acceptedOutcome({}));
    documents.next(acceptedOutcome([]));
    documents.complete();
    expect([unasked.mock.calls, asked.mock.calls]).toEqual([[], [[true]]]);
  });

  it('counts a document that was just uploaded, though the list lacks it', () => {
    summary.uploadedDocumentTypes.set([PROPOSAL_FORM]);
    answer({ documentUpload: 'No' });
    expect(currentSale.value().documentUpload).toBe('Yes');
  });

  it('ignores a late reply with an older list of documents', () => {
    const late = new Subject<Outcome<StoredDocument[]>>();
    // The first refresh takes the open subject, the second gets the bill at once. When the first
    // then delivers an empty list, it must not replace the newer one.
    lists = [late, of(acceptedOutcome([BILL]))];
    summary.refresh();
    answer({});
    summary.refresh();
    answer({});
    late.next(acceptedOutcome([]));
    late.complete();
    expect(summary.storedDocuments()).toEqual([BILL]);
  });

  // Each row gives the saved quote, the edits made to the record before the refresh, whether the
  // summary is then ready and whether the consent counts. The paid row is the one that isn't
  // ready: this customer isn't asked to agree again, so a retry has to fetch the missing reply.
  it.each<[string, Partial<SummaryRecord>, object, boolean, boolean]>([
    ['a code that was entered here counts', {}, {}, true, true],
    [
      'a code for an earlier version of the proposal does not count',
      { quoteStatus: 'D' },
      {},
      true,
      false,
    ],
    ['a customer without a code is asked to agree', {}, { otpVerified: false }, true, false],
    [
      'an old code in the saved quote does not count',
      { otpVerified: true },
      { otpVerified: false },
      true,
      false,
    ],
    [
      'a customer who has paid is not asked to agree',
      { isPaymentDone: 'Yes' },
      { otpVerified: false },
      false,
      false,
    ],
  ])('without a reply about the consent, %s', (_, quote, here, isReady, hasAgreed) => {
    // This round still has the reply 'verified', so the code belongs to the proposal without a
    // status. 'D' in the next round makes it a code for an earlier version.
    answer({});
    currentSale.editRecord((copy) => void Object.assign(copy, here));
    consent = NO_REPLY;
    summary.refresh();
    answer(quote);
    expect([summary.isSummaryReady(), !!currentSale.value().otpVerified]).toEqual([
      isReady,
      hasAgreed,
    ]);
    expect(summary.canRetryRefresh()).toBe(!hasAgreed);
    consent = acceptedOutcome('none');
    summary.refresh();
    answer(quote);
    // A definite 'none' overrides a code in the record, even in the first row, where the code
    // counted as long as there was no reply.
    expect([summary.isSummaryReady(), currentSale.value().otpVerified]).toEqual([true, false]);
  });

  it('counts a new consent to a changed proposal, even if the documents do not load', () => {
    lists = Array(3).fill(of(NO_REPLY));
    for (const [quoteStatus, told] of [
      ['Q', 'none'],
      ['D', 'none'],
      ['D', 'verified'], // the customer has agreed again by link
    ] as const) {
      // The 'none' for 'D' in the second round matters: it shows that the old consent is gone, so
      // 'verified' in the third round is a new consent, given to 'D'.
      consent = acceptedOutcome(told);
      summary.refresh();
      answer({ quoteStatus });
    }
    expect([currentSale.value().otpVerified, summary.isConsentOutdated()]).toEqual([true, false]);
  });

  it.each(['documents', 'consent'])(
    'drops consents to an earlier version of the proposal, even if the reply about the %s is late',
    (late) => {
      vi.useFakeTimers();
      onTestFinished(() => void vi.useRealTimers());
      const yes = { offlineConsent: 'Yes', submitproposaltoOperations: 'Yes' } as const;
      answer({ quoteStatus: 'Q', ...yes });
      expect(currentSale.value()).toMatchObject(yes);
      const [documents, told] = [new Subject<never>(), new Subject<Outcome<Consent>>()];
      lists = [late === 'documents' ? documents : of(NO_REPLY)];
      // A spy without a mocked value passes calls on, so the consent is still answered at once if
      // the documents are the late reply. The tests share settings, so the spy has to be removed
      // even if this one fails.
      const asking = vi.spyOn(settings.backEnd, 'consentState');
      onTestFinished(() => asking.mockRestore());
      if (late === 'consent') asking.mockReturnValue(told);
      // The back end keeps reporting both consents as 'Yes' with 'D'. The second round checks that
      // the changed proposal, once seen, isn't taken for the one that the customer agreed to.
      for (let look = 0; look < 2; look++) {
        summary.refresh();
        answer({ quoteStatus: 'D', ...yes });
        vi.advanceTimersByTime(4000);
        documents.next(acceptedOutcome([]) as never);
        told.next(acceptedOutcome('none'));
        expect(currentSale.value()).toMatchObject({
          offlineConsent: 'No',
          submitproposaltoOperations: 'No',
        });
      }
    },
  );

  it('stops without the insurer’s approval', () => {
    summary.initializeOrReportIncompleteLink(currentSale, {
      ...settings,
      getsApprovalWithConsentReply: true,
    });
    // In other tests, a missing reply leaves the code in the record valid. Here the same reply
    // would bring the approval, so the summary isn't ready without it.
    consent = NO_REPLY;
    summary.refresh();
    answer({});
    expect([summary.isSummaryReady(), summary.canRetryRefresh()]).toEqual([false, true]);
  });

  it('continues without a slow reply, and applies it when it arrives', () => {
    vi.useFakeTimers();
    const [documents, found] = [new Subject<Outcome<StoredDocument[]>>(), new Subject<never>()];
    vi.spyOn(TestBed.inject(KycService), 'getAndSaveEarlierResult').mockReturnValue(found);
    lists = [documents];
    const then = vi.fn();
    summary.refresh(then);
    answer({ eKYCVerified: 'No' });
    expect(summary.isSummaryReady()).toBe(false);
    vi.advanceTimersByTime(3000);
    expect([summary.isSummaryReady(), summary.refreshWarnings().length]).toEqual([true, 1]);
    documents.next(acceptedOutcome([BILL]));
    // The late list clears the single warning although the KYC subject is still silent, so the
    // warning was about the documents.
    expect([
      summary.storedDocuments(),
      summary.refreshWarnings(),
      summary.canRetryRefresh(),
    ]).toEqual([[BILL], [], false]);
    expect(then).toHaveBeenCalledOnce();
    vi.useRealTimers();
  });

  it.each<[string, object | undefined, boolean]>([
    ['stays valid', undefined, true],
    ['is needed again once the proposal was refused', { isAccepted: false, premium: 500 }, false],
    ['stays valid while the reply to the proposal is missing', { premium: 500 }, true],
  ])('a consent that the back end does not mention %s', (_, given, stays) => {
    // The stored proof is found by the quote ID 'Q1'. An entry with isAccepted: false is a refused
    // proposal; one with a premium but without isAccepted still lacks its reply.
    if (given) sessionStorage.setItem('proofs', JSON.stringify({ Q1: { answer: given } }));
    consent = acceptedOutcome('untold');
    summary.refresh();
    answer({});
    expect([summary.isSummaryReady(), currentSale.value().otpVerified]).toEqual([true, stays]);
  });

  it.each([
    ['stays valid after the KYC check has changed the proposal', true, 'Q'],
    ["is needed again after another user's change during the KYC check", false, 'D'],
  ])('the consent %s', (_, goesOn, meanwhile) => {
    answer({ quoteStatus: 'Q' });
    const change = (to: object) => currentSale.editRecord((copy) => void Object.assign(copy, to));
    const kyc = TestBed.inject(KycService);
    vi.spyOn(kyc, 'getAndSaveEarlierResult').mockImplementation(() => {
      // Runs when the earlier result is requested, and so imitates a change during the KYC check.
      // 'Q' leaves the status as it was; 'D' is a new version and ends the consent.
      change({ quoteStatus: meanwhile });
      return of(acceptedOutcome({}));
    });
    // The edit by the check itself, here another mobile number, must not count as a new version of
    // the proposal.
    vi.spyOn(kyc, 'applyAndStoreKycOutcome').mockImplementation(() =>
      change({ mobile: '9000000001' }),
    );
    summary.refresh();
    answer({ quoteStatus: 'Q', eKYCVerified: 'No' });
    expect(currentSale.value().otpVerified).toBe(goesOn);
  });

  // The code stops counting in all four rows; they differ in isConsentOutdated. It is true after a
  // reported consent or a missing reply, and false after 'none' or 'untold'.
  it.each<[string, Outcome<Consent>, boolean]>([
    ['reports it', acceptedOutcome('verified'), true],
    ['reports none', acceptedOutcome('none'), false],
    ['reports no code', acceptedOutcome('untold'), false],
    ['does not reply', NO_REPLY, true],
  ])(
    'after a change, when the consent service %s, keeps the same next step at each refresh',
    (_, reply, isOutdated) => {
      const product = { ...PRODUCT, consent: { expires: 'never' } } as typeof PRODUCT;
      currentSale = TestBed.runInInjectionContext(() => new CurrentSale(product));
      summary.initializeOrReportIncompleteLink(currentSale, settings);
      summary.refresh();
      answer({ quoteStatus: 'Q' });
      consent = reply;
      // A repeated 'verified' remains the old consent at the second look too, because no 'none'
      // came in between, unlike in the test with a new consent by link.
      for (let look = 0; look < 2; look++) {
        summary.refresh();
        answer({ quoteStatus: 'D' });
        expect([currentSale.value().otpVerified, summary.isConsentOutdated()]).toEqual([
          false,
          isOutdated,
        ]);
      }
    },
  );

  it('drops consents to an earlier version of the proposal, but not from a paid quote', () => {
    // The refresh in beforeEach has already taken an empty list, so this form arrives with the
    // second quote. That is why documentUpload is first undefined, then 'Yes', and 'No' once the
    // proposal has changed and the list is empty again.
    lists = [of(acceptedOutcome([{ ...BILL, fileType: PROPOSAL_FORM }]))];
    const proven = () => {
      const { documentUpload, otpVerified } = currentSale.value();
      return [
        otpVerified,
        documentUpload,
        summary.areDeclarationsAccepted(),
        summary.isConsentOutdated(),
      ];
    };
    answer({ quoteStatus: 'Q' });
    expect(proven()).toEqual([true, undefined, true, false]);
    summary.refresh();
    answer({ quoteStatus: 'Q' });
    expect(proven()).toEqual([true, 'Yes', true, false]);
    summary.refresh();
    answer({ quoteStatus: 'D', documentUpload: 'Yes', offlineConsent: 'Yes' });
    expect(proven()).toEqual([false, 'No', false, true]);
    expect(currentSale.value().offlineConsent).toBe('No');
    summary.refresh();
    // A paid quote keeps its proofs, although 'B' differs from 'D' just as 'D' did from 'Q'. The
    // slice leaves out isConsentOutdated, for which this step expects nothing.
    answer({ quoteStatus: 'B', documentUpload: 'Yes', isPaymentDone: 'Yes' });
    expect(proven().slice(0, 3)).toEqual([true, 'Yes', true]);
  });

  // A loaded key is stored under both spellings, apiKey and apikey. A key that the saved quote
  // already has is kept instead.
  it.each<[string, AuthenticationData, Outcome<AuthenticationData>, AuthenticationData]>([
    [
      'the loaded key',
      { agentId: 'VM1' },
      acceptedOutcome({ agentId: 'VM1', apiKey: 'k' }),
      { apiKey: 'k', apikey: 'k' },
    ],
    [
      'the key in the saved quote',
      { agentId: 'VM1', apiKey: 'own' },
      acceptedOutcome({ apiKey: 'k' }),
      { apiKey: 'own' },
    ],
    ['no key if none could be loaded', { agentId: 'VM1' }, NO_REPLY, { agentId: 'VM1' }],
  ])('uses the key of the agent for a customer: %s', (_, auth, key, agent) => {
    const found = new Subject<Outcome<AuthenticationData>>();
    vi.spyOn(TestBed.inject(LookupClient), 'getAgentDetails').mockReturnValue(found);
    summary.refresh();
    answer({ auth } as Partial<SummaryRecord>);
    // With a key in the saved quote there is nothing to wait for. Otherwise the summary isn't
    // ready until the lookup has replied, even if the reply is NO_REPLY.
    expect(summary.isSummaryReady()).toBe(!!auth.apiKey);
    found.next(key);
    expect([summary.isSummaryReady(), currentSale.value()]).toMatchObject([true, { auth: agent }]);
  });

  it('waits briefly for the key of the agent, and applies a late one', () => {
    vi.useFakeTimers();
    const found = new Subject<Outcome<AuthenticationData>>();
    vi.spyOn(TestBed.inject(LookupClient), 'getAgentDetails').mockReturnValue(found);
    summary.refresh();
    answer({ auth: { agentId: 'VM1' } } as Partial<SummaryRecord>);
    // After the wait, the sale goes on with the agent ID alone. The lookup stays open, so its key
    // can still be added to the record.
    vi.advanceTimersByTime(3000);
    vi.useRealTimers();
    expect([summary.isSummaryReady(), currentSale.value()]).toMatchObject([
      true,
      { auth: { agentId: 'VM1' } },
    ]);
    found.next(acceptedOutcome({ agentId: 'VM1', apiKey: 'k' }));
    expect(currentSale.value()).toMatchObject({ auth: { apiKey: 'k' } });
  });
});

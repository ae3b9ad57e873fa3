/*
 * Drives OpeningService by hand to check what it does with answers that are late, missing or
 * contradictory. Each retrieval adds a Subject to `quotes`, so a test decides when the quote
 * arrives, while document lists are queued in `lists` and the consent reply is held in `consent`.
 * The setup already opens the record and refreshes once, so a test starts with one quote request
 * pending, and `answer` replies to the newest request.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute, convertToParamMap } from '@angular/router';
import { Observable, of, Subject } from 'rxjs';
import { LookupClient } from '../backend/lookup-client';
import { accepted, NO_ANSWER, Outcome } from '../backend/outcome';
import { Consent } from '../backend/product-replies';
import { AuthenticationData, StoredDocument } from '../common.model';
import { OpenRecord } from '../record/open-record';
import { Product } from '../record/product';
import { SALE_RULES, SaleRules } from '../record/sale-rules';
import { FORM_ONLY, PROPOSAL_FORM } from './documents.rules';
import { OpeningService } from './opening.service';
import { SummarySettings } from './summary-settings';
import { SummaryRecord } from './summary.rules';

/**
 * The default mobile number stands in until a quote brings its own, so consent can be asked for
 * before the quote arrives.
 */
const PRODUCT = {
  recordKey: 'quote',
  agentKey: 'auth',
  newRecord: () => ({}),
  quoteId: () => 'Q1',
  premium: () => 500,
  customer: ({ mobile = '9822014321' }: { mobile?: string }) => ({ mobile }),
} as unknown as Product<SummaryRecord>;

const BILL = { fileType: 'AddressProof', documentName: 'bill.pdf', documentId: '7' };

describe('bringing a summary up to date', () => {
  let quotes: Subject<Outcome<Partial<SummaryRecord>>>[];
  let lists: Observable<Outcome<StoredDocument[]>>[];
  let consent: Outcome<Consent>;
  let asked: string[];
  let record: OpenRecord<SummaryRecord>;
  let opening: OpeningService<SummaryRecord>;

  const settings = {
    documents: FORM_ONLY,
    backEnd: {
      // Notes the number, then returns the reply. `consent` is read at the call, so a test has to
      // change it before it refreshes.
      consentState: (mobile: string) => (asked.push(mobile), of(consent)),
      // Takes the queued lists in order; once the queue is empty, the quote has no documents.
      getDocumentDetails: () => lists.shift() ?? of(accepted([])),
    },
    sections: ({ quoteStatus }: SummaryRecord) => [
      { heading: 'Quote', screen: '', facts: [['Status', quoteStatus]] },
    ],
  } as unknown as SummarySettings<SummaryRecord>;

  const rules: SaleRules<SummaryRecord, Partial<SummaryRecord>> = {
    saved: {
      // A Subject per request lets a test answer an older request after a newer one.
      retrieve: () => {
        quotes.push(new Subject());
        return quotes.at(-1)!;
      },
      // Fields that the reply lacks keep their values, so `answer({})` changes nothing in the
      // record.
      take: (copy, quote) => Object.assign(copy, quote),
    },
    missingScreen: () => '',
  };

  beforeEach(() => {
    sessionStorage.clear();
    // Has to be stored before OpenRecord is created below. The tests start from a consent given
    // earlier.
    sessionStorage.setItem('quote', '{"otpVerified":true}');
    [quotes, lists, consent, asked] = [[], [], accepted('verified'), []];
    const snapshot = { queryParamMap: convertToParamMap({}) };
    TestBed.configureTestingModule({
      providers: [
        OpeningService,
        { provide: ActivatedRoute, useValue: { snapshot } },
        { provide: SALE_RULES, useValue: rules },
      ],
    });
    vi.spyOn(TestBed.inject(LookupClient), 'getAgentDetails').mockReturnValue(of(NO_ANSWER));
    opening = TestBed.inject(OpeningService) as typeof opening;
    record = TestBed.runInInjectionContext(() => new OpenRecord(PRODUCT));
    opening.open(record, settings);
    opening.refresh();
  });

  const answer = (quote: Partial<SummaryRecord>) => {
    quotes.at(-1)!.next(accepted(quote));
  };

  // The stored number is asked about before the quote arrives. A second request follows only if
  // the quote brings another number, here 9000000001.
  it.each<[Partial<SummaryRecord> & { mobile?: string }, string[]]>([
    [{}, ['9822014321']],
    [{ mobile: '9000000001' }, ['9822014321', '9000000001']],
  ])('asks beside the quote, and again when that says %j', (quote, mobiles) => {
    expect(asked).toEqual(['9822014321']);
    answer(quote);
    expect([asked, opening.ready()]).toEqual([mobiles, true]);
  });

  it('shows the quote of a link when it has come, but at once what is not saved yet', () => {
    const { snapshot } = TestBed.inject(ActivatedRoute);
    // Changes the snapshot object that the injector already provides, so the next `open` finds the
    // link.
    Object.assign(snapshot, { queryParamMap: convertToParamMap({ quoteid: btoa('Q1') }) });
    for (const isAhead of [false, true]) {
      record.note({ isAhead });
      opening.open(record, settings);
      expect(opening.shown()).toBe(isAhead);
    }
  });

  it('lets try again when the quote cannot be used, or the documents are not known', () => {
    vi.spyOn(console, 'warn').mockReturnValue();
    opening.shown.set(false);
    opening.refresh();
    expect(opening.waiting()).toBe('Getting the proposal');
    quotes.at(-1)!.error(new Error('odd'));
    expect([opening.waiting(), opening.canRetry()]).toEqual(['', true]);

    // Unknown documents don't block the summary: it is ready, and the user can still retry.
    lists = [of(NO_ANSWER)];
    opening.refresh();
    answer({});
    expect([opening.canRetry(), opening.ready()]).toEqual([true, true]);
  });

  it('asks again when something was changed meanwhile', () => {
    record.change((copy) => {
      copy.documentUpload = 'Yes';
    });
    // This answer belongs to a request made before the change, so its 'No' must not overwrite
    // 'Yes'. The record isn't ready until the repeated request is answered.
    answer({ documentUpload: 'No' });
    expect([record.value().documentUpload, opening.ready()]).toEqual(['Yes', false]);
    answer({ documentUpload: 'Yes' });
    expect([record.value().documentUpload, opening.ready()]).toEqual(['Yes', true]);
  });

  // A failed look in the background keeps `ready` true, offers no retry and doesn't call `then`; a
  // successful one updates the record and calls it once.
  it('leaves all as it was when nobody has asked and no answer comes', () => {
    answer({});
    const then = vi.fn();
    opening.refreshUnasked(then);
    quotes.at(-1)!.next(NO_ANSWER);
    expect([opening.ready(), opening.canRetry(), then.mock.calls.length]).toEqual([true, false, 0]);
    opening.refreshUnasked(then);
    answer({ documentUpload: 'Yes' });
    expect([record.value().documentUpload, then.mock.calls.length]).toEqual(['Yes', 1]);
  });

  it('ends a look that nobody waits for once somebody asks', () => {
    answer({});
    const [unasked, asked] = [vi.fn(), vi.fn()];
    opening.refreshUnasked(unasked);
    // Keeps the background request, because `answer` will reach only the newer one.
    const late = quotes.at(-1)!;
    const documents = new Subject<Outcome<StoredDocument[]>>();
    lists = [documents];
    opening.refresh(asked);
    answer({});
    late.next(accepted({}));
    documents.next(accepted([]));
    // The list counts only on completion, as forkJoin emits nothing before that. Then the asked
    // callback runs once, and the unasked one not at all.
    documents.complete();
    expect([unasked.mock.calls, asked.mock.calls]).toEqual([[], [[true]]]);
  });

  it('counts only the latest list of documents', () => {
    const late = new Subject<Outcome<StoredDocument[]>>();
    // The first refresh waits for `late` while the second gets the bill at once. The empty list
    // that comes afterwards must not replace it.
    lists = [late, of(accepted([BILL]))];
    opening.refresh();
    answer({});
    opening.refresh();
    answer({});
    late.next(accepted([]));
    late.complete();
    expect(opening.documents()).toEqual([BILL]);
  });

  // No answer differs from the answer 'none': the first leaves the summary not ready, with a
  // retry; the second makes it ready but resets `otpVerified`.
  it('relies on no earlier consent when none is confirmed', () => {
    consent = NO_ANSWER;
    opening.refresh();
    answer({});
    expect([opening.ready(), opening.canRetry()]).toEqual([false, true]);
    consent = accepted('none');
    opening.refresh();
    answer({});
    expect([opening.ready(), record.value().otpVerified]).toEqual([true, false]);
  });
  it('takes back what was given for something else, and leaves a paid quote alone', () => {
    lists = [of(accepted([{ ...BILL, fileType: PROPOSAL_FORM }]))];
    const proven = () => {
      const { documentUpload, otpVerified } = record.value();
      return [otpVerified, documentUpload, opening.isDeclared(), opening.isOutdated()];
    };
    answer({ quoteStatus: 'Q' });
    expect(proven()).toEqual([true, undefined, true, false]);
    opening.refresh();
    answer({ quoteStatus: 'Q' });
    expect(proven()).toEqual([true, 'Yes', true, false]);
    opening.refresh();
    // The queue is empty by now, so no form is on file. With status 'D', the consent and the
    // upload are taken back, although the quote says 'Yes' to both and the consent reply is still
    // 'verified'.
    answer({ quoteStatus: 'D', documentUpload: 'Yes', offlineConsent: 'Yes' });
    expect(proven()).toEqual([false, 'No', false, true]);
    opening.refresh();
    // The list is empty here too, but because the quote is paid, its 'Yes' stays and the consent
    // counts again.
    answer({ quoteStatus: 'B', documentUpload: 'Yes', isPaymentDone: 'Yes' });
    expect(proven().slice(0, 3)).toEqual([true, 'Yes', true]);
  });

  // A key that is found is stored under both spellings, `apiKey` and `apikey`. The quote's own key
  // wins over a found one, and without any key the agent's id remains.
  it.each<[string, AuthenticationData, Outcome<AuthenticationData>, AuthenticationData]>([
    [
      'found',
      { agentId: 'VM1' },
      accepted({ agentId: 'VM1', apiKey: 'k' }),
      { apiKey: 'k', apikey: 'k' },
    ],
    ['saved', { agentId: 'VM1', apiKey: 'own' }, accepted({ apiKey: 'k' }), { apiKey: 'own' }],
    ['not found', { agentId: 'VM1' }, NO_ANSWER, { agentId: 'VM1' }],
  ])('asks for a customer with the key of the agent: %s', (_, auth, key, agent) => {
    const found = new Subject<Outcome<AuthenticationData>>();
    vi.spyOn(TestBed.inject(LookupClient), 'getAgentDetails').mockReturnValue(found);
    opening.refresh();
    answer({ auth } as Partial<SummaryRecord>);
    // Only a quote with its own key is ready before the lookup answers. The others wait, but a
    // lookup that fails must not block them.
    expect(opening.ready()).toBe(!!auth.apiKey);
    found.next(key);
    expect([opening.ready(), record.value()]).toMatchObject([true, { auth: agent }]);
  });
});

/*
 * Checks how product services build their requests and read the replies, with Angular's HTTP
 * testing backend in place of a server. A test makes a service from `USUAL` plus a few settings of
 * its own, and the default calls supply the rest. From there, `sent` captures the request that a
 * method makes, while `answered` gives a method a reply and returns the outcome read from it. Some
 * rules about number fields are checked by the compiler instead of by an assertion. The setup
 * before each test must fill in the base addresses first, since the expected URLs start with them.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { answered } from '../../../testing/answered';
import { BankPayment, GProposal, QuoteSearch, StatusChange, UploadFileData } from '../common.model';
import { Globals } from '../session/globals';
import { ModelDataService } from '../session/model-data.service';
import { createDefaultCalls, createFieldRenamer, ProductCalls } from './calls';
import { createNumberFields } from './normalize-reply';
import { acceptedOutcome, NO_REPLY, Outcome, refusedOutcome } from './outcome';
import { APPROVAL_MESSAGE, readConfirmedUploadReply } from './product-replies';
import { ProductService } from './product.service';

/**
 * These calls give no path, so their addresses come from the product's name, as in
 * `/Product/Zed/CalculatePremium`. `base` is not an address but the name of an entry in `Globals`.
 * The readers accept any reply, so a test that cares about refusals must bring its own reader.
 */
const USUAL: ProductCalls<object, unknown, unknown, unknown> = {
  name: 'Zed',
  base: 'AB_PATH',
  numbers: {},
  calculatePremium: { read: acceptedOutcome },
  saveProposer: { read: acceptedOutcome },
  retrievequotedetails: { read: acceptedOutcome },
};
class Service extends ProductService<object, unknown, unknown, unknown> {
  protected readonly serviceCalls;

  /**
   * `own` replaces whole entries of `USUAL`, because the spread is shallow: a test that changes
   * the path of `saveProposer` must repeat `read`. Entries that `USUAL` lacks, such as
   * `saveGProposerDetails`, may be partial, since `addDefaultCalls` merges them with the default
   * call field by field.
   */
  constructor(own: Partial<typeof USUAL>) {
    super();
    this.serviceCalls = this.addDefaultCalls({ ...USUAL, ...own });
  }
}
/**
 * Has no `sendLinktoCustomer`, so it stands for a plain submission. The test that reads a reply by
 * its request adds that field.
 */
const PROPOSAL: GProposal = {
  authenticationData: { agentId: 'A1' },
  emailId: 'a@b.in',
  premium: 100,
  quoteId: 'Q1',
  isOTPVerified: 'Not',
  referralStatus: 'STP',
};
const SEARCH: QuoteSearch = {
  authenticationData: { agentId: 'A1' },
  mobileNumber: '',
  quoteId: '',
  status: '',
  pageNumber: 0,
};
const DECLARATIONS: UploadFileData = { quoteId: 'Q1', hasUploadFile: true, isDigitalUpload: true };
/**
 * The mix of filled, empty and null fields is deliberate input for the address test: each kind
 * must still show up in the query.
 */
const PAID: StatusChange = {
  strPaymentType: 'Receipt',
  strQuoteNumber: 'Q1',
  strInceptionDate: '01/02/2026',
  apikey: 'k=',
  premium: 100,
  amount1: 100,
  amount2: '',
  receiptNo1: 'R/1',
  receiptNo2: '',
  bankName: '',
  branchName: '',
  chequeDate: '',
  chequeNumber: null,
};
const AT_BANK: BankPayment = {
  paymentType: 'DirectDebitFromRUVIVO',
  paymentTransactionNumber: '204417Q1',
  amount: 100,
  date: '01/02/2026',
  quoteid: 'Q1',
};

describe('a product service', () => {
  let http: HttpTestingController;
  // The base class calls `inject` in its field initializers, which throws outside an injection
  // context. That is why the service is not simply constructed with `new`.
  const service = (own: Partial<typeof USUAL> = {}): Service =>
    TestBed.runInInjectionContext(() => new Service(own));

  /** Returns the request that a call sends. */
  function sent(call: Observable<unknown>) {
    // HttpClient sends nothing until someone subscribes, so without this there would be no request
    // to find.
    call.subscribe();
    // Fails unless exactly one request is open, and takes it off the list. A test can therefore
    // call `sent` several times, each time seeing only the latest request. `url` leaves out
    // HttpClient's own `params`, so a query is seen here only if it is part of the address itself.
    const { url, method, body } = http.expectOne(() => true).request;
    return { url, method, body: body as unknown };
  }

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    // Base and path are joined as they are. `/back/` ends with a slash, so the path used with it,
    // `zed/Retrieve`, must not start with one, whereas paths after `/ab` must.
    Object.assign(TestBed.inject(Globals), { AB_PATH: '/ab', BACKEND_URL_PREFIX: '/back/' });
    http = TestBed.inject(HttpTestingController);
  });

  it('sends requests to the default address, or to another path or base', () => {
    const own = service({
      saveProposer: { path: '/Product/Zed/Proposer', read: acceptedOutcome },
      retrievequotedetails: {
        base: 'BACKEND_URL_PREFIX',
        path: 'zed/Retrieve',
        read: acceptedOutcome,
      },
    });
    expect(sent(own.calculatePremium({ a: 1 }))).toEqual({
      url: '/ab/Product/Zed/CalculatePremium',
      method: 'POST',
      body: { a: 1 },
    });
    expect(sent(own.saveProposer({})).url).toBe('/ab/Product/Zed/Proposer');
    expect(sent(own.retrievequotedetails('Q1')).url).toBe('/back/zed/Retrieve');
    // For GET, `sendCall` passes on the query but never a body. The space in `D 1` must arrive
    // encoded as `%20`.
    expect(sent(own.getDocumentById('D 1'))).toEqual({
      url: '/ab/Product/Zed/GetDocument?documentId=D%201',
      method: 'GET',
      body: null,
    });
  });

  it('rejects calls without the number fields of the record and of the replies', () => {
    // The declared type of `reply` is what tells the compiler that `fee` is a number and has to be
    // in the table.
    const price = { read: (reply: { fee?: number }) => acceptedOutcome(reply) };
    class Own extends ProductService<{ age?: number }, unknown, unknown, unknown> {
      protected readonly serviceCalls = this.addDefaultCalls({
        ...USUAL,
        calculatePremium: price,
        numbers: createNumberFields('age fee'),
        additionalCalls: { tellFee: { path: '/Fee', ...price } },
      });
      readonly ageless = this.addDefaultCalls({
        ...USUAL,
        calculatePremium: price,
        // @ts-expect-error The record's `age` is missing.
        numbers: createNumberFields('fee'),
      });
      /**
       * At run time such a slip would go unnoticed: `addDefaultCalls` looks up settings by the
       * names of the default calls, so the misspelled entry would have no effect on
       * `saveProposer`.
       */
      readonly mistyped = this.addDefaultCalls({
        ...USUAL,
        numbers: createNumberFields('age'),
        // @ts-expect-error There is no such call.
        saveProposr: {},
      });
      readonly free = this.addDefaultCalls({
        ...USUAL,
        calculatePremium: price,
        // @ts-expect-error The reply's `fee` is missing.
        numbers: createNumberFields('age'),
      });
      readonly lacking = this.addDefaultCalls({
        ...USUAL,
        // @ts-expect-error The `fee` in the reply to `tellFee` is missing.
        numbers: createNumberFields('age'),
        additionalCalls: { tellFee: { path: '/Fee', ...price } },
      });
      /**
       * There is one table for all calls of a service, and it knows fields by name only. A name
       * can't be a number in one reply and a text in another.
       */
      readonly vanishing = this.addDefaultCalls({
        ...USUAL,
        calculatePremium: price,
        // @ts-expect-error In another reply, `fee` is a text, which would be lost.
        numbers: createNumberFields('age fee'),
        saveProposer: { read: (reply: { fee?: string }) => acceptedOutcome(reply) },
      });

      /**
       * `sendCall` is protected and the base class has no method for additional calls, so the
       * subclass must offer one.
       */
      tellFee() {
        return this.sendCall(this.serviceCalls.additionalCalls.tellFee, {});
      }
    }
    const own = TestBed.runInInjectionContext(() => new Own());
    // Conversion works both ways: `fee` is in the table, so '5' becomes 5, while `name` isn't, so
    // 5 becomes '5'.
    expect(answered(own.calculatePremium({}), { fee: '5', name: 5 })).toEqual(
      acceptedOutcome({ fee: 5, name: '5' }),
    );
    expect(answered(own.tellFee(), { fee: '5' })).toEqual(acceptedOutcome({ fee: 5 }));
  });

  it('renames the fields of a request for a product', () => {
    // The first two entries give only `body`, so address and reader remain the default ones. The
    // third takes the complete default call of another product name, which changes the product in
    // the body but not the address.
    const own = service({
      saveGProposerDetails: {
        body: createFieldRenamer({ authenticationData: 'auth', emailId: 'strEmail' }),
      },
      searchPendingQuotes: {
        body: createFieldRenamer({ authenticationData: 'authenticationDetails' }),
      },
      consentState: createDefaultCalls('Zed1').consentState,
    });
    // Fields that the renamer doesn't list keep their names and values.
    expect(sent(own.saveGProposerDetails(PROPOSAL)).body).toEqual({
      auth: { agentId: 'A1' },
      strEmail: 'a@b.in',
      premium: 100,
      quoteId: 'Q1',
      isOTPVerified: 'Not',
      referralStatus: 'STP',
    });
    expect(sent(service().saveGProposerDetails(PROPOSAL)).body).toEqual(PROPOSAL);
    expect(sent(service().searchPendingQuotes(SEARCH)).body).toEqual(SEARCH);
    expect(sent(own.searchPendingQuotes(SEARCH)).body).toMatchObject({
      authenticationDetails: { agentId: 'A1' },
    });
    expect(sent(service().consentState('9', 'Q1')).body).toMatchObject({ product: 'Zed' });
    expect(sent(own.consentState('9', 'Q1'))).toMatchObject({
      url: '/ab/OTP/Generate',
      body: { mobileNo: '9', product: 'Zed1', quoteId: 'Q1' },
    });
  });

  it.each([
    ['a customer, whose link may have expired', undefined, true],
    ['a seller', { agentId: 'A1' }, false],
  ])('fetches a saved quote for %s', (_, auth, isSendlinkExpiry) => {
    // The `!` only satisfies the type. For the customer, `undefined` is really stored, and
    // `retrievequotedetails` takes the absence of seller data as the sign of a customer. It looks
    // at the moment of the call, so this must come first.
    TestBed.inject(ModelDataService).setPageModel('auth', auth!);
    expect(sent(service().retrievequotedetails('Q1')).body).toEqual({
      quoteId: 'Q1',
      isSendlinkExpiry,
    });
  });

  it('reads a reply according to its request', () => {
    const own = service({
      saveGProposerDetails: {
        // `sendCall` hands the request to the reader along with the reply. The same reply, `{
        // link: 'Sent' }`, is thus a success if a link was asked for, but a refusal otherwise, as
        // `taken` is missing.
        read: ({ link, taken }: Record<string, string>, { sendLinktoCustomer }) => {
          const answer = sendLinktoCustomer === 'Yes' ? link : taken;
          return answer ? acceptedOutcome(answer) : refusedOutcome('Not done');
        },
      },
    });
    const link = { ...PROPOSAL, sendLinktoCustomer: 'Yes' } as const;
    expect(answered(own.saveGProposerDetails(link), { link: 'Sent' })).toEqual(ok('Sent'));
    expect(answered(own.saveGProposerDetails(PROPOSAL), { link: 'Sent' })).toEqual(no('Not done'));
  });

  it('sends an offline payment in the address, in the order that the back end expects', () => {
    // The whole string is compared, so order matters, and it differs from the order in `PAID`.
    // Empty fields stay in the query, null becomes the text `null`, and values such as `R/1` are
    // encoded. `shortfall`, `strBusinessType`, `strUserType` and `userRole` are added by the call.
    // The body is empty but still an object.
    expect(sent(service().offlinePayments(PAID))).toEqual({
      url:
        '/ab/Admin/Zed/StatusChange?amount1=100&amount2=&apikey=k%3D&premium=100&bankName=' +
        '&branchName=&chequeDate=&chequeNumber=null&receiptNo1=R%2F1&receiptNo2=&shortfall=false' +
        '&strBusinessType=NB&strInceptionDate=01%2F02%2F2026&strPaymentType=Receipt' +
        '&strQuoteNumber=Q1&strUserType=p&userRole=ROLE_PARTNER',
      method: 'POST',
      body: {},
    });
  });

  // These helpers must stand above the table below, which is evaluated while the tests are being
  // registered. The test above can use them already because its body runs later.
  const NOTHING = { rows: [], pages: 0, total: 0 };
  const ok = (value?: unknown) => ({ ok: true, value });
  const no = (...messages: string[]) => ({ ok: false, messages });
  // The reason sets a reply that can't be understood apart from a refusal: the request may have
  // been carried out, so it must not be reported as turned down.
  const unread = (about: string) => ({
    ...no(`We could not read the insurer's reply about ${about}. Try again`),
    reason: 'unanswered',
  });

  // Each row has a title, a call, the reply, the expected outcome and, if needed, settings for the
  // service. The same code can mean different things: `E-054` is a refusal for a proposal but an
  // empty page for a search. Codes must match exactly, so `S-001` approves a proposal and `S-0001`
  // doesn't. For a payment at a bank, a pending status outweighs even a success code. Questions
  // about consent end in a state, `untold` if need be, rather than in a refusal.
  it.each<
    [
      string,
      (own: Service) => Observable<Outcome<unknown>>,
      object | null,
      object,
      Parameters<typeof service>[0]?,
    ]
  >([
    [
      'an accepted proposal',
      (own) => own.saveGProposerDetails(PROPOSAL),
      { SAVEDDETAILS: { StatusCode: 'S-001', Message: 'Approved' } },
      ok('Approved'),
    ],
    [
      'a proposal refused with a code that only looks like success',
      (own) => own.saveGProposerDetails(PROPOSAL),
      { SAVEDDETAILS: { StatusCode: 'S-0001', Message: 'Wait' } },
      no('Wait'),
    ],
    [
      'an approval without its code, which is no refusal',
      (own) => own.saveGProposerDetails(PROPOSAL),
      { SAVEDDETAILS: { Message: APPROVAL_MESSAGE } },
      unread('the proposal'),
    ],
    [
      'a proposal refused without a message',
      (own) => own.saveGProposerDetails(PROPOSAL),
      { SAVEDDETAILS: { StatusCode: 'E-0001', Message: null } },
      no('Something went wrong. Try again later'),
    ],
    [
      'a proposal that does not exist',
      (own) => own.saveGProposerDetails(PROPOSAL),
      { SAVEDDETAILS: { StatusCode: 'E-054', Message: 'No data' } },
      no('This was not sent because the insurer has no data for this quote'),
    ],
    [
      'a search without results',
      (own) => own.searchPendingQuotes(SEARCH),
      { QuoteDetailsForAgent: { statusCode: 'E-054', message: 'No data' } },
      ok(NOTHING),
    ],
    ['an empty reply to a search', (own) => own.searchPendingQuotes(SEARCH), {}, ok(NOTHING)],
    [
      'a search refused',
      (own) => own.searchPendingQuotes(SEARCH),
      { QuoteDetailsForAgent: { statusCode: 'E-001', message: 'Key expired' } },
      no('Key expired'),
    ],
    [
      'an uploaded document, whatever its status',
      (own) => own.uploadDocument({ ...DECLARATIONS, fileData: 'JVBE' }),
      { status: 'Noted' },
      ok('Noted'),
    ],
    [
      'a document that needs a confirmation',
      (own) => own.uploadDocument({ ...DECLARATIONS, fileData: 'JVBE' }),
      { status: 'File too large' },
      no('File too large'),
      { uploadDocument: { read: readConfirmedUploadReply } },
    ],
    [
      'uploaded declarations, for which the reply may be empty',
      (own) => own.uploadDocument(DECLARATIONS),
      {},
      ok(''),
      { uploadDocument: { read: readConfirmedUploadReply } },
    ],
    [
      'a payment without a code',
      (own) => own.offlinePayments(PAID),
      { statusCode: null },
      unread('the payment'),
    ],
    [
      'a missing document',
      (own) => own.getDocumentById('D1'),
      { errMsg: 'Not on file', document: null },
      no('Not on file'),
    ],
    ['a quote without documents', (own) => own.getDocumentDetails('Q1'), {}, ok([])],
    [
      'documents of which only the type is known',
      (own) => own.getDocumentDetails('Q1'),
      { documents: [{ fileType: 'AddressProof' }, { documentId: 7 }] },
      ok([{ documentId: '', documentName: '', fileType: 'AddressProof' }]),
    ],
    [
      'a quote without documents, with a message about that',
      (own) => own.getDocumentDetails('Q1'),
      { errMsg: 'No documents found', documents: null },
      ok([]),
    ],
    ['a recorded payment', (own) => own.offlinePayments(PAID), { statusCode: 'S-0005' }, ok(true)],
    [
      'a payment that is recorded, but has not arrived',
      (own) => own.offlinePayments(PAID),
      { statusCode: 'S-0005', data: { isPaymentSuccess: 'false' } },
      ok(false),
    ],
    [
      'a payment refused',
      (own) => own.offlinePayments(PAID),
      { statusCode: 'E-0002', message: 'Cheque stopped' },
      no('Cheque stopped'),
    ],
    [
      "a bank's payment that has failed",
      (own) => own.ruvivoOfflinePayments(AT_BANK),
      { errorCode: 'E00015', status: 'Transaction Failed' },
      no('Something went wrong'),
    ],
    [
      'a payment at a bank that is still pending',
      (own) => own.ruvivoOfflinePayments(AT_BANK),
      { errorCode: 'E00015', status: 'Transaction Pending' },
      NO_REPLY,
    ],
    [
      'a pending payment at a bank with the code for success',
      (own) => own.ruvivoOfflinePayments(AT_BANK),
      { errorCode: 'S00015', status: 'Transaction Pending' },
      NO_REPLY,
    ],
    [
      'consent by one-time code',
      (own) => own.consentState('9', 'Q1'),
      { OTPRESULT: { STATUS: { StatusCode: 'S-0003' } } },
      ok('verified'),
    ],
    [
      'consent to the declarations only',
      (own) => own.consentState('9', 'Q1'),
      { OTPRESULT: { STATUS: { StatusCode: 'S-0005' } } },
      ok('declared'),
    ],
    [
      'no consent',
      (own) => own.consentState('9', 'Q1'),
      { OTPRESULT: { STATUS: { statusCode: 'E-0001' } } },
      ok('none'),
    ],
    ['an empty reply about the consent', (own) => own.consentState('9', 'Q1'), null, ok('untold')],
    [
      'a consent without its state',
      (own) => own.consentState('9', 'Q1'),
      { OTPRESULT: { STATUS: {} } },
      ok('untold'),
    ],
  ])('reads %s', (_, call, reply, expected, calls = {}) => {
    expect(answered(call(service(calls)), reply)).toEqual(expected);
  });

  it('reads the quotes that have a number, how far they have come, and whether they are policies', () => {
    const row = {
      quoteId: 'Q1',
      proposerMobileNo: 9822014321,
      proposerEmailId: null,
      isPaymentDone: 'YES',
      declarations: 'Yes',
      documentUpload: true,
      sendLinkToCustomer: 'Y',
    };
    // The first row must be dropped for want of a quote number. The next two differ only in
    // `vivodStatus`, which decides `issued`. The last has no payment flag, so its status "B" alone
    // must make it paid.
    const reply = {
      data: [
        { ...row, quoteId: null },
        { ...row, vivodStatus: 'final' },
        row,
        { quoteId: 'Q2', status: 'B' },
      ],
      availablePages: 3,
      totalAvailableRecords: '21',
    };
    // Here `true` and "Y" count as "No", unlike in `readQuoteFlags`, while "YES" counts as "Yes".
    // The phone number becomes text because no table lists it as a number.
    const read = {
      quoteId: 'Q1',
      proposerMobileNo: '9822014321',
      proposerEmailId: '',
      isPaymentDone: 'Yes',
      declarations: 'Yes',
      documentUpload: 'No',
      sendLinkToCustomer: 'No',
    };
    // `toMatchObject` ignores extra fields but compares the length of arrays, so a row too many
    // would fail. `total` becomes 21 although `USUAL` names no numbers, since `addDefaultCalls`
    // adds `PAGE_COUNTS`.
    expect(answered(service().searchPendingQuotes(SEARCH), reply)).toMatchObject(
      ok({
        rows: [
          { ...read, issued: true },
          { ...read, issued: false },
          { quoteId: 'Q2', isPaymentDone: 'Yes', sendLinkToCustomer: 'No' },
        ],
        pages: 3,
        total: 21,
      }),
    );
  });
});

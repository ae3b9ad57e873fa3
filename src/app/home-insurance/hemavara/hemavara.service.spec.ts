/*
 * Tests the Hemavara service against a fake HTTP back end, and the Hemavara record without one.
 * The table sends one request per row and compares the outcome with what the reply should mean.
 * The tests after it follow values through requests and replies: placeholders, renamed fields,
 * status codes and converted types. The last group applies prices to a record and reads back the
 * premium and the cover text.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Observable } from 'rxjs';
import { answered } from '../../../testing/answered';
import { environment } from '../../../environments/environment';
import { Outcome } from '../../common/backend/outcome';
import { APPROVAL_MESSAGE } from '../../common/backend/product-replies';
import { Globals } from '../../common/session/globals';
import { HomePremium, applyPrice } from '../shared/home-replies';
import { newHemavaraRecord } from './hemavara.model';
import { HEMAVARA } from './hemavara.product';
import { HemavaraProposal, HemavaraService } from './hemavara.service';

/**
 * Shared by the table rows, which only send it. Tests that change a record create their own.
 */
const record = newHemavaraRecord();
/**
 * The premium is text here, as a reply may carry it, and the quote has no proposer.
 */
const PRICED = { data: { quoteId: 'Q1', homeProduct: { premium: '100.50' } } };
const REFUSED = {
  code: 'E-0001',
  data: null,
  fieldErrors: [{ message: 'Area is too small' }, { message: 'Choose a tenure' }],
};

const ok = expect.objectContaining({ ok: true }) as unknown;
/**
 * Takes the expected messages in order, either as exact texts or as matchers such as
 * `stringContaining`.
 */
const no = (...messages: unknown[]) => expect.objectContaining({ ok: false, messages }) as unknown;

const price = (service: HemavaraService) => service.calculatePremium(record);
const property = (service: HemavaraService) => service.saveBuildingDetails(record);
const proposer = (service: HemavaraService) => service.saveProposer(record);
const propose = (service: HemavaraService) =>
  service.saveGProposerDetails({
    quoteId: 'Q1',
    premium: 1,
    isOTPVerified: 'Not',
    referralStatus: 'STP',
  });
const upload = (service: HemavaraService) =>
  service.uploadDocument({ quoteId: 'Q1', hasUploadFile: false, isDigitalUpload: true });
const retrieve = (service: HemavaraService) => service.retrievequotedetails('Q1');

describe("Hemavara's service", () => {
  // Each row holds the expected address, the reply, the expected outcome and the call to make. The
  // same code can mean different things: S-0003 is a success for the proposer but not for the
  // property details, where S-0001 is the success.
  it.each<[string, object, unknown, (service: HemavaraService) => Observable<Outcome<unknown>>]>([
    ['/hmv/Product/Hemavara/CalculatePremium', { code: 'S-0001', ...PRICED }, ok, price],
    [
      '/hmv/Product/Hemavara/CalculatePremium',
      REFUSED,
      no('Area is too small', 'Choose a tenure'),
      price,
    ],
    [
      '/hmv/Product/Hemavara/PropertyDetails',
      { code: 'S-0001', data: { quoteId: 'Q1', homeProduct: { homeShield: {} } } },
      ok,
      property,
    ],
    [
      '/hmv/Product/Hemavara/PropertyDetails',
      { code: 'S-0003', ...PRICED },
      no(expect.stringContaining('could not read')),
      property,
    ],
    ['/hmv/Product/Hemavara/Proposer', { code: 'S-0003' }, ok, proposer],
    ['/hmv/Product/Hemavara/Proposer', { code: 'S-0001', message: 'Later' }, no('Later'), proposer],
    [
      '/hmv/Product/Hemavara/GProposalService',
      { message: 'Quote Approved,Proceed Buy Policy' },
      ok,
      propose,
    ],
    [
      '/hmv/Product/Hemavara/GProposalService',
      { statusCode: 'E-054', message: 'None' },
      no(expect.stringContaining('not sent')),
      propose,
    ],
    [
      '/back/hemavara/Retrievequotedetails',
      REFUSED,
      no('Area is too small', 'Choose a tenure'),
      retrieve,
    ],
    ['/back/hemavara/Retrievequotedetails', PRICED, ok, retrieve], // a quote without a proposer
    ['/hmv/Product/Hemavara/DocumentUpload', { status: 'Received' }, ok, upload],
  ])('sends the request to %s and reads the reply %j', (url, reply, expected, call) => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    // The two bases differ in their slashes: paths under `HMV_PATH` begin with one, while those
    // under `BACKEND_URL_PREFIX` don't, so that base has to end with one.
    Object.assign(TestBed.inject(Globals), { HMV_PATH: '/hmv', BACKEND_URL_PREFIX: '/back/' });
    let outcome: unknown;
    // Subscribing sends the request, so it must come before `expectOne`. The outcome is set while
    // `flush` runs, which lets the test check it without waiting.
    call(TestBed.inject(HemavaraService)).subscribe((answer) => (outcome = answer));
    TestBed.inject(HttpTestingController).expectOne(url).flush(reply);
    expect(outcome).toEqual(expected);
  });
});

it('sends placeholders for unknown customer details, and removes them from replies', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const service = TestBed.inject(HemavaraService);
  const http = TestBed.inject(HttpTestingController);
  // Only the e-mail address is filled in, so the name and the mobile number need placeholders
  // while the address must go out unchanged.
  const own = newHemavaraRecord();
  own.proposer.email = 'arvind@example.com';
  own.homeProduct.premium = 100;

  service.calculatePremium(own).subscribe();
  const sent = http.expectOne(({ method }) => method === 'POST').request.body as typeof own;
  expect(sent.proposer).toMatchObject({
    firstName: 'Customer',
    mobileNumber: 1111111111,
    email: 'arvind@example.com',
  });

  let saved: unknown;
  service.retrievequotedetails('Q1').subscribe((outcome) => (saved = outcome));
  // The request body comes back as the saved quote, so the placeholders in the reply are exactly
  // those that were sent.
  http.expectOne(({ url }) => url.endsWith('Retrievequotedetails')).flush({ data: sent });
  // The placeholders must come back as empty texts, not as the name "Customer" or the number
  // 1111111111.
  const proposer = { ...own.proposer, firstName: '', mobileNumber: '' };
  expect(saved).toMatchObject({ ok: true, value: { ...own, proposer } });

  // Search results use other field names and hold the mobile number as text, yet both placeholders
  // must still be recognised.
  const contact = {
    proposerEmailId: environment.PLACEHOLDER_EMAIL,
    proposerMobileNo: '1111111111',
  };
  const search = { mobileNumber: '', quoteId: '', status: '', pageNumber: 0 };
  service.searchPendingQuotes(search).subscribe((outcome) => (saved = outcome));
  http
    .expectOne(({ url }) => url.endsWith('getAgentPendingQuotes'))
    .flush({ data: [{ quoteId: 'Q1', ...contact }] });
  expect(saved).toMatchObject({
    value: { rows: [{ quoteId: 'Q1', proposerEmailId: '', proposerMobileNo: '' }] },
  });
});

it('sends the seller and the e-mail address under other names in a proposal from the thank-you screen', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const seller = { agentId: 'VM318204' };
  const proposal = { quoteId: 'Q1', premium: 1, isOTPVerified: 'Not', emailId: 'a@b.c' } as const;
  // Sends one proposal and returns its body. `expectOne` takes the matched request off the open
  // list, so a second call in the same test again finds exactly one.
  const bodyOf = (more: Partial<HemavaraProposal>) => {
    TestBed.inject(HemavaraService)
      .saveGProposerDetails({ ...proposal, ...more })
      .subscribe();
    return TestBed.inject(HttpTestingController).expectOne(() => true).request.body as object;
  };
  // With `authenticationData` the seller goes out as `auth` and the address as `strEmail`. With
  // `authData`, in the next check, both keep their names.
  expect(bodyOf({ authenticationData: seller })).toMatchObject({ auth: seller, strEmail: 'a@b.c' });
  expect(bodyOf({ authData: seller })).toMatchObject({ authData: seller, emailId: 'a@b.c' });
});

it('recognises a sent link by the message, or in the list of quotes by the status code', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const link = {
    quoteId: 'Q1',
    premium: 1,
    isOTPVerified: 'Not',
    sendLinktoCustomer: 'Yes',
  } as const;
  const message = 'An underwriter has to see it';
  const hemavara = TestBed.inject(HemavaraService);
  // Gives the same reply to both calls, so that their different readings can be compared.
  const areSent = (reply: object) => [
    answered(hemavara.saveGProposerDetails(link), reply),
    answered(hemavara.sendQuoteLink(link), reply),
  ];
  // The message isn't the approval message, so the sale fails, while the list accepts the code
  // S-001 by itself.
  const [sale, list] = areSent({ statusCode: 'S-001', message });
  expect(sale).toMatchObject({ ok: false, messages: [message] });
  expect(list).toMatchObject({ ok: true });
  for (const sent of areSent({ message: APPROVAL_MESSAGE }))
    expect(sent).toMatchObject({ ok: true });
  // With neither a status code nor the approval message, both calls must report a failure.
  for (const sent of areSent({ message })) expect(sent).toMatchObject({ ok: false });
});

it('converts the flags and numbers of a saved quote', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  // Each value has a form that the record doesn't use: a flag in capitals, a mobile number as a
  // number and a premium as text. The contents section is absent and must become null.
  const data = {
    isPaymentDone: 'YES',
    offline: null,
    proposer: { mobileNumber: 9822014321 },
    homeProduct: {
      typeOfPolicy: 'Home Building',
      homeShield: { premium: '1350.5', policyStartDate: '23/12/2026' },
    },
  };
  expect(answered(retrieve(TestBed.inject(HemavaraService)), { data })).toMatchObject({
    value: {
      isPaymentDone: 'Yes',
      proposer: { mobileNumber: '9822014321' },
      homeProduct: {
        homeShield: { premium: 1350.5, policyStartDate: '23/12/2026' },
        homeContent: null,
      },
    },
  });
});

describe("Hemavara's record", () => {
  // Builds one section of a price reply. `lossOfRent` is there to show that applying a price
  // leaves the customer's choice of covers alone.
  const section = (quoteId: string, premium: number, referralStatus: string) => ({
    quoteId,
    premium,
    referralStatus,
    lossOfRent: 'Y',
  });
  const premium = {
    quoteId: 'Q',
    homeProduct: {
      premium: 300,
      homeShield: section('B', 100, 'STP'),
      homeContent: section('C', 200, 'REF'),
    },
  } as unknown as HomePremium;

  // With one section insured, the quote id, the amount and the referral status come from that
  // section: B, 100 and STP for a building. With both, the id Q and the amount 300 come from the
  // top of the reply, and the expected status is STP although the contents section has REF.
  it.each([
    ['Home Building', 'B', 100, 'STP'],
    ['Home Content', 'C', 200, 'REF'],
    ['Both', 'Q', 300, 'STP'],
  ] as const)('applies the price of "%s"', (typeOfPolicy, quoteId, due, referalStatus) => {
    const own = newHemavaraRecord();
    own.homeProduct.typeOfPolicy = typeOfPolicy;
    // A section that isn't insured is null in the record, so the price has to be applied without
    // it.
    if (typeOfPolicy === 'Home Building') own.homeProduct.homeContent = null;
    if (typeOfPolicy === 'Home Content') own.homeProduct.homeShield = null;
    applyPrice(own, premium);
    expect(own).toMatchObject({ quoteId, referalStatus });
    expect(HEMAVARA.premium(own)).toBe(due);
    expect(own.homeProduct.homeShield?.lossOfRent).not.toBe('Y');
  });

  it('names what is insured', () => {
    const own = newHemavaraRecord();
    // 45,00,000 is ₹45 lakh. The contents add up two sums: 3,00,000 + 2,00,000 = ₹5 lakh.
    Object.assign(own.homeProduct.homeShield!, { totalSI: 4500000 });
    Object.assign(own.homeProduct.homeContent!, { contentsValue: 300000, appliancesValue: 200000 });
    own.homeProduct.typeOfPolicy = 'Both';
    expect(HEMAVARA.coverText(own)).toBe('Building ₹45 lakh, Contents ₹5 lakh');
    // The building still has its sum, so only the type of policy keeps it out of the text.
    own.homeProduct.typeOfPolicy = 'Home Content';
    expect(HEMAVARA.coverText(own)).toBe('Contents ₹5 lakh');
  });
});

import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Outcome } from '../backend/outcome';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { KycService } from './kyc.service';

interface Proposal {
  quoteId: string;
  eKYCVerified?: string;
  [field: string]: unknown;
}

const ARVIND = {
  firstName: 'Arvind',
  lastName: 'Rao',
  birthDate: '14/03/1978',
  mobile: '9812044321',
  email: 'a@b.in',
  pan: 'ABCPM4321K',
};
const HEALTH = {
  quoteId: 'Q1',
  eKYCVerified: 'No',
  proposerDetailsData: { city: 'Pune', state: 'Maharashtra' },
  insuredDetailsData: [],
  calculatePremiumData: {},
  premiumQuoteDetails: [],
};
const PERSONAL = { quoteId: 'Q1', proposerDetails: {}, insuredDetails: [] };
const HOME = { quoteId: 'Q1', proposer: {}, homeProduct: {} };
const FOUND = { kycStatus: true, kycDetails: { firstName: 'Arvind', city: 'Kochi' } };
const NOT_FOUND = { kycStatus: false };

const SAVED = { PREMIUMDETAILS: { QuoteDetails: {} } };
const SAVED_RESULT = { result: { Success: true }, data: {} };
const KERALA = { code: 'S-0001', data: { state: 'Kerala' } };

const TOKEN = '/generateKYCToken';
const SEARCH = '/v1/searchDownloadKYCDetails';
const STATE = '/LookupService/SearchState?city=KOCHI&product=Devazu';
const SAVE = '/SaveProposerAndInsuredDetails';
const PRICE = '/CalculatePremium';

describe('KycService', () => {
  let kyc: KycService;
  let http: HttpTestingController;
  let opened: string[];

  beforeEach(() => {
    window.scrollTo = () => undefined;
    sessionStorage.clear();
    opened = [];
    const router = {
      url: '/summary?quoteId=old',
      navigateByUrl: (address: string) => opened.push(address),
    };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: Router, useValue: router },
      ],
    });
    kyc = TestBed.inject(KycService);
    http = TestBed.inject(HttpTestingController);
    sessionStorage.setItem('auth', JSON.stringify({ userName: 'agent' }));
  });

  const open = (kycKey: string, newRecord: Proposal) =>
    TestBed.runInInjectionContext(
      () =>
        new OpenRecord<Proposal>({
          name: '',
          recordKey: 'record',
          consentKey: '',
          kycKey,
          root: '',
          steps: {},
          newRecord: () => newRecord,
          quoteId: (record) => record.quoteId,
          premium: () => 0,
          term: () => '',
          cover: () => '',
          customer: () => ARVIND,
        }),
    );

  /** Answers the requests in turn, and gives what was sent. Without a reply the request fails. */
  const answer = (...replies: [string, object | undefined][]) =>
    replies.map(([address, reply]) => {
      const call = http.expectOne(({ urlWithParams }) => urlWithParams.endsWith(address));
      if (reply) call.flush(reply);
      else call.error(new ProgressEvent('error'));
      return call.request.body as Proposal;
    });
  const left = () => sessionStorage.getItem('message');
  const stored = () => JSON.parse(sessionStorage.getItem('record')!) as Proposal;

  it('looks for the proposer with a token of the register', () => {
    kyc.check(open('VTU1', HEALTH));
    const [token, search] = answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND]);
    const asked = { appId: 'Ravodod', appKey: 'Zorvmek', customerName: 'ArvindRao' };
    expect(token).toEqual({ ...asked, dob: '14/03/1978' });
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

  const failed = '"Kyc Verification Failed"';
  it.each([
    ['Devazu', HEALTH, SAVE, SAVED, failed],
    ['DevazuTamrin', HEALTH, SAVE, SAVED, failed],
    ['THP1', HEALTH, SAVE, SAVED, failed],
    ['VTU1', HEALTH, SAVE, SAVED, failed],
    ['RUVIVO1', HEALTH, SAVE, SAVED, failed],
    ['SPB', PERSONAL, '/Sampara/saveProposer', SAVED_RESULT, failed],
    ['repayoplan', PERSONAL, '/Repayo/saveProposer', SAVED_RESULT, failed],
    ['NVP', PERSONAL, '/Nirvasa/saveProposer', SAVED_RESULT, null],
    [
      'Kinfold',
      { quoteId: 'Q1' },
      '/Kinfold/SaveProposerDetails',
      { SAVEDDETAILS: { STATUS: { Message: 'Propser Details Saved Successfully.' } } },
      null,
    ],
    ['BV', PERSONAL, '/Brevola/saveProposer', { status: { statusCode: 'S-0003' } }, null],
    ['HMV', HOME, '/Hemavara/Proposer', { code: 'S-0003' }, null],
  ])('%s: saves that a check has failed, and goes on', (key, record, save, reply, message) => {
    kyc.check(open(key, record));
    const [, , sent] = answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND], [save, reply]);
    expect(sent).toEqual({ ...record, eKYCVerified: 'No' });
    expect(stored()).toEqual(sent);
    expect(left()).toBe(message);
    expect(opened).toHaveLength(1);
  });

  it('keeps a failed check of Domvela to itself', () => {
    kyc.check(open('DM', HOME));
    answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND]);
    http.verify();
    expect(stored()).toMatchObject({ proposer: { kycDone: 'No' } });
    expect(opened).toEqual(['/home-insurance/domvela/quoteSummary']);
  });

  it.each([
    ['the price stays in the same state', { code: 'S', data: { state: 'Maharashtra' } }, null],
    ['an unknown city changes no price', { code: 'E-0010' }, expect.stringContaining('No price')],
    ['a failed look-up changes no price', undefined, expect.stringContaining('No price')],
  ])('%s', (_, state, message) => {
    kyc.check(open('Devazu', HEALTH));
    const sent = answer([TOKEN, { token: 'T' }], [SEARCH, FOUND], [STATE, state], [SAVE, SAVED]);
    expect(sent[3]).toMatchObject({ eKYCVerified: 'Yes', proposerDetailsData: { city: 'Pune' } });
    expect(left()).toEqual(message);
    expect(sessionStorage.getItem('iszoneChanged')).toBeNull();
    expect(opened).toEqual(['/health-insurance/devazu/policy-summary']);
  });

  const years = (name: string) => ({ policyStartDate: `from ${name}`, policyExpiryDate: 'to' });
  const NEW_PRICE = {
    PREMIUMDETAILS: {
      QuoteId: 'Q2',
      OneYearQuoteDetails: years('1'),
      TwoYearQuoteDetails: years('2'),
      ThreeYearQuoteDetails: years('3'),
      referalReason: 'Zone 2',
    },
  };
  const KINFOLD = {
    quoteId: 'Q1',
    proposerInfo: {},
    contactDetails: { state: 'Goa' },
    insuredDetails: [],
  };
  it.each([
    [
      'Devazu',
      HEALTH,
      NEW_PRICE,
      [SAVE, SAVED],
      {
        quoteId: 'Q2',
        calculatePremiumData: { policyStartDate: 'from 1', policyExpiryDate: 'to' },
        premiumQuoteDetails: [years('1'), years('2'), years('3')],
        proposerDetailsData: { city: 'Pune', state: 'Kerala', permanentState: 'Kerala' },
        referalReason: 'Zone 2',
      },
    ],
    [
      'THP1',
      HEALTH,
      NEW_PRICE,
      [SAVE, SAVED],
      { quoteId: 'Q1', calculatePremiumData: { policyStartDate: 'from 1' } },
    ],
    [
      'Kinfold',
      KINFOLD,
      { PREMIUMDETAILS: { DATA: { QUOTEDETAILS: [1, 2, 3, 4].map((n) => ({ QUOTE_ID: n })) } } },
      [
        '/Kinfold/SaveProposerDetails',
        { SAVEDDETAILS: { STATUS: { Message: 'Propser Details Saved Successfully.' } } },
      ],
      {
        quoteId: 1,
        premiumQuoteDetails: [{ QUOTE_ID: 1 }, { QUOTE_ID: 2 }, { QUOTE_ID: 3 }],
        contactDetails: { state: 'Kerala' },
        proposerInfo: { permanentState: 'Kerala' },
      },
    ],
  ] as const)('%s: asks for the price of another state', (key, record, price, save, expected) => {
    kyc.check(open(key, record));
    const sent = answer(
      [TOKEN, { token: 'T' }],
      [SEARCH, FOUND],
      [STATE, KERALA],
      [PRICE, price],
      [...save],
    );
    expect(sent[4]).toMatchObject({
      ...expected,
      eKYCVerified: 'Yes',
      process: 'calculatePremium',
    });
    expect(stored()).toEqual(sent[4]);
    expect(sessionStorage.getItem('iszoneChanged')).toBe('"true"');
    expect(opened).toHaveLength(1);
  });

  it('keeps the state when there is no price for the other one', () => {
    kyc.check(open('Devazu', HEALTH));
    const sent = answer(
      [TOKEN, { token: 'T' }],
      [SEARCH, FOUND],
      [STATE, KERALA],
      [PRICE, { PREMIUMDETAILS: {} }],
      [SAVE, SAVED],
    );
    expect(sent[4]['proposerDetailsData']).toMatchObject({ state: 'Maharashtra' });
    expect(left()).toContain('No price');
  });

  it.each<[string, ...[string, object | undefined][]]>([
    ['no token', [TOKEN, { token: '' }]],
    ['no answer to the search', [TOKEN, { token: 'T' }], [SEARCH, undefined]],
  ])('goes on after %s, and says so', (_, ...replies) => {
    kyc.check(open('NVP', PERSONAL));
    answer(...replies, ['/Nirvasa/saveProposer', SAVED_RESULT]);
    expect(left()).toContain('The KYC check gave no answer');
    expect(opened).toEqual(['/health-insurance/nirvasa/health-summary']);
  });

  it('stays when the result is not saved, so that the check can be repeated', () => {
    const record = open('VTU1', HEALTH);
    const tell = () => TestBed.inject(MessageService).messages();
    for (const message of ['Too old', undefined]) {
      kyc.check(record);
      const refusal = { PREMIUMDETAILS: { Result: { message } } };
      answer([TOKEN, { token: 'T' }], [SEARCH, FOUND], [SAVE, refusal]);
      expect(tell()).toEqual([message ?? expect.stringContaining('could not be done')]);
    }
    expect(record.value()).toEqual(HEALTH);
    expect(opened).toEqual([]);
  });

  it('lets verified proposers pass, and leaves micro-site customers at the proposer', () => {
    const verified = { ...HEALTH, eKYCVerified: 'Yes' };
    const summary = '/health-insurance/thp/policy-summary';
    expect(kyc.check(open('THP1', verified))).toBe(summary);
    const customer = open('THP1', { ...verified, userType: 'MicroSiteUser' });
    expect(kyc.check(customer)).toBeUndefined();
    expect(kyc.check(customer, 'http://app/summary')).toBe(summary);
  });

  it('looks for a number of the register, and takes over what is found', () => {
    const record = open('Devazu', HEALTH);
    let shown = 0;
    const verify = (reply: object) => {
      kyc.verifyekyc(record, '5001', () => shown++);
      return answer([TOKEN, { token: 'T' }], [SEARCH, reply]);
    };
    const [token, search] = verify(NOT_FOUND);
    expect(token).toMatchObject({ redirectedUrl: '', token: 'string' });
    expect(search).toMatchObject({ ckycNo: '5001', panNumber: '', token: 'T' });
    expect(record.value()).toEqual(HEALTH);

    verify({ kycStatus: true, kycDetails: { ckycNo: '5001', panNumber: 'ABCPM4321K' } });
    expect(record.value()).toMatchObject({
      eKYCVerified: 'Yes',
      cKYCNumber: '5001',
      proposerDetailsData: { panNumber: 'ABCPM4321K', validatePan: 'Yes' },
    });
    expect(shown).toBe(1);
  });

  it("opens the provider's own check only at a web address", () => {
    const record = open('VTU1', HEALTH);
    for (const reply of [{}, { url: 'javascript:alert(1)' }]) {
      kyc.openJourney(record);
      expect(answer(['/v1/generateLink', reply])).toEqual([
        {
          customerType: 'I',
          returnURL: new URL('./summary?quoteId=UTE%3D&fromKyc=true', document.baseURI).href,
          dateOfBirth: '14/03/1978',
          panNumber: 'ABCPM4321K',
          uniqueId: 'Q1',
        },
      ]);
      expect(TestBed.inject(MessageService).messages()[0]).toContain("can't be opened");
    }
  });

  const STATUS = '/v1/getKycStatusResults';
  const PASSED = { applicationStatus: 'Success', pan: 'ABCPM4321K', lastName: 'Rao' };
  it.each([
    ['Success', PASSED, { eKYCVerified: 'Yes', proposerDetailsData: { panNumber: 'ABCPM4321K' } }],
    ['Failure', { applicationStatus: 'Failure' }, { eKYCVerified: 'No' }],
  ])('takes over %s of that check, and saves it for the agent', (status, reply, expected) => {
    const record = open('Devazu', HEALTH);
    const agent = { agentId: 'A1' };
    let outcome: Outcome | undefined;
    kyc.journeyResult(record, agent).subscribe((result) => (outcome = result));
    const [, sent] = answer([STATUS, reply], [SAVE, SAVED]);
    expect(sent).toMatchObject({ ...expected, authenticationData: agent });
    expect(stored()).toMatchObject(expected);
    expect(stored()).not.toHaveProperty('authenticationData');
    expect(outcome?.ok).toBe(status === 'Success');
  });

  it('changes nothing before that check is finished', () => {
    const record = open('Devazu', HEALTH);
    let outcome: Outcome | undefined;
    kyc.journeyResult(record).subscribe((result) => (outcome = result));
    answer([STATUS, { applicationStatus: 'Pending' }]);
    http.verify();
    expect(outcome).toMatchObject({ ok: false, messages: ['The KYC check is not finished yet'] });
    expect(record.value()).toEqual(HEALTH);
  });
});

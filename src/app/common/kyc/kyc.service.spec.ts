import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Outcome } from '../backend/outcome';
import { without } from '../backend/request-body';
import { MessageService } from '../record/message.service';
import { OpenRecord } from '../record/open-record';
import { ProductKyc } from '../record/product-kyc';
import { DETAILS_KYC, DetailsRecord, homeIn } from './kyc-parts';
import { KycService } from './kyc.service';

interface Proposal extends DetailsRecord {
  quoteId: string;
  price: number;
  proposerDetails: { address1?: string; city?: string; state?: string; pinCode?: string };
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
const PROPOSAL: Proposal = {
  quoteId: 'Q1',
  price: 500,
  proposerDetails: { city: 'Pune', state: 'Maharashtra' },
  insuredDetails: [],
};
const KYC: ProductKyc<Proposal> = {
  ...DETAILS_KYC,
  key: '',
  save: { base: 'EKYC_PATH', path: '/save' },
};
const PRICED: Partial<ProductKyc<Proposal>> = {
  price: {
    address: { base: 'EKYC_PATH', path: '/price' },
    numbers: { price: true },
    screen: 'proposer',
    home: ({ proposerDetails }) => proposerDetails,
    take: (record, { price = 0 }: { price?: number }) => {
      record.price = price || record.price;
      return !!price;
    },
  },
};
const FOUND = { kycStatus: true, kycDetails: { city: 'Kochi' } };
const NOT_FOUND = { kycStatus: false };

const SAVED = { result: { Success: true }, data: {} };
const KERALA = { code: 'S-0001', data: { state: 'Kerala' } };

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
  let pan: string;

  beforeEach(() => {
    window.scrollTo = () => undefined;
    opened = [];
    pan = ARVIND.pan;
    const router = {
      url: '/summary?quoteId=old',
      navigateByUrl: (address: string) => Promise.resolve(opened.push(address)),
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

  const open = (own: Partial<ProductKyc<Proposal>> = {}, newRecord = PROPOSAL) =>
    TestBed.runInInjectionContext(
      () =>
        new OpenRecord<Proposal>({
          name: '',
          kind: '',
          recordKey: 'record',
          body: without('note'),
          root: '/sale',
          steps: {},
          summaryScreen: 'summary',
          consent: { key: '', base: 'EKYC_PATH' },
          kyc: { ...KYC, ...own },
          newRecord: () => newRecord,
          quoteId: (record) => record.quoteId,
          premium: () => 0,
          term: () => '',
          cover: () => '',
          coverInFull: () => [],
          customer: ({ proposerDetails }) => ({ ...ARVIND, pan, ...proposerDetails }),
        }),
    );

  /** Answers the requests in turn, and gives what was sent. Without a reply the request fails. */
  const answer = (...replies: [string, object | undefined][]) =>
    replies.map(([address, reply]) => {
      const call = http.expectOne(({ urlWithParams }) => urlWithParams.includes(address));
      if (reply) call.flush(reply);
      else call.error(new ProgressEvent('error'));
      return call.request.body as Proposal;
    });
  const left = () => sessionStorage.getItem('message');
  const stored = () => JSON.parse(sessionStorage.getItem('record')!) as Proposal;

  it('looks for the proposer with a token of the register', () => {
    kyc.check(open());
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

  it('looks for a customer in the name of the agent, who may have no key here', () => {
    sessionStorage.removeItem('auth');
    sessionStorage.setItem('userLoginAuth', '{"userName":"lender"}');
    kyc.check(open());
    const [, search] = answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND]);
    expect(search).toMatchObject({ userName: 'lender' });
  });

  it.each([
    ['', {}, null],
    [', and tells it', { tellsFailure: true }, '"Kyc Verification Failed"'],
  ] as const)('saves that a check has failed%s', (_, own, message) => {
    kyc.check(open(own, { ...PROPOSAL, note: 'only here' }));
    const [, , sent] = answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND], [SAVE, SAVED]);
    expect(sent).toEqual({ ...PROPOSAL, eKYCVerified: 'No' });
    expect(stored()).toEqual({ ...sent, note: 'only here' });
    expect(left()).toBe(message);
    expect(opened).toEqual(['/sale/summary']);
  });

  it.each([
    ['ARVIND', null],
    ['Arvind K', '"The name is now the one in the KYC register"'],
  ])('says so where the register knows the proposer as %s', (firstName, message) => {
    kyc.check(open());
    const kycDetails = { firstName, lastName: 'Rao' };
    answer([TOKEN, { token: 'T' }], [SEARCH, { kycStatus: true, kycDetails }], [SAVE, SAVED]);
    expect(left()).toBe(message);
  });

  it('tells nobody without a PAN that a check has failed', () => {
    pan = '';
    kyc.check(open({ tellsFailure: true }));
    answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND], [SAVE, SAVED]);
    expect(left()).toBeNull();
    expect(opened).toEqual(['/sale/summary']);
  });

  it('keeps a failed check to itself where nobody wants to know', () => {
    kyc.check(open({ keepsFailure: true }));
    answer([TOKEN, { token: 'T' }], [SEARCH, NOT_FOUND]);
    http.verify();
    expect(stored()).toEqual({ ...PROPOSAL, eKYCVerified: 'No' });
    expect(opened).toEqual(['/sale/summary']);
  });

  it.each([
    ['the price stays in the same state', { code: 'S', data: { state: 'Maharashtra' } }, null],
    ['an unknown city changes no price', { code: 'E-0010' }, expect.stringContaining('No price')],
    ['a failed look-up changes no price', undefined, expect.stringContaining('No price')],
  ])('%s', (_, state, message) => {
    kyc.check(open(PRICED));
    const sent = answer([TOKEN, { token: 'T' }], [SEARCH, FOUND], [STATE, state], [SAVE, SAVED]);
    expect(sent[3]).toMatchObject({ eKYCVerified: 'Yes', proposerDetails: { city: 'Pune' } });
    expect(left()).toEqual(message);
    expect(sessionStorage.getItem('iszoneChanged')).toBeNull();
    expect(opened).toEqual(['/sale/summary']);
  });

  it('takes over an address in another state with its price, and asks for the PIN code', async () => {
    kyc.check(open(PRICED, { ...PROPOSAL, note: 'only here' }));
    const [, , , priced] = answer(
      [TOKEN, { token: 'T' }],
      [SEARCH, FOUND],
      [STATE, KERALA],
      [PRICE, { price: 600 }],
    );
    http.verify(); // it can't be saved yet
    const home = { address1: '', city: 'Kochi', state: 'Kerala', pinCode: '' };
    expect(priced).not.toHaveProperty('note');
    expect(priced).toMatchObject({ process: 'calculatePremium', proposerDetails: home });
    expect(stored()).toMatchObject({ price: 600, eKYCVerified: 'Yes', proposerDetails: home });
    expect(sessionStorage.getItem('iszoneChanged')).toBe('"true"');
    expect(opened).toEqual(['/sale/proposer']);
    await Promise.resolve();
    expect(TestBed.inject(MessageService).messages()[0]).toContain('enter the PIN code');
  });

  describe("where the register's address counts", () => {
    const TYPED = { address1: '14 Lake View Road', city: 'Pune', state: 'Goa', pinCode: '411038' };
    const home = { ...homeIn(DETAILS_KYC.target.proposer), screen: 'proposer' };
    const move = (kycDetails: object) => {
      const proposal = { ...PROPOSAL, cKYCNumber: 'typed', proposerDetails: TYPED };
      const record = open({ home }, proposal);
      kyc.check(record);
      answer([TOKEN, { token: 'T' }], [SEARCH, { kycStatus: true, kycDetails }]);
      return record;
    };

    it('takes over one in the same city, and says so', () => {
      move({ address1: '27 Station Road', address2: null, city: 'pune', ckycNo: '5001' });
      const [saved] = answer([SAVE, SAVED]);
      const proposerDetails = { ...TYPED, address1: '27 Station Road', city: 'PUNE' };
      expect(saved).toMatchObject({ cKYCNumber: '5001', proposerDetails });
      expect(left()).toContain('The address is now the one in the KYC register');
      expect(opened).toEqual(['/sale/summary']);
    });

    it('leaves it alone once it is corrected after that, as it says', () => {
      const record = move({ address1: '27 Station Road', city: 'Pune' });
      answer([SAVE, SAVED]);
      expect(left()).toContain('Correct it once more, and it stays');
      record.change(({ proposerDetails }) => void Object.assign(proposerDetails, TYPED));
      expect(kyc.check(record)).toBe('/sale/summary');
      http.verify();
      expect(record.value().proposerDetails).toMatchObject(TYPED);
    });

    it.each([
      ['the same', { address1: '14 LAKE VIEW ROAD', city: 'Pune' }],
      ['unknown', {}],
      ['a city alone', { city: 'Kochi', state: 'Kerala' }],
    ])('says nothing of one that is %s', (_, details) => {
      move(details);
      expect(answer([SAVE, SAVED])[0].proposerDetails).toMatchObject({ pinCode: '411038' });
      expect(stored().cKYCNumber).toBe('');
      expect(left()).toBeNull();
    });

    it('asks for the PIN code of another city before anything is saved', () => {
      move({ address1: '27 Station Road', city: 'Kochi', state: 'Kerala' });
      http.verify();
      const there = { address1: '27 Station Road', city: 'KOCHI', state: 'Kerala', pinCode: '' };
      expect(stored()).toMatchObject({ eKYCVerified: 'Yes', proposerDetails: there });
      expect(opened).toEqual(['/sale/proposer']);
    });

    it.each([
      ['looks up the state of another city that comes without one', KERALA, 'KOCHI', 'Kerala'],
      ['keeps the typed address where nobody knows that state', { code: 'E-0010' }, 'Pune', 'Goa'],
    ])('%s', (_, found, city, state) => {
      move({ address1: '27 Station Road', city: 'Kochi', state: null });
      answer([STATE, found]);
      if (city === 'Pune') expect(answer([SAVE, SAVED])[0].proposerDetails).toMatchObject(TYPED);
      expect(stored()).toMatchObject({ eKYCVerified: 'Yes', proposerDetails: { city, state } });
    });

    it("leaves it alone after the provider's own check", () => {
      const record = open({ home }, { ...PROPOSAL, proposerDetails: TYPED });
      kyc.journeyResult(record).subscribe();
      answer([
        STATUS,
        { applicationStatus: 'Success', address1: '27 Station Road', city: 'Kochi' },
      ]);
      expect(record.value().proposerDetails).toMatchObject({ ...TYPED, permanentCity: 'Kochi' });
    });
  });

  it('keeps the state when there is no price for the other one', () => {
    kyc.check(open(PRICED));
    const sent = answer(
      [TOKEN, { token: 'T' }],
      [SEARCH, FOUND],
      [STATE, KERALA],
      [PRICE, {}],
      [SAVE, SAVED],
    );
    expect(sent[4]).toMatchObject({ price: 500, proposerDetails: { state: 'Maharashtra' } });
    expect(left()).toContain('No price');
  });

  it.each<[string, ...[string, object | undefined][]]>([
    ['no token', [TOKEN, { token: '' }]],
    ['no answer to the search', [TOKEN, { token: 'T' }], [SEARCH, undefined]],
  ])('goes on after %s, and says so', (_, ...replies) => {
    kyc.check(open());
    answer(...replies, [SAVE, SAVED]);
    expect(left()).toContain('The KYC check gave no answer');
    expect(opened).toEqual(['/sale/summary']);
  });

  it('stays when the result is not saved, so that the check can be repeated', () => {
    const record = open();
    const tell = () => TestBed.inject(MessageService).messages();
    for (const [result, told] of [
      [{ message: 'Too old' }, 'Too old'],
      [{ message: 'Validation Failed', validationErrors: { age: 'Too old' } }, 'Too old'],
      [{}, expect.stringContaining('could not be done')],
    ]) {
      kyc.check(record);
      answer([TOKEN, { token: 'T' }], [SEARCH, FOUND], [SAVE, { result }]);
      expect(tell()).toEqual([told]);
    }
    expect(record.value()).toEqual(PROPOSAL);
    expect(opened).toEqual([]);
  });

  it('lets verified proposers pass, and leaves micro-site customers at the proposer', () => {
    const verified = { ...PROPOSAL, eKYCVerified: 'Yes' };
    expect(kyc.check(open({}, verified))).toBe('/sale/summary');
    const customer = open({ staysAtProposer: () => true }, verified);
    expect(kyc.check(customer)).toBeUndefined();
    expect(kyc.check(customer, { stay: () => '/otp' })).toBe('/otp');
    expect(kyc.check(customer, { returnURL: 'http://app/summary' })).toBe('/sale/summary');
    const elsewhere = open({ summary: () => '/other/summary' }, verified);
    expect(kyc.check(elsewhere)).toBe('/other/summary');
  });

  it('looks for a number of the register, and takes over what is found', () => {
    const record = open();
    let shown = 0;
    const verify = (reply: object) => {
      kyc.verifyekyc(record, '5001', () => shown++);
      return answer([TOKEN, { token: 'T' }], [SEARCH, reply]);
    };
    const [token, search] = verify(NOT_FOUND);
    expect(token).toMatchObject({ redirectedUrl: '', token: 'string' });
    expect(search).toMatchObject({ ckycNo: '5001', panNumber: '', token: 'T' });
    expect(record.value()).toEqual(PROPOSAL);

    verify({ kycStatus: true, kycDetails: { ckycNo: '5001', panNumber: 'ABCPM4321K' } });
    expect(record.value()).toMatchObject({
      eKYCVerified: 'Yes',
      cKYCNumber: '5001',
      proposerDetails: { panNumber: 'ABCPM4321K', validatePan: 'Yes' },
    });
    expect(shown).toBe(1);
  });

  it('forgets what the register has told of the one before, once somebody else is entered', () => {
    const told = { middleName: 'K', permanentAddress3: 'Near the temple', permanentCity: 'Kochi' };
    const proposerDetails = { ...PROPOSAL.proposerDetails, ...told };
    const record = open({}, { ...PROPOSAL, eKYCVerified: 'Yes', proposerDetails });
    record.change(() => undefined);
    expect(record.value().proposerDetails).toMatchObject(told);
    pan = 'ABCPR9999K';
    record.change(() => undefined);
    const nothing = { middleName: '', permanentAddress3: '', permanentCity: '', city: 'Pune' };
    expect(record.value()).toMatchObject({ eKYCVerified: 'No', proposerDetails: nothing });
  });

  it("opens the provider's own check only at a web address", () => {
    const record = open({ quoteParameter: 'quoteId' });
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

  const PASSED = { applicationStatus: 'Success', pan: 'ABCPM4321K', lastName: 'Rao' };
  it.each([
    ['Success', PASSED, { eKYCVerified: 'Yes', proposerDetails: { panNumber: 'ABCPM4321K' } }],
    ['Failure', { applicationStatus: 'Failure' }, { eKYCVerified: 'No' }],
  ])('takes over %s of that check, and saves it for the agent', (status, reply, expected) => {
    const record = open({ savesJourney: true });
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
    const record = open();
    let outcome: Outcome | undefined;
    kyc.journeyResult(record).subscribe((result) => (outcome = result));
    answer([STATUS, { applicationStatus: 'Pending' }]);
    http.verify();
    expect(outcome).toMatchObject({ ok: false, messages: ['The KYC check is not finished yet'] });
    expect(record.value()).toEqual(PROPOSAL);
  });
});

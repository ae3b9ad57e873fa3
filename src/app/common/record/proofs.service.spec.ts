/*
 * Checks how `ProofsService` decides which consents and identity checks still count after a
 * proposal changes. The consent cases play short scripts of steps against the service and compare
 * what it reports at each summary. The KYC cases go through an `OpenRecord` instead, so they also
 * cover what happens to the record when its customer changes. Each test gets its own service from
 * `TestBed`, while notes about a quote build up from call to call within the test, so the order of
 * calls decides the result.
 */
import { TestBed } from '@angular/core/testing';
import { FormGroup } from '@angular/forms';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { accepted } from '../backend/outcome';
import { Proof } from '../session/page-models';
import { OpenRecord } from './open-record';
import { Product } from './product';
import { ProofsService } from './proofs.service';
import { SALE_RULES, SaleRules } from './sale-rules';

const ARVIND = {
  firstName: 'Arvind',
  lastName: 'Rao',
  birthDate: '14/03/1978',
  mobile: '9822014321',
  email: 'a@b.in',
  pan: 'ABCPM4321K',
};
type Proposal = typeof ARVIND & { kyc: string; ckycNo: string; premium: number };

/**
 * Holds just the members that these tests need, hence the cast through `unknown`. `quoteId` gives
 * "Q1", the id that the tests also pass directly, so calls with the product and calls with an id
 * mean the same quote.
 */
const PRODUCT = {
  recordKey: 'quote',
  steps: {},
  // Each call spreads into a new object, so a test that changes its record leaves `ARVIND` as it
  // was.
  newRecord: () => ({ ...ARVIND, kyc: 'No', ckycNo: '', premium: 1000 }),
  quoteId: () => 'Q1',
  premium: ({ premium }: Proposal) => premium,
  customer: (record: Proposal) => record,
  kyc: {
    target: {
      isVerified: ({ kyc }: Proposal) => kyc === 'Yes',
      setVerified: (record: Proposal, verified: string) => void (record.kyc = verified),
      ckycNo: ({ ckycNo }: Proposal) => ckycNo,
      dropCkycNo: (record: Proposal) => void (record.ckycNo = ''),
    },
  },
} as unknown as Product<Proposal>;

let proofs: ProofsService;
let rules: SaleRules<Proposal, Proposal> | undefined;

beforeEach(() => {
  rules = undefined;
  // The factory runs when the token is first injected, not here, so a test can still set `rules`
  // before it opens a record. The injector then keeps that result.
  const sale = { provide: SALE_RULES, useFactory: () => rules };
  TestBed.configureTestingModule({ providers: [provideRouter([]), sale] });
  proofs = TestBed.inject(ProofsService);
});

describe('what a customer has agreed to', () => {
  type Part = Proof | 'accepted';
  type Step = () => void;

  // Made once for all cases of this block, so steps must not write to it; `costs` spreads it into
  // a copy for that reason.
  const record = PRODUCT.newRecord();
  /** 1.2 has the facts of 1, and a detail that not every saved quote tells. */
  const proposal = (told: number) => {
    // For 1.2 the facts are 1, the price is 1000 and the remainder is the detail. A whole number
    // such as 1 leaves 0, which stands for a detail that wasn't told. The remainder isn't exactly
    // 0.2, but the same input gives the same number each time, so equal details compare as equal.
    const facts = Math.trunc(told);
    return { facts, details: told - facts, premium: facts * 1000 };
  };

  /** The summary opens, and the back end reports some proofs. Only some of them may count. */
  const opens =
    (facts: number, reported: readonly Proof[] = [], counting: readonly Part[] = reported): Step =>
    () => {
      const has = (proof: Proof) => reported.includes(proof);
      const counts = proofs.checkProofs('Q1', proposal(facts), {
        code: has('code'),
        form: has('form'),
        paper: has('paper'),
        link: has('link'),
        declarations: has('declarations'),
      });
      // Keeps the names of the proofs that count, in the key order of the answer. `toEqual` minds
      // the order, so a case has to list its proofs that way, with "accepted" last. Without a
      // third argument, a case expects every reported proof to count and the proposal not to be
      // accepted.
      const left = Object.entries(counts).flatMap(([proof, isLeft]) => (isLeft ? [proof] : []));
      const isAccepted = proofs.isAccepted('Q1') ? ['accepted'] : [];
      expect([...left, ...isAccepted]).toEqual(counting);
    };
  /** The summary opens, and no answer comes. */
  const opensUntold =
    (facts: number): Step =>
    () => {
      const none = { code: false, form: false, paper: false, link: false, declarations: false };
      // The empty list sets this apart from a report in which nothing is given. After a real
      // report of that kind, a proof that turns up later counts as new; after this one it must
      // not.
      proofs.checkProofs('Q1', proposal(facts), none, []);
    };
  const gives =
    (...given: Proof[]): Step =>
    () =>
      proofs.noteGiven('Q1', ...given);
  const isAccepted: Step = () => proofs.noteSent(PRODUCT, record)(accepted(''));
  // With `true`, the acceptance outlives the code that follows it. Without it, the next code means
  // that the proposal has to go out again.
  const isRegisteredFirst: Step = () => proofs.noteSent(PRODUCT, record, true)(accepted(''));
  const costs =
    (premium: number): Step =>
    () =>
      proofs.dropOutdated(PRODUCT, { ...record, premium });
  // Carries what was agreed for the first proposal over to the second, so a name found by the
  // check doesn't cost the customer another consent.
  const checksKyc =
    (before: number, after: number): Step =>
    () =>
      proofs.acceptChange('Q1', proposal(before), proposal(after));
  // Afterwards a code belongs to no proposal yet, and the next summary settles which one it is
  // for: given before `opens(2)`, it counts there but no longer at 3.
  const comesWithoutSummary: Step = () => proofs.forgetShown('Q1');

  // Each row is a script. In the second one, the form is given for 1 and still reported at 2,
  // where it must not count, however often the summary opens. Back at 1 the form counts again, but
  // the acceptance is gone, so the proposal has to be sent once more.
  it.each<[string, Step[]]>([
    [
      'is not asked again when nothing changes',
      [opens(1), gives('code'), isAccepted, opens(1, ['code'], ['code', 'accepted'])],
    ],
    [
      'is asked again after a change, and counts again once that is taken back',
      [
        ...[opens(1), gives('form'), isAccepted, opens(1, ['form'], ['form', 'accepted'])],
        ...[opens(2, ['form'], []), opens(2, ['form'], []), opens(1, ['form'])],
      ],
    ],
    [
      'goes out once more after a price that no summary has shown',
      [opens(1, ['form']), isAccepted, costs(2000), costs(1000), opens(1, ['form'])],
    ],
    ['is not asked again in another browser', [opens(1, ['code', 'declarations'])]],
    ['counts when it comes by link while the summary is open', [opens(1), opens(1, ['code'])]],
    [
      'does not count by link for what was changed here meanwhile',
      [opens(1), opens(2, ['link'], [])],
    ],
    [
      'does not count for what was changed after a look without an answer',
      [opensUntold(1), opensUntold(2), opens(2, ['code'], []), opens(1, ['code'])],
    ],
    [
      'counts by link for a new price, once the back end has forgotten the old one',
      [opens(1), gives('code'), opens(1, ['code']), opens(2), opens(2, ['code'])],
    ],
    [
      'is asked once too often when the back end never forgets',
      [opens(1), gives('code'), opens(2, ['code'], []), opens(2, ['code'], [])],
    ],
    [
      "goes on with the register's name, which the summary finds itself",
      [
        opens(1),
        gives('code'),
        isAccepted,
        checksKyc(1, 2),
        opens(2, ['code'], ['code', 'accepted']),
      ],
    ],
    [
      'is asked again for the name that another screen finds',
      [opens(1, ['code']), opens(2, ['code'], [])],
    ],
    [
      'is for the next summary where none leads to the code',
      [opens(1), comesWithoutSummary, gives('code'), opens(2, ['code']), opens(3, ['code'], [])],
    ],
    [
      'goes out with each code',
      [opens(1, ['code']), isAccepted, gives('code'), opens(1, ['code'])],
    ],
    [
      'is not sent again after the code where it went out before, unless it has changed since',
      [
        ...[opens(1), comesWithoutSummary, isRegisteredFirst, gives('code')],
        ...[opens(2, ['code'], ['code', 'accepted']), opens(3, ['code'], [])],
      ],
    ],
    [
      'is for the details that were told when it was given',
      [opens(1.2), gives('code'), opens(1, ['code']), opens(1.3, ['code'], [])],
    ],
    [
      'is for the details that are told first after it',
      [opens(1), gives('code'), opens(1.2, ['code']), opens(1.3, ['code'], [])],
    ],
    [
      'is for those details also when they are left out at an identity check',
      [
        ...[opens(1.25), gives('code'), opens(1, ['code']), checksKyc(1, 1)],
        ...[opens(1.5, ['code'], []), opens(1.25, ['code'])],
      ],
    ],
    [
      'is for those details also when that check finds another name',
      [
        ...[opens(1.25), gives('code'), opens(1, ['code']), checksKyc(1, 2), opens(2, ['code'])],
        ...[opens(2.5, ['code'], []), opens(2.25, ['code'])],
      ],
    ],
    [
      'is declared anew after a change',
      [opens(1, ['declarations']), opens(2, ['declarations'], [])],
    ],
  ])('%s', (_, steps) => {
    for (const step of steps) step();
  });

  it('is compared without the saved quote, but what that lacks is not given anew', () => {
    const none = { code: false, form: false, paper: false, link: false, declarations: false };
    proofs.checkProofs('Q1', proposal(1), { ...none, paper: true });
    proofs.checkProofs('Q1', proposal(2), none, []);
    // The paper was given for 1. The look at 2 without an answer must not pass for a report that
    // it had gone, or it would seem newly given for 2 here.
    expect(proofs.checkProofs('Q1', proposal(2), { ...none, paper: true }).paper).toBe(false);
  });

  it('counts as before where an earlier release has noted the facts alone', () => {
    // Bare facts in place of whole proposals: the code was given for 1 and the form for 2, so only
    // the code counts when 1 opens.
    const given = { code: 1, form: 2 };
    sessionStorage.setItem('proofs', JSON.stringify({ Q1: { given, shown: proposal(1) } }));
    opens(1, ['code', 'form'], ['code'])();
  });

  it('has a price, which is remembered until the next consent', () => {
    opens(1)();
    gives('code')();
    const prices = [];
    // The first two summaries show 2000 without a consent, so the agreed price stays 1000. The
    // third reports a code after reports without one, which makes it a new consent to 2000.
    for (const open of [opens(2), opens(2), opens(2, ['code'])]) {
      open();
      prices.push(proofs.agreedProposal('Q1')?.premium);
    }
    expect(prices).toEqual([1000, 1000, 2000]);
  });
});

describe('a KYC check', () => {
  // `OpenRecord` is created in an injection context. A second call within a test makes a new
  // record beside the same services.
  const open = () => TestBed.runInInjectionContext(() => new OpenRecord(PRODUCT));

  it.each<[string, Partial<Proposal>, string]>([
    ['the mobile number', { mobile: '9822014322' }, 'Yes'],
    ['the name', { firstName: 'Rohan' }, 'No'],
    ['the birth date', { birthDate: '14/03/1979' }, 'No'],
    ['the PAN', { pan: 'ABCPM4321L' }, 'No'],
    ['only how it is written', { firstName: 'ARVIND ' }, 'Yes'],
  ])('holds for what it was made for, when %s changes', (_, change, kyc) => {
    const record = open();
    record.change((copy) => Object.assign(copy, { kyc: 'Yes' }));
    record.change((copy) => Object.assign(copy, change));
    expect(record.value().kyc).toBe(kyc);
    // A saved quote that is taken in still has it.
    sessionStorage.setItem('quote', JSON.stringify({ ...ARVIND, ...change, kyc: 'Yes' }));
    // The stored quote says "Yes" in every row, yet a newly opened record must reach the same
    // verdict as the changed one. What is stored isn't enough: it has to be for the same person.
    expect(open().value().kyc).toBe(kyc);
  });

  it.each([
    ['goes with a check that no longer counts', '5001', ''],
    ['stays when it was typed since', '5002', '5002'],
  ])('has found a number, which %s', (_, typed, left) => {
    const record = open();
    record.change((copy) => Object.assign(copy, { kyc: 'Yes', ckycNo: '5001' }));
    record.change((copy) => Object.assign(copy, { mobile: '9822014322' }));
    expect(record.value().ckycNo).toBe('5001');
    // The PAN ends the check. A number equal to the one it found, 5001, is cleared with it, while
    // 5002 differs and so must be the user's own entry. The new mobile number before that ends
    // nothing.
    record.change((copy) => Object.assign(copy, { pan: 'NOPPZ9999Z', ckycNo: typed }));
    expect(record.value()).toMatchObject({ kyc: 'No', ckycNo: left });
  });

  it('is not taken back by what it writes', () => {
    const record = open();
    record.change((copy) => Object.assign(copy, { kyc: 'Yes' }));
    record.change((copy) =>
      proofs.enterKycResult(PRODUCT, copy, () =>
        Object.assign(copy, { firstName: 'Arvind Kumar', pan: 'ABCPM4321L' }),
      ),
    );
    expect(record.value().kyc).toBe('Yes');
  });

  // The customer confirms the identity at another phone, while the agent types another name here.
  it.each([
    ['goes out now', [true]],
    ['was left to be saved later', [false, true]],
  ])('that the saved quote tells of is not for somebody else whose name %s', (_, goesOut) => {
    const saved = PRODUCT.newRecord();
    rules = {
      missingScreen: () => '',
      saved: {
        // Cloned at each call, so the base that is read first keeps "No" when `saved` changes
        // below, and the next read shows the difference as somebody else's change.
        retrieve: () => of(accepted(structuredClone(saved))),
        take: (record, quote) => void Object.assign(record, quote),
      },
    };
    const record = open();
    record.readBase().subscribe();
    saved.kyc = 'Yes';
    const sent: Proposal[] = [];
    for (const isSent of goesOut) {
      const send = (copy: Proposal) => {
        if (isSent) sent.push(structuredClone(copy));
        // Returning `undefined` means that no request goes out, so the entries wait for a later
        // submit. In the second row the first submit does this, and the second one sends.
        return isSent ? of(accepted(undefined)) : undefined;
      };
      const enter = (copy: Proposal) => void (copy.firstName = 'Rohan');
      record.submit({ enter, send }, new FormGroup({}));
    }
    // Exactly one request in both rows. The "Yes" from the saved quote was for the former name, so
    // it must not go out with the new one.
    expect(sent).toMatchObject([{ firstName: 'Rohan', kyc: 'No' }]);
  });
});

it('counts a proof of address for nobody but whoever was buying when it came', () => {
  const isOfFormer = () => proofs.isOfFormerProposer('Q1', 'AddressProof');
  proofs.noteDocuments('Q1', ['AddressProof']);
  expect(isOfFormer()).toBe(false);
  proofs.noteNewProposer('Q1', 'Arvind Mehta', 'Vijay Rao');
  // The same document is reported under a new buyer, which must not make it the new buyer's proof.
  proofs.noteDocuments('Q1', ['AddressProof']); // it is still on file
  expect(isOfFormer()).toBe(true);
  proofs.noteNewProposer('Q1', 'Vijay Rao', 'Usha Rao');
  expect(isOfFormer()).toBe(true);
  // The first buyer returns, written in capitals, and the proof counts again: the comparison
  // ignores case.
  proofs.noteNewProposer('Q1', 'Usha Rao', 'ARVIND MEHTA');
  expect(isOfFormer()).toBe(false);
  proofs.noteNewProposer('Q1', 'Arvind Mehta', 'Vijay Rao');
  // Unlike `noteDocuments`, this notes a fresh upload, so the proof now belongs to the current
  // buyer.
  proofs.noteNewDocument('Q1', 'AddressProof');
  expect(isOfFormer()).toBe(false);
  proofs.noteNewProposer('Q1', 'Vijay Rao', 'Usha Rao'); // before any summary has looked again
  expect(isOfFormer()).toBe(true);
});

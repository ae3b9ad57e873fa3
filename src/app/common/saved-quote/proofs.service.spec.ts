import { TestBed } from '@angular/core/testing';
import { accepted } from '../backend/outcome';
import { Product } from '../product/product';
import { Proof } from '../session/page-models';
import { ProofsService } from './proofs.service';

const PRODUCT = {
  recordKey: 'quote',
  newRecord: () => ({ premium: 1000 }),
  quoteId: () => 'Q1',
  premium: ({ premium }: { premium: number }) => premium,
} as unknown as Product<{ premium: number }>;

let proofs: ProofsService;

beforeEach(() => {
  proofs = TestBed.inject(ProofsService);
});

describe('what a customer has agreed to', () => {
  type Part = Proof | 'accepted';
  type Step = () => void;

  const record = PRODUCT.newRecord();
  /** 1.2 has the facts of 1, and a detail that not every saved quote tells. */
  const proposal = (told: number) => {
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
      const left = Object.entries(counts).flatMap(([proof, isLeft]) => (isLeft ? [proof] : []));
      const isAccepted = proofs.isProposalAccepted('Q1') ? ['accepted'] : [];
      expect([...left, ...isAccepted]).toEqual(counting);
    };
  /** The summary opens, and no answer comes. */
  const opensUntold =
    (facts: number): Step =>
    () => {
      const none = { code: false, form: false, paper: false, link: false, declarations: false };
      proofs.checkProofs('Q1', proposal(facts), none, []);
    };
  const gives =
    (...given: Proof[]): Step =>
    () =>
      proofs.noteProofs('Q1', ...given);
  const isAccepted: Step = () => proofs.noteProposalSent(PRODUCT, record)(accepted(''));
  const isRegisteredFirst: Step = () =>
    proofs.noteProposalSent(PRODUCT, record, true)(accepted(''));
  const costs =
    (premium: number): Step =>
    () =>
      proofs.dropOutdatedProofs(PRODUCT, { ...record, premium });
  const checksKyc =
    (before: number, after: number): Step =>
    () =>
      proofs.replaceShownProposal('Q1', proposal(before), proposal(after));
  const comesWithoutSummary: Step = () => proofs.clearShownProposal('Q1');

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
    expect(proofs.checkProofs('Q1', proposal(2), { ...none, paper: true }).paper).toBe(false);
  });

  it('counts as before where an earlier release has noted the facts alone', () => {
    const given = { code: 1, form: 2 };
    sessionStorage.setItem('proofs', JSON.stringify({ Q1: { given, shown: proposal(1) } }));
    opens(1, ['code', 'form'], ['code'])();
  });

  it('has a price, which is remembered until the next consent', () => {
    opens(1)();
    gives('code')();
    const prices = [];
    for (const open of [opens(2), opens(2), opens(2, ['code'])]) {
      open();
      prices.push(proofs.agreedProposal('Q1')?.premium);
    }
    expect(prices).toEqual([1000, 1000, 2000]);
  });
});

it('counts a proof of address for nobody but whoever was buying when it came', () => {
  const isOfFormer = () => proofs.isOfFormerProposer('Q1', 'AddressProof');
  proofs.noteDocumentsOnFile('Q1', ['AddressProof']);
  expect(isOfFormer()).toBe(false);
  proofs.noteNewProposer('Q1', 'Arvind Mehta', 'Vijay Rao');
  proofs.noteDocumentsOnFile('Q1', ['AddressProof']); // it is still on file
  expect(isOfFormer()).toBe(true);
  proofs.noteNewProposer('Q1', 'Vijay Rao', 'Usha Rao');
  expect(isOfFormer()).toBe(true);
  proofs.noteNewProposer('Q1', 'Usha Rao', 'ARVIND MEHTA');
  expect(isOfFormer()).toBe(false);
  proofs.noteNewProposer('Q1', 'Arvind Mehta', 'Vijay Rao');
  proofs.noteNewDocument('Q1', 'AddressProof');
  expect(isOfFormer()).toBe(false);
  proofs.noteNewProposer('Q1', 'Vijay Rao', 'Usha Rao'); // before any summary has looked again
  expect(isOfFormer()).toBe(true);
});

/*
 * Runs `ProofsService` through sequences of events on one quote and checks which consents and
 * acceptances still hold after each. A proposal is a single number here, which `proposal` turns
 * into facts, details and a price. Each table row is a list of steps that run in order and share
 * what the service has stored for 'Q1', so a step's result depends on the steps before it. The
 * `opens` steps do the checking, while the others only change the stored state. Separate tests
 * cover cases that need other arguments, stored data or return values, and the documents of a
 * former proposer.
 */
import { TestBed } from '@angular/core/testing';
import { acceptedOutcome } from '../backend/outcome';
import { Product } from '../product/product';
import { Proof } from '../session/page-models';
import { ProofsService } from './proofs.service';

/**
 * There is no `kyc` here, so `dropOutdatedKycAndAcceptance` ends after comparing the price, and
 * the `costs` steps can affect only the acceptance.
 */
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

describe('the consent to a proposal', () => {
  type Part = Proof | 'accepted';
  // Steps must be functions, because the table is built while tests are collected, before
  // `beforeEach` has set `proofs`.
  type Step = () => void;

  const record = PRODUCT.newRecord();
  /** 1.2 has the same facts as 1, and a detail that some saved quotes omit. */
  const proposal = (told: number) => {
    // A whole number gives details of 0, which the service treats as omitted. Rows that carry
    // details over to other facts use quarters and halves, because 1.25 - 1 and 2.25 - 2 are both
    // exactly 0.25, whereas 1.2 - 1 and 2.2 - 2 differ by a rounding error.
    const facts = Math.trunc(told);
    return { facts, details: told - facts, premium: facts * 1000 };
  };

  /** Opens the summary while the back end reports some proofs, and checks which of them are valid. */
  const opens =
    (facts: number, reported: readonly Proof[] = [], counting: readonly Part[] = reported): Step =>
    () => {
      const has = (proof: Proof) => reported.includes(proof);
      const counts = proofs.revalidateAndStoreProofs('Q1', proposal(facts), {
        code: has('code'),
        form: has('form'),
        paper: has('paper'),
        link: has('link'),
        declarations: has('declarations'),
      });
      // The order matters to `toEqual`: proofs come in the order of the object above, then
      // 'accepted'. Expected lists have to follow it.
      const left = Object.entries(counts).flatMap(([proof, isLeft]) => (isLeft ? [proof] : []));
      const isAccepted = proofs.isProposalAccepted('Q1') ? ['accepted'] : [];
      expect([...left, ...isAccepted]).toEqual(counting);
    };
  /** Opens the summary without a reply from the back end. */
  const opensUntold =
    (facts: number): Step =>
    () => {
      const none = { code: false, form: false, paper: false, link: false, declarations: false };
      // The empty list means that no proof's state is known, so an unreported proof isn't taken as
      // not given. It stays tied to the proposal stored earlier: after 1 and then 2, a reported
      // code counts for 1 only.
      proofs.revalidateAndStoreProofs('Q1', proposal(facts), none, []);
    };
  const gives =
    (...given: Proof[]): Step =>
    () =>
      proofs.storeConsentProofs('Q1', ...given);
  // The outer call stores the submission as unanswered, for the proposal shown last and a price of
  // 1000. The function it returns then stores the reply.
  const isAccepted: Step = () =>
    proofs.trackProposalSubmission(PRODUCT, record)(acceptedOutcome(''));
  // With `true`, no shown proposal is stored with the submission, so the next summary's proposal
  // is adopted as the accepted one. A later code doesn't remove this acceptance either.
  const isRegisteredFirst: Step = () =>
    proofs.trackProposalSubmission(PRODUCT, record, true)(acceptedOutcome(''));
  // Any price other than the submitted 1000 deletes the submission, so a later step back to 1000
  // finds nothing to restore.
  const costs =
    (premium: number): Step =>
    () =>
      proofs.dropOutdatedKycAndAcceptance(PRODUCT, { ...record, premium });
  const checksKyc =
    (before: number, after: number): Step =>
    () =>
      proofs.replaceStoredProposal('Q1', proposal(before), proposal(after));
  // A code given after this is stored without a proposal, and the next summary that opens fills it
  // in.
  const comesWithoutSummary: Step = () => proofs.clearShownProposal('Q1');

  // A reported proof that fails keeps its old proposal. With a form given for 1, opening 2 rejects
  // it but leaves 1 stored, so opening 1 again accepts it. The acceptance doesn't come back,
  // because opening 2 has deleted it. If the back end instead reports no form at 2, the stored
  // proposal moves to 2, and a form reported later counts.
  it.each<[string, Step[]]>([
    [
      'stays valid when nothing changes',
      [opens(1), gives('code'), isAccepted, opens(1, ['code'], ['code', 'accepted'])],
    ],
    [
      'is invalid after a change, and valid again once that is undone',
      [
        ...[opens(1), gives('form'), isAccepted, opens(1, ['form'], ['form', 'accepted'])],
        ...[opens(2, ['form'], []), opens(2, ['form'], []), opens(1, ['form'])],
      ],
    ],
    [
      'needs a new acceptance by the insurer after a price that no summary has shown',
      [opens(1, ['form']), isAccepted, costs(2000), costs(1000), opens(1, ['form'])],
    ],
    ['is valid in another browser', [opens(1, ['code', 'declarations'])]],
    ['is valid when it comes by link while the summary is open', [opens(1), opens(1, ['code'])]],
    [
      'is invalid when it comes by link after a change in this browser',
      [opens(1), opens(2, ['link'], [])],
    ],
    [
      'is invalid for a change since the summary opened without a reply',
      [opensUntold(1), opensUntold(2), opens(2, ['code'], []), opens(1, ['code'])],
    ],
    [
      'is valid for a new price if the back end has dropped the old consent before',
      [opens(1), gives('code'), opens(1, ['code']), opens(2), opens(2, ['code'])],
    ],
    [
      'is requested once too often if the back end never drops the old one',
      [opens(1), gives('code'), opens(2, ['code'], []), opens(2, ['code'], [])],
    ],
    [
      'stays valid when a KYC check on the summary changes the name',
      [
        opens(1),
        gives('code'),
        isAccepted,
        checksKyc(1, 2),
        opens(2, ['code'], ['code', 'accepted']),
      ],
    ],
    [
      'is invalid when another screen changes the name',
      [opens(1, ['code']), opens(2, ['code'], [])],
    ],
    [
      'is valid for the next summary if the customer has agreed without one',
      [opens(1), comesWithoutSummary, gives('code'), opens(2, ['code']), opens(3, ['code'], [])],
    ],
    [
      'needs a new acceptance by the insurer after each code',
      [opens(1, ['code']), isAccepted, gives('code'), opens(1, ['code'])],
    ],
    [
      'needs no new acceptance if the proposal was sent just before the code, unless it changes',
      [
        ...[opens(1), comesWithoutSummary, isRegisteredFirst, gives('code')],
        ...[opens(2, ['code'], ['code', 'accepted']), opens(3, ['code'], [])],
      ],
    ],
    [
      'is valid for the details that were shown when it was given',
      [opens(1.2), gives('code'), opens(1, ['code']), opens(1.3, ['code'], [])],
    ],
    [
      'is valid for the details that are first shown after it',
      [opens(1), gives('code'), opens(1.2, ['code']), opens(1.3, ['code'], [])],
    ],
    [
      'is valid for those details also if the saved quote omits them during a KYC check',
      [
        ...[opens(1.25), gives('code'), opens(1, ['code']), checksKyc(1, 1)],
        ...[opens(1.5, ['code'], []), opens(1.25, ['code'])],
      ],
    ],
    [
      'is valid for those details also if the KYC check finds another name',
      [
        ...[opens(1.25), gives('code'), opens(1, ['code']), checksKyc(1, 2), opens(2, ['code'])],
        ...[opens(2.5, ['code'], []), opens(2.25, ['code'])],
      ],
    ],
    [
      'needs new declarations after a change',
      [opens(1, ['declarations']), opens(2, ['declarations'], [])],
    ],
  ])('%s', (_, steps) => {
    for (const step of steps) step();
  });

  it('is not renewed by a summary that opens without the saved quote', () => {
    const none = { code: false, form: false, paper: false, link: false, declarations: false };
    proofs.revalidateAndStoreProofs('Q1', proposal(1), { ...none, paper: true });
    // With the default list of known proofs, this call would tie the paper to proposal 2, and the
    // last call would return true.
    proofs.revalidateAndStoreProofs('Q1', proposal(2), none, []);
    expect(proofs.revalidateAndStoreProofs('Q1', proposal(2), { ...none, paper: true }).paper).toBe(
      false,
    );
  });

  it('stays valid if an earlier release has stored only the facts', () => {
    // These are bare numbers instead of proposals, so they are compared with the facts alone: 1
    // matches the opened proposal and 2 doesn't.
    const given = { code: 1, form: 2 };
    sessionStorage.setItem('proofs', JSON.stringify({ Q1: { given, shown: proposal(1) } }));
    opens(1, ['code', 'form'], ['code'])();
  });

  it('has a price, which is remembered until the next consent', () => {
    opens(1)();
    gives('code')();
    const prices = [];
    // The first two summaries report no code, so the agreed price stays 1000. The third has a
    // valid code, which makes proposal 2 the agreed one.
    for (const open of [opens(2), opens(2), opens(2, ['code'])]) {
      open();
      prices.push(proofs.getAgreedProposal('Q1')?.premium);
    }
    expect(prices).toEqual([1000, 1000, 2000]);
  });
});

it('accepts a proof of address only for the proposer who has provided it', () => {
  const isOfFormer = () => proofs.isDocumentOfFormerProposer('Q1', 'AddressProof');
  proofs.storeProposerDocumentTypes('Q1', ['AddressProof']);
  expect(isOfFormer()).toBe(false);
  proofs.markDocumentsOfFormerProposer('Q1', 'Arvind Mehta', 'Vijay Rao');
  proofs.storeProposerDocumentTypes('Q1', ['AddressProof']); // it is still on file
  expect(isOfFormer()).toBe(true);
  // The document keeps the hash of its first owner, because an existing mark takes precedence over
  // the name being replaced now.
  proofs.markDocumentsOfFormerProposer('Q1', 'Vijay Rao', 'Usha Rao');
  expect(isOfFormer()).toBe(true);
  // Names are normalized before hashing, so the capitals still match the first owner and the mark
  // is removed.
  proofs.markDocumentsOfFormerProposer('Q1', 'Usha Rao', 'ARVIND MEHTA');
  expect(isOfFormer()).toBe(false);
  proofs.markDocumentsOfFormerProposer('Q1', 'Arvind Mehta', 'Vijay Rao');
  proofs.addProposerDocumentType('Q1', 'AddressProof');
  expect(isOfFormer()).toBe(false);
  // The upload has removed the old mark, so the document is now marked with the name that this
  // change replaces.
  proofs.markDocumentsOfFormerProposer('Q1', 'Vijay Rao', 'Usha Rao'); // before a summary has loaded the documents again
  expect(isOfFormer()).toBe(true);
});

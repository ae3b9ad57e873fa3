/*
 * Pins down, mostly in tables of inputs and expected results, how the summary moves a proposal
 * from completion through consent to payment, which documents it asks for and which ways to pay it
 * offers. Each table row runs as a test of its own, with its values filled into the title. The
 * functions under test are called directly on plain objects, without a component or a back end.
 * The rows state only what differs from a shared baseline, which is spread into a new object
 * wherever a row changes it, so the tests don't depend on their order.
 */
import { Consent } from '../backend/product-replies';
import { toAbsoluteUrl } from '../product/absolute-url';
import { ProductConsent } from '../product/product-consent';
import { REFERRAL_ZONE_DOCUMENT_RULES } from './documents.rules';
import { PaymentType } from './offline-payment-rules';
import {
  applyOrClearConsent,
  findNextStep,
  isPaidWithoutDeclarations,
  listSellerPaymentOptions,
  PaymentOption,
  resolveConsent,
  StepConditions,
  SummaryRecord,
} from './summary.rules';

/**
 * An unpaid quote without any sign of consent: no form, no link, no accepted declarations. A test
 * that passes the record to a function that writes into it must pass a copy, or later rows would
 * start from changed values.
 */
const RECORD: SummaryRecord = {
  isPaymentDone: 'No',
  sendLinkToCustomer: 'No',
  declarations: 'No',
  documentUpload: 'No',
};

describe('the next step of a proposal', () => {
  // With these values alone, an online payment leads to "agree". `isProposalAccepted` is left out
  // on purpose of the rows: undefined leads to "finish" where an explicit false leads to "submit".
  const sale: StepConditions = { isComplete: true, canPayOnSummary: true, hasAgreed: false };

  // Rows without a third value are paid online. The order of the checks matters: "complete" wins
  // over "hold", and "hold" replaces every later step except "finish". For example, `isOnHold`
  // with `hasAgreed` and no payment on the summary still gives "finish", because nothing is left
  // to hold back.
  it.each<[string, Partial<StepConditions>, PaymentOption?]>([
    ['complete', { isComplete: false }],
    ['complete', { isComplete: false }, 'link'],
    ['agree', {}],
    ['pay', { hasAgreed: true }],
    ['pay', { hasAgreed: true, isSignedOnPaper: true }],
    ['agree', { isProposalAccepted: true }],
    ['link', {}, 'link'],
    ['offline', { hasAgreed: true, isProposalAccepted: true }, 'offline'],
    ['agree', {}, 'offline'],
    ['offline', { skipsAgreeStepForOffline: true }, 'offline'],
    ['agree', { canPayOnSummary: false }, 'offline'],
    // The outdated consent would look valid to a customer who opens a link.
    ['agree', { isConsentOutdated: true }, 'link'],
    ['agree', { isConsentOutdated: true }, 'offlineLink'],
    ['link', { isConsentOutdated: true, hasAgreed: true }, 'link'],
    // With a form on paper, the proposal isn't submitted automatically.
    ['submit', { isSignedOnPaper: true, hasAgreed: true }, 'offline'],
    ['offline', { isSignedOnPaper: true, hasAgreed: true, isProposalAccepted: true }, 'offline'],
    ['submit', { canPayOnSummary: false, hasAgreed: true, isProposalAccepted: false }],
    ['finish', { canPayOnSummary: false, hasAgreed: true }],
    ['complete', { isComplete: false, isOnHold: true }],
    ['hold', { isOnHold: true }],
    ['hold', { isOnHold: true, hasAgreed: true, isProposalAccepted: true }],
    ['hold', { isOnHold: true }, 'link'],
    ['hold', { isOnHold: true, skipsAgreeStepForOffline: true }, 'offline'],
    ['finish', { isOnHold: true, canPayOnSummary: false, hasAgreed: true }],
  ])('is "%s" with %j, paid %s', (step, progress, paymentOption = 'online') => {
    expect(findNextStep({ ...sale, ...progress }, paymentOption)).toBe(step);
  });
});

describe('a reported consent', () => {
  // The last value lists the fields expected afterwards. In the fourth row, a bank user's
  // "declared" is refused because `ruvivoOffline` is "Yes"; that branch resets `declarations` and
  // leaves `otpVerified` true. The "none" row lacks that flag, so it clears `otpVerified` instead.
  it.each([
    ['verified', {}, true, { otpVerified: true, declarations: 'Yes' }],
    ['declared', {}, true, { otpVerified: false, declarations: 'Yes' }],
    ['none', { otpVerified: true }, false, { otpVerified: false }],
    // A bank's customer who is asked about an offline payment accepts the declarations at the bank.
    ['declared', { ruvivoOffline: 'Yes' }, false, { otpVerified: true, declarations: 'No' }],
    ['verified', { ruvivoOffline: 'Yes' }, true, { otpVerified: true, declarations: 'Yes' }],
  ] as const)('is written into the record: "%s" with %j', (consent, before, isDeclared, after) => {
    // The function writes into its argument, so each row gets a new object. `otpVerified` starts
    // as true to make a clearing visible.
    const record = { ...RECORD, otpVerified: true, ...before };
    expect(applyOrClearConsent(record, consent, true)).toBe(isDeclared);
    // Compares only the fields that the row names, so the "none" row says nothing about
    // `declarations`.
    expect(record).toMatchObject(after);
  });

  // An undefined reply differs from "untold": with `expires` "untold", the known consent is lost
  // on an "untold" reply but survives an undefined one.
  it.each<[ProductConsent<never>['expires'], Consent | undefined, boolean]>([
    [undefined, 'none', false],
    [undefined, 'untold', true],
    ['never', 'none', true],
    ['never', 'untold', true],
    ['untold', 'none', false],
    ['untold', 'untold', false],
    ['untold', undefined, true],
  ])(
    'with `expires` "%s" and the reply "%s", the known consent stays valid: %s',
    (expires, told, stays) => {
      expect(resolveConsent(told, 'verified', { expires })).toBe(stays ? 'verified' : 'none');
      // A reported consent replaces the known one whatever `expires` says, even when "declared"
      // takes the place of "verified".
      expect(resolveConsent('declared', 'verified', { expires })).toBe('declared');
    },
  );

  // `paysAtBankByDefault` only fills in for a missing `ruvivoOffline`, so an explicit "No" in the
  // second row beats it. `acceptsDeclarationsAtBank` lets the consent count despite a "Yes".
  it.each<[Partial<SummaryRecord>, Partial<ProductConsent<never>>, boolean]>([
    [{}, { paysAtBankByDefault: true }, false],
    [{ ruvivoOffline: 'No' }, { paysAtBankByDefault: true }, true],
    [{ ruvivoOffline: 'Yes' }, {}, false],
    [{ ruvivoOffline: 'Yes' }, { acceptsDeclarationsAtBank: true }, true],
  ])('"declared" counts with %j in a product with %j: %s', (told, consent, counts) => {
    const record = { ...RECORD, otpVerified: true, ...told };
    expect(applyOrClearConsent(record, 'declared', false, consent)).toBe(counts);
    // Holds for both outcomes, but by different paths: an accepted "declared" sets the flag to
    // false because it isn't "verified", and a refused one clears it because the user isn't a bank
    // user.
    expect(record.otpVerified).toBe(false);
  });
});

it.each<[Partial<SummaryRecord>, boolean]>([
  [{ quoteStatus: 'Q' }, true],
  [{ quoteStatus: 'B' }, false],
  [{ quoteStatus: 'Q', declarations: 'Yes' }, false],
])('a paid quote with %j awaits its declarations: %s', (told, awaits) => {
  expect(isPaidWithoutDeclarations({ ...RECORD, isPaymentDone: 'Yes', ...told })).toBe(awaits);
});

describe('the documents of a zone', () => {
  // The functions are called without their object here, so they can't rely on `this`.
  const { listDocumentRows, getMissingDocumentsMessage } = REFERRAL_ZONE_DOCUMENT_RULES;
  const PROOF = 'AddressProof';
  const FORM = 'Proposal Form';

  // The order of the types counts. In "Zone 2" the form is offered only once the address proof is
  // on file, together with a second proof.
  it.each([
    ['', [], []],
    ['Zone 1', [], [FORM]],
    ['Zone 2', [], [PROOF]],
    ['Zone 2', [PROOF], [PROOF, 'AddressProof1', FORM]],
  ])('for "%s" with %j on file, offers %j', (referalReason, onFile, types) => {
    const offered = listDocumentRows({ ...RECORD, referalReason }, onFile);
    expect(offered.map(({ fileType }) => fileType)).toEqual(types);
  });

  // In "Zone 1", a verified code or a link sent to the customer makes the form unnecessary. In
  // "Zone 2", a verified code doesn't replace the address proof.
  it.each([
    ['', {}, [], ''],
    ['Zone 1', {}, [], 'Please upload the Proposal Form'],
    ['Zone 1', { documentUpload: 'Yes' }, [FORM], ''],
    ['Zone 1', { otpVerified: true }, [], ''],
    ['Zone 1', { sendLinkToCustomer: 'Yes' }, [], ''],
    ['Zone 2', { otpVerified: true }, [], 'Please upload the Address Proof '],
    ['Zone 2', {}, [PROOF], ''],
  ] as const)(
    'for "%s" with %j and %j on file, asks for: "%s"',
    (referalReason, change, onFile, text) => {
      expect(
        getMissingDocumentsMessage({ ...RECORD, referalReason, ...change }, onFile, false),
      ).toBe(text);
    },
  );
});

// An empty list and undefined differ. With `[]`, a seller who isn't a bank user gets neither
// offline option, even if a link could ask for the consent. With undefined, only "offline" is
// dropped and "offlineLink" stays.
it.each<[string, PaymentType[] | undefined, boolean, boolean, string, string?]>([
  ['only online payments if the office takes no cheques', [], false, true, 'online link'],
  [
    'cheques if the office takes them',
    ['Cheque'],
    false,
    false,
    'online link offline',
    'Cheque or receipt',
  ],
  [
    'cheques as the main option if transfers are possible, too',
    ['Cheque', 'FundsTransfer'],
    false,
    false,
    'online link offline',
    'Cheque or receipt',
  ],
  [
    'transfers alone if the payment methods did not load',
    ['FundsTransfer', 'ApprovedReference'],
    false,
    false,
    'online link offline',
    'Fund transfer or approved payment',
  ],
  [
    'a link that asks for the consent to an offline payment',
    ['Cheque'],
    false,
    true,
    'online link offline offlineLink',
  ],
  ['payments at the bank to its own users', [], true, true, 'online link offline offlineLink'],
  [
    'payments at the bank if direct debit is possible',
    ['DirectDebitFromRUVIVO'],
    false,
    false,
    'online link offline',
    'Pay at the bank',
  ],
  [
    'only the link for the consent if another seller takes the payment',
    undefined,
    false,
    true,
    'online link offlineLink',
    'Agree by link',
  ],
])('offers %s', (_, offlinePaymentTypes, isBankUser, canAskConsentByLink, values, label) => {
  const offered = (hasCustomerEmail: boolean) =>
    listSellerPaymentOptions(RECORD, {
      isBankUser,
      offlinePaymentTypes,
      canAskConsentByLink,
      hasCustomerEmail,
    });
  const options = offered(true);
  expect(options.map(({ value }) => value).join(' ')).toBe(values);
  // Index 2 is the first option after "online" and "link": usually "offline", but "offlineLink"
  // when the payment types are undefined.
  if (label) expect(options[2].label).toBe(label);
  // Without an email address, both options that need a link must go, and the rest must stay the
  // same. The `i` flag is needed to match the capital L in "offlineLink".
  expect(offered(false)).toEqual(options.filter(({ value }) => !/link/i.test(value)));
});

// The base's own folder must survive although the path starts with a slash; resolving
// "/x/thank-you" by the standard URL rules would drop "/Ravodod/". The "=" in the id has to arrive
// encoded as "%3D".
it.each([
  ['https://app.example/Ravodod/', 'https://app.example/Ravodod/x/thank-you?id=RFZa%3D'],
  ['https://app.example/RavododStg/', 'https://app.example/RavododStg/x/thank-you?id=RFZa%3D'],
  ['http://127.0.0.1:4200/', 'http://127.0.0.1:4200/x/thank-you?id=RFZa%3D'],
])('returns to the app at %s', (base, address) => {
  expect(toAbsoluteUrl('/x/thank-you', { id: 'RFZa=' }, base)).toBe(address);
});

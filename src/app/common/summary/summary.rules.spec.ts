import { Consent } from '../backend/product-replies';
import { absoluteUrl } from '../product/absolute-url';
import { ProductConsent } from '../product/product-consent';
import { DOCUMENTS_BY_ZONE } from './documents.rules';
import { PaymentType } from './offline-payment-rules';
import {
  awaitsDeclarations,
  currentConsent,
  nextStep,
  PaymentOption,
  sellerOptions,
  StepConditions,
  SummaryRecord,
  takeConsent,
} from './summary.rules';

const RECORD: SummaryRecord = {
  isPaymentDone: 'No',
  sendLinkToCustomer: 'No',
  declarations: 'No',
  documentUpload: 'No',
};

describe('the next step of a proposal', () => {
  const sale: StepConditions = { isComplete: true, paysHere: true, hasAgreed: false };

  it.each<[string, Partial<StepConditions>, PaymentOption?]>([
    ['complete', { isComplete: false }],
    ['complete', { isComplete: false }, 'link'],
    ['agree', {}],
    ['pay', { hasAgreed: true }],
    ['pay', { hasAgreed: true, isOnPaper: true }],
    ['agree', { isAccepted: true }],
    ['link', {}, 'link'],
    ['offline', { hasAgreed: true, isAccepted: true }, 'offline'],
    ['agree', {}, 'offline'],
    ['offline', { mayPayOffline: true }, 'offline'],
    ['agree', { paysHere: false }, 'offline'],
    // Whoever opens a link would be told of the old consent.
    ['agree', { isOutdated: true }, 'link'],
    ['agree', { isOutdated: true }, 'offlineLink'],
    ['link', { isOutdated: true, hasAgreed: true }, 'link'],
    // On paper the proposal doesn't go out by itself.
    ['submit', { isOnPaper: true, hasAgreed: true }, 'offline'],
    ['offline', { isOnPaper: true, hasAgreed: true, isAccepted: true }, 'offline'],
    ['submit', { paysHere: false, hasAgreed: true, isAccepted: false }],
    ['finish', { paysHere: false, hasAgreed: true }],
    ['complete', { isComplete: false, isHeld: true }],
    ['hold', { isHeld: true }],
    ['hold', { isHeld: true, hasAgreed: true, isAccepted: true }],
    ['hold', { isHeld: true }, 'link'],
    ['hold', { isHeld: true, mayPayOffline: true }, 'offline'],
    ['finish', { isHeld: true, paysHere: false, hasAgreed: true }],
  ])('is "%s" with %j, paid %s', (step, progress, way = 'online') => {
    expect(nextStep({ ...sale, ...progress }, way)).toBe(step);
  });
});

describe('what the back end knows of the consent', () => {
  it.each([
    ['verified', {}, true, { otpVerified: true, declarations: 'Yes' }],
    ['declared', {}, true, { otpVerified: false, declarations: 'Yes' }],
    ['none', { otpVerified: true }, false, { otpVerified: false }],
    // A bank's customer who is asked about an offline payment declares at the bank.
    ['declared', { ruvivoOffline: 'Yes' }, false, { otpVerified: true, declarations: 'No' }],
    ['verified', { ruvivoOffline: 'Yes' }, true, { otpVerified: true, declarations: 'Yes' }],
  ] as const)('counts: "%s" with %j', (consent, before, isDeclared, after) => {
    const record = { ...RECORD, otpVerified: true, ...before };
    expect(takeConsent(record, consent, true)).toBe(isDeclared);
    expect(record).toMatchObject(after);
  });

  it.each<[ProductConsent<never>['lapses'], Consent | undefined, boolean]>([
    [undefined, 'none', false],
    [undefined, 'untold', true],
    ['never', 'none', true],
    ['never', 'untold', true],
    ['untold', 'none', false],
    ['untold', 'untold', false],
    ['untold', undefined, true],
  ])('lapses %s: a known one told of as "%s" stays: %s', (lapses, told, stays) => {
    expect(currentConsent(told, 'verified', { lapses })).toBe(stays ? 'verified' : 'none');
    expect(currentConsent('declared', 'verified', { lapses })).toBe('declared');
  });

  it.each<[Partial<SummaryRecord>, Partial<ProductConsent<never>>, boolean]>([
    [{}, { saysWhoPaysAtBank: true }, false],
    [{ ruvivoOffline: 'No' }, { saysWhoPaysAtBank: true }, true],
    [{ ruvivoOffline: 'Yes' }, {}, false],
    [{ ruvivoOffline: 'Yes' }, { declaresAtBank: true }, true],
  ])('"declared" counts with %j in a product with %j: %s', (told, consent, counts) => {
    const record = { ...RECORD, otpVerified: true, ...told };
    expect(takeConsent(record, 'declared', false, consent)).toBe(counts);
    expect(record.otpVerified).toBe(false);
  });
});

it.each<[Partial<SummaryRecord>, boolean]>([
  [{ quoteStatus: 'Q' }, true],
  [{ quoteStatus: 'B' }, false],
  [{ quoteStatus: 'Q', declarations: 'Yes' }, false],
])('a paid quote with %j awaits its declarations: %s', (told, awaits) => {
  expect(awaitsDeclarations({ ...RECORD, isPaymentDone: 'Yes', ...told })).toBe(awaits);
});

describe('the documents of a zone', () => {
  const { rows, missingMessage } = DOCUMENTS_BY_ZONE;
  const PROOF = 'AddressProof';
  const FORM = 'Proposal Form';

  it.each([
    ['', [], []],
    ['Zone 1', [], [FORM]],
    ['Zone 2', [], [PROOF]],
    ['Zone 2', [PROOF], [PROOF, 'AddressProof1', FORM]],
  ])('%s can be added: %j on file', (referalReason, onFile, types) => {
    const offered = rows({ ...RECORD, referalReason }, onFile);
    expect(offered.map(({ fileType }) => fileType)).toEqual(types);
  });

  it.each([
    ['', {}, [], ''],
    ['Zone 1', {}, [], 'Please upload the Proposal Form'],
    ['Zone 1', { documentUpload: 'Yes' }, [FORM], ''],
    ['Zone 1', { otpVerified: true }, [], ''],
    ['Zone 1', { sendLinkToCustomer: 'Yes' }, [], ''],
    ['Zone 2', { otpVerified: true }, [], 'Please upload the Address Proof '],
    ['Zone 2', {}, [PROOF], ''],
  ] as const)('%s are missing with %j, %j on file: "%s"', (referalReason, change, onFile, text) => {
    expect(missingMessage({ ...RECORD, referalReason, ...change }, onFile, false)).toBe(text);
  });
});

it.each<[string, PaymentType[] | undefined, boolean, boolean, string, string?]>([
  ['no cheque where the office takes none', [], false, true, 'online link'],
  ['what the office takes', ['Cheque'], false, false, 'online link offline', 'Cheque or receipt'],
  [
    'transfers, too',
    ['Cheque', 'FundsTransfer'],
    false,
    false,
    'online link offline',
    'Cheque or receipt',
  ],
  [
    'transfers alone while nobody tells what the office takes',
    ['FundsTransfer', 'ApprovedReference'],
    false,
    false,
    'online link offline',
    'Fund transfer or approved payment',
  ],
  ['to ask by link', ['Cheque'], false, true, 'online link offline offlineLink'],
  ['a bank for those who agree there', [], true, true, 'online link offline offlineLink'],
  [
    'a bank for others too',
    ['DirectDebitFromRUVIVO'],
    false,
    false,
    'online link offline',
    'Pay at the bank',
  ],
  [
    'only the question where somebody else takes it',
    undefined,
    false,
    true,
    'online link offlineLink',
    'Agree by link',
  ],
])('offers %s', (_, offline, isBankUser, canAskConsentByLink, values, label) => {
  const offered = (hasEmail: boolean) =>
    sellerOptions(RECORD, { isBankUser, offline, canAskConsentByLink, hasEmail });
  const ways = offered(true);
  expect(ways.map(({ value }) => value).join(' ')).toBe(values);
  if (label) expect(ways[2].label).toBe(label);
  expect(offered(false)).toEqual(ways.filter(({ value }) => !/link/i.test(value)));
});

it.each([
  ['https://app.example/Ravodod/', 'https://app.example/Ravodod/x/thank-you?id=RFZa%3D'],
  ['https://app.example/RavododStg/', 'https://app.example/RavododStg/x/thank-you?id=RFZa%3D'],
  ['http://127.0.0.1:4200/', 'http://127.0.0.1:4200/x/thank-you?id=RFZa%3D'],
])('returns to the app at %s', (base, address) => {
  expect(absoluteUrl('/x/thank-you', { id: 'RFZa=' }, base)).toBe(address);
});

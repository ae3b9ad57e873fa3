/*
 * Feeds sample back-end replies to `KinfoldService` and checks what comes out: the parts of a
 * saved quote, the prices of the terms, and which replies count as refused. The saved-quote cases
 * start from `reply`, change a few fields and read the result with `partsOf`. Some then hand these
 * parts to `applySavedQuote`, which changes an open record in place, to see which known values
 * survive.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../../../testing/answered';
import { SellerService } from '../../common/session/seller.service';
import { newKinfoldRecord } from './kinfold.model';
import { applySavedQuote } from './kinfold.rules';
import { KinfoldService } from './kinfold.service';
import { getNamesWithWellnessBenefit } from './people';
import { applyPrice, TERM_CHOICE } from './price.rules';

const record = newKinfoldRecord();
/**
 * A saved person with a height and only "No" answers, which on their own count as defaults.
 * `entries` come last and replace single fields of `insuredInformation`. To change the answers,
 * spread the result and replace the whole object, as `ILL` does.
 */
const insured = (entries: object) => ({
  insuredInformation: {
    proposerRelationship: 'Father',
    firstName: 'Mohan',
    lastName: '.',
    dateOfBirth: '01/01/1951',
    gender: 'Male',
    heightInFeet: '5',
    heightInInch: '7',
    weightInKgs: '70',
    ...entries,
  },
  medicalQuestions: { medicalQuestionOne: 'No' },
  lifeStyleInformation: { isSmoking: 'NO' },
});
/**
 * `changes` come last and replace whole top-level fields, so an `insuredRequest` in them also
 * discards `member`.
 */
const reply = (changes: object = {}, member: object = insured({})) => ({
  quoteId: 'KNF-1',
  quoteDetails: { FINALPREMIUM: '12000.5', ZONE: 1, POLICYSTARTDATE: '04-03-2027 00:00:00' },
  calcalulatePremium: {
    auth: { agentId: 'A1' },
    otpVerified: true,
    offline: true,
    existingInsurerData: [{ insurerName: 'Sagar Assurance' }],
    product: { ...record.product, periodOfInsurance: 2, isHospitalCashOpted: 'Y' },
  },
  proposalRequest: null,
  insuredRequest: { insuredDetails: [member] },
  ...changes,
});
/**
 * A refused reply gives an empty object, so the cases can look at single parts without checking
 * the outcome first.
 */
const partsOf = (saved: object) => {
  const outcome = answered(TestBed.inject(KinfoldService).retrievequotedetails('KNF-1'), saved);
  return outcome.ok ? outcome.value.parts : {};
};

// The order matters: `provideHttpClientTesting` replaces the back end that `provideHttpClient`
// sets up, so no request leaves the test.
beforeEach(() => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
});

it('converts a saved quote to the format of the record, and keeps its additional fields', () => {
  const parts = partsOf(reply());
  // The height comes from feet and inches: 5 × 12 + 7 = 67 inches, and 67 × 2.54 = 170.18, so 170
  // cm.
  expect(parts).toMatchObject({
    offline: 'Yes',
    existingInsurerData: [{ insurerName: 'Sagar Assurance' }],
    premiumQuoteDetails: [{ FINALPREMIUM: 12000.5, ZONE: '1', POLICYSTARTDATE: '04/03/2027' }],
    product: { periodOfInsurance: '2', isHospitalCashOpted: 'Yes', installmentTerm: 1 },
    insuredDetails: [
      {
        insuredInformation: {
          relationshipWithProposer: 'Father',
          heightInFeet: 5,
          heightInInch: 7,
          height: 170,
          weightInKgs: 70,
        },
      },
    ],
  });
  // `reply` does contain `otpVerified: true`, so the field must have been removed and isn't just
  // absent.
  expect(parts).not.toHaveProperty('otpVerified');
  expect(parts).not.toHaveProperty('referralStatus'); // each proposal has to return it
  expect(parts).not.toHaveProperty('eKYCVerified'); // a check that was passed in this browser stays valid
});

// Empty text and `false` fail because they are falsy, and 'N' and 'NO' match the pattern for a
// "No". 'Offline' and a date don't match it, so they are a "Yes".
it.each([
  ['Yes', [true, 'Y', 'yes', 'Offline', '04/03/2027']],
  ['No', ['', false, 'false', 'No', 'NO', 'N']],
  [undefined, [undefined, null]], // the record's value stays
])('reads everything except a "No" as a consent to pay offline: %s', (read, savedValues) => {
  const consentIn = (offlineConsent: unknown) => {
    const saved = reply();
    return partsOf({
      ...saved,
      calcalulatePremium: { ...saved.calcalulatePremium, offlineConsent },
    }).offlineConsent;
  };
  expect(savedValues.map(consentIn)).toEqual(savedValues.map(() => read));
});

it.each([
  ['1', [9000, undefined, 25000]],
  ['2', undefined], // the chosen term has no price
])(
  'if the second year has no price or quote id, and the chosen term is %s, has the prices %j',
  (years, prices) => {
    const priced = newKinfoldRecord();
    priced.product.periodOfInsurance = years;
    // The position in the list is the term in years, so the empty entry keeps the third year in
    // its place. The third year needs no quote id of its own to have a price.
    const QUOTEDETAILS = [{ QUOTE_ID: 'KNF-1', FINALPREMIUM: 9000 }, {}, { FINALPREMIUM: 25000 }];
    const call = TestBed.inject(KinfoldService).proceedPremium(priced);
    const price = answered(call, { PREMIUMDETAILS: { DATA: { QUOTEDETAILS } } });
    expect(price.ok).toBe(!!prices);
    if (!price.ok) return;
    applyPrice(priced, price.value);
    expect(priced.quoteId).toBe('KNF-1');
    expect(TERM_CHOICE.options(priced).map((term) => term.price)).toEqual(prices);
  },
);

it('shows the refusal of a search, also next to an empty list', () => {
  const search = { mobileNumber: '', quoteId: '', status: '', pageNumber: 0 };
  // Hides the function `reply` inside this case. The empty object beside the refusal must not be
  // read as a search that found nothing.
  const reply = {
    AgentPendingQuotesResponse: {},
    QuoteDetailsForAgent: { statusCode: 'E-0505', message: 'Search later' },
  };
  const found = answered(TestBed.inject(KinfoldService).searchPendingQuotes(search), reply);
  expect(found).toMatchObject({ ok: false, messages: ['Search later'] });
});

const APPROVED = 'Quote Approved,Proceed Buy Policy';
const REFUSED = 'The customer has no e-mail address';
// The code is the same in every row, so only the message tells an approval from a refusal. It
// matters if an offline payment or a link was asked for. With 'NO', a plain 'Quote saved' is
// enough.
it.each([
  [{ offline: 'Yes' }, APPROVED, true],
  [{ offline: 'Yes' }, REFUSED, false],
  [{ sendLinktoCustomer: 'Yes' }, APPROVED, true],
  [{ sendLinktoCustomer: 'Yes' }, REFUSED, false],
  [{ sendLinktoCustomer: 'NO' }, 'Quote saved', true],
] as const)(
  'for a proposal with %j, reads the message "%s" with the code "S-001" as accepted: %s',
  (asked, Message, ok) => {
    const request = { premium: 1, quoteId: 'KNF-1', isOTPVerified: 'Not', ...asked } as const;
    const SAVEDDETAILS = { SAVEDDETAILS: { StatusCode: 'S-001', Message } };
    const kinfold = TestBed.inject(KinfoldService);
    expect(answered(kinfold.saveGProposerDetails(request), { SAVEDDETAILS }).ok).toBe(ok);
    expect(answered(kinfold.sendQuoteLink(request), { SAVEDDETAILS }).ok).toBe(true);
  },
);

it('keeps the known proposer if the saved quote has none', () => {
  const contact = { mobileNumber: 9812044321, emailId: 'arvind@example.com' };
  const proposerParts = ['proposer', 'contactDetails', 'generalDetails', 'proposerInfo'];
  const found = (proposalRequest: object | null) => {
    const parts = partsOf(reply({ proposalRequest }));
    // Looks for keys and not for values, so a part that is present but undefined also counts as
    // found.
    return proposerParts.filter((name) => name in parts);
  };
  expect([found(null), found({})]).toEqual([[], []]);
  expect(found({ contactDetails: contact, generalDetails: {}, proposerInfo: {} })).toEqual(
    proposerParts,
  );
  expect(partsOf(reply({ proposalRequest: { contactDetails: contact } })).proposer).toEqual({
    mobile: '9812044321',
    email: 'arvind@example.com',
  });
});

it.each([
  ['KNF-1', '04/03/2027'],
  ['KNF-2', ''],
])('keeps the start date of the known price only for the same quote: %s', (quoteId, start) => {
  const price = { QUOTE_ID: 'KNF-1', FINALPREMIUM: 12000, POLICYSTARTDATE: '04/03/2027' };
  const open = { ...record, quoteId: 'KNF-1', premiumQuoteDetails: [price] };
  // The saved price has no start date. For 'KNF-1' the date of the open record fills the gap, but
  // for 'KNF-2' that date belongs to another quote.
  const parts = partsOf(reply({ quoteId, quoteDetails: { FINALPREMIUM: '12000' } }));
  applySavedQuote(open, { agent: {}, parts }, TestBed.inject(SellerService));
  expect(open.premiumQuoteDetails).toMatchObject([{ POLICYSTARTDATE: start }]);
});

it.each([
  ['KNF-1', 4],
  ['KNF-2', 0], // unknown, so a cheque has to cover the full premium
])('keeps the known number of payments only for the same quote: %s', (quoteId, payments) => {
  const open = newKinfoldRecord();
  Object.assign(open, { quoteId: 'KNF-1', product: { ...open.product, installmentTerm: 4 } });
  const saved = reply({ quoteId });
  const product = { ...saved.calcalulatePremium.product, installmentTerm: null };
  const parts = partsOf({ ...saved, calcalulatePremium: { ...saved.calcalulatePremium, product } });
  applySavedQuote(open, { agent: {}, parts }, TestBed.inject(SellerService));
  expect(open.product.installmentTerm).toBe(payments);
});

it('gives the wellness benefit to an adult if the saved quote has it only for the policy', () => {
  const open = newKinfoldRecord();
  const parts = partsOf(reply());
  // Only the policy has the benefit here. Mohan, born in 1951, gets it because he is an adult.
  parts.product!.isHealthNWellnessBenefitCoverageSelected = 'Yes';
  applySavedQuote(open, { agent: {}, parts }, TestBed.inject(SellerService));
  expect(getNamesWithWellnessBenefit(open)).toEqual(['Mohan']);
});

const ILL = { ...insured({}), medicalQuestions: { medicalQuestionOne: 'Yes' } };
const ADDRESS = { contactDetails: { addressOne: '14 Lake View Road' } };
// Each row is judged by its first person. A "Yes" of their own is enough. Otherwise another
// person's "Yes" or a proposer's address must show that the questions were asked, and the person
// needs a height if anyone's `heightInFeet` is present. A height of 0 is present but empty, so the
// answers are defaults. If nobody has a height, this condition doesn't apply.
it.each([
  ['only "No" answers and no proposer', reply(), false],
  ['a "Yes"', reply({}, { ...insured({}), lifeStyleInformation: { isSmoking: 'YES' } }), true],
  [
    'a "Yes" of another person',
    reply({ insuredRequest: { insuredDetails: [insured({}), ILL] } }),
    true,
  ],
  ['a proposer', reply({ proposalRequest: ADDRESS }), true],
  [
    'a proposer, but a height of 0',
    reply({ proposalRequest: ADDRESS }, insured({ heightInFeet: 0 })),
    false,
  ],
  [
    "a proposer, and only another person's height",
    reply({
      proposalRequest: ADDRESS,
      insuredRequest: { insuredDetails: [insured({ heightInFeet: null }), insured({})] },
    }),
    false,
  ],
  [
    "a proposer, and nobody's height",
    reply({ proposalRequest: ADDRESS }, insured({ heightInFeet: null })),
    true,
  ],
  [
    'a "Yes" of a person without a height',
    reply({}, { ...insured({ heightInFeet: null }), medicalQuestions: ILL.medicalQuestions }),
    true,
  ],
])('treats saved health answers as given or as defaults, with %s', (_, saved, areGiven) => {
  expect(!!partsOf(saved).insuredDetails![0].medicalQuestions).toBe(areGiven);
});

it('does not ask again for an occupation that is empty in the saved quote', () => {
  const [{ insuredInformation: one }] = partsOf(
    reply({}, insured({ occupation: '' })),
  ).insuredDetails!;
  // The reader sets the occupation after it adds the empty-text defaults, so a default can't bring
  // the empty text back.
  expect(one.occupation).toBeUndefined();
});

// The text '0' is truthy, so it has to be removed before the reader checks `heightInFeet`.
// Otherwise a height would be calculated from it.
it.each([0, '0', null])('reads a height of %j as missing', (heightInFeet) => {
  const none = insured({ heightInFeet, heightInInch: 0 });
  expect(partsOf(reply({}, none)).insuredDetails![0].insuredInformation.height).toBeUndefined();
});

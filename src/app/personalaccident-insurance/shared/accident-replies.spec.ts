/*
 * Checks how replies of the accident back end become outcomes and values for the record. Most
 * tests pass a small handmade reply straight to a reader and compare the outcome. The occupation
 * list is instead requested through the injected service with a test HTTP back end, and one test
 * also applies saved quotes to a record, because keeping or dropping known values is decided
 * there.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../../../testing/answered';
import { acceptedOutcome } from '../../common/backend/outcome';
import { SellerService } from '../../common/session/seller.service';
import {
  AccidentProposal,
  readAccidentProposalReply,
  readPriceReply,
  readQuoteSearchReply,
  readSavedAccidentQuote,
} from './accident-replies';
import { AccidentRecord, newAccidentRecord, newInsuredPerson, newProposer } from './accident.model';
import { applySavedAccidentQuote } from './accident.rules';
import { PersonalaccidentInsuranceService } from './personalaccident-insurance.service';

it('offers every occupation in the reply, whatever its value', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const list = TestBed.inject(PersonalaccidentInsuranceService).getOccupationList();
  // The names come from the keys of the reply, in their order, so the null doesn't remove
  // 'Teacher'.
  expect(answered(list, { Teacher: null, Student: 2 })).toEqual(
    acceptedOutcome(['Teacher', 'Student']),
  );
});

it("reads this back end's yes/no values and statuses in search results and saved quotes", () => {
  const row = { quoteId: 'Q1', sendLinkToCustomer: 'yes', isPaymentDone: 'yes' };
  const found = readQuoteSearchReply({ data: [row] });
  // The reader changes 'yes' to 'Yes' in `sendLinkToCustomer` before it passes the rows on.
  // `isPaymentDone` gets no such step, so its lower-case 'yes' ends as 'No'.
  expect(found.ok && found.value.rows).toMatchObject([
    { sendLinkToCustomer: 'Yes', isPaymentDone: 'No' },
  ]);
  const saved = readSavedAccidentQuote({
    quoteId: 'Q1',
    status: 'B',
    product: { productName: 'Sampara' },
    quotedata: { finalPremium: 590 },
    referralStatus: '',
  });
  // The reply has no `isPaymentDone`; the status 'B' alone marks the quote as paid.
  expect(saved.ok && saved.value.parts).toMatchObject({
    isPaymentDone: 'Yes',
  });
  expect(saved.ok && saved.value.parts).not.toHaveProperty('eKYCVerified'); // omitted, so that the record keeps its value
});

it('returns no values for fields that a saved quote omits', () => {
  const saved = readSavedAccidentQuote({
    ...{ quoteId: 'Q1', product: { productName: 'Sampara' }, quotedata: { finalPremium: 590 } },
    proposerDetails: {},
  });
  const { proposerDetails, ...parts } = saved.ok ? saved.value.parts : {};
  expect(proposerDetails).not.toHaveProperty('aadharNumber');
  // These three parts come from fields without which a saved quote can't be read.
  // `proposerDetails` is taken out above because it is in the parts even if the reply has nothing
  // in it.
  expect(Object.keys(parts).sort()).toEqual(['price', 'product', 'quoteId']);
});

// In the first case, 45.05 + 45.05 + 0 gives 90.1, which replaces the total of 90. In the second,
// there is nothing to add up, so the total of 90 stays.
it.each([
  ['the sum of the separate taxes', { sgst: 45.05, cgst: 45.05, igst: 0 }, 90.1],
  ['the total if the reply has no separate taxes', {}, 90],
])('uses %s as the tax of a reopened quote', (_, parts, totalTaxValue) => {
  const quotedata = { finalPremium: 590, totalTaxValue: 90, ...parts };
  const saved = readSavedAccidentQuote({
    ...{ quoteId: 'Q1', product: { productName: '' } },
    quotedata,
  });
  expect(saved).toMatchObject({ value: { parts: { price: { totalTaxValue } } } });
});

it("uses the proposer's occupation for the first insured person if that person has none", () => {
  const saved = readSavedAccidentQuote({
    ...{ quoteId: 'Q1', product: { productName: 'Sampara' }, quotedata: { finalPremium: 590 } },
    insuredDetails: [newInsuredPerson('Self'), { ...newInsuredPerson('Son'), occupation: '' }],
    proposerDetails: { ...newProposer(), occupation: 'Teacher' },
  });
  const people = saved.ok && saved.value.parts.insuredDetails!.map((one) => one.occupation);
  // Only the person at index 0 gets the proposer's occupation. For the son, the empty text becomes
  // undefined, so he isn't given the occupation of somebody else.
  expect(people).toEqual(['Teacher', undefined]);
});

// The last value of a case is passed as `isFirstPrice`. Where it is missing, the reader decides by
// the known quote ID: '' means a first price, 'Q1' a later one.
it.each([
  ['a first price without a success flag', '', undefined, true],
  ['a later price without a success flag', 'Q1', undefined, false],
  ['a later price with a success flag', 'Q1', true, true],
  ['a price after the first form is sent again', 'Q1', undefined, true, true],
])('accepts or refuses %s', (_, quoteId, Success, isAccepted, isFirst?: boolean) => {
  const reply = {
    data: { quoteId: 'Q1', premiumDetails: { quoteDetails: { finalPremium: 590 } } },
    result: { message: 'Premium calculated Successfully', statusCode: 'E-0505', Success },
  };
  const price = readPriceReply(reply, { quoteId }, undefined, isFirst);
  expect(price.ok).toBe(isAccepted);
  // The back end's message reports success even in the refused case, so the reader drops it there.
  // Otherwise the user could be shown a success text as the reason for a refusal.
  expect(JSON.stringify(price)).not.toContain(reply.result.message);
});

it.each([
  ['Sampara', undefined, { installmentTerm: 2 }],
  ['Repayo', 'periodOfInsurance', { periodOfInsurance: '1' }],
] as const)(
  'applies the sums and the term from the price reply for %s, even a 0',
  (_, term, expectedTerm) => {
    // The 0 has to stay in `additionalSumInsured`, where it is a valid value. In `sumInsured`, a 0
    // would be left out.
    const product = { sumInsured: 400000, additionalSumInsured: 0 };
    const reply = {
      data: {
        product: { ...product, installmentTerm: 2, periodOfInsurance: '1' },
        premiumDetails: { quoteDetails: { finalPremium: 590 } },
      },
      result: { message: 'Premium calculated Successfully', Success: true },
    };
    // The known ID 'Q1' makes this a later price, so the reply needs its success flag. An
    // undefined `term` selects the default, `installmentTerm`.
    const price = readPriceReply(reply, { quoteId: 'Q1' }, term);
    // The reply contains both term fields, and `toEqual` fails if the one that isn't the product's
    // term field gets through.
    expect(price.ok && price.value.productDetails).toEqual({ ...product, ...expectedTerm });
  },
);

it('requires a quote ID only in the first price reply', () => {
  const reply = {
    data: { premiumDetails: { quoteDetails: { finalPremium: 590 } } },
    result: { message: 'Premium calculated Successfully', Success: true },
  };
  expect(readPriceReply(reply, { quoteId: 'Q1' })).toMatchObject({
    ok: true,
    value: { quoteId: 'Q1' },
  });
  // With no ID in the reply and an empty one in the record, the reader throws instead of returning
  // a refusal, since a price without a quote can't be used.
  expect(() => readPriceReply(reply, { quoteId: '' })).toThrow();
});

it('keeps known values that a saved quote omits, unless they belong to another quote', () => {
  const price = { startDate: '23/12/2026', expiryDate: '22/12/2027' };
  const known = { ...newAccidentRecord('Sampara'), quoteId: 'Q1', referalReason: 'STP' };
  // Only `getSellingAgent` is stubbed, so the test fails if applying a quote calls another method
  // of the service.
  const seller = { getSellingAgent: () => ({}) } as unknown as SellerService;
  // Starts from a fresh copy of the known record of quote Q1, reads a reply for the given quote
  // and applies it to that copy, so that no call sees the top-level changes of an earlier one.
  const applyReply = (quoteId: string, quotedata: object) => {
    const record = { ...known, price } as AccidentRecord;
    const saved = readSavedAccidentQuote({
      ...{ quoteId, product: { productName: 'Sampara' } },
      quotedata: { finalPremium: 590, ...quotedata },
    });
    if (saved.ok)
      applySavedAccidentQuote(
        { addOmittedQuoteFields: () => undefined },
        record,
        saved.value,
        seller,
      );
    return record;
  };
  expect(applyReply('Q1', {})).toMatchObject({ referalReason: 'STP', price });
  const newPrice = { startDate: '24/12/2026', expiryDate: '' }; // with a new start date, the known end date is outdated
  // The start date also loses its time: '24/12/2026 00:00:00' becomes '24/12/2026'.
  expect(applyReply('Q1', { policyStartDate: '24/12/2026 00:00:00' })).toMatchObject({
    price: newPrice,
  });
  // Q2 is a different quote, so the referral reason and the start date of Q1 must not be carried
  // over to it.
  expect(applyReply('Q2', {})).toMatchObject({ referalReason: 'No', price: { startDate: '' } });
});

const SENT = { StatusCode: 'S-001' };
/**
 * The reader compares the whole text, so the missing space after the comma is part of it.
 */
const APPROVED = { Message: 'Quote Approved,Proceed Buy Policy' };
const WAIT = { Message: 'An underwriter has to look at it' };
/**
 * Has the same text as `WAIT`, but in `result` and without `data`, so that one check of the
 * messages fits both kinds of refusal.
 */
const REFUSED = { result: { statusCode: 'E-001', message: 'An underwriter has to look at it' } };
/**
 * The reader looks only at `sendLinktoCustomer` and `reportsSignedForm`, so it treats this request
 * and `AGREED` alike.
 */
const PROPOSAL = { sendLinktoCustomer: 'NO', isOfflinePaymentDone: 'No' } as const;
const AGREED = { sendLinktoCustomer: 'NO' } as const;
// The code S-001 counts in `data` if a link is sent, and in `SAVEDDETAILS` if the request reports
// a signed form. For other requests, only the approval message counts: a proposal whose `data` has
// S-001 together with the waiting text is refused.
it.each<[string, Partial<AccidentProposal>, object, boolean]>([
  ['a link was sent', { sendLinktoCustomer: 'Yes' }, { data: SENT }, true],
  ['the proposal was sent to the customer', { sendLinktoCustomer: 'YES' }, { data: SENT }, true],
  [
    'the proposal for the customer is approved',
    { sendLinktoCustomer: 'YES' },
    { data: APPROVED },
    true,
  ],
  ['the proposal is approved', PROPOSAL, { data: APPROVED }, true],
  [
    'the proposal is approved, but not its signed form',
    PROPOSAL,
    { SAVEDDETAILS: WAIT, data: APPROVED },
    true,
  ],
  ['only the signed form is accepted', PROPOSAL, { SAVEDDETAILS: SENT, data: WAIT }, false],
  [
    'the proposal is refused, its signed form is accepted',
    PROPOSAL,
    { ...REFUSED, SAVEDDETAILS: SENT },
    false,
  ],
  [
    'the link is refused, the signed form is accepted',
    { sendLinktoCustomer: 'YES' },
    { ...REFUSED, SAVEDDETAILS: SENT },
    false,
  ],
  [
    'the proposal has a success code, but no approval',
    PROPOSAL,
    { data: { ...SENT, ...WAIT } },
    false,
  ],
  [
    'the reported signed form is accepted',
    { ...AGREED, reportsSignedForm: true },
    { SAVEDDETAILS: SENT, data: WAIT },
    true,
  ],
  [
    'after a consent, only the signed form is accepted',
    AGREED,
    { SAVEDDETAILS: SENT, data: WAIT },
    false,
  ],
])('reads the reply to a proposal: %s', (_, request, reply, isDone) => {
  const outcome = readAccidentProposalReply(reply, request as AccidentProposal);
  expect(outcome.ok).toBe(isDone);
  // The user has to see why the proposal waits, whether the text was in `data.Message` or in
  // `result.message`.
  if (!outcome.ok) expect(outcome.messages).toEqual([WAIT.Message]);
});

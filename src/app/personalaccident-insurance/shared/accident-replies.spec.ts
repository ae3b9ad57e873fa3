import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../../../testing/answered';
import { accepted } from '../../common/backend/outcome';
import { SellerService } from '../../common/session/seller.service';
import {
  AccidentProposal,
  readAccidentProposal,
  readFoundQuotes,
  readPrice,
  readSavedAccidentQuote,
} from './accident-replies';
import { AccidentRecord, newAccidentRecord, newPerson, newProposer } from './accident.model';
import { applySavedQuote } from './accident.rules';
import { PersonalaccidentInsuranceService } from './personalaccident-insurance.service';

it('offers each occupation that has a name, whatever else is told of it', () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const list = TestBed.inject(PersonalaccidentInsuranceService).getOccupationList();
  expect(answered(list, { Teacher: null, Student: 2 })).toEqual(accepted(['Teacher', 'Student']));
});

it('reads lists and saved quotes as this back end spells them', () => {
  const row = { quoteId: 'Q1', sendLinkToCustomer: 'yes', isPaymentDone: 'yes' };
  const found = readFoundQuotes({ data: [row] });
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
  expect(saved.ok && saved.value.parts).toMatchObject({
    isPaymentDone: 'Yes',
  });
  expect(saved.ok && saved.value.parts).not.toHaveProperty('eKYCVerified'); // it stays as known
});

it('takes nothing that a saved quote leaves out for an answer', () => {
  const saved = readSavedAccidentQuote({
    ...{ quoteId: 'Q1', product: { productName: 'Sampara' }, quotedata: { finalPremium: 590 } },
    proposerDetails: {},
  });
  const { proposerDetails, ...parts } = saved.ok ? saved.value.parts : {};
  expect(proposerDetails).not.toHaveProperty('aadharNumber');
  expect(Object.keys(parts).sort()).toEqual(['price', 'product', 'quoteId']);
});

it.each([
  ['the sum of its parts', { sgst: 45.05, cgst: 45.05, igst: 0 }, 90.1],
  ['the whole, where it tells no parts', {}, 90],
])('takes for the tax of a reopened quote %s', (_, parts, totalTaxValue) => {
  const quotedata = { finalPremium: 590, totalTaxValue: 90, ...parts };
  const saved = readSavedAccidentQuote({
    ...{ quoteId: 'Q1', product: { productName: '' } },
    quotedata,
  });
  expect(saved).toMatchObject({ value: { parts: { price: { totalTaxValue } } } });
});

it('knows what the proposer does, also where only that part tells it: else nobody would ask another one', () => {
  const saved = readSavedAccidentQuote({
    ...{ quoteId: 'Q1', product: { productName: 'Sampara' }, quotedata: { finalPremium: 590 } },
    insuredDetails: [newPerson('Self'), { ...newPerson('Son'), occupation: '' }],
    proposerDetails: { ...newProposer(), occupation: 'Teacher' },
  });
  const people = saved.ok && saved.value.parts.insuredDetails!.map((one) => one.occupation);
  expect(people).toEqual(['Teacher', undefined]);
});

it.each([
  ['a first price by its message', '', undefined, true],
  ['a later one only with a success', 'Q1', undefined, false],
  ['a later one', 'Q1', true, true],
  ['one of the first form, which is sent again', 'Q1', undefined, true, true],
])('takes %s', (_, quoteId, Success, isTaken, isFirst?: boolean) => {
  const reply = {
    data: { quoteId: 'Q1', premiumDetails: { quoteDetails: { finalPremium: 590 } } },
    result: { message: 'Premium calculated Successfully', statusCode: 'E-0505', Success },
  };
  const price = readPrice(reply, { quoteId }, undefined, isFirst);
  expect(price.ok).toBe(isTaken);
  expect(JSON.stringify(price)).not.toContain(reply.result.message);
});

it.each([
  ['Sampara', undefined, { installmentTerm: 2 }],
  ['Repayo', 'periodOfInsurance', { periodOfInsurance: '1' }],
] as const)('takes what the insurer settles for %s, also a 0', (_, term, settled) => {
  const product = { sumInsured: 400000, additionalSumInsured: 0 };
  const reply = {
    data: {
      product: { ...product, installmentTerm: 2, periodOfInsurance: '1' },
      premiumDetails: { quoteDetails: { finalPremium: 590 } },
    },
    result: { message: 'Premium calculated Successfully', Success: true },
  };
  const price = readPrice(reply, { quoteId: 'Q1' }, term);
  expect(price.ok && price.value.productDetails).toEqual({ ...product, ...settled });
});

it('needs the number of the quote with its first price only', () => {
  const reply = {
    data: { premiumDetails: { quoteDetails: { finalPremium: 590 } } },
    result: { message: 'Premium calculated Successfully', Success: true },
  };
  expect(readPrice(reply, { quoteId: 'Q1' })).toMatchObject({ ok: true, value: { quoteId: 'Q1' } });
  expect(() => readPrice(reply, { quoteId: '' })).toThrow();
});

it('keeps what a saved quote leaves out, but not of another quote', () => {
  const price = { startDate: '23/12/2026', expiryDate: '22/12/2027' };
  const known = { ...newAccidentRecord('Sampara'), quoteId: 'Q1', referalReason: 'STP' };
  const seller = { agentForQuoteBy: () => ({}) } as unknown as SellerService;
  const take = (quoteId: string, quotedata: object) => {
    const record = { ...known, price } as AccidentRecord;
    const saved = readSavedAccidentQuote({
      ...{ quoteId, product: { productName: 'Sampara' } },
      quotedata: { finalPremium: 590, ...quotedata },
    });
    if (saved.ok)
      applySavedQuote({ completeSavedQuote: () => undefined }, record, saved.value, seller);
    return record;
  };
  expect(take('Q1', {})).toMatchObject({ referalReason: 'STP', price });
  const next = { startDate: '24/12/2026', expiryDate: '' }; // the old end is not that of a new start
  expect(take('Q1', { policyStartDate: '24/12/2026 00:00:00' })).toMatchObject({ price: next });
  expect(take('Q2', {})).toMatchObject({ referalReason: 'No', price: { startDate: '' } });
});

const SENT = { StatusCode: 'S-001' };
const APPROVED = { Message: 'Quote Approved,Proceed Buy Policy' };
const WAIT = { Message: 'An underwriter has to look at it' };
const REFUSED = { result: { statusCode: 'E-001', message: 'An underwriter has to look at it' } };
const PROPOSAL = { sendLinktoCustomer: 'NO', isOfflinePaymentDone: 'No' } as const;
const AGREED = { sendLinktoCustomer: 'NO' } as const;
it.each<[string, Partial<AccidentProposal>, object, boolean]>([
  ['a link that was sent', { sendLinktoCustomer: 'Yes' }, { data: SENT }, true],
  ['a proposal that went to the customer', { sendLinktoCustomer: 'YES' }, { data: SENT }, true],
  ['the same in words', { sendLinktoCustomer: 'YES' }, { data: APPROVED }, true],
  ['an accepted proposal', PROPOSAL, { data: APPROVED }, true],
  ['one whose form is not on file', PROPOSAL, { SAVEDDETAILS: WAIT, data: APPROVED }, true],
  ['no proposal for its form alone', PROPOSAL, { SAVEDDETAILS: SENT, data: WAIT }, false],
  ['no refused one for its form alone', PROPOSAL, { ...REFUSED, SAVEDDETAILS: SENT }, false],
  ['no link for a form', { sendLinktoCustomer: 'YES' }, { ...REFUSED, SAVEDDETAILS: SENT }, false],
  ['no proposal without its approval', PROPOSAL, { data: { ...SENT, ...WAIT } }, false],
  [
    'a signed form',
    { ...AGREED, reportsSignedForm: true },
    { SAVEDDETAILS: SENT, data: WAIT },
    true,
  ],
  ['no proposal after a consent, either', AGREED, { SAVEDDETAILS: SENT, data: WAIT }, false],
])('knows %s', (_, request, reply, isDone) => {
  const outcome = readAccidentProposal(reply, request as AccidentProposal);
  expect(outcome.ok).toBe(isDone);
  if (!outcome.ok) expect(outcome.messages).toEqual([WAIT.Message]);
});

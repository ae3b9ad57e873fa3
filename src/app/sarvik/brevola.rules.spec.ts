/*
 * Tests how replies are read, how they change a record and what the next request then contains.
 * Most tests start from `BREVOLA.newRecord()`, pass a reply through its reader and an apply
 * function, and check the record, its price or the first incomplete screen. `withSavedQuote`
 * bundles these steps for saved quotes, and `seller` replaces the session's service. The apply
 * functions change the record in place, so tests that compare with an earlier state clone it
 * first.
 */
import { readQuoteFlags } from '../common/backend/quote-flags';
import { SellerService } from '../common/session/seller.service';
import {
  readPriceReply,
  readProposalReply,
  readSavedBrevolaQuote,
  SavedQuoteReply,
} from './brevola-replies';
import { toBrevolaRequest } from './brevola-request';
import { createBrevolaInsuredPerson, DevazuBrevola } from './brevola.model';
import { BREVOLA } from './brevola.product';
import {
  applyBrevolaPrice,
  applyFamilyFormEntries,
  applyProposerFromHealthRecord,
  applyRecipientToProposer,
  applySavedBrevolaQuote,
  createOfflinePaymentRules,
  findFirstIncompleteScreen,
  getSalesChannel,
  readFamilyFormEntries,
  syncSelfAndProposer,
  toHealthRecordWithProposer,
} from './brevola.rules';
import { TermChoice } from './calculatepremium/choices';

/**
 * The amounts are consistent: 100 plus two taxes of 10.5 is 121. `sgst` and `utgst` are missing on
 * purpose of the sum: they have to count as 0.
 */
const quoteDetails = { grossPremium: 100, finalPremium: 121, igst: 10.5, cgst: 10.5 };
/**
 * Not yet an accepted price, because the amounts are missing. Tests add them in `data`.
 */
const PRICED = { result: { statusCode: 'S-0001' }, quoteId: 'Q1' };

// The rows are an accepted price in the newer and in the older format, a refusal in each, and
// errors about single fields, which have to arrive as separate messages in their order.
it.each([
  [
    { ...PRICED, data: { premiumDetails: { quoteDetails } } },
    { ok: true, value: { quoteId: 'Q1' } },
  ],
  [{ PREMIUMDETAILS: { STATUS: { statusCode: 'S-001' }, DATA: { quoteId: 'Q2' } } }, { ok: true }],
  [{ result: { statusCode: 'E-1', message: 'Too young' } }, { ok: false, messages: ['Too young'] }],
  [{ PREMIUMDETAILS: { Result: { message: 'No' } } }, { ok: false, messages: ['No'] }],
  [
    { code: 'E-2', fieldErrors: [{ message: 'One' }, { message: 'Two' }] },
    { ok: false, messages: ['One', 'Two'] },
  ],
])('reads the price or the refusal from each format of the reply: %j', (reply, outcome) => {
  expect(readPriceReply(reply)).toMatchObject(outcome);
});

// 'Diamond' stands for a plan that the product doesn't know. The sums for such a plan have to be
// sent as they were, while `isPersonalAccidentOptd` keeps the 'No' of a new insured person.
it('repeats the last price reply in the next request, and keeps the accident cover of an unknown plan as it was', () => {
  const record = BREVOLA.newRecord();
  const accidentFields = { personalAccidentSumInsured: 500000, paSumInsured: '5,00,000' };
  Object.assign(record.insuredDetails[0], { planType: 'Diamond', ...accidentFields });
  // The start date is copied to the record as well, but must also stay in the stored reply.
  const reply = {
    ...PRICED,
    data: { premiumDetails: { quoteDetails }, inceptionDate: '01/01/2027' },
  };
  const price = readPriceReply(reply);
  if (price.ok) applyBrevolaPrice(record, price.value);
  const sent = toBrevolaRequest(record);
  // `toEqual` compares the complete reply, so losing the status, the id or the date on the way
  // would fail the test.
  expect(sent.premiumResponse).toEqual(reply);
  expect(sent.insuredDetails[0]).toMatchObject({ ...accidentFields, isPersonalAccidentOptd: 'No' });
});

// `validatePan` is 'Yes' in both rows, as a PAN was entered. What is sent has to follow
// `eKYCVerified`.
it.each([
  ['Yes', 'Yes'],
  ['No', 'No'],
])(
  'with the KYC flag "%s", sends an entered PAN as validated: "%s"',
  (eKYCVerified, validatePan) => {
    const proposerDetails = { panNumber: 'ABCPM4321K', validatePan: 'Yes' } as const;
    const sent = toBrevolaRequest({ ...BREVOLA.newRecord(), eKYCVerified, proposerDetails });
    expect(sent.proposerDetails).toMatchObject({ panNumber: 'ABCPM4321K', validatePan });
  },
);

// The flags are in different places: `declarations` in `data` and `PaymentStatus` at the top
// level. The 'No' must not undo the record's 'Yes', but the 'Yes' has to be taken over as
// `isPaymentDone`. The taxes are 10.5 + 10.5 = 21.
it('adds up the taxes, and never resets a flag to "No"', () => {
  const record = { ...BREVOLA.newRecord(), declarations: 'Yes' as const };
  const data = { premiumDetails: { quoteDetails }, declarations: 'No' };
  const price = readPriceReply({ ...PRICED, data, PaymentStatus: 'Yes' });
  if (price.ok) applyBrevolaPrice(record, price.value);
  expect(BREVOLA.priceLines!(record).at(-1)).toEqual({ label: 'Taxes', amount: 21 });
  expect(record).toMatchObject({ declarations: 'Yes', isPaymentDone: 'Yes' });
});

// A new record has a term of 1 year, so the first answer belongs to that term and the second,
// after the choice of '2', to 2 years. Going back to 1 year has to restore the premium of 1000
// without another answer. After the change to 'Gold' the old prices no longer apply, so the next
// answer leaves a price for the current term alone.
it('shows the known prices of other terms until a plan changes', () => {
  const record = BREVOLA.newRecord();
  const terms = new TermChoice(record);
  const answer = (finalPremium: number) =>
    terms.applyAndCachePrice(record, {
      quoteId: 'Q1',
      premiumResponse: { data: { premiumDetails: { quoteDetails: { finalPremium } } } },
      flags: readQuoteFlags({}),
    });
  // Reads the options anew at each call, so that every check sees the prices known at that moment.
  const prices = () => terms.options(record).map(({ price }) => price);
  answer(1000);
  terms.choose(record, '2');
  answer(1900);
  expect(prices()).toEqual([1000, 1900, undefined]);
  terms.choose(record, '1');
  expect([BREVOLA.premium(record), ...prices()]).toEqual([1000, 1000, 1900, undefined]);
  record.insuredDetails[0].planType = 'Gold';
  answer(1300);
  expect(prices()).toEqual([1300, undefined, undefined]);
});

// Three ways to accept a proposal: the code in either part, or the exact approval text without a
// code. The last row has the success code of price replies, which must not count here.
it.each([
  [{ data: { statusCode: 'S-001' } }, true],
  [{ SAVEDDETAILS: { StatusCode: 'S-001' } }, true],
  [{ data: { message: 'Quote Approved,Proceed Buy Policy' } }, true],
  [{ data: { statusCode: 'S-0001', message: 'Saved' } }, false],
])('reads from the reply %j whether the proposal was accepted: %s', (reply, ok) => {
  expect(readProposalReply(reply).ok).toBe(ok);
});

// The price before taxes is 1180 − 85 = 1095, which is 3 for each of 365 days. The quote has no
// `grossPremium`, so the note can't depend on it.
it("calculates the price before taxes that a saved quote omits, and drops the sales person's name when the code changes", () => {
  const record = { ...BREVOLA.newRecord(), spName: 'Meena Rao' };
  record.proposerDetails.checkerId = 'SF30114';
  // Applies the same quote to the same record, with just the sales person's code varied. The name
  // belongs to a code, so it has to stay after the first call and go after the second, which
  // brings another code.
  const applyQuoteWithSalesPerson = (checkerId: string) => {
    const quote = { finalPremium: 1180, igst: 85, cgst: 0, quoteId: 'Q1' };
    const saved = readSavedBrevolaQuote({
      insuredDetails: [],
      proposerDetails: { checkerId },
      quote,
    });
    if (saved.ok) applySavedBrevolaQuote(record, saved.value, seller('VM1'));
  };
  applyQuoteWithSalesPerson('SF30114');
  expect(new TermChoice(record).options(record)[0]).toMatchObject({
    price: 1180,
    note: '₹3 a day + tax',
  });
  expect(record.spName).toBe('Meena Rao');
  applyQuoteWithSalesPerson('SF30127');
  expect(record.spName).toBeUndefined();
});

// A permanent address counts as a passed check even against a flag of 'No'. With neither an
// address nor a flag, the new record's 'No' remains.
it.each([
  [{ permanentAddress1: '27 Station Road' }, undefined, 'Yes'],
  [{ permanentAddress1: '27 Station Road' }, 'No', 'Yes'],
  [{}, undefined, 'No'],
])('reads a saved proposer %j with the KYC flag %s as verified: %s', (proposer, flag, kyc) => {
  const reply: SavedQuoteReply = {
    insuredDetails: [],
    proposerDetails: proposer,
    quote: { ...quoteDetails, quoteId: 'Q1' },
    eKYCVerified: flag,
  };
  expect(withSavedQuote(BREVOLA.newRecord(), reply).eKYCVerified).toBe(kyc);
});

// The rows are people saved without a daily benefit and people whose accident cover is in the
// other field. Neither may make the quote look unfinished.
it.each<[object, object]>([
  [{ dailyBenefit: undefined }, { isPersonalAccidentOptd: 'Yes' }],
  [
    { isPersonalAccidentOptd: undefined, isPersonalAccident: 'Yes' },
    { isPersonalAccidentOptd: 'Yes' },
  ],
])(
  'opens a saved quote whose insured person has %j, and keeps the accident cover',
  (savedFields, known) => {
    const arvind = {
      ...createBrevolaInsuredPerson('Self'),
      firstName: 'Arvind',
      dailyBenefit: 1000,
    };
    // `savedFields` is spread last, so that its undefined values remove the defaults set before.
    const reply: SavedQuoteReply = {
      insuredDetails: [{ ...arvind, isPersonalAccidentOptd: 'Yes', ...savedFields }],
      proposerDetails: { address1: '14 Lake View Road' },
      quote: { ...quoteDetails, quoteId: 'Q1' },
    };
    const record = withSavedQuote(BREVOLA.newRecord(), reply);
    expect(record.insuredDetails).toMatchObject([{ firstName: 'Arvind', ...known }]);
    // '' means that no screen is incomplete.
    expect(findFirstIncompleteScreen(record)).toBe('');
  },
);

// The agent has to end up in `agentdetails` whichever spelling the reply uses.
it.each(['agentDetails', 'agentdetails'])(
  'reads from "%s" which agent made a saved quote',
  (name) => {
    const quote = { ...quoteDetails, quoteId: 'Q1' };
    const agentFields = { [name]: { agentId: 'VM1' }, referalReason: 'Zone 2' };
    expect(withSavedQuote(BREVOLA.newRecord(), { quote, ...agentFields })).toMatchObject({
      agentdetails: { agentId: 'VM1' },
      referalReason: 'Zone 2',
    });
  },
);

// Applies two replies to a known and to a new record. The short reply, with just a quote, must
// leave all known values alone. The longer one has a proposer without a PIN code, so the details
// have to be merged and not replaced. On a new record the short reply has to lead back to
// 'getQuote', since the default person isn't somebody whom the quote names.
it('keeps known values that a saved quote omits, but not the default insured person of a new record', () => {
  const reply: SavedQuoteReply = { quote: { ...quoteDetails, quoteId: 'Q1' } };
  const arvind = {
    ...{ ...createBrevolaInsuredPerson('Self'), firstName: 'Arvind', gender: 'Male' },
    occupation: 'Pilot',
  };
  const known: DevazuBrevola = {
    ...BREVOLA.newRecord(),
    quoteId: 'Q1',
    eKYCVerified: 'Yes',
    periodOfInsurance: 3,
    policyStartDate: '27/12/2026',
    insuredDetails: [arvind],
    proposerDetails: {
      ...{ address1: '14 Lake View Road', pinCode: '411038' },
      mobileNumber: '9812044321',
    },
  };
  expect(withSavedQuote(known, reply)).toMatchObject(known);
  const { pinCode, ...proposerDetails } = known.proposerDetails;
  const completeReply = { ...reply, insuredDetails: [arvind], proposerDetails };
  expect(withSavedQuote(known, completeReply).proposerDetails.pinCode).toBe(pinCode);
  expect(findFirstIncompleteScreen(withSavedQuote(BREVOLA.newRecord(), completeReply))).toBe('');
  expect(findFirstIncompleteScreen(withSavedQuote(BREVOLA.newRecord(), reply))).toBe('getQuote');
});

// In the first row the address is in both fields, in the second just in `emailId`.
it.each([{ email: 'arvind@example.com' }, { emailId: 'arvind@example.com' }])(
  'reads the e-mail address of a proposer saved with %j, and keeps it when the form is submitted unchanged',
  (addressFields) => {
    const proposerDetails = {
      firstName: 'Arvind',
      emailId: 'arvind@example.com',
      ...addressFields,
    };
    const reply = { proposerDetails, quote: { ...quoteDetails, quoteId: 'Q1' } };
    const record = withSavedQuote(BREVOLA.newRecord(), reply);
    // A copy is needed because the next step writes to the record's own proposer.
    const before = structuredClone(record.proposerDetails);
    expect(before.email).toBe('arvind@example.com');
    // Converting the proposer to the shared health format and back, as an unchanged form does,
    // must neither lose nor add a field.
    applyProposerFromHealthRecord(record, toHealthRecordWithProposer(record));
    expect(record.proposerDetails).toEqual(before);
  },
);

/**
 * Works on a copy, so that a test can use `known` several times. If the reply is refused, the copy
 * is returned unchanged.
 */
function withSavedQuote(known: DevazuBrevola, reply: SavedQuoteReply): DevazuBrevola {
  const record = structuredClone(known);
  const saved = readSavedBrevolaQuote(reply);
  if (saved.ok) applySavedBrevolaQuote(record, saved.value, seller('VM1'));
  return record;
}

/**
 * Has just the four methods listed, hence the double cast; calling another one fails. `isAgentOf`
 * ignores its argument and looks at the id instead. The table below calls `seller` while the file
 * loads, so this constant has to stand above it.
 */
const seller = (agentId: string, enableCallcenterProducts = false) =>
  ({
    getSellingAgent: () => ({ agentId }),
    getAuthData: () => ({ agentId }),
    getSellerFlags: () => ({ enableCallcenterProducts }),
    isAgentOf: () => agentId.includes('RUVIVO'),
  }) as unknown as SellerService;

// The user type of a saved quote decides first, in any letter case: 'ruvivoUser' wins over the
// agent 'VM1'. Without one, the seller decides, by the id or by the call centre flag. An ordinary
// agent has no party code.
it.each([
  [undefined, seller('VM1'), 'agent', undefined, 2],
  ['ruvivoUser', seller('VM1'), 'ruvivo', 'VM204142', 5],
  ['RUVIVOUser', seller('VM1'), 'ruvivo', 'VM204142', 5],
  [undefined, seller('RUVIVO0417'), 'ruvivo', 'VM204142', 5],
  ['CallCenterUser', seller('VM1'), 'callCentre', 'MF261276', 2],
  [undefined, seller('MF1', true), 'callCentre', 'MF261276', 2],
] as const)(
  'for the user type %s, finds the sales channel and the offline payments',
  (usertype, sellerService, channel, partyCode, paymentTypeCount) => {
    const record = { ...BREVOLA.newRecord(), usertype };
    expect(getSalesChannel(record, sellerService)).toBe(channel);
    const offline = createOfflinePaymentRules(record, sellerService);
    expect([offline.partyCode, Object.keys(offline.rulesByType).length]).toEqual([
      partyCode,
      paymentTypeCount,
    ]);
  },
);

// First the insured person has no name, so synchronising must neither copy the recipient's name to
// that person nor erase it from the proposer. Once the person has a name, it replaces the
// proposer's, and a second call with the recipient may change the e-mail address but not the name.
it("uses the name of the quote's recipient for the proposer only until the insured person has a name", () => {
  const before = { ...BREVOLA.newRecord(), insuredDetails: [createBrevolaInsuredPerson('Self')] };
  const sunita = {
    ...{ firstName: 'Sunita', lastName: 'Rao' },
    ...{ mobile: '9822014321', email: 'sunita@example.com' },
  };
  applyRecipientToProposer(before, sunita);
  const record = structuredClone(before);
  syncSelfAndProposer(record, before); // as when the first form is submitted again
  expect(record.insuredDetails[0].firstName).toBe('');
  expect(BREVOLA.customer(record)).toMatchObject(sunita);
  const arvind = { firstName: 'Arvind', lastName: 'Mehta', dateOfBirth: '14/03/1978' };
  Object.assign(record.insuredDetails[0], arvind);
  syncSelfAndProposer(record, before);
  applyRecipientToProposer(record, sunita);
  expect(record.proposerDetails).toMatchObject({ ...arvind, email: sunita.email });
});

// Both sons have the same relationship, gender and date of birth, so none of these can tell them
// apart.
it('keeps plan, benefit and name of one son when the other is removed', () => {
  const record: DevazuBrevola = BREVOLA.newRecord();
  const son = { ...createBrevolaInsuredPerson('Son'), gender: 'Male', dateOfBirth: '05/05/2020' };
  record.insuredDetails = [
    {
      ...createBrevolaInsuredPerson('Self'),
      firstName: 'Arvind',
      gender: 'Male',
      occupation: 'Pilot',
    },
    { ...son, firstName: 'Rohan' },
    { ...son, firstName: 'Nikhil', planType: 'Gold', dailyBenefit: 1000 },
  ];
  record.proposerDetails = {
    ...{ city: 'Pune', address1: '14 Lake View Road', pinCode: '411038' },
    ...{ mobileNumber: '9812044321', email: 'arvind@example.com' },
  };
  const before = record.insuredDetails;
  const entries = readFamilyFormEntries(record, before);
  // Index 0 is the proposer, so this removes the first son. The remaining one has to keep 'Gold'
  // and 1000 and not inherit the plan of the removed entry.
  entries.members.splice(1, 1);
  applyFamilyFormEntries(record, entries, before);
  expect(record.insuredDetails.slice(1)).toEqual([before[2]]);
  expect(findFirstIncompleteScreen(record)).toBe('');

  // The saved street address belongs to the former city. After a change of city it has to be
  // entered again, so the proposer's screen is incomplete.
  applyFamilyFormEntries(record, { ...entries, place: { city: 'Kochi', state: 'Kerala' } }, before);
  expect(findFirstIncompleteScreen(record)).toBe('proposerdetails');
});

// Neither the insured person nor the proposer has an occupation here. Synchronising with an
// identical copy, as for an unchanged form, must not turn that gap into an incomplete screen.
it('does not ask for an occupation that a saved quote omits', () => {
  const record = BREVOLA.newRecord();
  const arvind = { firstName: 'Arvind', gender: 'Male', dateOfBirth: '14/03/1978' };
  record.insuredDetails = [{ ...createBrevolaInsuredPerson('Self'), ...arvind }];
  const contact = { mobileNumber: '9812044321', email: 'arvind@example.com' };
  Object.assign(record.proposerDetails, arvind, contact, { address1: '14 Lake View Road' });
  syncSelfAndProposer(record, structuredClone(record));
  expect(findFirstIncompleteScreen(record)).toBe('');
});

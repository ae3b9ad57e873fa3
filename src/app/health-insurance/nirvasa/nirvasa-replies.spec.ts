/*
 * Checks how replies of the back end become changes to a record, and how a record becomes a
 * request again. Some tests call the readers directly with a saved quote, while others send a call
 * of `NirvasaService` through `answered` with a made-up reply. Several go the whole way round,
 * from saved quote to record to request, because a value lost on the way would be missing from the
 * customer's next request.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { answered } from '../../../testing/answered';
import { QuoteReply, readSavedNirvasaQuote } from './nirvasa-replies';
import { toNirvasaRequest } from './nirvasa-request';
import { newNirvasaInsured, newNirvasaRecord, RootObject } from './nirvasa.model';
import { applyPrice, applySavedStartDateAndFlags } from './nirvasa.rules';
import { NirvasaService } from './nirvasa.service';
import { NIRVASA_HEALTH } from './questions';

/**
 * `readSavedNirvasaQuote` compares the whole message, so the spelling "succesfully" has to stay as
 * it is. With any other text, the quote is read as a refusal.
 */
const Message = 'Premium calculated and Proposer, Insured details saved succesfully';
/**
 * The smallest reply that can be read: the expected message, a quote id and a list of people,
 * which may be empty.
 */
const QUOTE: QuoteReply = { data: { Message, quoteId: 'NVP-1' }, insuredDetails: [] };

it('cannot read a saved quote without insured people, which would remove them from the screen', () => {
  expect(readSavedNirvasaQuote(QUOTE).ok).toBe(true);
  expect(() => readSavedNirvasaQuote({ ...QUOTE, insuredDetails: undefined })).toThrow();
});

// The agent in `authenticationDetails` comes first. An empty `agentId` there counts as missing, so
// the one at the top level is used.
it.each([
  [{ agentId: 'VM1', apiKey: 'k' }, 'VM2', 'VM1'],
  [{ apiKey: 'k' }, 'VM2', 'VM2'],
  [{ agentId: '' }, 'VM2', 'VM2'],
  [undefined, 'VM2', 'VM2'],
])(
  'reads the agent of a saved quote from %j and %s: %s',
  (authenticationDetails, agentId, known) => {
    const saved = readSavedNirvasaQuote({ ...QUOTE, authenticationDetails, agentId });
    expect(saved).toMatchObject({ value: { agent: { agentId: known } } });
  },
);

const HOME = '14 Lake View Road';
const [NO, YES] = [{ medicalQuestionTwo: 'No' }, { medicalQuestionTwo: 'Yes' }] as const;
/**
 * Builds a son with the given answers. Without the second argument, his height is undefined, which
 * the reader treats like a height that the reply omits.
 */
const insured = (answers: object, height?: number) => ({
  ...newNirvasaInsured('Son'),
  height,
  medicalDetailsData: answers,
});

// Each row differs in one condition for accepting answers. A "Yes" is enough by itself, while a
// "No" also needs a saved proposer, recognised by `address1`, and a height.
it.each([
  ['a "No" before there is a proposer', insured(NO, 177), undefined, false],
  ['a "Yes"', insured(YES, 177), undefined, true],
  ['a "No" next to a proposer', insured(NO, 177), HOME, true],
  ['a "No" of a person without a height', insured(NO), HOME, false],
  ['nothing at all', insured({}, 177), HOME, false],
])('decides whether %s is an answer to the health questions', (_, son, address1, isTaken) => {
  // His height matters too: because somebody has one, a son without a height can't count as asked.
  const father = insured(YES, 180); // his answers are only for himself
  const quote = { ...QUOTE, insuredDetails: [father, son], proposerDetails: { address1 } };
  const answers = isTaken ? son.medicalDetailsData : undefined;
  expect(readSavedNirvasaQuote(quote)).toMatchObject({
    value: { parts: { insuredDetails: [{}, { medicalDetailsData: answers }] } },
  });
});

// Without any height in the reply, a missing height says nothing about who was asked, so the saved
// proposer is enough.
it('treats a "No" next to a proposer as an answer if nobody has a height', () => {
  const quote = { ...QUOTE, insuredDetails: [insured(NO)], proposerDetails: { address1: HOME } };
  expect(readSavedNirvasaQuote(quote)).toMatchObject({
    value: { parts: { insuredDetails: [{ medicalDetailsData: NO }] } },
  });
});

// A person without answers next to a saved proposer is sent with a height of "0". On reading, that
// 0 marks the "No" as a default, and the height is worked out again from feet and inches: 5 *
// 30.48 + 10 * 2.54 = 177.8, rounded down to 177.
it('keeps the height of a person who still has to answer', () => {
  const measures = { heightInFeet: 5, heightInInch: 10, height: 177 };
  const son = { ...newNirvasaInsured('Son'), ...measures };
  const record = {
    ...newNirvasaRecord(),
    insuredDetails: [son],
    proposerDetails: { address1: HOME },
  };
  const [sent] = (toNirvasaRequest(record) as typeof record).insuredDetails;
  const saved = { ...sent, height: Number(sent.height), medicalDetailsData: NO }; // the back end returns these answers for everybody with a name
  const quote = { ...QUOTE, insuredDetails: [saved], proposerDetails: { address1: HOME } };
  expect(readSavedNirvasaQuote(quote)).toMatchObject({
    value: {
      parts: { insuredDetails: [{ ...measures, medicalDetailsData: undefined }] },
    },
  });
});

// The answers have to survive for a man and for a child, both when they are shown and when they
// are sent back, so neither step may drop a question because of gender or age.
it('keeps the answers of men and children to every question', () => {
  const answers = {
    medicalQuestionOne: 'No',
    medicalQuestionFive: 'Yes',
    medicalQuestionSix: 'No',
  };
  const insuredDetails = ['14/03/1988', '14/03/2018'].map((dateOfBirth) => ({
    ...insured(answers, 120),
    gender: 'Male',
    dateOfBirth,
  }));
  const saved = readSavedNirvasaQuote({ ...QUOTE, insuredDetails });
  if (!saved.ok) throw new Error('refused');
  const record = { ...newNirvasaRecord(), ...saved.value.parts } as RootObject;
  const fifthAnswers = NIRVASA_HEALTH.people(record).map(
    (one) => one.answers['medicalQuestionFive'],
  );
  expect(fifthAnswers).toEqual([{ yes: true }, { yes: true }]);
  expect(toNirvasaRequest(record)).toMatchObject({
    insuredDetails: [{ medicalDetailsData: answers }, { medicalDetailsData: answers }],
  });
});

// The reader leaves out the keys of missing values. A key with the value undefined would replace
// the known value when the parts are spread over the record.
it('keeps the known KYC check and start date if the reply omits them', () => {
  const saved = readSavedNirvasaQuote(QUOTE);
  if (!saved.ok) throw new Error('refused');
  const known = { eKYCVerified: 'Yes', policyStartDate: '27/12/2026', source: 'STP' };
  expect({ ...known, ...saved.value.parts }).toMatchObject(known);
});

// The test runner calls this before every test in the file, also before those above it.
beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
});

it('accepts any success message for a chosen price, and keeps prices that the reply omits', () => {
  const nirvasa = TestBed.inject(NirvasaService);
  const record: RootObject = {
    ...newNirvasaRecord(),
    prices: { 1: 7000, 12: 600 },
    sendLinkToCustomer: 'Yes',
  };
  // Neither the message nor the data is that of a price: the text differs from the usual one and
  // there are no amounts. `readChosenPriceReply` accepts it because it looks only at `Success`.
  const saved = { result: { Success: true, message: 'Quote saved' }, data: { declarations: 'No' } };
  const chosen = answered(nirvasa.saveChosenPrice(record), saved);
  if (chosen.ok) applyPrice(record, chosen.value);
  expect([chosen.ok, record.prices]).toEqual([true, { 1: 7000, 12: 600 }]);
  expect(record.sendLinkToCustomer).toBe('Yes'); // the customer still has the link
  const refusal = { result: { Success: false, message: 'Too old' } };
  expect(answered(nirvasa.saveChosenPrice(record), refusal)).toMatchObject({
    messages: ['Too old'],
  });
  // The same reply is no answer to a calculation, where the exact message and a price for the
  // chosen frequency are required.
  expect(answered(nirvasa.calculatePremium(record), saved).ok).toBe(false);
});

// The second row separates the two readers: "S-001" shows that a link was sent, but it doesn't
// approve a proposal. Approval depends on the message alone.
it.each([
  ['Quote Approved,Proceed Buy Policy', undefined, true, true],
  ['An underwriter has to look at this', 'S-001', false, true],
  ['The premium has changed', undefined, false, false],
])(
  'for "%s" with the code %s, reads the proposal as approved: %s, and the link as sent: %s',
  (...row) => {
    const [Message, StatusCode, isApproved, isSent] = row;
    const nirvasa = TestBed.inject(NirvasaService);
    const request = { premium: 1, quoteId: 'NVP-1', isOTPVerified: 'Not' } as const;
    const reply = { data: { Message, StatusCode } };
    const answer = answered(nirvasa.saveGProposerDetails(request), reply);
    expect(answer).toMatchObject(isApproved ? { ok: true } : { ok: false, messages: [Message] });
    expect(answered(nirvasa.sendQuoteLink(request), reply).ok).toBe(isSent);
  },
);

it('has the start date as soon as the proposer is saved, before the summary opens', () => {
  const record = newNirvasaRecord();
  const data = { policyStartDate: '02/01/2027 00:00:00', declarations: 'No' };
  const reply = { data, result: { Success: true } };
  const nirvasa = TestBed.inject(NirvasaService);
  // Both replies go to the same record, in this order. The first sets the date without its time,
  // and the second, which has no date, must leave it alone.
  for (const answer of [reply, { ...reply, data: {} }]) {
    const saved = answered(nirvasa.saveProposer(record), answer);
    if (saved.ok) applySavedStartDateAndFlags(record, saved.value);
    expect([saved.ok, record.policyStartDate]).toEqual([true, '02/01/2027']);
  }
});

it('keeps the quote id when prices are only looked up', () => {
  const nirvasa = TestBed.inject(NirvasaService);
  const record = { ...newNirvasaRecord(), quoteId: 'NVP-1' };
  const data = { yearlyQuoteDetails: { annualFinalPremium: 7000 } };
  const result = { Success: true, message: 'Premium calculated Successfully' };
  const numberAfter = (call: ReturnType<NirvasaService['getQuote']>) => {
    const price = answered(call, { quoteId: 'NVP-2', data, result });
    if (price.ok) applyPrice(record, price.value);
    return record.quoteId;
  };
  // The order matters: the lookup has to come first, while the record still has "NVP-1". After the
  // calculation it has "NVP-2", and the first check could no longer tell whether the lookup
  // changed it.
  expect(numberAfter(nirvasa.getQuote(record))).toBe('NVP-1');
  expect(numberAfter(nirvasa.calculatePremium(record))).toBe('NVP-2');
});

// The back end's own spelling is kept in `offlineAsTold` and sent back as long as the flag hasn't
// changed. A quote without the field is sent with "N".
it.each([
  [
    { offline: 'Y', status: 'Q' },
    { offline: 'Y', status: 'Q' },
  ],
  [{}, { offline: 'N', status: undefined }],
])('sends %j of a saved quote back as %j', (savedFields, sent) => {
  const saved = readSavedNirvasaQuote({ ...QUOTE, ...savedFields } as QuoteReply);
  if (!saved.ok) throw new Error('refused');
  const record = { ...newNirvasaRecord(), ...saved.value.parts } as RootObject;
  expect(toNirvasaRequest(record)).toMatchObject(sent);
  // The changed flag no longer agrees with a saved "N", so the new value is sent instead. The
  // pattern accepts both "Y" and "Yes".
  expect(toNirvasaRequest({ ...record, offline: 'Yes' })).toMatchObject({
    offline: expect.stringMatching(/^Y/) as string, // the customer has agreed to it since
  });
});

it('sends an empty type for a person with only a date of birth', () => {
  expect(toNirvasaRequest(newNirvasaRecord())).toMatchObject({
    insuredDetails: [{ insuredType: '' }],
  });
});

// Name and number are cleared separately: the second row loses its placeholder name but keeps its
// real number.
it.each([
  [{ proposerName: 'Customer', proposerMobileNo: '1111111111' }, '', ''],
  [{ proposerName: 'Customer', proposerMobileNo: '9822014321' }, '', '9822014321'],
  [{ proposerName: 'Asha Rao', proposerMobileNo: '9822014321' }, 'Asha Rao', '9822014321'],
])('lists %j with the name "%s" and the mobile number "%s"', (row, name, mobile) => {
  const search = { mobileNumber: '', quoteId: '', status: '', pageNumber: 0 };
  const reply = { data: [{ quoteId: 'NVP-1', ...row }] };
  const found = answered(TestBed.inject(NirvasaService).searchPendingQuotes(search), reply);
  expect(found).toMatchObject({
    value: { rows: [{ proposerName: name, proposerMobileNo: mobile }] },
  });
});

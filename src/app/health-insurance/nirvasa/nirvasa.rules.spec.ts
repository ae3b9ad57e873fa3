/*
 * Tests how a Nirvasa record changes between the forms, the requests and the saved quote. Most
 * tests start from completeQuote, change one detail and check what a rule keeps, drops or derives.
 * The later tests centre on details that saved quotes omit, such as the nominee's relationship:
 * these must survive reading a quote back, but only while the quote and the nominee stay the same.
 * The last test runs the whole cycle of loading, saving and merging through SharedQuote.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { acceptedOutcome } from '../../common/backend/outcome';
import { mergeEntriesIntoPeople, toInsuredEntries } from '../../common/proposal/insured.rules';
import { SALE_RULES } from '../../common/saved-quote/sale-rules';
import { SharedQuote } from '../../common/saved-quote/shared-quote';
import { SellerService } from '../../common/session/seller.service';
import { hashShownProposal } from '../../common/summary/shown-proposal';
import { createSummarySections } from './health-summary/sections';
import { QuoteReply, readSavedNirvasaQuote } from './nirvasa-replies';
import { toNirvasaRequest } from './nirvasa-request';
import {
  getProposerWithNomineeDetails,
  newNirvasaInsured,
  newNirvasaRecord,
  RootObject,
} from './nirvasa.model';
import { NIRVASA } from './nirvasa.product';
import {
  applyInsuredPeople,
  applyRecipientToProposer,
  applySavedQuote,
  syncSelfAndProposer,
  updateSpouseGender,
} from './nirvasa.rules';
import { findFirstIncompleteScreen, NIRVASA_HEALTH } from './questions';

/**
 * Builds a new record on each call, so tests can change it freely. It has one insured person, the
 * proposer, with a name, a height and health answers. The nominee has only a first name, and there
 * are no dates of birth.
 */
function completeQuote(): RootObject {
  const record = newNirvasaRecord();
  const arvind = { firstName: 'Arvind', lastName: 'Mehta' };
  Object.assign(record.insuredDetails[0], arvind, { height: 177 });
  // The answers are applied after the name and height are set, and before the spread below copies
  // the record.
  NIRVASA_HEALTH.applyAnswers(record, NIRVASA_HEALTH.people(record));
  const home = { address1: '14 Lake View Road', pinCode: '411038', city: 'Pune' };
  const contact = { mobileNumber: '9812044321', emailId: 'arvind@example.com' };
  const proposerDetails = { ...arvind, ...home, ...contact, nomineeFirstName: 'Sunita' };
  return { ...record, proposerDetails };
}

// The address decides whether a missing height matters. With an address, the quote counts as
// filled in and the height isn't asked for again; without one, the sale goes back to
// "insured-details". Missing health answers lead to "medical-questions" in both cases.
it.each<[string, (record: RootObject) => void, string]>([
  ['nothing', () => {}, ''],
  ['the height in a complete quote', (record) => delete record.insuredDetails[0].height, ''],
  [
    'the height',
    (record) => {
      // Without the address, the quote no longer counts as complete, so the missing height is
      // noticed.
      delete record.insuredDetails[0].height;
      delete record.proposerDetails.address1;
    },
    'insured-details',
  ],
  [
    'the renewal in a quote with names, but no answers,',
    (record) => {
      delete record.insuredDetails[0].medicalDetailsData;
      delete record.proposerDetails.address1;
    },
    'medical-questions',
  ],
  [
    'every answer in a complete quote',
    (record) => delete record.insuredDetails[0].medicalDetailsData,
    'medical-questions',
  ],
  ['the mobile number', (record) => (record.proposerDetails.mobileNumber = ''), 'proposer-details'],
])('if %s is missing, continues at "%s"', (_, change, screen) => {
  // The change is made in place and its return value is ignored, which is why the table can use
  // `delete` and assignments as expressions.
  const record = completeQuote();
  change(record);
  expect(findFirstIncompleteScreen(record, true)).toBe(screen);
});

// Arvind has a height, so applyRecipientToProposer stops after the contact details and his name
// stays. The new record has no height, so Sunita's name goes to both the insured person and the
// proposer.
it("uses the name of the quote's recipient only if nobody has a name", () => {
  const names = { firstName: 'Sunita', lastName: 'Rao' };
  const sunita = { ...names, mobile: '9822014321', email: 'sunita@example.com' };
  const record = completeQuote();
  applyRecipientToProposer(record, sunita);
  expect(record.insuredDetails[0].firstName).toBe('Arvind');
  expect(record.proposerDetails).toMatchObject({ firstName: 'Arvind', emailId: sunita.email });
  const unnamed = newNirvasaRecord();
  applyRecipientToProposer(unnamed, sunita);
  expect(NIRVASA.customer(unnamed)).toMatchObject(names);
});

it('copies a corrected name and date of birth from the insured person to the proposer', () => {
  const before = completeQuote();
  // A deep copy is needed: with a shallow one, both records would share the insured person, and
  // the correction would also appear in the earlier record that syncSelfAndProposer compares with.
  const record = structuredClone(before);
  Object.assign(record.insuredDetails[0], { firstName: 'Arun', dateOfBirth: '14/03/1978' });
  syncSelfAndProposer(record, before);
  expect(record.proposerDetails).toMatchObject({ firstName: 'Arun', dateOfBirth: '14/03/1978' });
});

// An unknown gender of the proposer leaves the spouse's gender as it is. So does a first insured
// person who isn't the proposer, because the rule then returns before it looks at the relatives.
it.each([
  ['Self', 'Male', 'Female'],
  ['Self', 'Female', 'Male'],
  ['Self', '', 'Male'],
  ['Father', 'Male', 'Male'],
])('next to "%s", %s, sends a male spouse as %s', (relation, gender, sent) => {
  const record = newNirvasaRecord();
  const spouse = { ...newNirvasaInsured('Spouse'), gender: 'Male' };
  record.insuredDetails = [{ ...newNirvasaInsured(relation), gender }, spouse];
  updateSpouseGender(record);
  expect(record.insuredDetails[1].gender).toBe(sent);
});

// The record starts with 7000 for one payment and 600 for each of twelve. A reply with a price but
// no number of payments assigns 620 to the known number, 12, and drops the 7000. A reply without a
// price keeps both prices if the sum insured is the same, and clears them if it changed to
// 1000000.
it.each([
  ['the number of payments', '500000', { annualFinalPremium: 620 }, { 12: 620 }],
  ['a price', '500000', {}, { 1: 7000, 12: 600 }],
  ['a price for its new sum insured', '1000000', {}, {}],
])('has the right prices after a saved quote without %s', (_, sumInsured, price, prices) => {
  const product = { sumInsured: '500000', installmentTerm: '12' } as const;
  const known = { prices: { 1: 7000, 12: 600 }, declarations: 'Yes' } as const;
  const record = { ...newNirvasaRecord(), quoteId: 'NVP-1', product, ...known };
  const Message = 'Premium calculated and Proposer, Insured details saved succesfully';
  const reply = { data: { Message, quoteId: 'NVP-1', ...price }, product: { sumInsured } };
  const quote = readSavedNirvasaQuote({ ...reply, insuredDetails: [] } as object as QuoteReply);
  const seller = { getSellingAgent: () => ({}) } as unknown as SellerService;
  if (quote.ok) applySavedQuote(record, quote.value, seller);
  expect(record).toMatchObject({ declarations: 'Yes', product: { installmentTerm: '12' } });
  expect(record.prices).toEqual(prices);
});

// 5 feet 4 inches are 162.56 cm. The stored height must stay 162: rounding to the nearest
// centimetre would give 163 and make an unchanged form look edited.
it('keeps the height when the form is submitted unchanged', () => {
  const record = completeQuote();
  const [self] = record.insuredDetails;
  Object.assign(self, { heightInFeet: 5, heightInInch: 4, height: 162 });
  applyInsuredPeople(record, mergeEntriesIntoPeople([self], { Self: toInsuredEntries(self) }));
  expect(record.insuredDetails).toMatchObject([{ heightInFeet: 5, heightInInch: 4, height: 162 }]);
});

it('sends the height of a person who joins a complete quote as 0 until that person has answered', () => {
  const record = completeQuote();
  const rohan = { firstName: 'Rohan', heightInFeet: 5, heightInInch: 10 };
  record.insuredDetails.push({ ...newNirvasaInsured('Son'), ...rohan });
  // Builds the request anew on each call, so the second check sees the new answers. Heights are
  // compared as text, whether the request holds numbers or strings.
  const heights = () =>
    (toNirvasaRequest(record) as RootObject).insuredDetails.map(({ height }) => height?.toString());
  expect(heights()).toEqual(['177', '0']);
  NIRVASA_HEALTH.applyAnswers(record, NIRVASA_HEALTH.people(record));
  // Rohan's 5 feet 10 inches are 177.8 cm, sent as 177. That it equals Arvind's height is a
  // coincidence of the test data.
  expect(heights()).toEqual(['177', '177']);
});

const sunita = { nomineeFirstName: 'Sunita', nomineeDateOfBirth: '02/11/1981' };
const rohan = { nomineeFirstName: 'Rohan', nomineeDateOfBirth: '21/06/2012' };
const mohan = { nomineeFirstName: 'Mohan', nomineeDateOfBirth: '01/01/1980' };
/**
 * Has the same first name and date of birth as the nominee `rohan`, so the two get the same person
 * key and he counts as an insured nominee.
 */
const SON = { firstName: 'Rohan', dateOfBirth: '21/06/2012', gender: 'Male' };
const seller = { getSellingAgent: () => ({}) } as unknown as SellerService;

/**
 * Imitates a saved quote, which has no occupation and no relationship or gender of the nominee.
 * The proposer's details are copied, so that applying the quote can't change the shared constants.
 */
function savedWith(proposerDetails: RootObject['proposerDetails'], quoteId = 'NVP-1') {
  const insuredDetails = [{ ...newNirvasaInsured('Son'), ...SON }];
  return { agent: {}, parts: { quoteId, insuredDetails, proposerDetails: { ...proposerDetails } } };
}

// The occupation belongs to the proposer and survives a change of nominee, but the relationship
// and gender don't. For the insured son, "Sister" is dropped and "Son" is filled in from the
// insured person. Another quote ID drops all three. Capitals don't make a different nominee.
it.each([
  ['the same nominee', 'NVP-1', sunita, 'Teacher', 'Sister', 'Female'],
  [
    'the same nominee in capitals',
    ...([
      'NVP-1',
      { ...sunita, nomineeFirstName: 'SUNITA' },
      'Teacher',
      'Sister',
      'Female',
    ] as const),
  ],
  ['another nominee', 'NVP-1', mohan, 'Teacher', undefined, undefined],
  ['an insured nominee', 'NVP-1', rohan, 'Teacher', 'Son', 'Male'],
  ['another quote', 'NVP-2', sunita, undefined, undefined, undefined],
])(
  'for %s, keeps or drops the details that every saved quote omits',
  (_, quoteId, nominee, occupation, relation, gender) => {
    const record = completeQuote();
    record.quoteId = 'NVP-1';
    const omittedFields = {
      occupation: 'Teacher',
      nomineeRelationship: 'Sister',
      nomineeGender: 'Female',
    };
    Object.assign(record.proposerDetails, sunita, omittedFields);
    applySavedQuote(record, savedWith(nominee, quoteId), seller);
    const { nomineeGender, nomineeRelationship, ...proposer } =
      getProposerWithNomineeDetails(record);
    expect(proposer).toMatchObject(nominee);
    expect([proposer.occupation, nomineeRelationship, nomineeGender]).toEqual([
      ...[occupation, relation, gender],
    ]);
  },
);

// A saved quote can omit the relationship, so its absence must not invalidate a consent that the
// customer has already given. Another nominee's name must.
it.each<[boolean, string, Partial<RootObject['proposerDetails']>]>([
  [true, 'the relationship of the nominee is missing', { nomineeRelationship: undefined }],
  [false, 'there is another nominee', { nomineeFirstName: 'Mohit' }],
])('keeps a consent valid (%s) if %s', (staysValid, _, changes) => {
  const record = completeQuote();
  // Creates the sections again for each comparison, because they have to show the record after the
  // change.
  const factsOf = () => hashShownProposal(NIRVASA, createSummarySections(record), record).facts;
  Object.assign(record.proposerDetails, mohan, { nomineeRelationship: 'BROTHER' });
  const before = factsOf();
  Object.assign(record.proposerDetails, changes);
  expect(factsOf() === before).toBe(staysValid);
});

// Rohan, the insured son, is the saved nominee at first. The user then enters Mohan as a brother,
// and the quote read back names Mohan without a relationship. The merge must not take that gap for
// a deletion by another user.
it('keeps the entered relationship of a nominee who replaces an insured one', () => {
  let saved = savedWith(rohan);
  const applyQuote = (record: RootObject, quote: typeof saved) =>
    applySavedQuote(record, quote, seller);
  // `retrieve` reads `saved` when it is called, so assigning another quote to the variable changes
  // the next reply.
  const rules = {
    savedQuotes: { retrieve: () => of(acceptedOutcome(saved)), applySavedQuote: applyQuote },
  };
  TestBed.configureTestingModule({ providers: [{ provide: SALE_RULES, useValue: rules }] });
  let known = {};
  // Keeps the local state in memory. Each `set` replaces the whole state.
  const localState = { get: () => known, set: (changes: object) => void (known = changes) };
  const quote = TestBed.runInInjectionContext(() => new SharedQuote(NIRVASA, localState));

  const record = { ...completeQuote(), quoteId: 'NVP-1' };
  applyQuote(record, saved);
  // Loads the quote with Rohan before the nominee changes, so that the later steps start from a
  // known saved state.
  quote.loadAndCompareSavedQuote(record).subscribe();
  Object.assign(record.proposerDetails, mohan, { nomineeRelationship: 'BROTHER' });
  quote.storeSentRecord(record);
  quote.storeMergeBaseAfterSave(record, true);
  saved = savedWith(mohan);
  let mergedProposer = {};
  // `of` emits synchronously, so `mergedProposer` is filled before the check below.
  quote.loadAndCompareSavedQuote(record).subscribe((comparison) => {
    if (comparison.ok)
      mergedProposer = quote.createRecordFromSavedQuote(record, comparison.value).proposerDetails;
  });
  expect(mergedProposer).toMatchObject({ ...mohan, nomineeRelationship: 'BROTHER' });
});

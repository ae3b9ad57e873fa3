import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { accepted } from '../../common/backend/outcome';
import { peopleToSend, toInsuredEntries } from '../../common/proposal/insured.rules';
import { SALE_RULES } from '../../common/saved-quote/sale-rules';
import { SharedQuote } from '../../common/saved-quote/shared-quote';
import { SellerService } from '../../common/session/seller.service';
import { toShownProposal } from '../../common/summary/shown-proposal';
import { summarySectionsOf } from './health-summary/sections';
import { QuoteReply, readSavedQuote } from './nirvasa-replies';
import { toRequest } from './nirvasa-request';
import {
  newNirvasaInsured,
  newNirvasaQuote,
  proposerWithNomineeRelation,
  RootObject,
} from './nirvasa.model';
import { NIRVASA } from './nirvasa.product';
import {
  applyInsured,
  applyRecipient,
  applySavedQuote,
  setSpouseGender,
  updateDependentFields,
} from './nirvasa.rules';
import { firstIncompleteScreen, NIRVASA_HEALTH } from './questions';

function completeQuote(): RootObject {
  const record = newNirvasaQuote();
  const arvind = { firstName: 'Arvind', lastName: 'Mehta' };
  Object.assign(record.insuredDetails[0], arvind, { height: 177 });
  NIRVASA_HEALTH.applyAnswers(record, NIRVASA_HEALTH.people(record));
  const home = { address1: '14 Lake View Road', pinCode: '411038', city: 'Pune' };
  const contact = { mobileNumber: '9812044321', emailId: 'arvind@example.com' };
  const proposerDetails = { ...arvind, ...home, ...contact, nomineeFirstName: 'Sunita' };
  return { ...record, proposerDetails };
}

it.each<[string, (record: RootObject) => void, string]>([
  ['nothing', () => {}, ''],
  ['nothing beside an address', (record) => delete record.insuredDetails[0].height, ''],
  [
    'a height',
    (record) => {
      delete record.insuredDetails[0].height;
      delete record.proposerDetails.address1;
    },
    'insured-details',
  ],
  [
    'the renewal, before the answers of somebody with a name,',
    (record) => {
      delete record.insuredDetails[0].medicalDetailsData;
      delete record.proposerDetails.address1;
    },
    'medical-questions',
  ],
  [
    'each answer, beside an address,',
    (record) => delete record.insuredDetails[0].medicalDetailsData,
    'medical-questions',
  ],
  ['the contact', (record) => (record.proposerDetails.mobileNumber = ''), 'proposer-details'],
])('%s is missing: goes on at "%s"', (_, change, screen) => {
  const record = completeQuote();
  change(record);
  expect(firstIncompleteScreen(record, true)).toBe(screen);
});

it('takes a name from whoever gets the quote only as long as nobody has one', () => {
  const names = { firstName: 'Sunita', lastName: 'Rao' };
  const sunita = { ...names, mobile: '9822014321', email: 'sunita@example.com' };
  const record = completeQuote();
  applyRecipient(record, sunita);
  expect(record.insuredDetails[0].firstName).toBe('Arvind');
  expect(record.proposerDetails).toMatchObject({ firstName: 'Arvind', emailId: sunita.email });
  const unnamed = newNirvasaQuote();
  applyRecipient(unnamed, sunita);
  expect(NIRVASA.customer(unnamed)).toMatchObject(names);
});

it('calls the proposer as they are called among the people', () => {
  const before = completeQuote();
  const record = structuredClone(before);
  Object.assign(record.insuredDetails[0], { firstName: 'Arun', dateOfBirth: '14/03/1978' });
  updateDependentFields(record, before);
  expect(record.proposerDetails).toMatchObject({ firstName: 'Arun', dateOfBirth: '14/03/1978' });
});

it.each([
  ['Self', 'Male', 'Female'],
  ['Self', 'Female', 'Male'],
  ['Self', '', 'Male'],
  ['Father', 'Male', 'Male'],
])('beside "%s", %s, a man who is the spouse is sent as %s', (relation, gender, sent) => {
  const record = newNirvasaQuote();
  const spouse = { ...newNirvasaInsured('Spouse'), gender: 'Male' };
  record.insuredDetails = [{ ...newNirvasaInsured(relation), gender }, spouse];
  setSpouseGender(record);
  expect(record.insuredDetails[1].gender).toBe(sent);
});

it.each([
  ['how often it is paid', '500000', { annualFinalPremium: 620 }, { 12: 620 }],
  ['its price', '500000', {}, { 1: 7000, 12: 600 }],
  ['the price of another sum', '1000000', {}, {}],
])('keeps what a saved quote leaves out: %s', (_, sumInsured, price, prices) => {
  const product = { sumInsured: '500000', installmentTerm: '12' } as const;
  const known = { prices: { 1: 7000, 12: 600 }, declarations: 'Yes' } as const;
  const record = { ...newNirvasaQuote(), quoteId: 'NVP-1', product, ...known };
  const Message = 'Premium calculated and Proposer, Insured details saved succesfully';
  const reply = { data: { Message, quoteId: 'NVP-1', ...price }, product: { sumInsured } };
  const quote = readSavedQuote({ ...reply, insuredDetails: [] } as object as QuoteReply);
  const seller = { agentForQuoteBy: () => ({}) } as unknown as SellerService;
  if (quote.ok) applySavedQuote(record, quote.value, seller);
  expect(record).toMatchObject({ declarations: 'Yes', product: { installmentTerm: '12' } });
  expect(record.prices).toEqual(prices);
});

it('leaves the height alone when its form is sent untouched', () => {
  const record = completeQuote();
  const [self] = record.insuredDetails;
  Object.assign(self, { heightInFeet: 5, heightInInch: 4, height: 162 });
  applyInsured(record, peopleToSend([self], { Self: toInsuredEntries(self) }));
  expect(record.insuredDetails).toMatchObject([{ heightInFeet: 5, heightInInch: 4, height: 162 }]);
});

it('keeps the height of whoever joins a complete quote until their health is known, too', () => {
  const record = completeQuote();
  const rohan = { firstName: 'Rohan', heightInFeet: 5, heightInInch: 10 };
  record.insuredDetails.push({ ...newNirvasaInsured('Son'), ...rohan });
  const heights = () =>
    (toRequest(record) as RootObject).insuredDetails.map(({ height }) => height?.toString());
  expect(heights()).toEqual(['177', '0']);
  NIRVASA_HEALTH.applyAnswers(record, NIRVASA_HEALTH.people(record));
  expect(heights()).toEqual(['177', '177']);
});

const sunita = { nomineeFirstName: 'Sunita', nomineeDateOfBirth: '02/11/1981' };
const rohan = { nomineeFirstName: 'Rohan', nomineeDateOfBirth: '21/06/2012' };
const mohan = { nomineeFirstName: 'Mohan', nomineeDateOfBirth: '01/01/1980' };
const SON = { firstName: 'Rohan', dateOfBirth: '21/06/2012', gender: 'Male' };
const seller = { agentForQuoteBy: () => ({}) } as unknown as SellerService;

function savedWith(proposerDetails: RootObject['proposerDetails'], quoteId = 'NVP-1') {
  const insuredDetails = [{ ...newNirvasaInsured('Son'), ...SON }];
  return { agent: {}, parts: { quoteId, insuredDetails, proposerDetails: { ...proposerDetails } } };
}

it.each([
  ['of the same nominee', 'NVP-1', sunita, 'Teacher', 'Sister', 'Female'],
  [
    'of one written in capitals',
    ...([
      'NVP-1',
      { ...sunita, nomineeFirstName: 'SUNITA' },
      'Teacher',
      'Sister',
      'Female',
    ] as const),
  ],
  ['of another nominee', 'NVP-1', mohan, 'Teacher', undefined, undefined],
  ['of one of the family', 'NVP-1', rohan, 'Teacher', 'Son', 'Male'],
  ['of another quote', 'NVP-2', sunita, undefined, undefined, undefined],
])('knows %s what no saved quote tells', (_, quoteId, nominee, occupation, relation, gender) => {
  const record = completeQuote();
  record.quoteId = 'NVP-1';
  const told = { occupation: 'Teacher', nomineeRelationship: 'Sister', nomineeGender: 'Female' };
  Object.assign(record.proposerDetails, sunita, told);
  applySavedQuote(record, savedWith(nominee, quoteId), seller);
  const { nomineeGender, nomineeRelationship, ...proposer } = proposerWithNomineeRelation(record);
  expect(proposer).toMatchObject(nominee);
  expect([proposer.occupation, nomineeRelationship, nomineeGender]).toEqual([
    ...[occupation, relation, gender],
  ]);
});

it.each<[boolean, string, Partial<RootObject['proposerDetails']>]>([
  [true, 'what the nominee is to the proposer is not told', { nomineeRelationship: undefined }],
  [false, 'there is another nominee', { nomineeFirstName: 'Mohit' }],
])('a consent goes on (%s) where %s', (goesOn, _, told) => {
  const record = completeQuote();
  const factsOf = () => toShownProposal(NIRVASA, summarySectionsOf(record), record).facts;
  Object.assign(record.proposerDetails, mohan, { nomineeRelationship: 'BROTHER' });
  const before = factsOf();
  Object.assign(record.proposerDetails, told);
  expect(factsOf() === before).toBe(goesOn);
});

it('knows what a nominee is who was entered in place of one of the family', () => {
  let saved = savedWith(rohan);
  const take = (record: RootObject, quote: typeof saved) => applySavedQuote(record, quote, seller);
  const rules = { saved: { retrieve: () => of(accepted(saved)), applySavedQuote: take } };
  TestBed.configureTestingModule({ providers: [{ provide: SALE_RULES, useValue: rules }] });
  let known = {};
  const notes = { get: () => known, set: (notes: object) => void (known = notes) };
  const quote = TestBed.runInInjectionContext(() => new SharedQuote(NIRVASA, notes));

  const record = { ...completeQuote(), quoteId: 'NVP-1' };
  take(record, saved);
  quote.readSavedQuote(record).subscribe();
  Object.assign(record.proposerDetails, mohan, { nomineeRelationship: 'BROTHER' });
  quote.noteSentRecord(record);
  quote.noteAcceptedRecord(record, true);
  saved = savedWith(mohan);
  let now = {};
  quote.readSavedQuote(record).subscribe((theirs) => {
    if (theirs.ok) now = quote.getSavedRecord(record, theirs.value).proposerDetails;
  });
  expect(now).toMatchObject({ ...mohan, nomineeRelationship: 'BROTHER' });
});

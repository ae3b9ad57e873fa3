/*
 * Tests the rules that change or check a plan's record, mostly on a family of three in which
 * Arvind is the proposer. Many tests exclude somebody first, because excluded people live in
 * `leftOut` and are easily missed by code that loops over `insuredDetails`. The rules change the
 * record in place, so tests that compare an old state with a new one take a copy beforehand. The
 * later tables cover the limits for income proofs and the choice of the first incomplete screen.
 */
import { syncNomineesWithPeople } from '../../common/record-people/nominees';
import { SellerService } from '../../common/session/seller.service';
import { AccidentPlan } from './accident-plan';
import { AccidentInsured, newInsuredPerson } from './accident.model';
import {
  applyRecipientToProposer,
  findIncompleteDetailsScreen,
  syncSelfAndProposer,
} from './accident.rules';
import { getCoveredAndExcludedPeople, getPersonPrice } from './plan.model';
import { createAccidentPlanProduct } from './plan.product';
import {
  addOmittedQuoteFields,
  applyFamilyEntries,
  lacksIncomeProof,
  needsIncomeProof,
  PLAN_COVERS,
  readFamilyEntries,
  setPersonCovered,
} from './plan.rules';

/**
 * There is no offline payment screen, as these tests don't need one.
 */
const PLAN = createAccidentPlanProduct({ name: 'Plan', root: '/plan', priceScreen: 'covers' });

/**
 * Returns a new record each time, since the tests change it. Everybody's sum equals the product's
 * sum, which is how `applyFamilyEntries` recognizes a sum that was requested and not set by the
 * insurer.
 */
function family() {
  const record = PLAN.newRecord();
  record.product.sumInsured = 500000;
  record.insuredDetails = ['Arvind', 'Rohan', 'Karan'].map((firstName, at) => ({
    ...{ ...newInsuredPerson(at ? 'Son' : 'Self'), firstName, sumInsured: 500000 },
  }));
  return record;
}

const names = (people: readonly { firstName: string }[]) => people.map((one) => one.firstName);

// The index passed to `setPersonCovered` counts all people, covered or not. Karan is therefore
// still 2 after Rohan has been excluded.
it('restores the original order when people are removed and added again', () => {
  const record = family();
  setPersonCovered(record, 1, false);
  setPersonCovered(record, 2, false);
  expect([names(record.insuredDetails), names(getCoveredAndExcludedPeople(record))]).toEqual([
    ['Arvind'],
    ['Arvind', 'Rohan', 'Karan'],
  ]);
  // `leftOut` holds Rohan under 1 and Karan under 2 here. Including 2 leaves only Rohan, and his
  // key puts him back between the others later.
  setPersonCovered(record, 2, true);
  expect(names(record.insuredDetails)).toEqual(['Arvind', 'Karan']);
  setPersonCovered(record, 1, true);
  expect(names(record.insuredDetails)).toEqual(['Arvind', 'Rohan', 'Karan']);
});

it("keeps each person's price when people are removed or added, until there is a new price", () => {
  const record = family();
  // The amounts show whose price it is: person 3 has a base premium of 30 and 3 for the first
  // cover.
  const premiums = (rupees: number) => ({
    ...{ baseCoverPremium: 10 * rupees, premiumForTTD: rupees },
    ...{ premiumForHE: 0, premiumForEG: 0 },
  });
  // Without taxes, the expected prices equal the premiums.
  const price = { finalPremium: 100, totalTaxValue: 0, startDate: '', expiryDate: '' };
  record.price = { ...price, ...premiums(6), people: [1, 2, 3].map(premiums) };
  // Reads the prices by position and the last line of the first cover's hint. The hint joins name
  // and amount with a non-breaking space, which is replaced to keep the expected text readable.
  const told = () => [
    record.insuredDetails.map((_, at) => getPersonPrice(record, at)),
    PLAN_COVERS[0].getHint!(record).split('\n').at(-1)!.replaceAll('\u00A0', ' '),
  ];
  setPersonCovered(record, 1, false);
  expect(told()).toEqual([[10, 30], 'Price: Arvind ₹1, Karan ₹3']);
  // Rohan's premium was dropped when he was excluded. He returns with zeros, so his price is 0 and
  // the hint leaves him out until a new price arrives.
  setPersonCovered(record, 1, true);
  expect(told()).toEqual([[10, 0, 30], 'Price: Arvind ₹1, Karan ₹3']);
  record.price.people = [0, 0, 0].map(premiums); // as in a saved quote
  expect(told()[1]).not.toContain('₹0');
});

// Arvind's nominee is Rohan, and Arvind is the nominee of the other two. One corrected date
// therefore has to reach the proposer and several nominees.
it('updates a corrected date of birth everywhere that the person appears', () => {
  const record = family();
  const nominees = ['Rohan', 'Arvind', 'Arvind'];
  record.insuredDetails.forEach((one, at) => {
    Object.assign(one, { lastName: 'Mehta', dateOfBirth: `0${at + 1}/01/1980` });
    Object.assign(one, { nomineeFirstName: nominees[at], nomineeLastName: 'Mehta' });
    one.nomineeDateOfBirth = at ? '01/01/1980' : '02/01/1980';
  });
  setPersonCovered(record, 2, false);
  // The copy must be deep and taken before the entries are applied, because the two sync calls
  // compare the old people with the new ones, and excluded people are changed in place.
  const before = structuredClone(record);
  const entries = readFamilyEntries(record, 0);
  entries.members.forEach((one) => (one.dateOfBirth = one.dateOfBirth.replace('1980', '1981')));
  applyFamilyEntries(record, entries, before.insuredDetails);
  syncSelfAndProposer(record, before);
  syncNomineesWithPeople(PLAN, record, before);
  expect(record.proposerDetails).toMatchObject({ firstName: 'Arvind', dateOfBirth: '01/01/1981' });
  // Karan is excluded, yet his nominee's date changes too, because the plan's `updateEach` also
  // visits `leftOut`.
  expect(getCoveredAndExcludedPeople(record).map((one) => one.nomineeDateOfBirth)).toEqual([
    '02/01/1981',
    '01/01/1981',
    '01/01/1981',
  ]);
});

it("uses the recipient's name for the proposer only until the proposer is named", () => {
  // Both recipients share these contact details, so only the name shows which call took effect.
  const contact = { mobile: '9822014321', email: 'sunita@example.com' };
  const record = PLAN.newRecord();
  applyRecipientToProposer(record, { firstName: 'Arvind', lastName: 'Mehta', ...contact });
  record.insuredDetails[0].nomineeLastName = '.';
  applyRecipientToProposer(record, { firstName: 'Sunita', lastName: 'Rao', ...contact });
  expect(PLAN.customer(record)).toMatchObject({
    firstName: 'Arvind',
    lastName: 'Mehta',
    ...contact,
  });
});

it('updates the sum and the gender of each person, even of people who were removed from the price', () => {
  const record = family();
  record.insuredDetails[1].sumInsured = 125000; // a lower sum, which the insurer has to set again
  record.insuredDetails[2].relationshipWithProposer = 'Spouse';
  setPersonCovered(record, 2, false);
  const entries = {
    ...readFamilyEntries(record, 0),
    genderOfSelf: 'Female',
    sumInsured: '1000000',
  };
  // Both covered people are still known, so the family counts as unchanged and `leftOut` survives.
  // Otherwise Karan would be lost here.
  applyFamilyEntries(record, entries, record.insuredDetails);
  const people = getCoveredAndExcludedPeople(record);
  // Arvind and Karan had the requested 500000 and move to 1000000. Rohan's 125000 differed from
  // it, so his sum is cleared until the insurer sets a new one.
  expect(people.map(({ sumInsured }) => sumInsured)).toEqual([1000000, undefined, 1000000]);
  // The gender of the proposer is now Female, so the excluded spouse becomes Male. The son's
  // gender doesn't depend on it.
  expect(people.map(({ gender }) => gender)).toEqual(['Female', 'Male', 'Male']);
});

it.each([
  [
    'the death cover is above the limit',
    { deathCoverLimit: 2500001, sumInsured: 500000 },
    '500000',
    true,
  ],
  [
    'the death cover is at the limit',
    { deathCoverLimit: 2500000, sumInsured: 3000000 },
    '500000',
    false,
  ],
  ['the death cover is unknown', { sumInsured: 3000000 }, '500000', false],
  [
    'the sum insured has changed',
    { deathCoverLimit: 3000000, sumInsured: 3000000 },
    '1000000',
    false,
  ],
])('decides whether a person has to prove an income: %s', (_, sums, sumInsured, isProofNeeded) => {
  const record = PLAN.newRecord();
  record.product.sumInsured = 500000;
  Object.assign(record.insuredDetails[0], sums);
  const entries = { ...readFamilyEntries(record, 0), sumInsured };
  // Only the last row changes the sum. That deletes the death cover limit, which then counts as 0,
  // so no proof is needed before the next price.
  if (sumInsured !== '500000') applyFamilyEntries(record, entries, record.insuredDetails);
  const [self] = record.insuredDetails;
  expect(needsIncomeProof({ asksIncomeProof: true } as AccidentPlan, self)).toBe(isProofNeeded);
});

it.each([
  [{}, true],
  [{ disableUploadSubmit: false }, true],
  [{ incomeProofFileName: 'return.pdf' }, false],
  [{ disableUploadSubmit: true }, false],
])('finds out whether an income proof is missing from %j', (told, isMissing) => {
  // A limit of 3000000 is above 2500000, so a proof is needed in every row and only the fields in
  // `told` decide the result.
  const self = { ...newInsuredPerson('Self'), deathCoverLimit: 3000000, ...told };
  expect(lacksIncomeProof({ asksIncomeProof: true } as AccidentPlan, self)).toBe(isMissing);
});

it('keeps each income proof with its person after another user has removed people', () => {
  const record = family();
  const seller = { getSellerFlags: () => ({}) } as unknown as SellerService;
  record.insuredDetails.forEach((one, at) => (one.dateOfBirth = `0${at + 1}/01/1980`));
  // Each proof is its owner's first name, so a proof given to the wrong person would show up in
  // the result.
  const before = record.insuredDetails.map((one) => ({ ...one, uploadIncomeProof: one.firstName }));
  const proofsOf = (people: typeof before) => {
    addOmittedQuoteFields(record, seller, people);
    return record.insuredDetails.map((one) => (one as (typeof before)[0]).uploadIncomeProof);
  };
  record.insuredDetails.splice(1, 1);
  // Karan now stands at index 1, where the previous list has Rohan. He must get no proof rather
  // than Rohan's.
  expect(proofsOf(before.slice(0, 2))).toEqual(['Arvind', undefined]);
  // With the full list, Karan is found at index 2 although he has moved to 1.
  expect(proofsOf(before)).toEqual(['Arvind', 'Karan']);
});

const HOME = { address1: '14 Lake View Road' };
// Each row gives a description, the proposer's fields, changes to each person and the expected
// screen, where '' means that nothing is missing. In a finished quote, nominees missing for
// everybody are accepted as left out of the reply, but a nominee missing for only one person is
// not.
it.each<[string, object, Partial<AccidentInsured>[], string]>([
  ['complete up to the nominees', {}, [{}, {}], 'proposer-details'],
  ['without nominees', {}, [{ nomineeFirstName: '' }], 'insurer-details'],
  ['finished', HOME, [{}, {}], ''],
  ['finished, but has no nominees in the reply', HOME, [{ nomineeFirstName: '' }], ''],
  ['finished, but has a new person', HOME, [{}, { nomineeFirstName: '' }], 'insurer-details'],
  ['finished, but lacks a date of birth', HOME, [{ dateOfBirth: '' }], 'insurer-details'],
])('finds the first incomplete screen of a quote that is %s', (_, proposer, people, screen) => {
  const record = PLAN.newRecord();
  const known = { dateOfBirth: '14/03/1978', nomineeFirstName: 'Sunita' };
  // The row's values come last, so an empty text in a row removes a known value.
  record.insuredDetails = people.map((one) => ({ ...newInsuredPerson('Self'), ...known, ...one }));
  Object.assign(record.proposerDetails, proposer);
  expect(findIncompleteDetailsScreen(record)).toBe(screen);
});

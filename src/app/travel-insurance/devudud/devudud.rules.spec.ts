/*
 * Tests the rules that keep a travel record consistent while forms change it: who the proposer is,
 * which details follow a person, which sum insured stays chosen and which screen still lacks
 * details. Most tests build a record, clone it, change the original and let
 * `syncPeopleAndTravellerCount` compare the two. The clone must be taken before the change,
 * because the rules work in place. Saved quotes are tested from the reply of the back end to the
 * first incomplete screen.
 */
import { addDays, startOfToday } from 'date-fns';
import { formatDate } from '../../common/fields/dates';
import { isPaid } from '../../common/product/paid';
import { findPossiblyReplacedPeople } from '../../common/record-people/renamed';
import { SellerService } from '../../common/session/seller.service';
import {
  getEndDateErrorText,
  getStartDateErrorText,
  getStartLimitsFromYesterday,
} from '../shared/trip-dates';
import { readSavedDevududQuote } from './devudud-replies';
import { toDevududRequest } from './devudud-request';
import { createDefaultTraveller, DevududModel, Proposer, TravellerDetail } from './devudud.model';
import { DEVUDUD } from './devudud.product';
import {
  applySavedQuote,
  applyTravellerEntries,
  applyTripFormEntries,
  findFirstIncompleteScreen,
  findSelfTraveller,
  getTravellerErrors,
  getTravellers,
  isUnpaidTripTooLate,
  mustChooseSumAgain,
  syncPeopleAndTravellerCount,
  TripFormEntries,
} from './devudud.rules';
import { getTravellersAndProposer } from './people';
import { listOfferedSumsInsured, TRIPS } from './trips';
import { createSummarySections } from './wf-quote-summary/sections';

/**
 * `applySavedQuote` needs a seller service; this stub has just the one method and hands the agent
 * back unchanged.
 */
const SELLER = { getSellingAgent: (agent: object) => agent } as SellerService;
/**
 * The four people differ in birth date, which is what the tests for finding the proposer rely on
 * when names are missing.
 */
const KAMALA = {
  dateofBirth: '14/03/1951',
  firstName: 'Kamala',
  relationshipWithProposer: 'Mother',
};
/**
 * Shares day and month with KAMALA, so only the year tells the two apart.
 */
const ARVIND = { dateofBirth: '14/03/1978', firstName: 'Arvind', gender: 'Male' };
/**
 * Has no name, so a test that needs one adds it.
 */
const SUNITA = { dateofBirth: '02/11/1981' };
/**
 * The minor of the group, for the cases where a traveller is too young to be the proposer.
 */
const ROHAN = { dateofBirth: '21/06/2012' };

/**
 * Has no state, and the proposer form still counts as complete with it.
 */
const HOME = { addressLine1: '14 Lake View Road', city: 'Pune' };
const CONTACT = { mobileNumber: '9812044321', email: 'arvind@example.com' };

/**
 * Entries of the first form that tests spread and override. The dates lie far ahead, so that the
 * trip isn't too late to insure. `people` is empty here and has to be filled wherever the
 * travellers matter.
 */
const TRIP: TripFormEntries = {
  trip: 'Leisure Trip',
  plan: 'Elite',
  countries: 'Anywhere',
  longest: '',
  purpose: 'Holiday',
  dates: { start: '10/06/2099', end: '19/06/2099' },
  people: [],
  proposerTravels: 'Yes',
  buyer: { firstName: '', lastName: '', dateOfBirth: '' },
  contact: { mobileNumber: '', emailId: '' },
  place: { city: '', state: '' },
};

/** Applies the entries twice, as after a refused request. */
function tripOf(
  travellers: readonly Partial<TravellerDetail>[],
  proposer: Partial<Proposer> = {},
  proposerTravels = 'Yes',
): DevududModel {
  // Starts from an empty record, so whatever a test doesn't pass in is still unanswered.
  const record = DEVUDUD.newRecord();
  Object.assign(record.proposer, proposer);
  // The defaults come first, so that the details given by a test win over them.
  const before = travellers.map((one) => ({ ...createDefaultTraveller(), ...one }));
  // `known` is the traveller's index in the record. It ties a row of the form to the traveller
  // whose details it should keep.
  const people = before.map(({ dateofBirth = '' }, known) => ({
    known,
    relation: 'Traveller',
    dateOfBirth: dateofBirth,
  }));
  record.travellerDetails = before;
  // The state in which the form was opened. Both tries get this same copy, while the record itself
  // has already been changed by the first try.
  const opened = structuredClone(record);
  const { dateofBirth: dateOfBirth = '', firstName = '', lastName = '' } = record.proposer;
  const buyer = { firstName, lastName, dateOfBirth };
  // The second round has to leave the same result as a single one; a rule that reacts to its own
  // earlier changes would show up here.
  for (let tries = 0; tries < 2; tries++) {
    // Unlike `opened`, this copy is renewed in each round, because the sync compares the record
    // with its state just before the entries were applied.
    const known = structuredClone(record);
    applyTripFormEntries(record, { ...TRIP, people, proposerTravels, buyer }, opened);
    syncPeopleAndTravellerCount(record, known);
  }
  return record;
}

/** Two travellers with all details except their nominees. */
function ofCouple(): DevududModel {
  // The first traveller is "Self" and has the same name, birth date, gender and occupation as the
  // proposer. Only the second is ill, so a mix-up of the two is visible.
  const record = DEVUDUD.newRecord();
  const sunita = { ...SUNITA, firstName: 'Sunita', gender: 'Female', passportNo: 'N2044172' };
  record.travellerDetails = [
    { ...ARVIND, passportNo: 'N2044171', relationshipWithProposer: 'Self' },
    { ...sunita, relationshipWithProposer: 'Spouse', anyPreExistingDisease: 'Yes' as const },
  ].map((one) => ({ ...createDefaultTraveller(), ...one, occupation: 'Teacher' }));
  // The passport number isn't copied to the proposer, and the address is left out too.
  Object.assign(record.proposer, ARVIND, CONTACT, { occupation: 'Teacher' });
  return record;
}

// Only the relations are swapped. Names, passports and illnesses must stay with their travellers,
// while the proposer takes over the details of the second one.
it('keeps the details of both travellers when the other one becomes the proposer', () => {
  const record = ofCouple();
  const before = structuredClone(record);
  // Takes what the record already holds as the form's entries, then exchanges the relations: index
  // 0 becomes "Spouse" and index 1 "Self".
  const typed = getTravellers(record).map((one, at) => ({
    ...{ ...one, sex: one.gender },
    relation: at ? 'Self' : 'Spouse',
  }));
  applyTravellerEntries(record, typed, { relations: ['Self', 'Spouse'], nomineeRelations: [] });
  // Checked before the sync, so the answers about illness must already be right after the entries
  // alone.
  expect(record.travellerDetails.map((one) => one.anyPreExistingDisease)).toEqual(['No', 'Yes']);
  syncPeopleAndTravellerCount(record, before);
  const names = ['firstName', 'passportNo', 'gender'] as const;
  for (const name of names) {
    // `was` and `is` list one field for both travellers. The proposer must then equal `was[1]`,
    // the former spouse.
    const [was, is] = [before, record].map((one) => one.travellerDetails.map((who) => who[name]));
    expect(is).toEqual(was);
    expect(record.proposer[name]).toBe(was[1]);
  }
  // The change is noted for the next forms, because mobile number and address are still those of the previous proposer.
  const renamed = findPossiblyReplacedPeople(
    getTravellersAndProposer(record),
    getTravellersAndProposer(before),
  );
  // Exactly one replacement is expected: the list has one element, and the travellers themselves
  // count as unchanged.
  expect(renamed).toMatchObject([
    { previous: { firstName: 'Arvind' }, current: { firstName: 'Sunita' } },
  ]);
});

// Each row gives the travellers, the proposer, the answer whether the proposer travels, the
// expected index of the "Self" traveller, the expected name and, if there is one, part of the
// error text. An index of -1 means that nobody in the list is the proposer. A birth date equal to
// the proposer's decides for a later traveller even if an adult comes first; without a known
// proposer, a child is passed over for the next adult.
it.each([
  ['a child first, then the parents', [ROHAN, SUNITA, ARVIND], {}, 'Yes', 1, ''],
  [
    'a son who travels with his mother',
    [KAMALA, { dateofBirth: '14/03/1978' }],
    ARVIND,
    'Yes',
    1,
    'Arvind',
  ],
  [
    'the proposer after another adult',
    [SUNITA, { dateofBirth: '14/03/1978' }],
    ARVIND,
    'Yes',
    1,
    'Arvind',
  ],
  ['a proposer named without a birth date', [SUNITA], { firstName: 'Sunita' }, 'Yes', 0, 'Sunita'],
  ['the proposer taken off the list', [ROHAN, SUNITA], ARVIND, 'Yes', 1, ''],
  [
    'a traveller who was "Self" before',
    [SUNITA, { ...ARVIND, relationshipWithProposer: 'Self' }],
    ARVIND,
    'Yes',
    1,
    'Arvind',
  ],
  [
    '"Yes" without the proposer in the list',
    [KAMALA],
    ARVIND,
    'Yes',
    -1,
    'Arvind',
    'Add the proposer to the travellers',
  ],
  ['a child alone', [ROHAN], {}, 'Yes', 0, '', 'at least 18'],
  ['a son who stays at home', [KAMALA], ARVIND, 'No', -1, 'Arvind'],
  [
    'a son who stays at home, but is still in the list',
    [KAMALA, { ...ARVIND, relationshipWithProposer: 'Self' }],
    ARVIND,
    'No',
    -1,
    'Arvind',
  ],
  [
    'a traveller wrongly taken for the proposer',
    [{ ...SUNITA, relationshipWithProposer: 'Self', firstName: 'Sunita' }],
    { ...SUNITA, firstName: 'Sunita' },
    'No',
    -1,
    'Sunita', // the user still has to enter another proposer
  ],
])('finds the proposer: %s', (_, travellers, proposer, answer, self, name, problem = '') => {
  const record = tripOf(travellers, proposer, answer);
  // Compares by identity, so the rule must return the object in the record and not a copy. If it
  // returns undefined, no traveller matches and the index is -1.
  expect(record.travellerDetails.findIndex((one) => one === findSelfTraveller(record))).toBe(self);
  // The name may be in either place: a traveller who is the proposer comes first, then the
  // proposer's own entry.
  expect(findSelfTraveller(record)?.firstName ?? record.proposer.firstName ?? '').toBe(name);
  expect(record.proposer.firstName ?? '').toBe(name);
  expect(getTravellerErrors(record, answer).join()).toContain(problem);
  // Needed besides the check of the text, because every string contains the empty one. Without
  // this line, an unexpected error would pass in the rows without a problem.
  expect(getTravellerErrors(record, answer)).toHaveLength(problem ? 1 : 0);
});

// A relation describes the tie to the proposer, so it loses its meaning when somebody else becomes
// the proposer. With the same proposer, "Mother" stays; with a new one, "Spouse" is emptied.
it.each([
  ['the proposer stays at home after all', ['Self', 'Spouse'], 'No', ['', '']],
  ['the proposer travels along', ['Self', 'Spouse'], 'Yes', ['Self', 'Spouse']],
  ['the proposer stays at home as before', ['Mother', ''], 'No', ['Mother', '']],
  ['another traveller has replaced the proposer', ['Spouse', ''], 'Yes', ['', 'Self']],
])('asks again for the relations only if the proposer changes: %s', (_, before, answer, now) => {
  // All travellers share one birth date that differs from the proposer's, so the date can't reveal
  // who is "Self".
  const travellers = before.map((relationshipWithProposer) => ({
    ...SUNITA,
    relationshipWithProposer,
  }));
  const { travellerDetails } = tripOf(travellers, ARVIND, answer);
  expect(travellerDetails.map((one) => one.relationshipWithProposer)).toEqual(now);
});

// In the first row the only traveller is at first taken for the proposer. Once the relation turns
// out to be "Daughter", the birth date belongs to somebody else and must go. With "Self" it stays,
// and a date that the proposer had from the start isn't touched.
it.each([
  ['a father who buys for his daughter', { firstName: 'Arvind' }, 'Daughter', ''],
  ['a father who travels', { firstName: 'Arvind' }, 'Self', '21/06/2005'],
  ['a father whose birth date is known', ARVIND, 'Daughter', ARVIND.dateofBirth],
])('gives the proposer no birth date of another person: %s', (_, proposer, relation, born) => {
  // A proposer with a birth date of their own is treated as staying at home; one without it starts
  // out as the traveller.
  const isAtHome = 'dateofBirth' in proposer;
  const record = tripOf([{ dateofBirth: '21/06/2005' }], proposer, isAtHome ? 'No' : 'Yes');
  const before = structuredClone(record);
  const isha = { ...getTravellers(record)[0], firstName: 'Isha', relation, sex: 'Female' };
  applyTravellerEntries(record, [isha], { relations: [relation], nomineeRelations: [] });
  syncPeopleAndTravellerCount(record, before);
  expect(record.proposer.dateofBirth).toBe(born);
});

// When nobody is "Self" any more, the proposer is a person outside the list, so the details taken
// from the former "Self" traveller no longer apply.
it('asks a new proposer who stays at home for birth date, gender and occupation', () => {
  const record = ofCouple();
  Object.assign(record.proposer, HOME);
  const typed = getTravellers(record).map((one, at) => ({
    ...{ ...one, sex: one.gender },
    relation: at ? 'Mother' : 'Father',
  }));
  const before = structuredClone(record);
  applyTravellerEntries(record, typed, { relations: ['Father', 'Mother'], nomineeRelations: [] });
  syncPeopleAndTravellerCount(record, before);
  expect(record.proposer).toMatchObject({ dateofBirth: '', gender: '', occupation: '' });
  // Nominee names complete the travellers' form. Otherwise that earlier screen would be reported
  // instead of the proposer's.
  record.travellerDetails.forEach(({ nominee }) => (nominee.firstName = 'Isha'));
  expect(findFirstIncompleteScreen(record)).toBe('wf-proposer-details');

  const isha = { ...ARVIND, firstName: 'Isha', dateofBirth: '21/06/2005', gender: 'Female' };
  // Second half of the rule: once the new proposer has details of their own, applying the same
  // entries again must not empty them.
  Object.assign(record.proposer, isha);
  applyTravellerEntries(record, typed, { relations: ['Father', 'Mother'], nomineeRelations: [] });
  expect(record.proposer).toMatchObject(isha);
});

// The name decides, not the birth date. In the second row the name is new but the date is still
// the former proposer's, so even the date is emptied along with gender and occupation.
it.each([
  ['another person', 'Isha', '21/06/2005', ['21/06/2005', '', '']],
  ['another person, still with the old birth date', 'Isha', ARVIND.dateofBirth, ['', '', '']],
  [
    'the same person, still among the travellers',
    'Arvind',
    ARVIND.dateofBirth,
    [ARVIND.dateofBirth, 'Male', 'Teacher'],
  ],
])(
  "keeps a traveller's details for the proposer only if the name is the same: %s",
  (_, firstName, dateOfBirth, known) => {
    // Both travellers stay in the list with their indexes. Only the buyer and the answer "No"
    // differ from the saved state.
    const record = ofCouple();
    const people = record.travellerDetails.map(({ dateofBirth = '' }, at) => ({
      ...{ known: at, relation: 'Traveller' },
      dateOfBirth: dateofBirth,
    }));
    const buyer = { firstName, lastName: '', dateOfBirth };
    applyTripFormEntries(
      record,
      { ...TRIP, people, proposerTravels: 'No', buyer },
      structuredClone(record),
    );
    const { dateofBirth, gender, occupation } = record.proposer;
    expect([dateofBirth, gender, occupation]).toEqual(known);
  },
);

// Passport number and illness are asked for again in both directions: a proposer who stays at home
// loses the passport number, and one who joins gets the name back but not the number.
it('asks a proposer who joins the trip again for passport and illnesses', () => {
  const proposer = { ...ARVIND, passportNo: 'N2044171' };
  expect(tripOf([KAMALA], proposer, 'No').proposer).toEqual(
    expect.objectContaining({ firstName: 'Arvind', passportNo: '' }),
  );
  // `isIll` is empty although the default traveller says "No", because a "No" without a passport
  // number counts as unanswered.
  const [arvind] = getTravellers(tripOf([{ dateofBirth: ARVIND.dateofBirth }], proposer));
  expect(arvind).toMatchObject({ firstName: 'Arvind', passportNo: '', isIll: '' });
});

// Trip and plan are the same before and after, so the chosen 500000 stays, although only 200000
// and 300000 are on offer.
it("keeps a sum that was chosen on the price screen, even if the first form doesn't offer it", () => {
  const before = tripOf([ARVIND]);
  // Sets the plan in the earlier state too. If it differed from the entries, this would be a
  // change of plan, and the sum would be chosen anew.
  Object.assign(before.product, { planType: 'Supreme', sumInsured: 500000 });
  const record = structuredClone(before);
  const sums = listOfferedSumsInsured(before.product, 'PO318204');
  applyTripFormEntries(record, { ...TRIP, plan: 'Supreme' }, before, sums);
  expect(sums).toEqual([200000, 300000]);
  expect(record.product.sumInsured).toBe(500000);
});

// A sum that the new plan offers is kept, as 500000 is in the first row. In the second row the
// agent's code leads to other sums, so 200000 replaces it and the user has to choose again. The
// third row shows that the case of the code matters. Where a plan has a single sum, there is
// nothing to ask.
it.each([
  ['Leisure Trip', 'Supreme', 500000, 'VM318204', 500000, false],
  ['Leisure Trip', 'Supreme', 500000, 'PO318204', 200000, true],
  ['Leisure Trip', 'Supreme', 500000, 'po318204', 500000, false],
  ['Leisure Trip', 'Elite', 750000, 'VM318204', 750000, false],
  ['Leisure Trip', 'Elite', 123, 'VM318204', 500000, true],
  ['Leisure Trip', 'Classic', 1000000, 'VM318204', 50000, true],
  ['Student', 'Gold', 500000, 'VM318204', 100000, false], // this plan has only one sum
] as const)('after a change to %s %s, chooses a sum in place of %i, sold by %s', (...row) => {
  const [trip, plan, sum, agent, expected, isAsked] = row;
  const before = tripOf([ARVIND]);
  before.product.sumInsured = sum;
  const record = structuredClone(before);
  // Leaves the record with a plan that was never priced. The next call still has to go by
  // `before`, which holds the sum the user chose.
  applyTripFormEntries(record, { ...TRIP, plan: 'Classic' }, before); // the request for this price was refused
  const sums = listOfferedSumsInsured({ planName: trip, planType: plan }, agent);
  applyTripFormEntries(record, { ...TRIP, trip, plan }, before, sums);
  expect(record.product.sumInsured).toBe(expected);
  // The question depends on the state before, the state now and the sums on offer, not on whether
  // a sum is filled in.
  expect(mustChooseSumAgain(record, before, sums)).toBe(isAsked);
});

// Days count from today, so -1 is yesterday. A trip may have begun yesterday if it ends today or
// later: -1 to 0 passes, while -1 to -1 is over and -2 to 5 began too early.
it.each([
  [-1, -1, false],
  [-1, 0, true],
  [-2, 5, false],
  [-350, 14, false], // a policy for a whole year
  [0, 0, true],
  [200, 214, true],
])('a trip from day %i to day %i can be insured: %s', (first, last, isInsurable) => {
  // Built from the current day, so the rows keep their meaning whenever the tests run.
  const [start, end] = [first, last].map((days) => formatDate(addDays(startOfToday(), days)));
  // The end date is checked only if the start date has no error; an empty text means that both are
  // fine.
  const problem =
    getStartDateErrorText(start, getStartLimitsFromYesterday()) ||
    getEndDateErrorText({ start, end }, TRIPS['Leisure Trip'].endRule);
  expect(!problem).toBe(isInsurable);
  const record = DEVUDUD.newRecord();
  Object.assign(record.product, { travelStartDate: start, travelEndDate: end });
  // The rule for the record must agree with the errors in the form. Otherwise a trip accepted
  // there could be turned down later, or the reverse.
  expect(isUnpaidTripTooLate(record)).toBe(!isInsurable);
});

// The same record is passed as both states, so no person seems changed, and the count has to come
// from the list itself: two travellers plus the added one make 3.
it('counts the travellers that two users have added', () => {
  const record = tripOf([ARVIND, SUNITA]);
  record.travellerDetails.push(createDefaultTraveller());
  syncPeopleAndTravellerCount(record, record);
  expect(record.product.noOfTraveller).toBe(3);
});

// `toBe` compares exactly, so a floating-point remainder after 1854 + 333.72 would fail.
it('rounds the premium to whole paise', () => {
  const record = DEVUDUD.newRecord();
  record.premiumDetails = { grossPremium: 1854, igst: 333.72 };
  expect(DEVUDUD.premium(record)).toBe(2187.72);
});

// Starts with a complete record and takes details away step by step. An empty string means that
// nothing is missing.
it('finds the screen that lacks details', () => {
  const record = DEVUDUD.newRecord();
  const names = { firstName: 'Arvind', lastName: 'Mehta', dateofBirth: '14/03/1978' };
  const arvind = { ...names, gender: 'Male', occupation: 'Teacher' };
  Object.assign(record.proposer, arvind, HOME, CONTACT);
  record.travellerDetails = [
    {
      ...createDefaultTraveller(),
      ...arvind,
      relationshipWithProposer: 'Self',
      passportNo: 'N2044171',
      nominee: { relationShip: 'Spouse', firstName: 'Sunita', dateOfBirth: '02/11/1981' },
    },
  ];

  expect(findFirstIncompleteScreen(record)).toBe('');
  record.proposer.mobileNumber = '';
  expect(findFirstIncompleteScreen(record)).toBe('wf-proposer-details');
  // The mobile number is still missing at this point. The student form is reported all the same,
  // because it comes before the proposer's.
  record.product.planName = 'Student';
  record.travellerDetails[0].student = { sponsors: {}, university: {} }; // a saved quote may have empty objects
  expect(findFirstIncompleteScreen(record)).toBe('wf-student-details');
  // The summary has to cope with the same empty objects, since it can be shown for a quote that
  // isn't complete.
  expect(() => createSummarySections(record, {})).not.toThrow();
});

// The number of blank travellers follows the count in the saved quote, with at least one: 3 gives
// three, and 0 gives one. Payment makes no difference to what is asked.
it.each([
  ['Q', false, 3, 3],
  ['B', true, 3, 3], // "B" means paid
  ['Q', false, 0, 1], // a trip has at least one traveller
])(
  'asks for all travellers if a saved quote has none; with the status "%s", it is paid: %s; told %i, it asks for %i',
  (status, paid, noOfTraveller, travellers) => {
    const saved = readSavedDevududQuote({
      quoteId: 'DVD-204385',
      product: { noOfTraveller, travelStartDate: '2027-03-04T00:00:00' },
      data: { grossPremium: 1854 },
      status,
    });
    const record = DEVUDUD.newRecord();
    // If the reply can't be read, the record stays new and the checks below fail.
    if (saved.ok) applySavedQuote(record, saved.value, SELLER);
    expect(record.travellerDetails).toEqual(Array(travellers).fill(createDefaultTraveller()));
    // The back end sends an ISO date with a time, while the record keeps dd/MM/yyyy.
    expect(record.product.travelStartDate).toBe('04/03/2027');
    expect([findFirstIncompleteScreen(record), isPaid(record)]).toEqual([
      'wf-insured-details',
      paid,
    ]);
  },
);

// An omitted answer must stay open on the way in and out. Turning it into "No" would declare a
// traveller healthy without having asked.
it.each([
  ['no answer', {}, ''],
  ['an illness', { anyPreExistingDisease: 'Yes' }, 'Yes'],
  ['no illness', { anyPreExistingDisease: 'No' }, 'No'],
] as const)('reads from a saved quote whether a traveller is ill: %s', (_, told, isIll) => {
  const saved = readSavedDevududQuote({
    ...{ quoteId: 'DVD-204385', product: {}, data: { grossPremium: 1854 } },
    travellerDetails: [{ firstName: 'Kamala', passportNo: 'N2044171', ...told }],
  });
  // Spreading `false` adds nothing, so an unreadable reply would leave the new record without
  // travellers.
  const record = { ...DEVUDUD.newRecord(), ...(saved.ok && saved.value.parts) };
  expect(getTravellers(record)).toMatchObject([{ firstName: 'Kamala', isIll }]);
  // The form uses an empty string for an open answer, but the request must leave it undefined.
  expect(toDevududRequest(record).travellerDetails[0].anyPreExistingDisease).toBe(
    isIll || undefined,
  );
});

// If no traveller has a detail, a finished quote is taken as complete without it. If one traveller
// has it and another doesn't, it is asked for. The second argument says that the quote has been
// changed, and then the missing details are asked for in any case.
it('asks for a detail in a finished quote if only some travellers have it', () => {
  const record = DEVUDUD.newRecord();
  Object.assign(record.proposer, ARVIND, HOME, CONTACT, { city: undefined, email: undefined });
  const one = {
    ...createDefaultTraveller(),
    ...ARVIND,
    relationshipWithProposer: 'Self',
    passportNo: 'N1',
  };
  // The spread copies only the top level, so both travellers share one nominee object for now.
  const rohan = { ...one, ...ROHAN, firstName: 'Rohan', relationshipWithProposer: 'Son' };
  record.travellerDetails = [one, rohan];
  expect([findFirstIncompleteScreen(record), findFirstIncompleteScreen(record, true)]).toEqual([
    '',
    'wf-insured-details',
  ]);
  record.travellerDetails[0].nominee.firstName = 'Sunita';
  // Gives the second traveller a nominee of their own. Without it, the name set just before would
  // appear for both, and nobody would lack it.
  rohan.nominee = { relationShip: '' };
  expect(findFirstIncompleteScreen(record)).toBe('wf-insured-details');
});

// A proposer who travels has a gender in the travellers' form, so the empty one in the proposer's
// entry doesn't matter. For one who stays at home, the last form is the only place to ask.
it.each([
  ['travels', 'Self', ''],
  ['stays at home', 'Spouse', 'wf-proposer-details'],
])(
  "asks for the proposer's gender on the last form only if the proposer stays at home: %s",
  (_, relation, screen) => {
    const record = DEVUDUD.newRecord();
    Object.assign(record.proposer, ARVIND, HOME, CONTACT, { gender: '' });
    const nominee = { relationShip: 'Spouse', firstName: 'Sunita' };
    const traveller = { ...createDefaultTraveller(), ...ARVIND, passportNo: 'N2044171', nominee };
    record.travellerDetails = [{ ...traveller, relationshipWithProposer: relation }];
    expect(findFirstIncompleteScreen(record)).toBe(screen);
  },
);

// With a single traveller there is nobody to compare with, so the blank details have to be noticed
// on their own.
it('asks for the details of a traveller who has replaced all others in a finished quote', () => {
  const record = DEVUDUD.newRecord();
  Object.assign(record.proposer, ARVIND, HOME, CONTACT);
  record.travellerDetails = [{ ...createDefaultTraveller(), dateofBirth: '14/03/1990' }];
  // The trip through JSON drops undefined fields, as sending the request would. The quote number
  // and the price are added because a saved quote has them.
  const saved = readSavedDevududQuote({
    ...JSON.parse(JSON.stringify(toDevududRequest(record))),
    ...{ quoteId: 'DVD-204385', data: { grossPremium: 1854 } },
  });
  const again = DEVUDUD.newRecord();
  if (saved.ok) applySavedQuote(again, saved.value, SELLER);
  expect(findFirstIncompleteScreen(again)).toBe('wf-insured-details');
});

// Last name and occupation of the traveller and the gender of the proposer are absent altogether,
// and none of them is asked for. An empty gender, as in the test above for a proposer at home,
// does lead to the form.
it('asks for no details that another sales channel omits in a finished quote', () => {
  const names = { firstName: 'Arvind', lastName: 'Mehta' };
  const nominee = { relationShip: 'Spouse', firstName: 'Sunita' };
  const isha = { firstName: 'Isha', gender: 'Female', relationshipWithProposer: 'Daughter' };
  const saved = readSavedDevududQuote({
    quoteId: 'DVD-204385',
    product: { noOfTraveller: 1, planName: 'Leisure Trip' },
    data: { grossPremium: 1854 },
    travellerDetails: [{ ...isha, dateofBirth: '21/06/2012', passportNo: 'N2044171', nominee }],
    proposer: { ...names, dateofBirth: '14/03/1978', ...HOME, ...CONTACT, occupation: '' },
  });
  const record = { ...DEVUDUD.newRecord(), ...(saved.ok && saved.value.parts) };
  expect(findFirstIncompleteScreen(record)).toBe('');
});

// A student who is their own sponsor is one person entered twice, so a new name or birth date has
// to reach the sponsor too. A minor can't be the sponsor, so the second row expects the relation
// to be emptied and asked for again.
it.each([
  ['another name', { firstName: 'Rahul', dateofBirth: '21/06/2005' }, 'Self'],
  ["a minor's birth date", { dateofBirth: '21/06/2012' }, ''],
])('updates the sponsor when students who pay for themselves get %s', (_, change, relation) => {
  const record = tripOf([ROHAN], ARVIND, 'No');
  record.product.planName = 'Student';
  const [student] = record.travellerDetails;
  // The test keeps this object and checks it at the end, so the sync has to change the sponsor in
  // place.
  const sponsors = { ...ROHAN, relationshiptoInsured: 'Self' };
  student.student = { sponsors, university: { name: 'Lakeside College' } };
  const before = structuredClone(record);
  Object.assign(student, change);
  syncPeopleAndTravellerCount(record, before);
  expect(sponsors).toMatchObject({ ...change, relationshiptoInsured: relation });
  // The buyer is a third person here and must stay as they were.
  expect(record.proposer.firstName).toBe('Arvind');
});

// The sponsor starts out with the proposer's name and birth date. A new first name under the same
// relation counts as a correction and reaches the proposer. A new name together with a new
// relation means another person, so the proposer stays.
it.each([
  ['a corrected name', { firstName: 'Arun' }, 'Arun'],
  ['another sponsor', { firstName: 'Sunita', relationshiptoInsured: 'Mother' }, 'Arvind'],
])(
  'changes the proposer with the sponsor only if that is the same person: %s',
  (_, change, proposer) => {
    const record = tripOf([ROHAN], ARVIND, 'No');
    record.product.planName = 'Student';
    const sponsors = { ...ARVIND, relationshiptoInsured: 'Father' };
    record.travellerDetails[0].student = { sponsors, university: { name: 'Lakeside College' } };
    const before = structuredClone(record);
    Object.assign(sponsors, change);
    syncPeopleAndTravellerCount(record, before);
    expect(record.proposer.firstName).toBe(proposer);
    expect(toDevududRequest(record).travellerDetails[0].student).toMatchObject({
      sponsors: change,
    });
    // The sponsor is still in the record, but the request sends student details only for a
    // student's trip.
    record.product.planName = 'Asia';
    expect(toDevududRequest(record).travellerDetails[0].student).toEqual({});
  },
);

/**
 * One year later than the birth date of ARVIND, so it can't be mistaken for the uncorrected one.
 */
const CORRECTED = { dateofBirth: '14/03/1979' };

// The columns are the saved differences of the sponsor, the edit of the sponsor, the edit of the
// buyer, whether both must end with the same date and, in the last row, the proposer beforehand. A
// new name along with the new date makes the buyer another person, so only that row leaves the
// sponsor's date alone.
it.each([
  ['under “Who is buying?”', {}, {}, CORRECTED, true],
  ['in the form for the sponsor', {}, CORRECTED, {}, true],
  ['where the saved dates differ', { dateofBirth: '14/03/1977' }, {}, CORRECTED, true],
  ['together with another name', {}, {}, { ...CORRECTED, firstName: 'Rahul' }, false],
  ['before there was a proposer', {}, {}, { ...ARVIND, ...CORRECTED }, true, {}],
])('keeps one birth date for a sponsor who is also the proposer: corrected %s', (...row) => {
  // Rows without a sixth value begin with ARVIND as the proposer; the last one begins with none.
  const [, told, sponsor, buyer, isOne, buyerBefore = ARVIND] = row;
  const record = tripOf([ROHAN], buyerBefore, 'No');
  record.product.planName = 'Student';
  const sponsors = { ...ARVIND, relationshiptoInsured: 'Father', ...told };
  record.travellerDetails[0].student = { sponsors, university: { name: 'Lakeside College' } };
  // Taken after the saved differences and before the edits, so the sync sees the edits alone as
  // changes.
  const before = structuredClone(record);
  Object.assign(sponsors, sponsor);
  Object.assign(record.proposer, buyer);
  syncPeopleAndTravellerCount(record, before);
  // The corrected date must win whichever form it came from, so the older date may not overwrite
  // it.
  expect(record.proposer).toMatchObject(CORRECTED);
  expect(sponsors.dateofBirth === CORRECTED.dateofBirth).toBe(isOne);
});

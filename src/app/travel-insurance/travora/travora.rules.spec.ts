/*
 * Checks the rules of the Travora sale by calling plain functions on plain records, without
 * rendering a screen. Many tests send a back-end reply through a reader, merge its parts into a
 * new record and look at the resulting request, text or screen. Fixed dates lie in the 2090s so
 * that they stay in the future, while tests of limits that depend on the current day count from
 * today.
 */
import { addDays, startOfToday } from 'date-fns';
import { formatDate } from '../../common/fields/dates';
import { syncNomineesWithPeople } from '../../common/record-people/nominees';
import { SellerService } from '../../common/session/seller.service';
import {
  getEndDateErrorText,
  getStartDateErrorText,
  getStartLimitsForOneMonth,
} from '../shared/trip-dates';
import { setCoverSelectionAndSum } from './covers';
import { listSelectedPlanCoverKeys, PLANS, restoreCoversOutsidePlan } from './plans';
import { createSummarySections } from './quote-summary/sections';
import { getAccidentSumErrorText } from './sums';
import {
  readPriceFromProposerReply,
  readSavedTravoraQuote,
  readTravoraPrice,
} from './travora-replies';
import { toTravoraRequest } from './travora-request';
import { TravellerDetail, TravoraModel } from './travora.model';
import { TRAVORA } from './travora.product';
import {
  applySavedQuote,
  applyTravellerEntries,
  applyTripFormEntries,
  findFirstIncompleteScreen,
  getTravellers,
  isUnpaidTripTooLate,
  syncTravellersAndProposer,
  TripFormEntries,
} from './travora.rules';

/**
 * Has just the one method that these tests need, and returns the agent it is given. The cast hides
 * the other methods from the compiler, so code that starts to call one of them fails when the test
 * runs.
 */
const SELLER = { getSellingAgent: (agent: object) => agent } as SellerService;

// Rows sit on both sides of each limit. 5 times 119999 is 599995, just short of 600000, while 5
// times 1000000 covers 5000000 exactly. For 6000000 the factor is 8, so 750000 is enough and
// 700000 isn't. An income of 0 is no problem here, even with the highest sum.
it.each([
  [500000, 0, ''],
  [10000000, 0, ''],
  [600000, 119999, '5 times'],
  [5000000, 1000000, ''],
  [5000000, 999999, '5 times'],
  [6000000, 750000, ''],
  [6000000, 700000, '8 times'],
])('an accident cover of ₹%i with an income of ₹%i has the problem %j', (sum, income, problem) => {
  const found = getAccidentSumErrorText(sum, income);
  // Without an expected problem the result must be falsy. Otherwise the text only has to contain
  // the factor, so its wording can change.
  expect(problem ? found : !found).toEqual(problem ? expect.stringContaining(problem) : true);
});

// The end must come after the start and at most one calendar month later. If the next month is
// shorter, its last day is the limit: 28/02 in 2099, but 29/02 in the leap year 2096.
it.each([
  ['31/01/2099', '28/02/2099', true],
  ['31/01/2099', '01/03/2099', false],
  ['31/01/2096', '29/02/2096', true],
  ['15/03/2099', '15/04/2099', true],
  ['15/03/2099', '15/03/2099', false],
  ['15/03/2099', '14/03/2099', false],
])('plan E can run from %s to %s: %s', (start, end, isPossible) => {
  expect(getEndDateErrorText({ start, end }, PLANS.E.endRule) === '').toBe(isPossible);
});

// A month from today is 28 to 31 days away, so day 28 is always allowed and day 32 never is,
// whatever the date of the test run.
it.each([
  [-2, false],
  [-1, true],
  [28, true],
  [32, false],
])('a trip within India can start on day %i from today: %s', (first, isPossible) => {
  const start = formatDate(addDays(startOfToday(), first));
  expect(getStartDateErrorText(start, getStartLimitsForOneMonth()) === '').toBe(isPossible);
});

// The start decides, not the end: the first trip goes on for 9 more days, yet it is too late to
// insure it. A start yesterday is still accepted, and a paid trip is never too late.
it.each([
  [-2, 9, 'No', true],
  [-2, 9, 'Yes', false],
  [-1, 0, 'No', false],
] as const)(
  "a trip from day %i to day %i, paid: %s, can't be insured any more: %s",
  (first, last, isPaymentDone, begun) => {
    const [inceptionDate, expirydate] = [first, last].map((days) =>
      formatDate(addDays(startOfToday(), days)),
    );
    const record = { ...TRAVORA.newRecord(), isPaymentDone, inceptionDate, expirydate };
    expect(isUnpaidTripTooLate(record)).toBe(begun);
  },
);

/**
 * The fellows are indexes in a list that has the proposer at 0, so these entries stand for four
 * travellers.
 */
const ENTRIES: TripFormEntries = {
  plan: 'E',
  trip: { start: '10/06/2099', end: '19/06/2099' },
  distance: '',
  mode: '',
  fellows: [1, 2, 3],
  person: { firstName: 'Arvind', lastName: '', dateOfBirth: '14/03/1978' },
  contact: { mobileNumber: '9812044321', emailId: '' },
  place: { city: 'Pune', state: 'Maharashtra' },
};

it('keeps the travellers, and restores covers for a plan that has them', () => {
  const record: TravoraModel = TRAVORA.newRecord();
  // Plays one submission of the first form. The copy must be made before the entries are applied,
  // because the sync functions find changes by comparing the record with it.
  const enter = (entries: Partial<TripFormEntries>) => {
    const known = structuredClone(record);
    applyTripFormEntries(record, { ...ENTRIES, ...entries }, before);
    syncTravellersAndProposer(record, known);
    syncNomineesWithPeople(TRAVORA, record, known, { ...known, TravellerDetails: before });
  };
  // Declared after `enter`, which reads it only when called, but it must be set before the first
  // call.
  let before: TravellerDetail[] = [];
  enter({});
  const [, sunita, rohan] = record.TravellerDetails;
  Object.assign(
    sunita,
    { firstName: 'Sunita', nomineeFirstName: 'Arvind' },
    { nomineeDateOfBirth: '14/03/1978' },
  );
  rohan.firstName = 'Rohan';
  Object.assign(record.product, {
    tripcancellationandInterruptionSelected: 'yes',
    tripcancellationandInterruptionSI: 2000,
    tripDelaySelected: 'yes',
    tripDelaySI: 2000,
  });
  // Stands for opening the form again. It has to be a deep copy, so that later submissions can't
  // change the travellers that the indexes refer to.
  before = structuredClone(record.TravellerDetails);
  const names = () => record.TravellerDetails.map(({ firstName = '' }) => firstName);
  const person = { ...ENTRIES.person, firstName: 'Arun' };
  // Keeps the proposer and Sunita. Arun is entered for the proposer only, and the sync carries the
  // name over to the first traveller.
  enter({ plan: 'D', fellows: [1], person });
  expect(names()).toEqual(['Arun', 'Sunita']);
  enter({ plan: 'D', person }); // after a refused request, everybody travels again
  // Rohan was already gone from the record, so he can only come back from `before`. The last name
  // is empty because the fourth traveller was never filled in.
  expect(names()).toEqual(['Arun', 'Sunita', 'Rohan', '']);
  // Sunita also comes from `before`, with Arvind as her nominee. The new name reaches her because
  // the proposer is compared with the one in `before`, not with the last submission, which already
  // had Arun.
  expect(record.TravellerDetails[1].nomineeFirstName).toBe('Arun');
  const sent = toTravoraRequest(record).product;
  // Plan D ends the trip one day after its start, whatever end was entered, so 19/06 becomes
  // 11/06. It has no cancellation cover, which is therefore sent as "no" with a sum of 0.
  expect(sent).toMatchObject({
    travelenddate: '11/06/2099',
    totalnoofdaystravel: 1,
    tripcancellationandInterruptionSelected: 'no',
    tripcancellationandInterruptionSI: 0,
    tripDelaySelected: 'yes',
    tripDelaySI: 2000,
  });
  // The request was built from a copy of the product, so the record still has the cancellation
  // cover selected. It isn't listed because the plan lacks it.
  expect(listSelectedPlanCoverKeys(record.product)).toEqual(['tripDelay']);
  const saved = { ...sent };
  // The saved product has the cancellation cover as "no", as it was sent. The earlier selection
  // has to be put back here, or the return to plan E below would not find it.
  restoreCoversOutsidePlan(saved, record.product);
  record.product = saved;
  enter({});
  expect(listSelectedPlanCoverKeys(record.product)).toEqual([
    'tripDelay',
    'tripcancellationandInterruption',
  ]);
});

it('keeps details of a traveller that another sales channel has saved', () => {
  const record = TRAVORA.newRecord();
  // The cast is needed because `occupation` isn't a field of TravellerDetail. It survives because
  // applyTravellerEntries spreads the stored traveller before the typed fields.
  record.TravellerDetails = [{ firstName: 'Arvind', occupation: 'Pilot' } as TravellerDetail];
  const typed = getTravellers(record).map((one) => ({ ...one, lastName: 'Mehta', sex: 'Male' }));
  applyTravellerEntries(record, typed, { relations: [], nomineeRelations: [] });
  expect(record.TravellerDetails).toMatchObject([{ lastName: 'Mehta', occupation: 'Pilot' }]);
});

it('sends 0 for a cover that was switched off, and removes its sum', () => {
  const record: TravoraModel = TRAVORA.newRecord();
  record.product.planType = 'E';
  for (const on of [true, false]) setCoverSelectionAndSum(record.product, 'tripDelay', on);
  const sent = toTravoraRequest(record).product;
  // Switching the cover off removed the sum from the record, so this 0 is added while the request
  // is built.
  expect(sent).toMatchObject({ tripDelaySelected: 'no', tripDelaySI: 0 });
  const saved = readSavedTravoraQuote({
    quoteId: 'TRV-1',
    product: sent,
    quote: { finalPremium: 9 },
  });
  const known = saved.ok && saved.value.parts.product!;
  // The 0 belongs to the request alone: neither the record nor the quote read back from it keeps a
  // sum.
  for (const product of [record.product, known]) expect(product).not.toHaveProperty('tripDelaySI');
});

it('sends no value for a cover that a saved quote omits', () => {
  const product = { planType: 'E', tripDelaySI: 2000, carrierCancellationSI: 0 } as const;
  const saved = readSavedTravoraQuote({ quoteId: 'TRV-1', product, quote: { finalPremium: 9 } });
  // If the quote can't be read, spreading false adds nothing, and the expectations below fail for
  // lack of the sums.
  const record = { ...TRAVORA.newRecord(), ...(saved.ok && saved.value.parts) };
  const sent = toTravoraRequest(record).product;
  expect(sent).toMatchObject({ tripDelaySI: 2000, carrierCancellationSI: 0 });
  const untold = ['hospitalCashSI', 'compassionateAllowanceSI', 'compassionateAllowanceSelected'];
  // The fields must be absent, not 0, because the back end would take 0 as a removal.
  for (const name of untold) expect(sent).not.toHaveProperty(name);
});

it.each([
  ['', 100000],
  ['TRV-204385', undefined], // the saved quote has a sum, but omits it
])('starts quote “%s” with hospital cash of %s', (quoteId, sum) => {
  const record: TravoraModel = { ...TRAVORA.newRecord(), quoteId };
  // Fills in default sums only if the record has no quote id.
  applyTripFormEntries(record, ENTRIES, []);
  expect(toTravoraRequest(record).product.hospitalCashSI).toBe(sum);
});

it('shows the sum of a cover that another sales channel has sold', () => {
  // The reply has a sum but no selection flag, and the summary must show the cover all the same.
  const saved = readSavedTravoraQuote({
    quoteId: 'TRV-204385',
    product: { planType: 'E', tripDelaySI: 5000 },
    quote: { finalPremium: 1854 },
  });
  const record = { ...TRAVORA.newRecord(), ...(saved.ok && saved.value.parts) };
  const facts = createSummarySections(record).flatMap((section) => section.facts);
  expect(facts).toContainEqual(['Trip delay', '₹5,000']);
});

it('uses the dates of the trip as policy dates after the proposer is saved', () => {
  const reply = {
    quoteId: 'TRV-204385',
    result: { statusCode: 'S-0001' },
    data: {
      premiumDetails: { quoteDetails: { finalPremium: 948.72 } },
      ...{ inceptionDate: '10/06/2099', expirydate: '19/06/2099' },
      product: { travelstartdate: '11/06/2099', travelenddate: '20/06/2099' },
    },
  };
  const record = TRAVORA.newRecord();
  // Both readers get the same reply, whose policy dates and trip dates differ by a day. The price
  // reader must take the policy dates, the proposer reader those of the trip.
  const dates = [readTravoraPrice, readPriceFromProposerReply].map((read) => {
    const saved = read(reply, record);
    return saved.ok && saved.value;
  });
  expect(dates).toMatchObject([
    { inceptionDate: '10/06/2099', expirydate: '19/06/2099' },
    { inceptionDate: '11/06/2099', expirydate: '20/06/2099' },
  ]);
});

const TRIP = { travelstartdate: '10/06/2099', travelenddate: '19/06/2099' };
// Whatever format the back end uses, dates must end up as dd/MM/yyyy. Without policy dates, those
// of the trip take their place.
it.each([
  [{ inceptionDate: '2099-06-10T00:00:00', expirydate: '19/06/2099 00:00:00' }, TRIP],
  [{}, TRIP],
  [{}, { travelstartdate: '10-06-2099 00:00:00', travelenddate: '2099-06-19' }],
])('shows the dates of a saved quote with the policy dates %j and the trip %j', (dates, trip) => {
  const product = { ...trip, planType: 'E' } as const;
  const quote = { finalPremium: 948.72 };
  const saved = readSavedTravoraQuote({ quoteId: 'TRV-204385', ...dates, product, quote });
  const record = { ...TRAVORA.newRecord(), ...(saved.ok && saved.value.parts) };
  expect(TRAVORA.termText(record)).toBe('10/06 to 19/06, taxes included');
  expect(record.product).toMatchObject(TRIP);
  const price = { premiumDetails: { quoteDetails: quote }, ...dates };
  // In the rows without policy dates this reply has no dates at all, so the reader must take them
  // from the record.
  const told = readTravoraPrice(
    { quoteId: 'TRV-204385', result: { statusCode: 'S-0001' }, data: price },
    record,
  );
  expect(told).toMatchObject({
    value: { inceptionDate: TRIP.travelstartdate, expirydate: TRIP.travelenddate },
  });
});

it('clears the second line of an address if a saved quote omits it', () => {
  const product = { ...TRIP, planType: 'E' } as const;
  const quote = { finalPremium: 948.72 };
  const proposerDetails = { address1: '9 Hill Street' };
  const saved = readSavedTravoraQuote({ quoteId: 'TRV-204385', product, quote, proposerDetails });
  expect(saved).toMatchObject({ value: { parts: { proposerDetails: { address2: '' } } } });
});

it('counts the travellers that two users have added', () => {
  const record = TRAVORA.newRecord();
  record.product.noofInsureds = 2;
  record.TravellerDetails = ['Self', 'Spouse', 'Son'].map((relation) => ({
    relationshipWithProposer: relation,
  }));
  // With the same record as both arguments no person has changed, so only the count is updated,
  // from 2 to 3.
  syncTravellersAndProposer(record, record);
  expect(record.product.noofInsureds).toBe(3);
});

it('asks for all travellers if a saved quote has none', () => {
  const arvind = { firstName: 'Arvind', dateOfBirth: '14/03/1978' };
  const saved = readSavedTravoraQuote({
    quoteId: 'TRV-204385',
    TravellerDetails: [],
    product: { noofInsureds: 3 },
    proposerDetails: { ...arvind, mobileNumber: '9812044321' },
    quote: { finalPremium: 948.72 },
  });
  const record: TravoraModel = TRAVORA.newRecord();
  if (saved.ok) applySavedQuote(record, saved.value, SELLER);
  // A count of 3 gives the proposer as first traveller and two blank ones, which is why the
  // travellers' screen comes first below.
  expect(record.TravellerDetails).toEqual([
    expect.objectContaining({ ...arvind, relationshipWithProposer: 'Self' }),
    {},
    {},
  ]);
  expect(findFirstIncompleteScreen(record)).toBe('insured-details');
});

// An undefined detail is one that the saved quote omitted, which is accepted in a finished
// proposal. An empty text is a missing entry and leads back to the proposer's screen.
it.each([
  [{}, ''],
  [{ emailId: undefined }, ''],
  [{ emailId: '' }, 'proposer-details'],
  [{ mobileNumber: '' }, 'proposer-details'],
])('with the proposer\'s details %j, the first incomplete screen is "%s"', (proposer, screen) => {
  const record: TravoraModel = TRAVORA.newRecord();
  const arvind = { firstName: 'Arvind', dateOfBirth: '14/03/1978', gender: 'Male' };
  const nominee = { nomineeFirstName: 'Mohan', nomineeRelationship: 'Brother' };
  record.TravellerDetails = [{ ...arvind, ...nominee, relationshipWithProposer: 'Self' }];
  const contact = { mobileNumber: '9812044321', emailId: 'arvind@example.com' };
  // The address marks the proposal as finished. The row's details come last so that they override
  // the contact.
  record.proposerDetails = { ...arvind, ...contact, address1: '14 Lake View Road', ...proposer };
  expect(findFirstIncompleteScreen(record)).toBe(screen);
});

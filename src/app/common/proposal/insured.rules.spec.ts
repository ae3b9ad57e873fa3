/*
 * Checks how a recorded person becomes form entries and how edited entries are merged back into
 * the record, along with the rules for birth dates, the wellness cover and people's labels. Most
 * merge tests make a round trip: `toInsuredEntries` supplies the entries, the test overrides a
 * few, and `mergeEntriesIntoPerson` returns the new record. Fields missing from the entries must
 * survive that trip.
 */
import { toLabelledPeople } from '../people/relations';
import {
  describeEldestBirthDateMismatch,
  getWellnessCoverErrorText,
  Insured,
  mergeEntriesIntoPerson,
  toInsuredEntries,
} from './insured.rules';

/**
 * Months count from 0, so this is 15 June 2026.
 */
const TODAY = new Date(2026, 5, 15);

const member = (changes: Partial<Insured>): Insured => ({
  relationshipWithProposer: 'Self',
  firstName: 'Asha',
  lastName: 'Rao',
  dateOfBirth: '14/03/1978',
  gender: 'Female',
  ...changes,
});

// The BMI is calculated from the rounded height. For 2 ft 1 in, 60.96 + 2.54 = 63.5 cm becomes 64,
// and 12 / 0.64² = 29.3 gives "29"; the unrounded height would give "30".
it.each([
  ['5', '7', '70', { heightInFeet: 5, heightInInch: 7, height: 170, weight: 70, bmi: '24' }],
  ['5', '10', '70', { height: 178, bmi: '22' }],
  ['6', '3', '90', { height: 191, bmi: '25' }],
  ['2', '1', '12', { height: 64, bmi: '29' }],
  ['5', '3', '64', { height: 160, bmi: '25' }],
  ['5', '', '54', { heightInInch: 0, height: 152, bmi: '23' }],
])('records %s ft %s in and %s kg as %j', (heightInFeet, heightInInch, weight, measures) => {
  const asha = member({});
  const typed = { ...toInsuredEntries(asha), heightInFeet, heightInInch, weight };
  expect(mergeEntriesIntoPerson(asha, typed)).toMatchObject(measures);
});

// The first older member in the list is named, not the eldest: B, born one day too early, comes
// before C, born in 1970. An older member also takes precedence over A, whose date matches.
it.each([
  ['the eldest and a younger one', ['14/03/1978', '02/11/1981'], ''],
  ['somebody older', ['14/03/1978', '13/03/1978', '01/01/1970'], 'B dob is greater than Elder'],
  [
    'only younger ones',
    ['15/03/1978'],
    'Elder Member Dob does not match with any of the insureds.',
  ],
])('compares %s with the date of birth in the price', (_, births, problem) => {
  const members = births.map((dateOfBirth, i) => member({ firstName: 'abc'[i], dateOfBirth }));
  expect(describeEldestBirthDateMismatch(members, '14/03/1978', 'go back')[0] ?? '').toContain(
    problem,
  );
});

// The checks run in this order: missing date, age, number of covers. On `TODAY`, somebody born on
// 15/06/2008 turns 18 and passes, while one day later is too young. With one other person covered
// there is still room for a second.
it.each([
  ['', 0, 'please select date of birth before selection of addon cover'],
  ['16/06/2008', 0, 'Minimum 18 years to be allowed to obtain HealthCover'],
  ['15/06/2008', 2, 'only 2 persons are allowed to obtain addon covers'],
  ['15/06/2008', 1, ''],
])('for birth date "%s" and %i others covered, the problem is "%s"', (birth, taken, problem) => {
  expect(getWellnessCoverErrorText(birth, taken, TODAY)).toBe(problem);
});

// "Ravi " with a trailing space still clashes with "Ravi", so both names get the relation added.
// Sons without names are told apart by number.
it('gives people unique names, by first name or relation', () => {
  const family = [
    ['Self', 'Ravi'],
    ['Son', ''],
    ['Son', ''],
    ['Father', 'Ravi '],
    ['Nice', 'Uma'],
  ].map(([relationshipWithProposer, firstName]) => ({ relationshipWithProposer, firstName }));
  expect(toLabelledPeople(family).map(({ label, name }) => [label, name])).toEqual([
    ['Self', 'Ravi (Self)'],
    ['Son', 'Son'],
    ['Son 2', 'Son 2'],
    ['Father', 'Ravi (Father)'],
    ['Niece', 'Uma'],
  ]);
});

it('keeps the ids of people while others are added and removed, and names are corrected', () => {
  const person = (relationshipWithProposer: string, dateOfBirth: string, firstName = '') => ({
    ...{ relationshipWithProposer, dateOfBirth, firstName },
  });
  const rohan = person('Son', '01/01/2012', 'Rohan');
  const kabir = person('Son', '02/02/2014');
  const twins = ['Asha', 'Usha'].map((name) => person('Daughter', '03/03/2016', name));
  const spouse = person('Spouse', '');
  const before = [spouse, rohan, kabir, ...twins];
  const now = [
    person('Spouse', '02/11/1981', 'Sunita'),
    person('Son', ''),
    person('Son', '02/02/2014', 'Kabir'),
    twins[1],
    twins[0],
  ];
  const idsBefore = toLabelledPeople(before).map(({ id }) => id);
  // Each number is the person's earlier position, and -1 means a new id. The new son must not
  // inherit the id of Rohan, who was removed; the twins keep theirs although they swapped places.
  const places = toLabelledPeople(now).map(({ id }) => idsBefore.indexOf(id));
  expect(places).toEqual([0, -1, 2, 4, 3]);
  expect(new Set(idsBefore).size).toBe(5);
});

// A recorded "." is shown in the form as a space, and merging must turn that back into ".".
it.each([
  ['', '.'],
  ['.', '.'],
  [' Rao ', 'Rao'],
])('stores the last name "%s" as "%s"', (typed, stored) => {
  const asha = member({ lastName: typed });
  expect(mergeEntriesIntoPerson(asha, toInsuredEntries(asha)).lastName).toBe(stored);
});

it('keeps the fields that were not asked', () => {
  const asha = member({ weight: 61, bmi: '24', isHealthNWellnessBenefitCoverageSelected: 'Yes' });
  const { relationshipWithProposer, lastName } = asha;
  const named = { relationshipWithProposer, firstName: 'Usha', lastName };
  const finished = { ...asha, firstName: 'Usha', insuredType: 'Adult' };
  expect(mergeEntriesIntoPerson(asha, named)).toEqual(finished);
  // Without a weight entry, `calculateBodyMeasures` returns neither `weight` nor `bmi`, so the
  // recorded 61 and "24" stay.
  const measured = { ...named, heightInFeet: '5', heightInInch: '3' };
  const measures = { heightInFeet: 5, heightInInch: 3, height: 160 };
  expect(mergeEntriesIntoPerson(asha, measured)).toEqual({ ...finished, ...measures });
  // An empty height in feet skips the body measures altogether, so the empty weight doesn't
  // overwrite the recorded one.
  const empty = { ...named, heightInFeet: '', heightInInch: '', weight: '' };
  expect(mergeEntriesIntoPerson(asha, empty)).toEqual(finished);
});

// Only a minor son or daughter loses the occupation. "Self" isn't a child relation, so the age
// doesn't matter there.
it.each([
  ['Son', '01/01/2003', 'Teacher'],
  ['Son', '01/01/2020', ''],
  ['Self', '01/01/2003', 'Teacher'],
])('for a "%s" born on %s, records the chosen "Teacher" as "%s"', (...told) => {
  const [relationshipWithProposer, dateOfBirth, occupation] = told;
  const person = member({ relationshipWithProposer, dateOfBirth });
  const typed = { ...toInsuredEntries(person), occupation: 'Teacher' };
  expect(mergeEntriesIntoPerson(person, typed).occupation).toBe(occupation);
});

it('shows the recorded mobile number only with the wellness cover', () => {
  const numberOf = (isHealthNWellnessBenefitCoverageSelected: 'Yes' | 'No') =>
    toInsuredEntries(member({ mobileNumber: '0', isHealthNWellnessBenefitCoverageSelected }))
      .mobileNumber;
  expect([numberOf('No'), numberOf('Yes')]).toEqual(['', '0']);
});

it('records the wellness cover only for adults', () => {
  const covered = (dateOfBirth: string) => {
    const son = member({ relationshipWithProposer: 'Son', dateOfBirth });
    // The cover is chosen and a number is entered for both sons, but the merge discards both for
    // the one born in 2020. It compares with the current date, not with `TODAY`.
    const typed = { ...toInsuredEntries(son), wellness: true, mobileNumber: '9822014321' };
    const finished = mergeEntriesIntoPerson(son, typed);
    return [finished.isHealthNWellnessBenefitCoverageSelected, finished.mobileNumber];
  };
  expect(covered('01/01/2003')).toEqual(['Yes', '9822014321']);
  expect(covered('01/01/2020')).toEqual(['No', '']);
});

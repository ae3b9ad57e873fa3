/*
 * Checks how two sets of changes to one quote are combined, and how gaps in a reply are filled
 * from known values. Most merge cases give both sides the same earlier version, `BASE`, so a value
 * counts as changed only where a side departs from it. People in lists are matched by name or by
 * relation and birth date, which is why the sample people differ in just these fields. The later
 * cases cover outdated dependent fields, replaying a change, and files that are kept only as
 * hashes.
 */
import { applyChange, Change, fillReplyGaps, mergeChanges, withHashedLongTexts } from './merge';

const ROHAN = { relationshipWithProposer: 'Son', firstName: 'Rohan', dateOfBirth: '02/05/2012' };
const KABIR = { relationshipWithProposer: 'Son', firstName: 'Kabir', dateOfBirth: '07/01/2015' };
/**
 * Shares a birth date with `ROHAN`, so in a list with both of them the date identifies neither,
 * and only the names can match.
 */
const TWIN = { ...ROHAN, firstName: 'Arnav' };
const NAMELESS = { relationshipWithProposer: 'Son', firstName: '' };
const ASTHMA = [{ nameOfIllness: 'Asthma' }];
const BASE = {
  city: 'Pune',
  home: { street: '14 Hill Road', floor: '2' },
  people: [{ ...ROHAN, height: 140 }, KABIR] as object[],
};
type Quote = Partial<typeof BASE>;

/** Merges the changes of both sides to the same quote. */
function merged(mine: Quote, theirs: Quote) {
  // Spreading over `BASE` lets a case name only the fields that a side changes. The others count
  // as unchanged.
  const change = (is: Quote) => ({ previous: BASE as Quote, current: { ...BASE, ...is } });
  return mergeChanges(change(mine), change(theirs));
}

// Lists merge entry by entry only if all versions have matching people in the same order. Rohit is
// still Rohan because relation and birth date agree, so he gets the illness from the other side.
// With another number of people, the list is taken as one value.
it.each<[string, Quote, Quote, Quote]>([
  [
    'a value that only one side has changed',
    { city: 'Agra' },
    { home: BASE.home },
    { city: 'Agra' },
  ],
  [
    'two fields of one group',
    { home: { street: '14 Hill Road', floor: '3' } },
    { home: { street: '15 Hill Road', floor: '2' } },
    { home: { street: '15 Hill Road', floor: '3' } },
  ],
  [
    'the removal of an address line',
    { city: 'Agra' },
    { home: { street: '14 Hill Road' } as typeof BASE.home },
    { city: 'Agra', home: { street: '14 Hill Road', floor: '' } },
  ],
  [
    'two answers about the same people',
    { people: [{ ...ROHAN, height: 142 }, KABIR] },
    { people: [{ ...ROHAN, height: 140, illnesses: ASTHMA }, KABIR] },
    { people: [{ ...ROHAN, height: 142, illnesses: ASTHMA }, KABIR] },
  ],
  [
    'a new illness and a corrected birth date',
    { people: [{ ...ROHAN, height: 140, illnesses: ASTHMA }, KABIR] },
    { people: [{ ...ROHAN, height: 140, dateOfBirth: '03/05/2012' }, KABIR] },
    { people: [{ ...ROHAN, height: 140, dateOfBirth: '03/05/2012', illnesses: ASTHMA }, KABIR] },
  ],
  [
    'a new illness of a person who is renamed',
    { people: [{ ...ROHAN, firstName: 'Rohit', height: 140 }, KABIR] },
    { people: [{ ...ROHAN, height: 140, illnesses: ASTHMA }, KABIR] },
    { people: [{ ...ROHAN, firstName: 'Rohit', height: 140, illnesses: ASTHMA }, KABIR] },
  ],
  [
    'another number of people',
    { city: 'Agra' },
    { people: [ROHAN] },
    { people: [ROHAN], city: 'Agra' },
  ],
  ['the same change in other capitals', { city: 'AGRA' }, { city: 'Agra' }, { city: 'AGRA' }],
])('keeps %s', (_, mine, theirs, both) => {
  expect(merged(mine, theirs)).toEqual({ value: { ...BASE, ...both }, conflicts: [] });
});

// People who can't be matched make the whole list one value, so the conflict is "people" and not a
// path inside an entry. Rohit has both a new name and a new birth date here, which leaves nothing
// to match him by.
it.each<[string, Quote, Quote, string]>([
  ['a field', { city: 'Agra' }, { city: 'Goa' }, 'city'],
  [
    'a person who is replaced on one side, and ill on the other',
    { people: [{ ...ROHAN, firstName: 'Rohit', dateOfBirth: '09/09/2013' }, KABIR] },
    { people: [{ ...ROHAN, height: 140, illnesses: ASTHMA }, KABIR] },
    'people',
  ],
  [
    'one of two twins, who may be the other twin now',
    { people: [{ ...ROHAN, firstName: 'Rohit' }, TWIN] },
    { people: [{ ...ROHAN, illnesses: ASTHMA }, TWIN] },
    'people',
  ],
  [
    'a person without a name who was replaced',
    { people: [{ ...NAMELESS, dateOfBirth: '02/05/2012', illnesses: ASTHMA }] },
    { people: [{ ...NAMELESS, dateOfBirth: '07/01/2015' }] },
    'people',
  ],
])(
  "takes the other side's value, and returns a conflict, when both have changed %s",
  (_, mine, theirs, name) => {
    expect(merged(mine, theirs)).toEqual({ value: { ...BASE, ...theirs }, conflicts: [name] });
  },
);

it('compares each side only with its own earlier version', () => {
  const mine = { previous: { name: 'ASHA', feet: 5 }, current: { name: 'ASHA', feet: 5 } };
  const theirs = { previous: { name: 'Asha' }, current: { name: 'Usha' } };
  // "ASHA" and "Asha" are never compared as a change. `feet` stays because their side lacks it in
  // both versions, which counts as unchanged.
  expect(mergeChanges<object>(mine, theirs, { name: 'Usha', feet: 5 })).toEqual({
    value: { name: 'Usha', feet: 5 },
    conflicts: [],
  });
});

it('keeps the people if a reply omits all of them', () => {
  const [mine, without] = [
    { previous: BASE, current: BASE },
    { ...BASE, people: [] },
  ];
  // The third argument still has people with relations, so the empty list counts as an incomplete
  // reply. In the next check it is empty as well, and the removal is accepted.
  expect(mergeChanges(mine, { previous: BASE, current: without }, BASE).value).toEqual(BASE);
  expect(mergeChanges(mine, { previous: BASE, current: without }, without).value).toEqual(without);
});

it('removes an address line that the saved quote no longer has, although gaps are filled in', () => {
  const current: Quote = { ...BASE, home: { street: '14 Hill Road' } as typeof BASE.home };
  const mine: Change<Quote> = { previous: BASE, current: BASE };
  // Filling the gaps puts floor "2" back into the third argument. The merge must therefore look
  // for removals in `current`, which has no floor.
  const { home } = mergeChanges(
    mine,
    { previous: BASE, current },
    fillReplyGaps(current, BASE),
  ).value;
  expect(home).toEqual({ street: '14 Hill Road', floor: '' });
});

const MOHAN = { relationshipWithProposer: 'Son', firstName: 'Mohan', dateOfBirth: '09/09/2013' };
// The first person has no name in the reply and is found by relation and birth date, the second by
// relation and name. If any person lacks a relation, relations are ignored for the whole
// comparison. Mohan matches nobody, so he gets no height from Rohan.
it.each<[string, Quote, Quote]>([
  [
    'an address line',
    { home: { street: '15 Hill Road' } as typeof BASE.home },
    { home: { street: '15 Hill Road', floor: '2' } },
  ],
  [
    'details of the same people',
    {
      people: [
        { ...ROHAN, firstName: '', weight: 35 },
        { ...KABIR, dateOfBirth: undefined },
      ],
    },
    { people: [{ ...ROHAN, height: 140, weight: 35 }, KABIR] },
  ],
  [
    'relations',
    { people: [ROHAN, KABIR].map(({ firstName, dateOfBirth }) => ({ firstName, dateOfBirth })) },
    BASE,
  ],
  [
    'but not with details of another person',
    { people: [MOHAN, KABIR] },
    { people: [MOHAN, KABIR] },
  ],
  ['but not an empty list of people', { people: [] }, { people: [] }],
])('fills in what a reply omits: %s', (_, told, expected) => {
  expect(fillReplyGaps(told, BASE)).toEqual({ ...BASE, ...expected });
});

// A dependent field is dropped only if the field it depends on has changed under the same prefix.
// `nomineeCity` outdates `nomineeAddressPincode`, but not `pinCode`.
it.each<[string, object, object, object]>([
  [
    'another city has another PIN code',
    { city: 'Pune', pinCode: '411038', street: '14 Hill Road' },
    { city: 'Agra' },
    { city: 'Agra', street: '14 Hill Road' },
  ],
  [
    'another street may have another PIN code',
    { address1: '14 Hill Road', city: 'Pune', pinCode: '411038' },
    { address1: '2 Fort Road', city: 'Pune' },
    { address1: '2 Fort Road', city: 'Pune' },
  ],
  [
    'another city may lie in another state',
    { city: 'Pune', state: 'Maharashtra' },
    { city: 'Agra' },
    { city: 'Agra' },
  ],
  [
    'the PIN code of another person stays',
    { city: 'Pune', pinCode: '411038', nomineeCity: 'Agra', nomineeAddressPincode: '282001' },
    { city: 'Pune', nomineeCity: 'Pune' },
    { city: 'Pune', pinCode: '411038', nomineeCity: 'Pune' },
  ],
  [
    'another start date has another end date',
    { policyStartDate: '01/02/2027', policyEndDate: '31/01/2028' },
    { policyStartDate: '01/03/2027' },
    { policyStartDate: '01/03/2027' },
  ],
  [
    'another file has other contents',
    { fileName: 'a.pdf', uploadForm: 'QQ==' },
    { fileName: 'b.pdf' },
    { fileName: 'b.pdf' },
  ],
  [
    'another premium has other taxes',
    { premium: 500, cgst: 45 },
    { premium: 600 },
    { premium: 600 },
  ],
])('does not fill in values that are outdated: %s', (_, known, told, expected) => {
  expect(fillReplyGaps(told, known)).toEqual(expected);
  // The same applies to a merge, if the saved quote never had the value.
  const previous = Object.fromEntries(
    Object.keys(told).map((name) => [name, known[name as never]]),
  );
  // This side must be unchanged, because a value that the user has just edited would not be
  // dropped as outdated.
  const mine = { previous: known, current: known };
  expect(mergeChanges(mine, { previous, current: told }, fillReplyGaps(told, known)).value).toEqual(
    expected,
  );
});

it('makes the same change to another version', () => {
  const change = { previous: { a: 1, b: 1 }, current: { a: 2, b: 1 } };
  // The given value acts as the other side of a merge: `a` is still 1 there and becomes 2, while
  // `b` already differs and stays 3.
  expect(applyChange(change, { a: 1, b: 3 })).toEqual({ a: 2, b: 3 });
});

it('recognises a file by its hash', () => {
  // 3001 characters are enough to be treated as a file. The variants have equal lengths, so only
  // the hash tells them apart.
  const file = (end: string) => ({ form60: 'x'.repeat(3000) + end });
  const theirs = { previous: withHashedLongTexts(file('a')), current: file('a') };
  const mine = (end: string) => ({ previous: withHashedLongTexts(file('a')), current: file(end) });
  expect(JSON.stringify(theirs.previous).length).toBeLessThan(50);
  // Their full text "a" equals its stored hash and counts as unchanged, so "b" wins. The result
  // has the full contents, not a hash.
  expect(mergeChanges(mine('b'), theirs).value).toEqual(file('b'));
  expect(mergeChanges(mine('a'), { previous: theirs.previous, current: file('c') }).value).toEqual(
    file('c'),
  );
});

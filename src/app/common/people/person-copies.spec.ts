/*
 * Checks how two copies of one person are brought into line, by comparing each field with its
 * earlier value.
 */
import { syncPersonCopies } from './person-copies';

type Name = string | undefined;

// Each row has the first copy's name now and before, the same for the second, and both results.
// Clearing "Mehta" counts as a change, so '' is copied, while a name that was empty before is
// filled in.
it.each<[string, [now: Name, before?: Name], [now: Name, before: Name], [Name, Name]]>([
  ['a correction in the first', ['Arvind', 'Arwind'], ['Arwind', 'Arwind'], ['Arvind', 'Arvind']],
  ['a correction in the second', ['Arwind', 'Arwind'], ['Arvind', 'Arwind'], ['Arvind', 'Arvind']],
  ['a cleared field', ['', 'Mehta'], ['Mehta', 'Mehta'], ['', '']],
  ['a value that only one of them has', ['', ''], ['Arvind', 'Arvind'], ['Arvind', 'Arvind']],
  ['a value that neither has', ['', ''], [undefined, undefined], ['', '']],
  [
    'a difference in an old quote, which stays',
    ['Asha', 'Asha'],
    ['Usha', 'Usha'],
    ['Asha', 'Usha'],
  ],
])('syncs two copies of a person: %s', (_, [now, before], [otherNow, otherBefore], told) => {
  const [one, other] = [{ name: now }, { name: otherNow }];
  syncPersonCopies(
    ['name'],
    { now: one, before: { name: before } },
    { now: other, before: { name: otherBefore } },
  );
  expect([one.name, other.name]).toEqual(told);
});

// Without `before`, a filled field counts as changed, so "Arvind" replaces "Arwind". The empty
// last name doesn't, so it takes "Rao".
it('fills in the empty fields of a new person, and copies the others', () => {
  const joined = { firstName: 'Arvind', lastName: '' };
  const proposer = { firstName: 'Arwind', lastName: 'Rao' };
  syncPersonCopies(
    ['firstName', 'lastName'],
    { now: joined },
    { now: proposer, before: { ...proposer } },
  );
  expect([joined, proposer]).toEqual(Array(2).fill({ firstName: 'Arvind', lastName: 'Rao' }));
});

import { syncPersonCopies } from './person-copies';

type Name = string | undefined;

it.each<[string, [now: Name, before?: Name], [now: Name, before: Name], [Name, Name]]>([
  ['a correction of the first', ['Arvind', 'Arwind'], ['Arwind', 'Arwind'], ['Arvind', 'Arvind']],
  ['a correction of the second', ['Arwind', 'Arwind'], ['Arvind', 'Arwind'], ['Arvind', 'Arvind']],
  ['what was taken away', ['', 'Mehta'], ['Mehta', 'Mehta'], ['', '']],
  ['what is known of one only', ['', ''], ['Arvind', 'Arvind'], ['Arvind', 'Arvind']],
  ['what nobody knows', ['', ''], [undefined, undefined], ['', '']],
  ['what differs in an old quote', ['Asha', 'Asha'], ['Usha', 'Usha'], ['Asha', 'Usha']],
])('tells alike of one person: %s', (_, [now, before], [otherNow, otherBefore], told) => {
  const [one, other] = [{ name: now }, { name: otherNow }];
  syncPersonCopies(
    ['name'],
    { now: one, before: { name: before } },
    { now: other, before: { name: otherBefore } },
  );
  expect([one.name, other.name]).toEqual(told);
});

it('fills in whoever has just joined, and takes what was typed about them', () => {
  const joined = { firstName: 'Arvind', lastName: '' };
  const proposer = { firstName: 'Arwind', lastName: 'Rao' };
  syncPersonCopies(
    ['firstName', 'lastName'],
    { now: joined },
    { now: proposer, before: { ...proposer } },
  );
  expect([joined, proposer]).toEqual(Array(2).fill({ firstName: 'Arvind', lastName: 'Rao' }));
});

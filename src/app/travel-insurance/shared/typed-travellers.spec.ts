/*
 * Checks that unsent entries follow their travellers when the group changes. Each case opens the
 * helper on a fake record, replaces the travellers, calls `keep` with the old places of those who
 * travel now, and opens the helper again to read the result. In the first case, places 0 and 2
 * remain, so Rohan moves from place 2 to place 1.
 */
import { peopleOf } from '../../common/people/relations';
import { Changes, QuoteNotes } from '../../common/session/page-models';
import { asInsured, Traveller } from './travellers';
import { TypedTravellers } from './typed-travellers';

const bornOn = (births: string[]) => births.map((dateOfBirth) => ({ dateOfBirth }) as Traveller);

/** On their page, Sunita and Rohan were typed at the places 1 and 2. */
it.each<[string, string[], number[], string[], string[]]>([
  ['one stays at home', ['', '', ''], [0, 2], ['', ''], ['', 'Rohan']],
  ['one makes room for another', ['', '', ''], [0, 2, 3], ['', '', ''], ['', 'Rohan', '']],
  ['a birth date was wrong', ['1978', '1981', '2012'], [0, 1], ['1978', '1982'], ['', 'Sunita']],
  ['both stay at home', ['', '', ''], [0], [''], ['']],
])('whoever travels keeps what was typed: %s', (_, before, places, now, names) => {
  let travellers = bornOn(before);
  const [, { id: sunita }, { id: rohan }] = peopleOf(asInsured(travellers));
  const typedAs = (name: string): Changes => ({ firstName: [name, ''] });
  const people = { [sunita]: typedAs('Sunita'), [rohan]: typedAs('Rohan') };
  const record = {
    notes: { drafts: { '/trip/who people': { people } } } as QuoteNotes,
    note: (changes: QuoteNotes) => void Object.assign(record.notes, changes),
    product: { root: '/trip' },
    // Reads the variable at each call, so assigning `travellers` later changes what the record
    // returns.
    value: () => ({ travellers }),
  } as unknown as ConstructorParameters<typeof TypedTravellers<{ travellers: Traveller[] }>>[0];
  const open = () => new TypedTravellers(record, 'who', (trip) => trip.travellers);

  const typed = open();
  expect(typed.before.map(({ firstName }) => firstName ?? '')).toEqual(['', 'Sunita', 'Rohan']);
  travellers = bornOn(now);
  typed.keep(record.value(), places);
  expect(open().before.map(({ firstName }) => firstName ?? '')).toEqual(names);
  // `keep` leaves the draft's key with the value undefined when nothing is kept, so the values are
  // checked and not the keys.
  expect(Object.values(record.notes.drafts!).some(Boolean)).toBe(names.some(Boolean));
});

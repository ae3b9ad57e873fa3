/*
 * Checks that renameNominees, which writes into the nominee's own record, follows a person whose
 * name or birth date differs between two family lists. Names match regardless of case, and birth
 * dates count where both are known.
 */
import { nomineeIn, renameNominees } from './nominees';

const someone = (name: string, dateOfBirth = '') => {
  const [firstName, lastName = '.'] = name.split(' ');
  return { firstName, lastName, dateOfBirth };
};
const FAMILY = [someone('Arvind Mehta', '14/03/1978'), someone('Sunita Mehta', '02/11/1981')];

it.each([
  ['with the birth date', 'Sunita Mehta 02/11/1981', 'Sunitha Mehta 02/11/1981'],
  ['without one', 'Sunita Mehta', 'Sunitha Mehta'],
  ['in capitals', 'SUNITA MEHTA 02/11/1981', 'Sunitha Mehta 02/11/1981'],
  ['a namesake', 'Sunita Mehta 01/01/1950', 'Sunita Mehta 01/01/1950'],
  ['somebody else', 'Mohan Mehta', 'Mohan Mehta'],
  ['without a last name', 'Sunita .', 'Sunita .'],
  ['nobody', ' ', ' '],
])('a nominee %s: "%s" becomes "%s"', (_, was, is) => {
  // "Sunita Mehta" has no third piece, so born is undefined. The match then rests on the name, and
  // no date is filled in.
  const [first, last, born] = was.split(' ');
  const part = { first, last, born };
  const renamed = [FAMILY[0], { ...FAMILY[1], firstName: 'Sunitha' }];
  renameNominees([nomineeIn(part, 'first', 'last', 'born')], FAMILY, renamed);
  expect(part).toEqual(
    Object.fromEntries(['first', 'last', 'born'].map((f, i) => [f, is.split(' ')[i]])),
  );
});

it.each([
  ['somebody gets a last name', [someone('Sunita')], [someone('Sunita Rao')], 'Sunita Rao'],
  [
    'a birth date is corrected',
    [someone('Sunita', '1/1/81')],
    [someone('Sunita', '2/1/81')],
    'Sunita . 2/1/81',
  ],
  ['a name is taken back', [someone('Sunita')], [someone('')], 'Sunita .'],
  ['somebody joins the family', [undefined], [someone('Uma')], 'Sunita .'],
])('follows when %s', (_, before, now, is) => {
  const part = { ...someone('Sunita', before[0]?.dateOfBirth) };
  renameNominees([nomineeIn(part, 'firstName', 'lastName', 'dateOfBirth')], before, now);
  expect(Object.values(part).join(' ').trim()).toBe(is);
});

it('keeps whom the form has just named: husband and wife have changed places', () => {
  const [arvind, sunita] = FAMILY;
  // Copies the person, because a rename would otherwise write into the shared FAMILY.
  const nominee = (one: typeof arvind) =>
    nomineeIn({ ...one }, 'firstName', 'lastName', 'dateOfBirth');
  const typed = nominee(arvind);
  // The earlier nominee was Sunita and the current one is Arvind, so the form has just changed it
  // and it is skipped. Without this last list, Arvind would match the old family and become
  // Sunita.
  renameNominees([typed], [arvind], [sunita], [nominee(sunita)]);
  expect(typed.part).toEqual(arvind);
});

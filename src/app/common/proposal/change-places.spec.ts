/*
 * Checks who takes which place when somebody in the family is typed over the proposer. Each row
 * has the family before, as typed and as expected, in short texts that one helper turns into
 * people.
 */
import { LISTS } from '../../../environments/lists';
import { changePlaces } from './change-places';

const BORN: Record<string, string> = {
  Arvind: '14/03/1978',
  Sunita: '02/11/1981',
  Isha: '05/02/2001',
  Rohan: '21/06/2004',
  Ramesh: '01/01/1950',
};

/** "Arvind Self, Sunita Spouse" */
const family = (text: string) =>
  text.split(', ').map((one) => {
    // The rest is joined again, because "Father in Law" has spaces too. "Sunita " gives an empty
    // relation.
    const [firstName, ...relation] = one.split(' ');
    return {
      firstName,
      dateOfBirth: BORN[firstName],
      gender: ['Sunita', 'Isha'].includes(firstName) ? 'Female' : 'Male',
      relationshipWithProposer: relation.join(' '),
    };
  });

// In the first row Sunita is there twice and Arvind nowhere, so he takes her old place as Spouse.
// The last two rows give undefined: Isha wasn't in the family, and in the other nobody is typed
// twice.
it.each([
  ['Arvind Self, Sunita Spouse', 'Sunita Self, Sunita Spouse', 'Sunita Self, Arvind Spouse'],
  [
    'Arvind Self, Sunita Spouse, Rohan Son, Ramesh Father',
    'Sunita Self, Sunita Spouse, Rohan Son, Ramesh Father',
    'Sunita Self, Arvind Spouse, Rohan Son, Ramesh Father in Law',
  ],
  // Nobody knows whether Sunita is the daughter's mother.
  [
    'Arvind Self, Sunita Spouse, Isha Daughter',
    'Isha Self, Sunita Spouse, Isha Daughter',
    'Isha Self, Sunita , Arvind Father',
  ],
  // The price was refused, and the form enters the same once more.
  ['Sunita Self, Arvind Spouse', 'Sunita Self, Sunita Spouse', 'Sunita Self, Arvind Spouse'],
  ['Arvind Self, Sunita Spouse', 'Isha Self, Sunita Spouse', undefined],
  ['Arvind Self, Sunita Spouse', 'Sunita Self, Arvind Spouse', undefined],
])('of %s, typed as %s, become %s', (before, typed, expected) => {
  const changed = changePlaces(family(typed), family(before), LISTS.TRV_ProposerRelationShipsList);
  expect(changed).toEqual(expected && family(expected));
});

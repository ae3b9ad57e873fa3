/*
 * Checks that a nominee who was copied from a person in the record follows later corrections of
 * that person, while details of their own stay as they are. People are written as short texts,
 * which a helper turns into objects. The first table tests the updater alone, with the people
 * before and after a change. The second runs the whole synchronisation on a record, where the
 * relations and the state in which the form opened also count.
 */
import { PersonDetails, UpdateNominee } from '../product/product-nominees';
import { createNomineeUpdater, syncNomineesWithPeople } from './nominees';

/** "Sunita Mehta 1981 Female", "Arvind_Kumar Mehta" */
function person(text: string): PersonDetails {
  // Splits at each single space, so two spaces in a row give an empty last name: 'Sunita  1981'
  // becomes 'Sunita', '' and '1981'. An underscore stands for a space within a name.
  const [firstName, lastName, dateOfBirth, gender] = text
    .split(' ')
    .map((word) => word.replace('_', ' '));
  // Words left out at the end become undefined, as the gender does in 'Sunitha Mehta 1981'.
  return { firstName, lastName, dateOfBirth, gender };
}
const people = (text: string) => text.split(', ').map(person);

const SUNITA = 'Sunita Mehta 1981 Female';
const ISHA = 'Isha Mehta 2001 Female';
/**
 * They differ only in their first names, so the other details can't tell which twin is the
 * nominee.
 */
const TWINS = 'Rohan Mehta 2001 Male, Aarav Mehta 2001 Male';

// Columns: name, nominee, people before, people now, expected nominee. Only details that agree
// with the person before are replaced. For example, the nominee in capitals gets the new first
// name 'Sunitha' but keeps 'MEHTA' and 'FEMALE', which weren't corrected. The gender 'Other',
// which differs from the person's, stays when that person's gender changes to 'Male'.
it.each([
  ['whose name is corrected', SUNITA, SUNITA, 'Sunitha Rao 1981 Female', 'Sunitha Rao 1981 Female'],
  ['whose name and birth date are both corrected', SUNITA, SUNITA, ISHA, ISHA],
  [
    'whom the KYC register knows without a last name',
    SUNITA,
    SUNITA,
    'Sunita . 1981 Female',
    'Sunita . 1981 Female',
  ],
  [
    'whom a back end saves in capitals',
    SUNITA.toUpperCase(),
    SUNITA,
    'Sunitha Mehta 1981 Female',
    'Sunitha MEHTA 1981 FEMALE',
  ],
  [
    'who has another name than the insured person',
    'Sunitha Mehta 1981 Female',
    SUNITA,
    'Sunita Rao 1981 Female',
    'Sunitha Mehta 1981 Female',
  ],
  [
    'who has another last name in the record, or none yet',
    'Sunita Rao 1981 Female',
    SUNITA,
    'Sunita Mehta 1982 Female',
    'Sunita Rao 1982 Female',
  ],
  [
    'whose insured person was replaced by another one',
    'Sunita Rao 1981 Female',
    SUNITA,
    'Meena Iyer 1982 Female',
    'Sunita Rao 1981 Female',
  ],
  [
    'who is a namesake',
    'Sunita Mehta 1950 Female',
    SUNITA,
    'Sunitha Mehta 1981 Female',
    'Sunita Mehta 1950 Female',
  ],
  [
    'whose gender the user has changed',
    'Sunita Mehta 1981 Other',
    SUNITA,
    'Sunitha Mehta 1981 Male',
    'Sunitha Mehta 1981 Other',
  ],
  [
    'who is one of twins, both of whom are renamed',
    'Aarav Mehta 2001 Male',
    TWINS,
    'Rohit Mehta 2001 Male, Arav Mehta 2001 Male',
    'Arav Mehta 2001 Male',
  ],
  ['whose gender is corrected', SUNITA, SUNITA, 'Sunita Mehta 1981 Male', 'Sunita Mehta 1981 Male'],
  [
    'whose gender is missing in the new entry',
    SUNITA,
    SUNITA,
    'Sunitha Mehta 1981',
    'Sunitha Mehta 1981 Female',
  ],
  ['who has no last name after all', SUNITA, SUNITA, 'Sunita  1981', 'Sunita  1981 Female'],
  [
    'whose name a back end splits at another place',
    'Rohan Kumar_Mehta 2001',
    'Rohan_Kumar Mehta 2001',
    'Rohit_Kumar Mehta 2001',
    'Rohit_Kumar Mehta 2001',
  ],
  ['who has only changed places', SUNITA, `${ISHA}, ${SUNITA}`, `${SUNITA}, ${ISHA}`, SUNITA],
  ['who has no details yet', '', ' . 1981 Female', SUNITA, ''],
])('corrects only copied details of a nominee %s', (_, nominee, before, now, expected) => {
  const named = person(nominee);
  const follow = createNomineeUpdater(people(before), people(now));
  // The updater's result is laid over the nominee, so details that it doesn't return keep their
  // old values.
  expect({ ...named, ...follow(named) }).toMatchObject(person(expected));
});

const ARVIND = 'Arvind Mehta 1978 Male';
const SUNITHA = 'Sunitha Mehta 1981 Female';

interface Sale {
  people: (PersonDetails & { relationshipWithProposer: string })[];
  nominee: PersonDetails;
}
const PRODUCT = {
  people: (record: Sale) => record.people,
  nominees: {
    // Writes the changes into the record's own nominee, which is why the test can read the result
    // from the record.
    updateEach: ({ nominee }: Sale, follow: UpdateNominee) =>
      void Object.assign(nominee, follow(nominee)),
  },
};
/**
 * The first person is Self and any other is the spouse. Swapping two people in the text therefore
 * swaps their names but not the order of the relations.
 */
const sale = (all: string, nominee: string): Sale => ({
  people: people(all).map((one, at) => ({
    ...{ ...one, relationshipWithProposer: at ? 'Spouse' : 'Self' },
  })),
  nominee: person(nominee),
});

// Columns: name, sale before, sale now, expected first name. In the swapped couple, the nominee is
// the spouse. That is Sunita before and Arvind afterwards, so Arvind is expected, whether or not
// the form has already changed the nominee. In the third case, the nominee Arvind was the proposer
// before, but must not turn into the new proposer Sunita.
it.each([
  [
    'of a couple whose names were swapped, if another form has the nominee',
    sale(`${ARVIND}, ${SUNITA}`, SUNITA),
    sale(`${SUNITA}, ${ARVIND}`, SUNITA),
    'Arvind',
  ],
  [
    'of a couple whose names were swapped, if the same form has changed the nominee',
    sale(`${ARVIND}, ${SUNITA}`, SUNITA),
    sale(`${SUNITA}, ${ARVIND}`, ARVIND),
    'Arvind',
  ],
  ['who is the husband of a new proposer', sale(ARVIND, ISHA), sale(SUNITA, ARVIND), 'Arvind'],
  [
    'who was corrected since the form opened',
    sale(`${ARVIND}, ${SUNITHA}`, SUNITHA),
    sale(`${ARVIND}, Sunidhi Mehta 1981 Female`, SUNITHA),
    'Sunidhi',
  ],
  [
    'whom the form writes again with the old name',
    sale(`${ARVIND}, ${SUNITHA}`, SUNITHA),
    sale(`${ARVIND}, Sunidhi Mehta 1981 Female`, SUNITA),
    'Sunidhi',
  ],
])('updates a nominee %s', (_, before, record, expected) => {
  // A couple's form always opened with Sunita. In the last two cases, she had become Sunitha
  // before this change, so the form may still write the name it opened with: 'Sunita' must become
  // 'Sunidhi' too. With a single person, nothing changed after opening.
  const opened = before.people.length > 1 ? sale(`${ARVIND}, ${SUNITA}`, SUNITA) : before;
  syncNomineesWithPeople(PRODUCT, record, before, opened);
  expect(record.nominee.firstName).toBe(expected);
});

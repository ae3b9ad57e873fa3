/*
 * Checks what becomes of a nominee when the insured people are corrected, replaced or change
 * places. Short texts are turned into people, and followerOf gets the list before and the list
 * now. The function it returns is called with the nominee, and its changes are laid over that
 * nominee before the comparison with the expected person.
 */
import { followerOf } from './nominees';
import { Known } from './product-nominees';

/** "Sunita Mehta 1981 Female". "buys": the proposer, where only that one has a nominee. */
function person(text: string): Known {
  // Single spaces part the fields, so a last name of two words has to be written as one:
  // "KumarMehta". A leading space gives an empty first name, and an empty text leaves all later
  // fields undefined.
  const [firstName, lastName, dateOfBirth, gender, buys] = text.split(' ');
  return { firstName, lastName, dateOfBirth, gender, ...(buys && { isProposer: true }) };
}
/**
 * The order counts, because followerOf pairs the two lists by place.
 */
const people = (text: string) => text.split(', ').map(person);

const SUNITA = 'Sunita Mehta 1981 Female';
const ARVIND = 'Arvind Mehta 1978 Male';
const ISHA = 'Isha Mehta 2001 Female';
const SONS = 'Rohan Mehta 2001 Male, Aarav Mehta 2004 Male';
/**
 * Both have the birth date 2001, so only the name tells them apart: Aarav is followed to 2002 when
 * both dates change, but is expected to stay as he was when both names do.
 */
const TWINS = 'Rohan Mehta 2001 Male, Aarav Mehta 2001 Male';

// After the title come the nominee, the people before, the people now and the nominee expected.
// What was typed stays: with the gender "Other" beside an insured "Female", a correction to
// "Sunitha" and "Male" changes the first name only.
it.each([
  ['whose name is corrected', SUNITA, SUNITA, 'Sunitha Rao 1981 Female', 'Sunitha Rao 1981 Female'],
  [
    'whose birth date is corrected',
    SUNITA,
    SUNITA,
    'SUNITA Rao 1980 Female',
    'SUNITA Rao 1980 Female',
  ],
  [
    'who is corrected while somebody else leaves',
    SUNITA,
    `${ISHA}, ${SUNITA}`,
    'Sunitha Mehta 1981 Female',
    'Sunitha Mehta 1981 Female',
  ],
  ['in whose place somebody else comes', SUNITA, SUNITA, ISHA, SUNITA],
  ['whose wife buys in his place', ARVIND, `${ARVIND}, ${ISHA}`, `${SUNITA}, ${ISHA}`, ARVIND],
  [
    'of whom the gender was wrong',
    SUNITA,
    SUNITA,
    'Sunita Mehta 1981 Male',
    'Sunita Mehta 1981 Male',
  ],
  [
    'whom the KYC register knows without a last name',
    SUNITA,
    SUNITA,
    'Sunita . 1981 Female',
    'Sunita . 1981 Female',
  ],
  [
    'whom a back end writes in capitals',
    SUNITA.toUpperCase(),
    SUNITA,
    'Sunitha Mehta 1981 Female',
    'Sunitha MEHTA 1981 FEMALE',
  ],
  [
    'with another name than the insured one',
    'Sunitha Mehta 1981 Female',
    SUNITA,
    'Sunita Rao 1981 Female',
    'Sunitha Mehta 1981 Female',
  ],
  [
    'who is a namesake',
    'Sunita Mehta 1950 Female',
    SUNITA,
    'Sunitha Mehta 1981 Female',
    'Sunita Mehta 1950 Female',
  ],
  [
    'whose gender was typed',
    'Sunita Mehta 1981 Other',
    SUNITA,
    'Sunitha Mehta 1981 Male',
    'Sunitha Mehta 1981 Other',
  ],
  [
    'who is the second son',
    'Aarav Mehta 2004 Male',
    SONS,
    'Rohan Rao 2002 Male, Arav Rao 2004 Male',
    'Arav Rao 2004 Male',
  ],
  [
    'who is a twin',
    'Aarav Mehta 2001 Male',
    TWINS,
    'Rohan Mehta 2002 Male, Aarav Mehta 2002 Male',
    'Aarav Mehta 2002 Male',
  ],
  [
    'who is one of twins, both called otherwise now',
    'Aarav Mehta 2001 Male',
    TWINS,
    'Rohit Mehta 2001 Male, Arav Mehta 2001 Male',
    'Aarav Mehta 2001 Male',
  ],
  [
    'whose brother leaves',
    'Aarav Mehta 2004 Male',
    SONS,
    'Aarav Mehta 2005 Male',
    'Aarav Mehta 2005 Male',
  ],
  [
    'who leaves, and a brother takes the place',
    'Rohan Mehta 2001 Male',
    SONS,
    'Aarav Mehta 2004 Male,  . 2009 Male',
    'Rohan Mehta 2001 Male',
  ],
  [
    'of a couple who change places',
    SUNITA,
    `${ARVIND} buys, ${SUNITA}`,
    `${SUNITA} buys, ${ARVIND}`,
    ARVIND,
  ],
  [
    'of such a couple, whose husband gets his whole name',
    SUNITA,
    `${ARVIND} buys, ${SUNITA}`,
    `${SUNITA} buys, Arvind KumarMehta 1978 Male`,
    'Arvind KumarMehta 1978 Male',
  ],
  [
    'of such a couple, whose wife gets another birth date',
    SUNITA,
    `${ARVIND} buys, ${SUNITA}`,
    `Sunita Mehta 1982 Female buys, ${ARVIND}`,
    ARVIND,
  ],
  [
    'of such a couple, whose wife is told of as the proposer first',
    SUNITA,
    `${ARVIND} buys, ${SUNITA}`,
    `${SUNITA} buys, ${SUNITA}`,
    ARVIND,
  ],
  [
    'of such a couple, before her birth date is corrected',
    SUNITA,
    `${ARVIND} buys, ${SUNITA}`,
    `Sunita Mehta 1978 Male buys, ${SUNITA}`,
    ARVIND,
  ],
  [
    'of such a couple, in whose place a daughter comes',
    SUNITA,
    `${ARVIND} buys, ${SUNITA}`,
    `${SUNITA} buys, ${ISHA}`,
    ARVIND,
  ],
  [
    'of travellers who change places',
    SUNITA,
    `${ARVIND}, ${SUNITA}`,
    `${SUNITA}, ${ARVIND}`,
    SUNITA,
  ],
  ['who is nobody yet', '', ' . 1981 Female', SUNITA, ''],
])('a nominee %s', (_, nominee, before, now, expected) => {
  const named = person(nominee);
  const follow = followerOf(people(before), people(now));
  // Fields that the changes leave out keep the nominee's own values. toMatchObject ignores further
  // properties of the result, so a row compares only what person sets.
  expect({ ...named, ...follow(named) }).toMatchObject(person(expected));
});

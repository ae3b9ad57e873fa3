/*
 * Checks how people in a changed record are paired with their previous entries, and which of them
 * may now be somebody else. Short texts are parsed into people, so that a table row can hold a
 * whole family before and after a change. The first table runs pairing and name comparison
 * together, the second compares names alone, and the third looks at the pairing alone, so a
 * failure in the first can be narrowed down with the other two.
 */
import { PolicyPerson } from '../product/product-people';
import { matchPreviousPeople } from './previous-entries';
import { findPossiblyReplacedPeople, mayBeSameName } from './renamed';

/** "Self Arvind_Mehta 1978 Male" */
function person(text: string): PolicyPerson {
  // Two spaces in a row give an empty name: "Self  1978 Male" has the birth date 1978 and no name.
  // Parts left out at the end are undefined, and a missing birth date or gender counts as
  // compatible with any other.
  const [relationshipWithProposer, name = '', dateOfBirth, gender] = text.split(' ');
  const [firstName, lastName] = name.split('_');
  return { relationshipWithProposer, firstName, lastName, dateOfBirth, gender };
}
const people = (text: string) => text.split(', ').map(person);

const COUPLE = 'Self Arvind_Mehta 1978 Male, Spouse Sunita_Mehta 1981 Female';
const SONS = 'Son Ravi 2010 Male, Son Dev 2012 Male';

// The last column has the current first names of those reported, in the order of the current list.
// Two sons who swap places are both reported, because the relations stay "Son,Son" and everybody
// has a name, so people are compared by index. If a son is removed, the relations differ and Dev
// is paired with Dev instead. A new "Self" is compared with the previous "Self" wherever they
// stand, which is why Sunita is told when she takes over as proposer.
it.each([
  ['no change', COUPLE, COUPLE, ''],
  ['another birth date', 'Self Raju 1980 Male', 'Self Raju 1981 Male', ''],
  ['a missing letter', 'Self Arvnd_Mehta 1978 Male', 'Self Arvind_Mehta 1978 Male', ''],
  ['a wrong letter', 'Self Arwind_Mehta 1978 Male', 'Self Arvind_Mehta 1978 Male', ''],
  ['another spelling', 'Self Sk_Basha 1978 Male', 'Self Shaik_Basha 1978 Male', ''],
  ['another spelling without a birth date', 'Self Sk_Basha 1978 Male', 'Self Shaik_Basha', ''],
  [
    'another spelling with another birth date',
    'Self Sk 1978 Male',
    'Self Shaik 1981 Male',
    'Shaik',
  ],
  ['another spelling with another gender', 'Self Sk 1978 Male', 'Self Shaik 1978 Female', 'Shaik'],
  [
    'a name that ends with the previous one',
    'Self Ram 1978 Male',
    'Self Vikram 1978 Male',
    'Vikram',
  ],
  ['the first entry of a name', 'Self  1978 Male', 'Self Arvind 1978 Male', ''],
  ['two swapped letters', 'Self Arvidn 1978 Male', 'Self Arvind 1978 Male', ''],
  ['another name with the same initial', 'Self Anil 1978 Male', 'Self Arvind 1978 Male', 'Arvind'],
  ['another name', 'Self Arvind 1978 Male', 'Self Vijay 1978 Male', 'Vijay'],
  [
    'parents in place of a couple',
    `${COUPLE}, ${SONS}`,
    'Father Arvind_Mehta 1978, Mother Leela 1950, Son Dev 2012 Male, Self Arvind_Mehta 1978',
    '',
  ],
  [
    'a new proposer, whose last name the others get',
    COUPLE,
    'Self Kamala_Bose 1978 Male, Spouse Sunita_Bose 1981 Female',
    'Kamala',
  ],
  ['the last name first', 'Self Arvind_Mehta 1978 Male', 'Self Mehta_Arvind 1978 Male', ''],
  ['a name that is nearly the same', 'Self Ajay 1978 Male', 'Self Vijay 1978 Male', 'Vijay'],
  [
    'swapped names of a couple',
    COUPLE,
    'Self Sunita_Mehta 1981 Female, Spouse Arvind_Mehta 1978 Male',
    'Sunita Arvind',
  ],
  ['swapped places of two sons', SONS, 'Son Dev 2012 Male, Son Ravi 2010 Male', 'Dev Ravi'],
  ['a person without a name in place of a son', SONS, 'Son Dev 2012 Male, Son', ''],
  [
    'another proposer among the same people',
    'Self Arvind 1978, Spouse Sunita 1981',
    'Spouse Arvind 1978, Self Sunita 1981',
    'Sunita',
  ],
  ['swapped names of two sons', SONS, 'Son Dev 2010 Male, Son Ravi 2012 Male', 'Dev Ravi'],
  ['the removal of a son', SONS, 'Son Dev 2012 Male', ''],
  ['the removal of a son while the other one gets a new birth date', SONS, 'Son Dev 2013 Male', ''],
  ['a new person in front of the others', SONS, `Daughter Isha 2008 Female, ${SONS}`, ''],
])('finds who may be another person after %s', (_, before, now, told) => {
  // Both functions take the current people first, although the rows list the earlier state first.
  const renamed = findPossiblyReplacedPeople(people(now), people(before));
  expect(renamed.map(({ current }) => current.firstName).join(' ')).toBe(told);
});

// "Mohd" passes because its letters occur in this order in "Mohammed". "Ram Mohan" and "Ram Rohan"
// share the initial r and differ in one letter, but fail because a wrong letter is excused only if
// all initials agree: r, m against r, r.
it.each([
  ['a wrong letter', 'Arwind Arvind, Sumita Sunita, Metha Mehta, Bina_Rai Bina_Roy', true],
  ['one or more missing letters', 'Arvnd Arvind, Mohd Mohammed, Raj Rajendra', true],
  ['other vowels', 'Dipak Deepak, Pooja Puja, Choudhury Chaudhary', true],
  [
    'letters that sound the same',
    'Laxmi Lakshmi, Geetha Gita, Sheikh Shaik, Muhamad Mohammed',
    true,
  ],
  [
    'another initial',
    'Mohan Rohan, Ajay Vijay, Asha Usha, Ram_Mohan Ram_Rohan, K_Anu K_Inu',
    false,
  ],
  ['two wrong letters', 'Sonu Sandeep, Anil Arvind, Desai Dubey', false],
  ['an h or a y that is pronounced', 'Mohan Meena, Rohan Rani, Devi Divya, Swati Sita', false],
  ['an empty name', ' Mehta, . Mehta, Mehta ', true],
])('tells another spelling from another name: %s', (_, pairs, expected) => {
  for (const pair of pairs.split(', ')) {
    // A space separates the two names, so an underscore stands for a space within a name. " Mehta"
    // gives an empty first name, and "Mehta " an empty second one.
    const [was, is] = pair.split(' ').map((name) => name.replace('_', ' '));
    expect([pair, mayBeSameName(was, is)]).toEqual([pair, expected]);
  }
});

// The last column has the previous first name for each current person. "David 2012" finds Dev by
// relation and birth date, "Dev 2013" by relation and name.
it.each([
  ['when others leave', SONS, 'Son Dev 2012 Male', ['Dev']],
  ['whose birth date is corrected as others leave', SONS, 'Son Dev 2013 Male', ['Dev']],
  ['who is renamed as others leave', SONS, 'Son David 2012 Male', ['Dev']],
  [
    'whose name was swapped with that of a brother',
    SONS,
    'Son Dev 2010, Son Ravi 2012',
    ['Ravi', 'Dev'],
  ],
  [
    'whose birth date was swapped with that of a brother, as their mother leaves',
    `Spouse Sunita 1981, ${SONS}`,
    'Son Ravi 2012, Son Dev 2010',
    ['Ravi', 'Dev'],
  ],
  ['who is renamed', SONS, 'Son Raju 2010 Male, Son Dev 2012 Male', ['Ravi', 'Dev']],
  [
    'whose relation is corrected',
    'Self Arvind 1978, Spouse Sunita 1981',
    'Spouse Arvind 1978, Self Sunita 1981',
    ['Arvind', 'Sunita'],
  ],
  [
    'who changes places',
    'Self Arvind 1978, Spouse Sunita 1981',
    'Self Sunita 1981, Spouse Arvind 1978',
    ['Arvind', 'Sunita'],
  ],
  ['who has only a birth date, which is corrected', '  1981', '  1985', ['']],
  ['when another person joins', SONS, `Self Arvind 1978 Male, ${SONS}`, [undefined, 'Ravi', 'Dev']],
])('finds the previous entry of a person %s', (_, before, now, formers) => {
  // An added person gives undefined, but a previous entry without a name gives '', so the two
  // cases stay distinct.
  expect(matchPreviousPeople(people(now), people(before)).map((one) => one?.firstName)).toEqual(
    formers,
  );
});

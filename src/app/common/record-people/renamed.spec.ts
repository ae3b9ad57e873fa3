import { PolicyPerson } from '../product/product-people';
import { matchPreviousPeople } from './previous-entries';
import { findRenamedPeople, isRespelled } from './renamed';

/** "Self Arvind_Mehta 1978 Male" */
function person(text: string): PolicyPerson {
  const [relationshipWithProposer, name = '', dateOfBirth, gender] = text.split(' ');
  const [firstName, lastName] = name.split('_');
  return { relationshipWithProposer, firstName, lastName, dateOfBirth, gender };
}
const people = (text: string) => text.split(', ').map(person);

const COUPLE = 'Self Arvind_Mehta 1978 Male, Spouse Sunita_Mehta 1981 Female';
const SONS = 'Son Ravi 2010 Male, Son Dev 2012 Male';

it.each([
  ['nobody', COUPLE, COUPLE, ''],
  ['whoever has another birth date', 'Self Raju 1980 Male', 'Self Raju 1981 Male', ''],
  ['a slip', 'Self Arvnd_Mehta 1978 Male', 'Self Arvind_Mehta 1978 Male', ''],
  ['a wrong letter', 'Self Arwind_Mehta 1978 Male', 'Self Arvind_Mehta 1978 Male', ''],
  ['another spelling', 'Self Sk_Basha 1978 Male', 'Self Shaik_Basha 1978 Male', ''],
  ['another spelling alone', 'Self Sk_Basha 1978 Male', 'Self Shaik_Basha', ''],
  ['one with another birth date', 'Self Sk 1978 Male', 'Self Shaik 1981 Male', 'Shaik'],
  ['one of another gender', 'Self Sk 1978 Male', 'Self Shaik 1978 Female', 'Shaik'],
  ['a name that another one ends with', 'Self Ram 1978 Male', 'Self Vikram 1978 Male', 'Vikram'],
  ['whoever had no name yet', 'Self  1978 Male', 'Self Arvind 1978 Male', ''],
  ['a slip of two letters', 'Self Arvidn 1978 Male', 'Self Arvind 1978 Male', ''],
  ['another name with the same initial', 'Self Anil 1978 Male', 'Self Arvind 1978 Male', 'Arvind'],
  ['another name', 'Self Arvind 1978 Male', 'Self Vijay 1978 Male', 'Vijay'],
  [
    'parents who come in place of a couple',
    `${COUPLE}, ${SONS}`,
    'Father Arvind_Mehta 1978, Mother Leela 1950, Son Dev 2012 Male, Self Arvind_Mehta 1978',
    '',
  ],
  [
    'a new buyer, whose last name the others get',
    COUPLE,
    'Self Kamala_Bose 1978 Male, Spouse Sunita_Bose 1981 Female',
    'Kamala',
  ],
  ['the last name first', 'Self Arvind_Mehta 1978 Male', 'Self Mehta_Arvind 1978 Male', ''],
  ['a name that is nearly the same', 'Self Ajay 1978 Male', 'Self Vijay 1978 Male', 'Vijay'],
  [
    'a couple who stood the wrong way round',
    COUPLE,
    'Self Sunita_Mehta 1981 Female, Spouse Arvind_Mehta 1978 Male',
    'Sunita Arvind',
  ],
  ['sons who change places', SONS, 'Son Dev 2012 Male, Son Ravi 2010 Male', 'Dev Ravi'],
  ['whoever comes in place of a brother, without a name', SONS, 'Son Dev 2012 Male, Son', ''],
  [
    'who buys now of those who were there',
    'Self Arvind 1978, Spouse Sunita 1981',
    'Spouse Arvind 1978, Self Sunita 1981',
    'Sunita',
  ],
  ['sons with the wrong names', SONS, 'Son Dev 2010 Male, Son Ravi 2012 Male', 'Dev Ravi'],
  ['whoever stays when a brother leaves', SONS, 'Son Dev 2012 Male', ''],
  ['whoever stays then with another birth date', SONS, 'Son Dev 2013 Male', ''],
  ['whoever joins in front of a brother', SONS, `Daughter Isha 2008 Female, ${SONS}`, ''],
])('tells of %s', (_, before, now, told) => {
  const renamed = findRenamedPeople(people(now), people(before));
  expect(renamed.map(({ current }) => current.firstName).join(' ')).toBe(told);
});

it.each([
  ['a wrong letter', 'Arwind Arvind, Sumita Sunita, Metha Mehta, Bina_Rai Bina_Roy', true],
  ['a missing one, or several', 'Arvnd Arvind, Mohd Mohammed, Raj Rajendra', true],
  ['other vowels', 'Dipak Deepak, Pooja Puja, Choudhury Chaudhary', true],
  ['what sounds the same', 'Laxmi Lakshmi, Geetha Gita, Sheikh Shaik, Muhamad Mohammed', true],
  [
    'another initial',
    'Mohan Rohan, Ajay Vijay, Asha Usha, Ram_Mohan Ram_Rohan, K_Anu K_Inu',
    false,
  ],
  ['two wrong letters', 'Sonu Sandeep, Anil Arvind, Desai Dubey', false],
  ['an h or a y that is heard', 'Mohan Meena, Rohan Rani, Devi Divya, Swati Sita', false],
  ['no name yet', ' Mehta, . Mehta, Mehta ', true],
])('knows %s of a name', (_, pairs, expected) => {
  for (const pair of pairs.split(', ')) {
    const [was, is] = pair.split(' ').map((name) => name.replace('_', ' '));
    expect([pair, isRespelled(was, is)]).toEqual([pair, expected]);
  }
});

it.each([
  ['whom others leave', SONS, 'Son Dev 2012 Male', ['Dev']],
  ['whose birth date is corrected as others leave', SONS, 'Son Dev 2013 Male', ['Dev']],
  ['who is renamed as others leave', SONS, 'Son David 2012 Male', ['Dev']],
  ['who was named the wrong way round', SONS, 'Son Dev 2010, Son Ravi 2012', ['Ravi', 'Dev']],
  [
    'whose birth date was the one of his brother, as their mother leaves',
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
  ['of whom only another birth date is known', '  1981', '  1985', ['']],
  ['who joins', SONS, `Self Arvind 1978 Male, ${SONS}`, [undefined, 'Ravi', 'Dev']],
])('knows the former one of somebody %s', (_, before, now, formers) => {
  expect(matchPreviousPeople(people(now), people(before)).map((one) => one?.firstName)).toEqual(
    formers,
  );
});

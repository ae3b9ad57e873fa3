/*
 * Pins down how the people in a quote are matched with those who stood there before, and what
 * becomes of one person's answers when another is typed over them. Short texts become lists of
 * people, and the functions take the current list first and the former one second. Matching leads
 * to three results: whom to ask about, who is insured twice, and which leftovers forget empties in
 * place.
 */
import { forget, formersOf, renamedIn, twiceIn } from './formers';
import { Person } from './product-people';
import { own, ownBut } from './who';

interface Part {
  height?: number;
  illness?: string;
  answers?: object;
}

/** "Self Arvind_Mehta 1978 Male asthma"; the last word is what only that one could tell. */
function person(text: string): Person {
  // Two spaces in a row give an empty name, as in "Self  1978 Male x". Without a last word the
  // illness is empty, which stands for somebody who has told nothing.
  const [relationshipWithProposer, name = '', dateOfBirth, gender, illness = ''] = text.split(' ');
  // Without an underscore, lastName is undefined rather than empty.
  const [firstName, lastName] = name.split('_');
  const part: Part = { illness };
  const names = { firstName, lastName, dateOfBirth, gender };
  return { relationshipWithProposer, ...names, own: [own(part, {}, 'illness')] };
}
const people = (text: string) => text.split(', ').map(person);

const COUPLE = 'Self Arvind_Mehta 1978 Male asthma, Spouse Sunita_Mehta 1981 Female gout';
const SONS = 'Son Ravi 2010 Male asthma, Son Rohan 2012 Male gout';

// After the title come the people before, the people now, and the first names asked about, in the
// order of the current list. An unchanged last word is what may be left over from somebody else:
// in "whoever tells all anew" it goes from x to y, so nobody is asked about, although name, birth
// date and gender differ.
it.each([
  ['nobody', COUPLE, COUPLE, ''],
  ['whoever has another birth date', 'Self Raju 1980 Male x', 'Self Raju 1981 Male x', ''],
  ['a slip', 'Self Arvnd_Mehta 1978 Male x', 'Self Arvind_Mehta 1978 Male x', ''],
  ['a fuller name', 'Self Arvind 1978 Male x', 'Self Arvind_Kumar 1978 Male x', ''],
  ['a whole name in one text', 'Self ArvindMehta 1978 Male x', 'Self Arvind_Mehta 1978 Male x', ''],
  ['a slip with another birth date', 'Self Ravi 1978 Male x', 'Self Rani 1981 Female x', 'Rani'],
  ['another spelling', 'Self Sk_Basha 1978 Male x', 'Self Shaik_Basha 1978 Male x', 'Shaik'],
  [
    'a wife of the same family',
    'Self Shaik_Basha 1978 Male x',
    'Self Shaik_Rehana 1978 Male x',
    'Shaik',
  ],
  ['whoever had no name yet', 'Self  1978 Male x', 'Self Arvind 1978 Male x', ''],
  ['whoever had told nothing', 'Self Arvind 1978 Male', 'Self Sunita 1981 Female', ''],
  ['whoever tells all anew', 'Self Arvind 1978 Male x', 'Self Sunita 1981 Female y', ''],
  [
    'a couple that changes places',
    COUPLE,
    'Self Sunita_Mehta 1981 Female asthma, Spouse Arvind_Mehta 1978 Male gout',
    'Sunita Arvind',
  ],
  [
    'a couple of one trade that changes places',
    'Self Arvind 1978 Male pilot, Spouse Sunita 1981 Female pilot',
    'Self Sunita 1981 Female pilot, Spouse Arvind 1978 Male pilot',
    'Sunita Arvind',
  ],
  [
    'a new buyer, whose last name the others get',
    COUPLE,
    'Self Kamala_Bose 1978 Male asthma, Spouse Sunita_Bose 1981 Female gout',
    'Kamala',
  ],
  [
    'sons with the wrong names',
    SONS,
    'Son Rohan 2010 Male asthma, Son Ravi 2012 Male gout',
    'Rohan Ravi',
  ],
  ['whoever stays when a brother leaves', SONS, 'Son Rohan 2012 Male gout', ''],
  ['a new brother in the place of one', SONS, 'Son Rohan 2012 Male gout, Son Dev 2015 Male', ''],
])('asks about %s', (_, before, now, asked) => {
  const renamed = renamedIn(people(now), people(before));
  // If nobody is renamed, join gives '', which is how the table says that no question is asked.
  expect(renamed.map(({ is }) => is.firstName).join(' ')).toBe(asked);
});

// The result has one entry for each current person, in the current order, and undefined for
// whoever joins. Dev is traced back to Ravi, whose birth date and illness he has. Arvind and
// Sunita are still found although their relations and illnesses differ now.
it.each([
  ['whom others leave', SONS, 'Son Rohan 2012 Male gout', ['Rohan']],
  ['who is renamed', SONS, 'Son Dev 2010 Male asthma, Son Rohan 2012 Male gout', ['Ravi', 'Rohan']],
  [
    'whose relation is corrected',
    'Self Arvind 1978 Male x, Spouse Sunita 1981 Female x',
    'Spouse Arvind 1978 Male y, Self Sunita 1981 Female y',
    ['Arvind', 'Sunita'],
  ],
  ['who joins', SONS, `Self Arvind 1978 Male x, ${SONS}`, [undefined, 'Ravi', 'Rohan']],
])('knows the former one of somebody %s', (_, before, now, formers) => {
  expect(formersOf(people(now), people(before)).map((one) => one?.firstName)).toEqual(formers);
});

// The two booleans are the results without and with the third argument. Beside the spouse
// Sunita_Mehta, a Self of that name who still has Arvind's 1978 counts as the same woman only when
// the argument says that this is somebody else. With 1950, a date that neither had, she is a
// namesake.
it.each([
  ['a wife who is typed over him', 'Self Sunita_Mehta 1981 Female asthma', true, true],
  ['her, where only the name is asked', 'Self Sunita_Mehta 1978 Male asthma', false, true],
  ['a namesake of another age', 'Self Sunita_Mehta 1950 Female asthma', false, false],
  ['a correction', 'Self Arvind_Kumar 1978 Male asthma', false, false],
])('finds %s insured twice, also as somebody else', (_, self, ...found) => {
  // The spouse stays as she was, so only the new Self can make somebody appear twice.
  const [, spouse] = COUPLE.split(', ');
  const isTwice = (isOther: boolean) =>
    !!twiceIn(people(`${self}, ${spouse}`), people(COUPLE), isOther);
  expect([false, true].map(isTwice)).toEqual(found);
});

it('leaves an old quote in which somebody is insured twice', () => {
  // The same twins stand in both lists, so the double isn't new.
  const twins = 'Son Ravi 2010 Male x, Son Ravi 2010 Male y';
  expect(twiceIn(people(twins), people(twins))).toBeUndefined();
  // Two sons without a name or birth date are just not filled in yet, and mustn't count as one
  // person.
  expect(twiceIn(people('Son  , Son  '), people('Son  , Son  '))).toBeUndefined();
});

describe('of somebody else', () => {
  const his = {
    name: 'Arvind',
    heightInFeet: 5,
    heightInInch: 9,
    weight: 81,
    occupation: 'Pilot',
    isIll: 'Yes',
    answers: { asthma: 'Yes', gout: 'No' } as object,
  };
  // What a new record starts with. Emptying puts isIll back to this "No" instead of to an empty
  // text.
  const none = { isIll: 'No' };
  const typeOver = (changes: Partial<typeof his>) => {
    // The clone gives Sunita an answers object of her own, so emptying her part can't reach his.
    // The name is left out of what may be emptied, because it is the very thing that was typed
    // over.
    const [was, is] = [his, { ...structuredClone(his), name: 'Sunita', ...changes }].map(
      (part) => ({
        relationshipWithProposer: 'Self',
        firstName: part.name,
        own: [ownBut(part, none, 'name')],
        part,
      }),
    );
    // The part is changed in place, so the same object is returned afterwards.
    forget([{ was, is }]);
    return is.part;
  };

  it('empties what was left as it was, as a new record has it', () => {
    // toEqual treats undefined like a missing field, so height, weight and answers may be either,
    // while the occupation has to be an empty text.
    expect(typeOver({})).toEqual({ name: 'Sunita', occupation: '', isIll: 'No' });
  });

  it('empties papers where the form has only written what nobody had told', () => {
    const none = { form60: 'No' };
    const pan: { panNumber: string; form60?: string } = { panNumber: 'ABCPM4321K' };
    // form60 goes from missing to "No", which is only its starting value, so it doesn't count as
    // typed. The PAN is the same in both and is therefore a leftover.
    const [was, is] = [pan, { ...pan, ...none }].map((part) => ({
      ...person('Self x'),
      own: [own(part, none, 'panNumber', 'form60')],
      part,
    }));
    forget([{ was, is }]);
    expect(is.part.panNumber).toBe('');
  });

  it('keeps what was typed anew, and what belongs to that', () => {
    // 5 feet 9 becomes 5 feet 3. The feet are unchanged, but without them the new inches would
    // mean nothing.
    const hers = { heightInInch: 3, occupation: 'Teacher' };
    expect(typeOver(hers)).toMatchObject({ heightInFeet: 5, ...hers, isIll: 'No' });
  });

  it('empties all answers of which one has changed', () => {
    // Gout is "No" both times, and nothing shows whether that was meant for her, so the whole set
    // goes and has to be answered again.
    expect(typeOver({ answers: { asthma: 'No', gout: 'No' } }).answers).toBeUndefined();
  });
});

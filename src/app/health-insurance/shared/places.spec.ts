/*
 * Checks how people typed into a form are matched to the family known before, and what then moves
 * along with them. Families are written as short texts and turned into member objects. A table of
 * such texts covers the matching alone, by index. The second part sends a couple with distinct
 * body measures and health answers through the whole entry step, where the same matching decides
 * whose data each person ends up with.
 */
import { newInsured, newMedicalDetails } from './health.model';
import { enterPeople, placesBefore } from './places';

/** "Self Arvind 1978" */
const people = (text: string) =>
  text.split(', ').map((one) => {
    // Missing words become '', so "Self" alone is a member whom nobody has named yet.
    const [relationshipWithProposer, firstName = '', dateOfBirth = ''] = one.split(' ');
    return { relationshipWithProposer, firstName, lastName: '', dateOfBirth };
  });

const COUPLE = 'Self Arvind 1978, Spouse Sunita 1981';

// Each row holds a title, the family before, the family now and, for each person now, their index
// before. In "Son, Self Sunita 1981, Spouse Arvind 1978" the son is new (-1), Sunita was at 1 and
// Arvind at 0.
it.each([
  ['who stay', COUPLE, COUPLE, [0, 1]],
  ['who change places', COUPLE, 'Self Sunita 1981, Spouse Arvind 1978', [1, 0]],
  ['whom a back end writes in capitals', COUPLE, 'Self SUNITA 1981, Spouse ARVIND 1978', [1, 0]],
  ['with a correction for one', COUPLE, 'Self Sunita 1981, Spouse Arvind 1977', [1, 0]],
  ['at a form without birth dates', COUPLE, 'Self Sunita 1978, Spouse Arvind 1981', [1, 0]],
  ['of whom only one is typed over', COUPLE, 'Self Sunita 1981, Spouse Sunita 1981', [1, 1]],
  [
    'one of whom was named before at another form',
    'Self Sunita 1978, Spouse Sunita 1981',
    'Self Sunita 1981, Spouse Arvind 1978',
    [1, 0],
  ],
  ['whose name is corrected', COUPLE, 'Self Arvinda 1978, Spouse Sunita 1981', [0, 1]],
  ['whose birth date is corrected', COUPLE, 'Self Arvind 1976, Spouse Sunita 1981', [0, 1]],
  ['for whom somebody new comes', COUPLE, 'Self Ramesh 1979, Spouse Sunita 1981', [-1, 1]],
  [
    'who are children, corrected in full',
    'Self Arvind 1978, Son Dv 2015',
    'Self Arvind 1978, Son Dev 2016',
    [0, 1],
  ],
  ['whom nobody had named', 'Self, Spouse', COUPLE, [0, 1]],
  ['where a child joins', COUPLE, 'Son, Self Sunita 1981, Spouse Arvind 1978', [-1, 1, 0]],
  ['where she stays alone', COUPLE, 'Self Sunita 1981', [1]],
  [
    'with a son of the same name as the new one',
    'Self Arvind 1978, Son Kabir 2010',
    'Self Kabir 1979, Son Kabir 2010',
    [-1, 1],
  ],
  [
    'with the names of their children',
    'Self Arvind 1950, Son Arvind 1978, Son Kabir 1980',
    'Self Arvind 1978, Son Arvind 1950, Son Kabir 1980',
    [1, 0, 2],
  ],
])('finds people %s', (_, before, now, places) => {
  // The arguments run the other way round than the columns: now comes first.
  expect(placesBefore(people(now), people(before))).toEqual(places);
});

describe('who is typed over somebody else', () => {
  const newMember = (relation: string) => ({ ...newInsured(relation), questionOneAnswer: 'No' });
  const [self, spouse] = people(COUPLE);
  const listed = [{ question: 'Diabetes?', answer: 'Yes', questionNumber: '1' }];
  const diabetic = {
    medicalDetails: { ...newMedicalDetails(), medicalQuestionOne: 'Yes' },
    questionOneAnswer: 'Yes',
    MedicalQuestionAndAnswer: listed,
    additionMedicalDetails: [{ nameOfIllness: 'Diabetes' } as never],
  };
  const his = {
    gender: 'Male',
    heightInFeet: 5,
    heightInInch: 9,
    height: 175,
    weight: 81,
    bmi: '26',
  };
  const hers = {
    gender: 'Female',
    heightInFeet: 5,
    heightInInch: 3,
    height: 160,
    weight: 58,
    bmi: '23',
  };
  const family = [
    { ...newMember('Self'), ...self, ...his, ...diabetic, occupation: 'Teacher' },
    { ...newMember('Spouse'), ...spouse, ...hers, occupation: 'Doctor' },
  ];
  // Like a prefilled form, each entry starts with all that was known at its place, and the text
  // replaces only the names and birth dates. `typed` goes to the first person alone.
  const enter = (text: string, typed = {}) =>
    enterPeople(
      people(text).map((one, at) => ({ ...family[at], ...one, ...(!at && typed) })),
      family,
      newMember,
    );

  it('brings along what was told of them, and leaves nothing of it', () => {
    const [sunita, arvind] = enter('Self Sunita 1981, Spouse Arvind 1978');
    expect(sunita).toMatchObject({ ...hers, occupation: 'Doctor', questionOneAnswer: 'No' });
    // A health field that only his entry has must be overwritten too, even with undefined, or his
    // answers would stay with her.
    expect(sunita).not.toHaveProperty('medicalDetails.medicalQuestionOne');
    expect(sunita).not.toHaveProperty('MedicalQuestionAndAnswer.length');
    expect(arvind).toMatchObject({ ...his, ...diabetic, relationshipWithProposer: 'Spouse' });
  });

  // For the same input the table expects [1, 1]. Here the spouse's entry first gets Arvind's name
  // and birth date back, so both are found at their own places.
  it('leaves their place to the one before them, if they were typed there only', () => {
    const [sunita, arvind] = enter('Self Sunita 1981, Spouse Sunita 1981');
    expect(sunita).toMatchObject({ ...hers, firstName: 'Sunita', questionOneAnswer: 'No' });
    expect(arvind).toMatchObject({ ...his, ...diabetic, firstName: 'Arvind', dateOfBirth: '1978' });
  });

  // Both are 5 feet tall, but a weight of 60 instead of his 81 makes height and weight count as
  // typed together, so nothing known replaces them.
  it('is as tall as was typed for them', () => {
    const typed = { ...hers, weight: 60, occupation: 'Lawyer' };
    const [sunita] = enter('Self Sunita 1981, Spouse Arvind 1978', typed);
    expect(sunita).toMatchObject(typed);
  });

  // Nobody known stands behind Ramesh, so the measures left in the form stay, while the health
  // answers come from a new member.
  it('has answered nothing as somebody new', () => {
    const [ramesh, known] = enter('Self Ramesh 1979, Spouse Sunita 1981');
    expect(ramesh).toMatchObject({ ...his, questionOneAnswer: 'No' });
    expect(ramesh.medicalDetails ?? ramesh.additionMedicalDetails).toBeUndefined();
    expect(known).toEqual(family[1]);
  });
});

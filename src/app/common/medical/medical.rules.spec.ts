import { AdditionMedicalDetail } from '../common.model';
import {
  answersOf,
  asksIllness,
  diagnosisYears,
  enterAnswers,
  isIll,
  newIllness,
  prepareIllnesses,
  QuestionSection,
} from './medical.rules';

interface Member {
  relationshipWithProposer: string;
  firstName: string;
  health: object;
  habits: object;
}

const SECTIONS: QuestionSection<object, Member>[] = [
  {
    heading: 'Health',
    isHealth: true,
    of: ({ health }) => health,
    questions: [
      { ask: 'Treated?', answer: 'treated', tick: 'treatedTem', asksIllness: true },
      { ask: 'Diabetes?', answer: 'diabetes', tick: 'diabetesTem' },
      { ask: 'Refused?', answer: 'refused', tick: 'refusedTem', household: true },
    ],
  },
  {
    heading: 'Habits',
    of: ({ habits }) => habits,
    questions: [
      {
        ask: 'Smoking?',
        answer: 'smoking',
        tick: 'smoking1',
        amount: { unit: 'per day', quantity: 'perDay', years: 'years' },
      },
    ],
  },
];

const family = (health: object = {}, habits: object = {}): Member[] => [
  { relationshipWithProposer: 'Self', firstName: 'Ravi', health, habits },
  { relationshipWithProposer: 'Spouse', firstName: 'Asha', health: {}, habits: {} },
];

const no = { answer: 'No' as const, who: [], amounts: {} };
const yes = (...who: string[]) => ({ ...no, answer: 'Yes' as const, who });

it('shows on return what was answered, and a missing answer as "No"', () => {
  const people = family({ treated: 'Yes', diabetes: 'false' }, { smoking: 'Yes', perDay: '3' });
  const answers = answersOf(SECTIONS, people);
  expect(answers['treated']).toEqual(yes('Self'));
  expect([answers['diabetes'], answers['refused']]).toEqual([no, no]);
  expect(answers['smoking'].amounts['Self']).toEqual({ quantity: '3', years: '' });
});

it('writes each answer for each person, as text and as tick', () => {
  const people = family({ treated: 'Yes', treatedTem: true }, { smoking: 'Yes', perDay: '3' });
  const amounts = { Self: { quantity: '3', years: '8' }, Spouse: { quantity: '5', years: '9' } };
  enterAnswers(SECTIONS, people, {
    treated: yes('Spouse'),
    diabetes: { ...yes('Self'), answer: 'No' },
    refused: yes(),
    smoking: { ...yes('Self'), amounts },
  });
  const refused = { refused: 'Yes', refusedTem: true, diabetes: 'No', diabetesTem: false };
  expect(people.map(({ health }) => health)).toEqual([
    { treated: 'No', treatedTem: false, ...refused },
    { treated: 'Yes', treatedTem: true, ...refused },
  ]);
  expect(people.map(({ habits }) => habits)).toEqual([
    { smoking: 'Yes', smoking1: true, perDay: '3', years: '8' },
    { smoking: 'No', smoking1: false, perDay: '', years: '' },
  ]);
});

it('answers "No" to what was not asked', () => {
  const people = family({ treated: 'Yes' });
  enterAnswers(SECTIONS, people, {});
  expect(people[0].health).toMatchObject({ treated: 'No', treatedTem: false });
});

it.each([
  ['treated', { treated: 'Yes' }, {}, true, true],
  ['diabetes', { diabetes: 'Yes' }, {}, true, false],
  ['a refusal of the household', { refused: 'Yes' }, {}, false, false],
  ['smoking', {}, { smoking: 'Yes' }, false, false],
])(
  'knows for %s whether there is an illness, and whether to ask for it',
  (_, health, habits, ill, asks) => {
    const people = family(health, habits);
    expect([isIll(SECTIONS, people[0]), asksIllness(SECTIONS, people)]).toEqual([ill, asks]);
  },
);

it.each<[string, AdditionMedicalDetail[], boolean, string[]]>([
  ['starts a row for somebody ill', [], true, ['']],
  [
    'keeps the rows of somebody ill',
    [{ ...newIllness(), nameOfIllness: 'Asthma' }],
    true,
    ['Asthma'],
  ],
  ['drops the rows of somebody healthy', [newIllness()], false, []],
])('%s', (_, rows, ill, names) => {
  prepareIllnesses(rows, ill);
  expect(rows.map(({ nameOfIllness }) => nameOfIllness)).toEqual(names);
});

it('offers this year and the ten before it', () => {
  const years = diagnosisYears(new Date(2026, 0, 1));
  expect([years.length, years[0], years[10]]).toEqual([11, '2026', '2016']);
});

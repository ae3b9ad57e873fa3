import { readAnswers, writeAnswers } from './answer-fields';
import {
  answerEntries,
  AnswerEntries,
  isIll,
  lacksIllness,
  newIllness,
  PersonHealth,
  Question,
  QuestionSection,
  withAnswers,
  withLaterIllness,
} from './medical.rules';

const HEALTH: QuestionSection = {
  heading: 'Health',
  isHealth: true,
  questions: [
    { ask: 'Treated?', answer: 'treated' },
    { ask: 'Diabetes?', answer: 'diabetes' },
    { ask: 'Refused?', answer: 'refused', household: true },
  ],
};
const HABITS: QuestionSection = {
  heading: 'Habits',
  questions: [
    {
      ask: 'Smoking?',
      answer: 'smoking',
      amount: { unit: 'per day', quantity: 'perDay', years: 'years' },
    },
  ],
};
const SECTIONS = [HEALTH, HABITS];

const asthma = { ...newIllness(), nameOfIllness: 'Asthma' };
const yes = { yes: true };
const person = (
  id: string,
  answers: PersonHealth['answers'] = {},
  illnesses: PersonHealth['illnesses'] = [asthma],
): PersonHealth => ({ id, name: id, answers, illnesses });

const no = { answer: 'No' as const, who: [], amounts: {} };
const of = (...who: string[]) => ({ ...no, answer: 'Yes' as const, who });

it('shows on return what was answered, and a missing answer as "No"', () => {
  const smoker = { smoking: { yes: true, quantity: '3' } };
  const people = [
    person('Self', { treated: yes, diabetes: { yes: false } }),
    person('Son', smoker),
  ];
  const none = { quantity: '', years: '' };
  expect(answerEntries(SECTIONS, people)).toEqual({
    treated: of('Self'),
    diabetes: no,
    refused: no,
    smoking: { ...of('Son'), amounts: { Self: none, Son: { quantity: '3', years: '' } } },
  });
});

it('tells of each person what the form has asked everybody together', () => {
  const amounts = { Self: { quantity: '3', years: '8' }, Son: { quantity: '5', years: '9' } };
  const entries: AnswerEntries = {
    treated: of('Son'),
    diabetes: { ...of('Self'), answer: 'No' },
    refused: of(),
    smoking: { ...of('Self'), amounts },
  };
  const [self, son] = [person('Self', { treated: yes }), person('Son')].map((one) =>
    withAnswers(one, SECTIONS, entries),
  );
  const common = { diabetes: { yes: false }, refused: yes };
  const smokes = { yes: true, ...amounts.Self };
  expect(self.answers).toEqual({ ...common, treated: { yes: false }, smoking: smokes });
  expect(son.answers).toEqual({ ...common, treated: yes, smoking: { yes: false } });
});

it('keeps the answers, and what they lead to, that another page has asked for', () => {
  const before = person('Self', { treated: yes });
  const after = withAnswers(before, SECTIONS, { smoking: no });
  expect(after).toEqual({ ...before, answers: { treated: yes, smoking: { yes: false } } });
});

it.each([
  ['somebody ill gets a first row', of('Self'), [], [newIllness()]],
  ['somebody ill keeps the rows', of('Self'), [asthma], [asthma]],
  ['somebody healthy keeps none', no, [asthma], []],
])('%s', (_, treated, illnesses, rows) => {
  const { illnesses: now } = withAnswers(person('Self', {}, illnesses), SECTIONS, { treated });
  expect(now).toEqual(rows);
});

it.each([
  ['another question', { treated: yes, diabetes: yes }, [asthma, newIllness()]],
  ['the same one', { treated: yes }, [asthma]],
  ['what is no illness', { treated: yes, refused: yes, smoking: yes }, [asthma]],
])('asks somebody ill for one more illness after a “Yes” to %s', (_, answers, illnesses) => {
  const before = person('Self', { treated: yes });
  const now = person('Self', answers);
  expect(withLaterIllness(SECTIONS, before, now).illnesses).toEqual(illnesses);
});

it.each([
  ['treated', [], true, true],
  ['diabetes', [newIllness()], true, true],
  ['diabetes', [asthma], true, false],
  ['diabetes', [asthma, newIllness()], true, true],
  ['refused', [], false, false],
  ['smoking', [], false, false],
])('knows for "%s" with %j whether there is an illness: %s, still to be told: %s', (...row) => {
  const [name, illnesses, ill, lacks] = row;
  const self = person('Self', { [name]: yes }, illnesses);
  expect([isIll(SECTIONS, self), lacksIllness(SECTIONS, [self])]).toEqual([ill, lacks]);
});

it('reads and writes answers as back ends have them: as text, as tick, with amounts', () => {
  const part = {
    treated: 'Yes',
    ticked: true,
    refused: 'false',
    perDay: 3,
    years: null,
    other: 'Yes',
  };
  const questions: Question<keyof typeof part>[] = [
    {
      ask: '',
      answer: 'treated',
      tick: 'ticked',
      amount: { unit: '', quantity: 'perDay', years: 'years' },
    },
    { ask: '', answer: 'refused' },
  ];
  expect(readAnswers(part, questions)).toEqual({
    treated: { yes: true, quantity: '3', years: '' },
    refused: { yes: false },
  });
  writeAnswers(part, questions, { refused: yes });
  const nothing = { treated: 'No', ticked: false, perDay: '', years: '' };
  expect(part).toEqual({ ...nothing, refused: 'Yes', other: 'Yes' });
});

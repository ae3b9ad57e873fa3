/*
 * Tests how answers for the whole family become answers and illness rows for each person, when the
 * illness screen has to open again, and how answers are read from and written to a record. The
 * tests on the health rules share two sections that cover the different kinds of question: plain
 * health questions, one about the household, and a habit with amounts. Small helpers build people
 * and form entries, so that a case shows just what matters to it.
 */
import { readAnswers, writeAnswers } from './answer-fields';
import {
  AnswerEntries,
  createAnswerEntries,
  createOutdatedIllnessScreenFinder,
  isIll,
  lacksIllnessDetails,
  newIllness,
  PersonHealth,
  Question,
  QuestionSection,
  withAnswers,
} from './medical.rules';

/**
 * "refused" belongs to the health section but is about the household, so a "Yes" to it must not
 * make anyone ill.
 */
const HEALTH: QuestionSection = {
  heading: 'Health',
  isHealth: true,
  questions: [
    { ask: 'Treated?', answer: 'treated' },
    { ask: 'Diabetes?', answer: 'diabetes' },
    { ask: 'Refused?', answer: 'refused', household: true },
  ],
};
/**
 * Has no `isHealth`, so a "Yes" to smoking adds no illness. Because of `amount`, its entries hold
 * a quantity and years for each person.
 */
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

/**
 * Has a name and nothing else. That is enough to count as filled in, both for adding a further row
 * and for `lacksIllnessDetails`.
 */
const asthma = { ...newIllness(), nameOfIllness: 'Asthma' };
const yes = { yes: true };
/**
 * People have asthma unless a test passes other illnesses, so a test about a person without any
 * must pass an empty list.
 */
const person = (
  id: string,
  answers: PersonHealth['answers'] = {},
  illnesses: PersonHealth['illnesses'] = [asthma],
): PersonHealth => ({ id, name: id, answers, illnesses });

const no = { answer: 'No' as const, who: [], amounts: {} };
/**
 * Without arguments, this is a "Yes" that names nobody, as given to a household question.
 */
const of = (...who: string[]) => ({ ...no, answer: 'Yes' as const, who });

it('shows the recorded answers in the form, and a missing answer as "No"', () => {
  const smoker = { smoking: { yes: true, quantity: '3' } };
  const people = [
    person('Self', { treated: yes, diabetes: { yes: false } }),
    person('Son', smoker),
  ];
  // People get amounts even if they haven't answered: Self has no smoking answer and gets two
  // empty texts, and Son's missing years become empty next to the recorded "3".
  const none = { quantity: '', years: '' };
  expect(createAnswerEntries(SECTIONS, people)).toEqual({
    treated: of('Self'),
    diabetes: no,
    refused: no,
    smoking: { ...of('Son'), amounts: { Self: none, Son: { quantity: '3', years: '' } } },
  });
});

it('splits the entries for the whole family into answers for each person', () => {
  const amounts = { Self: { quantity: '3', years: '8' }, Son: { quantity: '5', years: '9' } };
  const entries: AnswerEntries = {
    treated: of('Son'),
    diabetes: { ...of('Self'), answer: 'No' },
    refused: of(),
    smoking: { ...of('Self'), amounts },
  };
  // Each entry tests one rule. Diabetes names Self but the answer is "No", so nobody has it.
  // Refused names nobody but is about the household, so both get a "Yes". Son's smoking amounts
  // are dropped, because the "Yes" names just Self.
  const [self, son] = [person('Self', { treated: yes }), person('Son')].map((one) =>
    withAnswers(one, SECTIONS, entries),
  );
  const common = { diabetes: { yes: false }, refused: yes };
  const smokes = { yes: true, ...amounts.Self };
  expect(self.answers).toEqual({ ...common, treated: { yes: false }, smoking: smokes });
  expect(son.answers).toEqual({ ...common, treated: yes, smoking: { yes: false } });
});

it('keeps the answers and illnesses that another page has asked for', () => {
  const before = person('Self', { treated: yes });
  // Only smoking is among the entries. The earlier "Yes" to treated therefore stays, and since it
  // still makes the person ill, the asthma stays too.
  const after = withAnswers(before, SECTIONS, { smoking: no });
  expect(after).toEqual({ ...before, answers: { treated: yes, smoking: { yes: false } } });
});

const empty = newIllness();
const four = [asthma, asthma, asthma, asthma];

// After the title, each row gives the earlier answers, the form entries, the earlier illnesses and
// the expected illnesses. A further "Yes" adds a row only if all present illnesses have a name and
// there are fewer than `MAX_ILLNESSES`, which is why `[empty]` and `four` come back unchanged.
it.each([
  ['adds an empty illness after the first “Yes”', {}, { treated: of('Self') }, [], [empty]],
  [
    'adds another empty illness after a further “Yes”',
    { treated: yes },
    { diabetes: of('Self') },
    [asthma],
    [asthma, empty],
  ],
  ['adds no second empty illness', { treated: yes }, { diabetes: of('Self') }, [empty], [empty]],
  ['adds no fifth illness', { treated: yes }, { diabetes: of('Self') }, four, four],
  [
    'adds nothing after an unchanged “Yes”',
    { treated: yes },
    { treated: of('Self') },
    [asthma],
    [asthma],
  ],
  [
    'adds nothing after a “Yes” about the household or a habit',
    { treated: yes },
    { refused: of(), smoking: of('Self') },
    [asthma],
    [asthma],
  ],
  [
    'adds nothing after another person’s “Yes”',
    { treated: yes },
    { diabetes: of('Son') },
    [asthma],
    [asthma],
  ],
  ['removes the illnesses without any “Yes”', { treated: yes }, { treated: no }, [asthma], []],
])('%s', (_, before, entries, illnesses, rows) => {
  const now = withAnswers(person('Self', before, illnesses), SECTIONS, entries as AnswerEntries);
  expect(now.illnesses).toEqual(rows);
});

// The columns are the question with a "Yes", the illnesses, whether the person is ill, and whether
// details are missing. One blank row next to the asthma is enough for the latter. Somebody who
// isn't ill lacks nothing, even with an empty list.
it.each([
  ['treated', [], true, true],
  ['diabetes', [newIllness()], true, true],
  ['diabetes', [asthma], true, false],
  ['diabetes', [asthma, newIllness()], true, true],
  ['refused', [], false, false],
  ['smoking', [], false, false],
])('with "Yes" to "%s" and illnesses %j, is ill: %s, lacks an illness: %s', (...row) => {
  const [name, illnesses, ill, lacks] = row;
  const self = person('Self', { [name]: yes }, illnesses);
  expect([isIll(SECTIONS, self), lacksIllnessDetails(SECTIONS, [self])]).toEqual([ill, lacks]);
});

// After the title come the family's answers before and now, and whether the illness screen opens
// again. The types are spelled out because the answer objects have different keys.
it.each<[string, PersonHealth['answers'][], PersonHealth['answers'][], boolean]>([
  [
    'reopens the illness screen when one of two “Yes” answers is taken back',
    [{ treated: yes, diabetes: yes }],
    [{ treated: yes }],
    true,
  ],
  [
    'reopens the illness screen when the “Yes” moves to another question',
    [{ treated: yes }],
    [{ diabetes: yes }],
    true,
  ],
  [
    'reopens the illness screen when one of two people takes back the “Yes”',
    [{ treated: yes }, { treated: yes }],
    [{}, { treated: yes }],
    true,
  ],
  [
    'keeps the screen closed when no “Yes” is left',
    [{ treated: yes }],
    [{ treated: { yes: false } }],
    false,
  ],
  [
    'keeps the screen closed when no “Yes” has changed',
    [{ treated: yes }],
    [{ treated: yes, diabetes: { yes: false } }],
    false,
  ],
  [
    'keeps the screen closed after a “Yes” about the household or a habit',
    [{ treated: yes }],
    [{ treated: yes, refused: yes, smoking: yes }],
    false,
  ],
  [
    'keeps the screen closed when a healthy person joins',
    [{ treated: yes }],
    [{}, { treated: yes }],
    false,
  ],
])('%s', (_, before, now, isChecked) => {
  // Everyone can share one id, because the comparison looks at the lists of "Yes" answers and not
  // at who gave them. People without a "Yes" are left out of these lists, so a healthy person who
  // joins changes nothing, while two lists shrinking to one does.
  const [was, is] = [before, now].map((all) => all.map((one) => person('', one)));
  // The record is simply the list of people here, so `people` returns it as it is.
  const outdates = createOutdatedIllnessScreenFinder<PersonHealth[]>({
    people: (all) => all,
    sections: () => SECTIONS,
  });
  expect(outdates(is, was)).toBe(isChecked ? 'additional-medical' : '');
});

it('reads and writes answers as back ends have them: as text, as a boolean, with amounts', () => {
  // `other` belongs to none of the questions, and must still be there after writing.
  const part: Record<string, unknown> = {
    treated: 'Yes',
    ticked: true,
    refused: 'false',
    perDay: 3,
    years: null,
    other: 'Yes',
    smokes: true,
    drinks: 'Y',
  };
  // Each question covers a way of storing an answer. `smoking` has no text in the record, so its
  // "Yes" comes from `tick` alone. The text "false" is read as no and "Y" as yes.
  const questions: Question[] = [
    {
      ask: '',
      answer: 'treated',
      tick: 'ticked',
      amount: { unit: '', quantity: 'perDay', years: 'years' },
    },
    { ask: '', answer: 'refused' },
    { ask: '', answer: 'smoking', tick: 'smokes' },
    { ask: '', answer: 'drinks' },
  ];
  expect(readAnswers(part, questions)).toEqual({
    treated: { yes: true, quantity: '3', years: '' },
    refused: { yes: false },
    smoking: { yes: true },
    drinks: { yes: true },
  });
  // Changes `part` in place. `treated` and `drinks` aren't among the answers, so they become "No",
  // and the tick and amounts of `treated` are cleared with it. `smoking` gets both its text and
  // its boolean.
  writeAnswers(part, questions, { refused: yes, smoking: yes });
  const nothing = { treated: 'No', ticked: false, perDay: '', years: '', drinks: 'No' };
  const smokes = { smoking: 'Yes', smokes: true };
  expect(part).toEqual({ ...nothing, ...smokes, refused: 'Yes', other: 'Yes' });
});

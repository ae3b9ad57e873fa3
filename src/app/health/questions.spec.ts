/*
 * Checks that a "Yes" survives in whichever field a saved quote has it, and that the fields agree
 * after `syncAnswerCopies`. The campaign code in the record selects the set of questions for the
 * first test.
 */
import { newBankTopUpInsured, newBankTopUpRecord } from './health.model';
import { BANK_HEALTH } from './questions';

/**
 * Numbers the answers from "1", because the code under test finds an entry by its number and not
 * by its text.
 */
const listOf = (answers: string) =>
  answers
    .split(' ')
    .map((answer, at) => ({ question: '', answer, questionNumber: String(at + 1) }));

/** Returns the answers to the bank's first questions as read from a saved quote, for example "No Yes Yes". */
function answersTo(campaignCode: string, savedFields: object): string {
  const member = { ...newBankTopUpInsured('Self'), ...savedFields } as never;
  const record = { ...newBankTopUpRecord(), campaignCode, insuredDetailsData: [member] };
  BANK_HEALTH.syncAnswerCopies(record);
  const [{ questions }] = BANK_HEALTH.sections(record);
  const [{ answers }] = BANK_HEALTH.people(record);
  return questions.map(({ answer }) => (answers[answer].yes ? 'Yes' : 'No')).join(' ');
}

// In the last row, the first "Yes" comes from the list, the second from `medicalDetails` and the
// third from the question's own field, although the list says "No" to the last two. The fourth
// question has no "Yes" anywhere.
it.each([
  ['ruvivo1', 'No Yes No Yes', { MedicalQuestionAndAnswer: listOf('No Yes No Yes') }],
  ['tamrin1', 'Yes No Yes', { MedicalQuestionAndAnswer: listOf('Yes No Yes') }],
  [
    'tamrin1', // the third answer is among the habits
    'No Yes Yes',
    { MedicalQuestionAndAnswer: listOf('No Yes'), lifestyleDetails: { alcohol: 'Yes' } },
  ],
  [
    'ruvivo1',
    'Yes Yes Yes No',
    {
      MedicalQuestionAndAnswer: listOf('Yes No No No'),
      medicalDetails: { medicalQuestionOne: 'No', medicalQuestionTwo: 'Yes' },
      questionThreeAnswer: 'Yes',
    },
  ],
])(
  'for %s, reads "%s" from all fields that can have a "Yes": %j',
  (campaignCode, answers, savedAnswers) => {
    expect(answersTo(campaignCode, savedAnswers)).toBe(answers);
  },
);

it('writes the same answers to all fields, and none for a person without answers', () => {
  // The list has two answers, but three are expected: `medicalDetails` turns the second into
  // "Yes", and `alcohol` supplies the third.
  const answersInFields = {
    MedicalQuestionAndAnswer: listOf('No No'),
    medicalDetails: { medicalQuestionTwo: 'Yes' },
    lifestyleDetails: { smoking: 'Yes', alcohol: 'Yes' },
  };
  // Splitting two spaces gives three empty answers, so this person has a list without having
  // answered anything.
  const unanswered = { ...newBankTopUpInsured('Spouse'), MedicalQuestionAndAnswer: listOf('  ') };
  const insuredDetailsData = [{ ...newBankTopUpInsured('Self'), ...answersInFields }, unanswered];
  const record = { ...newBankTopUpRecord(), insuredDetailsData: insuredDetailsData as never };
  BANK_HEALTH.syncAnswerCopies(record);
  expect(record.insuredDetailsData).toMatchObject([
    {
      MedicalQuestionAndAnswer: [{ answer: 'No' }, { answer: 'Yes' }, { answer: 'Yes' }],
      questionTwoAnswer: 'Yes',
      lifestyleDetails: { smoking: 'Yes' },
    },
    {},
  ]);
  expect(record.insuredDetailsData[1]).toEqual(unanswered);
});

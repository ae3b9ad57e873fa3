import { newBankInsured, newBankPolicy } from './health.model';
import { BANK_HEALTH } from './questions';

const listOf = (answers: string) =>
  answers
    .split(' ')
    .map((answer, at) => ({ question: '', answer, questionNumber: String(at + 1) }));

/** "Yes" to the first questions of this bank, once the saved answers were taken. */
function answersTo(campaignCode: string, told: object): string {
  const member = { ...newBankInsured('Self'), ...told } as never;
  const record = { ...newBankPolicy(), campaignCode, insuredDetailsData: [member] };
  BANK_HEALTH.syncAnswerCopies(record);
  const [{ questions }] = BANK_HEALTH.sections(record);
  const [{ answers }] = BANK_HEALTH.people(record);
  return questions.map(({ answer }) => (answers[answer].yes ? 'Yes' : 'No')).join(' ');
}

it.each([
  ['ruvivo1', 'No Yes No Yes', { MedicalQuestionAndAnswer: listOf('No Yes No Yes') }],
  ['tamrin1', 'Yes No Yes', { MedicalQuestionAndAnswer: listOf('Yes No Yes') }],
  [
    'tamrin1', // lists two, and has the third among the habits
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
])('of %s, takes "%s" from wherever a "Yes" was told: %j', (campaignCode, answers, told) => {
  expect(answersTo(campaignCode, told)).toBe(answers);
});

it('says the same in the list as elsewhere, and nothing for whom nobody has asked', () => {
  const told = {
    MedicalQuestionAndAnswer: listOf('No No'),
    medicalDetails: { medicalQuestionTwo: 'Yes' },
    lifestyleDetails: { smoking: 'Yes', alcohol: 'Yes' },
  };
  const unanswered = { ...newBankInsured('Spouse'), MedicalQuestionAndAnswer: listOf('  ') };
  const insuredDetailsData = [{ ...newBankInsured('Self'), ...told }, unanswered];
  const record = { ...newBankPolicy(), insuredDetailsData: insuredDetailsData as never };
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

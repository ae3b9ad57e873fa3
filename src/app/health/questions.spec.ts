import { newBankInsured, newBankPolicy } from './health.model';
import { BANK_HEALTH } from './questions';

it.each([
  ['ruvivo1', 'No Yes No Yes', { medicalQuestionTwo: 'Yes', medicalQuestionFour: 'Yes' }, {}],
  ['tamrin1', 'Yes No Yes', { medicalQuestionOne: 'Yes' }, { alcohol: 'Yes' }],
])('of %s, takes the answers that are only listed: %s', (campaignCode, answers, told, habits) => {
  const list = answers.split(' ').map((answer, at) => ({
    question: '',
    answer,
    questionNumber: String(at + 1),
  }));
  const asked = { ...newBankInsured('Self'), MedicalQuestionAndAnswer: list };
  const smoker = { ...asked, lifestyleDetails: { smoking: 'Yes' } };
  const insuredDetailsData = [asked, smoker, newBankInsured('Spouse')] as never;
  const record = { ...newBankPolicy(), campaignCode, insuredDetailsData };
  BANK_HEALTH.takeListed(record);
  expect(record.insuredDetailsData).toMatchObject([
    { medicalDetails: told, lifestyleDetails: habits },
    { medicalDetails: told, lifestyleDetails: { smoking: 'Yes', ...habits } },
    {},
  ]);
  expect(record.insuredDetailsData[2]).toEqual(newBankInsured('Spouse')); // was never asked
});

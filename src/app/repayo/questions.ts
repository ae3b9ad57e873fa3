import { QUESTIONS as QUESTION_TEXTS } from '../../environments/insurer/accident';
import { readAnswers, writeAnswers } from '../common/medical/answer-fields';
import { HealthPart, QuestionSection } from '../common/medical/medical.rules';
import { toLabelledPeople } from '../common/people/relations';
import {
  hasBirthDatesAndNominees,
  hasProposerAddress,
} from '../personalaccident-insurance/shared/accident.rules';
import { HealthAnswers, Repayo } from './repayo.model';

export const HEALTH_QUESTIONS: QuestionSection<keyof HealthAnswers> = {
  heading: 'Health questions',
  isHealth: true,
  questions: [
    { ...QUESTION_TEXTS.medicalQuestionOne, answer: 'medicalQuestionOne' },
    { ...QUESTION_TEXTS.medicalQuestionTwo, answer: 'medicalQuestionTwo' },
    { ...QUESTION_TEXTS.medicalQuestionThree, answer: 'medicalQuestionThree' },
    { ...QUESTION_TEXTS.medicalQuestionFour, answer: 'medicalQuestionFour' },
  ],
};

/**
 * Whether the form with the health questions was completed. Saved quotes can omit the answers, so this checks for the
 * nominee from the same form, or for the address from a later one.
 */
export function hasCompletedHealthForm(record: Repayo): boolean {
  return hasBirthDatesAndNominees(record) || hasProposerAddress(record);
}

export function getUnansweredHealthQuestions({ insuredDetails: [borrower] }: Repayo) {
  return HEALTH_QUESTIONS.questions.filter(({ answer }) => !borrower.medicalDetails?.[answer]);
}

/** Settings for the shared health forms. Only the borrower, who is the first insured person, is asked. */
export const REPAYO_HEALTH: HealthPart<Repayo> = {
  sections: () => [HEALTH_QUESTIONS],
  people: ({ insuredDetails }) =>
    toLabelledPeople(insuredDetails)
      .slice(0, 1)
      .map((person) => ({
        ...person,
        answers: readAnswers(insuredDetails[0].medicalDetails, HEALTH_QUESTIONS.questions),
        illnesses: insuredDetails[0].addtionalMedicalInfo?.additionMedicalQuestionInfo ?? [],
      })),
  applyAnswers: ({ insuredDetails: [borrower] }, [{ answers }]) => {
    const details = {} as HealthAnswers;
    writeAnswers(details, HEALTH_QUESTIONS.questions, answers);
    borrower.medicalDetails = details;
  },
  applyIllnesses: ({ insuredDetails: [borrower, ...otherInsured] }, [{ illnesses }]) => {
    borrower.addtionalMedicalInfo = { additionMedicalQuestionInfo: [...illnesses] };
    // The borrower's answers apply to all insured people. If the borrower has no illness, the illnesses of the others
    // are removed, too.
    for (const insured of illnesses.length ? [] : otherInsured) delete insured.addtionalMedicalInfo;
  },
};

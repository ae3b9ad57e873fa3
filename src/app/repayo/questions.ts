import { QUESTIONS as QUESTION_TEXTS } from '../../environments/insurer/accident';
import { readAnswers, writeAnswers } from '../common/medical/answer-fields';
import { HealthPart, QuestionSection } from '../common/medical/medical.rules';
import { labelPeople } from '../common/people/relations';
import {
  areInsuredDetailsEntered,
  hasProposerAddress,
} from '../personalaccident-insurance/shared/accident.rules';
import { HealthAnswers, Repayo } from './repayo.model';

/** Sellers read these questions out to the borrower. */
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
 * Whether the health questions were answered. The same form asks for the nominee, so a nominee shows that the form was
 * completed. A finished proposal always counts as answered, because the saved quote may omit both.
 */
export function hasAnsweredHealthQuestions(record: Repayo): boolean {
  return areInsuredDetailsEntered(record) || hasProposerAddress(record);
}

/** Includes questions whose answers the saved quote has omitted. */
export function unansweredHealthQuestions({ insuredDetails: [borrower] }: Repayo) {
  return HEALTH_QUESTIONS.questions.filter(({ answer }) => !borrower.medicalDetails?.[answer]);
}

/** The health questions of this product. Only the first insured person, who is the borrower, is asked. */
export const REPAYO_HEALTH: HealthPart<Repayo> = {
  sections: () => [HEALTH_QUESTIONS],
  people: ({ insuredDetails }) =>
    labelPeople(insuredDetails)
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
    // The borrower's answers apply to everybody on the policy. If the borrower has no illness, the others have none
    // either.
    for (const insured of illnesses.length ? [] : otherInsured) delete insured.addtionalMedicalInfo;
  },
};

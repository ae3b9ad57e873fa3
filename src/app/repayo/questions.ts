import { QUESTIONS as WORDS } from '../../environments/insurer/accident';
import { readAnswers, writeAnswers } from '../common/medical/answer-fields';
import { HealthPart, QuestionSection } from '../common/medical/medical.rules';
import { peopleOf } from '../common/people/relations';
import { areNamed, isFinished } from '../personalaccident-insurance/shared/accident.rules';
import { HealthAnswers, Repayo } from './repayo.model';

/** Sellers read them out to the borrower. */
export const QUESTIONS: QuestionSection<keyof HealthAnswers> = {
  heading: 'Health questions',
  isHealth: true,
  questions: [
    { ...WORDS.medicalQuestionOne, answer: 'medicalQuestionOne' },
    { ...WORDS.medicalQuestionTwo, answer: 'medicalQuestionTwo' },
    { ...WORDS.medicalQuestionThree, answer: 'medicalQuestionThree' },
    { ...WORDS.medicalQuestionFour, answer: 'medicalQuestionFour' },
  ],
};

/**
 * Nobody has before there is a nominee: both are asked on one screen. Of a finished proposal, a saved quote may keep both to
 * itself.
 */
export function hasAnswered(record: Repayo): boolean {
  return areNamed(record) || isFinished(record);
}

/** Those to which nobody here knows the answer. */
export function openQuestions({ insuredDetails: [borrower] }: Repayo) {
  return QUESTIONS.questions.filter(({ answer }) => !borrower.medicalDetails?.[answer]);
}

/** Only the borrower is asked, who is the first of the insured people. */
export const REPAYO_HEALTH: HealthPart<Repayo> = {
  sections: () => [QUESTIONS],
  people: ({ insuredDetails }) =>
    peopleOf(insuredDetails)
      .slice(0, 1)
      .map((person) => ({
        ...person,
        answers: readAnswers(insuredDetails[0].medicalDetails, QUESTIONS.questions),
        illnesses: insuredDetails[0].addtionalMedicalInfo?.additionMedicalQuestionInfo ?? [],
      })),
  enterAnswers: ({ insuredDetails: [borrower] }, [{ answers }]) => {
    const details = {} as HealthAnswers;
    writeAnswers(details, QUESTIONS.questions, answers);
    borrower.medicalDetails = details;
  },
  enterIllnesses: ({ insuredDetails: [borrower, ...others] }, [{ illnesses }]) => {
    borrower.addtionalMedicalInfo = { additionMedicalQuestionInfo: [...illnesses] };
    // The borrower's answers hold for everybody on the policy.
    for (const one of illnesses.length ? [] : others) delete one.addtionalMedicalInfo;
  },
};

import { QUESTIONS as WORDS } from '../../environments/insurer/accident';
import { readAnswers, writeAnswers } from '../common/medical/answer-fields';
import { HealthPart, QuestionSection } from '../common/medical/medical.rules';
import { labelPeople } from '../common/people/relations';
import {
  arePeopleNamed,
  isProposalFinished,
} from '../personalaccident-insurance/shared/accident.rules';
import { HealthAnswers, Repayo } from './repayo.model';

/** Sellers read them out to the borrower. */
export const HEALTH_QUESTIONS: QuestionSection<keyof HealthAnswers> = {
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
  return arePeopleNamed(record) || isProposalFinished(record);
}

/** Those to which nobody here knows the answer. */
export function unansweredQuestions({ insuredDetails: [borrower] }: Repayo) {
  return HEALTH_QUESTIONS.questions.filter(({ answer }) => !borrower.medicalDetails?.[answer]);
}

/** Only the borrower is asked, who is the first of the insured people. */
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
  enterAnswers: ({ insuredDetails: [borrower] }, [{ answers }]) => {
    const details = {} as HealthAnswers;
    writeAnswers(details, HEALTH_QUESTIONS.questions, answers);
    borrower.medicalDetails = details;
  },
  enterIllnesses: ({ insuredDetails: [borrower, ...others] }, [{ illnesses }]) => {
    borrower.addtionalMedicalInfo = { additionMedicalQuestionInfo: [...illnesses] };
    // The borrower's answers hold for everybody on the policy.
    for (const one of illnesses.length ? [] : others) delete one.addtionalMedicalInfo;
  },
};

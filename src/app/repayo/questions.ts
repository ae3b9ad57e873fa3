import { readAnswers, writeAnswers } from '../common/medical/answer-fields';
import { HealthPart, QuestionSection } from '../common/medical/medical.rules';
import { peopleOf } from '../common/people/relations';
import { HealthAnswers, Repayo } from './repayo.model';

/** Sellers read them out to the borrower. */
export const QUESTIONS: QuestionSection<keyof HealthAnswers> = {
  heading: 'Health questions',
  isHealth: true,
  questions: [
    {
      answer: 'medicalQuestionOne',
      ask: 'Are you being treated for an illness, or taking medicine every day?',
    },
    {
      answer: 'medicalQuestionTwo',
      ask: 'Have you stayed in hospital in the last 4 years?',
    },
    {
      answer: 'medicalQuestionThree',
      ask: 'Has a doctor advised you to have an operation or a test?',
      hint: 'Routine check-ups do not count',
    },
    {
      answer: 'medicalQuestionFour',
      ask: 'Have you ever had cancer, or an illness of the heart, lungs, liver, kidneys or nerves?',
    },
  ],
};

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

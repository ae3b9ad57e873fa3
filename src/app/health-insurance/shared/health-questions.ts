import { readAnswers, writeAnswers } from '../../common/medical/answer-fields';
import { HealthPart, QuestionSection } from '../../common/medical/medical.rules';
import { peopleOf } from '../../common/people/relations';
import {
  Habit,
  HealthPolicyRecord,
  LifestyleDetails,
  MedicalDetails,
  newLifestyleDetails,
  newMedicalDetails,
} from './health.model';

/** Where a person's answer to a health question lies. */
export function ticked<Answer extends string>(answer: Answer) {
  return { answer, tick: `${answer}Tem` as const };
}

/** What leads to an illness, as far as health products ask the same. */
export const ILLNESS_QUESTIONS: QuestionSection<keyof MedicalDetails>['questions'] = [
  {
    ...ticked('medicalQuestionOne'),
    ask: 'Is anyone being treated for an illness, or taking medicine every day?',
  },
  {
    ...ticked('medicalQuestionTwo'),
    ask: 'Has anyone stayed in hospital in the last 4 years?',
  },
  {
    ...ticked('medicalQuestionThree'),
    ask: 'Has a doctor advised anyone to have an operation or a test?',
    hint: 'Routine check-ups do not count',
  },
  {
    ...ticked('medicalQuestionFour'),
    ask: 'Has anyone ever had cancer, or an illness of the heart, lungs, liver, kidneys or nerves?',
  },
  {
    ...ticked('medicalQuestionSix'),
    ask: 'Does anyone have asthma, diabetes (sugar), high blood pressure (BP) or high cholesterol?',
  },
];

/** For questions whose words are fixed: some know their illness only by this name. */
export function everydayNamesIn(ask: string): string {
  return /diabetes/i.test(ask) ? 'Diabetes is also called sugar, high blood pressure BP' : '';
}

export const HABITS: QuestionSection<keyof LifestyleDetails> = {
  heading: 'Habits',
  questions: [
    { ...habit('smoking', 'Cigarettes a day'), ask: 'Does anyone smoke?' },
    { ...habit('alcohol', 'Glasses a week'), ask: 'Does anyone drink alcohol?' },
    {
      ...habit('anyOtherSubstance', 'Times a week'),
      ask: 'Does anyone chew tobacco, gutka or betel nut?',
    },
    { ...habit('narcotics', 'Times a week'), ask: 'Does anyone take narcotic drugs?' },
    {
      answer: 'otherHabits',
      ask: 'Does anyone have another habit that may harm their health?',
    },
    {
      answer: 'otherHabitsPastYear',
      ask: 'Has anyone given up such a habit in the past year?',
    },
  ],
};

function habit<Name extends Habit>(answer: Name, unit: string) {
  const amount = {
    unit,
    quantity: `${answer}Quantity` as const,
    years: `${answer}NumberOfYears` as const,
  };
  return { answer, tick: `${answer}1` as const, amount };
}

type People = Pick<HealthPolicyRecord, 'insuredDetailsData'>;

/** Each person has their own answers to these questions, and their illnesses. */
export function medicalPart(health: QuestionSection<keyof MedicalDetails>): HealthPart<People> {
  return {
    sections: () => [health],
    people: ({ insuredDetailsData: members }) =>
      peopleOf(members).map((person, at) => ({
        ...person,
        answers: readAnswers(members[at].medicalDetails, health.questions),
        illnesses: members[at].additionMedicalDetails ?? [],
      })),
    enterAnswers: ({ insuredDetailsData }, people) =>
      people.forEach(({ answers }, at) => {
        const member = insuredDetailsData[at];
        member.medicalDetails ??= newMedicalDetails();
        writeAnswers(member.medicalDetails, health.questions, answers);
      }),
    enterIllnesses: ({ insuredDetailsData }, people) =>
      people.forEach(({ illnesses }, at) => {
        insuredDetailsData[at].additionMedicalDetails = [...illnesses];
      }),
  };
}

/** The same, of a product that asks for the habits too. */
export function healthPart(
  health: QuestionSection<keyof MedicalDetails>,
  lifestyle = HABITS,
): HealthPart<People> {
  const medical = medicalPart(health);
  return {
    ...medical,
    sections: () => [health, lifestyle],
    people: (record) =>
      medical.people(record).map((person, at) => {
        const habits = record.insuredDetailsData[at].lifestyleDetails;
        return {
          ...person,
          answers: { ...person.answers, ...readAnswers(habits, lifestyle.questions) },
        };
      }),
    enterAnswers: (record, people) => {
      medical.enterAnswers(record, people);
      people.forEach(({ answers }, at) => {
        const member = record.insuredDetailsData[at];
        member.lifestyleDetails ??= newLifestyleDetails();
        writeAnswers(member.lifestyleDetails, lifestyle.questions, answers);
      });
    },
  };
}

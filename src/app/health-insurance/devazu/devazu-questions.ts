import { AdditionMedicalDetail } from '../../common/common.model';
import { Question, QuestionSection } from '../../common/medical/medical.rules';
import { Habit, newLifestyleDetails, newMedicalDetails } from '../shared/health.model';
import { DevazuInsured, DevazuPolicyModel } from './devazu.model';

/** What Devazu asks about the health and the habits of the family. */
export const DEVAZU_QUESTIONS: readonly QuestionSection<DevazuPolicyModel, DevazuInsured>[] = [
  {
    heading: 'Health',
    isHealth: true,
    of: (member) => (member.medicalDetails ??= newMedicalDetails()),
    questions: [
      {
        ...ticked('medicalQuestionOne'),
        ask: 'Is anyone being treated for an illness, or taking medicine every day?',
        asksIllness: true,
      },
      {
        ...ticked('medicalQuestionTwo'),
        ask: 'Has anyone stayed in hospital in the last 4 years?',
        asksIllness: true,
      },
      {
        ...ticked('medicalQuestionThree'),
        ask: 'Has a doctor advised anyone to have an operation or a test?',
        hint: 'Routine check-ups do not count',
        asksIllness: true,
      },
      {
        ...ticked('medicalQuestionFour'),
        ask: 'Has anyone ever had cancer, or an illness of the heart, lungs, liver, kidneys or nerves?',
        asksIllness: true,
      },
      {
        ...ticked('medicalQuestionSix'),
        ask: 'Does anyone have asthma, diabetes, high blood pressure or high cholesterol?',
      },
      {
        ...ticked('medicalQuestionFive'),
        ask: 'Has an insurer ever refused cover for anyone?',
        household: true,
      },
    ],
  },
  {
    heading: 'For the top-up',
    isHealth: true,
    isAsked: ({ isVTUOpted }) => isVTUOpted === 'Yes',
    of: (member) => member,
    questions: [
      {
        ...ticked('vtuMedicalQuestionOne'),
        ask: 'Has anyone ever had a stroke, epilepsy, arthritis or HIV?',
        asksIllness: true,
      },
      {
        ...ticked('vtuMedicalQuestionTwo'),
        ask: 'Was anyone born with an illness or a physical defect?',
        asksIllness: true,
      },
    ],
  },
  {
    heading: 'Habits',
    of: (member) => (member.lifestyleDetails ??= newLifestyleDetails()),
    questions: [
      { ...habit('smoking', 'per day'), ask: 'Does anyone smoke?' },
      { ...habit('alcohol', 'glasses a week'), ask: 'Does anyone drink alcohol?' },
      {
        ...habit('anyOtherSubstance', 'times a week'),
        ask: 'Does anyone chew tobacco, gutka or betel nut?',
      },
      { ...habit('narcotics', 'times a week'), ask: 'Does anyone take narcotic drugs?' },
      {
        answer: 'otherHabits',
        ask: 'Does anyone have another habit that may harm their health?',
      },
      {
        answer: 'otherHabitsPastYear',
        ask: 'Has anyone given up such a habit in the past year?',
      },
    ],
  },
];

export function illnessesOf(member: DevazuInsured): AdditionMedicalDetail[] {
  return (member.additionMedicalDetails ??= []);
}

function ticked(answer: string): Pick<Question, 'answer' | 'tick'> {
  return { answer, tick: `${answer}Tem` };
}

function habit(answer: Habit, unit: string): Pick<Question, 'answer' | 'tick' | 'amount'> {
  const amount = { unit, quantity: `${answer}Quantity`, years: `${answer}NumberOfYears` };
  return { answer, tick: `${answer}1`, amount };
}

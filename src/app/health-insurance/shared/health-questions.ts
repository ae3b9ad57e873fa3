import { Question } from '../../common/medical/medical.rules';
import { Habit, LifestyleDetails } from './health.model';

/** Where a person's answer to a health question lies. */
export function ticked<Answer extends string>(answer: Answer) {
  return { answer, tick: `${answer}Tem` as const };
}

export const HABIT_QUESTIONS: readonly Question<keyof LifestyleDetails>[] = [
  { ...habit('smoking', 'Cigarettes a day'), ask: 'Does anyone smoke?' },
  { ...habit('alcohol', 'Glasses a week'), ask: 'Does anyone drink alcohol?' },
  {
    ...habit('anyOtherSubstance', 'Times a week'),
    ask: 'Does anyone chew tobacco, gutka or betel nut?',
  },
  { ...habit('narcotics', 'Times a week'), ask: 'Does anyone take narcotic drugs?' },
];

function habit<Name extends Habit>(answer: Name, unit: string) {
  const amount = {
    unit,
    quantity: `${answer}Quantity` as const,
    years: `${answer}NumberOfYears` as const,
  };
  return { answer, tick: `${answer}1` as const, amount };
}

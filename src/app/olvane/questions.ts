import { HealthAnswers } from './olvane.model';

interface HealthQuestion {
  ask: string;
  answer: keyof HealthAnswers;
}

export const HEALTH_QUESTIONS: readonly HealthQuestion[] = [
  {
    answer: 'undergoneInvestigation1',
    ask: 'Has the student had any tests or scans for an illness?',
  },
  {
    answer: 'isOMTreatment1',
    ask: 'Is the student being treated for an illness, or taking medicine every day?',
  },
  {
    answer: 'consultedDoctor1',
    ask: 'Has the student seen a doctor about an illness that is not cured yet?',
  },
];

/** With anything else, nobody can buy. */
export function isHealthy(answers: HealthAnswers): boolean {
  return HEALTH_QUESTIONS.every(({ answer }) => answers[answer] === 'No');
}

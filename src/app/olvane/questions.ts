import { QUESTIONS } from '../../environments/insurer/health';
import { HealthAnswers } from './olvane.model';

interface HealthQuestion {
  ask: string;
  hint?: string;
  answer: keyof HealthAnswers;
}

const QUESTION_TEXTS = QUESTIONS.Olvane;

export const HEALTH_QUESTIONS: readonly HealthQuestion[] = [
  { ...QUESTION_TEXTS.undergoneInvestigation1, answer: 'undergoneInvestigation1' },
  { ...QUESTION_TEXTS.isOMTreatment1, answer: 'isOMTreatment1' },
  { ...QUESTION_TEXTS.consultedDoctor1, answer: 'consultedDoctor1' },
];

/** Whether all health questions were answered with "No". Only then can the student buy the policy. */
export function hasOnlyNoAnswers(answers: HealthAnswers): boolean {
  return HEALTH_QUESTIONS.every(({ answer }) => answers[answer] === 'No');
}

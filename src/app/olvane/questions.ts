/*
 * Ties each question text to the record field that holds its answer, so that the form, the summary
 * and the check for a declined sale all work from one list.
 */
import { QUESTIONS } from '../../environments/insurer/health';
import { HealthAnswers } from './olvane.model';

interface HealthQuestion {
  ask: string;
  hint?: string;
  answerField: keyof HealthAnswers;
}

const QUESTION_TEXTS = QUESTIONS.Olvane;

export const HEALTH_QUESTIONS: readonly HealthQuestion[] = [
  { ...QUESTION_TEXTS.undergoneInvestigation1, answerField: 'undergoneInvestigation1' },
  { ...QUESTION_TEXTS.isOMTreatment1, answerField: 'isOMTreatment1' },
  { ...QUESTION_TEXTS.consultedDoctor1, answerField: 'consultedDoctor1' },
];

export function hasOnlyNoAnswers(answers: HealthAnswers): boolean {
  // A blank answer isn't "No", so a single unanswered question also gives false.
  return HEALTH_QUESTIONS.every(({ answerField }) => answers[answerField] === 'No');
}

import { Fact } from '../look/facts.component';
import { diagnosisText } from '../medical/diagnosis';
import { hasIllnessName, HealthPart, PersonHealth } from '../medical/medical.rules';
import { listAskedQuestions } from './asked-questions';
import { joinTexts } from './facts';
import { SummarySection } from './summary-settings';

const ILLNESSES_LINK = { label: 'Illnesses', screen: 'additional-medical' };

/**
 * Returns the summary's section about health. If `areQuestionsAnswered` is false, it shows no answers, because missing
 * ones would read as "No". The last parameter adds facts and links, or replaces other parts of the section.
 */
export function createHealthSection<R>(
  record: R,
  health: HealthPart<R>,
  areQuestionsAnswered: boolean,
  { extraLinks = [], answers, facts = [], ...overrides }: Partial<SummarySection> = {},
): SummarySection {
  const people = health.people(record);
  const hasIllness = people.some(({ illnesses }) => illnesses.some(hasIllnessName));
  return {
    heading: 'Health and habits',
    screen: 'medical-questions',
    ...overrides,
    extraLinks: [...(hasIllness ? [ILLNESSES_LINK] : []), ...extraLinks],
    facts: [...createIllnessFacts(people), ...facts],
    answers: areQuestionsAnswered
      ? (answers ?? listAskedQuestions(health.sections(record), people))
      : undefined,
  };
}

/** Returns a fact for each person: ["Arvind", "Asthma, medicine: Salbutamol; Diabetes"] */
function createIllnessFacts(people: readonly Pick<PersonHealth, 'name' | 'illnesses'>[]): Fact[] {
  return people.map(({ name, illnesses }) => [
    name,
    illnesses
      .filter(hasIllnessName)
      .map((illness) =>
        joinTexts([
          illness.nameOfIllness,
          diagnosisText(illness),
          illness.medicationDetail && `medicine: ${illness.medicationDetail}`,
          illness.treatmentOutCome && `now: ${illness.treatmentOutCome}`,
        ]),
      )
      .join('; '),
  ]);
}

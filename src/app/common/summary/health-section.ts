import { Fact } from '../look/facts.component';
import { formatDiagnosisMonthForSummary } from '../medical/diagnosis';
import { hasIllnessName, HealthPart, PersonHealth } from '../medical/medical.rules';
import { listQuestionsWithAnswers } from './asked-questions';
import { joinTexts } from './facts';
import { SummarySection } from './summary-settings';

const ILLNESSES_LINK = { label: 'Illnesses', screen: 'additional-medical' };

/**
 * Returns the summary's section about health. Until the health questions are answered, the section shows no answers,
 * because a missing answer would read as "No". The last parameter adds facts and links, or replaces other fields.
 */
export function createHealthSection<R>(
  record: R,
  health: HealthPart<R>,
  areQuestionsAnswered: boolean,
  { extraLinks = [], answers, facts = [], ...overrides }: Partial<SummarySection> = {},
): SummarySection {
  const insuredPeople = health.people(record);
  const hasIllness = insuredPeople.some(({ illnesses }) => illnesses.some(hasIllnessName));
  return {
    heading: 'Health and habits',
    screen: 'medical-questions',
    ...overrides,
    extraLinks: [...(hasIllness ? [ILLNESSES_LINK] : []), ...extraLinks],
    facts: [...createIllnessFacts(insuredPeople), ...facts],
    answers: areQuestionsAnswered
      ? (answers ?? listQuestionsWithAnswers(health.sections(record), insuredPeople))
      : undefined,
  };
}

/** Returns each person's illnesses as a fact: ["Arvind", "Asthma, medicine: Salbutamol; Diabetes"] */
function createIllnessFacts(people: readonly Pick<PersonHealth, 'name' | 'illnesses'>[]): Fact[] {
  return people.map(({ name, illnesses }) => [
    name,
    illnesses
      .filter(hasIllnessName)
      .map((illness) =>
        joinTexts([
          illness.nameOfIllness,
          formatDiagnosisMonthForSummary(illness),
          illness.medicationDetail && `medicine: ${illness.medicationDetail}`,
          illness.treatmentOutCome && `now: ${illness.treatmentOutCome}`,
        ]),
      )
      .join('; '),
  ]);
}

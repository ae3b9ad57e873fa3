import { Fact } from '../look/facts.component';
import { diagnosisText } from '../medical/diagnosis';
import { hasIllnessName, HealthPart, PersonHealth } from '../medical/medical.rules';
import { askedQuestions } from './asked-questions';
import { joinTexts } from './facts';
import { SummarySection } from './summary-settings';

const ILLNESSES_LINK = { label: 'Illnesses', screen: 'additional-medical' };

/**
 * What people have told about their health. `areQuestionsAnswered`: until then, a missing answer would read as a "No".
 * `overrides`: what the product has otherwise, and its further facts and ways.
 */
export function healthSection<R>(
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
    facts: [...illnessFacts(people), ...facts],
    answers: areQuestionsAnswered
      ? (answers ?? askedQuestions(health.sections(record), people))
      : undefined,
  };
}

/** Who has which illnesses, with all that was told about them. */
function illnessFacts(people: readonly Pick<PersonHealth, 'name' | 'illnesses'>[]): Fact[] {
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

import { Fact } from '../look/facts.component';
import { diagnosedIn } from '../medical/diagnosis';
import { HealthPart, isNamed, PersonHealth } from '../medical/medical.rules';
import { askedQuestions } from './answers';
import { joined } from './facts';
import { SummarySection } from './summary-settings';

const ILLNESSES = { label: 'Illnesses', screen: 'additional-medical' };

/**
 * What people have told about their health. `areAnswered`: until then, a missing answer would read as a "No".
 * `own`: what the product has otherwise, and its further facts and ways.
 */
export function healthSection<R>(
  record: R,
  health: HealthPart<R>,
  areAnswered: boolean,
  { also = [], answers, facts = [], ...own }: Partial<SummarySection> = {},
): SummarySection {
  const people = health.people(record);
  const hasIllness = people.some(({ illnesses }) => illnesses.some(isNamed));
  return {
    heading: 'Health and habits',
    screen: 'medical-questions',
    ...own,
    also: [...(hasIllness ? [ILLNESSES] : []), ...also],
    facts: [...illnessesInFull(people), ...facts],
    answers: areAnswered ? (answers ?? askedQuestions(health.sections(record), people)) : undefined,
  };
}

/** Who has which illnesses, with all that was told about them. */
function illnessesInFull(people: readonly Pick<PersonHealth, 'name' | 'illnesses'>[]): Fact[] {
  return people.map(({ name, illnesses }) => [
    name,
    illnesses
      .filter(isNamed)
      .map((one) =>
        joined([
          one.nameOfIllness,
          diagnosedIn(one),
          one.medicationDetail && `medicine: ${one.medicationDetail}`,
          one.treatmentOutCome && `now: ${one.treatmentOutCome}`,
        ]),
      )
      .join('; '),
  ]);
}

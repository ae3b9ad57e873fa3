import { Fact } from '../look/facts.component';
import { formatDiagnosisMonthForSummary } from './diagnosis';
import { PersonHealth } from './medical.rules';

/** Returns each ill person's name and illnesses, with the months of diagnosis: "Asthma, June 2023; Migraine". */
export function listIllnessFacts(
  people: readonly Pick<PersonHealth, 'name' | 'illnesses'>[],
): Fact[] {
  return people
    .map(({ name, illnesses }): Fact => {
      const illnessTexts = illnesses.map((illness) =>
        [illness.nameOfIllness, formatDiagnosisMonthForSummary(illness)].filter(Boolean).join(', '),
      );
      return [name, illnessTexts.filter(Boolean).join('; ')];
    })
    .filter(([, illnessText]) => illnessText);
}

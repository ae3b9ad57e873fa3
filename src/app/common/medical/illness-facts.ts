import { Fact } from '../look/facts.component';
import { diagnosisInWords } from './diagnosis';
import { PersonHealth } from './medical.rules';

/** Who has which illnesses, and since when: "Asthma, June 2023; Migraine". */
export function illnessFacts(people: readonly Pick<PersonHealth, 'name' | 'illnesses'>[]): Fact[] {
  return people
    .map(({ name, illnesses }): Fact => {
      const told = illnesses.map((one) =>
        [one.nameOfIllness, diagnosisInWords(one)].filter(Boolean).join(', '),
      );
      return [name, told.filter(Boolean).join('; ')];
    })
    .filter(([, told]) => told);
}

import { AdditionMedicalDetail } from '../common.model';
import { Fact } from '../look/facts.component';
import { Named, peopleOf } from '../people/relations';
import { PersonHealth } from './medical.rules';

type Asked = Named & { additionMedicalDetails?: readonly AdditionMedicalDetail[] | null };

/** Of members who keep their illnesses where most back ends want them. */
export function illnessFacts(members: readonly Asked[]): Fact[] {
  return illnessesTold(
    peopleOf(members).map(({ name }, at) => ({
      name,
      illnesses: members[at].additionMedicalDetails ?? [],
    })),
  );
}

/** Who has which illnesses, and since when: "Asthma June 2023". */
export function illnessesTold(people: readonly Pick<PersonHealth, 'name' | 'illnesses'>[]): Fact[] {
  return people
    .map(({ name, illnesses }): Fact => {
      const told = illnesses.map((one) =>
        [one.nameOfIllness, one.monthOfDiagnosis, one.yearOfDiagnosis].filter(Boolean).join(' '),
      );
      return [name, told.filter(Boolean).join(', ')];
    })
    .filter(([, told]) => told);
}

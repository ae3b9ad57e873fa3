import { AdditionMedicalDetail } from '../common.model';
import { Fact } from '../look/facts.component';
import { Named, peopleOf } from '../people/relations';

type Asked = Named & { additionMedicalDetails?: readonly AdditionMedicalDetail[] | null };

/** Who has which illnesses, and since when: "Asthma June 2023". */
export function illnessFacts(members: readonly Asked[]): Fact[] {
  return peopleOf(members)
    .map(({ name }, at): Fact => {
      const illnesses = (members[at].additionMedicalDetails ?? []).map((one) =>
        [one.nameOfIllness, one.monthOfDiagnosis, one.yearOfDiagnosis].filter(Boolean).join(' '),
      );
      return [name, illnesses.filter(Boolean).join(', ')];
    })
    .filter(([, illnesses]) => illnesses);
}

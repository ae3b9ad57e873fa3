import { isOfAge, peopleOf, isSelf } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { enteredOver } from '../shared/places';
import type { InsuredInformation, KinfoldModel } from './kinfold.model';

type People = Pick<KinfoldModel, 'insuredDetails'>;

/** The insured as the shared blocks know people. */
export function peopleIn({ insuredDetails }: People): Insured[] {
  return insuredDetails.map(({ insuredInformation: { bmi, weightInKgs, ...person } }) => ({
    ...person,
    bmi: String(bmi ?? ''),
    weight: weightInKgs,
  }));
}

/** `opened`: the record to which the form refers. */
export function enterPeople(
  record: KinfoldModel,
  people: readonly Insured[],
  opened = record,
): void {
  const { insuredDetails: before } = opened;
  record.insuredDetails = enteredOver(people, peopleIn(opened)).map(({ person, place }, at) => {
    const { bmi, weight, ...entries } = person;
    const measures = { bmi: bmi ? Number(bmi) : undefined, weightInKgs: weight };
    const insuredInformation = { ...before[at].insuredInformation, ...entries, ...measures };
    return { ...before[place], insuredInformation }; // the answers are with the person
  });
}

export function selfIn({ insuredDetails }: People): InsuredInformation | undefined {
  return insuredDetails.map((one) => one.insuredInformation).find(isSelf);
}

export function hasWellness(person: InsuredInformation): boolean {
  return person.isHealthNWellnessBenefitCoverageSelected === 'Yes';
}

/** What the back end is told about the benefit, which is for adults: also for a son of 20. */
export function wellnessOf(dateOfBirth: string, isTaken: boolean) {
  const visiblehealthCover = isOfAge(dateOfBirth, new Date());
  const healthAndWellnessCover = visiblehealthCover && isTaken;
  return {
    visiblehealthCover,
    healthAndWellnessCover,
    isHealthNWellnessBenefitCoverageSelected: healthAndWellnessCover ? 'Yes' : 'No',
  } as const;
}

/** Gives the benefit to the first two adults, or takes it from all. */
export function turnWellness({ insuredDetails }: People, on: boolean): void {
  let left = on ? 2 : 0;
  for (const { insuredInformation: person } of insuredDetails) {
    Object.assign(person, wellnessOf(person.dateOfBirth, left > 0));
    if (hasWellness(person)) left--;
  }
}

export function namesWithWellness({ insuredDetails }: People): string[] {
  const people = insuredDetails.map((one) => one.insuredInformation);
  return peopleOf(people)
    .filter((_, at) => hasWellness(people[at]))
    .map(({ name }) => name);
}

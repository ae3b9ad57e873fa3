import { assignTo } from '../../common/assign-to';
import { Flag, isYes } from '../../common/backend/reply-values';
import { isOfAge, peopleOf } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { isSelf } from '../../common/record/who';
import { InsuredDetail, InsuredInformation, KinfoldModel } from './kinfold.model';

type People = Pick<KinfoldModel, 'insuredDetails'>;

/** The insured as the shared blocks know people. */
export function insuredIn({ insuredDetails }: People): Insured[] {
  return insuredDetails.map(({ insuredInformation: { bmi, weightInKgs, ...person } }) => ({
    ...person,
    bmi: String(bmi ?? ''),
    weight: weightInKgs,
  }));
}

export function enterInsured(record: KinfoldModel, people: readonly Insured[]): void {
  record.insuredDetails = record.insuredDetails.map((member, at) => {
    const { bmi, weight, ...entries } = people[at];
    const measures = { bmi: bmi ? Number(bmi) : undefined, weightInKgs: weight };
    const insuredInformation = { ...member.insuredInformation, ...entries, ...measures };
    return { ...member, insuredInformation };
  });
}

export function selfIn({ insuredDetails }: People): InsuredInformation | undefined {
  return insuredDetails.map((one) => one.insuredInformation).find(isSelf);
}

/** From a proposer or a first "Yes" on, the family has been asked about its health: then each "No" is an answer, too. */
export function isAsked(
  members: readonly Pick<InsuredDetail, 'lifeStyleInformation' | 'medicalQuestions'>[],
  { addressOne }: KinfoldModel['contactDetails'] = {},
): boolean {
  const answers = members.flatMap(({ lifeStyleInformation, medicalQuestions }) =>
    Object.values({ ...medicalQuestions, ...lifeStyleInformation }),
  );
  return !!addressOne || answers.some((one) => isYes(one as Flag));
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
    assignTo(person, wellnessOf(person.dateOfBirth, left > 0));
    if (hasWellness(person)) left--;
  }
}

export function namesWithWellness({ insuredDetails }: People): string[] {
  const people = insuredDetails.map((one) => one.insuredInformation);
  return peopleOf(people)
    .filter((_, at) => hasWellness(people[at]))
    .map(({ name }) => name);
}

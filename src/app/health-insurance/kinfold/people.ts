import { assignTo } from '../../common/assign-to';
import { isYes, ReplyFlag } from '../../common/backend/reply-values';
import { isOfAge, labelPeople } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { isSelf } from '../../common/record-people/people';
import { InsuredDetail, InsuredInformation, KinfoldModel } from './kinfold.model';

type WithInsured = Pick<KinfoldModel, 'insuredDetails'>;

/** The insured as the shared blocks know people. */
export function insuredPeople({ insuredDetails }: WithInsured): Insured[] {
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

export function findSelf({ insuredDetails }: WithInsured): InsuredInformation | undefined {
  return insuredDetails.map((one) => one.insuredInformation).find(isSelf);
}

/** From a proposer or a first "Yes" on, the family has been asked about its health: then each "No" is an answer, too. */
export function wasAskedAboutHealth(
  members: readonly Pick<InsuredDetail, 'lifeStyleInformation' | 'medicalQuestions'>[],
  { addressOne }: KinfoldModel['contactDetails'] = {},
): boolean {
  const answers = members.flatMap(({ lifeStyleInformation, medicalQuestions }) =>
    Object.values({ ...medicalQuestions, ...lifeStyleInformation }),
  );
  return !!addressOne || answers.some((one) => isYes(one as ReplyFlag));
}

export function hasWellness(person: InsuredInformation): boolean {
  return person.isHealthNWellnessBenefitCoverageSelected === 'Yes';
}

/** What the back end is told about the benefit, which is for adults: also for a son of 20. */
export function wellnessFields(dateOfBirth: string, isChosen: boolean) {
  const visiblehealthCover = isOfAge(dateOfBirth, new Date());
  const healthAndWellnessCover = visiblehealthCover && isChosen;
  return {
    visiblehealthCover,
    healthAndWellnessCover,
    isHealthNWellnessBenefitCoverageSelected: healthAndWellnessCover ? 'Yes' : 'No',
  } as const;
}

/** Gives the benefit to the first two adults, or takes it from all. */
export function setWellness({ insuredDetails }: WithInsured, on: boolean): void {
  let remaining = on ? 2 : 0;
  for (const { insuredInformation: person } of insuredDetails) {
    assignTo(person, wellnessFields(person.dateOfBirth, remaining > 0));
    if (hasWellness(person)) remaining--;
  }
}

export function namesWithWellness({ insuredDetails }: WithInsured): string[] {
  const people = insuredDetails.map((one) => one.insuredInformation);
  return labelPeople(people)
    .filter((_, at) => hasWellness(people[at]))
    .map(({ name }) => name);
}

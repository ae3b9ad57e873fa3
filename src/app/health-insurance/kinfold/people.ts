import { assignKnownFields } from '../../common/assign-to';
import { isYes, ReplyFlag } from '../../common/backend/reply-values';
import { isAtLeast18, toLabelledPeople } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { isProposer } from '../../common/record-people/people';
import { InsuredDetail, InsuredInformation, KinfoldModel } from './kinfold.model';

type RecordWithInsured = Pick<KinfoldModel, 'insuredDetails'>;

/** Returns the insured people with the field names and types that the shared components expect. */
export function getInsuredPeople({ insuredDetails }: RecordWithInsured): Insured[] {
  return insuredDetails.map(({ insuredInformation: { bmi, weightInKgs, ...person } }) => ({
    ...person,
    bmi: String(bmi ?? ''),
    weight: weightInKgs,
  }));
}

export function applyInsuredPeople(record: KinfoldModel, people: readonly Insured[]): void {
  record.insuredDetails = record.insuredDetails.map((member, index) => {
    const { bmi, weight, ...entries } = people[index];
    const bodyMeasures = { bmi: bmi ? Number(bmi) : undefined, weightInKgs: weight };
    const insuredInformation = { ...member.insuredInformation, ...entries, ...bodyMeasures };
    return { ...member, insuredInformation };
  });
}

export function findSelf({ insuredDetails }: RecordWithInsured): InsuredInformation | undefined {
  return insuredDetails.map((insured) => insured.insuredInformation).find(isProposer);
}

/**
 * Whether the family has answered the health questions. Otherwise, a "No" may be only a default. The answers are real
 * if there is any "Yes", or if the proposer's address is known, because the address is entered later.
 */
export function hasAnsweredHealthQuestions(
  members: readonly Pick<InsuredDetail, 'lifeStyleInformation' | 'medicalQuestions'>[],
  { addressOne }: KinfoldModel['contactDetails'] = {},
): boolean {
  const answers = members.flatMap(({ lifeStyleInformation, medicalQuestions }) =>
    Object.values({ ...medicalQuestions, ...lifeStyleInformation }),
  );
  return !!addressOne || answers.some((answer) => isYes(answer as ReplyFlag));
}

export function hasWellnessBenefit(person: InsuredInformation): boolean {
  return person.isHealthNWellnessBenefitCoverageSelected === 'Yes';
}

/** Returns the back end's fields for the wellness benefit. Only adults can have it, including adult children. */
export function createWellnessBenefitFields(dateOfBirth: string, isChosen: boolean) {
  const visiblehealthCover = isAtLeast18(dateOfBirth, new Date());
  const healthAndWellnessCover = visiblehealthCover && isChosen;
  return {
    visiblehealthCover,
    healthAndWellnessCover,
    isHealthNWellnessBenefitCoverageSelected: healthAndWellnessCover ? 'Yes' : 'No',
  } as const;
}

/** Gives the wellness benefit to the first two adults, or removes it from everybody. */
export function setWellnessForTwoAdults(
  { insuredDetails }: RecordWithInsured,
  isOn: boolean,
): void {
  let remainingAdults = isOn ? 2 : 0;
  for (const { insuredInformation: person } of insuredDetails) {
    assignKnownFields(person, createWellnessBenefitFields(person.dateOfBirth, remainingAdults > 0));
    if (hasWellnessBenefit(person)) remainingAdults--;
  }
}

export function getNamesWithWellnessBenefit({ insuredDetails }: RecordWithInsured): string[] {
  const people = insuredDetails.map((insured) => insured.insuredInformation);
  return toLabelledPeople(people)
    .filter((_, index) => hasWellnessBenefit(people[index]))
    .map(({ name }) => name);
}

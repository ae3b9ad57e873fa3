import { genderOf, isOfAge, peopleOf } from '../../common/people/relations';
import { Insured } from '../../common/proposal/insured.rules';
import { Person } from '../../common/record/product-people';
import { isSelf, own, ownBut, withBuyer } from '../../common/record/who';
import {
  InsuredInformation,
  KinfoldModel,
  newKinfoldInsured,
  newKinfoldPolicy,
} from './kinfold.model';

type People = Pick<KinfoldModel, 'insuredDetails'>;

/** The wellness benefit is part of the cover, and was chosen for its price. */
const OF_FAMILY = [
  ...['relationshipWithProposer', 'firstName', 'lastName', 'insuredType'],
  ...['visiblehealthCover', 'healthAndWellnessCover', 'isHealthNWellnessBenefitCoverageSelected'],
] as (keyof InsuredInformation)[];

/** Whoever is insured or buys, with what only they could tell. */
export function everybodyIn(record: KinfoldModel): Person[] {
  const { contactDetails, insuredDetails, proposer, proposerInfo } = record;
  return withBuyer(
    insuredDetails.map((member) => {
      const { insuredInformation: one } = member;
      const { insuredInformation: none } = newKinfoldInsured(one.relationshipWithProposer);
      const kept = [...OF_FAMILY, ...settledOf(one, record)];
      return {
        ...one,
        own: [ownBut(one, none, ...kept), ownBut(member, {}, 'insuredInformation')],
      };
    }),
    proposerInfo,
    own(
      proposerInfo,
      newKinfoldPolicy().proposerInfo,
      ...(selfIn(record) ? [] : ['gender' as const]), // it follows from there
      ...(['occupation', 'aadharNumber', 'panNumber', 'validatePan'] as const),
      ...(['form60', 'form49', 'uploadForm', 'fileName'] as const),
    ),
    own(contactDetails, {}, 'mobileNumber', 'emailId'),
    own(proposer, {}, 'mobile', 'email'),
    own(record, {}, 'cKYCNumber'),
  );
}

/**
 * What stays with a place, whoever stands there. Only the first form asks for the birth date and the gender, beside the name:
 * of whoever has just come, they were told there. Once the customer has the link, nobody can change them.
 */
function settledOf(
  { height, relationshipWithProposer }: InsuredInformation,
  { sendLinkToCustomer }: KinfoldModel,
): ('dateOfBirth' | 'gender')[] {
  if (!height || sendLinkToCustomer === 'Yes') return ['dateOfBirth', 'gender'];
  return genderOf(relationshipWithProposer) ? ['gender'] : [];
}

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

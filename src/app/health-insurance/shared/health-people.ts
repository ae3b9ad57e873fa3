import { isBefore } from 'date-fns';
import { parseDate } from '../../common/fields/dates';
import { isChild } from '../../common/people/relations';
import type { InsuredFormSettings } from '../../common/proposal/insured-form.component';
import { findEldestMismatch } from '../../common/proposal/insured.rules';
import { ageLimits } from './family';
import { HealthPolicyRecord, InsuredDetailsData } from './health.model';

type FamilyRecord = Pick<HealthPolicyRecord, 'calculatePremiumData' | 'insuredDetailsData'>;

/** The eldest of the family, as nobody else can be. */
export function findOnlyPossibleEldest<
  M extends Pick<InsuredDetailsData, 'relationshipWithProposer'>,
>(members: readonly M[]): M | undefined {
  const adults = members.filter((member) => !isChild(member.relationshipWithProposer));
  const [eldest, ...others] = members.length === 1 ? members : adults;
  return others.length ? undefined : eldest;
}

/** Where the record of a health policy keeps the insured people, and what is asked about them. */
export const HEALTH_INSURED_SETTINGS = {
  askedFields: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight', 'wellness'],
  ageLimits,
  eldestBirthDate: (record: FamilyRecord) => record.calculatePremiumData.elderMemberDob,
  // A saved quote may hold the eldest's birth date for people who are not named yet
  insuredPeople: ({ insuredDetailsData: members }: Pick<FamilyRecord, 'insuredDetailsData'>) =>
    members.map((member) =>
      member.firstName || member === findOnlyPossibleEldest(members)
        ? member
        : { ...member, dateOfBirth: '' },
    ),
} satisfies Partial<InsuredFormSettings<HealthPolicyRecord, unknown>>;

/**
 * Who of the people with a name can't be in a family with this eldest: then there is no price.
 * Somebody without a name may still be the eldest.
 */
export function findBirthDateMismatch({
  calculatePremiumData: { elderMemberDob },
  insuredDetailsData: members,
}: FamilyRecord): InsuredDetailsData | undefined {
  if (!elderMemberDob) return undefined;
  const mismatch = findEldestMismatch(
    members.filter(({ firstName }) => firstName),
    elderMemberDob,
  );
  const isOlder = mismatch && isBefore(parseDate(mismatch.dateOfBirth), parseDate(elderMemberDob));
  return isOlder || !members.some(isUnnamedAdult) ? mismatch : undefined;
}

/**
 * The people as a price is asked for. Back ends want the eldest's birth date with somebody: until
 * somebody with a name has it, another one gets it.
 */
export function peopleForPriceRequest<M extends InsuredDetailsData>({
  insuredDetailsData: members,
  calculatePremiumData: { elderMemberDob },
}: Pick<FamilyRecord, 'calculatePremiumData'> & { insuredDetailsData: M[] }): M[] {
  const birthDates = members.map((member, index) => {
    if (member.firstName) return member.dateOfBirth;
    const needsBirthDate = !index || member.isHealthNWellnessBenefitCoverageSelected === 'Yes';
    return needsBirthDate ? elderMemberDob : '';
  });
  const eldestIndex = birthDates.includes(elderMemberDob) ? -1 : members.findIndex(isUnnamedAdult);
  return members.map((member, index) => ({
    ...member,
    dateOfBirth: index === eldestIndex ? elderMemberDob : birthDates[index],
  }));
}

function isUnnamedAdult({ firstName, relationshipWithProposer }: InsuredDetailsData): boolean {
  return !firstName && !isChild(relationshipWithProposer);
}

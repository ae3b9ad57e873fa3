import { isBefore } from 'date-fns';
import { parseDate } from '../../common/fields/dates';
import { isChild } from '../../common/people/relations';
import type { InsuredFormSettings } from '../../common/proposal/insured-form.component';
import { findEldestMismatch } from '../../common/proposal/insured.rules';
import { getAgeLimits } from './family';
import { HealthPolicyRecord, InsuredDetailsData } from './health.model';

type FamilyRecord = Pick<HealthPolicyRecord, 'calculatePremiumData' | 'insuredDetailsData'>;

/** Returns the member who must be the eldest, or undefined if several members can be. */
export function findOnlyPossibleEldest<
  M extends Pick<InsuredDetailsData, 'relationshipWithProposer'>,
>(members: readonly M[]): M | undefined {
  const adults = members.filter((member) => !isChild(member.relationshipWithProposer));
  const [eldest, ...others] = members.length === 1 ? members : adults;
  return others.length ? undefined : eldest;
}

/** How the form for insured people reads a health record, and what it asks for. */
export const HEALTH_INSURED_SETTINGS = {
  askedFields: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight', 'wellness'],
  ageLimits: getAgeLimits,
  eldestBirthDate: (record: FamilyRecord) => record.calculatePremiumData.elderMemberDob,
  // Saved quotes can have the eldest member's date of birth for people without a name.
  insuredPeople: ({ insuredDetailsData: members }: Pick<FamilyRecord, 'insuredDetailsData'>) =>
    members.map((member) =>
      member.firstName || member === findOnlyPossibleEldest(members)
        ? member
        : { ...member, dateOfBirth: '' },
    ),
} satisfies Partial<InsuredFormSettings<HealthPolicyRecord, unknown>>;

/**
 * Returns a named person whose date of birth contradicts the eldest member's, so that no price can be requested. An
 * adult without a name can still be the eldest.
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
 * Returns the people with their dates of birth for a price request. Back ends expect one person with the eldest
 * member's date, so an unnamed person gets it if no named one has it.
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

import { isBefore } from 'date-fns';
import { parseDate } from '../../common/fields/dates';
import { isChild } from '../../common/people/relations';
import type { InsuredFormSettings } from '../../common/proposal/insured-form.component';
import { findMemberWithBirthDateMismatch } from '../../common/proposal/insured.rules';
import { getAgeLimits } from './family';
import { HealthPolicyRecord, InsuredDetailsData } from './health.model';

type FamilyRecord = Pick<HealthPolicyRecord, 'calculatePremiumData' | 'insuredDetailsData'>;

/**
 * Returns the eldest family member if there is only one adult or only one member. Otherwise, returns undefined, because
 * the relationships don't show who is the eldest.
 */
export function findOnlyPossibleEldestMember<
  M extends Pick<InsuredDetailsData, 'relationshipWithProposer'>,
>(members: readonly M[]): M | undefined {
  const adults = members.filter((member) => !isChild(member.relationshipWithProposer));
  const [eldest, ...otherCandidates] = members.length === 1 ? members : adults;
  return otherCandidates.length ? undefined : eldest;
}

/** The settings that most health products use for the form for insured people. */
export const HEALTH_INSURED_SETTINGS = {
  askedFields: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight', 'wellness'],
  getAgeLimits,
  getEldestBirthDate: (record: FamilyRecord) => record.calculatePremiumData.elderMemberDob,
  // Price requests can give the eldest member's date of birth to people without a name, and saved quotes return it. The
  // form leaves it out, unless the person must be the eldest.
  getInsuredPeople: ({ insuredDetailsData: members }: Pick<FamilyRecord, 'insuredDetailsData'>) =>
    members.map((member) =>
      member.firstName || member === findOnlyPossibleEldestMember(members)
        ? member
        : { ...member, dateOfBirth: '' },
    ),
} satisfies Partial<InsuredFormSettings<HealthPolicyRecord, unknown>>;

/**
 * Returns the person whose date of birth contradicts the eldest member's (`elderMemberDob`). The app can't request a
 * price until this is corrected. While an adult has no name yet, that adult can be the eldest, so only an older person
 * contradicts the date.
 */
export function findMemberContradictingEldestDate({
  calculatePremiumData: { elderMemberDob },
  insuredDetailsData: members,
}: FamilyRecord): InsuredDetailsData | undefined {
  if (!elderMemberDob) return undefined;
  const mismatchingMember = findMemberWithBirthDateMismatch(
    members.filter(({ firstName }) => firstName),
    elderMemberDob,
  );
  const isOlderThanEldest =
    mismatchingMember &&
    isBefore(parseDate(mismatchingMember.dateOfBirth), parseDate(elderMemberDob));
  return isOlderThanEldest || !members.some(isUnnamedAdult) ? mismatchingMember : undefined;
}

/**
 * Returns the insured people with the dates of birth that a price request needs. Back ends expect the eldest member's
 * date for at least one person. If nobody has that date yet, an adult without a name gets it.
 */
export function getPeopleForPriceRequest<M extends InsuredDetailsData>({
  insuredDetailsData: members,
  calculatePremiumData: { elderMemberDob },
}: Pick<FamilyRecord, 'calculatePremiumData'> & { insuredDetailsData: M[] }): M[] {
  const birthDates = members.map((member, index) => {
    if (member.firstName) return member.dateOfBirth;
    const needsBirthDate = !index || member.isHealthNWellnessBenefitCoverageSelected === 'Yes';
    return needsBirthDate ? elderMemberDob : '';
  });
  const assumedEldestIndex = birthDates.includes(elderMemberDob)
    ? -1
    : members.findIndex(isUnnamedAdult);
  return members.map((member, index) => ({
    ...member,
    dateOfBirth: index === assumedEldestIndex ? elderMemberDob : birthDates[index],
  }));
}

function isUnnamedAdult({ firstName, relationshipWithProposer }: InsuredDetailsData): boolean {
  return !firstName && !isChild(relationshipWithProposer);
}

import { isBefore } from 'date-fns';
import { toDate } from '../../common/fields/dates';
import { ADULT } from '../../common/people/ages';
import { isChild } from '../../common/people/relations';
import { InsuredSettings } from '../../common/proposal/insured-form.component';
import { HealthPolicyRecord, InsuredDetailsData } from './health.model';

const CHILD = {
  fromDays: 91,
  toYears: 25,
  hint: 'Up to 25 years',
  tooYoung: 'A child must be at least 91 days old',
  tooOld: 'A child can be at most 25 years old',
};

/** The eldest of the family, as nobody else can be. */
export function onlyAdult<M extends Pick<InsuredDetailsData, 'relationshipWithProposer'>>(
  members: readonly M[],
): M | undefined {
  const adults = members.filter((member) => !isChild(member.relationshipWithProposer));
  return adults.length === 1 ? adults[0] : undefined;
}

/** Where the record of a health policy keeps the insured people, and what is asked about them. */
export const HEALTH_PEOPLE = {
  asks: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight', 'wellness'],
  ageLimits: (relation) => (isChild(relation) ? CHILD : ADULT),
  elderMemberDob: (record) => record.calculatePremiumData.elderMemberDob,
  // A saved quote may hold the eldest's birth date for people who are not named yet
  entries: ({ insuredDetailsData: members }) =>
    members.map((member) =>
      member.firstName || member === onlyAdult(members) ? member : { ...member, dateOfBirth: '' },
    ),
  enter: ({ insuredDetailsData }, people) =>
    people.forEach((person, at) => Object.assign(insuredDetailsData[at], person)),
} satisfies Partial<InsuredSettings<HealthPolicyRecord, unknown>>;

/**
 * The people as a price is asked for. Back ends want birth dates that fit the eldest's: it stands in for
 * what is not known yet, and for what no longer fits because the eldest's was corrected.
 */
export function peopleToPrice<M extends InsuredDetailsData>({
  insuredDetailsData: members,
  calculatePremiumData: { elderMemberDob },
}: Pick<HealthPolicyRecord, 'calculatePremiumData'> & { insuredDetailsData: M[] }): M[] {
  const isOlder = (one: string, other: string) => isBefore(toDate(one), toDate(other));
  const births = members.map((member, at) => {
    const { firstName, dateOfBirth } = member;
    if (firstName) return isOlder(dateOfBirth, elderMemberDob) ? elderMemberDob : dateOfBirth;
    const isWanted = !at || member.isHealthNWellnessBenefitCoverageSelected === 'Yes';
    return isWanted ? elderMemberDob : '';
  });
  if (!births.includes(elderMemberDob)) {
    const eldest = births.reduce((so, birth, at) => (isOlder(birth, births[so]) ? at : so), 0);
    births[eldest] = elderMemberDob;
  }
  return members.map((member, at) => ({ ...member, dateOfBirth: births[at] }));
}

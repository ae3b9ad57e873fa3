import { ADULT } from '../../common/people/ages';
import { isChild } from '../../common/people/relations';
import { InsuredSettings } from '../../common/proposal/insured-form.component';
import { HealthPolicyRecord } from './health.model';

const CHILD = {
  fromDays: 91,
  toYears: 25,
  hint: 'Up to 25 years',
  tooYoung: 'A child must be at least 91 days old',
  tooOld: 'A child can be at most 25 years old',
};

/** Where the record of a health policy keeps the insured people, and what is asked about them. */
export const HEALTH_PEOPLE = {
  asks: ['dateOfBirth', 'gender', 'occupation', 'height', 'weight', 'wellness'],
  ageLimits: (relation) => (isChild(relation) ? CHILD : ADULT),
  elderMemberDob: (record) => record.calculatePremiumData.elderMemberDob,
  // The price was asked for before there were names, with the eldest's birth date for others
  entries: ({ insuredDetailsData }) =>
    insuredDetailsData.map((member, at) =>
      at && !member.firstName ? { ...member, dateOfBirth: '' } : member,
    ),
  enter: ({ insuredDetailsData }, people) =>
    people.forEach((person, at) => Object.assign(insuredDetailsData[at], person)),
} satisfies Partial<InsuredSettings<HealthPolicyRecord, unknown>>;

import { YesNo } from '../common.model';
import { ageInDays, ageInYears, isDate, toDate } from '../fields/dates';
import { isChild, isOfAge, Named } from '../people/relations';

/** A member of the insured family, as far as these screens ask. */
export interface Insured extends Named {
  lastName: string;
  dateOfBirth: string;
  gender: string;
  occupation?: string;
  heightInFeet?: string;
  heightInInch?: string;
  height?: number;
  weight?: string;
  bmi?: string;
  insuredType?: 'Adult' | 'Child';
}

/** A member of a product with the health-and-wellness cover. */
export interface Covered {
  mobileNumber?: string;
  visiblehealthCover: boolean;
  healthAndWellnessCover: boolean;
  isHealthNWellnessBenefitCoverageSelected: YesNo;
}

/** What the form asks of a member. */
export type InsuredEntries = Record<
  | 'firstName'
  | 'lastName'
  | 'dateOfBirth'
  | 'gender'
  | 'occupation'
  | 'heightInFeet'
  | 'heightInInch'
  | 'weight'
  | 'mobileNumber',
  string
> & { wellness: boolean };

/** Whole centimetres, and the body-mass index worked out from them. */
export function bodyMeasures(feet: string, inches: string, weight: string) {
  const height = Math.round(Number(feet) * 30.48 + Number(inches) * 2.54);
  return { height, bmi: String(Math.round(Number(weight) / (height / 100) ** 2)) };
}

/** What is wrong with an age; nothing with a date that can't be read. */
export function ageProblem(child: boolean, birthDate: string, today: Date): string {
  if (!isDate(birthDate)) return '';
  if (!child) return isOfAge(birthDate, today) ? '' : 'An adult must be at least 18 years old';
  if (ageInDays(birthDate, today) < 91) return 'A child must be at least 91 days old';
  return ageInYears(birthDate, today) > 25 ? 'A child can be at most 25 years old' : '';
}

/** The price depends on the eldest, whose birth date was given before there were names. */
export function eldestProblems(members: readonly Insured[], elderMemberDob: string): string[] {
  const older = members.find(({ dateOfBirth }) => toDate(dateOfBirth) < toDate(elderMemberDob));
  if (!older && members.some(({ dateOfBirth }) => dateOfBirth === elderMemberDob)) return [];
  return [
    older
      ? `${older.firstName.toUpperCase()} dob is greater than Elder Member Dob`
      : 'Elder Member Dob does not match with any of the insureds.',
    `The price is for an eldest person born on ${elderMemberDob}. Correct the date here, or go back to Family`,
  ];
}

/** Why somebody can't take the health-and-wellness cover, which others have `taken` already. */
export function coverProblem(birthDate: string, taken: number, today: Date): string {
  if (!birthDate) return 'please select date of birth before selection of addon cover';
  if (!isOfAge(birthDate, today)) return 'Minimum 18 years to be allowed to obtain HealthCover';
  return taken < 2 ? '' : 'only 2 persons are allowed to obtain addon covers';
}

/** `at` is the place in the family. */
export function entriesOf(member: Insured & Partial<Covered>, at: number): InsuredEntries {
  const text = (value?: string | number | null) => String(value ?? '');
  return {
    firstName: text(member.firstName),
    lastName: member.lastName === '.' ? ' ' : text(member.lastName),
    // The price was asked for before there were names, with the eldest's birth date for others
    dateOfBirth: at && !member.firstName ? '' : text(member.dateOfBirth),
    gender: text(member.gender),
    occupation: text(member.occupation),
    heightInFeet: text(member.heightInFeet),
    heightInInch: text(member.heightInInch),
    weight: text(member.weight),
    mobileNumber: text(member.mobileNumber),
    wellness: member.isHealthNWellnessBenefitCoverageSelected === 'Yes',
  };
}

export function enterInsured(
  member: Insured & Partial<Covered>,
  { wellness, mobileNumber, ...about }: InsuredEntries,
  hasWellness = false,
): void {
  Object.assign(member, about, {
    firstName: about.firstName.trim(),
    lastName: about.lastName.trim() || about.lastName || '.', // the back ends need a last name
    ...bodyMeasures(about.heightInFeet, about.heightInInch, about.weight),
    insuredType: isChild(member.relationshipWithProposer) ? 'Child' : 'Adult',
  });
  if (!hasWellness) return;
  const visiblehealthCover = isOfAge(about.dateOfBirth, new Date());
  const healthAndWellnessCover = visiblehealthCover && wellness;
  Object.assign(member, {
    visiblehealthCover,
    healthAndWellnessCover,
    isHealthNWellnessBenefitCoverageSelected: healthAndWellnessCover ? 'Yes' : 'No',
    mobileNumber: healthAndWellnessCover ? mobileNumber : '',
  });
}

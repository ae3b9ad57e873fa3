import { AbstractControl } from '@angular/forms';
import { YesNo } from '../common.model';
import { parseDate } from '../fields/dates';
import { AgeLimits } from '../people/ages';
import { getNamesToSend } from '../people/identity';
import {
  FamilyMember,
  inferGenderFromRelation,
  isAtLeast18,
  isChild,
  isMinor,
} from '../people/relations';

/** An insured person, with the field names of most back ends. */
export interface Insured extends FamilyMember {
  lastName: string;
  dateOfBirth: string;
  gender: string;
  occupation?: string;
  heightInFeet?: number;
  heightInInch?: number;
  height?: number;
  weight?: number;
  bmi?: string;
  insuredType?: 'Adult' | 'Child';
  /** The mobile number for the health-and-wellness cover. The fields below belong to this cover, too. */
  mobileNumber?: string;
  visiblehealthCover?: boolean;
  healthAndWellnessCover?: boolean;
  isHealthNWellnessBenefitCoverageSelected?: YesNo;
}

/** The details that a product can ask about an insured person, apart from the name. */
export type InsuredField =
  'dateOfBirth' | 'gender' | 'occupation' | 'height' | 'weight' | 'wellness';

export interface InsuredFieldSettings {
  askedFields: readonly InsuredField[];
  /** Fields that the user has filled in on an earlier page and can't edit on this one. */
  readOnlyFields?: readonly ('dateOfBirth' | 'gender' | 'occupation')[];
  /** Returns the controls for the product's own questions about a person, keyed by the record's field names. */
  createProductFields?(person: Insured): Record<string, AbstractControl>;
  getAgeLimits(relation: string): AgeLimits;
  occupations?: readonly string[];
}

/** A person's entries in the form. Fields that the product doesn't ask for are missing. */
export interface InsuredEntries extends FamilyMember {
  lastName: string;
  dateOfBirth?: string;
  gender?: string;
  occupation?: string;
  heightInFeet?: string;
  heightInInch?: string;
  weight?: string;
  wellness?: boolean;
  mobileNumber?: string;
}

/** The returned `height` is in centimetres, and `weight` in kilograms. */
export function calculateBodyMeasures(heightInFeet: number, heightInInch: number, weight?: number) {
  const height = Math.round(heightInFeet * 30.48 + heightInInch * 2.54);
  const bmi = weight && String(Math.round(weight / (height / 100) ** 2));
  return { heightInFeet, heightInInch, height, ...(bmi && { weight, bmi }) };
}

/**
 * Checks whether `eldestBirthDate`, which was entered to get the price, is the eldest member's date of birth. If not,
 * returns a person who is older, or the eldest person if nobody was born on that date.
 */
export function findMemberWithBirthDateMismatch<P extends { dateOfBirth?: string }>(
  members: readonly P[],
  eldestBirthDate: string,
): P | undefined {
  const parseBirthDate = ({ dateOfBirth = '' }: P) => parseDate(dateOfBirth);
  const olderMember = members.find((member) => parseBirthDate(member) < parseDate(eldestBirthDate));
  if (olderMember || members.some(({ dateOfBirth }) => dateOfBirth === eldestBirthDate))
    return olderMember;
  return members.reduce(
    (eldest, person) => (parseBirthDate(person) < parseBirthDate(eldest) ? person : eldest),
    members[0],
  );
}

/**
 * Returns error messages if the price was calculated with a date of birth that isn't the eldest member's.
 * `correctionAdvice` completes the sentence "Correct the date here, or …".
 */
export function describeEldestBirthDateMismatch(
  members: readonly Insured[],
  eldestBirthDate: string,
  correctionAdvice: string,
): string[] {
  const mismatchedMember = findMemberWithBirthDateMismatch(members, eldestBirthDate);
  if (!mismatchedMember) return [];
  return [
    parseDate(mismatchedMember.dateOfBirth) < parseDate(eldestBirthDate)
      ? `${mismatchedMember.firstName.toUpperCase()} dob is greater than Elder Member Dob`
      : 'Elder Member Dob does not match with any of the insureds.',
    `The eldest member’s date of birth was entered as ${eldestBirthDate}. Correct the date here, or ${correctionAdvice}`,
  ];
}

export function canHaveWellnessCover(relation: string, birthDate: string, today: Date): boolean {
  return !isChild(relation) || isAtLeast18(birthDate, today);
}

export function getWellnessCoverErrorText(
  birthDate: string,
  otherWellnessCoverCount: number,
  today: Date,
): string {
  if (!birthDate) return 'please select date of birth before selection of addon cover';
  if (!isAtLeast18(birthDate, today)) return 'Minimum 18 years to be allowed to obtain HealthCover';
  return otherWellnessCoverCount < 2 ? '' : WELLNESS_LIMIT_MESSAGE;
}
const WELLNESS_LIMIT_MESSAGE = 'only 2 persons are allowed to obtain addon covers';

/**
 * Returns an error if more than two people have the health-and-wellness cover. The form already checks this, but people
 * can also get the cover on the price page.
 */
export function getWellnessLimitErrors(people: readonly Insured[]): string[] {
  const coveredPeople = people.filter(
    (person) => person.isHealthNWellnessBenefitCoverageSelected === 'Yes',
  );
  return coveredPeople.length > 2 ? [WELLNESS_LIMIT_MESSAGE] : [];
}

export function toInsuredEntries(person: Insured): Required<InsuredEntries> {
  const toText = (value?: string | number | null) => String(value ?? '');
  const hasWellness = person.isHealthNWellnessBenefitCoverageSelected === 'Yes';
  return {
    relationshipWithProposer: person.relationshipWithProposer,
    firstName: toText(person.firstName),
    lastName: person.lastName === '.' ? ' ' : toText(person.lastName),
    dateOfBirth: toText(person.dateOfBirth),
    gender: person.gender || inferGenderFromRelation(person.relationshipWithProposer),
    occupation: toText(person.occupation),
    heightInFeet: toText(person.heightInFeet),
    heightInInch: toText(person.heightInInch),
    weight: toText(person.weight),
    mobileNumber: hasWellness ? toText(person.mobileNumber) : '', // without the cover, back ends return "0"
    wellness: hasWellness,
  };
}

/** Returns copies of the people with their entries from the form. Both must have the people in the same order. */
export function mergeEntriesIntoPeople(
  people: readonly Insured[],
  entriesInOrder: Readonly<Record<string, InsuredEntries>>,
): Insured[] {
  const entries = Object.values(entriesInOrder);
  return people.map((person, index) => mergeEntriesIntoPerson(person, entries[index]));
}

export function mergeEntriesIntoPerson(
  previousPerson: Insured,
  { wellness, mobileNumber, heightInFeet, heightInInch, weight, ...entries }: InsuredEntries,
): Insured {
  const person = { ...previousPerson, ...entries };
  const isMinorChild =
    isChild(previousPerson.relationshipWithProposer) && isMinor(person.dateOfBirth);
  return {
    ...person,
    ...(entries.occupation && isMinorChild && { occupation: '' }), // chosen before the date of birth was changed
    ...getNamesToSend(entries),
    insuredType: isChild(previousPerson.relationshipWithProposer) ? 'Child' : 'Adult',
    ...(heightInFeet &&
      calculateBodyMeasures(
        Number(heightInFeet),
        Number(heightInInch || 0),
        Number(weight) || undefined,
      )),
    ...(wellness !== undefined && getWellnessFields(person, wellness, mobileNumber)),
  };
}

function getWellnessFields(
  { dateOfBirth }: Insured,
  isChosen: boolean,
  mobileNumber = '',
): Partial<Insured> {
  const visiblehealthCover = isAtLeast18(dateOfBirth, new Date());
  const healthAndWellnessCover = visiblehealthCover && isChosen;
  return {
    visiblehealthCover,
    healthAndWellnessCover,
    isHealthNWellnessBenefitCoverageSelected: healthAndWellnessCover ? 'Yes' : 'No',
    mobileNumber: healthAndWellnessCover ? mobileNumber : '',
  };
}

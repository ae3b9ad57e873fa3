import type { HealthPolicyRecord } from '../../src/app/health-insurance/shared/health.model';
import { refuse } from '../core';
import { readDate } from '../dates';
import { checkDetails, checkTaxPapers } from './customer';
import { isChild } from './people';

const COUPLES = ['Self,Spouse', 'Father,Mother', 'Father in Law,Mother in Law'];

type Priced = Pick<HealthPolicyRecord, 'calculatePremiumData' | 'insuredDetailsData'>;

/**
 * Refuses the record if `elderMemberDob` isn't the birth date of the eldest insured person. Records
 * in which a name or birth date is missing aren't checked.
 */
export function checkEldest({ calculatePremiumData, insuredDetailsData: members }: Priced): void {
  const isNamed = members.every(({ firstName, dateOfBirth }) => firstName && dateOfBirth);
  const births = members.map(({ dateOfBirth }) => Number(readDate(dateOfBirth)));
  refuse({
    'The birth date of the eldest member does not match the insured members':
      isNamed && Math.min(...births) !== Number(readDate(calculatePremiumData.elderMemberDob)),
  });
}

/** Types that most back ends expect for a person's height, weight and body-mass index (BMI). */
const MEASURES: Readonly<Record<string, string>> = {
  heightInFeet: 'number',
  heightInInch: 'number',
  height: 'number',
  weight: 'number',
  bmi: 'string',
};

/** Refuses a height, weight or BMI of the wrong type. Unknown values must be omitted, not null. */
export function checkMeasures(people: readonly object[], types = MEASURES): void {
  for (const [name, value] of people.flatMap((one) => Object.entries(one))) {
    const isWrong = value !== undefined && types[name] && typeof value !== types[name];
    refuse({ [`${name} must be a ${types[name]}`]: isWrong });
  }
}

export function checkBodyMass(members: readonly { bmi?: string | number }[]): void {
  refuse(
    { 'A body-mass index above 45 is not insured': members.some((one) => Number(one.bmi) > 45) },
    'E-1111',
  );
}

/**
 * Whether these people are one adult or one couple, alone or with children. `haveChildren` returns
 * whether an adult with this relationship to the proposer can be insured with children.
 */
export function isFamily(
  members: readonly { relationshipWithProposer: string }[],
  haveChildren: (adult: string) => boolean,
): boolean {
  const adults = members
    .filter((one) => !isChild(one))
    .map((one) => one.relationshipWithProposer)
    .sort();
  return (
    (adults.length === 1 || COUPLES.includes(adults.join())) &&
    (adults.length === members.length || haveChildren(adults[0]))
  );
}

export function checkComplete(record: HealthPolicyRecord): void {
  checkDetailsOfAll(record);
  checkTaxPapers(record.proposerDetailsData);
}

/**
 * Refuses incomplete details of the insured people or the proposer. PAN and Form 60 aren't checked.
 */
export function checkDetailsOfAll(record: HealthPolicyRecord): void {
  for (const one of record.insuredDetailsData) {
    const { dateOfBirth, firstName, gender, lastName } = one;
    const who = firstName || one.relationshipWithProposer;
    refuse({
      [`Name, birth date or gender is missing: ${who}`]:
        !firstName || !lastName || !gender || !readDate(dateOfBirth),
      [`Height or weight is missing: ${who}`]: !one.height || !(Number(one.weight) >= 1),
      [`The health questions are not answered: ${who}`]:
        !one.medicalDetails || !one.lifestyleDetails,
    });
  }
  checkDetails(record.proposerDetailsData);
}

import type { HealthPolicyRecord } from '../../src/app/health-insurance/shared/health.model';
import { refuse } from '../core';
import { readDate } from '../dates';
import { checkDetails, checkTaxPapers } from './customer';

type Priced = Pick<HealthPolicyRecord, 'calculatePremiumData' | 'insuredDetailsData'>;

/** Once everybody is known, the price rests on the eldest of them. */
export function checkEldest({ calculatePremiumData, insuredDetailsData: members }: Priced): void {
  const isNamed = members.every(({ firstName, dateOfBirth }) => firstName && dateOfBirth);
  const births = members.map(({ dateOfBirth }) => Number(readDate(dateOfBirth)));
  refuse({
    'The birth date of the eldest member does not match the insured members':
      isNamed && Math.min(...births) !== Number(readDate(calculatePremiumData.elderMemberDob)),
  });
}

/** Refuses a proposal that still lacks something. */
export function checkComplete(record: HealthPolicyRecord): void {
  checkDetailsOfAll(record);
  checkTaxPapers(record.proposerDetailsData);
}

/** The same, where no tax papers are needed. */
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

/*
 * Decides whether a top-up record can be priced, by throwing at the first group of rules that it
 * breaks. `checkRecord` tests that the needed parts exist, then the cover and the make-up of the
 * family, then the bank's rules, health answers and measurements. `checkAnswers` also runs alone
 * when the answers of a saved quote are replaced.
 */
import type {
  TopUpInsured,
  VarelTopUpPolicyModel,
} from '../../src/app/health-insurance/varel-topup/varel-topup.model';
import { need, refuse } from '../core';
import { ageOf, readDate } from '../dates';
import { CITIES } from '../places';
import { checkBodyMass, checkEldest, checkMeasures, isFamily } from '../quotes/health-checks';
import { TOP_UP_SUMS } from '../quotes/health-rates';
import { isChild } from '../quotes/people';
import { checkEdition, pricedBy } from './banks';

const DEDUCTIBLES = [200000, 300000, 400000, 500000];
const OLDEST = 65;
const DECLINED =
  'Your pre-existing medical condition, as confirmed by you, is outside the underwriting acceptance norms set for this product and hence you cannot proceed.';

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: VarelTopUpPolicyModel): void {
  need(record, 'calculatePremiumData', 'insuredDetailsData', 'proposerDetailsData');
  const { calculatePremiumData: data, insuredDetailsData: members } = record;
  need(data, 'sumInsured', 'deductibleAmount', 'coverageType', 'elderMemberDob', 'city');
  const children = members.filter(isChild).length;
  const adults = members.length - children;
  // Joined as text to compare all three at once: two adults and a child must give `3,2,1`. A count
  // that is undefined becomes NaN and never matches.
  const counted = [data.noOfPersons, data.noOfAdults, data.noOfChilds].map(Number);
  const eldest = readDate(data.elderMemberDob);
  // Without a readable date the age is 0, which the minimum of 18 refuses. Pricing relies on this,
  // as it uses the date unchecked.
  const age = eldest ? ageOf(eldest) : 0;
  const well = members.filter((one) => one.isHealthNWellnessBenefitCoverageSelected === 'Yes');
  const { mobileNumber: mobile } = record.proposerDetailsData;
  refuse({
    'Unknown sum insured': !TOP_UP_SUMS.includes(Number(data.sumInsured)),
    'Unknown deductible': !DEDUCTIBLES.includes(Number(data.deductibleAmount)),
    'Unknown city': !CITIES.includes(data.city!),
    'The number of persons does not match the insured members':
      String(counted) !== String([members.length, adults, children]),
    'A family needs an adult': !adults && data.coverageType !== 'Individual',
    'A policy covers at most four children': children > 4,
    'The wellness benefit is for two adults': well.length > 2 || well.some(isMinor),
    'The mobile number must have 10 digits': mobile && !/^\d{10}$/.test(mobile),
    'These people cannot share one sum insured':
      data.coverageType !== 'Individual' && !isFamily(members, haveChildren),
    'The eldest member must be 18 or older': age < 18,
    [`VarelTopUp covers families whose eldest member is at most ${OLDEST}`]: age > OLDEST,
  });
  // Passes only the people who set the price, so the older relatives of an insured Tamrin employee
  // don't count here.
  checkEldest({ ...record, insuredDetailsData: pricedBy(record) });
  checkEdition(record);
  checkAnswers(members);
  checkMeasures(members);
  checkBodyMass(members);
}

function isMinor({ dateOfBirth }: TopUpInsured): boolean {
  const birth = readDate(dateOfBirth);
  // A person without a readable birth date doesn't count as a minor.
  return !!birth && ageOf(birth) < 18;
}

/**
 * Whether this adult can share a sum insured with children. In-laws and more distant relatives
 * can't.
 */
function haveChildren(adult: string): boolean {
  return !/in Law|Others/.test(adult);
}

export function checkAnswers(members: readonly TopUpInsured[]): void {
  // Both answers must come from the same person: two people with one Yes each pass.
  const isDeclined = members.some(
    (one) => one.questionOneAnswer === 'Yes' && one.questionTwoAnswer === 'Yes',
  );
  refuse({ [DECLINED]: isDeclined }, 'E-1111');
}

/*
 * Decides whether a health insurance record can be priced and whether a proposal is complete.
 * `checkRecord` runs before the price is calculated and looks at plan, sum insured, payments,
 * members and ages. `checkComplete` needs the finished premium and goes through each member's
 * answers before the proposer's details. Both return nothing: a record passes if no call throws,
 * so the order of the calls decides which refusal the caller sees first.
 */
import { getMedicalReadings, HEALTH_CONDITIONS } from '../../src/app/health-insurance/thp/readings';
import type { TesselInsured, ThpPolicyModel } from '../../src/app/health-insurance/thp/thp.model';
import { need, refuse } from '../core';
import { ageOf, readDate } from '../dates';
import { CITIES } from '../places';
import { checkDetails, checkTaxPapers } from '../quotes/customer';
import { checkBodyMass, checkEldest, checkMeasures, isFamily } from '../quotes/health-checks';
import { isOn } from '../quotes/health-rates';
import { isChild } from '../quotes/people';

/**
 * The same names are keys of the price factors in tessel.ts. A name added only here would pass the
 * check and then give a price of NaN.
 */
const PLANS = ['Classic', 'Supreme', 'Elite'];
const OLDEST = 65;
const MOST_WITHOUT_PAN = 50000;

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: ThpPolicyModel): void {
  need(record, 'calculatePremiumData', 'insuredDetailsData', 'proposerDetailsData');
  need(record, 'campaignCode', 'userType', 'isdirectCustomer');
  const { calculatePremiumData: data, insuredDetailsData: members } = record;
  need(data, 'planType', 'sumInsured', 'elderMemberDob', 'city', 'coverageType');
  const children = members.filter(isChild).length;
  const adults = members.length - children;
  // Compared as text further down: two adults with one child give "3,2,1" on both sides. A missing
  // count becomes NaN and doesn't match.
  const counted = [data.noOfPersons, data.noOfAdults, data.noOfChilds].map(Number);
  // Text that isn't a number becomes NaN, fails the range comparison and is refused. Within the
  // range only multiples of 50,000 pass: 350,000 does, 360,000 leaves 10,000 and doesn't.
  const sum = Number(data.sumInsured);
  const years = Number(data.periodOfInsurance ?? 1);
  const payments = Number(data.installmentTerm);
  // The share must be above 0 exactly when the co-payment is selected, and 50 is the highest value
  // accepted.
  const share = data.voluntaryCoPaymentPercentage;
  refuse({
    'Unknown campaign': !['THP1', 'GHP1'].includes(record.campaignCode!),
    'Unknown plan': !PLANS.includes(data.planType),
    'The plan does not have this sum insured': !(sum >= 300000 && sum <= 10000000) || sum % 50000,
    'Unknown city': !CITIES.includes(data.city!),
    'The policy can run for 1, 2 or 3 years': ![1, 2, 3].includes(years),
    'The premium can be paid in 1, 2, 4 or 12 instalments a year': ![1, 2, 4, 12].includes(
      payments,
    ),
    'Instalments are for one year': payments > 1 && years > 1 && record.isdirectCustomer === 'Yes',
    'The instalments contradict each other':
      payments > 1 !== (data.isInstallmentSelected === 'Yes'),
    'Choose the share of the co-payment':
      isOn(data.isVoluntaryCoPaymentSelected) !== share > 0 || share > 50,
    'The number of persons does not match the insured members':
      String(counted) !== String([members.length, adults, children]),
    'A policy covers at most four children': children > 4,
    'These people cannot share one sum insured':
      data.coverageType !== 'Individual' && !isFamily(members, haveChildren),
    'The employee discount needs the company':
      record.userType === 'MicroSiteUser' &&
      !(isOn(data.isKVEmployee) && record.empGroupCompanyName && record.employeeCode),
  });
  const eldest = readDate(data.elderMemberDob);
  // An unreadable birth date counts as age 0, so the next check refuses it.
  const age = eldest ? ageOf(eldest) : 0;
  refuse({ 'The eldest member must be 18 or older': age < 18 });
  // This is a call of its own because the error code belongs to this fault alone. Age 65 is still
  // accepted, 66 isn't.
  refuse({ [`The eldest member may be at most ${OLDEST} years old`]: age > OLDEST }, 'E-0610');
  checkEldest(record);
  checkMeasures(members);
  checkBodyMass(members);
}

/**
 * Whether this adult can share a sum insured with children. Only the proposer and the spouse can.
 */
function haveChildren(adult: string): boolean {
  return ['Self', 'Spouse'].includes(adult);
}

export function checkComplete(record: ThpPolicyModel, premium: number): void {
  const { calculatePremiumData: data, proposerDetailsData: proposer } = record;
  for (const one of record.insuredDetailsData) checkPerson(one);
  const hasCondition = record.insuredDetailsData.some((one) =>
    getMedicalReadings(one).some(({ answer }) => answer === 'Yes'),
  );
  refuse({
    'These conditions need the ABCD and the wellness cover':
      hasCondition &&
      !(isOn(data.isAbcdCoverageSelected) && isOn(data.isHealthNWellnessBenefitCoverageSelected)),
    [`Above ${MOST_WITHOUT_PAN} rupees a PAN is needed`]:
      premium > MOST_WITHOUT_PAN && !proposer.panNumber,
  });
  checkDetails(proposer);
  // With "GHP1", the tax papers are checked only if a PAN was entered, with "THP1" in any case.
  if (record.campaignCode === 'THP1' || proposer.panNumber) checkTaxPapers(proposer);
}

function checkPerson(one: TesselInsured): void {
  const { dateOfBirth, firstName, gender, lastName, MedicalQuestionAndAnswer: answers } = one;
  const who = firstName || one.relationshipWithProposer;
  refuse({
    [`Name, birth date or gender is missing: ${who}`]:
      !firstName || !lastName || !gender || !readDate(dateOfBirth),
    [`Height or weight is missing: ${who}`]: !one.height || !(Number(one.weight) >= 1),
    [`The six health questions are not answered: ${who}`]:
      answers?.length !== 6 ||
      answers.some(({ answer, question }) => !['Yes', 'No'].includes(answer) || !question),
  });
  // The check above has thrown unless there are exactly six answers, so index 5 exists. Readings
  // are required only if the sixth answer is "Yes".
  if (answers![5].answer !== 'Yes') return;
  const readings = getMedicalReadings(one);
  const enteredReadings = readings.filter(({ answer }) => answer === 'Yes');
  // A condition can have several readings, found by their index. They must agree: "Yes" beside
  // "No" gives a set of two and counts as half entered, and so does a "Yes" without a value.
  const isHalf = HEALTH_CONDITIONS.some(
    ({ readingIndexes: places }) =>
      new Set(places.map((at) => readings[at]?.answer)).size > 1 ||
      places.some((at) => readings[at]?.answer === 'Yes' && !readings[at].value),
  );
  refuse({
    [`The readings of the conditions are missing: ${who}`]: !enteredReadings.length || isHalf,
  });
}

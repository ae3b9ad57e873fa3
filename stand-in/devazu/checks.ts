/*
 * Decides whether a Devazu record can be priced (`checkRecord`) and whether its proposal is
 * complete (`checkProposal`). Both return nothing and throw a `Refusal` when a rule is broken.
 * Rules are passed to `refuse` as objects with the message as key, and their order decides which
 * message is shown. The conditions in one object are all worked out before `refuse` looks at them,
 * so a condition that relies on another rule belongs in a later call.
 */
import type { DevazuPolicyModel } from '../../src/app/health-insurance/devazu/devazu.model';
import { need, refuse } from '../core';
import { ageOf, readDate } from '../dates';
import { CITIES } from '../places';
import { checkComplete, checkEldest, checkMeasures } from '../quotes/health-checks';
import { isOn, OLDEST, TOP_UP_SUMS } from '../quotes/health-rates';
import { isChild } from '../quotes/people';

const PLANS = ['Classic', 'Supreme', 'Elite'];
const YEARS = [1, 2, 3];
const INSTALMENTS = [1, 2, 4, 12];
const CLOSE_FAMILY = ['Self', 'Spouse', 'Son', 'Daughter', 'Father', 'Mother'];

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: DevazuPolicyModel): void {
  need(record, 'calculatePremiumData', 'insuredDetailsData', 'proposerDetailsData');
  need(record, 'isVTUOpted', 'isdirectCustomer');
  checkCover(record);
  checkFamily(record);
  // `checkFamily` must run first: it refuses a birth date that cannot be read, which `checkTopUp`
  // takes for granted.
  if (record.isVTUOpted === 'Yes') checkTopUp(record);
  const { mobileNumber: mobile, emailId: email } = record.proposerDetailsData;
  // A contact left empty gives a falsy condition and passes.
  refuse({
    'The mobile number must have 10 digits': mobile && !/^\d{10}$/.test(mobile),
    'The e-mail address is not valid': email && !/^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(email),
  });
}

function checkCover({ calculatePremiumData: data }: DevazuPolicyModel): void {
  need(data, 'planType', 'sumInsured', 'elderMemberDob', 'city');
  const { periodOfInsurance: years = '1', voluntaryCoPaymentPercentage: share } = data;
  const topUp = data.vtuSumInsured;
  const sum = Number(data.sumInsured);
  // A remainder serves as the condition: 325000 leaves 25000 and is refused. A sum that is no
  // number fails the range test.
  refuse({
    'Unknown plan': !PLANS.includes(data.planType),
    'The sum insured must lie between 3 lakh and 1 crore':
      !(sum >= 300000 && sum <= 10000000) || sum % 50000,
    'Unknown sum insured of the top-up': topUp && !TOP_UP_SUMS.includes(Number(topUp)),
    'Unknown city': !CITIES.includes(data.city!),
    'The premium can be paid in 1, 2, 4 or 12 instalments a year': !INSTALMENTS.includes(
      Number(data.installmentTerm),
    ),
    'The policy can run for 1, 2 or 3 years': !YEARS.includes(Number(years)),
    'Choose the share of the co-payment':
      isOn(data.isVoluntaryCoPaymentSelected) && !(share > 0 && share <= 50),
  });
}

function checkFamily(record: DevazuPolicyModel): void {
  const { calculatePremiumData: data, insuredDetailsData: members } = record;
  const children = members.filter(isChild).length;
  const adults = members.length - children;
  const counted = [data.noOfPersons, data.noOfAdults, data.noOfChilds].map(Number);
  const eldest = readDate(data.elderMemberDob);
  // An unreadable date gives age 0, so the rule for under 18 refuses it.
  const age = eldest ? ageOf(eldest) : 0;
  refuse({
    'The number of persons does not match the insured members':
      String(counted) !== String([members.length, adults, children]),
    'A policy covers at least one adult and at most four children': !adults || children > 4,
    'The eldest member must be 18 or older': age < 18,
  });
  // This rule has a call of its own because `refuse` takes one code for all its rules.
  refuse(
    { [`Devazu covers families whose eldest member is at most ${OLDEST}`]: age > OLDEST },
    'E-0610',
  );
  checkEldest(record);
  checkMeasures(members);
  refuse({ 'Premium calculation failed': members.some(({ bmi }) => Number(bmi) > 45) }, 'E-001');
}

function checkTopUp({ calculatePremiumData: data, insuredDetailsData }: DevazuPolicyModel): void {
  const relations = insuredDetailsData.map((one) => one.relationshipWithProposer);
  // 'Father in Law' counts as 'Father' once the ending is cut off.
  const isClose = (relation: string) => CLOSE_FAMILY.includes(relation.replace(/ in Law$/, ''));
  refuse(
    {
      'The top-up is sold to close families only': !relations.every(isClose),
      'The top-up is sold up to the age of 65': ageOf(readDate(data.elderMemberDob)!) > 65,
      'The top-up cannot be paid in instalments': String(data.installmentTerm) !== '1',
    },
    'E-0610',
  );
}

export function checkProposal(record: DevazuPolicyModel): void {
  const isMoved = record.insuredDetailsData[0].isInsuredOptingForPortability === 'Yes';
  refuse({
    'The previous insurer is missing': isMoved && !record.existingInsurerData?.[0]?.insurerName,
  });
  checkComplete(record);
  if (record.isVTUOpted !== 'Yes') return;
  // Each member gets a separate call, so the message names the first one with an open question.
  // The answer 'No' is a filled text and passes.
  for (const one of record.insuredDetailsData) {
    refuse({
      [`The questions for the top-up are not answered: ${one.firstName}`]:
        !one.vtuMedicalQuestionOne || !one.vtuMedicalQuestionTwo,
    });
  }
}

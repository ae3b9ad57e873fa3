/*
 * Refuses requests and records that Brevola can't accept, by throwing; nothing is returned.
 * `checkSent` and `checkProposal` examine a request as the app sent it, `checkRecord` what the
 * price depends on, and `checkComplete` the personal details needed later. Each call of `refuse`
 * takes messages with their conditions. JavaScript evaluates all these conditions before the call,
 * so a condition that relies on an earlier one needs a later call.
 */
import type { toBrevolaRequest } from '../../src/app/sarvik/brevola-request';
import type { DevazuBrevola } from '../../src/app/sarvik/brevola.model';
import { ACCIDENT_SUMS } from '../../src/app/sarvik/plans';
import { need, refuse } from '../core';
import { ageOf, readDate } from '../dates';
import { CITIES } from '../places';
import { checkDetails, checkProposer, isPan } from '../quotes/customer';
import { customerOf } from './customer';

/**
 * These fields must be in the request, but `null` or an empty text is enough, because only
 * `undefined` counts as missing.
 */
const FIXED = ['ProductSelected', 'declarationsReject', 'rejectComment', 'ruvivoDetails'] as const;
/**
 * Sons and daughters count as children at any age, so a son of 30 belongs in `noOfChilds`.
 */
const isChild = (relation: string) => ['Son', 'Daughter'].includes(relation);
/**
 * The pattern must match the whole word: a "Brother" can be under 18, a "Brother in Law" can't.
 */
const mayBeYoung = (relation: string) =>
  isChild(relation) || /^(Brother|Sister|Niece|Nephew|Grand(daughter|son))$/.test(relation);

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: DevazuBrevola): void {
  need(record, 'insuredDetails', 'proposerDetails', 'authenticationData', 'periodOfInsurance');
  const { insuredDetails: people, periodOfInsurance, proposerDetails } = record;
  // Has the same order as `people`, so that `births[at]` below is the birth date of the same
  // person.
  const births = people.map((one) => readDate(one.dateOfBirth));
  refuse({
    'Nobody is insured': !people.length,
    'A birth date is missing': births.some((birth) => !birth),
    'Unknown plan': people.some((one) => !ACCIDENT_SUMS[one.planType]),
    'Unknown daily benefit': people.some(
      (one) => ![500, 1000, 1500, 2000].includes(one.dailyBenefit ?? 0),
    ),
    'The policy can run for 1, 2 or 3 years': ![1, 2, 3].includes(periodOfInsurance),
    'Unknown city': !CITIES.includes(proposerDetails.city ?? ''),
  });
  // A separate call, because ages can be calculated only after missing birth dates are refused. A
  // spouse of 17 is refused, a niece of 17 isn't.
  refuse({
    'An adult must be 18 or older': people.some(
      (one, at) => !mayBeYoung(one.insuredRelationshipWithProposer) && ageOf(births[at]!) < 18,
    ),
  });
}

/** Throws a `Refusal` if fields of the request are missing or contradict each other. */
export function checkSent(sent: ReturnType<typeof toBrevolaRequest>): void {
  const { insuredDetails: people, noOfAdults, noOfChilds, noOfPersons } = sent;
  const children = people.filter((one) => isChild(one.insuredRelationshipWithProposer)).length;
  const missing = FIXED.filter((name) => sent[name] === undefined);
  // The three numbers are compared as one text. For a customer with spouse and son, it must be
  // "3,2,1".
  refuse({
    [`Required: ${missing.join(', ')}`]: missing.length,
    'The number of persons does not match the insured members':
      String([noOfPersons, noOfAdults, noOfChilds]) !==
      String([people.length, people.length - children, children]),
    "The accident cover is not the plan's": people.some((one) => {
      // Without the cover, the sum must be 0 and `isPersonalAccident` must be `false`, not
      // missing.
      const sum = one.isPersonalAccidentOptd === 'Yes' ? ACCIDENT_SUMS[one.planType] : 0;
      return one.personalAccidentSumInsured !== sum || one.isPersonalAccident !== sum > 0;
    }),
  });
}

/**
 * Throws a `Refusal` if a request to save the proposer has wrong fields. Unlike in price requests,
 * `email` and `emailId` must be equal.
 */
export function checkProposal(sent: ReturnType<typeof toBrevolaRequest>): void {
  checkSent(sent);
  const { email, emailId } = sent.proposerDetails;
  refuse({ 'There are two e-mail addresses': emailId !== email });
}

/**
 * Throws a `Refusal` if personal details are missing or wrong. The message names the first person
 * concerned, or the relation while the first name is missing.
 */
export function checkComplete(record: DevazuBrevola): void {
  const { authenticationData, insuredDetails, proposerDetails } = record;
  for (const one of insuredDetails) {
    refuse({
      [`Name or gender is missing: ${one.firstName || one.insuredRelationshipWithProposer}`]:
        !one.firstName || !one.lastName || !one.gender,
      [`It isn't told what ${one.firstName} does`]: one.occupation === 'Other' && !one.otherDescP,
    });
  }
  // The PIN code can be missing, because the app doesn't know it after it has loaded a saved quote.
  const check = proposerDetails.pinCode === undefined ? checkProposer : checkDetails;
  // The insured persons are checked before this, because `customerOf` borrows the first one's name
  // if the proposer has none.
  check(customerOf(record));
  // The PAN is optional: without one, both conditions are false.
  const { panNumber: pan } = proposerDetails;
  refuse({
    'The PAN is not valid': pan && !isPan(pan),
    'Another customer has this PAN':
      pan?.startsWith('ZZ') && authenticationData.agentId?.startsWith('MF'),
  });
}

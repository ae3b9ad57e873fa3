/*
 * Decides whether a Nirvasa record can be priced and whether its proposal is complete.
 * `checkRecord` runs before each price calculation, which then reads birth dates without testing
 * them again. `checkComplete` covers what only the proposal needs: names, measures, health answers
 * and the proposer's details. It doesn't repeat the checks for the price.
 */
import type { RootObject } from '../../src/app/health-insurance/nirvasa/nirvasa.model';
import { need, refuseAll } from '../core';
import { ageOf, readDate } from '../dates';
import { checkDetails, checkTaxPapers } from '../quotes/customer';
import { checkMeasures } from '../quotes/health-checks';
import { isChild } from '../quotes/people';

const MEASURES = { heightInFeet: 'number', heightInInch: 'number', height: 'string' };

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: RootObject): void {
  need(record, 'product', 'insuredDetails', 'proposerDetails', 'authenticationDetails');
  const { insuredDetails: people, product } = record;
  // Text that isn't a number becomes NaN. The range check below is a negated "inside" test because
  // every comparison with NaN is false, so NaN is refused too. A sum of 75,000 lies in the range
  // but leaves a remainder of 25,000, so it is refused as well.
  const sum = Number(product.sumInsured);
  const births = people.map((one) => readDate(one.dateOfBirth));
  const adults = people.filter((one) => !isChild(one));
  refuseAll({
    sumInsured: [
      !(sum >= 50000 && sum <= 1000000) || sum % 50000,
      'The sum insured must lie between 50,000 and 10 lakh',
    ],
    installmentTerm: [
      ![1, 2, 4, 12].includes(Number(product.installmentTerm)),
      'The premium can be paid in 1, 2, 4 or 12 instalments a year',
    ],
    relationshipWithProposer: [
      people[0]?.relationshipWithProposer !== 'Self',
      'The proposer must be insured',
    ],
    children: [people.length - adults.length > 10, 'At most ten children can be insured'],
    dateOfBirth: [births.some((birth) => !birth), 'A birth date is missing'],
  });
  // A separate step, because the age can only be worked out once the step above has refused
  // missing birth dates.
  refuseAll({
    dateOfBirth: [
      adults.some((one) => ageOf(readDate(one.dateOfBirth)!) < 18),
      'An adult must be 18 or older',
    ],
  });
  checkMeasures(people, MEASURES);
}

/**
 * Goes through the people in order, so the faults reported are those of the first person with
 * gaps. The messages name the relationship if the first name is missing. A height of zero, empty
 * text or text that isn't a number counts as missing.
 */
export function checkComplete(record: RootObject): void {
  for (const one of record.insuredDetails) {
    const who = one.firstName || one.relationshipWithProposer;
    refuseAll({
      firstName: [!one.firstName || !one.lastName || !one.gender, `The name is missing: ${who}`],
      height: [!Number(one.height), `The height is missing: ${who}`],
      medicalDetailsData: [
        !one.medicalDetailsData?.medicalQuestionFive || !one.lifestyleDetailsData,
        `The health questions are not answered: ${who}`,
      ],
    });
  }
  checkDetails(record.proposerDetails);
  checkTaxPapers(record.proposerDetails);
}

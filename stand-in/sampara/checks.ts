/*
 * Holds the accident rates by occupation and decides whether a record can be priced and whether
 * its proposal is complete. `checkRecord` looks at the sum, the occupations, the covers and the
 * bank's rows. `checkComplete` goes through the insured people one by one, then the manager, then
 * the proposer as a customer. A refusal for one person ends the check, so later people aren't
 * reached.
 */
import {
  BANK_CAMPAIGN_CODE,
  CalculatePremiumRequest,
} from '../../src/app/personalaccident-insurance/shared/plan.model';
import { need, refuse, refuseAll } from '../core';
import { ageOf, readDate } from '../dates';
import { checkDetails, checkTaxPapers } from '../quotes/customer';
import { isChild } from '../quotes/people';
import { Customer } from '../quotes/quote';

/** The price in rupees for each 1,000 rupees insured, by occupation. */
export const RISKS: Record<string, number> = {
  Accountant: 0.8,
  Teacher: 0.8,
  Homemaker: 0.8,
  Student: 0.8,
  Retired: 0.9,
  Engineer: 1,
  Driver: 1.6,
  Electrician: 1.8,
  'Police officer': 2,
  OTHERS: 1,
  'OTHERS- RISK GROUP I': 0.9,
  'OTHERS- RISK GROUP II': 1.4,
  'OTHERS- RISK GROUP III': 2,
  'OTHERS- RISK GROUP IV': 3,
};

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: CalculatePremiumRequest): void {
  need(record, 'product', 'insuredDetails', 'proposerDetails', 'authenticationDetails');
  const { bankinfo, campaignCode, insuredDetails: people, product, quoteId } = record;
  const sum = Number(product.sumInsured);
  const { educationGrantSelected, hospitalisationCoverSelected, ttdSelected } = product;
  // An undefined cover means that no choice was made. That is accepted for the first price, but
  // once there is a quote id each cover must have a value.
  const covers = [educationGrantSelected, hospitalisationCoverSelected, ttdSelected];
  // The negated range also refuses a sum that isn't a number. The two bank rows are required only
  // before there is a quote id, so a later request isn't refused for lacking them.
  refuseAll({
    sumInsured: [
      !(sum >= 250000 && sum <= 50000000),
      'The sum insured must lie between 2.5 lakh and 5 crore',
    ],
    occupation: [
      people.some(({ occupation }) => !(occupation! in RISKS)),
      'An occupation is not known',
    ],
    relationshipWithProposer: [
      people[0]?.relationshipWithProposer !== 'Self',
      'The proposer must be insured',
    ],
    product: [!!quoteId && covers.includes(undefined), 'Each cover must be chosen or refused'],
    bankinfo: [
      campaignCode === BANK_CAMPAIGN_CODE && !quoteId && bankinfo?.bankDetails?.length !== 2,
      'The rows for the relationship manager are missing',
    ],
  });
}

export function checkComplete(record: CalculatePremiumRequest): void {
  const { bankinfo, insuredDetails } = record;
  for (const person of insuredDetails) {
    const who = person.firstName || person.relationshipWithProposer;
    const birth = readDate(person.dateOfBirth);
    const age = birth && ageOf(birth);
    // The person is part of each message, for example "Too young or too old: Self" while the first
    // name is missing. Children pass up to and including 26 with no lower limit, other people from
    // 18 to 71 inclusive.
    refuse({
      [`The name or the birth date is missing: ${who}`]:
        !person.firstName || !person.lastName || !birth,
      [`Too young or too old: ${who}`]: isChild(person) ? age! > 26 : age! < 18 || age! > 71,
      [`The nominee is missing: ${who}`]: !person.nomineeFirstName || !person.nomineeRelationship,
    });
  }
  // Sales without bank rows pass, because the optional chain then gives undefined. If there are
  // rows, each needs a value.
  refuse({
    'The relationship manager is missing': bankinfo?.bankDetails?.some((row) => !row.propertyValue),
  });
  const customer = customerOf(record);
  checkDetails(customer);
  checkTaxPapers(customer);
}

/**
 * The list must hold at least one person, or the destructuring throws a `TypeError`. `checkRecord`
 * ensures this by requiring "Self" in first place.
 */
export function customerOf({ insuredDetails, proposerDetails }: CalculatePremiumRequest): Customer {
  const [{ gender, nomineeFirstName }] = insuredDetails;
  return { ...proposerDetails, gender, nomineeFirstName };
}

/*
 * Decides whether a Hemavara record can be priced and whether its property details are complete.
 * `checkRecord` first makes sure that each insured part is there, then checks the limits of each
 * one. `checkHome` is a separate check for the address and floor. The rules are written as tables
 * for `refuse`, with the message as key and the condition for refusing as value.
 */
import type { HomePolicyDetails } from '../../src/app/home-insurance/hemavara/hemavara.model';
import type { HomeContent, HomeShield } from '../../src/app/home-insurance/shared/home.model';
import { need, refuse } from '../core';
import { checkProperty, isTerm, worthOf } from '../quotes/home';

const POLICIES = ['Home Building', 'Home Content', 'Both'];
const BANK_USERS = ['ruvivoUser', 'zozezaUser', 'ostrelUser'];

/**
 * Returns the insured parts of the home: `shield` for the building, `content` for what is in it. A
 * part that isn't insured is null, even if the record still has its details from an earlier choice.
 */
export function sections({ homeProduct }: HomePolicyDetails) {
  // Both parts are returned for a type that isn't in `POLICIES`, so `checkRecord` has to test the
  // type itself.
  const { typeOfPolicy, homeShield, homeContent } = homeProduct;
  return {
    shield: typeOfPolicy === 'Home Content' ? null : homeShield,
    content: typeOfPolicy === 'Home Building' ? null : homeContent,
  };
}

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: HomePolicyDetails): void {
  need(record, 'homeProduct', 'proposer');
  const { typeOfPolicy = '' } = record.homeProduct;
  const { shield, content } = sections(record);
  refuse({
    'Choose what is to be insured': !POLICIES.includes(typeOfPolicy),
    'The building is not described': typeOfPolicy !== 'Home Content' && !shield,
    'The contents are not described': typeOfPolicy !== 'Home Building' && !content,
  });
  // A part that is null here isn't insured, because an insured one without details has been
  // refused above.
  if (shield) checkShield(shield, BANK_USERS.includes(record.usertype ?? ''));
  if (content) checkContent(content, !!shield);
}

function checkShield(shield: HomeShield, isSoldByBank: boolean): void {
  const cost = Number(shield.costOfConstruction);
  const least = isSoldByBank ? 100 : 2000;
  // A missing term makes this NaN. The rent test is then false, and the test of the term gives the
  // reason.
  const months = 12 * Number(shield.periodOfInsurance);
  // The table is built in full before `refuse` runs, so each condition has to cope with missing
  // values. The negated comparisons are true for NaN.
  refuse({
    'The sum insured of the building is missing': !(Number(shield.buildingSI) > 0),
    'The policy can run for 1 to 30 years': !isTerm(shield.periodOfInsurance),
    [`The cost of construction must lie between ${least} and 7500 a square foot`]: !(
      cost >= least && cost <= 7500
    ),
    [`Rent can be covered for at most ${months} months`]:
      Number(shield.noOfMonths) > months || Number(shield.acNoOfMonths) > months,
  });
}

/**
 * The minimum applies to contents insured alone: 60000 passes with a building and is refused
 * without one.
 */
function checkContent(content: HomeContent, withBuilding: boolean): void {
  const worth = worthOf(content);
  refuse({
    'The policy can run for 1 to 30 years': !isTerm(content.periodOfInsurance),
    'Contents can be insured for at most 25 lakh': worth > 2500000,
    'Contents are insured from 1 lakh': worth < 100000 && !withBuilding,
  });
}

export function checkHome(record: HomePolicyDetails): void {
  checkProperty(record);
  // The `!` takes the property details as present, so `checkProperty` goes first. The default
  // stands in for undefined only; an empty text becomes 0 and is refused.
  const { floorNumber = 1 } = record.homeProduct.propertyDetails!;
  refuse({ 'The floor must be 1 or higher': !Number(floorNumber) });
}

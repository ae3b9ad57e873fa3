/*
 * Decides whether a home record can be priced. `checkRecord` splits it into building and contents
 * with `sections`, and checks only the parts that are insured. The two meet in one rule: the lower
 * limit for contents is dropped if the building is insured too.
 */
import type { Domvela } from '../../src/app/home-insurance/domvela/domvela.model';
import { refuse } from '../core';
import { ageOf, readDate } from '../dates';
import { isTerm, worthOf } from '../quotes/home';

const PLAN_TYPES = ['Silver', 'Gold', 'Platinum'];

/**
 * Returns the insured parts of the home: `shield` for the building, `content` for what is in it. A
 * part that isn't insured is null.
 */
export function sections({ homeProduct }: Domvela) {
  return { shield: homeProduct.homeShield ?? null, content: homeProduct.homeContent ?? null };
}

/** Throws a `Refusal` if no price can be calculated for the record. */
export function checkRecord(record: Domvela): void {
  const { shield, content } = sections(record);
  // Comes first, since a record without both parts would skip the two checks below and pass.
  refuse({ 'Nothing is insured': !shield && !content });
  if (shield) checkBuilding(shield);
  if (content) checkContents(content, !!shield);
}

type Section<K extends 'homeShield' | 'homeContent'> = NonNullable<Domvela['homeProduct'][K]>;

function checkBuilding(shield: Section<'homeShield'>): void {
  const { buildingSI = 0, compoundwallSI, costOfConstruction: cost = 0, landscapeSI = 0 } = shield;
  const months = 12 * Number(shield.periodOfInsurance);
  // A sum of 0 or a missing one means not insured, and passes. For a building of 2000000, other
  // sums must lie between 200000 and 400000, both included.
  const isOutside = (sum: number) =>
    sum > 0 && (sum < Math.round(buildingSI * 0.1) || sum > Math.round(buildingSI * 0.2));
  // A missing cost of construction counts as 0 and is refused. The limit for rent follows the
  // term: 2 years allow 24 months.
  refuse({
    'The sum insured of the building is missing': !(buildingSI > 0),
    'The policy can run for 1 to 30 years': !isTerm(shield.periodOfInsurance),
    'The cost of construction must lie between 1500 and 7500 a square foot':
      cost < 1500 || cost > 7500,
    'The compound wall must be insured for 10 to 20 % of the building': isOutside(compoundwallSI),
    'The landscape must be insured for 10 to 20 % of the building': isOutside(landscapeSI),
    [`Rent can be covered for at most ${months} months`]:
      Number(shield.noOfMonths) > months || Number(shield.acNoOfMonths) > months,
  });
}

function checkContents(content: Section<'homeContent'>, withBuilding: boolean): void {
  const worth = worthOf(content);
  const employees = content.listEmployeeCompensation ?? [];
  // A missing or unreadable birth date counts as under age.
  const isAdult = ({ dateofBirth }: { dateofBirth: string }) => {
    const birth = readDate(dateofBirth);
    return !!birth && ageOf(birth) >= 18;
  };
  // Contents worth 90000 are refused alone but accepted with a building. A missing plan type is
  // refused. Without employees, both the count and the list may be missing, since 0 equals the
  // length of the empty list.
  refuse({
    'The policy can run for 1 to 30 years': !isTerm(content.periodOfInsurance),
    'Unknown plan type': !PLAN_TYPES.includes(content.homeContentPlanType ?? ''),
    'Contents can be insured for at most 25 lakh': worth > 2500000,
    'Contents are insured from 1 lakh': worth < 100000 && !withBuilding,
    'The number of employees and their list differ':
      Number(content.noEmployeesCompensation ?? 0) !== employees.length,
    'Employees must be 18 or older': !employees.every(isAdult),
  });
}

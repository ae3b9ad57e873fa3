import type { HomePolicyDetails } from '../../src/app/home-insurance/hemavara/hemavara.model';
import type { HomeContent, HomeShield } from '../../src/app/home-insurance/shared/home.model';
import { need, refuse } from '../core';

const POLICIES = ['Home Building', 'Home Content', 'Both'];
const BANK_USERS = ['ruvivoUser', 'zozezaUser', 'ostrelUser'];

/** The sections that the policy has. The other one may be left over from an earlier choice. */
export function sections({ homeProduct }: HomePolicyDetails) {
  const { typeOfPolicy, homeShield, homeContent } = homeProduct;
  return {
    shield: typeOfPolicy === 'Home Content' ? null : homeShield,
    content: typeOfPolicy === 'Home Building' ? null : homeContent,
  };
}

/** Refuses what no price can be given for. */
export function checkRecord(record: HomePolicyDetails): void {
  need(record, 'homeProduct', 'proposer');
  const { typeOfPolicy = '' } = record.homeProduct;
  const { shield, content } = sections(record);
  refuse({
    'Choose what is to be insured': !POLICIES.includes(typeOfPolicy),
    'The building is not described': typeOfPolicy !== 'Home Content' && !shield,
    'The contents are not described': typeOfPolicy !== 'Home Building' && !content,
  });
  if (shield) checkShield(shield, BANK_USERS.includes(record.usertype ?? ''));
  if (content) checkContent(content, !!shield);
}

function checkShield(shield: HomeShield, isSoldByBank: boolean): void {
  const cost = Number(shield.costOfConstruction);
  const least = isSoldByBank ? 100 : 2000;
  const months = 12 * Number(shield.periodOfInsurance);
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

function checkContent(content: HomeContent, withBuilding: boolean): void {
  const values = [
    content.contentsValue,
    content.appliancesValue,
    content.externalEquipmentsValue,
    content.mobileEquipmentsValue,
    content.jewelleryValuablesValue,
    content.paintingValuablesValue,
    content.baggageValue,
  ];
  const total = values.reduce<number>((sum, value) => sum + Number(value ?? 0), 0);
  refuse({
    'The policy can run for 1 to 30 years': !isTerm(content.periodOfInsurance),
    'Contents can be insured for at most 25 lakh': total > 2500000,
    'Contents are insured from 1 lakh': total < 100000 && !withBuilding,
  });
}

function isTerm(years: number | undefined): boolean {
  return Number.isInteger(Number(years)) && Number(years) >= 1 && Number(years) <= 30;
}

/** Refuses a proposal that lacks something of the property. */
export function checkProperty({ homeProduct }: HomePolicyDetails): void {
  const { address1, city, state, pincode, floorNumber = 1 } = homeProduct.propertyDetails ?? {};
  refuse({
    'The address of the property is incomplete': !address1 || !city || !state,
    'The PIN code of the property must have 6 digits': !/^\d{6}$/.test(String(pincode)),
    'The floor must be 1 or higher': !Number(floorNumber),
  });
}

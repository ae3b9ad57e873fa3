import { addDays, addYears } from 'date-fns';
import { environment } from '../../../environments/environment';
import { assignKnownFields } from '../../common/assign-to';
import { formatDate, formatDateFromReply, parseDate } from '../../common/fields/dates';
import { SellerService } from '../../common/session/seller.service';
import { CoverEntries, getChosenAmount, toCoverEntries } from './cover-form';
import { HomePolicyRecord, HomeShield } from './home.model';

export const SQUARE_FEET = 'Square feet';
export const SQUARE_METRES = 'Square metres';
/** Age groups for the building, in years. The form asks for the exact age only in the last group. */
export const AGE_GROUPS = ['0-10', '11-20', '21-30', 'Over 30'];
export const OLDEST_AGE_GROUP = AGE_GROUPS[3];
const OLDEST_AGE_GROUP_IN_REQUEST = 'above 30';

const SQUARE_FEET_PER_SQUARE_METRE = 10.764;
const MAX_BUILDING_SUM = 5000000;
const MAX_BUILDING_AGE_AT_END = 50;

export interface BuildingEntries {
  unit: string;
  area: string;
  /** Construction cost per square foot or per square metre, depending on `unit`. */
  cost: string;
  compoundWall: string;
  landscape: string;
  age: string;
  exactAge: string;
  years: string;
  lossOfRent: CoverEntries;
  otherHome: CoverEntries;
}

export function getBuildingEntries(
  { homeProduct }: HomePolicyRecord,
  allowsMetres = true,
): BuildingEntries {
  const building = homeProduct.homeShield!;
  const { sqftAreaBuilt = 0, costOfConstruction = 0, buildingSI = 0 } = building;
  // The record doesn't say which unit the user chose. If it was square metres, area and cost in feet are rounded, and
  // their product differs from the sum insured.
  const isInFeet = !allowsMetres || Math.abs(sqftAreaBuilt * costOfConstruction - buildingSI) < 1;
  const [area, cost] = isInFeet
    ? [sqftAreaBuilt, costOfConstruction]
    : [building.buildingSquareMtr, building.costOfConstructionPerSquareMtr];
  return {
    unit: isInFeet ? SQUARE_FEET : SQUARE_METRES,
    area: String(area || ''),
    cost: String(cost || ''),
    compoundWall: String(building.compoundwallSI || ''),
    landscape: String(building.landscapeSI || ''),
    age:
      building.buildingAge === OLDEST_AGE_GROUP_IN_REQUEST
        ? OLDEST_AGE_GROUP
        : (building.buildingAge ?? ''),
    exactAge: String(homeProduct.propertyDetails.actualYears ?? ''),
    years: String(building.periodOfInsurance ?? 1),
    lossOfRent: toCoverEntries(building.lossOfRent, building.noOfMonths),
    otherHome: toCoverEntries(building.alternateAccommodation, building.acNoOfMonths),
  };
}

export function applyBuildingEntries(
  { homeProduct }: HomePolicyRecord,
  entries: BuildingEntries,
): void {
  const { unit, area, cost, lossOfRent, otherHome } = entries;
  const buildingCostFields = calculateBuildingCostFields(unit, Number(area), Number(cost));
  const compoundwallSI = Number(entries.compoundWall);
  const landscapeSI = Number(entries.landscape);
  setBuildingTermAndCovers(homeProduct.homeShield!, Number(entries.years));
  assignKnownFields(homeProduct.homeShield!, {
    ...buildingCostFields,
    compoundwallSI,
    landscapeSI: landscapeSI || undefined,
    totalSI: buildingCostFields.buildingSI + compoundwallSI + landscapeSI,
    buildingAge: entries.age === OLDEST_AGE_GROUP ? OLDEST_AGE_GROUP_IN_REQUEST : entries.age,
    lossOfRent: lossOfRent.isOn === 'Yes' ? 'yes' : 'no',
    noOfMonths: getChosenAmount(lossOfRent),
    alternateAccommodation: otherHome.isOn === 'Yes' ? 'yes' : 'no',
    acNoOfMonths: getChosenAmount(otherHome),
  } satisfies Partial<HomeShield>);
  homeProduct.propertyDetails.actualYears = Number(entries.exactAge) || undefined;
}

/** Returns the sum insured, with area and cost in both units, rounded as the back end expects. */
export function calculateBuildingCostFields(unit: string, area: number, costPerUnit: number) {
  return unit === SQUARE_FEET
    ? {
        sqftAreaBuilt: area,
        costOfConstruction: costPerUnit,
        buildingSquareMtr: (area / SQUARE_FEET_PER_SQUARE_METRE).toFixed(4),
        costOfConstructionPerSquareMtr: (costPerUnit * SQUARE_FEET_PER_SQUARE_METRE).toFixed(4),
        buildingSI: area * costPerUnit,
      }
    : {
        sqftAreaBuilt: Math.trunc(Number((area * SQUARE_FEET_PER_SQUARE_METRE).toFixed(4))),
        costOfConstruction: Math.trunc(
          Number((costPerUnit / SQUARE_FEET_PER_SQUARE_METRE).toFixed(4)),
        ),
        buildingSquareMtr: area,
        costOfConstructionPerSquareMtr: costPerUnit,
        buildingSI: Math.round(area * costPerUnit),
      };
}

export type AmountRange = readonly [number, number];

export function convertCostLimitsToUnit(unit: string, [min, max]: AmountRange): AmountRange {
  if (unit === SQUARE_FEET) return [min, max];
  return [
    Math.ceil(min * SQUARE_FEET_PER_SQUARE_METRE),
    Math.floor(max * SQUARE_FEET_PER_SQUARE_METRE),
  ];
}

/**
 * Returns the record with the signed-in seller's own agent id, which shows whether the seller works at a point of sale.
 * The record may have an id that all sellers of a bank share.
 */
export function withSellerAuth<R extends HomePolicyRecord>(
  sellerService: SellerService,
  record: R,
): R {
  return { ...record, auth: sellerService.getAuthData() ?? record.auth };
}

export function getMaxBuildingSum({ auth, homeProduct }: HomePolicyRecord): number | undefined {
  const isPointOfSaleAgent = auth?.agentId?.includes(environment.agentMarks.pointOfSale);
  return isPointOfSaleAgent || homeProduct.typeOfPolicy === 'Both' ? MAX_BUILDING_SUM : undefined;
}

export function getMaxBuildingAge(termInYears: number): number {
  return MAX_BUILDING_AGE_AT_END - termInYears;
}

export function getBuildingCostError(cost: number, [min, max]: AmountRange): string {
  return cost < min || cost > max
    ? `Cost of construction in sq.ft should be between ${min}-${max}.`
    : '';
}

export function getBuildingErrors(
  { auth, homeProduct }: HomePolicyRecord,
  costLimits: AmountRange,
): readonly string[] {
  const { homeShield, propertyDetails, typeOfPolicy } = homeProduct;
  const { buildingSI = 0, buildingAge, costOfConstruction: cost = 0 } = homeShield!;
  const isPointOfSaleAgent = auth?.agentId?.includes(environment.agentMarks.pointOfSale);
  const actualYears = propertyDetails.actualYears ?? 0;
  return [
    getBuildingCostError(cost, costLimits) || false,
    buildingSI > MAX_BUILDING_SUM &&
      isPointOfSaleAgent &&
      'Building SI cannot be greater than 50L for POS Agents.',
    buildingSI > MAX_BUILDING_SUM &&
      typeOfPolicy === 'Both' &&
      'For combi policy building SI should not exceed 50 Lakhs',
    buildingAge === OLDEST_AGE_GROUP_IN_REQUEST &&
      actualYears > getMaxBuildingAge(homeShield!.periodOfInsurance ?? 0) &&
      `The building must not be more than ${MAX_BUILDING_AGE_AT_END} years old when the policy ends`,
    ...getRentCoverErrors(homeShield!),
  ].filter((problem) => typeof problem === 'string');
}

/** Returns a message for each rent cover that pays for more months than the policy lasts. */
export function getRentCoverErrors(building: HomeShield): readonly string[] {
  const { acNoOfMonths, noOfMonths, periodOfInsurance = 0 } = building;
  const maxMonths = 12 * periodOfInsurance;
  return [
    Number(acNoOfMonths) > maxMonths &&
      `Rent for alternate accommodation cannot be greater than ${maxMonths}`,
    Number(noOfMonths) > maxMonths && `Loss of rent cannot be greater than ${maxMonths}`,
  ].filter((problem) => typeof problem === 'string');
}

/**
 * Sets the term and the covers that depend on it. One year includes terrorism, unless the customer has declined this
 * cover. A longer term includes the escalation benefit. Also moves the policy's last day, because some price replies
 * omit it.
 */
export function setBuildingTermAndCovers(building: HomeShield, termInYears: number): void {
  const { periodOfInsurance: previousTermInYears = termInYears, policyEndDate: lastDay } = building;
  if (building.periodOfInsurance === termInYears) return; // keeps covers that the customer has switched off
  if (building.periodOfInsurance === 1) building.terrorismForOneYear = building.coverTerrorismRisk;
  building.periodOfInsurance = termInYears;
  if (lastDay)
    building.policyEndDate = shiftLastDayByYears(lastDay, termInYears - previousTermInYears);
  building.coverTerrorismRisk = termInYears === 1 ? (building.terrorismForOneYear ?? 'Yes') : 'No';
  building.esclationBenefits = termInYears === 1 ? 'No' : 'Yes';
}

/**
 * Adds the years to the day after the last day. Otherwise, a policy from 1 March would end on 28 February even in a
 * leap year.
 */
function shiftLastDayByYears(lastDay: string, years: number): string {
  return formatDate(
    addDays(addYears(addDays(parseDate(formatDateFromReply(lastDay)), 1), years), -1),
  );
}

/**
 * Changes the term, and switches off each rent cover that is longer than it. Returns a message for each of these
 * covers. `previousBuilding`: its rent covers are restored if the new term is long enough for them.
 */
export function changeTermAndRentCovers(
  { homeProduct }: HomePolicyRecord,
  termInYears: number,
  previousBuilding = homeProduct.homeShield,
): readonly string[] {
  const { homeShield: building, homeContent: contents } = homeProduct;
  if (contents) contents.periodOfInsurance = termInYears;
  if (!building) return [];

  setBuildingTermAndCovers(building, termInYears);
  assignKnownFields(building, pickRentCoverFields(previousBuilding ?? building));
  const rentCoverErrors = getRentCoverErrors(building);
  if (Number(building.acNoOfMonths) > 12 * termInYears) {
    assignKnownFields(building, { alternateAccommodation: 'no', acNoOfMonths: null });
  }
  if (Number(building.noOfMonths) > 12 * termInYears) {
    assignKnownFields(building, { lossOfRent: 'no', noOfMonths: null });
  }
  return rentCoverErrors.map((problem) => `${problem}, so this cover is off`);
}

function pickRentCoverFields(building: HomeShield): Partial<HomeShield> {
  const { acNoOfMonths, alternateAccommodation, lossOfRent, noOfMonths } = building;
  return { acNoOfMonths, alternateAccommodation, lossOfRent, noOfMonths };
}
